// The whole window, walked without knowing what is in it.

#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"
#include "jp/jobproperties/frame/JPFrame.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/ui/framework/JPPanelHeader.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "tests/windows/SessionTest.h"

#include <gmock/gmock.h>

#include <wx/button.h>
#include <wx/checkbox.h>
#include <wx/dialog.h>
#include <wx/radiobut.h>
#include <wx/textctrl.h>

using namespace ui_test;

namespace
{
class EverySetting : public SessionTest
{
protected:
    /// Shows each page in turn, with all its sub-groups open.
    void ForEachPage(const std::function<void(JPGroupPanel&)>& visit)
    {
        JPFrame& frame = *JPFrame::Of(Slot());
        for (JPGroupPanel* page : frame.GetGroupContainer().GetPanels()) {
            frame.SelectGroupPanel(page);
            for (JPPanelHeader* header : Driver(page->GetControlUI()).All<JPPanelHeader>())
                if (!header->GetNextSibling() || !header->GetNextSibling()->IsShown()) header->Toggle();
            Settle();
            SCOPED_TRACE(page->GetGroup().value.utf8_string());
            visit(*page);
        }
    }

    /// Tries what the control offers until its setting is another one.
    bool Change(JPUIBase& control)
    {
        const String key = control.GetKey();
        const std::string before = Setting(key);
        const auto changed = [&] { return Setting(key) != before; };
        const Driver inside(&control);

        for (CNComboBoxBase* list : inside.All<CNComboBoxBase>()) {
            if (dynamic_cast<CNComboPopup*>(list)) continue;
            for (int i = list->GetCount(); i-- > 0 && !changed();)
                if (i != list->GetSelection()) list->Choose(i);
        }
        for (wxWindow* widget : inside.All<wxWindow>()) {
            auto* items = dynamic_cast<accessibility::Items*>(widget);
            if (changed() || !widget->IsEnabled() || dynamic_cast<CNComboBoxBase*>(widget)) continue;
            if (dynamic_cast<wxCheckBox*>(widget) || dynamic_cast<wxRadioButton*>(widget)) {
                Focus(widget);
                PressKey(WXK_SPACE);
            } else if (auto* field = dynamic_cast<wxTextCtrl*>(widget)) {
                Focus(field);
                PressKey(WXK_UP);
                if (!changed()) PressKey(WXK_DOWN);
                if (!changed()) TypeText("1");
            } else if (items && items->GetAccessibleRowCount() > 1) {
                items->PressAccessibleItem(1, 0);
            }
        }
        Settle();
        return changed();
    }
};
}  // namespace

TEST_F(EverySetting, ReachesTheHost)
{
    // A conflict's way out is accepted; an entry that asks for more is not what is looked for.
    dialogs.AllowAny([](wxDialog& dialog) {
        const wxWindow* ok = Driver(&dialog).FindButton("OK");
        Driver(&dialog).Press(dialog.GetTitle() == "Conflict" && ok && ok->IsEnabled() ? "OK" : "Cancel");
    });
    std::set<std::string> left;
    Run(MakeMainWindow, {"101"}, [&](Driver&) {
        std::set<String> arrived;
        ForEachPage([&](JPGroupPanel& page) {
            for (JPUIBase* control : Driver(page.GetControlUI()).All<JPUIBase>()) {
                const String key = control->GetKey();
                if (!Model().FindQZControlFromKeyword(key) || arrived.count(key)) continue;
                left.insert(key.utf8_string());
                if (!Change(*control)) continue;
                const std::string chosen = Setting(key);
                EXPECT_TRUE(Session().SaveJobs());
                EXPECT_EQ(Outgoing(key.Mid(1)), chosen) << key.utf8_string();
                arrived.insert(key);
                left.erase(key.utf8_string());
            }
        });
    });
    EXPECT_THAT(left, testing::IsEmpty());
}

TEST_F(EverySetting, HasAControlInSomeKindOfWindow)
{
    std::set<std::string> declared, shown;
    for (const JPUIScope scope : {JP_SCOPE_APPLICATION, JP_SCOPE_DRIVER, JP_SCOPE_VIRTUAL_PRINTER}) {
        Run(MakeMainWindow, {"101"}, [&](Driver&) {
            ForEachPage([&](JPGroupPanel& page) {
                Strings keys;
                Model().GetGroupControls(page.GetGroup().key, keys, false);
                for (const String& key : page.GetControlUI()->WithoutHidden(keys)) {
                    declared.insert(key.utf8_string());
                    if (Session().GetMainUI().GetUIBaseFromKeyword(key)) shown.insert(key.utf8_string());
                }
                EXPECT_EQ(Driver(&page).LayoutFaults(), "");
                for (CNComboBoxBase* list : Driver(&page).All<CNComboBoxBase>())
                    EXPECT_NE(list->GetStringSelection(), "") << list->GetParent()->GetName();
            });
        }, scope);
    }
    for (const std::string& key : shown)
        declared.erase(key);
    EXPECT_THAT(declared, testing::IsEmpty());
}

TEST_F(EverySetting, StaysAsItIsWhenTheUserOnlyLooks)
{
    dialogs.AllowAny([](wxDialog&) { PressKey(WXK_ESCAPE); });
    for (const JobIds& jobs : {JobIds{"101"}, JobIds{"102"}, JobIds{"101", "102", "104"}}) {
        std::vector<std::map<std::string, std::string>> before;
        for (const std::string& job : jobs)
            before.push_back(sample.JobAttributes(job));

        const JPRETURN_CODE result = Run(MakeMainWindow, jobs, [&](Driver& window) {
            ForEachPage([&](JPGroupPanel& page) {
                for (const wxButton* button : Driver(&page).All<wxButton>())
                    if (button->IsEnabled() && button->GetLabel().EndsWith("...")) Driver(&page).Press(button->GetLabelText());
            });
            window.Press("OK");
        });
        ASSERT_EQ(result, JP_RETURN_SAVED);
        ASSERT_TRUE(sample.Send());

        for (size_t i = 0; i < jobs.size(); ++i) {
            std::map<std::string, std::string> after = sample.JobAttributes(jobs[i]);
            for (const auto& [key, value] : before[i])
                EXPECT_EQ(std::exchange(after[key], {}), value) << jobs[i] << ": " << key;
            for (const auto& [key, value] : after)
                EXPECT_EQ(value, "") << jobs[i] << " has gained " << key;
        }
    }
}
