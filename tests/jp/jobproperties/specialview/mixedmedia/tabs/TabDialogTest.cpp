// The tab dialog, as a person works it in the real main window.

#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/specialview/mixedmedia/tabs/UITabText.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "jp/jobproperties/ui/widgets/fields/CNTextCtrl.h"
#include "tests/windows/SessionTest.h"

#include <gmock/gmock.h>

#include <wx/dialog.h>

using namespace ui_test;
using testing::Contains;
using testing::ElementsAre;
using testing::IsSupersetOf;

namespace
{
// Open runs the main window, shows the tab dialog over it and then presses OK in the window, so
// that Saved can look at the jobs as they were sent out. Checks on the dialog belong in the
// callback, checks on the saved properties after Open has returned.
class TabDialog : public SessionTest
{
protected:
    using SessionTest::SessionTest;

    /// Opens the dialog over the main window, hands it to `use`, and saves the jobs.
    void Open(const JobIds& jobs, const EntryTask& task, const std::function<void(Driver&, wxDialog&)>& use)
    {
        // The dialog handler must be in place before RunDialog, which blocks until the dialog
        // closes. OK in the main window comes last, as it is what saves the jobs.
        const int result = Run(MakeMainWindow, jobs, [&](Driver& window) {
            dialogs.Expect([&](wxDialog& dialog) {
                Driver driver(&dialog);
                use(driver, dialog);
            });
            MixedMediaEditor::Of(Session())->RunDialog(nullptr, task);
            window.Press("OK");
        });
        EXPECT_EQ(result, 0);
    }

    // Counts the rows on display, not the tabs: after scrolling, row 0 may show a later tab. A
    // missing row makes at() throw and fails the test.
    static UITabText& Row(const Driver& dialog, size_t row) { return *dialog.All<UITabText>().at(row); }
    /// Replaces what stands there.
    static void Fill(wxWindow* field, const wxString& text)
    {
        // Selecting the old text first makes the typed text replace it instead of being added to
        // it.
        Focus(field);
        PressKey('A', wxMOD_CONTROL);
        TypeText(text);
    }
    static void FillPage(UITabText& row, const wxString& page) { Fill(row.GetPageField(), page); }
    // The text is the third field of a row here. When a host edits the texts alone it is the
    // first, so that test does not use this helper.
    static void FillText(UITabText& row, const wxString& text) { Fill(row.GetFields().at(2), text); }

    /// The saved properties of the tab at that place.
    std::vector<std::string> Saved(const std::string& place, int job = 0) const
    {
        std::vector<std::string> properties;
        for (const KeyValue& pair : sample.GetOutgoing(job)) {
            wxString number;
            // StartsWith leaves the rest of the key in number: for "RangeNum3" that is "3", and
            // the value holds the place, such as "^5" or "17-24".
            if (!pair.key.StartsWith("RangeNum", &number) || pair.value != place) continue;
            // The underscore after the number keeps range 3 from also collecting the properties of
            // range 31. A place that was not saved gives an empty list.
            for (const KeyValue& property : sample.GetOutgoing(job))
                if (property.key.StartsWith("RangeProp" + number + "_"))
                    properties.push_back(property.value.utf8_string());
        }
        return properties;
    }
};

// Works on another set of sample data, one with families of tab stock, handed to the constructor
// inherited from SessionTest.
class FamilyTabDialog : public TabDialog
{
protected:
    FamilyTabDialog() : TabDialog("sample-families") {}
};
}  // namespace

TEST_F(TabDialog, ANewTabIsCountedAmongThoseOfTheJob)
{
    Open({"102"}, MM_TAB_INSERT, [](Driver& dialog, wxDialog&) {
        // Inserting starts with an empty list. The tab that the job already has on page 25 is not
        // shown, yet it counts for the numbering.
        EXPECT_TRUE(dialog.All<UITabText>().empty());
        dialog.Press("Insert");
        UITabText& row = Row(dialog, 0);
        FillPage(row, "5");
        // The number follows the order of the pages, so the name is right only after the page has
        // been filled in.
        EXPECT_EQ(accessibility::GetName(&row), "Tab 1") << "it stands before that on page 25";
        FillText(row, "Board");
        dialog.SaveScreenshot("new tab");
        EXPECT_EQ(dialog.LayoutFaults(), "");
        dialog.Press("OK");
    });
    EXPECT_THAT(Saved("^5"), IsSupersetOf({"TabNum:1", "PageSize:A4Tab", "QZMediaType:Tabstock"}));
    // The older tab moves from 1 to 2 because page 5 comes before page 25. Its text moves along
    // from MM_A0_Text to MM_A1_Text.
    EXPECT_THAT(Saved("^25"), IsSupersetOf({"TabNum:2", "PageSize:A4Tab", "QZMediaType:Tabstock"}));
    EXPECT_EQ(Outgoing("MM_A0_Text"), "Board");
    EXPECT_EQ(Outgoing("MM_A1_Text"), "Accounts");
}

