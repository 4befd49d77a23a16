/*
 * Checks how the mixed media logic reads a printer description and decides which settings may go
 * together. Tests build a MixedMediaJobs with a number of jobs and, for some, extra description
 * text, change the model or the entries of a job, and then ask jobs.info. Since the info answers
 * from the current state of the model, settings, constraints and the selection of jobs have to be
 * in place before the question. The expected option keys therefore belong to kMixedMediaPrinter
 * plus whatever a test adds to it.
 */
#include "MixedMediaModel.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"

#include <gtest/gtest.h>
#include <random>

namespace
{
std::string Join(const Strings& texts)
{
    // The separator depends on what has been joined so far, so an empty text at the end still
    // leaves its blank: "*", "Letter" and "" give "* Letter ". ZFoldResetDropsOtherSizes relies on
    // this to see an entry that has lost its size.
    std::string joined;
    for (const String& text : texts)
        joined += (joined.empty() ? "" : " ") + text.utf8_string();
    return joined;
}
}  // namespace

TEST(MixedMediaInfo, TheDescriptionSwitchesFeaturesOn)
{
    const auto load = [](const char* text, const char* replacement) {
        String description(kMixedMediaPrinter);
        // Replace returns the number of replacements. Without this check a text that the
        // description does not contain would silently load the unchanged printer.
        EXPECT_GT(description.Replace(String(text).wc_str(), String(replacement).wc_str(), true), 0u);
        return LoadModel(description.utf8_string().c_str());
    };
    auto model = load("Tabs: Dovrik", "Tabs: driver");
    EXPECT_FALSE(model->GetMixedMediaInfo()->m_tabs);
    EXPECT_TRUE(model->GetMixedMediaInfo()->m_coverPages);
    Strings keys;
    // With tabs off, asking for the properties of a tab insert fails, although the info object
    // itself exists and cover pages still work.
    EXPECT_EQ(model->GetMixedMediaInfo()->GetProperties(MM_TAB_INSERT, keys), kFailed);

    model = load("QZMixedMedia: Dovrik", "QZMixedMedia: driver");
    // The whole info object is absent here, so callers have to expect null from GetMixedMediaInfo.
    EXPECT_EQ(model->GetMixedMediaInfo(), nullptr);

    // The control of the feature is made where the description lacks it.
    model = load("*QZMMInUse", "*QZOther");
    String value;
    EXPECT_EQ(model->GetControlDefaultSetting(Key::QZMMInUse, value), kOk);
    EXPECT_EQ(value, L"False");
    EXPECT_TRUE(model->IsControlInternal(Key::QZMMTabIndent));
    // The value still holds "False" from the query above, so a lookup that left it untouched would
    // show up in the next comparison.
    model->GetControlDefaultSetting(Key::QZMMTabIndent, value);
    EXPECT_EQ(value, L"36");
}

TEST(MixedMediaInfo, OffersWhatTheJobAllows)
{
    MixedMediaJobs jobs(2);
    // Names and keys are parallel lists, hence the check for equal sizes. The joined keys are
    // compared as one text, which makes the order of the options part of the expectation.
    const auto offered = [&](const wchar_t* keyword, const wchar_t* type) {
        Strings names;
        Strings keys;
        EXPECT_EQ(jobs.info.GetConstraintFreeControlOptionNames(keyword, names, keys,
                                                                jobs.info.GetInsertionOption(type), false),
                  kOk);
        EXPECT_EQ(names.size(), keys.size());
        return Join(keys);
    };
    // "Heavy" never goes with mixed media; A3, A4 and Letter are no tabs.
    EXPECT_EQ(offered(Key::QZMediaType, L""), "-1 Plain Tabstock");
    EXPECT_EQ(offered(Key::PageSize, L"Blank"), "-1 Letter A4 A3 A5 LetterTab 9x11");
    // Unlike a blank insert, a tab gets no "-1" here; it appears further down, once the page size
    // of the jobs is unknown.
    EXPECT_EQ(offered(Key::PageSize, L"Tab"), "A5 LetterTab 9x11");
    EXPECT_EQ(offered(Key::QZPCMID, L""), "-1");

    // The setting of the job itself limits the entries too: with "TopTop" the list shrinks from
    // "-1 Plain Tabstock" to "-1 Plain".
    jobs.model->SetControlSetting(Key::QZDuplex, L"TopTop");
    EXPECT_EQ(offered(Key::QZMediaType, L""), "-1 Plain");

    // Jobs with different sizes can each keep their own.
    jobs.model->SetJobSelected({0, 1});
    // The unknown setting is written straight into the control and stands for two selected jobs
    // whose page sizes differ.
    jobs.model->FindSettingControl(Key::PageSize)->m_setting = GetUnknownSetting();
    EXPECT_EQ(offered(Key::PageSize, L"Tab"), "-1 A5 LetterTab 9x11");

    Strings names;
    Strings keys;
    EXPECT_EQ(jobs.info.GetConstraintFreeControlOptionNames(L"*Nothing", names, keys, nullptr, false),
              kFailed);
}

