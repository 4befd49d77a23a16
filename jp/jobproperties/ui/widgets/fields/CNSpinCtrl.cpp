/*
 * Lets typing run past the range and brings the number back when an arrow is used or the field is
 * left. Numbers become text through TextInRange, which clamps them, while given texts must pass
 * IsValid or they empty the field.
 */
#include "CNSpinCtrl.h"

#include <algorithm>

namespace
{
constexpr const char* kMarks = ".,";
}  // namespace

CNSpinCtrl::CNSpinCtrl(wxWindow* parent, int id, const wxPoint& pos, const wxSize& size)
    : CNNumberField(parent, id, pos, size)
{
    SetRange(m_lMin, m_lMax);
}

void CNSpinCtrl::SetRange(long min, long max)
{
    m_lMin = min;
    m_lMax = std::max(min, max);
    FitToText(GetWidestText());
}

wxString CNSpinCtrl::GetWidestText() const
{
    const wxString low = TextInRange(m_lMin), high = TextInRange(m_lMax);
    return low.length() > high.length() ? low : high;
}

long CNSpinCtrl::GetValue() const
{
    // Too many digits read as the greatest number, and so as out of range.
    return wxStrtol(GetText(), nullptr, 10);
}

bool CNSpinCtrl::IsInRange() const
{
    long value = 0;
    // ToLong fails unless the whole text is a number, so "1.5" and an empty field are out of
    // range, though GetValue reads 1 and 0.
    return GetText().ToLong(&value) && value >= m_lMin && value <= m_lMax;
}

bool CNSpinCtrl::IsFraction() const
{
    return GetText().find_first_of(kMarks) != wxString::npos;
}

wxString CNSpinCtrl::TextInRange(long value) const
{
    return wxString::Format("%ld", std::clamp(value, m_lMin, m_lMax));
}

void CNSpinCtrl::SetValue(const wxString& text)
{
    ReportText(IsValid(text) ? text : wxString());
}

void CNSpinCtrl::SetValue(long value)
{
    ReportText(TextInRange(value));
}

void CNSpinCtrl::ChangeValue(const wxString& text)
{
    ShowText(IsValid(text) ? text : wxString());
}

void CNSpinCtrl::ChangeValue(long value)
{
    ShowText(TextInRange(value));
}

bool CNSpinCtrl::IsValid(const wxString& text) const
{
    // With the range 0 to 100, "1000" may be typed but "10000" may not.
    if (text.length() > GetWidestText().length() + 1) return false;
    const bool negative = m_lMin < 0 && text.StartsWith("-");
    return text.find_first_not_of("0123456789", negative ? 1 : 0) == wxString::npos;
}

bool CNSpinCtrl::IsAcceptable(const wxString& text) const
{
    // Marks are dropped before the test, so "1.5" is judged as "15" and the mark does not count
    // towards the length.
    wxString digits = text;
    for (const char mark : std::string(kMarks))
        digits.Replace(mark, "");
    return IsValid(digits);
}

void CNSpinCtrl::IncreaseValue(bool up)
{
    const long step = std::max(1, m_nStep);
    // From outside the range the first press only goes to the nearer bound: 150 becomes 100, not
    // 99.
    const wxString next = TextInRange(IsInRange() ? GetValue() + (up ? step : -step) : GetValue());
    if (next != GetText()) ReportText(next);
}

void CNSpinCtrl::OnLeft()
{
    // An empty field takes the minimum, since its value 0 might lie inside a range such as -10 to
    // 10.
    if (!IsInRange()) SetValue(IsEmpty() ? m_lMin : GetValue());
}
