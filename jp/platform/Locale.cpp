/*
 * Answers questions of date format and character class from the C library, GLib and the toolkit.
 */
#include "Locale.h"

#include <ctime>
#include <glib.h>

#include <wx/datetime.h>

namespace
{
bool IsNumber(GUnicodeType type)
{
    return type == G_UNICODE_DECIMAL_NUMBER || type == G_UNICODE_LETTER_NUMBER ||
           type == G_UNICODE_OTHER_NUMBER;
}
}  // namespace

int platform::FirstWeekday()
{
    wxDateTime::WeekDay day = wxDateTime::Sun;
    wxDateTime::GetFirstWeekDay(&day);
    // The toolkit counts from Sunday as 0, so Monday, 1, becomes 2.
    return day + 1;
}

wxString platform::FormatTime(std::int64_t seconds, TimeStyle date, TimeStyle time)
{
    // Both tables are indexed by TimeStyle and must follow its order. Short for both gives "%x
    // %H:%M"; the space is added only when both parts are wanted.
    constexpr const char* kDates[] = {"", "%x", "%-d %b %Y", "%-d %B %Y", "%A %-d %B %Y"};
    constexpr const char* kTimes[] = {"", "%H:%M", "%X", "%X %Z", "%X %Z"};
    std::string format = kDates[static_cast<int>(date)];
    if (date != TimeStyle::None && time != TimeStyle::None) format += ' ';
    format += kTimes[static_cast<int>(time)];
    const std::time_t moment = seconds;
    std::tm local{};
    char text[256];
    // strftime returns 0 for a text that doesn't fit and for an empty format, so None for both
    // gives an empty text.
    if (!localtime_r(&moment, &local) || !std::strftime(text, sizeof text, format.c_str(), &local)) return {};
    return wxString(text, NarrowConv());
}

bool platform::IsLetter(wxUniChar c)
{
    return g_unichar_isalpha(c.GetValue()) || g_unichar_ismark(c.GetValue());
}

bool platform::IsDigit(wxUniChar c)
{
    return g_unichar_type(c.GetValue()) == G_UNICODE_DECIMAL_NUMBER;
}

// The Roman numeral Ⅳ is a letter number: it passes here, though IsLetter and IsDigit both refuse
// it.
bool platform::IsLetterOrDigit(wxUniChar c)
{
    return IsLetter(c) || IsNumber(g_unichar_type(c.GetValue()));
}

const wxMBConv& platform::NarrowConv()
{
    return wxConvWhateverWorks;
}
