// "Unit: Millimeters, Inches" for the lengths of all pages of the booklet. It changes what is shown, never a
// setting.
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBase.h"

class UnitChoice : public JPUIBase
{
public:
    /// `area` holds the lengths, at any depth.
    UnitChoice(long session, wxWindow* parent, wxWindow& area);

    /// The user may have chosen it on another page, and lengths may have been made since.
    void ShowUnit();
    /// After a reset.
    void ResetUnit(const String& unit) override;

private:
    void OnRadioButton(wxCommandEvent& event) override;

    wxWindow& m_area;
    /// In which the page is shown.
    String m_unit;
};
