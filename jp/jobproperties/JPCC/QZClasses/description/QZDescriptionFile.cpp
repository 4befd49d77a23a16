#include "QZDescriptionFile.h"

#include "jp/core/Narrow.h"
#include "jp/core/StrFmt.h"
#include "jp/core/TextView.h"

#include <algorithm>
#include <charconv>

namespace
{
struct LanguageEncoding {
    std::string_view name;
    wxFontEncoding encoding;
};
constexpr LanguageEncoding kLanguageEncodings[] = {
    {"ISOLatin1", wxFONTENCODING_ISO8859_1}, {"ISOLatin2", wxFONTENCODING_ISO8859_2},
    {"ISOLatin5", wxFONTENCODING_ISO8859_9}, {"MacStandard", wxFONTENCODING_MACROMAN},
    {"WindowsANSI", wxFONTENCODING_CP1252},  {"JIS83-RKSJ", wxFONTENCODING_CP932},
};

/// What the bytes' own "*LanguageEncoding" names; null when there is none that is known.
std::shared_ptr<const wxMBConv> FindLanguageEncoding(std::string_view bytes)
{
    constexpr std::string_view kKeyword = "*LanguageEncoding:";
    const auto beginsLine = [&](size_t at) {
        return at == 0 || bytes[at - 1] == '\n' || bytes[at - 1] == '\r';
    };
    size_t start = bytes.find(kKeyword);
    while (start != std::string_view::npos && !beginsLine(start))
        start = bytes.find(kKeyword, start + 1);
    if (start == std::string_view::npos) return nullptr;

    std::string_view value = bytes.substr(start + kKeyword.size());
    const std::string_view name = TakeWord(value);
    for (const LanguageEncoding& row : kLanguageEncodings)
        if (row.name == name) return StrFmt::GetConverter(row.encoding);
    return nullptr;
}

/// A byte-order mark is taken away and tells the conversion.
std::unique_ptr<wxMBConv> TakeByteOrderMark(std::string& bytes)
{
    const auto take = [&](std::string_view mark) {
        if (bytes.compare(0, mark.size(), mark) != 0) return false;
        bytes.erase(0, mark.size());
        return true;
    };
    if (take(kUtf8Mark)) return std::make_unique<wxMBConvStrictUTF8>();
    if (take("\xFF\xFE")) return std::make_unique<wxMBConvUTF16LE>();
    if (take("\xFE\xFF")) return std::make_unique<wxMBConvUTF16BE>();
    return nullptr;
}

bool IsUtf8(std::string_view text)
{
    const auto isAscii = [](char c) { return static_cast<unsigned char>(c) < 0x80; };
    for (;;) {
        text.remove_prefix(AsciiLength(text));
        if (text.empty()) return true;
        const size_t run = std::find_if(text.begin(), text.end(), isAscii) - text.begin();
        if (wxConvUTF8.ToWChar(nullptr, 0, text.data(), run) == wxCONV_FAILED) return false;
        text.remove_prefix(run);
    }
}

bool ToWide(std::string_view bytes, const wxMBConv& conversion, std::wstring& wide)
{
    wide.resize(bytes.size() + 1);
    const size_t length = conversion.ToWChar(wide.data(), wide.size(), bytes.data(), bytes.size());
    if (length == wxCONV_FAILED) return false;
    wide.resize(length);
    return true;
}

/// Whether plain ASCII means the same in this encoding, as it does in nearly all.
bool KeepsAscii(const wxMBConv& conversion)
{
    std::string ascii;
    for (char c = 1; c > 0 && c < 127; ++c)
        ascii += c;
    std::wstring wide;
    return ToWide(ascii, conversion, wide) &&
           std::equal(wide.begin(), wide.end(), ascii.begin(), ascii.end());
}

/// One byte for each character: such a conversion reads any text, so that it has done so proves nothing.
bool IsSingleByte(const wxMBConv& conversion)
{
    return conversion.ToWChar(nullptr, 0, "\xE4", 1) != wxCONV_FAILED;
}

/// False, and the bytes unchanged, when the conversion cannot read all of them.
bool ConvertToUtf8(std::string& bytes, const wxMBConv& conversion)
{
    if (conversion.IsUTF8()) return IsUtf8(bytes);
    if (AllAscii(bytes) && KeepsAscii(conversion)) return true;
    std::wstring wide;
    if (!ToWide(bytes, conversion, wide)) return false;
    bytes = StrFmt::String2string(wide);
    return true;
}

/// 0 when lines cannot be told from the encoding's bytes.
int FirstUndecodableLine(std::string_view bytes, const wxMBConv& conversion)
{
    if (conversion.GetMBNulLen() != 1) return 0;
    for (int line = 1; !bytes.empty(); ++line) {
        const size_t length = std::min(bytes.find_first_of("\r\n"), bytes.size());
        if (conversion.ToWChar(nullptr, 0, bytes.data(), length) == wxCONV_FAILED) return line;
        bytes.remove_prefix(length);
        bytes.remove_prefix(bytes.substr(0, 2) == "\r\n" ? 2 : std::min<size_t>(bytes.size(), 1));
    }
    return 0;
}

/// CR LF and CR become LF.
void UnifyLineEnds(std::string& text)
{
    size_t from = text.find('\r');
    if (from == std::string::npos) return;
    size_t to = from;
    for (; from < text.size(); ++from) {
        if (text[from] != '\r')
            text[to++] = text[from];
        else if (from + 1 == text.size() || text[from + 1] != '\n')
            text[to++] = '\n';
    }
    text.resize(to);
}

/// The bytes of the run that begins the text, "<e4>"; empty when it is none. `length` is what was looked at.
std::string ReadHexRun(std::string_view text, size_t& length)
{
    length = std::min(text.find_first_not_of("0123456789abcdefABCDEF", 1), text.size());
    const size_t digits = length - 1;
    if (digits == 0 || digits % 2 != 0 || length == text.size() || text[length] != '>') return {};

    std::string bytes(digits / 2, '\0');
    for (size_t i = 0; i < bytes.size(); ++i) {
        unsigned char byte = 0;
        std::from_chars(text.data() + 1 + 2 * i, text.data() + 3 + 2 * i, byte, 16);
        bytes[i] = static_cast<char>(byte);
    }
    ++length;
    return bytes;
}

/// The text with the bytes of its runs in their place. `encode` gives the bytes of what stands between them,
/// or false.
template <typename Encode>
bool PutBytesInPlace(std::string_view text, Encode encode, std::string& bytes)
{
    bytes.clear();
    for (size_t run; (run = text.find('<')) != std::string_view::npos;) {
        size_t length = 0;
        const std::string escaped = ReadHexRun(text.substr(run), length);
        if (!encode(text.substr(0, escaped.empty() ? run + length : run), bytes)) return false;
        bytes += escaped;
        text.remove_prefix(run + length);
    }
    return encode(text, bytes);
}

/// `text` is UTF-8, as the file was decoded.
bool DecodeWithRuns(std::string_view text, const wxMBConv& conversion, std::wstring& wide)
{
    const auto encode = [&](std::string_view part, std::string& bytes) {
        const std::string encoded =
            wxString2MBStr(StrFmt::string2String(part.data(), part.size()), conversion);
        bytes += encoded;
        return part.empty() || !encoded.empty();
    };
    std::string bytes;
    return PutBytesInPlace(text, encode, bytes) && ToWide(bytes, conversion, wide);
}

/// A line in which a character is half written out and half escaped cannot be decoded as it stands: there all
/// bytes beyond ASCII become runs. False when a line cannot be decoded even so.
bool EscapeSplitCharacters(std::string& bytes, const wxMBConv& conversion)
{
    if (conversion.GetMBNulLen() != 1) return false;
    const auto keep = [](std::string_view part, std::string& out) { return (out += part, true); };
    std::string escaped;
    std::string whole;
    std::wstring wide;
    for (std::string_view rest = bytes; !rest.empty();) {
        const std::string_view line =
            rest.substr(0, std::min(rest.find_first_of("\r\n"), rest.size() - 1) + 1);
        rest.remove_prefix(line.size());
        if (AllAscii(line) || ToWide(line, conversion, wide)) {
            escaped += line;
            continue;
        }
        if (!PutBytesInPlace(line, keep, whole) || !ToWide(whole, conversion, wide)) return false;
        for (const unsigned char byte : line)
            escaped += byte < 0x80 ? std::string(1, byte) : wxString::Format("<%02x>", byte).ToStdString();
    }
    bytes = std::move(escaped);
    return true;
}
}  // namespace

