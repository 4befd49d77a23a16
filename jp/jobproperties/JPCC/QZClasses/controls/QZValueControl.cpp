/*
 * Turns number settings from whole steps into decimal text in the control's unit and back, and
 * checks, compares and rescales them. With a unit, a stored number counts points times ten to the
 * precision; ConvertFromUI writes such a number as text and ConvertToUI reads it back. Bounds,
 * settings and job values share one scale, so a change of precision or unit goes through
 * ChangeNumbers, which moves them together. The note control only cuts its text.
 */
#include "QZValueControl.h"

#include "jp/core/StrFmt.h"
#include "jp/jobproperties/JPCC/QZClasses/records/CUnitConvert.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr int kMaxPrecision = 6;
constexpr wchar_t kModelUnit[] = L"Point";

// Only the start counts: "-.5" and "12 mm" pass, "mm 12" and a lone sign do not.
bool BeginsWithNumber(const String& text)
{
    const std::wstring& characters = text.ToStdWstring();
    size_t i = characters.find_first_not_of(L" \t");
    if (i == std::wstring::npos) return false;
    if (characters[i] == L'+' || characters[i] == L'-') ++i;
    if (i < characters.size() && (characters[i] == L'.' || characters[i] == L',')) ++i;
    return i < characters.size() && characters[i] >= L'0' && characters[i] <= L'9';
}

/// Absent or mixed values take no part in conversions.
bool IsNoValue(const String& value)
{
    return value.empty() || IsUnknownSetting(value);
}

// A failed reading is not reported, so callers test BeginsWithNumber first.
double ToNumber(const String& text)
{
    double number = 0;
    StrFmt::GetNumber(text, number);
    return number;
}
}  // namespace

bool QZValueControl::IsSameSetting(const String& a, const String& b) const
{
    if (a == b) return true;
    return BeginsWithNumber(a) && BeginsWithNumber(b) && ToNumber(a) == ToNumber(b);
}

// Without a unit ConvertFromUI fails at once, and the trimmed text stays as it is.
String QZValueControl::SetValidSetting(const String& value) const
{
    if (IsNoValue(value)) return value;
    String valid = value;
    valid.Trim(true).Trim(false);
    // A job has fewer decimals, and a length here is the one that is read again after saving.
    if (m_jobPrecision >= 0 && ConvertFromUI(valid) == kOk) ConvertToUI(valid);
    return valid;
}

int QZValueControl::IsValidValue(const String& value) const
{
    long number = 0;
    if (!value.ToLong(&number)) return kFailed;
    // Bounds of 0 and 0 mean that there is no limit.
    const bool unbounded = m_minimum == 0 && m_maximum == 0;
    return unbounded || (number >= m_minimum && number <= m_maximum) ? kOk : kFailed;
}

int QZValueControl::ConvertToUI(String& value) const
{
    if (m_unit.empty()) return kFailed;
    if (IsNoValue(value)) return kOk;
    if (!BeginsWithNumber(value)) return kFailed;
    // With precision 2 and inches, "8.5" gives 850 steps, which are 61200 hundredths of a point.
    const long steps =
        CUnitConvert::AdjustValue(ToNumber(value) * std::pow(10, m_precision), CUnitConvert::kRounding);
    value = StrFmt::GetTxt(CUnitConvert::ConvertUnits(steps, m_unit, kModelUnit));
    return kOk;
}

int QZValueControl::ConvertFromUI(String& value) const
{
    if (m_unit.empty()) return kFailed;
    if (IsNoValue(value)) return kOk;
    long steps = 0;
    if (!value.ToLong(&steps)) return kFailed;
    steps = CUnitConvert::ConvertUnits(steps, kModelUnit, m_unit);

    // Placing the point among the digits avoids floating point: at precision 2, 5 steps are padded
    // to "005" and become "0.05".
    std::string digits = std::to_string(std::labs(steps));
    if (digits.size() <= static_cast<size_t>(m_precision))
        digits.insert(0, m_precision + 1 - digits.size(), '0');
    const size_t point = digits.size() - m_precision;
    // Surplus decimals are cut, not rounded: 1239 at precision 2 with one job decimal gives
    // "12.3".
    const int places = m_jobPrecision < 0 ? m_precision : std::min(m_precision, m_jobPrecision);
    std::string text = digits.substr(0, point);
    if (places > 0) text += '.' + digits.substr(point, places);
    // At precision 2 with one job decimal, -5 is cut to "0.0", which must not get a sign.
    if (steps < 0 && text.find_first_not_of("0.") != std::string::npos) text.insert(0, 1, '-');
    value = text;
    return kOk;
}

void QZValueControl::SetRange(long minimum, long maximum)
{
    m_minimum = minimum;
    m_maximum = maximum;
    m_floatMinimum = static_cast<float>(minimum);
    m_floatMaximum = static_cast<float>(maximum);
}

void QZValueControl::SetRangeOfJobs(long minimum, long maximum)
{
    // Only the first call saves the bounds, or a second job range would take the place of the
    // described one.
    if (!m_describedRange) m_describedRange = {m_minimum, m_maximum};
    SetRange(minimum, maximum);
}

void QZValueControl::Reset()
{
    QZSettingControl::Reset();
    if (m_describedRange) SetRange(m_describedRange->first, m_describedRange->second);
    m_describedRange.reset();
}

template <typename Change>
void QZValueControl::ChangeNumbers(Change change)
{
    SetRange(change(m_minimum), change(m_maximum));
    const auto changeText = [&](String& value) {
        long number = 0;
        if (value.ToLong(&number)) value = StrFmt::GetTxt(change(number));
    };
    changeText(m_setting);
    changeText(m_defaultSetting);
    m_jobSettings.ChangeAll(changeText);
    m_jobDefaultSettings.ChangeAll(changeText);
}

void QZValueControl::SetPrecision(int places)
{
    places = std::clamp(places, 0, kMaxPrecision);
    if (places == m_precision) return;
    // From precision 2 to 0 the factor is 0.01: 849 becomes 8, and going back gives 800.
    const double factor = std::pow(10, places - m_precision);
    ChangeNumbers(
        [=](long number) { return CUnitConvert::AdjustValue(number * factor, CUnitConvert::kRounding); });
    m_precision = places;
}

void QZValueControl::ConvertUnits(const String& from, const String& to)
{
    ChangeNumbers([&](long number) { return CUnitConvert::ConvertUnits(number, from, to); });
    // The text conversions take stored numbers as points, so they fit only when `to` is "Point".
    m_unit = from;
}

String QZNoteControl::SetValidSetting(const String& value) const
{
    if (IsUnknownSetting(value)) return value;
    // A negative length would turn into a huge count and cut nothing.
    return value.substr(0, std::max(m_maxLength, 0));
}
