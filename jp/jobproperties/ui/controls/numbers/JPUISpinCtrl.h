// A whole number within the range of its keyword. The range is checked when the field is left and on OK.
#pragma once

#include "JPUINumber.h"

class JPUISpinCtrl : public JPUINumber
{
public:
    /// With UIFlag::NoWidget the derived class makes the field, and names it with SetSpin before anything
    /// else.
    JPUISpinCtrl(long session, wxWindow* parent, const String& keyword, int flags);
    JPUISpinCtrl(long session, wxWindow* parent, const String& keyword, const String& label, long min,
                 long max, int flags);

    ControlKind GetUIType() const override { return ControlKind::Spin; }
    CNSpinCtrl* GetSpin() const { return m_pSpin; }

    using JPUINumber::GetUISelection;
    using JPUINumber::SetUISelection;
    void SetUISelection(long value) override;
    long GetUISelection() override;
    /// "7" also where "007" was typed.
    void GetUISelection(wxString& text) override;
    void SetRange(long min, long max) override;

    /// Also takes the model's range again.
    void UpdateUIFromControl() override;
    /// `value` is the nearest valid one.
    bool IsValidSetting(const wxString& text, long& value) override;

protected:
    /// Does not place it.
    void SetSpin(CNSpinCtrl* spin);
    void OnKillFocus(wxFocusEvent& event) override;

private:
    bool IsValidText(const wxString& text, long& nearest) override { return IsValidSetting(text, nearest); }
    String GetNumberText(long value) const override;

    CNSpinCtrl* m_pSpin = nullptr;
};
