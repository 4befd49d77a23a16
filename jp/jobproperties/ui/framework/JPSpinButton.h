// The small button that steps through the jobs: its right half goes up, its left half down, and the value
// wraps at both ends. Each step reaches the parent as a wxEVT_SPIN. It never takes the focus, since the
// choice beside it does the same by keyboard.
#pragma once

#include "jp/jobproperties/ui/widgets/buttons/CNBitmapButtonBase.h"

class JPSpinButton : public CUBitmapButton
{
public:
    explicit JPSpinButton(wxWindow* parent, int id = wxID_ANY, int leastHeight = wxDefaultCoord);

    void SetRange(int min, int max);
    /// A value outside the range is ignored.
    void SetValue(int value);
    int GetValue() const { return m_nValue; }

protected:
    void ButtonClicked() override;
    bool TryBefore(wxEvent& event) override;

private:
    int m_nMin = 0;
    int m_nMax = 0;
    int m_nValue = 0;
    bool m_bUp = true;
};
