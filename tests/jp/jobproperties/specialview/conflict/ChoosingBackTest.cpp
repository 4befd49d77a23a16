// Whoever chooses another value, and then the former one again, has the job that he had.
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/rules/OneJobAtATime.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/rules/TurnedSetting.h"
#include "jp/jobproperties/specialview/conflict/ConflictResolver.h"
#include "tests/windows/SessionTest.h"

#include <gmock/gmock.h>

using namespace Key;

namespace
{
// Works on the model of a session, without a window. Choose plays the user: it sets a value,
// settles the conflicts and lets the dependent settings follow.
class Choices : public ui_test::SessionTest
{
protected:
    explicit Choices(const std::string& address = "sample") : SessionTest(address) {}

    // A setting counts as offered only if all four hold: it is enabled, has a control with
    // options, is not hidden, and the rules allow it in the present state of the job.
    bool Offers(const String& key) const
    {
        bool enabled = false;
        Model().GetControlEnabled(key, enabled);
        return enabled && Model().FindOptionControl(key) && !Model().IsControlHidden(key) &&
               SettingRules(Session()).Allows(key);
    }
    /// False, unless he agrees, where the user would be asked.
    bool Choose(const KeyValue& setting, bool agrees = false) const
    {
        const SettingRules rules(Session());
        // Begin comes first because it already takes back what the previous choice of this setting
        // had brought. Remember then sees the job in that state, and FollowChange can tell what
        // this choice alone has changed.
        TurnedSetting::Choice choice = Session().GetTurnedSetting().Begin(setting.key);
        const SettingRules::Memory before = rules.Remember({setting.key});
        bool isTaken = true;
        // A negative result means that the value conflicts with others. A conflict that solves
        // itself is applied without asking; for any other, the parameter stands for the user's
        // answer. If he refuses, nothing is applied and nothing follows.
        if (SetCheckedInEachJob(Session(), setting) < 0) {
            ConflictResolver conflict(Session());
            isTaken = conflict.IsAutoSolved() || agrees;
            if (isTaken) conflict.Apply();
        }
        if (isTaken) rules.FollowChange({setting.key}, before);
        // Reached on both ways, since a choice that was begun has to be ended. With false it puts
        // back the values from before Begin.
        Session().GetTurnedSetting().End(std::move(choice), isTaken);
        return isTaken;
    }
    /// What it is printed on.
    String GetCover() const
    {
        enumMMSettingType kind{};
        KeyValues cover;
        Model().GetMixedMediaInfo()->GetBMCoverSetting(kind, cover, 0);
        const String size = StrUtl::GetValue(cover, PageSize);
        // A cover that takes its size from the document is reported with the size set for the
        // book's cover. The text is thus comparable whichever way the size is kept.
        String text = size == kDocumentDefault ? Model().GetSetting(QZBookCoverSize) : size;
        // The order is size, type, weight and catalog medium, as in "Legal Heavy Heavy -1".
        for (const wchar_t* key : {QZMediaType, QZMediaWeight, QZPCMID})
            text += L" " + StrUtl::GetValue(cover, key);
        return text;
    }
};

// The parameter is the number of a sample job. The tests of this class try out every setting
// offered there, where those of Choices follow chosen examples.
class ChoosingBack : public Choices, public testing::WithParamInterface<const char*>
{
};

/// Each choice, and then what some settings have to be.
struct Detour {
    // Says what has to come back, or must not. It is shown with a failure, to tell the rows apart.
    const char* what;
    const char* job;
    std::vector<KeyValue> choices;
    KeyValues expected;
    JPUIScope host = JP_SCOPE_APPLICATION;
    // Null means that the cover is not compared. A row that gives a cover has to spell out the
    // host before it, even if it is the usual one.
    const char* cover = nullptr;
};
}  // namespace

TEST_F(Choices, ThatAreRefusedLeaveTheValueBeforeAlsoAfterOthersWithin)
{
    OpenSession({"101"});
    ASSERT_TRUE(Choose({QZMediaType, "Gloss"}));
    // A choice is begun by hand and left open. Begin alone already takes "Gloss" away, before any
    // new value is set.
    TurnedSetting::Choice refused = Session().GetTurnedSetting().Begin(QZMediaType);
    EXPECT_NE(Model().GetSetting(QZMediaType), "Gloss");
    // This choice is begun, taken and ended while the outer one is still open. When the outer one
    // is refused, the stapler has to go back to "False" too, although its own choice had been
    // accepted.
    EXPECT_TRUE(Choose({QZStapler, "2Left"}));
    Session().GetTurnedSetting().End(std::move(refused), false);
    EXPECT_EQ(Model().GetSetting(QZMediaType) + " " + Model().GetSetting(QZStapler), "Gloss False");
}

