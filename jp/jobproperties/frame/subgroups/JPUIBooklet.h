// The settings of a booklet, which are disabled while any selected job is no booklet.
#pragma once

#include "JPFeatureControls.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

class JPUIBooklet : public JPFeatureControls
{
public:
    using JPFeatureControls::JPFeatureControls;

protected:
    /// The first control is always there to be used, also where it is not the booklet's switch.
    void ApplyRules(JPUIBase& control) override
    {
        if (&control != GetUI(0)) return JPFeatureControls::ApplyRules(control);
        bool enabled = true;
        Model().GetControlEnabled(control.GetKey(), enabled);
        control.EnableUI(enabled);
    }
};
