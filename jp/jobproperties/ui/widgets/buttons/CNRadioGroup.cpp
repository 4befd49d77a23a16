/*
 * Puts native buttons into one wx radio group led by a hidden button, which takes the choice when
 * no visible one has it; GetSelection looks only through m_buttons and so reports that as
 * wxNOT_FOUND.
 */
#include "CNRadioGroup.h"

#include "Marked.h"

#include <wx/radiobut.h>

wxRadioButton* CNRadioGroup::Add(wxWindow* parent, int id, const wxString& label)
{
    if (!m_none) {
        // Only this button has wxRB_GROUP, so those added later join its group. Hidden before
        // Create, it never appears on the screen.
        m_none = new Marked<wxRadioButton>;
        m_none->Hide();
        m_none->Create(parent, wxID_ANY, {}, wxDefaultPosition, wxDefaultSize, wxRB_GROUP);
    }
    m_buttons.push_back(new Marked<wxRadioButton>(parent, id, wxControl::EscapeMnemonics(label)));
    return m_buttons.back();
}

wxRadioButton* CNRadioGroup::GetButton(int index) const
{
    return index >= 0 && index < GetCount() ? m_buttons[index] : nullptr;
}

int CNRadioGroup::GetSelection() const
{
    for (int index = 0; index < GetCount(); ++index)
        if (m_buttons[index]->GetValue()) return index;
    return wxNOT_FOUND;
}

void CNRadioGroup::SetSelection(int index)
{
    // Before the first Add there is no m_none either, and nothing happens.
    wxRadioButton* button = GetButton(index) ? GetButton(index) : m_none;
    if (button) button->SetValue(true);
}

void CNRadioGroup::Enable(bool enable)
{
    for (wxRadioButton* button : m_buttons)
        button->Enable(enable);
}

void CNRadioGroup::EnableItem(int index, bool enable)
{
    if (wxRadioButton* button = GetButton(index)) button->Enable(enable);
}
