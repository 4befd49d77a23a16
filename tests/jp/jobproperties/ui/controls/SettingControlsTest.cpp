// The controls for options, numbers, texts and moments, each by itself.
#include "jp/jobproperties/ui/controls/lists/JPUIComboBoxWithTextCtl.h"
#include "jp/jobproperties/ui/controls/lists/JPUIComboPopup.h"
#include "jp/jobproperties/ui/controls/lists/JPUIListBox.h"
#include "jp/jobproperties/ui/controls/lists/JPUIMailBoxNum.h"
#include "jp/jobproperties/ui/controls/numbers/JPUIMargin.h"
#include "jp/jobproperties/ui/controls/numbers/JPUISpinCtrl.h"
#include "jp/jobproperties/ui/controls/radios/JPUICustomRadios.h"
#include "jp/jobproperties/ui/controls/radios/JPUIRadioButtonWithButton.h"
#include "jp/jobproperties/ui/controls/texts/JPDocumentServerPwdTextCtrl.h"
#include "jp/jobproperties/ui/controls/texts/JPMakeReadyEditTextControl.h"
#include "jp/jobproperties/ui/controls/texts/JPUIDateTime.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "jp/jobproperties/ui/widgets/choice/CNListBox.h"
#include "jp/jobproperties/ui/widgets/datetime/CNDateTime.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"
#include "jp/jobproperties/ui/widgets/fields/CNTextCtrl.h"
#include "tests/windows/SessionTest.h"

#include <wx/button.h>
#include <wx/dirdlg.h>
#include <wx/listbox.h>
#include <wx/modalhook.h>
#include <wx/radiobut.h>
#include <wx/statbmp.h>
#include <wx/stattext.h>

using namespace ui_test;

namespace
{
class SettingControls : public ControlsTest
{
protected:
    // Writes to the model only. A control that already exists may need ResetItems or Reload before
    // it shows the new value.
    void Set(const String& key, const String& value)
    {
        ASSERT_EQ(Model().SetControlSetting(key, value), kOk);
    }
    // Changes one job by its index, then loads the key again so that the model's value for the
    // whole selection takes the change into account.
    void SetInJob(int job, const String& key, const String& value)
    {
        ASSERT_EQ(Model().SetJobControlSetting(job, {key, value}), kOk);
        Model().LoadSelectedJobsControls({key});
    }
    // The keyword is enabled before the control is made, so that the control starts out on an
    // enabled keyword.
    template <typename Control, typename... Arguments>
    Control* MakeEnabled(const String& key, Arguments&&... arguments)
    {
        Model().SetControlEnabled(key, true);
        return Make<Control>(key, std::forward<Arguments>(arguments)...);
    }
    // Selecting everything and pressing Backspace once empties the field in a single change,
    // without passing through shorter numbers that the job would take over.
    static void Erase(const Driver& window, const String& key)
    {
        wxTextCtrl* field = window.Within(key).All<wxTextCtrl>().at(0);
        Click(field);
        field->SelectAll();
        PressKey(WXK_BACK);
    }
    static bool IsGray(const JPUIComboBox& combo, const wxString& entry)
    {
        return !combo.GetComboBoxHandle()->ItemEnabled(combo.FindString(entry));
    }
};
}  // namespace

// ---------------------------------------------------------------------- Lists

TEST_F(SettingControls, ADropDownGraysWhatTheJobOrAMixedMediaEntryBlocks)
{
    Open({"101"});
    // Two-sided printing is what blocks Transparency in the list of media.
    Set(Key::QZDuplex, L"TopTop");
    auto* combo = Make<JPUIComboBox>(Key::QZMediaType, UIFlag::Row);
    Driver window = Show();
    window.Choose(Key::QZMediaType, "Recycled");
    EXPECT_EQ(JobSetting(0, Key::QZMediaType), "Recycled");
    EXPECT_TRUE(IsGray(*combo, "Transparency"));
    EXPECT_FALSE(IsGray(*combo, "Plain"));

    // From here on the control stands for an entry of a mixed-media dialog, whose own settings are
    // handed to ResetMMItems and count instead of the job's.
    combo->m_bMMDialog = true;
    EXPECT_TRUE(combo->ResetMMItems({{Key::QZDuplex, L"*"}}, wxString()));
    EXPECT_FALSE(combo->ResetMMItems({{Key::QZDuplex, L"False"}, {Key::QZMediaType, L"Plain"}}, wxString()));
    window.Choose(Key::QZMediaType, "Plain");
    // The job is still at TopTop, which would gray Transparency. The entry's Duplex of False has
    // to win, even after Choose has opened the list.
    EXPECT_FALSE(IsGray(*combo, "Transparency")) << "opening the list has asked the job";
}

