/*
 * Connects the window of thumbnails with the control that fetches them. RequestBitmaps passes the
 * wanted items to m_pageControl, whose callback posts TakeBitmaps through CallAfter, so that
 * pictures are taken over in the window's own event loop. m_bitmapInfo refers to m_pageControl and
 * must be declared after it.
 */
#include "JPUIBitmaps.h"

JPUIBitmaps::JPUIBitmaps(wxWindow* parent, JPUISession& session, const wxString& jobId,
                         std::vector<PageInfo> pages, wxOrientation orientation, const UIInfo& rows)
    : UIBitmaps(parent, orientation, rows),
      m_pageControl(session, jobId, std::move(pages), [this] { CallAfter(&JPUIBitmaps::TakeBitmaps); }),
      m_bitmapInfo(m_pageControl, rows.bitmapHeight)
{
    SetItems(m_bitmapInfo);
}

void JPUIBitmaps::ShowAllPages(JPServer& server, const wxString& jobId, const PageInfo& page)
{
    const auto show = [this, page](long count) {
        // The list only grows: with five pages shown, a count of 3 changes nothing and 12 replaces
        // them with twelve.
        if (count <= long(m_pageControl.GetPages().size())) return;
        m_pageControl.SetPages(std::vector(count, page));
        LayoutBitmaps();
    };
    // A further call replaces the earlier counter. The count also goes through CallAfter before it
    // touches the window.
    m_pageCounter.emplace(server, jobId, [this, show](long count) { CallAfter([=] { show(count); }); });
}

void JPUIBitmaps::InsertPage(PageInfo page, int index)
{
    // The height must be read before the page goes in, as it is compared with the height
    // afterwards.
    const long tallest = m_pageControl.GetPaperMaxHeight();
    // The page control decides the final place, and the thumbnail has to go to the same one.
    index = m_pageControl.InsertPage(std::move(page), index);
    ForgetOutdatedBitmaps(tallest);
    InsertBitmap(index);
}

void JPUIBitmaps::DeletePage(int index)
{
    const long tallest = m_pageControl.GetPaperMaxHeight();
    m_pageControl.DeletePage(index);
    ForgetOutdatedBitmaps(tallest);
    DeleteBitmap(index);
}

void JPUIBitmaps::ForgetOutdatedBitmaps(long tallestBefore)
{
    // The tallest paper sets the scale, so when it changes the pictures held are of the wrong
    // size.
    if (m_pageControl.GetPaperMaxHeight() != tallestBefore) ForgetBitmaps();
}

wxBitmap JPUIBitmaps::GetBitmapFromGroup(int item) const
{
    // What needs nothing of the server shows at once.
    const PageInfo& page = m_pageControl.GetPages()[item];
    const wxBitmap held = UIBitmaps::GetBitmapFromGroup(item);
    // Pages of another type than PAGE_OF_JOB, and chapter starts, can be drawn without a fetched
    // image.
    const bool isDrawn = page.type != PAGE_OF_JOB || page.chapterStart;
    return !held.IsOk() && isDrawn ? m_bitmapInfo.GetBitmap(item, nullptr) : held;
}

void JPUIBitmaps::RequestBitmaps(const std::vector<int>& items)
{
    std::vector<ThumbnailRequest> requests;
    for (const int item : items)
        requests.push_back(m_bitmapInfo.GetRequest(item));
    m_pageControl.RequestBitmaps(requests);
}

void JPUIBitmaps::TakeBitmaps()
{
    for (const Thumbnail& thumbnail : m_pageControl.TakeBitmaps())
        BitmapCallback(thumbnail.index, m_bitmapInfo.GetBitmap(thumbnail.index, thumbnail.image.get()));
}
