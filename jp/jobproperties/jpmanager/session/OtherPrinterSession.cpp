/*
 * Keeps a second session for jobs of another printer, beside the session of the window, and
 * carries changes between the two models. Open builds it and hands it to the jobs; StartChanges
 * records a pair of snapshots, which must exist before TurnTo can run. TurnTo rebuilds a job here
 * from its start and replays what the window has changed. Apply, Reset and Change write on top of
 * that and pass the outcome back, by copying it or by recording a new start. A job has two
 * numbers: the window's, and its place in m_jobs.
 */
#include "OtherPrinterSession.h"

#include "JPUISession.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ForeignSettings.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"

#include <algorithm>
#include <numeric>

namespace
{
/// The user solves conflicts of these jobs over the window, too.
class StandIn : public SessionWindow
{
public:
    StandIn(JPUISession& session, JPUISession& window) : m_session(session), m_window(window) {}

    bool OpenConstraintDlg(wxWindow* parent) override
    {
        return m_window.GetMainUI().OpenConstraintDlgOf(m_session,
                                                        parent ? parent : m_window.GetPICParentWnd());
    }

    bool SolveUnasked(JPUISession& session, const Strings& kept) override
    {
        return m_window.GetMainUI().SolveUnasked(session, kept);
    }

private:
    JPUISession& m_session;
    JPUISession& m_window;
};

/// Where the job has a profile, medium or the like that the printer has lost, or has got since.
Strings GetUnlisted(const QZControlInfo& model, int job)
{
    // What remains are keys whose values are names on the server, or QZPCMID, and whose present
    // value the control does not accept.
    Strings keys;
    model.GetModelSettingControls(keys);
    EraseIf(keys, [&](const String& key) {
        return !(IsNameOnServer(key) || key == Key::QZPCMID) ||
               model.IsControlValidValue({key, model.GetSetting(key, job)}) == kOk;
    });
    return keys;
}
}  // namespace

void OtherPrinterSession::Open(JPUISession& window, const std::vector<int>& jobs)
{
    JobManager& manager = window.GetJobManager();
    JobList list;
    for (const int job : jobs)
        list.push_back(manager.GetJobs()[job]);
    std::unique_ptr<JPUISession> session =
        JPUISession::Create(window.GetServer(), window.m_scope, std::move(list));
    if (!session) return;
    session->SetDefaultUnit(window.GetModel().GetCustomPageSizeDefaultUnit());
    session->SetUIData();
    // Must come before the session is moved below. The model stays where it is, as the move passes
    // on the pointer alone.
    for (const int job : jobs)
        window.GetModel().GetMultiJobInfo()->SetPrinter(job, session->GetModel());
    // The jobs share one object, so the session lives as long as one of them holds it. `jobs` has
    // the same order as the list above, which GetOwnIndex relies on.
    const std::shared_ptr<OtherPrinter> printer(new OtherPrinterSession(window, std::move(session), jobs));
    for (const int job : jobs)
        manager.SetPrinter(job, printer);
}

OtherPrinterSession::OtherPrinterSession(JPUISession& window, std::unique_ptr<JPUISession> session,
                                         std::vector<int> jobs)
    : m_window(window), m_session(std::move(session)), m_jobs(std::move(jobs))
{
    m_session->GetUIManager().SetStandIn(std::make_unique<StandIn>(*m_session, window));

    const QZControlInfo& model = m_session->GetModel();
    const SettingRules rules(*m_session);
    Strings keys;
    model.GetModelSettingControls(keys);
    const auto isHere = [&](const String& key) { return window.GetModel().FindSettingControl(key); };
    // Collects the window's controls that depend on something it lacks: if this printer has A, the
    // window does not, and A governs B, then B is noted. The second test notes a control when a
    // setting that disables it is missing there.
    for (const String& key : keys) {
        if (!isHere(key)) StrUtl::AppendKeys(rules.GetDependants(key), m_dependants, true);
        const Strings reasons = KeysOf(model.GetControlDisabledKeyValue(key));
        if (!std::all_of(reasons.begin(), reasons.end(), isHere))
            StrUtl::AppendKeys({key}, m_dependants, true);
    }
    EraseIf(m_dependants, [&](const String& key) { return !isHere(key); });
}

OtherPrinterSession::~OtherPrinterSession() = default;

// Drops earlier starts and records start 0 for the jobs together. Own numbers run from 0, so three
// jobs are selected as 0, 1 and 2.
void OtherPrinterSession::StartChanges()
{
    std::vector<int> all(m_jobs.size());
    std::iota(all.begin(), all.end(), 0);
    m_session->GetModel().SetJobSelected(all);
    m_session->GetModel().LoadSelectedJobs();
    m_starts = {{JobSnapshot(m_window.GetModel()), JobSnapshot(m_session->GetModel())}};
}

void OtherPrinterSession::SetConstraintsEnabled(const String& keyword, bool enabled)
{
    m_session->SetConstraintsForSession(keyword, enabled);
}

