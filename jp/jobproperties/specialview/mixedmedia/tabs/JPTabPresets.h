// The presets of the tab dialog: tabs in a set, their stock and the look of their texts. They have a file of
// their own.
#pragma once

#include "jp/jobproperties/specialview/presets/JPPresets.h"

/// Tabs in one set, in a preset and in the dialog.
inline constexpr wchar_t kTotalCuts[] = L"TotalCuts";

/// While it lives, the model holds the presets of tabs in place of those of jobs.
class TabPresetStore
{
public:
    explicit TabPresetStore(JPUISession& session);
    ~TabPresetStore();
    TabPresetStore(const TabPresetStore&) = delete;
    TabPresetStore& operator=(const TabPresetStore&) = delete;

private:
    JPUISession& m_session;
};

class JPTabPresets : public JPPresets
{
public:
    /// What the dialog does with them.
    struct Dialog {
        std::function<KeyValues()> getSettings;
        std::function<void(const KeyValues& settings)> apply;
    };

    JPTabPresets(JPUISession& session, Dialog dialog);

    /// The user has changed a setting: a preset that holds another value is no longer on show.
    void CheckPreset(const KeyValue& setting);

private:
    bool ApplyPreset(const PresetRow& row) override;
    KeyValues GetNewPresetSettings() const override { return m_dialog.getSettings(); }
    PresetSummary::Lines GetPresetSettings(const String& name) const override;
    KeyValues GetStored(const String& name) const;

    const Dialog m_dialog;
};