TEST_F(SettingControls, BlockedOptionsHaveThePressesColor)
{
    Open({"101"});
    // The lowest byte is the red one here, so this is pure red.
    Session().GetUIConfig().m_clrConstraintText = 0x0000FF;
    Set(Key::QZDuplex, L"TopTop");
    // Counts clearly red pixels. The limits let slightly blended edges of letters count too: 220,
    // 60, 60 does, while the pale 220, 150, 150 does not.
    const auto redPixels = [](wxWindow* list) {
        const wxImage picture = Screenshot(list);
        int count = 0;
        for (int i = 0; i < picture.GetWidth() * picture.GetHeight(); ++i) {
            const unsigned char* pixel = picture.GetData() + 3 * i;
            count += pixel[0] > 200 && pixel[1] < 100 && pixel[2] < 100;
        }
        return count;
    };
    auto* combo = Make<JPUIComboBox>(Key::QZMediaType, UIFlag::Row)->GetComboBoxHandle();
    auto* list = Make<JPUIListBox>(Key::QZDuplex, UIFlag::Row);
    auto* listBox = static_cast<CNListBox*>(list->GetUIHandle());
    Show();
    EXPECT_EQ(redPixels(listBox), 0);
    // The list box gets its blocked entry by hand; the drop-down gets one from the TopTop set
    // above, which blocks Transparency.
    listBox->EnableItem(0, false);
    // Painting happens later in the event loop, so the color has to be waited for.
    EXPECT_TRUE(WaitFor([&] { return redPixels(listBox) > 0; }));
    Click(combo);
    // Stops the test if the list does not open, because the next check takes a picture of it.
    ASSERT_TRUE(WaitFor([&] { return combo->GetOpenList(); }));
    EXPECT_TRUE(WaitFor([&] { return redPixels(combo->GetOpenList()) > 0; }));
}

TEST_F(SettingControls, NewOptionsKeepTheSelectedText)
{
    Open({"101"});
    // These two have no keyword. The doubled ampersand is part of the entry's text, and matching
    // has to work on it as it stands.
    JPUIComboBox* const lists[] = {
        Make<JPUIComboBox>(String(), String("List"), Strings{"a", "R&&D"}, UIFlag::None),
        Make<JPUIComboPopup>(String(), String("Pop-up"), Strings{"a", "R&&D"}, UIFlag::None)};
    for (JPUIComboBox* list : lists) {
        list->SetOptions({"a", "R&&D", "b"}, true);
        EXPECT_EQ(list->GetUISelection(), -1);
        // The long literal picks the selection by index, here "R&&D".
        list->SetUISelection(1L);
        // The selected text now occurs at 0 and 2, and the last one is selected. When the text is
        // gone, as in the next list, the first entry is taken.
        list->SetOptions({"R&&D", "c", "R&&D"}, true);
        EXPECT_EQ(list->GetUISelection(), 2);
        list->SetOptions({"x", "y", "z"}, true);
        EXPECT_EQ(list->GetUIText(), "x");

        // Replaces everything from index 1 on: x, y, z becomes x, w.
        list->ReplaceOptions({"w"}, 1);
        Strings options;
        list->GetOptions(options, 0);
        EXPECT_EQ(options, (Strings{"x", "w"}));
    }
}

TEST_F(SettingControls, ASortedListWritesTheEntryThatWasChosen)
{
    Open({"101"});
    const String site = L"*QZDeliverySite";
    // Sorting makes the position in the list differ from the position in the model, so the control
    // must not write by index.
    Make<JPUIComboBox>(site, UIFlag::Row)->SetResortItems(true);
    Driver window = Show();
    window.Choose(site, "Harbor");
    EXPECT_EQ(window.Entries(site), (Strings{"Harbor", "Main office", "Works"}));
    // The label and the key are spelled differently, which shows that the key was written and not
    // the text on screen.
    EXPECT_EQ(Setting(site), "Harbour");
}

