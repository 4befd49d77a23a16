#include "QZMultiJobInfo.h"
#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"

#include <algorithm>
#include <cwchar>

namespace
{
constexpr int kDefaultTabCuts = 15;
constexpr int kDefaultTabNumbers = 99;

/// Entries of a job, beside its properties of mixed media, that belong to its finishing subsets.
constexpr const wchar_t* kFinishSubsetKeys[] = {
    L"ChaptersOn", L"Chapters", L"SubsetFinishing", L"FinishSheetRange", L"FinishPageRange",
};

/// The leading number, or 0.
int ReadNumber(const String& text, int absent)
{
    return text.empty() ? absent : LeadingInt(text);
}

/// Among the selected jobs when the job is -1.
std::vector<int> GetJobsWithFinishingSubsets(const QZControlInfo& model, int job)
{
    std::vector<int> jobs;
    if (job == kSelectedJobs)
        model.GetJobSelected(jobs);
    else
        jobs.push_back(job);
    const auto hasNone = [&](int candidate) {
        KeyValue inUse(model.GetFinishInUseKey());
        return model.GetJobControlSetting(candidate, inUse) != kOk || inUse.value != kTrue;
    };
    EraseIf(jobs, hasNone);
    return jobs;
}
}  // namespace

// ---------------------------------------------------------------------- The feature

String QZControlInfo::GetMixedMediaKey() const
{
    return m_mixedMediaInfo ? Key::QZMMInUse : L"";
}

String QZControlInfo::GetMixedMediaVersion() const
{
    return StrUtl::GetValue(m_szQZKeyValues, L"version");
}

bool QZControlInfo::IsMixedMediaTabEnabled() const
{
    return m_mixedMediaInfo && m_mixedMediaInfo->m_tabs;
}

int QZControlInfo::SetMixedMediaTabDisabled(bool disable)
{
    if (!m_mixedMediaInfo || !disable) return kFailed;
    m_mixedMediaInfo->m_tabs = false;
    return kOk;
}

bool QZControlInfo::IsBookletMixedMedia() const
{
    return m_mixedMediaInfo && m_mixedMediaInfo->m_booklet;
}

bool QZControlInfo::IsMixedMediaPropertyKey(const String& key) const
{
    return m_mixedMediaInfo && QZMixedMediaInfo::IsPropertyKey(key);
}

bool QZControlInfo::IsMixedMediaSettingHeader(const String& key) const
{
    return m_mixedMediaInfo && QZMixedMediaSettings::IsSettingHeader(key);
}

int QZControlInfo::GetMaxTabCuts() const
{
    return ReadNumber(GetSpecialOption(Key::QZTabMaxCut), kDefaultTabCuts);
}

int QZControlInfo::GetMaxTabNumbers() const
{
    return ReadNumber(GetSpecialOption(Key::QZTabMaxNum), kDefaultTabNumbers);
}

bool QZControlInfo::IsPadCoverMediaAvailable() const
{
    return GetSpecialOption(Key::PadCoverMedia) == kTrue;
}

String QZControlInfo::GetPadCoverKey() const
{
    return FindQZControlFromKeyword(Key::QZPCPadCover) ? Key::QZPCPadCover : Key::QZPadCover;
}

// ---------------------------------------------------------------------- Changes

int QZControlInfo::ResetMixedMedia(int job, bool coversOnly)
{
    if (job == kSelectedJobs) {
        if (!m_multiJobInfo) return kFailed;
        m_multiJobInfo->ResetMixedMedia(coversOnly);
        UpdateMixedMediaInUse();
        UpdateMixedFinishingInUse();
        return kOk;
    }
    bool enabled = false;
    if (m_mixedMediaInfo) GetJobControlEnabled(job, Key::QZMMInUse, enabled);
    if (!enabled) return kFailed;
    m_mixedMediaInfo->ResetMixedMedia(job, coversOnly);
    m_mixedMediaInfo->SetMixedMediaInUse(job);
    return kOk;
}

void QZControlInfo::UpdateMixedMediaInUse()
{
    if (m_multiJobInfo) m_multiJobInfo->UpdateMixedMediaInUse();
}

void QZControlInfo::UpdateMixedFinishingInUse()
{
    if (m_multiJobInfo) m_multiJobInfo->UpdateMixedFinishingInUse();
}

int QZControlInfo::DeleteMixedMedia(const wxArrayInt& ids, int job)
{
    if (!m_mixedMediaInfo || !m_mixedMediaInfo->m_settings->DeleteMixedMedia(ids, job)) return kFailed;
    if (job == kSelectedJobs)
        UpdateMixedMediaInUse();
    else
        m_mixedMediaInfo->SetMixedMediaInUse(job);
    return kOk;
}

int QZControlInfo::ResetZFoldMizedMedia(int* position, int job)
{
    if (!m_mixedMediaInfo) return kFailed;
    m_mixedMediaInfo->ResetZFoldMizedMedia(position, job);
    UpdateMixedMediaInUse();
    return kOk;
}

int QZControlInfo::RestoreJobDefaultMixedMediaSettings(int job)
{
    if (!m_mixedMediaInfo) return kFailed;
    m_mixedMediaInfo->m_settings->RestoreDefaultSettings(job);
    return kOk;
}

