// The jobs of a window that belong to another printer than its first one. They have a session of their own,
// with the model of that printer and without a window: it knows all that they have, says which settings go
// together, and saves them. What the window changes in its own model reaches them whenever somebody asks for
// one.
#pragma once

#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"

#include <functional>
#include <vector>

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
    Strings GetDisabledKeys(int job) const override;
    JobPlace TurnTo(int job) override;
    const JPUISession& GetSession() const override { return *m_session; }
    int ApplyPreset(const String& name, TMPLT_TYPE type) override;
    void ApplyDefaults(bool factory) override;
    void Reset(const std::map<int, Strings>& keysOfJobs) override;
    bool Change(int job, const std::function<bool(JPUISession&)>& change) override;

private:
    OtherPrinterSession(JPUISession& window, std::unique_ptr<JPUISession> session, std::vector<int> jobs);

    int GetOwnIndex(int job) const;
    /// To those of the jobs that are selected in the window.
    int Apply(const std::function<int()>& write);
    void ResetToDefaults(int own, const Strings& keys);
    /// A job that has been changed here: its index in this session, and what it was.
    struct ChangedJob {
        int own;
        JobSnapshot before;
    };
    /// That counts as the start of later changes, and the window shows what it can of it. By the jobs'
    /// indexes there.
    void StartAnew(const std::map<int, ChangedJob>& jobs);

    JPUISession& m_window;
    const std::unique_ptr<JPUISession> m_session;
    const std::vector<int> m_jobs;
    /// The settings that both models have, and that depend on others that the window's lacks.
    Strings m_dependants;
    /// A state of jobs in the window's model and in their own.
    struct Start {
        JobSnapshot inWindow;
        JobSnapshot own;
    };
    /// First as they came, then as presets and resets have made them. The window's model says which one
    /// counts for a job, so that whatever takes back a preset there takes it back here.
    std::vector<Start> m_starts;
};
