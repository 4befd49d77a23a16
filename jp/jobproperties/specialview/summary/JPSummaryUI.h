// The table of settings: their names at the left, in groups that fold, and one column for each job. Names and
// column titles stay in place while the rest scrolls. It holds no values: a derived class is asked for the
// cells that are on the screen, so after a change UpdateCells is all that is needed.
//
// Which groups are open and how wide the names are goes into the session's UI configuration.
//
// Keys: the arrows, Home, End and the paging keys move; Left and Right fold a group; Return, Space and F2
// fold a group or edit a cell.
#pragma once

#include "jp/core/String.h"
#include "toolkit/accessibility/Accessible.h"

#include <optional>

#include <wx/scrolwin.h>

class JPSummaryUI : public wxScrolledCanvas, public accessibility::Items
{
public:
    /// At the end of a cell: how it is edited.
    enum class Mark { None, List, Dialog, Field };

    struct Group {
        /// (key, title).
        KeyValue group;
        /// (keyword, name).
        KeyValues settings;
        bool open = true;
    };
    struct Cell {
        String text;
        bool locked = false;
        /// None: it cannot be edited.
        Mark mark = Mark::None;
    };

    JPSummaryUI(long session, wxWindow* parent);

    /// Without any title there is no row for them.
    void SetContents(std::vector<Group> groups, Strings columnTitles);
    const std::vector<Group>& GetGroups() const { return m_groups; }
    /// The values may have changed.
    void UpdateCells();

    // Column 0 is that of the names.
    int GetAccessibleRowCount() const override { return static_cast<int>(m_rows.size()); }
    int GetAccessibleColumnCount() const override { return GetColumnCount() + 1; }
    wxString GetAccessibleColumnTitle(int column) const override;
    accessibility::Item GetAccessibleItem(int row, int column) const override;
    int GetAccessibleCurrentRow() const override { return m_rows.empty() ? -1 : m_current.row; }
    int GetAccessibleCurrentColumn() const override;
    wxRect GetAccessibleTitleRect(int column) const override;
    bool PressAccessibleItem(int row, int column) override;

protected:
    virtual Cell GetCell(int group, int setting, int column) const = 0;
    /// The title of the column says that the job will be processed again.
    virtual bool NeedsRerip(int /*column*/) const { return false; }
    /// For a cell with a mark; the rectangle is on the screen.
    virtual void Edit(const String& /*key*/, int /*column*/, const wxRect& /*cell*/) {}

    wxSize DoGetBestClientSize() const override;
    int GetRowHeight() const;

    const long m_sessionId;

private:
    static constexpr int kNames = -1;
    static constexpr int kTitles = -1;
    static constexpr int kPadding = 6;
    /// Where the titles of the groups and the names of the settings begin.
    static constexpr int kTitleIndent = 22;
    static constexpr int kNameIndent = 30;

    /// What a row shows; that of a group has no setting.
    struct Row {
        int group;
        int setting;
        bool IsGroup() const { return setting < 0; }
    };
    struct Place {
        int row = 0;
        int column = 0;
        bool operator==(const Place& other) const { return row == other.row && column == other.column; }
    };

    int GetColumnCount() const { return static_cast<int>(m_titles.size()); }
    void ListRows();
    void ToggleGroup(int row);
    bool Activate(const Place& place);
    void SetCurrent(const Place& place);
    void EnsureVisible(const Place& place);

    // Input.
    void OnLeftDown(wxMouseEvent& event);
    void OnLeftUp(wxMouseEvent& event);
    void OnMouseMove(wxMouseEvent& event);
    void OnKeyDown(wxKeyEvent& event);
    bool IsOnBoundary(const wxPoint& point) const;

    // Geometry and drawing (JPSummaryUI_Drawing.cpp); client coordinates.
    void MeasureTexts();
    void UpdateGeometry();
    void FitColumns(int width);
    int GetRowsPerPage() const;
    wxRect GetCellRect(const Place& place) const;
    std::optional<Place> FindPlace(const wxPoint& point) const;
    String GetText(const Place& place) const;
    wxString GetTip(const Place& place) const;
    void OnPaint(wxPaintEvent&);
    void DrawTitles(wxDC& dc, int firstColumn, int lastColumn) const;
    void DrawGroup(wxDC& dc, int row) const;
    void DrawSetting(wxDC& dc, int row, int firstColumn, int lastColumn) const;
    void DrawFocus(wxDC& dc) const;

    std::vector<Group> m_groups;
    Strings m_titles;
    /// Those of the groups, and of the settings of the open ones.
    std::vector<Row> m_rows;
    Place m_current;
    /// Where the mouse button went down.
    std::optional<Place> m_pressed;

    int m_rowHeight = 1;
    int m_titlesHeight = 0;
    /// What the longest name and the longest title need.
    int m_bestNamesWidth = 0;
    int m_bestColumnWidth = 0;
    /// By the user; not positive while the names decide.
    int m_chosenNamesWidth = 0;
    int m_namesWidth = 0;
    int m_columnWidth = 1;
};
