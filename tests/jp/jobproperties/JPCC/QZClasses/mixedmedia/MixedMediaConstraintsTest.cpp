/*
 * Tests how the entries of a mixed-media job and the other print options limit each other. Each
 * test makes its own Printer; most put an entry into a job and ask which options are then blocked,
 * which values an entry may still take, or which changes lead out of a conflict. Answers come from
 * the printer's info object or from its model, and with a single selected job the model's answer
 * changes only once Show has loaded that job. Constraints that are switched or added for a query
 * have to be back as they were afterwards, which some tests check too.
 */
#include "MixedMediaModel.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "tests/jp/core/PrintString.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

namespace
{
// Each *UIConstraints line names two options that exclude each other, and expectations below rest
// on these pairs: heavy paper with 2Left staples, blank inserts with Tray1, a PrintBoth cover with
// one-sided printing, and the insert type None with A5. The clash of Tabstock with TopTop, which
// the tests use as well, is not in this text.
constexpr char kMoreConstraints[] = R"(*UIConstraints: *QZMediaType Heavy *QZStapler 2Left
*UIConstraints: *QZMMInsType Blank *InputSlot Tray1
*UIConstraints: *QZMMCover PrintBoth *QZDuplex False
*UIConstraints: *QZMMInsType None *PageSize A5
*%VYXValue QZMixedMediaEnforceConstraints: Dovrik
)";

struct Printer : MixedMediaJobs {
    Printer() : MixedMediaJobs(2, kMoreConstraints) {}

    // Asks whether the entries of one job forbid the option. The key and value must exist in the
    // model, as the control that is found is used at once. With checkOwnControl false, an entry
    // that has its own value for the same control does not count against the option. If `out` is
    // given, it receives the constraint that blocks.
    bool IsBlocked(const KeyValue& option, int job, bool checkOwnControl, QZConstraint** out = nullptr)
    {
        const QZOptionControl* control = model->FindOptionControl(option.key);
        return info.IsJobOptionConstrained(control->GetOptionByOptionKeyword(option.value), job, control, out,
                                           checkOwnControl);
    }

    /// As the ordinary constraints see it.
    bool IsBlockedWhileInUse(const KeyValue& option)
    {
        // Starts as false, so a query that fails reads as "not blocked" and shows up only through
        // the expectation on its result.
        bool blocked = false;
        EXPECT_EQ(model->IsControlOptionConstrainedByOption(option, {Key::QZMMInUse, L"True"}, blocked), kOk);
        return blocked;
    }
};
}  // namespace

TEST(MixedMediaConstraints, EntriesForbidTheJobWhatTheyCannotTake)
{
    const KeyValue staples(Key::QZStapler, L"2Left");
    const KeyValue oneSided(Key::QZDuplex, L"False");
    const KeyValue twoSided(Key::QZDuplex, L"TopTop");
    const KeyValue a3(Key::PageSize, L"A3");
    // The three Tabstock page ranges show the rule for two-sided printing. With duplex False of
    // its own, the entry does not care what the document does, so TopTop stays allowed; if its own
    // control is included, False against TopTop counts and blocks. With duplex "*" the entry takes
    // TopTop from the document, which Tabstock does not go with, so it is blocked without that
    // check.
    const struct {
        const char* name;
        enumMMSettingType kind;
        // A value of "*" means that the entry takes what the document has. A blank sheet with
        // InputSlot "*" would therefore come from Tray1 if the document did, and Tray1 is
        // forbidden for blank inserts; with Tray2 of its own the document is free to use Tray1.
        KeyValues properties;
        KeyValue option;
        bool checkOwnControl;
        bool blocked;
    } cases[] = {
        {"its medium", MM_PAGE_RANGE, {{Key::QZMediaType, L"Heavy"}}, staples, false, true},
        {"another medium", MM_PAGE_RANGE, {{Key::QZMediaType, L"Plain"}}, staples, false, false},
        {"the document's medium", MM_PAGE_RANGE, {{Key::QZMediaType, L"*"}}, staples, false, false},
        {"an entry with a choice of its own",
         MM_PAGE_RANGE,
         {{Key::QZDuplex, L"False"}, {Key::QZMediaType, L"Tabstock"}},
         twoSided,
         false,
         false},
        {"the same, its own control included",
         MM_PAGE_RANGE,
         {{Key::QZDuplex, L"False"}, {Key::QZMediaType, L"Tabstock"}},
         twoSided,
         true,
         true},
        {"pages that are turned with the document",
         MM_PAGE_RANGE,
         {{Key::QZDuplex, L"*"}, {Key::QZMediaType, L"Tabstock"}},
         twoSided,
         false,
         true},
        {"a blank sheet of the document's own paper",
         MM_BLANK_INSERT,
         {{Key::InputSlot, L"*"}},
         {Key::InputSlot, L"Tray1"},
         false,
         true},
        {"a blank sheet from another tray",
         MM_BLANK_INSERT,
         {{Key::InputSlot, L"Tray2"}},
         {Key::InputSlot, L"Tray1"},
         false,
         false},
        {"a blank sheet has no sides",
         MM_BLANK_INSERT,
         {{Key::QZMediaType, L"Tabstock"}},
         twoSided,
         false,
         false},
        {"a tab", MM_TAB_INSERT, {}, a3, false, true},
        {"a cover", MM_FRONT_COVER, {{Key::QZMMCover, L"PrintBoth"}}, oneSided, false, true},
        {"the imposed cover of a booklet",
         MM_FRONT_COVER,
         {{Key::ImposeMMCover, L"True"}, {Key::QZMMCover, L"PrintBoth"}},
         oneSided,
         false,
         false},
    };
    Printer printer;
    for (const auto& row : cases) {
        // Without this the entries would pile up in job 1, and the heavy paper of the first row
        // would still block the staples in the second.
        printer.Job(1).ClearSettings(true);
        // Stops the test on failure, because without the entry the rows that expect "not blocked"
        // would pass for no reason.
        ASSERT_EQ(printer.Job(1).AddSetting(row.kind, row.properties, L"1", true, 1), kOk);
        EXPECT_EQ(printer.IsBlocked(row.option, 1, row.checkOwnControl), row.blocked) << row.name;
    }
}

