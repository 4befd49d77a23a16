// The control area of the Layout page. It shows the group's ordinary controls, gang-up printing, a booklet or
// the imposition template. The radio buttons above it follow the jobs, and switch between these modes.
//
// The pages of the modes are made when they are first shown. An older booklet maker has none: its settings
// are ordinary controls.
#pragma once

#include "jp/jobproperties/frame/booklet/offers/BookletModes.h"
#include "jp/jobproperties/frame/groups/JPGroupControls.h"

class ImposeTemplateControl;
class JPUICustomRadios;

class JPLayoutControls : public JPGroupControls
{
public:
    /// `radios` belong to the page, one for each of the modes. They are null where there is only the normal
    /// one.
    JPLayoutControls(long session, wxWindow* parent, const KeyValue& group, JPUICustomRadios* radios,
                     std::vector<LayoutMode> modes);

    /// It changes no setting.
    void ShowUIs(LayoutMode mode);
    /// The way into that mode.
    void EnableBookletUI(bool enable, LayoutMode mode);
    void RefreshImposeTemplates();
    /// Before the jobs get the server's or the factory's defaults: they lose their imposition.
    void ResetDefaultSettings();

    void AddGroupControls() override;
    void AddControls(const Strings& keys) override;
    bool CreateSubGroupUI(const String& group, const KeyValue& subGroup) override;
    wxSizer* GetLayoutSizer() override { return m_pControlsSizer; }
    void SetUISettings() override;
    void UpdateUIs() override;
    void EnableUIs(bool enable) override;
    void UpdateUIFromControl(const String& key, wxWindow* source) override;
    void GetUIControlKeys(Strings& keys, bool withSubGroupMarkers = false) override;
    Strings GetMoreResetKeys(int job) override;
    bool ResetJobsSettings(bool update) override;

private:
    BookletModes& Modes() const;
    bool HasPages() const;
    int IndexOf(LayoutMode mode) const;
    int GetSharedMode() const;
    void OnModeChosen();
    bool EnterMode(LayoutMode mode);
    /// The mode follows the jobs.
    void SetRadioButton();
    void ShowPage(LayoutMode mode);
    JPGroupControlBase* GetPage(LayoutMode mode);
    void EnableRadios(bool enable);

    JPUICustomRadios* const m_pRadios;
    const std::vector<LayoutMode> m_modes;
    wxSizer* const m_pControlsSizer;
    /// Null where nothing can be imposed.
    ImposeTemplateControl* m_pTemplate = nullptr;
    std::map<LayoutMode, JPGroupControlBase*> m_pages;
    LayoutMode m_mode = LayoutMode::Normal;
    bool m_bSwitching = false;
};
