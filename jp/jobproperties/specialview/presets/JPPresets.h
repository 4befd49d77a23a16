// The preset chooser: a drop-down through which the user applies a preset, saves the settings as one, and
// opens the manager. It shows the preset that the jobs were last set from, until a setting is changed by
// hand.
//
// The owner calls CreateUI, and InitPresetsUI once the jobs and the presets file are loaded. It derives from
// this class to do what its window needs around ApplyPreset.
#pragma once

#include "DlgPresetName.h"
#include "LocalPresets.h"
#include "PresetList.h"
#include "PresetSummary.h"

class CNChoice;

class JPPresets
{
public:
    /// Without `mainPresets` the list has local presets alone, as that of tabs has.
    JPPresets(JPUISession& session, const String& presetsFile, bool mainPresets);
    virtual ~JPPresets() = default;

    /// The drop-down belongs to the parent, and must send nothing after this object has gone.
    wxWindow* CreateUI(wxWindow* parent, int width);
    /// Fills the list, and shows the server preset that the jobs carry.
    void InitPresetsUI();
    /// A setting was changed by hand: the chooser shows nothing, and the jobs forget their server preset.
    void ResetPreset();
    /// While it is held, ResetPreset does nothing.
    void Hold(bool hold) { m_bBusy = hold; }

protected:
    /// A preset or defaults. False, after a message if one is due, when nothing was applied.
    virtual bool ApplyPreset(const PresetRow& row);
    /// What a new local preset stores; none stand for the current settings of the jobs.
    virtual KeyValues GetNewPresetSettings() const { return {}; }
    virtual PresetSummary::Lines GetPresetSettings(const String& name) const;
    /// The one on show.
    const PresetRow& GetCurrent() const { return m_current; }

    JPUISession& m_session;

private:
    void FillList();
    void ShowList();
    bool IsListed(const PresetRow& row) const;
    /// The message goes with a marker.
    void SetCurrent(const PresetRow& row, const String& message = {});
    Strings GetServerPresetNamesList(bool deviceZero) const;

    void HandleServerPreset();
    /// (name, time stamp) of the server preset that all selected jobs carry.
    std::optional<KeyValue> GetServerPresetOfJobs() const;

    void OnPresetsSel(const PresetRow& row);
    void Apply(const PresetRow& row);
    void SavePreset();
    DlgPresetName::Request GetNameRequest() const;
    void ManagePresets();
    void SavePresetsToFile();

    LocalPresets m_local;
    const bool m_bMainPresets;
    CNChoice* m_pChoice = nullptr;
    /// Entry for entry what the drop-down holds.
    PresetList m_rows;
    PresetRow m_current;
    bool m_bBusy = false;
    /// The jobs have the preset already that is being applied.
    bool m_bAgain = false;
};
