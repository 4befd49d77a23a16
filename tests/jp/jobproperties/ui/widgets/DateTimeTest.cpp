/*
 * Checks dates and times at three levels: the month arithmetic by itself, date texts in three
 * languages, and the combined field driven by keys and clicks. The field tests start from one
 * fixed moment and read the value back as ISO text. Events() hands over what was sent since it was
 * last asked and starts afresh, so the order of such checks matters.
 */
#include "SourceDir.h"
#include "WidgetTest.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/drawing/DateNames.h"
#include "jp/jobproperties/ui/drawing/UIResourceManager.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/drawing/ValueTexts.h"
#include "jp/jobproperties/ui/widgets/choice/CNTextArrow.h"
#include "jp/jobproperties/ui/widgets/datetime/CNCalendarCtrl.h"
#include "jp/jobproperties/ui/widgets/datetime/CNDateTime.h"
#include "jp/jobproperties/ui/widgets/datetime/CNTime.h"

namespace
{
// Takes a date and time with one space between, or a bare date, which means midnight. Text in
// neither form fails the test, but the test still runs on.
wxDateTime At(const char* text)
{
    wxDateTime moment;
    EXPECT_TRUE(moment.ParseISOCombined(text, ' ') || moment.ParseISODate(text));
    return moment;
}

TEST(MonthGrid, MovesAcrossMonthsAndYears)
{
    const struct {
        const char* from;
        void (MonthGrid::*move)();
        const char* to;
    } cases[] = {
        {"2023-12-31", &MonthGrid::NextDay, "2024-01-01"},
        {"2024-01-01", &MonthGrid::PreviousDay, "2023-12-31"},
        {"2024-03-31", &MonthGrid::PreviousMonth, "2024-02-29"},
        {"2023-01-31", &MonthGrid::NextMonth, "2023-02-28"},
        {"2024-03-07", &MonthGrid::PreviousLine, "2024-02-29"},
        {"2024-03-10", &MonthGrid::NextLine, "2024-03-17"},
        {"2024-03-26", &MonthGrid::NextLine, "2024-03-31"},
        {"2024-03-31", &MonthGrid::NextLine, "2024-04-01"},
    };
    // A week after 26 March would be 2 April, so NextLine stops at the 31st first; from there it
    // goes to 1 April, not the 7th. Month moves shorten the day to fit: 31 January becomes 28
    // February.
    for (const auto& row : cases) {
        MonthGrid grid(At(row.from), 0);
        (grid.*row.move)();
        EXPECT_EQ(grid.GetDate().FormatISODate(), row.to) << row.from;
    }
    // 1 September 2024 is a Sunday: column 0 when weeks begin on Sunday (0), column 6 when they
    // begin on Monday (1).
    EXPECT_EQ(MonthGrid(At("2024-09-15"), 0).GetCell(1), 0);
    EXPECT_EQ(MonthGrid(At("2024-09-15"), 1).GetCell(1), 6);
}

TEST(Dates, SpeakTheWindowsLanguageInAnyLocale)
{
    const struct {
        wxLanguage language;
        const char* date;
        const char* month;
    } cases[] = {
        {wxLANGUAGE_GERMAN, "26.12.2026 Sa", "Dezember"},
        {wxLANGUAGE_JAPANESE, "2026/12/26 土", "12月"},
        {wxLANGUAGE_ENGLISH_US, "12/26/26 Sat", "December"},
    };
    for (const auto& row : cases) {
        // The table of the row before must go first. English loads none, so it would otherwise
        // still speak Japanese.
        UILanguageManager::DeleteStringTable();
        if (row.language != wxLANGUAGE_ENGLISH_US) {
            ASSERT_TRUE(UILanguageManager().LoadStringTable(JP_SOURCE_DIR "/assets/lang", row.language));
        }
        UIResourceManager::SetUIFontInfo(row.language);
        EXPECT_EQ(UIText::GetStandardDate(At("2026-12-26")), wxString::FromUTF8(row.date));
        EXPECT_EQ(GetMonthName(wxDateTime::Dec), wxString::FromUTF8(row.month));
        const wxString moment =
            getDateTime(At("2026-12-26").GetTicks(), platform::TimeStyle::Short, platform::TimeStyle::Medium);
        EXPECT_EQ(moment, wxString::FromUTF8(row.date).BeforeFirst(' ') + " 00:00:00");
    }
}

// Member initialisers run before the constructor body, so the field exists when its value is set.
// A test may point field at another control; Value() and Part() then follow it.
class DateTime : public WidgetTest
{
protected:
    DateTime()
    {
        field->SetValue(At("2030-03-14 19:59:07"));
        ShowWindow();
    }

    wxString Value() const { return wxDateTime(field->GetTicks()).FormatISOCombined(' '); }
    CNTimeTextCtrl* Part(int index) const { return field->GetTimeField()->GetTimeCtrl()->GetFields()[index]; }

