// The functions of <vyxjp/jp1_1.h>.

#include "EntryPoint.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMDataXMLReader.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

namespace
{
/// False when the handle names no server.
template <typename Work>
bool AskServer(void* handle, Work work) noexcept
{
    // The handle is looked up under the lock, so no guarded call of another thread can delete the
    // server between the lookup and the end of the work. An unknown handle gives false without
    // running the work.
    return Guarded(false, [&] {
        JPServer* server = GetGlobalData().GetServer(handle);
        return server && work(*server);
    });
}

template <typename Work>
long OnServer(void* handle, Work work) noexcept
{
    return ToResult(AskServer(handle, work));
}

template <typename Work>
bool AskServersSession(void* handle, Work work) noexcept
{
    // Two lookups under one lock: the server's handle gives the session, whose number then goes to
    // AskSession, which finds it again and keeps its slot in use during the work. AskSession takes
    // the lock a second time, which works because it is recursive.
    return Guarded(false, [&] {
        const JPUISession* session = GetGlobalData().GetUISessionFromServer(handle);
        return session && AskSession(session->m_sessionId, work);
    });
}

/// The lists are those of a job, so there must be one.
long SetList(void* handle, void (JPServer::*set)(const SDMKeyValueList*, int), const SDMKeyValueList* list)
{
    return OnServer(handle, [&](JPServer& server) {
        if (server.GetJobs().empty()) return false;
        (server.*set)(list, 0);
        // The setters have no result, so JP_OK says that there was a job and that no exception
        // came.
        return true;
    });
}

long GetList(void* handle, void (JPServer::*get)(SDMKeyValueList**, int) const, SDMKeyValueList** list)
{
    // The host's pointer is emptied before the handle is looked up. With an unknown server the
    // host gets JP_FAILED and null, not what the variable held before.
    if (!list) return JP_FAILED;
    *list = nullptr;
    return OnServer(handle, [&](JPServer& server) {
        (server.*get)(list, 0);
        return true;
    });
}
}  // namespace

// ---------------------------------------------------------------------- Servers

long JP1_1BeginSession(SDMFuncList* table, void** server)
{
    return OnLibrary([&](JPCtrlData& data) {
        if (!server) return false;
        *server = data.AddServer(table);
        // The host has its handle before the loading starts, so it can name the server even when
        // this step fails.
        return data.LoadServer(*server);
    });
}

bool JP1_1IsServerReady(void* server)
{
    // Just a server that is still getting its data gives false here. An unknown handle makes
    // AskServer return false and so counts as ready, which keeps a host that polls from waiting
    // for a server that is gone.
    return !AskServer(server, [](JPServer& s) { return s.m_bGettingData; });
}

long JP1_1EndSession(void* server)
{
    return OnLibrary([&](JPCtrlData& data) { return data.DeleteServer(server); });
}

long JP1_1DllEnd()
{
    // StopToolkit reports nothing, so JP_FAILED can come from an exception alone.
    return OnLibrary([](JPCtrlData& data) {
        data.StopToolkit();
        return true;
    });
}

long JP1_1SetServerData(void* server, const wchar_t* document)
{
    return OnServer(server, [&](JPServer& s) {
        // The document is read into a temporary that is then dropped: this tells whether it can be
        // parsed. The server gets the text itself, and keeps what it had when the parsing fails.
        CSDMData data;
        if (!CSDMDataXMLReader(data).ReadXML(document)) return false;
        s.m_strNewServerData = String(document);
        return true;
    });
}

long setDisConnectServer(void* server)
{
    return OnLibrary([&](JPCtrlData& data) {
        data.setDisConnectServer(server);
        return true;
    });
}

// ---------------------------------------------------------------------- Windows

long JP1_1OpenUI(void* server, JPUIInfo* info, JPUIScope scope, void* parent, JPRETURN_CODE* code)
{
    // Without a place for the code no window is opened. Cancelled is set first, so that a host
    // which looks at the code after a failure doesn't take it for a confirmed window.
    if (!code) return JP_FAILED;
    *code = JP_RETURN_CANCELLED;
    return OnLibrary([&](JPCtrlData& data) {
        // An ending of whatever kind gives JP_OK, and the code tells which it was. Without one the
        // call fails and the code stays at cancelled.
        const auto ending = data.OpenUI(server, info, scope, parent, nullptr);
        if (ending) *code = *ending;
        return ending.has_value();
    });
}

long JP1_1CreateDrvUI(void* server, JPUIInfo* info, JPUIScope scope, void* parent, JPRETURN_CODE* code)
{
    if (!code) return JP_FAILED;
    *code = JP_RETURN_CANCELLED;
    return OnLibrary([&](JPCtrlData& data) { return data.CreateDrvUI(server, info, scope, parent, *code); });
}

long JP1_1SaveDrvUI()
{
    return OnLibrary([](JPCtrlData& data) { return data.SaveDrvUI(); });
}

