/*
 * Works on the local presets through the session's model, and only Write saves them to m_file.
 * Store, Delete, Rename and Import enter each name they touch in m_unwritten. CatchUp leaves those
 * names alone while it brings the rest of the model in line with the file. Write therefore catches
 * up, saves and only then clears the set, all within the scope of one folder lock.
 */
#include "LocalPresets.h"

#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/documents/XMLInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/platform/Folders.h"
#include "jp/platform/Paths.h"

#include <ctime>

#include <wx/log.h>

namespace
{
long GetDevice(const KeyValues& settings)
{
    for (const KeyValue& setting : settings)
        if (setting.key.CompareNoCase(L"Device_Index") == 0) return LeadingNumber(setting.value);
    // A preset without the entry counts as made for device 0.
    return 0;
}
}  // namespace

Strings LocalPresets::GetNamesOfAllDevices() const
{
    Strings names;
    m_session.GetModel().GetJobTemplates(names, TMPLT_LOCAL);
    return names;
}

Strings LocalPresets::GetNames() const
{
    Strings names;
    for (const String& name : GetNamesOfAllDevices()) {
        KeyValues settings;
        m_session.GetModel().GetJobTemplateSettings(name, settings, TMPLT_LOCAL);
        if (GetDevice(settings) == m_session.m_iDevIndex) names.push_back(name);
    }
    return names;
}

std::optional<std::vector<PresetInfo>> LocalPresets::Read(const String& path) const
{
    const wxLogNull quiet;
    std::vector<PresetInfo> presets;
    // An unreadable file must not pass for an empty one, or CatchUp would delete every preset that
    // is not in m_unwritten.
    if (m_session.GetModel().GetPresetsFromFile(path, presets) != kOk) return std::nullopt;
    return presets;
}

bool LocalPresets::Put(const PresetInfo& preset)
{
    QZControlInfo& model = m_session.GetModel();
    if (model.IsJobTemplate(preset.title))
        return model.UpdateJobTemplate(preset.title, preset.settings, preset.mixedMedia, TMPLT_LOCAL) == kOk;
    return model.CreateJobTemplate(preset.title, preset.settings, preset.mixedMedia, TMPLT_LOCAL) == kOk;
}

void LocalPresets::CatchUp()
{
    const auto saved = Read(m_file);
    if (!saved) return;
    const auto isSaved = [&](const String& name) {
        return AnyOf(*saved, [&](const PresetInfo& preset) { return preset.title.CmpNoCase(name) == 0; });
    };
    // A preset that the model has and the file lacks was deleted elsewhere, unless its name is in
    // m_unwritten. If "Draft" was stored here a moment ago and is not in the file yet, it stays.
    for (const String& name : GetNamesOfAllDevices())
        if (!m_unwritten.count(name.Lower()) && !isSaved(name))
            m_session.GetModel().DeleteJobTemplate(name, TMPLT_LOCAL);
    // Saved settings replace those in the model. Names in m_unwritten are passed over, so a preset
    // deleted here does not come back from the file.
    for (const PresetInfo& preset : *saved)
        if (!m_unwritten.count(preset.title.Lower())) Put(preset);
}

bool LocalPresets::Store(const String& name, const KeyValues& settings)
{
    NoteChange(name);
    const String now = StrFmt::GetTxt(static_cast<long>(std::time(nullptr)));
    return m_session.GetModel().CreateJobTemplate(name, now, m_session.m_iDevIndex, settings,
                                                  m_session.IsSequenceFormat(kSelectedJobs),
                                                  TMPLT_LOCAL) == kOk;
}

bool LocalPresets::Delete(const String& name)
{
    NoteChange(name);
    return m_session.GetModel().DeleteJobTemplate(name, TMPLT_LOCAL) == kOk;
}

bool LocalPresets::Rename(const String& name, const String& newName)
{
    QZControlInfo& model = m_session.GetModel();
    if (!model.IsJobTemplate(name)) return false;
    // A new name that differs only in letter case finds the preset itself: for "draft" to "Draft",
    // Delete would remove the very preset that is to be renamed.
    if (name.CmpNoCase(newName) != 0 && model.IsJobTemplate(newName) && !Delete(newName)) return false;
    // Both names count as changed. CatchUp would otherwise bring the old one back from the file,
    // and delete the new one because the file lacks it.
    NoteChange(name);
    NoteChange(newName);
    return model.RenameJobTemplate(newName, name, TMPLT_LOCAL) == kOk;
}

bool LocalPresets::Write()
{
    // Or another window might write between the two.
    const platform::FolderLock alone(platform::ToPath(m_file).parent_path(), std::chrono::seconds(2));
    CatchUp();
    // After a failure the names stay in m_unwritten, so the next CatchUp still spares these
    // changes.
    if (m_session.GetModel().SaveJobTemplates(m_file) != kOk) return false;
    m_unwritten.clear();
    return true;
}

bool LocalPresets::Export(const String& path)
{
    return m_session.GetModel().ExportJobTemplates(path) == kOk;
}

LocalPresets::ImportResult LocalPresets::Import(const String& path,
                                                const std::function<Duplicate(const String&)>& ask)
{
    const wxLogNull quiet;
    std::vector<PresetInfo> presets;
    ImportResult result;
    result.isComplete = m_session.GetModel().GetPresetsFromFile(path, presets) == kOk;
    const auto isWhole = [](const PresetInfo& preset) { return preset.isWhole; };
    result.isReadable = result.isComplete || AnyOf(presets, isWhole);
    if (!result.isReadable) return result;

    for (const PresetInfo& preset : presets) {
        if (!preset.isWhole) {
            result.refused.push_back(preset.title);
            continue;
        }
        if (m_session.GetModel().IsJobTemplate(preset.title)) {
            const Duplicate answer = ask(preset.title);
            // What was imported before the stop remains, and the presets not reached are not
            // listed as refused.
            if (answer == Duplicate::Stop) break;
            if (answer == Duplicate::Keep) continue;
        }
        NoteChange(preset.title);
        if (Put(preset)) continue;
        result.isComplete = false;
        result.refused.push_back(preset.title);
    }
    return result;
}
