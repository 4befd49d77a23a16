// A drawn list of groups that expand to rows; HeaderGroups is its content. It draws its arrows itself, and
// follows each change of the content without being told.
//
// The user's acts send wxEVT_LISTBOX (the selection changed) and wxEVT_BUTTON (a group was expanded or
// collapsed; the id is the group's index). Setters send nothing.
#pragma once

#include "HeaderGroups.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/bitmap.h>
#include <wx/scrolwin.h>

class CNVerticalHeaderCtrl : public wxScrolledCanvas, public HeaderGroups, public accessibility::Items
{
public:
    enum Style {
        kBorder = 0x1,
        /// Rows can be selected. Without it, clicks beside the arrows go to the parent.
        kSelectable = 0x2,
        kLines = 0x4,
        /// A row whose flag is set shows m_markBitmap.
        kMarks = 0x10,
        /// Long labels scroll instead of being shortened.
        kScrollHorizontally = 0x20,
        /// Without it, the owner scrolls it with SetScrollYPos.
        kScrollVertically = 0x40,
    };

    CNVerticalHeaderCtrl(wxWindow* parent, int id, const wxPoint& pos, const wxSize& size, int style);

    /// Collapsing also deselects the group's rows.
    void ExpandCollapseGroup(int group) override;

    // Selection. A header is never selected, but can be the current row.
    void SetSelection(int row, bool select);
    /// Selects this row alone, as a click would.
    void SelectItem(int row);
    void DeSelectAll();
    /// Appends the positions of the selected rows, and returns their number.
    int GetSelections(wxArrayInt& positions) const;
    int GetSelectedItemCount() const;
    /// The group whose header is the current row, or -1.
    int GetHeaderFocus() const;

    // Geometry.
    /// Also sets the height of the rows.
    void SetSubHeaderFont(const wxFont& font);
    int GetTotalWidth() const;
    int GetTotalHeight() const { return GetCount() * m_nRowHeight; }
    int GetCountPerPage() const;
    /// In client coordinates.
    wxRect GetRowRect(int row) const;
    /// The row at this y, or -1.
    int GetSelIndex(int y) const;
    void EnsureVisible(int row);
    /// In rows.
    void SetScrollYPos(int position);

    /// For a collapsed group its labels; for a label that is shortened, the whole.
    wxString GetRowToolTip(int row) const;

    // The owner may set these, and then refreshes.
    wxFont m_headerFont;
    /// Nothing is drawn above the limit; the first row starts at the offset.
    int m_nTopLimit = 0;
    int m_nTopOffset = 0;
    int m_nRowHeight = 1;
    wxColour m_lineColor{255, 255, 255};
    wxColour m_headerColor{255, 255, 255};
    wxColour m_textColor{140, 140, 140};
    wxBitmap m_markBitmap;

    int GetAccessibleRowCount() const override { return GetCount(); }
    wxString GetAccessibleColumnTitle(int column) const override;
    accessibility::Item GetAccessibleItem(int row, int column) const override;
    int GetAccessibleCurrentRow() const override { return m_current; }
    std::vector<int> GetAccessibleSelectedRows() const override;
    bool PressAccessibleItem(int row, int column) override;

    bool AcceptsFocus() const override { return HasStyle(kSelectable); }

private:
    static constexpr int kArrowWidth = 16;

    bool HasStyle(Style style) const { return m_nStyle & style; }
    void OnRowsChanged() override;
    void OnInternalIdle() override;

    // Input.
    void OnLeftDown(wxMouseEvent& event);
    void OnKeyDown(wxKeyEvent& event);
    int GetKeyTarget(int keyCode) const;
    void FoldByKey(bool fold);
    void SelectRange(int row, bool add);
    void SetCurrent(int row);
    void ShowSelection();
    void SelChanged();
    void ToggleByUser(int group);

    // Drawing.
    void UpdateScrollBars();
    wxPoint GetOrigin() const;
    void OnPaint(wxPaintEvent&);
    void DrawHeader(wxDC& dc, const CNHeader& group, const wxRect& rect) const;
    void DrawSubHeader(wxDC& dc, const CNHeader& group, int subRow, const wxRect& rect) const;
    void OnMouseMove(wxMouseEvent& event);

    int m_nStyle;
    int m_nScrollY = 0;
    /// The row on which the keys act, and the other end of a range.
    int m_current = -1;
    int m_nAnchor = -1;
    int m_nTipRow = -1;
    bool m_bScrollBarsStale = false;
};
