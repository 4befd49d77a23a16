// The Reset command: every setting of the container goes back to its default, job by job.
#include "JPUIContainer.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/OneJobAtATime.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/rules/TurnedSetting.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <array>

namespace
{
// Reads the default under job number 0 and not for a particular job, just as
// IsDocumentSizeControlEnabled asks job 0 for the enabled state.
String DefaultPageSize(const QZControlInfo& model)
{
    KeyValue size(Key::PageSize);
    model.GetJobControlDefaultSetting(0, size);
    return size.value;
}

/// While three sides are trimmed, the paper is chosen with the trims, and goes back with them.
bool ResetsPaperOfTrimmer(JPUISession& session, const Strings& keys, int job)
{
    // Both must hold: the trimmer is among the keys being reset, and it is one of the reasons why
    // the paper size is disabled in this job. A paper that was chosen without the trimmer is
    // therefore not drawn in.
    const Strings reasons = SettingRules(session).GetDisablingKeys(session.GetModel().GetPaperSizeKey(), job);
    return Has(keys, Key::QZTrimmerCrossProcess) && Has(reasons, Key::QZTrimmerCrossProcess);
}

/// Curves, profiles and expert settings go with the color mode, and so they come back with it.
bool ResetsColorMode(const QZControlInfo& model, const Strings& keys, int job)
{
    // True as soon as one of the two keys is being reset, has a default and differs from it in
    // this job. A job that already has its default color mode gets no extra keys, so its curves
    // are not drawn in by this.
    return AnyOf(std::array{Key::QZColorMode, Key::QZProcessNColorants}, [&](const wchar_t* key) {
        KeyValue byDefault(key);
        return Has(keys, key) && model.GetJobControlDefaultSetting(job, byDefault) >= 0 &&
               model.GetSetting(key, job) != byDefault.value;
    });
}

/// What only that job's own printer has on the page.
Strings GetKeysOfOwnPrinter(const QZControlInfo& model, const String& page, int job)
{
    // The addresses are compared because GetPrinter may hand back the window's own model, which
    // has nothing to add.
    const QZControlInfo& printer = model.GetMultiJobInfo()->GetPrinter(job);
    Strings keys;
    if (&printer != &model) printer.GetGroupSettingsControlKeys(page, keys, true);
    // Keys that the window's model knows too are dropped. What remains takes the first branch of
    // RestoreControlDefaultSetting, which checks but does not write.
    EraseIf(keys, [&](const String& key) { return model.FindSettingControl(key); });
    return keys;
}

/// Those that are shown, and what this job gets back along with them.
Strings GetKeysOfJob(JPUISession& session, const Strings& shown, const String& page, int job, Strings more)
{
    // The result is the shown keys followed by this job's extras. It differs from job to job,
    // because the trimmer and color mode tests read the job's current settings.
    const QZControlInfo& model = session.GetModel();
    StrUtl::AppendKeys(GetKeysOfOwnPrinter(model, page, job), more, true);
    if (ResetsPaperOfTrimmer(session, shown, job)) {
        more.insert(more.end(), {model.GetPaperSizeKey(), Key::QZPCMID, model.GetCustomPageSizeWidthKey(),
                                 model.GetCustomPageSizeHeightKey()});
        if (model.IsPCFamilySupported()) more.emplace_back(Key::QZSizeName);
    }
    if (ResetsColorMode(model, shown, job)) {
        model.GetHuevantExpertKeys(more, false);
        if (model.FindSettingControl(Key::QZCurveAdjust)) more.emplace_back(Key::QZCurveAdjust);
    }
    // The caller has taken the locked keys out of the shown ones only. The extras gathered here
    // have not been through that yet.
    if (session.GetUiType().printingDriver) session.DeleteLockedKeysFromSet(more);
    Strings keys = shown;
    StrUtl::AppendKeys(more, keys, true);
    // The sheet of a new imposition goes back with that.
    const JPJob* found = session.GetJobManager().GetJob(job);
    // Comes last so that it also removes the custom width and height that the trimmer branch may
    // have added. GetJob can give null, and then nothing is removed.
    if (found && found->m_bImposedJob && found->HasNewImposition())
        EraseIf(keys, [&](const String& key) {
            return IsOneOf(
                key, {Key::PageSize, model.GetCustomPageSizeWidthKey(), model.GetCustomPageSizeHeightKey()});
        });
    return keys;
}

// Lock and visibility are asked for separately. Where the model answers one of them with a
// negative result, that state stays as it is and the other is still restored.
void RestoreLocksAndHiding(QZControlInfo& model, const Strings& keys)
{
    for (const String& key : keys) {
        bool state = false;
        if (model.GetControlDefaultLocked(key, state) >= 0) model.SetControlLocked(key, state);
        if (model.GetControlDefaultShown(key, state) >= 0) model.SetControlShowHide(key, state);
    }
}
}  // namespace

