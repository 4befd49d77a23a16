#include "QZMultiJobInfo.h"
#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/CSPDDataProvider.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZCoverPageInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZEnTJMappingInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZJobTemplateInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZPadBackCoverInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZSPDMappingInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZSlipSheetInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZWatermarkInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"

#include <algorithm>
#include <cwchar>

namespace
{
struct ExcludedKey {
    const wchar_t* keyword;
    bool alsoFromLocalPresets;
};
/// Accounts, passwords, mailboxes, destinations and locks belong to one job, never to a preset.
constexpr ExcludedKey kExcludedKeys[] = {
    {Key::DeptPassword, true},
    {Key::QZAccountNum, true},
    {Key::QZAccountNumUse, true},
    {Key::QZAccountType, true},
    {Key::QZAccountingSystem, true},
    {Key::QZDestination, true},
    {Key::QZCopyProtectionMode, true},
    {Key::QZDocServer, false},
    {Key::QZEngBanner, true},
    {Key::QZEngineFB, true},
    {Key::VYXPrintTime, true},
    {Key::QZLockJob, true},
    {Key::QZLockJobNum, true},
    {Key::QZMailboxName, true},
    {Key::QZMailboxNum, true},
    {Key::QZPSError, true},
    {Key::QZPersAccountCode, false},
    {Key::QZPersUserID, true},
    {Key::QZPersUserID2, false},
    {Key::QZPersUserPWD, true},
    {Key::QZProjectCode, true},
    {Key::QZProjectPwd, true},
    {Key::QZDSFileName, false},
    {Key::QZDSPassword, true},
    {Key::QZDSUserName, false},
    {Key::QZSecuredPasswd, true},
    {Key::QZServerAuthName, true},
    {Key::QZUserAuthName, true},
    {Key::QZUserAuthPwd, true},
    {Key::QZUserPassword, true},
    {Key::Resume, true},
    {Key::JPUserAuthWindows, true},
    {Key::JPUserAuthGuest, true},
    {Key::QZProtectionPassword, true},
    {Key::QZDisplayJobTracking, true},
    {Key::QZAccountSetting, true},
    {Key::QZAccountShowLast, true},
};

bool NamesCatalogEntry(const KeyValues& settings)
{
    return std::any_of(settings.begin(), settings.end(), [](const KeyValue& setting) {
        const bool isEntry =
            setting.key.CompareNoCase(Key::QZPCMID) == 0 || setting.key.CompareNoCase(Key::QZPCMGID) == 0;
        return isEntry && setting.value != L"-1";
    });
}

/// What a job has outside the controls, in the order of a preset.
struct JobRecord {
    void (QZControlInfo::*get)(int job, KeyValues& settings) const;
    void (QZControlInfo::*convertFromUI)(KeyValues& settings) const;
    /// A driver has controls for the same keywords.
    bool replacesInDriver;
};
constexpr JobRecord kJobRecords[] = {
    {&QZControlInfo::GetSPDMediaMapping, nullptr, false},
    {&QZControlInfo::GetSPDOutputBinMapping, nullptr, false},
    {&QZControlInfo::GetEnTJMappingInfo, nullptr, true},
    {&QZControlInfo::GetCoverPageSettings, &QZControlInfo::ConvertCoverPageSettingsFromUI, false},
    {&QZControlInfo::GetSlipSheetSettings, &QZControlInfo::ConvertSlipSheetSettingsFromUI, false},
    {&QZControlInfo::GetPadBackCoverSettings, &QZControlInfo::ConvertPadBackCoverSettingsFromUI, false},
};

void AppendJobRecords(const QZControlInfo& model, int job, KeyValues& settings)
{
    for (const JobRecord& record : kJobRecords) {
        KeyValues recorded;
        (model.*record.get)(job, recorded);
        if (recorded.empty()) continue;
        if (record.convertFromUI) (model.*record.convertFromUI)(recorded);
        for (KeyValue& setting : recorded)
            StrUtl::AddPrefix(setting.key, L'*');
        if (record.replacesInDriver && model.m_Scope == SCOPE_DRIVER) StrUtl::DeleteSets(recorded, settings);
        StrUtl::AppendSets(recorded, settings, false);
    }
}

/// Watermarks are numbered differently on another computer, so the preset takes the text along.
void AppendWatermarkText(const QZControlInfo& model, KeyValues& settings)
{
    const String number = StrUtl::GetValue(settings, Key::QZ_WATERMARK);
    if (number.empty()) return;
    const int index = LeadingInt(number);
    const QZWatermark* watermark = model.GetWatermark(index);
    if (index == 0 || watermark)
        settings.emplace_back(Key::QZ_INTERNAL_WATERMARK_STRING, watermark ? watermark->m_text : String());
}

/// -1 when there is none.
int FindPreset(const QZJobTemplateInfo* store, const String& name, TMPLT_TYPE type)
{
    return store ? store->GetJobTemplateIndex(name, type) : -1;
}

KeyValues WithoutPrefix(KeyValues settings)
{
    CSPDDataProvider::RemovePrefixFromSetting(settings);
    return settings;
}

/// The selected jobs take the preset's medium for an extra sheet.
void ReplaceMediaSelection(const QZControlInfo& model, QZMediaSelectionInfo* record,
                           const KeyValues& settings)
{
    if (!record) return;
    const KeyValues plain = WithoutPrefix(settings);
    std::vector<int> jobs;
    model.GetJobSelected(jobs);
    for (const int job : jobs) {
        record->ClearCurrentMediaSelectionSettings(job);
        record->SetMediaSelectionFromJobSetting(job, plain);
    }
}
}  // namespace

