/*
 * Works out how large each page of a list appears as a thumbnail and draws it, as a framed sheet
 * or as a tab with an ear. GetScaledSize turns paper units into pixels, so requests, placeholders
 * and finished pictures share one scale. Bitmaps are drawn anew at each call, and the page list is
 * indexed without a check: the index must be valid.
 */
#include "PageBitmapInfo.h"

#include "jp/jobproperties/specialview/PageColors.h"
#include "jp/platform/gtk/Look.h"

#include <algorithm>

#include <wx/dcmemory.h>

namespace
{
/// In hundredths of a point.
constexpr long kEarWidth = 10000;
constexpr int kHighlightWidth = 2;

/// White and framed, with the image at its top left.
wxBitmap GetPaperBitmap(const wxSize& size, const wxImage* image)
{
    wxBitmap bitmap(size);
    wxMemoryDC dc(bitmap);
    dc.SetBackground(*wxWHITE_BRUSH);
    dc.Clear();
    if (image) dc.DrawBitmap(wxBitmap(*image), 0, 0, true);
    dc.SetPen(*wxBLACK_PEN);
    dc.SetBrush(*wxTRANSPARENT_BRUSH);
    // Drawn after the image and with the transparent brush, or the image would hide the frame or
    // the fill would hide the image.
    dc.DrawRectangle(size);
    dc.SelectObject(wxNullBitmap);
    return bitmap;
}

wxBitmap GetTransparentBitmap(const wxSize& size)
{
    wxImage image(size);
    image.InitAlpha();
    std::fill_n(image.GetAlpha(), size.x * size.y, wxIMAGE_ALPHA_TRANSPARENT);
    return wxBitmap(image);
}

void DrawChapterMark(wxBitmap& bitmap)
{
    const wxSize size = bitmap.GetSize();
    // At a height of 110 the corners are (0, 36), (0, 72) and (24, 54), a triangle on the left
    // edge that points inwards. A narrower page limits its tip.
    const int third = size.y / 3;
    const wxPoint corners[] = {wxPoint(0, third), wxPoint(0, 2 * third),
                               wxPoint(std::min(2 * size.y / 9, size.x), third + size.y / 6)};
    wxMemoryDC dc(bitmap);
    dc.SetPen(*wxBLACK_PEN);
    dc.SetBrush(*wxYELLOW_BRUSH);
    dc.DrawPolygon(std::size(corners), corners);
}
}  // namespace

wxSize PageBitmapInfo::GetScaledSize(const SizeInfo& size) const
{
    // With 110 pixels for a tallest paper of 84200, a paper of 59500 x 84200 becomes 78 x 110. The
    // lower limits prevent a division by zero and sizes that round to nothing.
    const double scale = static_cast<double>(m_height) / std::max(m_pages.GetPaperMaxHeight(), 1L);
    return {std::max(wxRound(size.width * scale), 1), std::max(wxRound(size.height * scale), 1)};
}

wxSize PageBitmapInfo::GetSize(int index) const
{
    const PageInfo& page = m_pages.GetPages()[index];
    return GetScaledSize(
        {page.paperSize.width + (page.type == PAGE_TAB ? kEarWidth : 0), page.paperSize.height});
}

ThumbnailRequest PageBitmapInfo::GetRequest(int index) const
{
    const std::optional<SizeInfo>& content = m_pages.GetPages()[index].pageSize;
    return {index, content ? GetScaledSize(*content) : GetSize(index), content.has_value()};
}

wxBitmap PageBitmapInfo::GetPlaceholder(int index, bool back) const
{
    return m_pages.GetPages()[index].type == PAGE_TAB ? GetTabBitmap(index, back, false)
                                                      : GetPaperBitmap(GetSize(index), nullptr);
}

wxBitmap PageBitmapInfo::GetBitmap(int index, const wxImage* image) const
{
    const PageInfo& page = m_pages.GetPages()[index];
    if (page.type == PAGE_TAB) return GetTabBitmap(index, false, false);
    // Without a known page size the image stands for the whole paper, so its own size sets the
    // frame.
    wxBitmap bitmap = GetPaperBitmap(image && !page.pageSize ? image->GetSize() : GetSize(index), image);
    if (page.chapterStart) DrawChapterMark(bitmap);
    return bitmap;
}

wxBitmap PageBitmapInfo::GetTabBitmap(int index, bool earLeft, bool highlighted) const
{
    const wxSize size = GetSize(index);
    // The tab count divides here, so it must not be zero.
    const wxSize ear =
        GetScaledSize({kEarWidth, m_pages.GetPages()[index].paperSize.height / m_pages.GetTabCount()});
    const int slant = wxRound(ear.x / 10.0);
    const int right = size.x - 1;
    const int foot = size.y - 1;
    const int edge = right - ear.x;
    const int top = m_pages.GetTabNum(index) * ear.y;
    // Five ears of 22 pixels on a height of 110 would end at 110, but the last line of pixels is
    // 109.
    const int bottom = std::min(top + ear.y, foot);
    // Half of a broad line would fall off the left and the top.
    const int inset = highlighted ? kHighlightWidth / 2 : 0;
    const auto at = [&](int x, int y) {
        // Mirrored over the whole width: with right at 90 and edge at 77, the inner side of the
        // ear moves to 13.
        return wxPoint(std::max(earLeft ? right - x : x, inset), std::max(y, inset));
    };
    const wxPoint outline[] = {at(0, 0),
                               at(edge, 0),
                               at(edge, top),
                               at(right - slant, top),
                               at(right, top + slant),
                               at(right, bottom - slant),
                               at(right - slant, bottom),
                               at(edge, bottom),
                               at(edge, foot),
                               at(0, foot)};

    wxBitmap bitmap = GetTransparentBitmap(size);
    wxMemoryDC dc(bitmap);
    dc.SetPen(highlighted ? wxPen(platform::LookColor(wxSYS_COLOUR_HIGHLIGHT), kHighlightWidth)
                          : *wxBLACK_PEN);
    dc.SetBrush(wxColour(kTabPaper));
    dc.DrawPolygon(std::size(outline), outline);
    dc.SelectObject(wxNullBitmap);
    return bitmap;
}
