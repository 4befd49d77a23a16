#include "ChoiceHistory.h"

#include "BorrowedModel.h"
#include "SettingRules.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <map>

namespace
{
/// Nobody goes back further.
constexpr size_t kMostChoices = 20;
}  // namespace

const JobSnapshot* ChoiceHistory::FindWayBack(int job, const Strings& chosen, const JobSnapshot& before) const
{
    // What only adds to a choice takes none back.
    if (!before.IsChanged(chosen, job)) return nullptr;
    Strings chosenSince = chosen;
    const JobSnapshot* reached = &before;
    for (auto choice = m_choices.rbegin(); choice != m_choices.rend(); ++choice) {
        // He has left it again, or has changed something else since.
        if (!choice->after.IsSame(*reached, job)) continue;
        reached = &choice->before;
        StrUtl::AppendKeys(choice->keys, chosenSince, true);
        // A size within a family goes with that.
        if (Has(chosenSince, Key::QZPCMID) && !Has(chosen, Key::QZSizeName))
            StrUtl::DeleteKey(chosenSince, Key::QZSizeName);
        if (!reached->IsChanged(chosenSince, job)) return reached;
    }
    return nullptr;
}

JobSnapshot ChoiceHistory::Begin() const
{
    return JobSnapshot(m_session.GetModel(), m_choices.empty() ? nullptr : &m_choices.back().after);
}

ChoiceHistory::Return ChoiceHistory::GoBack(const Strings& chosen, const JobSnapshot& before)
{
    std::map<const JobSnapshot*, std::vector<int>> jobsOfStates;
    for (const int job : m_session.GetSelectedJobs())
        if (const JobSnapshot* former = FindWayBack(job, chosen, before)) jobsOfStates[former].push_back(job);

    QZMultiJobInfo& all = *m_session.GetModel().GetMultiJobInfo();
    Return back;
    for (const auto& [former, jobs] : jobsOfStates) {
        Strings kept = chosen;
        EraseIf(kept, [&](const String& key) { return !all.GetWritten(jobs.front())->IsChosen(key); });
        StrUtl::AppendKeys(former->Restore(jobs), back.changes, true);
        // He has chosen it now, also where the job came with the printer's default.
        for (const String& key : kept)
            all.KeepChoice(key);
        back.jobs.insert(back.jobs.end(), jobs.begin(), jobs.end());
    }
    return back;
}

Strings ChoiceHistory::Add(const Strings& chosen, const JobSnapshot& before)
{
    const Strings changes = GoBack(chosen, before).changes;
    SettingRules(m_session).RenewOffers(changes);
    m_choices.push_back({chosen, before, JobSnapshot(m_session.GetModel(), &before)});
    if (m_choices.size() > kMostChoices) m_choices.pop_front();
    return changes;
}

bool ChoiceHistory::GoBack(const KeyValue& choice)
{
    const JobSnapshot before(m_session.GetModel());
    {
        const ChecksSuspended unchecked(m_session.GetModel());
        m_session.GetModel().SetControlSetting(choice.key, choice.value);
    }
    const bool isBack = GoBack({choice.key}, before).jobs.size() == m_session.GetSelectedJobs().size();
    if (!isBack) before.Restore();
    return isBack;
}
