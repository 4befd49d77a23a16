// The pages of one job on the server in the order of printing, with the blank sheets and tabs between them,
// and the two workers that get their pictures. Records have an index, from 0; pages a number, from 1.
// Main thread only; the workers never see the records or the session.
#pragma once

#include "BitmapSource.h"
#include "JobThread.h"
#include "jp/jobproperties/jpmanager/jobs/JPJobPageInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

enum PAGE_TYPE { PAGE_OF_JOB, PAGE_BLANK, PAGE_TAB };

struct PageInfo {
    PAGE_TYPE type = PAGE_OF_JOB;
    SizeInfo paperSize = {61200, 79200};
    /// Of what is printed, where that differs from the paper.
    std::optional<SizeInfo> pageSize = {};
    bool chapterStart = false;
};

class PageControl
{
public:
    /// `ready` is called on a worker when TakeBitmaps has something new; never after the destructor, which
    /// does not wait for the server.
    PageControl(JPUISession& session, const wxString& jobId, std::vector<PageInfo> pages,
                std::function<void()> ready);

    const std::vector<PageInfo>& GetPages() const { return m_pages; }
    long GetPaperMaxHeight() const;
    /// At least 1.
    int GetTabCount() const { return m_tabInfo.count; }

    /// For an inserted sheet, that of the page behind it.
    int GetPageNumFromIndex(int index) const { return m_before[index].pages + 1; }
    /// Where in the bank the ear of a tab stands, from 0.
    int GetTabNum(int index) const;
    wxString GetPageTitle(int index) const;

    /// The most urgent first, in place of all that were asked for before. Nothing else is fetched. Each is
    /// answered, also when the server fails.
    void RequestBitmaps(const std::vector<ThumbnailRequest>& thumbnails);
    std::vector<Thumbnail> TakeBitmaps() { return m_bitmapSource.TakeBitmaps(); }

private:
    struct Counts {
        int pages = 0;
        int tabs = 0;
    };

    const std::vector<PageInfo> m_pages;
    /// For each record, what stands before it.
    std::vector<Counts> m_before;
    TabInfo m_tabInfo;
    /// The server then counts inserted sheets as pages.
    const bool m_bJobProcessed;

    BitmapSource m_bitmapSource;
    /// It calls the one above, so it ends first.
    JobThread m_jobThread;
};
