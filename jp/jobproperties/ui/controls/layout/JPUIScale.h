// Two keywords in one column of radio buttons: scaling by a percentage, which is the control's own keyword,
// or in one of the ways that make the page fit the paper.
#pragma once

#include "jp/jobproperties/ui/controls/numbers/JPUISpinCtrl.h"

class JPUIScaleBase : public JPUISpinCtrl
{
public:
    void GetKeys(Strings& keys) const override;
    bool HasKey(const String& key) const override;
    /// Empty for the keyword of fitting.
    String GetUIName(const String& key = {}) const override;
    bool HasRadioControl() const override { return true; }

    bool SetUIFromControl() override;
    int SetControlFromUI() override;
    String GetTurnedKey(const String& value) override;
    void OnConflictResolved() override { Reload(); }
    bool IsSettingUnknown() override { return m_pFit->IsSettingUnknown(); }
    bool ValidateSetting(wxWindow** bad) override;

    void EnableUI(bool enable) override;
    void DisplayLockedIcon() override;
    /// The field can be used only while its button is chosen.
    void UpdateUIShowHide() override;
    void UpdateControlShowHide(const String& key, bool shown) override;

protected:
    /// With `everyOption` each way of fitting has a button; else the keyword is a switch, and has one.
    JPUIScaleBase(long session, wxWindow* parent, const String& fitKey, const String& scaleKey,
                  bool everyOption);

private:
    /// (option key, label) of each button.
    KeyValues GetChoices(bool everyOption) const;
    void CreateUI(const KeyValues& choices);
    void OnRadioButton(wxCommandEvent& event) override;

    /// Reads and writes the keyword of fitting. All that it ever shows is its lock, in a hot folder.
    JPUIBaseControl* m_pFit = nullptr;
    /// The option of each button; the first turns fitting off.
    Strings m_fitOptions;
};

/// For a printer that fits the page or does not.
class JPUIScale : public JPUIScaleBase
{
public:
    JPUIScale(long session, wxWindow* parent, const String& fitKey, const String& scaleKey)
        : JPUIScaleBase(session, parent, fitKey, scaleKey, false)
    {
    }
    ControlKind GetUIType() const override { return ControlKind::Scale; }
};

/// For a printer with several ways of fitting.
class JPUIScale2 : public JPUIScaleBase
{
public:
    JPUIScale2(long session, wxWindow* parent, const String& fitKey, const String& scaleKey)
        : JPUIScaleBase(session, parent, fitKey, scaleKey, true)
    {
    }
    ControlKind GetUIType() const override { return ControlKind::Scale2; }
};
