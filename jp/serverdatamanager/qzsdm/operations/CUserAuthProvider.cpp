#include "CUserAuthProvider.h"

#include "jp/serverdatamanager/qzsdm/refresh/Server.h"

#include <vyxjp/sdm.h>

using namespace sdm;

long CUserAuthProvider::GetLDAPDefaults(const String& server, KeyValues& defaults)
{
    return Processor().GetLDAPDefaults(server, defaults);
}

long CUserAuthProvider::GetLDAPServerInfo(const String& server, String& ldapServer, String& ldapPort)
{
    KeyValues defaults;
    const long result = GetLDAPDefaults(server, defaults);
    for (const KeyValue& pair : defaults) {
        if (pair.key == L"LDAP_server") ldapServer = pair.value;
        if (pair.key == L"LDAP_port") ldapPort = pair.value;
    }
    return result;
}

long CUserAuthProvider::ValidateLDAPUserAuth(const String& server, const String& domain, const String& user,
                                             const String& password)
{
    return Processor().ValidateServerUserAuth(server, ap::CApplicationProcessor::GetLDAPName(user, domain),
                                              password);
}
