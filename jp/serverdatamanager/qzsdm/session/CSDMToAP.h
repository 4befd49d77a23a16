// One session of the server data manager: its connection, its record, and the thread that fills the record
// and then keeps it fresh. What hosts ask of a session stands in operations/Operations.h.
//
//   Topic                                    Source file
//   State, record, end, reconnection         CSDMToAP.cpp
//   The attempt to connect, and polling      CSDMToAP_Thread.cpp
//
// Any thread may call it. It must be disconnected before its last owner lets go; SessionList sees to that.
#pragma once

#include "DescriptionFiles.h"
#include "JobRecords.h"
#include "SessionEvents.h"
#include "SessionSettings.h"
#include "jp/serverdatamanager/qzsdm/refresh/Refresh.h"

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <future>
#include <memory>
#include <set>
#include <thread>

class CSDMToAP : public std::enable_shared_from_this<CSDMToAP>
{
public:
    using Record = std::shared_ptr<const CSDMData>;

    /// What the attempt learns besides the record.
    struct ServerTexts {
        String deviceName;
        String physMemSize;
        String engineKickout;
        String serverNum;
        String systemVersion;
    };

    enum class Reconnect { kWhenNotConnected, kAlsoWhenLost };

    CSDMToAP(void* handle, sdm::SessionSettings settings);

    void* Handle() const { return m_handle; }
    const sdm::SessionSettings& Settings() const { return m_settings; }
    const String& Server() const { return m_settings.server; }
    sdm::SessionEvents& Events() { return m_events; }

    // ---- Start and end ----

    /// Once, after the application processor was started. Without a ticket it waits for the attempt's result.
    long SDMInitialize(SDMNBTicket* ticket);
    /// Waits for no server but to close the connection, for two seconds at most. The ticket's callback may
    /// call it.
    void SDMDisconnect();

    // ---- State ----

    /// SDM_OK when the record may be used, else why not.
    long CheckState() const;
    // The same as questions; `code` is its answer.
    bool IsStillConnecting(long& code) const { return (code = CheckState()) == SDM_ERR_CONNECTING; }
    bool IsConnectFinished(long& code) const { return (code = CheckState()) == SDM_OK; }
    /// The gate: the same, but it waits for an attempt that is running, and a connection that was lost is
    /// made anew. Ten seconds at most.
    long HandleConnecting();
    /// It ends, or has ended: whoever still waits for its server is to give up.
    bool IsStopping() const;
    /// Tells a failure by its own code.
    long WaitForConnection(std::chrono::milliseconds limit) const;

    // ---- The record ----

    /// Null until the attempt has succeeded, and after the disconnection.
    Record Data() const;
    ServerTexts Texts() const;
    /// -1 without a record.
    long GetPCChecksum() const;
    /// The one that was asked for, or "en" if the server lacks it.
    String GetLocale() const;
    /// Runs `change` on a copy of the record, one at a time, and publishes the copy if it answers SDM_OK.
    long Change(const std::function<long(CSDMData&)>& change);
    /// A change by a list of refreshes, on a new connection if the old one is lost.
    sdm::refresh::Failure Refresh(sdm::refresh::Occasion occasion);
    void DeliverData();
    /// From now on the record follows the server's job tags.
    long RegisterForUtilityEvents();
    /// Fetches their file now.
    long DownloadJobTags();
    /// The time from the end of one poll to the next.
    void SetPollInterval(std::chrono::milliseconds interval);

    // ---- For the operations ----

    /// Runs `query`; if it finds no connection, connects anew, for ten seconds at most, and runs it once
    /// more.
    long WithConnection(Reconnect when, const std::function<long()>& query);
    /// Keeps something alive that a host was given without ownership.
    void Lend(std::shared_ptr<const void> object);
    sdm::JobRecords& Jobs() { return m_jobs; }

    std::atomic<void*> m_pUserData{nullptr};
    std::atomic<bool> m_bFontListLoaded{false};
    /// The session owes the toolkit one stop.
    bool m_bStartedToolkit = false;

private:
    enum class State { kNotStarted, kConnecting, kConnected, kFailed };

    long StateResult() const;
    void ConnectIfLost();
    long OnNewConnection(const std::function<long()>& query);
    void SetState(State state, long result);
    void StartConnect() { SetState(State::kConnecting, SDM_OK); }
    /// With the record that the session has from now on.
    void EndConnect(Record data);
    void OnServerLost();
    /// On the main thread, unless the session has gone by then.
    void Post(std::function<void(CSDMToAP&)> task);

    CSDMData NewRecord() const;
    void StartOffline(SDMNBTicket* ticket);
    void Run(SDMNBTicket* ticket);
    sdm::refresh::Failure InitializeSDM();
    long Connect(CSDMData& data);
    /// As a user of the server's connection.
    bool IsCounted() const;
    void ReadServerTexts();
    bool WaitForNextPoll();
    bool PollServerData();
    void EndPolling();

    void* const m_handle;
    const sdm::SessionSettings m_settings;

    /// Held from the copying of the record to the publishing of the copy, and so over server calls.
    std::mutex m_changeMutex;

    /// Guards all below it. Never held over a server call or a callback.
    mutable std::mutex m_mutex;
    mutable std::condition_variable m_changed;
    State m_nConnectState = State::kNotStarted;
    long m_lResult = SDM_OK;
    Record m_pSDMData;
    ServerTexts m_texts;
    /// The session counts as a user of the server's connection.
    bool m_bConnected = false;
    bool m_stopping = false;
    bool m_polling;
    std::chrono::milliseconds m_pollInterval = std::chrono::seconds(50);
    /// The gate leaves a server alone that has just failed to come back.
    std::chrono::steady_clock::time_point m_nextAttempt;
    /// An attempt has just run into its limit. The next calls would wait as long, one after the other.
    std::chrono::steady_clock::time_point m_silentUntil;
    std::unique_ptr<sdm::DescriptionFiles> m_files;
    std::set<std::shared_ptr<const void>> m_lent;
    std::thread m_thread;

    /// Started on the frameworks' event thread, and awaited once no event can come any more.
    std::future<void> m_tagDownload;
    sdm::SessionEvents m_events;
    sdm::JobRecords m_jobs;
};
