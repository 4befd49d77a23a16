/*
 * Turns moments into the date and time texts that the user reads. GetAmPmStrings decides the
 * clock: with a pair of words it has 12 hours, without one 24. GetStandardTime joins the parts
 * that GetTimeStrings fills in, and ConvertDateTimeToLocalFormat parses a text of seconds and puts
 * date and time behind each other.
 */
#include "DateNames.h"
#include "UIResourceManager.h"
#include "UIText.h"

std::optional<std::pair<wxString, wxString>> UIText::GetAmPmStrings()
{
    // Czech has words for the halves of the day, but does not use them with the clock.
    if (UIResourceManager::GetLanguageCode() == "cs") return {};
    wxString am, pm;
    wxDateTime::GetAmPmStrings(&am, &pm);
    if (am.empty() || pm.empty()) return {};
    return std::pair(am, pm);
}

void UIText::GetTimeStrings(const wxDateTime& time, wxString& ampm, wxString& hour, wxString& minute,
                            wxString& second)
{
    int hours = time.GetHour();
    if (const auto halves = GetAmPmStrings()) {
        ampm = hours < 12 ? halves->first : halves->second;
        if (hours > 12) hours -= 12;
    }
    hour.Printf("%d", hours);
    minute.Printf("%02d", time.GetMinute());
    second.Printf("%02d", time.GetSecond());
}

wxString UIText::GetStandardTime(const wxDateTime& time)
{
    wxString ampm, hour, minute, second;
    GetTimeStrings(time, ampm, hour, minute, second);
    return hour + ":" + minute + ":" + second + " " + ampm;
}

wxString UIText::GetStandardDate(const wxDateTime& date)
{
    return GetDateText(date) + " " + GetShortDayName(date.GetWeekDay());
}

wxString UIText::ConvertDateTimeToLocalFormat(const wxString& seconds)
{
    constexpr long long kEndOfYear9999 = 253402214400;
    long long number = 0;
    // Only the leading digits count: "1700000000.5" is read as 1700000000, while "-5" or an empty
    // text leaves nothing to parse and gives an empty result.
    if (!seconds.Left(seconds.find_first_not_of("0123456789")).ToLongLong(&number) || number > kEndOfYear9999)
        return {};
    const wxDateTime moment(static_cast<time_t>(number));
    return GetStandardDate(moment) + " " + GetStandardTime(moment);
}
