// What people do with the jobs of a print server, from the server into the model and back.
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "tests/jp/jobproperties/jpmanager/jobs/EditedJobs.h"

namespace
{
/// One line for each setting, so that a failure shows the difference.
std::string Text(const KeyValues& settings)
{
    // The order of the list is kept, so two jobs compare as equal only if their settings also come
    // in the same order.
    std::string text;
    for (const KeyValue& setting : settings)
        text += (setting.key + " = " + setting.value + "\n").utf8_string();
    return text;
}

// A map is sorted by key, so the text has one line for each attribute in the order of the names.
// The tests search it by substring or pattern, such as "RangeProp3_[0-9] = QZPCMID:22".
std::string Text(const std::map<std::string, std::string>& attributes)
{
    std::string text;
    for (const auto& [key, value] : attributes)
        text += key + " = " + value + "\n";
    return text;
}

/// All that the model holds of a job.
KeyValues GetJob(const SampleJobs::Session& session, int job)
{
    KeyValues settings;
    KeyValues mixedMedia;
    // These two calls act on the model itself and come before the read, as in ServerModel::GetJob.
    // Reading a job this way is therefore not free of effects on the session.
    session->GetModel().ReorderTabs(job);
    session->GetModel().ResetBookletMakerSettings(job);
    session->GetJobManager().GetJobPropertiesFromUI(job, settings, mixedMedia, false, true);
    // Mixed media join the plain settings in one list, so a single comparison of texts covers
    // both.
    StrUtl::AppendSets(mixedMedia, settings, false);
    return settings;
}

/// An entry of the catalog or, with a size name, a family; its settings follow it.
int PickMedium(QZControlInfo& model, const String& id, const String& sizeName)
{
    KeyValues settings;
    // The medium is set before its settings are looked up. The result of this call is not used;
    // callers see that of the last call.
    model.SetControlSetting(Key::QZPCMID, id);
    if (sizeName.empty()) {
        model.GetPaperCatalogItemPPDvalues(id, settings);
    } else {
        model.GetPPDValuesForSizeName(id, sizeName, settings);
        // Replaces a size name that the lookup may have put into the list, so that the picked one
        // counts and appears once.
        StrUtl::SetOrAppend(settings, {Key::QZSizeName, sizeName});
    }
    model.ConvertQZUserPageSizetoPageSize(settings);
    return model.SetControlsSettings(settings, false, true);
}

std::string GetOptionName(const SampleJobs::Session& session, const String& keyword, const String& key)
{
    String name;
    session->GetModel().GetControlOptionName(keyword, key, name);
    return name.utf8_string();
}

// The loop over kPrinters unpacks the fields by position, so a change of their order must be made
// there too.
struct Printer {
    const char* server;
    int device;
    CTRL_SCOPE scope;
    const char* locale;
};
// Each pair of server and device appears in both scopes, once in English and once in German.
constexpr Printer kPrinters[] = {
    {"sample", 0, SCOPE_APPLICATION, "en"},          {"sample", 0, SCOPE_DRIVER, "de"},
    {"sample", 1, SCOPE_APPLICATION, "de"},          {"sample", 1, SCOPE_DRIVER, "en"},
    {"sample-families", 0, SCOPE_APPLICATION, "de"}, {"sample-families", 0, SCOPE_DRIVER, "en"},
};
}  // namespace

TEST(Roads, JobsThatNobodyChangesStayAsTheyAre)
{
    for (const auto& [server, device, scope, locale] : kPrinters) {
        SCOPED_TRACE(testing::Message() << server << ", device " << device << ", scope " << scope);
        SampleJobs sample(server);
        sample.Connect({scope, "admin", locale});
        const JPUIScope host = scope == SCOPE_DRIVER ? JP_SCOPE_DRIVER : JP_SCOPE_APPLICATION;
        for (const std::string id : {"101", "102", "103", "104"}) {
            // Assigns the job to the device under test. The value is a JSON string and not a
            // number, hence the added quotes: device 1 is written as "1".
            sample.Set("jobs.json", "/" + id + "/attributes/device index",
                       '"' + std::to_string(device) + '"');
            // Reading reorders tabs and resets booklet settings in the model. The session that is
            // saved next is therefore another one, and a third reads the result, so the comparison
            // goes through the server.
            const std::string before = Text(GetJob(sample.Open({id}, host), 0));
            SaveAndSend(sample, sample.Open({id}, host));
            EXPECT_EQ(before, Text(GetJob(sample.Open({id}, host), 0))) << id;
        }
    }
}

