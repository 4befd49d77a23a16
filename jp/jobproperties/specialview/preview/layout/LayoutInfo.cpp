/*
 * Places groups, rows and cells once, in the constructor, and then answers what is in sight or
 * under a point. GetPairs turns the plan into pairs of sides, GetSheetsOfGroups deals them out to
 * the groups, and AddRows breaks them into rows, while m_size.y tells where the next row or group
 * goes. Groups, rows and the cells of a row end up sorted by position, which the binary searches
 * depend on. Coordinates are those of the unscrolled layout.
 */
#include "LayoutInfo.h"

#include <algorithm>
#include <optional>

namespace
{
// What a row that wraps leaves free at the right.
constexpr int kPagesMargin = 12;
constexpr int kSheetsMargin = 10;

// The parts of a header, from its left and from its right end.
const wxPoint kHeaderButton(4, 2);
const wxRect kHeaderCorner(-12, 3, 6, 6);

/// The first index of the range for which `isBefore` is false.
template <class Element, class Test>
int Search(const std::vector<Element>& list, const IndexRange& range, Test isBefore)
{
    return static_cast<int>(
        std::partition_point(list.begin() + range.first, list.begin() + range.end, isBefore) - list.begin());
}

template <class Element, class Test>
int Search(const std::vector<Element>& list, Test isBefore)
{
    return Search(list, {0, static_cast<int>(list.size())}, isBefore);
}

bool IsPage(int side)
{
    return side >= 0;
}

ThumbnailView GetView(const LayoutPlan& plan)
{
    // A strip shows single pages, whatever view is set.
    return plan.orientation == wxVERTICAL ? plan.view : ThumbnailView::Pages;
}

std::vector<SheetInfo> PairAsSpreads(const std::vector<SheetInfo>& sheets)
{
    std::vector<SheetInfo> spreads;
    // Sheets {0, 1} and {2, 3} become {kNotShown, 0}, {1, 2} and {3, kEmpty}: the back of a sheet
    // faces the front of the next.
    int back = SheetInfo::kNotShown;
    for (const SheetInfo& sheet : sheets) {
        spreads.push_back({back, sheet.left});
        back = sheet.right;
    }
    spreads.push_back({back, SheetInfo::kEmpty});
    return spreads;
}

/// What stands side by side in the plan's view.
std::vector<SheetInfo> GetPairs(const LayoutPlan& plan)
{
    const int count = static_cast<int>(plan.sizes.size());
    std::vector<SheetInfo> sheets;
    if (GetView(plan) == ThumbnailView::Pages) {
        for (int item = 0; item < count; ++item)
            sheets.push_back({item});
        return sheets;
    }
    const auto known = [count](int side) { return side < count ? side : SheetInfo::kNotShown; };
    for (const SheetInfo& sheet : plan.sheets)
        sheets.push_back({known(sheet.left), known(sheet.right)});
    return plan.view == ThumbnailView::Spreads ? PairAsSpreads(sheets) : sheets;
}

/// With its size, but not yet in its place. An empty side has the shape of the last page before it.
std::optional<CellInfo> MakeCell(const LayoutPlan& plan, const SheetInfo& sheet, bool left)
{
    const int side = left ? sheet.left : sheet.right;
    const bool placeholder = side == SheetInfo::kEmpty;
    // Both {kEmpty, 5} and {4, kEmpty} borrow the size of item 4. Without such a page there is no
    // cell, just as for a side that is not shown.
    const int item = !placeholder ? side : left ? sheet.right - 1 : sheet.left;
    if (!IsPage(item)) return std::nullopt;
    // The back is at the right of a sheet but at the left of a spread.
    const bool back = left == (GetView(plan) == ThumbnailView::Spreads);
    return CellInfo{item, 0, wxRect(plan.sizes[item]), placeholder, back};
}
}  // namespace

// ---------------------------------------------------------------------- Laying out

LayoutInfo::LayoutInfo(const LayoutPlan& plan)
    : m_wraps(plan.orientation == wxVERTICAL),
      m_clientWidth(plan.clientWidth),
      m_rowHeight(plan.rowHeight),
      m_cellOfItem(plan.sizes.size(), -1)
{
    MakeGroups(plan);
    const std::vector<std::vector<SheetInfo>> sheets = GetSheetsOfGroups(plan);
    for (size_t index = 0; index < m_groups.size(); ++index) {
        GroupInfo& group = m_groups[index];
        group.y = m_size.y;
        group.rows.first = static_cast<int>(m_rows.size());
        // Rows begin at the group's own y, so the header of an expanded group lies over the top of
        // its first row; only a collapsed group adds height for it. Items of a collapsed group
        // keep -1 as their cell.
        if (group.expanded)
            AddRows(plan, sheets[index]);
        else
            m_size.y += kHeaderHeight;
        group.rows.end = static_cast<int>(m_rows.size());
        group.height = m_size.y - group.y;
    }
}

