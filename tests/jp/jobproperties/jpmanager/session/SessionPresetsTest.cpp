// Server presets, and the imposition templates that come with them.
#include "ScriptedWindow.h"
#include "jp/core/TemplateFiles.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"
#include "jp/serverdatamanager/qzsdm/SDMHostServices.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
// Stands in for the imposition plug-in. The questions it overrides are answered with SDM_OK, a
// test decides through templates what it offers, and applied records what the code under test
// hands over.
class ImposePlugIn : public SDMHostServices
{
public:
    // The object registers itself for as long as it lives and its destructor puts a null pointer
    // in its place, so it has to exist before a session asks for the plug-in and must outlast that
    // session.
    ImposePlugIn() { Install(this); }
    ~ImposePlugIn() override { Install(nullptr); }

    long IsImposeInstalled(void*) override { return SDM_OK; }
    long ImposeCreateJob(void*, const wchar_t*) override { return SDM_OK; }
    long SetCustomTemplateFolder(void*, const wchar_t*, const wchar_t*) override { return SDM_OK; }
    long EnumImposeTemplates(void*, const wchar_t*, const wchar_t*, SDMKeyValueList** out) override
    {
        return SDMAllocKeyValueListFromKeyValueSet(templates, out);
    }
    // Accepts whatever path it is given without looking at the file, so a test has to check the
    // file itself. The paths are kept as UTF-8 in order of arrival, duplicates included, which
    // lets tests check both how often and with what the plug-in was last called.
    long SetImposeTemplate(void*, const wchar_t*, const wchar_t* path) override
    {
        applied.push_back(wxString(path).utf8_string());
        return SDM_OK;
    }

    // Each entry is a key and the name it is listed under. At first only the plug-in's default is
    // there; a test adds the path of a file as key to make that file one the user owns.
    KeyValues templates = {KeyValue(L"default", L"Default")};
    std::vector<std::string> applied;
};

// Gives each test a directory tree of its own, a plug-in and the sample jobs. The members are
// built in the order of their declaration and destroyed in reverse, so the tree outlives the
// sample and the window, and the plug-in is still installed while these two are taken down.
class PresetTemplate : public testing::Test
{
protected:
    PresetTemplate()
    {
        // Both directories lie below home, so that Files() sees a template wherever it is put. The
        // members already exist when this body runs, so the variables take effect for what is read
        // later, such as when Apply() opens its session.
        setenv("XDG_CONFIG_HOME", (home.path / "config").c_str(), 1);
        setenv("VYX_PLUGIN_DIR", (home.path / "plugins").c_str(), 1);
    }

    /// The template that the job names afterwards.
    std::string Apply()
    {
        // A new session on each call, so a test can apply the preset several times and change
        // files, faults or the plug-in's list in between.
        const auto session = sample.Open({"101"});
        Build(session);
        // kOk is expected even where the template can't be had, and the stapler below shows that
        // the rest of the preset came through. These are EXPECTs because an ASSERT can't be used
        // in a function that returns a value.
        EXPECT_EQ(session->ApplyJobTemplate(L"A5 booklet", TMPLT_SERVER), kOk);
        EXPECT_EQ(Shown(session, Key::QZStapler), "Center");
        EXPECT_TRUE(session->SaveJobs());
        // Read from what was saved, not from the model. The result is empty if the job names no
        // template, which is how the tests below tell that it was dropped.
        return Value(sample.GetOutgoing(), L"QZImposeTemplate");
    }

    // Lists regular files only, so directories created on the way don't count. The iterator
    // promises no order, which doesn't matter to tests that expect one file or none; a test that
    // expects more should compare without order.
    std::vector<std::string> Files() const
    {
        std::vector<std::string> files;
        for (const auto& entry : fs::recursive_directory_iterator(home.path))
            if (entry.is_regular_file()) files.push_back(entry.path());
        return files;
    }

    Scratch home;
    ImposePlugIn plugIn;
    SampleJobs sample;
    ScriptedWindow window{sample};
};

// The plain case: the job ends up naming a file on this machine whose content is that of the
// server's attachment. One file in the tree and one call of the plug-in mean that nothing was left
// over or applied twice.
TEST_F(PresetTemplate, IsFetchedAndApplied)
{
    const fs::path path = Apply();
    EXPECT_EQ(path.filename(), "2-up saddle.tpl");
    EXPECT_EQ(ReadFile(path), sample.Read("attachments/1"));
    EXPECT_THAT(Files(), ElementsAre(path));
    EXPECT_THAT(plugIn.applied, ElementsAre(path));
    EXPECT_THAT(window.errors, IsEmpty());
}

