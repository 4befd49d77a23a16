/*
 * Checks how the paper catalog is sorted, laid out and filtered, without opening a window. The
 * first two tests put a small handmade catalog into a table and compare strings of row keys and
 * column titles. The CatalogFilter tests run twice, with and without families: each builds a fresh
 * catalog from the session, applies one filter and compares the keys that are left, so that one
 * expected text must hold for both kinds of catalog.
 */
#include "jp/jobproperties/ui/controls/media/CatalogTable.h"
#include "tests/windows/SessionTest.h"

namespace
{
JPPaperCatalog SmallCatalog()
{
    JPPaperCatalog catalog;
    catalog.m_headers = {{L"DescriptiveName", L"Name"}, {L"Weight", L"Weight"}, {L"TrayNo", L"No."}};
    // The returned reference is used up within its own statement, before the next row can make
    // m_rows grow.
    const auto add = [&](const wchar_t* key, const Strings& cells) -> JPPaperCatalog::Row& {
        return catalog.m_rows.emplace_back(JPPaperCatalog::Row{key, cells});
    };
    add(L"1", {L"b", L"9", L"Tray 1"}).hasTrays = true;
    add(L"2", {L"hidden", L"1", L""}).filtered = true;
    add(L"3", {L"a", L"10", L""}).hasTrays = true;
    add(L"4", {L"C", L"9", L""}).constrained = true;
    return catalog;
}

std::string Keys(const CatalogTable& table)
{
    std::string keys;
    for (int row = 0; row < table.GetRowCount(); ++row)
        keys += table.GetRow(row).key.utf8_string();
    return keys;
}

std::string Titles(const CatalogTable& table)
{
    std::string titles;
    for (const CatalogTable::Column& column : table.GetColumns())
        titles += table.GetTitle(column).utf8_string() + " ";
    return titles;
}

TEST(CatalogTable, SortsByCharacterCodesAndTurnsRoundOnTheSameColumn)
{
    const JPPaperCatalog catalog = SmallCatalog();
    CatalogTable table(catalog, {});
    EXPECT_EQ(Titles(table), "Tray Name Weight ");
    EXPECT_EQ(Keys(table), "431");

    // Comparison is by character code, so "C" comes before "a", and the weight "10" before "9".
    // Media 1 and 4 both weigh 9 and stay in the order 1, 4 whichever way the column is sorted.
    const std::pair<int, const char*> clicks[] = {{1, "134"}, {1, "431"}, {2, "314"}, {2, "143"}, {0, "431"}};
    for (const auto& [column, keys] : clicks) {
        table.SortBy(column);
        EXPECT_EQ(Keys(table), keys) << "after a click on column " << column;
    }
    EXPECT_EQ(table.FindRow(L"2"), -1);
    // A medium in conflict keeps its row but cannot be chosen; a filtered one, like 2, has no row.
    EXPECT_FALSE(table.CanChoose(table.FindRow(L"4")));
}

TEST(CatalogTable, TheLayoutComesBackAndOnlyAnotherOrderAsksForSorting)
{
    const JPPaperCatalog catalog = SmallCatalog();
    JPUIConfig config;
    // A layout from a catalog without trays, and with a column that this one lacks.
    config.AddPCHeaderInfo(L"Gone", 50, true, false);
    config.AddPCHeaderInfo(L"Weight", 70, true, true);
    config.m_iCatalogSortOrder = 1;

    CatalogTable table(catalog, config);
    EXPECT_EQ(Titles(table), "Tray Weight Name ");
    // This is the falling order of weights from the test above: the layout brings back the sorted
    // column and its direction.
    EXPECT_EQ(Keys(table), "143");
    table.HideColumn(2);
    EXPECT_FALSE(table.Store(config));

    CatalogTable next(catalog, config);
    EXPECT_EQ(Titles(next), "Tray Weight ");
    EXPECT_EQ(next.GetColumns()[1].width, 70);
    // The hidden column goes in before Weight, which moves from 1 to 2, and the sorted column has
    // to move with it. Hiding Weight then leaves no sorted column, and that is what makes Store
    // return true.
    next.ShowColumn(0, 1);
    EXPECT_EQ(next.GetSortedColumn(), 2);
    next.HideColumn(2);
    EXPECT_EQ(next.GetSortedColumn(), -1);
    EXPECT_TRUE(next.Store(config));
}

/// The same media, with families and without.
class CatalogFilter : public ui_test::SessionTest, public ::testing::WithParamInterface<const char*>
{
protected:
    CatalogFilter()
    {
        // The parameter carries its own quotes because it is put in as a JSON value. It must be
        // set before the session opens.
        sample.Set("server.json", "/sysconfig/IsFamilySupportedServer", GetParam());
        OpenSession({"101"});
    }