TEST_F(SettingControls, TheNoteOfThePunchFollowsTheHoleType)
{
    Open({"101"});
    // With these constraints on, the hole type could be blocked by the other punch settings and
    // the choices below might not go through.
    Model().SetControlConstraintEnabled(Key::QZPunchHoleType, false);
    Model().SetControlConstraintEnabled(L"*QZPunchOpt", false);
    Set(L"*QZPunchEdge", L"4Left");
    auto* punch = Make<JPUIPunchHoleType>(Key::QZPunchHoleType, UIFlag::Icon);
    Driver window = Show();
    EXPECT_FALSE(punch->GetNote()->IsShown());

    String name;
    // The label is read from the model, so the test does not depend on its wording.
    Model().GetControlOptionName(Key::QZPunchHoleType, L"MultiPunch", name);
    window.Choose(Key::QZPunchHoleType, name);
    EXPECT_TRUE(window.ShowsText("Crease and perforation"));
    // One line break, so the note takes two lines.
    EXPECT_EQ(punch->GetNote()->GetLabel().Freq('\n'), 1);
    window.Choose(Key::QZPunchHoleType, "2 holes");
    EXPECT_FALSE(punch->GetNote()->IsShown());
}

TEST_F(SettingControls, AListBoxIsGrayAtOnceAndUntilTheConstraintIsLifted)
{
    Open({"101"});
    // The same rule as in the drop-down test, seen from the other side: Transparency blocks the
    // entry at index 1, TopTop.
    Set(Key::QZMediaType, L"Transparency");
    auto* list = Make<JPUIListBox>(Key::QZDuplex, UIFlag::Row);
    Driver window = Show();
    // The entry is gray from the start, before anyone has touched the list.
    EXPECT_FALSE(list->GetListBox()->ItemEnabled(1));
    Set(Key::QZMediaType, L"Plain");
    // The constraint is lifted in the model by the line above; this makes the list box ask for it
    // again.
    list->ResetItems(false);
    EXPECT_TRUE(list->GetListBox()->ItemEnabled(1));
    window.Choose(Key::QZDuplex, "Book (head to head)");
    EXPECT_EQ(Setting(Key::QZDuplex), "TopTop");
}

TEST_F(SettingControls, MailboxesAreChosenByNumberOrLeftToTheDocument)
{
    Open({"101"}, JP_SCOPE_HOT_FOLDER);
    Set(Key::QZDestination, L"Mailbox");
    // A range is spelled out and a number without a mailbox is dropped, so this shows as 1,2,3,7.
    Set(Key::QZMailboxNum, L"1-3,7,150");
    auto* mailboxes = MakeEnabled<JPUIMailBoxNum>(Key::QZMailboxNum, UIFlag::Row);
    Driver window = Show();
    EXPECT_EQ(mailboxes->GetUIText(), "1,2,3,7");

    wxListBox& list = *window.All<wxListBox>().at(0);
    // Selecting a line from code sends no event in wxWidgets, so the event a user would cause is
    // sent by hand.
    const auto add = [&](int line) {
        list.Select(line);
        wxCommandEvent event(wxEVT_LISTBOX, list.GetId());
        event.SetEventObject(&list);
        list.HandleWindowEvent(event);
        return Setting(Key::QZMailboxNum);
    };
    EXPECT_EQ(add(0), "0,1,2,3,7");
    EXPECT_EQ(add(100), "(differs)");
    EXPECT_EQ(add(12), "12");

    // Which line lies under this point depends on the font, so the checks only ask that the
    // setting changed and agrees with the text shown.
    Click(&list, {20, 70});
    EXPECT_NE(Setting(Key::QZMailboxNum), "12");
    EXPECT_EQ(Setting(Key::QZMailboxNum), mailboxes->GetUIText().ToStdString());
}

// ---------------------------------------------------------------------- Numbers

