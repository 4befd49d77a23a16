#include "CSDMToAP.h"

#include "SessionList.h"
#include "jp/serverdatamanager/framework/data/Interruption.h"
#include "jp/serverdatamanager/qzsdm/SDMHostServices.h"
#include "jp/serverdatamanager/qzsdm/refresh/Server.h"

using namespace sdm;
using refresh::Failure;
using refresh::Occasion;

namespace
{
constexpr std::chrono::seconds kGateLimit{10};
constexpr std::chrono::seconds kPauseAfterFailure{60};
}  // namespace

CSDMToAP::CSDMToAP(void* handle, SessionSettings settings)
    : m_handle(handle),
      m_settings(std::move(settings)),
      m_polling(m_settings.dataFlags & SDM_DATA_POLLING),
      m_events(
          handle, m_settings.server, [this] { return GetLocale(); }, [this] { EndPolling(); },
          [this] { OnServerLost(); })
{
}

void CSDMToAP::SDMDisconnect()
{
    std::unique_lock lock(m_mutex);
    m_stopping = true;
    std::thread thread = std::move(m_thread);
    m_changed.notify_all();
    lock.unlock();

    // Inside the ticket's callback, the thread's last act; it owns the session till then.
    if (thread.get_id() == std::this_thread::get_id())
        thread.detach();
    else if (thread.joinable())
        thread.join();
    m_events.Unsubscribe();
    if (m_tagDownload.valid()) m_tagDownload.wait();

    lock.lock();
    const bool connected = std::exchange(m_bConnected, false);
    const auto files = std::move(m_files);
    m_pSDMData.reset();
    m_nConnectState = State::kNotStarted;
    m_changed.notify_all();
    lock.unlock();
    if (connected) Processor().Disconnect(Server(), true);
}

long CSDMToAP::StateResult() const
{
    switch (m_nConnectState) {
        case State::kNotStarted:
            return SDM_ERR_NOT_STARTED;
        case State::kConnecting:
            return SDM_ERR_CONNECTING;
        case State::kConnected:
            return SDM_OK;
        case State::kFailed:
            break;
    }
    return SDM_ERR_CONNECT_FAILED;
}

void CSDMToAP::SetState(State state, long result)
{
    const std::lock_guard lock(m_mutex);
    m_nConnectState = state;
    m_lResult = result;
    m_changed.notify_all();
}

void CSDMToAP::EndConnect(Record data)
{
    {
        const std::lock_guard lock(m_mutex);
        m_pSDMData = std::move(data);
    }
    SetState(State::kConnected, SDM_OK);
}

long CSDMToAP::GetPCChecksum() const
{
    const Record data = Data();
    return data ? data->m_lPCChecksum : -1;
}

long CSDMToAP::CheckState() const
{
    const std::lock_guard lock(m_mutex);
    return StateResult();
}

long CSDMToAP::HandleConnecting()
{
    if (CheckState() == SDM_ERR_CONNECTING) {
        WaitForConnection(kGateLimit);
        const long state = CheckState();
        return state == SDM_ERR_CONNECT_FAILED ? SDM_ERR_WAIT_FAILED : state;
    }
    ConnectIfLost();
    return CheckState();
}

void CSDMToAP::ConnectIfLost()
{
    if (!ap::IsConnectionLost(Processor().GetLastError(Server()))) return;
    {
        const std::lock_guard lock(m_mutex);
        if (!m_bConnected || std::chrono::steady_clock::now() < m_nextAttempt) return;
    }
    if (OnNewConnection([] { return SDM_OK; }) == SDM_OK) return;
    const std::lock_guard lock(m_mutex);
    m_nextAttempt = std::chrono::steady_clock::now() + kPauseAfterFailure;
}

long CSDMToAP::WaitForConnection(std::chrono::milliseconds limit) const
{
    // Longer limits would overflow the clock.
    constexpr std::chrono::milliseconds kForever = std::chrono::hours(24 * 365);
    std::unique_lock lock(m_mutex);
    m_changed.wait_for(lock, std::min(limit, kForever),
                       [this] { return m_nConnectState != State::kConnecting; });
    return m_nConnectState == State::kFailed ? m_lResult : StateResult();
}

bool CSDMToAP::IsStopping() const
{
    const std::lock_guard lock(m_mutex);
    return m_stopping;
}

CSDMToAP::Record CSDMToAP::Data() const
{
    const std::lock_guard lock(m_mutex);
    return m_pSDMData;
}

