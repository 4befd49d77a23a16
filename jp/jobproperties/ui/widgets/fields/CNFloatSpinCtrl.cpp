/*
 * Keeps a fixed-point number behind a text that may show fewer decimals. A number that is set goes
 * through IntoRange and Remember, which store the exact value beside its text; GetValue returns
 * that value while the text still matches and parses the text otherwise. Typing is checked for its
 * form alone, and the range when the field is left or Tab is pressed. A new range, format or
 * precision only redoes the field's width and the range text.
 */
#include "CNFloatSpinCtrl.h"

#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"

#include <algorithm>
#include <cmath>

#include <wx/spinbutt.h>
#include <wx/stattext.h>

namespace
{
// Ten to the ninth still fits a 32-bit int, the next power does not; precision and shown decimals
// are both clamped to this.
constexpr int kMostDecimals = 9;
/// Far beyond any range, and far from overflowing.
constexpr double kHugeValue = 1e15;

int PowerOfTen(int exponent)
{
    int power = 1;
    // A negative exponent gives 1, which GetNextValue gets when the format shows more decimals
    // than the precision has.
    while (exponent-- > 0)
        power *= 10;
    return power;
}

long RoundDown(long value, long multiple)
{
    // The remainder of a negative number is negative in C++, so it is shifted to be positive: -7
    // with 5 gives -2, then 3, and the result is -10.
    return value - (value % multiple + multiple) % multiple;
}

bool IsDigits(const wxString& text)
{
    // Empty text passes too, so "1." and ".5" can stand while they are being typed.
    return text.find_first_not_of("0123456789") == wxString::npos;
}

/// A point or a comma is the decimal mark, whichever the locale has.
wxString InLocale(wxString number)
{
    number.Replace(",", ".");
    return StrFmt::ConvertEngDecToLocaleDec(number);
}
}  // namespace

CNFloatSpinCtrl::CNFloatSpinCtrl(wxWindow* parent, int id, long min, long max, const wxString& format,
                                 const wxPoint& pos, const wxSize& size, int style)
    : CNNumberField(parent, id, pos, size),
      m_pRangeCtrl(UIText::CreateStaticUI(parent, {})),
      m_strFormat(format),
      m_bWrap(style & wxSP_WRAP)
{
    // Comes last, since it ends in SetRangeUI, which uses the label and the format.
    SetRange(min, max);
}

void CNFloatSpinCtrl::SetPrecision(int decimals)
{
    m_nPrecision = std::clamp(decimals, 0, kMostDecimals);
    // Forgetting the text makes GetValue parse it with the new divisor: a shown "1.25" goes from
    // 125 to 1250 at the precision 3.
    m_strValueText.clear();
    SetRangeUI();
}

void CNFloatSpinCtrl::SetFormat(const wxString& format)
{
    m_strFormat = format;
    SetRangeUI();
}

void CNFloatSpinCtrl::SetRange(long min, long max)
{
    m_lMin = min;
    // A maximum below the minimum becomes the minimum, as std::clamp needs ordered bounds.
    m_lMax = std::max(min, max);
    SetRangeUI();
}

void CNFloatSpinCtrl::GetRange(long& min, long& max) const
{
    min = m_lMin;
    max = m_lMax;
}

int CNFloatSpinCtrl::GetDivisor() const
{
    return PowerOfTen(m_nPrecision);
}

int CNFloatSpinCtrl::GetDisplayPrecision() const
{
    return std::clamp(LeadingInt(m_strFormat.AfterFirst('.')), 0, kMostDecimals);
}

wxString CNFloatSpinCtrl::GetDisplayValue(long value) const
{
    // Without a point in the format the decimals are cut, not rounded: 199 at the precision 2
    // shows as "1".
    if (!m_strFormat.Contains(".")) return wxString::Format("%ld", value / GetDivisor());
    return wxString::Format("%.*f", GetDisplayPrecision(), static_cast<double>(value) / GetDivisor());
}

long CNFloatSpinCtrl::GetSettingValue(const wxString& text) const
{
    double number = 0;
    StrFmt::GetNumber(InLocale(text), number);
    // Rounding also mends products such as 1.15 * 100, which comes out just below 115.
    return std::lround(std::clamp(number * GetDivisor(), -kHugeValue, kHugeValue));
}

bool CNFloatSpinCtrl::IsWrongFormat(const wxString& text) const
{
    // The sign is taken off only when the range has negative numbers; otherwise it stays and fails
    // the digit test.
    const wxString number = InLocale(m_lMin < 0 && text.StartsWith("-") ? text.Mid(1) : text);
    const wxUniChar point = StrFmt::GetDecimalPoint()[0];
    wxString decimals;
    // A second decimal mark ends up in the decimals and is refused there.
    if (!IsDigits(number.BeforeFirst(point, &decimals))) return true;
    if (number.find(point) == wxString::npos) return false;
    return !m_strFormat.Contains(".") || !IsDigits(decimals) ||
           static_cast<int>(decimals.length()) > GetDisplayPrecision();
}

long CNFloatSpinCtrl::GetValue() const
{
    // At the precision 3 with two decimals shown, 1234 reads "1.23" but is still returned as 1234.
    // The test for empty matters because the remembered text is empty after SetPrecision and would
    // match an empty field.
    return !IsEmpty() && GetText() == m_strValueText ? m_lValue : GetSettingValue(GetText());
}