TEST_F(PresetTemplate, ThatComesWithThePlugInIsNotFetched)
{
    // A file of the same name in the plug-in's own folder takes the place of a fetch. Its path is
    // what the job names, and no second copy appears in the tree.
    const fs::path standard = home.Write("plugins/Impose/template/2-up saddle.tpl", "ours");
    EXPECT_EQ(Apply(), standard);
    EXPECT_THAT(Files(), ElementsAre(standard));
}

TEST_F(PresetTemplate, LeavesTheUsersOwnOfThatNameAlone)
{
    const fs::path own = Apply();
    // Turns the fetched file into one of the user's: its content changes, and the plug-in now
    // lists its path as a template. The temporary stream closes at the end of this statement, so
    // the text is on disk before the next Apply().
    std::ofstream(own) << "the user's own";
    plugIn.templates.emplace_back(own.string(), L"2-up saddle");

    const fs::path path = Apply();
    // The name is taken, so the new copy goes beside the user's file with a # before its name, and
    // the user's text stays as it was.
    EXPECT_EQ(path, own.parent_path() / "#2-up saddle.tpl");
    EXPECT_EQ(ReadFile(own), "the user's own");
    // With fetching made to fail, the third call can succeed only by using the copy that the
    // second one stored. So the same preset doesn't pile up files with further prefixes.
    sample.Fail("RESMAN_getFileEx", -2);
    EXPECT_EQ(Apply(), path);
}

TEST_F(PresetTemplate, MadeFromOneThatWasFetchedEarlierIsApplied)
{
    const fs::path fetched = home.Write("config/VYX/ImposePresetTemplates/2-up saddle.tpl", "fetched");
    // Here the preset holds a full path into the folder of fetched templates, as one does that was
    // made from a job with such a template. Set takes JSON text, hence the added quotes.
    sample.Set("resources.json", "/preset/A5 booklet/settings/imposesettings/set/QZImposeTemplate",
               '"' + fetched.string() + '"');
    // The path is used as it stands: no second file, no # name, and the plug-in gets it once.
    EXPECT_EQ(Apply(), fetched);
    EXPECT_THAT(Files(), ElementsAre(fetched));
    EXPECT_THAT(plugIn.applied, ElementsAre(fetched));
}

TEST_F(PresetTemplate, ThatDoesNotArriveIsNotNamed)
{
    // A failed fetch costs the job its template but not the preset. Apply() still expects kOk and
    // the stapler, while the job names nothing, no partial file remains, the plug-in isn't called
    // and the user gets one message.
    sample.Fail("RESMAN_getFileEx", -2);
    EXPECT_EQ(Apply(), "");
    EXPECT_THAT(Files(), IsEmpty());
    EXPECT_THAT(plugIn.applied, IsEmpty());
    EXPECT_THAT(window.errors, SizeIs(1));
}

TEST_F(PresetTemplate, WithAHostileNameIsNeitherFetchedNorNamed)
{
    for (const char* name : {R"("a\\../../x")", R"("a/..")", R"("a\\")"}) {
        sample.Set("resources.json", "/preset/A5 booklet/settings/imposesettings/set/QZImposeTemplate", name);
        EXPECT_EQ(Apply(), "") << name;
        EXPECT_THAT(Files(), IsEmpty()) << name;
    }
    // The window collects messages over the whole loop, so three means one for each name.
    EXPECT_THAT(window.errors, SizeIs(3));
}