// Options are tested in one go; asking each of them must give the same.
TEST(MixedMediaInfo, AgreesWithEachOption)
{
    // The fixed seed repeats the same draws from run to run with the same library, so a reported
    // round can be reproduced.
    std::mt19937 random(7);
    // Draws from 0 to most - 1. The argument must be at least 1, because 0 would wrap around to
    // the largest size_t.
    const auto up = [&](size_t most) { return std::uniform_int_distribution<size_t>(0, most - 1)(random); };
    for (int round = 0; round < 40; ++round) {
        // A new model for each round keeps the random constraints of one round out of the next.
        MixedMediaJobs jobs(0);
        QZControlInfo& model = *jobs.model;
        const wchar_t* const keywords[] = {Key::PageSize, Key::QZMediaType, Key::QZMMInsType, Key::QZMMInUse,
                                           Key::QZDuplex};
        const auto anyPair = [&] {
            const QZOptionControl* control = model.FindOptionControl(keywords[up(std::size(keywords))]);
            // One more than the number of options is drawn from: with three options the result is
            // 0 to 3, and 3 stands for the whole control. That index must not reach
            // GetOptions()[option].
            const size_t option = up(control->GetOptions().size() + 1);
            // Without an option the whole control is meant.
            return KeyValue(control->m_keyword, option == control->GetOptions().size()
                                                    ? String()
                                                    : control->GetOptions()[option]->m_key);
        };
        for (int i = 0; i < 8; ++i)
            model.AddConstraint(anyPair(), anyPair(), false, false);

        const QZOption* inUse = model.FindOptionControl(Key::QZMMInUse)->GetOptionByOptionKeyword(L"True");
        for (const wchar_t* keyword : {Key::PageSize, Key::QZMediaType, Key::QZDuplex}) {
            for (const wchar_t* type : {L"None", L"Blank", L"Tab"}) {
                QZOption* kind = jobs.info.GetInsertionOption(type);
                // The slow reference result: an option stays if neither mixed media being in use,
                // nor the kind of insertion, nor the general check constrains it. It keeps the
                // order of GetOptions, which the query has to match.
                Strings expected;
                for (const QZOption* option : model.FindOptionControl(keyword)->GetOptions())
                    if (!option->IsOptionConstrainedByOption(inUse, nullptr) &&
                        !option->IsOptionConstrainedByOption(kind, nullptr) &&
                        !option->IsOptionConstrained(nullptr, nullptr, nullptr))
                        expected.push_back(option->m_key);
                Strings names;
                Strings keys;
                jobs.info.GetConstraintFreeControlOptionNames(keyword, names, keys, kind, false);
                // The query puts "-1" in front of the real options. The reference list is built
                // from the options of the control, so the entry has to go before the two are
                // compared.
                StrUtl::DeleteKey(keys, L"-1");
                EXPECT_EQ(Join(keys), Join(expected)) << "round " << round << ", " << String(type);
            }
        }
    }
}

TEST(MixedMediaInfo, KnowsTabSizes)
{
    // The description rules some sizes out, from either side; so the others are for tabs.
    MixedMediaJobs jobs(0);
    const std::pair<const wchar_t*, bool> sizes[] = {
        {L"9x11", true},      {L"A4TabThreeEightsInch", true},
        {L"LetterTab", true}, {L"Letter", false},
        {L"A4", false},       {L"A3", false},
        {L"A5", true},
    };
    // These answers agree with the sizes offered for a tab in OffersWhatTheJobAllows: "A5
    // LetterTab 9x11".
    for (const auto& [size, isTab] : sizes)
        EXPECT_EQ(jobs.info.IsTabPageSize({Key::PageSize, size}), isTab) << String(size);
    EXPECT_EQ(jobs.info.GetDefaultTabMedia(), L"Tabstock");
}

