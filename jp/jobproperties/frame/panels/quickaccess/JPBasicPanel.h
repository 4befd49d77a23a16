// The quick-access page: settings of all groups, in the order that the user or the printer description has
// chosen.
#pragma once

#include "jp/jobproperties/frame/groups/JPGroupPanel.h"

class HintCtrl;

class JPBasicControls : public JPGroupControls
{
public:
    using JPGroupControls::JPGroupControls;

    void AddGroupControls() override;
    void EnableUIs(bool enable) override;
    void UpdateUIs() override;
    void UpdateUI(UIBase_X* changed, bool byUser) override;
    bool EnableControlUI(const String& key) override;
    void UpdateUIFromControl(const String& key, wxWindow* source) override;
    /// For good, as when the user closes it.
    void CloseHintControl();

private:
    void AddHint();
    /// A driver that places several pages on a sheet itself cannot scale them too.
    bool IsScaleFixed();

    HintCtrl* m_pHintCtrl = nullptr;
};

class JPBasicPanel : public JPGroupPanel
{
public:
    using JPGroupPanel::JPGroupPanel;

    bool HasContent() const override;

protected:
    JPGroupControlBase* CreateControlUI() override;
    void AddButtons() override;
    void Reset() override;

private:
    void Customize();
};
