#include "PageCounter.h"

#include "JPServer.h"
#include "jp/serverdatamanager/framework/data/Interruption.h"

#include <atomic>

struct PageCounter::Question {
    void Ask(const JPServer& server)
    {
        const vyx_ap_internal_framework::Interruption abandon([this] { return dropped.load(); });
        const long pages = server.GetJobThumnailCount(jobId);
        const std::lock_guard lock(mutex);
        if (!dropped) counted(pages);
    }

    const wxString jobId;
    const std::function<void(long)> counted;
    std::mutex mutex;
    /// Set under the mutex; the call to the server looks at it without.
    std::atomic<bool> dropped{false};
};

PageCounter::PageCounter(JPServer& server, const wxString& jobId, std::function<void(long)> counted)
    : m_server(server),
      m_question(new Question{jobId.Clone(), std::move(counted), {}, {}}),
      m_worker(std::async(std::launch::async, [&server, question = m_question] { question->Ask(server); }))
{
}

PageCounter::~PageCounter()
{
    {
        const std::lock_guard lock(m_question->mutex);
        m_question->dropped = true;
    }
    m_server.FinishLater(std::move(m_worker));
}