long JP1_1DestroyDrvUI()
{
    return OnLibrary([](JPCtrlData& data) { return data.DestroyDrvUI(); });
}

bool JP1_1ValidateSettings(void* server)
{
    // A server without a session gives false too, so false alone doesn't prove that a setting is
    // invalid.
    return AskServersSession(server, [](JPUISession& session) { return session.ValidateSettings(); });
}

long JP1_1SetJobControlsSettings(void* server, const SDMKeyValueList* settings)
{
    return OnLibrary([&](JPCtrlData& data) { return data.JPSetJobControlsSettings(server, settings); });
}

bool IsKeyValueConstrained(void* server, void* parent, JPUIScope scope, const SDMKeyValue* pair, int jobIndex,
                           bool showUI)
{
    // The server is asked for just to check the handle; HandleConstraints finds it again by
    // itself. It gets a list of one element, made from a local copy because the host's pair is
    // const. Without a pair or a server the answer is false, as for a setting that isn't
    // constrained.
    return pair && AskServer(server, [&](JPServer&) {
               SDMKeyValue setting = *pair;
               return GetGlobalData().HandleConstraints(server, parent, scope, {1, &setting}, jobIndex,
                                                        showUI);
           });
}

long JP1_1CreateNotificationList(JPNotificationList** list)
{
    // This runs outside Guarded, so the allocation must not throw: the nothrow form gives null,
    // which becomes JP_FAILED. The braces set the new list's members to zero.
    if (!list) return JP_FAILED;
    *list = new (std::nothrow) JPNotificationList{};
    return ToResult(*list);
}

long JP1_1DestroyNotificationList(JPNotificationList** list)
{
    if (!list || !*list) return JP_FAILED;
    // The host's variable is emptied along with the deletion, so a second call with it fails at
    // the test above and doesn't delete the list twice.
    delete std::exchange(*list, nullptr);
    return JP_OK;
}

long JP1_1RegisterNotificationList(void* server, JPNotificationList* list)
{
    // A list is registered under the number of the session, so the server needs an open one first;
    // without it the call fails and nothing is registered.
    return ToResult(AskServersSession(server, [&](JPUISession& session) {
        GetGlobalData().RegisterNotificationList(session.m_sessionId, list);
        return true;
    }));
}

long JP1_1UnRegisterNotificationList(void* server)
{
    return ToResult(AskServersSession(server, [](JPUISession& session) {
        session.UnRegisterNotificationList();
        return true;
    }));
}

long JP1_1CreateSummaryUI(void* server, void* parent, JPUIInfo* info, JPUIScope scope,
                          const SDMKeyValueList* groups, void** summary)
{
    if (!summary) return JP_FAILED;
    *summary = nullptr;
    return OnLibrary([&](JPCtrlData& data) {
        *summary = data.CreateSummaryUI(server, parent, info, scope, groups);
        // Null from CreateSummaryUI is its sign of failure.
        return *summary != nullptr;
    });
}

long JP1_1UpdateSummaryUI(void* server, void* summary, const SDMKeyValueList* settings)
{
    return OnLibrary([&](JPCtrlData& data) { return data.UpdateSummaryUI(server, summary, settings); });
}

long JP1_1DeleteSummaryUI(void* summary)
{
    return OnLibrary([&](JPCtrlData& data) { return data.DeleteSummaryUI(summary); });
}

// ---------------------------------------------------------------------- UI sessions without a window

namespace
{
bool ShowJobs(JPCtrlData& data, int slot)
{
    // Callers pass the slot from OpenUISession unchecked. Where no session is found there, this
    // returns false and their call fails.
    JPUISession* session = data.GetUISession(slot);
    if (session) session->ShowJobsWithoutWindow();
    return session;
}
}  // namespace

long JP1_1BeginUISession(void* server, JPUIInfo* info, JPUIScope scope, int* slot)
{
    if (!slot) return JP_FAILED;
    *slot = kNoSlot;
    return OnLibrary([&](JPCtrlData& data) {
        *slot = data.OpenUISession(server, info, scope);
        return ShowJobs(data, *slot);
    });
}

long JPCreateUISession(void* server, int* slot)
{
    if (!slot) return JP_FAILED;
    return OnLibrary([&](JPCtrlData& data) {
        // The slot is input as well as output: the host sets it before the first call, for example
        // to kNoSlot. If its session belongs to this server, it is kept and takes the new jobs;
        // otherwise a new session is opened and its number replaces the old one.
        const JPUISession* former = data.GetUISession(*slot);
        // An unknown server handle gives null, which equals no server's address, so that case goes
        // on to OpenUISession.
        if (former && &former->GetServer() == data.GetServer(server)) {
            if (!data.TakeNewJobs(*slot)) return false;
        } else {
            *slot = data.OpenUISession(server, nullptr, JP_SCOPE_APPLICATION);
        }
        return ShowJobs(data, *slot);
    });
}

