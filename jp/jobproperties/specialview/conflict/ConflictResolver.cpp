/*
 * Collects, while it is constructed, the conflict on record and the changes that would solve it,
 * for one group of like jobs after the other. Equal changes of several jobs are merged, size names
 * are matched to the new page size, and then each change is tested; if one cannot be set, all are
 * dropped. The first entry of m_conflicts is the setting the user asked for, and the queries and
 * Apply rely on that place. Apply writes the changes and then the request while constraints are
 * suspended, and afterwards lets dependent settings follow, measured against what was remembered
 * before the first write.
 */
#include "ConflictResolver.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ForeignSettings.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/OneJobAtATime.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/jobview/PageTexts.h"
#include "jp/jobproperties/ui/framework/JPUIBase.h"

#include <algorithm>

namespace
{
String GetDocumentSize(const JPUISession& session)
{
    if (UIBase_X* control = session.GetMainUI().GetUIBaseFromKeyword(Key::PageSize))
        return control->GetUIText();
    String size;
    String name;
    session.GetModel().GetControlCurrentSetting(Key::PageSize, size);
    session.GetModel().GetControlOptionNameFromKey(Key::PageSize, size, name, -1);
    return name;
}

bool IsOfJob(const ConflictResolver::Change& change, int job)
{
    // An empty list stands for all jobs that are edited.
    return change.jobs.empty() || std::count(change.jobs.begin(), change.jobs.end(), job);
}

/// The conflict on record may be that of another job. If this one has a conflict, it is on record then.
bool HasConflict(QZControlInfo& printer, const KeyValue& request)
{
    QZSettingControl* control = printer.FindSettingControl(request.key);
    return control && IsConflict(control->HandleConstraints(request.value));
}
}  // namespace

ConflictResolver::ConflictResolver(JPUISession& session, const String& documentSize)
    : m_session(session), m_documentSize(documentSize.empty() ? GetDocumentSize(session) : documentSize)
{
    QZControlInfo& model = session.GetModel();
    const std::vector<int> loaded = model.m_loadedJobs;
    const auto isOfOtherPrinter = [&](int job) { return session.GetJobManager().IsOfOtherPrinter(job); };
    std::vector<int> ofModel = loaded;
    EraseIf(ofModel, isOfOtherPrinter);
    // With at most one job, and that of the window's printer, the record can be read as it stands.
    // Otherwise the request has to be tried again in the jobs, and without a request nothing is
    // examined, which leaves the conflict unresolvable.
    if (loaded.size() < 2 && ofModel.size() == loaded.size()) {
        Examine({});
    } else if (const KeyValue request = GetRequest(); !request.key.empty()) {
        // The request is entered first so that it stays at the front whichever job adds its
        // conflicts next; Add skips it when it comes again.
        m_conflicts = {request};
        {
            OneJobAtATime jobs(model, ofModel);
            // One job answers for all that are alike. If jobs 1 and 3 are alike and 2 is not, the
            // request is tried in 1 and in 2, and what is found in 1 is entered for {1, 3}.
            for (const std::vector<int>& alike : jobs.GroupAlikeJobs(true)) {
                jobs.TurnTo(alike.front());
                if (HasConflict(model, request)) Examine(alike);
            }
        }
        for (const int job : loaded)
            if (isOfOtherPrinter(job)) ExamineOnOwnPrinter(job, request);
    }
    // A change that all jobs need is marked by an empty list: {1, 3} merged with {2} has three of
    // three jobs and is cleared. The later steps read empty as all.
    for (Change& change : m_changes)
        if (change.jobs.size() == loaded.size()) change.jobs.clear();

    // This has to come before CanSet, which tests the proposed values that are corrected here, and
    // after the lists are cleared, since FindSizeName compares them.
    MatchSizeNames();
    // A solution needs at least two conflicting settings, the request and one against it, and at
    // least one change. The costly test of the changes comes last.
    m_resolvable =
        m_resolvable && m_conflicts.size() > 1 && !m_changes.empty() &&
        std::all_of(m_changes.begin(), m_changes.end(), [this](auto& change) { return CanSet(change); });
    // Without a way out for one job, none changes.
    if (!m_resolvable) m_changes.clear();
}

