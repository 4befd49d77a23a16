/*
 * Offers the stored tab presets to a dialog and tells when what it shows no longer matches the
 * chosen one. A TabPresetStore puts the presets into the model's templates for as long as it
 * lives, and JPTabPresets reads them from there by name. A store must therefore be alive whenever
 * a preset is applied, compared or summarized. The dialog's own state is reached only through its
 * callbacks.
 */
#include "JPTabPresets.h"

#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPResourceManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/EntryTexts.h"
#include "jp/jobproperties/specialview/summary/SettingTexts.h"

TabPresetStore::TabPresetStore(JPUISession& session) : m_session(session)
{
    // The templates are set up before the file is loaded into them; the destructor restores them.
    session.GetModel().InitTemplateInfo();
    session.LoadJobPresets(session.GetResourceManager().GetTabPresetsFileName());
}

TabPresetStore::~TabPresetStore()
{
    m_session.GetModel().RestoreTemplateInfo();
}

JPTabPresets::JPTabPresets(JPUISession& session, Dialog dialog)
    : JPPresets(session, session.GetResourceManager().GetTabPresetsFileName(), false),
      m_dialog(std::move(dialog))
{
}

KeyValues JPTabPresets::GetStored(const String& name) const
{
    KeyValues settings;
    m_session.GetModel().GetJobTemplateSettings(name, settings, TMPLT_LOCAL);
    return settings;
}

bool JPTabPresets::ApplyPreset(const PresetRow& row)
{
    m_dialog.apply(GetStored(row.name));
    return true;
}

void JPTabPresets::CheckPreset(const KeyValue& setting)
{
    // One differing value is enough: if the preset holds 5 and the dialog now has 6, the preset is
    // no longer the chosen one.
    if (StrUtl::GetValue(GetStored(GetCurrent().name), setting.key) != setting.value) ResetPreset();
}

PresetSummary::Lines JPTabPresets::GetPresetSettings(const String& name) const
{
    const SettingTexts names(m_session);
    const EntryTexts values(m_session);
    PresetSummary::Lines lines;
    for (const KeyValue& setting : GetStored(name)) {
        const String title = setting.key == kTotalCuts
                                 ? String(UILanguageManager::Localize(L"Number of tabs in a set"))
                                 : names.GetName(setting.key);
        // Settings without a name to show are left out of the summary.
        if (!title.empty())
            lines.push_back(
                PresetSummary::GetSettingString(title, values.GetValue(setting.key, setting.value)));
    }
    return lines;
}
