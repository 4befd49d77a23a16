#include "ChoiceHistory.h"

#include "BorrowedModel.h"
#include "SettingRules.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <map>
#include <set>

namespace
{
/// For each job: nobody goes back further. Each letter that is typed is one.
constexpr size_t kMostChoices = 50;
}  // namespace

const JobSnapshot* ChoiceHistory::FindFormerState(int job, const Strings& chosen,
                                                  const JobSnapshot& before) const
{
    // From now back through the choices: each state with what was chosen since. After A3, duplex, no duplex,
    // the job has come to the state with A3 on two ways. The shorter one counts, as the other was taken back.
    struct FormerState {
        const JobSnapshot* jobs;
        Strings chosenSince;
    };
    std::vector<FormerState> states = {{&before, chosen}};
    for (auto choice = m_choices.rbegin(); choice != m_choices.rend(); ++choice) {
        const FormerState* next = nullptr;
        for (const FormerState& state : states)
            if ((!next || state.chosenSince.size() < next->chosenSince.size()) &&
                choice->after.IsSame(*state.jobs, job))
                next = &state;
        if (!next) continue;
        Strings chosenSince = next->chosenSince;
        StrUtl::AppendKeys(choice->keys, chosenSince, true);
        if (!choice->before.IsChanged(chosenSince, job)) return &choice->before;
        states.push_back({&choice->before, std::move(chosenSince)});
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
    // Most values are new, and quickly found to be so.
    const std::vector<int> selected = m_session.GetSelectedJobs();
    std::set<int> candidates;
    for (const Choice& choice : m_choices)
        for (const int job : choice.before.FindUnchanged(chosen, selected))
            candidates.insert(job);
    // What only adds to a choice takes none back.
    for (const int job : before.FindUnchanged(chosen, selected))
        candidates.erase(job);
    std::map<const JobSnapshot*, std::vector<int>> jobsOfStates;
    for (const int job : candidates)
        if (const JobSnapshot* former = FindFormerState(job, chosen, before))
            jobsOfStates[former].push_back(job);

    QZMultiJobInfo& all = *m_session.GetModel().GetMultiJobInfo();
    Return back;
    for (const auto& [former, jobs] : jobsOfStates) {
        std::map<int, WrittenSettings> written;
        for (const int job : jobs)
            written.emplace(job, *all.GetWritten(job));
        StrUtl::AppendKeys(former->Restore(jobs), back.changes, true);
        // He has chosen it now, also where the job came with the printer's default.
        for (const auto& [job, ofJob] : written)
            for (const String& key : chosen)
                if (ofJob.IsChosen(key)) all.KeepChoice(job, key);
        back.jobs.insert(back.jobs.end(), jobs.begin(), jobs.end());
    }
    return back;
}

Strings ChoiceHistory::End(const Strings& chosen, const Start& start)
{
    Strings keys = chosen;
    for (; m_count > start.count && !m_choices.empty(); --m_count) {
        StrUtl::AppendKeys(m_choices.back().keys, keys, true);
        m_choices.pop_back();
    }
    const Strings changes = GoBack(keys, start.jobs).changes;
    SettingRules(m_session).RenewOffers(changes);

    Choice choice{keys, start.jobs, JobSnapshot(m_session.GetModel(), &start.jobs)};
    const auto isChanged = [&](int job) { return !choice.after.IsSame(start.jobs, job); };
    if (!AnyOf(m_session.GetSelectedJobs(), isChanged)) return changes;
    m_choices.push_back(std::move(choice));
    ++m_count;
    if (m_choices.size() > kMostChoices * m_session.GetJobManager().GetJobCount()) m_choices.pop_front();
    return changes;
}

bool ChoiceHistory::GoBackWith(const String& key, const std::function<void()>& write)
{
    const std::vector<int> jobs = m_session.GetSelectedJobs();
    const JobSnapshot before(m_session.GetModel());
    {
        const ChecksSuspended unchecked(m_session.GetModel());
        write();
    }
    if (!jobs.empty() && GoBack({key}, before).jobs.size() == jobs.size()) return true;
    before.Restore();
    return false;
}
