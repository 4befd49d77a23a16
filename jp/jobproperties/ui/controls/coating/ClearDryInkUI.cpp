/*
 * Builds a panel for one ink: a radio button per area, and around them the settings that Ink lists
 * for it. The constructor lays out the empty places, and CreateAndAddCtrlsFromKeys fills them
 * later, registering each part with the container. An index means the same area in m_areas,
 * m_radios and m_places. Events only note what was touched; UpdateUIShowHide turns that note into
 * the explanation.
 */
#include "ClearDryInkUI.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"
#include "jp/jobproperties/ui/controls/lists/JPUIComboBox.h"
#include "jp/jobproperties/ui/controls/numbers/JPUISpinCtrl.h"
#include "jp/jobproperties/ui/controls/radios/JPUIRadioButton.h"
#include "jp/jobproperties/ui/controls/ranges/PageSheetsRangeUI.h"
#include "jp/jobproperties/ui/framework/UIContainer_X.h"

#include <wx/radiobut.h>
#include <wx/stattext.h>

namespace
{
/// Of the texts beside the round marks; longer ones take several lines.
constexpr int kWidestChoice = 235;
/// So that the descriptions of two inks stand in line.
constexpr int kColumnWidth = 268;
/// From a radio button to what stands below it.
constexpr int kPartIndent = 20;
}  // namespace

// m_areas is read from m_ink, so m_ink has to be declared before it in the class. Until something
// else is touched, the explanation is that of the area itself.
ClearDryInkUI::ClearDryInkUI(long session, wxWindow* parent, const String& area, int flags)
    : JPUIBaseControl(session, parent, area, flags),
      m_ink(Session(), area),
      m_areas(m_ink.GetAreas()),
      m_touched(area)
{
    auto* column = new wxBoxSizer(wxVERTICAL);
    column->SetMinSize(kColumnWidth, 0);
    for (const String& option : m_areas) {
        wxString name;
        if (String text; OptionKeyToDisplayString(option, text)) name = text;
        SetMultiLinesLocale(this, name, kWidestChoice);
        wxRadioButton* radio = CreateRadios({name}).front();
        column->Add(radio, 0, wxTOP, Spacing::Related);
        // The radio button is the first "last" window of its place, so the first part added there
        // follows it in the Tab order.
        m_places.push_back({AddPlace(*column, kPartIndent), radio});
    }
    m_below = AddPlace(*column);
    AddSizer(column);
    // Before the name of the area.
    m_above = new wxBoxSizer(wxVERTICAL);
    GetControlSizer()->Insert(0, m_above);
    // Comes after the column, so the frame stands at the end of the row. UpdateUIShowHide shows no
    // text until this exists.
    m_description.emplace(this, GetSizer());
}

// ---------------------------------------------------------------------- What goes with the area

wxBoxSizer* ClearDryInkUI::AddPlace(wxSizer& column, int indent)
{
    auto* place = new wxBoxSizer(wxVERTICAL);
    column.Add(place, 0, wxLEFT, indent);
    return place;
}

void ClearDryInkUI::CreateAndAddCtrlsFromKeys(const Strings& keys)
{
    UIContainer_X* container = GetUIContainer();
    // The ink's list sets the order of the parts, not the order of the keywords passed in.
    // Settings whose keyword was not asked for are passed over, and without a container nothing is
    // made.
    for (const Ink::Setting& setting : m_ink.GetSettings()) {
        if (!container || !Has(keys, setting.key)) continue;
        JPUIBase* control = CreatePart(setting);
        PlacePart(setting, control);
        m_parts.push_back(control);
        container->AddUIBase(control, IsInDialog());
    }
    InvalidateBestSize();
}

// The kind of control follows from the keyword's ending first, then from its control type.
JPUIBase* ClearDryInkUI::CreatePart(const Ink::Setting& setting)
{
    const String& key = setting.key;
    // EndsWith leaves the part before the ending in range: a key "A_RangeType" gives "A", and the
    // control gets "A_RangeValue" as its second keyword.
    if (wxString range; key.EndsWith(L"_RangeType", &range))
        return new PageSheetsRangeUI(m_sessionId, this, key, range + L"_RangeValue");
    switch (Session().GetControlUIType(key)) {
        case ControlType::Spin: {
            auto* number = new JPUISpinCtrl(m_sessionId, this, key, UIFlag::LabelInLine);
            // Adds the unit only if the name does not already contain a percent sign, so that it
            // is not shown twice.
            if (!number->GetNewUIName().Contains(L"%")) number->AddStaticTextCtl(L"%", true, false);
            return number;
        }
        case ControlType::CheckBox:
            return new JPUICheckBox(m_sessionId, this, key, UIFlag::NoLabel | UIFlag::PlainLabel);
        case ControlType::ComboBox:
            // Only a combo box below the areas stays a drop-down; elsewhere its options become
            // radio buttons, like those of the remaining types.
            if (setting.part->place == InkPart::Below)
                return new JPUIComboBox(m_sessionId, this, key, UIFlag::LabelInLine);
            [[fallthrough]];
        default:
            return new JPUIRadioButton(m_sessionId, this, key, UIFlag::NoLabel | UIFlag::RadiosInColumn);
    }
}

