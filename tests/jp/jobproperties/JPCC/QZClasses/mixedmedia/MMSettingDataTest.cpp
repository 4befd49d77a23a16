/*
 * Exercises MMSettingData, an ordered list of entries that give page ranges, covers, inserts and
 * tabs their own settings. Entry 0 is the finishing subset of the whole job, and later entries
 * carry a media id that stays with them when they move, so an id and a position in m_entries are
 * different things. Most tests build a list, change it and compare the text that Ranges makes of
 * it, which shows kind, order and pages at once. Others follow conversions there and back: insert
 * notation, covers folded for imposition, and duplex values kept by sheet.
 */
#include "MixedMediaGenerator.h"
#include "jp/core/StrUtl.h"

#include <gtest/gtest.h>

namespace
{
constexpr auto kNone = static_cast<const wchar_t*>(L"");

// Writes each entry as kind:range, so a fresh list gives "11:", the finishing subset without
// pages. The kinds that occur below are 2 for the back cover, 3 for page ranges, 4 for PDF tabs, 5
// for blank inserts, 7 for tab inserts and 11 for finishing subsets. A changed enum value would
// break these texts.
String Ranges(const MMSettingData& data)
{
    wxString text;
    for (const QZMMSetting& entry : data.m_entries)
        text += wxString::Format("%d:%s ", static_cast<int>(entry.m_kind), entry.m_paperRange);
    return text.Trim();
}

void AddPages(MMSettingData& data, const char* range, const KeyValues& properties = {})
{
    // ASSERT_EQ leaves just this helper, not the test that called it. A refused range marks the
    // test as failed, but its later lines still run.
    ASSERT_EQ(data.AddSetting(MM_PAGE_RANGE, properties, range, true, 1), kOk) << range;
}

// The numbers are media ids as DeleteMixedMedia expects them, not positions in m_entries.
wxArrayInt Ids(std::initializer_list<int> ids)
{
    wxArrayInt list;
    for (const int id : ids)
        list.push_back(id);
    return list;
}
}  // namespace

TEST(MMSettingData, StartsWithTheFinishingSubsetOfTheWholeJob)
{
    MMSettingData data;
    ASSERT_EQ(data.m_entries.size(), 1u);
    EXPECT_EQ(data.m_entries[0].m_mediaId, 0);
    EXPECT_FALSE(data.HasSettings());

    AddPages(data, "1-3");
    EXPECT_TRUE(data.HasSettings());
    // Reset brings back the lone finishing subset and also restarts the ids, so the next entry
    // gets 1 again.
    data.Reset();
    EXPECT_EQ(Ranges(data), "11:");
    AddPages(data, "1");
    EXPECT_EQ(data.m_entries[1].m_mediaId, 1);
}

