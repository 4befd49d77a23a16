// Where the content lies on the body's pages, and on the cover. The first field moves it across the spine,
// the second one along it; arrows beside them say which way a larger value goes.
#pragma once

#include "JPUIBM4Base.h"

class BookletPositionPicture : public JPUIBM4Base
{
protected:
    using JPUIBM4Base::JPUIBM4Base;

    /// Bound at a side, and at the top.
    virtual wxSize GetSheetSize() const = 0;
    Places Arrange(const std::vector<wxSize>& sizes) const override;
    void DrawArrows(wxDC& dc) const override;

    /// A dotted frame, white inside.
    void DrawContentRectangle(wxDC& dc, const wxRect& content) const;

private:
    bool IsBelow(size_t field) const;
    void DrawArrow(wxDC& dc, const wxRect& field, wxDirection way, bool plus) const;
};

class JPUIBMBodyPos : public BookletPositionPicture
{
public:
    explicit JPUIBMBodyPos(wxWindow* parent) : BookletPositionPicture(parent) {}

    /// Otherwise the content lies at the spine.
    void SetAlignCenter(bool center);

protected:
    wxSize GetSheetSize() const override;
    void DrawBitmaps(wxDC& dc) const override;

private:
    bool m_bAlignCenter = true;
};

class JPUIBMCoverPos : public BookletPositionPicture
{
public:
    explicit JPUIBMCoverPos(wxWindow* parent) : BookletPositionPicture(parent) {}

protected:
    wxSize GetSheetSize() const override;
    void DrawBitmaps(wxDC& dc) const override;

private:
    void DrawName(wxDC& dc, const wxString& name, const wxRect& half, double angle) const;
};
