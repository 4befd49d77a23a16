#include "BookEntries.h"
#include "EncryptData.h"
#include "JobForm.h"
#include "JobManager.h"
#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/platform/User.h"

#include <algorithm>
#include <unordered_set>

namespace
{
/// The sheets that the model adds on the way out, and the places of tabs, follow settings of these groups.
constexpr const wchar_t* kGroupsThatShapeSheets[] = {Key::FPMedia, Key::FPLayout, Key::FPFinishing};

using KeyPrefixes = std::initializer_list<const wchar_t*>;
/// What lives in the model beside the controls: how the keys of each begin.
const KeyPrefixes kRecords[] = {{L"QZSPD_Media", L"QZSPD_PCMID"},
                                {L"QZSPD_TraySwitch", L"QZSPD_OutputBin"},
                                {L"QZEnTJ"},
                                {L"PadCover_"},
                                {L"CoverPage_"},
                                {L"SlipSheet_"}};

KeyValues Select(const KeyValues& settings, const KeyPrefixes& prefixes)
{
    KeyValues selected;
    for (const KeyValue& setting : settings)
        if (AnyOf(prefixes, [&](const wchar_t* prefix) { return setting.key.StartsWith(prefix); }))
            selected.push_back(setting);
    return selected;
}

/// What the server will hold once it has `saved`. After a save of everything, a setting that is missing has
/// been left to the document.
void WorkIn(const QZControlInfo& model, const KeyValues& saved, bool changedOnly, JPJob& job)
{
    std::unordered_set<String> replaced;
    for (const KeyValue& setting : saved)
        replaced.insert(setting.key);
    for (const KeyValue& extra : job.m_szExtraSettings)
        if (extra.value.empty() && !model.FindQZControlFromKeyword(WithStar(extra.key)))
            replaced.insert(extra.key);
    replaced.insert(WithoutStar(Key::QZMMInUse));
    EraseIf(job.m_szSettings, [&](const KeyValue& old) {
        return replaced.count(old.key) || IsRecordAttribute(old.key) ||
               (!changedOnly && model.FindQZControlFromKeyword(WithStar(old.key)));
    });

    // That a finishing set has been cleared must go out with the next save, too.
    std::copy_if(saved.begin(), saved.end(), std::back_inserter(job.m_szSettings),
                 [&](const KeyValue& setting) {
                     if (!setting.value.empty() || QZMixedMediaInfo::IsFinishSetKey(setting.key)) return true;
                     const String keyword = WithStar(setting.key);
                     return keyword != Key::QZImposeTemplate && model.FindQZControlFromKeyword(keyword);
                 });
}

/// It goes out with every booklet, and this session has not changed it.
bool IsUnchangedOfBooklet(const QZControlInfo& model, int index, const String& keyword)
{
    // Name and family of the cover's medium have no control of their own.
    const bool isOfMedium =
        IsOneOf(keyword, {Key::QZCoverSizePCMID, Key::QZCoverSizePCName, Key::QZCoverSizePCMGID});
    // Of a family, the size decides which medium it is.
    if (isOfMedium && model.GetMultiJobInfo()->IsChangedSinceSave(Key::QZCoverSizePCSizeName, index))
        return false;
    const String control = isOfMedium ? Key::QZCoverSizePCMID : keyword;
    return (model.ControlHasFlag(control, L"ForceSaveBM") ||
            model.ControlHasFlag(control, L"ForceSaveWrapCover")) &&
           !model.GetMultiJobInfo()->IsChangedSinceSave(control, index);
}

bool IsOfFinishingSets(const String& key)
{
    return QZMixedMediaInfo::IsFinishSetKey(key) ||
           IsOneOf(WithStar(key), {Key::QZSubsetFinishingInUse, Key::QZSubsetBindingForVideoRotation});
}

std::map<String, String> GetFinishingSets(const KeyValues& attributes)
{
    std::map<String, String> sets;
    for (const KeyValue& attribute : attributes)
        if (!attribute.value.empty() && QZMixedMediaInfo::IsFinishSetKey(attribute.key))
            sets.insert({WithoutStar(attribute.key), attribute.value});
    return sets;
}

/// Saving names its size for the host's single dialogs, and with a medium.
bool IsPaperUnchanged(const QZControlInfo& model, int index)
{
    const auto keywords = {kPageSize.size, kPrintSize.size, Key::QZPCMID, Key::QZSizeName};
    return std::none_of(keywords.begin(), keywords.end(), [&](const wchar_t* keyword) {
        return model.GetMultiJobInfo()->IsChangedSinceSave(keyword, index);
    });
}

/// What this save names although nobody has changed it, as the server had it last.
KeyValues GetUnchangedAsLast(const QZControlInfo& model, int index, const JPJob& job, const KeyValues& saved)
{
    const bool sameImposition =
        !job.HasNewImposition() && !model.GetMultiJobInfo()->IsChangedSinceSave(Key::QZImposeTemplate, index);
    const bool sameSets = GetFinishingSets(saved) == GetFinishingSets(job.m_szSettings);
    const bool samePaper = IsPaperUnchanged(model, index);
    const auto isUnchanged = [&](const String& keyword) {
        if (IsOneOf(keyword, {Key::QZImposeTemplate, Key::QZTemplatePath})) return sameImposition;
        if (IsOfFinishingSets(keyword)) return sameSets;
        if (IsOneOf(keyword, {kPageSize.size, kPageSize.customSize, kPrintSize.size, kPrintSize.customSize}))
            return samePaper;
        return IsUnchangedOfBooklet(model, index, keyword);
    };
    const KeyValues unsent = job.m_szSaved && !job.m_bSent ? *job.m_szSaved : KeyValues();
    KeyValues unchanged;
    for (const KeyValue& setting : saved) {
        if (!isUnchanged(WithStar(setting.key))) continue;
        // Another session may have changed it in a save that still has to go out.
        const KeyValues& former = HasKey(unsent, setting.key) ? job.m_szEntries : job.m_szSettings;
        if (&former == &job.m_szSettings || HasKey(former, setting.key))
            unchanged.emplace_back(setting.key, GetAttribute(former, setting.key));
    }
    return unchanged;
}

/// The host may not have taken the last save yet. Records are saved as a whole.
void AddEarlier(const KeyValues& earlier, KeyValues& saved)
{
    std::unordered_set<String> replaced;
    for (const KeyValue& setting : saved)
        replaced.insert(setting.key);
    std::copy_if(earlier.begin(), earlier.end(), std::back_inserter(saved), [&](const KeyValue& setting) {
        return !IsRecordAttribute(setting.key) && !replaced.count(setting.key);
    });
}
}  // namespace

