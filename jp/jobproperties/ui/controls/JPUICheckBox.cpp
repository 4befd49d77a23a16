/*
 * Shows a keyword with two options as one check box. InitOnOffKeys fetches both option keys at
 * construction, and the conversions between box and text go through them. Both setters end in the
 * numeric one, which writes the box. CheckButtons then carries the box's state to the buttons
 * added to the control, and has to run after each change of the check mark or of the enabled
 * state.
 */
#include "JPUICheckBox.h"

#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

#include <wx/button.h>
#include <wx/checkbox.h>

JPUICheckBox::JPUICheckBox(long session, wxWindow* parent, const String& keyword, int flags)
    : JPUIBaseControl(session, parent, keyword, flags), m_box(AddCheckBox(flags))
{
    InitOnOffKeys(m_strOnKey, m_strOffKey);
}

JPUICheckBox::JPUICheckBox(long session, wxWindow* parent, const String& keyword, const String& label,
                           int flags)
    : JPUIBaseControl(session, parent, keyword, label, flags), m_box(AddCheckBox(flags))
{
    InitOnOffKeys(m_strOnKey, m_strOffKey);
}

void JPUICheckBox::SetUISelection(long checked)
{
    // wxCheckBox::SetValue raises no event, so OnCheckBox does not run and the buttons must be
    // updated here.
    m_box->SetValue(checked != 0);
    CheckButtons();
}

void JPUICheckBox::SetUISelection(const wxString& text)
{
    String key;
    DisplayStringToOptionKey(text, key);
    SetUISelection(key == m_strOnKey ? 1L : 0L);
}

long JPUICheckBox::GetUISelection()
{
    return IsChecked() ? 1 : 0;
}

void JPUICheckBox::GetUISelection(wxString& text)
{
    String display;
    OptionKeyToDisplayString(IsChecked() ? m_strOnKey : m_strOffKey, display);
    text = display;
}

bool JPUICheckBox::IsChecked() const
{
    return m_box->GetValue();
}

void JPUICheckBox::EnableUI(bool enable)
{
    JPUIBaseControl::EnableUI(enable);
    // After the base, so that the check mark has the last word on the buttons.
    CheckButtons();
}

void JPUICheckBox::OnCheckBox(wxCommandEvent& event)
{
    CheckButtons();
    event.Skip();
}

void JPUICheckBox::CheckButtons()
{
    if (!m_bCheckButton) return;
    // Buttons that are locked, or governed by show and hide rules, keep the state they have.
    for (wxWindow* child : GetChildren())
        if (dynamic_cast<wxButton*>(child) && !IsLockedUI(child) && !IsShowHideUI(child))
            child->Enable(IsChecked());
}

// The control of the slip sheet's medium, which stands beside it, shows the picture.
bool JPUICheckBox::ForceSkipIconImageRendering() const
{
    return m_strKey == Key::QZSlipsheet && Model().FindQZControlFromKeyword(Key::QZSlipSheetPaperCatalog);
}
