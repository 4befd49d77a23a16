/*
 * Checks the arithmetic of the thumbnail layout without opening a window. A LayoutPlan with item
 * sizes, groups and sheets goes in, and the LayoutInfo built from it is asked for its cells, its
 * visible ranges and what lies under a point. The two Describe functions turn cells and hit
 * results into short strings, so that a whole expected outcome fits into one row of a table. Rows
 * supplies the common plan, which the layout tests then adapt before they build from it. The last
 * test drives BufferInfo, whose answers depend on the steps before.
 */
#include "jp/jobproperties/specialview/preview/layout/BufferInfo.h"
#include "jp/jobproperties/specialview/preview/layout/LayoutInfo.h"

#include <gtest/gtest.h>

// GoogleTest finds this through the namespace of the argument's type, so it stands outside the
// unnamed namespace. Without it a failed comparison would not show the two bounds in this form.
static void PrintTo(const IndexRange& range, std::ostream* out)
{
    *out << range.first << " up to " << range.end;
}

namespace
{
using View = ThumbnailView;
constexpr int kEmpty = SheetInfo::kEmpty;

// The row height of 150 leaves 50 for the space above and the text below a picture of 100. With
// pictures starting 20 below the top of their row, they end at 120.
LayoutPlan Rows(const std::vector<int>& widths, int clientWidth)
{
    LayoutPlan plan;
    plan.orientation = wxVERTICAL;
    for (const int width : widths)
        plan.sizes.emplace_back(width, 100);
    plan.clientWidth = clientWidth;
    plan.rowHeight = 150;
    return plan;
}

/// "item@x" for each cell and "/" between rows; a placeholder is in brackets, with "b" for a back.
std::string Describe(const LayoutInfo& layout)
{
    std::string text;
    int row = 0;
    for (const CellInfo& cell : layout.GetCells()) {
        // The exchange stores the new row and yields the previous one, so the slash is written
        // just where the row changes. As `row` starts at 0, the first row gets none.
        if (std::exchange(row, cell.row) != cell.row) text += "/ ";
        const std::string item = std::to_string(cell.item);
        text += cell.placeholder ? "(" + item + (cell.back ? "b)" : ")") : item;
        text += "@" + std::to_string(cell.rect.x) + " ";
    }
    // Cuts off the trailing space. For a layout without cells the length wraps round to the
    // largest size_t, and substr(0, ...) of the empty text is still empty.
    return text.substr(0, text.size() - 1);
}

std::string Describe(const MouseInfo& info)
{
    // A group or item of -1 means none: a point below the last row reads "-1.-1", and one on a
    // collapsed header "1.-1".
    std::string text = std::to_string(info.group) + "." + std::to_string(info.item);
    const std::pair<bool, const char*> flags[] = {
        {info.outside, " outside"},       {info.onBitmap, " bitmap"},       {info.onHeader, " header"},
        {info.onHeaderButton, " button"}, {info.onHeaderCorner, " corner"}, {info.onRowBottom, " bottom"},
    };
    for (const auto& [set, name] : flags)
        if (set) text += name;
    return text;
}

/// Rows of two: items 0 to 2 from y 0, 3 and 4 collapsed at 300, 5 and 6 from 316.
LayoutInfo ThreeGroups()
{
    LayoutPlan plan = Rows(std::vector(7, 200), 500);
    // The key is the first item of a group and the value tells whether it is expanded. Items 0 to
    // 2 need no entry of their own to form group 0.
    plan.groups[3] = false;
    plan.groups[5] = true;
    // There is no item 7, so this entry must not create a fourth group; the tests rely on that
    // when they expect group 2 to be the last.
    plan.groups[7] = false;
    return LayoutInfo(plan);
}
}  // namespace

// clang-format off
TEST(ThumbnailLayout, AStripIsOneRowWhoseVisibleItemsFollowThePosition)
{
    EXPECT_EQ(LayoutInfo().GetVisibleCells({0, 0, 720, 320}).GetCount(), 0);
    LayoutPlan plan = Rows(std::vector(10, 201), 720);
    // A strip ignores the view and the groups: all ten items stay in one row although both groups
    // are collapsed. Each takes 201 and a gap of 20, which makes 10 * 221 = 2210.
    plan.orientation = wxHORIZONTAL;
    plan.view = View::Spreads;
    plan.groups = {{0, false}, {4, false}};
    const LayoutInfo layout(plan);
    EXPECT_EQ(layout.GetSize(), wxSize(2210, 150));
    // Item 0 covers x 20 to 220, so it is still visible at a position of 220 and gone at 221. Past
    // the end the range is empty and lies behind the last item.
    const struct { int left; IndexRange visible; } cases[] = {
        {0, {0, 4}}, {220, {0, 5}}, {221, {1, 5}}, {300, {1, 5}}, {1510, {6, 10}}, {9000, {10, 10}},
    };
    for (const auto& row : cases)
        EXPECT_EQ(layout.GetVisibleCells({row.left, 0, 720, 320}), row.visible) << row.left;
}

