/*
 * Gives dates and names of days and months in the window's language. Each function first asks
 * whether the process locale has that language; if so the date library formats the text, otherwise
 * a fixed pattern or a translated table entry is used.
 */
#include "DateNames.h"

#include "UIResourceManager.h"
#include "jp/core/UILanguageManager.h"

#include <clocale>

namespace
{
// Indexed by wxDateTime::WeekDay, which starts with Sunday at 0, so the order must stay.
constexpr const wchar_t* kDays[] = {
    Localizable(L"Sun"), Localizable(L"Mon"), Localizable(L"Tue"), Localizable(L"Wed"),
    Localizable(L"Thu"), Localizable(L"Fri"), Localizable(L"Sat"),
};
// Indexed by wxDateTime::Month, with January at 0.
constexpr const wchar_t* kMonths[] = {
    Localizable(L"January"),   Localizable(L"February"), Localizable(L"March"),    Localizable(L"April"),
    Localizable(L"May"),       Localizable(L"June"),     Localizable(L"July"),     Localizable(L"August"),
    Localizable(L"September"), Localizable(L"October"),  Localizable(L"November"), Localizable(L"December"),
};

/// Then that locale knows best, the country's customs too.
bool HasLocaleOfWindow()
{
    // A null locale only queries. "de_DE.UTF-8" is compared as "de", while "C" matches no language
    // code and leads to the fallback.
    return wxString(std::setlocale(LC_TIME, nullptr)).BeforeFirst('_') ==
           UIResourceManager::GetLanguageCode();
}
}  // namespace

wxString GetDateText(const wxDateTime& date)
{
    if (HasLocaleOfWindow()) return date.FormatDate();
    const wxString language = UIResourceManager::GetLanguageCode();
    if (language == "de") return date.Format("%d.%m.%Y");
    if (language == "ja") return date.Format("%Y/%m/%d");
    return date.Format("%m/%d/%y");
}

wxString GetShortDayName(wxDateTime::WeekDay day)
{
    return HasLocaleOfWindow() ? wxDateTime::GetWeekDayName(day, wxDateTime::Name_Abbr)
                               : UILanguageManager::Localize(kDays[day]);
}

wxString GetMonthName(wxDateTime::Month month)
{
    return HasLocaleOfWindow() ? wxDateTime::GetMonthName(month)
                               : UILanguageManager::Localize(kMonths[month]);
}
