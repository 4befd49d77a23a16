/*
 * Keeps the pages of the groups in one list, whose positions serve as page indexes throughout.
 * BuildGroupPanels has to come first; the controls of a page are made later, when it is selected
 * or by one of the two build methods. A page counts as built once it has a control area, and
 * lookups and updates pass over the others. While an area is in front, it takes the place of the
 * pages in ForEachArea and in the search for a control.
 */
#include "JPGroupContainer.h"

#include "PanelFactory.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/summary/SettingTexts.h"

#include <algorithm>

namespace
{
template <typename Test>
int FindIndex(const std::vector<JPGroupPanel*>& panels, Test test)
{
    const auto found = std::find_if(panels.begin(), panels.end(), test);
    return found == panels.end() ? -1 : static_cast<int>(found - panels.begin());
}
}  // namespace

JPUISession& JPGroupContainer::Session() const
{
    return *GetControlData(m_sessionId);
}

// ---------------------------------------------------------------------- Pages

bool JPGroupContainer::HasPanel(const String& group) const
{
    // Common gets no page. The colorant page needs special toner, the printer status is left out
    // under customization, and any other group has a page.
    if (group.CompareNoCase(Key::Common) == 0) return false;
    if (group.CompareNoCase(Key::FPColorant) == 0) return Session().IsSpecialTonerSupported();
    return group.CompareNoCase(Key::FPPrinterStatus) != 0 || !Session().GetUiType().customization;
}

void JPGroupContainer::BuildGroupPanels(wxWindow* parent)
{
    KeyValues groups;
    Session().GetModel().GetGroups(groups, true);
    // Groups without a page leave no gap, so a page index can be lower than the position of its
    // group in the model's list.
    for (const KeyValue& group : groups)
        if (HasPanel(group.key)) m_vGroupPanels.push_back(CreateGroupPanel(m_sessionId, parent, group));
}

void JPGroupContainer::BuildAllGroupPanelControls()
{
    for (JPGroupPanel* panel : m_vGroupPanels)
        if (!panel->IsDetailsPanel()) panel->Build();
}

bool JPGroupContainer::BuildNextGroupPanelControls()
{
    // Builds one page per call, so a caller can spread the work. It relies on Build() giving the
    // page its control area; otherwise the same page would be found again each time.
    const int next = FindIndex(m_vGroupPanels, [](const JPGroupPanel* panel) {
        return !panel->IsDetailsPanel() && !panel->GetControlUI();
    });
    if (next < 0) return false;
    m_vGroupPanels[next]->Build();
    return true;
}

int JPGroupContainer::GetGroupIndex(const String& group) const
{
    return FindIndex(m_vGroupPanels, [&](const JPGroupPanel* panel) { return panel->HasGroupKey(group); });
}

int JPGroupContainer::GetGroupIndex(wxWindow* window) const
{
    return FindIndex(m_vGroupPanels, [&](const JPGroupPanel* panel) { return panel->IsDescendant(window); });
}

JPGroupPanel* JPGroupContainer::GetPanelOfKeyword(const String& key) const
{
    KeyValue group;
    Session().GetModel().GetControlGroup(key, group);
    const int index = GetGroupIndex(group.key);
    return index < 0 ? nullptr : m_vGroupPanels[index];
}

JPGroupPanel* JPGroupContainer::GetCurrentPanel() const
{
    return m_nSelectedIndex < 0 ? nullptr : m_vGroupPanels[m_nSelectedIndex];
}

int JPGroupContainer::GetOpeningIndex(int wanted) const
{
    // The cast covers negative numbers too: -1 becomes a huge value and fails the comparison. With
    // four pages, 4 fails as well. If no page has content, the search gives -1 and the result is
    // 0.
    if (static_cast<size_t>(wanted) < m_vGroupPanels.size() && m_vGroupPanels[wanted]->HasContent())
        return wanted;
    return std::max(0, FindIndex(m_vGroupPanels, std::mem_fn(&JPGroupPanel::HasContent)));
}

// `index` must be the position of an existing page; it is not checked, and -1 is not a way to
// deselect. Choosing the present page again returns at once, without an update.
void JPGroupContainer::SetSelectedPanelIndex(int index)
{
    if (index == m_nSelectedIndex) return;
    if (JPGroupPanel* former = GetCurrentPanel()) {
        former->Hide();
        former->Selected(false);
    }
    JPGroupPanel& panel = *m_vGroupPanels[index];
    // A page that was built earlier may have missed changes, so its controls are enabled and
    // brought up to date before it is shown; a new one is built instead.
    if (JPGroupControlBase* area = panel.GetControlUI()) {
        area->EnableUIs(true);
        area->UpdateUIs();
        panel.UpdateHeaderPanelUIs();
    } else {
        panel.Build();
    }
    m_nSelectedIndex = index;
    panel.Show();
    panel.Selected(true);
}

// ---------------------------------------------------------------------- The control of a keyword

JPUIBase* JPGroupContainer::GetUIBaseFromKeyword(const String& key) const
{
    // The page of the keyword's own group goes first, so that it wins over another page with the
    // same keyword. With an area in front `own` stays null, and ForEachArea visits that area
    // alone.
    const JPGroupPanel* own = m_pAreaInFront ? nullptr : GetPanelOfKeyword(key);
    JPUIBase* control = own && own->GetControlUI() ? own->GetControlUI()->GetUIBaseFromKeyword(key) : nullptr;
    ForEachArea([&](JPGroupControlBase& area) {
        // ForEachArea cannot be stopped early; this test keeps the first control found.
        if (!control) control = area.GetUIBaseFromKeyword(key);
    });
    return control;
}

int JPGroupContainer::GetControlUIName(const String& key, String& name) const
{
    const JPUIBase* control = GetUIBaseFromKeyword(key);
    name = control ? control->GetUIName(key) : String();
    // Without a control, or with one that gives no name, the session's text is used, and its
    // status becomes the result.
    return name.empty() ? Session().KeyToDisplayString(key, name) : kOk;
}

int JPGroupContainer::OptionKeyToDisplayStringUIFormat(const String& key, const String& value, String& text,
                                                       int job) const
{
    // An empty text that was found gives kOk; kFailed means that there is none, and `text` is
    // emptied then.
    const std::optional<String> found = SettingTexts(Session()).FindText(key, value, job);
    text = found.value_or(String());
    return found ? kOk : kFailed;
}
