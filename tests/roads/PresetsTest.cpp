// A preset gives each of several jobs what it gives that job alone.
#include "SourceDir.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"
#include "tests/jp/jobproperties/jpmanager/jobs/EditedJobs.h"

namespace
{
using Settings = std::map<std::string, std::string>;

class Presets : public testing::Test
{
protected:
    // Loads the local presets into every new session, so tests can name them right after opening.
    // The order of the ids is the order of the jobs, and the first one is the job whose printer
    // the window shows.
    SampleJobs::Session Open(const std::vector<std::string>& jobs)
    {
        SampleJobs::Session session = m_sample.Open(jobs);
        session->LoadJobPresets(JP_SOURCE_DIR "/samples/user/presets.xml");
        return session;
    }

    void Apply(const SampleJobs::Session& session, const String& preset, TMPLT_TYPE type)
    {
        EXPECT_EQ(session->ApplyJobTemplate(preset, type), kOk);
        // As the window does.
        session->GetModel().UpdateMixedMediaInUse();
    }

    /// What a host reads of each job.
    std::vector<Settings> Save(const SampleJobs::Session& session)
    {
        // Builds one map per job in the order of the session, so that index 0 here, job 0 of the
        // outgoing settings and the first id given to Open belong together.
        std::vector<Settings> settingsOfJobs;
        for (const auto& job : session->GetJobManager().GetJobs()) {
            // Stays where the save does not name it.
            const std::string inUse = Value(job->m_szSettings, L"QZMMInUse");
            // An empty value is recorded as "False", so a job that never had the setting compares
            // equal to one where it is off.
            settingsOfJobs.push_back({{"QZMMInUse", inUse.empty() ? "False" : inUse}});
        }
        EXPECT_TRUE(session->SaveJobs());
        // Outgoing settings are laid over the value noted before the save, so a QZMMInUse that the
        // save does name wins.
        for (size_t job = 0; job < settingsOfJobs.size(); ++job)
            for (const KeyValue& setting : m_sample.GetOutgoing(static_cast<int>(job)))
                settingsOfJobs[job][setting.key.utf8_string()] = setting.value.utf8_string();
        return settingsOfJobs;
    }

    // Runs a whole round in a session of its own and gives one map per id. With a single id,
    // front() and back() are the same job.
    std::vector<Settings> Apply(const String& preset, TMPLT_TYPE type, const std::vector<std::string>& jobs)
    {
        const SampleJobs::Session session = Open(jobs);
        Apply(session, preset, type);
        return Save(session);
    }

    SampleJobs m_sample;
};
}  // namespace

TEST_F(Presets, GiveEachOfTwoJobsWhatTheyGiveItAlone)
{
    // The office job must stay last: the loops below find it as jobs.size() - 1, and everything
    // before it counts as a press job.
    const std::vector<std::string> jobs = {"101", "102", "103", "104", "105", "106", "107", "108", "110",
                                           "111",
                                           // Of the office printer.
                                           "109"};
    // The names are gathered in a session that ends with the block, before any of the comparisons
    // opens its own.
    std::map<TMPLT_TYPE, Strings> presets;
    {
        const SampleJobs::Session session = Open({"101"});
        session->GetServerPresetNamesList(presets[TMPLT_SERVER], true);
        session->GetModel().GetJobTemplates(presets[TMPLT_LOCAL], TMPLT_LOCAL);
    }
    for (const auto& [type, names] : presets) {
        ASSERT_THAT(names, testing::SizeIs(2));
        for (const String& name : names) {
            std::vector<Settings> alone;
            // Fills alone in the order of jobs, so one index serves both lists in expectSame.
            for (const std::string& job : jobs)
                alone.push_back(Apply(name, type, {job}).front());
            // Applies the preset to two jobs at once and compares each with its result from the
            // single run, in the same order.
            const auto expectSame = [&](size_t first, size_t second) {
                EXPECT_THAT(Apply(name, type, {jobs[first], jobs[second]}),
                            testing::ElementsAre(testing::ContainerEq(alone[first]),
                                                 testing::ContainerEq(alone[second])))
                    << name << " for " << jobs[first] << " and " << jobs[second];
            };
            // Takes each pair once, the earlier id first. Eleven jobs give 55 pairs, in which the
            // office job is always second.
            for (size_t first = 0; first < jobs.size(); ++first)
                for (size_t second = first + 1; second < jobs.size(); ++second)
                    expectSame(first, second);
            // The window has the model of the first job's printer.
            const size_t office = jobs.size() - 1;
            // Adds the ten reversed pairs that the loops above leave out, with the office job in
            // front.
            for (size_t press = 0; press < office; ++press)
                expectSame(office, press);
        }
    }
}

