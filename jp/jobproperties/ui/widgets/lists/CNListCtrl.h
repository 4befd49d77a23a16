// The report list of all windows, plain or virtual (wxLC_VIRTUAL, for what can be long). It shortens column
// titles that don't fit, and offers its rows to screen readers.
#pragma once

#include "jp/jobproperties/ui/widgets/WidgetEvents.h"
#include "toolkit/accessibility/Accessible.h"

#include <vector>

#include <wx/listctrl.h>

class CNListCtrl : public wxListCtrl, public accessibility::Items
{
public:
    CNListCtrl(wxWindow* parent, int id, const wxPoint& pos = wxDefaultPosition,
               const wxSize& size = wxDefaultSize, long style = wxLC_REPORT);

    /// A column without a positive width of its own gets the default; -1 leaves the toolkit's.
    void CreateListCtrlHeaders(const wxArrayString& titles, const wxArrayInt& widths, int defaultWidth);
    bool DeleteColumn(int col) override;

    /// For a virtual list. The toolkit's own would tell nobody.
    void SetItemCount(long count);

    /// The title as it shows; empty when there is no such column.
    wxString GetColumnText(long col) const;
    /// The whole title.
    wxString GetOriginalColumnText(long col) const;
    /// Empty when there is no such cell.
    wxString GetColumnItemText(long row, long col) const;

    /// The number of columns for an x beyond the last.
    int GetColumnFromXPos(int x) const;
    /// The cell's top left corner; x is never negative.
    void GetCellPos(int row, int col, wxPoint& pt) const;

    /// Fits the titles to their columns, as each paint does; true when one changed.
    bool AdjustHeaders();

    /// The child that draws the rows and gets the mouse events.
    wxWindow* GetRowsWindow() const { return GetTargetWindow(); }

    /// Each paint sends wxEVT_COMMAND_LISTCTRL_PAINTING, so that a window beside the list can follow its
    /// rows.
    bool m_bSendPaintingEvent = false;

    int GetAccessibleRowCount() const override { return GetItemCount(); }
    int GetAccessibleColumnCount() const override;
    wxString GetAccessibleColumnTitle(int column) const override { return GetOriginalColumnText(column); }
    accessibility::Item GetAccessibleItem(int row, int column) const override;
    std::pair<int, int> GetAccessibleVisibleRows() const override;
    int GetAccessibleCurrentRow() const override;
    std::vector<int> GetAccessibleSelectedRows() const override;
    bool PressAccessibleItem(int row, int column) override;
    wxRect GetAccessibleTitleRect(int column) const override;
    void PressAccessibleTitle(int column) override;

protected:
    /// Runs before the rows are painted. To draw over them, use platform::PaintAfterNative on GetRowsWindow.
    virtual void OnPaint(wxPaintEvent& event);

    long DoInsertColumn(long col, const wxListItem& info) override;
    bool TryBefore(wxEvent& event) override;

private:
    struct Title {
        wxString whole;
        wxString shown;
    };

    void SetColumnText(long col, const wxString& text);
    void RestoreTitles();

    std::vector<Title> m_titles;
};
