// What the controls with one number field share: when the typed text is written, and when it is checked.
//
// A text outside the range is never written; it is told and corrected when the field is left, and on OK. An
// empty field leaves the setting to each document where the session allows that, and to each job of several.
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

class CNNumberField;

class JPUINumber : public JPUIBaseControl
{
public:
    using JPUIBaseControl::GetUISelection;
    using JPUIBaseControl::SetUISelection;
    /// A text that is empty or outside the range empties the field.
    void SetUISelection(const wxString& text) override;
    /// As typed.
    void GetUISelection(wxString& text) override;
    void GetRange(long& min, long& max) override;

    /// "6" on the way to "6.9" is no act of its own.
    String GetTurnedKey(const String& value) override;
    int SetControlFromUI() override;
    bool SetUIFromControl() override;
    /// In the main window, what the job came with passes as long as the user leaves it alone.
    bool ValidateSetting(wxWindow** bad) override;

protected:
    using JPUIBaseControl::JPUIBaseControl;

    void SetField(CNNumberField* field);
    /// False when `value` lay outside the bounds, and is now the nearer one.
    static bool Clamp(long& value, long min, long max);
    bool MayBeEmpty() const;
    void OnKillFocus(wxFocusEvent& event) override;

private:
    virtual bool IsValidText(const wxString& text, long& nearest) = 0;
    virtual String GetNumberText(long value) const = 0;

    CNNumberField* m_pField = nullptr;
    /// Since it last showed the model's value.
    bool m_bEdited = false;
};