// ---------------------------------------------------------------------- Saving

bool JobManager::SaveJobs(bool changedOnly)
{
    std::vector<KeyValues> collected;
    for (int job = 0; job < GetJobCount(); ++job) {
        std::optional<KeyValues> settings = CollectJob(job, changedOnly);
        if (!settings) return false;
        collected.push_back(std::move(*settings));
    }
    for (int job = 0; job < GetJobCount(); ++job) {
        StoreJob(job, std::move(collected[job]), changedOnly);
        m_szJobs[job]->KeepImposition();
        m_loaded[job].extra = m_szJobs[job]->m_szExtraSettings;
        m_loaded[job].isSaved = true;
    }
    return true;
}

bool JobManager::SaveJob(int job, bool changedOnly)
{
    std::optional<KeyValues> settings = GetJob(job) ? CollectJob(job, changedOnly) : std::nullopt;
    if (settings) StoreJob(job, std::move(*settings), changedOnly);
    return settings.has_value();
}

bool JobManager::PlanJobs(bool changedOnly)
{
    if (!SaveJobs(changedOnly)) return false;
    for (int job = 0; job < GetJobCount(); ++job)
        if (IsJobReadyToPlan(job)) MarkForPlanning(job);
    return true;
}

bool JobManager::PlanJob(int job, bool changedOnly)
{
    if (!SaveJob(job, changedOnly)) return false;
    MarkForPlanning(job);
    return true;
}

void JobManager::MarkForPlanning(int job)
{
    if (!m_pControlInfo->m_bMakeReady) return;
    const KeyValue state(WithoutStar(Key::QZMakeReadyState), L"SendingToPlan");
    StrUtl::SetOrAppend(m_szJobs[job]->m_szSettings, state);
    StrUtl::SetOrAppend(*m_szJobs[job]->m_szSaved, state);
}

