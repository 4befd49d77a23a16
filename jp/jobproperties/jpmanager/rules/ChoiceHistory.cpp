#include "ChoiceHistory.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"

namespace
{
/// Nobody goes back further.
constexpr size_t kMostChoices = 20;
}  // namespace

ChoiceHistory::Choices::iterator ChoiceHistory::FindEnd(Choices& choices, int job, const JobSnapshot& present)
{
    auto end = choices.end();
    while (end != choices.begin() && !std::prev(end)->after.IsSame(present, job))
        --end;
    return end;
}

std::optional<Strings> ChoiceHistory::GoBack(int job, const Strings& chosen, const JobSnapshot& before)
{
    Choices& choices = m_choices[job];
    Strings chosenSince = chosen;
    for (auto choice = FindEnd(choices, job, before); choice != choices.begin();) {
        --choice;
        StrUtl::AppendKeys(choice->keys, chosenSince, true);
        // A size within a family goes with that.
        if (Has(chosen, Key::QZPCMID) && !Has(chosen, Key::QZSizeName))
            StrUtl::DeleteKey(chosenSince, Key::QZSizeName);
        if (choice->before.IsChanged(chosenSince, job)) continue;
        const Strings changes = choice->before.Restore(job);
        choices.erase(choice, choices.end());
        return changes;
    }
    return std::nullopt;
}

void ChoiceHistory::Add(int job, const Strings& chosen, const JobSnapshot& before, const JobSnapshot& after)
{
    Choices& choices = m_choices[job];
    // It has gone back.
    if (!choices.empty() && choices.back().after.IsSame(after, job)) return;
    choices.erase(FindEnd(choices, job, before), choices.end());
    choices.push_back({chosen, before, after});
    if (choices.size() > kMostChoices) choices.erase(choices.begin());
}
