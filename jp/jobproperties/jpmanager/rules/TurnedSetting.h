// The setting that the user turns: he looks at "Booklet" and goes back to "Normal", or runs through the list
// of media. Until he changes anything else, each value is applied to the jobs as they were before the first
// one. So a value that he only passes leaves nothing behind, and with the former one the jobs are as they
// were.
//
//     turned.Begin(key);                     // takes back the value before, and what has followed from it
//     ...                                    // write the new one, and what follows from it
//     turned.End(isTaken);                   // if it was refused, brings the value before back
//
// Whether anything else has changed is seen from the jobs, so nobody else need tell it: neither hosts nor
// presets. A Begin within another one ends that, whose End then does nothing.
#pragma once

#include "JobSnapshot.h"

#include <optional>

class JPUISession;

class TurnedSetting
{
public:
    explicit TurnedSetting(JPUISession& session) : m_session(session) {}

    /// He changes that setting in the selected jobs. A text or a range is not `isWhole`: each act may write a
    /// part of it, and so takes nothing back.
    void Begin(const String& key, bool isWhole = true);
    /// The same for a mode of the layout, which also takes back what he has chosen within the last mode. True
    /// if there was anything.
    bool BeginMode();
    /// Answers the keywords that were taken back since Begin, which the window is to show.
    Strings End(bool isTaken);
    /// Before a reset of these settings: if he turns one of them, its default is one more value.
    Strings TakeBack(const Strings& keys);
    /// After Cancel of a dialog: he turns what he did when it opened.
    void Resume(const TurnedSetting& former) { m_turn = former.m_turn; }

private:
    struct Turn {
        String key;
        /// The jobs before the first value; none after a part.
        std::optional<JobSnapshot> start;
        /// The jobs before the first choice within the mode of the layout.
        JobSnapshot outside;
        /// The jobs with the last value: if they differ from that now, something else has changed.
        JobSnapshot last;
    };

    bool AreSame(const JobSnapshot& jobs, const JobSnapshot& others) const;
    void GiveBack(const JobSnapshot& jobs);

    JPUISession& m_session;
    /// The last choice that has changed anything.
    std::optional<Turn> m_turn;
    /// Between Begin and End; `last` is what the jobs had before.
    std::optional<Turn> m_choice;
    Strings m_givenBack;
};
