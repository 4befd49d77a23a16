// "Unit: Millimeters, Inches" for all lengths of a page. It changes what is shown, never a setting.
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBase.h"

class UnitChoice : public JPUIBase
{
public:
    /// `area` holds the lengths, at any depth.
    UnitChoice(long session, wxWindow* parent, wxWindow& area);

    /// For lengths that were made since.
    void ShowUnit() const;
    /// After a reset.
    void ResetUnit(const String& unit) override;

private:
    void OnRadioButton(wxCommandEvent& event) override;

    wxWindow& m_area;
    String m_unit;
};