long JPSaveJobs(int slot)
{
    return OnSession(slot, [](JPUISession& session) { return session.SaveJobs(); });
}

long JP1_1DeleteUISession(int slot)
{
    return OnLibrary([&](JPCtrlData& data) { return data.DeleteUISession(slot); });
}

// ---------------------------------------------------------------------- Jobs

long JP1_1SetJobKeyValues(void* server, const SDMKeyValueList* settings)
{
    return OnServer(server, [&](JPServer& s) {
        // Stands in for a null list, so that AddJob gets an empty list and not null; it lasts
        // until AddJob returns.
        const SDMKeyValueList none{};
        s.AddJob(GetGlobalData().GetNewUISessionID(), settings ? settings : &none, nullptr);
        return true;
    });
}

long JP1_1GetJobCount(void* server, unsigned long* count)
{
    if (!count) return JP_FAILED;
    *count = 0;
    return OnServer(server, [&](JPServer& s) {
        *count = s.GetJobs().size();
        return true;
    });
}

long JP1_1GetJobKeyValues(void* server, int jobIndex, wchar_t** jobId, SDMKeyValueList** settings)
{
    return OnServer(server, [&](JPServer& s) {
        // With two jobs the indexes 0 and 1 pass, while -1 and 2 fail and leave both outputs as
        // they were. The sign is tested before the cast, which would turn -1 into a huge number.
        if (jobIndex < 0 || static_cast<size_t>(jobIndex) >= s.GetJobs().size()) return false;
        s.JPGetJobKeyValues(jobIndex, jobId, settings);
        return true;
    });
}

// The list functions from here to JPSetJobReadOnlyKeys differ in the method of JPServer that they
// name. GetList and SetList call it for the job with index 0.
long JP1_1GetWatermarks(void* server, SDMKeyValueList** watermarks)
{
    return GetList(server, &JPServer::JPGetWatermarks, watermarks);
}

long JP1_1SetWatermarks(void* server, const SDMKeyValueList* watermarks)
{
    return SetList(server, &JPServer::JPSetWatermarks, watermarks);
}

long JP1_1GetJobLockedKeys(void* server, SDMKeyValueList** keys)
{
    return GetList(server, &JPServer::JPGetLockedKeys, keys);
}

long JP1_1SetJobLockedKeys(void* server, const SDMKeyValueList* keys)
{
    return SetList(server, &JPServer::JPSetLockedKeys, keys);
}

long JP1_1GetJobHiddenKeys(void* server, SDMKeyValueList** keys)
{
    return GetList(server, &JPServer::JPGetHiddenKeys, keys);
}

long JP1_1SetJobHiddenKeys(void* server, const SDMKeyValueList* keys)
{
    return SetList(server, &JPServer::JPSetHiddenKeys, keys);
}

long JP1_1GetJobLockedTabs(void* server, SDMKeyValueList** tabs)
{
    return GetList(server, &JPServer::JPGetLockedTabs, tabs);
}

long JP1_1SetJobLockedTabs(void* server, const SDMKeyValueList* tabs)
{
    return SetList(server, &JPServer::JPSetLockedTabs, tabs);
}

long JP1_1GetJobHiddenTabs(void* server, SDMKeyValueList** tabs)
{
    return GetList(server, &JPServer::JPGetHiddenTabs, tabs);
}

long JP1_1SetJobHiddenTabs(void* server, const SDMKeyValueList* tabs)
{
    return SetList(server, &JPServer::JPSetHiddenTabs, tabs);
}

long JP1_1SetJobVeiledKeys(void* server, const SDMKeyValueList* keys)
{
    return SetList(server, &JPServer::JPSetVeiledKeys, keys);
}

long JPSetJobReadOnlyKeys(void* server, const SDMKeyValueList* keys)
{
    return SetList(server, &JPServer::JPSetReadOnlyKeys, keys);
}

bool JP1_1IsBookletKey(void* server, const wchar_t* key)
{
    return AskServer(server, [&](JPServer& s) { return s.IsBookletKey(key); });
}

// ---------------------------------------------------------------------- Memory

long JP1_1Alloc(void** block, size_t size)
{
    // A size of zero is refused before the host's pointer is touched. The block comes from
    // SDMAlloc, so it goes back through JP1_1Free and not through the host's own free or delete.
    if (!block || size == 0) return JP_FAILED;
    *block = SDMAlloc(size, sdmMemPlain);
    return ToResult(*block);
}

long JP1_1Free(void** block)
{
    if (!block || !*block) return JP_FAILED;
    // Emptying the variable makes a second call with it fail. Other copies of the pointer that the
    // host holds aren't changed and must not be used any more.
    SDMFree(std::exchange(*block, nullptr));
    return JP_OK;
}