    /// Only a catalog with families has it.
    static constexpr wchar_t kUnpublished[] = L"13";

    /// The offered media; "!" marks a conflict.
    template <typename Filter>
    std::string Offered(Filter filter)
    {
        JPPaperCatalog catalog(Session());
        filter(catalog);
        std::string keys;
        for (const JPPaperCatalog::Row& row : catalog.m_rows)
            if (!row.filtered && row.key != kUnpublished)
                keys += row.key.utf8_string() + (row.constrained ? "! " : " ");
        return keys;
    }
};
INSTANTIATE_TEST_SUITE_P(Families, CatalogFilter, ::testing::Values("\"no\"", "\"yes\""));

TEST_P(CatalogFilter, KnowsWhatLiesInATray)
{
    const auto inTrays = [](JPPaperCatalog& all) {
        all.KeepRows([&](int row) { return all.m_rows[row].inTray; });
    };
    EXPECT_EQ(Offered(inTrays), "11 21 ");
}

// Gloss coating cannot go with the job's plain paper, but a medium brings its own type.
TEST_P(CatalogFilter, OnlyWhatAMediumLeavesAsItIsStandsAgainstIt)
{
    ASSERT_EQ(Model().SetControlSetting(Key::QZMediaType, L"Plain"), kOk);
    ASSERT_EQ(Model().SetControlSetting(Key::QZDuplex, L"TopTop"), kOk);
    // No row is filtered here. BySize lists 41 without a mark, so its mark comes from the settings
    // made above.
    EXPECT_EQ(Offered([](JPPaperCatalog&) {}), "11 12 21 22 23 31 32 41! ");
}

TEST_P(CatalogFilter, BySize)
{
    // The ranges are in hundredths of a point: A4 is 59500 by 84200. With checkFeed a sheet also
    // fits when turned, so the A3 media match 119100 by 84200. A range whose start exceeds its
    // end, as in the last case, switches the filter off.
    const struct {
        VYXRANGE width, height;
        bool checkFeed;
        const char* offered;
    } cases[] = {
        {{59500, 59500}, {84200, 84200}, false, "11 22 31 "},
        {{59501, 90000}, {60000, 90000}, false, "23 41 "},
        {{84200, 84200}, {119100, 119100}, false, "12 32 "},
        {{119100, 119100}, {84200, 84200}, true, "12 32 "},
        {{30000, 20000}, {0, 1}, false, "11 12 21 22 23 31 32 41 "},
    };
    for (const auto& c : cases)
        EXPECT_EQ(Offered([&](JPPaperCatalog& all) { all.SetFilters(c.width, c.height, c.checkFeed); }),
                  c.offered);
}

TEST_P(CatalogFilter, ByThePageSizesOfADropDown)
{
    // The flag of an offer says whether it is free of conflicts: A3 media come out plain, while
    // 21, which is SRA3, gets the mark. The last argument lets in 23, whose size is a custom one.
    const std::vector<JPPaperCatalog::Offer> sizes = {{L"A3", true}, {L"SRA3", false}};
    EXPECT_EQ(Offered([&](JPPaperCatalog& all) { all.SetTabMediaFilter(sizes, false, false); }),
              "12 21! 32 ");
    EXPECT_EQ(Offered([&](JPPaperCatalog& all) { all.SetTabMediaFilter(sizes, false, true); }),
              "12 21! 23 32 ");
    EXPECT_EQ(Offered([&](JPPaperCatalog& all) { all.SetTabMediaFilter(sizes, true, true); }), "");
}

TEST_P(CatalogFilter, ByTheEntriesOfADropDownAndWithinAFamilyByTheJobsSize)
{
    const std::vector<JPPaperCatalog::Offer> entries = {{L"22", false}, {L"200", false}};
    EXPECT_EQ(Offered([&](JPPaperCatalog& all) { all.SetMixedMedia(entries, {true, true}); }), "22! ");
}
}  // namespace
