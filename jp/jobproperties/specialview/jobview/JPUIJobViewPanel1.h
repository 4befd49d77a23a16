// The left panel of the job view: the page of one job, or the names of several. A double click on a name
// makes that job the one being edited.
#pragma once

#include "JPUIJobViewBase.h"

class JPUIJobViewPanel1 : public JPUIJobViewBase
{
public:
    JPUIJobViewPanel1(long session, wxWindow* parent, JPJobMediaView& view);

    /// Those of the selected jobs, in their order.
    void SetSettings(const Strings& names);
    /// The names do not scroll up and down by themselves, but with this panel.
    void Follow(JPUIJobViewBase& values);

    wxString GetTooltip(const wxPoint& point) const override;
    int GetAccessibleRowCount() const override;
    accessibility::Item GetAccessibleItem(int row, int column) const override;
    bool PressAccessibleItem(int row, int column) override;

private:
    wxSize GetContentSize() const override;
    void DrawPanel(wxDC& dc) override;

    wxRect GetPageRect() const;
    wxString GetPageTip() const;
    int GetVerticalOffset() const;
    wxRect GetNameRect(int row) const;
    /// -1 beside the names.
    int GetRowAt(const wxPoint& point) const;

    Strings m_names;
    const JPUIJobViewBase* m_pValues = nullptr;
};
