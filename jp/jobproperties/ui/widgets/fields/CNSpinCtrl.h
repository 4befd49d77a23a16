// The number field for whole numbers. It takes digits, and a minus sign when the range has negative numbers:
// one more than the range needs, and a fraction, since 1200 for 12000 or 15 for 1.5 would look like what was
// meant. Neither is in the range.
// Left with a value outside the range, it silently takes the nearer bound; but not on the way to the OK
// button, whose check is to report it, or to Cancel.
#pragma once

#include "CNNumberField.h"

class CNSpinCtrl : public CNNumberField
{
public:
    /// Empty, with the range 0 to 100.
    CNSpinCtrl(wxWindow* parent, int id, const wxPoint& pos = wxDefaultPosition,
               const wxSize& size = wxDefaultSize);

    /// Leaves the value alone, and makes room for the bounds.
    void SetRange(long min, long max);
    void SetStep(int step) { m_nStep = step; }

    long GetValue() const override;
    bool IsInRange() const;
    /// A point or comma was typed, which may also part thousands.
    bool IsFraction() const;

    /// Sends one wxEVT_TEXT. A text that is not valid empties the field.
    void SetValue(const wxString& text);
    void SetValue(long value) override;
    // The same without the event.
    void ChangeValue(const wxString& text);
    void ChangeValue(long value);

    bool IsValid(const wxString& text) const;
    void IncreaseValue(bool up) override;

private:
    bool IsAcceptable(const wxString& text) const override;
    void OnLeft() override;
    wxString TextInRange(long value) const;
    wxString GetWidestText() const;

    int m_nStep = 1;
};