/// In the job form; nothing when a secret would have to go in clear.
std::optional<KeyValues> JobManager::CollectJob(int index, bool changedOnly)
{
    if (const JobPlace own = TurnTo(index); &own.manager != this)
        return own.manager.CollectJob(own.job, changedOnly);
    JPJob& job = *m_szJobs[index];
    if (!changedOnly) job.SetExtraSettings(job.GetExtraSettings());  // else the server drops its imposition
    const bool untouched = changedOnly && IsMixedMediaUntouched(index);
    KeyValue pageCount(Attribute::PageCount, GetAttribute(job.m_szExtraSettings, Attribute::PageCount));
    if (pageCount.value.empty()) pageCount.value = StrFmt::GetTxt(job.m_iOriginalNumPages);

    PrepareModelForSaving(index);
    KeyValues settings;
    KeyValues mixedMedia;
    if (m_pControlInfo->GetMixedMediaInfo()) mixedMedia.push_back(pageCount);
    GetJobPropertiesFromUI(index, settings, mixedMedia, changedOnly, true);
    if (changedOnly) {
        TakeBookletSettingsOfJob(index, settings);
        HandleQZColorantRipKey(settings);
    }
    if (untouched) KeepOwnMixedMedia(index, settings, mixedMedia);
    AddImposeTemplate(index, changedOnly, settings);
    AddRecords(index, settings);

    RemoveStars(settings);
    RepeatPageSize(job.m_szSettings, settings);
    AddMixedMedia(index, settings, std::move(mixedMedia));
    if (!Encipher(index, settings)) return {};
    return settings;
}

/// As they would be saved.
KeyValues JobManager::GetMixedMediaEntries(int job) const
{
    KeyValues entries;
    const QZMixedMediaInfo* mixedMedia = m_pControlInfo->GetMixedMediaInfo();
    if (!mixedMedia) return entries;
    const int data = mixedMedia->m_settings->IsCurrentDataOf(job) ? kSelectedJobs : job;
    mixedMedia->m_settings->CalculateTabPosition(data);  // as every look at the job does
    mixedMedia->m_settings->GetSettings(entries, data, false);
    mixedMedia->m_settings->GetSettingData(data)->GetFinishRanges(entries, false);
    return entries;
}

bool JobManager::IsMixedMediaUntouched(int index) const
{
    const QZControlInfo& model = *m_pControlInfo;
    const JPJob& job = *m_szJobs[index];
    if (job.HasNewImposition()) return false;
    const std::optional<KeyValues>& entries = m_loaded[index].entries;
    if (entries && GetMixedMediaEntries(index) != *entries) return false;
    Strings changed;
    model.ControlsHaveBeencChanged(changed, index);
    if (!entries && Has(changed, Key::QZMMInUse)) return false;
    // Covers and tabs would lose what the model of a printer without them cannot hold.
    const auto lacks = [&](const wchar_t* kind) {
        return StrUtl::GetValue(model.m_szMMSettings, kind).empty();
    };
    if (!model.GetMixedMediaInfo() || lacks(L"QZEnableMixedMediaCoverPages") ||
        lacks(L"QZEnableMixedMediaTabs"))
        return true;
    return std::none_of(changed.begin(), changed.end(), [&](const String& keyword) {
        KeyValue group;
        model.GetControlGroup(keyword, group);
        return keyword != Key::QZMMInUse && keyword != Key::NumCopies && IsChanged(index, keyword) &&
               std::count(std::begin(kGroupsThatShapeSheets), std::end(kGroupsThatShapeSheets), group.key) >
                   0;
    });
}

/// The model spells out what the job left to the printer, and works out the places of tabs anew.
void JobManager::KeepOwnMixedMedia(int job, KeyValues& settings, KeyValues& mixedMedia)
{
    const KeyValues& own = m_szJobs[job]->m_szSettings;
    EraseIf(mixedMedia, [](const KeyValue& pair) { return IsMixedMediaAttribute(pair.key); });
    std::copy_if(own.begin(), own.end(), std::back_inserter(mixedMedia),
                 [](const KeyValue& pair) { return IsMixedMediaAttribute(pair.key); });
    StrUtl::DeleteSet(settings, Key::QZMMInUse, false);
    const String inUse = GetAttribute(own, Key::QZMMInUse);
    if (!inUse.empty()) settings.emplace_back(Key::QZMMInUse, inUse);
    if (!m_loaded[job].entries) m_pControlInfo->RestoreJobDefaultMixedMediaSettings(job);
}