// ---------------------------------------------------------------------- The store

int QZControlInfo::SaveJobTemplates(const String& path)
{
    return m_jobTemplateInfo ? m_jobTemplateInfo->SaveJobTemplates(path) : kFailed;
}

int QZControlInfo::ExportJobTemplates(const String& path)
{
    return m_jobTemplateInfo ? m_jobTemplateInfo->ExportJobTemplates(path) : kFailed;
}

int QZControlInfo::CreateJobTemplate(const String& name, const KeyValues& settings,
                                     const KeyValues& mixedMedia, TMPLT_TYPE type)
{
    if (!m_jobTemplateInfo) return kFailed;
    return m_jobTemplateInfo->CreateJobTemplate(name, settings, mixedMedia, false, type);
}

int QZControlInfo::CreateJobTemplateFromSettings(const String& name, const KeyValues& settings,
                                                 const KeyValues& mixedMedia, TMPLT_TYPE type)
{
    return m_jobTemplateInfo ? m_jobTemplateInfo->CreateJobTemplate(name, settings, mixedMedia, type)
                             : kFailed;
}

int QZControlInfo::CreateJobTemplateFromSettings(const String& name, String& timeStamp,
                                                 const KeyValues& settings, const KeyValues& mixedMedia,
                                                 const KeyValues& imposition, const KeyValues& attributes,
                                                 TMPLT_TYPE type)
{
    if (!m_jobTemplateInfo) return kFailed;
    return m_jobTemplateInfo->CreateJobTemplate(name, timeStamp, settings, mixedMedia, imposition, attributes,
                                                type);
}

int QZControlInfo::CreateJobTemplateFromSettings(const String& name, String& timeStamp,
                                                 const KeyValues& settings, const KeyValues& mixedMedia,
                                                 const KeyValues& imposition, const KeyValues& attributes,
                                                 const KeyValues& lockedSettings,
                                                 const KeyValues& lockedImposition, TMPLT_TYPE type)
{
    if (!m_jobTemplateInfo) return kFailed;
    return m_jobTemplateInfo->CreateJobTemplate(name, timeStamp, settings, mixedMedia, imposition, attributes,
                                                lockedSettings, lockedImposition, type);
}