TEST_F(SettingControls, ANumberOutOfRangeIsToldOnceAndNeverReachesTheJob)
{
    Open({"101"});
    Set(Key::QZCrease, L"Saddle");
    Make<JPUISpinCtrl>(Key::QZScale, UIFlag::Row);
    Make<JPUIFloatSpin>(Key::QZCreasePos1, UIFlag::Row);
    Make<JPUISpinCtrl>(Key::NumCopies, UIFlag::Row);
    Driver window = Show();
    // whileTyping is what the job holds before the field loses the focus: the last number on the
    // way that was in range. Typing 401 passes 4, 40 and 401, of which only 40 fits, while 7 never
    // fits and leaves the old 100. The crease position is stored in hundredths, so 950 passes 95,
    // stored as 9500, and is corrected to 936.00, stored as 93600.
    const struct {
        const wchar_t* key;
        const char *typed, *whileTyping, *message, *corrected;
    } cases[] = {
        {Key::QZScale, "7", "100", "Numeric value must be between 25 and 400.", "25"},
        {Key::QZScale, "401", "40", "Numeric value must be between 25 and 400.", "400"},
        {Key::QZScale, "35.4", "35", "Numeric value must be a whole number between 25 and 400.", "35"},
        {Key::NumCopies, "12000", "1200", "Numeric value must be between 1 and 9999.", "9999"},
        {Key::QZCreasePos1, "950", "9500", "Numeric value must be between 0.00 and 936.00.", "93600"},
    };
    for (const auto& row : cases) {
        window.Type(row.key, row.typed);
        EXPECT_EQ(JobSetting(0, row.key), row.whileTyping);
        PressKey(WXK_TAB);
        // The message and the correction follow the change of focus, so the corrected value may
        // arrive a little later.
        EXPECT_TRUE(WaitFor([&] { return JobSetting(0, row.key) == row.corrected; })) << row.typed;
        ASSERT_EQ(dialogs.messages.size(), 1u) << row.typed;
        EXPECT_EQ(dialogs.messages[0].text, row.message);
        // Cleared for each row, so that a second message for the same number would be noticed.
        dialogs.messages.clear();
    }
}

TEST_F(SettingControls, ANumberThatTheJobCameWithPassesButAnErasedOneDoesNot)
{
    Open({"101"});
    // Above the limit of 400, but set in the model and not typed. The field stays blank and
    // validation passes without touching the value.
    Set(Key::QZScale, L"900");
    Make<JPUISpinCtrl>(Key::QZScale, UIFlag::Row);
    Make<JPUISpinCtrl>(Key::NumCopies, UIFlag::Row);
    Driver window = Show();
    EXPECT_EQ(window.Shown(Key::QZScale), "");
    EXPECT_TRUE(Container().ValidateSettings());
    EXPECT_EQ(Setting(Key::QZScale), "900");

    Erase(window, Key::NumCopies);
    EXPECT_FALSE(Container().ValidateSettings());
    // The refused blank is replaced by the job's number, so the field is not left empty.
    EXPECT_EQ(window.Shown(Key::NumCopies), "1");
}

TEST_F(SettingControls, AnEmptyNumberLeavesEachJobItsOwn)
{
    Open({"101", "102"});
    SetInJob(1, Key::NumCopies, L"8");
    Make<JPUISpinCtrl>(Key::NumCopies, UIFlag::Row);
    Make<JPUISpinCtrl>(Key::QZScale, UIFlag::Row);
    Driver window = Show();
    // A zero is out of range for copies and reaches neither job. Removing it leaves the field as
    // it was, blank because the jobs differ, and that is valid for several jobs.
    window.Type(Key::NumCopies, "0");
    PressKey(WXK_BACK);
    PressKey(WXK_TAB);
    EXPECT_TRUE(Container().ValidateSettings());
    EXPECT_EQ(JobSetting(0, Key::NumCopies) + " " + JobSetting(1, Key::NumCopies), "1 8");
    EXPECT_TRUE(dialogs.messages.empty());
}

TEST_F(SettingControls, WhoTypesOverValuesThatDifferCanTakeItBack)
{
    Open({"101", "102"});
    SetInJob(1, Key::NumCopies, L"8");
    SetInJob(0, Key::Notes1, L"Rush");
    Make<JPUISpinCtrl>(Key::NumCopies, UIFlag::Row);
    Make<JPUIEditText>(Key::Notes1, UIFlag::Row);
    Driver window = Show();
    // The last item is what both jobs hold once the field is erased. "Rush " ends in a space
    // because the second job has no note and the two values are joined by one.
    for (const auto& [key, text, own] :
         {std::tuple(Key::NumCopies, "50", "1 8"), std::tuple(Key::Notes1, "x", "Rush ")}) {
        // A structured binding cannot be captured by name in C++17, so key is copied in an
        // initializer.
        const auto both = [&, key = key] { return JobSetting(0, key) + " " + JobSetting(1, key); };
        window.Type(key, text);
        EXPECT_EQ(both(), std::string(text) + " " + text);
        Erase(window, key);
        // Erasing does not write an empty value to both jobs; each gets back what it had before
        // the typing.
        EXPECT_EQ(both(), own);
        EXPECT_EQ(window.Shown(key), "");
    }
    EXPECT_TRUE(Container().ValidateSettings());
}

