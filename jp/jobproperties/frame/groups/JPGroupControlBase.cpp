/*
 * Builds the controls of one group from the keywords the model lists for it and nests a child area
 * for each folding sub-group. Building goes from the group's own keywords to its sub-groups, and a
 * child area takes part once it is in m_vSubGroups. From then on settings, states, checks and
 * searches go down that list. Whether the own controls or the sub-groups come first differs by
 * method, and it matters where the first answer ends the search. Extra window width goes the same
 * way, from the scrolling area down through Widen.
 */
#include "JPGroupControlBase.h"

#include "ControlFactory.h"
#include "jp/core/Lists.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/panel/JPUIMixedMedia.h"
#include "jp/jobproperties/ui/framework/JPPanelHeader.h"
#include "jp/jobproperties/ui/widgets/choice/CNTextArrow.h"

#include <algorithm>

namespace
{
/// Then every text is whole.
constexpr int kMostWidening = 180;
}  // namespace

JPGroupControlBase::JPGroupControlBase(long session, wxWindow* parent, const KeyValue& group)
    : JPUIContainer(session, parent, group.value, wxDefaultPosition, wxDefaultSize, wxTAB_TRAVERSAL),
      m_kvGroup(group)
{
    SetSizer(new wxBoxSizer(wxVERTICAL));
    if (!HasScrollBars()) return;
    SetScrollRate(kScrollStep, kScrollStep);
    // Only a scrolling area listens; the areas inside it are told through Widen. Half of what the
    // window has beyond the page width goes to each column: 100 pixels more give 50, 500 would
    // give 250 and are cut to 180, and a narrower window gives 0. The event is skipped so that the
    // usual size handling still runs.
    Bind(wxEVT_SIZE, [this](wxSizeEvent& event) {
        event.Skip();
        Widen(std::clamp((event.GetSize().x - GetPageWidth()) / 2, 0, kMostWidening));
    });
}

// ---------------------------------------------------------------------- Building

void JPGroupControlBase::AddGroupControls()
{
    Strings keys;
    Model().GetGroupControls(m_kvGroup.key, keys, true);
    AddControls(keys);
    KeyValues subGroups;
    Model().GetSubGroups(m_kvGroup.key, subGroups);
    AddSubGroups(subGroups);
}

Strings JPGroupControlBase::WithoutHidden(Strings keys) const
{
    const auto isHidden = [this](const String& key) { return Model().IsControlHidden(key); };
    EraseIf(keys, isHidden);
    return keys;
}

void JPGroupControlBase::AddControls(const Strings& keys)
{
    // The count is taken before anything is added, so LayoutUIs places just the new controls and
    // leaves alone those that already have a place.
    const int first = static_cast<int>(GetUIs().size());
    for (const String& key : WithoutHidden(keys))
        AddUI(key);
    LayoutUIs(first);
}

JPUIBase* JPGroupControlBase::AddUI(const String& key, int flags)
{
    return Add(GetControlUI(this, key, flags));
}

JPUIBase* JPGroupControlBase::GetControlUI(wxWindow* parent, const String& key, int flags)
{
    return CreateUIBase(parent, key, Session().GetControlUIType(key), flags);
}

JPUIBase* JPGroupControlBase::CreateUIBase(wxWindow* parent, const String& key, ControlType type, int flags)
{
    return CreateGenericControl({*this, parent, key, type, flags});
}

void JPGroupControlBase::LayoutUIs(int first)
{
    for (size_t i = first; i < GetUIs().size(); ++i) {
        GetLayoutSizer()->Add(GetUIs()[i], 0, wxLEFT | wxRIGHT, Spacing::Margin);
        GetLayoutSizer()->AddSpacer(Spacing::Controls);
    }
}

