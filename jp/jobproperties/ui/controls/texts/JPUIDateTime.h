// Scheduled printing: a check box, and the moment. The setting is seconds since 1970, or empty for none.
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

class CNDateTime;

class JPUIDateTime : public JPUIBaseControl
{
public:
    JPUIDateTime(long session, wxWindow* parent, const String& keyword, int flags);

    ControlKind GetUIType() const override { return ControlKind::DateTime; }
    CNDateTime* GetDateTimeHandle() const { return m_pDateTime; }
    bool CheckSchedulePrint() const;
    static bool IsTimePassed(const String& setting);

    bool SetUISetting(const wxString& setting) override;
    bool GetUISetting(wxString& setting) override;
    bool DisplayStringToOptionKey(const String& display, String& setting) override;
    bool OptionKeyToDisplayString(const String& setting, String& display) override;

    /// Asks about each job whose moment has passed, until the user has agreed to all; any No refuses.
    bool ValidateSetting(wxWindow** bad) override;
    void UpdateControlSetting() override;
    void UpdateUIShowHide() override;
    bool GetDialogOn() const override;

private:
    void OnCheckBox(wxCommandEvent& event) override;
    bool ConfirmPastMoments();

    wxCheckBox* const m_pCheckBox;
    CNDateTime* const m_pDateTime;
    /// The user has not yet agreed to the present setting.
    bool m_bCheckPast = true;
};