// A preset that is refused for some of the selected jobs must leave all four as they were, in the
// saved settings, in what the controls offer and in the plug-in. The four differ in what has to be
// undone.
TEST_F(PresetTemplate, OfARefusedPresetReachesNoJob)
{
    // One job is imposed by hand, one by a template of its own; one is a book, and one of another printer.
    const std::vector<std::string> jobs = {"110", "101", "106", "109"};
    const std::string own = home.Write("own.tpl", "4-up");
    TemplateFiles::Trust(own);
    sample.Set("jobs.json", "/101/attributes/QZImposeTemplate", '"' + own + '"');
    // The size is set in both groups of the preset, so it applies to jobs whether they are imposed
    // or not.
    sample.Set("resources.json", "/preset/A5 booklet/settings/jobsettings/set/PageSize", R"("A3")");
    sample.Set("resources.json", "/preset/A5 booklet/settings/imposesettings/set/PageSize", R"("A3")");
    // Saves the session and returns the outgoing settings, one set for each job in the order of
    // jobs. It is used both for the reference and for each round, so the two go through the same
    // steps.
    const auto save = [&](const SampleJobs::Session& session) {
        EXPECT_TRUE(session->SaveJobs());
        std::vector<KeyValues> saved;
        for (size_t job = 0; job < jobs.size(); ++job)
            saved.push_back(sample.GetOutgoing(static_cast<int>(job)));
        return saved;
    };
    // Writes each control as one line of text: a key X set to 2 with range 1-9, enabled and with 3
    // options, gives "X 2 1-9 enabled 3". A change in value, limits, state or number of options
    // thus shows up as a different line. The selected jobs are loaded anew first, so that the
    // lines follow the jobs and not what the model held before.
    const auto getOffers = [](const SampleJobs::Session& session) {
        QZControlInfo& model = session->GetModel();
        model.LoadSelectedJobs();
        std::vector<std::string> offers;
        Strings keys;
        model.GetModelSettingControls(keys);
        for (const String& key : keys) {
            KeyValue range;
            int increment = 0;
            Strings options;
            model.GetControlRange(key, range, increment, nullptr);
            model.GetControlOptionKeys(key, options);
            offers.push_back(
                (key + L" " + model.GetSetting(key) + L" " + range.key + L"-" + range.value).utf8_string() +
                (IsEnabled(session, key) ? " enabled " : " ") + std::to_string(options.size()));
        }
        return offers;
    };
    // The reference is a save without any preset, not the sample's raw data, so whatever saving
    // itself adds or changes is on both sides of the comparison.
    const std::vector<KeyValues> untouched = save(sample.Open(jobs));
    // That of the server is also asked for the other printer.
    for (const auto& [type, result] :
         {std::pair(TMPLT_LOCAL, kConstrained), {TMPLT_SERVER, kConstrained}, {TMPLT_SERVER, kFailed}}) {
        SCOPED_TRACE(std::to_string(type) + " " + std::to_string(result));
        const auto session = sample.Open(jobs);
        Build(session);
        // The local preset bears the same name as the server's and would likewise bring a size and
        // another template. It is created before the offers are read, so that its creation can't
        // count as a difference.
        session->GetModel().CreateJobTemplate(
            L"A5 booklet", {KeyValue(Key::PageSize, L"A3"), KeyValue(Key::QZImposeTemplate, L"new.tpl")}, {},
            TMPLT_LOCAL);
        const std::vector<std::string> offers = getOffers(session);
        // Only the last round gets this fault, and only after the first reading of the offers. It
        // is cleared before they are read again, so that it touches nothing but the applying.
        if (result == kFailed) sample.Fail("RESMAN_getResourceSettings", -2, 0, 1);
        EXPECT_EQ(session->ApplyJobTemplate(L"A5 booklet", type), result);
        sample.ClearFaults();
        EXPECT_THAT(getOffers(session), testing::ElementsAreArray(offers));
        EXPECT_TRUE(session->IsImposedJob(0));
        // For the server's preset the plug-in must have been given the job's own template last,
        // whatever it was given before. The local round stops at the first half of the condition,
        // so back() isn't called on a list that may still be empty.
        EXPECT_TRUE(type == TMPLT_LOCAL || plugIn.applied.back() == own);
        EXPECT_THAT(save(session), testing::ElementsAreArray(untouched));
    }
}

TEST(ServerPreset, MarksItsJobsUntilTheServerHasANewerOne)
{
    SampleJobs sample;
    const auto session = sample.Open({"101", "102"});
    wxString name, timeStamp;
    // Before a preset is applied there is nothing to report. After it, the same call fills in name
    // and timeStamp, which the next questions need.
    EXPECT_FALSE(session->IsJobsServerPresetSame(name, timeStamp));

    ASSERT_EQ(session->ApplyJobTemplate(L"Staff newsletter", TMPLT_SERVER), kOk);
    EXPECT_EQ(Shown(session, Key::QZStapler), "1UpLeftS");
    ASSERT_TRUE(session->IsJobsServerPresetSame(name, timeStamp));
    EXPECT_EQ(name, L"Staff newsletter");
    // The stamp that the jobs carry is compared with the server's. The one just received counts as
    // current, any text that differs, such as "earlier", as outdated.
    EXPECT_FALSE(session->IsServerPresetUpdated(name, timeStamp));
    EXPECT_TRUE(session->IsServerPresetUpdated(name, L"earlier"));
}

TEST(ServerPreset, ThatIsGoneChangesNothing)
{
    SampleJobs sample;
    // Both scopes must report the failure and keep the job's own duplex setting.
    for (const JPUIScope scope : {JP_SCOPE_APPLICATION, JP_SCOPE_VIRTUAL_PRINTER}) {
        const auto session = sample.Open({"102"}, scope);
        EXPECT_EQ(session->ApplyJobTemplate(L"Last year's", TMPLT_SERVER), kFailed);
        EXPECT_EQ(Shown(session, Key::QZDuplex), "TopTop");
    }
}

