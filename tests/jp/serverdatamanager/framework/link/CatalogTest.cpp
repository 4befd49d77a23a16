/*
 * Reads paper catalogs through the link from a test server whose data can be patched and whose
 * functions can be told to fail. A read takes two passes over the same map and column list: the
 * first creates the entries and the second completes them, so their order matters. Plain catalogs
 * map media to entries, while family catalogs map families to member media. The tests check the
 * finished values, the fallbacks for data the server lacks, and which failures must reach the
 * caller.
 */
#include "LinkFixture.h"

namespace
{
// The inherited constructors let a derived fixture pass the name of another sample to the
// connection.
class Catalog : public ConnectedTest
{
protected:
    using ConnectedTest::ConnectedTest;

    // The second pass runs only if the first returned 0, and the code of the failing pass is
    // returned unchanged, which lets the fault table compare it with the injected one.
    long ReadEntries()
    {
        const long result = link->BlockGetPCData(id, catalog, columns);
        return result != 0 ? result : link->BlockGetFullPCData(id, catalog, columns);
    }

    long ReadFamilies()
    {
        const long result = link->BlockGetPCFamilyData(id, catalog, columns);
        return result != 0 ? result : link->BlockGetFullPCFamilyData(id, catalog, columns);
    }

    // "(none)" tells a missing column from one that is present but empty.
    static String Column(const CPCFamilyData& entry, const String& key)
    {
        const auto found = entry.m_mapColumnValues.find(key);
        return found == entry.m_mapColumnValues.end() ? String(L"(none)") : found->second.value;
    }

    PCDataMap catalog;
    KeyValues columns;
};

struct FamilyCatalog : Catalog {
    FamilyCatalog() : Catalog("sample-families") {}
};

// Turns the compared fields into one text, so a mismatch prints both sides in full. The member map
// is left out, which lets a family be compared with one of its members.
std::string Describe(const CPCFamilyData& entry)
{
    return PrintToString(
        std::tuple(entry.m_strName, entry.m_bInTray, entry.m_vecPPDKeyValues, entry.m_mapColumnValues));
}
}  // namespace

TEST_F(Catalog, HasThePublishedEntriesWithTheirTraysAndSizes)
{
    // With German chosen, column titles and values are translated, while the columns starting with
    // Internal keep the English values.
    Reconnect(L"de");
    ASSERT_EQ(ReadEntries(), 0);
    EXPECT_THAT(catalog, AllOf(SizeIs(8), Not(Contains(Key("13")))));
    EXPECT_THAT(columns, Contains(KeyValue(L"Dimension", L"Format")));
    EXPECT_TRUE(catalog[L"11"].m_bInTray);
    EXPECT_FALSE(catalog[L"12"].m_bInTray);
    EXPECT_EQ(Column(catalog[L"11"], L"TrayNo"), "1,3");
    EXPECT_EQ(Column(catalog[L"11"], L"MediaColorName"), L"Weiß");
    EXPECT_EQ(Column(catalog[L"11"], L"InternalMediaColorName"), "White");
    EXPECT_EQ(Column(catalog[L"11"], L"InternalFeedDirection"), "LEF");
    EXPECT_EQ(catalog[L"23"].m_vecPPDKeyValues.at(1), KeyValue(L"CustomPageSize", L"879.000000 652.000000"));
}

TEST_F(Catalog, WithoutTheTrayListTheTrayColumnDecides)
{
    // Fault -100 on the tray list counts as having no list, so the direct call below also returns
    // 0. Fault -9 on the same function does reach the caller, as the fault table shows.
    server.Fail("PCAT_getAllTrayInfo", -100);
    server.Set("catalog.json", "/entries/7/values", "{}");
    ASSERT_EQ(ReadEntries(), 0);
    EXPECT_TRUE(catalog[L"21"].m_bInTray);
    EXPECT_FALSE(catalog[L"22"].m_bInTray);
    TrayMap trays;
    EXPECT_EQ(link->BlockGetAllPCTrayInfo(id, trays), 0);
}

