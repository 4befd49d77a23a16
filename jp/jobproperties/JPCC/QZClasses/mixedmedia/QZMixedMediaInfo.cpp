/*
 * Connects the print model with the list of mixed media entries. The constructor reads the
 * switches, hides the helper controls, creates the settings object and, where it is lacking, the
 * control that says whether mixed media is in use. Most calls then go straight to m_settings;
 * without a model that pointer stays null, and those calls fail, return false or do nothing. The
 * in-use keywords are worked out from the entries each time they are written, per job where
 * several jobs are edited together. The job number kSelectedJobs stands for the data shared by the
 * selection.
 */
#include "QZMixedMediaInfo.h"

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"

#include <algorithm>
#include <string_view>

namespace
{
// InitConstraints asks a control for these one by one, and a single hit is enough to switch its
// constraints off.
constexpr const wchar_t* kEntryFlags[] = {L"MMCover", L"MixedMedia", L"MMInsertion",
                                          L"MMBlank", L"MMTab",      L"MMFinish"};

/// Beginnings of numbered keys, and whole keys.
constexpr const wchar_t* kFinishSetPrefixes[] = {L"PageRange", L"SheetRange", L"StapleSet", L"FoldSet",
                                                 L"PunchSet"};
constexpr const wchar_t* kFinishSetKeys[] = {L"FinishDef", L"FinishPageRange", L"FinishSheetRange",
                                             L"FinishCount"};

String YesOrNo(bool yes)
{
    return yes ? kTrue : kFalse;
}

/// Jobs that are edited together can have entries that they do not share, so what their common data says
/// holds for none of them.
bool SetForEachJob(QZMixedMediaInfo& info, int job, int (QZMixedMediaInfo::*set)(int))
{
    // The members passed as `set` call this function themselves, but they get here for
    // kSelectedJobs alone. The calls below name one job and take the direct branch, so the
    // recursion ends after one level.
    std::vector<int> selected;
    if (job == kSelectedJobs) info.m_model->GetJobSelected(selected);
    // One of them may be written alone.
    const bool isShared = info.m_settings && info.m_settings->GetCurrentJobs().size() > 1;
    // Two selected jobs are written one by one, and so is a single one while the settings have
    // several current jobs. Otherwise false tells the caller that one write for the selection is
    // enough.
    if (selected.empty() || (selected.size() < 2 && !isShared)) return false;
    for (const int one : selected)
        (info.*set)(one);
    return true;
}
}  // namespace

// Without a model nothing is set up and m_settings stays null. With one, m_settings exists from
// here on, so a method that has tested m_settings may use m_model without a test of its own.
QZMixedMediaInfo::QZMixedMediaInfo(QZControlInfo* model, const KeyValues& switches) : m_model(model)
{
    if (!m_model) return;
    // A switch is on as soon as it has some value; what the value says is not looked at.
    const auto isOn = [&](const wchar_t* name) { return !StrUtl::GetValue(switches, name).empty(); };
    m_chapters = isOn(L"QZEnableChapter");
    m_subsetFinishing = m_finishingSubsetsOffered = isOn(L"QZEnableSubsetFinishing");
    m_coverPages = isOn(L"QZEnableMixedMediaCoverPages");
    m_insertion = isOn(L"QZEnableMixedMediaInsertion");
    m_tabs = isOn(L"QZEnableMixedMediaTabs");
    m_enforceConstraints = isOn(L"QZMixedMediaEnforceConstraints");
    InitExtraKeys();
    // The settings object receives `this` while the constructor still runs, so the switches and
    // the extra controls are put in place before it. The in-use control may not exist yet at this
    // point.
    m_settings = std::make_unique<QZMixedMediaSettings>(this);

    // A model that already has the keyword keeps its control and the state in it.
    if (m_model->FindQZControlFromKeyword(Key::QZMMInUse)) return;
    m_model->CreateControl(Key::FPMedia, UI_PICK_ONE, {}, {Key::QZMMInUse, {}}, false);
    QZOptionControl* inUse = m_model->FindOptionControl(Key::QZMMInUse);
    if (!inUse) return;
    inUse->m_subGroup = Key::FPMixedMedia;
    m_model->CreateControlOptions(Key::QZMMInUse, {{kFalse, kFalse}, {kTrue, kTrue}}, false);
    inUse->SetPPDDefault(kFalse, kFalse);
    // Setting and default are written straight into the control, past the model's setters, so both
    // start out as kFalse.
    inUse->m_setting = inUse->m_defaultSetting = kFalse;
}

