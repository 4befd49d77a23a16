#include "FileNames.h"

#include <cctype>
#include <string>

namespace
{
/// Well below what file systems allow, so that a download may put a suffix to it.
constexpr size_t kLongestName = 200;
constexpr size_t kKeptEnd = 150;
}  // namespace

wxString platform::SafeFileName(const wxString& name)
{
    constexpr char kHexDigits[] = "0123456789ABCDEF";
    std::string safe;
    for (const unsigned char c : name.utf8_string()) {
        if ((c < 0x80 && std::isalnum(c)) || c == '_' || c == '-' || (c == '.' && !safe.empty()))
            safe += static_cast<char>(c);
        else
            safe += {'%', kHexDigits[c >> 4], kHexDigits[c & 0xF]};
    }
    if (safe.size() > kLongestName)
        safe = std::to_string(std::hash<std::string>()(safe)) + "~" + safe.substr(safe.size() - kKeptEnd);
    return wxString::FromAscii(safe.empty() ? "%" : safe.c_str());
}
