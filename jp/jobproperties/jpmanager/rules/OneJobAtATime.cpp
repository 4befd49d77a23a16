#include "OneJobAtATime.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZPaperCatalogBase.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ForeignSettings.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/SessionWindow.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

namespace
{
/// Shown is whether the jobs share entries, which says nothing about those of each.
bool IsOfEntries(const String& key)
{
    return key == Key::QZMMInUse || key == Key::QZSubsetFinishingInUse;
}

/// Of a family, that in the size in which the job gets it.
String GetMediumOfJob(const JPUISession& session, const String& medium, int job)
{
    String family;
    session.GetPCFMIdFromPCMId(medium, family);
    return family.empty() ? session.GetMediumInPresentSize(medium, job) : medium;
}

int CheckOnOwnPrinter(JobManager& jobs, int job, const KeyValue& setting)
{
    const QZControlInfo& printer = jobs.TurnTo(job).manager.GetModel();
    QZSettingControl* control = printer.FindOptionControl(setting.key);
    return control ? control->HandleConstraints(Translate(setting, jobs.GetModel(), printer)) : kOk;
}
}  // namespace

OneJobAtATime::OneJobAtATime(QZControlInfo& model, std::vector<int> jobs)
    : m_model(model), m_jobs(std::move(jobs)), m_loaded(model, model.m_loadedJobs)
{
    Strings keys;
    model.GetModelSettingControls(keys);
    for (const String& key : keys) {
        String value;
        if (model.GetControlCurrentSetting(key, value) >= 0 && (IsUnknownSetting(value) || IsOfEntries(key)))
            m_shown.emplace_back(key, value);
    }
}

OneJobAtATime::~OneJobAtATime()
{
    KeyValues settings = m_shown;
    for (const String& key : m_written)
        StrUtl::SetOrAppend(settings, {key, m_model.FindSettingControl(key)->GetMultipleJobsSetting(m_jobs)});
    Show(settings);
    if (m_model.GetPaperCatalog()) m_model.GetPaperCatalog()->TurnTo(kSelectedJobs);
}

void OneJobAtATime::TurnTo(int job)
{
    m_job = job;
    m_model.m_loadedJobs = {job};
    if (m_model.GetPaperCatalog()) m_model.GetPaperCatalog()->TurnTo(job);
    Show(GetSettingsOf(job));
}

int OneJobAtATime::Write(const KeyValue& setting)
{
    const int result = m_model.SetJobControlSetting(m_job, setting);
    if (result < 0) return result;
    StrUtl::AppendKeys({setting.key}, m_written, true);
    Show({setting});
    return result;
}

Strings OneJobAtATime::GetDifferingKeys() const
{
    KeyValues differing = m_shown;
    EraseIf(differing, [](const KeyValue& setting) { return !IsUnknownSetting(setting.value); });
    return KeysOf(differing);
}

KeyValues OneJobAtATime::GetSettingsOf(int job) const
{
    KeyValues settings = m_shown;
    for (const String& key : m_written)
        StrUtl::SetOrAppend(settings, KeyValue(key));
    for (KeyValue& setting : settings)
        m_model.GetJobControlSetting(job, setting);
    return settings;
}

std::vector<std::vector<int>> OneJobAtATime::GroupAlikeJobs(bool asTheyCame) const
{
    Strings all;
    if (asTheyCame) m_model.GetModelSettingControls(all);
    std::vector<std::vector<int>> groups;
    std::vector<Strings> optionsOfGroups;
    for (const int job : m_jobs) {
        Strings options;
        for (const KeyValue& setting : GetSettingsOf(job))
            if (m_model.FindOptionControl(setting.key)) options.push_back(setting.value);
        for (const String& key : all)
            if (const QZOptionControl* control = m_model.FindOptionControl(key))
                control->GetJobDefaultSetting(job, options.emplace_back());
        size_t group = 0;
        while (group < groups.size() &&
               !(optionsOfGroups[group] == options && HaveSameEntries(groups[group].front(), job)))
            ++group;
        if (group == groups.size()) {
            groups.emplace_back();
            optionsOfGroups.push_back(std::move(options));
        }
        groups[group].push_back(job);
    }
    return groups;
}

bool OneJobAtATime::HaveSameEntries(int first, int second) const
{
    const QZMixedMediaInfo* mixedMedia = m_model.GetMixedMediaInfo();
    return !mixedMedia || mixedMedia->m_settings->GetSettingData(first)->IsSame(
                              *mixedMedia->m_settings->GetSettingData(second));
}

void OneJobAtATime::Show(const KeyValues& settings)
{
    const ChecksSuspended unchecked(m_model);
    for (const KeyValue& setting : settings)
        m_model.SetControlCurrentSetting(setting.key, setting.value);
}

void PrepareFamilyOf(const JPUISession& session, const String& medium)
{
    const QZControlInfo& model = session.GetModel();
    if (!model.IsPCFamilySupported()) return;
    const auto getSize = [&](const KeyValues& settings) {
        return StrUtl::GetValue(settings, model.GetPaperSizeKey());
    };
    std::map<int, Strings> families;
    for (const int job : model.m_loadedJobs) {
        const String member = GetMediumOfJob(session, medium, job);
        String family;
        session.GetPCFMIdFromPCMId(member, family);
        KeyValues first, own;
        session.GetPaperCatalogItemPPDvalues(family, first);
        session.GetPPDValuesForPCMId(member, own);
        families[job] = {model.GetSetting(Key::QZPCMID, job)};
        if (getSize(first) != getSize(own)) families[job].push_back(family);
    }
    model.GetPaperCatalog()->SetFamiliesInUse(families);
}

int CheckInEachJob(JPUISession& session, const KeyValue& setting)
{
    QZControlInfo& model = session.GetModel();
    QZSettingControl* control = model.FindOptionControl(setting.key);
    // Another printer may have what this one lacks.
    if (!control && model.FindSettingControl(setting.key)) return kOk;
    std::vector<int> takers = model.m_loadedJobs;
    EraseIf(takers, [&](int job) {
        return control ? !control->IsOffered(job, setting.value)
                       : !model.GetMultiJobInfo()->IsOffered(job, setting.key, setting.value);
    });

    // The model itself checks a single job.
    if (control && model.m_loadedJobs.size() > 1) {
        std::vector<int> ofModel = takers;
        EraseIf(ofModel, [&](int job) { return session.GetJobManager().IsOfOtherPrinter(job); });
        OneJobAtATime jobs(model, ofModel);
        for (const std::vector<int>& alike : jobs.GroupAlikeJobs()) {
            jobs.TurnTo(alike.front());
            if (const int result = control->HandleConstraints(setting.value); result < 0) return result;
        }
    }
    for (const int job : takers) {
        if (!session.GetJobManager().IsOfOtherPrinter(job)) continue;
        const int result = CheckOnOwnPrinter(session.GetJobManager(), job, setting);
        if (result >= 0) continue;
        model.SetConstraintInfo(KeyValue(), setting);
        return result;
    }
    return kOk;
}

int SetCheckedInEachJob(JPUISession& session, const KeyValue& setting)
{
    const int result = CheckInEachJob(session, setting);
    return result < 0 ? result : session.GetModel().SetControlSetting(setting.key, setting.value);
}

bool SetOrSolveInEachJob(JPUISession& session, const KeyValue& setting, wxWindow* parent)
{
    const int result = SetCheckedInEachJob(session, setting);
    return IsConflict(result) ? session.GetMainUI().OpenConstraintDlg(parent) : result >= 0;
}
