#include "PageBitmapInfo.h"

#include "jp/jobproperties/specialview/PageColours.h"

#include <algorithm>

#include <wx/dcmemory.h>

namespace
{
/// In hundredths of a point.
constexpr long kEarWidth = 10000;

void DrawChapterMark(wxDC& dc, const wxSize& size)
{
    const int third = size.y / 3;
    const wxPoint corners[] = {
        {0,                   third},
        {                       0,          2 * third     },
        { std::min(2 * size.y / 9, size.x),      third + size.y / 6}
    };
    dc.SetBrush(*wxYELLOW_BRUSH);
    dc.DrawPolygon(std::size(corners), corners);
}
}  // namespace

PageBitmapInfo::PageBitmapInfo(const PageControl& pages, int height)
    : m_pages(pages), m_scale(static_cast<double>(height) / std::max(pages.GetPaperMaxHeight(), 1L))
{
}

wxSize PageBitmapInfo::GetScaledSize(const SizeInfo& size) const
{
    return {std::max(wxRound(size.width * m_scale), 1), std::max(wxRound(size.height * m_scale), 1)};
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

wxBitmap PageBitmapInfo::GetBitmap(int index, const wxImage* image) const
{
    const PageInfo& page = m_pages.GetPages()[index];
    const wxSize size = image && !page.pageSize ? image->GetSize() : GetSize(index);
    wxBitmap bitmap(size);
    wxMemoryDC dc(bitmap);
    dc.SetBackground(page.type == PAGE_TAB ? wxBrush(wxColour(kViewBackground)) : *wxWHITE_BRUSH);
    dc.Clear();
    dc.SetPen(*wxBLACK_PEN);
    if (page.type == PAGE_TAB) {
        DrawTab(dc, index);
    } else {
        if (image) dc.DrawBitmap(wxBitmap(*image), 0, 0, true);
        dc.SetBrush(*wxTRANSPARENT_BRUSH);
        dc.DrawRectangle(size);
        if (page.chapterStart) DrawChapterMark(dc, size);
    }
    dc.SelectObject(wxNullBitmap);
    return bitmap;
}

void PageBitmapInfo::DrawTab(wxDC& dc, int index) const
{
    const wxSize ear =
        GetScaledSize({kEarWidth, m_pages.GetPages()[index].paperSize.height / m_pages.GetTabCount()});
    const int slant = wxRound(ear.x / 10.0);
    const int right = GetSize(index).x - 1;
    const int foot = GetSize(index).y - 1;
    const int edge = right - ear.x;
    const int top = m_pages.GetTabNum(index) * ear.y;
    const int bottom = std::min(top + ear.y, foot);
    const wxPoint outline[] = {
        {0,             0             },
        {edge,          0             },
        {edge,          top           },
        {right - slant, top           },
        {right,         top + slant   },
        {right,         bottom - slant},
        {right - slant, bottom        },
        {edge,          bottom        },
        {edge,          foot          },
        {0,             foot          }
    };
    dc.SetBrush(wxColour(kTabPaper));
    dc.DrawPolygon(std::size(outline), outline);
}
