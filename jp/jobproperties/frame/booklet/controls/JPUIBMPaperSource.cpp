/*
 * Lists the trays for a booklet's cover, taking the names from the base class and striking out
 * those that the installed options rule out.
 */
#include "JPUIBMPaperSource.h"

#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

JPUIBMPaperSource::JPUIBMPaperSource(long session, wxWindow* parent, int flags)
    : JPUIComboBox(session, parent, Key::QZBookCoverTray, flags | UIFlag::NoWidget)
{
    // Filled here because a virtual call from the base class's constructor would not reach the
    // filter below.
    AddCNComboBox(GetOptionNames());
}

/// What is installed is said of the trays of the job.
void JPUIBMPaperSource::GetControlOptionNames(const String& key, Strings& names, bool withUnknown)
{
    JPUIComboBox::GetControlOptionNames(key, names, withUnknown);
    EraseIf(names, [this](const String& name) {
        String tray;
        bool missing = false;
        // A name without an option key is kept, as missing stays false.
        if (DisplayStringToOptionKey(name, tray))
            Model().IsControlOptionConstrainedByInstallableOptions({Key::InputSlot, tray}, missing);
        return missing;
    });
}
