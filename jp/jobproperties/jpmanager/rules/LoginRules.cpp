// Who submits the job: the user of this computer, one who gives name and password, or a guest. The login of
// another system goes with a guest only.
#include "RuleTables.h"
#include "jp/platform/User.h"

using namespace rules;

namespace
{
/// Fills the password field while the system's login is used, for which the server asks no password.
constexpr wchar_t kPasswordPlaceholder[] = L"quilbent";

const Strings kLogins = {Key::JPUserAuthWindows, Key::JPUserAuthGuest};

/// Elsewhere the four settings of the login are ordinary ones.
bool HasLoginPanel(const Values& values)
{
    return values.Type().embedded || values.Type().customization;
}

bool IsGuest(const Values& values)
{
    return HasLoginPanel(values) && values.IsOn(Key::JPUserAuthGuest);
}

/// Where a job claims both, the guest holds, or neither box could be cleared.
bool UsesSystemLogin(const Values& values)
{
    return HasLoginPanel(values) && values.IsOn(Key::JPUserAuthWindows) && !IsGuest(values);
}

bool NeedsNoPassword(const Values& values)
{
    return UsesSystemLogin(values) && !values.Model().IsEngineUserAuthSupported();
}

KeyValues FollowOtherSystem(const Values& values, const String& key)
{
    if (!values.IsOn(key)) return {{Key::JPUserAuthWindows, kTrue}, {Key::JPUserAuthGuest, kFalse}};
    return {{Key::JPUserAuthWindows, kFalse}, {Key::JPUserAuthGuest, kTrue}};
}

KeyValues FollowLogin(const Values& values, const String& key)
{
    if (!HasLoginPanel(values)) return {};
    const bool system = values.IsOn(Key::JPUserAuthWindows);
    if (values.IsOn(Key::JPUserAuthGuest) && (key == Key::JPUserAuthGuest || !system))
        return {{Key::QZUserAuthName, L"guest"}, {Key::QZUserAuthPwd, {}}};

    // The system's login is settled with this, and does not come back with the end of the other one.
    KeyValues settings = {{Key::JPUserAuthWindows, values[Key::JPUserAuthWindows]}};
    if (values.IsOn(Key::QZAllow3rdPartyUserAuth))
        settings.emplace_back(Key::QZAllow3rdPartyUserAuth, kFalse);
    if (system) {
        settings.emplace_back(Key::JPUserAuthGuest, kFalse);
        settings.emplace_back(Key::QZUserAuthName, platform::UserName());
    }
    const bool placeholder = system && !values.Model().IsEngineUserAuthSupported();
    settings.emplace_back(Key::QZUserAuthPwd, placeholder ? kPasswordPlaceholder : L"");
    return settings;
}
}  // namespace

Topic rules::Login()
{
    Topic topic;
    topic.dependences = {
        {{Key::JPUserAuthGuest}, IsGuest, {Key::JPUserAuthWindows, Key::QZUserAuthName, Key::QZUserAuthPwd}},
        {kLogins, UsesSystemLogin, {Key::JPUserAuthGuest, Key::QZUserAuthName}},
        {kLogins, NeedsNoPassword, {Key::QZUserAuthPwd}},
    };
    topic.consequences = {
        {{Key::QZAllow3rdPartyUserAuth}, FollowOtherSystem},
        {{Key::JPUserAuthWindows, Key::JPUserAuthGuest, Key::QZAllow3rdPartyUserAuth}, FollowLogin},
    };
    return topic;
}
