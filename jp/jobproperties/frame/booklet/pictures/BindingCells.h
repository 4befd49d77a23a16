// The three edges at which a booklet may be bound, each a cell with the booklet's picture and its caption.
// It shows what Show was told last: the page calls that again when the model has taken the user's choice.
//
//     m_cells = new BindingCells(page, [this](BindingEdge edge) { SetBinding(edge); });
//     m_cells->Show({BookletKind::Saddle, true, BindingEdge::Left, offered.GetEdges(BookletKind::Saddle)});
#pragma once

#include "DrawnParts.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"

#include <functional>
#include <optional>

class BindingCells : public DrawnParts
{
public:
    struct Look {
        BookletKind kind = BookletKind::Saddle;
        /// Counts for a saddle booklet.
        bool cover = false;
        /// None while several jobs differ.
        std::optional<BindingEdge> selected;
        /// Where this kind can be bound.
        std::vector<BindingEdge> offered;
    };

    /// `choose` is called when the user picks another edge that is offered.
    BindingCells(wxWindow* parent, std::function<void(BindingEdge)> choose);

    using wxWindow::Show;
    void Show(const Look& look);

    int GetAccessibleRowCount() const override { return 3; }
    accessibility::Item GetAccessibleItem(int cell, int column) const override;

protected:
    void Draw(wxDC& dc) override;
    void Press(int cell) override;
    bool PressesWithArrows() const override { return true; }
    wxSize DoGetBestSize() const override;

private:
    void DrawCell(wxDC& dc, int cell) const;

    const std::function<void(BindingEdge)> m_choose;
    Look m_look;
};
