/*
 * Finds the items in sight by binary search over their edges, and moves the range of held items
 * after them.
 */
#include "LayoutInfo.h"

#include <algorithm>

namespace
{
constexpr int kScreensHeld = 5;
}

ItemRange LayoutInfo::GetVisibleItems(int left, int width) const
{
    const auto edgesUpTo = [this](int x) {
        return static_cast<int>(std::upper_bound(m_edges.begin(), m_edges.end(), x) - m_edges.begin());
    };
    // Edges {0, 120, 240} with left 130 and width 100 give {1, 2}.
    const int end = std::min(edgesUpTo(left + width), GetCount());
    return {std::clamp(edgesUpTo(left) - 1, 0, end), end};
}

bool BufferInfo::UpdateBuffer(const ItemRange& visible, int itemCount)
{
    if (visible.first >= m_items.first && visible.end <= m_items.end) return false;
    const int size = std::min(std::max(kScreensHeld * visible.GetCount(), m_items.GetCount()), itemCount);
    // Of 100 items, visible {10, 14} gives {6, 26} on first use, and {96, 100} gives {80, 100}.
    const int first = std::clamp(visible.first - visible.GetCount(), 0, itemCount - size);
    m_items = {first, first + size};
    return true;
}