void LayoutInfo::MakeGroups(const LayoutPlan& plan)
{
    const int count = static_cast<int>(plan.sizes.size());
    m_groups.emplace_back().items = {0, count};
    if (!m_wraps) return;
    for (const auto& [start, expanded] : plan.groups) {
        // Ten items with starts 0 and 4 give 0 to 3 and 4 to 9. The starts must ascend, as each
        // one cuts the last group; one outside the items is ignored.
        if (start > 0 && start < count) {
            m_groups.back().items.end = start;
            m_groups.emplace_back().items = {start, count};
        }
        if (start == m_groups.back().items.first) m_groups.back().expanded = expanded;
    }
}

std::vector<std::vector<SheetInfo>> LayoutInfo::GetSheetsOfGroups(const LayoutPlan& plan) const
{
    std::vector<std::vector<SheetInfo>> sheets(m_groups.size());
    const auto add = [&](int group, SheetInfo sheet) {
        const IndexRange& items = m_groups[group].items;
        // Groups 0 to 2 and 3 to 5 share the sheet {2, 3}: the first gets {2, kNotShown}, the
        // second {kNotShown, 3}. An empty side at the edge of a group stays as a placeholder
        // unless the plan is duplex.
        if (sheet.right == items.first && (plan.duplex || IsPage(sheet.left)))
            sheet.left = SheetInfo::kNotShown;
        if (sheet.left == items.end - 1 && (plan.duplex || IsPage(sheet.right)))
            sheet.right = SheetInfo::kNotShown;
        sheets[group].push_back(sheet);
    };
    for (const SheetInfo& sheet : GetPairs(plan)) {
        // A sheet on which a group begins appears in both groups, with one side in each.
        const int left = IsPage(sheet.left) ? GetGroupFromIndex(sheet.left) : -1;
        const int right = IsPage(sheet.right) ? GetGroupFromIndex(sheet.right) : -1;
        if (left >= 0) add(left, sheet);
        if (right >= 0 && right != left) add(right, sheet);
    }
    return sheets;
}

void LayoutInfo::AddRows(const LayoutPlan& plan, const std::vector<SheetInfo>& sheets)
{
    const int limit = m_clientWidth - (plan.view == ThumbnailView::Pages ? kPagesMargin : kSheetsMargin);
    // Made even for a group without sheets, so that the hit test finds a row there.
    AddRow();
    int x = 0;
    for (const SheetInfo& sheet : sheets) {
        const std::optional<CellInfo> left = MakeCell(plan, sheet, true);
        const std::optional<CellInfo> right = MakeCell(plan, sheet, false);
        const int rightOffset = kSpace + (left ? left->rect.width + kSheetGap : 0);
        const int width = right ? rightOffset + right->rect.width : rightOffset - kSheetGap;
        // What is too wide for any row gets one to itself.
        if (m_wraps && x > 0 && x + width >= limit) {
            AddRow();
            x = 0;
        }
        if (left) AddCell(*left, x + kSpace);
        if (right) AddCell(*right, x + rightOffset);
        x += width;
        m_size.x = std::max(m_size.x, x);
    }
}

void LayoutInfo::AddRow()
{
    const int next = static_cast<int>(m_cells.size());
    const IndexRange noCells = {next, next};
    // The row starts out empty at the next cell to come, which keeps the cells of all rows in one
    // unbroken sequence.
    m_rows.push_back({m_size.y, noCells});
    m_size.y += m_rowHeight;
}

void LayoutInfo::AddCell(CellInfo cell, int x)
{
    Row& row = m_rows.back();
    cell.row = static_cast<int>(m_rows.size()) - 1;
    cell.rect.SetPosition({x, row.y + kSpace});
    // The end of the row is the index that push_back is about to give, as cells join the last row
    // only. A placeholder must not enter it, or its item would lead to the wrong cell.
    if (!cell.placeholder) m_cellOfItem[cell.item] = row.cells.end;
    m_cells.push_back(cell);
    ++row.cells.end;
}

// ---------------------------------------------------------------------- Finding

