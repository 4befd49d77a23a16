/*
 * Carries whole lists of settings into the setting controls of one job and collects them again. A
 * slot holds what the controls cannot: the job's printer, the text it arrived with, entries
 * without a control, and the values last saved. CreateJobs must come first, since it adds the same
 * job position to the controls, the mixed media and the slots. SetJobSettings then fills a job
 * through StoreSetting, which notes where a stored value differs from what came. GetJobSettings
 * goes the other way and picks entries with IsQualifiedControl, which relies on the choices and
 * saved values in the slot.
 */
#include "QZMultiJobInfo.h"

#include "ForeignSettings.h"
#include "PageSizeForms.h"
#include "jp/core/Lists.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZCustomSizeInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"

#include <algorithm>

namespace
{
/// In lists of mixed media.
constexpr wchar_t kPageCount[] = L"num pages";

// Flags of the description.
constexpr wchar_t kNeedsRerip[] = L"Rerip";
// A control with this flag goes into a list of changes whenever the job is a booklet, changed or
// not. The next flag does the same for wrap cover books only.
constexpr wchar_t kSaveWithBooklet[] = L"ForceSaveBM";
constexpr wchar_t kSaveWithWrapCover[] = L"ForceSaveWrapCover";

/// Saving makes these from other settings; what the job had of them would be out of date.
constexpr const wchar_t* kMadeBySaving[] = {
    Key::PageSize,
    Key::QZPrintSize,
    Key::QZUserPageSize,
    Key::CustomPageSize,
    Key::CustomPrintSize,
    Key::CustomUserPageSize,
    Key::QZPCMID,
    Key::QZPCMGID,
    Key::QZPCName,
    Key::QZSizeName,
    Key::QZCoverSizePCMID,
    Key::QZCoverSizePCMGID,
    Key::QZCoverSizePCName,
    Key::QZCoverSizePCSizeName,
    Key::QZMMInUse,
    Key::QZSubsetFinishingInUse,
    Key::QZImposeTemplate,
    Key::QZSubsetBindingForVideoRotation,
    Key::QZEngAuthPwdEncrypted,
};

/// Of entries that come from the records of the job: its extra sheets, its mapping, its server preset.
constexpr const wchar_t* kRecordPrefixes[] = {
    L"*SlipSheet_",
    L"*CoverPage_",
    L"*PadCover_",
    L"*QZSPD_",
    L"*PresetName",
    L"*PresetType",
    L"*PresetTimestampModified",
};

// Decides which entries without a control are dropped instead of kept. Keywords must match in
// full, record entries only by their beginning, so whatever follows "*SlipSheet_" is caught as
// well.
bool IsMadeBySaving(const KeyValue& setting)
{
    // First what a job has by the thousand.
    return QZMixedMediaInfo::IsFinishSetKey(setting.key) ||
           std::any_of(std::begin(kMadeBySaving), std::end(kMadeBySaving),
                       [&](const wchar_t* keyword) { return setting.key == keyword; }) ||
           std::any_of(std::begin(kRecordPrefixes), std::end(kRecordPrefixes),
                       [&](const wchar_t* prefix) { return setting.key.StartsWith(prefix); });
}
}  // namespace

// ---------------------------------------------------------------------- Slots

QZMultiJobInfo::QZMultiJobInfo(QZControlInfo* model)
    : m_model(model), m_mixedMedia(model->GetMixedMediaInfo())
{
}

QZMultiJobInfo::~QZMultiJobInfo() = default;

bool QZMultiJobInfo::CheckJobIndex(int job) const
{
    return job >= 0 && job < static_cast<int>(m_jobs.size());
}

int QZMultiJobInfo::CreateJobs(int count)
{
    // Mixed media adds one job per call, while a control takes the whole count. Both must grow by
    // as much as m_jobs, because one job index is used for all three.
    for (int job = 0; m_mixedMedia && job < count; ++job)
        m_mixedMedia->m_settings->CreateJob();
    std::vector<QZControl*> controls;
    m_model->GetAllControls(controls);
    // What a connected server has installed is no setting of a job.
    const String leftOut = Key::InstallableOptions;
    for (QZControl* control : controls) {
        // A skipped control gets no value for the new jobs. The test for a setting control is also
        // what makes the static_cast below valid.
        if (!m_model->IsSettingControl(control) || (m_model->m_bBidi && control->m_group == leftOut))
            continue;
        static_cast<QZSettingControl*>(control)->CreateJobs(count);
    }
    m_jobs.resize(m_jobs.size() + count);
    return kOk;
}

