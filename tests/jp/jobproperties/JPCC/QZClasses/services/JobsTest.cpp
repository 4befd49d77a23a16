/*
 * Follows jobs through the model from loading to saving. Settings are put into numbered job slots,
 * the selected slots are merged into the shown controls, changes are made to those controls or to
 * a single slot, and each job is then read back as a list of settings. LoadSelectedJobs comes
 * after the slots are filled, because the shown controls are compared only from what the jobs hold
 * by then. The last test runs the same path on models of its own and measures its processor time.
 */
#include "JobsFixture.h"

#include <ctime>

TEST_F(Jobs, WhatNobodyTouchedComesBackAsItCame)
{
    // The values are spelled as the model would not write them: wrong case, stray spaces, one or
    // three decimals. They have to survive loading and saving character by character. The keys
    // carry no asterisk here but are looked up with one after saving.
    const KeyValues jobs[] = {
        {{L"PageSize", L"CustomPageSize0"},
         {L"CustomPageSize", L"500.125 700"},
         {L"QZDuplex", L"toptop"},
         {L"QZMediaType", L"Parchment"},
         {L"QZImageUnit", L"MM"},
         {L"QZTrimTop", L"3.5"},
         {L"Notes1", L"longer than the twenty characters"},
         {L"VendorSwitch", L" a;  b "}},
        {{L"PageSize", L"A4"}, {L"QZTrimTop", L"3.500"}, {L"VendorSwitch", L""}},
        {{L"PageSize", L"CustomPageSize0"}, {L"CustomPageSize", L"2000 3000"}, {L"QZTrimTop", L" 3.50"}},
        {{L"QZTrimTop", L"3.50"}},
    };
    CreateJobs(4);
    for (int job = 0; job < 4; ++job)
        Load(job, jobs[job]);
    m_model->LoadSelectedJobs();
    for (int job = 0; job < 4; ++job) {
        const KeyValues saved = Save(job);
        for (const KeyValue& setting : jobs[job])
            EXPECT_EQ(StrUtl::GetValue(saved, L"*" + setting.key), setting.value) << job << setting.key;
        // Job 1 holds VendorSwitch with an empty value, so its key has to survive as well. Jobs 2
        // and 3 never had the setting and must not gain it.
        EXPECT_EQ(StrUtl::FindKey(saved, L"*VendorSwitch", false) >= 0, job < 2);
    }

    // What is changed is written as the model writes it, in all selected jobs.
    m_model->SetControlSetting(L"*QZTrimTop", L"11339");
    m_model->SetCustomPageSizeSetting(L"600 800");
    // A changed value loses the spelling it was loaded with. Job 0 came with "3.5" and job 2 with
    // " 3.50", and both now carry the same text with two decimals.
    EXPECT_EQ(StrUtl::GetValue(Save(0), L"*QZTrimTop"), L"4.00");
    EXPECT_EQ(StrUtl::GetValue(Save(2), L"*QZTrimTop"), L"4.00");
    EXPECT_EQ(StrUtl::GetValue(Save(0), Key::CustomPageSize), L"600.00 800.00");
}

TEST_F(Jobs, DifferingValuesAreShownAndNeverSaved)
{
    CreateJobs(2);
    Load(0, {{L"QZDuplex", L"TopTop"}, {L"QZMediaType", L"Heavy"}});
    Load(1, {{L"QZDuplex", L"TopBottom"}, {L"QZMediaType", L"Heavy"}});
    m_model->LoadSelectedJobs();
    // The two jobs disagree on duplex, so its control shows the marker for an unknown setting,
    // while the medium they share is shown as it is. Each job still saves its own duplex value,
    // which proves that merging for display does not write back.
    EXPECT_EQ(Shown(Key::QZDuplex), GetUnknownSetting());
    EXPECT_EQ(Shown(Key::QZMediaType), L"Heavy");
    EXPECT_EQ(StrUtl::GetValue(Save(0), Key::QZDuplex), L"TopTop") << "loaded although the medium forbids it";
    EXPECT_EQ(StrUtl::GetValue(Save(1), Key::QZDuplex), L"TopBottom");

    KeyValues shown;
    m_model->GetControlsCurrentSettings(shown);
    // The marker is kept out of the list of current settings by leaving out the whole control, so
    // it cannot reach a job that way.
    EXPECT_LT(StrUtl::FindKey(shown, Key::QZDuplex, false), 0);

    // Handing the marker straight to a job removes the setting from what is saved instead of
    // storing the marker as a value.
    m_model->SetJobControlSetting(0, {Key::QZMediaType, GetUnknownSetting()});
    EXPECT_LT(StrUtl::FindKey(Save(0), Key::QZMediaType, false), 0);
}