// Defaulted here, where QZMixedMediaSettings is a complete type, because the unique_ptr needs that
// to delete it.
QZMixedMediaInfo::~QZMixedMediaInfo() = default;

void QZMixedMediaInfo::Reset()
{
    if (m_settings) m_settings->Reset();
}

// ---------------------------------------------------------------------------------- Keywords and properties

void QZMixedMediaInfo::GetExtraKeys(KeyValues& keys)
{
    // InitExtraKeys takes these values as defaults: an empty one leaves the control's default
    // alone, and "*" stands for the default of the printer description.
    const KeyValues extra = {{Key::QZMMInsType, L"None"}, {Key::QZMMCover, L""},
                             {Key::QZMMTabShift, L""},    {Key::QZMMTabImageX, L""},
                             {Key::QZMMTabIndent, L"*"},  {Key::QZMMTabOrder, L""},
                             {Key::QZTabEjectTray, L""}};
    StrUtl::AppendSets(extra, keys, false);
}

void QZMixedMediaInfo::InitExtraKeys()
{
    const Strings flags(std::begin(kEntryFlags), std::end(kEntryFlags));
    KeyValues extra;
    GetExtraKeys(extra);
    // `value` refers into the local list, so the printer's default can replace the "*" in place.
    // The model may lack some of these controls, and those are passed over.
    for (auto& [keyword, value] : extra) {
        QZSettingControl* control = m_model->FindSettingControl(keyword);
        if (!control) continue;
        control->m_enabled = control->m_defaultEnabled = false;
        control->m_hidden = control->m_internal = true;
        control->m_resetClearsHidden = false;
        InitConstraints(control, flags);
        // The order matters: the "*" is first replaced by the printer's own key, and that key is
        // then converted to the form of the window. If nothing comes of it, the test below keeps
        // the empty text from becoming the default.
        if (value == L"*") {
            control->GetPPDDefaultKey(value);
            control->ConvertToUI(value);
        }
        if (!value.empty()) control->SetDefaultSetting(value);
    }
}

void QZMixedMediaInfo::InitConstraints(QZControl* control, const Strings& flags)
{
    // `control` must not be null. One flag out of the list is enough.
    const auto hasFlag = [control](const String& flag) { return control->HasFlags(flag); };
    if (std::any_of(flags.begin(), flags.end(), hasFlag)) control->ConstraintEnabled(false);
}

String QZMixedMediaInfo::GetPaperSizeKey() const
{
    // Falls back to the standard keyword, so that callers get a key even without a model.
    return m_model ? m_model->GetPaperSizeKey() : String(Key::PageSize);
}

String QZMixedMediaInfo::GetCustomPaperSizeKey() const
{
    return m_model ? m_model->GetCustomPaperSizeKey() : String(Key::CustomPageSize);
}

bool QZMixedMediaInfo::IsFinishSetKey(const String& key)
{
    // Keys come with or without their leading "*", and one star is dropped. "*StapleSet2"
    // therefore matches the beginning "StapleSet", whereas the whole keys allow no tail:
    // "FinishCount" matches and "FinishCount2" does not.
    std::wstring_view name = key.ToStdWstring();
    if (!name.empty() && name[0] == L'*') name.remove_prefix(1);
    return std::any_of(std::begin(kFinishSetPrefixes), std::end(kFinishSetPrefixes),
                       [&](std::wstring_view prefix) { return name.substr(0, prefix.size()) == prefix; }) ||
           std::find(std::begin(kFinishSetKeys), std::end(kFinishSetKeys), name) != std::end(kFinishSetKeys);
}