String CSDMToAP::GetLocale() const
{
    const Record data = Data();
    return data ? data->m_strLocale : m_settings.locale;
}

CSDMToAP::ServerTexts CSDMToAP::Texts() const
{
    const std::lock_guard lock(m_mutex);
    return m_texts;
}

long CSDMToAP::Change(const std::function<long(CSDMData&)>& change)
{
    // Whoever ends the session waits for the changes of its own threads.
    const ap::Interruption interruption([this] { return IsStopping(); });
    const std::lock_guard oneAtATime(m_changeMutex);
    const Record current = Data();
    if (!current) return SDM_ERR_NO_DATA;
    auto copy = std::make_shared<CSDMData>(*current);
    if (const long result = change(*copy)) return result;

    const std::lock_guard lock(m_mutex);
    if (!m_pSDMData) return SDM_ERR_NOT_STARTED;
    m_pSDMData = std::move(copy);
    return SDM_OK;
}

Failure CSDMToAP::Refresh(Occasion occasion)
{
    Failure failure;
    failure.result = WithConnection(Reconnect::kAlsoWhenLost, [&] {
        return Change([&](CSDMData& data) {
            failure = refresh::Run(occasion, data, [this] { return IsStopping(); });
            return failure.result;
        });
    });
    return failure;
}

void CSDMToAP::DeliverData()
{
    if (const Record data = Data()) m_events.DeliverServerData(*data);
}

long CSDMToAP::RegisterForUtilityEvents()
{
    return m_events.RegisterForUtilityEvents([this] {
        // One at a time, and the last one has the newest tags.
        if (m_tagDownload.valid()) m_tagDownload.wait();
        m_tagDownload = std::async(std::launch::async, [this] { DownloadJobTags(); });
    });
}

long CSDMToAP::DownloadJobTags()
{
    return Change([this](CSDMData& data) {
        std::unique_lock lock(m_mutex);
        DescriptionFiles* const files = m_files.get();
        lock.unlock();
        return files ? files->DownloadJSONFiles(data, DescriptionFiles::JSONFile::kJobTags)
                     : SDM_ERR_NOT_STARTED;
    });
}

void CSDMToAP::Post(std::function<void(CSDMToAP&)> task)
{
    SDMHostServices::Get().PostToMainThread([self = weak_from_this(), task = std::move(task)] {
        if (const auto session = self.lock()) task(*session);
    });
}

void CSDMToAP::OnServerLost()
{
    Post([](CSDMToAP& session) {
        if (session.m_events.IsWatchingConnection()) SDMHostServices::Get().ServerLost(session.m_handle);
    });
}

long CSDMToAP::WithConnection(Reconnect when, const std::function<long()>& query)
{
    long result = query();
    const bool unconnected = result == ap::kDataSourceNotFound ||
                             (when == Reconnect::kAlsoWhenLost && result == LUMETRA_NO_CONNECTION);
    return unconnected && !Server().empty() && !IsStopping() ? OnNewConnection(query) : result;
}

long CSDMToAP::OnNewConnection(const std::function<long()>& query)
{
    {
        const std::lock_guard lock(m_mutex);
        if (std::chrono::steady_clock::now() < m_silentUntil) return LUMETRA_NO_CONNECTION;
    }
    const auto end = std::chrono::steady_clock::now() + kGateLimit;
    std::optional<ap::Interruption> interruption(
        std::in_place, [this, end] { return IsStopping() || std::chrono::steady_clock::now() >= end; });
    String name, firstDevice, locale = m_settings.locale;
    int devices = 0;
    long result = Processor().BlockConnectJP(Server(), m_settings.user, m_settings.password, name, devices,
                                             firstDevice, locale);
    if (result == ap::kRequestCancelled) {
        const std::lock_guard lock(m_mutex);
        m_silentUntil = std::chrono::steady_clock::now() + kGateLimit;
        return LUMETRA_NO_CONNECTION;
    }
    if (result != SDM_OK) return result;
    interruption.reset();
    sdm::SessionList::FollowConnection(Server());
    result = query();
    // The session is counted as a user already, and so keeps the new connection.
    Processor().Disconnect(Server(), true);
    return result;
}

void CSDMToAP::Lend(std::shared_ptr<const void> object)
{
    const std::lock_guard lock(m_mutex);
    m_lent.insert(std::move(object));
}
