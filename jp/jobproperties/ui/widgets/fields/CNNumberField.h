// The one number field: a text with small arrows, which the Up and Down keys also work. The wheel passes it
// by. CNSpinCtrl and CNFloatSpinCtrl give it their rules.
//
// It sends, with its own id and itself as object: wxEVT_TEXT for each accepted change of the text, by typing,
// arrows, a correction or SetValue (ChangeValue is silent); wxEVT_COMMAND_CONTROL_HAS_FOCUS when it gets the
// focus. While the user types, the value may lie outside the range. The range is checked when an edited field
// is left; passing through changes nothing.
#pragma once

#include "jp/jobproperties/ui/widgets/CNPanel.h"
#include "jp/jobproperties/ui/widgets/WidgetEvents.h"
#include "toolkit/accessibility/Accessible.h"

class SpinArrows;
class wxTextCtrl;

class CNNumberField : public CNPanel, private accessibility::Widget
{
public:
    /// As typed, so perhaps outside the range; 0 for an empty field.
    virtual long GetValue() const = 0;
    /// Sends one wxEVT_TEXT. The value is brought into the range.
    virtual void SetValue(long value) = 0;
    /// What the value is divided by to give the number that the text shows.
    virtual int GetDivisor() const { return 1; }

    /// The last text that was accepted.
    const wxString& GetText() const { return m_strLastValid; }
    bool IsEmpty() const { return m_strLastValid.empty(); }
    /// Empties it without an event, for values that differ.
    void Clear() { ShowText({}); }

    /// An emptied field then stays empty when it is left.
    void AllowEmpty(bool allow) { m_bMayBeEmpty = allow; }

    long GetMin() const { return m_lMin; }
    long GetMax() const { return m_lMax; }

    /// One press of an arrow.
    virtual void IncreaseValue(bool up) = 0;

    /// The part that takes the focus.
    wxTextCtrl* GetTextCtrl() const { return m_text; }
    void SelectAll();

    void SetFocus() override;
    bool HasFocus() const override;
    bool SetForegroundColour(const wxColour& color) override;

protected:
    /// The size is a minimum.
    CNNumberField(wxWindow* parent, int id, const wxPoint& pos, const wxSize& size);

    /// Whether the text may stand in the field, also half typed.
    virtual bool IsAcceptable(const wxString& text) const = 0;
    /// The user has edited the text and has gone elsewhere than to OK or Cancel.
    virtual void OnLeft() = 0;
    /// The user has edited the text and presses Tab; false keeps the focus here.
    virtual bool OnTab() { return true; }

    bool IsBeingEdited() const { return m_bEdited && !IsEmpty() && HasFocus(); }
    void ShowText(const wxString& text);
    /// Shows the text and sends wxEVT_TEXT.
    void ReportText(const wxString& text);
    /// Makes room for a text like this one.
    void FitToText(const wxString& widest);

    void DoSetToolTipText(const wxString& tip) override;
    void DoSetToolTip(wxToolTip* tip) override;

    long m_lMin = 0;
    long m_lMax = 100;

private:
    accessibility::Number GetAccessibleNumber() const override;
    void SetAccessibleNumber(double value) override;
    void OnText(wxCommandEvent& event);
    void OnKeyDown(wxKeyEvent& event);
    void Step(bool up);
    bool NeedsCheck() const { return m_bEdited && !(m_bMayBeEmpty && IsEmpty()); }

    wxTextCtrl* m_text = nullptr;
    SpinArrows* m_arrows = nullptr;
    wxString m_strLastValid;
    int m_leastWidth;
    bool m_bEdited = false;
    bool m_bMayBeEmpty = false;
};
