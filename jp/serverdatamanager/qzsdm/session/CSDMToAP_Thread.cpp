// The session's thread: it makes the one attempt to connect, and then polls until it is stopped.
#include "CSDMToAP.h"
#include "SessionList.h"
#include "jp/serverdatamanager/framework/data/Interruption.h"
#include "jp/serverdatamanager/qzsdm/refresh/Server.h"

#include <cstdio>

using namespace sdm;
using refresh::Failure;
using refresh::Occasion;

namespace
{
// SDMNBTicket::nProgress.
constexpr int kStarted = 1;
constexpr int kSucceeded = 100;
constexpr int kFailed = -1;

/// The line on the standard error stream. Support staff know a failure by these numbers.
struct Report {
    const char* task;
    int stepFailed;
    int exception;
};
constexpr Report kAttempt{"InitializeSDM", 5736, 5750};
constexpr Report kPoll{"PollServerData", 5980, 5995};

/// No exception leaves the thread, and a failure is reported unless it is a stop that was asked for.
Failure RunReporting(const Report& report, const std::function<Failure()>& task)
{
    try {
        const Failure failure = task();
        if (failure.result != SDM_OK && failure.result != ap::kRequestCancelled)
            std::fprintf(stderr, "JP2: %s exception=%s Line=%d hr=%ld\r\n", report.task, failure.step,
                         report.stepFailed, failure.result);
        return failure;
    } catch (const std::exception&) {
        std::fprintf(stderr, "JP2: %s exception Line=%d hr=%ld\r\n", report.task, report.exception,
                     SDM_ERR_FAILED);
        return {SDM_ERR_FAILED};
    }
}

// The host may read its ticket at any time.

void SetBusy(SDMNBTicket& ticket, bool busy)
{
    __atomic_store_n(&ticket.bBusy, busy, __ATOMIC_RELEASE);
}

void SetProgress(SDMNBTicket& ticket, int progress, long result)
{
    // The result goes in first, and the release store of nProgress then publishes it. A host that
    // reads 100 or -1 with acquire order therefore also sees the lResult that belongs to it. In
    // the other order it could pair a finished attempt with the old result.
    __atomic_store_n(&ticket.lResult, result, __ATOMIC_RELAXED);
    __atomic_store_n(&ticket.nProgress, progress, __ATOMIC_RELEASE);
}
}  // namespace

// An empty server name means offline work, which is finished before this returns and needs no
// thread. Otherwise the thread connects. With a ticket the call returns SDM_OK at once, which says
// nothing of the outcome; that arrives through the ticket. Without one the caller blocks until the
// attempt has ended.
long CSDMToAP::SDMInitialize(SDMNBTicket* ticket)
{
    if (Server().empty()) {
        StartOffline(ticket);
        return SDM_OK;
    }
    StartConnect();
    {
        // The thread waits at this lock until the ticket says that it runs.
        const std::lock_guard lock(m_mutex);
        // The thread shares ownership of the session, so the object outlives its entry in the
        // session list for as long as Run needs it. The ticket is a bare pointer and stays the
        // host's to keep alive.
        m_thread = std::thread([self = shared_from_this(), ticket] { self->Run(ticket); });
        if (ticket) {
            SetProgress(*ticket, kStarted, SDM_OK);
            SetBusy(*ticket, true);
        }
    }
    return ticket ? SDM_OK : WaitForConnection(std::chrono::milliseconds::max());
}

CSDMData CSDMToAP::NewRecord() const
{
    CSDMData data;
    data.m_strServer = m_settings.server;
    data.m_strEncoding = m_settings.encoding;
    data.m_strLocale = m_settings.locale;
    data.m_strUserName = m_settings.user;
    data.m_strPassword = m_settings.password;
    data.m_strControlScope = m_settings.controlScope;
    data.m_lDataFlags = static_cast<long>(m_settings.dataFlags);
    return data;
}

// Runs wholly on the caller's thread and gives the record a single device without a name. The
// record is handed over before the ticket reports success. The callback comes last, and the ticket
// is not touched after it.
void CSDMToAP::StartOffline(SDMNBTicket* ticket)
{
    auto data = std::make_shared<CSDMData>(NewRecord());
    data->InitDeviceData(1, String());
    data->m_vecPPDLocations = {m_settings.ppdFile};
    // An offline host names its file of specialty colors in the field of the PDD file.
    data->m_vecSpclLocations = {m_settings.pddFile};
    data->m_vecPDDLocations.clear();
    EndConnect(std::move(data));
    if (!ticket) return;
    SetProgress(*ticket, kSucceeded, SDM_OK);
    SetBusy(*ticket, false);
    if (ticket->pfnCallback) ticket->pfnCallback(ticket);
}

