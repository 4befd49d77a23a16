#include "ControlRows.h"

#include <algorithm>
#include <optional>

namespace
{
using Column = ControlColumns::Column;
constexpr Column kLeft = ControlColumns::kLeft;
constexpr Column kRight = ControlColumns::kRight;

/// How far a stack of controls may reach below the tall one beside it.
constexpr int kOverhang = 20;

bool MayStandIn(const ControlCell& cell, Column column)
{
    if (cell.column != ControlColumns::kEither) return cell.column == column;
    const int room = column == kLeft ? ControlColumns::kColumnWidth - Spacing::Controls
                                     : ControlColumns::kRightColumnWidth;
    return cell.size.x <= room;
}

/// Nothing when the cell begins the next row.
std::optional<Column> FindRoom(const std::vector<ControlCell>& cells, const ControlRow& row,
                               const ControlCell& cell)
{
    // The row ends with a control that was sent to the right, or that takes both columns.
    if (row[kLeft].empty() || !MayStandIn(cells[row[kLeft].front()], kLeft)) return {};
    if (row[kRight].empty()) return MayStandIn(cell, kRight) ? std::optional(kRight) : std::nullopt;

    std::array<int, 2> heights = {};
    for (const Column column : {kLeft, kRight})
        for (const size_t index : row[column])
            heights[column] += cells[index].size.y + Spacing::Controls;
    const Column low = heights[kLeft] < heights[kRight] ? kLeft : kRight;
    const Column tall = low == kLeft ? kRight : kLeft;
    const int height = cell.size.y + Spacing::Controls;
    const int overhang = heights[low] + height - heights[tall];
    const bool fits = overhang <= std::min(kOverhang, height / 2);
    return fits && row[tall].size() == 1 && MayStandIn(cell, low) ? std::optional(low) : std::nullopt;
}
}  // namespace

std::vector<ControlRow> ArrangeInRows(const std::vector<ControlCell>& cells)
{
    std::vector<ControlRow> rows;
    for (size_t index = 0; index < cells.size(); ++index) {
        const ControlCell& cell = cells[index];
        const std::optional<Column> room = rows.empty() ? std::nullopt : FindRoom(cells, rows.back(), cell);
        if (!room) rows.emplace_back();
        rows.back()[room.value_or(cell.column == kRight ? kRight : kLeft)].push_back(index);
    }
    return rows;
}
