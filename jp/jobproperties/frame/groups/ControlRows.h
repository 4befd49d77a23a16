// Where the controls of a page stand. They fill two columns in their order, row by row, and every row begins
// level; beside a tall control there is room for several low ones.
#pragma once

#include "jp/jobproperties/ui/framework/Spacing.h"

#include <array>
#include <vector>

#include <wx/gdicmn.h>

struct ControlColumns {
    enum Column { kLeft, kRight, kEither };

    /// The left one is at least so wide.
    static constexpr int kColumnWidth = 312;
    /// What a window of the usual size leaves for the right one.
    static constexpr int kRightColumnWidth = 264;
    static constexpr int kScrollBarWidth = 14;
    /// What the smallest window leaves for a page.
    static constexpr int kPageWidth = Spacing::Margin + kColumnWidth + kRightColumnWidth + kScrollBarWidth;
};

struct ControlCell {
    wxSize size;
    ControlColumns::Column column = ControlColumns::kEither;
};

/// For each column the positions of its cells, from the top.
using ControlRow = std::array<std::vector<size_t>, 2>;

std::vector<ControlRow> ArrangeInRows(const std::vector<ControlCell>& cells);