TEST(Roads, EntriesKeepTheirPaperInTheOtherKindOfHost)
{
    // One custom size takes two properties of the range: the option CustomPageSize0 in
    // RangeProp0_1 and its measures in RangeProp0_2.
    SampleJobs sample;
    // A cover of a custom size, and a tab of the document's.
    sample.Patch("jobs.json", R"({"102": {"attributes": {
        "RangeProp0_1": "PageSize:CustomPageSize0", "RangeProp0_2": "CustomPageSize:484.72 839.06",
        "RangeProp2_1": "QZMMTabIndent:36.00"}}})");
    // The passes share one job, so from the second on each host opens what the other kind has just
    // stored. Going through both twice tests both directions.
    for (const CTRL_SCOPE scope : {SCOPE_APPLICATION, SCOPE_DRIVER, SCOPE_APPLICATION, SCOPE_DRIVER}) {
        const bool driver = scope == SCOPE_DRIVER;
        sample.Connect({scope});
        const auto session = sample.Open({"102"}, driver ? JP_SCOPE_DRIVER : JP_SCOPE_APPLICATION);
        // Gives the save a change to write: the value alternates between 7 and 5, so from the
        // second pass on it differs from the one set before.
        session->SetChapterStarts(driver ? L"5" : L"7");
        SaveAndSend(sample, session);
        // The measures must survive while the keyword follows the host: CustomPrintSize in a
        // driver, CustomPageSize in an application.
        EXPECT_THAT(
            Text(sample.JobAttributes("102")),
            testing::HasSubstr(driver ? "CustomPrintSize:484.72 839.06" : "CustomPageSize:484.72 839.06"));
        EXPECT_EQ(sample.JobAttribute("102", "MM_A0_Coord"), "571:728");
    }
}

TEST(Roads, ADocumentKeepsItsSizeOnAPaperWhoseSizeTheServerNames)
{
    SampleJobs sample;
    sample.Connect({SCOPE_DRIVER});
    const String folder = L"Folder 230 x 310";
    const auto session = sample.Open({"101"}, JP_SCOPE_DRIVER);
    Choose(session, Key::QZPrintSize, folder);
    SaveAndSend(sample, session);
    // A second session reads the stored job, so the checks do not rest on what the first one still
    // holds. The print size has changed to the folder, while the page size is still A4.
    const auto again = sample.Open({"101"}, JP_SCOPE_DRIVER);
    EXPECT_EQ(Shown(again, Key::PageSize), "A4");
    EXPECT_EQ(Shown(again, Key::QZPrintSize), folder);
}

TEST(Roads, TheServersOptionsAreOffered)
{
    struct Option {
        const char* server;
        const char* keyword;
        const char* key;
        const char* name;
    };
    // The same kind of paper is keyed differently on the two servers. Without families the entry
    // 21 names its size, "Coated gloss 170, SRA3"; the family 200 has no size in its name, and
    // sizes are options of QZSizeName.
    constexpr Option kOptions[] = {
        {"sample", "*QZPCMID", "21", "Coated gloss 170, SRA3"},
        {"sample-families", "*QZPCMID", "200", "Coated gloss 170"},
        {"sample-families", "*QZSizeName", "230 x 310 mm", "230 x 310 mm"},
        {"sample", "*PageSize", "Flyer", "Flyer 99 x 210 mm"},
        {"sample", "*QZOutProfile", "DEFAULT_MEDIA", "As defined by the medium"},
        {"sample", "*QZCurveAdjust", "None", "None"},
        {"sample", "*QZCurveAdjust", "contrast.crv", "High contrast"},
        {"sample", "*QZSpotPriority", "Shop colors", "Shop colors"},
        {"sample", "*QZProcessNColorants", "CMYKOrange", "CMYK + orange"},
    };
    for (const std::string server : {"sample", "sample-families"}) {
        SampleJobs sample(server);
        const auto session = sample.Open({"101"});
        for (const Option& option : kOptions) {
            // One side is a std::string, so this compares the text and not the pointers.
            if (option.server != server) continue;
            EXPECT_EQ(GetOptionName(session, option.keyword, option.key), option.name) << option.keyword;
        }
    }

    // Keys do not depend on the language, names do: contrast.crv is "High contrast" above and
    // "Hoher Kontrast" here.
    SampleJobs sample;
    sample.Connect({SCOPE_APPLICATION, "admin", "de"});
    const auto german = sample.Open({"101"});
    EXPECT_EQ(GetOptionName(german, "*QZCurveAdjust", "contrast.crv"), "Hoher Kontrast");
    const QZControlInfo& model = german->GetModel();
    EXPECT_TRUE(model.IsPaperCatalogItemInTray("11"));
    EXPECT_FALSE(model.IsPaperCatalogItemInTray("31"));
    EXPECT_FALSE(model.IsControlHidden("*QZMailboxName")) << "the server has mailboxes";
}