TEST_F(Presets, AndDefaultsAreThoseOfEachJobsOwnPrinter)
{
    // Every call opens a new session, so the two defaults and the single and paired runs do not
    // build on each other's changes.
    const auto apply = [this](bool factory, const std::vector<std::string>& jobs) {
        const SampleJobs::Session session = Open(jobs);
        session->ApplyDefaults(factory);
        return Save(session);
    };
    for (const bool factory : {true, false})
        for (const char* press : {"101", "102", "105", "106", "107", "108", "110"}) {
            const Settings ofPress = apply(factory, {press}).front();
            const Settings ofOffice = apply(factory, {"109"}).front();
            EXPECT_THAT(apply(factory, {press, "109"}),
                        testing::ElementsAre(testing::ContainerEq(ofPress), testing::ContainerEq(ofOffice)))
                << factory << " " << press;
            // The same two jobs in the other order, because the first one decides which printer's
            // model the window has.
            EXPECT_THAT(apply(factory, {"109", press}),
                        testing::ElementsAre(testing::ContainerEq(ofOffice), testing::ContainerEq(ofPress)))
                << factory << " " << press << " second";
        }
}

TEST_F(Presets, EndMixedMediaAlsoWhereTheFirstPrinterHasNone)
{
    // In the runs below 109 comes first, so back() is the job of the other printer, the one under
    // test.
    const String preset = L"Draft on recycled paper";
    // Counts the key itself, so an entry that is still sent with an empty value would fail too.
    EXPECT_EQ(Apply(preset, TMPLT_LOCAL, {"109", "102"}).back().count("RangeNum0"), 0);
    // A booklet's own cover, parts that are finished apart, and tab pages stay.
    for (const char* job : {"105", "107", "108"})
        EXPECT_THAT(Apply(preset, TMPLT_LOCAL, {"109", job}).back(),
                    testing::ContainerEq(Apply(preset, TMPLT_LOCAL, {job}).back()))
            << job;
}

TEST_F(Presets, AndDefaultsKeepThePagesOnEachSheetWherePartsOfAJobAreStapledApart)
{
    // The preset asks for one-sided pages and two on a sheet, while the job must still show TopTop
    // and 1UP after the change. It is created in both cases, but only the first change applies it.
    const auto expectKept = [this](JPUIScope scope, const std::function<void(JPUISession&)>& change) {
        m_sample.AddJobs({"107"});
        const SampleJobs::Session session = m_sample.Open(scope);
        session->GetModel().CreateJobTemplate(
            L"One-sided", {KeyValue(Key::QZDuplex, L"False"), KeyValue(Key::QZNUpOption, L"2ULH")}, {},
            TMPLT_LOCAL);
        // The change acts on the whole session; its effect is then read from the model of the same
        // session.
        change(*session);
        EXPECT_EQ(session->GetModel().GetSetting(Key::QZDuplex), L"TopTop") << scope;
        EXPECT_EQ(session->GetModel().GetSetting(Key::QZNUpOption), L"1UP") << scope;
    };
    for (const JPUIScope scope : {JP_SCOPE_APPLICATION, JP_SCOPE_DRIVER}) {
        expectKept(scope, [](JPUISession& session) {
            EXPECT_EQ(session.ApplyJobTemplate(L"One-sided", TMPLT_LOCAL), kOk);
        });
        expectKept(scope, [](JPUISession& session) { session.ApplyDefaults(true); });
    }
}

