#include "CComm_Lumetra.h"

#include <cstring>

namespace vyx_ap_internal_framework
{
namespace
{
constexpr const char* kDirectoryKeys[] = {"LDAP_capable",   "LDAP_enable",  "LDAP_server",
                                          "LDAP_port",      "LDAP_user",    "LDAP_domain",
                                          "LDAP_searchKey", "LDAP_authReq", "LDAP_secure_comm_enabled",
                                          "LDAP_authType"};

using OpenCall = LumetraResult (*)(LumetraServerHandle*, LumetraSessionHandle*, LumetraNBTicket*);

/// Runs `work(session)` on a server that is ready, in a session whose close must succeed too.
template <class Work>
long InSession(const std::shared_ptr<CServerTicket>& connection, OpenCall open, Session::CloseCall close,
               Work work)
{
    // A server that is only still starting gives the same answer, but its connection is not lost.
    if (!connection || connection->Note(Call(INIT_serverIsReady, connection->GetHandle())) != kSuccess)
        return LUMETRA_NO_CONNECTION;
    Session session(close);
    long result = Call(open, connection->GetHandle(), session);
    if (result == kSuccess) result = work(session);
    return connection->Note(result != kSuccess ? result : session.Close());
}
}  // namespace

long CComm_Lumetra::GetLDAPDefaults(const String& server, KeyValues& settings)
{
    const auto connection = GetServerTicket(server);
    return InSession(connection, ATTR_openSession, ATTR_closeSession, [&](Session& session) {
        constexpr int kKeyCount = std::size(kDirectoryKeys);
        int count = 0;
        TextList values(count);
        const long result =
            Call(ATTR_getMultipleDefaults, session, 0, kDirectoryKeys, values.Out(), kKeyCount, &count);
        for (int i = 0; i < values.size() && i < kKeyCount; ++i)
            settings.emplace_back(kDirectoryKeys[i], Wide(values[i]));
        return result;
    });
}

long CComm_Lumetra::ValidateServerUserAuth(const String& server, const String& user, const String& password)
{
    const auto connection = GetServerTicket(server);
    return InSession(connection, AUTH_openSession, AUTH_closeSession, [&](Session&) {
        std::string secret = Utf8(password);
        const long result =
            Call(AUTH_verifyPasswordUTF8, connection->GetHandle(), Utf8(user).c_str(), secret.c_str());
        explicit_bzero(secret.data(), secret.size());
        return result;
    });
}

long CComm_Lumetra::BlockGetServerUserPrintRights(const String& server, const String& user, long& rights)
{
    const auto connection = GetServerTicket(server);
    return InSession(connection, AUTH_openSession, AUTH_closeSession, [&](Session& session) {
        const TimeoutGuard timeout(*connection, 0);  // the frameworks' own
        int count = 0;
        TextList names(count);
        const long result = Call(AUTH_getUserRights, session, Utf8(user).c_str(), names.Out(), &count);
        rights = 0;
        for (const char* name : names) {
            if (Narrow(name) == "AUTH_RIGHT_PRINT") rights |= kRightToPrint;
            if (Narrow(name) == "AUTH_RIGHT_PRINT_COLOR") rights |= kRightToPrintColor;
        }
        return result;
    });
}

long CComm_Lumetra::BlockGetLumetraUserNamePwd(const String& server, String& user, String& password)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        user = Wide(connection.GetHandle()->userName);
        password = Wide(connection.GetHandle()->password);
        return kSuccess;
    });
}

String CComm_Lumetra::GetLDAPName(const String& user, const String& domain)
{
    Text name;
    AUTH_setLdapNameEx(Utf8(user).c_str(), Utf8(domain).c_str(), name.Out());
    return name ? Wide(name.Get()) : user;
}

}  // namespace vyx_ap_internal_framework