TEST_F(Choices, BringBackWhatHadFollowedFromOthers)
{
    // The rows are best read in pairs. On job 101 the size 330x660 brings the output Tray2, and a
    // book then forces A4 and Tray1. If the book stays, that is the result; if it is given up
    // again, 330x660 and Tray2 both return. Other rows set the limit: what the user has chosen
    // since, such as the weight "Heavy" after medium 12, is not overwritten by what was there
    // before.
    const Detour detours[] = {
        {"also what he has agreed to lose",
         "105",
         {{QZRIPBooklet, "WrapCoverBookL"}, {QZRIPBooklet, "TwoUp"}},
         {{PageSize, "A3"}, {QZStapler, "Center"}, {QZBookCoverTray, "Tray1"}}},
        {"and where others follow",
         "111",
         {{QZStapler, "2Left"},
          {QZRIPBooklet, "TwoUp"},
          {QZRIPBooklet, "WrapCoverBookL"},
          {QZRIPBooklet, "False"}},
         {{PageSize, "A3"}, {QZStapler, "2Left"}}},
        {"the output that the way back replaces",
         "101",
         {{QZOutputBin, "Tray2"}, {QZStapler, "2Left"}, {QZStapler, "Center"}, {QZStapler, "2Left"}},
         {{QZOutputBin, "Tray2"}}},
        {"not what is forbidden by now",
         "101",
         {{PageSize, "SRA3"},
          {QZRIPBooklet, "WrapCoverBookL"},
          {InputSlot, "Tray3"},
          {QZRIPBooklet, "False"}},
         {{PageSize, "A4"}, {InputSlot, "Tray3"}}},
        {"the usual output, where a book ends the paper that needed another",
         "101",
         {{PageSize, "330x660"}, {QZRIPBooklet, "WrapCoverBookL"}},
         {{PageSize, "A4"}, {QZOutputBin, "Tray1"}}},
        {"the sides with which another booklet begins, whatever the pages were then",
         "106",
         {{QZBookScaling, "ShrinkToFinish"},
          {PageSize, "SRA3"},
          {QZBookTrimType, "None"},
          {QZBookFrCover, "None"},
          {QZRIPBooklet, "WrapCoverBookT"},
          {PageSize, "A4"}},
         {{QZBookFrCover, "Side1"}}},
        {"a master with its mapping",
         "101",
         {{QZUseMaster, "formU1"}, {QZEnhancedTJ, "True"}, {QZUseMaster, "formU2"}, {QZUseMaster, "formU1"}},
         {{QZEnhancedTJ, "True"}}},
        {"a value that a rule has taken away, with what had followed",
         "101",
         {{PageSize, "330x660"}, {QZRIPBooklet, "WrapCoverBookL"}, {QZRIPBooklet, "False"}},
         {{PageSize, "330x660"}, {QZOutputBin, "Tray2"}}},
        {"the cover that a rule has resized on the way",
         "106",
         {{QZBookCoverSize, "Legal"}, {QZBookAutoSpine, "True"}, {QZBookAutoSpine, "False"}},
         {{QZBookCoverSize, "Legal"}},
         JP_SCOPE_APPLICATION,
         "Legal Heavy Heavy -1"},
        {"and follows anew from a second look",
         "106",
         {{PageSize, "A5"}, {PageSize, "A4"}, {PageSize, "A5"}},
         {{QZBookCoverSize, "B4"}}},
        {"not the sides of a cover, where something else was chosen since",
         "105",
         {{QZRIPBooklet, "WrapCoverBookL"}, {"*QZStampDate", "True"}, {QZRIPBooklet, "TwoUp"}},
         {{QZBookFrCover, "AnySide"}, {"*QZStampDate", "True"}}},
        {"a booklet that he has agreed to end",
         "105",
         {{PageSize, "LetterTab"}, {PageSize, "A3"}},
         {{QZRIPBooklet, "TwoUp"}}},
        {"no mixed media that he has agreed to end since",
         "102",
         {{QZSlipsheet, "True"}, {QZStapler, "StapleFreeUpLeft"}, {QZSlipsheet, "False"}},
         {{QZMMInUse, "False"}, {QZStapler, "StapleFreeUpLeft"}}},
        {"mixed media that he has agreed to end with the choice",
         "102",
         {{QZRIPBooklet, "PerfectRight"}, {QZRIPBooklet, "TwoUpRight"}, {QZRIPBooklet, "False"}},
         {{QZMMInUse, "True"}}},
        {"not a medium of another weight than he has chosen since",
         "101",
         {{QZPCMID, "12"}, {QZMediaType, "Gloss"}, {QZMediaWeight, "Heavy"}, {QZMediaType, "Plain"}},
         {{QZPCMID, "-1"}, {QZMediaWeight, "Heavy"}}},
        {"nothing with a choice that has nothing to do with it",
         "111",
         {{QZPCMID, "31"},
          {PageSize, "A3.IMG-AREA.FullBleed"},
          {QZSlipsheet, "True"},
          {QZSlipsheet, "False"}},
         {{QZPCMID, "-1"}, {PageSize, "A3.IMG-AREA.FullBleed"}}},
        {"a medium of the catalog",
         "101",
         {{QZPCMID, "11"}, {PageSize, "A3"}, {PageSize, "A4"}},
         {{QZPCMID, "11"}}},
        {"not what he has replaced himself, however often he looks",
         "105",
         {{QZRIPBooklet, "TwoUpRight"},
          {QZRIPBooklet, "TwoUp"},
          {QZBookFrCover, "AnySide"},
          {QZRIPBooklet, "TwoUpRight"},
          {QZRIPBooklet, "TwoUp"}},
         {{QZBookFrCover, "AnySide"}}},
        {"nor what would have followed there anyway",
         "101",
         {{QZRIPBooklet, "TwoUp"},
          {QZRIPBooklet, "WrapCoverBookL"},
          {QZRIPBooklet, "TwoUp"},
          {QZBookFrCover, "Side1"},
          {QZRIPBooklet, "WrapCoverBookL"},
          {QZRIPBooklet, "TwoUp"}},
         {{QZBookFrCover, "Side1"}}},
        {"nothing with a setting that others are disabled by",
         "101",
         {{QZRIPBooklet, "TwoUp"}, {QZUseMaster, "formU1"}},
         {{QZBookCoverEnabled, "True"}}},
        {"the cover of a book, and the place of a cover page, although the job is imposed",
         "110",
         {{QZRIPBooklet, "WrapCoverBookR"},
          {QZRIPBooklet, "False"},
          {QZRIPBooklet, "WrapCoverBookR"},
          {QZBannerPage, "True"},
          {QZBannerPage, "False"},
          {QZBannerPage, "True"}},
         {{QZBookCoverEnabled, "True"}, {QZBookCoverSize, "A3"}, {QZPrintCover, "AfterJob"}}},
        {"what he has chosen there, when he is there again",
         "106",
         {{QZRIPBooklet, "TwoUp"},
          {QZBookletCreep, "Thick"},
          {QZRIPBooklet, "WrapCoverBookL"},
          {QZRIPBooklet, "TwoUp"}},
         {{QZBookletCreep, "Thick"}}},
    };
    for (const Detour& detour : detours) {
        SCOPED_TRACE(detour.what);
        // Each row gets a session of its own, because what earlier choices have left behind would
        // otherwise lead to other results.
        OpenSession({detour.job}, detour.host);
        for (const KeyValue& choice : detour.choices) {
            EXPECT_TRUE(Choose(choice, true)) << choice.key;
            // Checked after every step and not just at the end, so that a detour can't pass when
            // one of its choices was replaced at once.
            EXPECT_EQ(Model().GetSetting(choice.key), choice.value);
        }
        for (const KeyValue& setting : detour.expected)
            EXPECT_EQ(Model().GetSetting(setting.key), setting.value) << setting.key;
        // The cover is compared apart from the other settings, because part of it is kept with the
        // mixed media and not under a key of the model.
        if (detour.cover) {
            EXPECT_EQ(GetCover(), detour.cover);
        }
    }
}

