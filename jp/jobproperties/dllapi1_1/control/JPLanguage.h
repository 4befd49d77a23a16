// The language of the library's windows: its table of texts, and the toolkit's locale with its catalogs.
// The locale is that of the whole process, so it is held only while a server is open.
#pragma once

#include "jp/core/String.h"

#include <memory>
#include <optional>

#include <wx/language.h>

class wxLocale;
enum eLanguage : int;

class JPLanguage
{
public:
    JPLanguage();
    ~JPLanguage();

    /// A code that is none gives English.
    void Init(eLanguage code);
    /// Gives the host its own locale back.
    void Release();

    wxLanguage Get() const;
    /// "de", "pt_BR"; "en" for all kinds of English.
    String GetShortName() const { return wxLanguageToLanguageShortName(Get()); }
    static String wxLanguageToLanguageShortName(wxLanguage language);

private:
    std::optional<eLanguage> m_code;
    std::unique_ptr<wxLocale> m_locale;
};
