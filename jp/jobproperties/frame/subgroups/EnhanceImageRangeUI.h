// The sub-group of image enhancement: one control for the switch and its range. In the customization tool the
// range is locked and hidden along with the switch.
#pragma once

#include "jp/jobproperties/frame/groups/JPGroupControls.h"

class EnhanceImageRangeUI : public JPGroupControls
{
public:
    EnhanceImageRangeUI(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys);

    void GetUIControlKeys(Strings& keys, bool withSubGroupMarkers = false) override;
    void UpdateUIFromControl(const String& key, wxWindow* source) override;
    void UpdateControlShowHide(const String& key, bool shown) override;
    void UpdateControlLocked(const String& key, bool locked) override;

private:
    /// The keywords that follow this one in the customization tool.
    Strings GetFollowers(const String& key) const;
};