// With jobs 2, 5 and 7, job 5 has the own number 1. A job that is not in the list gives 3, the
// size, which is no valid number, so callers must know that the job belongs here.
int OtherPrinterSession::GetOwnIndex(int job) const
{
    return static_cast<int>(std::find(m_jobs.begin(), m_jobs.end(), job) - m_jobs.begin());
}

Strings OtherPrinterSession::GetDisabledKeys(int job) const
{
    const int own = GetOwnIndex(job);
    const SettingRules rules(*m_session);
    Strings disabled;
    for (const String& key : m_dependants) {
        Strings reasons = rules.GetDisablingKeys(key, own);
        if (const QZSettingControl* control = m_session->GetModel().FindSettingControl(key))
            StrUtl::AppendKeys(control->GetDisablingKeys(own), reasons, true);
        // One reason that the window lacks is enough to report the key; a key disabled solely by
        // controls the window has is left out.
        if (AnyOf(reasons,
                  [&](const String& reason) { return !m_window.GetModel().FindSettingControl(reason); }))
            disabled.push_back(key);
    }
    return disabled;
}

// Rebuilds the job in this session: its state at the start, the window's changes, the withdrawal
// of those that are disabled here, and then the rules. Afterwards this job alone is selected, so a
// caller that needs several must select them again.
JobPlace OtherPrinterSession::TurnTo(int job)
{
    const int own = GetOwnIndex(job);
    QZControlInfo& model = m_session->GetModel();
    const Start& start = m_starts[m_window.GetModel().GetMultiJobInfo()->GetWritten(job)->start];
    // Always from there, so that nothing is left of what the window has taken back.
    start.own.Restore(own);
    model.SetJobSelected({own});
    model.LoadSelectedJobs();
    // The host may have switched the checks off.
    model.m_checksValues = m_window.GetModel().m_checksValues;

    const SettingRules rules(*m_session);
    Strings all;
    model.GetModelSettingControls(all);
    // Taken before the changes are copied, since FollowChange needs the former values.
    const SettingRules::Memory before = rules.Remember(all);
    const KeyValues& byItself = m_window.GetModel().GetMultiJobInfo()->GetWritten(job)->ofOwnPrinter;
    // Also counts as enabled: QZMMInUse, a setting already written on this printer, and a control
    // for which the model has no answer. Such changes are not withdrawn below.
    const auto isEnabled = [&](const String& key) {
        bool enabled = true;
        return key == Key::QZMMInUse || HasKey(byItself, key) ||
               model.GetJobControlEnabled(own, key, enabled) != kOk || enabled;
    };
    // Tested before and after the copying. If the window changed A and B, and B is disabled until
    // A is set, copying A frees B and its change stays. If B is still disabled afterwards, it goes
    // back to the job's default.
    Strings disabled = start.inWindow.GetChanges(job);
    EraseIf(disabled, isEnabled);

    Strings changes = start.inWindow.CopyChanges(job, model);
    // What was disabled in the job stays as it came, unless another change has freed it.
    EraseIf(disabled, isEnabled);
    for (const String& key : disabled) {
        KeyValue former(key);
        model.GetJobControlDefaultSetting(own, former);
        model.SetControlSetting(key, former.value);
        // A withdrawn change leaves the list, so that the rules do not follow it.
        StrUtl::DeleteKey(changes, key);
    }
    rules.FollowChange(changes, before);
    return {m_session->GetJobManager(), own};
}

int OtherPrinterSession::ApplyPreset(const String& name, TMPLT_TYPE type)
{
    return Apply([&] {
        const QZControlInfo& window = m_window.GetModel();
        QZControlInfo& model = m_session->GetModel();
        // A local preset is read from the window's model and created here under the same name. The
        // deletion below runs whether or not applying it has succeeded.
        if (type == TMPLT_LOCAL) {
            KeyValues settings;
            KeyValues mixedMedia;
            window.GetJobTemplateSettings(name, settings, type);
            window.GetJobTemplateOrigMixedMediaSettings(name, mixedMedia, type);
            model.CreateJobTemplateFromSettings(name, settings, mixedMedia, type);
        }
        const int result = m_session->ApplyJobTemplate(name, type);
        model.DeleteJobTemplate(name, type);
        return result;
    });
}

void OtherPrinterSession::ApplyDefaults(bool factory)
{
    Apply([&] {
        m_session->ApplyDefaults(factory);
        return kOk;
    });
}

// Turns to the selected jobs that belong here, runs `write` once over them together and starts
// them anew. Without such a job nothing is written and the result is kOk.
int OtherPrinterSession::Apply(const std::function<int()>& write)
{
    QZControlInfo& model = m_session->GetModel();
    const std::vector<int> selected = m_window.GetSelectedJobs();
    std::map<int, int> ownJobs;
    std::vector<int> own;
    for (const int job : selected)
        if (std::count(m_jobs.begin(), m_jobs.end(), job)) own.push_back(ownJobs[job] = TurnTo(job).job);
    if (own.empty()) return kOk;
    // TurnTo has left the last job selected alone, so the whole group is selected again before the
    // snapshot is taken.
    model.SetJobSelected(own);
    model.LoadSelectedJobs();
    const JobSnapshot before(model);

    // On failure the window is told nothing. What `write` left in a job here goes at the next
    // TurnTo, which restores the job's start.
    if (const int result = write(); result != kOk) return result;
    // One mapping of media and output bins cannot speak for several jobs.
    if (selected.size() > 1) model.ResetSPDMappingToServerDefault();

    std::map<int, ChangedJob> changed;
    for (const auto& [job, ofJob] : ownJobs)
        changed.emplace(job, ChangedJob{ofJob, before});
    StartAnew(changed);
    return kOk;
}

