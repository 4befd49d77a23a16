#include "JobForm.h"
#include "JobManager.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"

namespace
{

// Bindings of an imposed job.
constexpr int kBindingNone = 1;
constexpr int kBindingSaddle = 3;

/// What an imposition sets beside the attributes that bear its prefix.
constexpr const wchar_t* kImposeAttributes[] = {
    L"QZCreepDir",    L"QZFrontCover",  L"QZBackCover",     L"QZGangupStyle",
    L"QZDeliverySeq", L"QZDeliverySur", L"QZDeliveryNSSeq",
};

/// The attributes in the printer's style for which the printer has no control.
KeyValues GetForeignAttributes(const QZControlInfo& model, const KeyValues& attributes)
{
    KeyValues foreign;
    for (const KeyValue& attribute : attributes) {
        const String keyword = WithStar(attribute.key);
        const bool namesMedium =
            keyword.CompareNoCase(Key::QZPCName) == 0 || keyword.CompareNoCase(Key::QZPCMGID) == 0;
        if (attribute.key.StartsWith(L"QZ") && !namesMedium && !model.FindQZControlFromKeyword(keyword))
            foreign.push_back(attribute);
    }
    return foreign;
}
}  // namespace

void JobManager::SetJobExtraSettings(int job, const KeyValues& settings)
{
    if (JPJob* found = GetJob(job)) found->SetExtraSettings(settings);
}

void JobManager::RestoreJobDefaultImposeSettings(int job)
{
    if (JPJob* found = GetJob(job)) found->m_szExtraSettings = found->m_szDefaultExtraSettings;
}

void JobManager::SetImposeJobControlSettings(int job)
{
    if (!GetJob(job)) return;
    for (const KeyValue& setting : GetJob(job)->m_szExtraSettings)
        m_pControlInfo->SetJobControlSetting(job, {WithStar(setting.key), setting.value});
}

void JobManager::GetJobImposeSettings(int job, KeyValues& out)
{
    JPJob* found = GetJob(job);
    if (!found) return;
    const bool fromSettings = found->m_szExtraSettings.empty();
    KeyValues imposition;
    for (const KeyValue& setting : fromSettings ? found->m_szSettings : found->m_szExtraSettings)
        if (WithStar(setting.key).StartsWith(Key::QZImp)) imposition.push_back(setting);
    StrUtl::AppendSets(imposition, out, false);
    if (fromSettings) found->SetExtraSettings(imposition);
}

void JobManager::DeImpose(const Indexes& jobs)
{
    for (const int index : jobs) {
        JPJob* job = GetJob(index);
        if (!job) continue;
        // An empty value takes the attribute off the server.
        KeyValues cleared;
        if (!m_uiType.dropsImposition) {
            cleared = job->m_szExtraSettings;
            if (cleared.empty()) cleared = GetForeignAttributes(*m_pControlInfo, job->m_szSettings);
        }
        for (KeyValue& setting : cleared)
            setting.value.clear();
        for (const wchar_t* key : kImposeAttributes)
            StrUtl::SetOrAppend(cleared, KeyValue(key));
        // The first that are stored would become what Reset gives back.
        job->m_bInit = false;
        job->SetExtraSettings(cleared);
    }
}

void JobManager::UpdateJobsImposeFlags(const Indexes& jobs)
{
    for (const int job : jobs)
        if (GetJob(job)) GetJob(job)->UpdateImposeFlag();
    m_pControlInfo->InitEnabled();
    SetJobsControlsEnabled(jobs);
}

bool JobManager::JobCanbeImposed(int job) const
{
    const JPJob* found = GetJob(job);
    if (!found) return false;
    const String& type = found->m_strType;
    if (type.empty()) return true;
    if (found->m_bReadOnlyJob || GetAttribute(found->m_szSettings, Attribute::Status) != L"done spooling")
        return false;
    return type.CompareNoCase(L"postscript") == 0 || type.CompareNoCase(L"pdf") == 0 ||
           found->IsTesselVDPJob(GetJobValue(job, Key::QZUseMaster)) || found->m_bTJMasterJob ||
           found->m_bTJDisabled;
}

int JobManager::GetImposeBinding(const KeyValues& settings, const String& bindingKey)
{
    const auto read = [&](const String& key) {
        const String value = StrUtl::GetValue(settings, key);
        return value.empty() ? GetAttribute(settings, key) : value;
    };
    const String binding = read(bindingKey);
    if (binding.empty()) return IsSaddleBooklet(read(Key::QZRIPBooklet)) ? kBindingSaddle : kBindingNone;
    int number = 0;
    return binding.ToInt(&number) ? number : 0;
}

// ---------------------------------------------------------------------- Server presets

void JobManager::GetImposeTemplatePathForPreset(int job, wxString& path) const
{
    const JPJob* found = GetJob(job);
    if (found && GetAttribute(found->m_szSettings, L"PresetType").CompareNoCase(L"SERVER") == 0)
        path = GetAttribute(found->m_szSettings, Key::QZImposeTemplate);
}

bool JobManager::IsJobServerPresetChanged(int job) const
{
    if (!GetJob(job)) return true;
    KeyValues preset;
    m_pControlInfo->RetrieveJobServerPreset(job, preset);
    return GetAttribute(GetJob(job)->m_szSettings, Attribute::PresetName) !=
           GetAttribute(preset, Attribute::PresetName);
}
