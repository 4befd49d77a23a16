/*
 * Moves the selected jobs between plain, ganged-up and booklet printing by writing the booklet
 * type, and gives them back what they last had in a mode. Select and Reset both run through
 * Change, which stores the present state, lets a callback write and then shows what changed. Enter
 * returns to the stored states if the selected jobs have them with one common type; otherwise it
 * starts from the server's defaults and the first type of the mode. The writing steps share one
 * order: SettingRules memorizes the old values, the new ones are written, then the rules follow
 * the difference.
 */
#include "BookletModes.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/JobEntries.h"
#include "jp/jobproperties/jpmanager/rules/OneJobAtATime.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/rules/SheetPaper.h"
#include "jp/jobproperties/jpmanager/rules/TurnedSetting.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/framework/ScopedFlag.h"

namespace
{
/// With the lengths of a custom size.
Strings GetPaperKeys(const QZControlInfo& model)
{
    return {Key::PageSize,
            Key::QZPrintSize,
            model.GetCustomPageSizeWidthKey(),
            model.GetCustomPageSizeHeightKey(),
            Key::QZPCMID,
            Key::QZSizeName};
}

/// What a medium of the catalog fixes.
Strings GetMediumKeys(const QZControlInfo& model)
{
    // The values filled in here are dropped; callers need just the keys and read each job's own
    // values.
    KeyValues settings;
    model.GetMediaKeysRelatedToPC(settings);
    return KeysOf(settings);
}

// Indefinite types count as off too, which is how a selection with differing types ends up as
// Normal.
bool IsOff(const String& type)
{
    return !IsDefinite(type) || IsOneOf(type, {kFalse, kNone, L"OFF"});
}

/// The one with which a mode begins; empty where the printer does not have the mode.
String GetFirstType(const QZControlInfo& model, LayoutMode mode)
{
    Strings types;
    model.GetControlOptionKeys(Key::QZRIPBooklet, types);
    // The usual type wins wherever the printer lists it, whatever its position. Without "TwoUp",
    // for example, a booklet begins with the first listed type that maps to Booklet.
    const wchar_t* const usual = mode == LayoutMode::Booklet ? L"TwoUp" : L"Speed";
    if (Has(types, usual)) return usual;
    for (const String& type : types)
        if (GetBookletSelFromOptionKey(type) == mode) return type;
    return {};
}

// RestoreMixedMedia puts back all entries of such a job, not just its covers.
bool HasEntriesOnItsPage(const QZControlInfo& model, int job)
{
    return model.m_bMixedMediaBooklet && IsWrapCoverBook(model.GetSetting(Key::QZRIPBooklet, job));
}

// Entries of `to` that are no covers stay as they are. A back cover goes to the back properties,
// and the other cover kinds go to the front.
void CopyCover(const MMSettingData& from, MMSettingData& to)
{
    for (const QZMMSetting& entry : from.m_entries) {
        if (!IsBookletCover(entry)) continue;
        (entry.m_kind == MM_BACK_COVER ? to.m_backCoverProperties : to.m_frontCoverProperties) =
            entry.m_properties;
        to.UpdateCoverSetting(entry.m_kind, true);
    }
}

/// The properties of sheets that both have.
void CopySheets(const MMSettingData& from, MMSettingData& to)
{
    // Entries match on kind, paper range and insert position. None is added or removed, and one
    // without a counterpart keeps its own properties. Covers are left out because Return sets them
    // separately.
    for (QZMMSetting& entry : to.m_entries)
        for (const QZMMSetting& other : from.m_entries)
            if (!IsBookletCover(entry) && entry.m_kind == other.m_kind &&
                entry.m_paperRange == other.m_paperRange && entry.m_insertBefore == other.m_insertBefore)
                entry.m_properties = other.m_properties;
}

/// What the jobs came with. Who sets the locks can take this one off again.
bool IsBookletLocked(const JPUISession& session)
{
    const UiType& type = session.GetUiType();
    if (type.customization || !Has(session.GetJobManager().GetLocks(0), Key::QZRIPBooklet)) return false;
    // Where locks can't be saved, a lock that came with the jobs simply stands. Where they can,
    // the model's present state decides.
    bool locked = true;
    if (type.savesLocks) session.GetModel().GetControlLocked(Key::QZRIPBooklet, locked);
    return locked;
}
}  // namespace

LayoutMode GetBookletSelFromOptionKey(const String& type)
{
    if (IsOff(type)) return LayoutMode::Normal;
    // A type that is on but unknown to BookletType is a gang-up. Impose never comes from here, so
    // callers can't recognize an imposition by this value.
    return BookletType::Find(type) ? LayoutMode::Booklet : LayoutMode::Gangup;
}

