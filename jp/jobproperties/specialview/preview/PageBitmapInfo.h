// How the records of a page list look as thumbnails. All have one scale, which the tallest paper sets.
#pragma once

#include "jp/jobproperties/specialview/preview/pages/PageControl.h"

#include <wx/bitmap.h>

class wxDC;

class PageBitmapInfo
{
public:
    /// `height` is that of the tallest paper, in pixels. The list outlives this.
    PageBitmapInfo(const PageControl& pages, int height);

    /// With the ear of a tab.
    wxSize GetSize(int index) const;
    /// What the picture of the page must be shrunk to.
    ThumbnailRequest GetRequest(int index) const;
    /// The page on its paper, in a frame. Without an image the paper is blank; a tab is drawn with its ear.
    wxBitmap GetBitmap(int index, const wxImage* image) const;

private:
    wxSize GetScaledSize(const SizeInfo& size) const;
    void DrawTab(wxDC& dc, int index) const;

    const PageControl& m_pages;
    /// Pixels for each hundredth of a point.
    const double m_scale;
};