std::array<wxBoxSizer*, 2> JPGroupControlBase::CreateSizers()
{
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    const std::array<wxBoxSizer*, 2> columns = {new wxBoxSizer(wxVERTICAL), new wxBoxSizer(wxVERTICAL)};
    // The right column begins where the left one ends. The minimum width of the left one therefore
    // keeps the right columns of successive rows in line.
    SetLeftColumn(columns[0]);
    for (wxBoxSizer* column : columns)
        row->Add(column);
    GetLayoutSizer()->Add(row, 0, wxLEFT, Spacing::Margin);
    return columns;
}

void JPGroupControlBase::SetLeftColumn(wxSizer* column, int width)
{
    // The width is stored without the widening, so that Widen can work out the minimum afresh. The
    // key is a plain pointer, so the sizer has to live as long as the area.
    m_leftColumns[column] = width;
    column->SetMinSize(width + m_widening, 0);
}

// The argument is the whole widening, not an addition to the last one. A column is set from its
// stored width, but a drop-down has none and is moved by the difference: from 50 to 80, a column
// becomes its width plus 80 and a drop-down grows by 30.
void JPGroupControlBase::Widen(int pixels)
{
    const int more = pixels - std::exchange(m_widening, pixels);
    if (more == 0) return;
    for (const auto& [column, width] : m_leftColumns)
        column->SetMinSize(width + pixels, 0);
    for (const JPUIBase* control : GetControls()) {
        auto* choice = dynamic_cast<CNTextArrow*>(control->GetUIHandle());
        // Narrower ones hold short texts.
        if (!choice || choice->GetMinWidth() < Spacing::WidestChoice) continue;
        // The difference is negative when the window shrinks. A widened drop-down still passes the
        // width test above, so it gives back what it got.
        choice->SetMinSize(choice->GetMinSize() + wxSize(more, 0));
        choice->InvalidateBestSize();
    }
    // Each area takes the difference from its own m_widening, so the full value is handed down.
    for (JPUIContainer* area : m_vSubGroups)
        if (auto* group = dynamic_cast<JPGroupControlBase*>(area)) group->Widen(pixels);
}

void JPGroupControlBase::AddSubGroups(const KeyValues& subGroups)
{
    for (const KeyValue& subGroup : subGroups)
        CreateSubGroupUI(m_kvGroup.key, subGroup);
    // No header follows the last sub-group, so boxes that still wait are placed here.
    AddBoxGroupsToUI();
}

bool JPGroupControlBase::CreateSubGroupUI(const String& group, const KeyValue& subGroup)
{
    Strings keys;
    Model().GetSubGroupControls(group, subGroup.key, keys);
    // Tested before the header is made; otherwise a sub-group whose keywords are all hidden would
    // leave a header with nothing under it.
    if (WithoutHidden(keys).empty()) return false;

    JPPanelHeader* header = AddSubGroupHeader(subGroup);
    JPGroupControlBase* area = GetSubGroupControls(subGroup);
    area->AddControls(keys);
    SetSubGroup(area, header);
    return true;
}

JPGroupControlBase* JPGroupControlBase::GetSubGroupControls(const KeyValue& subGroup)
{
    return new JPGroupControlBase(m_sessionId, this, subGroup);
}

JPPanelHeader* JPGroupControlBase::AddSubGroupHeader(const KeyValue& subGroup, const wxBitmap& picture)
{
    // Waiting boxes come from sub-groups before this one, so they go into the layout ahead of its
    // header.
    AddBoxGroupsToUI();
    return AddSubHeader(UILanguageManager::Localize1(subGroup.value), true, picture);
}

void JPGroupControlBase::SetSubGroup(JPUIContainer* area, JPPanelHeader* header)
{
    UseSubGroup(area, true);
    GetLayoutSizer()->Add(area, 0, wxEXPAND | wxTOP | wxBOTTOM, Spacing::Related);
    // The header has to be set before ShowSubGroup, which turns the arrow in it. An area without a
    // header cannot be folded by the user and stays as it is.
    area->SetSubHeader(header);
    if (header) ShowSubGroup(*area, Session().GetUIConfig().GetSubHeaderStatus(area->GetGroup().key));
}

