// The output profile, with the calibration that belongs to it, and a note while a device link is in effect.
#pragma once

#include "jp/jobproperties/ui/controls/lists/JPUIComboBoxWithTextCtl.h"

class JPUIOutputProfile : public JPUIComboBoxWithTextCtl
{
public:
    JPUIOutputProfile(long session, wxWindow* parent, const String& keyword, int flags);

    ControlKind GetUIType() const override { return ControlKind::OutputProfile; }
    bool SetUIFromControl() override;
    int SetControlFromUI() override;
    void ResetOutputProfileOptions() override { RenewOptions(); }

private:
    wxStaticText* CreateCalibration();
    void ShowCalibration();
    void ShowDeviceLink();

    wxStaticText* const m_pCalibration;
    /// For which it shows, since the server takes its time to answer.
    std::pair<String, std::vector<int>> m_calibrated;
};
