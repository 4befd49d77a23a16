// The adjustments of image position and gradation, and the correction, which needs one of the two.
#pragma once

#include "JPFeatureControls.h"

class JPUIAutomaticAdjustment : public JPFeatureControls
{
public:
    using JPFeatureControls::JPFeatureControls;

protected:
    void ApplyRules(JPUIBase& control) override;
};