TEST(MixedMediaInfo, NewEntriesGetSettingsThatGoTogether)
{
    MixedMediaJobs jobs(1);
    jobs.Show({0});
    const auto initial = [&](enumMMSettingType kind) {
        KeyValues properties;
        jobs.settings.GetCurrentInitSettings(kind, properties);
        return properties;
    };

    // "Heavy" cannot be mixed; the tray is the entry's own choice.
    KeyValues pages = initial(MM_PAGE_RANGE);
    StrUtl::SetValue(pages, {Key::QZMediaType, L"Heavy"});
    StrUtl::SetValue(pages, {Key::InputSlot, L"Tray2"});
    // The list is both input and output: a conflicting value is replaced in place, and the call
    // still reports kOk.
    ASSERT_EQ(jobs.info.GetMixedMediaConstraintFreeSettings(MM_PAGE_RANGE, pages, false), kOk);
    EXPECT_EQ(StrUtl::GetValue(pages, Key::QZMediaType), L"*");
    EXPECT_EQ(StrUtl::GetValue(pages, Key::InputSlot), L"Tray2");
    EXPECT_EQ(StrUtl::GetValue(pages, Key::QZPCMID), L"-1");

    // Tabs are as high as the pages of the job, also when the job itself is printed on both sides.
    jobs.model->SetControlSetting(Key::QZDuplex, L"TopTop");
    // The update comes after the change of the duplex setting and before the settings are read, so
    // that initial() sees values that fit the job as it is now.
    ASSERT_TRUE(jobs.info.UpdateInitSettings(MM_PDF_TAB));
    const KeyValues tabPage = initial(MM_TAB_PAGE_RANGE);
    EXPECT_EQ(StrUtl::GetValue(tabPage, Key::PageSize), L"LetterTab");
    EXPECT_EQ(StrUtl::GetValue(tabPage, Key::QZMediaType), L"Tabstock");
    // The job prints on both sides, but "Tabstock" is not offered together with "TopTop", so the
    // tab page has to be one-sided.
    EXPECT_EQ(StrUtl::GetValue(tabPage, Key::QZDuplex), L"False");
    const String tabSize = StrUtl::GetValue(jobs.Job(0).m_tabProperties, Key::PageSize);
    EXPECT_TRUE(tabSize == L"LetterTab" || tabSize == L"9x11") << tabSize.utf8_string();

    // Nothing stays switched off, whatever the outcome.
    KeyValues twice = {{Key::QZMediaType, L"*"}, {Key::QZMediaType, L"*"}};
    // The same keyword comes twice and the result is not looked at. What counts is that the
    // controls are enabled again afterwards.
    jobs.info.GetMixedMediaConstraintFreeSettings(MM_BLANK_INSERT, twice, false);
    for (const wchar_t* keyword : {Key::PageSize, Key::QZMediaType, Key::InputSlot, Key::QZDuplex})
        EXPECT_TRUE(jobs.model->GetControlConstraintEnabled(keyword)) << String(keyword);
}