void JobManager::PrepareModelForSaving(int job)
{
    QZControlInfo& model = *m_pControlInfo;
    const KeyValues& extra = m_szJobs[job]->m_szExtraSettings;
    if (m_bPICUI || m_szJobs[job]->m_bImposedJob) {
        KeyValues imposition = m_szJobs[job]->GetExtraSettings();
        imposition.emplace_back(Key::QZRIPBooklet, GetJobValue(job, Key::QZRIPBooklet));
        const String duplex = GetJobValue(job, Key::QZDuplex);
        model.PrepareSavePICJob(job, GetImposeBinding(imposition, Key::QZImpBinding),
                                IsDefinite(duplex) && duplex != kFalse);
    }
    // The view's login panel shows the user of this computer until another login is chosen.
    if (m_uiType.embedded && GetJobValue(job, Key::JPUserAuthWindows) == kTrue &&
        GetJobValue(job, Key::JPUserAuthGuest) != kTrue)
        model.SetJobControlSetting(job, {Key::QZUserAuthName, platform::UserName()});
    model.ReorderTabs(job);
    model.ResetBookletMakerSettings(job);
    if (model.GetMixedMediaInfo()) PlaceSheets(job);

    // The scaling of an imposition wins over that of the controls.
    const String automatic = GetAttribute(extra, Key::QZAutoScaling);
    const String scale = automatic == kTrue ? String(L"100") : GetAttribute(extra, Key::QZScale);
    if (!automatic.empty()) model.SetJobControlSetting(job, {Key::QZAutoScaling, automatic});
    if (!scale.empty()) model.SetJobControlSetting(job, {Key::QZScale, scale});
}

/// A sheet beside the cover of a book goes there however long the body is, and the book may have no such
/// place.
void JobManager::PlaceSheets(int job)
{
    MMSettingData& data = *m_pControlInfo->GetMixedMediaInfo()->m_settings->GetSettingData(job);
    for (QZMMSetting& entry : data.m_entries) {
        entry.m_invalid = false;
        entry.m_replaceRange.clear();
    }
    if (!IsWrapCoverBook(GetJobValue(job, Key::QZRIPBooklet))) return;
    // Of a body whose length is unknown, no page is known to be the last.
    const int pages = GetJobOriginalNumPages(job);
    BookContents book = ReadBook(*m_pControlInfo, job, pages < 1 ? INT_MAX / 2 : pages);
    const auto getValue = [&](const String& keyword) { return GetJobValue(job, keyword); };
    const BookEntries entries(data.m_entries, getValue, book);
    for (const BookEntries::Mark& mark : entries.GetMarks()) {
        data.SetSettingInvalid(mark.entry, mark.invalid);
        data.SetReplaceRange(mark.entry, mark.replacement);
    }
}

/// As the job has them by now.
void JobManager::TakeBookletSettingsOfJob(int job, KeyValues& settings) const
{
    const KeyValues& own = m_szJobs[job]->m_szSettings;
    for (KeyValue& setting : settings)
        if (HasAttribute(own, setting.key) && IsUnchangedOfBooklet(*m_pControlInfo, job, setting.key))
            setting.value = GetAttribute(own, setting.key);
}

/// Every save names the template. Unless the user has chosen one, it is the job's own, also where the control
/// could not show that.
void JobManager::AddImposeTemplate(int job, bool changedOnly, KeyValues& settings) const
{
    String path = GetJobValue(job, Key::QZImposeTemplate);
    const String own = GetOwnImposeTemplate(job);
    if (!IsChanged(job, Key::QZImposeTemplate) &&
        (changedOnly || !own.empty() || path == kDefaultImposeTemplate)) {
        // After a save and a reset, the job has the template that was saved.
        const bool isReset =
            m_pControlInfo->GetMultiJobInfo()->IsChangedSinceSave(Key::QZImposeTemplate, job);
        if (!isReset || !NamesTemplate(path)) path = isReset ? String() : own;
    }
    StrUtl::SetOrAppend(settings, {Key::QZImposeTemplate, IsUnknownSetting(path) ? String() : path});
}