int QZControlInfo::UpdateJobTemplate(const String& name, const KeyValues& settings,
                                     const KeyValues& mixedMedia, TMPLT_TYPE type)
{
    return m_jobTemplateInfo ? m_jobTemplateInfo->UpdateJobTemplate(name, settings, mixedMedia, type)
                             : kFailed;
}

int QZControlInfo::GetJobTemplates(Strings& names, TMPLT_TYPE type) const
{
    if (!m_jobTemplateInfo) return kFailed;
    for (int i = 0; i < m_jobTemplateInfo->GetJobTemplateCount(); ++i) {
        String name;
        if (m_jobTemplateInfo->GetJobTemplateType(i) == type &&
            m_jobTemplateInfo->GetJobTemplateName(i, name) == kOk)
            names.push_back(name);
    }
    return kOk;
}

bool QZControlInfo::IsJobTemplate(const String& name) const
{
    return FindPreset(m_jobTemplateInfo.get(), name, TMPLT_LOCAL) >= 0;
}

int QZControlInfo::RenameJobTemplate(const String& newName, const String& name, TMPLT_TYPE type)
{
    const int preset = FindPreset(m_jobTemplateInfo.get(), name, type);
    return preset >= 0 ? m_jobTemplateInfo->SetJobTemplateName(preset, newName) : kFailed;
}

int QZControlInfo::DeleteJobTemplate(const String& name, TMPLT_TYPE type)
{
    const int preset = FindPreset(m_jobTemplateInfo.get(), name, type);
    // The server preset is in no list; an unknown local name must not remove it.
    if (!m_jobTemplateInfo || (preset < 0 && type != TMPLT_SERVER)) return kFailed;
    return m_jobTemplateInfo->DeleteJobTemplate(preset);
}

int QZControlInfo::GetJobTemplateSettings(const String& name, KeyValues& settings, TMPLT_TYPE type) const
{
    const int preset = FindPreset(m_jobTemplateInfo.get(), name, type);
    return preset >= 0 ? m_jobTemplateInfo->GetJobTemplateSettings(preset, settings) : kFailed;
}

int QZControlInfo::GetJobTemplateMixedMediaSettings(const String& name, KeyValues& mixedMedia) const
{
    const int preset = FindPreset(m_jobTemplateInfo.get(), name, TMPLT_LOCAL);
    return preset >= 0 ? m_jobTemplateInfo->GetJobTemplateMixedMediaSettings(preset, mixedMedia) : kFailed;
}

int QZControlInfo::GetJobTemplateOrigMixedMediaSettings(const String& name, KeyValues& mixedMedia,
                                                        TMPLT_TYPE type) const
{
    if (!m_jobTemplateInfo) return kFailed;
    return m_jobTemplateInfo->GetJobTemplateOrigMixedMediaSettings(
        FindPreset(m_jobTemplateInfo.get(), name, type), mixedMedia, type);
}

int QZControlInfo::GetJobTemplateTimeStamp(const String& name, String& timeStamp) const
{
    const int preset = FindPreset(m_jobTemplateInfo.get(), name, TMPLT_LOCAL);
    return preset >= 0 ? m_jobTemplateInfo->GetJobTemplateTimeStamp(preset, timeStamp) : kFailed;
}

int QZControlInfo::ApplyJobTemplate(const Strings& lockedKeys, const String& name, TMPLT_TYPE type)
{
    if (!m_jobTemplateInfo) return kFailed;
    return m_jobTemplateInfo->ApplyJobTemplate(lockedKeys, FindPreset(m_jobTemplateInfo.get(), name, type),
                                               type);
}

bool QZControlInfo::IsInstalledInk(const String& keyword)
{
    return keyword.StartsWith(Key::QZColorant) && keyword.EndsWith(L"Rip");
}

void QZControlInfo::DeleteDerivedSettings(KeyValues& settings)
{
    EraseIf(settings, [](const KeyValue& setting) {
        return IsInstalledInk(setting.key) || setting.key == Key::QZSubsetFinishingInUse;
    });
}

