/*
 * Adds a push button to a column of radio buttons and keeps its enabled state in step with the
 * choice. AddRadioButtonToSizer puts it in a row with the option "Custom". EnableButton runs after
 * creation, after a selection by index and after an update of the setting; selections by text
 * arrive there too, because the base class turns them into an index.
 */
#include "JPUIRadioButtonWithButton.h"

#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <wx/button.h>
#include <wx/radiobut.h>

JPUIRadioButtonWithButton::JPUIRadioButtonWithButton(long session, wxWindow* parent, const String& keyword,
                                                     int flags, const String& buttonLabel, int gap)
    : JPUIRadioButton(session, parent, keyword, flags | UIFlag::NoWidget), m_strButtonLabel(buttonLabel)
{
    // The base constructor could not do this: there the override of AddRadioButtonToSizer is not
    // reached, and m_strButtonLabel does not exist yet.
    CreateRadioButtonUI(GetOptionNames(), UIFlag::RadiosInColumn, gap);
    EnableButton();
}

void JPUIRadioButtonWithButton::AddRadioButtonToSizer(const String& label, wxRadioButton* radio,
                                                      wxBoxSizer* sizer, int flag, int border)
{
    String key;
    DisplayStringToOptionKey(label, key);
    if (key != L"Custom" || m_strButtonLabel.empty())
        return JPUIRadioButton::AddRadioButtonToSizer(label, radio, sizer, flag, border);

    wxButton* button = AddButton(m_strButtonLabel, false, false);
    button->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) { EditMedia(); });
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    row->Add(radio, 0, wxALIGN_CENTER_VERTICAL | wxRIGHT, Spacing::Related);
    row->Add(button, 0, wxALIGN_CENTER_VERTICAL);
    sizer->Add(row, 0, flag);
}

void JPUIRadioButtonWithButton::SetUISelection(long index)
{
    JPUIRadioButton::SetUISelection(index);
    EnableButton();
}

void JPUIRadioButtonWithButton::UpdateControlSetting()
{
    JPUIRadioButton::UpdateControlSetting();
    EnableButton();
}

void JPUIRadioButtonWithButton::EnableButton()
{
    // No choice (-1) and the first option (0) both disable it.
    if (GetButton()) GetButton()->Enable(m_radios.GetSelection() > 0);
}

void JPUIRadioButtonWithButton::EditMedia()
{
    const auto dialogOn = DialogOn();
    Session().EditMediaSettings(GetParent(), m_strKey);
}
