// The pages of all groups, of which one is shown. Updates go to those that are built.
#pragma once

#include "JPGroupPanel.h"

class JPGroupContainer
{
public:
    explicit JPGroupContainer(long session) : m_sessionId(session) {}

    /// An unbuilt page for each group that the session shows. They belong to the parent.
    void BuildGroupPanels(wxWindow* parent);
    const std::vector<JPGroupPanel*>& GetPanels() const { return m_vGroupPanels; }
    void BuildAllGroupPanelControls();
    /// False when all of them are built.
    bool BuildNextGroupPanelControls();

    /// -1 for none.
    int GetGroupIndex(const String& group) const;
    int GetGroupIndex(wxWindow* window) const;
    /// The page of the group that the model has the keyword in; null for none.
    JPGroupPanel* GetPanelOfKeyword(const String& key) const;

    /// The page to open with: the wanted one if it is there and has content, else the first that has.
    int GetOpeningIndex(int wanted) const;
    /// Builds that page if need be, and shows it in place of the present one.
    void SetSelectedPanelIndex(int index);
    int GetSelectedPanelIndex() const { return m_nSelectedIndex; }
    /// Null before the first one is shown.
    JPGroupPanel* GetCurrentPanel() const;

    /// A dialog that edits the jobs puts a page of its own before those of the window: it alone is told of
    /// changes until null comes.
    void SetAreaInFront(JPGroupControlBase* area) { m_pAreaInFront = area; }
    JPGroupControlBase* GetAreaInFront() const { return m_pAreaInFront; }

    /// Calls `visit(area)` for the control area of each built page.
    template <typename Visit>
    void ForEachArea(Visit visit) const
    {
        if (m_pAreaInFront) {
            visit(*m_pAreaInFront);
            return;
        }
        for (const JPGroupPanel* panel : m_vGroupPanels)
            if (JPGroupControlBase* area = panel->GetControlUI()) visit(*area);
    }
    /// The first built area of that class, or null.
    template <typename Area>
    Area* FindArea() const
    {
        for (const JPGroupPanel* panel : m_vGroupPanels)
            if (auto* area = dynamic_cast<Area*>(panel->GetControlUI())) return area;
        return nullptr;
    }

    /// The control in the keyword's own group, else one that another page shows; null while none is built.
    JPUIBase* GetUIBaseFromKeyword(const String& key) const;
    int GetControlUIName(const String& key, String& name) const;
    /// The text of a job's value as the window shows it; -1 stands for the current settings.
    int OptionKeyToDisplayStringUIFormat(const String& key, const String& value, String& text, int job) const;

private:
    JPUISession& Session() const;
    bool HasPanel(const String& group) const;

    const long m_sessionId;
    std::vector<JPGroupPanel*> m_vGroupPanels;
    int m_nSelectedIndex = -1;
    JPGroupControlBase* m_pAreaInFront = nullptr;
};
