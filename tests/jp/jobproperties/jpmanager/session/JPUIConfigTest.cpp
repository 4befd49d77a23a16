/*
 * Checks that a JPUIConfig survives the trip through its key and value pairs. The tests fill a
 * config, take its pairs with GetUIConfig and feed them to a new one through the Loaded helper,
 * then compare texts or getters. Damaged or short values must fall back to defaults, and unknown
 * keys must pass through unchanged.
 */
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/jpmanager/session/JPUIConfig.h"
#include "tests/jp/core/PrintString.h"

#include <gtest/gtest.h>

namespace
{
JPUIConfig Loaded(const KeyValues& pairs)
{
    JPUIConfig config;
    config.SetUIConfig(pairs);
    return config;
}

TEST(UIConfig, WritesWhatItHasReadAndKeepsWhatTheTextLacks)
{
    const struct {
        const wchar_t *key, *read, *written;
    } cases[] = {
        {L"JPUILocSize", L"5,-7,800,600,1", L"5,-7,800,600,1"},
        {L"JPUILocSize", L"5,7", L"5,7,750,900,0"},
        {L"JPUILocSize", L"5;7,9", L"5,60,750,900,0"},
        {L"MixedMediaDlgLoc", L"1,2,3,4,5,6,7,8,9,10", L"1,2,3,4,5,6,7,8,9,10"},
        {L"MixedMediaDlgLoc", L"", L"-1,-1,-1,-1,-1,-1,-1,-1,600,460"},
        {L"JPPaperCatalogUISize", L"x", L"-1,-1,700,460"},
        {L"MixedMediaTabHeaderTextWidth", L"wide", L"0"},
        {L"MixedMediaShowTabs", L"7", L"1"},
        {L"CustomPageSize", L"652.00 879.00", L"652.00 879.00"},
        {L"JPPaperCatalogHeaderKey", L"0200,Name", L"0200,Name,0"},
        {L"CustomColor12", L"255", L"255"},
        {L"CustomColor16", L"255", L""},
        {L"CustomColor-1", L"255", L""},
        {L"MixedMediaListCtrlWidth", L"300", L""},
        {L"OfALaterVersion", L"a,b", L"a,b"},
    };
    // Each row is read into a config of its own. With "5,7" the three missing fields are written
    // as 750, 900 and 0; with "5;7,9" just the leading 5 counts, and the top edge becomes 60.
    for (const auto& row : cases) {
        const KeyValues written = Loaded({KeyValue(row.key, row.read)}).GetUIConfig(true);
        EXPECT_EQ(StrUtl::GetValue(written, row.key), String(row.written)) << row.key << "=" << row.read;
    }
}

TEST(UIConfig, DoesNotGrowFromSessionToSession)
{
    JPUIConfig config;
    config.m_szBasicControlKeys = {L"*QZDuplex", L"*PageSize"};
    config.m_mixedMediaHeaderWidths = {80, 120};
    config.m_szBookletCustomCoverSizes = {L"900 600"};
    config.m_customColors[3] = 0xFF;
    config.AddPCHeaderInfo(L"Size", 120, true, true);
    config.UpdateSummaryHeaderStatus(L"FPMedia", true);

    const KeyValues first = config.GetUIConfig(true);
    // Writing must not add to the config, so a second call gives the same pairs; reading them back
    // must not double the lists either.
    EXPECT_EQ(config.GetUIConfig(true), first);
    EXPECT_EQ(Loaded(first).GetUIConfig(true), first);
    EXPECT_EQ(Loaded(first).m_szBasicControlKeys, config.m_szBasicControlKeys);
    // The argument false leaves the custom colors out.
    EXPECT_FALSE(Loaded(config.GetUIConfig(false)).m_customColors[3]);
}

TEST(UIConfig, CatalogColumnsMayHaveCommasInTheirKeys)
{
    // The first digit says whether the column is shown and the rest is its width: "1120" is shown
    // and 120 wide, "0200" is hidden and 200 wide. A final ",1" marks the sorted column, so the
    // key between them may contain commas.
    const JPUIConfig config = Loaded(
        {{L"JPPaperCatalogHeaderKey", L"0200,Name"}, {L"JPPaperCatalogHeaderKey", L"1120,Size, mm,1"}});
    int width = 0;
    bool shown = false, sorted = false;
    config.GetPCHeaderInfo(L"Size, mm", width, shown, sorted);
    EXPECT_EQ(std::tuple(width, shown, sorted), std::tuple(120, true, true));
    config.GetPCHeaderInfo(L"Name", width, shown, sorted);
    EXPECT_EQ(std::tuple(width, shown, sorted), std::tuple(200, false, false));
    EXPECT_EQ(config.GetPCSortHeaderKey(), String(L"Size, mm"));
}

TEST(UIConfig, SubGroupsStartOpenButForTheSummaryAndTheLongColorOnes)
{
    JPUIConfig config;
    EXPECT_TRUE(config.GetSubHeaderStatus(L"FPStapler"));
    EXPECT_FALSE(config.GetSubHeaderStatus(L"FPColorInput"));
    EXPECT_FALSE(config.GetSummaryHeaderStatus(L"FPMedia"));

    // Both groups are set against their defaults, otherwise the reloaded config would pass without
    // having read anything.
    config.UpdateSubHeaderStatus(L"FPStapler", false);
    config.UpdateSummaryHeaderStatus(L"FPMedia", true);
    const JPUIConfig next = Loaded(config.GetUIConfig(false));
    EXPECT_FALSE(next.GetSubHeaderStatus(L"FPStapler"));
    EXPECT_TRUE(next.GetSummaryHeaderStatus(L"FPMedia"));
}
}  // namespace