wxArrayInt QZMixedMediaInfo::GetFinishSetKeys(const KeyValues& settings)
{
    wxArrayInt indexes;
    // The indexes ascend, so a caller that erases by them has to work from the back to keep the
    // remaining ones valid.
    for (size_t i = 0; i < settings.size(); ++i)
        if (IsFinishSetKey(settings[i].key)) indexes.push_back(static_cast<int>(i));
    return indexes;
}

int QZMixedMediaInfo::GetProperties(enumMMSettingType kind, Strings& keys) const
{
    // An empty list counts as a failure here, while the four getters below return kOk for an empty
    // list too, as long as the settings exist.
    if (m_settings) keys = m_settings->GetProperties(kind);
    return keys.empty() ? kFailed : kOk;
}

int QZMixedMediaInfo::GetPageRangeProperties(Strings& keys) const
{
    if (!m_settings) return kFailed;
    keys = m_settings->m_pageRangeKeys;
    return kOk;
}

int QZMixedMediaInfo::GetBlankPageProperties(Strings& keys) const
{
    if (!m_settings) return kFailed;
    keys = m_settings->m_blankInsertKeys;
    return kOk;
}

int QZMixedMediaInfo::GetCoverProperties(Strings& keys) const
{
    if (!m_settings) return kFailed;
    keys = m_settings->m_coverKeys;
    return kOk;
}

int QZMixedMediaInfo::GetTabProperties(Strings& keys) const
{
    if (!m_settings) return kFailed;
    keys = m_settings->m_tabKeys;
    return kOk;
}

// ---------------------------------------------------------------------------------------------- In-use flags

bool QZMixedMediaInfo::IsEnabled() const
{
    bool enabled = false;
    // The answer counts only after kOk, so a query that fails reads as not enabled.
    return m_model && m_model->GetControlEnabled(Key::QZMMInUse, enabled) == kOk && enabled;
}

bool QZMixedMediaInfo::GetMixedMediaInUse(int job) const
{
    if (!m_settings) return false;
    // Finishing ranges settle the question alone, so they are asked about before the booklet rules
    // can pass over an entry.
    if (m_settings->HasFinishRanges(job)) return true;
    if (!m_settings->HasSettings(job)) return false;
    if (m_model->m_iBMVersion < kBookletMaker3 || !m_model->IsBookletJob(job)) return true;

    // The booklet maker itself takes care of the covers that it imposes.
    const MMEntries& entries = m_settings->GetSettingData(job)->m_entries;
    // A booklet job with nothing but imposed covers is not in use; one blank insert beside them
    // changes that. Finishing subsets are skipped because HasFinishRanges has already spoken for
    // them.
    return std::any_of(entries.begin(), entries.end(), [](const QZMMSetting& entry) {
        return entry.m_kind != MM_FINISHING_SUBSET && !HasKey(entry.m_properties, Key::ImposeMMCover);
    });
}

// Takes no flag from the caller but derives it from the entries, so it has to run after they have
// changed. It needs a model.
int QZMixedMediaInfo::SetMixedMediaInUse(int job)
{
    const KeyValue setting(Key::QZMMInUse, YesOrNo(GetMixedMediaInUse(job)));
    if (job != kSelectedJobs) return m_model->SetJobControlSetting(job, setting);
    // Say jobs 1 and 2 are selected and only job 2 has an entry that counts. Job 1 gets kFalse and
    // job 2 kTrue from their own data, and then the shared control gets the answer of the common
    // data. The result reports that last write, not those for the single jobs.
    return SetForEachJob(*this, job, &QZMixedMediaInfo::SetMixedMediaInUse)
               ? m_model->SetControlCurrentSetting(setting.key, setting.value)
               : m_model->SetControlSetting(setting.key, setting.value);
}

int QZMixedMediaInfo::SetDefaultMixedMediaInUse(int job)
{
    const KeyValue setting(Key::QZMMInUse, YesOrNo(GetMixedMediaInUse(job)));
    if (job != kSelectedJobs) return m_model->SetJobControlDefaultSetting(job, setting);
    // The same two paths as in SetMixedMediaInUse, but for the default. Once the jobs have theirs,
    // the shared one goes to the control directly, and a missing control is a failure.
    if (!SetForEachJob(*this, job, &QZMixedMediaInfo::SetDefaultMixedMediaInUse))
        return m_model->SetControlDefaultSetting(setting.key, setting.value);
    QZSettingControl* control = m_model->FindSettingControl(setting.key);
    return control ? control->SetDefaultCurrentSetting(setting.value) : kFailed;
}

