// What the pages of the main window show, in words. Two pictures tell whether anything on them has changed.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "tests/windows/Pages.h"

#include <map>

#include <wx/checkbox.h>
#include <wx/listbox.h>
#include <wx/textctrl.h>

namespace ui_test
{
/// By keyword.
using Texts = std::map<std::string, std::string>;

/// One line for each that is not the same any more.
inline std::string Differences(const Texts& before, Texts after)
{
    std::string lines;
    for (const auto& [key, text] : before)
        if (after[key] != text) lines += key + ": " + text + " -> " + after[key] + "\n";
    return lines;
}

inline std::vector<JPUIBase*> ControlsOf(JPGroupPanel& page)
{
    std::vector<JPUIBase*> controls;
    for (JPUIBase* control : Driver(page.GetControlUI()).All<JPUIBase>())
        if (control->Model().FindSettingControl(control->GetKey())) controls.push_back(control);
    return controls;
}

/// What its widgets hold.
inline std::string Values(JPUIBase& control)
{
    wxString text;
    for (wxWindow* widget : Driver(&control).All<wxWindow>()) {
        if (auto* box = dynamic_cast<wxCheckBox*>(widget)) text << (box->GetValue() ? "[x]" : "[ ]");
        if (auto* radio = dynamic_cast<wxRadioButton*>(widget)) text << (radio->GetValue() ? "(x)" : "( )");
        if (auto* list = dynamic_cast<CNComboBoxBase*>(widget))
            text << "<" << list->GetStringSelection() << ">";
        // A moment that is not set runs with the clock.
        if (auto* field = dynamic_cast<wxTextCtrl*>(widget);
            field && control.GetUIType() != ControlKind::DateTime)
            text << "'" << field->GetValue() << "'";
    }
    return text.utf8_string();
}

/// The labels of the widgets that can be used, or their kinds. Lock and eye do not count.
inline std::string Usable(JPUIBase& control)
{
    wxString text;
    for (wxWindow* widget : Driver(&control).All<wxWindow>()) {
        if (!widget->IsEnabled()) continue;
        if (dynamic_cast<wxCheckBox*>(widget) || dynamic_cast<wxRadioButton*>(widget) ||
            (dynamic_cast<wxButton*>(widget) && !widget->GetLabel().empty()))
            text << "\"" << widget->GetLabel() << "\"";
        if (dynamic_cast<CNComboBoxBase*>(widget) || dynamic_cast<wxListBox*>(widget)) text << "list ";
        if (dynamic_cast<wxTextCtrl*>(widget)) text << "field ";
    }
    return text.utf8_string();
}

/// All pages that are built. One that is not in front is enabled anew when it comes there.
inline Texts PictureOf(long session)
{
    Texts picture;
    for (JPGroupPanel* page : JPFrame::Of(session)->GetGroupContainer().GetPanels())
        for (JPUIBase* control : ControlsOf(*page))
            picture[(page->GetGroup().key + control->GetKey()).utf8_string()] +=
                Values(*control) + (page->IsShown() ? Usable(*control) : "");
    return picture;
}
}  // namespace ui_test
