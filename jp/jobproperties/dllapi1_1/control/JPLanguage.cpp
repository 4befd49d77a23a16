/*
 * Turns the host's language code into a toolkit language and a short name, and loads the texts for
 * it. Init stores the code first, because Get and GetShortName derive everything from it, then
 * sets up the locale, the table of texts and the catalogs. Release undoes all of this, and Init
 * calls it before each change of language.
 */
#include "JPLanguage.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/jpmanager/server/ServerLocale.h"
#include "jp/platform/LibraryFile.h"

#include <wx/app.h>
#include <wx/intl.h>
#include <wx/log.h>

namespace
{
struct Language {
    eLanguage code;
    wxLanguage toolkit;
    const wchar_t* shortName;
};

// Searched by code in Find and by toolkit language in wxLanguageToLanguageShortName, so both
// columns must stay free of duplicates; short names may repeat, as "en" does.
constexpr Language kLanguages[] = {
    {LANGUAGE_ENGLISH, wxLANGUAGE_ENGLISH_US, L"en"},
    {LANGUAGE_BRITISH, wxLANGUAGE_ENGLISH_UK, L"en"},
    {LANGUAGE_FRENCH, wxLANGUAGE_FRENCH, L"fr"},
    {LANGUAGE_ITALIAN, wxLANGUAGE_ITALIAN, L"it"},
    {LANGUAGE_GERMAN, wxLANGUAGE_GERMAN, L"de"},
    {LANGUAGE_SPANISH, wxLANGUAGE_SPANISH, L"es"},
    {LANGUAGE_PORTUGUESE, wxLANGUAGE_PORTUGUESE_BRAZILIAN, L"pt_BR"},
    {LANGUAGE_DUTCH, wxLANGUAGE_DUTCH, L"nl"},
    {LANGUAGE_JAPANESE, wxLANGUAGE_JAPANESE, L"ja"},
    {LANGUAGE_CHINESE_SIMPLIFIED, wxLANGUAGE_CHINESE_SIMPLIFIED, L"zh_CN"},
    {LANGUAGE_CHINESE_TRADITIONAL, wxLANGUAGE_CHINESE_TRADITIONAL, L"zh_TW"},
    {LANGUAGE_SWEDISH, wxLANGUAGE_SWEDISH, L"sv"},
    {LANGUAGE_NORWEGIAN, wxLANGUAGE_NORWEGIAN_BOKMAL, L"nb"},
    {LANGUAGE_FINNISH, wxLANGUAGE_FINNISH, L"fi"},
    {LANGUAGE_DANISH, wxLANGUAGE_DANISH, L"da"},
    {LANGUAGE_RUSSIAN, wxLANGUAGE_RUSSIAN, L"ru"},
    {LANGUAGE_TURKISH, wxLANGUAGE_TURKISH, L"tr"},
    {LANGUAGE_POLISH, wxLANGUAGE_POLISH, L"pl"},
    {LANGUAGE_KOREAN, wxLANGUAGE_KOREAN, L"ko_KR"},
    {LANGUAGE_CZECH, wxLANGUAGE_CZECH, L"cs_CZ"},
};

/// Languages that read the texts of another.
constexpr std::pair<wxLanguage, const wchar_t*> kRelatives[] = {
    {wxLANGUAGE_CHINESE, L"zh_CN"},        {wxLANGUAGE_CHINESE_HONGKONG, L"zh_TW"},
    {wxLANGUAGE_CHINESE_MACAU, L"zh_TW"},  {wxLANGUAGE_SWEDISH_FINLAND, L"fi"},
    {wxLANGUAGE_NORWEGIAN_NYNORSK, L"nb"}, {wxLANGUAGE_PORTUGUESE, L"pt_BR"},
};

Language Find(std::optional<eLanguage> code)
{
    // An empty optional equals no code, so an unset language ends at the plain English below, just
    // as an unknown code does.
    for (const Language& language : kLanguages)
        if (language.code == code) return language;
    return {LANGUAGE_ENGLISH, wxLANGUAGE_ENGLISH, L"en"};
}
}  // namespace

JPLanguage::JPLanguage() = default;
JPLanguage::~JPLanguage() = default;

void JPLanguage::Init(eLanguage code)
{
    // An unset m_code never equals a code, so the first Init and one after Release go on.
    if (m_code == code) return;
    // A wxLocale puts back the one before it when it is destroyed, so the former has to go before
    // the new one is made.
    Release();
    m_code = code;

    const wxLogNull quiet;  // a system without that locale still gets the texts
    // The toolkit finds its catalogs through the application object, and without a display there is none.
    if (wxTheApp) {
        m_locale = std::make_unique<wxLocale>();
        m_locale->Init(Get());
    }
    // English gets neither table nor catalogs; Release has already removed the former table.
    if (GetShortName() == L"en") return;

    const wxString resources = platform::LibraryFolder() + "/Resources/";
    UILanguageManager().LoadStringTable(resources, Get());
    if (!m_locale) return;
    // AddCatalog searches at once, so the path and the language have to be set before it.
    wxLocale::AddCatalogLookupPathPrefix(resources);
    // The toolkit's plain name of German is "de"; the folders are named with the region.
    wxTranslations::Get()->SetLanguage(wxLocale::GetLanguageInfo(Get())->GetCanonicalWithRegion());
    m_locale->AddCatalog("wxstd");
    m_locale->AddCatalog("ColorManagement");
}

void JPLanguage::Release()
{
    // Without this, a later Init with the same code would return early and leave the texts
    // unloaded.
    m_code.reset();
    m_locale.reset();
    UILanguageManager::DeleteStringTable();
}

wxLanguage JPLanguage::Get() const
{
    return Find(m_code).toolkit;
}

// Exact matches come first, then the relatives: Swedish of Finland is missing from kLanguages and
// gives "fi". Plain English stands in neither table and ends at "en".
String JPLanguage::wxLanguageToLanguageShortName(wxLanguage language)
{
    for (const Language& own : kLanguages)
        if (own.toolkit == language) return own.shortName;
    for (const auto& [relative, shortName] : kRelatives)
        if (relative == language) return shortName;
    return L"en";
}