TEST_F(Presets, AreTakenBackInJobsOfAnotherPrinter)
{
    const String preset = L"Report with cover";
    // Gives job 104 a cover page of its own, so that one of the three jobs has something the
    // preset could lose for good.
    m_sample.Patch("jobs.json", R"({"104": {"attributes": {"QZPrintCover": "BeforeJob",
        "QZCoverPagePaperCatalog": "Custom", "CoverPage_QZMediaColor": "Pink"}}})");
    for (const char* job : {"101", "102", "104"}) {
        SCOPED_TRACE(job);
        // The reference comes from a separate session that is saved without any change. It is not
        // const because the second half adds the expected preset records to it.
        std::vector<Settings> untouched = Save(Open({"109", job, "103"}));
        {
            const SampleJobs::Session session = Open({"109", job, "103"});
            // The snapshot has to be taken before the preset is applied, since Restore goes back
            // to the state it saw.
            const JobSnapshot before(session->GetModel());
            Apply(session, preset, TMPLT_LOCAL);
            before.Restore();
            EXPECT_THAT(Save(session), testing::ElementsAreArray(untouched)) << "after Cancel";
        }
        // The second way back starts from a new session: two presets on top of each other, then a
        // reset of every page instead of a snapshot.
        const SampleJobs::Session session = Open({"109", job, "103"});
        Apply(session, preset, TMPLT_LOCAL);
        session->GetModel().CreateJobTemplate(L"Blue cover sheet",
                                              {KeyValue(Key::QZCoverPagePaperCatalog, L"Custom"),
                                               KeyValue(L"*CoverPage_QZMediaColor", L"Blue")},
                                              {}, TMPLT_LOCAL);
        Apply(session, L"Blue cover sheet", TMPLT_LOCAL);
        JobManager& jobs = session->GetJobManager();
        // Position 1 is the job under test. The pages and their keys are read from its own
        // printer's model, not from the model of 109 that the window shows.
        const QZControlInfo& printer = jobs.TurnTo(1).manager.GetModel();
        KeyValues pages;
        printer.GetGroups(pages, false);
        for (const KeyValue& page : pages) {
            Strings keys;
            printer.GetGroupSettingsControlKeys(page.key, keys, true);
            // Resets the keys of one page in jobs 1 and 2 together. Job 0 is of the first printer
            // and is not touched or compared here.
            jobs.FindOtherPrinter(1)->Reset({{1, keys}, {2, keys}});
        }
        // The only trace: the job says that it has no preset of the server.
        const std::vector<Settings> saved = Save(session);
        for (const int other : {1, 2}) {
            // emplace adds a record only where the job has none, so a value that was there before
            // is still expected unchanged.
            for (const char* record : {"PresetName", "PresetTimestampModified", "PresetType"})
                untouched[other].emplace(record, "");
            EXPECT_EQ(saved[other], untouched[other]) << "after Reset on every page";
        }
    }
}

TEST_F(Presets, AreRefusedForAllJobsWhereABookOfAnotherPrinterCannotHaveTheirPages)
{
    const std::vector<Settings> untouched = Save(Open({"109", "106"}));
    const SampleJobs::Session session = Open({"109", "106"});
    session->GetModel().CreateJobTemplate(L"Large", {KeyValue(Key::PageSize, L"A3")}, {}, TMPLT_LOCAL);
    // Taken after the preset is created, so creating it cannot count as a difference; only the
    // refused application could.
    const JobSnapshot before(session->GetModel());
    EXPECT_EQ(session->ApplyJobTemplate(L"Large", TMPLT_LOCAL), kConstrained);
    EXPECT_TRUE(before.IsCurrent());
    // The refusal must hold for both jobs, also for the one that could take the size by itself, so
    // the complete save is compared.
    EXPECT_THAT(Save(session), testing::ElementsAreArray(untouched));
}

