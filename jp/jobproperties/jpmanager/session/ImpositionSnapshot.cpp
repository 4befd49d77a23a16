#include "ImpositionSnapshot.h"

#include "JPUISession.h"
#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"

ImpositionSnapshot::ImpositionSnapshot(JPUISession& session)
    : m_session(session), m_settings(session.GetModel())
{
    if (!session.IsImposeUIOn()) return;
    for (const int job : session.GetSelectedJobs())
        if (const JPJob* found = session.GetJobManager().GetJob(job))
            m_extraSettings.emplace(job, found->m_szExtraSettings);
}

void ImpositionSnapshot::Restore() const
{
    std::vector<int> imposed;
    for (const auto& [job, former] : m_extraSettings)
        if (Has(m_settings.GetChanges(job), Key::QZImposeTemplate)) imposed.push_back(job);
    const Strings changes = m_settings.Restore();
    if (!m_extraSettings.empty()) RestoreImpositions(imposed);
    SettingRules(m_session).RenewOffers(changes);
}

void ImpositionSnapshot::RestoreImpositions(const std::vector<int>& changed) const
{
    for (const int job : changed) {
        const String path = m_session.GetModel().GetSetting(Key::QZImposeTemplate, job);
        if (NamesTemplate(path)) m_session.SetImposeTemplate(job, path);
    }
    for (const auto& [job, former] : m_extraSettings)
        m_session.GetJobManager().SetJobExtraSettings(job, former);
    // The plug-in has written into them once more.
    m_settings.Restore();
    m_session.ShowImpositions();
}
