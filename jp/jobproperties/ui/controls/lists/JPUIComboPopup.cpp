/*
 * Builds the drop-down with UIFlag::NoWidget, so that the base constructor makes no ordinary list
 * and AddFace can supply the popup widget instead.
 */
#include "JPUIComboPopup.h"

#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

JPUIComboPopup::JPUIComboPopup(long session, wxWindow* parent, const String& keyword, int flags)
    : JPUIComboBox(session, parent, keyword, flags | UIFlag::NoWidget)
{
    AddFace(GetOptionNames(IsUnknownSettingAllowed()));
}

JPUIComboPopup::JPUIComboPopup(long session, wxWindow* parent, const String& keyword, const String& label,
                               const Strings& options, int flags)
    : JPUIComboBox(session, parent, keyword, label, {}, flags | UIFlag::NoWidget)
{
    // The base got an empty list, as it makes no widget; the options go in here.
    AddFace(options);
}

void JPUIComboPopup::AddFace(const Strings& options)
{
    SetComboBox(CreateCNComboPopupControl(options));
    AddControl(GetComboBoxHandle());
}