TEST(MMSettingData, RefusesRangesThatCannotBe)
{
    MMSettingData data;
    // The last page closes open ranges: "12-" becomes "12-20". Blanks are dropped as well.
    data.m_lastPage = 20;
    AddPages(data, "1, 4-7, 12-");
    EXPECT_EQ(data.m_entries[1].m_paperRange, "1,4-7,12-20");

    // Entry 1 now holds 1, 4-7 and 12-20 of 20 pages. So 5 overlaps, 2-21 passes the end, and
    // "3,2" runs backwards. A blank insert takes single pages, which makes the hyphen in "2-3" a
    // bad character.
    const struct {
        enumMMSettingType kind;
        const char* range;
        ERR_RANGECODE code;
    } refused[] = {
        {MM_PAGE_RANGE, "5", ERR_RANGE_OVERLAP}, {MM_PAGE_RANGE, "2-21", ERR_RANGE_OVERLIMIT},
        {MM_PAGE_RANGE, "3,2", ERR_RANGE_ORDER}, {MM_PAGE_RANGE, "2 3", ERR_RANGE_SYNTAX},
        {MM_PAGE_RANGE, "0", ERR_RANGE_BADPAGE}, {MM_BLANK_INSERT, "2-3", ERR_RANGE_BADCHAR},
        {MM_TAB_INSERT, "x", ERR_RANGE_SYNTAX},
    };
    const MMSettingData before = data;
    for (const auto& [kind, range, code] : refused) {
        EXPECT_EQ(data.AddSetting(kind, {}, range, true, 1), kFailed) << range;
        EXPECT_EQ(data.m_lastRangeCode, code) << range;
        // The overlap case is left out because entry 1 itself owns page 5, which is no conflict
        // when that entry is updated. The insert kinds are left out because entry 1 is a page
        // range.
        if (kind == MM_PAGE_RANGE && code != ERR_RANGE_OVERLAP) {
            EXPECT_EQ(data.UpdateSetting(1, {{Key::QZDuplex, L"False"}}, range, true, 1, true), kFailed)
                << range;
            EXPECT_EQ(data.m_lastRangeCode, code) << range;
        }
    }
    // A refused call must leave the list untouched, whether it was an add or an update.
    EXPECT_TRUE(data.IsSame(before));

    // An entry may keep its own pages, and entries may share a sheet.
    EXPECT_EQ(data.UpdateSetting(1, {}, "1, 4-8", true, 1, true), kOk);
    EXPECT_EQ(data.m_entries[1].m_paperRange, "1,4-8");
    // The pages must be free, but "2,2" names the same sheet twice and is accepted.
    EXPECT_EQ(data.AddSetting(MM_PAGE_RANGE, {{L"PageRange", L"2,2"}}, "9", true, 1), kOk);
}

TEST(MMSettingData, KeepsThePadBackCoverLast)
{
    MMSettingData data;
    // The Padding property marks this insert as the pad back cover. It is added first on purpose:
    // entries added or reordered later must still end up before it.
    data.AddSetting(MM_BLANK_INSERT, {{Key::Padding, L"BackCover"}}, "-1", false, 1);
    AddPages(data, "3");
    data.AddNewSetting(MM_PAGE_RANGE, {}, "5");
    EXPECT_EQ(Ranges(data), "11: 3:3 3:5 5:-1");
    data.ReorderRanges({{"3", "1"}});
    EXPECT_EQ(Ranges(data), "11: 3:5 3:3 5:-1");
    // While the page entries exist the call returns false. The insert took id 1, so deleting ids 2
    // and 3 removes both page entries, and the same call then returns true.
    EXPECT_FALSE(data.EnablePadBackCover(false));
    data.DeleteMixedMedia(Ids({2, 3}));
    EXPECT_TRUE(data.EnablePadBackCover(false));
}

TEST(MMSettingData, MovesRangesBetweenEntries)
{
    MMSettingData data;
    AddPages(data, "1-3");
    AddPages(data, "5,9", {{Key::QZDuplex, L"False"}});
    // Page 5 already belongs to entry 2, but an insert does not claim the page it stands at.
    data.AddSetting(MM_BLANK_INSERT, {}, "5", false, 1);
    EXPECT_TRUE(data.AddRange(1, "4"));
    EXPECT_TRUE(data.AddRange(3, "5"));
    EXPECT_TRUE(data.AddRange(2, "7, 11"));
    EXPECT_FALSE(data.AddRange(1, kNone));
    EXPECT_FALSE(data.AddRange(-1, "7"));
    // Added pages are sorted in and joined: 1-3 and 4 give 1-4, while 7 and 11 fall around 9. The
    // insert keeps 5 twice. An empty range and a negative entry were refused without a trace.
    EXPECT_EQ(Ranges(data), "11: 3:1-4 3:5,7,9,11 5:5,5");

    // A whole entry moves and keeps its id; a part becomes an entry of its own.
    data.ReorderRanges({{"9", "2"}, {"1-4", "1"}});
    EXPECT_EQ(Ranges(data), "11: 3:5,7,11 5:5,5 3:9 3:1-4");
    // The range 1-4 was the whole of its entry, so its id 1 went along to the end. Page 9 was
    // split off and needs a new id, which the loop below checks for duplicates.
    EXPECT_EQ(data.m_entries[4].m_mediaId, 1);
    std::set<int> ids;
    for (const QZMMSetting& entry : data.m_entries)
        EXPECT_TRUE(ids.insert(entry.m_mediaId).second);

    // ResetRanges empties the ranges of the other entries first. "7-8" then goes to the entry with
    // id 1, which now stands last, and 99 names no entry and is dropped.
    data.ResetRanges({{"7-8", "1"}, {"3", "99"}});
    EXPECT_EQ(Ranges(data), "11: 3: 5: 3: 3:7-8");
}

