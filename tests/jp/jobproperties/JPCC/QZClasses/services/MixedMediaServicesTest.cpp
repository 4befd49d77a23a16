/*
 * Checks how mixed media, that is, settings for page ranges and finishing subsets, belongs to
 * single jobs. Entries are added to a job, read out as a list of key and value pairs, given to
 * another job as its properties or its defaults, and reset. The control Key::QZMMInUse is watched
 * alongside, since it has to agree with whether a job has such entries. Further tests cover limits
 * read from the printer description, searches in plain lists, and the answers of a printer that
 * lacks the feature.
 */
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/mixedmedia/MixedMediaModel.h"

namespace
{
String JobValue(const QZControlInfo& model, int job, const wchar_t* keyword)
{
    // The status of the call is dropped, so a refused query shows up only as the value left in
    // this setting.
    KeyValue setting(keyword);
    model.GetJobControlSetting(job, setting);
    return setting.value;
}

String InUse(QZControlInfo& model, int job, bool changedOnly)
{
    KeyValues settings;
    KeyValues mixedMedia;
    model.GetJobProperties(job, settings, mixedMedia, changedOnly, false);
    const int index = StrUtl::FindKey(settings, Key::QZMMInUse, false);
    // A setting missing from the list is told apart from one saved as "False", which matters when
    // only changes are listed.
    return index < 0 ? String(L"absent") : settings[index].value;
}
}  // namespace

TEST(MixedMediaServices, TravelWithTheJob)
{
    MixedMediaJobs jobs(3);
    // Job 0 is the source, job 1 receives its list as properties, and job 2 stays untouched until
    // it receives the same list as defaults.
    jobs.Add(0, MM_PAGE_RANGE, L"3-4", L"A4");
    KeyValues settings;
    KeyValues mixedMedia;
    ASSERT_EQ(jobs.model->GetJobMixedMediaSettings(0, mixedMedia), kOk);
    ASSERT_FALSE(mixedMedia.empty());

    // The list of ordinary settings is empty, so the in-use value of job 1 can only follow from
    // the mixed media handed over.
    ASSERT_EQ(jobs.model->SetJobProperties(1, {}, mixedMedia, false), kOk);
    EXPECT_EQ(jobs.Pages(1), "3-4");
    EXPECT_EQ(JobValue(*jobs.model, 1, Key::QZMMInUse), L"True");
    EXPECT_EQ(InUse(*jobs.model, 1, true), L"True");
    EXPECT_EQ(InUse(*jobs.model, 2, true), L"absent");
    // An untouched job reports "False" only when all settings are asked for, because the value is
    // no change.
    EXPECT_EQ(InUse(*jobs.model, 2, false), L"False");

    // Saved and stored as defaults, the mixed media counts as unchanged.
    Strings changed;
    jobs.model->ControlsHaveBeencChanged(changed, 1);
    EXPECT_GE(StrUtl::FindString(changed, Key::QZMMInUse), 0);
    KeyValues saved = {{L"num pages", L"12"}};
    jobs.model->GetJobProperties(1, settings, saved, false, false);
    // The page count was in the list before the call and is now last, so the mixed media entries
    // were put in front of it. It is taken off to compare the rest with the list of job 0.
    EXPECT_EQ(saved.back(), KeyValue(L"num pages", L"12"));
    saved.pop_back();
    EXPECT_EQ(saved, mixedMedia);
    jobs.model->SetJobDefaultProperties(2, {}, saved);
    EXPECT_EQ(jobs.Pages(2), "3-4");
    changed.clear();
    jobs.model->ControlsHaveBeencChanged(changed, 2);
    // Job 2 holds the same pages as job 1 but received them as defaults, so nothing is reported as
    // changed.
    EXPECT_LT(StrUtl::FindString(changed, Key::QZMMInUse), 0);
}

