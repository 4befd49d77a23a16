// The booklet maker's pictures as all its widgets draw them: sharp on screens of double density too.
#pragma once

#include "assets/Pictures.h"

#include <wx/bmpbndl.h>
#include <wx/colour.h>

/// What the pictures point out, and what points it out around them.
inline const wxColour kBookletBlue(47, 116, 181);

/// `set` is Booklet or Booklet2. Kept after the first call.
const wxBitmapBundle& GetBookletBundle(PictureSet set, int number);

/// The picture in another size.
wxBitmapBundle ScaleBundle(PictureSet set, int number, double scale);