void QZControlInfo::LoadMultipleJobsMixedMediaSettings(const std::vector<int>& jobs)
{
    if (!m_mixedMediaInfo) return;
    m_mixedMediaInfo->m_settings->LoadMultiJobSettings(jobs);
    m_mixedMediaInfo->SetDefaultMixedMediaInUse(kSelectedJobs);
    m_mixedMediaInfo->SetMixedMediaInUse(kSelectedJobs);
}

void QZControlInfo::ReorderTabs(int job)
{
    if (m_mixedMediaInfo) m_mixedMediaInfo->m_settings->ReorderTabs(job);
}

// ---------------------------------------------------------------------- Entries

int QZControlInfo::GetMixedMediaSettingWithPageIndex(enumMMSettingType& kind, String& range,
                                                     KeyValues& properties, int page, bool sizeOnly) const
{
    if (!m_mixedMediaInfo) return 0;
    return m_mixedMediaInfo->m_settings->GetSettingWithPageIndex(kind, range, properties, page, sizeOnly);
}

int QZControlInfo::GetMixedMediaSettingIndexFromPageIndex(int page) const
{
    return m_mixedMediaInfo ? m_mixedMediaInfo->m_settings->GetSettingIndexFromPageIndex(page) : -1;
}

int QZControlInfo::GetJobMixedMediaSettings(int job, KeyValues& mixedMedia) const
{
    return m_mixedMediaInfo ? m_mixedMediaInfo->m_settings->GetSettings(mixedMedia, job, false) : kFailed;
}

bool QZControlInfo::IsPDFTabJob(int job) const
{
    bool has = false;
    if (m_mixedMediaInfo) m_mixedMediaInfo->m_settings->HasPDFTab(has, job);
    return has;
}

// ---------------------------------------------------------------------- Constraints

void QZControlInfo::CreateMixedMediaConstraints(int job, bool useDefaults)
{
    if (m_mixedMediaInfo) m_mixedMediaInfo->CreateSettingsConstraints(job, useDefaults);
}

void QZControlInfo::RestoreMixedMediaConstraints()
{
    if (m_mixedMediaInfo) m_mixedMediaInfo->RestoreSettingsConstraints();
}

int QZControlInfo::IsControlOptionConstrainedByMixedMedia(const KeyValue& option, bool& constrained,
                                                          bool checkOwnControl) const
{
    constrained = false;
    const QZControl* control = FindQZControlFromKeyword(option.key);
    if (!m_mixedMediaInfo || !control) return kFailed;
    const QZOptionControl* options = FindOptionControl(option.key);
    const QZOption* found = options ? options->GetOptionByOptionKeyword(option.value) : nullptr;
    constrained =
        found && m_mixedMediaInfo->IsOptionConstrainedByMixedMedia(found, control, nullptr, checkOwnControl);
    return kOk;
}

// ---------------------------------------------------------------------- Finishing subsets

String QZControlInfo::GetFinishInUseKey() const
{
    return m_mixedMediaInfo ? Key::QZSubsetFinishingInUse : L"";
}

wxArrayInt QZControlInfo::GetFinishSetKeys(const KeyValues& settings) const
{
    return m_mixedMediaInfo ? QZMixedMediaInfo::GetFinishSetKeys(settings) : wxArrayInt();
}

bool QZControlInfo::IsFinshingSubsetDefined(const KeyValues& settings) const
{
    // Hosts leave the "*" out.
    String key = GetFinishInUseKey();
    int index = StrUtl::FindKey(settings, key, false);
    if (index < 0) {
        StrUtl::RemovePrefix(key, L'*');
        index = StrUtl::FindKey(settings, key, false);
    }
    return index >= 0 && settings[index].value == kTrue;
}

bool QZControlInfo::IsMixedFinishEnabled(int job) const
{
    return !GetJobsWithFinishingSubsets(*this, job).empty();
}

void QZControlInfo::RemoveFinishSubsetMixedMedia(int job)
{
    if (!m_mixedMediaInfo) return;
    for (const int withSubsets : GetJobsWithFinishingSubsets(*this, job)) {
        m_mixedMediaInfo->ResetMixedMedia(withSubsets, false);
        m_mixedMediaInfo->SetMixedFinishingInUse(withSubsets);
    }
}

void QZControlInfo::ExtractFinishSubsetSettings(const KeyValues& in, KeyValues& out) const
{
    const auto belongs = [this](const KeyValue& setting) {
        return IsMixedMediaPropertyKey(setting.key) ||
               std::find(std::begin(kFinishSubsetKeys), std::end(kFinishSubsetKeys), setting.key) !=
                   std::end(kFinishSubsetKeys);
    };
    std::copy_if(in.begin(), in.end(), std::back_inserter(out), belongs);
    for (const int index : GetFinishSetKeys(in))
        out.push_back(in[index]);
}

void QZControlInfo::ResetFinshKeyValues(KeyValues& target, const KeyValues& source) const
{
    for (const int index : GetFinishSetKeys(source)) {
        KeyValue none(source[index].key);
        StrUtl::RemovePrefix(none.key, L'*');
        StrUtl::SetOrAppend(target, none);
    }
}
