// Places the thumbnails of a list. Groups are runs of its items, each in rows of its own; a row holds cells,
// one for each picture. It is made in one pass and never changes, and every question is a binary search.
// Positions are pixels in the whole scrollable area.
#pragma once

#include "IndexRange.h"

#include <map>
#include <vector>

#include <wx/gdicmn.h>

enum class ThumbnailView {
    Pages,
    /// Front and back side by side.
    Sheets,
    /// As an open book shows them: the first page alone, then each back beside the next front.
    Spreads
};

/// The items that stand side by side as one sheet.
struct SheetInfo {
    /// In place of an item: the side is empty, and a placeholder shows that.
    static constexpr int kEmpty = -1;
    static constexpr int kNotShown = -2;

    int left = kNotShown;
    int right = kNotShown;
};

struct LayoutPlan {
    /// wxHORIZONTAL gives one row of all items, whatever the view and the groups are.
    wxOrientation orientation = wxHORIZONTAL;
    ThumbnailView view = ThumbnailView::Pages;
    /// Of each item's picture.
    std::vector<wxSize> sizes;
    /// Front and back, in the order of the items. The views of sheets and spreads show only what is on them.
    std::vector<SheetInfo> sheets;
    /// A group then neither begins nor ends with a placeholder.
    bool duplex = false;
    /// For the first item of each group, whether the group is expanded. Item 0 always begins one.
    std::map<int, bool> groups;
    /// Rows wrap to fit into this.
    int clientWidth = 0;
    int rowHeight = 1;
};

struct GroupInfo {
    IndexRange items;
    bool expanded = true;
    /// None while it is collapsed.
    IndexRange rows;
    int y = 0;
    int height = 0;
};

struct CellInfo {
    int item = 0;
    int row = 0;
    /// Of the picture alone.
    wxRect rect;
    /// It stands for an empty side, in the shape of `item`.
    bool placeholder = false;
    /// It shows the back of a sheet.
    bool back = false;
};

/// What lies under a point.
struct MouseInfo {
    int group = -1;
    /// Of the cell; behind the last one of a row, the item that follows.
    int item = -1;
    /// Of the smallest of the things below that is hit.
    wxRect rect;
    /// In a row, but to the left or right of the item's picture.
    bool outside = false;
    bool onBitmap = false;
    bool onExtraRect = false;
    bool onTitle = false;
    bool onMediaName = false;
    /// The header of an expanded group lies in the top margin of its first row: both are hit.
    bool onHeader = false;
    bool onHeaderButton = false;
    bool onHeaderCorner = false;
    bool onRowBottom = false;
};

class LayoutInfo
{
public:
    /// Before each page or sheet, and above each row.
    static constexpr int kSpace = 20;
    /// Between the sides of a sheet.
    static constexpr int kSheetGap = 4;
    /// All that is left of a collapsed group.
    static constexpr int kHeaderHeight = 16;

    explicit LayoutInfo(const LayoutPlan& plan = {});

    /// As wide as the widest row.
    wxSize GetSize() const { return m_size; }
    /// At least one.
    const std::vector<GroupInfo>& GetGroups() const { return m_groups; }
    /// Row by row, from left to right.
    const std::vector<CellInfo>& GetCells() const { return m_cells; }

    /// The last group for an item behind the end.
    int GetGroupFromIndex(int item) const;
    /// -1 for an item that is not shown.
    int GetCellFromIndex(int item) const { return m_cellOfItem[item]; }
    wxRect GetHeaderRect(int group) const;

    IndexRange GetVisibleGroups(const wxRect& view) const;
    /// Of rows that wrap all cells count, else only those that reach into the view with the space before
    /// them.
    IndexRange GetVisibleCells(const wxRect& view) const;
    /// Knows nothing of texts and extra rectangles. The button stands at the left of each header.
    MouseInfo GetMouseInfo(const wxPoint& point, const wxSize& headerButton) const;

private:
    struct Row {
        int y = 0;
        IndexRange cells;
    };

    void MakeGroups(const LayoutPlan& plan);
    /// A page of the page view counts as a sheet of which one side is shown.
    std::vector<std::vector<SheetInfo>> GetSheetsOfGroups(const LayoutPlan& plan) const;
    void AddRows(const LayoutPlan& plan, const std::vector<SheetInfo>& sheets);
    void AddRow();
    void AddCell(CellInfo cell, int x);

    /// The first that ends below this line, or their count.
    int GetRowAt(int y) const;
    /// The first of the row that ends to the right of this line, or the end of its cells.
    int GetCellAt(const Row& row, int x) const;
    void GetMouseHeaderInfo(const wxPoint& point, const wxSize& button, MouseInfo& info) const;
    void GetMouseRowInfo(const wxPoint& point, const Row& row, MouseInfo& info) const;

    bool m_wraps;
    int m_clientWidth;
    int m_rowHeight;
    wxSize m_size{0, 0};
    std::vector<GroupInfo> m_groups;
    std::vector<Row> m_rows;
    std::vector<CellInfo> m_cells;
    std::vector<int> m_cellOfItem;
};
