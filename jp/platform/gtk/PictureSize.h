// How large a picture says it is.
#pragma once

#include <filesystem>

#include <wx/gdicmn.h>

namespace platform
{
/// Reads only the beginning of the file. 0 by 0 when it is no picture.
wxSize GetPictureSize(const std::filesystem::path& file);
}  // namespace platform
