/*
 * One worker takes pages from a queue and reports each through Done when its file is in place or
 * the attempt has failed, unless it was stopped meanwhile. The state lives in Downloads, which
 * JobThread shares with the worker, so a slow download can end after its owner is gone. The mutex
 * guards the queue and the current page, and the worker releases it while it waits or fetches.
 */
#include "JobThread.h"

#include "ImageFile.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/platform/Paths.h"
#include "jp/serverdatamanager/framework/data/Interruption.h"

#include <atomic>
#include <condition_variable>
#include <deque>
#include <optional>

namespace fs = std::filesystem;

class JobThread::Downloads
{
public:
    Downloads(const JPServer& server, const wxString& jobId, fs::path folder, Done done)
        : m_server(server), m_jobId(jobId.Clone()), m_folder(std::move(folder)), m_done(std::move(done))
    {
    }

    fs::path GetFile(int page) const
    {
        return m_folder.empty() ? fs::path() : m_folder / (std::to_string(page) + ".jpg");
    }

    void SetPages(const std::vector<int>& pages)
    {
        const std::lock_guard lock(m_mutex);
        m_pages.clear();
        // The page in work is not queued again: its own Done call is still to come and answers the
        // new request too.
        for (const int page : pages)
            if (page != m_current) m_pages.push_back(page);
        m_changed.notify_one();
    }

    /// True when the worker ends at once; false when it has a download to break off first.
    bool Stop()
    {
        const std::lock_guard lock(m_mutex);
        m_stopped = true;
        m_changed.notify_one();
        return !m_current;
    }

    void Run()
    {
        const vyx_ap_internal_framework::Interruption abandon([this] { return m_stopped.load(); });
        std::unique_lock lock(m_mutex);
        for (;;) {
            m_changed.wait(lock, [this] { return m_stopped || !m_pages.empty(); });
            if (m_stopped) return;
            const int page = m_current.emplace(m_pages.front());
            m_pages.pop_front();

            lock.unlock();
            Fetch(page);
            lock.lock();

            m_current.reset();
            // Called under the mutex, so Stop cannot return in the middle of a call, and none
            // starts after it. That lets the owner go while the worker lives on.
            if (!m_stopped) m_done(page);
        }
    }

private:
    void Fetch(int page) const
    {
        const fs::path file = GetFile(page);
        if (file.empty() || platform::Exists(file)) return;

        // The abandoned worker of an earlier preview may be fetching the same page.
        static std::atomic<unsigned> serial{0};
        const fs::path partial = m_folder / (std::to_string(++serial) + ".part");
        const wxString name = platform::ToText(partial);
        int rotation = 0;
        std::error_code error;
        // Only a picture that is complete and turned gets the final name, so a file found there
        // earlier can be used as it is. After a failure the partial file is removed, and Run
        // reports the page all the same.
        if (m_server.GetJobPageBitmap(m_jobId, page, name, rotation) && SaveRotatedBitmap(partial, rotation))
            fs::rename(partial, file, error);
        fs::remove(partial, error);
    }

    const JPServer& m_server;
    const wxString m_jobId;
    const fs::path m_folder;
    const Done m_done;

    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::deque<int> m_pages;
    /// The one that is being fetched.
    std::optional<int> m_current;
    /// Set under the mutex; the download looks at it without.
    std::atomic<bool> m_stopped{false};
};

JobThread::JobThread(JPServer& server, const wxString& jobId, fs::path folder, Done done)
    : m_server(server),
      m_downloads(std::make_shared<Downloads>(server, jobId, std::move(folder), std::move(done))),
      m_worker(std::async(std::launch::async, &Downloads::Run, m_downloads))
{
}

JobThread::~JobThread()
{
    // The future of std::async blocks in its destructor until the thread ends, so the server takes
    // over one that is still busy.
    if (m_downloads->Stop())
        m_worker.wait();
    else
        m_server.FinishLater(std::move(m_worker));
}

void JobThread::SetPages(const std::vector<int>& pages)
{
    m_downloads->SetPages(pages);
}

fs::path JobThread::GetFile(int page) const
{
    return m_downloads->GetFile(page);
}
