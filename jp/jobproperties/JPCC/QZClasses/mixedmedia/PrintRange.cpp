#include "PrintRange.h"

#include "QZMMRange.h"

#include <wx/regex.h>

String WithoutBlanks(const String& range)
{
    wxString text = range;
    wxRegEx(L" *([-,]) *").ReplaceAll(&text, L"\\1");
    return text.Trim(true).Trim(false);
}

bool IsValidPrintRange(const String& text)
{
    return !text.empty() && QZMMRange().CheckRangeList(WithoutBlanks(text), {}, {}) == ERR_RANGE_NONE;
}