int QZMixedMediaInfo::SetMixedFinishingInUse(int job)
{
    const bool inUse = m_settings && m_settings->HasFinishRanges(job);
    const KeyValue setting(Key::QZSubsetFinishingInUse, YesOrNo(inUse));
    // Finishing ranges put mixed media in use as well, so that keyword is brought up to date
    // first. Without ranges it is left alone, since other entries may still need it.
    if (inUse) SetMixedMediaInUse(job);
    if (job != kSelectedJobs) return m_model->SetJobControlSetting(job, setting);
    return SetForEachJob(*this, job, &QZMixedMediaInfo::SetMixedFinishingInUse)
               ? m_model->SetControlCurrentSetting(setting.key, setting.value)
               : m_model->SetControlSetting(setting.key, setting.value);
}

bool QZMixedMediaInfo::CheckConstraint()
{
    // When mixed media is on already there is nothing to try, and the answer is that no constraint
    // stands against it.
    if (m_model->GetSetting(Key::QZMMInUse) == kTrue) return false;
    // The check is a real attempt: if nothing refuses the value, the keyword keeps kTrue
    // afterwards. Other failures than these two results do not count as a constraint.
    const int result = m_model->SetControlSetting(Key::QZMMInUse, kTrue);
    return result == kPrinterConflict || result == kConstrained;
}

// ---------------------------------------------------------------------------------------------- Chapters and
// finishing subsets

int QZMixedMediaInfo::GetChapterSetting(String& chapters) const
{
    // On failure `chapters` stays as the caller had it, so the result has to be tested before the
    // text is used.
    if (!m_chapters || !m_settings) return kFailed;
    chapters = m_settings->GetSettingData(kSelectedJobs)->m_chapters;
    return kOk;
}

void QZMixedMediaInfo::SetChapterSetting(const String& chapters, int job)
{
    // With chapters switched off the call is dropped silently, so callers need not ask for the
    // switch first.
    if (m_chapters && m_settings) m_settings->SetChapterSetting(chapters, job);
}

void QZMixedMediaInfo::SetCurrentChapterSetting(const String& chapters)
{
    if (m_chapters && m_settings) m_settings->SetCurrentChapterSetting(chapters);
}

int QZMixedMediaInfo::GetFinishingSubset(bool& on) const
{
    // Keeps two cases apart: kFailed with `on` untouched when the function is not available, and
    // kOk with false when it is available but turned off.
    if (!m_subsetFinishing || !m_settings) return kFailed;
    on = m_settings->GetSettingData(kSelectedJobs)->m_finishingSubsets;
    return kOk;
}

void QZMixedMediaInfo::SetFinishingSubset(bool on, int job)
{
    if (m_subsetFinishing && m_settings) m_settings->SetFinishingSubset(on, job);
}

// --------------------------------------------------------------------------------------------------- Entries

bool QZMixedMediaInfo::GetSetting(int index, enumMMSettingType& kind, KeyValues& properties, String& range,
                                  int job) const
{
    bool insertBefore = true;
    int insertCount = 0;
    if (!m_settings ||
        !m_settings->GetSetting(index, kind, properties, range, insertBefore, insertCount, job))
        return false;
    // The question goes to an entry without properties, so the kind alone decides, and both blank
    // and tab inserts get marks. Side and count have no parameter of their own in this overload
    // and travel in the text: "5" with three sheets after it comes back as "5^*3".
    if (QZMMSetting().IsInsertionType(kind) && !range.empty())
        range = QZMMSetting::ConvertInsertRange(range, insertBefore, insertCount);
    return true;
}

