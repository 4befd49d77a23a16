/*
 * Checks users and their passwords against a server's users.json and offers this to callers as the
 * AUTH functions. Password checks and rights both look users up through findUser, so the "*" entry
 * applies to either. Passwords are checked per server without a session, whereas rights need an
 * open UserSession.
 */
#include "Users.h"

#include "Calls.h"

#include <crypt.h>

namespace companion
{

namespace
{

// Adds nothing to Session. Its type is what opening, closing and calls name, so all three have to
// use the same one.
struct UserSession : Session {
};

/// The entry of a user, or that of every user who is not listed; null without one.
const Json& findUser(Server& server, const std::string& name)
{
    const Json& users = server.read("users.json");
    const Json& listed = member(users, name);
    // With entries "operator" and "*", the name "guest" gets the entry of "*", while "operator"
    // gets only its own; the two are not merged.
    return listed.is_null() ? member(users, "*") : listed;
}

/// In a time that does not depend on where the texts differ.
bool equalInConstantTime(const std::string& a, const std::string& b)
{
    if (a.size() != b.size()) return false;
    unsigned char difference = 0;
    // Runs through to the end and gathers differing bits, so only a different length returns
    // early.
    for (size_t i = 0; i < a.size(); ++i)
        difference |= static_cast<unsigned char>(a[i] ^ b[i]);
    return difference == 0;
}

}  // namespace

bool isPasswordOf(Server& server, const std::string& user, const std::string& password)
{
    const Json& entry = findUser(server, user);
    if (entry.is_null()) return false;
    // An entry without this field accepts whatever password was given, while a missing entry
    // accepts none.
    if (!entry.contains("password")) return true;
    const std::string hash = text(entry["password"]);
    // crypt_r works in this block instead of a static one, so calls may run side by side.
    // make_unique also zeroes it, which crypt_r needs before its first use.
    const auto data = std::make_unique<crypt_data>();  // 32 KB
    // The stored hash begins with its method and salt, so hashing with it as the setting gives the
    // same text again if the password is right.
    const char* result = crypt_r(password.c_str(), hash.c_str(), data.get());
    // crypt_r reports failure as null or as a text that begins with "*", and neither may count as
    // a match.
    return result && result[0] != '*' && equalInConstantTime(result, hash);
}

}  // namespace companion

using namespace companion;

extern "C" {

LumetraResult AUTH_openSession(LumetraServerHandle* handle, LumetraSessionHandle* session,
                               LumetraNBTicket* ticket)
{
    return openSession<UserSession>(__func__, handle, session, ticket);
}

LumetraResult AUTH_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return closeSession<UserSession>(__func__, session, ticket);
}

LumetraResult AUTH_verifyPasswordUTF8(LumetraServerHandle* handle, const char* user, const char* password,
                                      LumetraNBTicket* ticket)
{
    return call(__func__, handle, ticket, in(user, password),
                [](Server& server, const std::string& user, const std::string& password) {
                    return isPasswordOf(server, user, password) ? LUMETRA_OK : LUMETRA_DENIED;
                });
}

LumetraResult AUTH_getUserRights(LumetraSessionHandle* session, const char* user, char*** names, int* count,
                                 LumetraNBTicket* ticket)
{
    // Done before the call, so the outputs are reset even when it fails early.
    clear(names, count);
    return call<UserSession>(__func__, session, ticket, in(user),
                             [=](Server& server, UserSession&, const std::string& user) {
                                 const Json& entry = findUser(server, user);
                                 if (entry.is_null()) throw Failure{LUMETRA_DENIED};
                                 const auto rights = texts(member(entry, "rights"));
                                 give(names, textList(rights), count, rights.size());
                             });
}

LumetraResult AUTH_setLdapNameEx(const char* user, const char* domain, char** name)
{
    clear(name);
    if (!user) return LUMETRA_BAD_ARGUMENT;
    return guarded(__func__, [&] {
        // Domain "OFFICE" and user "guest" give "OFFICE\guest"; with a null or empty domain the
        // name stays "guest".
        const std::string prefix = domain && *domain ? std::string(domain) + '\\' : "";
        give(name, textBlock(prefix + user));
        return LUMETRA_OK;
    });
}
}