TEST(ServerPreset, BringsItsLocksToAVirtualPrinter)
{
    SampleJobs sample;
    const auto session = sample.Open({"101"}, JP_SCOPE_VIRTUAL_PRINTER);
    ASSERT_EQ(session->ApplyJobTemplate(L"Staff newsletter", TMPLT_SERVER), kOk);
    ASSERT_TRUE(session->SaveJobs());
    // The locks are read by the index of the job. The matcher takes them in any order but allows
    // no others, so a lock on a further setting of the preset would fail here.
    EXPECT_THAT(session->GetJobManager().GetLocks(0),
                testing::UnorderedElementsAre(String(Key::QZStapler), String(Key::QZColorMode)));
    EXPECT_EQ(Value(sample.GetOutgoing(), L"QZStapler"), "1UpLeftS");
}

TEST(ServerPreset, LeavesADriverItsCopiesAndItsDocumentSize)
{
    SampleJobs sample;
    // The preset is given a document size, a number of copies and a medium that differ from the
    // job's 2 copies on Letter, so that each value shown below tells where it came from.
    sample.Set("resources.json", "/preset/Staff newsletter/settings/jobsettings/set/QZUserPageSize",
               R"("A3")");
    sample.Set("resources.json", "/preset/Staff newsletter/settings/jobsettings/set/num copies", R"("50")");
    sample.Set("resources.json", "/preset/Staff newsletter/settings/jobsettings/set/QZPCMID", R"("12")");
    sample.Connect({SCOPE_DRIVER});
    sample.AddJob({{L"num copies", L"2"}, {L"PageSize", L"Letter"}});
    const auto session = sample.Open(JP_SCOPE_DRIVER);
    ASSERT_EQ(session->ApplyJobTemplate(L"Staff newsletter", TMPLT_SERVER), kOk);
    // Duplex shows that the preset did arrive; copies and document size keep the job's values,
    // while the print size follows the preset's medium.
    EXPECT_EQ(Shown(session, Key::QZDuplex), "TopTop");
    EXPECT_EQ(Shown(session, Key::NumCopies), "2");
    EXPECT_EQ(Shown(session, Key::PageSize), "Letter");
    EXPECT_EQ(Shown(session, Key::QZPrintSize), "A3") << "that of its medium";
    // The user's choice of Legal gives way when the preset is applied again, so the print size
    // comes with each application and not only with the first.
    Choose(session, Key::QZPrintSize, L"Legal");
    ASSERT_EQ(session->ApplyJobTemplate(L"Staff newsletter", TMPLT_SERVER), kOk);
    EXPECT_EQ(Shown(session, Key::QZPrintSize), "A3");

    // The same holds for local presets, whichever of the two keys they store the size under: the
    // other setting they hold is applied and the document stays Letter.
    for (const wchar_t* name : {Key::PageSize, Key::QZUserPageSize}) {
        const KeyValues settings = {KeyValue(name, L"A3"), KeyValue(Key::QZDuplex, L"TopBottom")};
        session->GetModel().CreateJobTemplate(name, settings, {}, TMPLT_LOCAL);
        ASSERT_EQ(session->ApplyJobTemplate(name, TMPLT_LOCAL), kOk);
        EXPECT_EQ(Shown(session, Key::QZDuplex), "TopBottom");
        EXPECT_EQ(Shown(session, Key::PageSize), "Letter") << "of the user's presets";
    }
}

TEST(ServerPreset, ComesWholeToADriverOrNotAtAll)
{
    SampleJobs sample;
    sample.Connect({SCOPE_DRIVER});
    ScriptedWindow window(sample);
    {
        // What stands against the preset goes with the mixed media, which are the preset's.
        const auto session = sample.Open({"102"}, JP_SCOPE_DRIVER);
        // The window is set up for this session too, so that a conflict would be counted. None may
        // be, since the preset fits once the job's mixed media are gone.
        Build(session);
        EXPECT_EQ(session->ApplyJobTemplate(L"A5 booklet", TMPLT_SERVER), kOk);
        EXPECT_EQ(Shown(session, Key::QZRIPBooklet), "TwoUp");
        EXPECT_EQ(Shown(session, Key::QZStapler), "Center");
        EXPECT_EQ(window.conflicts, 0);
    }
    const auto session = sample.Open({"101"}, JP_SCOPE_DRIVER);
    Build(session);
    // A punch edge that the job was given by hand stands against the preset. The snapshot is taken
    // after it, so the punching is part of what must still be there when the preset is turned
    // down.
    session->GetModel().SetControlSetting(Key::QZPunchEdge, L"2Left");
    const JobSnapshot before(session->GetModel());
    EXPECT_EQ(session->ApplyJobTemplate(L"A5 booklet", TMPLT_SERVER), kUnsolved);
    // The counter runs on from the first session, where it was still 0, so 1 is this one question.
    EXPECT_EQ(window.conflicts, 1);
    EXPECT_TRUE(before.IsCurrent());
}