/// What lives in the model beside the controls, in the job form.
KeyValues JobManager::GetRecordsOfModel(int job) const
{
    const QZControlInfo& model = *m_pControlInfo;
    KeyValues records;
    using Get = void (QZControlInfo::*)(int, KeyValues&) const;
    using Convert = void (QZControlInfo::*)(KeyValues&) const;
    const auto append = [&](Get get, Convert convert = nullptr) {
        KeyValues record;
        (model.*get)(job, record);
        if (convert && !record.empty()) (model.*convert)(record);
        StrUtl::AppendSets(record, records, false);
    };
    append(&QZControlInfo::GetSPDMediaMapping);
    append(&QZControlInfo::GetSPDOutputBinMapping);
    append(&QZControlInfo::GetEnTJMappingInfo);
    append(&QZControlInfo::GetPadBackCoverSettings, &QZControlInfo::ConvertPadBackCoverSettingsFromUI);
    if (GetJobValue(job, Key::QZCoverPagePaperCatalog).CompareNoCase(L"SameAsJob") != 0)
        append(&QZControlInfo::GetCoverPageSettings, &QZControlInfo::ConvertCoverPageSettingsFromUI);
    append(&QZControlInfo::GetSlipSheetSettings, &QZControlInfo::ConvertSlipSheetSettingsFromUI);
    RemoveStars(records);
    return records;
}

/// A record that nobody has changed goes back as it came, with what the model does not read.
void JobManager::AddRecords(int job, KeyValues& settings) const
{
    KeyValues preset;
    if (m_pControlInfo->RetrieveJobServerPreset(job, preset)) StrUtl::AppendSets(preset, settings, true);

    const KeyValues records = GetRecordsOfModel(job);
    for (const KeyPrefixes& record : kRecords) {
        const KeyValues current = Select(records, record);
        const bool isChanged = current != Select(m_loaded[job].records, record);
        StrUtl::AppendSets(isChanged ? current : Select(m_szJobs[job]->m_szSettings, record), settings,
                           false);
    }
}

/// Finishing subsets are edited only in the host's single dialogs; elsewhere they stay whole or go whole.
void JobManager::AddMixedMedia(int index, KeyValues& settings, KeyValues mixedMedia) const
{
    const QZControlInfo& model = *m_pControlInfo;
    const JPJob& job = *m_szJobs[index];
    // The model does not keep that of a job without chapters.
    if (HasKey(job.m_szSettings, Attribute::SubsetFinishing) &&
        !HasKey(job.m_szSettings, Attribute::ChaptersOn) &&
        StrUtl::GetValue(mixedMedia, Attribute::SubsetFinishing).empty())
        StrUtl::SetValue(mixedMedia, {Attribute::SubsetFinishing,
                                      GetAttribute(job.m_szSettings, Attribute::SubsetFinishing)});
    // Chapters that the printer does not offer are not among what is written.
    KeyValues chapters;
    std::copy_if(job.m_szSettings.begin(), job.m_szSettings.end(), std::back_inserter(chapters),
                 [](const KeyValue& pair) {
                     return IsMixedMediaAttribute(pair.key) && !QZMixedMediaInfo::IsPropertyKey(pair.key);
                 });
    StrUtl::AppendSets(chapters, mixedMedia, true);

    const QZMixedMediaInfo* info = model.GetMixedMediaInfo();
    const bool isKept =
        info && !info->m_finishingSubsetsOffered && model.IsFinshingSubsetDefined(job.m_szSettings);
    if (isKept) StrUtl::DeleteSet(settings, WithoutStar(model.GetFinishInUseKey()), false);
    const bool subsets = isKept || model.IsMixedFinishEnabled(index);
    // A driver's model does not hold them.
    const bool edited = m_bPICUI && model.m_Scope != SCOPE_DRIVER;
    if (!edited && subsets) {
        EraseIf(settings,
                [](const KeyValue& setting) { return QZMixedMediaInfo::IsFinishSetKey(setting.key); });
        KeyValues own;
        model.ExtractFinishSubsetSettings(job.m_szSettings, own);
        mixedMedia.clear();
        // That has the sets twice. They would double with every save.
        StrUtl::AppendSets(own, mixedMedia, true);
        StrUtl::SetOrAppend(settings, {WithoutStar(model.GetFinishInUseKey()), kTrue});
        // Their entries count only with it, and a driver's model has none.
        const String inUse = WithoutStar(Key::QZMMInUse);
        if (HasAttribute(job.m_szSettings, inUse))
            StrUtl::SetOrAppend(settings, {inUse, GetAttribute(job.m_szSettings, inUse)});
    } else if (!edited) {
        model.ResetFinshKeyValues(settings, job.m_szSettings);
    }
    settings.emplace_back(WithoutStar(Key::QZSubsetBindingForVideoRotation), subsets ? L"1" : L"");
    RemoveStars(mixedMedia);
    StrUtl::AppendSets(mixedMedia, settings, false);
}

