/*
 * Reads 8-bit text into wide strings and keeps the marker character for unknown settings. Narrow
 * text goes the short way when it is ASCII, else through the locale's converter, and byte by byte
 * if that refuses it. The marker is shared by all threads.
 */
#include "String.h"

#include "Narrow.h"

#include <atomic>

namespace
{
// Models are made on the main thread while workers compare values.
std::atomic<wchar_t> kUnknownSetting{L' '};
}  // namespace

wxString WidenBytes(std::string_view text)
{
    const auto widen = [text](wchar_t* wide) {
        // Without the cast, a byte such as 0xE9 could be a negative char and would not become
        // U+00E9.
        for (const char c : text)
            *wide++ = static_cast<unsigned char>(c);
    };
    wchar_t buffer[128];
    if (text.size() <= std::size(buffer)) {
        widen(buffer);
        return wxString(buffer, text.size());
    }
    std::wstring wide(text.size(), L'\0');
    widen(wide.data());
    return wide;
}

wxString String::FromNarrow(const char* text, size_t length)
{
    const std::string_view bytes(text, length == npos ? std::strlen(text) : length);
    if (AllAscii(bytes)) return WidenBytes(bytes);
    const wxString decoded(bytes.data(), wxConvLibc, bytes.size());
    // Empty input has returned above as ASCII, so empty here means refused.
    return decoded.empty() ? WidenBytes(bytes) : decoded;
}

String String::substr(size_t pos, size_t count) const
{
    return pos < length() ? String(wxString::substr(pos, count)) : String();
}

size_t String::Replace(const wchar_t* old, const wchar_t* replacement, bool all)
{
    if (!old || !*old) return 0;
    return wxString::Replace(old, replacement ? replacement : L"", all);
}

bool IsUnknownSetting(const String& value)
{
    // Relaxed order is enough, since no other data depends on the marker.
    return value.length() == 1 && value[0] == kUnknownSetting.load(std::memory_order_relaxed);
}

String GetUnknownSetting()
{
    return wxString(wxUniChar(kUnknownSetting.load(std::memory_order_relaxed)));
}

void SetUnknownSettingCharacter(wchar_t character)
{
    kUnknownSetting.store(character, std::memory_order_relaxed);
}
