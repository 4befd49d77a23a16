// The dialog in which the user types a width and a height. No job changes; the unit is only for reading them,
// and is as before afterwards.
#pragma once

#include "jp/jobproperties/ui/framework/JPDlgContainer.h"
#include "jp/jobproperties/ui/framework/SettingDialogs.h"

#include <array>

class JPDlgCustomPageSize : public JPDlgContainer
{
public:
    /// The MediaRules around `opener` have a say when the user presses OK.
    JPDlgCustomPageSize(long session, wxWindow* opener, const SettingDialogs::CustomSize& request);

    /// "width height" in points.
    String GetSize() const;

    void UpdateUI(UIBase_X* changed, bool byUser) override;
    bool ValidateSettings() override;
    bool OnDialogClose(int code) override;

private:
    class Length;

    wxSizer* CreateLengths(const SettingDialogs::CustomSize& request);
    wxSizer* CreateUnits();
    void ShowLengthsIn(const String& unit);

    wxWindow* const m_pOpener;
    const KeyValue m_kvUnit;
    std::array<Length*, 2> m_lengths = {};
    JPUIBase* m_pUnit = nullptr;
};
