/*
 * Changes, restores and reads the imposition of jobs, which lies in their extra settings beside
 * the attributes they came with. A value is taken off by naming its key with an empty text, not by
 * leaving the key out. Going back relies on the copies in m_loaded, so the jobs must have been
 * loaded before. The imposed flag of a job is renewed by separate calls to UpdateImposeFlag.
 */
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
}  // namespace

void JobManager::SetJobExtraSettings(int job, const KeyValues& settings)
{
    if (JPJob* found = GetJob(job)) found->SetExtraSettings(settings);
}

void JobManager::GetJobImposeSettings(int job, KeyValues& out) const
{
    if (!GetJob(job)) return;
    for (const KeyValue& setting : GetJob(job)->GetExtraSettings())
        if (WithStar(setting.key).StartsWith(Key::QZImp)) out.push_back(setting);
}

void JobManager::DeImpose(const Indexes& jobs)
{
    for (const int index : jobs) {
        JPJob* job = GetJob(index);
        if (!job) continue;
        // An empty value takes the attribute off the server.
        KeyValues cleared;
        // Without dropsImposition, every extra setting and every imposition attribute that the job
        // came with is emptied too. With it, only the fixed keys below are named.
        if (!m_uiType.dropsImposition) {
            cleared = job->m_szExtraSettings;
            for (KeyValue& setting : cleared)
                setting.value.clear();
            for (const KeyValue& attribute : job->m_szSettings)
                if (IsOfImposition(attribute.key)) StrUtl::SetOrAppend(cleared, KeyValue(attribute.key));
        }
        for (const wchar_t* key : kImposeAttributes)
            StrUtl::SetOrAppend(cleared, KeyValue(key));
        SetJobExtraSettings(index, cleared);
    }
}

void JobManager::ResetImposition(int job)
{
    const Loaded& loaded = m_loaded.at(job);
    // Until the first save, extra is still the copy made on loading, so putting it back is enough.
    if (!loaded.isSaved) return SetJobExtraSettings(job, loaded.extra);
    // The server may have what was saved in between.
    DeImpose({job});
    KeyValues settings = m_szJobs[job]->m_szExtraSettings;
    StrUtl::DeleteSet(settings, WithoutStar(Key::QZTemplatePath), false);  // every save names it
    // If DeImpose has emptied A and B and the job was loaded with A=1, the result is A=1 and an
    // empty B, which takes B off the server.
    for (const KeyValue& setting : loaded.imposition)
        StrUtl::SetOrAppend(settings, setting);
    SetJobExtraSettings(job, settings);
}

void JobManager::DropUnsavedImpositions()
{
    for (int job = 0; job < GetJobCount(); ++job) {
        if (m_szJobs[job]->m_szExtraSettings == m_loaded[job].extra) continue;
        SetJobExtraSettings(job, m_loaded[job].extra);
        m_szJobs[job]->UpdateImposeFlag();
    }
}

void JobManager::UpdateJobsImposeFlags(const Indexes& jobs)
{
    for (const int job : jobs)
        if (GetJob(job)) GetJob(job)->UpdateImposeFlag();
    // The flags are renewed first, and what the jobs themselves allow is applied last, after the
    // general state of the controls.
    m_pControlInfo->InitEnabled();
    SetJobsControlsEnabled(jobs);
}

bool JobManager::JobCanbeImposed(int job) const
{
    const JPJob* found = GetJob(job);
    if (!found) return false;
    const String& type = found->m_strType;
    // A job without a type passes before its read-only flag and its status are looked at.
    if (type.empty()) return true;
    if (found->m_bReadOnlyJob || GetAttribute(found->m_szSettings, Attribute::Status) != L"done spooling")
        return false;
    return type.CompareNoCase(L"postscript") == 0 || type.CompareNoCase(L"pdf") == 0 ||
           found->IsTesselVDPJob(GetJobValue(job, Key::QZUseMaster)) || found->m_bTJMasterJob ||
           found->m_bTJDisabled;
}

int JobManager::GetImposeBinding(const KeyValues& settings, const String& bindingKey)
{
    // The key is tried as it stands first, then as an attribute, so both forms of a settings list
    // will do.
    const auto read = [&](const String& key) {
        const String value = StrUtl::GetValue(settings, key);
        return value.empty() ? GetAttribute(settings, key) : value;
    };
    const String binding = read(bindingKey);
    if (binding.empty()) return IsSaddleBooklet(read(Key::QZRIPBooklet)) ? kBindingSaddle : kBindingNone;
    int number = 0;
    // "2" gives 2, and a text that is no number gives 0. Without any binding, a saddle booklet
    // gives 3 and everything else 1.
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
    // Only the names are compared. An index without a job counts as changed.
    return GetAttribute(GetJob(job)->m_szSettings, Attribute::PresetName) !=
           GetAttribute(preset, Attribute::PresetName);
}