int LayoutInfo::GetGroupFromIndex(int item) const
{
    // The last group that begins at or before the item; -1 for a negative item.
    return Search(m_groups, [item](const GroupInfo& group) { return group.items.first <= item; }) - 1;
}

wxRect LayoutInfo::GetHeaderRect(int group) const
{
    return {0, m_groups[group].y, std::max(m_clientWidth, m_size.x), kHeaderHeight};
}

int LayoutInfo::GetRowAt(int y) const
{
    // The first row that ends below y. A collapsed group has no row, so at its header the next row
    // is found, or the row count if none follows.
    return Search(m_rows, [&](const Row& row) { return row.y + m_rowHeight <= y; });
}

int LayoutInfo::GetCellAt(const Row& row, int x) const
{
    return Search(m_cells, row.cells, [x](const CellInfo& cell) { return cell.rect.GetRight() < x; });
}

IndexRange LayoutInfo::GetVisibleGroups(const wxRect& view) const
{
    return {Search(m_groups, [&](const GroupInfo& group) { return group.y + group.height <= view.y; }),
            Search(m_groups, [&](const GroupInfo& group) { return group.y <= view.GetBottom(); })};
}

IndexRange LayoutInfo::GetVisibleCells(const wxRect& view) const
{
    if (!m_wraps) {
        const auto begins = [&](const CellInfo& cell) { return cell.rect.x - kSpace <= view.x + view.width; };
        return {GetCellAt(m_rows.front(), view.x), Search(m_cells, begins)};
    }
    // Rows in sight map to a single range of cells, because their cells follow each other without
    // gaps.
    const auto firstCellOf = [this](int row) {
        return row < static_cast<int>(m_rows.size()) ? m_rows[row].cells.first
                                                     : static_cast<int>(m_cells.size());
    };
    return {firstCellOf(GetRowAt(view.y)),
            firstCellOf(Search(m_rows, [&](const Row& row) { return row.y <= view.GetBottom(); }))};
}

// ---------------------------------------------------------------------- Under the pointer

MouseInfo LayoutInfo::GetMouseInfo(const wxPoint& point, const wxSize& headerButton) const
{
    MouseInfo info;
    if (point.y < 0 || point.y >= m_size.y) return info;
    info.group = GetVisibleGroups({point, wxSize(1, 1)}).first;
    GetMouseHeaderInfo(point, headerButton, info);
    // Comes after the header, so that a picture under the point has the last word on info.rect. A
    // collapsed group has no row to look up.
    if (m_groups[info.group].expanded) GetMouseRowInfo(point, m_rows[GetRowAt(point.y)], info);
    return info;
}

void LayoutInfo::GetMouseHeaderInfo(const wxPoint& point, const wxSize& buttonSize, MouseInfo& info) const
{
    const wxRect header = GetHeaderRect(info.group);
    info.onHeader = point.y <= header.GetBottom();
    if (!info.onHeader) return;
    const wxRect button(header.GetPosition() + kHeaderButton, buttonSize);
    // Its x of -12 counts from the right end: in a header 400 wide it covers 388 to 393.
    wxRect corner = kHeaderCorner;
    corner.Offset(header.width, header.y);
    info.onHeaderButton = button.Contains(point);
    info.onHeaderCorner = !info.onHeaderButton && corner.Contains(point);
    if (info.onHeaderButton || info.onHeaderCorner) info.rect = info.onHeaderButton ? button : corner;
}

void LayoutInfo::GetMouseRowInfo(const wxPoint& point, const Row& row, MouseInfo& info) const
{
    info.onRowBottom = point.y == row.y + m_rowHeight - 1;
    // A placeholder counts as space before the next page.
    int found = GetCellAt(row, point.x);
    while (found < row.cells.end && m_cells[found].placeholder)
        ++found;
    if (found == row.cells.end) {
        info.outside = true;
        // Past the last page this is the item after it, 8 behind item 7. A placeholder at the end
        // carries the item before it, so the sum holds there too.
        info.item = row.cells.GetCount() > 0 ? m_cells[found - 1].item + 1 : m_groups[info.group].items.first;
        return;
    }
    const CellInfo& cell = m_cells[found];
    info.item = cell.item;
    // To the left of a picture the point is outside, with the item that follows. Below the
    // picture, on its texts, it is not outside, but onBitmap is false.
    info.outside = point.x < cell.rect.x;
    info.onBitmap = cell.rect.Contains(point);
    if (info.onBitmap) info.rect = cell.rect;
}