    CNDateTime* field = Add(new CNDateTime(Window(), kId, true, false));
    wxButton* cancel = AddButton(wxID_CANCEL);
};

TEST_F(DateTime, TheKeyboardAlonePicksADate)
{
    Focus(field->GetDateField());
    for (const int key : {WXK_SPACE, WXK_RIGHT, WXK_ESCAPE})
        PressKey(key);
    EXPECT_EQ(Value(), "2030-03-14 19:59:07");
    EXPECT_THAT(Events(), IsEmpty());

    // The first Down only opens the calendar. Then the day goes from 14 to 15 to 22, and Page Down
    // leads to 22 April; one event covers it all.
    for (const int key : {WXK_DOWN, WXK_RIGHT, WXK_DOWN, WXK_PAGEDOWN, WXK_RETURN})
        PressKey(key);
    EXPECT_EQ(Value(), "2030-04-22 19:59:07");
    EXPECT_THAT(Events(), ElementsAre("text"));
    EXPECT_EQ(lastId, kId);
}

TEST_F(DateTime, TheMousePicksADayOrToday)
{
    Click(field->GetDateField());
    ASSERT_TRUE(field->IsDialogOn());
    Click(field->GetCalendar()->GetDaysWindow(),
          field->GetCalendar()->GetDayRect(31).GetPosition() + wxPoint(3, 3));
    EXPECT_EQ(Value(), "2030-03-31 19:59:07");

    Click(field->GetDateField());
    Click(wxWindow::FindWindowByLabel("Today", field->GetCalendar()));
    EXPECT_TRUE(wxDateTime(field->GetTicks()).IsSameDate(wxDateTime::Today()));
}

TEST_F(DateTime, ThePartsStepRoundTheirEnds)
{
    Focus(Part(1));
    // Minute 59 steps to 00 and the hour stays 19, as nothing is carried. The click below lands on
    // the lower arrow and turns the minute back.
    PressKey(WXK_UP);
    EXPECT_EQ(Value(), "2030-03-14 19:00:07");
    Click(field->GetTimeField(), wxPoint(field->GetTimeField()->GetSize().x - 6, 17));
    EXPECT_EQ(Value(), "2030-03-14 19:59:07");
    Focus(Part(3));
    TypeText("x");
    PressKey(WXK_UP);
    EXPECT_EQ(Value(), "2030-03-14 07:59:07");
    EXPECT_THAT(Events(), ElementsAre("text", "text", "text"));
    Focus(Part(0));
    Part(0)->SelectAll();
    // In the morning half, 12 means hour 0. The part is then full, so the next digit starts it
    // again instead of being refused.
    TypeText("12");
    EXPECT_EQ(Value(), "2030-03-14 00:59:07");
    PressKey(WXK_END);
    TypeText("11");
    EXPECT_EQ(Value(), "2030-03-14 11:59:07") << "a full field begins anew";
}

TEST_F(DateTime, TabVisitsThePartsOfAFieldThatWasDisabledAtFirst)
{
    auto* late = new CNDateTime(Window(), wxID_ANY, false, false);
    late->Enable(false);
    Add(late);
    ShowWindow();
    late->Enable(true);
    Focus(late->GetDateField());
    for (const CNTimeTextCtrl* part : late->GetTimeField()->GetTimeCtrl()->GetFields()) {
        PressKey(WXK_TAB);
        EXPECT_TRUE(part->HasFocus()) << part->GetName();
    }
}

TEST_F(DateTime, AMomentThatCannotBeToldIsRefused)
{
    field->SetValue(At("2038-01-10 12:00:00"));
    Focus(field->GetDateField());
    // One month on is 10 February 2038, past 19 January 2038, where a signed 32-bit count of
    // seconds ends.
    for (const int key : {WXK_SPACE, WXK_PAGEDOWN, WXK_RETURN})
        PressKey(key);
    EXPECT_EQ(dialogs.messages.size(), 1u);
    EXPECT_EQ(Value(), "2038-01-10 12:00:00");
    EXPECT_THAT(Events(), IsEmpty());
}

TEST_F(DateTime, AWrongPartIsReportedOnceUnlessTheUserCancels)
{
    Focus(Part(0));
    PressKey(WXK_TAB);
    TypeText("75");
    // Leaving for Cancel reports nothing and keeps the 75, so the later Tab finds it, reports it
    // and puts 59 there.
    Click(cancel);
    EXPECT_THAT(dialogs.messages, IsEmpty());
    Focus(Part(1));
    PressKey(WXK_TAB);
    ASSERT_EQ(dialogs.messages.size(), 1u);
    EXPECT_EQ(dialogs.messages[0].caption, "Error: Time:Minute");
    EXPECT_EQ(Part(1)->GetStringSelection(), "59");
    EXPECT_TRUE(Part(1)->HasFocus());
}

TEST_F(DateTime, CzechHasTwentyFourHoursAndTicksHaveLimits)
{
    // The language counts when the field is built: it is put back before the value is set, and the
    // hour still shows as 19, not 07.
    UIResourceManager::SetUIFontInfo(wxLANGUAGE_CZECH);
    field = Add(new CNDateTime(Window(), wxID_ANY, true, false));
    UIResourceManager::SetUIFontInfo(wxLANGUAGE_ENGLISH);
    field->SetValue(At("1969-06-01 19:00:00"));
    EXPECT_EQ(Part(0)->GetValue(), "19");
    // -1 answers both for a moment before 1970 and for one too late to count, while the part still
    // shows the hour that was set.
    EXPECT_EQ(field->GetTicks(), -1);
    field->SetValue(At("2040-01-01"));
    EXPECT_EQ(field->GetTicks(), -1);
}
}  // namespace
