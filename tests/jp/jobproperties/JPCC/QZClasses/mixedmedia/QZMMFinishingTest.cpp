/*
 * Checks the part that decides which finishing may change within a job and whether a set of sheets
 * suits the finisher. The printer gets fold and punch options and constraint lines added to the
 * common description. The tests first ask for groups and kinds of finishing, then for the partner
 * size of a Z fold, and then run tables of sheet counts and sizes against the limits. The last one
 * asks by the id of a subset, where the subset's own finishing is added to what the caller passes
 * in.
 */
#include "MixedMediaModel.h"
#include "tests/jp/core/PrintString.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace
{
// The first constraint line holds a named group of three limits for stapling, the second asks for
// a feed direction when folding. The last two are malformed, one without its closing bracket and
// one without a group, and must set no limit: the row with 50 stapled A4 sheets passes despite a
// least width of 40000.
constexpr char kFinisher[] = R"PPD(*%PaperFeedDirection A3: ShortEdge
*OpenUIVYX *QZFold/Fold: PickOne
*%VYXGroupName: "FPFinishing|FPFold"
*%VYXFlags: "MMFinish"
*DefaultQZFold: False
*QZFold False/Off: ""
*QZFold HalfZFold/Half Z: ""
*QZFold HalfZFoldLargeMedia/Half Z of large sheets: ""
*CloseUIVYX: *QZFold
*OpenUIVYX *QZPunch/Punch: PickOne
*%VYXGroupName: "FPFinishing|FPPunch"
*DefaultQZPunch: False
*QZPunch False/Off: ""
*CloseUIVYX: *QZPunch
*%VYXSpecialOption *QZFinishConstraints: "stapling (QZStapler,2Left|MaxSheets,50|MinSheets,2|MaxPaperHeight,100000)"
*%VYXSpecialOption *QZFinishConstraints: "(*QZFold,HalfZFoldLargeMedia|FeedDir,SEF)"
*%VYXSpecialOption *QZFinishConstraints: "(QZStapler,2Left|MinPaperWidth,40000"
*%VYXSpecialOption *QZFinishConstraints: "no group"
)PPD";

// The base class has loaded the printer by the time finishing is bound, which refers into its
// settings.
struct FinishingPrinter : MixedMediaJobs {
    FinishingPrinter() : MixedMediaJobs(1, kFinisher), finishing(settings.m_finishing) {}

    const QZMMFinishing& finishing;
};
}  // namespace

// The fold and the stapler carry the flag for finishing within mixed media, the punch does not,
// and that decides about the list.
TEST(MMFinishing, KnowsWhatMayVaryWithinAJob)
{
    const FinishingPrinter printer;
    KeyValues list;
    printer.finishing.GetSubGroups(list);
    ASSERT_EQ(list.size(), 2u) << "punching is the same for the whole job";
    EXPECT_EQ(list[0].key, Key::FPFold);
    EXPECT_EQ(list[1].key, Key::FPStapler);
    list.clear();
    EXPECT_TRUE(printer.finishing.GetKeysInSubGroup(Key::FPFold, list));
    // An unknown group is no error and adds nothing, so the list still holds the one key from the
    // call before.
    EXPECT_TRUE(printer.finishing.GetKeysInSubGroup(L"unknown", list));
    EXPECT_THAT(list, ElementsAre(KeyValue(Key::QZFold, L"Fold")));

    // For stapling and punching the key alone decides, even with the value "False". For a fold the
    // value counts as well: just the one for large media is a half Z fold, and under another key
    // it means nothing.
    const std::tuple<KeyValue, FinishType> types[] = {
        {{Key::QZStapler, L"False"}, FINISH_STAPLE_OR_PUNCH},
        {{Key::QZPunchEdge, L""}, FINISH_STAPLE_OR_PUNCH},
        {{Key::QZFold, L"HalfZFoldLargeMedia"}, FINISH_HALF_Z_FOLD},
        {{Key::QZFold, L"HalfZFold"}, FINISH_NONE},
        {{Key::QZDuplex, L"HalfZFoldLargeMedia"}, FINISH_NONE},
    };
    for (const auto& [setting, expected] : types) {
        FinishType type = FINISH_NONE;
        EXPECT_TRUE(printer.finishing.GetFinishType(setting.key, setting.value, &type));
        EXPECT_EQ(type, expected) << setting.key.utf8_string() << " " << setting.value.utf8_string();
    }
    // An empty value is refused, and the caller may pass no place for the type.
    EXPECT_FALSE(printer.finishing.GetFinishType(Key::QZFold, L"", nullptr));
}

// A Z fold pairs two sheets where the long side of the small one matches the short side of the
// large one, as A4 with 595 by 842 and A3 with 842 by 1191. Orientation does not matter, and a few
// points of difference are allowed: a width of 600 still passes for 595, but 601 does not.
TEST(MMFinishing, FindsTheOtherSizeOfAZFold)
{
    const FinishingPrinter printer;
    const struct {
        const char* size;
        const char* partner;
        bool isDocumentSize;
    } cases[] = {
        {"A4", "A3", true},      {"A3", "A4", false},    {"839 1191", "A4", false}, {"1191 842", "A4", false},
        {"600 842", "A3", true}, {"601 842", "", false}, {"Letter", "", false},     {"unknown", "", false},
    };
    for (const auto& row : cases) {
        // Both results start with wrong values, so rows without a partner show that the call
        // clears them.
        String partner = L"old";
        bool isDocumentSize = true;
        EXPECT_EQ(printer.finishing.GetZFoldPPDSheetSizeInfo(row.size, partner, &isDocumentSize),
                  *row.partner != 0);
        EXPECT_EQ(partner, row.partner) << row.size;
        EXPECT_EQ(isDocumentSize, row.isDocumentSize) << row.size;
    }
}

