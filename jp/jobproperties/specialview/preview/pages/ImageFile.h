// Picture files, for any thread. Unlike the toolkit's own calls these log nothing, which a worker could
// switch off only through state that the toolkit keeps for ever.
#pragma once

#include <filesystem>
#include <memory>

#include <wx/image.h>

/// Null for a missing or damaged file. Its content says what it is, not its extension.
std::unique_ptr<wxImage> ReadImage(const std::filesystem::path& file);
/// Turns the picture in the file clockwise, by the whole quarter turns in the angle.
bool SaveRotatedBitmap(const std::filesystem::path& file, int degrees);
