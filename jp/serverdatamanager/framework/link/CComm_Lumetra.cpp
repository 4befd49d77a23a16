#include "CComm_Lumetra.h"

namespace vyx_ap_internal_framework
{

CComm_Lumetra::CComm_Lumetra(const stAppSettings& settings, CDataMgr& data)
    : m_settings(settings), m_data(data), m_Tickets(data)
{
}

CComm_Lumetra::~CComm_Lumetra() = default;

std::shared_ptr<CServerTicket> CComm_Lumetra::GetServerTicket(const String& server) const
{
    return m_Tickets.Find(server);
}

std::shared_ptr<LumetraServerHandle> CComm_Lumetra::GetLumetraServerHandle(const String& server) const
{
    const auto connection = GetServerTicket(server);
    return {connection, connection ? connection->GetHandle() : nullptr};
}

std::shared_ptr<const wxMBConv> CComm_Lumetra::GetServerMBConv(const String& server) const
{
    const auto connection = GetServerTicket(server);
    // A copy of the codec shares the converter, and lets the connection end.
    const auto codec = std::make_shared<const Codec>(connection ? connection->GetCodec() : Codec());
    return {codec, &codec->GetConverter()};
}

String CComm_Lumetra::GetServerEncoding(const String& server) const
{
    const auto connection = GetServerTicket(server);
    return connection ? connection->GetCodec().GetEncodingName() : String();
}

wxFontEncoding CComm_Lumetra::GetServerFontEncoding(const String& server) const
{
    const auto connection = GetServerTicket(server);
    return connection ? connection->GetCodec().GetFontEncoding() : wxFONTENCODING_MACROMAN;
}

bool CComm_Lumetra::IsUTF8VersionGreaterThanOrEqualTo(const String& server, int level) const
{
    const auto connection = GetServerTicket(server);
    return connection && connection->GetCodec().IsUTF8VersionGreaterThanOrEqualTo(level);
}

String CComm_Lumetra::GetLocale(const String& server) const
{
    const auto connection = GetServerTicket(server);
    return connection ? connection->GetLocale() : String(L"en");
}

bool CComm_Lumetra::IsConnected(const String& server)
{
    return WithConnection(server, [](CServerTicket& connection) {
               return Call(INIT_serverIsReady, connection.GetHandle());
           }) == kSuccess;
}

long CComm_Lumetra::AddConnectionCount(const String& server)
{
    return m_Tickets.AddUser(server);
}

long CComm_Lumetra::RemoveConnectionCount(const String& server)
{
    return m_Tickets.ForgetUser(server);
}

long CComm_Lumetra::SetLastError(const String& server, long code)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        connection.SetLastError(code);
        return kSuccess;
    });
}

long CComm_Lumetra::GetLastError(const String& server) const
{
    const auto connection = GetServerTicket(server);
    return connection ? connection->GetLastError() : kDataSourceNotFound;
}

}  // namespace vyx_ap_internal_framework