TEST(ServerPreset, GivesNoJobFinishingSetsThatItHasNot)
{
    SampleJobs sample;
    // The preset claims finishing sets are in use, but job 102 has none. The claim is dropped
    // without refusing the preset.
    sample.Set("resources.json", "/preset/Staff newsletter/settings/jobsettings/set/QZSubsetFinishingInUse",
               R"("True")");
    sample.Connect({SCOPE_DRIVER});
    const auto session = sample.Open({"102"}, JP_SCOPE_DRIVER);
    ASSERT_EQ(session->ApplyJobTemplate(L"Staff newsletter", TMPLT_SERVER), kOk);
    EXPECT_EQ(Shown(session, Key::QZSubsetFinishingInUse), "False");
}

TEST(EveryPreset, LeavesTheInkThatIsInstalledAndSoDoDefaults)
{
    SampleJobs sample;
    sample.Connect({SCOPE_DRIVER});
    const auto session = sample.Open({"101"}, JP_SCOPE_DRIVER);
    const String ink = L"*QZColorant1Rip";
    ASSERT_EQ(Shown(session, ink), "Clear");
    session->GetModel().CreateJobTemplate(L"Gold", {KeyValue(ink, L"Gold")}, {}, TMPLT_LOCAL);
    // The preset is accepted although its one setting is left out. The ink belongs to the printer,
    // so neither a preset nor the two kinds of defaults may change it.
    ASSERT_EQ(session->ApplyJobTemplate(L"Gold", TMPLT_LOCAL), kOk);
    EXPECT_EQ(Shown(session, ink), "Clear");
    for (const bool factory : {false, true}) {
        session->ApplyDefaults(factory);
        EXPECT_EQ(Shown(session, ink), "Clear") << factory;
    }
}

TEST(EveryPreset, KeepsCustomSizesOfEntriesWherePaperAndDocumentAreOneSize)
{
    SampleJobs sample("sample-studio");
    sample.Connect({SCOPE_DRIVER});
    const auto session = sample.Open({"201"}, JP_SCOPE_DRIVER);
    // One entry for pages 2-3 whose size takes two properties: the first names a custom size, the
    // second carries its dimensions. Without the second the first would say nothing, so that is
    // the one looked for.
    const KeyValues entry = {{L"RangeNum0", L"2-3"},
                             {L"RangeProp0_0", L"PageSize:CustomPageSize0"},
                             {L"RangeProp0_1", L"CustomPageSize:567 709"}};
    session->GetModel().CreateJobTemplate(L"Small", {}, entry, TMPLT_LOCAL);
    ASSERT_EQ(session->ApplyJobTemplate(L"Small", TMPLT_LOCAL), kOk);
    ASSERT_TRUE(session->SaveJobs());
    // Only the value is compared, so the entry may be numbered differently in the saved job.
    EXPECT_THAT(sample.GetOutgoing(),
                testing::Contains(testing::Field(&KeyValue::value, L"CustomPageSize:567 709")));
}

TEST(EveryPreset, BringsTheCardOfABooksCoverEachTime)
{
    SampleJobs sample;
    KeyValues settings, entries;
    {
        const auto session = sample.Open({"106"});
        QZControlInfo& model = session->GetModel();
        model.CreateJobTemplate(L"Book", {}, 0, {}, false, TMPLT_LOCAL);
        model.GetJobTemplateSettings(L"Book", settings, TMPLT_LOCAL);
        model.GetJobTemplateOrigMixedMediaSettings(L"Book", entries, TMPLT_LOCAL);
    }
    const auto session = sample.Open({"101"});
    session->GetModel().CreateJobTemplateFromSettings(L"Book", settings, entries, TMPLT_LOCAL);
    // After the first round the job is switched to medium 22. The second application must then
    // bring the cover's 32 again, although the same preset was applied before.
    for (const wchar_t* medium : {L"22", L"11"}) {
        ASSERT_EQ(session->ApplyJobTemplate(L"Book", TMPLT_LOCAL), kOk);
        ASSERT_TRUE(session->SaveJobs());
        EXPECT_THAT(sample.GetOutgoing(), testing::Contains(testing::Field(&KeyValue::value, L"QZPCMID:32")));
        ASSERT_TRUE(session->SetPICJobSetting(L"101", {Key::QZPCMID, medium}));
    }
}