// A part that belongs to an option goes under that option's radio button. If its area is not among
// the buttons, it ends up below them all, like a part meant for there.
void ClearDryInkUI::PlacePart(const Ink::Setting& setting, JPUIBase* control)
{
    const bool atOption = setting.part->place == InkPart::AtOption;
    const int area = atOption ? StrUtl::FindString(m_areas, setting.part->areas) : wxNOT_FOUND;
    if (area != wxNOT_FOUND) {
        Place& place = m_places[area];
        // An empty sizer means that this is the area's first part, so the heading is added once,
        // and only where a part follows it.
        if (m_strKey == Key::QZClearCoat && place.sizer->IsEmpty()) {
            wxString heading =
                UILanguageManager::Localize(L"Also apply Clear Dry Ink on selected objects below:");
            SetMultiLinesLocale(this, heading, kWidestChoice);
            place.sizer->Add(CreateStaticUI(this, heading), 0, wxTOP, Spacing::Tight);
        }
        place.sizer->Add(control, 0, wxTOP, Spacing::Tight);
        // Each part is moved behind the previous one, and takes its place as last. With parts A
        // and B the Tab order is radio button, A, B, although all the radio buttons were created
        // earlier.
        control->MoveAfterInTabOrder(std::exchange(place.last, control));
    } else if (setting.part->place == InkPart::Above) {
        m_above->Add(control, 0, wxBOTTOM, Spacing::Related);
        // The parts are created after the radio buttons, so one that stands above them must be
        // moved to the front of the Tab order.
        control->MoveBeforeInTabOrder(GetChildren().GetFirst()->GetData());
    } else {
        m_below->Add(control, 0, wxTOP, Spacing::Related);
    }
}

void ClearDryInkUI::EnableUI(bool enable)
{
    // The settings inside have states of their own, and a disabled panel would take the focus from the
    // switch.
    JPUIBaseControl::EnableUI(true);
    // Only the radio buttons and the label follow the state of the area.
    const bool canChoose = enable && IsThisEnabled();
    m_radios.Enable(canChoose);
    if (m_pLabel) m_pLabel->Enable(canChoose);
}

int ClearDryInkUI::SetControlLocked(bool locked)
{
    const int result = JPUIBaseControl::SetControlLocked(locked);
    // The parts are controls of their own, so the lock is handed to each. The result is that of
    // the area alone.
    for (JPUIBase* part : m_parts)
        part->SetControlLocked(locked);
    return result;
}

// ---------------------------------------------------------------------- The area

void ClearDryInkUI::SetUISelection(long index)
{
    m_radios.SetSelection(static_cast<int>(index));
}

void ClearDryInkUI::SetUISelection(const wxString& text)
{
    String area;
    SetUISelection(
        long{DisplayStringToOptionKey(text, area) ? StrUtl::FindString(m_areas, area) : wxNOT_FOUND});
}

long ClearDryInkUI::GetUISelection()
{
    return m_radios.GetSelection();
}

void ClearDryInkUI::GetUISelection(wxString& text)
{
    String name;
    if (const int index = m_radios.GetSelection(); index != wxNOT_FOUND)
        OptionKeyToDisplayString(m_areas[index], name);
    text = name;
}

// ---------------------------------------------------------------------- The explanation

void ClearDryInkUI::NoteTouched(const wxEvent& event)
{
    auto* widget = dynamic_cast<wxWindow*>(event.GetEventObject());
    const auto part = std::find_if(m_parts.begin(), m_parts.end(), [widget](const JPUIBase* candidate) {
        return widget && candidate->IsDescendant(widget);
    });
    if (part == m_parts.end())
        m_touched = m_strKey;
    else if (HasExplanation(**part))
        m_touched = (*part)->GetKey();
}

/// Inks of version 20 have none for the range and the coverage.
bool ClearDryInkUI::HasExplanation(const JPUIBase& part) const
{
    String version;
    Model().GetCDIVersion(version);
    return version != L"20" ||
           !(dynamic_cast<const PageSheetsRangeUI*>(&part) || dynamic_cast<const JPUISpinCtrl*>(&part));
}

// The container writes the change, and has the explanation brought up to date after that.
void ClearDryInkUI::OnCheckBox(wxCommandEvent& event)
{
    NoteTouched(event);
    event.Skip();
}

void ClearDryInkUI::OnRadioButton(wxCommandEvent& event)
{
    NoteTouched(event);
    event.Skip();
}

void ClearDryInkUI::OnGetFocus(wxCommandEvent& event)
{
    NoteTouched(event);
    // Moving the focus changes no setting, so no write follows that would refresh the explanation;
    // it is done here.
    UpdateUIShowHide();
    event.Skip();
}

void ClearDryInkUI::UpdateUIShowHide()
{
    JPUIBaseControl::UpdateUIShowHide();
    if (!m_description) return;
    // Without two-way communication the notice replaces the help text, whatever was touched.
    if (!Model().m_bBidi)
        return m_description->Show(UILanguageManager::Localize(
            L"Description is not available because Two-Way Communication is not enabled. Please refer to "
            L"Driver Help for instructions to enable Two-Way Communication."));
    String help;
    Session().GetCDIHelpString(m_ink.GetHelpKey(m_touched), help);
    m_description->Show(help);
}
