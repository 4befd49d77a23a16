#include "CJPW1_0.h"

#include "jp/core/StrFmt.h"
#include "jp/serverdatamanager/jpwxw/documents/HostRecords.h"
#include "jp/serverdatamanager/jpwxw/documents/JPXMLWriter.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

#include <vyxjp/jpw.h>

long CJPW1_0::BeginSession(const wchar_t* document)
{
    EndSession();
    LoadXMLBuffer(document, m_document);
    SDMSettings settings = MakeSDMSettings(m_document);
    m_funcList.nVersion = SDM_FUNCLIST_VERSION;
    if (const long failure = SDMInitialize(&settings, &m_funcList, nullptr, &m_hSDM)) return failure;
    return m_jp.JP1BeginSession(&m_funcList, &m_server.emplace());
}

long CJPW1_0::OpenUI(void* parent, unsigned flags, int* status, const wchar_t** result)
{
    *status = JPW_STATUS_CANCEL;
    *result = nullptr;
    if (!m_server) return JPW_NO_SESSION;
    if (!AddJobs()) return JPW_JOB_FAILED;

    m_document.flags = std::to_wstring(flags);
    JPUIInfo info = MakeUIInfo(m_document);
    const JPUIScope scope = GetScopeFromFlags(flags);
    JPRETURN_CODE code = JP_RETURN_CANCELLED;
    if (m_jp.JPOpenUI(*m_server, &info, scope, parent, &code) != JP_OK) return JPW_JOB_FAILED;
    if (code != JP_RETURN_SAVED && code != JP_RETURN_PRINTED) return 0;

    m_result = WriteResult(scope).ToStdWstring();
    *result = m_result.c_str();
    *status = JPW_STATUS_OK;
    return 0;
}

void CJPW1_0::EndSession()
{
    if (m_server) m_jp.JPEndSession(*std::exchange(m_server, std::nullopt));
    if (m_hSDM) SDMTerminate(std::exchange(m_hSDM, nullptr));
    m_document = {};
}

bool CJPW1_0::AddJobs()
{
    std::vector<SDMList> jobs;
    for (const stJPjobInfo& job : m_document.jobs) {
        SDMList& settings = jobs.emplace_back(MakeSDMList(job.settings));
        const std::string id = StrFmt::String2string(job.id);
        if (m_document.readFromServer && SDMGetJobProperties(m_hSDM, id.c_str(), settings.Out()) != SDM_OK)
            return false;
    }
    for (const SDMList& settings : jobs)
        m_jp.JPSetJobKeyValues(*m_server, settings.get());
    if (!m_document.lockedKeys.empty())
        m_jp.JPSetJobLockedKeys(*m_server, MakeSDMKeyList(m_document.lockedKeys).get());
    return true;
}

String CJPW1_0::WriteResult(JPUIScope scope)
{
    CJPXMLWriter writer;
    SDMText id;
    SDMList list;
    for (int job = 0; m_jp.JPGetJobKeyValues(*m_server, job, id.Out(), list.Out()) == JP_OK; job++)
        writer.AddJobKeyValues(id.get(), ToKeyValues(list.get()));
    if (scope == JP_SCOPE_VIRTUAL_PRINTER && m_jp.JPGetJobLockedKeys(*m_server, list.Out()) == JP_OK)
        writer.AddLockedKeyValues(ToKeyValues(list.get()));
    String document;
    writer.WriteChanges(document);
    return document;
}
