/*
 * Shows the image enhancement switch and its range as one control, and maps that control to its
 * keywords. Outside the customization tool the switch's keyword stands for the whole group. In the
 * tool the keywords are reported through the base class, and locking or hiding the switch is
 * passed on to the type and value of the range.
 */
#include "EnhanceImageRangeUI.h"

#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/ranges/EnhanceImagePageRangeControl.h"

EnhanceImageRangeUI::EnhanceImageRangeUI(long session, wxWindow* parent, const KeyValue& subGroup,
                                         const Strings& keys)
    : JPGroupControls(session, parent, subGroup)
{
    // Without the switch the group stays empty, and GetUIControlKeys then reports no keyword
    // outside the tool.
    if (!Has(WithoutHidden(keys), Key::QZImageWiseRange)) return;
    Add(new EnhanceImagePageRangeControl(session, this, Key::QZImageWiseRange, UIFlag::Row));
    LayoutUIs(0);
}

void EnhanceImageRangeUI::UpdateUIFromControl(const String& key, wxWindow* source)
{
    JPGroupControls::UpdateUIFromControl(key, source);
    if (key == Key::QZImageWiseRange) UpdateLockHideIcon();
}

void EnhanceImageRangeUI::GetUIControlKeys(Strings& keys, bool withSubGroupMarkers)
{
    // One name stands for all three, which only the tool locks one by one.
    if (Session().GetUiType().customization)
        JPGroupControls::GetUIControlKeys(keys, withSubGroupMarkers);
    else if (!GetUIs().empty())
        keys.emplace_back(Key::QZImageWiseRange);
}

Strings EnhanceImageRangeUI::GetFollowers(const String& key) const
{
    // The empty list makes both update methods below do nothing outside the tool or for another
    // keyword.
    if (key != Key::QZImageWiseRange || !Session().GetUiType().customization) return {};
    return {Key::QZImageWise_RangeType, Key::QZImageWise_RangeValue};
}

void EnhanceImageRangeUI::UpdateControlShowHide(const String& key, bool shown)
{
    for (const String& follower : GetFollowers(key))
        Model().SetControlShowHide(follower, shown);
}

void EnhanceImageRangeUI::UpdateControlLocked(const String& key, bool locked)
{
    for (const String& follower : GetFollowers(key))
        Model().SetControlLocked(follower, locked);
}
