// The dialog for tabs: the stock of all tabs of a job, and the tabs that are inserted or edited.
#pragma once

#include "JPTabPresets.h"
#include "TabRecords.h"
#include "UITabText.h"
#include "jp/jobproperties/specialview/mixedmedia/entries/JPDlgMixedMedia.h"

#include <optional>

class JPUICheckBox;
class JPUISpinCtrl;
class JPUITabText;

class JPDlgMMTab : public JPDlgMixedMedia
{
public:
    /// The stock alone (MM_TAB), or tab inserts; a host edits their texts alone.
    JPDlgMMTab(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task);

private:
    bool HasTexts() const { return m_task.kind == MM_TAB_INSERT; }

    void CreatePresets(wxSizer& row);
    void CreateTabsInSet(wxSizer& row);
    void CreateCounts(wxSizer& sizer);
    void CreateTexts(wxSizer& sizer);
    void ShowEntries();

    // JPDlgMixedMedia.
    bool OnDialogClose(int code) override;
    void OnChange(JPUIBase& control) override;
    Strings GetOpenKeys() const override;
    bool ValidateSettings() override;
    bool SaveSettings() override;
    void SaveLocation(const wxPoint& position) override;

    void TakeTabsInSet();
    /// The tabs that the chosen medium comes in; 0 when that is unknown.
    int GetTabsOfMedium() const;
    void FollowMedium();
    void OnTextChange(UITabText::Change change);
    void InsertTabText();
    void UpdatePositions();
    void ShowCounts();

    KeyValues GetTabPreset() const;
    void ApplyPreset(const KeyValues& settings);

    /// Those that are about to get their first ones, and with them the whole stock.
    std::vector<int> GetJobsWithoutTabs() const;
    /// Other jobs take what the user has changed. False when nothing was written.
    bool SaveStock(const std::vector<int>& firstTabs);
    bool SaveTabText();

    TabRecords m_records;
    std::optional<TabPresetStore> m_presetStore;
    std::unique_ptr<JPTabPresets> m_presets;
    JPUISpinCtrl* m_tabsInSet = nullptr;
    JPUIMedia* m_media = nullptr;
    wxStaticText* m_total = nullptr;
    JPUISpinCtrl* m_toInsert = nullptr;
    JPUIBase* m_insert = nullptr;
    JPUICheckBox* m_sameAttributes = nullptr;
    JPUITabText* m_texts = nullptr;
};
