#include "jp/serverdatamanager/framework/link/Codec.h"
#include "tests/jp/core/PrintString.h"

#include <gmock/gmock.h>

using namespace vyx_ap_internal_framework;
using namespace testing;

TEST(Codec, EachKeyTravelsByItsRuleBothWays)
{
    const struct {
        const char* encoding;
        int level;
        const char* key;
        const wchar_t* text;
        const char* bytes;
    } kCases[] = {
        {"MacRoman", 0, "Notes1", L"é", "\x8E"},
        {"MacRoman", 3, "Notes1", L"é", "é"},
        {"MacRoman", 3, "QZPCName", L"é", "\x8E"},
        {"MacRoman", 4, "QZPCName", L"é", "é"},
        {"MacRoman", 4, "MM_A0_Text", L"é€", "\xE9\x80"},
        {"MacRoman", 5, "MM_A0_Text", L"é", "é"},
        {"MacRoman", 5, "MM_A_Text", L"é", "\x8E"},
        {"MacRoman", 6, "QZDSFileName", L"é", "\x8E"},
        {"MacRoman", 7, "QZDSFileName", L"é", "é"},
        {"MacRoman", 0, "utf8title", L"é", "é"},
        {"MacRoman", 0, "QZSPD_SizeName2", L"é", "é"},
        {"MacRoman", 0, "RangeProp0_1", L"QZPCName:é", "QZPCName:é"},
        {"MacRoman", 0, "QZDuplex", L"QZPCName:é", "QZPCName:\x8E"},
        {"MacRoman", 0, "PadQZCoverSizePCName", L"é", "é"},
        {"MacRoman", 0, "title", L"\uFEFFé", "\uFEFFé"},
        {"MacRoman", 0, "QZOutProfile", L"ICC:///é", "ICC:///\x8E"},
        {"MacRoman", 0, "QZOutProfile", L"ICC:///\uFEFF東", "ICC:///\uFEFF東"},
        {"ISO8859_1", 4, "MM_A0_Text", L"é", "\xE9"},
        {"SJIS", 0, "title", L"東①", "\x93\x8C\x87\x40"},
        {"GBK", 0, "title", L"東", "\x96\x7C"},
        {"Big5", 0, "title", L"東", "\xAA\x46"},
        {"UTF8", 0, "title", L"東", "東"},
    };
    for (const auto& row : kCases) {
        SCOPED_TRACE(Message() << row.encoding << ' ' << row.level << ' ' << row.key);
        const Codec codec(row.encoding, row.level);
        EXPECT_EQ(codec.ConvertValue_FromUnicode(row.key, row.text), row.bytes);
        EXPECT_EQ(codec.ConvertValue_ToUnicode(row.key, row.bytes), String(row.text));
    }
}

TEST(Codec, NoValueBecomesEmpty)
{
    for (const Codec& codec : {Codec(L"MacRoman", 2), Codec(L"ISO8859_1", 0)})
        for (const char* key : {"title", "MM_A0_Text"})
            EXPECT_EQ(codec.ConvertValue_FromUnicode(key, L"é東"), "\uFEFFé東");
    // The printer's options have the mark behind the prefix.
    EXPECT_EQ(Codec(L"MacRoman", 2).ConvertValue_FromUnicode("QZOutProfile", L"ICC:///é東"),
              "ICC:///\uFEFFé東");
    EXPECT_EQ(Codec(L"UTF8", 7).ConvertValue_ToUnicode("title", "caf\xE9"), String(L"café"));

    std::vector<std::string> keys, values;
    const String noUnicode = std::wstring(1, wchar_t(0xD800));
    EXPECT_EQ(Codec(L"UTF8", 7).ConvertFromKeyValueSet({{L"a", L"b"}, {L"Notes1", noUnicode}}, keys, values),
              -3300);
    EXPECT_THAT(keys, IsEmpty());
    EXPECT_THAT(values, IsEmpty());
}

TEST(Codec, TwinsAreAddedAndFoldedFromLevelTwo)
{
    const char* keys[] = {"utf8title", nullptr, "title", "utf8other", "empty"};
    const char* values[] = {"東", "skipped", "?", "alone", nullptr};
    KeyValues folded, kept;
    Codec(L"MacRoman", 2).ConvertToKeyValueSet(folded, keys, values, 5);
    Codec(L"MacRoman", 1).ConvertToKeyValueSet(kept, keys, values, 5);
    EXPECT_EQ(folded, (KeyValues{{L"title", L"東"}, {L"utf8other", L"alone"}, {L"empty", L""}}));
    EXPECT_THAT(kept, SizeIs(4));

    for (const int level : {1, 2}) {
        std::vector<std::string> sentKeys, sentValues;
        Codec(L"MacRoman", level)
            .ConvertFromKeyValueSet({{L"title", L"é"}, {L"a", L"b"}}, sentKeys, sentValues);
        if (level == 1) {
            EXPECT_THAT(sentKeys, ElementsAre("title", "a"));
        } else {
            EXPECT_THAT(sentKeys, ElementsAre("title", "a", "utf8title"));
            EXPECT_THAT(sentValues, ElementsAre("\x8E", "b", "é"));
        }
    }
}

TEST(Codec, ColorStatusesHaveTheirCodes)
{
    const std::pair<int, long> kCases[] = {{-1, -3201},  {-14, -3214},  {-15, -3227}, {-20, -3215},
                                           {-23, -3218}, {-25, -3227},  {-26, -3219}, {-31, -3224},
                                           {-99, -3225}, {-100, -3226}, {0, -3227}};
    for (const auto& [status, code] : kCases)
        EXPECT_EQ(ConvertFromICCMerror(status), code) << status;
}

TEST(Codec, TheMarkBecomesItsBytes)
{
    const std::pair<const wchar_t*, const wchar_t*> kCases[] = {
        {L"\uFEFFmap", L"\u00EF\u00BB\u00BFmap"},
        {L"\uFFFEmap", L"\u00EF\u00BB\u00BFmap"},
        {L"map\uFEFF", L"map\uFEFF"},
        {L"", L""},
    };
    for (const auto& [text, expected] : kCases)
        EXPECT_EQ(GetHexaFromUtf8(text), expected);
    EXPECT_TRUE(IsUtf8String("\xEF\xBB\xBF"));
    EXPECT_FALSE(IsUtf8String("\xEF\xBB"));
    EXPECT_FALSE(IsUtf8String(nullptr));
}
