#include "UnitChoice.h"

#include "jp/core/Lists.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/ui/controls/numbers/JPUIMargin.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"

namespace
{
enum { kMillimetreButton, kInchButton };

/// The arrows of finished sizes and trims go by quarter inches.
void SetStep(const JPUIMargin& length, const String& unit)
{
    if (!IsOneOf(length.GetKey(), {Key::QZBookFinishWidth, Key::QZBookFinishHeight, Key::QZBookHeadTrimValue,
                                   Key::QZBookFaceTrimValue, Key::QZBookFootTrimValue}))
        return;
    CNFloatSpinCtrl& field = *length.GetSpin();
    field.SetSnapStep(unit == kInch ? field.GetDivisor() / 4 : 1);
}

void ShowLengths(const wxWindow& area, const String& unit)
{
    for (wxWindow* child : area.GetChildren()) {
        if (child->IsTopLevel()) continue;
        if (auto* length = dynamic_cast<JPUIMargin*>(child)) {
            length->ResetUnit(unit);
            SetStep(*length, unit);
        } else {
            ShowLengths(*child, unit);
        }
    }
}
}  // namespace

UnitChoice::UnitChoice(long session, wxWindow* parent, wxWindow& area)
    : JPUIBase(session, parent, {}, UILanguageManager::Localize1(L"Unit"), UIFlag::LabelInLine), m_area(area)
{
    CreateRadioButtonUI(
        {UILanguageManager::Localize1(L"Millimeters"), UILanguageManager::Localize1(L"Inches")},
        UIFlag::None);
    ResetUnit(Model().GetDefaultUnit());
}

void UnitChoice::ResetUnit(const String& unit)
{
    m_unit = unit == kInch ? kInch : kMillimetre;
    m_radios.SetSelection(m_unit == kInch ? kInchButton : kMillimetreButton);
}

void UnitChoice::ShowUnit() const
{
    ShowLengths(m_area, m_unit);
}

// It is no setting, so the event goes no further.
void UnitChoice::OnRadioButton(wxCommandEvent&)
{
    m_unit = m_radios.GetSelection() == kInchButton ? kInch : kMillimetre;
    ShowUnit();
}