TEST_F(FamilyCatalog, HasItsMembersWhicheverWayTheRowsCome)
{
    String supported;
    EXPECT_EQ(link->BlockGetValueFromSysConfig(id, L"IsFamilySupportedServer", supported), 0);
    EXPECT_EQ(supported, "yes");
    ASSERT_EQ(ReadFamilies(), 0);
    ASSERT_THAT(catalog, ElementsAre(Key("100"), Key("200"), Key("300"), Key("400")));
    const CPCData& coated = catalog[L"200"];
    ASSERT_THAT(coated.m_mapFamilies, ElementsAre(Key("21"), Key("22"), Key("23")));
    // A family shows the values of its first member, here 21.
    EXPECT_EQ(Describe(coated), Describe(coated.m_mapFamilies.at(L"21")));
    EXPECT_EQ(Column(coated, L"DescriptiveName"), "Coated gloss 170");
    EXPECT_TRUE(coated.m_bInTray);
    EXPECT_FALSE(catalog[L"300"].m_bInTray);
    // The page size is in points with the longer side first: 310 / 25.4 * 72 = 878.74 and 230 /
    // 25.4 * 72 = 651.97, rounded to 879 and 652.
    EXPECT_THAT(coated.m_mapFamilies.at(L"23").m_vecPPDKeyValues,
                IsSupersetOf({KeyValue(L"QZSizeName", L"230 x 310 mm"),
                              KeyValue(L"CustomPageSize", L"879.000000 652.000000")}));

    PCDataMap atOnce;
    KeyValues sameColumns;
    // Reading single rows now fails, so the Ex calls can succeed only by fetching the rows
    // together. Their members must still equal those read one by one.
    server.Fail("PCAT_getRowForMID", -4);
    ASSERT_EQ(link->BlockGetPCFamilyDataEx(id, atOnce, sameColumns), 0);
    ASSERT_EQ(link->BlockGetFullPCFamilyDataEx(id, atOnce, sameColumns), 0);
    for (const auto& [key, family] : catalog)
        for (const auto& [media, member] : family.m_mapFamilies)
            EXPECT_EQ(Describe(atOnce[key].m_mapFamilies[media]), Describe(member));
}

TEST_F(FamilyCatalog, AMemberThatCannotBeReadLeavesNoTrace)
{
    // The fault hits one call. That member is dropped, the read still succeeds, and the family
    // takes its size from a member that could be read.
    server.Fail("PCAT_getPPDValues", -4, 1);
    ASSERT_EQ(ReadFamilies(), 0);
    EXPECT_THAT(catalog[L"100"].m_mapFamilies, ElementsAre(Key("12"), Key("13")));
    EXPECT_EQ(StrUtl::GetValue(catalog[L"100"].m_vecPPDKeyValues, L"QZSizeName"), "A3");
}

TEST_F(Catalog, AHalfReadCatalogIsNeverASuccess)
{
    const struct {
        const char* function;
        // skip is the number of calls that succeed before the fault, so skip 4 fails the fifth
        // call. After a first-pass failure the catalog is empty, but after a second-pass failure
        // it keeps its unfinished entries; callers must go by the result and not by whether the
        // map is filled.
        int fault, skip;
        bool families, firstPass;
    } kCases[] = {
        {"PCAT_getInternalValueForMID", -9, 3, false, true},
        {"PCAT_getPPDValues", -102, 6, false, true},
        {"PCAT_getAllTrayInfo", -9, 0, false, false},
        {"PCAT_getRowForMID", -4, 2, false, false},
        {"PCAT_getPPDValues", -9, 4, true, true},
        {"PCAT_getRowForMID", -102, 15, true, false},
        {"PCAT_getRowForMID", -4, 10, true, false},
    };
    for (const auto& row : kCases) {
        SCOPED_TRACE(Message() << row.function << ' ' << row.skip);
        // Old faults go before reconnecting so that they cannot disturb it, and the shared map is
        // cleared so that entries of the previous case do not count.
        server.ClearFaults();
        Reconnect();
        catalog.clear();
        server.Fail(row.function, row.fault, 1, row.skip);
        EXPECT_EQ(row.families ? ReadFamilies() : ReadEntries(), row.fault);
        EXPECT_EQ(catalog.empty(), row.firstPass);
    }
}

TEST_F(Catalog, OptionalPaperIsEnabledUnlessTheServerSaysOtherwise)
{
    for (const auto& [json, result, expected] :
         {std::tuple("\"yes\"", 0, true), {"\"YES\"", 0, false}, {"null", -3014, true}}) {
        server.Patch("server.json", std::string(R"({"sysconfig": {"OptionalPaperSize": )") + json + "}}");
        // Starting from the opposite value exposes a call that leaves the output untouched. The
        // null setting returns an error and still has to set true, whereas "YES" is no match for
        // the lower-case "yes" and disables the option.
        bool enabled = !expected;
        EXPECT_EQ(link->BlockGetPCOptPaperEnabled(id, enabled), result);
        EXPECT_EQ(enabled, expected) << json;
    }
}