// Starts from the controls of the page and adds the keys that belong to them without being listed
// themselves: custom dimensions, ranges and mixed media. Each addition depends on its leading key
// being on the page.
void JPUIContainer::GetUIKeysToBeReset(Strings& keys)
{
    const QZControlInfo& model = Model();
    GetUIControlKeys(keys, false);
    if (Has(keys, model.GetPaperSizeKey())) {
        keys.insert(keys.end(), {model.GetCustomPageSizeWidthKey(), model.GetCustomPageSizeHeightKey()});
        if (Session().GetUiType().embedded && IsDocumentSizeControlEnabled())
            keys.insert(keys.end(),
                        {model.GetCustomDocumentSizeWidthKey(), model.GetCustomDocumentSizeHeightKey()});
    }
    Strings ranges;
    if (Has(keys, Key::QZClearDryInk_RangeType)) model.GetCDIPageRangeKeys(ranges);
    StrUtl::AppendKeys(ranges, keys, false);
    if (Has(keys, model.GetPageRangeKey())) model.GetVDPRangeKeys(keys);
    if (Has(keys, Key::QZImageWiseRange))
        StrUtl::AppendKeys({Key::QZImageWise_RangeType, Key::QZImageWise_RangeValue}, keys, true);
    if (!GetMixedMediaUI()) return;
    // Parts of the job that are finished apart are entries too.
    if (const String apart = model.GetFinishInUseKey(); !apart.empty()) keys.push_back(apart);
    // The key stands for all mixed media settings. RestoreControlDefaultSettings skips it in its
    // pass over the keys and handles it after the others.
    keys.push_back(model.GetMixedMediaKey());
}

bool JPUIContainer::IsDocumentSizeControlEnabled() const
{
    // Starts as false, so the control counts as disabled if the model does not fill in a state.
    bool enabled = false;
    Model().GetJobControlEnabled(0, Key::PageSize, enabled);
    return enabled;
}

// Returns false when no job was reset, for example when the user cancelled for each one. The
// records and the curve and output profile options are then left alone.
bool JPUIContainer::ResetJobsSettings(bool update)
{
    JPUISession& session = Session();
    Strings keys;
    GetResetKeys(keys);
    if (session.GetUiType().printingDriver) session.DeleteLockedKeysFromSet(keys);
    // A copy is needed because ResetJobsControlSettings lengthens its list with whatever else has
    // changed, while the records are reset for the keys of the page only.
    const Strings shown = keys;
    const std::vector<int> jobs = ResetJobsControlSettings(keys, update);
    if (jobs.empty()) return false;
    {
        // What a cancelled reset has left alone keeps its records too.
        const SelectedJobs reset(Model(), jobs);
        Model().ResetRecords(shown);
    }
    session.SetCurvePresetOptions(false);
    session.ResetQZOutProfileControlOption(false);
    return true;
}