TEST(EveryPreset, LeavesABookletItsCoverUnlessItEndsTheBooklet)
{
    SampleJobs sample;
    sample.Connect({SCOPE_DRIVER});
    // True only if the first range holds both the cover mark and its Gloss paper, under whatever
    // property number. It looks at the outgoing job, so SaveJobs() has to come before each call.
    const auto hasPaperOfCover = [&] {
        const KeyValues job = sample.GetOutgoing();
        const auto names = [&](const wchar_t* property) {
            return std::any_of(job.begin(), job.end(), [&](const KeyValue& setting) {
                return setting.key.StartsWith(L"RangeProp0_") && setting.value == property;
            });
        };
        return names(L"ImposeMMCover:True") && names(L"QZMediaType:Gloss");
    };
    for (const TMPLT_TYPE type : {TMPLT_LOCAL, TMPLT_SERVER}) {
        const auto session = sample.Open({"105"}, JP_SCOPE_DRIVER);
        // The local preset takes the name of the server's, so that one call with type picks
        // either. "Flat" differs from it in turning the booklet off.
        session->GetModel().CreateJobTemplate(L"A5 booklet", {KeyValue(Key::QZRIPBooklet, L"TwoUp")}, {},
                                              TMPLT_LOCAL);
        session->GetModel().CreateJobTemplate(L"Flat", {KeyValue(Key::QZRIPBooklet, L"False")}, {},
                                              TMPLT_LOCAL);
        ASSERT_EQ(session->ApplyJobTemplate(L"A5 booklet", type), kOk);
        ASSERT_TRUE(session->SaveJobs());
        EXPECT_TRUE(hasPaperOfCover()) << type;
        EXPECT_EQ(Value(sample.GetOutgoing(), L"QZBookCoverEnabled"), "True") << type;

        // Applied in the same session, on top of the booklet. Ending the booklet must also take
        // the cover's range out of the job.
        ASSERT_EQ(session->ApplyJobTemplate(L"Flat", TMPLT_LOCAL), kOk);
        ASSERT_TRUE(session->SaveJobs());
        EXPECT_FALSE(hasPaperOfCover()) << type;
    }
}

TEST(EveryPreset, AnotherMediumEndsTheCatalogEntryOfTheJob)
{
    SampleJobs sample;
    // The server's preset and the local one below both ask for Recycled, while the job names
    // catalog entry 22. That entry can't stand for another medium, so it falls back to -1.
    sample.Set("resources.json", "/preset/Staff newsletter/settings/jobsettings/set/QZMediaType",
               R"("Recycled")");
    sample.Set("jobs.json", "/101/attributes/QZPCMID", R"("22")");
    const KeyValues settings = {KeyValue(Key::QZMediaType, L"Recycled")};
    for (const TMPLT_TYPE type : {TMPLT_LOCAL, TMPLT_SERVER}) {
        const auto session = sample.Open({"101"});
        session->GetModel().CreateJobTemplate(L"Staff newsletter", settings, {}, TMPLT_LOCAL);
        ASSERT_EQ(Shown(session, Key::QZPCMID), "22");
        ASSERT_EQ(session->ApplyJobTemplate(L"Staff newsletter", type), kOk);
        EXPECT_EQ(Shown(session, Key::QZMediaType), "Recycled") << type;
        EXPECT_EQ(Shown(session, Key::QZPCMID), "-1") << type;
    }
}

TEST(EveryPreset, ItsMasterComesWithTheMappingOfItsPages)
{
    // The master and the five settings that say how its pages are used. Both page maps have two
    // entries, as many as the record has pages, and the space at their end is part of the value
    // that is compared.
    const KeyValues mapping = {{L"QZUseMaster", L"formU1"},         {L"QZEnhancedTJ", L"True"},
                               {L"QZEnTJVarPagesPerRecord", L"1"},  {L"QZEnTJTotalPagesInRecord", L"2"},
                               {L"QZEnTJVariablePageMap", L"0 1 "}, {L"QZEnTJMasterPageMap", L"1 1 "}};
    SampleJobs sample;
    KeyValues settings;
    for (const KeyValue& setting : mapping) {
        sample.Set("resources.json",
                   "/preset/Staff newsletter/settings/jobsettings/set/" + setting.key.utf8_string(),
                   '"' + setting.value.utf8_string() + '"');
        // The local preset holds these keys with a star before them, the server's without:
        // L"*QZUseMaster" against L"QZUseMaster". In the saved job both must come out without it.
        settings.emplace_back(L"*" + setting.key, setting.value);
    }
    for (const TMPLT_TYPE type : {TMPLT_LOCAL, TMPLT_SERVER}) {
        const auto session = sample.Open({"101"});
        session->GetModel().CreateJobTemplate(L"Staff newsletter", settings, {}, TMPLT_LOCAL);
        ASSERT_EQ(session->ApplyJobTemplate(L"Staff newsletter", type), kOk);
        ASSERT_TRUE(session->SaveJobs());
        for (const KeyValue& setting : mapping)
            EXPECT_EQ(Value(sample.GetOutgoing(), setting.key), setting.value) << type;
    }
}