TEST_F(Jobs, DifferingCustomSizesAreShownAsDiffering)
{
    CreateJobs(2);
    Load(0, {{L"PageSize", L"CustomPageSize0"}, {L"CustomPageSize", L"500 700"}});
    Load(1, {{L"PageSize", L"CustomPageSize0"}, {L"CustomPageSize", L"600 700"}});
    m_model->LoadSelectedJobs();
    // Both jobs name the same option, CustomPageSize0, and differ only in width, 500 against 600.
    // That is enough for the page size to count as differing, while the common height of 700 is
    // still shown.
    EXPECT_EQ(Shown(Key::PageSize), GetUnknownSetting());
    EXPECT_EQ(Shown(Key::QZCustomPrintSizeHeight), L"70000");
}

TEST_F(Jobs, ListsHoldTheChangedSettingsOrAll)
{
    CreateJobs(2);
    KeyValues settings;
    KeyValues mixedMedia = {{L"num pages", L"12"}};
    // Nothing has been changed in job 1 yet, so a list restricted to changes comes back empty.
    ASSERT_EQ(m_model->GetJobProperties(1, settings, mixedMedia, true, true), kOk);
    EXPECT_TRUE(settings.empty());
    EXPECT_EQ(mixedMedia.size(), 1u) << "the page count stays";
    EXPECT_FALSE(m_model->JobNeedsRerip(0));

    m_model->SetJobControlSetting(1, {Key::QZMediaType, L"Heavy"});
    EXPECT_FALSE(m_model->JobNeedsRerip(1)) << "the medium carries no such flag";
    m_model->SetJobControlSetting(1, {Key::QZDuplex, L"TopBottom"});
    m_model->SetJobControlSetting(1, {Key::PageSize, L"A4"});
    EXPECT_TRUE(m_model->JobNeedsRerip(1));
    // The list does not follow the order of the calls: the medium was set first but stands after
    // duplex. Setting PageSize alone also brings CustomPageSize along, with False because A4 is no
    // custom size.
    EXPECT_EQ(Save(1, true), (KeyValues{{Key::QZDuplex, L"TopBottom"},
                                        {Key::QZMediaType, L"Heavy"},
                                        {Key::PageSize, L"A4"},
                                        {Key::CustomPageSize, L"False"}}));

    // Letter's lengths, but no longer Letter.
    m_model->SetJobControlSetting(0, {Key::PageSize, L"CustomPageSize0"});
    EXPECT_EQ(StrUtl::GetValue(Save(0, true), Key::CustomPageSize), L"612.00 792.00");
    // Going back to Letter makes the page size unchanged again. Otherwise it would turn up in the
    // exact list of changes expected below.
    m_model->SetJobControlSetting(0, {Key::PageSize, L"Letter"});

    // The booklet maker needs its settings together.
    m_model->SetJobControlSetting(0, {Key::QZRIPBooklet, L"TwoUpLeft"});
    Strings changed;
    m_model->ControlsHaveBeencChanged(changed, 0);
    EXPECT_EQ(changed, (Strings{Key::QZRIPBooklet, L"*QZBookCreep"}));
}

TEST_F(Jobs, BadSlotsAreRefused)
{
    KeyValues settings = {{Key::QZDuplex, L"TopTop"}};
    KeyValues mixedMedia;
    // No job is created in this test, so slot 0 is as invalid as -1 and 7.
    for (const int job : {-1, 0, 7}) {
        EXPECT_EQ(m_model->SetJobProperties(job, settings, {}, true), kFailed);
        EXPECT_EQ(m_model->SetJobDefaultProperties(job, settings, {}), kFailed);
        EXPECT_EQ(m_model->GetJobProperties(job, settings, mixedMedia, false, false), kFailed);
        EXPECT_EQ(m_model->SetJobControlSetting(job, settings.front()), kFailed);
        EXPECT_FALSE(m_model->JobNeedsRerip(job));
    }
    // The refused reads must leave the caller's list alone, so its single entry is still there.
    EXPECT_EQ(settings.size(), 1u);
    EXPECT_EQ(NewModel()->CreateJob(), kFailed) << "not initialized";
}