TEST(ThumbnailLayout, PagesWrapAtTheWindowsWidth)
{
    // Two items of 200 end at 20 + 200 + 20 + 200 = 440 and share a row down to a client width of
    // 453. An item wider than the window gets a row of its own and widens the layout, as 20 + 600
    // = 620 does. Without items the height of one row remains.
    const struct { std::vector<int> widths; int client; const char* cells; wxSize size; } cases[] = {
        {{200, 200, 200}, 500, "0@20 1@240 / 2@20",   {440, 300}},
        {{200, 200},      453, "0@20 1@240",          {440, 150}},
        {{200, 200},      452, "0@20 / 1@20",         {220, 300}},
        {{100, 600, 100}, 500, "0@20 / 1@20 / 2@20",  {620, 450}},
        {{600, 100, 100}, 500, "0@20 / 1@20 2@140",   {620, 300}},
        {{},              500, "",                    {0, 150}},
    };
    for (const auto& row : cases) {
        const LayoutInfo layout(Rows(row.widths, row.client));
        EXPECT_EQ(Describe(layout), row.cells);
        EXPECT_EQ(layout.GetSize(), row.size) << row.cells;
    }
}

// Cells that belong together are 4 apart, others 20. In Sheets these are the front and back of one
// sheet: item 0 ends at 120, its back starts at 124, and the next sheet at 234 + 20 = 254. In
// Spreads it is the back of one sheet and the front of the next, so there item 1 starts at 140 and
// item 2 at 254.
TEST(ThumbnailLayout, SheetsAndSpreadsPairTheSides)
{
    const std::vector<SheetInfo> twoSided = {{0, 1}, {2, 3}};
    const std::vector<SheetInfo> oneSided = {{0, kEmpty}, {1, kEmpty}};
    const struct {
        View view; std::vector<SheetInfo> sheets; bool duplex; int groupStart; int client; const char* cells;
    } cases[] = {
        {View::Sheets,  twoSided, true,  0, 999, "0@20 1@124 2@254 3@378"},
        {View::Sheets,  twoSided, true,  0, 519, "0@20 1@124 2@254 3@378"},
        {View::Sheets,  twoSided, true,  0, 518, "0@20 1@124 / 2@20 3@144"},
        {View::Sheets,  twoSided, true,  0, 50,  "0@20 1@124 / 2@20 3@144"},
        {View::Sheets,  oneSided, false, 0, 999, "0@20 (0b)@124 1@244 (1b)@358"},
        {View::Spreads, twoSided, false, 0, 999, "0@20 1@140 2@254 3@394 (3)@528"},
        {View::Spreads, oneSided, false, 0, 999, "0@20 (0b)@140 1@244"},
        // No placeholder at the ends of a two-sided group, and never a page of another group.
        {View::Spreads, twoSided, true,  0, 999, "0@20 1@140 2@254 3@394"},
        {View::Spreads, oneSided, true,  1, 999, "0@20 / 1@20"},
        {View::Sheets,  twoSided, true,  1, 999, "0@20 / 1@20 2@150 3@274"},
        {View::Sheets,  twoSided, false, 3, 999, "0@20 1@124 2@254 / 3@20"},
        // Nothing before the first page, and no item that does not exist.
        {View::Sheets,  {{kEmpty, 0}, {kEmpty, 3}}, false, 0, 999, "0@20 (2)@140 3@264"},
        {View::Sheets,  {{3, 4}, {kEmpty, 9}},      false, 0, 999, "3@20"},
    };
    for (const auto& row : cases) {
        LayoutPlan plan = Rows({100, 110, 120, 130}, row.client);
        plan.view = row.view;
        plan.sheets = row.sheets;
        plan.duplex = row.duplex;
        // A start of 0 changes nothing, since the first group begins there anyway. Any other start
        // breaks the row, even between the two sides of one sheet.
        plan.groups[row.groupStart] = true;
        EXPECT_EQ(Describe(LayoutInfo(plan)), row.cells);
    }
}