void OtherPrinterSession::Reset(const std::map<int, Strings>& keysOfJobs)
{
    std::map<int, ChangedJob> changed;
    // Jobs are handled one at a time because their keys may differ. TurnTo restores a single job,
    // so the results of earlier ones stay in this model until StartAnew hands them on together.
    for (const auto& [job, keys] : keysOfJobs) {
        if (!std::count(m_jobs.begin(), m_jobs.end(), job)) continue;
        const int own = TurnTo(job).job;
        const JobSnapshot before(m_session->GetModel());
        ResetToDefaults(own, keys);
        if (!before.IsCurrent()) changed.emplace(job, ChangedJob{own, before});
    }
    if (!changed.empty()) StartAnew(changed);
}

void OtherPrinterSession::ResetToDefaults(int own, const Strings& keys)
{
    QZControlInfo& model = m_session->GetModel();
    const SettingRules rules(*m_session);
    const SettingRules::Memory former = rules.Remember(keys);
    // Keys that are reset together must not block one another halfway. A key that still meets a
    // conflict keeps its value and its recorded choice.
    const ConstraintsSuspended amongThemselves(model, keys);
    for (const String& key : keys) {
        KeyValue byDefault(key);
        if (model.GetJobControlDefaultSetting(own, byDefault) < 0) continue;
        // A value that already equals the default is not set again, but its choice is still
        // forgotten.
        if (byDefault.value != model.GetSetting(key, own) &&
            IsConflict(model.SetControlSetting(key, byDefault.value)))
            continue;
        model.GetMultiJobInfo()->ForgetChoice(own, key);
        if (key == Key::QZMMInUse) model.RestoreJobDefaultMixedMediaSettings(own);
    }
    model.ResetRecords(keys);
    {
        // The scope ends before the rules run, so the checks are suspended for the loading alone.
        const ChecksSuspended asTheyAre(model);
        model.LoadSelectedJobsControls(keys);
    }
    rules.FollowChangesSince(former);
}

bool OtherPrinterSession::Change(int job, const std::function<bool(JPUISession&)>& change)
{
    const int own = TurnTo(job).job;
    QZControlInfo& model = m_session->GetModel();
    QZControlInfo& window = m_window.GetModel();
    // Collected before the change and again after it, so that replacing a value the printer has
    // lost by a listed one counts as well as the reverse.
    Strings unlisted = GetUnlisted(model, own);
    const JobSnapshot before(model);
    const bool hadMixedMedia = model.GetSetting(Key::QZMMInUse, own) == kTrue;
    if (!change(*m_session)) return false;
    const Strings changes = before.GetChanges(own);
    // The host may end what the window may not; the job is without it then whenever it is turned to.
    if (hadMixedMedia && model.GetSetting(Key::QZMMInUse, own) != kTrue)
        model.SetJobControlEnabled(own, Key::QZMMInUse, true);
    const bool isResized =
        Has(changes, model.GetCustomPageSizeWidthKey()) || Has(changes, model.GetCustomPageSizeHeightKey());
    StrUtl::AppendKeys(GetUnlisted(model, own), unlisted, true);
    if (AnyOf(changes, [&](const String& key) { return Has(unlisted, key); }) ||
        (isResized && !window.IsValidCustomSizeSetting(model.GetCustomPageSizeSetting(own)))) {
        // The window's model could not hand it on.
        StartAnew({{job, {own, before}}});
        return true;
    }
    before.CopyChanges(own, window);
    // Noted so that TurnTo counts these settings as enabled and does not withdraw them when it
    // replays the window's changes.
    for (const String& key : changes)
        window.GetMultiJobInfo()->SetOnOwnPrinter(job, {key, model.GetSetting(key, own)});
    return true;
}

void OtherPrinterSession::StartAnew(const std::map<int, ChangedJob>& jobs)
{
    QZControlInfo& window = m_window.GetModel();
    std::vector<int> own;
    {
        // Shown one at a time, so that the changes of a job are copied to that job and not to the
        // others.
        ShownJobs alone(window);
        for (const auto& [job, changed] : jobs) {
            alone.Show({job});
            changed.before.CopyChanges(changed.own, window);
            own.push_back(changed.own);
        }
    }
    QZControlInfo& model = m_session->GetModel();
    // The size before push_back is the number of the entry added below: with one start so far,
    // these jobs get start 1. Older entries stay, because other jobs may still point to them by
    // number.
    for (const auto& [job, changed] : jobs)
        window.GetMultiJobInfo()->CountChangesFrom(job, m_starts.size());
    model.SetJobSelected(own);
    model.LoadSelectedJobs();
    m_starts.push_back({JobSnapshot(window), JobSnapshot(model)});
}