// Only the address is kept, so the printer has to outlive its use here. The model itself is stored
// as null, which GetPrinter turns back into the model.
void QZMultiJobInfo::SetPrinter(int job, const QZControlInfo& printer)
{
    if (CheckJobIndex(job)) m_jobs[job].printer = &printer == m_model ? nullptr : &printer;
}

const QZControlInfo& QZMultiJobInfo::GetPrinter(int job) const
{
    // An index outside the slots gives the model too, so a different address tells the caller both
    // that the job has another printer and that it has a slot.
    return CheckJobIndex(job) && m_jobs[job].printer ? *m_jobs[job].printer : *m_model;
}

bool QZMultiJobInfo::IsOffered(int job, const String& keyword, const String& value) const
{
    // For the selection, one job that can take the value is enough. With nothing selected, the
    // question goes on to GetPrinter like that for a single job.
    if (job == kSelectedJobs && !m_selectedJobs.empty())
        return AnyOf(m_selectedJobs, [&](int selected) { return IsOffered(selected, keyword, value); });
    const QZControlInfo& printer = GetPrinter(job);
    if (&printer == m_model) return true;
    // The same keyword may be a setting of the job here, and there only one of its entries.
    if (!printer.FindSettingControl(keyword) ||
        (printer.IsControlInternal(keyword) && !m_model->IsControlInternal(keyword)) ||
        (keyword == Key::QZMMInUse && !printer.GetMixedMediaInfo()))
        return false;
    // A custom size is judged as a whole: see SettingRules.
    if (m_model->IsCustomPageSizeSetting({keyword, value}) ||
        keyword == m_model->GetCustomPageSizeWidthKey() || keyword == m_model->GetCustomPageSizeHeightKey())
        return printer.GetCustomPageSizeInfo() != nullptr;
    // A value that is not definite asks only for the keyword. Any other is first translated from
    // this model's terms into the printer's, because the check is made by that printer.
    return !IsDefinite(value) ||
           printer.IsControlValidValue({keyword, Translate({keyword, value}, *m_model, printer)}) == kOk;
}

void QZMultiJobInfo::SetOnOwnPrinter(int job, const KeyValue& setting)
{
    // GetPrinter returns something other than the model only for an index inside the slots, so
    // m_jobs needs no further check.
    if (&GetPrinter(job) != m_model && IsOffered(job, setting.key, setting.value))
        StrUtl::SetOrAppend(m_jobs[job].written.ofOwnPrinter, setting);
}

void QZMultiJobInfo::CountChangesFrom(int job, size_t start)
{
    m_jobs[job].written.ofOwnPrinter.clear();
    m_jobs[job].written.start = start;
}

// ---------------------------------------------------------------------- Lists into the controls

int QZMultiJobInfo::SetJobSettings(int job, const KeyValues& settings, const KeyValues& mixedMedia,
                                   bool asDefault, const WrittenSettings& written)
{
    if (!CheckJobIndex(job)) return kFailed;
    // The texts that came with the job go in first, because StoreSetting then corrects them entry
    // by entry with Note and Forget. Copying them later would undo that.
    m_jobs[job].written.entries = written.entries;
    for (const KeyValue& setting : settings)
        StoreSetting(job, setting, asDefault, written);
    // These follow the loop because the size is read back from the controls, which must have their
    // values from the list by then.
    NoteCustomSize(job, kPageSize.size, written);
    NoteCustomSize(job, kPrintSize.size, written);

    const String unitKey = m_model->GetImageShiftUnitKey();
    // Only a job that brought a unit has one to keep; without the entry the control is left alone.
    if (!unitKey.empty() && HasKey(settings, unitKey)) UseDefaultImageShiftUnit(job, asDefault);

    String range;
    // With a VDP range the page range becomes unknown. This has to follow the loop, or a page
    // range in the list would set it again.
    if (m_model->IsJobVDPRangeDefined(range, job)) {
        const KeyValue noRange(m_model->GetPageRangeKey(), GetUnknownSetting());
        m_model->SetJobControlSetting(job, noRange);
        if (asDefault) m_model->SetJobControlDefaultSetting(job, noRange);
    }
    m_model->UpdateTesselMasters(job);
    if (m_mixedMedia) m_mixedMedia->m_settings->m_finishing.SetJobSettings(settings);
    // The result is that of the mixed media step alone. Refused entries do not show in it, and a
    // printer without mixed media gives kFailed although the settings above are stored.
    return SetJobMixedMediaSettings(job, mixedMedia, asDefault);
}