TEST_F(Presets, BringACoverThatStaysForWhoChoosesBackLater)
{
    m_sample.Connect({SCOPE_DRIVER});
    const SampleJobs::Session session = m_sample.Open({"105"}, JP_SCOPE_DRIVER);
    // The preset is created before the password and the booklet setting change. Moved further
    // down, it would be made in a job whose booklet is already off.
    ASSERT_EQ(session->GetModel().CreateJobTemplate(L"Own", {}, 0, {}, false, TMPLT_LOCAL), kOk);
    EXPECT_TRUE(session->SetPICJobSetting(L"105", {Key::QZUserPassword, L"1"}));
    EXPECT_TRUE(session->SetPICJobSetting(L"105", {Key::QZRIPBooklet, L"False"}));
    Apply(session, "Own", TMPLT_LOCAL);
    // Sets and empties the password twice after the preset is applied. Each change is another
    // chance for the cover to get lost, and it is looked up only after the last one.
    for (const wchar_t* password : {L"2", L"", L"3", L""})
        EXPECT_TRUE(session->SetPICJobSetting(L"105", {Key::QZUserPassword, password}));
    enumMMSettingType kind{};
    KeyValues cover;
    // Stops here if there is no cover at index 0, because the line below reads the settings that
    // this call fills.
    ASSERT_TRUE(session->GetModel().GetMixedMediaInfo()->GetBMCoverSetting(kind, cover, 0));
    EXPECT_EQ(Value(cover, Key::QZMediaType), "Gloss");
}

TEST_F(Presets, EndMixedMediaAlsoForWhoChoosesBackLater)
{
    m_sample.Connect({SCOPE_DRIVER});
    const SampleJobs::Session session = m_sample.Open({"102"}, JP_SCOPE_DRIVER);
    // Makes the job a book first, so that the preset has mixed media to end and the later step
    // back to "False" is a real change.
    EXPECT_TRUE(session->SetPICJobSetting(L"102", {Key::QZRIPBooklet, L"PerfectTop"}));
    Apply(session, "Staff newsletter", TMPLT_SERVER);
    EXPECT_EQ(Shown(session, Key::QZMMInUse), "False");
    // Leaving the book by hand must not bring the mixed media back that the preset ended.
    EXPECT_TRUE(session->SetPICJobSetting(L"102", {Key::QZRIPBooklet, L"False"}));
    EXPECT_EQ(Shown(session, Key::QZMMInUse), "False");
}

TEST_F(Presets, BindNoSheetsThatAreImposedAlready)
{
    // The first pair is written out in full so that the second, given in bare braces, can take its
    // type.
    for (const auto& [login, host] :
         {std::pair(SCOPE_APPLICATION, JP_SCOPE_APPLICATION), {SCOPE_DRIVER, JP_SCOPE_DRIVER}}) {
        m_sample.Connect({login});
        const SampleJobs::Session session = m_sample.Open({"110"}, host);
        // The preset carries a booklet, a cover range and an output tray. The first two must be
        // dropped for this job, while the tray still has to arrive, so the preset may not be
        // refused as a whole.
        session->GetModel().CreateJobTemplate(
            L"Booklet", {KeyValue(Key::QZRIPBooklet, L"TwoUp"), KeyValue(Key::QZOutputBin, L"Tray3")},
            {KeyValue(L"RangeNum0", L"1"), KeyValue(L"RangeProp0_0", L"ImposeMMCover:True"),
             KeyValue(L"RangeProp0_1", L"QZMMCover:PrintBoth")},
            TMPLT_LOCAL);
        Apply(session, "Booklet", TMPLT_LOCAL);
        EXPECT_EQ(Shown(session, Key::QZRIPBooklet), "False") << host;
        EXPECT_EQ(Shown(session, Key::QZMMInUse), "False") << host;
        EXPECT_EQ(Shown(session, Key::QZOutputBin), "Tray3") << host;
    }
}

TEST_F(Presets, BindALargeDocumentOfADriverInTheSameSizeEachTime)
{
    m_sample.Connect({SCOPE_DRIVER});
    const SampleJobs::Session session = m_sample.Open({"111"}, JP_SCOPE_DRIVER);
    session->GetModel().CreateJobTemplate(
        L"Book",
        {KeyValue(Key::QZPrintSize, L"SameAsPageSize"), KeyValue(Key::QZRIPBooklet, L"WrapCoverBookL")}, {},
        TMPLT_LOCAL);
    // The second round starts from what the first one left. If the sheet were worked out anew from
    // the enlarged page, A3 would grow again; both rounds must end with A3 pages and the A4 print
    // size.
    for (const char* time : {"once", "twice"}) {
        EXPECT_EQ(session->ApplyJobTemplate(L"Book", TMPLT_LOCAL), kOk) << time;
        EXPECT_EQ(Shown(session, Key::PageSize), "A3") << time;
        EXPECT_EQ(Shown(session, Key::QZPrintSize), "A4") << time;
    }
}

