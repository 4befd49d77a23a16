/*
 * Passes news about one setting, named by its keyword, to the control areas of the window's group
 * pages, and answers questions about a setting's control. The notifications go through
 * ForEachArea, so a caller need not know which page holds the control. The lookups are left to the
 * group list, apart from the keys of a whole group, which come from that group's own area.
 */
#include "JPFrame.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"

void JPFrame::UpdateUIFromControl(const String& keyword, wxWindow* source, int skippedPanel)
{
    const std::vector<JPGroupPanel*>& panels = m_groups.GetPanels();
    // The index is not checked against the number of panels, so it has to be a valid one. A
    // negative index skips nobody, since no area has a null address; with 2, the area of the third
    // panel is left out.
    const JPGroupControlBase* skipped = skippedPanel < 0 ? nullptr : panels[skippedPanel]->GetControlUI();
    m_groups.ForEachArea([&](JPGroupControlBase& area) {
        if (&area != skipped) area.UpdateUIFromControl(keyword, source);
    });
    // The editor is told separately from the areas, so skippedPanel does not hold it back.
    if (m_pMixedMedia && Session().IsMixedMediaKey(keyword)) m_pMixedMedia->ShowInViews();
}

void JPFrame::EnableControlUI(const String& keyword)
{
    m_groups.ForEachArea([&](JPGroupControlBase& area) { area.EnableControlUI(keyword); });
}

void JPFrame::EnableUIs(const String& keyword, bool enable)
{
    m_groups.ForEachArea([&](JPGroupControlBase& area) { area.EnableUI(keyword, enable); });
}

void JPFrame::UpdateControlShowHide(const String& keyword, bool shown)
{
    m_groups.ForEachArea([&](JPGroupControlBase& area) { area.UpdateControlShowHide(keyword, shown); });
}

void JPFrame::UpdateControlLocked(const String& keyword, bool locked)
{
    m_groups.ForEachArea([&](JPGroupControlBase& area) { area.UpdateControlLocked(keyword, locked); });
}

void JPFrame::UpdateUIOptions(const String& keyword, const Strings& names)
{
    m_groups.ForEachArea([&](JPGroupControlBase& area) { area.UpdateUIOptions(keyword, names); });
}

void JPFrame::ResetUIOptions(const String& keyword)
{
    m_groups.ForEachArea([&](JPGroupControlBase& area) { area.ResetUIOptions(keyword); });
}

JPUIBase* JPFrame::GetUIBaseFromKeyword(const String& keyword)
{
    return m_groups.GetUIBaseFromKeyword(keyword);
}

bool JPFrame::GetUIGroupControlKeys(const String& group, Strings& keywords)
{
    const int index = m_groups.GetGroupIndex(group);
    // An unknown group has a negative index and leaves `keywords` as it was, as does a page
    // without an area.
    JPGroupControlBase* area = index < 0 ? nullptr : m_groups.GetPanels()[index]->GetControlUI();
    if (area) area->GetUIControlKeys(keywords);
    return !m_groups.GetPanels().empty();
}

int JPFrame::GetControlUIName(const String& keyword, String& name)
{
    return m_groups.GetControlUIName(keyword, name);
}

int JPFrame::OptionKeyToDisplayStringUIFormat(const String& keyword, const String& value, String& text,
                                              int job)
{
    return m_groups.OptionKeyToDisplayStringUIFormat(keyword, value, text, job);
}
