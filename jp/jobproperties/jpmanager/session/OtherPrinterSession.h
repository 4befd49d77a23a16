// The jobs of a window that belong to another printer than its first one. They have a session of their own,
// with the model of that printer and without a window: it knows all that they have, says which settings go
// together, and saves them. What the window changes in its own model reaches them whenever somebody asks for
// one.
#pragma once

#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"

#include <optional>

class JPUISession;

class OtherPrinterSession : public OtherPrinter
{
public:
    /// For jobs of one printer, by their indexes in the window's session. Where the server lacks that
    /// printer, they stay with the window's.
    static void Open(JPUISession& window, const std::vector<int>& jobs);
    ~OtherPrinterSession() override;

    void StartChanges() override;
    void SetConstraintsEnabled(const String& keyword, bool enabled) override;
    JobPlace TurnTo(int job) override;

private:
    OtherPrinterSession(JPUISession& window, std::unique_ptr<JPUISession> session, std::vector<int> jobs);

    JPUISession& m_window;
    const std::unique_ptr<JPUISession> m_session;
    const std::vector<int> m_jobs;
    /// The jobs as they came, in the window's model and in their own.
    std::optional<JobSnapshot> m_inWindow;
    std::optional<JobSnapshot> m_own;
};
