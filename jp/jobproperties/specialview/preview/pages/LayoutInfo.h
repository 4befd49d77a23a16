// The geometry of a strip of thumbnails: where each stands, which are in sight, and which are worth holding.
#pragma once

#include <vector>

struct ItemRange {
    int first = 0;
    /// One behind the last.
    int end = 0;

    int GetCount() const { return end - first; }
    bool Contains(int item) const { return item >= first && item < end; }
    bool operator==(const ItemRange& other) const { return first == other.first && end == other.end; }
};

/// One row of items, each with the same space before it. Positions are pixels.
class LayoutInfo
{
public:
    static constexpr int kSpace = 20;

    void Add(int width) { m_edges.push_back(m_edges.back() + kSpace + width); }
    int GetCount() const { return static_cast<int>(m_edges.size()) - 1; }
    /// With a space behind the last item too.
    int GetWidth() const { return m_edges.back() + kSpace; }
    int GetLeft(int item) const { return m_edges[item] + kSpace; }
    int GetItemWidth(int item) const { return m_edges[item + 1] - GetLeft(item); }
    ItemRange GetVisibleItems(int left, int width) const;

private:
    /// Where the space before each item begins, and where the last one ends.
    std::vector<int> m_edges{0};
};

/// The items whose pictures are held: one screen before the visible ones, these, and three screens behind.
class BufferInfo
{
public:
    /// Moves only when the visible items have left it; true when it did.
    bool UpdateBuffer(const ItemRange& visible, int itemCount);
    const ItemRange& GetItems() const { return m_items; }

private:
    ItemRange m_items;
};
