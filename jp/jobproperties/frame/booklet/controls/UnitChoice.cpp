/*
 * Shows the unit of the booklet's lengths and applies it to the fields below an area of windows.
 * The choice is kept in the UI configuration, not in the control: ResetUnit writes it there, and
 * ShowUnit reads it back and walks the windows. m_unit remembers the unit last shown, which is how
 * ShowUnit notices a change made elsewhere.
 */
#include "UnitChoice.h"

#include "BookletBlock.h"
#include "jp/core/Lists.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/frame/booklet/offers/BookletModes.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/numbers/JPUIMargin.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"

namespace
{
// In the order of the labels that the constructor passes on, because the selection is an index
// into them.
enum { kMillimeterButton, kInchButton };

/// The arrows of finished sizes and trims go by quarter inches.
void SetStep(const JPUIMargin& length, const String& unit)
{
    if (!IsOneOf(length.GetKey(), {Key::QZBookFinishWidth, Key::QZBookFinishHeight, Key::QZBookHeadTrimValue,
                                   Key::QZBookFaceTrimValue, Key::QZBookFootTrimValue}))
        return;
    CNFloatSpinCtrl& field = *length.GetSpin();
    // The step is counted in the smallest steps of the field: a divisor of 100 gives 25 for
    // inches, which is 0.25. Other units go by single steps.
    field.SetSnapStep(unit == kInch ? field.GetDivisor() / 4 : 1);
}

/// A length with a choice of its own follows only when the unit of the page is `changed`.
void ShowLengths(const wxWindow& area, const String& unit, bool changed)
{
    // Goes down the tree but not into dialogs, which are children of their parent window too. The
    // step is set even if the unit is right already, since a field made a moment ago may not have
    // it yet.
    for (wxWindow* child : area.GetChildren()) {
        if (child->IsTopLevel()) continue;
        if (auto* length = dynamic_cast<JPUIMargin*>(child)) {
            if (!changed && length->HasUnitChoice()) continue;
            if (length->GetCurrentUnit() != unit) length->ResetUnit(unit);
            SetStep(*length, unit);
        } else {
            ShowLengths(*child, unit, changed);
        }
    }
}

/// They also tell ranges, and the names of custom sizes.
void ReloadBlocks(const wxWindow& area)
{
    // A block is reloaded as a whole, so the search does not go on inside it.
    for (wxWindow* child : area.GetChildren())
        if (auto* block = dynamic_cast<BookletBlock*>(child))
            block->SetUISettings();
        else if (!child->IsTopLevel())
            ReloadBlocks(*child);
}
}  // namespace

UnitChoice::UnitChoice(long session, wxWindow* parent, wxWindow& area)
    : JPUIBase(session, parent, {}, UILanguageManager::Localize1(L"Unit"), UIFlag::LabelInLine),
      m_area(area),
      m_unit(GetBookletUnit(Session()))
{
    CreateRadioButtonUI(
        {UILanguageManager::Localize1(L"Millimeters"), UILanguageManager::Localize1(L"Inches")},
        UIFlag::None);
    m_radios.SetSelection(m_unit == kInch ? kInchButton : kMillimeterButton);
}

void UnitChoice::ResetUnit(const String& unit)
{
    // This has to come first, as ShowUnit takes the unit from the session and would otherwise show
    // the old one again.
    Session().GetUIConfig().m_strBookletUnit = unit;
    ShowUnit();
}

void UnitChoice::ShowUnit()
{
    const String unit = GetBookletUnit(Session());
    m_radios.SetSelection(unit == kInch ? kInchButton : kMillimeterButton);
    // std::exchange stores the new unit and returns the old one: going from millimeters to inches
    // gives true, and a second call false. The lengths are visited in either case, for the sake of
    // new ones.
    const bool changed = std::exchange(m_unit, unit) != unit;
    ShowLengths(m_area, unit, changed);
    // The blocks come after the lengths, because texts such as the trim ranges are converted by
    // the fields and need them in the new unit.
    if (changed) ReloadBlocks(m_area);
}

// It is no setting, so the event goes no further.
void UnitChoice::OnRadioButton(wxCommandEvent&)
{
    ResetUnit(m_radios.GetSelection() == kInchButton ? kInch : kMillimeter);
}
