// Lets the user choose back. With A3 in place of A4, other settings may change, too; when he chooses A4
// again, the job has back all that it had before. If he has chosen more since then, all of that must have its
// former value again. After a change that was not noted here, such as a cover edited in its dialog, A4 is a
// choice like any other.
//
//     const ChoiceHistory::Start start = history.Begin();
//     ...                                    // write the value, and what follows from it
//     history.End({key}, start);
#pragma once

#include "JobSnapshot.h"

#include <deque>
#include <functional>
#include <vector>

class JPUISession;

class ChoiceHistory
{
public:
    explicit ChoiceHistory(JPUISession& session) : m_session(session) {}

    struct Start {
        JobSnapshot jobs;
        /// What is noted after that many choices is part of this one.
        size_t count;
    };
    Start Begin() const;
    /// Notes the choice of these settings in the selected jobs, if it has changed any. Where the user has
    /// chosen back, the job has its former state; answers the keywords that this has changed.
    Strings End(const Strings& chosen, const Start& start);

    struct Return {
        std::vector<int> jobs;
        Strings changes;
    };
    /// Only gives jobs back, for who has to know them before he writes what follows in the others.
    Return GoBack(const Strings& chosen, const JobSnapshot& before);
    /// For values of that setting which may be in conflict with the present ones: `write` is not checked. If
    /// it brings all selected jobs back to a former state, they have that; otherwise nothing has changed, and
    /// the answer is false.
    bool GoBackWith(const String& key, const std::function<void()>& write);

private:
    struct Choice {
        Strings keys;
        JobSnapshot before;
        JobSnapshot after;
    };

    /// The state that the job has again, or null.
    const JobSnapshot* FindFormerState(int job, const Strings& chosen, const JobSnapshot& before) const;

    JPUISession& m_session;
    std::deque<Choice> m_choices;
    /// With those that are forgotten.
    size_t m_count = 0;
};
