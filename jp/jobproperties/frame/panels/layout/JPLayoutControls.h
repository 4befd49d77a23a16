// The control area of the Layout page. It shows either the group's ordinary controls, the booklet's among
// them, or the imposition template; the radio buttons above it follow the jobs, and switch between the two.
#pragma once

#include "BookletSettings.h"
#include "jp/jobproperties/frame/groups/JPGroupControls.h"

class ImposeTemplateControl;
class JPUICustomRadios;

class JPLayoutControls : public JPGroupControls
{
public:
    /// The positions of the radio buttons.
    enum Radio { kNormalRadio, kImposeRadio };

    /// `radios` belong to the page, and are null where the session offers no imposition.
    JPLayoutControls(long session, wxWindow* parent, const KeyValue& group, JPUICustomRadios* radios);

    /// It changes no setting.
    void ShowUIs(LayoutMode mode);
    /// The way into that mode.
    void EnableBookletUI(bool enable, LayoutMode mode);
    void RefreshImposeTemplates();
    /// Before the jobs get the server's or the factory's defaults: they lose their imposition.
    void ResetDefaultSettings();

    void AddGroupControls() override;
    void AddControls(const Strings& keys) override;
    wxSizer* GetLayoutSizer() override { return m_pControlsSizer; }
    void SetUISettings() override;
    void UpdateUIs() override;
    void EnableUIs(bool enable) override;
    void UpdateUIFromControl(const String& key, wxWindow* source) override;
    void GetResetKeys(Strings& keys) override;
    void ResetJobsSettings(bool update) override;

private:
    void OnModeChosen();
    /// The mode follows the jobs.
    void SetRadioButton();
    void OnBookletTypeChanged(bool byUser);
    void EnableImposition(bool enable);
    void HandleDMTUIUpdate();
    LayoutMode GetBookletMode() const;

    JPUICustomRadios* const m_pRadios;
    wxSizer* const m_pControlsSizer;
    /// Null without the radio buttons.
    ImposeTemplateControl* m_pTemplate = nullptr;
    bool m_bImposeMode = false;
    bool m_bSwitching = false;
};
