/*
 * Decodes picture bytes held in memory, reporting failure by an image or bitmap that is not OK.
 */
#include "PictureImage.h"

#include <wx/log.h>
#include <wx/mstream.h>

namespace
{
wxImage ReadPng(const unsigned char* bytes, size_t length)
{
    // Keeps the toolkit from logging or showing an error when decoding fails.
    const wxLogNull quiet;
    wxMemoryInputStream stream(bytes, length);
    return wxImage(stream, wxBITMAP_TYPE_PNG);
}
}  // namespace

wxImage PictureImage(const Picture* picture)
{
    return picture ? ReadPng(picture->bytes, picture->length) : wxImage();
}

wxImage SharpPictureImage(const Picture* picture)
{
    return picture && picture->sharpBytes ? ReadPng(picture->sharpBytes, picture->sharpLength) : wxImage();
}

wxBitmap PictureBitmap(const Picture* picture)
{
    const wxImage image = PictureImage(picture);
    // Only a valid image may be converted to a bitmap.
    return image.IsOk() ? wxBitmap(image) : wxBitmap();
}

wxBitmap CUGetBitmapFromMemory(const unsigned char* data, int size)
{
    if (!data || size <= 0) return {};
    const wxLogNull quiet;
    wxMemoryInputStream stream(data, size);
    // Without a type, the installed handlers are tried by content.
    const wxImage image(stream);
    return image.IsOk() ? wxBitmap(image) : wxBitmap();
}