// ---------------------------------------------------------------------- The solution

void ConflictResolver::Examine(const std::vector<int>& jobs)
{
    KeyValues conflicts;
    KeyValues changes;
    // The flag goes only from true to false, so one job without a solution decides for all. Its
    // conflicts are added nevertheless, to be shown.
    if (!m_session.GetConstraintInfo(conflicts, changes)) m_resolvable = false;
    Add(conflicts, changes, jobs);
}

KeyValue ConflictResolver::GetRequest() const
{
    KeyValues conflicts;
    KeyValues changes;
    m_session.GetModel().GetConstraintInfo(conflicts, changes);
    // The model lists the requested setting first. With nothing on record the pair is empty, which
    // the constructor tests by its key.
    return conflicts.empty() ? KeyValue() : conflicts.front();
}

void ConflictResolver::ExamineOnOwnPrinter(int job, const KeyValue& request)
{
    const QZControlInfo& model = m_session.GetModel();
    // A job whose printer does not offer the requested value is not touched by the request and
    // adds nothing.
    if (!model.GetMultiJobInfo()->IsOffered(job, request.key, request.value)) return;
    QZControlInfo& printer = m_session.GetJobManager().TurnTo(job).manager.GetModel();
    if (!HasConflict(printer, {request.key, Translate(request, model, printer)})) return;

    KeyValues conflicts;
    KeyValues changes;
    if (!printer.GetConstraintInfo(conflicts, changes)) m_resolvable = false;
    // The values come back in the terms of the job's printer. Translated to those of the window's
    // model, they can be compared and merged with the changes of the other jobs.
    for (KeyValues* settings : {&conflicts, &changes})
        for (KeyValue& setting : *settings)
            setting.value = Translate(setting, printer, model);
    Add(conflicts, changes, {job});
}

void ConflictResolver::Add(const KeyValues& conflicts, const KeyValues& changes, const std::vector<int>& jobs)
{
    for (const KeyValue& conflict : conflicts)
        if (StrUtl::FindKeyValue(m_conflicts, conflict) < 0) m_conflicts.push_back(conflict);
    // Two neighbouring entries make one change, the current value and then the proposed one: four
    // entries give two changes. An entry without a partner is left out, and an empty list ends the
    // loop at once.
    for (size_t i = 0; i + 1 < changes.size(); i += 2)
        AddChange({changes[i].key, changes[i].value, changes[i + 1].value, jobs});
}

void ConflictResolver::AddChange(const Change& change)
{
    // The current value counts too. A setting that goes from A to C in job 1 and from B to C in
    // job 2 stays two changes, while two jobs going from A to C share one.
    const auto same = std::find_if(m_changes.begin(), m_changes.end(), [&](const Change& known) {
        return known.keyword == change.keyword && known.current == change.current &&
               known.proposed == change.proposed;
    });
    if (same == m_changes.end())
        m_changes.push_back(change);
    else
        same->jobs.insert(same->jobs.end(), change.jobs.begin(), change.jobs.end());
}

// A size name is that of a family's member, so it goes with the family and with the size of the pages.
void ConflictResolver::MatchSizeNames()
{
    const auto dropsEntry = [](const Change& change) {
        return change.keyword == Key::QZPCMID && change.proposed == kNoMedium;
    };
    // For this key the test comes down to whether the model supports families. Without them the
    // proposed size names stand.
    if (!IsFamilyKey(Key::QZPCMID)) return;
    // Once the solution takes the catalog entry away there is no family left to name a size, so
    // the name becomes empty. Otherwise it is the name of the member in the new page size, or the
    // proposed one if none is found.
    const bool dropped = AnyOf(m_changes, dropsEntry);
    for (Change& change : m_changes)
        if (change.keyword == Key::QZSizeName)
            change.proposed = dropped ? String() : FindSizeName(change).value_or(change.proposed);
}