TEST(MMSettingData, TakesInsertsBackAsTheyWereRead)
{
    for (const auto& [before, count, range] :
         {std::tuple(true, 1, L"^7,^12"), {false, 1, L"7^,12^"}, {false, 3, L"7^*3,12^*3"}}) {
        // The caret shows the side of the page: "^7" is before page 7 and "7^" after it. "*3" is
        // added for three sheets.
        MMSettingData data;
        data.AddSetting(MM_BLANK_INSERT, {}, "7,12", before, count);
        const QZMMSetting& entry = data.m_entries[1];
        // Both setters must understand the notation that ConvertInsertRange writes. entry refers
        // into m_entries across the calls, so the test relies on them changing the entry in place.
        for (const auto handBack : {&MMSettingData::SetRanges, &MMSettingData::ResetRanges}) {
            (data.*handBack)({{range, L"1"}});
            EXPECT_EQ(QZMMSetting::ConvertInsertRange(entry.m_paperRange, entry.m_insertBefore,
                                                      entry.m_insertCount),
                      range);
        }
    }
}

TEST(MMSettingData, DeletesEachEntryOnce)
{
    MMSettingData data = NewMixedMedia();
    data.UpdateCoverSetting(MM_FRONT_COVER, true);
    data.UpdateCoverSetting(MM_BACK_COVER, true);
    AddPages(data, "3");
    data.m_coverSettingsSame = true;
    // kFrontCoverId and 1 both name the front cover, the first entry added, and 77 names nothing.
    // One entry goes, and the back cover and page 3 stay. Without a front cover the two covers can
    // no longer count as the same.
    data.DeleteMixedMedia(Ids({kFrontCoverId, 1, 77}));
    EXPECT_EQ(Ranges(data), "11: 2:-1 3:3");
    EXPECT_FALSE(data.m_coverSettingsSame);
}

TEST(MMSettingData, CopiesAreIndependent)
{
    MMSettingData data;
    AddPages(data, "1");
    AddPages(data, "2");
    MMSettingData copy;
    copy.CopySettings(data);
    EXPECT_EQ(copy.m_nextMediaId, 4);
    copy.AddRange(1, "3");
    EXPECT_EQ(data.m_entries[1].m_paperRange, "1");
    // Copying an object onto itself must not empty the list before it is read.
    copy.CopySettings(copy);
    EXPECT_EQ(Ranges(copy), "11: 3:1,3 3:2");

    data.DeleteSetting(1);
    // An id of 9 is set by hand. The copy must continue at 10, past the highest id it took over,
    // or a new entry could get an id already in use.
    data.m_entries[1].m_mediaId = 9;
    copy.CopySettings(data);
    EXPECT_EQ(copy.m_nextMediaId, 10);
}