// Listing an area twice, or removing one that is not listed, changes nothing. An area that comes
// back goes to the end of the list, so its keywords also move to the end in GetUIControlKeys.
void JPGroupControlBase::UseSubGroup(JPUIContainer* area, bool use)
{
    const auto place = std::find(m_vSubGroups.begin(), m_vSubGroups.end(), area);
    if (!use && place != m_vSubGroups.end()) m_vSubGroups.erase(place);
    // After an erase the iterator is no longer valid; testing the flag first keeps it from being
    // used again.
    if (!use || place != m_vSubGroups.end()) return;
    m_vSubGroups.push_back(area);
    // The window may have become wider meanwhile.
    if (auto* group = dynamic_cast<JPGroupControlBase*>(area)) group->Widen(m_widening);
}

// ---------------------------------------------------------------------- Folding

void JPGroupControlBase::ShowSubGroup(JPUIContainer& area, bool open)
{
    // ToggleUI is given no target state, so calling it on an area that is already right would turn
    // it the wrong way.
    if (area.IsOpen() == open) return;
    area.ToggleUI();
    area.Show(open);
    area.GetSubHeader()->SetArrowButton(open);
}

// A click on a sub-group's header folds or unfolds that sub-group. With Ctrl, the other sub-groups
// that have a header take the same new state: if the clicked one was closed, all of them end up
// open, and those already open stay so. The state is stored under the group key, where SetSubGroup
// looks it up when the area is built again.
void JPGroupControlBase::OnLButtonUp(wxMouseEvent& event)
{
    const auto clicked = std::find_if(m_vSubGroups.begin(), m_vSubGroups.end(), [&](JPUIContainer* area) {
        // An area may have no header, and it must not match an event that carries no object.
        return area->GetSubHeader() && area->GetSubHeader() == event.GetEventObject();
    });
    if (clicked == m_vSubGroups.end()) {
        event.Skip();
        return;
    }

    const bool open = !(*clicked)->IsOpen();
    for (JPUIContainer* area : m_vSubGroups) {
        if (area != *clicked && !(event.ControlDown() && area->GetSubHeader())) continue;
        ShowSubGroup(*area, open);
        Session().GetUIConfig().UpdateSubHeaderStatus(area->GetGroup().key, open);
    }
    DynamicLayout();
    if (open) (*clicked)->SetUIVisible(GetControlContainer());
    UpdateUIs();
}

// ---------------------------------------------------------------------- Own controls and sub-groups

void JPGroupControlBase::SetUIInit(bool filling)
{
    JPUIContainer::SetUIInit(filling);
    for (JPUIContainer* area : m_vSubGroups)
        area->SetUIInit(filling);
}

void JPGroupControlBase::SetUISettings()
{
    JPUIContainer::SetUISettings();
    for (JPUIContainer* area : m_vSubGroups)
        area->SetUISettings();
}

void JPGroupControlBase::ShowSettings()
{
    // This lasts to the end of the method, whereas the filling state ends as soon as the values
    // are in, before the controls are enabled and updated.
    const Showing showing(Model());
    SetUIInit(true);
    UpdateUISettings();
    SetUIInit(false);
    EnableUIs(true);
    UpdateUIs();
}

void JPGroupControlBase::UpdateUIs()
{
    JPUIContainer::UpdateUIs();
    for (JPUIContainer* area : m_vSubGroups)
        area->UpdateUIs();
}

void JPGroupControlBase::EnableUIs(bool enable)
{
    JPUIContainer::EnableUIs(enable);
    for (JPUIContainer* area : m_vSubGroups)
        area->EnableUIs(enable);
}

// The search ends at the first area that answers true, so the own controls are asked only when no
// sub-group did.
bool JPGroupControlBase::EnableControlUI(const String& key)
{
    // A sub-group comes first: it may know a reason of its own to hold the control disabled.
    const auto enables = [&](JPUIContainer* area) { return area->EnableControlUI(key); };
    return std::any_of(m_vSubGroups.begin(), m_vSubGroups.end(), enables) ||
           JPUIContainer::EnableControlUI(key);
}

