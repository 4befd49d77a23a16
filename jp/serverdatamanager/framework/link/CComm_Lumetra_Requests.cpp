#include "CComm_Lumetra.h"
#include "Connector.h"
#include "jp/serverdatamanager/framework/data/Addresses.h"
#include "jp/serverdatamanager/framework/data/DataMgr.h"
#include "vrokvyxm.h"

#include <algorithm>

namespace vyx_ap_internal_framework
{
namespace
{
// Seconds.
constexpr int kDiscoveryTimeout = 15;
constexpr int kJobActionTimeout = 16;
constexpr int kDisplayStringTimeout = 6;

/// One call of the frameworks that runs on between two steps of a request.
struct CDataActionLumetra : CDataAction {
    std::shared_ptr<CServerTicket> connection;
    /// Owns the call's outputs, and hands them on when it has succeeded.
    std::function<long()> finish;
    long result = kSuccess;
    Ticket ticket;
};

/// A cancel from another thread must not be overwritten.
void SetState(CUserRequest& request, RequestState state)
{
    RequestState seen = request.m_nState;
    while (seen != kRequestCancelling && !request.m_nState.compare_exchange_weak(seen, state)) {
    }
}

long EndRequest(CUserRequest& request, long result)
{
    request.m_pAction.reset();
    if (result == kSuccess)
        request.m_nProgress = CUserRequest::kComplete;
    else
        SetState(request, kRequestFailed);
    return result;
}

/// The two steps of a request that is one call: `start` begins it, and the action's `finish` follows its end.
long StartOrFinish(CUserRequest& request, const std::function<long(CDataActionLumetra&)>& start)
{
    request.m_nSteps = 2;
    const bool starting = request.m_nStep++ == 0;
    if (starting) request.m_pAction = std::make_unique<CDataActionLumetra>();
    auto* action = dynamic_cast<CDataActionLumetra*>(request.m_pAction.get());
    if (!action) return EndRequest(request, kStepOutOfOrder);

    SetState(request, kRequestRunning);
    long result = starting ? start(*action) : action->result;
    if (action->connection) action->connection->Note(result);
    if (result == kSuccess && starting) return kSuccess;
    if (result == kSuccess && action->finish) result = action->finish();
    return EndRequest(request, result);
}

/// The same for a call on the connection of the request's server.
long StartOrFinish(CUserRequest& request, const CServerTickets& tickets,
                   const std::function<long(CServerTicket&, CDataActionLumetra&)>& start)
{
    return StartOrFinish(request, [&](CDataActionLumetra& action) {
        action.connection = tickets.Find(request.m_strDataSource);
        return action.connection ? start(*action.connection, action) : kDataSourceNotFound;
    });
}

long ReadKeys(CUserRequest& request, const CServerTickets& tickets, bool updateOnly)
{
    struct Outputs {
        int count = 0;
        AttrKeyList keys{count};
        TextList texts{count};
    };
    return StartOrFinish(
        request, tickets, [&](CServerTicket& connection, CDataActionLumetra& action) -> long {
            if (!connection.GetATTRSession()) return kDataSourceNotFound;
            CDataDeviceKeys& record = request.Data<CDataTransGeneric<CDataDeviceKeys>>().m_record;
            const auto out = std::make_shared<Outputs>();
            action.finish = [out, &record, &codec = connection.GetCodec(), updateOnly] {
                for (const LumetraAttrKey* key : out->keys) {
                    if (!key || (updateOnly && !record.m_mapKeyOptions.count(Wide(key->name)))) continue;
                    KeyValues& options = record.m_mapKeyOptions[Wide(key->name)];
                    options.clear();
                    for (int i = 0; key->options && i < key->optionCount; ++i)
                        if (key->options[i])
                            options.emplace_back(
                                codec.ConvertValue_ToUnicode(key->name, key->options[i]->name));
                }
                return kSuccess;
            };
            return ATTR_getAttributeKeysEx(connection.GetATTRSession(), record.m_nDeviceIndex,
                                           record.m_strFlags.c_str(), out->keys.Out(), out->texts.Out(),
                                           &out->count, action.ticket);
        });
}

long PerformJobsAsyncAction(const String& server, const String& user, const CDataJobPerformAction& payload)
{
    ServerHandle handle;
    if (VYXM_connectUTF8(Utf8(server).c_str(), Utf8(user).c_str(), kClientName, GetClientKey(),
                         kJobActionTimeout, -1, handle.Out(), nullptr) != LUMETRA_OK)
        return kDataSourceNotFound;
    Session session(JOBM_closeSession);
    if (JOBM_openSession(handle.Get(), session, nullptr) != LUMETRA_OK) return kNoSessionHandle;

    TextArray jobs(payload.m_vecJobIDs);
    const bool done = jobs.size() == 0 || JOBM_performAction(session, jobs.Pointers(), jobs.size(),
                                                             {payload.m_nAction, 0}, nullptr) == LUMETRA_OK;
    return done && session.Close() == kSuccess ? kSuccess : kJobCallFailed;
}
}  // namespace

long CComm_Lumetra::CheckActionProgress(CUserRequest& request)
{
    if (request.m_nState == kRequestCancelling) {
        // A connect that has not begun has only marked its source; one that has undoes itself.
        if (request.m_nStep == 0 && dynamic_cast<CDataTransConnect*>(request.m_pData.get()))
            m_Tickets.NoteFailedConnect(request.m_strDataSource);
        request.m_pAction.reset();
        return kRequestCancelled;
    }
    if (std::exchange(request.m_bStepDone, false)) {
        request.m_nStepProgress = CUserRequest::kComplete;
        return kSuccess;
    }
    auto* action = dynamic_cast<CDataActionLumetra*>(request.m_pAction.get());
    if (!action) return kNoRequestData;
    const Ticket::Progress progress = action->ticket.Check();
    action->result = progress.result;
    request.m_nStepProgress = progress.percent;
    return kSuccess;
}

long CComm_Lumetra::TransactionProgressCalculation(CUserRequest& request)
{
    // `m_nStep` already counts the step that is under way.
    const int done = request.m_nStepProgress + CUserRequest::kComplete * std::max(request.m_nStep - 1, 0);
    request.m_nProgress = std::clamp(done / std::max(request.m_nSteps, 1), 1, CUserRequest::kComplete - 1);
    return kSuccess;
}

long CComm_Lumetra::ConnectTransaction(CUserRequest& request)
{
    if (request.m_nStep == 0) {
        request.m_nSteps = Connector::GetStepCount();
        request.m_pAction =
            std::make_unique<Connector>(Connector::kQueued, request, m_settings, m_data, m_Tickets);
    }
    auto* connector = dynamic_cast<Connector*>(request.m_pAction.get());
    if (!connector) return EndRequest(request, kStepOutOfOrder);

    SetState(request, kRequestRunning);
    const long result = connector->RunStep(request.m_nStep++);
    request.m_bStepDone = true;
    return result != kSuccess || request.m_nStep == request.m_nSteps ? EndRequest(request, result) : kSuccess;
}

long CComm_Lumetra::DisconnectTransaction(CUserRequest& request)
{
    SetState(request, kRequestRunning);
    const long result = DisconnectDataSource(request.m_strDataSource);
    m_data.AddUpdateEvent(request.m_strDataSource, kSubscriptionDataSourceDisconnected);
    return EndRequest(request, result);
}

long CComm_Lumetra::AddDataSrcTransaction(CUserRequest& request)
{
    struct Outputs {
        ~Outputs() { DISCOV_freeVexonList(&servers, count, nullptr); }

        std::string address;
        char** servers = nullptr;
        int count = 0;
    };
    return StartOrFinish(request, [&](CDataActionLumetra& action) -> long {
        const auto out = std::make_shared<Outputs>();
        if (const long result = GetIPFromName(request.m_strDataSource, out->address)) return result;
        action.finish = [this, out, &request] {
            if (out->count <= 0) return out->count == 0 ? kDataSourceNotFound : kMultipleDataSources;
            SetState(request, kRequestSourceAdded);
            return m_data.AddDataSrc(request.m_strDataSource);
        };
        return DISCOV_getVexonListEx(kDiscoveryTimeout, &out->servers, &out->count, out->address.c_str(),
                                     out->address.c_str(), action.ticket);
    });
}

long CComm_Lumetra::GetPPDFileTransaction(CUserRequest& request)
{
    return StartOrFinish(request, m_Tickets, [&](CServerTicket& connection, CDataActionLumetra& action) {
        const CPPDFileSelectionRule& rule = request.Data<CDataTransFileTransfer>();
        return VYXM_getPPDEx(connection.GetHandle(), rule.m_nDeviceIndex, rule.m_sFileType.c_str(),
                             rule.m_sLocale.c_str(), rule.m_sFileName.c_str(), action.ticket);
    });
}

long CComm_Lumetra::GetJSONFileTransaction(CUserRequest& request)
{
    return StartOrFinish(
        request, m_Tickets, [&](CServerTicket& connection, CDataActionLumetra& action) -> long {
            const auto& paths = request.Data<CDataTransFTFileTransfer>();
            const std::string remote = Utf8(paths.m_strRemotePath), local = Utf8(paths.m_strLocalPath);
            LumetraSessionHandle* files = nullptr;
            if (const long result = connection.GetFTSession(files)) return LossOr(result, kNoSessionHandle);
            int exists = 0;
            if (const long loss = OnlyLoss(FT_fileExists(files, remote.c_str(), &exists, nullptr)))
                return loss;
            return exists ? FT_getFileEx(files, remote.c_str(), local.c_str(), 1, action.ticket)
                          : kRequestCancelled;
        });
}

long CComm_Lumetra::GetJobActionTransaction(CUserRequest& request)
{
    SetState(request, kRequestRunning);
    String user;
    if (const auto handle = GetLumetraServerHandle(request.m_strDataSource)) user = Wide(handle->userName);
    return EndRequest(request, PerformJobsAsyncAction(request.m_strDataSource, user,
                                                      request.Data<CDataJobPerformAction>()));
}

long CComm_Lumetra::ReadDisplayStringFromDataSrcTransaction(CUserRequest& request)
{
    return StartOrFinish(
        request, m_Tickets, [&](CServerTicket& connection, CDataActionLumetra& action) -> long {
            DisplayStringQuery& query = request.Data<CDataTransGeneric<DisplayStringQuery>>().m_record;
            LumetraSessionHandle* session = connection.GetLOCLSession(0);
            if (!session) return kDataSourceNotFound;
            if (query.key.empty()) return kNullParameter;

            const auto text = std::make_shared<Text>();
            action.finish = [text, &query, &codec = connection.GetCodec()] {
                query.answer = Utf8(codec.Decode(text->Get()));
                return kSuccess;
            };
            const TimeoutGuard timeout(connection, kDisplayStringTimeout);
            if (query.context.empty())
                return LOCL_getString(session, query.key.c_str(), text->Out(), action.ticket);
            return LOCL_getStringWithContext(session, query.context.c_str(), query.key.c_str(), text->Out(),
                                             action.ticket);
        });
}

long CComm_Lumetra::GetDeviceKeysTransaction(CUserRequest& request)
{
    return ReadKeys(request, m_Tickets, false);
}

long CComm_Lumetra::GetKeysOptionsOutsidePPDTransaction(CUserRequest& request)
{
    return ReadKeys(request, m_Tickets, true);
}

long CComm_Lumetra::GetKeysDefaultValuesTransaction(CUserRequest& request)
{
    SetState(request, kRequestRunning);
    if (!GetServerTicket(request.m_strDataSource)) return EndRequest(request, kDataSourceNotFound);

    auto& record = request.Data<CDataTransGeneric<CDataDeviceKeysDefaultValues>>().m_record;
    KeyMap defaults;
    for (const auto& [key, value] : record.m_mapKeyDefaults)
        defaults.emplace(Utf8(key), Utf8(value));
    const long result = BlockUpdateDefaultOptions(request.m_strDataSource, record.m_nDeviceIndex, defaults);
    for (auto& [key, value] : record.m_mapKeyDefaults)
        value = Wide(defaults[Utf8(key)]);
    return EndRequest(request, result);
}

}  // namespace vyx_ap_internal_framework