TEST(MixedMediaServices, FinishingSubsetsStayWithTheirJob)
{
    MixedMediaJobs jobs(2);
    const wchar_t* const pages[] = {L"1-2", L"5-8"};
    for (const int job : {0, 1}) {
        QZMMSetting subset;
        subset.m_kind = MM_FINISHING_SUBSET;
        subset.m_paperRange = pages[job];
        subset.m_properties = {{Key::QZStapler, L"2Left"}};
        // The subsets go straight into the data of each job, past the model, with a different page
        // range for each.
        jobs.info.m_settings->GetSettingData(job)->m_entries.push_back(subset);
    }
    jobs.Show({0, 1});
    for (const int job : {0, 1}) {
        KeyValues settings;
        KeyValues mixedMedia;
        jobs.model->GetJobProperties(job, settings, mixedMedia, false, false);
        EXPECT_GE(StrUtl::FindKey(mixedMedia, pages[job], true), 0);
        // The index 1 - job picks the range of the other job: for job 0 this is "5-8", which must
        // not appear in its list.
        EXPECT_LT(StrUtl::FindKey(mixedMedia, pages[1 - job], true), 0);
    }
}

TEST(MixedMediaServices, ResetOneJobOrTheSelectedOnes)
{
    MixedMediaJobs jobs(3);
    for (int job = 0; job < 3; ++job) {
        jobs.Add(job, MM_PAGE_RANGE, L"3-4", L"A4");
        jobs.info.SetMixedMediaInUse(job);
    }
    // While the in-use control of a job is disabled, resetting that job is refused and its entries
    // stay.
    jobs.model->SetJobControlEnabled(0, Key::QZMMInUse, false);
    EXPECT_EQ(jobs.model->ResetMixedMedia(0, false), kFailed);
    EXPECT_EQ(jobs.Pages(0), "3-4");

    jobs.Show({0, 1});
    // The index -1 stands for the selected jobs. Job 1 loses its pages and its in-use value, while
    // job 2 is not selected and keeps both.
    EXPECT_EQ(jobs.model->ResetMixedMedia(-1, false), kOk);
    EXPECT_EQ(jobs.Pages(1), "");
    EXPECT_EQ(JobValue(*jobs.model, 1, Key::QZMMInUse), L"False");
    EXPECT_EQ(jobs.Pages(2), "3-4");
    EXPECT_EQ(JobValue(*jobs.model, 2, Key::QZMMInUse), L"True");
}

TEST(MixedMediaServices, LimitsComeFromTheDescription)
{
    // An empty value leaves the built-in limits of 15 cuts and 99 numbers. Text after a number is
    // ignored, so "8 x" gives 8, but text in front of it gives 0 and not the built-in limit.
    const struct {
        const char* value;
        int cuts;
        int numbers;
    } cases[] = {
        {"\"\"", 15, 99},
        {"\"20\"", 20, 20},
        {"\"8 x\"", 8, 8},
        {"\"x8\"", 0, 0},
    };
    for (const auto& row : cases) {
        const std::string value = row.value;
        const auto model =
            LoadModel((std::string(kMixedMediaPrinter) + "*%VYXSpecialOption *QZTabMaxCut: " + value +
                       "\n*%VYXSpecialOption *QZTabMaxNum: " + value + "\n")
                          .c_str());
        EXPECT_EQ(model->GetMaxTabCuts(), row.cuts) << value;
        EXPECT_EQ(model->GetMaxTabNumbers(), row.numbers) << value;
    }

    const auto model = LoadModel(kMixedMediaPrinter);
    EXPECT_EQ(model->GetMaxTabCuts(), 15);
    EXPECT_EQ(model->GetPadCoverKey(), Key::QZPadCover);
    EXPECT_TRUE(model->IsMixedMediaTabEnabled());
    // Passing false is refused and leaves the tab enabled; only true changes the state.
    EXPECT_EQ(model->SetMixedMediaTabDisabled(false), kFailed);
    EXPECT_TRUE(model->IsMixedMediaTabEnabled());
    EXPECT_EQ(model->SetMixedMediaTabDisabled(true), kOk);
    EXPECT_FALSE(model->IsMixedMediaTabEnabled());
}