bool JobManager::Encipher(int job, KeyValues& settings) const
{
    return SettingCipher(*m_pControlInfo)
        .EncryptSettings(settings, m_szJobs[job]->m_szSettings, m_loaded[job].undeciphered);
}

void JobManager::StoreJob(int index, KeyValues saved, bool changedOnly)
{
    if (const JobPlace own = TurnTo(index); &own.manager != this)
        return own.manager.StoreJob(own.job, std::move(saved), changedOnly);
    JPJob& job = *m_szJobs[index];
    const KeyValue imposeTemplate(WithoutStar(Key::QZImposeTemplate),
                                  GetAttribute(saved, Key::QZImposeTemplate));
    KeyValues extra = job.m_szExtraSettings;
    if ((!changedOnly || IsChanged(index, Key::QZImposeTemplate)) && StrUtl::SetValue(extra, imposeTemplate))
        job.SetExtraSettings(extra);
    StrUtl::SetOrAppend(saved, {WithoutStar(Key::QZTemplatePath), imposeTemplate.value});

    // Beside the records stand those that the server keeps if somebody has changed them there.
    KeyValues last = GetRecords(job.m_szEntries);
    if (changedOnly) StrUtl::AppendSets(GetUnchangedAsLast(*m_pControlInfo, index, job, saved), last, false);
    job.m_szEntries = std::move(last);
    WorkIn(*m_pControlInfo, saved, changedOnly, job);
    if (changedOnly && job.m_szSaved && !job.m_bSent) AddEarlier(*job.m_szSaved, saved);
    job.m_szSaved = std::move(saved);
    job.m_bSent = false;
    job.SplitImposeMixedMedia(Attribute::ImposeLayout);

    m_pControlInfo->GetMultiJobInfo()->MarkSaved(index);
    m_loaded[index].entries = GetMixedMediaEntries(index);
    m_loaded[index].records = GetRecordsOfModel(index);
}

// ---------------------------------------------------------------------- Reading back

void JobManager::GetJobPropertiesFromUI(int job, KeyValues& settings, KeyValues& mixedMedia, bool changedOnly,
                                        bool unified)
{
    if (const JobPlace own = TurnTo(job); &own.manager != this)
        return own.manager.GetJobPropertiesFromUI(own.job, settings, mixedMedia, changedOnly, unified);
    const QZControlInfo& model = *m_pControlInfo;
    model.GetJobProperties(job, settings, mixedMedia, changedOnly, unified);
    // The cover's entry says it too. Any other with that would be read as a cover.
    const KeyValue prePrinted(Key::QZBookCoverInType, kPrePrinted);
    const int cover = StrUtl::FindKey(mixedMedia, Key::ImposeMMCover, false);
    if (cover >= 0 && GetJobValue(job, prePrinted.key) == prePrinted.value &&
        IsSaddleBooklet(GetJobValue(job, Key::QZRIPBooklet)) &&
        StrUtl::FindKeyValue(mixedMedia, prePrinted) < 0)
        mixedMedia.insert(mixedMedia.begin() + cover + 1, prePrinted);
    SetPaperSizeSettingsForPaperCatalog(job, settings);
    if (HasKey(settings, model.GetPaperSizeKey()) || HasKey(settings, Key::QZPCMID) ||
        HasKey(settings, Key::QZSizeName))
        SetPaperCatalogSettingsForPageSize(job, settings);
    // Only another name of the page size, which has its default as long as nobody writes there.
    if (!IsChanged(job, kUserPageSize.size)) StrUtl::DeleteSet(settings, kUserPageSize.size, false);

    model.ConvertJobPropertiesFromUI(settings, mixedMedia, job);
    model.ConvertPCFMIdtoPCMId(settings);
    model.ConvertMMSettingForPCFamilyFromUI(mixedMedia);
    model.ConvertPageSizetoQZUserPageSize(settings);
    if (m_uiType.savesPrintSize && !model.FindQZControlFromKeyword(kPrintSize.size))
        AddPrintSize(job, settings);
    model.GetSettingsWithOutputPaperSizeKey(settings, false);
}

