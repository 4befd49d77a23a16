// Dates and page sizes as the user reads them.
#pragma once

#include "jp/platform/Locale.h"

enum UNITS { UNITS_POINTS, UNITS_INCHES, UNITS_MILLIMETERS, UNITS_NONE };

/// Seconds since 1970, as the locale writes them; a short date in the language of the window.
wxString getDateTime(unsigned long seconds, platform::TimeStyle date, platform::TimeStyle time);
/// A server's time, with "Today" or "Yesterday" in place of those dates. Empty for an empty text.
wxString FormatDovrikDate(const wxString& seconds, long offset);

/// "1.5 MB", in KB, MB or GB.
wxString FormatSize(double bytes);
/// Always in MB; what is not empty has at least 0.1.
wxString FormatMBSize(double bytes);

/// "72" in inches is "1.00in". What is no number counts as 0.
wxString ConvertPoints(const wxString& points, UNITS unit);
/// "612 792" in inches is "8.50in x 11.00in".
wxString FormatCustomPageSize(const wxString& size, UNITS unit);
