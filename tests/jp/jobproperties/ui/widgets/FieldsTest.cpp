/*
 * Types, pastes and steps in the number and text fields, then compares the text shown, the value
 * and the events sent. The whole-number field corrects a wrong entry silently when it is left, the
 * decimal field reports it in a message, and the text field filters what comes in by key or
 * clipboard. Events() empties its record when read, so a call whose result is unused discards what
 * the preparation sent.
 */
#include "WidgetTest.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"
#include "jp/jobproperties/ui/widgets/fields/CNSpinCtrl.h"
#include "jp/jobproperties/ui/widgets/fields/CNTextCtrl.h"

#include <clocale>

#include <wx/clipbrd.h>
#include <wx/spinbutt.h>
#include <wx/stattext.h>

namespace
{
// Works through keys, so the field's own rules apply and events are sent. The focus stays in the
// field, so nothing that happens on leaving has happened yet.
void Retype(wxWindow* field, const wxString& text)
{
    Focus(field);
    PressKey('A', wxMOD_CONTROL);
    PressKey(WXK_BACK);
    TypeText(text);
}

class Spin : public WidgetTest
{
protected:
    Spin()
    {
        spin->SetRange(1, 50);
        spin->ChangeValue(7);
        ShowWindow();
    }

    CNSpinCtrl* spin = Add(new CNSpinCtrl(Window(), kId));
    wxButton* other = AddButton();
    wxButton* ok = AddButton(wxID_OK);
};

TEST_F(Spin, RefusesWhatIsNoNumberWithoutAnEvent)
{
    // One digit too many is taken, and can be told.
    Retype(spin, "123");
    Events();
    // With the caret at 2, three keys are refused: a fourth digit, a letter, and a minus, which a
    // range from 1 has no use for.
    PressKey(WXK_LEFT);
    TypeText("4x-");
    EXPECT_EQ(spin->GetTextCtrl()->GetValue(), "123");
    EXPECT_EQ(spin->GetTextCtrl()->GetInsertionPoint(), 2);
    EXPECT_THAT(Events(), IsEmpty());
}

TEST_F(Spin, KeepsAFractionThatWouldBeAnotherNumberWithoutItsMark)
{
    // Without its mark 1.5 would read 15 and 1.00 would read 100. The text therefore stays as
    // typed and counts as out of range until the field is left.
    for (const char* typed : {"1.5", "1,5", "1.00"}) {
        Retype(spin, typed);
        EXPECT_EQ(spin->GetText(), typed);
        EXPECT_FALSE(spin->IsInRange());
        PressKey(WXK_TAB);
        EXPECT_EQ(spin->GetText(), "1");
    }
}

TEST_F(Spin, LeavingCorrectsSilentlyButNotOnTheWayToOk)
{
    for (const auto& [typed, value] : {std::pair("99", 50), std::pair("0", 1), std::pair("", 1)}) {
        Retype(spin, typed);
        PressKey(WXK_TAB);
        EXPECT_EQ(spin->GetText(), std::to_string(value));
        EXPECT_EQ(lastId, kId);
    }
    // On the way to OK the 99 stays, so whoever handles OK can still see that it is out of range.
    Retype(spin, "99");
    Click(ok);
    EXPECT_EQ(spin->GetValue(), 99);
    EXPECT_FALSE(spin->IsInRange());
    EXPECT_THAT(dialogs.messages, IsEmpty());
}

TEST_F(Spin, PassingThroughAnEmptyFieldChangesNothing)
{
    Focus(other);
    // Emptied by code and not by typing, the field may be left empty; when the user empties it,
    // leaving puts 1 there.
    spin->Clear();
    std::vector<int> focused;
    Window()->Bind(wxEVT_COMMAND_CONTROL_HAS_FOCUS, [&](wxCommandEvent& e) { focused.push_back(e.GetId()); });
    PressKey(WXK_TAB, wxMOD_SHIFT);
    PressKey(WXK_TAB);
    EXPECT_TRUE(other->HasFocus());
    EXPECT_TRUE(spin->IsEmpty());
    EXPECT_THAT(focused, ElementsAre(kId));
    EXPECT_THAT(Events(), IsEmpty());
}

TEST_F(Spin, ArrowsAndKeysMoveByTheStepAndEachIsReported)
{
    spin->SetStep(5);
    const wxPoint up(spin->GetSize().x - 6, 5), down(up.x, spin->GetSize().y - 5);
    // A double click counts as two steps: 12, 17. Three steps down give 2, the next stops at the
    // limit 1, and the last moves nothing and sends nothing, hence 2 + 3 + 1 = 6 events.
    DoubleClick(spin, up);
    EXPECT_EQ(spin->GetValue(), 17);
    Click(spin, down);
    PressKey(WXK_DOWN);
    PressKey(WXK_DOWN);
    EXPECT_EQ(spin->GetValue(), 2);
    PressKey(WXK_DOWN);
    PressKey(WXK_DOWN);
    EXPECT_EQ(spin->GetValue(), 1);
    EXPECT_EQ(Events().size(), 6u);

    MoveMouse(spin, up);
    MouseDown();
    EXPECT_TRUE(WaitFor([this] { return spin->GetValue() == 50; }));
    MouseUp();
}

TEST_F(Spin, SetValueSendsOneEventAndChangeValueNone)
{
    spin->ChangeValue("8");
    EXPECT_THAT(Events(), IsEmpty());
    spin->SetValue("9");
    EXPECT_THAT(Events(), ElementsAre("text"));
    spin->ChangeValue("nine");
    EXPECT_TRUE(spin->IsEmpty());
    spin->SetRange(-100, 9);
    EXPECT_TRUE(spin->IsValid("-100"));
    EXPECT_FALSE(spin->IsValid("1-"));
}

// Values are whole hundredths: 125 shows as 1.25, and the range 0 to 10000 means 0.00 to 100.00.
class FloatSpin : public WidgetTest
{
protected:
    FloatSpin()
    {
        spin->ChangeValue(125);
        combo->Append("One");
        ShowWindow();
    }