TEST(MixedMediaConstraints, AnyOfTheSelectedJobsCounts)
{
    Printer printer;
    printer.Job(1).AddSetting(MM_PAGE_RANGE, {{Key::QZMediaType, L"Heavy"}}, L"1", true, 1);
    const auto isBlocked = [&] {
        bool blocked = false;
        printer.model->IsControlOptionConstrainedByMixedMedia({Key::QZStapler, L"2Left"}, blocked, false);
        return blocked;
    };
    // Only job 1 has the heavy entry, yet the choice is blocked for both jobs together, and no
    // Show is needed. With job 1 selected alone, the answer is expected to be false until
    // Show({1}) has run.
    printer.model->SetJobSelected({0, 1});
    EXPECT_TRUE(isBlocked());
    printer.model->SetJobSelected({1});
    EXPECT_FALSE(isBlocked()) << "the window has not loaded the job yet";
    printer.Show({1});
    EXPECT_TRUE(isBlocked());

    QZConstraint* by = nullptr;
    // Has to succeed before `by` is used, since the pointer is null until the query fills it in.
    // The constraint is named after the entry's media type and not after the stapler that was
    // asked about.
    ASSERT_TRUE(printer.IsBlocked({Key::QZStapler, L"2Left"}, 1, false, &by));
    EXPECT_EQ(by->GetControlKeyword(), Key::QZMediaType);
    // Asking must not leave the constraints switched off or the entries out of use.
    EXPECT_TRUE(printer.info.IsConstraintEnabled());
    EXPECT_TRUE(printer.info.IsInUse());
}

TEST(MixedMediaConstraints, TheWayOutIsWhole)
{
    // Heavy paper stands against the staples twice: in the job and in one of its entries.
    Printer printer;
    QZControlInfo& model = *printer.model;
    const KeyValue heavy(Key::QZMediaType, L"Heavy");
    model.AddConstraint(heavy, {Key::QZStapler, L"2Left"}, true, false);
    // The job's setting and its entry are both put in place before LoadSelectedJobs and Show,
    // which bring them into the model that the staples are then tried against.
    model.SetJobControlSetting(0, heavy);
    printer.Job(0).AddSetting(MM_PAGE_RANGE, {heavy}, L"1", true, 1);
    model.SetJobSelected({0});
    model.LoadSelectedJobs();
    printer.Show({0});

    // GetConstraintInfo needs a conflict to report, so the staples have to be refused first.
    ASSERT_EQ(model.SetControlSetting(Key::QZStapler, L"2Left"), kConstrained);
    KeyValues conflict;
    KeyValues changes;
    ASSERT_TRUE(model.GetConstraintInfo(conflict, changes));
    // Both changes are needed: another medium for the job alone would leave the heavy entry, and
    // dropping the entries alone would leave the heavy job. The medium may change to any value, so
    // only its key is looked for, while the entries must be switched off with exactly False.
    EXPECT_GE(StrUtl::FindKey(changes, Key::QZMediaType, false), 0);
    EXPECT_GE(StrUtl::FindKeyValue(changes, {Key::QZMMInUse, L"False"}), 0);
}

