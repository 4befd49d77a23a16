// The model checks a value against the current settings, in which the values that differ among the selected
// jobs are unknown. For the length of a scope, this lets it check against the settings of one job after the
// other.
#pragma once

#include "BorrowedModel.h"

class JPUISession;
class wxWindow;

class OneJobAtATime
{
public:
    OneJobAtATime(QZControlInfo& model, std::vector<int> jobs);
    ~OneJobAtATime();
    OneJobAtATime(const OneJobAtATime&) = delete;
    OneJobAtATime& operator=(const OneJobAtATime&) = delete;

    void TurnTo(int job);
    /// In that job alone; the model's result. What is checked later is checked against it.
    int Write(const KeyValue& setting);
    /// Those for which the jobs had no value in common when the scope began.
    Strings GetDifferingKeys() const;
    /// The jobs in groups that have the same options and entries, and so the same conflicts. Those that also
    /// came with the same options have the same solutions.
    std::vector<std::vector<int>> GroupAlikeJobs(bool asTheyCame = false) const;

private:
    KeyValues GetSettingsOf(int job) const;
    bool HaveSameEntries(int first, int second) const;
    void Show(const KeyValues& settings);

    QZControlInfo& m_model;
    const std::vector<int> m_jobs;
    LoadedJobs m_loaded;
    int m_job = -1;
    /// What the window shows for settings in which the jobs may differ.
    KeyValues m_shown;
    Strings m_written;
};

/// For a medium of the catalog, or a family of which each job gets the medium in its own size, before the
/// option is checked. What stands against the first size of a family counts only where that size comes.
void PrepareFamilyOf(const JPUISession& session, const String& medium);

/// What the job's own printer would answer to the setting if each of the loaded jobs were edited alone: 0, or
/// the first conflict, which the model then has on record. Nothing is written.
int CheckInEachJob(JPUISession& session, const KeyValue& setting);
/// The way to write the user's choice: QZControlInfo::SetControlSetting, unless any job has such a conflict.
int SetCheckedInEachJob(JPUISession& session, const KeyValue& setting);
/// The user may solve a conflict, in a dialog over `parent` or the main window. False when nothing was
/// written.
bool SetOrSolveInEachJob(JPUISession& session, const KeyValue& setting, wxWindow* parent = nullptr);
