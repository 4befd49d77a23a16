// The thumbnails of the pages of a job on the server. The workers that fetch them end with it.
#pragma once

#include "PageBitmapInfo.h"
#include "UIBitmaps.h"
#include "jp/jobproperties/jpmanager/server/PageCounter.h"

class JPUIBitmaps : public UIBitmaps
{
public:
    JPUIBitmaps(wxWindow* parent, JPUISession& session, const wxString& jobId, std::vector<PageInfo> pages,
                wxOrientation orientation, const UIInfo& rows);

    const PageControl& GetPageControl() const { return m_pageControl; }
    /// The list grows to what the server has, as soon as it says so, with pages like this one.
    void ShowAllPages(JPServer& server, const wxString& jobId, const PageInfo& page);
    /// As the page list does it. The other pages keep their pictures, unless the scale changes.
    void InsertPage(PageInfo page, int index);
    void DeletePage(int index);

protected:
    const PageBitmapInfo& GetPageBitmapInfo() const { return m_bitmapInfo; }
    wxBitmap GetBitmapFromGroup(int item) const override;
    wxString GetBitmapTitle(int item) const override { return m_pageControl.GetPageTitle(item); }

private:
    void RequestBitmaps(const std::vector<int>& items) override;
    void TakeBitmaps();
    void ForgetOutdatedBitmaps(long tallestBefore);

    PageControl m_pageControl;
    const PageBitmapInfo m_bitmapInfo;
    std::optional<PageCounter> m_pageCounter;
};
