#include "JobEntries.h"

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"

bool IsBookletCover(const QZMMSetting& entry)
{
    return HasKey(entry.m_properties, Key::ImposeMMCover);
}

JobEntries::JobEntries(QZControlInfo& model) : m_model(model)
{
    model.GetJobSelected(m_jobs);
}

MMSettingData& JobEntries::Get(int job) const
{
    return *m_model.GetMixedMediaInfo()->m_settings->GetSettingData(job);
}

std::optional<MMSettingData> JobEntries::Find(int job) const
{
    if (!m_model.GetMixedMediaInfo()) return std::nullopt;
    MMSettingData mixedMedia = Get(job);
    // Of a single job, the window's own data are the newest.
    if (m_jobs.size() == 1) mixedMedia.Copy(Get(kSelectedJobs));
    return mixedMedia;
}

void JobEntries::Set(int job, const MMSettingData& mixedMedia)
{
    m_isChanged = true;
    Get(job).Copy(mixedMedia);
    Get(job).m_booklet = mixedMedia.m_booklet;
    if (m_jobs.size() == 1) Get(kSelectedJobs).Copy(mixedMedia);
}

void JobEntries::Show()
{
    if (!m_isChanged) return;
    if (m_jobs.size() > 1) {
        // What they came with stays what it was.
        QZMixedMediaSettings& settings = *m_model.GetMixedMediaInfo()->m_settings;
        const MMSettingData asLoaded = *settings.GetDefaultSettingData(kSelectedJobs);
        settings.LoadMultiJobSettings(m_jobs);
        *settings.GetDefaultSettingData(kSelectedJobs) = asLoaded;
    }
    m_model.UpdateMixedMediaInUse();
    m_isChanged = false;
}
