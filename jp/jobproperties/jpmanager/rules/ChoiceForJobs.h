// What each selected job had before the user's choice, while the choice is written. Nothing follows in a job
// that had the chosen value already:
//
//     const ChoiceForJobs choice(session, key);
//     ... write the setting, SettingRules::FollowChange ...
#pragma once

#include "SettingRules.h"

class ChoiceForJobs
{
public:
    ChoiceForJobs(JPUISession& session, const String& key);
    ~ChoiceForJobs() { s_present = m_outer; }
    ChoiceForJobs(const ChoiceForJobs&) = delete;
    ChoiceForJobs& operator=(const ChoiceForJobs&) = delete;

    /// Of the choice that is being written; true when there is none.
    static bool HasChanged(JPUISession& session, int job, const String& key);

private:
    const JPUISession& m_session;
    const SettingRules::Memory m_before;
    /// A choice can lead to a dialog with others.
    const ChoiceForJobs* const m_outer;
    static inline const ChoiceForJobs* s_present = nullptr;
};