TEST(MMSettingData, AddsRangesForHostPrograms)
{
    MMSettingData data = NewMixedMedia();
    // The first element counts the slots that follow, so the 55 lies outside the array proper. A
    // slot of -1 asks for a new id, which is written back.
    int ids[] = {3, -1, -1, -1, 55};
    // More pages than slots: the array's end is respected.
    EXPECT_TRUE(data.AddSetting(MM_PDF_TAB, "2,4-6", ids, true));
    // Four pages meet three slots: the fourth page still gets its entry, but its id is not
    // reported.
    EXPECT_EQ(Ranges(data), "11: 4:2 4:4 4:5 4:6");
    EXPECT_EQ(ids[1], 1);
    EXPECT_EQ(ids[3], 3);
    EXPECT_EQ(ids[4], 55);
    EXPECT_TRUE(data.HasPDFTab());
    EXPECT_EQ(data.m_entries[1].m_properties.front().key, Key::TotalCuts);
    EXPECT_EQ(data.m_entries[1].GetProperty(Key::QZDuplex), "False");

    // A slot that no page needs may hold the id of any entry.
    int unused[] = {2, 0, 0};
    EXPECT_TRUE(data.AddSetting(MM_PDF_TAB, "8", unused, true));
    // Id 0 belongs to the finishing subset of the whole job, which must come through without
    // ranges and with its one property.
    EXPECT_FALSE(data.HasFinishRanges());
    EXPECT_EQ(data.m_entries[0].m_properties.size(), 1u);

    // Here the caller chooses the id. After 42 is taken, the -1 given for the back cover is
    // answered with 43.
    int cover[] = {1, 42};
    EXPECT_TRUE(data.AddSetting(MM_FRONT_COVER, "1", cover, false));
    EXPECT_EQ(data.ConvertMediaIdToIndex(42), data.GetFrontCoverSettingIdx());
    cover[1] = -1;
    EXPECT_TRUE(data.AddSetting(MM_BACK_COVER, "-1", cover, false));
    EXPECT_EQ(cover[1], 43);
    EXPECT_FALSE(data.AddSetting(MM_NONE, "1", cover, false));
}

TEST(MMSettingData, InsertsSheetsAtEachPageOfARange)
{
    MMSettingData data = NewMixedMedia();
    // This form accepts a hyphen for blank inserts and writes the pages out in one entry, while
    // tabs get one entry per page. The null pointer means that the caller wants no ids back.
    EXPECT_TRUE(data.AddSetting(MM_BLANK_INSERT, "15-17", nullptr, false));
    EXPECT_TRUE(data.AddSetting(MM_TAB_INSERT, "3,5-6", nullptr, false));
    EXPECT_EQ(Ranges(data), "11: 5:15,16,17 7:3 7:5 7:6");
}

TEST(MMSettingData, GivesEachPageOneFinishing)
{
    MMSettingData data = NewMixedMedia();
    data.AddSetting(MM_FINISHING_SUBSET, {{Key::QZStapler, L"TopLeft"}}, kNone, false, 1);
    data.AddSetting(MM_FINISHING_SUBSET, {{Key::QZStapler, L"TopLeft"}, {Key::QZPunch, L"2"}}, kNone, false,
                    1);
    // The ranges come in pairs: first the pages with the id of their entry, then the sheets they
    // lie on. Pages 1-8 lie on sheets 1-4.
    EXPECT_TRUE(data.SetFinishRanges({{"1-8", "1"}, {"1-4", ""}, {"9-16", "2"}, {"5-8", ""}}));
    // The unknown entry 77 makes the whole call fail. Entry 1 keeps pages 1-8 instead of 1-16, so
    // nothing of a failed call is applied.
    EXPECT_FALSE(data.SetFinishRanges({{"1-16", "1"},
                                       {"1-8", ""},
                                       {"5-8", "77"},  // names no entry
                                       {"1-2", ""}}));
    EXPECT_EQ(Ranges(data), "11: 11:1-8 11:9-16");

    KeyValues keys;
    data.GetFinishSetKeyValues(keys);
    ASSERT_EQ(keys.size(), 15u);
    // Staple and punch sets are numbered separately. Both entries staple, giving sets 0 and 1, but
    // just the second punches, so its punch set is number 0.
    EXPECT_EQ(KeyValues(keys.begin(), keys.begin() + 7), KeyValues({{"*StapleSet0", "1-4"},
                                                                    {"SheetRange0", "1-4"},
                                                                    {"PageRange0", "1-8"},
                                                                    {"*StapleSet1", "5-8"},
                                                                    {"*PunchSet0", "5-8"},
                                                                    {"SheetRange1", "5-8"},
                                                                    {"PageRange1", "9-16"}}));
    // Unused keys are present with an empty value and not left out.
    for (size_t i = 7; i < keys.size(); ++i)
        EXPECT_TRUE(keys[i].value.empty()) << keys[i].key.utf8_string();

    // The sheets come first here, then the pages. m_pageRange holds the sheets and m_paperRange
    // the pages. Sheets 3-4 move to entry 2, so entry 1 shrinks from 1-4 to 1-2, as no sheet may
    // have two finishings.
    EXPECT_TRUE(data.AddFinishRange(2, "3-4", "5-8"));
    EXPECT_EQ(data.m_entries[1].m_pageRange, "1-2");
    EXPECT_EQ(data.m_entries[2].m_pageRange, "3-4,5-8");
    EXPECT_FALSE(data.AddFinishRange(9, "1", "1"));
    // An entry of -1 clears the finishing ranges and counts as success, while the unknown entry 9
    // is an error.
    EXPECT_TRUE(data.AddFinishRange(-1, "1", "1"));
    EXPECT_FALSE(data.HasFinishRanges());
}

