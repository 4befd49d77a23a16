// The model checks a value against the current settings, in which the values that differ among the selected
// jobs are unknown. For the length of a scope, this lets it check against the settings of one job after the
// other.
#pragma once

#include "jp/core/String.h"

class QZControlInfo;

class OneJobAtATime
{
public:
    OneJobAtATime(QZControlInfo& model, std::vector<int> jobs);
    ~OneJobAtATime();
    OneJobAtATime(const OneJobAtATime&) = delete;
    OneJobAtATime& operator=(const OneJobAtATime&) = delete;

    void TurnTo(int job);
    /// The jobs in groups that have the same options, and so the same conflicts.
    std::vector<std::vector<int>> GroupAlikeJobs() const;

private:
    KeyValues GetSettingsOf(int job) const;
    void Show(const KeyValues& settings, const std::vector<int>& jobs);

    QZControlInfo& m_model;
    const std::vector<int> m_jobs;
    KeyValues m_differing;
};

/// What the model would answer to the setting if each of the loaded jobs were edited alone: 0, or the first
/// conflict, which it then has on record. Nothing is written.
int CheckInEachJob(QZControlInfo& model, const KeyValue& setting);
/// The way to write the user's choice: QZControlInfo::SetControlSetting, unless any job has such a conflict.
int SetCheckedInEachJob(QZControlInfo& model, const KeyValue& setting);

/// For the length of a scope the model takes any value unchecked.
class ChecksSuspended
{
public:
    explicit ChecksSuspended(QZControlInfo& model);
    ~ChecksSuspended();
    ChecksSuspended(const ChecksSuspended&) = delete;
    ChecksSuspended& operator=(const ChecksSuspended&) = delete;

private:
    QZControlInfo& m_model;
    std::vector<int> m_loadedJobs;
};