bool CNFloatSpinCtrl::IsInRange() const
{
    // A bound can be typed as it is shown, which may be rounded.
    const auto shown = [this](long bound) { return GetSettingValue(GetDisplayValue(bound)); };
    // With the precision 3 and two decimals, a maximum of 1236 shows as "1.24", so 1240 passes as
    // well.
    return GetValue() >= std::min(m_lMin, shown(m_lMin)) && GetValue() <= std::max(m_lMax, shown(m_lMax));
}

long CNFloatSpinCtrl::IntoRange(long value) const
{
    if (value > m_lMax) return m_bWrap ? m_lMin : m_lMax;
    if (value < m_lMin) return m_bWrap ? m_lMax : m_lMin;
    return value;
}

wxString CNFloatSpinCtrl::Remember(long value)
{
    m_lValue = value;
    // GetValue compares with this very text, so the caller must show it unchanged.
    return m_strValueText = GetDisplayValue(value);
}

void CNFloatSpinCtrl::SetValue(long value)
{
    ReportText(Remember(IntoRange(value)));
}

void CNFloatSpinCtrl::ChangeValue(long value)
{
    // "1." must not turn into "1.00" under the hands of the user who is typing 1.5.
    if (IsBeingEdited() && value == GetValue()) return;
    ShowText(Remember(IntoRange(value)));
}

void CNFloatSpinCtrl::SetValue(const wxString& text)
{
    if (IsWrongFormat(text)) return;
    // The caller's text counts as it reads, even if it equals the one remembered for a more exact
    // value.
    m_strValueText.clear();
    ShowText(text);
}

long CNFloatSpinCtrl::GetNextValue(bool up) const
{
    // One step of the last decimal shown: 10 at the precision 2 with one decimal.
    const long unit = PowerOfTen(m_nPrecision - GetDisplayPrecision());
    const long snap = std::max(1, m_nSnapStep);
    // Negating twice turns rounding down into rounding up. With the unit 1 and the snap step 5, 12
    // goes up to 13 and then 15, or down to 11 and then 10.
    return up ? -RoundDown(-(GetValue() + unit), snap) : RoundDown(GetValue() - unit, snap);
}

void CNFloatSpinCtrl::IncreaseValue(bool up)
{
    const long next = IntoRange(GetNextValue(up));
    // At a bound without wrapping nothing changes and no event is sent. An empty field reads as 0,
    // so it is filled even when the next value is 0.
    if (next != GetValue() || IsEmpty()) SetValue(next);
}

bool CNFloatSpinCtrl::CheckRange()
{
    // The open message can take the focus and lead back here through OnLeft; the flag stops a
    // second one.
    if (m_bDialogOn) return false;
    const bool inRange = IsInRange();
    // Clamped here, so that SetValue finds it in range and does not wrap it to the far bound.
    const long value = std::clamp(GetValue(), m_lMin, m_lMax);
    if (!inRange) {
        m_bDialogOn = true;
        UIText::DisplayNumericErrorMessage(this, {}, GetDisplayValue(m_lMin), GetDisplayValue(m_lMax));
        m_bDialogOn = false;
    }
    // Also tidies a good number, "1." into "1.00", and fills an empty field; a text that already
    // looks right causes no event.
    if (!inRange || GetText() != GetDisplayValue(value)) SetValue(value);
    return inRange;
}

void CNFloatSpinCtrl::OnLeft()
{
    CheckRange();
}

void CNFloatSpinCtrl::SetRangeFormat(const wxString& format)
{
    m_strRangeFormat = format;
    SetRangeUI();
}

void CNFloatSpinCtrl::SetExtraHints(const wxString& hints)
{
    m_strExtraHints = hints;
    SetRangeUI();
}

void CNFloatSpinCtrl::SetRangeControl(const wxString& text)
{
    if (text == m_pRangeCtrl->GetLabelText()) return;
    m_pRangeCtrl->SetLabelText(text);
    LayoutAncestors(m_pRangeCtrl);
}

wxString CNFloatSpinCtrl::GetRangeText() const
{
    if (m_lMin == m_lMax) return {};  // nothing to choose from
    // Not through printf: the format holds a unit's name, which may be "%".
    wxString text = m_strRangeFormat.Contains("%s") ? m_strRangeFormat : wxString(kDenseRangeFormat);
    // Each call replaces the first "%s" left, so the order matters: "(%s - %s)" becomes "(0.00 -
    // %s)", then "(0.00 - 100.00)".
    text.Replace("%s", GetDisplayValue(m_lMin), false);
    text.Replace("%s", GetDisplayValue(m_lMax), false);
    text.Replace("%%", "%");
    return text;
}

void CNFloatSpinCtrl::SetRangeUI()
{
    const wxString low = GetDisplayValue(m_lMin), high = GetDisplayValue(m_lMax);
    // The extra digit leaves room for typing one character more than the longer bound.
    FitToText((low.length() > high.length() ? low : high) + "9");

    const wxString range = m_strExtraHints + GetRangeText();
    const bool inLabel = m_strRangeFormat.Contains("%s");
    SetRangeControl(inLabel ? range : m_strRangeFormat);
    if (inLabel)
        UnsetToolTip();
    else
        SetToolTip(range);
}
