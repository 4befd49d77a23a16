/*
 * Checks the conversions of StrFmt: numbers to and from text, decimal marks that depend on the
 * locale, and wide text to and from UTF-8 or Japanese bytes. The locale belongs to the whole
 * process, so the test that changes it has to put it back.
 */
#include "PrintString.h"
#include "jp/core/StrFmt.h"

#include <clocale>
#include <gtest/gtest.h>

TEST(StrFmt, NumbersToText)
{
    EXPECT_EQ(StrFmt::GetTxt(-12), L"-12");
    // The largest unsigned 64-bit number, which would come out as -1 if it passed through a signed
    // type.
    EXPECT_EQ(StrFmt::GetTxt(18446744073709551615ul), L"18446744073709551615");
    EXPECT_EQ(StrFmt::GetTxt(50.0), L"50");
    // Six significant digits are kept.
    EXPECT_EQ(StrFmt::GetTxt(1.23456789), L"1.23457");
}

TEST(StrFmt, LeadingNumber)
{
    const struct {
        const wchar_t* text;
        double number;
    } kCases[] = {
        {L"2.5", 2.5}, {L"2,5", 2}, {L" -7 mm", -7}, {L"+3", 3},  {L"1e2x", 100}, {L"12-5", 12},
        {L"abc", 0},   {L"", 0},    {L"inf", 0},     {L"nan", 0}, {L"1e999", 0},  {L"\x0665", 0},
    };
    for (const auto& row : kCases) {
        // Starts at 99 so that a result of 0 proves that text without a number sets the variable
        // instead of leaving it.
        double number = 99;
        StrFmt::GetNumber(row.text, number);
        EXPECT_EQ(number, row.number) << wxString(row.text);
    }
    float tooLarge = 99;
    // Fits a double but exceeds the range of float, so the limit of the target type decides.
    StrFmt::GetNumber(L"1e50", tooLarge);
    EXPECT_EQ(tooLarge, 0);
}

TEST(StrFmt, DecimalComma)
{
    if (!std::setlocale(LC_ALL, "de_DE.UTF-8")) GTEST_SKIP() << "no locale with a decimal comma";
    // With a decimal comma in force, text with a point must still be read in full.
    for (const wchar_t* text : {L"2.5", L"2,5"}) {
        double number = 0;
        StrFmt::GetNumber(text, number);
        EXPECT_EQ(number, 2.5) << wxString(text);
    }
    EXPECT_EQ(StrFmt::GetTxt(2.5), L"2,5");
    EXPECT_EQ(StrFmt::GetDecimalPoint(), L",");
    EXPECT_EQ(StrFmt::ConvertEngDecToLocaleDec("1.5 2.5"), L"1,5 2,5");
    EXPECT_EQ(StrFmt::GetConvertValue("1,5 2,5"), L"1.5 2.5");

    // Later tests expect the point again; "2,5" would otherwise no longer read as 2.
    std::setlocale(LC_ALL, "C");
}

TEST(StrFmt, Utf8LosesNothing)
{
    // The last character lies beyond 16 bits and takes four bytes in UTF-8.
    const String text = L"Trennbl\xE4tter \x65E5 \x1F600";
    EXPECT_EQ(StrFmt::string2String(StrFmt::String2string(text)), text);
    EXPECT_EQ(StrFmt::String2string(text), StrFmt::UnicodeString2UTF8string(text));
    // E4 followed by "t" is not valid UTF-8, so the bytes are read as Latin-1.
    EXPECT_EQ(StrFmt::string2String("Bl\xE4tter"), L"Bl\xE4tter");
}

TEST(StrFmt, ByteOrderMarkMeansUtf8)
{
    const wxCSConv japanese(wxFONTENCODING_CP932);
    // CP932 has no \xE4, so the text comes back whole only if the mark selects UTF-8 in both
    // directions.
    const String marked = L"\xFEFF\x65E5 \xE4";
    const std::string bytes = StrFmt::UnicodeString2bomstring(marked, japanese);
    EXPECT_EQ(StrFmt::bomstring2UnicodeString(bytes.c_str(), japanese), marked);

    // Without a mark the given encoding is used.
    EXPECT_EQ(StrFmt::UnicodeString2bomstring(L"\x65E5", japanese), "\x93\xFA");
    EXPECT_EQ(StrFmt::bomstring2UnicodeString("\x93\xFA", japanese), L"\x65E5");
    EXPECT_TRUE(StrFmt::bomstring2UnicodeString(nullptr, japanese).empty());
    // Latin-1 has no euro sign; the result is empty, with no substitute character.
    EXPECT_EQ(wxString2MBStr(L"\x20AC", wxConvISO8859_1), "");
}

TEST(StrFmt, EncodingNames)
{
    EXPECT_EQ(StrFmt::GetFontEncodingFromEncoding("SJIS"), wxFONTENCODING_CP932);
    EXPECT_EQ(StrFmt::GetFontEncodingFromEncoding("ISO8859-1"), wxFONTENCODING_ISO8859_1);
    EXPECT_EQ(StrFmt::GetFontEncodingFromEncoding("unheard of"), wxFONTENCODING_MACROMAN);
}