TEST_F(Jobs, EachJobHasItsOwnEnabledStates)
{
    CreateJobs(3);
    const auto enabled = [&](int job, const String& keyword) {
        // Starting from false means that a query that writes nothing reads as disabled.
        bool state = false;
        m_model->GetJobControlEnabled(job, keyword, state);
        return state;
    };
    // Flags belong to jobs by position: job 0 gets true and job 1 gets false.
    m_model->SetPadPrintingEnabled({0, 1}, {true, false});
    EXPECT_TRUE(enabled(0, Key::QZPadCover));
    EXPECT_FALSE(enabled(1, Key::QZPadCover));
    m_model->SetPadPrintingEnabled({0, 1}, {true, true});
    EXPECT_FALSE(enabled(1, Key::QZPadCover)) << "features are only ever switched off";
    // Unlike the pad printing call above, this one can switch a control back on.
    m_model->SetJobsControlEnabled({1}, Key::QZPadCover, {true}, false);
    EXPECT_TRUE(enabled(1, Key::QZPadCover));

    // Three jobs meet only two flags. Job 2 has no flag of its own and keeps its enabled state.
    m_model->SetJobsControlEnabled({0, 1, 2}, Key::QZDuplex, {true, false}, false);
    EXPECT_FALSE(enabled(1, Key::QZDuplex));
    EXPECT_TRUE(enabled(2, Key::QZDuplex));
    m_model->LoadSelectedJobs();
    // Starts as true, so that the false expected below must have been written by the call.
    bool shown = true;
    m_model->GetControlEnabled(Key::QZDuplex, shown);
    EXPECT_FALSE(shown) << "one job cannot use it";
}

TEST_F(Jobs, ManyJobsLoadChangeAndSaveInTimeThatGrowsWithTheirNumber)
{
    const auto measure = [](int jobCount) {
        constexpr int kSettings = 300;
        auto model = NewModel();
        KeyValues settings;
        for (int i = 0; i < kSettings; ++i) {
            const String keyword = wxString::Format(L"*Setting%d", i);
            model->CreateControl(Key::FPFinishing, UI_PICK_ONE, L"", {keyword, L""}, false);
            model->CreateControlOptions(keyword, {{L"Off", L"Off"}, {L"On", L"On"}}, false);
            settings.emplace_back(keyword, L"On");
        }
        model->InitControls(SCOPE_APPLICATION);

        const std::clock_t start = std::clock();  // other processes do not count
        std::vector<int> jobs;
        for (int job = 0; job < jobCount; ++job) {
            model->CreateJob();
            // Conversion works on the list it is given, so each job starts from a fresh copy.
            KeyValues converted = settings;
            KeyValues mixedMedia;
            const WrittenSettings written = model->ConvertJobPropertiesToUI(converted, mixedMedia, false);
            model->SetJobProperties(job, converted, mixedMedia, true, written);
            jobs.push_back(job);
        }
        model->SetJobSelected(jobs);
        model->LoadSelectedJobs();
        // One change to the shown control has to reach every selected job, while its neighbour
        // *Setting8 stays as loaded.
        model->SetControlSetting(L"*Setting7", L"Off");
        for (const int job : jobs) {
            KeyValues saved;
            KeyValues mixedMedia;
            model->GetJobProperties(job, saved, mixedMedia, false, true);
            model->ConvertJobPropertiesFromUI(saved, mixedMedia, job);
            EXPECT_EQ(StrUtl::GetValue(saved, L"*Setting7"), L"Off");
            EXPECT_EQ(StrUtl::GetValue(saved, L"*Setting8"), L"On");
        }
        return static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
    };
    const double few = measure(100);
    EXPECT_LT(few, 5) << "generous, for builds with sanitizers";
    // Linear cost would make this about 4 times as long, and the factor 12 leaves room for noise.
    // Quadratic cost would take about 16 times as long and fail.
    EXPECT_LT(measure(400), 12 * few) << "four times the jobs";
}
