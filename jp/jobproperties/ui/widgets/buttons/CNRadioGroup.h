// The one radio group: native buttons of which none need be chosen. It is no window; keep it as a member of
// the window whose children the buttons are, and lay them out as you like. The user's choice sends
// wxEVT_RADIOBUTTON with the button's id; the setters send nothing.
#pragma once

#include <vector>

#include <wx/string.h>

class wxRadioButton;
class wxWindow;

class CNRadioGroup
{
public:
    /// Add all buttons of one group before the first of the next one in the same parent. Other windows may be
    /// made in between. The label shows as it is, ampersands too.
    wxRadioButton* Add(wxWindow* parent, int id, const wxString& label);

    int GetCount() const { return static_cast<int>(m_buttons.size()); }
    /// Null outside the group.
    wxRadioButton* GetButton(int index) const;
    const std::vector<wxRadioButton*>& GetButtons() const { return m_buttons; }

    /// -1 for none, which is how it starts.
    int GetSelection() const;
    /// An index outside the group clears it.
    void SetSelection(int index);

    void Enable(bool enable);
    void EnableItem(int index, bool enable);

private:
    /// GTK keeps one button of a group chosen: this hidden one, when none is.
    wxRadioButton* m_none = nullptr;
    std::vector<wxRadioButton*> m_buttons;
};