TEST(Roads, APickedMediumSetsTheJobAndComesBack)
{
    // What is picked and what is stored can differ: entry is the key in the window, medium the id
    // that the job gets on the server.
    struct Pick {
        const char* server;
        const char* entry;
        const char* sizeName;
        const char* medium;
        const char* pageSize;
        const char* customSize;
    };
    // On the server with families, 200 at SRA3 is stored as 21 and 200 at 230 x 310 mm as 23. A
    // size with a name leaves CustomUserPageSize at "False"; the other one is stored as
    // CustomUserPageSize0 with its measures.
    constexpr Pick kPicks[] = {
        {"sample", "21", "", "21", "SRA3", "False"},
        {"sample", "23", "", "23", "CustomUserPageSize0", "879.00 652.00"},
        {"sample-families", "200", "SRA3", "21", "SRA3", "False"},
        {"sample-families", "200", "230 x 310 mm", "23", "CustomUserPageSize0", "879.00 652.00"},
    };
    for (const Pick& pick : kPicks) {
        SCOPED_TRACE(testing::Message() << pick.server << " " << pick.entry << " " << pick.sizeName);
        SampleJobs sample(pick.server);
        auto session = sample.Open({"101"});
        ASSERT_EQ(PickMedium(session->GetModel(), pick.entry, pick.sizeName), kOk);
        EXPECT_EQ(Shown(session, "*QZMediaWeight"), "Heavy");
        SaveAndSend(sample, session);
        EXPECT_EQ(sample.JobAttribute("101", "QZPCMID"), pick.medium);
        EXPECT_EQ(sample.JobAttribute("101", "QZUserPageSize"), pick.pageSize);
        EXPECT_EQ(sample.JobAttribute("101", "CustomUserPageSize"), pick.customSize);

        // The old session goes first, so the values below come from the stored job. With families,
        // the stored 21 or 23 must turn back into 200.
        session.reset();
        session = sample.Open({"101"});
        EXPECT_EQ(Shown(session, "*QZPCMID"), pick.entry);
        EXPECT_EQ(Shown(session, "*QZMediaWeight"), "Heavy");
        // Taken after the first save. A second save without a change must leave the attributes
        // exactly so, which shows that converting back and forth adds nothing.
        const auto before = sample.JobAttributes("101");
        SaveAndSend(sample, session);
        EXPECT_THAT(sample.JobAttributes("101"), testing::ContainerEq(before));
    }
}

TEST(Roads, MixedMediaIsAddedAndRemoved)
{
    struct Medium {
        const char* server;
        KeyValues properties;
    };
    // Both rows must end as medium 22 in the job: the first names it directly, the second as
    // family 200 with the size A4.
    const Medium kMedia[] = {
        {"sample", {{"*PageSize", "A4"}, {"*QZPCMID", "22"}}},
        {"sample-families", {{"*PageSize", "A4"}, {"*QZPCMID", "200"}, {"*QZSizeName", "A4"}}},
    };
    for (const Medium& medium : kMedia) {
        SCOPED_TRACE(medium.server);
        SampleJobs sample(medium.server);
        auto session = sample.Open({"102"});
        ASSERT_EQ(session->GetModel().GetMixedMediaInfo()->AddSetting(MM_PAGE_RANGE, medium.properties,
                                                                      "30-33", false, 0),
                  kOk);
        SaveAndSend(sample, session);
        // The new range has the index 3. The place of the medium among its properties is left open
        // by the digit pattern.
        EXPECT_THAT(Text(sample.JobAttributes("102")),
                    testing::ContainsRegex("RangeProp3_[0-9] = QZPCMID:22"));

        session.reset();
        session = sample.Open({"102"});
        QZControlInfo& model = session->GetModel();
        // This refers to an element of the model's own list, so it must not be used once the mixed
        // media are reset below.
        const QZMMSetting& added =
            model.GetMixedMediaInfo()->m_settings->GetSettingData(-1)->m_entries.back();
        EXPECT_EQ(added.m_paperRange.utf8_string(), "30-33");
        for (const KeyValue& property : medium.properties)
            EXPECT_EQ(Value(added.m_properties, property.key), property.value.utf8_string());

        model.ResetMixedMedia(-1, false);
        model.UpdateMixedMediaInUse();
        SaveAndSend(sample, session);
        // No name or value with "Range" may be left, while the stapling of the job itself, 2Left,
        // must outlast the reset.
        const std::string stored = Text(sample.JobAttributes("102"));
        EXPECT_THAT(stored, testing::Not(testing::HasSubstr("Range")));
        EXPECT_THAT(stored, testing::HasSubstr("QZStapler = 2Left"));
    }
}