TEST(LocalPresets, ADamagedFileIsToldAndAMissingOneIsNot)
{
    SampleJobs sample;
    ScriptedWindow window(sample);
    const auto session = sample.Open({"101"});
    Build(session);
    const wxString file = session->GetResourceManager().GetPresetsFileName();
    // No file of presets has been written yet, which is an ordinary state and causes no message.
    session->LoadJobPresets(file);
    EXPECT_THAT(window.errors, IsEmpty());
    // The text breaks off inside a tag, so it can't be read as XML. The stream is a temporary and
    // closes with this statement, before the file is loaded.
    std::ofstream(file.utf8_string()) << "<Presets><";
    session->LoadJobPresets(file);
    EXPECT_THAT(window.errors, SizeIs(1));
}

TEST(LocalPresets, BringTheirColorModeToAJobThatLeftItToThePrinter)
{
    SampleJobs sample;
    sample.Patch("jobs.json", R"({"102": {"attributes": {"QZColorMode": "QZColorModeDEF"}}})");
    const auto session = sample.Open({"102"});
    QZControlInfo& model = session->GetModel();
    // The job leaves the mode to the printer, yet the model already shows what that comes to. The
    // preset is made from the model, so it holds CMYK, and once applied the job must state it
    // outright.
    ASSERT_EQ(model.GetSetting(Key::QZColorMode), "CMYK");
    ASSERT_EQ(model.CreateJobTemplate(L"Mine", L"", 0, {}, false, TMPLT_LOCAL), kOk);
    ASSERT_EQ(session->ApplyJobTemplate(L"Mine", TMPLT_LOCAL), kOk);
    ASSERT_TRUE(session->SaveJobs());
    EXPECT_EQ(Value(sample.GetOutgoing(), L"QZColorMode"), "CMYK");
}

TEST(EveryPreset, MakesNoBookletOnTopOfAnImposition)
{
    SampleJobs sample;
    for (const TMPLT_TYPE type : {TMPLT_LOCAL, TMPLT_SERVER}) {
        const auto session = sample.Open({"110", "101"});
        // The tray suits both jobs, the booklet only the one that isn't imposed. Leaving the
        // booklet out for job 110 is no refusal: the result is kOk, and the tray reaches both.
        session->GetModel().CreateJobTemplate(
            L"A5 booklet", {KeyValue(Key::QZRIPBooklet, L"TwoUp"), KeyValue(Key::QZOutputBin, L"Tray3")}, {},
            TMPLT_LOCAL);
        ASSERT_EQ(session->ApplyJobTemplate(L"A5 booklet", type), kOk);
        const QZControlInfo& model = session->GetModel();
        EXPECT_EQ(Shown(session, Key::QZOutputBin), "Tray3") << type;
        EXPECT_EQ(model.GetSetting(Key::QZRIPBooklet, 0), "False")
            << type << ": only the plug-in could end it";
        EXPECT_EQ(model.GetSetting(Key::QZRIPBooklet, 1), "TwoUp") << type;
    }
}

TEST(EveryPreset, GivesABookNoPagesThatItsBinderRefuses)
{
    SampleJobs sample;
    sample.Patch("resources.json", R"({"preset": {"Staff newsletter": {"settings": {"jobsettings": {"set":
        {"QZUserPageSize": "A3"}}}}}})");
    for (const JPUIScope scope : {JP_SCOPE_APPLICATION, JP_SCOPE_VIRTUAL_PRINTER})
        for (const TMPLT_TYPE type : {TMPLT_LOCAL, TMPLT_SERVER}) {
            SCOPED_TRACE(std::to_string(scope) + " " + std::to_string(type));
            // A flat job and a book together. The book can't take A3, and that is enough to refuse
            // the preset for both.
            const auto session = sample.Open({"101", "106"}, scope);
            QZControlInfo& model = session->GetModel();
            model.CreateJobTemplate(
                L"Staff newsletter",
                {KeyValue(Key::PageSize, L"A3"), KeyValue(Key::QZColorMode, L"Grayscale")}, {}, TMPLT_LOCAL);
            const JobSnapshot before(model);
            EXPECT_EQ(session->ApplyJobTemplate(L"Staff newsletter", type), kConstrained);
            // Beyond the settings, the refusal must leave neither the mark of a server preset nor
            // a lock on the stapler.
            EXPECT_TRUE(before.IsCurrent());
            wxString name, timeStamp;
            EXPECT_FALSE(session->IsJobsServerPresetSame(name, timeStamp));
            bool locked = false;
            model.GetControlLocked(Key::QZStapler, locked);
            EXPECT_FALSE(locked);

            // With only the flat job selected the same preset goes through, which shows that it
            // was the book that stood against it.
            const SelectedJobs flat(model, {0});
            EXPECT_EQ(session->ApplyJobTemplate(L"Staff newsletter", type), kOk);
            EXPECT_EQ(model.GetSetting(Key::PageSize, 0), "A3");
        }
}

