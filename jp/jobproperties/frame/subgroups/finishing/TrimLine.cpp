/*
 * Shows a setting as one line of read-only text, put together from its name, value and allowed
 * range. The figures are converted from points to the unit chosen in a companion length control,
 * which is held by reference and so has to stay alive while this line can still be updated.
 */
#include "TrimLine.h"

#include "jp/core/Numbers.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/CUnitConvert.h"
#include "jp/jobproperties/ui/controls/numbers/JPUIMargin.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/stattext.h>

TrimLine::TrimLine(long session, wxWindow* parent, const String& key, const JPUIMargin& inUnitOf)
    : JPUIBaseControl(session, parent, key, UIFlag::Icon | UIFlag::NoLabel),
      m_inUnitOf(inUnitOf),
      m_text(CreateStaticUI(this, {}))
{
    AddControl(m_text);
    // Or Tab would stop at a text that is only read.
    m_container.DisableSelfFocus();
}

void TrimLine::EnableUI(bool enable)
{
    // The caller's wish alone is not enough: the line stays disabled unless the cross process
    // trimmer setting is on.
    JPUIBaseControl::EnableUI(enable && Model().GetSetting(Key::QZTrimmerCrossProcess) == kTrue);
}

bool TrimLine::SetUIFromControl()
{
    long least = 0;
    long most = 0;
    int step = 0;
    const String setting = GetSetting();
    // Without a range the text cannot be completed, so the old one is kept and the caller gets
    // false.
    if (!GetControlRange(least, most, step)) return false;
    wxString text = GetUIName() + UILanguageManager::Localize(L": ");
    const auto show = [this](long points) {
        return m_inUnitOf.GetDisplayValue(
            CUnitConvert::ConvertUnits(points, kPoint, m_inUnitOf.GetCurrentUnit()));
    };
    // An unknown value leaves out just the number; unit and range are still shown.
    if (!IsUnknownSetting(setting)) text += show(LeadingNumber(setting)) + L" ";
    text += UILanguageManager::Localize(m_inUnitOf.IsMMSelected() ? L"Millimeters" : L"Inches") + L" ";
    text += L"(" + show(least) + L" - " + show(most) + L")";
    // An equal text ends here, which spares the parent a new layout.
    if (text == m_text->GetLabelText()) return true;
    m_text->SetLabelText(text);
    accessibility::SetName(m_text, text);
    InvalidateBestSize();
    if (IsShownOnScreen()) LayoutParent(this);
    return true;
}

void TrimLine::GetUISelection(wxString& text)
{
    text = m_text->GetLabelText();
}