/// In the size that the solution gives the same jobs; nothing where the family has no such member.
std::optional<String> ConflictResolver::FindSizeName(const Change& sizeName) const
{
    const QZControlInfo& model = m_session.GetModel();
    // The job lists must be equal, so a new page size for other jobs does not rename the size of
    // these.
    const auto size = std::find_if(m_changes.begin(), m_changes.end(), [&](const Change& change) {
        return change.keyword == model.GetPaperSizeKey() && change.jobs == sizeName.jobs;
    });
    if (size == m_changes.end()) return std::nullopt;
    // The first job speaks for the others in the list; an empty list asks for the selected jobs.
    const String family =
        model.GetSetting(Key::QZPCMID, sizeName.jobs.empty() ? kSelectedJobs : sizeName.jobs.front());
    Strings names;
    model.GetPCFamilySizeNameOptionsWithSetting(family, {Key::PageSize, size->proposed}, false, {}, {}, false,
                                                names);
    if (names.empty()) return std::nullopt;
    return names.front();
}

bool ConflictResolver::IsFamilyKey(const String& keyword) const
{
    return (keyword == Key::QZPCMID || keyword == Key::QZSizeName) &&
           m_session.GetModel().IsPCFamilySupported();
}

bool ConflictResolver::CanSet(const Change& change) const
{
    QZControlInfo& model = m_session.GetModel();
    std::vector<int> jobs = change.jobs.empty() ? model.m_loadedJobs : change.jobs;
    const auto isOfOtherPrinter = [this](int job) { return m_session.GetJobManager().IsOfOtherPrinter(job); };
    // Jobs of other printers are tested one by one on their own model, with the value translated
    // for it. The remaining jobs are tested together on the window's model below.
    const bool canOthers = std::all_of(jobs.begin(), jobs.end(), [&](int job) {
        if (!isOfOtherPrinter(job)) return true;
        const QZControlInfo& printer = m_session.GetJobManager().TurnTo(job).manager.GetModel();
        const KeyValue setting(change.keyword, change.proposed);
        return printer.JobsControlValueCanBeSet({setting.key, Translate(setting, model, printer)});
    });
    EraseIf(jobs, isOfOtherPrinter);
    // If no job of the window's printer is left, the answer of the others is final, and so is a
    // refusal by one of them.
    if (jobs.empty() || !canOthers) return canOthers;

    // What a catalog entry holds fixed is free again when the solution changes that entry.
    const bool freesMedia =
        AnyOf(m_changes, [this](const Change& other) { return IsFamilyKey(other.keyword); });
    // The controls are enabled for the test only. No return may come before
    // EnableDisablePCRelatedControls below, or they would stay so.
    if (freesMedia) m_session.EnablePCRelatedControls();

    bool settable = false;
    {
        // The block limits the test to the jobs concerned and ends that before the controls are
        // set back.
        const LoadedJobs concerned(model, jobs);
        settable = model.JobsControlValueCanBeSet({change.keyword, change.proposed});
    }
    if (freesMedia) m_session.EnableDisablePCRelatedControls();
    return settable;
}

bool ConflictResolver::IsAutoSolved() const
{
    // A resolvable conflict has at least one change and two conflicts, so all_of is not true for
    // want of changes, and the first conflict that the next method reads exists.
    return m_resolvable && std::all_of(m_changes.begin(), m_changes.end(),
                                       [this](const Change& change) { return IsAutoSolved(change); });
}

bool ConflictResolver::IsAutoSolved(const Change& change) const
{
    // All printers concerned must agree. They are asked about the current value, the one that
    // stands against the request, not about the proposed one.
    const std::set<const QZControlInfo*> printers = GetPrinters(change.jobs);
    return std::all_of(printers.begin(), printers.end(), [&](const QZControlInfo* printer) {
        return printer->IsAutoSolvedConstraint(m_conflicts.front(), {change.keyword, change.current});
    });
}