String GetBookletUnit(const JPUISession& session)
{
    const String& chosen = session.GetUIConfig().m_strBookletUnit;
    // The configured unit goes before the model's default. Whatever is not inches ends as
    // millimeters, so a default in points gives "MM" as well.
    const String unit = chosen.empty() ? session.GetModel().GetDefaultUnit() : chosen;
    return unit == kInch ? kInch : kMillimeter;
}

// ---------------------------------------------------------------------- The mode of the jobs

LayoutMode BookletModes::GetMode(int job) const
{
    return GetBookletSelFromOptionKey(m_session.GetModel().GetSetting(Key::QZRIPBooklet, job));
}

bool BookletModes::Offers(LayoutMode mode) const
{
    const QZControlInfo& model = m_session.GetModel();
    if (mode == LayoutMode::Normal) return true;
    if (mode == LayoutMode::Impose)
        return m_session.IsImposeUIOn() && model.FindOptionControl(Key::QZImposeTemplate);
    return model.m_iBMVersion >= kBookletMaker3 && !GetFirstType(model, mode).empty();
}

bool BookletModes::Allows(LayoutMode mode) const
{
    const QZControlInfo& model = m_session.GetModel();
    if (m_session.IsArchivedJob() || m_session.IsJobReadOnly()) return false;
    // Normal would take a locked booklet type away, so the lock alone decides here, once archived
    // and read-only jobs are ruled out.
    if (mode == LayoutMode::Normal) return !IsBookletLocked(m_session);
    if (mode == LayoutMode::Impose) return true;

    // The settings that go with a locked booklet can still be edited.
    if (m_session.GetUiType().printingDriver && mode != GetMode() && IsBookletLocked(m_session)) return false;
    bool enabled = true;
    model.GetControlEnabled(Key::QZRIPBooklet, enabled);
    enabled = enabled && SettingRules(m_session).Allows(Key::QZRIPBooklet);
    // The user of a customized driver cannot make a booklet without some settings.
    Strings needed;
    m_session.GetBookletDependantKeys(needed);
    const bool lacksAny = AnyOf(needed, [&](const String& key) {
        bool shown = true;
        model.GetControlShowHide(key, shown);
        return !shown;
    });
    // A hidden setting bars the way in from Normal only. With one needed key hidden, jobs in
    // Normal get false, while ganged-up jobs may still go on to a booklet if the type is enabled.
    return enabled && (!lacksAny || GetMode() != LayoutMode::Normal);
}

// ---------------------------------------------------------------------- What the jobs had in each mode

Strings BookletModes::GetKeys() const
{
    const QZControlInfo& model = m_session.GetModel();
    Strings keys = GetPaperKeys(model);
    keys.insert(keys.end(), {Key::QZDuplex, Key::QZCrease, Key::QZCreaseType});
    model.GetSubGroupControls(Key::FPLayout, Key::FPBookletMaker, keys);
    // Keys without a control on this printer are dropped. Return also uses this list to tell the
    // booklet's own settings from the rest of the media.
    EraseIf(keys, [&](const String& key) { return !model.FindSettingControl(key); });
    return keys;
}

void BookletModes::Remember()
{
    // A mode that he only looks at leaves nothing behind.
    if (m_bEntering || m_session.GetTurnedSetting().IsInNewMode()) return;
    const QZControlInfo& model = m_session.GetModel();
    Strings keys = GetKeys();
    StrUtl::AppendKeys(GetMediumKeys(model), keys, true);
    for (const int job : m_session.GetSelectedJobs()) {
        const LayoutMode mode = GetMode(job);
        // The older states stay untouched here. A job that goes from Booklet to Normal and is
        // remembered again still has its booklet to come back to.
        if (mode == LayoutMode::Normal) continue;
        State state;
        for (const String& key : keys)
            state.settings.emplace_back(key, model.GetSetting(key, job));
        enumMMSettingType kind{};
        // Without mixed media the cover stays empty, and Return then leaves the job's cover alone.
        if (const QZMixedMediaInfo* mixedMedia = model.GetMixedMediaInfo())
            mixedMedia->GetBMCoverSetting(kind, state.cover, job);
        m_states[mode][job] = std::move(state);
    }
}

