// The two switches of the page-device mapping. While one is on, the settings that its mapping overrides
// cannot be changed.
#pragma once

#include "jp/jobproperties/mappings/CheckBoxWithButtonControl.h"

/// Media; it overrides mixed media.
class JPUISPDMediaMapping : public CheckBoxWithButtonControl
{
public:
    JPUISPDMediaMapping(long session, wxWindow* parent, const String& keyword);

    ControlKind GetUIType() const override { return ControlKind::PageDeviceMapping; }

private:
    void EnableBoxAndButton() override;
    bool EditMapping(int job) override;
};

/// Output bins; it overrides the job's own bin, which SettingRules holds disabled meanwhile.
class JPUISPDOutputTray : public CheckBoxWithButtonControl
{
public:
    JPUISPDOutputTray(long session, wxWindow* parent, const String& keyword);

    ControlKind GetUIType() const override { return ControlKind::PageDeviceMapping; }

private:
    bool EditMapping(int job) override;
};
