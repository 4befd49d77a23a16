// The items of a window of thumbnails: how many there are, how large, and how they look without a picture.
#pragma once

#include <wx/bitmap.h>

class BitmapInfo
{
public:
    virtual ~BitmapInfo() = default;

    virtual int GetCount() const = 0;
    /// In pixels.
    virtual wxSize GetSize(int item) const = 0;
    /// The item's empty paper, from the front or from the back.
    virtual wxBitmap GetPlaceholder(int item, bool back) const = 0;
};
