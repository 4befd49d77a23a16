/*
 * Keeps the records with running counts of pages and tabs, and turns requests for thumbnails into
 * work for two threads. Requests go to the decoder first; those with a file on disk are marked
 * ready at once, the others go to the downloader, whose callback marks them later. A change of the
 * list drops all requests, since they carry indexes that could then mean other records, and counts
 * anew.
 */
#include "PageControl.h"

#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/platform/Paths.h"

#include <algorithm>

String PageInfo::GetProperty(const String& key) const
{
    return StrUtl::GetValue(properties, key);
}

bool PageInfo::IsDuplex() const
{
    const String duplex = GetProperty(Key::QZDuplex);
    return !duplex.empty() && duplex != kFalse;
}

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
    // GetTabNum divides by the count, so one below 1 gives way to the default.
    if (m_tabInfo.count < 1) m_tabInfo.count = TabInfo().count;
    CountPages();
}

void PageControl::SetPages(std::vector<PageInfo> pages)
{
    m_pages = std::move(pages);
    ResetRequest();
    CountPages();
}

int PageControl::InsertPage(PageInfo page, int index)
{
    const int count = static_cast<int>(m_pages.size());
    if (index < 0 || index > count) index = count;
    m_pages.insert(m_pages.begin() + index, std::move(page));
    ResetRequest();
    CountPages();
    return index;
}

void PageControl::DeletePage(int index)
{
    m_pages.erase(m_pages.begin() + index);
    ResetRequest();
    CountPages();
}

void PageControl::CountPages()
{
    m_before.assign(1, {});
    m_paperMaxHeight = 0;
    for (PageInfo& page : m_pages) {
        const Counts before = m_before.back();
        const int index = static_cast<int>(m_before.size()) - 1;
        // Filled in once and then kept. With a blank sheet before it, the first page gets picture
        // 1 when the job is processed, else 0.
        if (page.type == PAGE_OF_JOB && !page.source) page.source = m_bJobProcessed ? index : before.pages;
        m_before.push_back(
            {before.pages + (page.type == PAGE_OF_JOB), before.tabs + (page.type == PAGE_TAB)});
        m_paperMaxHeight = std::max(m_paperMaxHeight, page.paperSize.height);
    }
}

int PageControl::GetIndexFromPageNum(int number) const
{
    if (number < 1) return static_cast<int>(m_pages.size());
    // The first entry that counts enough pages stands one behind the page itself. For page, blank,
    // page the counts are 0, 1, 1, 2: page 2 is found at 3, so its index is 2. Page 3 runs to the
    // end and gives 3, the count of the records.
    const auto behind = std::partition_point(
        m_before.begin(), m_before.end(), [number](const Counts& counts) { return counts.pages < number; });
    return static_cast<int>(behind - m_before.begin()) - 1;
}

int PageControl::GetTabNum(int index) const
{
    // In a bank of 5 the second tab gets 1, or 3 when the order runs backwards; the sixth starts
    // again like the first.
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
        const PageInfo& page = m_pages[thumbnail.index];
        // CountPages has given every page of the job a source, so it can be read here without a
        // check.
        if (page.type == PAGE_OF_JOB)
            requests.push_back({thumbnail, *page.source, m_jobThread.GetFile(*page.source), false});
    }
    // The requests stand before the disk is asked, or a file that arrives in between would be missed.
    m_bitmapSource.RequestBitmaps(requests);

    std::vector<int> missing;
    for (const BitmapSource::Request& request : requests) {
        if (platform::Exists(request.file))
            m_bitmapSource.SetFileReady(request.page);
        else
            missing.push_back(request.page);
    }
    m_jobThread.SetPages(missing);
}

void PageControl::ResetRequest()
{
    // A download under way still goes on and may leave its file for a later request.
    m_jobThread.SetPages({});
    m_bitmapSource.Reset();
}