int QZControlInfo::RestoreTemplateInfo()
{
    if (m_backupJobTemplateInfo) m_jobTemplateInfo = std::move(m_backupJobTemplateInfo);
    return kOk;
}

// ---------------------------------------------------------------------- What a preset records

int QZControlInfo::CreateJobTemplate(const String& name, const String& timeStamp, int device,
                                     const KeyValues& settings, bool dropMixedMedia, TMPLT_TYPE type)
{
    if (!m_jobTemplateInfo) return kFailed;
    KeyValues recorded = settings;
    KeyValues mixedMedia;
    if (settings.empty()) GetCurrentJobPropertiesForPreset(recorded, mixedMedia, {}, type, 0);
    if (dropMixedMedia) mixedMedia.clear();

    KeyValues origin = {{L"TimeStamp", timeStamp}};
    if (device != 0) origin.emplace_back(L"Device_Index", StrFmt::GetTxt(device));
    recorded.insert(recorded.begin(), origin.begin(), origin.end());
    if (type == TMPLT_LOCAL && IsJobTemplate(name))
        return UpdateJobTemplate(name, recorded, mixedMedia, type);
    return CreateJobTemplateFromSettings(name, recorded, mixedMedia, type);
}

void QZControlInfo::GetCurrentJobPropertiesForPreset(KeyValues& settings, KeyValues& mixedMedia,
                                                     const KeyValues& /*imposition*/, TMPLT_TYPE type,
                                                     int job)
{
    GetControlsCurrentSettings(settings);
    if (m_multiJobInfo) {
        if (!HasKey(settings, Key::CustomPageSize))
            m_multiJobInfo->UpdateCustomSizeSetting(settings, Key::PageSize, job);
        if (!HasKey(settings, Key::CustomPrintSize))
            m_multiJobInfo->UpdateCustomSizeSetting(settings, Key::QZPrintSize, job);
    }
    for (KeyValue& setting : settings)
        if (MayHoldCustomSize(setting.key)) setting.value = StrFmt::GetConvertValue(setting.value);
    if (m_mixedMediaInfo) m_mixedMediaInfo->m_settings->GetSettings(mixedMedia, kSelectedJobs, false);
    ConvertJobPropertiesFromUI(settings, mixedMedia);
    if (m_mixedMediaInfo && IsPCFamilySupported())
        m_mixedMediaInfo->ConvertSettingForPCFamilyFromUI(mixedMedia);

    std::vector<int> jobs;
    GetJobSelected(jobs);
    if (jobs.size() == 1) AppendJobRecords(*this, jobs.front(), settings);

    // The media settings of a catalog entry belong together.
    wxArrayString excluded;
    if (type == TMPLT_LOCAL)
        GetKeyListToExcludeFromSaveLocalPreset(excluded);
    else
        GetKeyListToExcludeFromSaveServerPreset(excluded);
    const bool keepMediaKeys = NamesCatalogEntry(settings);
    for (const wxString& key : excluded)
        if (!keepMediaKeys || !ControlHasFlag(key, L"MediaKey")) StrUtl::DeleteSet(settings, key, false);

    AppendWatermarkText(*this, settings);
    ConvertPCFMIdtoPCMId(settings);
    ConvertPageSizetoQZUserPageSize(settings);
    GetSettingsWithOutputPaperSizeKey(settings, false);
}

void QZControlInfo::GetKeyListToExcludeFromSaveServerPreset(wxArrayString& keys) const
{
    for (const ExcludedKey& key : kExcludedKeys)
        keys.Add(key.keyword);
}

void QZControlInfo::GetKeyListToExcludeFromSaveLocalPreset(wxArrayString& keys) const
{
    for (const ExcludedKey& key : kExcludedKeys)
        if (key.alsoFromLocalPresets) keys.Add(key.keyword);
}

// ---------------------------------------------------------------------- The server preset of a job