TEST(MixedMediaServices, FindFinishingSubsetsInLists)
{
    MixedMediaJobs jobs(2);
    const QZControlInfo& model = *jobs.model;
    EXPECT_TRUE(model.IsFinshingSubsetDefined({{L"QZSubsetFinishingInUse", L"True"}}));
    EXPECT_TRUE(model.IsFinshingSubsetDefined({{L"*QZSubsetFinishingInUse", L"True"}}));
    // The key is accepted with or without its asterisk, but the value has to match in case.
    EXPECT_FALSE(model.IsFinshingSubsetDefined({{L"QZSubsetFinishingInUse", L"true"}}));

    const KeyValues source = {{L"*StapleSet0", L"2Left"}, {L"Chapters", L"1,4"}, {L"QZDuplex", L"False"}};
    KeyValues target = {{L"StapleSet0", L"old"}};
    // The asterisk is ignored when keys are matched, so "old" is emptied under the bare key.
    // Neither Chapters nor QZDuplex is added.
    model.ResetFinshKeyValues(target, source);
    EXPECT_EQ(target, KeyValues{KeyValue(L"StapleSet0")});
    target.clear();
    // With nothing to empty, the bare key is added with no value.
    model.ResetFinshKeyValues(target, source);
    EXPECT_EQ(target, KeyValues{KeyValue(L"StapleSet0")});
    model.ExtractFinishSubsetSettings(source, target);
    // Extraction keeps the spelling of the source, so *StapleSet0 is appended beside the emptied
    // StapleSet0. QZDuplex is no finishing setting and is left out.
    EXPECT_EQ(target, (KeyValues{{L"StapleSet0", L""}, {L"Chapters", L"1,4"}, {L"*StapleSet0", L"2Left"}}));

    EXPECT_FALSE(model.IsMixedFinishEnabled(-1)) << "no job is selected";
    jobs.model->SetJobControlSetting(1, {Key::QZSubsetFinishingInUse, L"True"});
    EXPECT_FALSE(model.IsMixedFinishEnabled(0));
    EXPECT_TRUE(model.IsMixedFinishEnabled(1));
    jobs.model->SetJobSelected({0, 1});
    // One selected job with subsets is enough: job 0 has none, job 1 does.
    EXPECT_TRUE(model.IsMixedFinishEnabled(-1));
}

TEST(MixedMediaServices, AnswerForPrintersWithoutTheFeature)
{
    const auto model = LoadModel("*PPD-Adobe: \"4.3\"\n*%VYXValue version: 20\n");
    // Starts as true to show that the call writes false even though it fails.
    bool constrained = true;
    KeyValues list = {{L"StapleSet0", L"2Left"}};
    EXPECT_EQ(model->GetMixedMediaKey(), L"");
    EXPECT_EQ(model->GetMixedMediaVersion(), L"20");
    EXPECT_EQ(model->GetMixedMediaSettingIndexFromPageIndex(1), -1);
    EXPECT_EQ(model->GetJobMixedMediaSettings(0, list), kFailed);
    EXPECT_EQ(model->DeleteMixedMedia({}, 0), kFailed);
    EXPECT_EQ(model->ResetMixedMedia(0, false), kFailed);
    EXPECT_EQ(model->IsControlOptionConstrainedByMixedMedia({Key::PageSize, L"A4"}, constrained, false),
              kFailed);
    EXPECT_FALSE(constrained);
    EXPECT_TRUE(model->GetFinishSetKeys(list).empty());
    EXPECT_FALSE(model->IsPDFTabJob(0));
    // The same list is both target and source here, and it must come through with its one entry.
    model->ResetFinshKeyValues(list, list);
    EXPECT_EQ(list.size(), 1u);
}
