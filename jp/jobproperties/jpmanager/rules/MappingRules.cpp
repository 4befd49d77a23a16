// The mappings of variable data to a master, and of a document's page device to output bins.
#include "RuleTables.h"

using namespace rules;

namespace
{
bool MapsOutputBins(const Values& values)
{
    return values.Shows(Key::QZUseSPDOutputMapping) && values.IsOn(Key::QZUseSPDOutputMapping);
}

/// The mapping was made for the former master.
KeyValues FollowMaster(const Values& values, const String&)
{
    if (values.SelectedJobs().size() != 1) return {};
    values.session.ResetEnTJMappingToDefaultMapping(values.job);
    values.Model().SetEnTJValueToMapping(values.job, false);
    return {
        {Key::QZEnhancedTJ, kFalse}
    };
}

/// Only some masters can be mapped to.
void RenewMapping(JPUISession& session)
{
    session.UpdateUIFromControl(Key::QZEnhancedTJ);
}
}  // namespace

Topic rules::Mappings()
{
    Topic topic;
    topic.dependences = {
        {{Key::QZUseSPDOutputMapping}, MapsOutputBins, {Key::QZOutputBin}}
    };
    topic.consequences = {
        {{Key::QZUseMaster}, FollowMaster}
    };
    topic.renewals = {
        {{Key::QZUseMaster}, RenewMapping}
    };
    return topic;
}