// Puts one entry into its control and records how it has to be written back. The value is
// translated from the job's printer to the model first. If the control refuses it, the written
// entries stay as they arrived.
void QZMultiJobInfo::StoreSetting(int job, const KeyValue& setting, bool asDefault,
                                  const WrittenSettings& arriving)
{
    QZSettingControl* control = m_model->FindSettingControl(setting.key);
    if (!control) {
        KeepUnknownSetting(job, setting);
        return;
    }
    const String value = Translate(setting, GetPrinter(job), *m_model);
    if (asDefault) control->SetJobDefaultSetting(job, value);
    if (control->SetJobSetting(job, value) != kOk) return;

    WrittenSettings& written = m_jobs[job].written;
    const String& stored = control->m_jobSettings[job];
    // A text that came along is attached to the stored value. Without one, a value that Translate
    // or the control turned from A into B is noted as B with the text of A. If A was stored as A,
    // no text is needed and an older note is forgotten.
    if (const String* text = arriving.Find(setting)) {
        written.Note({setting.key, stored}, *text);
    } else if (stored != setting.value) {
        String text = setting.value;
        m_model->ConvertSettingFromUI(setting.key, text);
        written.Note({setting.key, stored}, text);
    } else {
        written.Forget(setting.key);
    }
}

void QZMultiJobInfo::KeepUnknownSetting(int job, const KeyValue& setting)
{
    // A keyword that has a control of another kind is dropped, as is an unknown value. Only what
    // has no control at all is kept, and GetJobSettings adds it to a full list.
    if (m_model->FindQZControlFromKeyword(setting.key) || IsUnknownSetting(setting.value)) return;
    if (!IsMadeBySaving(setting)) StrUtl::SetOrAppend(m_jobs[job].unknown, setting);
}

/// The size lives in controls for width and height, which keep two decimals.
void QZMultiJobInfo::NoteCustomSize(int job, const String& sizeKey, const WrittenSettings& arriving)
{
    // UpdateCustomSizeSetting inserts the custom size behind the only entry, so back() is that
    // companion and not the size option itself.
    KeyValues size = {{sizeKey, GetJobValue(sizeKey, job)}};
    if (UpdateCustomSizeSetting(size, sizeKey, job) != kOk) return;
    if (const String* text = arriving.Find(size.back())) m_jobs[job].written.Note(size.back(), *text);
}

/// The unit only says how the window shows the offsets, so the job keeps its own.
void QZMultiJobInfo::UseDefaultImageShiftUnit(int job, bool asDefault)
{
    const KeyValue unit(m_model->GetImageShiftUnitKey(), m_model->GetImageShiftDefaultUnit());
    // The job's own unit is read here as an argument, before ShowInstead overwrites it in the
    // control.
    ShowInstead(job, unit, GetJobValue(unit.key, job), asDefault);
}

void QZMultiJobInfo::ShowInstead(int job, const KeyValue& setting, const String& text, bool asDefault)
{
    if (asDefault) m_model->SetJobControlDefaultSetting(job, setting);
    // A text is noted only if the control took the value and shows something else. After a refusal
    // the job still has its own value, and there is nothing to restore.
    if (m_model->SetJobControlSetting(job, setting) == kOk && text != setting.value)
        m_jobs[job].written.Note(setting, text);
}

int QZMultiJobInfo::SetJobDefaultSettings(int job, const KeyValues& settings, const KeyValues& mixedMedia)
{
    if (!CheckJobIndex(job)) return kFailed;
    // Here entries go straight to the model: no Translate, no note of the text, and nothing kept
    // for keywords without a control.
    for (const KeyValue& setting : settings)
        m_model->SetJobControlDefaultSetting(job, setting);
    String range;
    if (m_model->IsJobVDPRangeDefined(range, job))
        m_model->SetJobControlDefaultSetting(job, {m_model->GetPageRangeKey(), GetUnknownSetting()});
    return SetJobMixedMediaSettings(job, mixedMedia, true);
}