TEST_F(Choices, KeepTheMixedMediaThatHeHasDefinedAfterEndingOthers)
{
    OpenSession({"102"});
    // The fold can't be had together with the mixed media of job 102, so he has to agree to lose
    // them. Giving up the fold would normally bring them back.
    ASSERT_TRUE(Choose({QZFold, "HalfFold"}, true));
    ASSERT_EQ(Model().GetSetting(QZMMInUse), "False");
    QZMixedMediaInfo& mixedMedia = *Model().GetMixedMediaInfo();
    // Page 3 gets a medium of its own in the meantime. AddSetting reports failure with a negative
    // number.
    ASSERT_GE(mixedMedia.AddSetting(MM_PAGE_RANGE, {{QZMediaColor, "Pink"}}, L"3", false, 1), 0);
    ASSERT_TRUE(Choose({QZFold, "False"}));
    // The way back must not replace the new entry by the mixed media from before the fold. A
    // negative index would mean that page 3 is no longer found.
    EXPECT_GE(mixedMedia.m_settings->GetSettingData(0)->FindSettingFromPage(3, MM_PAGE_RANGE), 0);
}

TEST_F(Choices, KeepInAJobOfAnyPrinterWhatAPresetHasBroughtSince)
{
    OpenSession({"109", "102"});
    // The slipsheet is chosen while the size is A5, and the size is then changed and changed back.
    // This leaves remembered values behind that could wrongly return when the slipsheet is
    // switched off.
    const KeyValues way = {{PageSize, "A5"}, {QZSlipsheet, "True"}, {PageSize, "A3"}, {PageSize, "A5"}};
    for (const KeyValue& choice : way)
        ASSERT_TRUE(Choose(choice)) << choice.key;
    // The preset holds nothing but the size A4. It is applied after all of the choices above, so
    // its value is the newest and has to outlast the next one, in both jobs.
    Model().CreateJobTemplate(L"Large", {KeyValue(PageSize, L"A4")}, {}, TMPLT_LOCAL);
    ASSERT_EQ(Session().ApplyJobTemplate(L"Large", TMPLT_LOCAL), kOk);
    ASSERT_TRUE(Choose({QZSlipsheet, "False"}));
    for (const int job : {0, 1})
        EXPECT_EQ(Model().GetSetting(PageSize, job), "A4") << job;
}

