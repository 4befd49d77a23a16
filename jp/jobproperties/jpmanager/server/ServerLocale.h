// What follows from the locale of a server: the language of the texts and the encoding of its descriptions.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/QZTypes.h"

#include <memory>

#include <wx/strconv.h>

enum eLanguage : int {
    LANGUAGE_ENGLISH = 0,
    LANGUAGE_BRITISH = 1,
    LANGUAGE_FRENCH = 2,
    LANGUAGE_ITALIAN = 3,
    LANGUAGE_GERMAN = 4,
    LANGUAGE_SPANISH = 5,
    LANGUAGE_PORTUGUESE = 6,
    LANGUAGE_DUTCH = 7,
    LANGUAGE_JAPANESE = 8,
    LANGUAGE_CHINESE_SIMPLIFIED = 9,
    LANGUAGE_CHINESE_TRADITIONAL = 10,
    LANGUAGE_SWEDISH = 11,
    LANGUAGE_NORWEGIAN = 12,
    LANGUAGE_FINNISH = 13,
    LANGUAGE_DANISH = 14,
    LANGUAGE_RUSSIAN = 15,
    LANGUAGE_TURKISH = 16,
    LANGUAGE_POLISH = 17,
    LANGUAGE_KOREAN = 18,
    LANGUAGE_CZECH = 19,
};

/// English for a name that servers do not use, such as "de_DE".
eLanguage GetLanguageFromLocale(const wxString& locale);
CTRL_SCOPE GetControllerScopeFromSDMScope(const wxString& name);
/// Never null.
std::unique_ptr<wxMBConv> GetCSConvFromLocaleAndScope(const wxString& locale, CTRL_SCOPE scope);
