/*
 * Carries a host's session from the connection to the result of its window. BeginSession starts
 * the connection, TakeConnection picks up its outcome and then begins the session of the models,
 * and WaitUntilReady repeats that until there is an outcome. `m_connectResult` stays empty while
 * the outcome is open, and is final once set. OpenUI then adds the jobs, runs the window and turns
 * what was edited into a text for the host. EndSession takes both layers down.
 */
#include "CJPW1_1.h"

#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/jobproperties/dllapi1_1/control/JPCtrlData.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/serverdatamanager/jpwxw/documents/HostRecords.h"
#include "jp/serverdatamanager/jpwxw/documents/JPXMLWriter.h"
#include "jp/serverdatamanager/qzsdm/api/SDMInternal.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMData.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

#include <vyxjp/jp1_1.h>

#include <wx/app.h>
#include <wx/scopeguard.h>

using namespace std::chrono_literals;

namespace
{
constexpr auto kConnectLimit = 100s;
/// How long the host's windows go without their events while it waits.
constexpr auto kEventInterval = 50ms;

long GetServerJob(void* sdm, const String& jobId, SDMList& settings)
{
    return SDMGetJobProperties(sdm, StrFmt::String2string(jobId).c_str(), settings.Out());
}
}  // namespace

CJPW1_1::~CJPW1_1()
{
    EndSession();
}

// ---------------------------------------------------------------------- The connection

long CJPW1_1::BeginSession(const wchar_t* text)
{
    // A null, empty or damaged text is no failure here: without a server address, the session gets
    // the driver's scope.
    CJPXMLInputData document;
    LoadXMLBuffer(text, document);
    SDMSettings settings = MakeSDMSettings(document);
    const wchar_t* scope =
        document.serverAddress.empty() ? CSDMData::kDriverScope : CSDMData::kApplicationScope;

    m_funcList.nVersion = SDM_FUNCLIST_VERSION;
    const long result = SDMInitializeWithScope(&settings, &m_funcList, &m_ticket, &m_hSDM, scope);
    if (result != SDM_OK) {
        // Recorded so that later calls report this failure and do not try to take a connection.
        m_connectResult = result;
        EndSession();
    }
    return result;
}

void CJPW1_1::TakeConnection(std::chrono::milliseconds limit)
{
    if (m_connectResult || m_bDisconnected) return;
    const long result = SDMWaitForConnection(m_hSDM, limit);
    // Nothing is recorded while the connection is still being made, so the caller can ask again.
    if (result == SDM_ERR_CONNECTING) return;

    // The models begin only on a connection that stands. If they fail, the session counts as
    // failed although the server was reached.
    const bool modelsFailed = result == SDM_OK && JP1_1BeginSession(&m_funcList, &m_hJPServer) != JP_OK;
    m_connectResult = modelsFailed ? SDM_ERR_FAILED : result;
    if (m_connectResult != SDM_OK) EndSession();
}

bool CJPW1_1::IsReady() const
{
    // With no outcome recorded, this asks without waiting. True may thus come before
    // TakeConnection has begun the session of the models.
    return m_connectResult.value_or(SDMWaitForConnection(m_hSDM, 0ms)) == SDM_OK;
}

long CJPW1_1::WaitUntilReady()
{
    const auto deadline = std::chrono::steady_clock::now() + kConnectLimit;
    for (;;) {
        // Each round waits for at most 50 ms and then lets events through, so the 100 s are made
        // of about 2000 rounds when nothing happens.
        TakeConnection(kEventInterval);
        // Looked at in each round, since an event handled by the Yield below can disconnect the
        // session.
        if (m_bDisconnected) return JPW_NO_SESSION;
        if (m_connectResult) return *m_connectResult;
        if (std::chrono::steady_clock::now() >= deadline) return JPW_NO_SESSION;
        // With true, a call from inside another Yield returns quietly instead of raising an
        // assertion.
        if (wxTheApp) wxTheApp->Yield(true);
    }
}

