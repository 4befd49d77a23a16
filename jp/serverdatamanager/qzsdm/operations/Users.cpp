// Who may print, and who is connected.
#include "Answers.h"
#include "CUserAuthProvider.h"
#include "jp/platform/User.h"

namespace sdm
{
namespace
{
/// "user" or "domain\user".
struct Login {
    explicit Login(const String& text) : text(text), hasDomain(text.Contains(L"\\")), name(text)
    {
        if (!hasDomain) return;
        domain = text.BeforeFirst(L'\\');
        name = text.AfterFirst(L'\\');
    }

    String text;
    bool hasDomain;
    String domain;
    String name;
};

long Validate(const String& server, enumSDMUserLoginType type, const Login& login, const String& password)
{
    // No password is asked for, so this can only vouch for whom the operating system has checked.
    // A computer of a domain may name its users with the domain or without it.
    if (type == SDM_LOGIN_SYSTEM)
        return platform::IsOwnName(login.text) || platform::IsOwnName(login.name) ? SDM_OK
                                                                                  : SDM_NOT_VALIDATED;
    if (login.hasDomain)
        return CUserAuthProvider::ValidateLDAPUserAuth(server, login.domain, login.name, password);
    return Processor().ValidateServerUserAuth(server, login.name, password);
}

/// Any other failure is the server's, and says nothing of the user.
long FoldRefusals(long result)
{
    return result == LUMETRA_DENIED || result == LUMETRA_NOT_FOUND ? SDM_NOT_VALIDATED : result;
}
}  // namespace

long ValidateUserAuthentication(CSDMToAP& session, enumSDMUserLoginType type, const wchar_t* user,
                                const wchar_t* password, long* rights)
{
    if (!user || !rights) return SDM_NOT_VALIDATED;
    const Login login(user);
    if (const long result = Validate(session.Server(), type, login, password)) return FoldRefusals(result);
    const String name =
        login.domain.empty() ? login.name : ap::CApplicationProcessor::GetLDAPName(login.name, login.domain);
    return FoldRefusals(Processor().BlockGetServerUserPrintRights(session.Server(), name, *rights));
}

long GetLumetraUserNamePwd(CSDMToAP& session, wchar_t** user, wchar_t** password)
{
    // Sessions share a connection, which may have been made with another's login: each is told its own.
    const bool online = !session.Server().empty();
    Store(online ? session.Settings().user : String(), user);
    Store(online ? session.Settings().password : String(), password);
    return online ? SDM_OK : SDM_ERR_NO_SERVER;
}
}  // namespace sdm