std::set<const QZControlInfo*> ConflictResolver::GetPrinters(const std::vector<int>& jobs) const
{
    const QZControlInfo& model = m_session.GetModel();
    // A set, so three jobs on two printers give two models. With no job loaded the window's model
    // stands in, and callers get at least one.
    std::set<const QZControlInfo*> printers;
    for (const int job : jobs.empty() ? model.m_loadedJobs : jobs)
        printers.insert(&model.GetMultiJobInfo()->GetPrinter(job));
    if (printers.empty()) printers.insert(&model);
    return printers;
}

bool ConflictResolver::ChangesOnly(const Strings& keywords) const
{
    return m_resolvable && std::all_of(m_changes.begin(), m_changes.end(),
                                       [&](const Change& change) { return Has(keywords, change.keyword); });
}

bool ConflictResolver::IsMixedMediaOff(const Change& change) const
{
    // Turning this off deletes the entries of the job, so it is confirmed and written differently
    // from other changes.
    return change.keyword == Key::QZMMInUse && change.proposed == kFalse;
}

bool ConflictResolver::DeletesMixedMedia() const
{
    return std::any_of(m_changes.begin(), m_changes.end(),
                       [this](auto& change) { return IsMixedMediaOff(change); });
}

KeyValues ConflictResolver::GetKeySettings() const
{
    KeyValues settings;
    // There is one value for each changed keyword: if the solution has A for job 1 and B for job
    // 2, the first in the list is taken.
    for (const Change& change : m_changes)
        if (!HasKey(settings, change.keyword)) settings.emplace_back(change.keyword, change.proposed);
    if (!m_conflicts.empty()) settings.push_back(m_conflicts.front());
    return settings;
}

// ---------------------------------------------------------------------- In the user's words

String ConflictResolver::GetName(const String& keyword) const
{
    String name;
    m_session.KeyToDisplayString(keyword, name);
    // The model makes this control itself, and names neither it nor its options.
    if (name.empty() && keyword == Key::QZMMInUse) return UILanguageManager::Localize(L"Mixed Media");
    // The window's name comes first; after that, the first printer that has a name for the
    // control.
    for (const QZControlInfo* printer : GetPrinters({}))
        if (const QZControl* control = printer->FindQZControlFromKeyword(keyword); control && name.empty())
            name = control->m_name;
    return name;
}

/// Where the job does not let its entries go, the user can still see which of them stand against the request.
String ConflictResolver::NameBlockingEntries() const
{
    // Needs at least one conflict, since it reads the request from the front of the list.
    const KeyValue& request = m_conflicts.front();
    String names;
    for (const int loaded : m_session.GetModel().m_loadedJobs) {
        const auto& [manager, job] = m_session.GetJobManager().TurnTo(loaded);
        const QZControlInfo& printer = manager.GetModel();
        const QZOptionControl* control = printer.FindOptionControl(request.key);
        const QZOption* option =
            control ? control->GetOptionByOptionKeyword(Translate(request, m_session.GetModel(), printer))
                    : nullptr;
        const QZMixedMediaInfo* entries = printer.GetMixedMediaInfo();
        enumMMSettingType kind = MM_NONE;
        KeyValues properties;
        String range;
        // The loop does not start if this printer lacks the requested option or has no mixed
        // media, and it ends when GetSetting finds no further entry.
        for (int i = 0; option && entries && entries->GetSetting(i, kind, properties, range, job); ++i) {
            if (entries->IsOptionConstrainedBySettings(option, control, properties, nullptr, false, false)) {
                const String name = DescribeMixedMedia(m_session, kind, range);
                if (!names.Contains(name)) names += (names.empty() ? L"" : L", ") + name;
            }
            // The next entry must not be judged by the settings of this one.
            properties.clear();
        }
    }
    return names;
}