    CNFloatSpinCtrl* spin = Add(new CNFloatSpinCtrl(Window(), kId, 0, 10000));
    wxButton* cancel = AddButton(wxID_CANCEL);
    CNComboBox* combo = Add(new CNComboBox(Window(), wxID_ANY));
};

TEST_F(FloatSpin, TakesOnlyWellFormedNumbers)
{
    // A key that would spoil the number is dropped: a third decimal, a second mark, or a minus
    // when the range starts at 0. In binary floating point 0.29 * 100 falls just below 29, so
    // cutting off the fraction would give 28.
    const std::tuple<const char*, const char*, long> cases[] = {
        {"1.255", "1.25", 125}, {"-1..5", "1.5", 150}, {".", ".", 0},
        {"0.29", "0.29", 29},   {"1,5", "1,5", 150},   {"1,2.5", "1,25", 125},
    };
    for (const auto& [typed, shown, value] : cases) {
        Retype(spin, typed);
        EXPECT_EQ(spin->GetTextCtrl()->GetValue(), shown);
        EXPECT_EQ(spin->GetValue(), value);
    }
}

TEST_F(FloatSpin, TabReportsTheRangeOnceAndStays)
{
    Retype(spin, "120");
    PressKey(WXK_TAB);
    ASSERT_EQ(dialogs.messages.size(), 1u);
    EXPECT_EQ(dialogs.messages[0].text, "Numeric value must be between 0.00 and 100.00.");
    EXPECT_EQ(spin->GetText(), "100.00");
    EXPECT_TRUE(spin->HasFocus());
    // The first Tab cut the value to 100.00, so this one finds nothing wrong and moves on.
    PressKey(WXK_TAB);
    EXPECT_TRUE(cancel->HasFocus());
    EXPECT_EQ(dialogs.messages.size(), 1u);
}

TEST_F(FloatSpin, ClickingCancelReportsNothingAndClickingElsewhereDoes)
{
    Retype(spin, "120");
    Click(cancel);
    EXPECT_THAT(dialogs.messages, IsEmpty());
    // The field still holds 120, as leaving for Cancel corrected nothing.
    Focus(spin);
    Click(combo);
    EXPECT_EQ(dialogs.messages.size(), 1u);
    EXPECT_EQ(spin->GetValue(), 10000);
}

TEST_F(FloatSpin, AnOwnerThatShowsEachValueAgainDoesNotDisturbTyping)
{
    // Showing the value afresh after "12." would give 12.00 and misplace the 5. While the number
    // is the same, ChangeValue must leave typed text alone; the second decimal appears on leaving.
    spin->Bind(wxEVT_TEXT, [this](wxCommandEvent&) {
        if (!spin->IsEmpty()) spin->ChangeValue(spin->GetValue());
    });
    Retype(spin, "12.5");
    EXPECT_EQ(spin->GetText(), "12.5");
    PressKey(WXK_TAB);
    EXPECT_EQ(spin->GetText(), "12.50");
}

TEST_F(FloatSpin, ArrowsMoveByTheLastShownDecimalAndSnap)
{
    // The last decimal shown sets the step: 1, 10 or 100 hundredths. With a snap of 25, a move
    // ends on the next multiple in its direction: 110 goes to 125 or 100, and -90 to -75 or -100.
    const struct {
        const char* format;
        int snap;
        long from, up, down;
    } cases[] = {
        {"%0.2f", 1, 125, 126, 124},  {"%0.1f", 1, 120, 130, 110},  {"%ld", 1, 150, 250, 50},
        {"%0.2f", 25, 110, 125, 100}, {"%0.2f", 25, -50, -25, -75}, {"%0.2f", 25, -90, -75, -100},
    };
    spin->SetRange(-1000, 1000);
    for (const auto& row : cases) {
        spin->SetFormat(row.format);
        spin->SetSnapStep(row.snap);
        spin->ChangeValue(row.from);
        EXPECT_EQ(spin->GetNextValue(true), row.up) << row.from;
        EXPECT_EQ(spin->GetNextValue(false), row.down) << row.from;
    }
    // Lives on the stack, so it is gone before its parent is destroyed.
    CNFloatSpinCtrl wrapping(Window(), wxID_ANY, 0, 300, "%0.2f", wxDefaultPosition, wxDefaultSize,
                             wxSP_WRAP);
    wrapping.ChangeValue(300);
    wrapping.IncreaseValue(true);
    EXPECT_EQ(wrapping.GetValue(), 0);
}

TEST_F(FloatSpin, TheRangeShowsAsToolTipOrAsLabel)
{
    EXPECT_EQ(spin->GetTextCtrl()->GetToolTipText(), "(0.00-100.00)");
    // Once a range format is set, the label shows the range and the tool tip is emptied. The lone
    // % at the end appears as it is.
    spin->SetRangeFormat("%s-%s %");
    EXPECT_EQ(spin->GetRangeControl()->GetLabelText(), "0.00-100.00 %");
    EXPECT_EQ(spin->GetTextCtrl()->GetToolTipText(), "");
    spin->SetRange(0, 0);
    EXPECT_EQ(spin->GetRangeControl()->GetLabelText(), "") << "there is nothing to choose";
}

TEST_F(FloatSpin, FollowsTheLocalesDecimalComma)
{
    ASSERT_TRUE(std::setlocale(LC_NUMERIC, "de_DE.UTF-8"));
    Retype(spin, "2,5");
    PressKey(WXK_UP);
    EXPECT_EQ(spin->GetText(), "2,51");
    // The locale belongs to the whole process; left in place, it would bring the decimal comma
    // into later tests.
    std::setlocale(LC_NUMERIC, "C");
}

class Text : public WidgetTest
{
protected:
    Text() { ShowWindow(); }

