// Dates in the language of the window, also where the process has no such locale. Main thread only.
#pragma once

#include <wx/datetime.h>

/// The short date, in the customary order.
wxString GetDateText(const wxDateTime& date);
wxString GetShortDayName(wxDateTime::WeekDay day);
wxString GetMonthName(wxDateTime::Month month);