void CJPW1_1::SetDisconnect()
{
    // Set first, so that whoever is waiting finds the flag when the connection ends. The handles
    // stay until EndSession.
    m_bDisconnected = true;
    SDMDisconnect(m_hSDM);
}

void CJPW1_1::EndSession()
{
    // The models got the function table of this session, so they end before the SDM handle does.
    // `exchange` clears each handle first, which lets the destructor call this again after a
    // failure.
    JP1_1EndSession(std::exchange(m_hJPServer, kNoServer));
    if (m_hSDM) SDMTerminate(std::exchange(m_hSDM, nullptr));
}

// ---------------------------------------------------------------------- The window

long CJPW1_1::OpenUI(void* parent, const wchar_t* text, int& status, const wchar_t*& result)
{
    // Set before anything can fail, so each early return leaves a cancelled window and no text.
    status = JPW_STATUS_CANCEL;
    result = nullptr;
    // Events keep running while a window is open, and a host could ask for a second one from
    // there.
    if (m_bUIOpen) return JPW_JOB_FAILED;
    m_bUIOpen = true;
    wxON_BLOCK_EXIT_SET(m_bUIOpen, false);
    if (const long failure = HandleConnection()) return failure;

    CJPXMLInputData document;
    LoadXMLBuffer(text, document);
    JPUIOpening();
    // Guards run in reverse order: JPUIClosed comes first, and only then is `m_bUIOpen` cleared.
    wxON_BLOCK_EXIT_THIS0(CJPW1_1::JPUIClosed);
    const long outcome = RunWindow(parent, document, status, result);
    // The host of presets still has to send the template that its window has fetched.
    if (GetScopeFromFlags(LeadingNumber(document.flags)) != JP_SCOPE_PRESET)
        CleanCustomImposeTemplateFolder();
    return outcome;
}

long CJPW1_1::RunWindow(void* parent, const CJPXMLInputData& document, int& status, const wchar_t*& result)
{
    const JPUIScope scope = GetScopeFromFlags(LeadingNumber(document.flags));
    if (document.uiScope.CompareNoCase(L"CPS") == 0) HideImposition();
    JPServer* server = GetGlobalData().GetServer(m_hJPServer);
    // Before any job is added: it would show up in the next window.
    if (!server || GetGlobalData().GetNewUISessionID() == kNoSlot) return JPW_JOB_FAILED;
    // Those of a hot folder and the like are edited alone.
    std::optional<JPServer::JobsAside> hostsJobs;
    // The optional keeps the object until the function returns, so it covers the counting and
    // saving below as well.
    if (!EditsServerJobs(scope)) hostsJobs.emplace(*server, true);
    // Without new ones, the window would show those of the last.
    if (!AddJobs(document, scope) || !server->HasNewJobs()) return JPW_JOB_FAILED;
    if (!document.lockedKeys.empty())
        JP1_1SetJobLockedKeys(m_hJPServer, MakeSDMKeyList(document.lockedKeys).get());

    JPUIInfo info = MakeUIInfo(document);
    JPRETURN_CODE code = JP_RETURN_CANCELLED;
    const long opened = JP1_1OpenUI(m_hJPServer, &info, scope, parent, &code);
    // Comes before the check of `opened`, so a connection lost while the window was up is reported
    // as such and not as a failed job.
    if (m_bDisconnected) return JPW_NO_SESSION;
    if (opened != JP_OK) return JPW_JOB_FAILED;
    // A printed job gives the status OK but no text. Only saved and planned ones go on to the
    // writer; a cancelled window returns 0 with the status still at cancel.
    if (code == JP_RETURN_PRINTED) status = JPW_STATUS_OK;
    if (code != JP_RETURN_SAVED && code != JP_RETURN_PLANNED) return 0;

    CJPXMLWriter writer;
    unsigned long count = 0;
    JP1_1GetJobCount(m_hJPServer, &count);
    bool saved = true;
    // `&=` does not stop at a failure, so the remaining jobs are still saved. The host gets no
    // text then, though some jobs may have reached the server.
    for (unsigned long job = 0; job < count; job++)
        saved &= SaveJob(static_cast<int>(job), document.writeToServer, writer);
    if (!saved) return JPW_JOB_FAILED;

    // Comes after the jobs, because the writer gives the locked keys to its first job and would
    // otherwise make an empty one.
    if (count > 0 && (scope == JP_SCOPE_VIRTUAL_PRINTER || scope == JP_SCOPE_PRESET)) {
        SDMList locked;
        JP1_1GetJobLockedKeys(m_hJPServer, locked.Out());
        writer.AddLockedKeyValues(ToKeyValues(locked.get()));
    }
    String written;
    writer.WriteChanges(written);
    // The member owns the text that `result` points to. The pointer holds until the next result
    // replaces it or the session object goes.
    m_strResultXML = written.ToStdWstring();
    result = m_strResultXML.c_str();
    status = JPW_STATUS_OK;
    return 0;
}