TEST_F(SettingControls, ANumberThatGoesBackIsShownEverywhere)
{
    Open({"101"});
    JPUISpinCtrl* copies = Make<JPUISpinCtrl>(Key::NumCopies, UIFlag::Row);
    // A second container with a control for the same keyword, which must follow although the keys
    // go to the first one.
    auto* page = AddContainer(new JPUIContainer(Slot(), Window()));
    auto* other = page->Add(new JPUISpinCtrl(Slot(), page, Key::NumCopies, UIFlag::Row));
    Show();
    Focus(Driver(copies).All<wxTextCtrl>().at(0));
    for (const auto& [key, expected] : {std::pair(WXK_UP, 2), std::pair(WXK_DOWN, 1)}) {
        // Cleared before each press, so that every press has to report the keyword exactly once,
        // also the one that returns to the number the job started with.
        changedKeys.clear();
        PressKey(key);
        EXPECT_EQ(Setting(Key::NumCopies), std::to_string(expected));
        EXPECT_EQ(other->GetUISelection(), expected);
        EXPECT_EQ(changedKeys, Strings{Key::NumCopies});
    }
}

TEST_F(SettingControls, AnEmptyNumberInAHotFolderIsLeftToTheDocument)
{
    Open({"101"}, JP_SCOPE_HOT_FOLDER);
    Make<JPUISpinCtrl>(Key::NumCopies, UIFlag::Row);
    Make<JPUISpinCtrl>(Key::QZScale, UIFlag::Row);
    Driver window = Show();
    window.Type(Key::NumCopies, "5");
    // With a single job an erased number is refused, but a hot folder accepts it and stores that
    // the document decides.
    Erase(window, Key::NumCopies);
    PressKey(WXK_TAB);
    EXPECT_EQ(Setting(Key::NumCopies), "(differs)");
    EXPECT_EQ(window.Shown(Key::NumCopies), "");
}

TEST_F(SettingControls, AnotherUnitChangesWhatLinkedMarginsShowAndNoSetting)
{
    Open({"101"});
    Session().SetDefaultUnit(L"Inch");
    auto* shift = MakeEnabled<JPUIMargin>(Key::QZMMTabImageX, UIFlag::Row, true);
    Model().SetControlSetting(Key::QZTrimmer, L"True");
    auto* trim =
        MakeEnabled<JPUIMargin>(Key::QZTrimFinishFloatWidth, UIFlag::Row | UIFlag::NoUnitChoice, true);
    shift->AddUpdateUIInfo(JPUIMargin::kLinkedMargins, trim->GetUIId());
    Driver window = Show();
    const std::string stored = Setting(Key::QZMMTabImageX);
    EXPECT_EQ(shift->GetUIText(), "0.500");

    window.Press("Millimeters");
    // 0.500 inch times 25.4 is 12.7 mm. Only the display is converted; the stored number and the
    // list of changed keys must stay as they were.
    EXPECT_EQ(shift->GetUIText(), "12.7");
    EXPECT_EQ(trim->GetUIText(), "2.0");
    EXPECT_TRUE(window.ShowsText("(0.0-25.4)"));
    EXPECT_EQ(Setting(Key::QZMMTabImageX), stored);
    EXPECT_TRUE(changedKeys.empty());

    window.Type(Key::QZMMTabImageX, "25.4");
    window.Press("Inches");
    EXPECT_EQ(shift->GetUIText(), "1.000");
    // 25.4 mm is one inch, twice the half inch at the start, so the stored number must have
    // doubled exactly.
    EXPECT_EQ(std::stol(Setting(Key::QZMMTabImageX)), 2 * std::stol(stored));

    // What shows as the bound can be typed, though it may be rounded.
    window.Press("Millimeters");
    window.Type(Key::QZTrimFinishFloatWidth, "20");
    PressKey(WXK_TAB);
    EXPECT_TRUE(Container().ValidateSettings());
    EXPECT_TRUE(dialogs.messages.empty());
}