/// Null unless each of the selected jobs had the same type.
const BookletModes::States* BookletModes::FindStates(LayoutMode mode) const
{
    const auto states = m_states.find(mode);
    if (states == m_states.end()) return nullptr;
    Strings types;
    for (const int job : m_session.GetSelectedJobs()) {
        const auto state = states->second.find(job);
        if (state == states->second.end()) return nullptr;
        // Return writes the first job's type to all of them, so one common type is needed. Two
        // jobs with "TwoUp" give one entry and their states; "TwoUp" beside another type gives two
        // entries and null, and Enter starts anew.
        StrUtl::AppendKeys({StrUtl::GetValue(state->second.settings, Key::QZRIPBooklet)}, types, true);
    }
    return types.size() == 1 ? &states->second : nullptr;
}

// ---------------------------------------------------------------------- Changing the mode

bool BookletModes::Select(LayoutMode mode)
{
    if (mode != LayoutMode::Normal)
        return GetMode() == mode || Change([&](bool isBack) { return Enter(mode, isBack); });
    return Change([&](bool isBack) {
        // With job 0 in a booklet and job 1 in Normal, the defaults go to job 0 alone. If all are
        // in Normal, they go to the whole selection, unless taking back a looked-at mode has
        // already brought the jobs there.
        const std::vector<int> others = FindJobsOutside(mode);
        // Jobs that are all in it leave an imposition.
        if (!others.empty() || !isBack) WriteDefaults(others.empty() ? m_session.GetSelectedJobs() : others);
        return true;
    });
}

/// `isBack`: the jobs have again what they had before the modes that the user has only looked at.
bool BookletModes::Change(const std::function<bool(bool isBack)>& write)
{
    // This has to come before the flag is set, because Remember returns at once while m_bEntering
    // is true.
    Remember();
    const ScopedFlag entering(m_bEntering);
    // Taken before BeginMode, so that the changes shown include what that call takes back as well
    // as what `write` does.
    const JobSnapshot before(m_session.GetModel());
    TurnedSetting& turned = m_session.GetTurnedSetting();
    TurnedSetting::Choice choice = turned.BeginMode();
    const bool isDone = write(!choice.takenBack.empty());
    // The choice is closed on failure too. The window then shows the keys that were taken back
    // instead of the changes since the snapshot.
    const Strings takenBack = turned.End(std::move(choice), isDone);
    m_session.ShowChanges(isDone ? before.GetChanges() : takenBack, isDone);
    return isDone;
}

bool BookletModes::Enter(LayoutMode mode, bool isBack) const
{
    const States* states = FindStates(mode);
    // Taking back a looked-at mode can already have put all selected jobs into this one; without
    // stored states there is then nothing to write.
    const bool isThere = isBack && FindJobsOutside(mode).empty();
    if (!(states ? Return(*states) : isThere || StartAnew(mode))) return false;
    CoverAgain();
    return true;
}

bool BookletModes::StartAnew(LayoutMode mode) const
{
    QZControlInfo& model = m_session.GetModel();
    const SettingRules rules(m_session);
    // Memorized before the defaults are written, so that the rules see one step from the old type
    // to the new one, not the default in between.
    const SettingRules::Memory before = rules.Remember({Key::QZRIPBooklet});
    // Who is in the mode already gets its first type, and keeps the rest.
    const std::vector<int> entering = FindJobsOutside(mode);
    WriteDefaults(entering);
    if (!SetOrSolveInEachJob(m_session, {Key::QZRIPBooklet, GetFirstType(model, mode)})) return false;
    rules.FollowChangesSince(before);
    if (mode == LayoutMode::Booklet) CoverWithPagePaper(entering);
    return true;
}

std::vector<int> BookletModes::FindJobsOutside(LayoutMode mode) const
{
    std::vector<int> jobs = m_session.GetSelectedJobs();
    EraseIf(jobs, [&](int job) { return GetMode(job) == mode; });
    return jobs;
}

void BookletModes::CoverWithPagePaper(const std::vector<int>& jobs) const
{
    QZControlInfo& model = m_session.GetModel();
    if (model.m_iBMVersion < kBookletMaker4) return;
    Strings keys = {Key::QZCoverSizePCMID, Key::QZCoverSizePCSizeName};
    StrUtl::AppendKeys(GetPaperKeys(model), keys, true);
    StrUtl::AppendKeys(GetMediumKeys(model), keys, true);
    const SettingRules rules(m_session);
    const SettingRules::Memory before = rules.Remember(keys);
    for (const int job : jobs) {
        const String medium = model.GetSetting(Key::QZPCMID, job);
        // If the pages are not on a catalog medium, the cover keeps what the defaults gave it.
        // Each job is looked at by itself, so covers may differ within the selection.
        if (!IsMedium(medium)) continue;
        model.SetJobControlSetting(job, {Key::QZCoverSizePCMID, medium});
        const String sizeName = model.GetSetting(Key::QZSizeName, job);
        if (model.IsPCFamilySupported() && IsDefinite(sizeName))
            model.SetJobControlSetting(job, {Key::QZCoverSizePCSizeName, sizeName});
    }
    model.LoadSelectedJobsControls(keys);
    rules.FollowChangesSince(before);
}

