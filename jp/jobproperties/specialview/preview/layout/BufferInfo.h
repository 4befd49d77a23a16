// The cells whose pictures are held: one screen before the visible ones, these, and three screens behind.
// One buffer runs across all groups, so neither their number nor a collapsed one adds to what is held.
#pragma once

#include "IndexRange.h"

class BufferInfo
{
public:
    /// Moves only when the visible cells have left it.
    void UpdateBuffer(const IndexRange& visible, int cellCount);
    const IndexRange& GetCells() const { return m_cells; }

private:
    IndexRange m_cells;
};
