// The number field for decimals. Values are fixed-point: with the precision 2, the text 1.25 is the value
// 125. Left with a value outside the range, it shows a message and takes the nearer bound; but not when OK or
// Cancel is clicked.
#pragma once

#include "CNNumberField.h"

class wxStaticText;

class CNFloatSpinCtrl : public CNNumberField
{
public:
    /// The range alone. The dense one is for tool tips, and where there is little room.
    static constexpr wchar_t kRangeFormat[] = L"(%s - %s)";
    static constexpr wchar_t kDenseRangeFormat[] = L"(%s-%s)";

    /// Empty, with the precision 2. Of the format ("%0.2f", "%ld") the number of decimals counts. With
    /// wxSP_WRAP a value beyond one bound becomes the other.
    CNFloatSpinCtrl(wxWindow* parent, int id, long min, long max, const wxString& format = "%0.2f",
                    const wxPoint& pos = wxDefaultPosition, const wxSize& size = wxDefaultSize,
                    int style = 0);

    // These four leave the text alone: set the value afterwards.
    void SetPrecision(int decimals);
    void SetFormat(const wxString& format);
    void SetRange(long min, long max);
    /// From 2 on, the arrows go to multiples of it.
    void SetSnapStep(int step) { m_nSnapStep = step; }

    int GetPrecision() const { return m_nPrecision; }
    const wxString& GetFormat() const { return m_strFormat; }
    void GetRange(long& min, long& max) const;
    /// Ten to the power of the precision.
    int GetDivisor() const override;
    int GetDisplayPrecision() const;

    long GetValue() const override;
    bool IsInRange() const;
    void SetValue(long value) override;
    void ChangeValue(long value);
    /// Sends nothing, and does not check the range. A text of the wrong format is ignored.
    void SetValue(const wxString& text);

    wxString GetDisplayValue(long value) const;
    /// The fixed-point value of a text, rounded half away from zero.
    long GetSettingValue(const wxString& text) const;
    bool IsWrongFormat(const wxString& text) const;

    /// Does what leaving the field does: false, after the message, when the value had to be corrected.
    bool CheckRange();
    /// Its message is open.
    bool GetDialogOn() const { return m_bDialogOn; }

    /// A label beside the field, a child of the same parent, for the caller to lay out.
    wxStaticText* GetRangeControl() const { return m_pRangeCtrl; }
    /// With two "%s" for the bounds, as in kRangeFormat, the label shows the range. Any other text shows as
    /// it is, and the range is the tool tip.
    void SetRangeFormat(const wxString& format);
    /// Stands before the range.
    void SetExtraHints(const wxString& hints);
    void SetRangeControl(const wxString& text);
    /// "(0.00 - 100.00)", or by the range format.
    wxString GetRangeText() const;

    long GetNextValue(bool up) const;
    void IncreaseValue(bool up) override;

private:
    bool IsAcceptable(const wxString& text) const override { return !IsWrongFormat(text); }
    void OnLeft() override;
    bool OnTab() override { return CheckRange(); }
    long IntoRange(long value) const;
    wxString Remember(long value);
    void SetRangeUI();

    wxStaticText* m_pRangeCtrl;
    wxString m_strFormat;
    wxString m_strRangeFormat;
    wxString m_strExtraHints;
    /// The value that was set last, and its text, which may have fewer decimals.
    long m_lValue = 0;
    wxString m_strValueText;
    int m_nPrecision = 2;
    int m_nSnapStep = 1;
    bool m_bWrap;
    bool m_bDialogOn = false;
};