// `states` must hold each selected job, all with one type, as FindStates ensures. The type is
// written first, then the other settings, the sheets and last the cover, since each step can alter
// what the later ones set.
bool BookletModes::Return(const States& states) const
{
    QZControlInfo& model = m_session.GetModel();
    const std::vector<int> jobs = m_session.GetSelectedJobs();
    const Strings ofBooklet = GetKeys();
    Strings keys = ofBooklet;
    StrUtl::AppendKeys(GetMediumKeys(model), keys, true);
    const SettingRules rules(m_session);
    // This memory dates from before the type changes and supplies the media values that are kept.
    // `before`, taken later, is what the rules compare the restored settings with.
    const SettingRules::Memory inOtherMode = rules.Remember(keys);
    const SettingRules::Memory former = rules.Remember({Key::QZRIPBooklet});
    JobEntries entries(model);
    std::map<int, std::optional<MMSettingData>> sheets;
    // The sheets are saved now because changing the type and the page size refits them.
    for (const int job : jobs)
        sheets[job] = entries.Find(job);
    const String type = StrUtl::GetValue(states.at(jobs.front()).settings, Key::QZRIPBooklet);
    if (!SetOrSolveInEachJob(m_session, {Key::QZRIPBooklet, type})) return false;
    rules.FollowChangesSince(former);
    const SettingRules::Memory before = rules.Remember(keys);
    {
        // On the way, a setting may conflict with one whose turn has not come yet.
        const ConstraintsSuspended suspended(model, keys);
        for (const int job : jobs) {
            KeyValues settings = states.at(job).settings;
            // The rest of the media is the same in all modes, unless a medium of the catalog comes or goes.
            const KeyValues& present = inOtherMode.at(job);
            // If neither the stored nor the present state has a catalog medium, a present media
            // type stays, for instance, though another was stored. If either has one, the stored
            // values return as a whole.
            if (!IsMedium(StrUtl::GetValue(settings, Key::QZPCMID)) &&
                !IsMedium(StrUtl::GetValue(present, Key::QZPCMID)))
                for (KeyValue& setting : settings)
                    if (!Has(ofBooklet, setting.key)) setting.value = StrUtl::GetValue(present, setting.key);
            // Equal values are skipped, so they can't raise a conflict. If the user cancels one,
            // the false goes up to Change, which ends the choice as not done.
            for (const KeyValue& setting : settings)
                // The job may have come with a conflict.
                if (setting.value != model.GetSetting(setting.key, job) &&
                    IsConflict(model.SetJobControlSetting(job, setting)) &&
                    !m_session.GetMainUI().OpenConstraintDlg(nullptr))
                    return false;
        }
        model.LoadSelectedJobsControls(keys);
    }
    // The sheets were fitted to pages that the book does not have. Now they follow from those to its own.
    const String paper = model.GetPaperSizeKey();
    for (const int job : jobs) {
        std::optional<MMSettingData> mixedMedia = entries.Find(job);
        if (!mixedMedia ||
            model.GetMultiJobInfo()->GetCompared(paper, job) == StrUtl::GetValue(before.at(job), paper))
            continue;
        // Only jobs whose page size differs from `before` get here. Their earlier sheets must be
        // back before the rules follow the size change below, or the fitting would start from the
        // wrong ones.
        CopySheets(*sheets.at(job), *mixedMedia);
        entries.Set(job, *mixedMedia);
    }
    rules.FollowChangesSince(before);
    // The cover was for these pages, and need not grow.
    for (const int job : jobs) {
        const KeyValues& cover = states.at(job).cover;
        std::optional<MMSettingData> mixedMedia = entries.Find(job);
        if (cover.empty() || !mixedMedia) continue;
        // A wrap cover is kept as the back cover entry, the cover of other books as the front one.
        const bool wrapped = IsWrapCoverBook(type);
        (wrapped ? mixedMedia->m_backCoverProperties : mixedMedia->m_frontCoverProperties) = cover;
        mixedMedia->UpdateCoverSetting(wrapped ? MM_BACK_COVER : MM_FRONT_COVER, true);
        mixedMedia->m_mediumOfPages = model.GetSetting(Key::QZPCMID, job);
        entries.Set(job, *mixedMedia);
    }
    entries.Show();
    return true;
}