// Returns the jobs that were reset and leaves in keys everything that may need redrawing. Each job
// is reset or rolled back by itself, then the controls are loaded again, dependent settings
// follow, and other printers and windows are told last.
std::vector<int> JPUIContainer::ResetJobsControlSettings(Strings& keys, bool update)
{
    JPUISession& session = Session();
    QZControlInfo& model = Model();
    const std::vector<int> jobs = session.GetSelectedJobs();
    // Must be taken before the first write, since a cancelled job is put back from it.
    const JobSnapshot asTheyWere(model);
    const Strings takenBack = session.GetTurnedSetting().TakeBack(keys);
    // The lists of all jobs are made before any job is reset. ResetsColorMode compares current
    // values with defaults, so after the color mode had gone back it would answer false and the
    // curves would be missed.
    std::map<int, Strings> keysOfJobs;
    for (const int job : jobs)
        keysOfJobs[job] = GetKeysOfJob(session, keys, GetGroup().key, job, GetMoreResetKeys(job));
    Strings everyKey;
    model.GetModelSettingControls(everyKey);
    const SettingRules rules(session);
    // Every setting is remembered, not only those being reset, because the lists still grow by
    // what the solutions of conflicts change.
    SettingRules::Memory before = rules.Remember(everyKey);
    std::vector<int> done;
    std::map<int, Strings> onOtherPrinters;
    {
        // The block matters: when it ends, the destructor shows the values shared by all selected
        // jobs again, and only then may the controls be loaded from the jobs.
        OneJobAtATime checks(model, jobs);
        for (auto& [job, ofJob] : keysOfJobs) {
            checks.TurnTo(job);
            Strings solved;
            if (RestoreControlDefaultSettings(ofJob, job, solved)) {
                done.push_back(job);
                // What a solution has changed stays so.
                onOtherPrinters[job] = ofJob;
                // The copy is made before the solved keys are appended to ofJob below, and keys
                // changed by a solution are taken out. Another printer thus does not reset what
                // the user has just accepted.
                EraseIf(onOtherPrinters[job], [&](const String& key) { return Has(solved, key); });
            } else {
                // Cancelling undoes this job only. The loop goes on, so with three jobs and a
                // cancel in the second, the first and third are still reset.
                asTheyWere.Restore(job);
            }
            StrUtl::AppendKeys(solved, ofJob, true);
            // The keys of a cancelled job are added too, so that its controls are loaded and drawn
            // again after the rollback.
            StrUtl::AppendKeys(ofJob, keys, true);
        }
    }
    // The rest may follow from these.
    for (auto& [job, former] : before)
        EraseIf(former, [&ofJob = keysOfJobs[job]](auto& setting) { return !Has(ofJob, setting.key); });
    {
        // Loading values that the jobs already have must not raise a conflict. The block ends
        // before FollowChangesSince, so the checks are back by then.
        const ChecksSuspended asTheyAre(model);
        model.LoadSelectedJobsControls(keys);
    }
    StrUtl::AppendKeys(rules.FollowChangesSince(before), keys, true);
    StrUtl::AppendKeys(takenBack, keys, true);
    // A cancelled job has no entry in the map, so nothing asks for its reset on another printer.
    for (const auto& printer : session.GetJobManager().GetOtherPrinters())
        printer->Reset(onOtherPrinters);
    // Also after a conflict, which was solved in view of one job's medium.
    session.UpdateSizeNameUIOptions();
    session.EnableDisablePCRelatedControls();

    // Without update the controls are not redrawn here, but the change is still announced.
    if (update) UpdateControls(keys, true);
    session.OnControlSettingChange(true, {});
    return done;
}

// Gives a negative result when there is no default, when a check fails or when the write fails.
// Callers ask the user only if that is a conflict; any other failure passes over the key.
int JPUIContainer::RestoreControlDefaultSetting(const String& key, int job, const JobPlace& own)
{
    KeyValue setting(key);
    if (!Model().FindSettingControl(key)) {
        // That printer writes it itself: see OtherPrinter::Reset.
        const QZControlInfo& printer = own.manager.GetModel();
        // A value that is already the default is not checked, as nothing would change.
        const bool changes = printer.GetJobControlDefaultSetting(own.job, setting) >= 0 &&
                             setting.value != printer.GetSetting(key, own.job);
        return changes ? CheckInEachJob(Session(), setting) : kOk;
    }
    int result = Model().GetJobControlDefaultSetting(job, setting);
    // Another printer than the window's has not been asked yet.
    if (result >= 0 && setting.value != Model().GetSetting(key, job))
        result = CheckInEachJob(Session(), setting);
    // Reached with a negative result if there is no default or the check found a conflict, and
    // then nothing is written. The recorded choice is forgotten only after a successful write.
    if (result >= 0) result = Model().SetJobControlSetting(job, setting);
    if (result >= 0) Model().GetMultiJobInfo()->ForgetChoice(job, key);
    return result;
}

// Returns false only when the user cancels a conflict; the caller then restores the job. Into
// changed go the other keys that accepted solutions have written.
bool JPUIContainer::RestoreControlDefaultSettings(const Strings& keys, int job, Strings& changed)
{
    QZControlInfo& model = Model();
    const UiType& type = Session().GetUiType();
    const String mixedMediaKey = model.GetMixedMediaKey();
    // Both scopes cover the keys of this reset, one on the window's model and one on the job's own
    // printer. Keys of an accepted solution have to be added to both, as resetOne does.
    ConstraintsSuspended settled(model, keys);
    const JobPlace own = Session().GetJobManager().TurnTo(job);
    ConstraintsSuspended settledOnOwnPrinter(own.manager.GetModel(), keys);
    bool dropMixedMedia = false;

    const auto resetOne = [&](const String& key) {
        // These count as done, because a false would end the whole pass.
        if (key == mixedMediaKey || (type.driver && !Session().CanResetControl(key))) return true;
        if (!IsConflict(RestoreControlDefaultSetting(key, job, own))) return true;

        KeyValues solution;
        if (!AskForResetSolution(key, job, solution)) return false;
        Strings others = KeysOf(solution);
        dropMixedMedia |= Has(others, mixedMediaKey);
        // The key itself is left out, since it was to be reset anyway and the caller treats the
        // rest as changed by the solution.
        StrUtl::DeleteKey(others, key);
        settled.Add(others);
        settledOnOwnPrinter.Add(others);
        SetJobControlSettings(job, solution);
        StrUtl::AppendKeys(others, changed, true);
        return true;
    };

    // Moves the constraints to the default size before the keys are reset; the failure branch
    // below calls it with false for the way back.
    if (type.embedded) CreateSameAsPageSizeConstraintForDocumentSizeOption(keys, true);
    const bool withMixedMedia = Has(keys, mixedMediaKey);
    // The order of the operands matters: all_of stops at the first cancel, and mixed media is
    // restored only once every ordinary key has gone through.
    if (!std::all_of(keys.begin(), keys.end(), resetOne) ||
        (withMixedMedia && !RestoreMixedMediaDefaultSettings(job, own, changed))) {
        if (type.embedded) CreateSameAsPageSizeConstraintForDocumentSizeOption(keys, false);
        return false;
    }
    // A solution touched mixed media although it was not part of this reset, so its settings have
    // not been restored above.
    if (dropMixedMedia && !withMixedMedia) model.ResetMixedMedia(job, false);
    if (type.savesLocks) RestoreLocksAndHiding(model, keys);
    return true;
}

