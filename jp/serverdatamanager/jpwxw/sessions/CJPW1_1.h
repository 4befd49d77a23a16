// One host's session with one print server: it connects, runs the window on the jobs of a document, and hands
// the result back as a document.
//
// The server data manager connects on a thread of its own. What follows that, the building of the models,
// belongs to the main thread, and a host may have no event loop: so the first call that waits for the session
// does it. Main thread only.
#pragma once

#include "jp/core/String.h"

#include <chrono>
#include <optional>
#include <vyxjp/jpw.h>
#include <vyxjp/sdm.h>

class CJPXMLWriter;
struct CJPXMLInputData;

class CJPW1_1
{
public:
    CJPW1_1() = default;
    virtual ~CJPW1_1();
    CJPW1_1(const CJPW1_1&) = delete;
    CJPW1_1& operator=(const CJPW1_1&) = delete;

    /// Begins to connect. 0, or the code of the server data manager.
    long BeginSession(const wchar_t* document);

    /// At once.
    bool IsReady() const;
    /// Waits. 0, the code of the failed attempt, or JPW_NO_SESSION when it has not ended or the host has
    /// disconnected.
    long WaitUntilReady();
    /// The same with JPW_NO_SESSION for every failure.
    long HandleConnection() { return WaitUntilReady() == 0 ? 0 : JPW_NO_SESSION; }

    /// As JPWOpenUI.
    long OpenUI(void* parent, const wchar_t* document, int& status, const wchar_t*& result);

    virtual void SetDisconnect();
    bool IsDisconnected() const { return m_bDisconnected; }

    /// Null when the attempt has failed.
    void* GetSDM() const { return m_hSDM; }
    /// Until the session is ready, a handle that names no server.
    void* GetJPServer() const { return m_hJPServer; }

    /// The host's calls that are under way. Windows and waits run the host's events, which may call again.
    int m_nCalls = 0;

protected:
    virtual void JPUIOpening() {}
    virtual void JPUIClosed() {}

    /// Adds a job of the print server to those being edited; with an empty id, a job without settings.
    long AddServerJob(const String& jobId);

private:
    void TakeConnection(std::chrono::milliseconds limit);
    void EndSession();

    long RunWindow(void* parent, const CJPXMLInputData& document, int& status, const wchar_t*& result);
    void HideImposition();
    bool AddJobs(const CJPXMLInputData& document, JPUIScope scope);
    bool SaveJob(int index, bool saveToServer, CJPXMLWriter& writer);

    static inline void* const kNoServer = reinterpret_cast<void*>(-1);

    SDMFuncList m_funcList{};
    SDMNBTicket m_ticket{};
    void* m_hSDM = nullptr;
    void* m_hJPServer = kNoServer;
    /// None while the attempt runs.
    std::optional<long> m_connectResult;
    bool m_bDisconnected = false;
    bool m_bUIOpen = false;
    std::wstring m_strResultXML;
};
