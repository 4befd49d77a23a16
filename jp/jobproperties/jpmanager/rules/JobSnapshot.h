// Everything that the selected jobs have at one moment: settings, mixed media, mappings, and the media of
// extra sheets. Cancel, Reset and refused conflicts all go back to one. Whoever takes it need not know what
// will change. "Now" is what the model has.
#pragma once

#include "jp/core/String.h"
#include "jp/jobproperties/JPCC/QZClasses/QZTypes.h"

#include <memory>
#include <vector>

class QZControlInfo;

class JobSnapshot
{
public:
    /// Shares with the `former` one, if any, what is the same.
    explicit JobSnapshot(QZControlInfo& model, const JobSnapshot* former = nullptr);

    /// The keywords that have another value now, in that job or in any. That of the mixed media stands for
    /// the entries.
    Strings GetChanges(int job = kSelectedJobs) const { return GetChanges(GetJobs(job)); }
    /// Nothing has changed since, also of what has no keyword.
    bool IsCurrent() const;
    /// The job is the same in both.
    bool IsSame(const JobSnapshot& other, int job) const;
    /// Gives these jobs, or all of them, everything back as it was, unchecked. What the window shows follows.
    /// Answers what had changed.
    Strings Restore(int job = kSelectedJobs) const { return Restore(GetJobs(job)); }
    Strings Restore(const std::vector<int>& jobs) const;
    /// Gives what has changed in the job, and nothing else, to the one that is selected in another printer's
    /// model. What that printer lacks is left out. Answers the keywords.
    Strings CopyChanges(int job, QZControlInfo& to) const;

private:
    struct State;

    std::vector<int> GetJobs(int job) const;
    Strings GetChanges(const std::vector<int>& jobs) const;
    bool HasOtherEntries(int job) const;

    QZControlInfo* m_model;
    std::shared_ptr<const State> m_state;
};
