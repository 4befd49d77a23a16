/*
 * Turns the bytes of setting values into texts and back by the rules of one server. ConverterFor
 * makes the choice for both directions: it returns a converter for an 8-bit encoding, or null when
 * the value is UTF-8. DecodeValue and ConvertValue_FromUnicode ask it only for values that are not
 * plain ASCII. The two list methods use them for each pair and also fold or add the utf8 twins.
 * The free functions below classify keys and translate profile names, color statuses and locales.
 */
#include "Codec.h"

#include "jp/core/Narrow.h"
#include "jp/core/StrUtl.h"
#include "jp/core/TemplateFiles.h"
#include "jp/core/TextView.h"
#include "jp/serverdatamanager/framework/data/ResultCodes.h"
#include "jp/serverdatamanager/framework/data/Texts.h"

#include <algorithm>
#include <unordered_map>

namespace vyx_ap_internal_framework
{
namespace
{
constexpr std::string_view kTwinPrefix = "utf8";
constexpr std::string_view kProfilePrefix = "ICC:///";
constexpr int kTabTextLevel = 5;

/// The UTF-8 level from which the key's value travels in UTF-8; 0 when none makes it.
int Utf8LevelOf(std::string_view key)
{
    // clang-format off
    static const auto& levels = *new std::unordered_map<std::string_view, int>{
        {"Notes1", 3}, {"Notes2", 3}, {"Instruct", 3}, {"QZMailboxName", 3}, {"PresetName", 3},
        {"QZVDPFilePath", 3}, {"PrintedBy", 3}, {"QZImposeTemplate", 3}, {"QZTemplatePath", 3},
        {"TmplDispName", 3}, {"QZCurveAdjust", 3}, {"QZTUProfileBody", 3}, {"QZTUProfileCover", 3},
        {"QZJEJobTemplate", 3},
        {"QZPCName", 4}, {"QZUserPageSize", 4}, {"QZSizeName", 4}, {"QZPrintSize", 4},
        {"QZCoverSizePCName", 4}, {"QZCoverSizePCSizeName", 4},
        {"CoverPage_QZPCName", 4}, {"CoverPage_QZSizeName", 4}, {"CoverPage_QZPrintSize", 4},
        {"SlipSheet_QZPCName", 4}, {"SlipSheet_QZSizeName", 4}, {"SlipSheet_QZPrintSize", 4},
        {"QZControlBar", 6},
        {"QZDSUserName", 7}, {"QZDSFileName", 7},
    };
    // clang-format on
    const auto found = levels.find(key);
    // A level of 4 for QZPCName means that a server at level 3 still sends it in its own encoding,
    // while PresetName with 3 is UTF-8 there.
    return found == levels.end() ? 0 : found->second;
}

using Words = std::initializer_list<std::string_view>;

bool IsOneOf(std::string_view text, Words words)
{
    return std::find(words.begin(), words.end(), text) != words.end();
}

bool ContainsOneOf(std::string_view text, Words words)
{
    return std::any_of(words.begin(), words.end(),
                       [&](std::string_view word) { return text.find(word) != text.npos; });
}

/// "MM_A0_Text"
bool IsTabTextKey(std::string_view key)
{
    constexpr std::string_view kEnd = "_Text";
    // The example has exactly 10 characters: the prefix of 3, two between, and the end of 5.
    // "MM_A_Text" with 9 is no such key.
    return key.size() >= 10 && StartsWith(key, "MM_") && key.substr(key.size() - kEnd.size()) == kEnd;
}

bool IsUnicode(const String& text)
{
    const std::wstring& characters = text.ToStdWstring();
    // Surrogates from 0xD800 to 0xDFFF and values above 0x10FFFF are no characters, and a single
    // one rejects the text. The test against 0 is for platforms with a signed wchar_t. An empty
    // text passes.
    return std::all_of(characters.begin(), characters.end(),
                       [](wchar_t c) { return (c >= 0 && c < 0xD800) || (c > 0xDFFF && c <= 0x10FFFF); });
}

String DecodeWith(const char* text, const wxMBConv& converter)
{
    if (!text || AllAscii(text)) return Wide(text);
    String decoded = StrFmt::bomstring2UnicodeString(text, converter);
    // The text is not empty here, so an empty result means that the converter could not read it.
    // The bytes are then kept by Wide instead of being lost.
    return decoded.empty() ? Wide(text) : decoded;
}

void FoldTwins(KeyValues& pairs, size_t first)
{
    // Starts at first, so pairs that the caller already had in the list are neither changed nor
    // matched.
    for (auto twin = pairs.begin() + first; twin != pairs.end();) {
        wxString plainKey;
        auto plain = pairs.end();
        if (twin->key.StartsWith(L"utf8", &plainKey))
            plain = std::find_if(pairs.begin() + first, pairs.end(),
                                 [&](const KeyValue& pair) { return pair.key == plainKey; });
        // Holds for a key without the prefix and for a twin without a plain key; both stay as they
        // are.
        if (plain == pairs.end()) {
            ++twin;
            continue;
        }
        // The twin's value wins: title "a" and utf8title "b" end as title "b". The value moves
        // before the erase, which may make plain invalid.
        plain->value = std::move(twin->value);
        twin = pairs.erase(twin);
    }
}
}  // namespace

Codec::Codec(const String& encodingName, int utf8Level) : m_encodingName(encodingName), m_utf8Level(utf8Level)
{
    // Without a name no converter is made and GetConverter falls back, but the UTF-8 level is
    // kept.
    if (encodingName.empty()) return;
    m_fontEncoding = StrFmt::GetFontEncodingFromEncoding(encodingName);
    m_converter = StrFmt::GetConverter(m_fontEncoding);
    const wxFontEncoding tabEncoding = GetFontEncodingForTabText(m_fontEncoding);
    // Made only when tab texts differ from the rest, as on a MacRoman server, where they are in
    // CP1252. Otherwise it stays null and ConverterFor uses the general converter.
    if (tabEncoding != m_fontEncoding) m_tabTextConverter = StrFmt::GetConverter(tabEncoding);
}

const wxMBConv& Codec::GetConverter() const
{
    return m_converter ? *m_converter : wxConvLocal;
}

bool Codec::IsUTF8ConversionRequired(const char* key) const
{
    // Tested first, since a string_view must not be made from a null pointer.
    if (!key) return false;
    const int level = IsTabTextKey(key) ? kTabTextLevel : Utf8LevelOf(key);
    // Level 0 stands for no rule and has to be excluded, or each server would meet it.
    return level != 0 && m_utf8Level >= level;
}

const wxMBConv* Codec::ConverterFor(const char* key, std::string_view value) const
{
    // The order matters: the twin prefix and the server's level go before the tab text rule, so
    // from level 5 on a tab text is UTF-8 and not CP1252. The key must not be null here.
    if (StartsWith(key, kTwinPrefix) || IsUTF8ConversionRequired(key)) return nullptr;
    if (m_tabTextConverter && IsTabTextKey(key)) return m_tabTextConverter.get();
    // These names are UTF-8 whatever the level is, so they are tested only after the level has not
    // settled it.
    if (IsSPDKey(key) || IsMM_UTF8ConversionRequired(key, value)) return nullptr;
    return &GetConverter();
}

String Codec::Decode(const char* text) const
{
    return DecodeWith(text, GetConverter());
}

String Codec::ConvertValue_ToUnicode(const char* key, const char* value) const
{
    const String text = DecodeValue(key, value);
    // DecodeValue does not report, so TemplateFiles hears of a value only on this way and not from
    // ConvertToKeyValueSet.
    TemplateFiles::ReceiveAttribute(key, text);
    return text;
}

String Codec::DecodeValue(const char* key, const char* value) const
{
    // ASCII reads the same by each rule, so neither the key nor a converter matters.
    if (!value || AllAscii(value)) return Wide(value);
    if (!key) return Decode(value);
    // Profiles come before the general rule, because their prefix has to be split off before
    // decoding.
    if (IsColorProfileKey(key)) return HandleColorProfileValues(value, GetConverter());
    const wxMBConv* converter = ConverterFor(key, value);
    return converter ? DecodeWith(value, *converter) : Wide(value);
}

std::optional<std::string> Codec::ConvertValue_FromUnicode(const std::string& key, const String& value) const
{
    // To the server an empty value means "remove this attribute", so a failed conversion must never be one.
    if (!IsUnicode(value)) return std::nullopt;
    std::string utf8 = Utf8(value);
    const wxMBConv* converter = AllAscii(utf8) ? nullptr : ConverterFor(key.c_str(), utf8);
    // By its key the value is UTF-8, or it is plain ASCII, so it goes without a mark.
    if (!converter) return utf8;
    // Comes back empty when the encoding lacks a character; the UTF-8 form with the mark is sent
    // then.
    std::string encoded = StrFmt::UnicodeString2bomstring(value, *converter);
    if (!encoded.empty()) return encoded;
    // Readers look for the mark behind the prefix of a profile.
    return utf8.insert(IsColorProfileKey(key) && StartsWith(utf8, kProfilePrefix) ? kProfilePrefix.size() : 0,
                       kUtf8Mark);
}

void Codec::ConvertToKeyValueSet(KeyValues& out, const char* const* keys, const char* const* values,
                                 int count) const
{
    const size_t first = out.size();
    // Without a key array nothing is appended, and a null key is skipped with its value. A missing
    // value becomes an empty text.
    for (int i = 0; keys && i < count; ++i)
        if (keys[i]) out.emplace_back(Wide(keys[i]), DecodeValue(keys[i], values ? values[i] : nullptr));
    if (UseUTF8()) FoldTwins(out, first);
}

long Codec::ConvertFromKeyValueSet(const KeyValues& in, std::vector<std::string>& keys,
                                   std::vector<std::string>& values) const
{
    KeyValues twins;
    for (const String key : {L"title", L"username"}) {
        // Twins are made only for a server that keeps them and only for a key that is in the list.
        // Their prefix makes ConverterFor choose UTF-8.
        const int index = UseUTF8() ? StrUtl::FindKey(in, key, false) : -1;
        if (index >= 0) twins.emplace_back(L"utf8" + key, in[index].value);
    }

    // Both sizes are needed to take back a partial result: when a value fails, its key has been
    // appended already and keys has one more new element than values.
    const size_t keysBefore = keys.size(), valuesBefore = values.size();
    for (const KeyValues* pairs : {&in, &std::as_const(twins)})
        for (const KeyValue& pair : *pairs) {
            keys.push_back(Utf8(pair.key));
            std::optional<std::string> value = ConvertValue_FromUnicode(keys.back(), pair.value);
            if (!value) {
                keys.resize(keysBefore);
                values.resize(valuesBefore);
                return kEncodingNotSupported;
            }
            values.push_back(std::move(*value));
        }
    return kSuccess;
}

bool IsMixedMediaKey(std::string_view key)
{
    return StartsWith(key, "RangeNum") || StartsWith(key, "RangeProp") || StartsWith(key, "MM_A") ||
           IsOneOf(key, {"ChaptersOn", "SubsetFinishing", "Chapters", "QZMMInUse"});
}

bool IsSPDKey(std::string_view key)
{
    return StartsWith(key, "QZSPD_SizeName");
}

bool IsColorProfileKey(std::string_view key)
{
    return IsOneOf(key,
                   {"QZOutProfile", "QZRGBOverride", "QZSimulation", "QZGrayOverride", "QZSpotPriority"});
}

bool IsColorProfileSystemKey(std::string_view key)
{
    return IsOneOf(key, {"RGBSOURCEPROFILE", "CMYKSIMPROFILE", "GRAYSOURCEPROFILE"});
}

bool IsMM_UTF8ConversionRequired(std::string_view key, std::string_view value)
{
    // For a mixed media key the value decides, as it may name catalog settings inside; for others
    // the key alone does. The words are ASCII, so the test comes out the same on server bytes and
    // on UTF-8.
    return IsMixedMediaKey(key) ? ContainsOneOf(value, {"QZPCName", "QZSizeName", "QZPrintSize"})
                                : ContainsOneOf(key, {"QZCoverSizePCName", "QZCoverSizePCSizeName"});
}

bool IsICCv4Profile(const char* value)
{
    return value && StartsWith(value, kProfilePrefix);
}

String HandleColorProfileValues(const char* value, const wxMBConv& converter)
{
    if (!IsICCv4Profile(value)) return DecodeWith(value, converter);
    // Decoding starts behind the prefix, so a mark standing there is at the beginning, where
    // DecodeWith can find it.
    return WidenBytes(kProfilePrefix) + DecodeWith(value + kProfilePrefix.size(), converter);
}

std::string ConvertICCProfileToMulitByte(String name)
{
    // The color services take UTF-8 whatever the locale of this process is.
    const std::string text = Utf8(name);
    return IsICCv4Profile(text.c_str()) ? text.substr(kProfilePrefix.size()) : text;
}

bool IsUtf8String(const char* text)
{
    return text && StartsWith(text, kUtf8Mark);
}

wxString GetHexaFromUtf8(const wxString& text)
{
    constexpr wchar_t kMark = 0xFEFF, kSwappedMark = 0xFFFE;
    if (text.empty() || (text[0] != kMark && text[0] != kSwappedMark)) return text;
    // The mark counts as one character and is replaced by three, so a mark and "A" become 4
    // characters.
    return L"\u00EF\u00BB\u00BF" + text.substr(1);
}

long ConvertFromICCMerror(e_color_status status)
{
    // Within a run, statuses and codes count down together.
    constexpr struct {
        e_color_status first, last;
        long code;
    } kRuns[] = {
        {COLR_PARAMERR, COLR_JOB_NOT_FOUND, kColorParameterError},
        {COLR_SCAN_WAITING, COLR_SAVING_ACAL_DATA, -3215},
        {COLR_CANT_CANCEL, COLR_DEV_NOT_CONFIGURED, -3219},
        {COLR_INTERNAL_ERROR, COLR_UNSUPPORTED, -3225},
    };
    // The bounds look reversed because statuses fall within a run. One below COLR_CANT_CANCEL
    // differs by -1 and gives -3219 - 1 = -3220.
    for (const auto& run : kRuns)
        if (status <= run.first && status >= run.last) return run.code + (status - run.first);
    return kColorUnknownError;
}

String GetPaperCatalogLocale(const wxString& locale)
{
    // The comparison ignores case, and the catalog's spelling is returned: "ZH_tw" becomes
    // "zh_TW". Other locales pass as they are.
    if (locale.CmpNoCase(L"zh") == 0) return L"zh_CN";
    if (locale.CmpNoCase(L"zh_TW") == 0) return L"zh_TW";
    return locale;
}

wxFontEncoding GetFontEncodingForTabText(wxFontEncoding encoding)
{
    return encoding == wxFONTENCODING_MACROMAN ? wxFONTENCODING_CP1252 : encoding;
}

}  // namespace vyx_ap_internal_framework