    void Paste(const wxString& pasted)
    {
        Focus(text);
        wxTheClipboard->Open();
        // SetData hands the object over to the clipboard, so it must not be deleted here.
        wxTheClipboard->SetData(new wxTextDataObject(pasted));
        wxTheClipboard->Close();
        PressKey('V', wxMOD_CONTROL);
    }

    CNTextCtrl* text = Add(new CNTextCtrl(Window(), kId));
};

TEST_F(Text, KeysOutsideTheRulesAreDropped)
{
    const struct {
        long filter;
        bool space;
        const char* shown;
    } cases[] = {
        {0, false, "a1 b-"},
        {wxFILTER_NUMERIC, false, "123"},
        {wxFILTER_ALPHA, false, "abc"},
        {wxFILTER_ALPHA, true, "a bc"},
        {wxFILTER_ALPHANUMERIC, false, "a1b2c"},
    };
    text->SetMaxLength(5);
    for (const auto& row : cases) {
        text->ChangeValue("");
        text->m_nFilter = row.filter;
        text->m_bAllowSpace = row.space;
        Focus(text);
        TypeText("a1 b-2c3");
        EXPECT_EQ(text->GetValue(), row.shown);
        // One event for each character shown proves that dropped keys send none.
        EXPECT_EQ(Events().size(), strlen(row.shown));
    }
}

TEST_F(Text, WhatIsPastedIsCleanedAndReportedOnce)
{
    CNTextCtrl::SetNumValidator(text, wxSplit(", -", ' '));
    Paste("1-3a,5");
    EXPECT_EQ(text->GetValue(), "1-3,5");
    EXPECT_THAT(Events(), ElementsAre("text"));
    // Without its space this would read 78, so the whole paste is refused. The letter dropped
    // above joined no digits.
    Paste("7 8");
    EXPECT_EQ(text->GetValue(), "1-3,5");
    EXPECT_THAT(Events(), IsEmpty());
}

TEST_F(Text, PastedNumbersStayWhatTheyWere)
{
    CNTextCtrl::SetNumValidator(text, wxArrayString(1, ",-"));
    wxString colorPages = "2";
    // Adds 967 numbers, 4536 characters in all. They must arrive whole, far beyond the 512 at
    // which a field without number rules stops.
    for (int page = 100; page < 3000; page += 3)
        colorPages << "," << page;
    const std::pair<wxString, wxString> cases[] = {
        {L"3\u20138; 12", "3-8,12"}, {"1, 4, 5 - 20\n", "1,4,5-20"}, {"3.8", ""}, {"3\n8", ""},
        {colorPages, colorPages},
    };
    for (const auto& [pasted, shown] : cases) {
        text->ChangeValue({});
        Paste(pasted);
        EXPECT_EQ(text->GetValue(), shown) << pasted;
    }
}

TEST_F(Text, NumbersThatAreTypedStayApart)
{
    // A typed space, point or semicolon becomes a comma where one is allowed. With no signs, the
    // digits after the point are dropped too, since 1.25 would turn into 125.
    const struct {
        const char *signs, *typed, *shown;
    } cases[] = {
        {",-", "1;3-5;a7", "1,3-5,7"},
        {",-", "1 3, 5 - 20", "1,3,5-20"},
        {",-", "3.8", "3,8"},
        {"", "1.25", "1"},
    };
    for (const auto& row : cases) {
        CNTextCtrl::SetNumValidator(text, wxArrayString(1, row.signs));
        text->ChangeValue({});
        Focus(text);
        TypeText(row.typed);
        EXPECT_EQ(text->GetValue(), row.shown);
    }
}

TEST_F(Text, WhatAJobCameWithCanBeEditedWhateverTheRules)
{
    text->SetMaxLength(5);
    text->m_nFilter = wxFILTER_ALPHA;
    // Setting the text skips both rules. It has 7 characters, so after one deletion x is still
    // refused; after two more there are 4, the hyphen fails the filter and y fits.
    text->ChangeValue("a-b c-d");
    Focus(text);
    for (const int key : {WXK_HOME, WXK_DELETE})
        PressKey(key);
    TypeText("x");
    for (const int key : {WXK_RIGHT, WXK_DELETE, WXK_DELETE})
        PressKey(key);
    TypeText("-y");
    EXPECT_EQ(text->GetValue(), "-yc-d");
}

TEST_F(Text, MovingAboutIsNoChange)
{
    text->ChangeValue("abc");
    Focus(text);
    for (const int key : {WXK_HOME, WXK_RIGHT, WXK_RETURN})
        PressKey(key);
    EXPECT_TRUE(text->m_bReturnPressed);
    EXPECT_THAT(Events(), IsEmpty());
    text->SetValue(wxString(wxUniChar('x'), 600));
    EXPECT_EQ(text->GetValue().length(), 512u);
    EXPECT_THAT(Events(), ElementsAre("text"));
}

TEST_F(Text, AllowedLineBreaksSurviveAFilter)
{
    auto lines = Add(new CNTextCtrl(Window(), wxID_ANY, wxDefaultPosition, wxSize(100, 60), wxTE_MULTILINE));
    lines->m_nFilter = wxFILTER_ALPHA;
    lines->m_bMultiLine = true;
    lines->SetMaxLength(5);
    ShowWindow();
    Focus(lines);
    // The 1 is filtered out, the line break counts as one of the five characters, and d no longer
    // fits.
    TypeText("a b1\rcd");
    Focus(text);
    EXPECT_EQ(lines->GetValue(), "a b\nc");
}
}  // namespace
