// The older session for hosts that exchange XML: one document names server and jobs, connecting blocks, and
// nothing is saved to the server. Results are those of <vyxjp/jpw.h>.
#pragma once

#include "CJPLoaderWrapper.h"
#include "jp/serverdatamanager/jpwxw/documents/JPXMLInput.h"

#include <optional>

class CJPW1_0
{
public:
    ~CJPW1_0() { EndSession(); }

    /// 0, JPW_JOB_FAILED, or the code of SDMInitialize.
    long BeginSession(const wchar_t* document);
    /// `flags` is a sum of JPW_FLAG constants. The result lasts until the next call.
    long OpenUI(void* parent, unsigned flags, int* status, const wchar_t** result);
    void EndSession();

private:
    bool AddJobs();
    String WriteResult(JPUIScope scope);

    CJPLoaderWrapper m_jp;
    CJPXMLInputData m_document;
    SDMFuncList m_funcList{};
    void* m_hSDM = nullptr;
    std::optional<void*> m_server;
    std::wstring m_result;
};
