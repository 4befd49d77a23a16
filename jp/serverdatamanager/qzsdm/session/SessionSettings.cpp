#include "SessionSettings.h"

#include "jp/core/StrFmt.h"
#include "jp/platform/Folders.h"
#include "jp/platform/Paths.h"

#include <cstring>
#include <sys/stat.h>

namespace sdm
{
namespace
{
constexpr unsigned long kDefaultTimeout = 30;
constexpr unsigned long kLongestTimeout = 24 * 60 * 60;

/// A field that is full to its end needs no closing zero.
template <size_t size>
String Field(const char (&text)[size])
{
    return StrFmt::string2String(text, strnlen(text, size));
}

String ReduceLocale(const String& given)
{
    String name = given.BeforeFirst(L'.').BeforeFirst(L'@');
    name.Replace(L"-", L"_", true);
    // Servers tell these from the other forms of their languages.
    for (const wchar_t* regional : {L"en_GB", L"pt_BR", L"zh_CN", L"zh_TW"})
        if (name.CompareNoCase(regional) == 0) return regional;
    const String language = name.BeforeFirst(L'_').Lower();
    // And these they know by no other name.
    for (const String national : {L"ko_KR", L"cs_CZ"})
        if (language == national.BeforeFirst(L'_')) return national;
    return language.empty() ? String(L"en") : language;
}

String TempPath(const String& given)
{
    if (given.empty()) return platform::PrivateTempFolder();
    std::error_code error;
    const std::filesystem::path path = std::filesystem::absolute(platform::ToPath(given), error);
    mkdir(path.c_str(), S_IRWXU);
    return std::filesystem::is_directory(path, error) ? platform::ToText(path)
                                                      : platform::PrivateTempFolder();
}
}  // namespace

SessionSettings::SessionSettings(const SDMSettings& settings, const wchar_t* controlScope)
    : server(Field(settings.szServer)),
      user(Field(settings.szUser)),
      password(Field(settings.szPassword)),
      locale(ReduceLocale(Field(settings.szLocale))),
      encoding(settings.szEncoding[0] ? Field(settings.szEncoding) : String(L"UTF8")),
      tempPath(TempPath(Field(settings.szTempPath))),
      ppdFile(Field(settings.szPPDPath)),
      pddFile(Field(settings.szPDDPath)),
      controlScope(controlScope),
      dataFlags(settings.ulDataFlags),
      timeout(static_cast<long>(settings.ulTimeout ? std::min(settings.ulTimeout, kLongestTimeout)
                                                   : kDefaultTimeout))
{
}
}  // namespace sdm