TEST(LocalPresets, ARefusedOneLeavesNothingOfWhatItHolds)
{
    const KeyValues entries = {{L"RangeNum0", L"1"}, {L"RangeProp0_0", L"QZMediaType:Recycled"}};
    // Each pair is the settings and the mixed media of one preset: mixed media, several pages on a
    // sheet, and a master with its page mapping. The first setting names the round in the trace,
    // so no list of settings may be empty.
    const std::pair<KeyValues, KeyValues> contents[] = {
        {{{Key::QZMMInUse, L"True"}}, entries},
        {{{Key::QZNUpOption, L"2"}}, {}},
        {{{L"*QZUseMaster", L"formU1"},
          {L"*QZEnhancedTJ", L"True"},
          {L"*QZEnTJVarPagesPerRecord", L"1"},
          {L"*QZEnTJTotalPagesInRecord", L"2"},
          {L"*QZEnTJVariablePageMap", L"0 1 "},
          {L"*QZEnTJMasterPageMap", L"1 1 "}},
         {}},
    };
    SampleJobs sample;
    for (const auto& [settings, mixedMedia] : contents) {
        SCOPED_TRACE(settings.front().key.utf8_string());
        const auto session = sample.Open({"101", "106"});
        QZControlInfo& model = session->GetModel();
        KeyValues large = settings;
        // A3 is what gets the preset refused because of the book; without it the settings could be
        // accepted and there would be nothing to undo.
        large.emplace_back(Key::PageSize, L"A3");
        model.CreateJobTemplate(L"Mine", large, mixedMedia, TMPLT_LOCAL);
        const JobSnapshot before(model);
        EXPECT_EQ(session->ApplyJobTemplate(L"Mine", TMPLT_LOCAL), kConstrained);
        EXPECT_TRUE(before.IsCurrent());

        const SelectedJobs flat(model, {0});
        EXPECT_EQ(session->ApplyJobTemplate(L"Mine", TMPLT_LOCAL), kOk);
        // Now the jobs do change. This also shows that the snapshot notices such settings, without
        // which its answer after the refusal would mean little.
        EXPECT_FALSE(before.IsCurrent());
    }
}

TEST(Defaults, ShowTheImageShiftInTheUnitOfTheWindow)
{
    SampleJobs sample;
    const auto session = sample.Open({"101"});
    // The window's unit and the option of the control are spelled differently: "Inch" becomes
    // "Inches", "Point" becomes "Points". Both kinds of defaults are asked after each change of
    // unit.
    for (const auto& [unit, option] : {std::pair("Inch", "Inches"), {"Point", "Points"}}) {
        session->SetDefaultUnit(unit);
        EXPECT_EQ(Value(session->GetHoldQueueDefaults(), Key::QZImageUnit), option);
        EXPECT_EQ(Value(session->GetFactoryDefaults(), Key::QZImageUnit), option);
    }
}

TEST(HoldQueueDefaults, NameAPageSizeOnlyWhereTheQueueDoes)
{
    SampleJobs sample;
    // Opens a new session for every reading, so that changes to the queue in the sample are seen.
    const auto size = [&] { return Value(sample.Open({"101"})->GetHoldQueueDefaults(), Key::PageSize); };
    EXPECT_EQ(size(), "");
    for (const char* name : {"PageSize", "QZUserPageSize"}) {
        sample.Set("printers.json", std::string("/hold/") + name, R"("A3")");
        EXPECT_EQ(size(), "A3") << name;
        // Takes PageSize out again, so that the second round rests on QZUserPageSize alone.
        sample.Patch("printers.json", R"({"hold": {"PageSize": null}})");
    }
}
}  // namespace

// Job 101 carries the size and the medium itself, job 111 gets the same two from the preset.
// Either way medium 12 together with A3 must end up as medium 100 with size A3.
TEST(ServerPreset, AndAJobKnowTheSizeOfAMediumThatTheyNameWithoutIt)
{
    SampleJobs sample("sample-families");
    sample.Patch("jobs.json", R"({"101": {"attributes": {"PageSize": "A3", "QZPCMID": "12"}}})");
    sample.Patch("resources.json", R"({"preset": {"Staff newsletter": {"settings": {"jobsettings":
        {"set": {"PageSize": "A3", "QZStapler": "False", "QZPCMID": "12"}}}}}})");
    for (const char* job : {"101", "111"}) {
        const SampleJobs::Session session = sample.Open({job});
        // Made a std::string so that the text is compared and not the two pointers.
        if (job == std::string("111")) {
            ASSERT_EQ(session->ApplyJobTemplate(L"Staff newsletter", TMPLT_SERVER), kOk);
        }
        const QZControlInfo& model = session->GetModel();
        EXPECT_EQ(model.GetSetting(Key::QZPCMID) + " " + model.GetSetting(Key::QZSizeName), "100 A3") << job;
    }
}
