#include "PictureImage.h"

#include <wx/log.h>
#include <wx/mstream.h>

wxImage PictureImage(const Picture* picture)
{
    if (!picture) return {};
    const wxLogNull quiet;
    wxMemoryInputStream stream(picture->bytes, picture->length);
    return wxImage(stream, wxBITMAP_TYPE_PNG);
}

wxBitmap PictureBitmap(const Picture* picture)
{
    const wxImage image = PictureImage(picture);
    return image.IsOk() ? wxBitmap(image) : wxBitmap();
}

wxBitmap CUGetBitmapFromMemory(const unsigned char* data, int size)
{
    if (!data || size <= 0) return {};
    const wxLogNull quiet;
    wxMemoryInputStream stream(data, size);
    const wxImage image(stream);
    return image.IsOk() ? wxBitmap(image) : wxBitmap();
}
