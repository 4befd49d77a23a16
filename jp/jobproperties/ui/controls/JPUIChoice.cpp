/*
 * Hands each selection straight to a drop-down, by index or by text. The entries come from the
 * keyword's options or from the caller, and are settled when the control is constructed.
 */
#include "JPUIChoice.h"

#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

JPUIChoice::JPUIChoice(long session, wxWindow* parent, const String& keyword, int flags)
    : JPUIBaseControl(session, parent, keyword, flags), m_choice(CreateCNComboBoxControl(GetOptionNames()))
{
    AddControl(m_choice);
}

JPUIChoice::JPUIChoice(long session, wxWindow* parent, const String& keyword, const String& label,
                       const Strings& names, int flags)
    : JPUIBaseControl(session, parent, keyword, label, flags), m_choice(CreateCNComboBoxControl(names))
{
    AddControl(m_choice);
}

void JPUIChoice::SetUISelection(long index)
{
    m_choice->SetSelection(static_cast<int>(index));
}

void JPUIChoice::SetUISelection(const wxString& text)
{
    const int index = m_choice->FindString(text);
    // For the empty text wxNOT_FOUND is passed on as the index, which clears the selection; for
    // another unknown text the old choice stays.
    if (index != wxNOT_FOUND || text.empty()) m_choice->SetSelection(index);
}

long JPUIChoice::GetUISelection()
{
    return m_choice->GetSelection();
}

void JPUIChoice::GetUISelection(wxString& text)
{
    text = m_choice->GetStringSelection();
}
