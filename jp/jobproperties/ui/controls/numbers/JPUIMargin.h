// A length with a choice between millimeters and inches, unless UIFlag::NoUnitChoice is given. The choice
// changes what is shown, never the setting.
#pragma once

#include "JPUIUnitSize.h"

class JPUIMargin : public JPUIUnitSize
{
public:
    /// The code of a first update link whose controls follow this one's unit.
    static constexpr int kLinkedMargins = -1;

    JPUIMargin(long session, wxWindow* parent, const String& keyword, int flags, bool showRange);
    JPUIMargin(long session, wxWindow* parent, const String& keyword, const String& label, int flags,
               bool showRange);

    ControlKind GetUIType() const override { return ControlKind::Margin; }
    /// Buttons, format and range; any unit but "Inch" means millimeters. Reload then shows the value in it.
    void SetCurrentUnit(const String& unit) override;
    /// That, and the value is shown anew.
    void ResetUnit(const String& unit) override;
    bool IsMMSelected() const;
    /// Beside the field, for this length alone.
    bool HasUnitChoice() const { return m_radios.GetButton(0) != nullptr; }
    void RestoreControlUI() override;
    /// Stands before the range.
    void SetExtraHints(const String& text);

private:
    void CreateUI(int flags, bool showRange);
    void OnRadioButton(wxCommandEvent& event) override;
    void ShowInUnit(JPUIBase& control, const String& unit);
};
