// File names between the toolkit's texts and the standard library's paths: UTF-8, whatever the locale.
#pragma once

#include <filesystem>

#include <wx/string.h>

namespace platform
{
inline wxString ToText(const std::filesystem::path& path)
{
    return wxString::FromUTF8(path.c_str());
}
inline std::filesystem::path ToPath(const wxString& text)
{
    return text.utf8_string();
}

inline bool Exists(const std::filesystem::path& path)
{
    std::error_code error;
    return std::filesystem::exists(path, error);
}
}  // namespace platform