int QZMultiJobInfo::SetJobMixedMediaSettings(int job, const KeyValues& mixedMedia, bool asDefault)
{
    if (!m_mixedMedia) return kFailed;
    // An empty list leaves the job's mixed media and its in-use flags as they are; only the step
    // for the driver below still runs.
    if (!mixedMedia.empty()) {
        QZMixedMediaSettings& data = *m_mixedMedia->m_settings;
        if (asDefault) {
            data.SetDefaultSettings(mixedMedia, job);
            data.RestoreDefaultSettings(job);
            m_mixedMedia->SetDefaultMixedMediaInUse(job);
        } else {
            data.SetSettings(mixedMedia, job);
        }
        // Both flags follow either branch, once the new data is in place, since they depend on it.
        m_mixedMedia->SetMixedMediaInUse(job);
        m_mixedMedia->SetMixedFinishingInUse(job);
    }
    if (m_model->m_Scope == SCOPE_DRIVER) m_mixedMedia->DeleteFinishSubsetSettings(job);
    return kOk;
}

void QZMultiJobInfo::KeepChoice(const KeyValue& setting)
{
    // Jobs whose printer lacks the keyword or the value are passed over, so one choice may reach
    // only part of the selection.
    for (const int job : m_selectedJobs)
        if (IsOffered(job, setting.key, setting.value)) KeepChoice(job, setting.key);
}

void QZMultiJobInfo::KeepChoice(int job, const String& keyword)
{
    // The mark makes IsQualifiedControl list the setting among the changes even if the control
    // itself reports none.
    if (CheckJobIndex(job))
        m_jobs[job].written.SetChosen({keyword, m_model->GetPrinterDefaultOption(keyword)}, true);
}

void QZMultiJobInfo::ForgetChoice(int job, const String& keyword)
{
    if (CheckJobIndex(job))
        m_jobs[job].written.SetChosen({keyword, m_model->GetPrinterDefaultOption(keyword)}, false);
}

// ---------------------------------------------------------------------- Lists from the controls

int QZMultiJobInfo::GetJobSettings(int job, KeyValues& settings, KeyValues& mixedMedia, bool changedOnly,
                                   bool unified)
{
    if (!CheckJobIndex(job)) return kFailed;
    GetJobControlsSettings(job, settings, changedOnly);
    String range;
    if (m_model->IsJobVDPRangeDefined(range, job)) {
        const KeyValue noRange(m_model->GetPageRangeKey());
        // SetOrAppend also adds the page range to a list of changes that did not have it, so
        // either kind of list names it for a job with a VDP range.
        StrUtl::SetOrAppend(settings, noRange);
    }
    if (m_mixedMedia) AddMixedMedia(job, settings, mixedMedia, changedOnly, unified);

    // Entries without a control cannot be edited here, so a list of changes leaves them out.
    if (!changedOnly) StrUtl::AppendSets(m_jobs[job].unknown, settings, true);
    return kOk;
}

const WrittenSettings* QZMultiJobInfo::GetWritten(int job) const
{
    // The pointer leads into m_jobs and holds only until CreateJobs adds slots.
    return CheckJobIndex(job) ? &m_jobs[job].written : nullptr;
}

int QZMultiJobInfo::GetJobControlsSettings(int job, KeyValues& settings, bool changedOnly) const
{
    Strings keys;
    m_model->GetModelSettingControls(keys);
    for (const String& key : keys)
        GetJobControlSetting(key, job, settings, changedOnly);
    // The companions go next to entries that must already be listed, so this follows the loop.
    // Where a list of changes lacks the size, the call fails without effect and no companion is
    // added, which is why its result is ignored.
    UpdateCustomSizeSetting(settings, kPageSize.size, job);
    UpdateCustomSizeSetting(settings, kPrintSize.size, job);
    ConvertBookletCoverSizevalue(settings, Key::QZBookCoverSize);
    return kOk;
}

