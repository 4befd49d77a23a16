#include "SessionList.h"

#include "jp/serverdatamanager/qzsdm/SDMHostServices.h"
#include "jp/serverdatamanager/qzsdm/refresh/Server.h"

namespace sdm::SessionList
{
namespace
{
/// What a connect reads for the job-properties side: the server, its devices and a job session.
constexpr std::uint64_t kFrameworkFlags = 0x1000034B;

struct Sessions {
    std::mutex mutex;
    std::map<void*, std::shared_ptr<CSDMToAP>> live;
    /// No address of a process looks like these.
    std::uintptr_t lastHandle = 0x5D4D'0000'0000'0000;
};

Sessions& TheSessions()
{
    // Never destroyed: at the end of a process the servers can no longer be reached in good order.
    static Sessions& sessions = *new Sessions;
    return sessions;
}

/// Keeps the start and the end of the processor apart.
std::mutex processorMutex;

std::vector<std::shared_ptr<CSDMToAP>> Live()
{
    Sessions& sessions = TheSessions();
    const std::lock_guard lock(sessions.mutex);
    std::vector<std::shared_ptr<CSDMToAP>> live;
    for (const auto& [handle, session] : sessions.live)
        live.push_back(session);
    return live;
}

/// For a host that leaves its main function without ending its sessions: their threads must have gone before
/// the static objects that they use. What such a thread makes static goes earlier still, and so must need no
/// destruction.
struct AtExit {
    ~AtExit()
    {
        for (const auto& session : Live())
            session->SDMDisconnect();
        ap::CApplicationProcessor::DestroySingleton();
    }
};
}  // namespace

std::shared_ptr<CSDMToAP> Add(SessionSettings settings)
{
    Sessions& sessions = TheSessions();
    const std::lock_guard lock(sessions.mutex);
    void* const handle = reinterpret_cast<void*>(++sessions.lastHandle);
    return sessions.live[handle] = std::make_shared<CSDMToAP>(handle, std::move(settings));
}

std::shared_ptr<CSDMToAP> Renew(CSDMToAP& session, SessionSettings settings)
{
    session.SDMDisconnect();
    const auto renewed = std::make_shared<CSDMToAP>(session.Handle(), std::move(settings));
    renewed->m_pUserData = session.m_pUserData.load();
    renewed->Events().TakeCallbacks(session.Events());
    renewed->m_bStartedToolkit = std::exchange(session.m_bStartedToolkit, false);

    Sessions& sessions = TheSessions();
    const std::lock_guard lock(sessions.mutex);
    return sessions.live[session.Handle()] = renewed;
}

std::shared_ptr<CSDMToAP> Find(void* handle)
{
    Sessions& sessions = TheSessions();
    const std::lock_guard lock(sessions.mutex);
    const auto entry = sessions.live.find(handle);
    return entry == sessions.live.end() ? nullptr : entry->second;
}

bool End(void* handle)
{
    const std::shared_ptr<CSDMToAP> session = Find(handle);
    if (!session) return false;
    // The handle stays good for a ticket's callback that is still running.
    session->SDMDisconnect();

    Sessions& sessions = TheSessions();
    std::unique_lock lock(sessions.mutex);
    if (!sessions.live.erase(handle)) return false;
    lock.unlock();
    if (session->m_bStartedToolkit) SDMHostServices::Get().StopToolkit();
    return true;
}

void FollowConnection(const String& server)
{
    for (const auto& session : Live())
        if (session->Server() == server) session->Events().Follow();
}

long StartProcessor(const SessionSettings& settings)
{
    ap::stAppSettings framework;
    framework.m_ulFlags = kFrameworkFlags;
    framework.m_strTempPath = settings.tempPath;
    framework.m_strEncoding = settings.encoding;
    framework.m_lTimeout = settings.timeout;

    static const AtExit atExit;
    const std::lock_guard lock(processorMutex);
    const long result = Processor().Initialize(ap::kProtocolLumetra, &framework);
    return result == ap::kAlreadyInitialized ? SDM_OK : ConvertResult(result);
}

void EndProcessor()
{
    const std::lock_guard processorLock(processorMutex);
    Sessions& sessions = TheSessions();
    std::unique_lock lock(sessions.mutex);
    if (!sessions.live.empty()) return;
    lock.unlock();
    ap::CApplicationProcessor::DestroySingleton();
}
}  // namespace sdm::SessionList
