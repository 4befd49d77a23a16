// Connecting and disconnecting: several sessions share the one connection to a server.
#include "ApplicationProcessor.h"
#include "RequestNames.h"
#include "jp/serverdatamanager/framework/data/DataMgr.h"
#include "jp/serverdatamanager/framework/data/Interruption.h"
#include "jp/serverdatamanager/framework/link/CComm_Lumetra.h"

namespace vyx_ap_internal_framework
{
namespace
{
std::unique_ptr<CDataTransConnect> Login(const String& user, const String& password)
{
    auto payload = std::make_unique<CDataTransConnect>();
    payload->SetUserPswd(user, password);
    return payload;
}

/// A connect that runs on the caller's thread, and not in the queue.
struct BlockingConnect : CUserRequest {
    BlockingConnect(const String& server, const String& user, const String& password)
    {
        m_strDataSource = server;
        m_pData = Login(user, password);
    }
};
}  // namespace

long CApplicationProcessor::BlockConnectJP(const String& server, const String& user, const String& password,
                                           String& serverName, int& deviceCount, String& firstDevice,
                                           String& locale)
{
    if (const long result = AddDataSrc(server); result == kNotInitialized || result == kNullParameter)
        return result;
    const auto lock = LockConnects(server);
    if (!lock) return kRequestCancelled;
    if (Join(server, false)) {
        if (const long result = CheckLogin(server, user, password)) return result;
        m_pData->GetDeviceCount(server, deviceCount);
        m_pData->GetDeviceName(server, 0, firstDevice);
        if (!m_pComm->HasLocale(server, locale)) locale = L"en";
    } else {
        BlockingConnect request(server, user, password);
        if (const long result = m_pComm->BlockConnectJP(request, deviceCount, firstDevice, locale))
            return result;
    }
    m_pData->GetDataSurceDisplayName(server, serverName);
    serverName.erase(serverName.find_last_not_of(L" \t") + 1);
    return kSuccess;
}

long CApplicationProcessor::BlockConnectJPLight(const String& server, const String& user,
                                                const String& password, long timeout)
{
    if (const long result = AddDataSrc(server); result == kNotInitialized || result == kNullParameter)
        return result;
    const auto lock = LockConnects(server);
    if (!lock) return kRequestCancelled;
    if (Join(server, true)) return CheckLogin(server, user, password);
    BlockingConnect request(server, user, password);
    return m_pComm->BlockConnectJPLight(request, timeout);
}

long CApplicationProcessor::Connect(const String& server, const String& user, const String& password,
                                    bool wait)
{
    if (!m_pComm) return kNotInitialized;
    if (IsDataSurceConnected(server) && IsConnectionLost(m_pComm->GetLastError(server)))
        m_pData->SetDataSrcConnectionState(server, kDataSourceDisconnected);
    if (const long result = m_pData->VerifyDataSourceNotInDB(server)) return result;
    return Request(FUNC_NAME_Connect, server, Login(user, password), wait);
}

long CApplicationProcessor::Connect(const String& server, const String& user, const String& password,
                                    const String& ldapDomain, bool wait)
{
    return Connect(server, ldapDomain.empty() ? user : GetLDAPName(user, ldapDomain), password, wait);
}

long CApplicationProcessor::Disconnect(const String& server, bool wait)
{
    // Also a thread that is to stop must have left.
    const Interruption none({});
    return Request(FUNC_NAME_Disconnect, server, std::make_unique<CDataTransaction>(), wait);
}

long CApplicationProcessor::RemoveConnectionCount(const String& server)
{
    return m_pComm ? m_pComm->RemoveConnectionCount(server) : kNotInitialized;
}

long CApplicationProcessor::AddDataSrc(const String& server, bool queued, bool wait)
{
    if (!m_pComm) return kNotInitialized;
    if (server.empty()) return kNullParameter;
    if (!queued) return m_pData->AddDataSrc(server);
    return Request(FUNC_NAME_AddDataSrc, server, std::make_unique<CDataTransaction>(), wait);
}

std::unique_lock<std::timed_mutex> CApplicationProcessor::LockConnects(const String& server)
{
    std::unique_lock all(m_connectMutexesMutex);
    std::unique_lock lock(m_connectMutexes[server], std::defer_lock);
    all.unlock();
    // By this clock, since gcc's thread sanitizer does not know the locks of the steady one.
    while (!lock.try_lock_until(std::chrono::system_clock::now() + Interruption::kInterval))
        if (Interruption::IsAsked()) break;
    return lock;
}

bool CApplicationProcessor::Join(const String& server, bool light)
{
    // Counted first, so that no other user's leaving ends the connection meanwhile.
    if (m_pComm->AddConnectionCount(server) != kSuccess) return false;
    const std::shared_ptr<CServerTicket> connection = m_pComm->GetServerTicket(server);
    if (connection && !connection->IsLost() && (light || !connection->IsLight()) &&
        IsDataSurceConnected(server))
        return true;
    m_pComm->DisconnectDataSource(server);
    return false;
}

long CApplicationProcessor::CheckLogin(const String& server, const String& user, const String& password)
{
    // These connect as trusted clients, without a password.
    if (user.empty() || IsHalvorn()) return kSuccess;

    CDataSourceUserInfo source;
    long result = m_pData->GetDataSourceInfo(server, source);
    if (result == kSuccess && (user != source.GetUser() || password != source.GetPassword()))
        result = m_pComm->ValidateServerUserAuth(server, user, password);
    if (result != kSuccess) m_pComm->DisconnectDataSource(server);
    return result;
}
}  // namespace vyx_ap_internal_framework
