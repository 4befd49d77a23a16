/*
 * Lays out the mixed-media pages of a job from left to right and paints pages on demand. A changed
 * setting goes to m_pageInfo first; if it matters, SetMixedMediaViewSize rebuilds the pages and
 * the strip size from the model and drops the cached bitmaps. DrawPage fills the cache again as
 * pages are drawn. The rectangles in m_pages must keep rising in x, since GetIndexFromScrollPos
 * searches them by halves.
 */
#include "JPJobMediaView.h"

#include "PagePicture.h"
#include "PageTexts.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaSettings.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"

#include <algorithm>

#include <wx/dc.h>

namespace
{
constexpr int kSideGap = 4;
constexpr int kPageGap = 20;
constexpr int kCaptionGap = 2;
}  // namespace

JPJobMediaView::JPJobMediaView(const JPUISession& session)
    : m_session(session), m_pageInfo(session.GetModel())
{
}

bool JPJobMediaView::UpdateMediaViewSetting(const String& key, const String& value)
{
    if (!m_pageInfo.UpdateMediaViewSetting(key, value) && !m_pageInfo.NeedsUpdateOnKey(key)) return false;
    SetMixedMediaViewSize();
    return true;
}

void JPJobMediaView::UpdateMediaViewSettings()
{
    m_pageInfo.UpdateMediaViewSettings();
    SetMixedMediaViewSize();
}

// ---------------------------------------------------------------------- Layout

wxSize JPJobMediaView::GetPageBitmapSize(const PAGEINFO& page)
{
    const wxSize side = GetPageSideSize(page);
    return page.m_iDuplex == DUPLEX_NONE ? side : wxSize(2 * side.x + kSideGap, side.y);
}

void JPJobMediaView::SetMixedMediaViewSize()
{
    // Emptied before the check for mixed media, so that a model without it leaves an empty strip.
    m_pages.clear();
    m_pictures.clear();
    m_stripSize = {0, 0};
    const QZControlInfo& model = m_session.GetModel();
    if (!model.GetMixedMediaInfo()) return;
    // Has to come before the loop, so that it meets the entries in page order.
    model.GetMixedMediaInfo()->m_settings->SortSettingsByPageOrder();

    // SetMixedMediaPageInfo writes into m_mmPageInfo, so this copy is put back after each
    // position.
    const PAGEINFO pristine = m_pageInfo.m_mmPageInfo;
    for (int position = 1; m_pageInfo.SetMixedMediaPageInfo(position, false); ++position) {
        PAGEINFO record = m_pageInfo.m_mmPageInfo;
        // The second call serves for the page size alone; the other values stay those of the
        // first.
        m_pageInfo.SetMixedMediaPageInfo(position, true);
        record.m_pageSize = m_pageInfo.m_mmPageInfo.m_pageSize;
        // What one entry sets must not show on the next.
        m_pageInfo.m_mmPageInfo = pristine;
        // Positions go on counting over a skipped subset, so a page's place in the strip can
        // differ from its entry.
        if (record.m_eMMType == MM_FINISHING_SUBSET) continue;

        // Two pages 50 wide: the first stands at 10 and brings the strip to 70, the second stands
        // at 80 and brings it to 140.
        const wxRect rect({m_stripSize.x + kPageGap / 2, 0}, GetPageBitmapSize(record));
        m_pages.push_back({record, model.GetMixedMediaSettingIndexFromPageIndex(position), rect});
        m_stripSize = {m_stripSize.x + rect.width + kPageGap, std::max(m_stripSize.y, rect.height)};
    }
}

int JPJobMediaView::GetIndexFromScrollPos(int x) const
{
    // With one page from 10 to 59 and the next from 80, x = 59 gives 0 and x = 60 already gives 1,
    // so a caller must still test whether the point is on the page.
    const auto endsBefore = [x](const StripPage& page) { return page.rect.GetRight() < x; };
    return static_cast<int>(std::partition_point(m_pages.begin(), m_pages.end(), endsBefore) -
                            m_pages.begin());
}

// ---------------------------------------------------------------------- Drawing

const JPJobMediaView::Picture& JPJobMediaView::GetPicture(PAGEINFO page)
{
    // Of the range, only the mark of an insertion shows.
    page.m_strMediaRange = page.m_strMediaRange.Contains(L"^") ? L"^" : L"";
    for (const Picture& picture : m_pictures)
        if (picture.look == page) return picture;
    const bool duplex = page.m_iDuplex != DUPLEX_NONE;
    // The vector may move its pictures when it grows, so the reference holds until the next call
    // that adds one.
    return m_pictures.emplace_back(
        Picture{page, GetPageBitmap(page, false), duplex ? GetPageBitmap(page, true) : wxBitmap()});
}

void JPJobMediaView::DrawPage(wxDC& dc, const wxPoint& topLeft, const PAGEINFO& page)
{
    const Picture& picture = GetPicture(page);
    dc.DrawBitmap(picture.front, topLeft);
    if (picture.back.IsOk())
        dc.DrawBitmap(picture.back, topLeft.x + picture.front.GetWidth() + kSideGap, topLeft.y);
    if (page.m_eMMType != MM_NONE) DrawCaption(dc, wxRect(topLeft, GetPageBitmapSize(page)), page);
}

/// That of an insertion is its page in brackets, with a mark on the side where the sheet goes.
void JPJobMediaView::DrawCaption(wxDC& dc, const wxRect& picture, const PAGEINFO& page) const
{
    bool before = false;
    const wxBitmap& mark = SharedBitmaps::GetCommonBitmap(CommonBitmap::InsertArrow);
    const int markWidth = page.IsInsertions() && mark.IsOk() ? mark.GetWidth() + kCaptionGap : 0;
    wxString text = DescribeMixedMedia(m_session, page.m_eMMType, page.m_strMediaRange);
    if (page.IsInsertions()) {
        const String place = QZMMSetting::RevertInsertRange(page.m_strMediaRange, before);
        text = L"[" + DescribeInsertionPage(m_session, place) + L"]";
    }

    // A caption may reach into the gaps beside its page.
    UIText::GetDottedText(dc, text, picture.width + kPageGap - kSideGap - markWidth);
    const wxSize extent = dc.GetTextExtent(text);
    // Text and mark are centred together: a picture at 100, 60 wide, with a text of 30 and a mark
    // of 12 plus its gap of 2, gives 100 + (60 - 44) / 2 = 108. With the mark before it, the text
    // moves to 122; otherwise the mark stands at 140.
    const int x = picture.x + (picture.width - extent.x - markWidth) / 2;
    const int y = picture.y + picture.height + kCaptionGap;
    dc.DrawText(text, before ? x + markWidth : x, y);
    if (markWidth)
        dc.DrawBitmap(mark, before ? x : x + extent.x + kCaptionGap, y + (extent.y - mark.GetHeight()) / 2,
                      true);
}
