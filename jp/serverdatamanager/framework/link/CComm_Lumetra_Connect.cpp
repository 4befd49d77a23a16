/*
 * Connects to a server by running all steps of a Connector on the shared settings, data and
 * tickets, and disconnects by removing the user from the tickets. The request's payload works both
 * ways: the locale goes in before the run, and the devices and the locale are taken from it
 * afterwards. A failed run marks the request as failed.
 */
#include "CComm_Lumetra.h"
#include "Connector.h"

namespace vyx_ap_internal_framework
{

long CComm_Lumetra::BlockConnectJP(CUserRequest& request, int& deviceCount, String& firstDeviceName,
                                   String& locale)
{
    CDataTransConnect& payload = request.Data<CDataTransConnect>();
    payload.m_strLocale = locale;
    const long result = Connector(Connector::kBlocking, request, m_settings, m_data, m_Tickets).RunAllSteps();
    if (result != kSuccess) {
        request.m_nState = kRequestFailed;
        return result;
    }
    // Reached only on success, so a failure leaves the caller's outputs alone. Without devices the
    // name stays unchanged too.
    deviceCount = static_cast<int>(payload.m_vecDevices.size());
    if (deviceCount > 0) firstDeviceName = Wide(payload.m_vecDevices.front().m_sName);
    locale = payload.m_strLocale;
    return kSuccess;
}

long CComm_Lumetra::BlockConnectJPLight(CUserRequest& request, long timeout)
{
    const long result =
        Connector(Connector::kLight, request, m_settings, m_data, m_Tickets, timeout).RunAllSteps();
    if (result != kSuccess) request.m_nState = kRequestFailed;
    return result;
}

long CComm_Lumetra::DisconnectDataSource(const String& server)
{
    return m_Tickets.RemoveUser(server);
}

}  // namespace vyx_ap_internal_framework
