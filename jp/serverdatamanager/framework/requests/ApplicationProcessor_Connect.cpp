// Connecting and disconnecting: several sessions share the one connection to a server.
#include "ApplicationProcessor.h"
#include "RequestNames.h"
#include "jp/serverdatamanager/framework/data/DataMgr.h"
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
    const std::lock_guard lock(ConnectMutex(server));
    if (CanJoin(server, false)) {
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
    return m_pComm->AddConnectionCount(server);
}

long CApplicationProcessor::BlockConnectJPLight(const String& server, const String& user,
                                                const String& password, long timeout)
{
    if (const long result = AddDataSrc(server); result == kNotInitialized || result == kNullParameter)
        return result;
    const std::lock_guard lock(ConnectMutex(server));
    BlockingConnect request(server, user, password);
    const long result = CanJoin(server, true) ? CheckLogin(server, user, password)
                                              : m_pComm->BlockConnectJPLight(request, timeout);
    return result ? result : m_pComm->AddConnectionCount(server);
}

long CApplicationProcessor::Connect(const String& server, const String& user, const String& password,
                                    bool wait)
{
    if (!m_pComm) return kNotInitialized;
    {
        const std::lock_guard lock(ConnectMutex(server));
        if (IsDataSurceConnected(server) && IsConnectionLost(m_pComm->GetLastError(server)))
            m_pData->SetDataSrcConnectionState(server, kDataSourceDisconnected);
        if (const long result = m_pData->VerifyDataSourceNotInDB(server)) return result;
    }
    return Request(FUNC_NAME_Connect, server, Login(user, password), wait);
}

long CApplicationProcessor::Connect(const String& server, const String& user, const String& password,
                                    const String& ldapDomain, bool wait)
{
    return Connect(server, ldapDomain.empty() ? user : GetLDAPName(user, ldapDomain), password, wait);
}

long CApplicationProcessor::Disconnect(const String& server, bool wait)
{
    return Request(FUNC_NAME_Disconnect, server, std::make_unique<CDataTransaction>(), wait);
}

long CApplicationProcessor::AddDataSrc(const String& server, bool queued, bool wait)
{
    if (!m_pComm) return kNotInitialized;
    if (server.empty()) return kNullParameter;
    if (!queued) return m_pData->AddDataSrc(server);
    return Request(FUNC_NAME_AddDataSrc, server, std::make_unique<CDataTransaction>(), wait);
}

std::mutex& CApplicationProcessor::ConnectMutex(const String& server)
{
    const std::lock_guard lock(m_connectMutexesMutex);
    return m_connectMutexes[server];
}

bool CApplicationProcessor::CanJoin(const String& server, bool light)
{
    const std::shared_ptr<CServerTicket> connection = m_pComm->GetServerTicket(server);
    // Nobody may have noticed a loss yet, so the server is asked.
    return connection && !connection->IsLost() && (light || !connection->IsLight()) && IsConnected(server);
}

long CApplicationProcessor::CheckLogin(const String& server, const String& user, const String& password)
{
    // These connect as trusted clients, without a password.
    if (user.empty() || IsHalvorn()) return kSuccess;

    CDataSourceUserInfo source;
    if (const long result = m_pData->GetDataSourceInfo(server, source)) return result;
    if (user == source.GetUser() && password == source.GetPassword()) return kSuccess;
    return m_pComm->ValidateServerUserAuth(server, user, password);
}

long CApplicationProcessor::DisconnectTransaction(CUserRequest& request)
{
    // While somebody connects, the request stays new and comes round again; the queue must not stand still.
    const std::unique_lock lock(ConnectMutex(request.m_strDataSource), std::try_to_lock);
    return lock ? m_pComm->DisconnectTransaction(request) : kSuccess;
}
}  // namespace vyx_ap_internal_framework
