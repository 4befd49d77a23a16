/*
 * Shows the creep setting as a check box with a list beside it: kFalse is the cleared box, and the
 * other options are the entries of the list. m_ways holds these in the order of the list, so that
 * an index into one fits the other when the setting is read or written.
 */
#include "CreepChoice.h"

#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

#include <wx/checkbox.h>

CreepChoice::CreepChoice(long session, wxWindow* parent, int flags)
    : JPUIBaseControl(session, parent, Key::QZBookletCreep, UILanguageManager::Localize1(L"Compensate creep"),
                      flags | UIFlag::NoLabel),
      m_box(AddCheckBox(flags))
{
    Strings options;
    Model().GetControlOptionKeys(m_strKey, options);
    Strings names;
    for (const String& option : options) {
        // Left out of both lists at once, which keeps them aligned: of A, kFalse and B, A gets
        // index 0 and B index 1.
        if (option == kFalse) continue;
        String name;
        Model().GetControlOptionName(m_strKey, option, name);
        m_ways.emplace_back(option, name);
        names.push_back(name);
    }
    m_list = CreateCNComboBoxControl(names);
    accessibility::SetName(m_list, GetNewUIName());
    AddControl(m_list);
}

void CreepChoice::EnableUI(bool enable)
{
    JPUIBaseControl::EnableUI(enable);
    EnableList();
}

void CreepChoice::EnableList()
{
    // IsThisEnabled ignores disabled parents. With IsEnabled the list could stay disabled after a
    // parent is enabled again.
    m_list->Enable(m_box->GetValue() && m_box->IsThisEnabled());
}

bool CreepChoice::SetUISetting(const wxString& option)
{
    const auto updating = Updating();
    // kFalse is not among the ways, so the index is negative: the box is cleared and the list
    // rests on its first entry.
    const int way = StrUtl::FindKey(m_ways, option, false);
    m_box->SetValue(way >= 0);
    m_list->SetSelection(std::max(way, 0));
    EnableList();
    return true;
}

bool CreepChoice::GetUISetting(wxString& option)
{
    const int way = m_list->GetSelection();
    // A list without a selection returns -1, which also counts as kFalse.
    option = m_box->GetValue() && way >= 0 ? m_ways[way].key : String(kFalse);
    return true;
}

void CreepChoice::GetUISelection(wxString& name)
{
    wxString option;
    GetUISetting(option);
    String shown;
    OptionKeyToDisplayString(option, shown);
    name = shown;
}

void CreepChoice::OnCheckBox(wxCommandEvent& event)
{
    EnableList();
    // Lets the event go on to other handlers, which would not get it otherwise.
    event.Skip();
}
