// A compiled-in picture as the toolkit's image.
#pragma once

#include "assets/Pictures.h"

#include <wx/image.h>

/// PictureImage(FindPicture(PictureSet::Icon, 4020)). An image that is not OK for null, and while the toolkit
/// has no handler for PNG.
wxImage PictureImage(const Picture* picture);
