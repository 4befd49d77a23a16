// What the jobs were before and after each of the user's last choices. Who takes back all that he has chosen
// since one of them has the whole job back as it was then. Whatever else has changed meanwhile, such as a
// cover in its dialog, stays: then the former value is a choice like any other.
//
//     const ChoiceHistory::Start start = history.Begin();
//     ...                                    // write the value, and what follows from it
//     history.Add({key}, start);
#pragma once

#include "JobSnapshot.h"

#include <deque>
#include <vector>

class JPUISession;

class ChoiceHistory
{
public:
    explicit ChoiceHistory(JPUISession& session) : m_session(session) {}

    struct Start {
        JobSnapshot jobs;
        /// Choices added later are parts of this one.
        size_t count;
    };
    Start Begin() const;
    /// The user has chosen these settings in the selected jobs. Those that go back are as they were; answers
    /// what that has changed.
    Strings Add(const Strings& chosen, const Start& start);

    struct Return {
        std::vector<int> jobs;
        Strings changes;
    };
    /// The same before anything has followed.
    Return GoBack(const Strings& chosen, const JobSnapshot& before);
    /// For a value that is in conflict with what has changed since the jobs had it. True when they have all
    /// gone back to that; otherwise nothing has changed.
    bool GoBack(const KeyValue& choice);

private:
    struct Choice {
        Strings keys;
        JobSnapshot before;
        JobSnapshot after;
    };

    /// Null where the job goes nowhere.
    const JobSnapshot* FindWayBack(int job, const Strings& chosen, const JobSnapshot& before) const;

    JPUISession& m_session;
    std::deque<Choice> m_choices;
    /// Of all choices, also of those that are forgotten.
    size_t m_count = 0;
};
