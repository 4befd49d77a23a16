// The dialog in which the user types a width and a height, and chooses the unit for reading them. No setting
// changes.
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

private:
    /// A control that keeps to itself what the user sets.
    template <typename Control>
    class OnTrial;
    class Length;

    wxSizer* CreateLengths(const SettingDialogs::CustomSize& request);
    wxSizer* CreateUnits(const KeyValue& unit);
    void ShowLengthsIn(const String& unit);

    wxWindow* const m_pOpener;
    std::array<Length*, 2> m_lengths = {};
    JPUIBase* m_pUnit = nullptr;
};