int QZMultiJobInfo::GetJobControlSetting(const String& keyword, int job, KeyValues& settings,
                                         bool changedOnly) const
{
    const QZSettingControl* control = m_model->FindSettingControl(keyword);
    // An absent or unqualified control is no error: nothing is added and the result is still kOk.
    if (!control || !IsQualifiedControl(control, job, changedOnly)) return kOk;
    KeyValue setting(control->m_keyword);
    if (control->GetJobSetting(job, setting.value) != kOk || IsUnknownSetting(setting.value)) return kOk;
    settings.push_back(std::move(setting));
    return kOk;
}

// Internal controls never count, and a full list takes all others. For a list of changes one
// reason is enough: a choice by the user, a flag that matches the job's booklet, or a change since
// the last save.
bool QZMultiJobInfo::IsQualifiedControl(const QZSettingControl* control, int job, bool changedOnly) const
{
    if (control->m_internal) return false;
    if (!changedOnly || (CheckJobIndex(job) && m_jobs[job].written.IsChosen(control->m_keyword))) return true;
    if (control->HasFlags(kSaveWithBooklet) && GetJobValue(Key::QZRIPBooklet, job) != kFalse) return true;
    if (control->HasFlags(kSaveWithWrapCover) && IsWrapCoverBook(GetJobValue(Key::QZRIPBooklet, job)))
        return true;
    return IsChangedSinceSave(control->m_keyword, job);
}

bool QZMultiJobInfo::IsChangedSinceSave(const String& keyword, int job) const
{
    const QZSettingControl* control = m_model->FindSettingControl(keyword);
    if (!control || !CheckJobIndex(job)) return false;
    const auto saved = m_jobs[job].saved.find(keyword);
    // A saved value takes precedence over the control's own report. After B was saved, B is
    // unchanged and going back to an earlier A is a change.
    if (saved != m_jobs[job].saved.end()) return saved->second != GetCompared(keyword, job);
    bool changed = false;
    control->HasBeenChanged(job, changed);
    return changed;
}

String QZMultiJobInfo::GetCompared(const String& keyword, int job) const
{
    const KeyValue setting(keyword, m_model->GetSetting(keyword, job));
    const QZCustomSizeInfo* size = m_model->FindCustomSizeInfo(setting);
    return size ? String(setting.value + size->GetSizeString(L" ", L"Point", job)) : setting.value;
}

void QZMultiJobInfo::MarkSaved(int job)
{
    Strings keys;
    m_model->GetModelSettingControls(keys);
    for (const String& key : keys) {
        const QZSettingControl* control = m_model->FindSettingControl(key);
        bool changed = false;
        // A setting saved before must be renewed even if its control reports no change. Say B was
        // saved and the user went back to A: without the count test the old B would stay, and A
        // would look changed after each further save. Settings without an entry go on relying on
        // HasBeenChanged.
        if (control->HasBeenChanged(job, changed) == kOk && (changed || m_jobs[job].saved.count(key)))
            m_jobs[job].saved[key] = GetCompared(key, job);
    }
}

void QZMultiJobInfo::MarkUnsaved(int job, const String& keyword)
{
    // A real value differs from the unknown setting, so IsChangedSinceSave is true until MarkSaved
    // replaces the entry.
    if (CheckJobIndex(job)) m_jobs[job].saved[keyword] = GetUnknownSetting();
}

