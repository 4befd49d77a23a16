/*
 * Checks that a range reads and writes its two numbers as hundredths, and that excluding or
 * including another range splits it correctly, both ends counted.
 */
#include "PrintString.h"
#include "jp/core/VyxRange.h"

#include <gtest/gtest.h>

TEST(VyxRange, ReadsHundredths)
{
    VYXRANGE range(1, 2);
    range.SetRange("612 792.505");
    EXPECT_EQ(range, VYXRANGE(61200, 79251));
    EXPECT_EQ(range.GetRange(), L"612.00 792.51");
    // A single number replaces the first value alone; 79251 stays from the call before.
    range.SetRange("5");
    EXPECT_EQ(range, VYXRANGE(500, 79251));
    range.SetRange("-4 1e300");
    EXPECT_EQ(range, VYXRANGE(0, 0));
}

TEST(VyxRange, ExcludeAndInclude)
{
    // After a range that ends here, end plus one would wrap to 0.
    const uint64_t last = ~uint64_t{0};
    const struct {
        VYXRANGE range, other;
        std::vector<VYXRANGE> excluded, included;
    } kCases[] = {
        {{3, 9}, {5, 6}, {{3, 4}, {7, 9}}, {{3, 4}, {5, 6}, {7, 9}}},
        {{3, 9}, {1, 20}, {}, {{1, 2}, {3, 9}, {10, 20}}},
        {{3, 9}, {12, 14}, {}, {}},
        {{1, 5}, {4, 8}, {{1, 3}}, {{1, 3}, {4, 5}, {6, 8}}},
        {{0, last}, {0, last}, {}, {{0, last}}},
    };
    for (const auto& row : kCases) {
        EXPECT_EQ(row.range.Exclude(row.other), row.excluded) << row.range.GetRange();
        EXPECT_EQ(row.range.Include(row.other), row.included) << row.range.GetRange();
    }
}
