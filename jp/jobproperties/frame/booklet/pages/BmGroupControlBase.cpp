/*
 * Keeps a list of parts, each with a test, a factory and an empty sizer that marks its place.
 * Loading, a change of a booklet key and an edit by the user all lead to ShowUIs, which makes
 * parts on first need, toggles those whose need has changed and lays out once at the end. A part
 * that comes into use outside loading is filled on its own by Load.
 */
#include "BmGroupControlBase.h"

#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/frame/booklet/controls/UnitChoice.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/framework/JPPanelHeader.h"

BmGroupControlBase::BmGroupControlBase(long session, wxWindow* parent, const KeyValue& group)
    : JPGroupControls(session, parent, group)
{
}

// ---------------------------------------------------------------------- Building

void BmGroupControlBase::AddPart(IsNeeded isNeeded, std::function<TitledArea()> make)
{
    // Empty until Make fills it, so parts keep the order of their AddPart calls whichever is made
    // first.
    auto* place = new wxBoxSizer(wxVERTICAL);
    GetSizer()->Add(place, 0, wxEXPAND);
    m_parts.push_back({isNeeded, std::move(make), place});
}

UnitChoice* BmGroupControlBase::CreateUnitUI(wxWindow* parent)
{
    return m_unit = Add(new UnitChoice(m_sessionId, parent, *this));
}

wxWindow* BmGroupControlBase::AddTitle(const String& title)
{
    return AddSubHeader(title, true);
}

bool BmGroupControlBase::Make(Part& part)
{
    // Taken out before it runs, so a part gets a single attempt. After a failure ShowUIs still
    // calls Make each time, which then returns here.
    const auto make = std::exchange(part.make, {});
    if (!make) return false;
    const auto [area, title] = make();
    if (!area) return false;
    if (area->GetChildren().empty()) {
        area->Destroy();
        return false;
    }

    // While this is set, GetLayoutSizer returns the part's place instead of the page's sizer, so
    // the heading lands there. It must be null again afterwards, or later additions would end up
    // in this part.
    m_place = part.place;
    part.title = title.empty() ? nullptr : AddTitle(title);
    // The cast gives null for a missing title or one that is not a folding header.
    SetSubGroup(area, dynamic_cast<JPPanelHeader*>(part.title));
    m_place = nullptr;
    part.area = area;
    return true;
}

void BmGroupControlBase::Load(JPUIContainer& area)
{
    area.SetUISettings();
    area.EnableUIs(m_bEnabled);
    area.UpdateUIs();
}

/// Blocks that were made late stand where they are seen.
void BmGroupControlBase::SettleTabOrder()
{
    // Chains the made windows one after another, each title before its area; parts not yet made
    // are passed over.
    wxWindow* last = nullptr;
    for (const Part& part : m_parts)
        for (wxWindow* window : {part.title, static_cast<wxWindow*>(part.area)}) {
            if (!window) continue;
            if (last) window->MoveAfterInTabOrder(last);
            last = window;
        }
}

// ---------------------------------------------------------------------- Showing

void BmGroupControlBase::ShowUIs()
{
    bool changed = false;
    bool made = false;
    for (Part& part : m_parts) {
        const bool needed = part.isNeeded(Session());
        if (needed && !part.area) made |= Make(part);
        // inUse starts as false, so a part just made for a need passes this test and is shown and
        // loaded below.
        if (!part.area || needed == part.inUse) continue;
        part.inUse = needed;
        changed = true;
        UseSubGroup(part.area, needed);
        if (part.title) part.title->Show(needed);
        // A block that the user has folded stays hidden under its visible heading.
        part.area->Show(needed && part.area->IsOpen());
        if (needed && !m_bLoading) Load(*part.area);
    }
    if (made) SettleTabOrder();
    if (m_unit) m_unit->ShowUnit();
    if (changed) DynamicLayout();
}

void BmGroupControlBase::SetUISettings()
{
    {
        // Holds back Load for the parts shown here; the flag ends with the block, before the base
        // class loads the settings.
        const ScopedFlag loading(m_bLoading);
        ShowUIs();
    }
    JPGroupControls::SetUISettings();
}

void BmGroupControlBase::UpdateUIFromControl(const String& key, wxWindow* source)
{
    JPGroupControls::UpdateUIFromControl(key, source);
    if (Model().IsBookletKey(key)) ShowUIs();
}

void BmGroupControlBase::UpdateUI(UIBase_X* changed, bool byUser)
{
    JPGroupControls::UpdateUI(changed, byUser);
    if (byUser) ShowUIs();
}

void BmGroupControlBase::EnableUIs(bool enable)
{
    // Remembered for Load, which applies it to parts that come into use later.
    m_bEnabled = enable;
    JPGroupControls::EnableUIs(enable);
}
