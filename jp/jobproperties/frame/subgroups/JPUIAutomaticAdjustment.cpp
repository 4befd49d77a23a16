#include "JPUIAutomaticAdjustment.h"

#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/framework/SettingRules.h"

void JPUIAutomaticAdjustment::ApplyRules(JPUIBase& control)
{
    // The session disables the correction in the model, and does not see a preset or a reset bring it back.
    if (control.HasKey(Key::QZCorrection) && Rules().Allows(Key::QZCorrection))
        Session().UpdateAutoAdjustmentControl();
    JPFeatureControls::ApplyRules(control);
}
