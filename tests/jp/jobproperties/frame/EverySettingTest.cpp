// The whole window, walked without knowing what is in it.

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
std::set<std::string> Without(std::set<std::string> keys, const std::set<std::string>& others)
{
    for (const std::string& key : others)
        keys.erase(key);
    return keys;
}

bool OpensDialogOfOurs(const wxButton& button)
{
    return button.IsEnabled() && button.GetLabel().EndsWith("...") &&
           button.GetLabelText() != "Print Summary...";
}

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
            const int shown = list->GetSelection();
            for (int step = 1; step <= list->GetCount() && !changed(); ++step)
                list->Choose((shown + step) % list->GetCount());
        }
        for (wxWindow* widget : inside.All<wxWindow>()) {
            auto* items = dynamic_cast<accessibility::Items*>(widget);
            if (changed() || !widget->IsEnabled() || dynamic_cast<CNComboBoxBase*>(widget)) continue;
            if (dynamic_cast<wxCheckBox*>(widget) || dynamic_cast<wxRadioButton*>(widget)) {
                Focus(widget);
                PressKey(WXK_SPACE);
            } else if (auto* field = dynamic_cast<wxTextCtrl*>(widget)) {
                for (const int stroke : {int(WXK_UP), int(WXK_DOWN), int('1'), int('A')}) {
                    if (changed()) break;
                    Focus(field);
                    PressKey(stroke);
                }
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
    std::set<std::string> seen, arrived;
    const auto tryControl = [&](JPUIBase& control) {
        const String key = control.GetKey();
        if (!Model().FindQZControlFromKeyword(key)) return;
        seen.insert(key.utf8_string());
        const bool isSwitch = Driver(&control).All<wxTextCtrl>().empty();
        if ((arrived.count(key.utf8_string()) && !isSwitch) || !Change(control)) return;

        String chosen = wxString::FromUTF8(Setting(key));
        Model().ConvertSettingFromUI(key, chosen);
        EXPECT_TRUE(Session().SaveJobs());
        const String sent = key == Key::PageSize ? String(L"QZUserPageSize") : key.Mid(1);
        if (Outgoing(sent) == chosen.utf8_string()) arrived.insert(key.utf8_string());
    };
    const auto tryPage = [&](JPGroupPanel& page) {
        const size_t before = arrived.size();
        for (JPUIBase* control : Driver(page.GetControlUI()).All<JPUIBase>())
            tryControl(*control);
        return arrived.size() > before;
    };
    Run(MakeMainWindow, {"101"}, [&](Driver&) {
        ForEachPage([&](JPGroupPanel& page) {
            // Much is enabled by one choice of another setting only, so the switches go round.
            const size_t missing = seen.size() - arrived.size();
            while (tryPage(page) && seen.size() - arrived.size() > missing) {
            }
        });
    });

    // What needs two or more such choices at once.
    const KeyValues choices[] = {
        {{Key::QZImageFlag, L"True"},            {Key::QZImageAlign, L"False"}, {Key::QZDuplex, L"TopTop"}},
        {{Key::QZRIPBooklet, L"WrapCoverBookL"}},
        {{Key::QZBannerPage, L"True"},      {Key::QZBannerSource, L"Document"},                              {Key::QZPrintCover, L"AfterJob"}                            },
    };
    for (const KeyValues& settings : choices) {
        Run(MakeMainWindow, {"101"}, [&](Driver&) {
            ForEachPage([&](JPGroupPanel& page) {
                for (JPUIBase* control : Driver(page.GetControlUI()).All<JPUIBase>()) {
                    const std::string key = control->GetKey().utf8_string();
                    if (!seen.count(key) || arrived.count(key)) continue;
                    for (const KeyValue& setting : settings)
                        EXPECT_EQ(Model().SetControlSetting(setting.key, setting.value), kOk)
                            << setting.key.utf8_string();
                    Session().GetMainUI().UpdateUISettings();
                    tryControl(*control);
                }
            });
        });
    }
    // These have tests of their own, since they need a password, a PostScript job or a workflow server.
    EXPECT_THAT(Without(seen, arrived),
                testing::IsSubsetOf({"*QZAccountShowLast", "*QZMailboxNum", "*QZUseSPDMediaMapping",
                                     "*QZUseSPDOutputMapping", "*QZWorkflowName"}));
}

TEST_F(EverySetting, HasAControlInSomeKindOfWindow)
{
    std::set<std::string> declared, shown;
    for (const JPUIScope scope : {JP_SCOPE_APPLICATION, JP_SCOPE_DRIVER, JP_SCOPE_VIRTUAL_PRINTER}) {
        Run(
            MakeMainWindow, {"101"},
            [&](Driver&) {
                ForEachPage([&](JPGroupPanel& page) {
                    Strings keys;
                    Model().GetGroupControls(page.GetGroup().key, keys, false);
                    for (const String& key : page.GetControlUI()->WithoutHidden(keys)) {
                        declared.insert(key.utf8_string());
                        if (Session().GetMainUI().GetUIBaseFromKeyword(key)) shown.insert(key.utf8_string());
                    }
                    EXPECT_EQ(Driver(&page).LayoutFaults(), "");
                });
            },
            scope);
    }
    // The first needs the imposition plug-in; the workflow page keeps the others for itself.
    EXPECT_THAT(Without(declared, shown),
                testing::ElementsAre("*QZImposeTemplate", "*QZRLJobAction", "*QZRLNewJobID",
                                     "*QZRelaypathJobId", "*QZWorkflowFolder"));
}

TEST_F(EverySetting, StaysAsItIsWhenTheUserOnlyLooks)
{
    dialogs.AllowAny([](wxDialog&) { PressKey(WXK_ESCAPE); });
    for (const JobIds& jobs : {
             JobIds{"101"       },
             JobIds{ "102" },
             JobIds{   "101", "102", "104"}
    }) {
        std::vector<std::map<std::string, std::string>> before;
        for (const std::string& job : jobs)
            before.push_back(sample.JobAttributes(job));

        const JPRETURN_CODE result = Run(MakeMainWindow, jobs, [&](Driver& window) {
            ForEachPage([&](JPGroupPanel& page) {
                for (const wxButton* button : Driver(&page).All<wxButton>())
                    if (OpensDialogOfOurs(*button)) Driver(&page).Press(button->GetLabelText());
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
