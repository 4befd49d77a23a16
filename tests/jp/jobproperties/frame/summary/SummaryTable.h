// Works the summary page. Link `jp_frame` too.
#pragma once

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/specialview/summary/JPSummaryUI.h"
#include "jp/jobproperties/ui/framework/JPDlgPopup.h"
#include "tests/windows/Driver.h"

#include <wx/timer.h>

namespace ui_test
{
/// The table, as a user reads and works it.
class SummaryTable
{
public:
    // Keeps a reference and no ownership, so the table must outlive this object.
    explicit SummaryTable(JPSummaryUI& table) : ui(table) {}
    // Takes the first table found in the window, so the window must already have one.
    explicit SummaryTable(const Driver& window) : ui(*window.All<JPSummaryUI>().at(0)) {}

    void OpenAll() const
    {
        // Goes from the last row to the first: opening a group adds rows below it, so the rows
        // still to be visited keep their numbers.
        for (int row = ui.GetAccessibleRowCount() - 1; row >= 0; --row)
            if (const unsigned states = ui.GetAccessibleItem(row, 0).states;
                (states & accessibility::kExpandable) && !(states & accessibility::kExpanded))
                ui.PressAccessibleItem(row, 0);
    }

    /// The first one of the keyword in an open group.
    int Row(const String& key) const
    {
        // Counts as the accessible rows do: a title takes one row, and an open group adds its
        // settings. With the first group closed and the second open, the setting at index 2 of the
        // second is in row 2 + 2 = 4.
        int row = 0;
        for (const JPSummaryUI::Group& group : ui.GetGroups()) {
            ++row;
            if (!group.open) continue;
            if (const int index = StrUtl::FindKey(group.settings, key, false); index >= 0) return row + index;
            row += static_cast<int>(group.settings.size());
        }
        throw std::out_of_range("no row for " + key.ToStdString());
    }
    accessibility::Item Cell(const String& key, int job) const
    {
        // Column 0 holds the names, so job 0 is in column 1.
        return ui.GetAccessibleItem(Row(key), job + 1);
    }
    std::string Text(const String& key, int job = 0) const { return Cell(key, job).text.utf8_string(); }
    bool CanEdit(const String& key, int job = 0) const
    {
        return !(Cell(key, job).states & accessibility::kDisabled);
    }

    /// `use` gets the pop-up that `open` brings up, and must close it.
    void WithPopup(const std::function<void()>& open, const std::function<void(const Driver&)>& use) const
    {
        // `open` is expected to return only after the pop-up has closed, so the timer has to do
        // the work while `open` is still running.
        bool used = false;
        wxTimer timer;
        timer.Bind(wxEVT_TIMER, [&](wxTimerEvent&) {
            JPDlgPopup* popup = FindPopup();
            if (!popup) return;
            // Stopped before `use`, because the events handled in there would otherwise let the
            // timer call it a second time.
            timer.Stop();
            used = true;
            Settle();
            use(Driver(popup));
            EXPECT_FALSE(popup->IsOpen());
            // Also ends a pop-up that `use` left open, so that `open` can return after the failed
            // check.
            popup->ClosePopup(wxID_CANCEL);
        });
        timer.Start(1);
        open();
        EXPECT_TRUE(used);
        Settle();
    }
    void Edit(const String& key, int job, const std::function<void(const Driver&)>& use) const
    {
        WithPopup([&] { ui.PressAccessibleItem(Row(key), job + 1); }, use);
    }
    void Type(const String& key, int job, const wxString& text) const
    {
        Edit(key, job, [&](const Driver& popup) {
            popup.Type(key, text);
            // Mid(1) drops the leading asterisk of the keyword, as in "*QZSlitPos1".
            popup.SaveScreenshot("pop-up " + key.Mid(1));
            PressKey(WXK_RETURN);
        });
    }
    void Choose(const String& key, int job, const wxString& entry) const
    {
        Edit(key, job, [&](const Driver& popup) {
            popup.SaveScreenshot("pop-up " + key.Mid(1));
            // No key follows: choosing an entry has to close the pop-up by itself, or WithPopup
            // reports a failure.
            popup.Choose(key, entry);
        });
    }

    /// The one that is open.
    JPDlgPopup* FindPopup() const
    {
        // Looks at direct children of the table, and gives null until one of them is open, which
        // WithPopup takes as a sign to wait for the next tick.
        for (wxWindow* child : ui.GetChildren())
            if (auto* popup = dynamic_cast<JPDlgPopup*>(child); popup && popup->IsOpen()) return popup;
        return nullptr;
    }

    JPSummaryUI& ui;
};
}  // namespace ui_test
