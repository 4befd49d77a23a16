/*
 * Formats raw numbers for display: seconds as dates, bytes as sizes, and points as lengths in the
 * chosen unit. Unit names and the words for recent days come from UILanguageManager, so the texts
 * follow its language. FormatDovrikDate builds on getDateTime, and FormatCustomPageSize on
 * ConvertPoints.
 */
#include "ValueTexts.h"

#include "DateNames.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/UILanguageManager.h"

#include <algorithm>

#include <wx/datetime.h>
#include <wx/tokenzr.h>

using platform::TimeStyle;

namespace
{
constexpr double kKilobyte = 1024;
constexpr double kMegabyte = 1024 * kKilobyte;
constexpr double kGigabyte = 1024 * kMegabyte;
constexpr double kPointsPerInch = 72;
constexpr double kMillimetersPerInch = 25.4;
/// Makes a value that lies exactly between two hundredths round up.
constexpr double kNudge = 0.00005;

wxString SizeText(double value, const wxString& unit)
{
    return wxString::Format("%.1f ", value) + unit;
}

wxString LengthText(double value, const wxString& unit)
{
    return wxString::Format("%.02f", value) + unit;
}
}  // namespace

wxString getDateTime(unsigned long seconds, TimeStyle date, TimeStyle time)
{
    // Only the short date is written by GetDateText; the other styles are left to the platform.
    if (date != TimeStyle::Short) return platform::FormatTime(seconds, date, time);
    const wxString day = GetDateText(static_cast<time_t>(seconds));
    return time == TimeStyle::None ? day : day + " " + platform::FormatTime(seconds, TimeStyle::None, time);
}

wxString FormatDovrikDate(const wxString& seconds, long offset)
{
    if (seconds.empty()) return {};
    // The number is limited to 32 bits without sign before the offset, in seconds, is added.
    const time_t moment = std::clamp<long long>(LeadingNumber(seconds), 0, UINT32_MAX) + offset;
    const wxDateTime day = wxDateTime(moment).GetDateOnly();
    const wxString clock = getDateTime(moment, TimeStyle::None, TimeStyle::Medium);
    if (day == wxDateTime::Today()) return UILanguageManager::Localize("Today") + " " + clock;
    // Steps back one calendar day, not 24 hours, so it also holds when the clocks change.
    if (day == wxDateTime::Today() - wxDateSpan::Day())
        return UILanguageManager::Localize("Yesterday") + " " + clock;
    return getDateTime(moment, TimeStyle::Short, TimeStyle::Medium);
}

wxString FormatSize(double bytes)
{
    if (bytes >= kGigabyte) return SizeText(bytes / kGigabyte, UILanguageManager::Localize("GB"));
    if (bytes >= kMegabyte) return FormatMBSize(bytes);
    return SizeText(bytes / kKilobyte, UILanguageManager::Localize("KB"));
}

wxString FormatMBSize(double bytes)
{
    // Keeps a small file from reading as "0.0 MB": 10000 bytes give "0.1 MB", and only 0 gives
    // zero.
    return SizeText(bytes == 0 ? 0 : std::max(0.1, bytes / kMegabyte), UILanguageManager::Localize("MB"));
}

wxString ConvertPoints(const wxString& points, UNITS unit)
{
    double value = 0;
    StrFmt::GetNumber(points, value);
    // 585 points are 8.125 inches, which the nudge turns into "8.13in". Points are shown without
    // conversion or nudge.
    const double inches = value / kPointsPerInch;
    switch (unit) {
        case UNITS_POINTS:
            return LengthText(value, UILanguageManager::Localize("pt"));
        case UNITS_INCHES:
            return LengthText(inches + kNudge, UILanguageManager::Localize("in"));
        case UNITS_MILLIMETERS:
            return LengthText(inches * kMillimetersPerInch + kNudge, UILanguageManager::Localize("mm"));
        default:
            return LengthText(value, {});
    }
}

wxString FormatCustomPageSize(const wxString& size, UNITS unit)
{
    wxArrayString numbers = wxStringTokenize(size, " ", wxTOKEN_STRTOK);
    // Always leaves two entries: a missing number becomes an empty text and counts as 0, and
    // further ones are dropped. "612" in inches gives "8.50in x 0.00in".
    numbers.resize(2);
    return ConvertPoints(numbers[0], unit) + " x " + ConvertPoints(numbers[1], unit);
}
