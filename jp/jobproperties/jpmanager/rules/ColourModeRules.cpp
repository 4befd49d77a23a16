// Curves and output profiles are made for one colour mode.
#include "RuleTables.h"

using namespace rules;

namespace
{
// The curve goes back to the default that the model gives for it. The profile is added only if the
// session names one for the job, so an empty name leaves that setting out of the result.
KeyValues FollowMode(const Values& values, const String&)
{
    KeyValues settings = {KeyValue(Key::QZCurveAdjust)};
    // The default is written straight into the first element, which must therefore exist before
    // the call.
    values.Model().GetControlPPDDefault(Key::QZCurveAdjust, settings.front().value);
    const String profile = values.session.GetDefaultOutputProfile(values.job);
    if (!profile.empty()) settings.emplace_back(Key::QZOutProfile, profile);
    return settings;
}

void RenewOptions(JPUISession& session)
{
    session.SetCurvePresetOptions(false);
    session.ResetQZOutProfileControlOption(false);
}
}  // namespace

Topic rules::ColourMode()
{
    Topic topic;
    topic.consequences = {
        {{Key::QZColorMode}, FollowMode}
    };
    topic.renewals = {
        {{Key::QZColorMode}, RenewOptions}
    };
    return topic;
}
