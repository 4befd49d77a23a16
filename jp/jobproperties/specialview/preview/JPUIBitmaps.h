// The strip that shows the pages of a job on the server. The workers that fetch them end with it.
#pragma once

#include "PageBitmapInfo.h"
#include "UIBitmaps.h"

class JPUIBitmaps : public UIBitmaps
{
public:
    JPUIBitmaps(wxWindow* parent, JPUISession& session, const wxString& jobId, std::vector<PageInfo> pages);

private:
    wxString GetBitmapTitle(int item) const override { return m_pageControl.GetPageTitle(item); }
    void RequestBitmaps(const std::vector<int>& items) override;
    void TakeBitmaps();

    PageControl m_pageControl;
    const PageBitmapInfo m_bitmapInfo;
};