// Inserts without looking for a companion that is already there, so call it once per key and list.
// It fails, with the list as it was, if the key is neither of the two sizes or is not listed.
int QZMultiJobInfo::UpdateCustomSizeSetting(KeyValues& settings, const String& key, int job) const
{
    const bool isPageSize = key.CompareNoCase(kPageSize.size) == 0;
    if (!isPageSize && key.CompareNoCase(kPrintSize.size) != 0) return kFailed;
    const int index = StrUtl::FindKey(settings, key, false);
    if (index < 0) return kFailed;

    String size = kNoCustomSize;
    if (m_model->IsCustomPageSizeSetting(settings[index]) ||
        m_model->IsCustomPrintSizeSetting(settings[index])) {
        // Only with a separate key for the paper does the page size describe the document. If the
        // page size is itself the paper size key, its lengths are those of the print size.
        const bool ofDocument = isPageSize && m_model->GetPaperSizeKey() != kPageSize.size;
        size = ofDocument ? GetCustomDocumentSizeSetting(job) : GetCustomPrintSizeSetting(job);
    } else if (m_model->m_sizeCatalogInUse) {
        // The catalog is asked about the paper. For the page size that is the entry's own value;
        // for the print size it is looked up in the list under the paper size key.
        const String paper =
            isPageSize ? settings[index].value : StrUtl::GetValue(settings, m_model->GetPaperSizeKey());
        if (m_model->IsSizeCatalogCustom(paper)) {
            // A custom paper without a usable name starts from an empty size instead of
            // kNoCustomSize.
            const bool hasSize = !paper.empty() && !IsUnknownSetting(paper);
            size = hasSize ? m_model->GetPaperDimensionFromSizeCatalog(paper) : String();
            size = StrFmt::GetConvertValue(size);
        }
    }
    const String companion = isPageSize ? kPageSize.customSize : kPrintSize.customSize;
    settings.insert(settings.begin() + index + 1, KeyValue(companion, size));
    return kOk;
}

String QZMultiJobInfo::GetCustomPrintSizeSetting(int job) const
{
    return StrFmt::GetConvertValue(m_model->GetCustomPageSizeSetting(job));
}

String QZMultiJobInfo::GetCustomDocumentSizeSetting(int job) const
{
    return StrFmt::GetConvertValue(m_model->GetCustomDocumentSizeSetting(job));
}

void QZMultiJobInfo::ConvertBookletCoverSizevalue(KeyValues& settings, const String& key)
{
    if (key.CompareNoCase(Key::QZBookCoverSize) != 0) return;
    const int index = StrUtl::FindKey(settings, key, false);
    if (index >= 0) settings[index].value = StrFmt::GetConvertValue(settings[index].value);
}

String QZMultiJobInfo::GetJobValue(const String& keyword, int job) const
{
    KeyValue setting(keyword);
    // The result is not looked at; if the model gives no value, the caller gets what a KeyValue of
    // the bare keyword holds.
    m_model->GetJobControlSetting(job, setting);
    return setting.value;
}

// ---------------------------------------------------------------------- Mixed media of a collected job

void QZMultiJobInfo::AddMixedMedia(int job, KeyValues& settings, KeyValues& mixedMedia, bool changedOnly,
                                   bool unified)
{
    QZMixedMediaSettings& data = *m_mixedMedia->m_settings;
    KeyValues all;
    // Finishing is worked out from the full list even when `settings` holds changes only. The pad
    // cover below is read from it for the same reason.
    GetJobControlsSettings(job, all, false);
    data.m_finishing.SetJobSettings(all);
    data.CalculateTabPosition(job);
    m_mixedMedia->GetFinishSetKeyValues(settings, job);
    const bool padPrinting = StrUtl::GetValue(all, m_model->GetPadCoverKey()) == kTrue;
    const bool padBackOnly = data.EnablePadBackCover(padPrinting, job);

    const int countIndex = StrUtl::FindKey(mixedMedia, kPageCount, false);
    // Copied, since clear() would destroy the entry. If the caller passes a page count of 12, it
    // is appended again unless the new list brings its own.
    const KeyValue pageCount = countIndex < 0 ? KeyValue() : mixedMedia[countIndex];
    mixedMedia.clear();
    if (unified) {
        data.GetUnifiedMMSettings(mixedMedia, job);
    } else {
        data.GetSettings(mixedMedia, job, false);
        // -1 asks for the current data, used when that belongs to this job; otherwise the data is
        // fetched by the job's index.
        const int source = data.IsCurrentDataOf(job) ? -1 : job;
        data.GetSettingData(source)->GetFinishRanges(mixedMedia, false);
    }
    if (countIndex >= 0 && !HasKey(mixedMedia, kPageCount)) mixedMedia.push_back(pageCount);

    AddInUseSettings(job, settings, padBackOnly, changedOnly);
    data.FinishSaveJob(job);
}

