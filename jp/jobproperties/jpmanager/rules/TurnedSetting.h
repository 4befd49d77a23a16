// The setting that the user turns: he looks at "Booklet" and goes back to "Normal", or runs through the list
// of media. Until he changes anything else, each value is applied to the jobs as they were before the first
// one. So a value that he only passes leaves nothing behind, and with the former one the jobs are as they
// were.
//
//     turned.Begin(key);
//     ...                                    // write the value, and what follows from it
//     turned.End(isTaken);
#pragma once

#include "JobSnapshot.h"

#include <optional>

class JPUISession;

class TurnedSetting
{
public:
    explicit TurnedSetting(JPUISession& session) : m_session(session) {}

    /// He changes that setting in the selected jobs. `isWhole`: to another value, and not to a text or a
    /// range, of which an act may write a part.
    void Begin(const String& key, bool isWhole = true);
    /// The same for a mode of the layout. Whoever chooses one leaves all that he has chosen for the last
    /// booklet; true if that has changed anything.
    bool BeginMode();
    /// If the value was not taken, the jobs are as before Begin. Answers the keywords that were given back.
    Strings End(bool isTaken);
    /// For who resets these settings: that is one more value.
    Strings TakeBack(const Strings& keys);

private:
    struct Turn {
        String key;
        /// What the next value is applied to; none after a part.
        std::optional<JobSnapshot> start;
        /// What the next mode of the layout is applied to.
        JobSnapshot outside;
        /// With the last value.
        JobSnapshot last;
    };

    bool AreSame(const JobSnapshot& jobs, const JobSnapshot& others) const;
    void GiveBack(const JobSnapshot& jobs);

    JPUISession& m_session;
    std::optional<Turn> m_turn;
    /// Between Begin and End; `last` is what the jobs had before.
    std::optional<Turn> m_choice;
    Strings m_givenBack;
};