TEST(MixedMediaConstraints, OrdinaryConstraintsKnowTheEntriesForAWhile)
{
    Printer printer;
    const KeyValue tabstock(Key::QZMediaType, L"Tabstock");
    const KeyValue heavy(Key::QZMediaType, L"Heavy");
    // The entry is stapled and takes its duplex from the job, which the next statement sets to
    // False. That makes two conflicts to find: heavy paper with the staples, and a PrintBoth cover
    // with one-sided printing, which is reached only by resolving "*".
    printer.Job(0).AddSetting(MM_PAGE_RANGE, {{Key::QZStapler, L"2Left"}, {Key::QZDuplex, L"*"}}, L"1", true,
                              1);
    printer.model->SetJobControlSetting(0, {Key::QZDuplex, L"False"});
    const KeyValue cover(Key::QZMMCover, L"PrintBoth");

    const QZOptionControl* inUse = printer.model->FindOptionControl(Key::QZMMInUse);
    const auto& constraints = inUse->GetOptionByOptionKeyword(L"True")->GetConstraints();
    // A copy, to compare with after the restore. CreateSettingsConstraints adds to the option True
    // of QZMMInUse, and RestoreSettingsConstraints has to take out exactly what was added.
    const auto before = constraints;
    printer.info.CreateSettingsConstraints(0, false);
    EXPECT_TRUE(printer.IsBlockedWhileInUse(heavy)) << "heavy paper cannot be stapled";
    EXPECT_TRUE(printer.IsBlockedWhileInUse(cover)) << "the entry takes the duplex of the job";
    EXPECT_FALSE(printer.IsBlockedWhileInUse(tabstock));
    printer.info.RestoreSettingsConstraints();
    EXPECT_EQ(constraints, before);
    EXPECT_FALSE(printer.IsBlockedWhileInUse(cover));
}

TEST(MixedMediaOptions, DependOnTheKindOfEntry)
{
    Printer printer;
    QZMixedMediaInfo& info = printer.info;
    const auto sizesFor = [&](enumMMSettingType kind) {
        Strings names;
        Strings keys;
        EXPECT_EQ(info.GetPageRangeConstraintFreeControlOptionNames(Key::PageSize, names, keys, kind), kOk);
        return keys;
    };
    // The same control offers different values by kind: A3 is there for ordinary pages but not for
    // tab pages.
    EXPECT_THAT(sizesFor(MM_PAGE_RANGE), Contains(String(L"A3")));
    EXPECT_THAT(sizesFor(MM_TAB_PAGE_RANGE), Not(Contains(String(L"A3"))));

    Strings names;
    Strings keys;
    EXPECT_EQ(info.GetTabConstraintFreeControlOptionNames(Key::QZDuplex, names, keys), kOk);
    EXPECT_THAT(keys, ElementsAre(L"False"));
    EXPECT_THAT(names, ElementsAre(L"Off"));

    // Tabs are printed on one side, also in a job that is printed on both.
    printer.model->SetControlCurrentSetting(Key::QZDuplex, L"TopTop");
    // Emptied before each further query, so that values left from the one before cannot decide the
    // check.
    keys.clear();
    EXPECT_EQ(info.GetTabConstraintFreeControlOptionNames(Key::QZMediaType, names, keys), kOk);
    EXPECT_THAT(keys, Contains(String(L"Tabstock")));
    // The query above must leave the constraints of the duplex control switched on.
    EXPECT_TRUE(printer.model->GetControlConstraintEnabled(Key::QZDuplex));

    keys.clear();
    EXPECT_EQ(info.GetBlankPageConstraintFreeControlOptionNames(Key::InputSlot, names, keys), kOk);
    EXPECT_THAT(keys, Not(Contains(String(L"Tray1"))));

    // With the constraints of the insert type on, A5 is missing, as it excludes the insert type
    // None; with them off it is offered. FindString gives a negative index for a missing value, so
    // "missing" has to equal `on`.
    for (const bool on : {true, false}) {
        printer.model->SetControlConstraintEnabled(Key::QZMMInsType, on);
        keys.clear();
        EXPECT_EQ(info.GetCoverConstraintFreeControlOptionNames(Key::PageSize, names, keys), kOk);
        EXPECT_EQ(StrUtl::FindString(keys, L"A5") < 0, on);
    }
    EXPECT_EQ(info.GetCoverConstraintFreeControlOptionNames(L"*Unknown", names, keys), kFailed);
}