TEST(MMSettingData, WritesHeadersOfEntries)
{
    MMSettingData data = NewMixedMedia();
    KeyValues lines;
    // Two sheets after page 5 are written as "5^*2".
    EXPECT_TRUE(data.GetHeadersForMMSetting(MM_BLANK_INSERT, lines, "5", kNone, false, true, 0, 2));
    EXPECT_EQ(lines, KeyValues({{"PaperRange", "5^*2"}, {"MediaId", "0"}, {Key::QZMMInsType, "Blank"}}));
    lines.clear();
    data.UpdateCoverSetting(MM_FRONT_COVER, true);
    data.GetSettings(lines, true);
    EXPECT_EQ(StrUtl::GetValue(lines, "MediaId"), "FCover1");
    // A page range without pages has nothing to write and is refused.
    EXPECT_FALSE(data.GetHeadersForMMSetting(MM_PAGE_RANGE, lines, kNone, kNone, true, true, 0, 1));
}

TEST(MMSettingData, NumbersTabsByTheirPages)
{
    // Tabs are numbered by page, not by their place in the list. At the same page "^5" comes
    // before "5^", equal positions keep their order, and 9 comes before 10 because pages are
    // compared as numbers, not as text.
    const struct {
        std::vector<const char*> pages;
        std::vector<int> numbers;
    } cases[] = {
        {{"5^", "^5", "2^"}, {3, 2, 1}}, {{"2^", "5^", "^5"}, {1, 3, 2}}, {{"3^", "3^", "7^"}, {1, 2, 3}},
        {{"7^", "3^", "3^"}, {3, 1, 2}}, {{"10^", "9^"}, {2, 1}},
    };
    for (const auto& [pages, numbers] : cases) {
        wxArrayString texts;
        for (const char* page : pages)
            texts.push_back(page);
        wxArrayInt given;
        MMSettingData::GetPageTabNums(texts, given);
        EXPECT_EQ(std::vector<int>(given.begin(), given.end()), numbers) << pages[0] << " " << pages[1];
    }

    MMSettingData data = NewMixedMedia();
    for (const char* page : {"9", "4", "6"}) {
        data.AddSetting(MM_TAB_INSERT, {}, page, false, 1);
        AddPages(data, page);
    }
    data.UpdateTabNums();
    data.ReorderTabs();
    // The tabs are sorted among the places that tabs held, and the page entries between them stay
    // where they were.
    EXPECT_EQ(Ranges(data), "11: 7:4 3:9 7:6 3:4 7:9 3:6");
}

TEST(MMSettingData, TakesTheNumberOfTabsFromADialog)
{
    MMSettingData data = NewMixedMedia();
    data.AddSetting(MM_TAB_INSERT, {}, "5", false, 3);
    // Without a Type property the 20 is not taken over as the number of cuts. The empty range also
    // keeps the old pages and the old count of 3, although 9 is passed.
    EXPECT_EQ(data.UpdateSetting(1, {{Key::TotalCuts, L"20"}}, kNone, true, 9, true), kOk);
    EXPECT_EQ(data.m_tabCuts, 5);
    EXPECT_EQ(data.m_entries[1].m_insertCount, 3);
    EXPECT_EQ(data.m_entries[1].m_paperRange, "5");
    data.UpdateSetting(1, {{Key::TotalCuts, L"20"}, {Key::Type, L"TabPage"}}, kNone, true, 1, true);
    EXPECT_EQ(data.m_tabCuts, 20);
    EXPECT_EQ(data.UpdateSetting(7, {}, kNone, true, 1, true), kFailed);
}

