// A run of neighboring items, cells or groups.
#pragma once

struct IndexRange {
    int first = 0;
    /// One behind the last.
    int end = 0;

    int GetCount() const { return end - first; }
    bool Contains(int index) const { return index >= first && index < end; }
    bool operator==(const IndexRange& other) const { return first == other.first && end == other.end; }
};