TEST_F(Choices, KeepTheChaptersEndedWithTheMixedMedia)
{
    OpenSession({"101"});
    QZMixedMediaInfo& mixedMedia = *Model().GetMixedMediaInfo();
    // The chapters are written straight into the mixed media, for the job itself and for the
    // selection, so that both agree before the first choice.
    for (const int job : {0, kSelectedJobs}) {
        mixedMedia.m_settings->GetSettingData(job)->m_chapters = L"3";
        mixedMedia.m_settings->GetSettingData(job)->m_finishingSubsets = true;
    }
    // Both booklets are taken with his consent, so the chapters are lost on the way.
    for (const char* booklet : {"PerfectRight", "TwoUpRight"})
        ASSERT_TRUE(Choose({QZRIPBooklet, booklet}, true)) << booklet;
    ASSERT_GE(mixedMedia.AddSetting(MM_PAGE_RANGE, {{QZMediaColor, "Pink"}}, L"7", false, 0), 0);
    // The entry for page 7 was added directly and not through Choose, so the model has to be told
    // before the next choices are judged by it.
    Model().UpdateMixedMediaInUse();
    for (const KeyValue& choice : KeyValues{{QZMailMaker, "True"}, {QZRIPBooklet, "False"}})
        ASSERT_TRUE(Choose(choice, true)) << choice.key;
    // Going back to no booklet must not revive chapter 3 or the finishing subsets, since he has
    // defined other mixed media after they ended.
    EXPECT_EQ(mixedMedia.m_settings->GetSettingData(0)->m_chapters, "");
    EXPECT_FALSE(mixedMedia.m_settings->GetSettingData(0)->m_finishingSubsets);
}