// The returned value says whether the limits could be checked, not whether they hold: 51 sheets
// give true together with a flag.
TEST(MMFinishing, LimitsOfTheFinisher)
{
    const FinishingPrinter printer;
    const KeyValue a4(Key::PageSize, L"A4");
    const KeyValue stapled(Key::QZStapler, L"2Left");
    const KeyValue notStapled(Key::QZStapler, L"False");
    const KeyValue folded(Key::QZFold, L"HalfZFoldLargeMedia");
    // With 60 sheets of A3 both the count of 50 and the height are exceeded, and the flag of the
    // height remains because it comes last in its group; flags are not added up. In the fold rows
    // A4 fails and A3 passes, since the printer states the short edge for A3 alone.
    const struct {
        const char* name;
        KeyValues settings;
        int flags;
        bool checked;
    } cases[] = {
        {"no number of sheets", {a4, stapled}, FINISH_NO_SHEET_COUNT, false},
        {"no page size", {{"SheetCount", "60"}, stapled}, 0, false},
        {"within the limits", {{"SheetCount", "50"}, a4, stapled}, 0, true},
        {"too many sheets", {{"SheetCount", "51"}, a4, stapled}, FINISH_TOO_MANY_SHEETS, true},
        {"too few", {{"SheetCount", "1"}, a4, stapled}, FINISH_TOO_FEW_SHEETS, true},
        {"the condition does not hold", {{"SheetCount", "60"}, a4, notStapled}, 0, true},
        {"the last broken limit of a group counts",
         {{"SheetCount", "60"}, {Key::PageSize, "A3"}, stapled},
         FINISH_TOO_HIGH,
         true},
        {"an unknown size breaks no limit", {{"SheetCount", "9"}, {Key::PageSize, "?"}, stapled}, 0, true},
        {"the wrong edge first",
         {{"SheetCount", "9"}, a4, notStapled, folded},
         FINISH_NEEDS_SHORT_EDGE_FEED,
         true},
        {"the right edge first", {{"SheetCount", "9"}, {Key::PageSize, "A3"}, notStapled, folded}, 0, true},
    };
    for (const auto& row : cases) {
        // No flag has this value, so a call that left the result unwritten would fail even where
        // no limit is broken.
        int flags = -1;
        EXPECT_EQ(printer.finishing.IsConstrained({}, row.settings, &flags), row.checked) << row.name;
        EXPECT_EQ(flags, row.flags) << row.name;
    }
}

// Sizes are compared within the range and nowhere else. A difference below 5 points counts as
// equal, so 504.9 goes with 500 and 505 does not; with heightOnly the width is ignored. Tab sheets
// are passed over, although LetterTab is 36 points wider than Letter, and sheets without a known
// size do not make a set mixed.
TEST(MMFinishing, ASetHasSheetsOfOneSize)
{
    const FinishingPrinter printer;
    const struct {
        const char* name;
        const char* range;
        Strings sheets;
        bool heightOnly;
        bool mixed;
    } cases[] = {
        {"one sheet", "5", {"A4", "A3"}, false, false},
        {"the same size", "1-3", {"A4", "595 842", "A4"}, false, false},
        {"another size", "1-2", {"A4", "A5"}, false, true},
        {"in the middle", "1-4", {"A4", "A4", "A5", "A5"}, false, true},
        {"beyond the range", "1-2", {"A4", "A4", "A5"}, false, false},
        {"4 points wider", "1-2", {"500 842", "504.9 842"}, false, false},
        {"5 points wider", "1-2", {"500 842", "505 842"}, false, true},
        {"5 points wider, folded", "1-2", {"500 842", "505 842"}, true, false},
        {"a tab among the sheets", "1-3", {"Letter", "LetterTab", "Letter"}, false, false},
        {"another size behind a tab", "1-4", {"Letter", "LetterTab", "Letter", "A5"}, false, true},
        {"an unknown sheet", "1-3", {"A4"}, false, false},
    };
    for (const auto& row : cases) {
        KeyValues settings;
        // The number in the key comes from the list before it grows, so the first sheet is
        // SheetSize0 while ranges count from 1.
        for (const String& sheet : row.sheets)
            settings.emplace_back("SheetSize" + std::to_string(settings.size()), sheet);
        EXPECT_EQ(printer.finishing.IsMixedPageSizeSet({}, row.range, settings, row.heightOnly), row.mixed)
            << row.name;
    }
}

// The settings passed in name no stapler; it has to come from the subset with the given id.
TEST(MMFinishing, HostsAskAboutASubset)
{
    FinishingPrinter printer;
    printer.Job(-1).AddSetting(MM_FINISHING_SUBSET, {{Key::QZStapler, L"2Left"}}, L"", false, 1);
    const KeyValues settings = {{"SheetCount", "60"}, {Key::PageSize, "A4"}};
    int flags = 0;
    // Entry 1 is the subset just added, and the call wants its id, not its index. Its stapling
    // limits the set to 50 sheets, so 60 are too many.
    EXPECT_TRUE(printer.info.CheckNonUIFinishingConstraints(printer.Job(-1).ConvertIndexToMediaId(1),
                                                            settings, &flags));
    EXPECT_EQ(flags, FINISH_TOO_MANY_SHEETS);
    // The whole job is not stapled, so the same 60 sheets break no limit, and the flag from the
    // call before must be reset.
    EXPECT_TRUE(printer.info.CheckNonUIFinishingConstraints(99, settings, &flags));
    EXPECT_EQ(flags, 0) << "an unknown id stands for the whole job";
}
