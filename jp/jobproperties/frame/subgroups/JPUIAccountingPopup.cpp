/*
 * Builds the switch for the accounting question, the radio buttons indented below it, and then the
 * remaining keywords.
 */
#include "JPUIAccountingPopup.h"

#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"

JPUIAccountingPopup::JPUIAccountingPopup(long session, wxWindow* parent, const KeyValue& subGroup,
                                         const Strings& keys)
    : JPFeatureControls(session, parent, subGroup)
{
    // The lock is in the header.
    AddRow(AddUI(Key::QZDisplayJobTracking, UIFlag::CheckRow & ~UIFlag::Lock));
    const KeyValue below(L"AlwaysEnter", Key::QZAccountShowLast);
    // WithoutBuilt must come after this row, or the controls placed here would be built a second
    // time.
    AddRow(AddRadiosWithControls(Key::QZAccountSetting, {below}), GetIndent() + Spacing::Margin);
    AddControls(WithoutBuilt(keys));
}

bool JPUIAccountingPopup::StandsForAll(const String& key) const
{
    return key == Key::QZDisplayJobTracking;
}