TEST(MixedMediaOptions, SearchForValuesThatGoTogether)
{
    Printer printer;
    const struct {
        const char* name;
        KeyValues settings;
        // One list of values for each setting, in the same order. In the second row TopTop is
        // tried with Tabstock and fails, so the search goes back to the first list and finds False
        // with Tabstock. When nothing fits, the settings keep the last values tried.
        std::vector<Strings> candidates;
        int result;
        Strings found;
    } cases[] = {
        {"the first value that fits",
         {{Key::QZDuplex, L"TopTop"}, {Key::QZMediaType, L""}},
         {{L"TopTop", L"False"}, {L"Tabstock", L"Plain"}},
         kOk,
         {L"TopTop", L"Plain"}},
        {"another value for the setting before",
         {{Key::QZDuplex, L"TopTop"}, {Key::QZMediaType, L""}},
         {{L"TopTop", L"False"}, {L"Tabstock"}},
         kOk,
         {L"False", L"Tabstock"}},
        {"the document's own setting is tried with its value",
         {{Key::QZDuplex, L"False"}, {Key::QZMediaType, L"Tabstock"}},
         {{L"*", L"False"}, {L"Tabstock"}},
         kOk,
         {L"False", L"Tabstock"}},
        {"nothing fits",
         {{Key::QZDuplex, L"TopTop"}, {Key::QZMediaType, L""}},
         {{L"TopTop"}, {L"Tabstock"}},
         kFailed,
         {L"TopTop", L"Tabstock"}},
    };
    // Gives "*" its meaning in the third row: it is tried as TopTop, fails with Tabstock, and the
    // search moves on to False.
    printer.model->SetControlCurrentSetting(Key::QZDuplex, L"TopTop");
    for (const auto& row : cases) {
        KeyValues settings = row.settings;
        // One start position for each setting, all zero, so the search begins with the first value
        // of each list.
        wxArrayInt start;
        start.resize(settings.size());
        EXPECT_EQ(printer.info.GetConstraintFreeSettings(row.candidates, start, settings), row.result)
            << row.name;
        Strings found;
        StrUtl::GetStringArray(settings, found, true);
        EXPECT_EQ(found, row.found) << row.name;
    }

    KeyValues size = {KeyValue(Key::PageSize)};
    wxArrayInt start;
    // `start` is still empty here while there is one setting, and the search fails on that; after
    // the resize the same call succeeds.
    EXPECT_EQ(printer.info.GetConstraintFreeSettings({{L"CustomPageSize0"}}, start, size), kFailed);
    start.resize(1);
    EXPECT_EQ(printer.info.GetConstraintFreeSettings({{L"CustomPageSize0"}}, start, size), kOk);
    // A custom size needs its measures too, so the search adds a second setting behind the page
    // size.
    EXPECT_THAT(size,
                ElementsAre(KeyValue(Key::PageSize, L"CustomPageSize0"),
                            KeyValue(Key::CustomPageSize, printer.model->GetCustomPageSizeSetting(-1))));
}

TEST(MixedMediaOptions, WhatANewEntryTakesIsNothingToOthers)
{
    Printer printer;
    printer.Show({0});
    // Names no tray, so the tray that is read back comes from what new entries start with.
    const KeyValues form = {{"PaperRange", "^3"}, {Key::QZMMInsType, "Blank"}};
    const auto readTray = [&] {
        printer.settings.SetSettings(form, 1);
        return printer.Job(1).GetSetting(MM_BLANK_INSERT, 0)->GetProperty(Key::InputSlot);
    };
    ASSERT_EQ(readTray(), L"*");
    // The new entry gets a tray of its own, Tray2. Reading the form again must still give "*", or
    // the choice made for one entry would have leaked into what others start from.
    ASSERT_TRUE(printer.info.AddMediaRanges(MM_BLANK_INSERT, L"5", nullptr, false));
    ASSERT_EQ(printer.Job(kSelectedJobs).GetSetting(MM_BLANK_INSERT, 0)->GetProperty(Key::InputSlot),
              L"Tray2");
    EXPECT_EQ(readTray(), L"*");
}

TEST(MixedMediaOptions, ColumnsOfTheListOfEntries)
{
    const Printer printer;
    Strings headers = {Key::Text};
    // The same list goes through both calls: the first adds the keys of the columns behind Text,
    // and the second turns the keys into names in the same order, without adding columns.
    printer.info.GetHeaders(headers, 3, false);
    EXPECT_THAT(headers, ElementsAre(Key::Text, Key::InputSlot, Key::PageSize, Key::QZDuplex,
                                     Key::QZMediaType, Key::QZPCMID, Key::QZMMCover));
    printer.info.GetHeaders(headers, 0, true);
    EXPECT_THAT(headers, ElementsAre(L"Tab Text", L"Tray", L"Page Size", L"Duplex", L"Media Type",
                                     L"Paper Catalog", L"Cover"));
}
