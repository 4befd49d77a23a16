// The mappings of variable data to a master, and of a document's page device to output bins.
#include "RuleTables.h"
#include "jp/core/Lists.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"

using namespace rules;

namespace
{
bool MapsOutputBins(const Values& values)
{
    const auto canMap = [](const Values& ofJob) {
        return ofJob.session.GetJobManager().CanMapPageDevice(ofJob.job);
    };
    return values.Shows(Key::QZUseSPDOutputMapping) && values.IsOn(Key::QZUseSPDOutputMapping) &&
           AnyJob(values, canMap);
}

/// Only some masters can be mapped to.
bool LacksMappableMaster(const Values& values)
{
    return values.session.GetTJMasterJobID(values[Key::QZUseMaster]).empty();
}

/// What is printed on the pages of a master is placed by that.
bool PrintsOnMaster(const Values& values)
{
    return AnyJob(values, [](const Values& ofJob) {
        const JPJob* job = ofJob.session.GetJobManager().GetJob(ofJob.job);
        return job && !job->m_strName.empty() && job->IsTesselVDPJob(ofJob[Key::QZUseMaster]);
    });
}

Strings GetPlacingKeys(const QZControlInfo& model)
{
    Strings keys = {Key::QZNUpOption, Key::QZNUpBoundingBox};
    model.GetSubGroupControls(Key::FPFinishing, Key::FPPadPrinting, keys);
    model.GetSubGroupControls(Key::FPLayout, Key::FPBookletMaker, keys);
    return keys;
}

/// The mapping was made for the former master.
KeyValues FollowMaster(const Values& values, const String&)
{
    // A preset or a reset brings the mapping to its master along.
    if (values.given && Has(*values.given, Key::QZEnhancedTJ)) return {};
    values.session.ResetEnTJMappingToDefaultMapping(values.job);
    return {{Key::QZEnhancedTJ, kFalse}};
}

/// The mapping is saved only while it knows that it is on.
KeyValues SwitchMapping(const Values& values, const String& key)
{
    values.Model().SetEnTJValueToMapping(values.job, values.IsOn(key));
    return {};
}

void RenewMapping(JPUISession& session)
{
    session.UpdateUIFromControl(Key::QZEnhancedTJ);
}
}  // namespace

Topic rules::Mappings()
{
    Topic topic;
    topic.dependences = {{{Key::QZUseSPDOutputMapping}, MapsOutputBins, {Key::QZOutputBin}},
                         {{Key::QZUseMaster}, LacksMappableMaster, {Key::QZEnhancedTJ}},
                         {{Key::QZUseMaster}, PrintsOnMaster, {}, GetPlacingKeys}};
    topic.consequences = {{{Key::QZUseMaster}, FollowMaster}, {{Key::QZEnhancedTJ}, SwitchMapping}};
    topic.renewals = {{{Key::QZUseMaster}, RenewMapping}};
    return topic;
}