TEST_F(Presets, AndHostsGiveABookACoverThatIsLargerThanAnyPage)
{
    // Uses a sample server of its own instead of m_sample, so no presets file is loaded here.
    SampleJobs sample("sample-studio");
    const KeyValue cover(Key::QZBookCoverSize, L"936.00 1400.00");
    {
        const SampleJobs::Session session = sample.Open({"201"});
        session->GetModel().CreateJobTemplate(L"Large cover", {cover}, {}, TMPLT_LOCAL);
        EXPECT_EQ(session->ApplyJobTemplate(L"Large cover", TMPLT_LOCAL), kOk);
        // The value has to reach the server before the block ends the session, because the next
        // session reads the job afresh.
        SaveAndSend(sample, session);
        EXPECT_EQ(sample.JobAttribute("201", "QZBookCoverSize"), "936.00 1400.00");
    }
    const SampleJobs::Session session = sample.Open({"201"});
    EXPECT_EQ(Shown(session, cover.key), "936.00 1400.00");
    // Goes to another size first, so that setting the large one again is a true change and not a
    // repetition.
    EXPECT_TRUE(session->SetPICJobSetting(L"201", {cover.key, L"13x19"}));
    EXPECT_TRUE(session->SetPICJobSetting(L"201", cover));
    EXPECT_EQ(Shown(session, cover.key), "936.00 1400.00");
    // Only the height differs from the accepted size, 1500 instead of 1400, so the upper limit for
    // this job lies between them.
    EXPECT_FALSE(session->SetPICJobSetting(L"201", {cover.key, L"936.00 1500.00"}));
}

TEST_F(Presets, GiveABookletOfADriverACoverAsLargeAsItsOwnPages)
{
    m_sample.Connect({SCOPE_DRIVER});
    const String presets = m_sample.Local("presets.xml").c_str();
    // On A3 pages the cover has their size, or one that was chosen for it.
    for (const auto& [cover, expected] : {std::pair("A3", "SameAsPageSize"), {"SRA3", "SRA3"}}) {
        // The value is inserted as JSON, so it needs quotes of its own around the text.
        m_sample.Set("jobs.json", "/105/attributes/RangeProp0_2", "\"PageSize:" + std::string(cover) + "\"");
        {
            // This session only produces the preset, in a local file and on the server. It ends
            // before job 101 is opened, which is the one that receives the preset.
            const SampleJobs::Session session = m_sample.Open({"105"}, JP_SCOPE_DRIVER);
            ASSERT_EQ(session->GetModel().CreateJobTemplate(L"Own", {}, 0, {}, false, TMPLT_LOCAL), kOk);
            ASSERT_EQ(session->GetModel().SaveJobTemplates(presets), kOk);
            ASSERT_TRUE(session->AddServerPreset(L"Own"));
        }
        const SampleJobs::Session session = m_sample.Open({"101"}, JP_SCOPE_DRIVER);
        session->LoadJobPresets(presets);
        // The local preset is applied twice to find a size that changes on a second application;
        // the server's copy then goes on top of both.
        for (const TMPLT_TYPE type : {TMPLT_LOCAL, TMPLT_LOCAL, TMPLT_SERVER}) {
            EXPECT_EQ(session->ApplyJobTemplate(L"Own", type), kOk);
            enumMMSettingType kind{};
            KeyValues entry;
            ASSERT_TRUE(session->GetModel().GetMixedMediaInfo()->GetBMCoverSetting(kind, entry, 0));
            EXPECT_EQ(Value(entry, Key::QZPrintSize), expected) << type;
        }
    }
}