TEST(MixedMediaInfo, ZFoldsTakeTwiceTheLength)
{
    const char* const folder = R"PPD(*%PaperFeedDirection A3: ShortEdge
*OpenUIVYX *QZFold/Fold: PickOne
*%VYXGroupName: "FPFinishing|FPFold"
*DefaultQZFold: False
*QZFold False/Off: ""
*QZFold HalfZFold/Half Z-fold: ""
*CloseUIVYX: *QZFold
*OpenUIVYX *QZFoldOpt/Folder: Boolean
*%VYXGroupName: "QZPPInstallableOptions"
*DefaultQZFoldOpt: True
*QZFoldOpt False/None: ""
*QZFoldOpt True/Installed: ""
*CloseUIVYX: *QZFoldOpt
)PPD";
    const auto allowed = [](MixedMediaJobs& jobs) {
        Strings names = {L"A5", L"A4", L"A3", L"9 x 11"};
        // MatchZFoldSizes filters and reorders the names in place, and it leaves one custom size
        // in the model.
        jobs.info.MatchZFoldSizes(Key::PageSize, names);
        EXPECT_EQ(jobs.model->m_szCustomPageSizeMaps.size(), 1u);
        return names;
    };
    MixedMediaJobs plain(1);
    plain.model->SetControlSetting(Key::PageSize, L"A4");
    EXPECT_EQ(Join(allowed(plain)), "A4");
    // The custom size is given in points: A4 is 210 x 297 mm, which is 595 x 842.
    EXPECT_EQ(plain.model->m_szCustomPageSizeMaps.front().value, L"595 842");

    MixedMediaJobs jobs(1, folder);
    jobs.model->SetControlSetting(Key::PageSize, L"A4");
    const Strings sizes = allowed(jobs);
    // The size is asserted first because the lines below index the list. With the folder installed
    // A3 joins A4, since an A3 sheet folded in half has the format of A4.
    ASSERT_EQ(sizes.size(), 3u) << Join(sizes);
    EXPECT_EQ(sizes[0], L"A3");
    EXPECT_EQ(sizes[1], L"A4");
    EXPECT_EQ(sizes[2], jobs.model->m_szCustomPageSizeMaps.front().key);
}

TEST(MixedMediaInfo, ZFoldResetDropsOtherSizes)
{
    MixedMediaJobs jobs(2);
    for (const int job : {0, 1}) {
        jobs.Add(job, MM_PAGE_RANGE, L"1");
        jobs.Add(job, MM_PAGE_RANGE, L"2", L"Letter");
        jobs.Add(job, MM_PAGE_RANGE, L"3", L"A5");
    }
    jobs.Show({0});
    jobs.model->ResetZFoldMizedMedia(nullptr, -1);
    const auto sizes = [&](int job) {
        Strings found;
        // Counting starts at 1 because the entries added above follow one that the job already
        // has.
        for (int i = 1; i <= 3; ++i)
            found.push_back(jobs.Job(job).m_entries[i].GetProperty(Key::PageSize));
        return Join(found);
    };
    // The blank at the end means that the third entry has no size any more: A5 is gone, while "*"
    // and "Letter" stay. Job 1 was not shown and keeps its A5.
    EXPECT_EQ(sizes(-1), "* Letter ");
    EXPECT_EQ(sizes(0), "* Letter ");
    EXPECT_EQ(sizes(1), "* Letter A5");
}

// A booklet maker takes care of the covers that it imposes.
TEST(MixedMediaInfo, ImposedCoversAloneAreNoMixedMedia)
{
    const char* const booklet = R"PPD(*OpenUIVYX *QZRIPBooklet/Booklet: PickOne
*%VYXGroupName: "FPMedia"
*DefaultQZRIPBooklet: False
*QZRIPBooklet False/Off: ""
*QZRIPBooklet TwoUpLeft/Saddle: ""
*CloseUIVYX: *QZRIPBooklet
)PPD";
    const struct {
        const char* name;
        int version;
        const wchar_t* layout;
        bool otherEntry, inUse;
    } cases[] = {
        {"new booklet maker", 30, L"TwoUpLeft", false, false},
        {"with another entry", 30, L"TwoUpLeft", true, true},
        {"old booklet maker", 20, L"TwoUpLeft", false, true},
        {"no booklet", 30, L"False", false, true},
    };
    for (const auto& c : cases) {
        MixedMediaJobs jobs(1, booklet);
        jobs.model->m_iBMVersion = c.version;
        jobs.model->SetJobControlSetting(0, {Key::QZRIPBooklet, c.layout});
        // Without entries nothing is in use, whatever the version and the layout are.
        EXPECT_FALSE(jobs.info.GetMixedMediaInUse(0)) << c.name;
        jobs.Add(0, MM_FRONT_COVER, L"1");
        // The mark goes to the entry added last, so it must be set before a further entry is
        // added.
        jobs.Job(0).m_entries.back().SetProperty({Key::ImposeMMCover, L"True"});
        if (c.otherEntry) jobs.Add(0, MM_BLANK_INSERT, L"3");
        // Mixed media counts as unused just in the first case, where version 30, a booklet layout
        // and no further entry come together. Changing one of the three gives true.
        EXPECT_EQ(jobs.info.GetMixedMediaInUse(0), c.inUse) << c.name;
    }
}
