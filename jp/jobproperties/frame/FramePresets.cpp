/*
 * Applies a chosen preset, or the factory's or server's defaults, to the selected jobs that may be
 * changed, then refreshes the window and the session's options. LoadJobPresets fills the list
 * first. A chosen row then arrives in ApplyPreset, which narrows the selection and leaves the
 * writing to ApplyToSelectedJobs. Changes made by hand arrive in SettingChanged and can end the
 * chosen preset.
 */
#include "FramePresets.h"

#include "JPFrame.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/frame/panels/layout/JPLayoutControls.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/support/JPDovrikAnalytics.h"

#include <algorithm>

FramePresets::FramePresets(JPUISession& session, JPFrame& frame)
    : JPPresets(session, session.GetResourceManager().GetPresetsFileName(), true), m_frame(frame)
{
}

void FramePresets::LoadJobPresets()
{
    // The model has them already when the session has had a window before.
    Strings known;
    m_session.GetModel().GetJobTemplates(known, TMPLT_LOCAL);
    if (known.empty()) m_session.LoadJobPresets(m_session.GetResourceManager().GetPresetsFileName());
    InitPresetsUI();
}

void FramePresets::SettingChanged(const Strings& keywords)
{
    // With no keywords it is unknown what changed, so the preset is dropped without asking
    // EndsPreset.
    if (keywords.empty() || JPUISession::EndsPreset(keywords)) ResetPreset();
}

bool FramePresets::ApplyPreset(const PresetRow& row)
{
    QZControlInfo& model = m_session.GetModel();
    const std::vector<int> selected = m_session.GetSelectedJobs();
    std::vector<int> writable;
    std::copy_if(selected.begin(), selected.end(), std::back_inserter(writable),
                 [this](int job) { return !m_session.IsJobReadOnly(job); });
    // Returning before the constraints are touched leaves nothing to bring back.
    if (writable.empty()) return false;

    // These constraints are those of one page size, and the preset may bring another.
    m_session.CreateOrRemoveConstraintsFromSameAsPageSize(true);
    bool applied = false;
    {
        const SelectedJobs sparingTheOthers(model, writable);
        applied = ApplyToSelectedJobs(row);
    }
    // The copy keeps the order, so the lists are equal exactly when no job was left out. With jobs
    // 2, 4 and 7 selected and 4 read-only, writable is 2 and 7, and the jobs are selected anew
    // instead of only refreshed.
    if (writable != selected)
        m_frame.SelectJobs();
    else
        m_frame.UpdateUISettings();
    // Reached even if the preset failed, so that the call with true above always has its
    // counterpart.
    m_session.CreateOrRemoveConstraintsFromSameAsPageSize(false);

    model.UpdateMixedMediaInUse();
    m_session.UpdateSizeNameUIOptions();
    m_session.EnableDisablePCRelatedControls();
    m_session.SetCurvePresetOptions(false);
    m_session.ResetQZOutProfileControlOption(false);
    return applied;
}

bool FramePresets::ApplyToSelectedJobs(const PresetRow& row)
{
    // Defaults count as applied once they are set; only other rows can fail, and then no area gets
    // ApplyDefaults.
    if (row.kind == PresetRow::kFactoryDefaults || row.kind == PresetRow::kServerDefaults)
        ApplyServerOrFactoryDefaults(row.kind);
    else if (!JPPresets::ApplyPreset(row))
        return false;
    m_frame.GetGroupContainer().ForEachArea([](JPGroupControlBase& area) { area.ApplyDefaults(); });
    return true;
}

void FramePresets::ApplyServerOrFactoryDefaults(PresetRow::Kind kind)
{
    const bool factory = kind == PresetRow::kFactoryDefaults;
    JPDovrikAnalytics::Action("Apply Preset", {std::pair("type ", factory ? "Factory Default" : "Default")});
    KeyValues defaults = m_session.ApplyDefaults(factory);
    m_frame.GetBookletModes().Forget();
    if (auto* layout = m_frame.GetGroupContainer().FindArea<JPLayoutControls>())
        layout->ResetDefaultSettings();

    if (!m_session.GetUiType().embedded) return;
    KeyValues mixedMedia;
    m_session.GetModel().GetJobMixedMediaSettings(0, mixedMedia);
    StrUtl::AppendSets(mixedMedia, defaults, false);
    m_session.OnControlSettingChange(true, defaults);
}
