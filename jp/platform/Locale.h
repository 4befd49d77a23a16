// Locale services that the toolkit lacks: the week's first day, short dates, characters by Unicode category.
#pragma once

#include <cstdint>

#include <wx/strconv.h>
#include <wx/string.h>

namespace platform
{
/// 1 for Sunday to 7 for Saturday.
int FirstWeekday();

/// How long a date or a time is written: "02/29/00" to "Tuesday 29 February 2000", "14:05" to "14:05:09 CET".
enum class TimeStyle { None, Short, Medium, Long, Full };
/// Seconds since 1970 in local time and the C library's current locale.
wxString FormatTime(std::int64_t seconds, TimeStyle date, TimeStyle time);

// Whole code points: letters include marks; only decimal digits are digits; other numbers (Roman ones, say)
// are neither, but count for the last test.
bool IsLetter(wxUniChar c);
bool IsDigit(wxUniChar c);
bool IsLetterOrDigit(wxUniChar c);

/// For narrow texts of hosts and servers: the current locale first, then UTF-8. The toolkit's local converter
/// alone garbles UTF-8 in the plain "C" locale, in which services run.
const wxMBConv& NarrowConv();
}  // namespace platform