int QZMixedMediaInfo::GetSetting(int index, KeyValues& properties, String& range, bool& insertBefore,
                                 int& insertCount, int job) const
{
    // The kind is fetched because the call below needs a place for it, and is then dropped. This
    // overload leaves the range plain and hands out side and count separately.
    enumMMSettingType kind = MM_NONE;
    if (!m_settings) return kFailed;
    return m_settings->GetSetting(index, kind, properties, range, insertBefore, insertCount, job);
}

int QZMixedMediaInfo::GetBlankPageSetting(int index, KeyValues& properties, String& range, bool& insertBefore,
                                          int& insertCount, int job) const
{
    return GetSetting(index, properties, range, insertBefore, insertCount, job);
}

int QZMixedMediaInfo::GetPageRangeSetting(int index, KeyValues& properties, String& range,
                                          int insertCount) const
{
    // Pages on other media have no side and no count of sheets. Both values land in local copies
    // and do not reach the caller.
    bool insertBefore = true;
    return GetSetting(index, properties, range, insertBefore, insertCount, kSelectedJobs);
}

int QZMixedMediaInfo::GetTabPageSetting(int index, KeyValues& properties, String& range, bool& insertBefore,
                                        int insertCount) const
{
    return GetSetting(index, properties, range, insertBefore, insertCount, kSelectedJobs);
}

int QZMixedMediaInfo::AddSetting(enumMMSettingType kind, const KeyValues& properties, const String& range,
                                 bool insertBefore, int insertCount)
{
    return m_settings ? m_settings->AddSetting(kind, properties, range, insertBefore, insertCount) : kFailed;
}

int QZMixedMediaInfo::AddPageSetting(enumMMSettingType kind, const KeyValues& properties, const String& range,
                                     bool insertBefore, int insertCount)
{
    return AddSetting(kind, properties, range, insertBefore, insertCount);
}

int QZMixedMediaInfo::UpdateSetting(int index, const KeyValues& properties, const String& range,
                                    bool insertBefore, int insertCount, bool clearPageRange, int job)
{
    return m_settings ? m_settings->UpdateSetting(index, properties, range, insertBefore, insertCount,
                                                  clearPageRange, job)
                      : kFailed;
}

int QZMixedMediaInfo::GetFrontCoverSetting(KeyValues& properties, int job) const
{
    return m_settings ? m_settings->GetFrontCoverSetting(properties, job) : kFailed;
}

int QZMixedMediaInfo::GetBackCoverSetting(KeyValues& properties, int job) const
{
    return m_settings ? m_settings->GetBackCoverSetting(properties, job) : kFailed;
}

int QZMixedMediaInfo::SetFrontCoverSetting(const KeyValues& properties)
{
    // Covers can be read for any job but are written for the selection alone; SetBackCoverSetting
    // does the same.
    return m_settings ? m_settings->SetFrontCoverSetting(properties, kSelectedJobs) : kFailed;
}

int QZMixedMediaInfo::SetBackCoverSetting(const KeyValues& properties)
{
    return m_settings ? m_settings->SetBackCoverSetting(properties, kSelectedJobs) : kFailed;
}

int QZMixedMediaInfo::GetTabSetting(KeyValues& properties, int job) const
{
    return m_settings ? m_settings->GetTabSetting(properties, job) : kFailed;
}

int QZMixedMediaInfo::SetTabSetting(const KeyValues& properties, int job)
{
    return m_settings ? m_settings->SetTabSetting(properties, job) : kFailed;
}

bool QZMixedMediaInfo::GetTabTextAttributeSame() const
{
    return m_settings && m_settings->GetTabTextAttributeSame();
}

void QZMixedMediaInfo::SetTabTextAttributeSame(bool same)
{
    if (m_settings) m_settings->SetTabTextAttributeSame(same);
}

bool QZMixedMediaInfo::GetCoverSettingSame() const
{
    return m_settings && m_settings->GetCoverSettingSame();
}

void QZMixedMediaInfo::SetCoverSettingSame(bool same)
{
    if (m_settings) m_settings->SetCoverSettingSame(same);
}

void QZMixedMediaInfo::SetTabNumCuts(int cuts)
{
    if (m_settings) m_settings->SetTabNumCuts(cuts, kSelectedJobs);
}