TEST_F(SettingControls, TheRangeOfALengthMovesWithoutTheModels)
{
    Open({"101"});
    auto* length = MakeEnabled<JPUIUnitSize>(Key::QZMMTabImageX, UIFlag::Row, wxHORIZONTAL, L"Point");
    const Driver window = Show();
    // Reads the range the model holds for the keyword, to compare it before and after the control
    // gets its own.
    const auto getRange = [&] {
        KeyValue range;
        int step = 0;
        Model().GetControlRange(Key::QZMMTabImageX, range, step, nullptr);
        return range;
    };
    const KeyValue ofModel = getRange();
    // The bounds are in stored units, not in the points that are typed. 30 points lie above the
    // upper bound and are cut to 2000.
    length->SetSettingRange(1500, 2000);
    window.Type(Key::QZMMTabImageX, "30");
    PressKey(WXK_TAB);
    EXPECT_TRUE(WaitFor([&] { return Setting(Key::QZMMTabImageX) == "2000"; }))
        << Setting(Key::QZMMTabImageX);
    EXPECT_EQ(getRange(), ofModel);
    dialogs.messages.clear();
}

// ---------------------------------------------------------------------- Texts

TEST_F(SettingControls, ATextTakesTheCharactersAndTheLengthOfItsKeyword)
{
    // What is kept depends on the keyword: the title loses the comma and the exclamation mark, the
    // reference loses the hyphen and the space, and the initials keep letters only and stop at
    // three, so "a1 bcd" becomes "abc".
    const struct {
        const wchar_t* key;
        const char *typed, *kept;
    } cases[] = {
        {L"*QZLabelTitle", "a-1, b.!", "a-1 b."}, {L"*QZLabelInitials", "a1 bcd", "abc"},
        {L"*QZLabelReference", "a-1 b", "a1b"},   {Key::QZLockJobNum, "1a2", "12"},
        {Key::Notes1, "a-1, b.!", "a-1, b.!"},
    };
    Open({"101"});
    Set(Key::QZLockJob, L"True");
    for (const auto& row : cases)
        MakeEnabled<JPUIEditText>(row.key, UIFlag::None);
    Driver window = Show();
    for (const auto& row : cases) {
        window.Type(row.key, row.typed);
        EXPECT_EQ(JobSetting(0, row.key), row.kept);
    }
    // The control picks its window style by the keyword: hidden characters for the lock number,
    // several lines for the notes.
    EXPECT_TRUE(window.Find(Key::QZLockJobNum)->GetUIHandle()->HasFlag(wxTE_PASSWORD));
    EXPECT_TRUE(window.Find(Key::Notes1)->GetUIHandle()->HasFlag(wxTE_MULTILINE));
}

TEST_F(SettingControls, AShortPasswordIsRefusedInAnyJobThatDidNotComeWithIt)
{
    Open({"101", "102"});
    // Makes "12" the value that the second job came with, which is what lets this short password
    // pass.
    Model().SetJobControlDefaultSetting(1, {Key::QZSecuredPasswd, L"12"});
    Make<JPUIEditText>(Key::QZSecuredPasswd, UIFlag::Row);
    Show();
    // "34" is as short as "12" but was not there at first, so only it is refused. An empty
    // password is valid.
    for (const auto& [password, valid] :
         {std::pair(L"", true), {L"12", true}, {L"1234", true}, {L"34", false}}) {
        // Only the second job changes, so the check has to go through every selected job and not
        // just the first.
        SetInJob(1, Key::QZSecuredPasswd, password);
        EXPECT_EQ(Container().ValidateSettings(), valid) << String(password);
    }
    ASSERT_EQ(dialogs.messages.size(), 1u);
    EXPECT_EQ(dialogs.messages[0].text, "Password must be between 4 - 8 digits.");
}