void JobManager::AddPrintSize(int job, KeyValues& settings) const
{
    if (m_bPICUI && WantsPrintSize(*m_pControlInfo) && !HasKey(settings, kPageSize.size)) {
        AddPageSize(job, settings);
        const String size = StrUtl::GetValue(settings, kPageSize.size);
        if (m_pControlInfo->m_sizeCatalogInUse && m_pControlInfo->IsSizeCatalogCustom(size))
            m_pControlInfo->GetMultiJobInfo()->UpdateCustomSizeSetting(settings, kPageSize.size, job);
    }
    AddPrintSizeOfPageSize(*m_pControlInfo, settings);
}

void JobManager::AddPageSize(int job, KeyValues& settings) const
{
    const String size = GetJobValue(job, kPageSize.size);
    if (!IsDefinite(size)) return;
    settings.emplace_back(kPageSize.size, size);
    if (m_pControlInfo->IsCustomPageSizeOptionKey(size))
        m_pControlInfo->GetMultiJobInfo()->UpdateCustomSizeSetting(settings, kPageSize.size, job);
}

// A medium and its size go together, even when only one of them has changed.

void JobManager::SetPaperSizeSettingsForPaperCatalog(int job, KeyValues& settings) const
{
    const String medium = StrUtl::GetValue(settings, Key::QZPCMID);
    // The window may have shown the print size in place of the page size, which is to be printed on from now.
    const bool followsPages = m_pControlInfo->GetPaperSizeKey() == kPageSize.size &&
                              StrUtl::GetValue(settings, kPrintSize.size) == kSameAsPageSize;
    if (((HasKey(settings, Key::QZPCMID) && medium != kNoMedium) || followsPages) &&
        !HasKey(settings, kPageSize.size))
        AddPageSize(job, settings);
}

void JobManager::SetPaperCatalogSettingsForPageSize(int job, KeyValues& settings) const
{
    if (!m_pControlInfo->IsPCFamilySupported()) return;
    const bool hasSizeName = HasKey(settings, Key::QZSizeName);
    if ((hasSizeName || HasKey(settings, m_pControlInfo->GetPaperSizeKey())) &&
        !HasKey(settings, Key::QZPCMID)) {
        const String medium = GetJobValue(job, Key::QZPCMID);
        if (medium != kNoMedium && !IsUnknownSetting(medium)) settings.emplace_back(Key::QZPCMID, medium);
    }
    const String sizeName = GetJobValue(job, Key::QZSizeName);
    if (!hasSizeName && !IsUnknownSetting(sizeName)) settings.emplace_back(Key::QZSizeName, sizeName);
    if (StrUtl::GetValue(settings, Key::QZSizeName) == kNoMedium)
        StrUtl::SetValue(settings, KeyValue(Key::QZSizeName));
}

void JobManager::HandleQZColorantRipKey(KeyValues& settings) const
{
    if (m_pControlInfo->GetSpecialOption(Key::QZSpecialtyColorLicense).CompareNoCase(kTrue) != 0) return;
    String stations;
    m_pControlInfo->GetCDIMaxNValue(stations);
    for (int station = 1; station <= LeadingInt(stations); ++station) {
        const String prefix = Key::QZColorant + StrFmt::GetTxt(station);
        const String rip = prefix + L"Rip";
        const String area = StrUtl::GetValue(settings, prefix + L"Area");
        if (area.empty())
            EraseIf(settings, [&](const KeyValue& setting) { return setting.key == rip; });
        else if (area.CompareNoCase(kNone) == 0 && !StrUtl::SetValue(settings, {rip, kFalse}))
            settings.emplace_back(rip);
    }
}
