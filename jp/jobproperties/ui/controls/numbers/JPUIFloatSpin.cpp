/*
 * Shows a fixed-point length or number in a spin field and converts between its text, the shown
 * unit and the model's unit. A setting is clamped in the model's unit, converted and then
 * formatted; typed text takes the way back. GetCurrentUnit names the shown unit and m_strUnit the
 * model's, and without an override they are the same. The bounds of the field are in the shown
 * unit, those of GetSettingRange in the model's, so the two must not be mixed.
 */
#include "JPUIFloatSpin.h"

#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/records/CUnitConvert.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"

JPUIFloatSpin::JPUIFloatSpin(long session, wxWindow* parent, const String& keyword, int flags,
                             int orientation)
    : JPUINumber(session, parent, keyword, flags), m_pSpin(CreateSpin(orientation))
{
}

JPUIFloatSpin::JPUIFloatSpin(long session, wxWindow* parent, const String& keyword, const String& label,
                             int flags, int orientation)
    : JPUINumber(session, parent, keyword, label, flags), m_pSpin(CreateSpin(orientation))
{
}

// Runs in the constructor's initializer list, before m_pSpin has a value, so it works on its local
// pointer and hands the field to the base class itself.
CNFloatSpinCtrl* JPUIFloatSpin::CreateSpin(int orientation)
{
    long min = 0;
    long max = 0;
    int step = 0;
    int precision = 0;
    GetControlRange(min, max, step, &precision);

    auto* sizer = new wxBoxSizer(orientation);
    CNFloatSpinCtrl* spin = CreateFloatSpinControl(min, max, sizer);
    AddSizer(sizer, wxBOTTOM | wxALIGN_CENTER_VERTICAL, m_pLabelSizer ? Spacing::Tight : 0);
    spin->SetPrecision(precision);
    // The doubled percent sign leaves one in the result: precision 2 gives "%.2f".
    spin->SetFormat(wxString::Format(L"%%.%df", precision));
    SetField(spin);
    return spin;
}

// ---------------------------------------------------------------------- In the unit that is shown

void JPUIFloatSpin::SetUISelection(long value)
{
    m_pSpin->ChangeValue(value);
}

long JPUIFloatSpin::GetUISelection()
{
    return m_pSpin->GetValue();
}

void JPUIFloatSpin::SetRange(long min, long max)
{
    m_pSpin->SetRange(min, max);
}

String JPUIFloatSpin::GetDisplayValue(long value) const
{
    return m_pSpin->GetDisplayValue(value);
}

long JPUIFloatSpin::GetUISettingValue(const String& text) const
{
    return m_pSpin->GetSettingValue(text);
}

bool JPUIFloatSpin::IsValidUISetting(const wxString& text, long& value)
{
    // The user can type the bounds as they are shown, which may be rounded.
    const long min = GetUISettingValue(GetDisplayValue(m_pSpin->GetMin()));
    // A maximum of 1256 that is shown with one decimal reads 12.6 and comes back as 1260, so a
    // typed 12.6 passes.
    const long max = GetUISettingValue(GetDisplayValue(m_pSpin->GetMax()));
    // An empty text yields the minimum as the nearest value, but whether it is valid depends on
    // MayBeEmpty alone.
    value = text.empty() ? min : GetUISettingValue(text);
    return text.empty() ? MayBeEmpty() : Clamp(value, min, max);
}

// ---------------------------------------------------------------------- In the model's unit

void JPUIFloatSpin::GetSettingRange(long& min, long& max) const
{
    int step = 0;
    // A keyword without a range of its own is held to the bounds of the field.
    if (!GetControlRange(min, max, step)) m_pSpin->GetRange(min, max);
}

long JPUIFloatSpin::GetValidValue(long value) const
{
    long min = 0;
    long max = 0;
    GetSettingRange(min, max);
    Clamp(value, min, max);
    return value;
}

long JPUIFloatSpin::ToCurrentUnit(long value) const
{
    return CUnitConvert::ConvertUnits(value, m_strUnit, GetCurrentUnit());
}

String JPUIFloatSpin::GetDisplayString(const String& key) const
{
    return GetDisplayValue(ToCurrentUnit(LeadingNumber(key))) + L" " +
           UILanguageManager::Localize1(GetCurrentUnit());
}

bool JPUIFloatSpin::OptionKeyToDisplayString(const String& key, String& display)
{
    if (IsUnknownSetting(key)) return JPUINumber::OptionKeyToDisplayString(key, display);
    // The clamp has to come before the conversion, as the range is in the model's unit.
    display = GetDisplayValue(ToCurrentUnit(GetValidValue(LeadingNumber(key))));
    return true;
}

bool JPUIFloatSpin::DisplayStringToOptionKey(const String& display, String& key)
{
    if (display.empty() || m_pSpin->IsWrongFormat(display))
        return JPUINumber::DisplayStringToOptionKey(display, key);
    const long value = CUnitConvert::ConvertUnits(GetUISettingValue(display), GetCurrentUnit(), m_strUnit);
    // What is typed as it was shown before is the same length, which may have more digits.
    const long present = GetValidValue(LeadingNumber(GetSetting()));
    // 10000 points, that is 100.00, are 35.28 mm and read 35.3 with one decimal. Converting 35.3
    // back would give about 100.06 points, so the present value is kept while the text matches it.
    const bool isShownSo = GetDisplayValue(ToCurrentUnit(present)) == display;
    key = StrFmt::GetTxt(isShownSo ? present : GetValidValue(value));
    return true;
}