TEST(Roads, APresetOfTheServerIsApplied)
{
    SampleJobs sample;
    const auto session = sample.Open({"101"});
    KeyValues open;
    KeyValues locked;
    KeyValues others;
    // The last three lists are of no interest here, so one variable takes them all. The locked
    // keys are compared without regard to their order.
    sample.GetServer().GetServerPresetLockedDataByName(L"Staff newsletter", open, locked, others, others,
                                                       others);
    Strings lockedKeys;
    StrUtl::GetStringArray(locked, lockedKeys, false);
    EXPECT_THAT(lockedKeys, testing::UnorderedElementsAre("QZStapler", "QZColorMode"));

    ASSERT_EQ(session->ApplyJobTemplate("Staff newsletter", TMPLT_SERVER), kOk);
    SaveAndSend(sample, session);
    EXPECT_EQ(sample.JobAttribute("101", "QZStapler"), "1UpLeftS");
    EXPECT_EQ(sample.JobAttribute("101", "QZDuplex"), "TopTop");
}

TEST(Roads, APresetOfOneJobMakesAnotherLikeIt)
{
    SampleJobs sample;
    const auto session = sample.Open({"101", "102"});
    QZControlInfo& model = session->GetModel();
    // Selecting alone is not enough: the jobs are loaded afterwards, and the calls on current
    // properties then work with that job.
    const auto select = [&](int job) {
        model.SetJobSelected({job});
        model.LoadSelectedJobs();
    };
    // Job 1 is "102", the second id that was opened. The preset is made from it and then applied
    // to job 0, which is "101".
    select(1);
    KeyValues settings;
    KeyValues mixedMedia;
    model.GetCurrentJobPropertiesForPreset(settings, mixedMedia, {}, TMPLT_LOCAL, 1);
    ASSERT_EQ(model.CreateJobTemplate("Report", settings, mixedMedia, TMPLT_LOCAL), kOk);
    select(0);
    ASSERT_EQ(model.ApplyJobTemplate({}, "Report", TMPLT_LOCAL), kOk);

    // The width of a finished booklet follows the paper.
    KeyValues source = GetJob(session, 1);
    KeyValues copy = GetJob(session, 0);
    // The loop goes over pointers so that the width is deleted from the two lists themselves and
    // not from copies.
    for (KeyValues* job : {&source, &copy})
        StrUtl::DeleteSet(*job, Key::QZSquareFinishWidth, false);
    EXPECT_EQ(Text(source), Text(copy));
}

TEST(Roads, SeveralJobsChangeTogetherOrNotAtAll)
{
    SampleJobs sample;
    const auto session = sample.Open({"101", "102"});
    Choose(session, Key::QZOutputBin, "Tray1");
    // The setting is refused because one of the two jobs cannot take it. The bin chosen before
    // must still be saved, and neither job may get the booklet.
    EXPECT_NE(session->GetModel().SetControlSetting(Key::QZRIPBooklet, "TwoUp"), kOk)
        << "102 is stapled at the left";
    SaveAndSend(sample, session);
    EXPECT_EQ(sample.JobAttribute("101", "QZRIPBooklet"), "");
    EXPECT_EQ(sample.JobAttribute("102", "QZRIPBooklet"), "");
    EXPECT_EQ(sample.JobAttribute("102", "QZDuplex"), "TopTop");
    EXPECT_EQ(sample.JobAttribute("102", "QZOutputBin"), "Tray1");
}
