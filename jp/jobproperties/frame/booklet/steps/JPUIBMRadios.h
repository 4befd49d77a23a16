// The steps of the wizard, below each other, with a mark for those that are done, the present one and those
// to come. It only shows how far the user is.
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBase.h"
#include "toolkit/accessibility/Accessible.h"

class JPUIBMRadios : public JPUIBase, public accessibility::Items
{
public:
    JPUIBMRadios(long session, wxWindow* parent, Strings titles);

    ControlKind GetUIType() const override { return ControlKind::BookletRadios; }
    using JPUIBase::GetUISelection;
    using JPUIBase::SetUISelection;
    void SetUISelection(long step) override;
    /// -1 before the first one is set.
    long GetUISelection() override { return m_step; }

    int GetAccessibleRowCount() const override { return static_cast<int>(m_titles.size()); }
    accessibility::Item GetAccessibleItem(int row, int column) const override;
    int GetAccessibleCurrentRow() const override { return m_step; }

protected:
    wxSize DoGetBestClientSize() const override;

private:
    void OnPaint(wxPaintEvent&);
    wxRect GetRowRect(int row) const;

    const Strings m_titles;
    int m_step = -1;
};
