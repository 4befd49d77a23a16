// The directory in which a server looks its domain users up.
#pragma once

#include "jp/core/String.h"

/// Results are the application processor's.
class CUserAuthProvider
{
public:
    static long GetLDAPDefaults(const String& server, KeyValues& defaults);
    /// An output that the server does not name keeps its value.
    static long GetLDAPServerInfo(const String& server, String& ldapServer, String& ldapPort);

    /// The server asks the directory, as it does when such a user connects.
    static long ValidateLDAPUserAuth(const String& server, const String& domain, const String& user,
                                     const String& password);
};
