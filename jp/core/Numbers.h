// Whole numbers in texts. Those with a decimal point are a matter of the locale, and so of StrFmt.
#pragma once

#include <algorithm>
#include <climits>
#include <cwchar>

#include <wx/string.h>

/// "0" to "9" only, in any locale.
inline bool IsDigit(wchar_t c)
{
    return c >= L'0' && c <= L'9';
}

/// The decimal number that the text begins with: 12 for "12 mm", 0 when there is none.
inline long LeadingNumber(const wxString& text)
{
    return std::wcstol(text.wc_str(), nullptr, 10);
}

/// The same; a number that is too large becomes the largest, not one of the other sign.
inline int LeadingInt(const wxString& text)
{
    return static_cast<int>(std::clamp<long>(LeadingNumber(text), INT_MIN, INT_MAX));
}

/// 0 unless the whole text is a number.
inline int WholeInt(const wxString& text)
{
    int number = 0;
    return text.ToInt(&number) ? number : 0;
}