void JPGroupControlBase::UpdateUIFromControl(const String& key, wxWindow* source)
{
    JPUIContainer::UpdateUIFromControl(key, source);
    for (JPUIContainer* area : m_vSubGroups)
        area->UpdateUIFromControl(key, source);
}

// This only passes the call on and does nothing for the own controls; UpdateControlLocked and
// ApplyDefaults work the same way.
void JPGroupControlBase::UpdateControlShowHide(const String& key, bool shown)
{
    for (JPUIContainer* area : m_vSubGroups)
        area->UpdateControlShowHide(key, shown);
}

void JPGroupControlBase::UpdateControlLocked(const String& key, bool locked)
{
    for (JPUIContainer* area : m_vSubGroups)
        area->UpdateControlLocked(key, locked);
}

void JPGroupControlBase::ResetUIOptions(const String& key)
{
    JPUIContainer::ResetUIOptions(key);
    for (JPUIContainer* area : m_vSubGroups)
        area->ResetUIOptions(key);
}

void JPGroupControlBase::ResetUIUnit()
{
    JPUIContainer::ResetUIUnit();
    for (JPUIContainer* area : m_vSubGroups)
        area->ResetUIUnit();
}

void JPGroupControlBase::ApplyDefaults()
{
    for (JPUIContainer* area : m_vSubGroups)
        area->ApplyDefaults();
}

// Ends at the first sub-group that fails, and then neither the later ones nor the own controls are
// checked. Without sub-groups the own controls alone decide.
bool JPGroupControlBase::ValidateSettings()
{
    return std::all_of(m_vSubGroups.begin(), m_vSubGroups.end(),
                       std::mem_fn(&JPUIContainer::ValidateSettings)) &&
           JPUIContainer::ValidateSettings();
}

bool JPGroupControlBase::ValidatePlanSettings()
{
    return std::all_of(m_vSubGroups.begin(), m_vSubGroups.end(),
                       std::mem_fn(&JPUIContainer::ValidatePlanSettings)) &&
           JPUIContainer::ValidatePlanSettings();
}

bool JPGroupControlBase::HasUI(const wxWindow* window) const
{
    const auto has = [&](const JPUIContainer* area) { return area->HasUI(window); };
    return JPUIContainer::HasUI(window) || std::any_of(m_vSubGroups.begin(), m_vSubGroups.end(), has);
}

// Looks at the direct sub-groups, not at areas nested inside them.
JPUIMixedMedia* JPGroupControlBase::GetMixedMediaUI()
{
    for (JPUIContainer* area : m_vSubGroups)
        if (auto* panel = dynamic_cast<JPUIMixedMedia*>(area)) return panel;
    return nullptr;
}

JPUIBase* JPGroupControlBase::GetUIBaseFromKeyword(const String& key)
{
    if (JPUIBase* own = JPUIContainer::GetUIBaseFromKeyword(key)) return own;
    for (JPUIContainer* area : m_vSubGroups)
        if (JPUIBase* control = area->GetUIBaseFromKeyword(key)) return control;
    return nullptr;
}

// Own keywords come first, then those of the sub-groups in list order. With markers, a sub-group
// titled Fold that holds A and B adds " Fold", A, B. The sub-groups themselves are asked without
// markers, so deeper levels show none.
void JPGroupControlBase::GetUIControlKeys(Strings& keys, bool withSubGroupMarkers)
{
    JPUIContainer::GetUIControlKeys(keys, false);
    for (JPUIContainer* area : m_vSubGroups) {
        if (withSubGroupMarkers && !area->GetGroupName().empty()) keys.push_back(L" " + area->GetGroupName());
        if (withSubGroupMarkers && area->GetGroup().key == Key::FPMixedMedia)
            keys.emplace_back(Key::FPMixedMedia);
        area->GetUIControlKeys(keys, false);
    }
}
