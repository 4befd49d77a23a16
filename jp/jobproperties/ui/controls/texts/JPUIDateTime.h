// Scheduled printing: a check box, and the moment. The setting is seconds since 1970, or empty for none.
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

#include <map>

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

    /// Asks about each job whose moment has passed, until the user has agreed to all; any No refuses. A
    /// shortcut leaves the question to the control on the keyword's own page, where there is one.
    bool ValidateSetting(wxWindow** bad) override;
    void UpdateUIShowHide() override;
    bool GetDialogOn() const override;

private:
    void OnCheckBox(wxCommandEvent& event) override;
    bool IsShortcut() const;
    bool ConfirmPastMoments();

    wxCheckBox* const m_pCheckBox;
    CNDateTime* const m_pDateTime;
    /// By job, the moments in the past to which the user has agreed.
    std::map<int, String> m_agreed;
};
