// A selected day within its month, and where the days of that month stand in a calendar. No window is
// involved.
#pragma once

#include <wx/datetime.h>

class MonthGrid
{
public:
    static constexpr int kColumns = 7;
    static constexpr int kRows = 6;

    /// `startOfWeek` is 0 for Sunday.
    MonthGrid(const wxDateTime& date, int startOfWeek);

    void SetDate(const wxDateTime& date);
    wxDateTime GetDate() const;
    int GetDay() const { return m_nDay; }
    void SetDay(int day) { m_nDay = day; }
    int GetDayCount() const;

    /// The cells are counted row by row from 0.
    int GetCell(int day) const;
    wxDateTime::WeekDay GetWeekDay(int column) const;

    void NextDay();
    void PreviousDay();
    /// From the last seven days to the last day, or to the first of the next month.
    void NextLine();
    /// From the first seven days to the last day of the month before.
    void PreviousLine();
    /// The day stays, as far as the month has it.
    void NextMonth() { AddMonths(1); }
    void PreviousMonth() { AddMonths(-1); }

private:
    void AddMonths(int months);
    void ToEndOfPreviousMonth();
    void ToStartOfNextMonth();

    int m_nYear = 0;
    /// 0 for January.
    int m_nMonth = 0;
    int m_nDay = 1;
    int m_iStartofWeek;
};
