#include "ChoiceHistory.h"

#include "BorrowedModel.h"
#include "SettingRules.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <algorithm>
#include <map>
#include <set>

namespace
{
/// Nobody goes back further. Each letter that is typed is one.
constexpr size_t kMostChoices = 50;
}  // namespace

const JobSnapshot* ChoiceHistory::FindWayBack(int job, const Strings& chosen, const JobSnapshot& before) const
{
    // The states by which the job has come here, each with what he has chosen since. Where he has gone back
    // meanwhile, there are two ways from a state, and the one with fewer choices counts.
    struct Place {
        const JobSnapshot* state;
        Strings chosenSince;
    };
    std::vector<Place> places = {{&before, chosen}};
    for (auto choice = m_choices.rbegin(); choice != m_choices.rend(); ++choice) {
        const Place* next = nullptr;
        for (const Place& place : places)
            if ((!next || place.chosenSince.size() < next->chosenSince.size()) &&
                choice->after.IsSame(*place.state, job))
                next = &place;
        if (!next) continue;
        Strings chosenSince = next->chosenSince;
        StrUtl::AppendKeys(choice->keys, chosenSince, true);
        // Without a medium, a size within its family means nothing.
        if (!IsMedium(m_session.GetModel().GetSetting(Key::QZPCMID, job)))
            StrUtl::DeleteKey(chosenSince, Key::QZSizeName);
        if (!choice->before.IsChanged(chosenSince, job)) return &choice->before;
        places.push_back({&choice->before, std::move(chosenSince)});
    }
    return nullptr;
}

ChoiceHistory::Start ChoiceHistory::Begin() const
{
    const JobSnapshot* last = m_choices.empty() ? nullptr : &m_choices.back().after;
    return {JobSnapshot(m_session.GetModel(), last), m_count};
}

ChoiceHistory::Return ChoiceHistory::GoBack(const Strings& chosen, const JobSnapshot& before)
{
    const std::vector<int> selected = m_session.GetSelectedJobs();
    std::set<int> returning;
    for (const Choice& choice : m_choices)
        for (const int job : choice.before.FindUnchanged(chosen, selected))
            returning.insert(job);
    // What only adds to a choice takes none back.
    for (const int job : before.FindUnchanged(chosen, selected))
        returning.erase(job);
    std::map<const JobSnapshot*, std::vector<int>> jobsOfStates;
    for (const int job : returning)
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

Strings ChoiceHistory::Add(const Strings& chosen, const Start& start)
{
    Strings keys = chosen;
    for (; m_count > start.count && !m_choices.empty(); --m_count) {
        StrUtl::AppendKeys(m_choices.back().keys, keys, true);
        m_choices.pop_back();
    }
    const Strings changes = GoBack(keys, start.jobs).changes;
    SettingRules(m_session).RenewOffers(changes);

    Choice choice{keys, start.jobs, JobSnapshot(m_session.GetModel(), &start.jobs)};
    const std::vector<int> jobs = m_session.GetSelectedJobs();
    if (std::all_of(jobs.begin(), jobs.end(), [&](int job) { return choice.after.IsSame(start.jobs, job); }))
        return changes;
    m_choices.push_back(std::move(choice));
    ++m_count;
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
