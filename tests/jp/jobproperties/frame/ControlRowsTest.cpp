/*
 * Checks how ArrangeInRows deals cells of given sizes to a left and a right column. Each case goes
 * through it, and Describe turns the rows into a short text of cell indices that is compared with
 * the expected one. Indices are written without a separator, so a case must stay within ten cells.
 */
#include "jp/jobproperties/frame/groups/ControlRows.h"

#include <gtest/gtest.h>

namespace
{
/// "01|2 3|": rows apart by blanks, their columns by a bar.
std::string Describe(const std::vector<ControlRow>& rows)
{
    std::string text;
    for (const auto& [left, right] : rows) {
        if (!text.empty()) text += ' ';
        for (const size_t index : left)
            text += std::to_string(index);
        text += '|';
        for (const size_t index : right)
            text += std::to_string(index);
    }
    return text;
}
}  // namespace

TEST(ControlRows, NoRowBeginsBeforeTheLastHasEnded)
{
    const ControlCell box{wxSize(150, 18)}, list{wxSize(228, 39)}, withButton{wxSize(228, 66)};
    const ControlCell note{wxSize(228, 100)}, longLabel{wxSize(290, 39)}, wide{wxSize(400, 39)};
    const ControlCell withPicture{wxSize(228, 47)};
    const ControlCell left{list.size, ControlColumns::kLeft}, right{list.size, ControlColumns::kRight};
    // In the third case the note is 100 high, so two lists of 39 stand beside it (78), and the
    // last list begins a new row.
    const std::pair<std::vector<ControlCell>, const char*> cases[] = {
        {{list, list, list}, "0|1 2|"},           {{list, withButton, withButton, list}, "0|1 2|3"},
        {{note, list, list, list}, "0|12 3|"},    {{list, note, list, list}, "02|1 3|"},
        {{list, box, box, box, box}, "0|12 3|4"}, {{withPicture, list, box}, "0|1 2|"},
        {{list, longLabel, list}, "0| 1|2"},      {{note, list, longLabel}, "0|1 2|"},
        {{list, wide, list}, "0| 1| 2|"},         {{list, left, right, right, list}, "0| 1|2 |3 4|"},
    };
    for (const auto& [cells, rows] : cases)
        EXPECT_EQ(Describe(ArrangeInRows(cells)), rows);
}