void QZControlInfo::SetJobServerPresetFromJobSettings(int job, const KeyValues& settings)
{
    if (StrUtl::GetValue(settings, Attribute::PresetType).empty()) return;
    KeyValues record;
    for (const wchar_t* key : {Attribute::PresetName, Attribute::PresetType, Attribute::PresetModified})
        record.emplace_back(key, StrUtl::GetValue(settings, key));
    SetJobServerPreset(job, record);
}

bool QZControlInfo::SetJobServerPreset(int job, const KeyValues& record)
{
    return m_serverPresets.emplace(job, record).second;
}

bool QZControlInfo::UpdateJobServerPreset(int job, const KeyValues& record)
{
    if (record.empty()) return false;
    m_serverPresets[job] = record;
    return true;
}

bool QZControlInfo::RetrieveJobServerPreset(int job, KeyValues& record) const
{
    const auto found = m_serverPresets.find(job);
    if (found == m_serverPresets.end()) return false;
    record = found->second;
    return true;
}

void QZControlInfo::ResetSelectedJobServerPreset()
{
    const KeyValues none = {KeyValue(Attribute::PresetName), KeyValue(Attribute::PresetModified),
                            KeyValue(Attribute::PresetType)};
    ForSelectedJobs([&](int job) { UpdateJobServerPreset(job, none); });
}

void QZControlInfo::ClearServerPresetInfo()
{
    m_serverPresets.clear();
}

// ---------------------------------------------------------------------- A preset's parts outside the
// controls

void QZControlInfo::ApplyJobTemplateToSPDMapping(const KeyValues& settings)
{
    // Jobs that are not selected keep theirs.
    ResetSPDMappingToServerDefault();
    std::vector<int> jobs;
    GetJobSelected(jobs);
    if (jobs.size() != 1) return;
    for (const wchar_t* keyword : {Key::QZUseSPDMediaMapping, Key::QZUseSPDOutputMapping}) {
        bool enabled = true;
        GetJobControlEnabled(jobs.front(), keyword, enabled);
        if (!enabled) return;
    }

    const KeyValues plain = WithoutPrefix(settings);
    KeyValues media;
    QZSPDMappingInfo::FetchMediaMappingFromJobSetting(plain, media);
    UpdateSPDMediaMapping(jobs.front(), media);
    KeyValues outputBins;
    QZSPDMappingInfo::FetchOutputMappingFromJobSetting(plain, outputBins);
    UpdateSPDOutputBinMapping(jobs.front(), outputBins);
}

void QZControlInfo::ApplyJobTemplateToEnTJMapping(const KeyValues& settings)
{
    std::vector<int> jobs;
    GetJobSelected(jobs);
    if (!m_enTJMappingInfo || jobs.size() != 1) return;
    const KeyValues plain = WithoutPrefix(settings);
    const auto names = [&](const wchar_t* keyword) { return HasKey(plain, keyword + 1); };
    // A preset that is silent about the switch leaves it on, and so must leave it a mapping.
    if (names(Key::QZEnhancedTJ)) {
        m_enTJMappingInfo->ClearCurrentMapping(jobs.front());
        m_enTJMappingInfo->SetMappingFromJobSetting(jobs.front(), plain);
    } else if (names(Key::QZUseMaster)) {
        m_enTJMappingInfo->ResetMappingToDefault(jobs.front());
    }
}

void QZControlInfo::ApplyJobTemplateToPadBackCover(const KeyValues& settings)
{
    ReplaceMediaSelection(*this, m_padBackCoverInfo.get(), settings);
}

void QZControlInfo::ApplyJobTemplateToCoverPage(const KeyValues& settings)
{
    ReplaceMediaSelection(*this, m_coverPageInfo.get(), settings);
}

void QZControlInfo::ApplyJobTemplateToSlipSheet(const KeyValues& settings)
{
    ReplaceMediaSelection(*this, m_slipSheetInfo.get(), settings);
}