TEST(ThumbnailLayout, EachGroupHasRowsOfItsOwnAndACollapsedOneOnlyItsHeader)
{
    const LayoutInfo layout = ThreeGroups();
    EXPECT_EQ(Describe(layout), "0@20 1@240 / 2@20 / 5@20 6@240");
    // Two rows of 150, a collapsed header of 16 and one more row of 150 make 466. The header of an
    // expanded group adds no height, because it lies in the space above the pictures.
    EXPECT_EQ(layout.GetSize(), wxSize(440, 466));
    EXPECT_EQ(layout.GetCells()[layout.GetCellFromIndex(6)].rect, wxRect(240, 336, 200, 100));
    EXPECT_EQ(layout.GetCellFromIndex(4), -1);
    EXPECT_EQ(layout.GetGroupFromIndex(4), 1);
    EXPECT_EQ(layout.GetGroupFromIndex(7), 2);

    // Cell ranges count the cells that are laid out, not the items: items 3 and 4 have none, so
    // cells 3 and 4 are items 5 and 6. A height of 151 from 150 reaches y 300 and so includes the
    // collapsed group, but no further cell.
    const struct { int top, height; IndexRange groups, cells; } cases[] = {
        {0,   150, {0, 1}, {0, 2}},
        {149, 2,   {0, 1}, {0, 3}},
        {150, 151, {0, 2}, {2, 3}},
        {300, 16,  {1, 2}, {3, 3}},
        {299, 18,  {0, 3}, {2, 5}},
        {466, 100, {3, 3}, {5, 5}},
    };
    for (const auto& row : cases) {
        EXPECT_EQ(layout.GetVisibleGroups({0, row.top, 500, row.height}), row.groups) << row.top;
        EXPECT_EQ(layout.GetVisibleCells({0, row.top, 500, row.height}), row.cells) << row.top;
    }
}

TEST(ThumbnailLayout, TheHitTestNamesWhatLiesUnderAPoint)
{
    const LayoutInfo layout = ThreeGroups();
    // A point in the gap before a picture belongs to the item after it, hence item 1 at x 239. To
    // the right of the last picture in a row the item is the one that would follow, even if that
    // belongs to the next group.
    const struct { wxPoint point; const char* hit; wxRect rect; } cases[] = {
        {{240, 20},  "0.1 bitmap",                {240, 20, 200, 100}},
        {{239, 50},  "0.1 outside",               {}},
        {{219, 119}, "0.0 bitmap",                {20, 20, 200, 100}},
        {{100, 19},  "0.0",                       {}},
        {{100, 149}, "0.0 bottom",                {}},
        {{300, 200}, "0.3 outside",               {}},
        {{5, 3},     "0.0 outside header button", {4, 2, 12, 12}},
        {{5, 303},   "1.-1 header button",        {4, 302, 12, 12}},
        {{100, 315}, "1.-1 header",               {}},
        {{490, 305}, "1.-1 header corner",        {488, 303, 6, 6}},
        {{100, 316}, "2.5 header",                {}},
        {{100, 466}, "-1.-1",                     {}},
    };
    for (const auto& row : cases) {
        const MouseInfo info = layout.GetMouseInfo(row.point, {12, 12});
        EXPECT_EQ(Describe(info), row.hit);
        EXPECT_EQ(info.rect, row.rect) << row.hit;
    }

    LayoutPlan plan = Rows({100, 100}, 999);
    plan.view = View::Sheets;
    plan.sheets = {{0, kEmpty}, {1, kEmpty}};
    // The placeholder for the back of item 0 covers x 124 to 223 and counts as the place before
    // item 1. The one behind the last item gives 2, one past the end.
    EXPECT_EQ(Describe(LayoutInfo(plan).GetMouseInfo({150, 50}, {})), "0.1 outside") << "a placeholder";
    EXPECT_EQ(Describe(LayoutInfo(plan).GetMouseInfo({400, 50}, {})), "0.2 outside");
}

TEST(ThumbnailLayout, TheBufferMovesWhenTheVisibleCellsLeaveIt)
{
    BufferInfo buffer;
    // The range stays while it covers what is visible. Otherwise 50 cells are held, starting as
    // far before the visible ones as these are long: 45 to 55 gives 45 - 10 = 35 up to 85. At the
    // ends the range is shifted, not shortened, so 80 up to 130 becomes 50 up to 100.
    const struct { IndexRange visible, held; } steps[] = {
        {{0, 10}, {0, 50}}, {{40, 50}, {0, 50}}, {{45, 55}, {35, 85}}, {{90, 100}, {50, 100}}, {{5, 8}, {2, 52}},
    };
    for (const auto& step : steps) {
        buffer.UpdateBuffer(step.visible, 100);
        EXPECT_EQ(buffer.GetCells(), step.held) << step.visible.first;
    }
}
// clang-format on
