// Who submits the job: the user of this computer, somebody who gives name and password, or a guest. The
// server can be asked beforehand what that user may print.
#pragma once

#include "JPFeatureControls.h"

class wxButton;

class JPUIUserAuth : public JPFeatureControls
{
public:
    JPUIUserAuth(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys);

    void SetUISettings() override;
    void EnableUIs(bool enable) override;
    void UpdateUI(UIBase_X* changed, bool byUser) override;
    void UpdateUIFromControl(const String& key, wxWindow* source) override;

protected:
    void ApplyRules(JPUIBase& control) override;
    bool StandsForAll(const String& key) const override;

private:
    void AddIntroduction();
    void AddField(const String& key);
    void AddValidateButton();
    bool IsOn(const String& key) const;
    String GetShownText(const String& key);
    void ShowSystemUser();
    bool IsUserAuthControlsLocked() const;
    void EnableValidateButton();
    /// What to tell the user.
    String HandleValidate();

    wxButton* m_pValidate = nullptr;
};
