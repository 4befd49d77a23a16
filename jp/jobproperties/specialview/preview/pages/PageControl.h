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
    /// Empty when the page has none.
    String GetProperty(const String& key) const;
    bool IsDuplex() const;

    PAGE_TYPE type = PAGE_OF_JOB;
    SizeInfo paperSize = {61200, 79200};
    /// Of what is printed, where that differs from the paper.
    std::optional<SizeInfo> pageSize = {};
    bool chapterStart = false;
    /// The settings of this page, by keyword.
    KeyValues properties = {};
    /// Which of the server's pictures a page of the job shows, from 0. Without one, its place in the list
    /// decides as it enters; it keeps that picture wherever it is moved.
    std::optional<int> source = {};
};

class PageControl
{
public:
    /// `ready` is called on a worker when TakeBitmaps has something new; never after the destructor, which
    /// does not wait for the server.
    PageControl(JPUISession& session, const wxString& jobId, std::vector<PageInfo> pages,
                std::function<void()> ready);

    const std::vector<PageInfo>& GetPages() const { return m_pages; }
    /// Ends all requests.
    void SetPages(std::vector<PageInfo> pages);
    /// Before the index, or at the end when there is no such record; the answer is where it went. Like
    /// DeletePage it ends all requests.
    int InsertPage(PageInfo page, int index);
    void DeletePage(int index);
    long GetPaperMaxHeight() const { return m_paperMaxHeight; }
    /// At least 1.
    int GetTabCount() const { return m_tabInfo.count; }

    /// For an inserted sheet, that of the page behind it.
    int GetPageNumFromIndex(int index) const { return m_before[index].pages + 1; }
    /// The count of the records when there is no such page.
    int GetIndexFromPageNum(int number) const;
    /// Where in the bank the ear of a tab stands, from 0.
    int GetTabNum(int index) const;
    wxString GetPageTitle(int index) const;

    /// The most urgent first, in place of all that were asked for before. Nothing else is fetched. Each page
    /// of the job is answered, also when the server fails; inserted sheets have no picture, and no answer.
    void RequestBitmaps(const std::vector<ThumbnailRequest>& thumbnails);
    /// Nothing that was asked for so far is answered any more.
    void ResetRequest();
    std::vector<Thumbnail> TakeBitmaps() { return m_bitmapSource.TakeBitmaps(); }

private:
    struct Counts {
        int pages = 0;
        int tabs = 0;
    };

    /// After the records have changed.
    void CountPages();

    std::vector<PageInfo> m_pages;
    /// For each record, and for the end, what stands before it.
    std::vector<Counts> m_before;
    long m_paperMaxHeight = 0;
    TabInfo m_tabInfo;
    /// The server then counts inserted sheets as pages.
    const bool m_bJobProcessed;

    BitmapSource m_bitmapSource;
    /// It calls the one above, so it ends first.
    JobThread m_jobThread;
};
