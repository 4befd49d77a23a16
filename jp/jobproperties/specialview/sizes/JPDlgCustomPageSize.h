// The dialog in which the user types a width and a height. They go into the model as they are typed; the unit
// is only for reading them, and is as before afterwards.
#pragma once

#include "jp/jobproperties/ui/framework/JPDlgContainer.h"
#include "jp/jobproperties/ui/framework/SettingDialogs.h"

#include <array>

class JPUIUnitSize;

class JPDlgCustomPageSize : public JPDlgContainer
{
public:
    /// The MediaRules around `opener` have a say when the user presses OK.
    JPDlgCustomPageSize(long session, wxWindow* opener, const SettingDialogs::CustomSize& request);

    void UpdateUI(UIBase_X* changed, bool byUser) override;
    bool ValidateSettings() override;
    bool OnDialogClose(int code) override;

private:
    wxSizer* CreateLengths(const SettingDialogs::CustomSize& request);
    wxSizer* CreateUnits();
    void ShowLengthsIn(const String& unit);

    wxWindow* const m_pOpener;
    const KeyValue m_kvUnit;
    std::array<JPUIUnitSize*, 2> m_lengths = {};
    JPUIBase* m_pUnit = nullptr;
};