/// A conflict may have taken the cover off, and the user has no switch to put it on.
void BookletModes::CoverAgain() const
{
    QZControlInfo& model = m_session.GetModel();
    // Jobs of differing types do not count as a saddle booklet, so a mixed selection is left as it
    // is.
    if (!IsSaddleBooklet(model.GetSetting(Key::QZRIPBooklet)) || model.m_iBMVersion < kBookletMaker4) return;
    const Strings keys = {Key::QZBookCoverEnabled};
    const SettingRules rules(m_session);
    const SettingRules::Memory before = rules.Remember(keys);
    for (const int job : m_session.GetSelectedJobs())
        model.SetJobControlSetting(job, {Key::QZBookCoverEnabled, kTrue});
    model.LoadSelectedJobsControls(keys);
    rules.FollowChangesSince(before);
}

// ---------------------------------------------------------------------- Back to the defaults

void BookletModes::Reset()
{
    Change([this](bool) {
        // The defaults go to all selected jobs, including those already in Normal.
        WriteDefaults(m_session.GetSelectedJobs());
        return true;
    });
}

bool BookletModes::ResetPage(const std::function<bool()>& reset)
{
    // Collected before `reset`, which can change the booklet type and with it the answer.
    std::set<int> books;
    for (const int job : m_session.GetSelectedJobs())
        if (HasEntriesOnItsPage(m_session.GetModel(), job)) books.insert(job);
    // If `reset` fails, the entries and the remembered states stay as they are.
    if (!reset()) return false;
    RestoreMixedMedia(books);
    Forget();
    return true;
}

/// `books` had entries that were edited beside the book.
void BookletModes::RestoreMixedMedia(const std::set<int>& books) const
{
    QZControlInfo& model = m_session.GetModel();
    JobEntries entries(model);
    for (const int job : m_session.GetSelectedJobs()) {
        std::optional<MMSettingData> mixedMedia = entries.Find(job);
        if (!mixedMedia) continue;
        const MMSettingData& original = *model.GetMixedMediaInfo()->m_settings->GetDefaultSettingData(job);
        // A wrap cover book, before or after the reset, gets all its original entries. Another
        // booklet gets back its covers and keeps its other entries; a job in neither group keeps
        // them all.
        if (books.count(job) || HasEntriesOnItsPage(model, job))
            mixedMedia->Copy(original);
        else if (GetMode(job) == LayoutMode::Booklet)
            CopyCover(original, *mixedMedia);
        entries.Set(job, *mixedMedia);
    }
    entries.Show();
}

// The model writes to the whole selection, so the jobs not named in `jobs` are put back
// afterwards. An empty list therefore leaves all selected jobs with what they had.
void BookletModes::WriteDefaults(const std::vector<int>& jobs) const
{
    QZControlInfo& model = m_session.GetModel();
    const JobSnapshot asTheyWere(model);
    KeyValues defaults;
    for (const KeyValue& setting : m_session.GetServer().GetServerDefaults(m_session.m_iDevIndex))
        if (model.IsBookletKey(setting.key) || m_session.IsExtraBookletKey(setting.key))
            defaults.push_back(setting);

    // What stands against the default type gets the description's default.
    const KeyValue type(Key::QZRIPBooklet, StrUtl::GetValue(defaults, Key::QZRIPBooklet));
    bool blocked = false;
    model.IsControlOptionConstrained(type, blocked);
    KeyValues blocking;
    if (blocked) model.GetControlOptionConstrainingControls(type, blocking);
    for (KeyValue& setting : blocking)
        model.GetControlPPDDefault(setting.key, setting.value);
    // The blocking settings go to the front, so they give way before the default type is written.
    // If nothing blocks it, the list is empty and the order stays.
    defaults.insert(defaults.begin(), blocking.begin(), blocking.end());

    Strings keys = KeysOf(defaults);
    const SettingRules rules(m_session);
    const SettingRules::Memory before = rules.Remember(keys);
    // Added after `before` was taken: constraints are suspended for these two as well, but the
    // rules do not compare them.
    keys.insert(keys.end(), {Key::QZOutputBin, Key::QZPBTrimMode});
    {
        // On the way, a default may conflict with a setting whose turn has not come yet.
        const ConstraintsSuspended suspended(model, keys);
        model.SetControlsSettings(defaults, true, true);
    }
    rules.FollowChangesSince(before);

    std::vector<int> others = m_session.GetSelectedJobs();
    // With jobs 0, 1 and 2 selected and `jobs` holding 1, jobs 0 and 2 are restored from the
    // snapshot, and their offers are renewed to match.
    EraseIf(others, [&](int job) { return std::count(jobs.begin(), jobs.end(), job) > 0; });
    if (!others.empty()) rules.RenewOffers(asTheyWere.Restore(others));
}
