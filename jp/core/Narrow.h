// 8-bit text on the fast road: most of it is plain ASCII, which all encodings of this system read alike.
#pragma once

#include <cstring>
#include <string_view>

#include <wx/string.h>

/// The number of leading ASCII characters.
inline size_t AsciiLength(std::string_view text)
{
    constexpr unsigned long long kHighBits = 0x8080808080808080ull;
    size_t i = 0;
    for (unsigned long long block; i + sizeof block <= text.size(); i += sizeof block) {
        std::memcpy(&block, text.data() + i, sizeof block);
        if (block & kHighBits) break;
    }
    while (i < text.size() && static_cast<unsigned char>(text[i]) < 0x80)
        ++i;
    return i;
}

inline bool AllAscii(std::string_view text)
{
    return AsciiLength(text) == text.size();
}

/// Each byte becomes the character of that code: ISO 8859-1, and so ASCII too.
wxString WidenBytes(std::string_view text);