TEST_F(TabDialog, TheFirstTabSuitsThePages)
{
    Open({"101"}, MM_TAB_INSERT, [](Driver& dialog, wxDialog&) {
        dialog.Press("Insert");
        FillPage(Row(dialog, 0), "3");
        dialog.Press("OK");
    });
    // The size is not chosen in the dialog; it has to come from the pages of the job. The prefix
    // match admits variants of A4Tab.
    EXPECT_THAT(Saved("^3"), Contains(testing::StartsWith("PageSize:A4Tab")));
}

TEST_F(TabDialog, ANumberOfTabsThatWasCorrectedCounts)
{
    Open({"101"}, MM_TAB_INSERT, [this](Driver& dialog, wxDialog&) {
        dialog.Press("Insert");
        FillPage(Row(dialog, 0), "3");
        dialog.Type(L"TotalCuts", "99");
        // Leaving the field triggers the check of the number. The message may come a little later,
        // hence the wait before OK is pressed.
        PressKey(WXK_TAB);
        EXPECT_TRUE(WaitFor([this] { return dialogs.messages.size() == 1; }));
        dialog.Press("OK");
    });
    // The value of 99 is not saved; the corrected 15 is.
    EXPECT_THAT(Saved("^3"), Contains("TotalCuts:15"));
}

TEST_F(FamilyTabDialog, AFamilyBringsItsStockAlong)
{
    Open({"101"}, MM_TAB_INSERT, [](Driver& dialog, wxDialog&) {
        dialog.Press("Insert");
        FillPage(Row(dialog, 0), "3");
        dialog.Choose(Key::PageSize, "A4 tab, 12.7 mm");
        // Choosing the stock also sets the number of cuts: TotalCuts is expected as 5 though
        // nobody typed it.
        dialog.Choose(Key::QZPCMID, "Copy tabs 160");
        dialog.SaveScreenshot("new tab of a family");
        EXPECT_EQ(dialog.LayoutFaults(), "");
        dialog.Press("OK");
    });
    EXPECT_THAT(Saved("^3"),
                IsSupersetOf({"PageSize:A4Tab", "QZMediaType:Tabstock", "QZPCMID:41", "TotalCuts:5"}));
}

TEST_F(TabDialog, SeveralJobsGetATabAndKeepTheirOwn)
{
    // Both jobs get the same new tab, while the rest of their entries must stay as they were.
    Open({"101", "102"}, MM_TAB_INSERT, [](Driver& dialog, wxDialog&) {
        dialog.Press("Insert");
        FillPage(Row(dialog, 0), "3");
        dialog.Choose(Key::QZMediaColor, "Blue");
        dialog.Press("OK");
    });
    // The first tab of job 101 brings the whole stock along.
    for (const int job : {0, 1})
        EXPECT_THAT(Saved("^3", job),
                    IsSupersetOf({"TabNum:1", "QZMediaType:Tabstock", "QZMediaColor:Blue"}));
    // The second argument is the position among the outgoing jobs, so 0 is job 101 and 1 is job
    // 102. For the first, any page size will do.
    EXPECT_THAT(Saved("^3", 0), Contains(testing::StartsWith("PageSize:")));
    EXPECT_THAT(Saved("^3", 1), Contains("PageSize:A4Tab"));
    // Job 102 had a tab on page 25, which now follows the new one on page 3 and becomes number 2.
    EXPECT_THAT(Saved("^25", 1), Contains("TabNum:2"));
    // The page range of job 102 must survive the insertion of a tab.
    EXPECT_THAT(Saved("17-24", 1), testing::Not(testing::IsEmpty()));
}

