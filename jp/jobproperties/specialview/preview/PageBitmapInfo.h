// How the records of a page list look as thumbnails. All have one scale, which the tallest paper sets.
#pragma once

#include "BitmapInfo.h"
#include "jp/jobproperties/specialview/preview/pages/PageControl.h"

class PageBitmapInfo : public BitmapInfo
{
public:
    /// `height` is that of the tallest paper, in pixels. The list outlives this.
    PageBitmapInfo(const PageControl& pages, int height) : m_pages(pages), m_height(height) {}

    int GetCount() const override { return static_cast<int>(m_pages.GetPages().size()); }
    /// With the ear of a tab.
    wxSize GetSize(int index) const override;
    wxBitmap GetPlaceholder(int index, bool back) const override;

    /// What the picture of the page must be shrunk to.
    ThumbnailRequest GetRequest(int index) const;
    /// The page on its paper, in a frame, with the mark of a chapter's start. Without an image the paper is
    /// blank; a tab is drawn with its ear.
    wxBitmap GetBitmap(int index, const wxImage* image) const;
    /// Transparent beside the ear. A highlighted tab has a broad outline in the color of selections.
    wxBitmap GetTabBitmap(int index, bool earLeft, bool highlighted) const;

private:
    wxSize GetScaledSize(const SizeInfo& size) const;

    const PageControl& m_pages;
    const int m_height;
};
