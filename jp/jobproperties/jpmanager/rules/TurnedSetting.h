// The setting that the user turns: he looks at "Booklet" and goes back to "Normal", or runs through the list
// of media. Until he changes anything else, or selects other jobs, each value is applied to the jobs as they
// were before the first one. So a value that he only passes leaves nothing behind, and with the former one
// the jobs are as they were.
//
//     TurnedSetting::Choice choice = turned.Begin(key);   // takes the value before back, with what followed
//     ...                                                 // write the new one, and what follows from it
//     turned.End(std::move(choice), isTaken);             // if it was refused, brings the value before back
//
// Whether anything else has changed is seen from the jobs, so nobody else need tell it: neither hosts nor
// presets.
#pragma once

#include "JobSnapshot.h"

#include <optional>

class JPUISession;

class TurnedSetting
{
public:
    explicit TurnedSetting(JPUISession& session) : m_session(session) {}

    struct Choice {
        /// The keywords that it has taken back, which the window is to show.
        Strings takenBack;

    private:
        friend TurnedSetting;
        Choice(const String& setting, const JobSnapshot& now) : key(setting), outside(now), last(now) {}

        String key;
        /// The jobs before the first value; none after a part or a mode.
        std::optional<JobSnapshot> start;
        /// The jobs before the first of the booklet's choices in a row, that of the mode included.
        JobSnapshot outside;
        /// The jobs with this value: if they differ from that now, something else has changed. Until End,
        /// those before it.
        JobSnapshot last;
    };

    /// He changes that setting in the selected jobs. A range is not `isWhole`: each act may write a part of
    /// it, and so takes nothing back.
    Choice Begin(const String& key, bool isWhole = true);
    /// The same for a mode of the layout, which also takes back what he has chosen within the last mode.
    Choice BeginMode();
    /// Answers the keywords that were taken back since Begin.
    Strings End(Choice choice, bool isTaken);
    /// Before a reset of these settings: if he turns one of them, its default is one more value.
    Strings TakeBack(const Strings& keys);
    /// He has chosen a mode of the layout, and nothing since.
    bool IsInNewMode() const;
    /// After Cancel of a dialog: he turns what he did when it opened.
    void Resume(const TurnedSetting& former) { m_last = former.m_last; }

private:
    bool AreSame(const JobSnapshot& jobs, const JobSnapshot& others) const;
    void GiveBack(const JobSnapshot& jobs, Strings& keys);

    JPUISession& m_session;
    /// The last choice that has changed anything.
    std::optional<Choice> m_last;
};