bool JPUIContainer::AskForResetSolution(const String& key, int job, KeyValues& solution)
{
    // For the print size the dialog is given the label of the default document size instead of
    // asking the model, but only where the document size can be set.
    if (key != Key::QZPrintSize || !Session().GetUiType().embedded || !IsDocumentSizeControlEnabled())
        return OpenJobConstraintDlg(this, job, solution);
    String documentSize;
    Model().GetControlOptionNameFromKey(Key::PageSize, DefaultPageSize(Model()), documentSize, kSelectedJobs);
    return OpenJobConstraintDlg(this, solution, documentSize);
}

bool JPUIContainer::RestoreMixedMediaDefaultSettings(int job, const JobPlace& own, Strings& changed)
{
    QZControlInfo& model = Model();
    // Read before anything is written, because a cancel writes this value back.
    KeyValue former(model.GetMixedMediaKey());
    KeyValue byDefault(former.key);
    model.GetJobControlSetting(job, former);
    model.GetJobControlDefaultSetting(job, byDefault);

    // Only switching mixed media on is checked for conflicts. With any other default the settings
    // are restored straight away.
    if (byDefault.value == kTrue) {
        model.CreateMixedMediaConstraints(job, true);
        KeyValues solution;
        // The dialog opens only after a conflict. Without one, accepted is true and the solution
        // stays empty, so there is nothing further to write.
        const bool accepted = !IsConflict(RestoreControlDefaultSetting(former.key, job, own)) ||
                              OpenJobConstraintDlg(this, job, solution);
        SetJobControlSettings(job, accepted ? solution : KeyValues{former});
        // Stands before the return so that the temporary constraints go away after a cancel too.
        model.RestoreMixedMediaConstraints();
        if (!accepted) return false;
        StrUtl::AppendKeys(KeysOf(solution), changed, true);
    }
    model.RestoreJobDefaultMixedMediaSettings(job);
    return true;
}

// "Same as document size" is blocked by whatever blocks that size, so its constraints move with the reset.
void JPUIContainer::CreateSameAsPageSizeConstraintForDocumentSizeOption(const Strings& keys, bool before)
{
    if (!Has(keys, Key::PageSize) || !IsDocumentSizeControlEnabled()) return;
    // With A4 set and Letter as default, true removes the constraints of A4 and creates those of
    // Letter, and false does the reverse. The current size is read anew at each call.
    const String current = Model().GetSetting(Key::PageSize);
    const String byDefault = DefaultPageSize(Model());
    Model().RemoveConstraintsFromSameAsPageSize(before ? current : byDefault);
    Model().CreateSameAsPageSizeConstraints(before ? byDefault : current);
}

void JPUIContainer::RestorePPDDefaults(const Strings& keys)
{
    for (const String& key : keys) {
        String value;
        // A key without a default in the printer description keeps its setting. The others are
        // converted first, as the description's own form is not the one the controls take.
        if (Model().GetControlPPDDefault(key, value) < 0) continue;
        Model().ConvertSettingToUI(key, value);
        Model().SetControlSetting(key, value);
    }
}

void JPUIContainer::ResetUIUnit()
{
    const String unit = Model().GetDefaultUnit();
    for (JPUIBase* control : GetControls()) {
        // Held until the end of each pass, so it covers the change of unit.
        const auto updating = control->Updating();
        control->ResetUnit(unit);
    }
}
