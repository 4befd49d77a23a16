// Compiled-in pictures as the toolkit's images and bitmaps.
#pragma once

#include "assets/Pictures.h"

#include <wx/bitmap.h>
#include <wx/image.h>

/// PictureImage(FindPicture(PictureSet::Icon, 4020)). An image that is not OK for null, and while the toolkit
/// has no handler for PNG.
wxImage PictureImage(const Picture* picture);
/// In twice the size, for the sets that have it.
wxImage SharpPictureImage(const Picture* picture);
/// Likewise; for the main thread.
wxBitmap PictureBitmap(const Picture* picture);

/// The bytes of a picture file in any format that the toolkit has a handler for; otherwise not OK.
wxBitmap CUGetBitmapFromMemory(const unsigned char* data, int size);
