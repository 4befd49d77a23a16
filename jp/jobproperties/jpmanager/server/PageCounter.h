// Asks the server how many pages a job has. No window waits for the answer: it comes by itself.
#pragma once

#include <functional>
#include <future>
#include <memory>

#include <wx/string.h>

class JPServer;

class PageCounter
{
public:
    /// `counted` is called on a worker, with 0 when the server does not say; never after the destructor. The
    /// server outlives this.
    PageCounter(JPServer& server, const wxString& jobId, std::function<void(long pages)> counted);
    /// Does not wait for the server.
    ~PageCounter();
    PageCounter(const PageCounter&) = delete;
    PageCounter& operator=(const PageCounter&) = delete;

private:
    struct Question;

    JPServer& m_server;
    /// Shared with the worker, which may outlive this.
    const std::shared_ptr<Question> m_question;
    std::future<void> m_worker;
};
