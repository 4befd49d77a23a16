/*
 * Adds millimeter and inch buttons to a length field and switches format, range and shown value
 * between the units. SetCurrentUnit changes the field and the buttons, and ResetUnit also loads
 * the value again from the model. A click passes through ShowInUnit for this control and then for
 * the linked siblings, without writing a setting.
 */
#include "JPUIMargin.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"

namespace
{
// The values are the positions of the labels in CreateUI, so both orders have to agree.
enum UnitButton { kMillimeterButton, kInchButton };
}  // namespace

JPUIMargin::JPUIMargin(long session, wxWindow* parent, const String& keyword, int flags, bool showRange)
    : JPUIUnitSize(session, parent, keyword, flags, wxHORIZONTAL, kInch)
{
    CreateUI(flags, showRange);
}

JPUIMargin::JPUIMargin(long session, wxWindow* parent, const String& keyword, const String& label, int flags,
                       bool showRange)
    : JPUIUnitSize(session, parent, keyword, label, flags, wxHORIZONTAL, kInch)
{
    CreateUI(flags, showRange);
}

void JPUIMargin::CreateUI(int flags, bool showRange)
{
    if (!(flags & UIFlag::NoUnitChoice)) {
        const Strings labels = {UILanguageManager::Localize(L"Millimeters"),
                                UILanguageManager::Localize(L"Inches")};
        AddSizer(CreateRadioButtons(labels, UIFlag::None, Spacing::Controls),
                 m_pLabelSizer ? wxTOP : wxLEFT | wxALIGN_CENTER_VERTICAL,
                 m_pLabelSizer ? Spacing::Tight : Spacing::Related);
    }
    if (showRange) GetSpin()->SetRangeFormat(CNFloatSpinCtrl::kDenseRangeFormat);
    // Comes last, because it sets the format of the field and the selection of the buttons made
    // above.
    SetCurrentUnit(Model().GetDefaultUnit());
}

void JPUIMargin::SetCurrentUnit(const String& unit)
{
    const bool inches = unit == kInch;
    GetSpin()->SetFormat(inches ? L"%.03f" : L"%.01f");
    // Converts the bounds as well; the number in the field is left to a Reload by the caller.
    UpdateUnits(inches ? kInch : kMillimeter);
    RestoreControlUI();
}

void JPUIMargin::ResetUnit(const String& unit)
{
    SetCurrentUnit(unit);
    Reload();
}

bool JPUIMargin::IsMMSelected() const
{
    return GetCurrentUnit() == kMillimeter;
}

void JPUIMargin::RestoreControlUI()
{
    m_radios.SetSelection(IsMMSelected() ? kMillimeterButton : kInchButton);
}

void JPUIMargin::SetExtraHints(const String& text)
{
    GetSpin()->SetExtraHints(text);
}

// The event goes no further: the container would write the value as it is rounded for the new unit.
void JPUIMargin::OnRadioButton(wxCommandEvent&)
{
    // While a dialog is up the click is undone: the buttons go back to the unit still in force.
    if (GetDialogOn()) return RestoreControlUI();
    const String unit = m_radios.GetSelection() == kInchButton ? kInch : kMillimeter;
    ShowInUnit(*this, unit);

    const std::vector<UIUpdateInfo>& links = GetUpdateUIInfo();
    // Only the first link is looked at, and only with this code; links behind it are ignored.
    if (links.empty() || links.front().nCode != kLinkedMargins) return;
    const std::vector<int>& ids = links.front().arrUIIds;
    for (wxWindow* sibling : GetParent()->GetChildren()) {
        auto* linked = dynamic_cast<JPUIBase*>(sibling);
        // Siblings that are no JPUIBase give null and are passed over. ShowInUnit does not look at
        // the links of the sibling, so margins linked to each other cause no loop.
        if (linked && std::count(ids.begin(), ids.end(), linked->GetUIId())) ShowInUnit(*linked, unit);
    }
}

void JPUIMargin::ShowInUnit(JPUIBase& control, const String& unit)
{
    control.ResetUnit(unit);
    // The overview is refreshed although the setting is the same, since the unit shown has
    // changed.
    Session().UpdateJobOverviewSetting(control.GetKey());
}