TEST_F(Choices, LeaveTheBookletOfAPresetACoverAsLargeAsItsPages)
{
    OpenSession({"101"});
    // The preset names only the booklet. Size and cover have to follow from the job that it is
    // applied to.
    Model().CreateJobTemplate(L"Booklet", {KeyValue(QZRIPBooklet, L"TwoUp")}, {}, TMPLT_LOCAL);
    ASSERT_TRUE(Choose({PageSize, "A3"}));
    ASSERT_EQ(Session().ApplyJobTemplate(L"Booklet", TMPLT_LOCAL), kOk);
    // The booklet came while the pages were A3. On the way back to A4 its cover has to shrink with
    // them, and not stay at A3.
    ASSERT_TRUE(Choose({PageSize, "A4"}));
    EXPECT_EQ(GetCover(), "A4 * * -1");
}

TEST_F(Choices, EndWithDefaultsAlsoWhereAJobsPrinterHasNoMixedMedia)
{
    OpenSession({"101", "109"});
    ASSERT_TRUE(Choose({QZRIPBooklet, "TwoUp"}, true));
    // The defaults have to reach both jobs, also the second one, whose printer has no mixed media.
    Session().ApplyDefaults(true);
    for (const int job : {0, 1})
        EXPECT_EQ(Model().GetSetting(QZRIPBooklet, job), "False") << job;
}

TEST_P(ChoosingBack, LeavesTheJobAsItWas)
{
    OpenSession({GetParam()});
    // The snapshot serves twice: it tells what differs after the way back, and it restores the job
    // for the next try.
    const JobSnapshot before(Model());
    const String cover = GetCover();
    Strings keys;
    Model().GetModelSettingControls(keys);
    // Settings that can't be chosen at the start are left out. The list is made once, from the
    // untouched job.
    EraseIf(keys, [this](const String& key) { return !Offers(key); });
    int choices = 0;
    for (const String& key : keys) {
        const String former = Model().GetSetting(key);
        Strings options;
        Model().GetControlOptionKeys(key, options);
        for (const String& option : options) {
            // Consent is not given here, so a pair counts only if neither the choice nor the way
            // back would raise a question. If the first is refused, the second is not tried.
            if (option != former && Choose({key, option}) && Choose({key, former})) {
                ++choices;
                EXPECT_THAT(before.GetChanges(), testing::IsEmpty()) << key << ", " << option;
                EXPECT_EQ(GetCover(), cover) << key << ", " << option;
            }
            // Needed also after a refused pair, so that the next option starts from the same job
            // and not from what the last one left.
            before.Restore();
        }
    }
    // Without a lower limit the test would pass even if nothing were offered or every choice were
    // refused.
    EXPECT_GT(choices, 100);
}

TEST_P(ChoosingBack, AndAnotherValueDoesWhatItDoesAtOnce)
{
    OpenSession({GetParam()});
    const JobSnapshot before(Model());
    Strings keys;
    Model().GetModelSettingControls(keys);
    EraseIf(keys, [this](const String& key) { return !Offers(key); });
    int choices = 0;
    for (const String& key : keys) {
        Strings options;
        Model().GetControlOptionKeys(key, options);
        // Neighbours are paired: of the options a, b, c, it tries b by way of a, then c by way of
        // b. The sum on the left keeps a setting without options from wrapping below zero.
        for (size_t passed = 0; passed + 1 < options.size(); ++passed) {
            const KeyValue choice(key, options[passed + 1]);
            const bool isPossible = Choose(choice, true);
            // The result of the direct choice is kept as the measure. The job is then restored,
            // and the same value is chosen by way of its neighbour.
            const JobSnapshot atOnce(Model());
            const String cover = GetCover();
            before.Restore();
            if (isPossible && Choose({key, options[passed]}, true) && Choose(choice, true)) {
                ++choices;
                // An option looked at in passing must leave no trace: the job has to equal the one
                // that the direct choice gave, cover included.
                EXPECT_THAT(atOnce.GetChanges(), testing::IsEmpty())
                    << options[passed] << ", " << choice.value;
                EXPECT_EQ(GetCover(), cover) << options[passed] << ", " << choice.value;
            }
            before.Restore();
        }
    }
    EXPECT_GT(choices, 100);
}
// Both tests run once for each of these jobs, and each run has to reach more than 100 choices by
// itself.
INSTANTIATE_TEST_SUITE_P(OfSampleJobs, ChoosingBack, testing::Values("101", "102", "105", "106"));