TEST_F(TabDialog, AHostEditsTheTextsAlone)
{
    Run(MakeMainWindow, {"102"}, [&](Driver& window) {
        MixedMediaEditor& editor = *MixedMediaEditor::Of(Session());
        // The mode has to be set before the dialog is built, since it decides which fields the
        // rows get.
        Session().GetUIConfig().m_bPICMode = true;
        int tab = 0;
        // Looks for the first tab among the entries. The loop has no upper limit and relies on job
        // 102 having one.
        while (editor.Data().GetSettingType(tab) != MM_TAB_INSERT)
            ++tab;
        dialogs.Expect([](wxDialog& shown) {
            Driver dialog(&shown);
            dialog.SaveScreenshot("tabs of a host");
            EXPECT_FALSE(dialog.Has(L"TotalCuts"));
            EXPECT_FALSE(Row(dialog, 0).GetPageField()->IsEnabled());
            // In this mode the text is the first field of the row, and the page field is locked.
            Fill(Row(dialog, 0).GetFields().at(0), "Figures");
            dialog.Press("OK");
        });
        EXPECT_TRUE(editor.EditTabAttributes({tab}));
        // The mode is switched off again before the main window saves, so that it covers the
        // editing of the tabs and nothing else.
        Session().GetUIConfig().m_bPICMode = false;
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("MM_A0_Text"), "Figures");
}

TEST_F(TabDialog, ABadPageIsToldAndKeepsTheDialogOpen)
{
    Open({"102"}, MM_TAB_INSERT, [this](Driver& dialog, wxDialog&) {
        dialog.Press("Insert");
        // Two kinds of bad input: 0 lies below the first page, and 12345678901 is beyond the
        // 2147483647 that a 32-bit int can hold.
        FillPage(Row(dialog, 0), "0");
        dialog.Press("OK");
        FillPage(Row(dialog, 0), "12345678901");
        dialog.Press("OK");
        // Each press of OK must give one message and leave the dialog open. The check is fatal
        // because the next line reads the first message.
        ASSERT_EQ(dialogs.messages.size(), 2u);
        EXPECT_EQ(dialogs.messages[0].text, "Invalid Page Number.");
        // The focus returns to the page field and the text stays as typed, so the user can correct
        // it.
        EXPECT_TRUE(Row(dialog, 0).GetPageField()->HasFocus());
        EXPECT_EQ(Row(dialog, 0).GetPageField()->GetValue(), "12345678901");
        dialog.Press("Cancel");
    });
    // After Cancel the old tab is still number 1, so neither attempt left a tab behind.
    EXPECT_THAT(Saved("^25"), Contains("TabNum:1"));
}

TEST_F(TabDialog, OnlyWhatTheUserChangesIsWritten)
{
    // Returns a copy, because the return type is deduced without the reference. Otherwise "before"
    // would change together with the entry and the comparisons would prove nothing. The job must
    // contain a tab, as the result of find_if is dereferenced at once.
    const auto getTab = [this] {
        const MMEntries& entries = MixedMediaEditor::Of(Session())->Data().m_entries;
        return *std::find_if(entries.begin(), entries.end(),
                             [](const QZMMSetting& entry) { return entry.m_kind == MM_TAB_INSERT; });
    };
    Run(MakeMainWindow, {"102"}, [&](Driver& window) {
        MixedMediaEditor& editor = *MixedMediaEditor::Of(Session());
        const QZMMSetting before = getTab();
        // The index is looked up once and used for both edits, so editing must leave the entry at
        // its place.
        const std::vector<int> entries = {editor.Data().FindSetting(MM_TAB_INSERT, before.m_properties)};
        // Opens the dialog on the existing entry, lets the callback work in it and returns when it
        // has closed. The callback has to close it.
        const auto edit = [&](const std::function<void(Driver&)>& use) {
            dialogs.Expect([&](wxDialog& dialog) {
                Driver driver(&dialog);
                use(driver);
            });
            editor.RunDialog(nullptr, editor.GetEditTask(entries));
        };
        edit([](Driver& dialog) { dialog.Press("OK"); });
        // OK without a change must leave the entry exactly as it was, with no defaults of the
        // dialog written into it.
        EXPECT_TRUE(getTab().IsSame(before));

        edit([](Driver& dialog) {
            EXPECT_EQ(dialog.Shown(L"TotalCuts"), "5");
            FillText(Row(dialog, 0), "Figures");
            dialog.Press("OK");
        });
        EXPECT_EQ(getTab().GetProperty(Key::Text), "Figures");
        // A new text must not touch the place of the tab.
        EXPECT_EQ(getTab().m_paperRange, before.m_paperRange);
        window.Press("OK");
    });
}

TEST_F(TabDialog, TheListScrollsWithTheKeyboard)
{
    Open({"102"}, MM_TAB_INSERT, [](Driver& dialog, wxDialog&) {
        // Four tabs are created on pages 2 to 5, but the list has room for two rows, so the others
        // are reached by scrolling.
        dialog.Type(L"TabNumInsert", "4");
        dialog.Press("Insert");
        // Reads the rows anew at each call, since scrolling puts other tabs into them.
        const auto pages = [&] {
            std::vector<std::string> shown;
            for (const UITabText* row : dialog.All<UITabText>())
                shown.push_back(row->GetPageField()->GetValue().ToStdString());
            return shown;
        };
        ASSERT_THAT(pages(), ElementsAre("2", "3"));
        // Tab in the last field of the last row scrolls by one and goes on to the page field of
        // the tab that comes into view.
        Focus(Row(dialog, 1).GetFields().back());
        PressKey(WXK_TAB);
        EXPECT_THAT(pages(), ElementsAre("3", "4"));
        EXPECT_TRUE(Row(dialog, 1).GetPageField()->HasFocus());
        // Changes the third tab from page 4 to 9. It is then scrolled out of view and back, which
        // shows that the value is kept outside the row.
        FillPage(Row(dialog, 1), "9");
        Wheel(&Row(dialog, 0), -1);
        EXPECT_THAT(pages(), ElementsAre("2", "3"));
        // From 2 and 3, two steps lead to the third and fourth tab, now 9 and 5. The list keeps
        // its order although 9 is the larger page.
        Wheel(&Row(dialog, 0), 2);
        EXPECT_THAT(pages(), ElementsAre("9", "5")) << "an edit outlives the scrolling";
        dialog.Press("Cancel");
    });
}

TEST_F(TabDialog, PresetsHaveAFileOfTheirOwn)
{
    Open({"102"}, MM_TAB_INSERT, [&](Driver& dialog, wxDialog&) {
        dialog.Press("Insert");
        // The preset to be saved consists of 3 cuts and Tray 2; both are changed later to see what
        // picking it restores.
        dialog.Type(L"TotalCuts", "3");
        dialog.Choose(Key::InputSlot, "Tray 2");
        auto* presets = dialog.All<CNChoice>().at(0);
        // Searches for part of the text, because entries may be indented; for the same reason
        // shown() trims the left side. An entry that is not found fails at Choose.
        const auto pick = [&](const wxString& text) {
            int entry = 0;
            while (entry < presets->GetCount() && !presets->GetString(entry).Contains(text))
                ++entry;
            EXPECT_TRUE(presets->Choose(entry)) << text;
        };
        const auto shown = [&] { return presets->GetStringSelection().Trim(false); };
        // Saving asks for a name in a dialog of its own, so its handler has to be registered
        // before "Save" is picked.
        dialogs.Expect([](wxDialog&) {
            TypeText("Three");
            PressKey(WXK_RETURN);
        });
        pick("Save");
        EXPECT_EQ(shown(), "Three");
        dialog.Type(L"TotalCuts", "4");
        // No preset is named as soon as a value differs from the one it holds.
        EXPECT_EQ(shown(), "") << "it holds another number";
        // Both values move away from the preset before it is picked again, so a match afterwards
        // is not left over from earlier.
        dialog.Choose(Key::InputSlot, "Tray 1");
        dialog.Choose(Key::QZMediaColor, "Yellow");
        pick("Three");
        EXPECT_EQ(dialog.Shown(L"TotalCuts"), "3");
        dialog.Choose(Key::QZMediaColor, "Blue");
        // The tray came from the preset, and a later change of color must leave it alone.
        EXPECT_EQ(dialog.Shown(Key::InputSlot), "Tray 2") << "another color takes nothing of the preset back";
        dialog.Press("Cancel");
    });
    KeyValues settings;
    // A negative result means that the name is not found among the job templates.
    EXPECT_LT(Model().GetJobTemplateSettings("Three", settings, TMPLT_LOCAL), 0) << "no preset of jobs";
}

/// The smallest screen that people work on, and the longest words.
class TabDialogIn : public TabDialog, public testing::WithParamInterface<wxLanguage>
{
};

TEST_P(TabDialogIn, ItFitsTheScreen)
{
    // English is what the dialog shows without any setting; other languages must be set before the
    // dialog is opened.
    if (GetParam() != wxLANGUAGE_ENGLISH_US) UseLanguage(GetParam());
    Open({"102"}, MM_TAB_INSERT, [](Driver& driver, wxDialog& dialog) {
        driver.Type(L"TabNumInsert", "3");
        // The button is found by its label, which has to be translated the same way as in the
        // dialog. The field above is addressed by its key and needs no translation.
        driver.Press(UILanguageManager::Localize1(L"Insert"));
        driver.SaveScreenshot(wxString::Format("tabs %d", static_cast<int>(GetParam())));
        EXPECT_EQ(driver.LayoutFaults(), "");
        // The limits are those of a screen of 1366 by 768, less 40 in height, which leaves 728 for
        // the dialog.
        EXPECT_LE(dialog.GetSize().x, 1366);
        EXPECT_LE(dialog.GetSize().y, 768 - 40) << "with a title bar";
        // Closes the dialog directly, as the label of the Cancel button depends on the language.
        dialog.EndModal(wxID_CANCEL);
    });
}

INSTANTIATE_TEST_SUITE_P(Languages, TabDialogIn,
                         testing::Values(wxLANGUAGE_ENGLISH_US, wxLANGUAGE_GERMAN, wxLANGUAGE_JAPANESE));