TEST(MMSettingData, FoldsCoversForImpositionAndBack)
{
    MMSettingData data = NewMixedMedia();
    data.UpdateCoverSetting(MM_FRONT_COVER, true);
    AddPages(data, "3");
    data.UpdateCoverSetting(MM_BACK_COVER, true);
    data.GetFrontCoverSettingPtr()->SetSetting({Key::QZMMCover, L"PrintFront"});
    data.GetBackCoverSettingPtr()->SetSetting({Key::QZMMCover, L"PrintBack"});

    // Folding leaves one cover entry: the front cover becomes "PrintBoth", and the former modes of
    // both covers are stored in it under the two Impose keys. Unfolding depends on these.
    EXPECT_TRUE(data.ConvertCoverSettings(3, false));
    EXPECT_FALSE(data.GetCoverEnabled(MM_BACK_COVER));
    const QZMMSetting* front = data.GetFrontCoverSettingPtr();
    EXPECT_EQ(front->GetProperty(Key::QZMMCover), "PrintBoth");
    EXPECT_EQ(front->GetProperty(Key::ImposeMMFrCover), "PrintFront");
    EXPECT_EQ(front->GetProperty(Key::ImposeMMBkCover), "PrintBack");

    // A call with 2 is refused and must leave the folded cover intact, since the call with 3 after
    // it still succeeds.
    EXPECT_FALSE(data.ConvertToCoverSettings(2));
    EXPECT_TRUE(data.ConvertToCoverSettings(3));
    // The cover is looked up again after each conversion, as entries may have been replaced or
    // moved.
    EXPECT_EQ(data.GetFrontCoverSettingPtr()->GetProperty(Key::QZMMCover), "PrintFront");
    ASSERT_TRUE(data.GetCoverEnabled(MM_BACK_COVER));
    EXPECT_EQ(data.GetBackCoverSettingPtr()->GetProperty(Key::QZMMCover), "PrintBack");
    EXPECT_EQ(data.GetBackCoverSettingPtr()->m_paperRange, "-1");

    // With the back cover alone, folding must still work and its mode must survive the way back.
    data.UpdateCoverSetting(MM_FRONT_COVER, false);
    EXPECT_TRUE(data.ConvertCoverSettings(3, false));
    data.ConvertToCoverSettings(3);
    EXPECT_EQ(data.GetBackCoverSettingPtr()->GetProperty(Key::QZMMCover), "PrintBack");

    MMSettingData plain;
    EXPECT_FALSE(plain.ConvertCoverSettings(3, false));
}

TEST(MMSettingData, MakesTheFrontCoverOfABooklet)
{
    // Side1, Side2, Both and AnySide are translated, and other values, the empty one included,
    // give "None". The input type "PrePrinted" overrides what the sides say.
    const struct {
        const char *input, *front, *back, *frontMode, *backMode;
    } cases[] = {
        {"Tray", "Side1", "Both", "PrintFront", "PrintBoth"},
        {"Tray", "Side2", "AnySide", "PrintBack", "PrintAny"},
        {"Tray", "", "x", "None", "None"},
        {"PrePrinted", "Side1", "Both", "PrePrinted", "PrePrinted"},
    };
    for (const auto& [input, front, back, frontMode, backMode] : cases) {
        MMSettingData data = NewMixedMedia();
        data.ConvertSaddleCover({{Key::QZBookCoverInType, input},
                                 {Key::QZBookFrCover, front},
                                 {Key::QZBookBkCover, back},
                                 {Key::QZBookCoverTray, "Tray2"}});
        const QZMMSetting* cover = data.GetFrontCoverSettingPtr();
        ASSERT_TRUE(cover);
        EXPECT_EQ(cover->GetProperty(Key::QZMMCover), "PrintBoth");
        EXPECT_EQ(cover->GetProperty(Key::ImposeMMFrCover), frontMode);
        EXPECT_EQ(cover->GetProperty(Key::ImposeMMBkCover), backMode);
        data.ConvertToCoverSettings(1);
        EXPECT_EQ(data.GetFrontCoverSettingPtr()->GetProperty(Key::InputSlot), "Tray2");
    }
}

