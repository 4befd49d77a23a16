/*
 * Works out which stretch of cells to hold around the visible ones.
 */
#include "BufferInfo.h"

#include <algorithm>

void BufferInfo::UpdateBuffer(const IndexRange& visible, int cellCount)
{
    constexpr int kScreensHeld = 5;
    if (visible.first >= m_cells.first && visible.end <= m_cells.end) return;
    // Cells 20 to 29 of 100 give 10 to 59.
    const int size = std::min(std::max(kScreensHeld * visible.GetCount(), m_cells.GetCount()), cellCount);
    const int first = std::clamp(visible.first - visible.GetCount(), 0, cellCount - size);
    m_cells = {first, first + size};
}
