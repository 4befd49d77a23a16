// The worker that fetches pictures of a job's pages from the server. Each lands upright and whole in the
// job's folder, under its page number, where the next preview of the job finds it. Pages count from 0.
#pragma once

#include <filesystem>
#include <functional>
#include <future>
#include <memory>
#include <vector>

#include <wx/string.h>

class JPServer;

class JobThread
{
public:
    /// Called on the worker when the page's file is there, or will not come. Never after the destructor.
    using Done = std::function<void(int page)>;

    /// The server outlives this. Without a folder every page fails.
    JobThread(JPServer& server, const wxString& jobId, std::filesystem::path folder, Done done);
    /// Does not wait for the server: a download that is under way is broken off, and leaves no file.
    ~JobThread();
    JobThread(const JobThread&) = delete;
    JobThread& operator=(const JobThread&) = delete;

    /// These pages are fetched next, in this order, in place of those that still wait.
    void SetPages(const std::vector<int>& pages);
    std::filesystem::path GetFile(int page) const;

private:
    class Downloads;

    JPServer& m_server;
    /// Shared with the worker, which may outlive this.
    const std::shared_ptr<Downloads> m_downloads;
    std::future<void> m_worker;
};