// On the way out of the attempt the order matters: progress and result, then the session's state,
// then the callback, and bBusy last. The callback thus finds the outcome in both places, while a
// host that waits for bBusy to fall knows that this thread is done with the ticket.
void CSDMToAP::Run(SDMNBTicket* ticket)
{
    if (IsStopping()) return;
    const auto attempt = [this] {
        // IsCounted tells where the failure arose. If Connect itself fails in a new session,
        // nothing is counted and the error stands. If the connection is lost in a later step, the
        // count is set and the whole sequence runs once more, but not a third time.
        const Failure failure = InitializeSDM();
        // It may have joined a connection that was dead, which nobody had noticed before.
        return failure.result == LUMETRA_NO_CONNECTION && IsCounted() ? InitializeSDM() : failure;
    };
    const long result = ConvertResult(RunReporting(kAttempt, attempt).result);
    if (IsStopping()) return;

    if (ticket) SetProgress(*ticket, result == SDM_OK ? kSucceeded : kFailed, result);
    SetState(result == SDM_OK ? State::kConnected : State::kFailed, result);
    if (ticket) {
        if (ticket->pfnCallback) ticket->pfnCallback(ticket);
        // A callback that ended the session may have freed the ticket.
        if (IsStopping()) return;
        SetBusy(*ticket, false);
    }

    // Only a failed connect ends the thread here. A failed poll merely skips the delivery, and the
    // loop waits for the next one.
    if (result != SDM_OK) return;
    // A server that is lost may come back until the next time.
    while (WaitForNextPoll())
        if (PollServerData()) Post([](CSDMToAP& session) { session.DeliverData(); });
}

// The record and the description files are built in local objects and become the session's only
// after the last step. A failure or a stop on the way leaves m_pSDMData and m_files as they were.
Failure CSDMToAP::InitializeSDM()
{
    const ap::Interruption interruption([this] { return IsStopping(); });
    auto data = std::make_shared<CSDMData>(NewRecord());
    if (const long result = Connect(*data)) return {result, "6"};
    if (IsStopping()) return {ap::kRequestCancelled};

    auto files = std::make_unique<DescriptionFiles>(m_settings);
    if (const long result = files->DownloadPDLFiles(*data))
        return {result,
                result == SDM_ERR_PPD_NOT_FOUND ? "ERR_PDL_PPD_NOT_FOUND 1" : "ERR_PDL_GET_PPD_FAILED 1"};
    // DownloadPDLFiles lets a failed PDD download pass, so a connection lost during it shows only
    // in the processor's last error.
    if (const long result = Processor().GetLastError(Server()); ap::IsConnectionLost(result))
        return {result, "10"};

    const Failure failure = refresh::Run(Occasion::kConnect, *data, [this] { return IsStopping(); });
    if (failure.result != SDM_OK) return failure;
    m_events.Subscribe();
    SessionList::FollowConnection(Server());
    ReadServerTexts();

    const std::lock_guard lock(m_mutex);
    // Both change under one lock, since the record holds paths to files that go with their
    // DescriptionFiles object.
    m_files = std::move(files);
    m_pSDMData = std::move(data);
    return {};
}

long CSDMToAP::Connect(CSDMData& data)
{
    int devices = 0;
    String deviceName;
    if (const long result =
            Processor().BlockConnectJP(Server(), m_settings.user, m_settings.password, data.m_strAppSessionID,
                                       devices, deviceName, data.m_strLocale))
        return result;
    std::unique_lock lock(m_mutex);
    // A session holds one connection count however often it connects. The first success finds
    // false and keeps its count; a second finds true and gives the extra one back, so two connects
    // still leave one. The lock is released before the processor is called.
    const bool counted = std::exchange(m_bConnected, true);
    m_texts.deviceName = deviceName;
    lock.unlock();
    if (counted) Processor().RemoveConnectionCount(Server());
    data.InitDeviceData(devices, deviceName);
    return SDM_OK;
}

bool CSDMToAP::IsCounted() const
{
    const std::lock_guard lock(m_mutex);
    return m_bConnected;
}

// The queries work on a copy without the lock, so readers of the texts need not wait for the
// server. Their results are not checked: a text that cannot be had does not fail the connect.
void CSDMToAP::ReadServerTexts()
{
    ServerTexts texts = Texts();
    texts.physMemSize = DeviceAttributes(Server(), 0).Text(L"PHYSMEMSIZE");
    Processor().BlockGetVYXEngineKickout(Server(), texts.engineKickout);
    Processor().BlockGetVYXServerNum(Server(), texts.serverNum);
    Processor().BlockGetVYXSystemVersion(Server(), texts.systemVersion);

    const std::lock_guard lock(m_mutex);
    m_texts = std::move(texts);
}

// True when a poll is due, false when polling or the session ends. The time counts from this call,
// thus from the end of the previous poll, and the interval is read again after each wake-up. If 60
// seconds become 10 after 20 have passed, the poll is due at once; if they become 30, it waits 10
// more.
bool CSDMToAP::WaitForNextPoll()
{
    const auto start = std::chrono::steady_clock::now();
    std::unique_lock lock(m_mutex);
    while (m_polling && !m_stopping) {
        const auto due = start + m_pollInterval;
        if (std::chrono::steady_clock::now() >= due) return true;
        m_changed.wait_until(lock, due);
    }
    return false;
}

bool CSDMToAP::PollServerData()
{
    return RunReporting(kPoll, [this] { return Refresh(Occasion::kPoll); }).result == SDM_OK;
}

void CSDMToAP::EndPolling()
{
    const std::lock_guard lock(m_mutex);
    m_polling = false;
    // Without this the thread would sleep on until the poll was due before it saw the change.
    m_changed.notify_all();
}

void CSDMToAP::SetPollInterval(std::chrono::milliseconds interval)
{
    const std::lock_guard lock(m_mutex);
    m_pollInterval = interval;
    m_changed.notify_all();
}
