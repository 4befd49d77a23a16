/*
 * Converts numbers and encodings for the rest of the program. Number parsing first brings the text
 * into the form that std::from_chars reads, with "." as the point, while number output and the
 * point conversions follow the current C locale. Decoding tries the strict reading first and falls
 * back to one character per byte. Pure ASCII takes a short cut in both directions, since its bytes
 * and characters have the same codes.
 */
#include "StrFmt.h"

#include "Narrow.h"

#include <charconv>
#include <clocale>
#include <cmath>
#include <cstdio>

namespace
{
constexpr wchar_t kByteOrderMark = 0xFEFF;

struct EncodingName {
    const char* name;
    wxFontEncoding encoding;
};

constexpr EncodingName kEncodings[] = {
    {"MacRoman", wxFONTENCODING_MACROMAN},   {"ISO8859_1", wxFONTENCODING_ISO8859_1},
    {"ISO8859-1", wxFONTENCODING_ISO8859_1}, {"UTF8", wxFONTENCODING_UTF8},
    {"SJIS", wxFONTENCODING_CP932},          {"GBK", wxFONTENCODING_CP936},
    {"Big5", wxFONTENCODING_CP950},
};

wchar_t DecimalPoint()
{
    // Asked anew at each call, so a later change of the C locale takes effect. Only the first
    // character of the point counts.
    const String point(std::localeconv()->decimal_point);
    return point.empty() ? L'.' : static_cast<wchar_t>(point[0].GetValue());
}

String ReplaceCharacter(const wxString& text, wchar_t from, wchar_t to)
{
    if (from == to || text.find(from) == wxString::npos) return text;
    std::wstring changed = text.ToStdWstring();
    std::replace(changed.begin(), changed.end(), from, to);
    return changed;
}

/// `std::from_chars` knows no locale and accepts no blanks and no plus sign.
template <typename Number>
Number LeadingNumber(const wxString& text)
{
    // With a decimal comma, " +1,5 mm" loses the blank and the plus, is collected as "1.5" up to
    // the next blank, and gives 1.5. A "." passes unchanged, so "1.5 mm" gives the same.
    const std::wstring& wide = text.ToStdWstring();
    size_t start = wide.find_first_not_of(L" \t\r\n");
    if (start == std::wstring::npos) return 0;
    if (wide[start] == L'+') ++start;

    const wchar_t point = DecimalPoint();
    std::string number;
    for (size_t i = start; i < wide.size(); ++i) {
        const wchar_t c = wide[i] == point ? L'.' : wide[i];
        // wcschr also finds the terminating null, so a null character in the text needs its own
        // test.
        if (!std::wcschr(L"0123456789.-+eE", c) || c == 0) break;
        number += static_cast<char>(c);
    }
    // from_chars leaves the value alone when it finds no number or one out of range, so "-" and
    // "1e999" both give 0.
    Number value = 0;
    std::from_chars(number.data(), number.data() + number.size(), value);
    return std::isfinite(value) ? value : 0;
}
}  // namespace

String StrFmt::GetTxt(const int& number)
{
    return std::to_string(number);
}

String StrFmt::GetTxt(const long& number)
{
    return std::to_string(number);
}

String StrFmt::GetTxt(const unsigned long& number)
{
    return std::to_string(number);
}

String StrFmt::GetTxt(const double& number)
{
    // The longest results of %g, such as "-1.23457e-308" with 13 characters, fit well.
    char text[32];
    std::snprintf(text, sizeof text, "%g", number);
    return text;
}

String StrFmt::GetDecimalPoint()
{
    return wxString(wxUniChar(DecimalPoint()));
}

String StrFmt::ConvertEngDecToLocaleDec(const wxString& text)
{
    return ReplaceCharacter(text, L'.', DecimalPoint());
}

String StrFmt::GetConvertValue(const wxString& text)
{
    return ReplaceCharacter(text, DecimalPoint(), L'.');
}

void StrFmt::GetNumber(const wxString& text, float& out)
{
    out = LeadingNumber<float>(text);
}

void StrFmt::GetNumber(const wxString& text, double& out)
{
    out = LeadingNumber<double>(text);
}

std::string StrFmt::String2string(const wxString& text)
{
    const std::wstring& wide = text.ToStdWstring();
    // wchar_t is signed on some platforms, where a negative code would pass the upper bound alone.
    const auto isAscii = [](wchar_t c) { return c >= 0 && c < 0x80; };
    if (std::all_of(wide.begin(), wide.end(), isAscii)) return std::string(wide.begin(), wide.end());
    return text.utf8_string();
}

std::string StrFmt::UnicodeString2UTF8string(const wxString& text)
{
    return String2string(text);
}

String StrFmt::string2String(const char* text, size_t length)
{
    const std::string_view bytes(text, length);
    if (AllAscii(bytes)) return WidenBytes(bytes);
    const wxString decoded = wxString::FromUTF8(text, length);
    // Empty text counts as ASCII and has returned above, so an empty result here means that the
    // bytes were refused.
    return decoded.empty() ? WidenBytes(bytes) : decoded;
}

std::string StrFmt::UnicodeString2string(const wxString& text)
{
    return wxString2MBStr(text, wxConvLocal);
}

String StrFmt::bomstring2UnicodeString(const char* bytes, const wxMBConv& converter)
{
    if (!bytes) return {};
    // strncmp stops at a null, so a text shorter than the mark is not read past its end.
    if (std::strncmp(bytes, kUtf8Mark, 3) == 0) return string2String(bytes, std::strlen(bytes));
    return wxString(bytes, converter);
}

std::string StrFmt::UnicodeString2bomstring(const wxString& text, const wxMBConv& converter)
{
    // The mark counts wherever it stands in the text. A text that was read with its mark is thus
    // written as UTF-8 again, whatever the converter.
    return text.find(kByteOrderMark) == wxString::npos ? wxString2MBStr(text, converter)
                                                       : String2string(text);
}

wxFontEncoding StrFmt::GetFontEncodingFromEncoding(const wxString& name)
{
    for (const EncodingName& row : kEncodings)
        if (name == row.name) return row.encoding;
    // Names are compared exactly, so "utf8" in small letters ends here too.
    return wxFONTENCODING_MACROMAN;
}

std::unique_ptr<wxMBConv> StrFmt::GetConverter(wxFontEncoding encoding)
{
    if (encoding == wxFONTENCODING_UTF8) return std::make_unique<wxMBConvStrictUTF8>();
    if (encoding == wxFONTENCODING_MACROMAN) return std::make_unique<wxCSConv>("MACINTOSH");
    return std::make_unique<wxCSConv>(encoding);
}

std::string wxString2MBStr(const wxString& text, const wxMBConv& converter)
{
    const wxCharBuffer bytes = text.mb_str(converter);
    return std::string(bytes.data(), bytes.length());
}