bool QZMixedMediaInfo::GetFrontCoverEnabled(int job) const
{
    return m_settings && m_settings->GetFrontCoverEnabled(job);
}

bool QZMixedMediaInfo::GetBackCoverEnabled(int job) const
{
    return m_settings && m_settings->GetBackCoverEnabled(job);
}

void QZMixedMediaInfo::ResetMixedMedia(int job, bool coversOnly)
{
    if (m_settings) m_settings->ResetMixedMedia(job, coversOnly);
}

int QZMixedMediaInfo::UpdateRangeSetting(enumMMSettingType kind, const KeyValues& properties,
                                         const String& range, int index)
{
    return m_settings ? m_settings->UpdateRangeSetting(kind, properties, range, index) : -1;
}

bool QZMixedMediaInfo::ResetMediaRanges(const KeyValues& ranges)
{
    return m_settings && m_settings->ResetMediaRanges(ranges);
}

bool QZMixedMediaInfo::ReorderMediaRanges(const KeyValues& ranges)
{
    return m_settings && m_settings->ReorderMediaRanges(ranges);
}

bool QZMixedMediaInfo::SetMediaRanges(const KeyValues& ranges)
{
    return m_settings && m_settings->SetMediaRanges(ranges);
}

bool QZMixedMediaInfo::SetMediaSetting(int mediaId, const KeyValue& property)
{
    return m_settings && m_settings->SetMediaSetting(mediaId, property);
}

int QZMixedMediaInfo::AddMediaRanges(enumMMSettingType kind, const String& range, int* mediaIds,
                                     bool pdfTabPages)
{
    // The result is a bool in an int: 1 when ranges were added and 0 otherwise, not one of the
    // codes such as kOk.
    if (!m_settings) return 0;
    // Values that suit this job now would otherwise fill the gaps of every entry that is read later.
    const MMEntries initialEntries = *m_settings->GetInitialEntries();
    // What the tabs share is copied as well, because preparing the initial values can change it.
    KeyValues ofAllTabs;
    m_settings->GetTabSetting(ofAllTabs, kSelectedJobs);
    // If the preparation fails, no ranges are added. The initial entries are put back in either
    // case, but not before AddMediaRanges has run, which is meant to work with the prepared
    // values.
    const bool added =
        UpdateInitSettings(kind) && m_settings->AddMediaRanges(kind, range, mediaIds, pdfTabPages);
    *m_settings->GetInitialEntries() = initialEntries;
    // A failed call must leave no trace in the shared tab values. After a success they stay as the
    // call left them.
    if (!added) m_settings->SetTabSetting(ofAllTabs, kSelectedJobs);
    return added;
}

bool QZMixedMediaInfo::ConvertInsertTabsToPDFTabs()
{
    return m_settings && m_settings->ConvertInsertTabsToPDFTabs();
}

bool QZMixedMediaInfo::GetMMSetting(int mediaId, KeyValues& properties) const
{
    return m_settings && m_settings->GetMMSetting(mediaId, properties);
}

int QZMixedMediaInfo::GetFinishIDFromSettings(int& mediaId, const KeyValues& properties, bool add)
{
    return m_settings ? m_settings->GetFinishIDFromSettings(mediaId, properties, add) : kFailed;
}

bool QZMixedMediaInfo::SetFinishRanges(const KeyValues& ranges)
{
    return m_settings && m_settings->SetFinishRanges(ranges);
}

bool QZMixedMediaInfo::GetFinishRanges(KeyValues& out, bool withIds) const
{
    return m_settings && m_settings->GetFinishRanges(out, withIds);
}

int QZMixedMediaInfo::GetFinishSetKeyValues(KeyValues& out, int job) const
{
    if (!m_settings) return 0;
    // If the current data belongs to this job, it is read under kSelectedJobs, the same data that
    // GetChapterSetting and GetFinishingSubset look at; for other jobs their own data answers.
    const int source = m_settings->IsCurrentDataOf(job) ? kSelectedJobs : job;
    return m_settings->GetSettingData(source)->GetFinishSetKeyValues(out);
}