// Clears the table's entries for imposition. One that is added to the table has to be cleared here
// too.
void CJPW1_1::HideImposition()
{
    m_funcList.ImposeCreateJob = nullptr;
    m_funcList.ImposeTempateOpenUI = nullptr;
    m_funcList.ImposeOpenUI = nullptr;
    m_funcList.ImposeEnumTemplates = nullptr;
    m_funcList.ImposeSetTemplate = nullptr;
    m_funcList.ImposeUploadFileToServer = nullptr;
    m_funcList.IsImposeInstalled = nullptr;
    m_funcList.ImposeCanModifyJob = nullptr;
    m_funcList.ImposeSetCustomTemplateFolder = nullptr;
}

long CJPW1_1::AddServerJob(const String& jobId)
{
    SDMList settings;
    // An empty id asks the server for nothing and adds a job with an empty list. A failure can be
    // a code of either layer.
    if (const long failure = jobId.empty() ? SDM_OK : GetServerJob(m_hSDM, jobId, settings)) return failure;
    return JP1_1SetJobKeyValues(m_hJPServer, settings.get());
}

bool CJPW1_1::AddJobs(const CJPXMLInputData& document, JPUIScope scope)
{
    // All or none: jobs that were added before a failure would show up in the next window.
    std::vector<SDMList> jobs;
    // Outside the server's scopes, only the document's first job counts, with the settings it
    // brings. For server jobs, only the ids are used, and without `readFromServer` nothing is
    // added; RunWindow then needs jobs that were added before.
    if (!EditsServerJobs(scope)) {
        if (!document.jobs.empty()) jobs.push_back(MakeSDMList(document.jobs.front().settings));
    } else if (document.readFromServer) {
        for (const stJPjobInfo& job : document.jobs)
            if (GetServerJob(m_hSDM, job.id, jobs.emplace_back()) != SDM_OK) return false;
    }
    for (const SDMList& settings : jobs)
        if (JP1_1SetJobKeyValues(m_hJPServer, settings.get()) != JP_OK) return false;
    return true;
}

bool CJPW1_1::SaveJob(int index, bool saveToServer, CJPXMLWriter& writer)
{
    SDMText id;
    SDMList settings;
    if (JP1_1GetJobKeyValues(m_hJPServer, index, id.Out(), settings.Out()) != JP_OK) return false;
    const String jobId(id.get());
    // Done before saving and whatever `saveToServer` says, so the text for the host has the job in
    // either case.
    writer.AddJobKeyValues(jobId, ToKeyValues(settings.get()));
    // The settings of a hot folder or a preset are no job of the server.
    JPServer& server = *GetGlobalData().GetServer(m_hJPServer);
    return !saveToServer || jobId.empty() || server.SaveJobWithID(*server.GetJobs().at(index), jobId);
}