bool QZDescriptionFile::Decode(std::string bytes, const wxMBConv& guess, int& errorLine)
{
    conversion = TakeByteOrderMark(bytes);
    if (conversion) {
        if (!ConvertToUtf8(bytes, *conversion)) {
            errorLine = FirstUndecodableLine(bytes, *conversion);
            return false;
        }
    } else {
        if (std::shared_ptr<const wxMBConv> own = FindLanguageEncoding(bytes)) encoding = std::move(own);
        const wxMBConv* candidates[] = {&guess, &wxConvUTF8, encoding.get()};
        if (encoding && IsSingleByte(guess)) std::swap(candidates[0], candidates[2]);
        const auto find = [&](auto fits) {
            return std::find_if(std::begin(candidates), std::end(candidates),
                                [&](const wxMBConv* candidate) { return candidate && fits(*candidate); });
        };
        auto fitting = find([&](const wxMBConv& candidate) { return ConvertToUtf8(bytes, candidate); });
        if (fitting == std::end(candidates))
            fitting = find([&](const wxMBConv& candidate) {
                return EscapeSplitCharacters(bytes, candidate) && ConvertToUtf8(bytes, candidate);
            });
        if (fitting == std::end(candidates)) {
            errorLine = FirstUndecodableLine(bytes, guess);
            return false;
        }
        conversion.reset((*fitting)->Clone());
    }

    UnifyLineEnds(bytes);
    text = std::move(bytes);
    return true;
}

String QZDescriptionFile::DecodeHexRuns(std::string_view part) const
{
    // In a file of plain ASCII the caller's guess was never put to the test, so the declared encoding helps
    // out.
    std::wstring wide;
    const bool decoded =
        part.find('<') != std::string_view::npos &&
        (DecodeWithRuns(part, *conversion, wide) || (encoding && DecodeWithRuns(part, *encoding, wide)));
    return decoded ? String(wide) : StrFmt::string2String(part.data(), part.size());
}
