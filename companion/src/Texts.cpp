/*
 * Converts texts between UTF-8 and the encoding a server uses, and decides for each key and value
 * which of the two applies. ValueEncoding makes that decision from a byte order mark, the key and
 * the value, then hands the text to encode or decode. Both open a Converter of their own per
 * conversion, so calls share no state. Except for UTF8 in encode, an encoding name has to be one
 * that isEncoding accepts, because iconvName yields null for others.
 */
#include "Texts.h"

#include <cerrno>
#include <iconv.h>
#include <stdexcept>
#include <strings.h>
#include <utility>

namespace companion
{

namespace
{

constexpr const char* kByteOrderMark = "\xEF\xBB\xBF";
/// The same in front of a color profile's name.
constexpr const char* kMarkOfProfile = "ICC:///\xEF\xBB\xBF";

struct EncodingName {
    const char* name;
    const char* iconvName;
};
// The last three go to Windows code pages, which hold characters that the plain standards lack,
// such as the circled digits in CP932.
constexpr EncodingName kEncodings[] = {
    {kUtf8, "UTF-8"},  {"MacRoman", "MACINTOSH"}, {"ISO8859_1", "ISO-8859-1"},
    {"SJIS", "CP932"}, {"GBK", "CP936"},          {"Big5", "CP950"},
};

const char* iconvName(const std::string& encoding)
{
    for (const auto& known : kEncodings)
        if (encoding == known.name) return known.iconvName;
    return nullptr;
}

// Owns one iconv handle. It cannot be copied, since two owners would close the same handle twice.
class Converter
{
public:
    Converter(const char* to, const char* from) : m_handle(iconv_open(to, from))
    {
        // iconv_open reports failure as -1, not as null. After a throw here the destructor does
        // not run, so the bad handle is never closed.
        if (m_handle == iconv_t(-1)) throw std::runtime_error("an encoding is not installed");
    }
    ~Converter() { iconv_close(m_handle); }
    Converter(const Converter&) = delete;

    /// Converts as far as possible and returns the number of bytes that were read.
    size_t convert(std::string_view text, std::string& result)
    {
        char* in = const_cast<char*>(text.data());
        size_t left = text.size();
        while (left) {
            char buffer[512];
            char* out = buffer;
            size_t room = sizeof buffer;
            const size_t status = iconv(m_handle, &in, &left, &out, &room);
            result.append(buffer, out);
            // E2BIG only means that the buffer is full, so 1300 bytes of ASCII take rounds of 512,
            // 512 and 276. Other errors stop with `left` still counting the character that failed,
            // which lets encode step over it.
            if (status == size_t(-1) && errno != E2BIG) break;
        }
        return text.size() - left;
    }

private:
    iconv_t m_handle;
};

// Judges by the first byte alone: 0xE2 gives 3. A stray continuation byte such as 0x80 gives 1, so
// it is passed over singly.
size_t utf8Length(unsigned char first)
{
    return first < 0xC0 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
}

bool matches(const char* pattern, const char* text)
{
    for (; *pattern != '*'; ++pattern, ++text) {
        if (*pattern != *text) return false;
        if (!*pattern) return true;
    }
    // Tries the rest of the pattern at each position, the empty end included. "a*c" finds "abbc"
    // at its fourth character, and a trailing "*" accepts even nothing.
    for (;; ++text) {
        if (matches(pattern + 1, text)) return true;
        if (!*text) return false;
    }
}

/// Mixed media that name a medium or a size of the paper catalog travel in UTF-8 on every server.
bool namesCatalogEntry(const std::string& key, const std::string& value)
{
    if (!startsWith(key, "RangeProp") && !startsWith(key, "MM_A")) return false;
    for (const char* setting : {"QZPCName", "QZSizeName", "QZPrintSize"})
        if (value.find(setting) != std::string::npos) return true;
    return false;
}

}  // namespace

bool startsWith(const std::string& text, const std::string& beginning)
{
    return text.compare(0, beginning.size(), beginning) == 0;
}

bool equalsIgnoringCase(const std::string& a, const std::string& b)
{
    return a.size() == b.size() && strcasecmp(a.c_str(), b.c_str()) == 0;
}

bool isEncoding(const std::string& name)
{
    return iconvName(name);
}

std::string encode(const std::string& text, const std::string& encoding)
{
    if (encoding == kUtf8) return text;
    Converter converter(iconvName(encoding), "UTF-8");
    std::string result;
    // "a€b" for ISO8859_1 stops after "a", gains "?", skips the three bytes of the euro sign and
    // goes on with "b", giving "a?b".
    for (std::string_view rest = text;;) {
        rest.remove_prefix(converter.convert(rest, result));
        if (rest.empty()) return result;
        result += '?';
        // A character cut off at the end may announce more bytes than are left, and remove_prefix
        // must not go past the end.
        rest.remove_prefix(std::min(rest.size(), utf8Length(rest.front())));
    }
}

std::string decode(const std::string& bytes, const std::string& encoding)
{
    std::string result;
    if (Converter("UTF-8", iconvName(encoding)).convert(bytes, result) == bytes.size()) return result;
    // The failed attempt has already appended its valid beginning. ISO 8859-1 gives each byte a
    // character, so the second pass reads everything from the start.
    result.clear();
    Converter("UTF-8", "ISO-8859-1").convert(bytes, result);
    return result;
}

ValueEncoding::ValueEncoding(std::string encoding, std::vector<std::string> utf8Keys)
    : m_encoding(std::move(encoding)), m_utf8Keys(std::move(utf8Keys))
{
}

bool ValueEncoding::isUtf8(const std::string& key, const std::string& value) const
{
    if (isUtf8() || startsWith(key, "utf8") || namesCatalogEntry(key, value)) return true;
    for (const auto& pattern : m_utf8Keys)
        if (matches(pattern.c_str(), key.c_str())) return true;
    return false;
}

std::string ValueEncoding::toCaller(const std::string& key, const std::string& text) const
{
    // In UTF-8 text these three bytes can only be the mark, so it counts anywhere. Bytes from a
    // caller may be in another encoding, where they are ordinary characters, so fromCaller looks
    // only at fixed places.
    const bool marked = text.find(kByteOrderMark) != std::string::npos;
    return marked || isUtf8(key, text) ? text : encode(text, m_encoding);
}

std::string ValueEncoding::fromCaller(const std::string& key, const std::string& bytes) const
{
    const bool marked = startsWith(bytes, kByteOrderMark) || startsWith(bytes, kMarkOfProfile);
    return decode(bytes, marked || isUtf8(key, bytes) ? kUtf8 : m_encoding);
}

}  // namespace companion
