/*
 * Runs the drop-down for the size of the document on top of the page size control, which keeps the
 * list and its custom entry. The overrides here send a custom size to the setting of the document
 * instead of that of the page. A new choice is not written when the list closes: an event goes to
 * the parent, and the constraints can then be moved to the new size and back. Both directions
 * share the remembered key, so the transfer has to come before the reset.
 */
#include "JPUIDocumentSize.h"

#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

JPUIDocumentSize::JPUIDocumentSize(long session, wxWindow* parent, const String& keyword, int flags)
    : JPUIPageSize(session, parent, keyword, flags)
{
    ShowButton(false);
}

bool JPUIDocumentSize::SetUIFromControl()
{
    const bool shown = JPUIPageSize::SetUIFromControl();
    // A size of the server that is offered only for the paper.
    String name;
    if (GetUISelection() == wxNOT_FOUND &&
        Model().GetControlOptionNameFromKey(Key::QZPrintSize, GetSetting(), name, kSelectedJobs) >= 0)
        GetComboBoxHandle()->SetValue(name);
    return shown;
}

String JPUIDocumentSize::GetCustomSettingFromControlInfo() const
{
    return Session().GetCustomDocumentSizeSetting(kSelectedJobs);
}

void JPUIDocumentSize::SetCustomSettingToControlInfo(const String& size)
{
    Model().SetCustomDocumentSizeSetting(size);
}

void JPUIDocumentSize::UpdateJPUIConfig(const String& size)
{
    Session().GetUIConfig().m_strCustomDocumentSize = size;
}

void JPUIDocumentSize::OnCloseDropDown(wxCommandEvent& event)
{
    JPUIPageSize::OnCloseDropDown(event);
    if (event.GetId() != wxID_OK) return;
    String key;
    // The custom entry asks for a size even when it was selected before, since it can take on
    // another one. A cancelled dialog reloads, which brings back the stored setting.
    if (IsCustomEntrySelected() && Model().GetCustomDocumentSizeInfo()) {
        if (!EditCustomSize()) Reload();
    } else if (GetUISetting(key) && key != GetSetting()) {
        AnnounceSize();
    }
}

void JPUIDocumentSize::AnnounceSize()
{
    wxCommandEvent event(wxEVT_COMMAND_DOCUMENT_SIZE);
    GetParent()->HandleWindowEvent(event);
}

void JPUIDocumentSize::TransferDocSizeConstraintsToSameAsPageSize()
{
    // Remembers what the list shows while the setting still holds the former size. The constraints
    // of the former go before those of the new one are made, so the two sets never stand together.
    GetUISetting(m_strTransferred);
    Model().RemoveConstraintsFromSameAsPageSize(GetSetting());
    Model().CreateSameAsPageSizeConstraints(m_strTransferred);
}

void JPUIDocumentSize::ResetDocumentSizeControl()
{
    // The mirror image of the transfer: it needs the remembered key, because the setting does not
    // name the size whose constraints are in force.
    Model().RemoveConstraintsFromSameAsPageSize(m_strTransferred);
    Model().CreateSameAsPageSizeConstraints(GetSetting());
    Reload();
}

void JPUIDocumentSize::ResetItems(bool currentOnly)
{
    CNComboBoxBase& combo = *GetComboBoxHandle();
    const bool printSizeFollows = Model().GetSetting(Key::QZPrintSize) == kSameAsPageSize;
    for (int entry = 0; entry < combo.GetCount(); ++entry) {
        String key;
        // An entry whose text stands for no option keeps the state it has.
        if ((currentOnly && entry != combo.GetSelection()) ||
            !DisplayStringToOptionKey(combo.GetString(entry), key))
            continue;
        // The custom option has a key of its own under each keyword; other sizes are looked up
        // under the same key in both.
        const String twin = key == kPageSize.customOption ? String(kPrintSize.customOption) : key;
        const bool blocked =
            printSizeFollows && (IsBlocked({Key::QZPrintSize, twin}) || IsBlocked({m_strKey, key}));
        combo.EnableItem(entry, !blocked);
    }
}

void JPUIDocumentSize::UpdateUIShowHide()
{
    if (Session().GetUiType().customization) GetComboBoxHandle()->Disable();
}
