#include "CComm_Lumetra.h"
#include "Connector.h"
#include "jp/serverdatamanager/framework/data/Addresses.h"
#include "jp/serverdatamanager/framework/data/DataMgr.h"
#include "jp/serverdatamanager/framework/data/Interruption.h"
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

/// What runs on between two steps of a request: one call of the frameworks, or several on a thread of their
/// own. A server that is slow with them holds up no other request.
class CDataActionLumetra : public CDataAction
{
public:
    ~CDataActionLumetra() override { m_stopped = true; }

    /// Work that blocks. What it may use lives until the action has ended.
    void Run(std::function<long()> work)
    {
        m_work = std::async(std::launch::async, [this, work = std::move(work)] {
            const Interruption interruption([this] { return m_stopped.load(); });
            return work();
        });
    }

    Ticket::Progress Check()
    {
        if (!m_work.valid()) return ticket.Check();
        if (m_work.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
            return {std::min(percent.load(), CUserRequest::kComplete - 1), LUMETRA_RUNNING};
        return {CUserRequest::kComplete, m_work.get()};
    }

    /// Has the work end early. Its result: it may have succeeded all the same.
    long Stop()
    {
        m_stopped = true;
        return m_work.get();
    }

    std::shared_ptr<CServerTicket> connection;
    /// Owns the call's outputs, and hands them on when it has succeeded.
    std::function<long()> finish;
    long result = kSuccess;
    Ticket ticket;
    /// Of the work, if that says so.
    std::atomic<int> percent{1};

private:
    std::atomic<bool> m_stopped{false};
    /// The last member, so that it ends before what it uses.
    std::future<long> m_work;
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

long PerformJobsAsyncAction(const String& server, const CDataJobPerformAction& payload)
{
    ServerHandle handle;
    if (Call(VYXM_connectUTF8, Utf8(server).c_str(), payload.m_sUser.c_str(), kClientName, GetClientKey(),
             kJobActionTimeout, -1, handle.Out()) != LUMETRA_OK)
        return kDataSourceNotFound;
    Session session(JOBM_closeSession);
    if (Call(JOBM_openSession, handle.Get(), session) != LUMETRA_OK) return kNoSessionHandle;

    TextArray jobs(payload.m_vecJobIDs);
    const bool done = jobs.size() == 0 || Call(JOBM_performAction, session, jobs.Pointers(), jobs.size(),
                                               LumetraJobAction{payload.m_nAction, 0}) == LUMETRA_OK;
    return done && session.Close() == kSuccess ? kSuccess : kJobCallFailed;
}
}  // namespace

long CComm_Lumetra::CheckActionProgress(CUserRequest& request)
{
    auto* action = dynamic_cast<CDataActionLumetra*>(request.m_pAction.get());
    if (request.m_nState == kRequestCancelling) {
        // A connect that has not begun has only marked its source; one that fails undoes itself.
        if (dynamic_cast<CDataTransConnect*>(request.m_pData.get())) {
            if (!action)
                m_Tickets.NoteFailedConnect(request.m_strDataSource);
            else if (action->Stop() == kSuccess)
                DisconnectDataSource(request.m_strDataSource);
        }
        request.m_pAction.reset();
        return kRequestCancelled;
    }
    if (!action) return kNoRequestData;
    const Ticket::Progress progress = action->Check();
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
    return StartOrFinish(request, [&](CDataActionLumetra& action) {
        action.Run([&] {
            return Connector(Connector::kQueued, request, m_settings, m_data, m_Tickets)
                .RunAllSteps(&action.percent);
        });
        return kSuccess;
    });
}

long CComm_Lumetra::DisconnectTransaction(CUserRequest& request)
{
    return StartOrFinish(request, [&](CDataActionLumetra& action) {
        action.Run([this, server = request.m_strDataSource] {
            const long result = DisconnectDataSource(server);
            m_data.AddUpdateEvent(server, kSubscriptionDataSourceDisconnected);
            return result;
        });
        return kSuccess;
    });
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
            action.Run([&connection, remote = Utf8(paths.m_strRemotePath),
                        local = Utf8(paths.m_strLocalPath)]() -> long {
                LumetraSessionHandle* files = nullptr;
                if (const long result = connection.GetFTSession(files))
                    return LossOr(result, kNoSessionHandle);
                int exists = 0;
                if (const long loss = OnlyLoss(Call(FT_fileExists, files, remote.c_str(), &exists)))
                    return loss;
                return exists ? Call(FT_getFileEx, files, remote.c_str(), local.c_str(), 1)
                              : kRequestCancelled;
            });
            return kSuccess;
        });
}

long CComm_Lumetra::GetJobActionTransaction(CUserRequest& request)
{
    return StartOrFinish(request, [&](CDataActionLumetra& action) {
        const auto& payload = request.Data<CDataJobPerformAction>();
        action.Run(
            [server = request.m_strDataSource, &payload] { return PerformJobsAsyncAction(server, payload); });
        return kSuccess;
    });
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
    return StartOrFinish(request, m_Tickets, [&](CServerTicket&, CDataActionLumetra& action) {
        auto& record = request.Data<CDataTransGeneric<CDataDeviceKeysDefaultValues>>().m_record;
        action.Run([this, server = request.m_strDataSource, &record] {
            KeyMap defaults;
            for (const auto& [key, value] : record.m_mapKeyDefaults)
                defaults.emplace(Utf8(key), Utf8(value));
            const long result = BlockUpdateDefaultOptions(server, record.m_nDeviceIndex, defaults);
            for (auto& [key, value] : record.m_mapKeyDefaults)
                value = Wide(defaults[Utf8(key)]);
            return result;
        });
        return kSuccess;
    });
}

}  // namespace vyx_ap_internal_framework