TEST(MMSettingData, SetsDuplexSheetBySheet)
{
    MMSettingData data = NewMixedMedia();
    KeyValues properties;
    data.GetInitSetting(MM_PAGE_RANGE, properties);
    StrUtl::SetValue(properties, {Key::QZMediaType, L"Thick"});
    // Pages 1, 3 and 5 lie on sheets 1, 2 and 3 in that order.
    properties.emplace_back(L"PageRange", L"1-3");
    AddPages(data, "1,3,5", properties);

    // The second round must change nothing: the entries are already split by sheet. "True,False"
    // gives sheet 2 the first value and sheet 3 the second, which also serves sheet 4.
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(data.SetPageDuplexRange("2-4", {Key::QZDuplex, L"True,False"}, false), 1);
        ASSERT_EQ(data.m_entries.size(), 5u);
    }
    // Sheet 2 took page 3 along, sheet 3 page 5; sheet 4 was free.
    EXPECT_EQ(Ranges(data), "11: 3:1 3:3 3:5 3:");
    EXPECT_EQ(data.m_entries[2].GetProperty(Key::QZMediaType), "Thick");
    EXPECT_EQ(data.m_entries[3].GetProperty(Key::QZDuplex), "False");

    // What is left without the duplex goes; thick paper stays.
    String text;
    // Sheets are listed from the highest down. The call also changes the list: the entry for sheet
    // 4, with no pages and nothing but its duplex value, is gone afterwards.
    data.GetPageDuplexRange(text, Key::QZDuplex);
    EXPECT_EQ(text, "4=False\n3=False\n2=True");
    EXPECT_EQ(Ranges(data), "11: 3:1 3:3 3:5");

    // Pages whose sheets are not known cannot be told by them.
    AddPages(data, "7", {{Key::QZDuplex, L"False"}});
    // Clearing the sheets makes the entry for page 7 unlisted, but it must not be dropped.
    data.m_entries.back().m_pageRange.clear();
    text.clear();
    data.GetPageDuplexRange(text, Key::QZDuplex);
    EXPECT_EQ(text, "3=False\n2=True");
    EXPECT_EQ(Ranges(data), "11: 3:1 3:3 3:5 3:7");
    data.DeleteSetting(4);

    data.UpdatePageDuplexRange("1,2", "1,0,5");
    EXPECT_EQ(data.m_entries[1].GetProperty(Key::QZDuplex), "*");
    // The return value is 1 even though "x" is no range, so it does not show that something was
    // set. The number of entries does.
    EXPECT_EQ(data.SetPageDuplexRange("x", {Key::QZDuplex, L"True"}, true), 1);
    EXPECT_EQ(data.m_entries.size(), 4u);
}

TEST(MMSettingData, APageKeepsItsPaperOnAOneSidedSheet)
{
    MMSettingData data = NewMixedMedia();
    AddPages(data, "3", {{Key::QZMediaType, L"Thick"}});
    // No sheets are known for page 3, so its place has to be worked out from the page itself.
    data.m_entries.back().m_pageRange.clear();
    data.SetPageDuplexRange("2-3", {Key::QZDuplex, L"False"}, true);
    // The entry is looked up by page because setting sheets may split entries and shift their
    // positions.
    const QZMMSetting* entry = data.GetSetting(data.FindSettingFromPage(3, MM_PAGE_RANGE));
    ASSERT_TRUE(entry);
    EXPECT_EQ(entry->GetProperty(Key::QZDuplex), "False");
    EXPECT_EQ(entry->GetProperty(Key::QZMediaType), "Thick");
}