String ConflictResolver::GetValueText(const KeyValue& setting, const std::vector<int>& jobs) const
{
    if (setting.value == L"SameAsPageSize") return m_documentSize;
    String text;
    // The first of the jobs is asked for the name, and the printers of the edited jobs are tried
    // while the text is still empty.
    m_session.GetModel().GetControlOptionNameFromKey(setting.key, setting.value, text,
                                                     jobs.empty() ? kSelectedJobs : jobs.front());
    for (const QZControlInfo* printer : GetPrinters({}))
        if (text.empty()) printer->GetControlOptionNameFromKey(setting.key, setting.value, text, -1);
    // Where the solution keeps the mixed media, the entries that stand in the way say more than
    // the state of the setting.
    if (setting.key == Key::QZMMInUse && !DeletesMixedMedia()) text = NameBlockingEntries();
    if (setting.key == Key::QZMMInUse && (text.empty() || text == setting.value))
        return text == kTrue ? UILanguageManager::Localize(L"On") : UILanguageManager::Localize(L"Off");
    return text;
}

// ---------------------------------------------------------------------- Applying

void ConflictResolver::Apply(const Strings& kept)
{
    if (m_conflicts.empty()) return;
    std::vector<Change> changes = m_changes;
    // The request goes last, after the settings that stand against it have changed. Its empty list
    // makes it count for all jobs.
    changes.push_back({m_conflicts.front().key, {}, m_conflicts.front().value, {}});

    Strings keys;
    for (const Change& change : changes)
        keys.push_back(change.keyword);
    const SettingRules rules(m_session);
    // A medium whose size name changes with the size of the pages stays.
    Strings settled = keys;
    // Neither the changed settings nor the kept ones may be altered again by the rules that run at
    // the end.
    StrUtl::AppendKeys(kept, settled, true);
    if (Has(keys, Key::QZSizeName)) StrUtl::AppendKeys({Key::QZPCMID}, settled, true);
    // Must be taken before the first write, as FollowChangesSince compares with it.
    SettingRules::Memory before = rules.Remember(settled);
    // What changes in other jobs may still follow in this one.
    for (auto& [job, settings] : before)
        EraseIf(settings, [&, job = job](const KeyValue& setting) {
            return Has(keys, setting.key) && !AnyOf(changes, [&](const Change& change) {
                       return change.keyword == setting.key && IsOfJob(change, job);
                   });
        });
    {
        // Covers all the writes and ends with the block, before the rules follow the changes.
        const ConstraintsSuspended suspended(m_session.GetModel(), keys);
        for (const Change& change : changes) {
            Write(change);
            if (!IsMixedMediaOff(change)) m_session.UpdateControlUpdateKeys(change.keyword);
        }
    }
    rules.FollowChangesSince(before, true);
}

bool ConflictResolver::ApplyUnasked(const Strings& kept)
{
    // Nothing has been written when this returns false, so the caller can still ask the user.
    if (!IsAutoSolved() || DeletesMixedMedia() ||
        AnyOf(m_changes, [&](const Change& change) { return Has(kept, change.keyword); }))
        return false;
    Apply(kept);
    return true;
}

void ConflictResolver::Write(const Change& change)
{
    // The solution is free of conflicts as a whole, but not after each step.
    QZControlInfo& model = m_session.GetModel();
    const ChecksSuspended unchecked(model);
    // Here an empty list becomes the selected jobs.
    const std::vector<int> jobs = change.jobs.empty() ? m_session.GetSelectedJobs() : change.jobs;
    for (const int job : jobs)
        model.GetMultiJobInfo()->SetOnOwnPrinter(job, {change.keyword, change.proposed});
    const QZSettingControl* control = model.FindSettingControl(change.keyword);
    // The window's model may lack the control; the jobs of other printers have their value by now.
    if (!control) return;
    {
        // The selection is narrowed to the jobs concerned, and the block ends before the last
        // step, which needs the user's own selection again.
        const SelectedJobs concerned(model, jobs);
        if (IsMixedMediaOff(change)) {
            model.ResetMixedMedia(kSelectedJobs, false);
            return;
        }
        model.SetControlSetting(change.keyword, change.proposed);
        model.GetMultiJobInfo()->KeepChoice({change.keyword, change.proposed});
    }
    // The change may concern only some of the selected jobs, so the current setting is worked out
    // anew from all of them.
    model.SetControlCurrentSetting(change.keyword,
                                   control->GetMultipleJobsSetting(m_session.GetSelectedJobs()));
}