void QZMultiJobInfo::AddInUseSettings(int job, KeyValues& settings, bool padBackOnly, bool changedOnly) const
{
    // An entry that is already listed stays as it is, except that padBackOnly turns it off.
    if (HasKey(settings, Key::QZMMInUse)) {
        if (padBackOnly) StrUtl::SetValue(settings, {Key::QZMMInUse, kFalse});
    } else {
        const bool inUse = m_mixedMedia->GetMixedMediaInUse(job) && !padBackOnly;
        const String value = inUse ? kTrue : kFalse;
        // In a list of changes, False matters only if it differs from the control. With nothing in
        // use and True stored, False is listed; with False stored, nothing is.
        if (!changedOnly || inUse || value != GetJobValue(Key::QZMMInUse, job))
            settings.emplace_back(Key::QZMMInUse, value);
    }

    if (!m_mixedMedia->m_finishingSubsetsOffered) return;
    const KeyValue subsets(Key::QZSubsetFinishingInUse, GetJobValue(Key::QZSubsetFinishingInUse, job));
    if (IsUnknownSetting(subsets.value)) return;
    // True is listed in any case, another value only if its control qualifies. Switching subsets
    // off thus still reaches a list of changes.
    if (changedOnly && subsets.value != kTrue) {
        const QZSettingControl* control = m_model->FindSettingControl(subsets.key);
        if (!control || !IsQualifiedControl(control, job, true)) return;
    }
    StrUtl::SetOrAppend(settings, subsets);
}

// ---------------------------------------------------------------------- Questions

bool QZMultiJobInfo::JobNeedsRerip(int job) const
{
    Strings keys;
    m_model->GetModelSettingControls(keys);
    // Asks the controls directly and not IsChangedSinceSave, so MarkSaved does not alter the
    // answer.
    return std::any_of(keys.begin(), keys.end(), [&](const String& key) {
        const QZSettingControl* control = m_model->FindSettingControl(key);
        bool changed = false;
        return control->HasFlags(kNeedsRerip) && control->HasBeenChanged(job, changed) == kOk && changed;
    });
}

void QZMultiJobInfo::ControlsHaveBeencChanged(Strings& keys, int job) const
{
    Strings all;
    m_model->GetModelSettingControls(all);
    for (const String& key : all)
        if (IsQualifiedControl(m_model->FindSettingControl(key), job, true)) keys.push_back(key);
    // Mixed media data can change without its control, so the keyword is added here unless the
    // loop has already found it.
    if (m_mixedMedia && CheckJobIndex(job) && !Has(keys, Key::QZMMInUse) &&
        m_mixedMedia->m_settings->HasBeenChanged(job))
        keys.push_back(Key::QZMMInUse);
}

int QZMultiJobInfo::SetJobsControlEnabled(const std::vector<int>& jobs, const String& keyword,
                                          const std::vector<bool>& enabled, bool disableOnly)
{
    return m_model->SetJobsControlEnabled(jobs, keyword, enabled, disableOnly);
}

// ---------------------------------------------------------------------- Mixed media of the selected jobs

int QZMultiJobInfo::ResetMixedMedia(bool coversOnly)
{
    // Without mixed media in this model, jobs on a printer that has it still get it turned off
    // there; SetOnOwnPrinter skips the others. A reset of the covers alone records nothing.
    if (!m_mixedMedia) {
        for (const int job : m_selectedJobs)
            if (!coversOnly) SetOnOwnPrinter(job, {Key::QZMMInUse, kFalse});
        return kFailed;
    }
    for (const int job : m_selectedJobs)
        m_model->ResetMixedMedia(job, coversOnly);
    m_mixedMedia->ResetMixedMedia(kSelectedJobs, coversOnly);
    return kOk;
}

int QZMultiJobInfo::UpdateMixedMediaInUse()
{
    if (!m_mixedMedia) return kFailed;
    // The jobs go first, so that their own flags are up to date before the call for kSelectedJobs.
    for (const int job : m_selectedJobs)
        m_mixedMedia->SetMixedMediaInUse(job);
    m_mixedMedia->SetMixedMediaInUse(kSelectedJobs);
    return kOk;
}

int QZMultiJobInfo::UpdateMixedFinishingInUse()
{
    if (!m_mixedMedia) return kFailed;
    for (const int job : m_selectedJobs)
        m_mixedMedia->SetMixedFinishingInUse(job);
    m_mixedMedia->SetMixedFinishingInUse(kSelectedJobs);
    return kOk;
}
