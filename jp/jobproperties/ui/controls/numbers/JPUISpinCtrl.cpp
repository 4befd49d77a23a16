/*
 * Edits a whole number in a spin field whose range comes from the caller or the model. SetSpin
 * stores the field, connects it to the base class and sets the range tip; the other methods rely
 * on that pointer. Text is parsed in IsValidSetting, which the base class reaches through
 * IsValidText.
 */
#include "JPUISpinCtrl.h"

#include "jp/core/StrFmt.h"
#include "jp/jobproperties/ui/widgets/fields/CNSpinCtrl.h"

JPUISpinCtrl::JPUISpinCtrl(long session, wxWindow* parent, const String& keyword, int flags)
    : JPUINumber(session, parent, keyword, flags)
{
    // m_pSpin stays null until the derived class calls SetSpin.
    if (HasUIFlag(UIFlag::NoWidget)) return;
    CNSpinCtrl* spin = CreateSpinControlUI();
    // When no control comes from the keyword, a field with the range 0 to 0 stands in, so that
    // m_pSpin is never null after this.
    SetSpin(spin ? spin : CreateSpinControl(0, 0));
    AddControl(m_pSpin);
}

JPUISpinCtrl::JPUISpinCtrl(long session, wxWindow* parent, const String& keyword, const String& label,
                           long min, long max, int flags)
    : JPUINumber(session, parent, keyword, label, flags)
{
    SetSpin(CreateSpinControl(min, max));
    AddControl(m_pSpin);
}

void JPUISpinCtrl::SetSpin(CNSpinCtrl* spin)
{
    m_pSpin = spin;
    SetField(spin);
    spin->SetToolTip(GetRangeTip(spin->GetMin(), spin->GetMax()));
}

void JPUISpinCtrl::SetUISelection(long value)
{
    m_pSpin->ChangeValue(value);
}

long JPUISpinCtrl::GetUISelection()
{
    return m_pSpin->GetValue();
}

void JPUISpinCtrl::GetUISelection(wxString& text)
{
    JPUINumber::GetUISelection(text);
    long value = 0;
    // Text that is not valid is handed on as typed.
    if (!text.empty() && IsValidSetting(text, value)) text = GetNumberText(value);
}

void JPUISpinCtrl::SetRange(long min, long max)
{
    m_pSpin->SetRange(min, max);
    m_pSpin->SetToolTip(GetRangeTip(min, max));
}

void JPUISpinCtrl::UpdateUIFromControl()
{
    // The range first: the value may fit only the new one.
    long min = 0;
    long max = 0;
    int step = 1;
    // An unchanged range is not set again, but the value is reloaded in either case.
    if (GetControlRange(min, max, step) && (min != m_pSpin->GetMin() || max != m_pSpin->GetMax()))
        SetRange(min, max);
    Reload();
}

bool JPUISpinCtrl::IsValidSetting(const wxString& text, long& value)
{
    // With the bounds 1 and 99, "250" yields 99 and "12x" yields 12, and both are invalid: the
    // first by the clamp, the second because ToLong wants the whole text to be a number.
    value = text.empty() ? m_pSpin->GetMin() : wxStrtol(text, nullptr, 10);
    if (text.empty()) return MayBeEmpty();
    long whole = 0;
    return Clamp(value, m_pSpin->GetMin(), m_pSpin->GetMax()) && text.ToLong(&whole);
}

String JPUISpinCtrl::GetNumberText(long value) const
{
    return StrFmt::GetTxt(value);
}

void JPUISpinCtrl::OnKillFocus(wxFocusEvent& event)
{
    // A simple UI skips the check on leaving the field.
    if (!IsSimpleUI()) JPUINumber::OnKillFocus(event);
}
