// Goes through the pages of the real main window. Link `jp_frame` too.
#pragma once

#include "Driver.h"
#include "jp/jobproperties/frame/JPFrame.h"
#include "jp/jobproperties/ui/controls/radios/JPUICustomRadios.h"
#include "jp/jobproperties/ui/framework/JPPanelHeader.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

#include <set>

#include <wx/button.h>
#include <wx/dialog.h>
#include <wx/radiobut.h>

namespace ui_test
{
inline void OpenSubGroups(const JPGroupPanel& page)
{
    for (JPPanelHeader* header : Driver(page.GetControlUI()).All<JPPanelHeader>())
        if (!header->GetNextSibling() || !header->GetNextSibling()->IsShown()) header->Toggle();
    Settle();
}

/// Shows each page in turn, with all its sub-groups open.
inline void ForEachPage(long session, const std::function<void(JPGroupPanel&)>& visit)
{
    for (JPGroupPanel* page : JPFrame::Of(session)->GetGroupContainer().GetPanels()) {
        SCOPED_TRACE(page->GetGroup().value.utf8_string());
        JPFrame::Of(session)->SelectGroupPanel(page);
        OpenSubGroups(*page);
        visit(*page);
    }
}

/// Enters each mode that the Layout page has beside the one that it shows, and stays in the last. Entering
/// one changes the jobs.
inline void ForEachOtherMode(JPGroupPanel& page, const std::function<void(const wxString& mode)>& visit)
{
    for (JPUICustomRadios* modes : Driver(&page).All<JPUICustomRadios>())
        for (const wxRadioButton* radio : Driver(modes).All<wxRadioButton>()) {
            if (radio->GetValue() || !radio->IsEnabled()) continue;
            const wxString mode = radio->GetLabelText();
            Driver(modes).Press(mode);
            visit(mode);
        }
}

/// Of a wizard; any other dialog has one.
inline void ForEachStep(wxDialog& dialog, const std::function<void()>& visit)
{
    const auto findNext = [&]() -> wxWindow* {
        for (wxButton* button : Driver(&dialog).All<wxButton>())
            if (button->IsEnabled() && button->GetLabelText().EndsWith(" >")) return button;
        return nullptr;
    };
    visit();
    while (wxWindow* next = findNext()) {
        Click(next);
        visit();
    }
}

/// By the buttons and the entries of drop-downs that promise a dialog, and are not among `tried`.
inline void OpenDialogs(const Driver& window, std::set<wxString>& tried)
{
    const auto isNew = [&tried](const wxString& label) {
        return label.EndsWith("...") && tried.insert(label).second;
    };
    for (const wxButton* button : window.All<wxButton>())
        if (button->IsEnabled() && isNew(button->GetLabelText())) window.Press(button->GetLabelText());
    for (CNComboBoxBase* list : window.All<CNComboBoxBase>())
        for (int i = 0; i < list->GetCount(); ++i)
            if (list->IsEnabled() && isNew(list->GetString(i))) list->Choose(i);
}
}  // namespace ui_test
