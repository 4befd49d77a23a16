#include "JPUIBitmaps.h"

JPUIBitmaps::JPUIBitmaps(wxWindow* parent, JPUISession& session, const wxString& jobId,
                         std::vector<PageInfo> pages)
    : UIBitmaps(parent),
      m_pageControl(session, jobId, std::move(pages), [this] { CallAfter(&JPUIBitmaps::TakeBitmaps); }),
      m_bitmapInfo(m_pageControl, kBitmapHeight)
{
    LayoutInfo layout;
    for (int item = 0; item < static_cast<int>(m_pageControl.GetPages().size()); ++item)
        layout.Add(m_bitmapInfo.GetSize(item).x);
    SetItems(std::move(layout));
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
