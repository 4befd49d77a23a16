/*
 * Reads pictures through the toolkit's handlers, chosen by content, and writes a turned picture
 * back in the format it had. ReadImage and SaveRotatedBitmap both go through Read, which refuses a
 * picture that is too large, empty or of unknown format before it decodes anything.
 */
#include "ImageFile.h"

#include "jp/platform/gtk/PictureSize.h"

#include <fstream>
#include <iterator>

#include <wx/mstream.h>

namespace
{
constexpr int kQuarterTurn = 90;
constexpr bool kVerbose = false;

/// A page of A3 at 300 dots per inch has 17 million. A small file may claim more than the memory holds.
constexpr int64_t kMostPixels = 50'000'000;

/// The handler that has read it, or null.
wxImageHandler* Read(const std::filesystem::path& file, wxImage& image)
{
    const wxSize size = platform::GetPictureSize(file);
    // The product is taken in 64 bits: 100000 x 100000 would overflow an int and might then pass
    // the limit.
    if (int64_t{size.x} * size.y > kMostPixels) return nullptr;
    std::ifstream in(file, std::ios::binary);
    const std::string bytes(std::istreambuf_iterator<char>(in), {});
    if (bytes.empty()) return nullptr;
    for (const wxBitmapType type : {wxBITMAP_TYPE_JPEG, wxBITMAP_TYPE_PNG, wxBITMAP_TYPE_BMP}) {
        wxMemoryInputStream stream(bytes.data(), bytes.size());
        wxImageHandler* handler = wxImage::FindHandler(type);
        if (handler && handler->CanRead(stream))
            return handler->LoadFile(&image, stream, kVerbose) && image.IsOk() ? handler : nullptr;
    }
    return nullptr;
}
}  // namespace

std::unique_ptr<wxImage> ReadImage(const std::filesystem::path& file)
{
    auto image = std::make_unique<wxImage>();
    return Read(file, *image) ? std::move(image) : nullptr;
}

bool SaveRotatedBitmap(const std::filesystem::path& file, int degrees)
{
    const int turns = degrees / kQuarterTurn;
    // 0 and 360 degrees, or less than a quarter turn such as 45, succeed without the file being
    // opened; 270 gives 3 turns.
    if (turns < 1 || turns > 3) return true;
    wxImage image;
    wxImageHandler* handler = Read(file, image);
    if (!handler) return false;

    image = turns == 2 ? image.Rotate180() : image.Rotate90(turns == 1);
    wxMemoryOutputStream stream;
    // Encoded in memory first: opening the file for output empties it, so a failed encoding has to
    // show before that.
    if (!handler->SaveFile(&image, stream, kVerbose)) return false;
    std::string bytes(stream.GetSize(), '\0');
    stream.CopyTo(bytes.data(), bytes.size());
    std::ofstream out(file, std::ios::binary);
    return (out << bytes).flush().good();
}
