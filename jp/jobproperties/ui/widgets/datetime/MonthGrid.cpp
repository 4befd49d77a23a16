#include "MonthGrid.h"

#include <algorithm>

MonthGrid::MonthGrid(const wxDateTime& date, int startOfWeek) : m_iStartofWeek(startOfWeek)
{
    SetDate(date);
}

void MonthGrid::SetDate(const wxDateTime& date)
{
    m_nYear = date.GetYear();
    m_nMonth = date.GetMonth();
    m_nDay = date.GetDay();
}

wxDateTime MonthGrid::GetDate() const
{
    return wxDateTime(m_nDay, static_cast<wxDateTime::Month>(m_nMonth), m_nYear);
}

int MonthGrid::GetDayCount() const
{
    return wxDateTime::GetNumberOfDays(static_cast<wxDateTime::Month>(m_nMonth), m_nYear);
}

int MonthGrid::GetCell(int day) const
{
    const int first = wxDateTime(1, static_cast<wxDateTime::Month>(m_nMonth), m_nYear, 12).GetWeekDay();
    return (first - m_iStartofWeek + kColumns) % kColumns + day - 1;
}

wxDateTime::WeekDay MonthGrid::GetWeekDay(int column) const
{
    return static_cast<wxDateTime::WeekDay>((m_iStartofWeek + column) % kColumns);
}

void MonthGrid::NextDay()
{
    if (m_nDay == GetDayCount()) return ToStartOfNextMonth();
    ++m_nDay;
}

void MonthGrid::PreviousDay()
{
    if (m_nDay == 1) return ToEndOfPreviousMonth();
    --m_nDay;
}

void MonthGrid::NextLine()
{
    const int last = GetDayCount(), below = m_nDay + kColumns;
    if (below > last && last % kColumns >= below % kColumns) return ToStartOfNextMonth();
    m_nDay = std::min(below, last);
}

void MonthGrid::PreviousLine()
{
    if (m_nDay <= kColumns) return ToEndOfPreviousMonth();
    m_nDay -= kColumns;
}

void MonthGrid::AddMonths(int months)
{
    const int month = m_nMonth + months;
    m_nYear += month < 0 ? -1 : month / 12;
    m_nMonth = (month + 12) % 12;
    m_nDay = std::min(m_nDay, GetDayCount());
}

void MonthGrid::ToEndOfPreviousMonth()
{
    AddMonths(-1);
    m_nDay = GetDayCount();
}

void MonthGrid::ToStartOfNextMonth()
{
    m_nDay = 1;
    AddMonths(1);
}
