// The wide string in which every keyword, option key, value and display text travels.
#pragma once

#include <cstdint>
#include <cstring>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include <wx/string.h>

/// A wxString without data of its own, so each can stand for the other. What it adds is reading 8-bit text
/// by the rules of this system, and a few operations.
class String : public wxString
{
public:
    String() = default;
    String(const wxString& text) : wxString(text) {}
    String(wxString&& text) noexcept { swap(text); }
    String(const wchar_t* text) : wxString(text ? text : L"") {}
    /// 8-bit text in the current locale's encoding, or in ISO 8859-1 when that refuses it. Null is empty.
    String(const char* text) : wxString(FromNarrow(text ? text : "", npos)) {}
    String(const std::string& text) : wxString(FromNarrow(text.data(), text.size())) {}
    String(const std::wstring& text) : wxString(text) {}

    // The toolkit's string only copies; lists of strings grow and shrink much faster when theirs can move.
    String(const String&) = default;
    String(String&& text) noexcept { swap(text); }
    String& operator=(const String&) = default;
    String& operator=(String&& text) noexcept
    {
        swap(text);
        return *this;
    }

    /// 0 when equal ignoring letter case.
    int CompareNoCase(const wchar_t* text) const { return CmpNoCase(text ? text : L""); }

    /// Empty when `pos` lies beyond the end.
    String substr(size_t pos, size_t count = npos) const;

    /// Replaces the first or every occurrence; the number of replacements.
    size_t Replace(const wchar_t* old, const wchar_t* replacement, bool all);

private:
    static wxString FromNarrow(const char* text, size_t length);
};

namespace std
{
template <>
struct hash<String> {
    /// Takes two characters at once, the last perhaps with the null behind it. Hundreds of jobs are loaded by
    /// looking up each of their settings several times, which std::hash made a good deal slower.
    size_t operator()(const String& text) const noexcept
    {
        const std::wstring& characters = text.ToStdWstring();
        uint64_t hash = characters.size();
        for (size_t i = 0; i < characters.size(); i += 2) {
            uint64_t pair;
            std::memcpy(&pair, characters.c_str() + i, sizeof pair);
            hash = (hash ^ pair) * 0x9E3779B97F4A7C15;
        }
        return hash ^ (hash >> 32);
    }
};
}  // namespace std

/// `wxString::Format("%s", text)` takes this string as it takes its own.
template <>
struct wxArgNormalizerNative<String> : wxArgNormalizerNative<const wxString&> {
    using wxArgNormalizerNative<const wxString&>::wxArgNormalizerNative;
};

/// A setting, an option, a group: (keyword, value), (option key, display name), (group key, display name).
struct KeyValue {
    String key;
    String value;

    KeyValue() = default;
    KeyValue(String key) : key(std::move(key)) {}
    KeyValue(String key, String value) : key(std::move(key)), value(std::move(value)) {}

    bool operator==(const KeyValue& other) const { return key == other.key && value == other.value; }
    bool operator!=(const KeyValue& other) const { return !(*this == other); }
};

/// Lists keep the order of insertion; the first pair with a key is the one that counts.
using KeyValues = std::vector<KeyValue>;
using Strings = std::vector<String>;

/// The value of a setting that differs among the jobs edited together. Nothing else compares with the marker
/// or spells it out.
bool IsUnknownSetting(const String& value);
String GetUnknownSetting();
/// Neither empty nor that marker.
inline bool IsDefinite(const String& value)
{
    return !value.empty() && !IsUnknownSetting(value);
}

/// The marker's character; each feature model sets it when it is made.
void SetUnknownSettingCharacter(wchar_t character);
