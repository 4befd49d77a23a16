// A decimal number within the range of its keyword. Values are fixed-point, in the model too: with the
// precision 2, "1250" shows as 12.50. A derived class may show them in another unit than the model's.
#pragma once

#include "JPUINumber.h"

class JPUIFloatSpin : public JPUINumber
{
public:
    /// `orientation` puts the text of the range beside the field or below it.
    JPUIFloatSpin(long session, wxWindow* parent, const String& keyword, int flags,
                  int orientation = wxHORIZONTAL);
    JPUIFloatSpin(long session, wxWindow* parent, const String& keyword, const String& label, int flags,
                  int orientation = wxHORIZONTAL);

    ControlKind GetUIType() const override { return ControlKind::FloatSpin; }
    /// For its format, precision, step, hints and range label.
    CNFloatSpinCtrl* GetSpin() const { return m_pSpin; }

    // ---- In the unit that is shown
    using JPUINumber::GetUISelection;
    using JPUINumber::SetUISelection;
    void SetUISelection(long value) override;
    long GetUISelection() override;
    void SetRange(long min, long max) override;
    String GetDisplayValue(long value) const;
    long GetUISettingValue(const String& text) const;
    virtual const String& GetCurrentUnit() const { return m_strUnit; }
    /// `value` is the nearest valid one.
    bool IsValidUISetting(const wxString& text, long& value) override;

    // ---- In the model's unit
    virtual void GetSettingRange(long& min, long& max) const;
    /// The nearest one within that range.
    long GetValidValue(long value) const;
    /// "12.50 mm"
    virtual String GetDisplayString(const String& key) const;

    bool DisplayStringToOptionKey(const String& display, String& key) override;
    bool OptionKeyToDisplayString(const String& key, String& display) override;

protected:
    long ToCurrentUnit(long value) const;

    /// The model's unit.
    String m_strUnit = L"Point";

private:
    CNFloatSpinCtrl* CreateSpin(int orientation);
    bool IsValidText(const wxString& text, long& nearest) override { return IsValidUISetting(text, nearest); }
    String GetNumberText(long value) const override { return GetDisplayValue(value); }

    CNFloatSpinCtrl* const m_pSpin;
};