TEST_F(SettingControls, AWrongDocumentPasswordIsToldAndTakenAway)
{
    Open({"101"});
    Set(Key::QZDocServer, L"True");
    MakeEnabled<JPDocumentServerPwdTextCtrl>(Key::QZDSPassword, UIFlag::Row);
    Make<JPUISpinCtrl>(Key::NumCopies, UIFlag::Row);
    Driver window = Show();
    // An empty second value means that the password is refused, cleared and reported once.
    for (const auto& [typed, kept] : {std::pair("1234", "1234"), {"123", ""}, {"123a5", ""}}) {
        dialogs.messages.clear();
        window.Type(Key::QZDSPassword, typed);
        PressKey(WXK_TAB);
        EXPECT_EQ(Setting(Key::QZDSPassword), kept);
        EXPECT_EQ(dialogs.messages.size(), *kept ? 0u : 1u);
    }
}

TEST_F(SettingControls, PlanningNeedsTheIdInEveryJobThatIsPlanned)
{
    Open({"101", "102", "103"});
    Make<JPMakeReadyEditTextControl>(Key::QZMakeReadyOrderID, UIFlag::Row);
    Show();
    SetInJob(0, Key::QZMakeReadyOrderID, L"O1");
    // The first job has its ID, but the second one still lacks it.
    EXPECT_FALSE(Container().ValidatePlanSettings());
    ASSERT_EQ(dialogs.messages.size(), 1u);
    EXPECT_EQ(dialogs.messages[0].text, "Please specify Order ID under JobInfo");
    SetInJob(1, Key::QZMakeReadyOrderID, L"O2");
    // The third job has no ID even now, so it is not among those that are checked.
    EXPECT_TRUE(Container().ValidatePlanSettings());
}

TEST_F(SettingControls, TheFolderButtonWritesOnlyWhatWasChosen)
{
    Open({"101"});
    Make<JPUIEditText>(Key::Notes2, UIFlag::Row | UIFlag::SingleLine)->AddButton(L"Browse", true, false);
    Driver window = Show();
    // The chooser is answered as a message box is.
    struct Chooser : wxModalDialogHook {
        int Enter(wxDialog* dialog) override
        {
            // Naming the base class skips the platform's override, so that the path is set without
            // the native chooser.
            dynamic_cast<wxDirDialog&>(*dialog).wxDirDialogBase::SetPath("/");
            // Any value other than wxID_NONE ends the dialog with that result before it is shown.
            return answer;
        }
        int answer = wxID_CANCEL;
    } chooser;
    // Must come before the first press, or the real chooser would open and wait for a user.
    chooser.Register();
    window.Press("Browse");
    // The hook has set a path this time too, so the control must look at the answer and not only
    // at the path.
    EXPECT_EQ(Setting(Key::Notes2), "");
    chooser.answer = wxID_OK;
    window.Press("Browse");
    EXPECT_EQ(Setting(Key::Notes2), "/");
}

TEST_F(SettingControls, AMomentIsWrittenOnlyWhileTheBoxIsChecked)
{
    Open({"101"});
    auto* schedule = Make<JPUIDateTime>(Key::VYXPrintTime, UIFlag::CheckRow);
    Driver window = Show();
    EXPECT_FALSE(schedule->GetDateTimeHandle()->IsEnabled());
    window.Check(Key::VYXPrintTime);
    EXPECT_TRUE(schedule->GetDateTimeHandle()->IsEnabled());
    // Checking the box writes the present moment in seconds; two minutes are allowed for a slow
    // run.
    EXPECT_NEAR(std::stol(Setting(Key::VYXPrintTime)), wxDateTime::Now().GetTicks(), 120);
    window.Check(Key::VYXPrintTime, false);
    EXPECT_EQ(Setting(Key::VYXPrintTime), "");
}

TEST_F(SettingControls, AnyNoToAPastMomentRefuses)
{
    Open({"101", "102"});
    // In seconds since 1970 this is a day in 2001, so it is in the past whenever the test runs.
    SetInJob(0, Key::VYXPrintTime, L"1000000000");
    Make<JPUIDateTime>(Key::VYXPrintTime, UIFlag::CheckRow);
    Show();
    // Only the first question is answered with No. The second call asks again and gets a Yes, and
    // the third does not ask, which makes two messages for three calls.
    dialogs.AnswerNext(wxID_NO);
    EXPECT_FALSE(Container().ValidateSettings());
    EXPECT_TRUE(Container().ValidateSettings());
    EXPECT_TRUE(Container().ValidateSettings());
    ASSERT_EQ(dialogs.messages.size(), 2u) << "after a Yes it asks no more";
    EXPECT_EQ(dialogs.messages[0].caption, "Warning: City guide.pdf");
}

