// A JobSnapshot for acts that may also impose the jobs, or take their imposition away: a part of it lies in
// the jobs themselves and with the plug-in, and decides what can be changed.
#pragma once

#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"

#include <map>

class JPUISession;

class ImpositionSnapshot
{
public:
    explicit ImpositionSnapshot(JPUISession& session);

    const JobSnapshot& GetSettings() const { return m_settings; }
    /// The selected jobs are as they were, and so is what they offer.
    void Restore() const;

private:
    void RestoreImpositions(const std::vector<int>& changed) const;

    JPUISession& m_session;
    const JobSnapshot m_settings;
    /// By job; empty where nobody can impose.
    std::map<int, KeyValues> m_extraSettings;
};
