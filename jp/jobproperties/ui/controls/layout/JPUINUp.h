// Several pages on a sheet: a list of the counts that the printer offers, and a picture for each order.
// Option keys join the two: "4ULV", or "1UP" without an order.
#pragma once

#include "jp/jobproperties/ui/controls/lists/JPUIComboBox.h"

#include <map>
#include <set>

class JPUIBitmapButtons;

class JPUINUp : public JPUIComboBox
{
public:
    JPUINUp(long session, wxWindow* parent, const String& keyword, int flags);

    ControlKind GetUIType() const override { return ControlKind::NUp; }
    /// A count with the chosen order, or else with the first that the printer has for it.
    bool DisplayStringToOptionKey(const String& display, String& key) override;
    bool SetUIFromControl() override;
    int SetControlFromUI() override;
    /// The counts are fixed.
    void ResetOptions() override { Reload(); }

    void EnableUI(bool enable) override;
    /// Opens the orders of the chosen count.
    void UpdateUIShowHide() override;

private:
    void ReadCombinations();
    void CreatePageOrderButtons();
    void OnButton(wxCommandEvent& event) override;

    /// For each count, the positions of its orders.
    std::map<int, std::set<int>> m_orders;
    /// Null where the driver lays the pages out itself.
    JPUIBitmapButtons* m_pPageOrderButtons = nullptr;
};
