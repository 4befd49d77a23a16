#include "ServerLocale.h"

#include "jp/core/StrFmt.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMData.h"

namespace
{
struct ServerLocale {
    const wchar_t* name;
    eLanguage language;
    /// Of its printer descriptions.
    wxFontEncoding encoding = wxFONTENCODING_MACROMAN;
};

// clang-format off
constexpr ServerLocale kLocales[] = {
    {L"en", LANGUAGE_ENGLISH},
    {L"en_gb", LANGUAGE_BRITISH},
    {L"fr", LANGUAGE_FRENCH},
    {L"it", LANGUAGE_ITALIAN},
    {L"de", LANGUAGE_GERMAN},
    {L"es", LANGUAGE_SPANISH},
    {L"pt", LANGUAGE_PORTUGUESE},
    {L"nl", LANGUAGE_DUTCH},
    {L"ja", LANGUAGE_JAPANESE, wxFONTENCODING_CP932},
    {L"zh", LANGUAGE_CHINESE_SIMPLIFIED, wxFONTENCODING_CP936},
    {L"zh_CN", LANGUAGE_CHINESE_SIMPLIFIED, wxFONTENCODING_CP936},
    {L"zh_GBK", LANGUAGE_CHINESE_SIMPLIFIED, wxFONTENCODING_CP936},
    {L"zh_TW", LANGUAGE_CHINESE_TRADITIONAL, wxFONTENCODING_CP950},
    {L"sv", LANGUAGE_SWEDISH},
    {L"no", LANGUAGE_NORWEGIAN},
    {L"fi", LANGUAGE_FINNISH},
    {L"da", LANGUAGE_DANISH},
    {L"ru", LANGUAGE_RUSSIAN, wxFONTENCODING_CP1251},
    {L"tr", LANGUAGE_TURKISH, wxFONTENCODING_CP1254},
    {L"pl", LANGUAGE_POLISH, wxFONTENCODING_UTF8},
    {L"ko_KR", LANGUAGE_KOREAN, wxFONTENCODING_UTF8},
    {L"cs_CZ", LANGUAGE_CZECH, wxFONTENCODING_UTF8},
    {L"utf8", LANGUAGE_ENGLISH, wxFONTENCODING_UTF8},
};
// clang-format on
}  // namespace

eLanguage GetLanguageFromLocale(const wxString& locale)
{
    for (const ServerLocale& known : kLocales)
        if (locale == known.name) return known.language;
    return locale.CmpNoCase(L"pt_br") == 0 ? LANGUAGE_PORTUGUESE : LANGUAGE_ENGLISH;
}

CTRL_SCOPE GetControllerScopeFromSDMScope(const wxString& name)
{
    if (name == CSDMData::kApplicationScope) return SCOPE_APPLICATION;
    return name == CSDMData::kDriverScope ? SCOPE_DRIVER : SCOPE_NONE;
}

std::unique_ptr<wxMBConv> GetCSConvFromLocaleAndScope(const wxString& locale, CTRL_SCOPE scope)
{
    wxFontEncoding encoding = wxFONTENCODING_MACROMAN;
    for (const ServerLocale& known : kLocales)
        if (locale.CmpNoCase(known.name) == 0) encoding = known.encoding;
    // Drivers bring their descriptions in UTF-8 where a server has them in a code page.
    if (scope == SCOPE_DRIVER && encoding != wxFONTENCODING_MACROMAN) encoding = wxFONTENCODING_UTF8;
    return StrFmt::GetConverter(encoding);
}