TEST_F(SettingControls, APastMomentIsAskedAboutOnceHoweverManyControlsShowIt)
{
    Open({"101"});
    Set(Key::VYXPrintTime, L"1000000000");
    // Both controls check the same keyword of the same job, and the Yes given to one has to count
    // for the other.
    Make<JPUIDateTime>(Key::VYXPrintTime, UIFlag::CheckRow);
    Make<JPUIDateTime>(Key::VYXPrintTime, UIFlag::CheckRow);
    Show();
    EXPECT_TRUE(Container().ValidateSettings());
    EXPECT_EQ(dialogs.messages.size(), 1u);

    // As a preset would.
    Set(Key::VYXPrintTime, L"1100000000");
    EXPECT_TRUE(Container().ValidateSettings());
    EXPECT_EQ(dialogs.messages.size(), 2u) << "the Yes was for another moment";
}

// ---------------------------------------------------------------------- Radio buttons

TEST_F(SettingControls, RadioButtonsStandForTheOptionsWhateverTheirLabels)
{
    Open({"101", "102"});
    auto* radios = Make<JPUIRadioButton>(Key::QZDuplex, Strings{"One", "A & B", ""}, UIFlag::None);
    // One picture more than there are options, which must not add a button or upset the layout.
    radios->SetBitmaps(std::vector<wxBitmap>(4, wxBitmap(20, 20)));
    Driver window = Show();
    // The two jobs have different values, so no button is selected.
    EXPECT_EQ(radios->GetUISelection(), -1);
    Click(radios->GetRadioButton(0));
    EXPECT_EQ(Setting(Key::QZDuplex), "False");
    // The last option has no label, so its picture is what a user can click, and that must choose
    // it like the button does.
    Click(window.All<wxStaticBitmapBase>().back());
    EXPECT_EQ(Setting(Key::QZDuplex), "TopBottom");
    Set(Key::QZDuplex, L"TopTop");
    // Setting the model does not move the buttons by itself; Reload reads the value again.
    radios->Reload();
    EXPECT_EQ(radios->GetUISelection(), 1);
    EXPECT_EQ(window.LayoutFaults(), "");
}

TEST_F(SettingControls, TheDefineButtonNeedsAnOptionOtherThanTheFirst)
{
    Open({"101"});
    const String key = Key::QZCoverPagePaperCatalog;
    auto* radios = MakeEnabled<JPUIRadioButtonWithButton>(key, UIFlag::Row, String("Define"));
    Driver window = Show();
    // Enabling the control must not enable its button while the first option is chosen.
    radios->EnableUI(true);
    ASSERT_TRUE(radios->GetButton());
    EXPECT_FALSE(radios->GetButton()->IsEnabled());
    window.Choose(key, window.Entries(key).back());
    EXPECT_TRUE(radios->GetButton()->IsEnabled());
    window.Choose(key, window.Entries(key).front());
    EXPECT_FALSE(radios->GetButton()->IsEnabled());
}

TEST_F(SettingControls, TheChosenTabIsOpenToTheRight)
{
    Open({"101"});
    auto* tabs = Container().Add(new JPUICustomRadios(Slot(), &Container(), {"Normal", "Booklet", "Gang-up"},
                                                      {20, 10}, {}, L"Layout", UIFlag::None));
    Container().GetSizer()->Add(tabs);
    Show();
    Click(tabs->GetRadioButton(1));
    EXPECT_EQ(tabs->GetUIText(), "Booklet");

    const wxSize cell = tabs->GetCellSize();
    // Looks halfway down a tab and compares the pixel at its right border with one two pixels
    // further left. They differ where a line is drawn, and match on the chosen tab, which runs
    // into the page. For index 1 the height is one and a half cells.
    const auto hasEdge = [&](int index) {
        const wxImage picture = Screenshot(tabs);
        const int y = index * cell.y + cell.y / 2;
        return picture.GetRed(cell.x, y) != picture.GetRed(cell.x - 2, y);
    };
    EXPECT_TRUE(WaitFor([&] { return hasEdge(0) && !hasEdge(1) && hasEdge(2); }));
    // The tabs have the indexes 0 to 2, so 3 is refused with false.
    EXPECT_FALSE(tabs->EnableRadio(3, false));
}
