// What the user is asked about the account of a job.
#include "RuleTables.h"

using namespace rules;

namespace
{
const Strings kTrackingKeys = {Key::QZAccountSetting, Key::QZAccountShowLast};

bool KnowsAccount(const Values& values)
{
    return !values.Is(Key::QZAccountSetting, L"AlwaysEnter");
}

KeyValues ResetTracking(const Values& values, const String& key)
{
    return values.IsOff(key) ? values.Defaults(kTrackingKeys) : KeyValues();
}

KeyValues FollowAccount(const Values& values, const String& key)
{
    return values.Is(key, L"AlwaysUseLast") ? KeyValues{{Key::QZAccountShowLast, kFalse}} : KeyValues();
}
}  // namespace

Topic rules::JobTracking()
{
    Topic topic;
    topic.dependences = {
        {{Key::QZDisplayJobTracking}, nullptr, kTrackingKeys},
        {{Key::QZAccountSetting}, KnowsAccount, {Key::QZAccountShowLast}},
    };
    topic.consequences = {
        {{Key::QZDisplayJobTracking}, ResetTracking},
        {{Key::QZAccountSetting}, FollowAccount},
    };
    return topic;
}
