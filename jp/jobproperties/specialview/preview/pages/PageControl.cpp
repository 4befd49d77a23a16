#include "PageControl.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/platform/Paths.h"

#include <algorithm>

PageControl::PageControl(JPUISession& session, const wxString& jobId, std::vector<PageInfo> pages,
                         std::function<void()> ready)
    : m_pages(std::move(pages)),
      m_bJobProcessed(session.GetJobManager().IsJobProcessed(jobId)),
      m_bitmapSource(std::move(ready)),
      m_jobThread(session.GetServer(), jobId,
                  platform::ToPath(session.GetResourceManager().GetJobTempPath(jobId)),
                  [this](int page) { m_bitmapSource.SetFileReady(page); })
{
    session.GetJobTabInfo(jobId, m_tabInfo);
    if (m_tabInfo.count < 1) m_tabInfo.count = TabInfo().count;

    Counts counts;
    for (const PageInfo& page : m_pages) {
        m_before.push_back(counts);
        counts.pages += page.type == PAGE_OF_JOB;
        counts.tabs += page.type == PAGE_TAB;
    }
}

long PageControl::GetPaperMaxHeight() const
{
    long height = 0;
    for (const PageInfo& page : m_pages)
        height = std::max(height, page.paperSize.height);
    return height;
}

int PageControl::GetTabNum(int index) const
{
    const int position = m_before[index].tabs % m_tabInfo.count;
    return m_tabInfo.forward ? position : m_tabInfo.count - 1 - position;
}

wxString PageControl::GetPageTitle(int index) const
{
    const PAGE_TYPE type = m_pages[index].type;
    if (type == PAGE_OF_JOB) return std::to_string(GetPageNumFromIndex(index));
    return type == PAGE_TAB ? UILanguageManager::Localize(L"Tab") : UILanguageManager::Localize(L"Blank");
}

void PageControl::RequestBitmaps(const std::vector<ThumbnailRequest>& thumbnails)
{
    std::vector<BitmapSource::Request> requests;
    for (const ThumbnailRequest& thumbnail : thumbnails) {
        const int index = thumbnail.index;
        const int page = m_bJobProcessed ? index : m_before[index].pages;
        if (m_pages[index].type == PAGE_OF_JOB)
            requests.push_back({thumbnail, page, m_jobThread.GetFile(page), false});
        else
            requests.push_back({thumbnail, -1, {}, true});
    }
    // The requests stand before the disk is asked, or a file that arrives in between would be missed.
    m_bitmapSource.RequestBitmaps(requests);

    std::vector<int> missing;
    for (const BitmapSource::Request& request : requests) {
        if (request.fileIsReady) continue;
        if (platform::Exists(request.file))
            m_bitmapSource.SetFileReady(request.page);
        else
            missing.push_back(request.page);
    }
    m_jobThread.SetPages(missing);
}
