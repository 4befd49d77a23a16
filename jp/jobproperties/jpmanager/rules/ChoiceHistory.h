// What each job was before and after the last choices of the user. When all that he has chosen since then has
// its former value again, the job gets everything back as it was. Whatever else has changed on the way, such
// as an entry of the mixed media, ends that: then the rules hold as for any choice.
#pragma once

#include "JobSnapshot.h"

#include <map>
#include <optional>

class ChoiceHistory
{
public:
    /// The user has written these settings of a job, which was as `before`. Answers what else has changed;
    /// null when the job does not go back.
    std::optional<Strings> GoBack(int job, const Strings& chosen, const JobSnapshot& before);
    /// To be called when all has followed. Choices that were parts of this one, and so were added since
    /// `before`, are dropped.
    void Add(int job, const Strings& chosen, const JobSnapshot& before, const JobSnapshot& after);

private:
    struct Choice {
        Strings keys;
        JobSnapshot before;
        JobSnapshot after;
    };
    using Choices = std::vector<Choice>;

    /// Behind the last choice that has left the job like that.
    static Choices::iterator FindEnd(Choices& choices, int job, const JobSnapshot& present);

    /// By job.
    std::map<int, Choices> m_choices;
};
