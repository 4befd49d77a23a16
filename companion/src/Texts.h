// The encodings in which a server's values travel. Data files are in UTF-8; so is every text of the layer.
#pragma once

#include <string>
#include <vector>

namespace companion
{

inline constexpr const char* kUtf8 = "UTF8";

/// One of the names that servers and callers use: UTF8, MacRoman, ISO8859_1, SJIS, GBK, Big5.
bool isEncoding(const std::string& name);

/// From UTF-8; a character that the encoding lacks becomes "?".
std::string encode(const std::string& text, const std::string& encoding);
/// To UTF-8; bytes that are not valid in the encoding are read as ISO 8859-1.
std::string decode(const std::string& bytes, const std::string& encoding);

/// In which encoding the value of a key travels on one server.
class ValueEncoding
{
public:
    ValueEncoding() = default;
    /// In a key of the list, "*" stands for any characters.
    ValueEncoding(std::string encoding, std::vector<std::string> utf8Keys);

    const std::string& name() const { return m_encoding; }
    bool isUtf8() const { return m_encoding == kUtf8; }

    std::string toCaller(const std::string& key, const std::string& text) const;
    std::string fromCaller(const std::string& key, const std::string& bytes) const;

private:
    bool isUtf8(const std::string& key, const std::string& value) const;

    std::string m_encoding = kUtf8;
    std::vector<std::string> m_utf8Keys;
};

bool startsWith(const std::string& text, const std::string& beginning);
bool equalsIgnoringCase(const std::string& a, const std::string& b);

}  // namespace companion
