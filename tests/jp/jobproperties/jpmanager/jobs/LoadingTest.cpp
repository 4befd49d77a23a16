// What the controls show of a job, and which of them it lets the user change.
#include "EditedJobs.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JPJobPageInfo.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

namespace
{
// Starts from the model's own list of controls, so an empty result means that none of them can be
// changed. The strings are copies, so the session may be a temporary that ends with the calling
// statement.
Strings GetEnabledControls(const SampleJobs::Session& session)
{
    Strings keywords;
    session->GetModel().GetModelSettingControls(keywords);
    Strings enabled;
    std::copy_if(keywords.begin(), keywords.end(), std::back_inserter(enabled),
                 [&](const String& keyword) { return IsEnabled(session, keyword); });
    return enabled;
}
}  // namespace

// Each row splits attributes into settings, whose keys gain an asterisk, and mixed media, whose
// keys stay as they are; "num pages" goes to neither. Chapters "1,5,10,20" lose the 5 and 20
// listed in IntChapters and become "1,10", while "3,10,2" keeps its order. A custom size replaces
// the page size by "CustomPageSize0" unless it is "false", and a template path takes the place of
// the template's name.
TEST(Loading, SortsTheAttributesOfAJob)
{
    struct Case {
        KeyValues attributes;
        KeyValues settings;
        KeyValues mixedMedia;
    };
    // clang-format off
    const Case kCases[] = {
        {{{"PageSize", "A4"}, {"num pages", "3"}, {"RangeNum0", "2"}},
         {{"*PageSize", "A4"}},
         {{"RangeNum0", "2"}}},
        {{{"Chapters", "1,5,10,20"}, {"IntChapters", "5,20"}}, {}, {{"Chapters", "1,10"}}},
        {{{"Chapters", "3,10,2"}}, {}, {{"Chapters", "3,10,2"}}},
        {{{"PageSize", "A4"}, {"CustomPageSize", "false"}}, {{"*PageSize", "A4"}}, {}},
        {{{"PageSize", "A4"}, {"CustomPageSize", "500 700"}},
         {{"*PageSize", "CustomPageSize0"}, {"*CustomPageSize", "500 700"}},
         {}},
        {{{"PageSize", "A4"}, {"QZUserPageSize", "Flyer"}}, {{"*PageSize", "Flyer"}}, {}},
        {{{"QZImposeTemplate", "old"}, {"QZTemplatePath", "/t/a.tpl"}},
         {{"*QZImposeTemplate", "/t/a.tpl"}},
         {}},
    };
    // clang-format on
    SampleJobs sample;
    const auto session = sample.Open({"101"});
    for (const Case& c : kCases) {
        KeyValues settings;
        KeyValues mixedMedia;
        // The session only lends its job manager; the job of the row is separate and lives until
        // this call is over.
        session->GetJobManager().GetJobSettings(JobInfo::CreateJob(0, c.attributes, {}, {}).get(), settings,
                                                mixedMedia);
        EXPECT_EQ(settings, c.settings);
        EXPECT_EQ(mixedMedia, c.mixedMedia);
    }
}

TEST(Loading, AHotFolderTakesFewDefaults)
{
    SampleJobs sample;
    // The job brings nothing but duplex, so other values found below were filled in.
    sample.AddJob({{"QZDuplex", "TopTop"}});
    const auto session = sample.Open(JP_SCOPE_HOT_FOLDER);
    KeyValues settings;
    session->GetJobManager().GetJobUIPropSettings(0, settings, sample.GetServer().GetServerDefaults(0));
    EXPECT_EQ(Value(settings, Key::QZDuplex), "TopTop");
    EXPECT_NE(Value(settings, Key::QZImageUnit), "");
    EXPECT_EQ(Value(settings, Key::QZColorMode), "CMYK");
    // The output bin is one of the settings that stay empty in this scope.
    EXPECT_EQ(Value(settings, Key::QZOutputBin), "");
}

TEST(Loading, TheDefaultTemplateLeavesACoverItsTray)
{
    SampleJobs sample;
    // Both changes must come before Open, which connects and reads the job. The values are JSON,
    // hence the quotes inside the raw strings.
    sample.Set("jobs.json", "/105/attributes/QZTemplatePath", R"("DefTemplateOpt")");
    sample.Set("jobs.json", "/105/attributes/RangeProp0_5", R"("QZBookCoverTray:Tray2")");
    const auto session = sample.Open({"105"});
    enumMMSettingType kind{};
    KeyValues cover;
    session->GetModel().GetMixedMediaInfo()->GetBMCoverSetting(kind, cover, 0);
    EXPECT_EQ(Value(cover, Key::QZBookCoverTray), "Tray2");
}

TEST(Permissions, LockedJobsAndGuestsCanChangeNothing)
{
    for (const char* address : {"sample", "sample-families"}) {
        SampleJobs sample(address);
        sample.Patch("jobs.json", R"({"101": {"attributes": {"pdl": "postscript", "QZGradation": "True"}},
                                      "103": {"attributes": {"QZGradation": "True"}}})");
        // Shows first that these controls can be enabled at all; otherwise the empty lists below
        // would prove little.
        EXPECT_THAT(GetEnabledControls(sample.Open({"101"})),
                    testing::IsSupersetOf<String>(
                        {Key::PageSize, Key::QZPCMID, Key::QZCorrection, Key::QZUseSPDMediaMapping}));
        // One locked job is enough to lock the whole selection, whether it comes first or last.
        for (const std::vector<std::string>& ids :
             {std::vector<std::string>{"103"}, {"104"}, {"101", "103"}, {"104", "101"}})
            EXPECT_THAT(GetEnabledControls(sample.Open(ids)), testing::IsEmpty()) << address << " " << ids[0];
        EXPECT_TRUE(IsEnabled(sample.Open({"101"}), Key::QZDuplex)) << "nothing stays behind in the model";

        // Replaces the server object, which is possible here because each session above was a
        // temporary and has already ended.
        sample.Connect({SCOPE_APPLICATION, "guest"});
        for (const JPUIScope scope : {JP_SCOPE_APPLICATION, JP_SCOPE_VIRTUAL_PRINTER})
            EXPECT_THAT(GetEnabledControls(sample.Open({"101"}, scope)), testing::IsEmpty()) << address;
    }
}

TEST(Permissions, FollowTheKindOfEachJob)
{
    // An attribute for the second job, and a control which that attribute must switch off.
    const std::pair<KeyValue, const wchar_t*> kCases[] = {
        {{"pdl", "tiff"}, Key::QZNUpOption},
        {{"pdl", "tiff"}, Key::QZRIPBooklet},
        {{"pdl", "ppml"}, Key::QZPadPrinting},
        {{"QZCreateMaster", "formC1"}, Key::QZMMInUse},
        {{"QZUseMaster", "Letterhead"}, Key::QZCreateMaster},
        {{"status", "done printing"}, Key::VYXPrintTime},
    };
    SampleJobs sample;
    for (const auto& [attribute, keyword] : kCases) {
        sample.AddJobs({"101"});
        // In the "pdl" rows the key is in the list twice, with the row's value ahead of "pdf".
        sample.AddJob({attribute, {"ID", "7"}, {"title", "Other"}, {"pdl", "pdf"}});
        const auto session = sample.Open();
        // Asks job by job: the control stays enabled for 101 at index 0 and is off for the altered
        // job at index 1.
        for (const int job : {0, 1}) {
            bool enabled = false;
            session->GetModel().GetJobControlEnabled(job, keyword, enabled);
            EXPECT_EQ(enabled, job == 0) << String(keyword).utf8_string();
        }
    }
}

TEST(Permissions, APaperThatWasTrimmedStaysWherePrinterCannotTrim)
{
    SampleJobs sample("sample-studio");
    // The two rounds differ only in this attribute, so it alone decides whether the page size is
    // locked.
    for (const wchar_t* trimmed : {kFalse, kTrue}) {
        sample.AddJob({{"ID", "7"},
                       {"title", "Book"},
                       {"pdl", "pdf"},
                       {"device index", "1"},
                       {"QZTrimmerCrossProcess", trimmed}});
        // Ends with each round, before the next job is added.
        const auto session = sample.Open();
        bool enabled = false;
        session->GetModel().GetJobControlEnabled(0, Key::PageSize, enabled);
        EXPECT_EQ(enabled, trimmed == kFalse);
    }
}

TEST(PageInfo, FollowsTheJobAndItsMixedMedia)
{
    SampleJobs sample;
    const auto session = sample.Open({"102"});
    JPJobPageInfo info(session->GetModel());
    // The first call finds something new and says so; the second finds nothing changed.
    EXPECT_TRUE(info.UpdateMediaViewSettings());
    EXPECT_FALSE(info.UpdateMediaViewSettings());
    // A reference, so the switch to landscape below shows in it without another fetch.
    const PAGEINFO& page = info.m_jobPageInfo;
    EXPECT_EQ(page.m_iDuplex, DUPLEX_LONG_EDGE);
    EXPECT_EQ(page.m_strPageSize, L"A4");
    EXPECT_NE(page.m_iStaplerIcon, -1);

    const wxSize upright = info.GetPagePixelSize(page, 58);
    EXPECT_THAT(upright.y, testing::AllOf(testing::Ge(58), testing::Le(90)));
    // The A4 proportions hold to within a pixel: a height of 80 needs a width of 56 or 57.
    EXPECT_NEAR(upright.x, upright.y * 210.0 / 297, 1);
    EXPECT_TRUE(info.UpdateMediaViewSetting(info.GetPropertyKeys()[0], "Landscape"));
    // Landscape swaps the sides, so the width is now the former height.
    EXPECT_EQ(info.GetPagePixelSize(page, 58).x, upright.y);
    // An unknown value, as when jobs differ, and a key that does not affect the page both report
    // no change.
    EXPECT_FALSE(info.UpdateMediaViewSetting(Key::QZDuplex, GetUnknownSetting()));
    EXPECT_FALSE(info.UpdateMediaViewSetting(Key::NumCopies, "2"));
    EXPECT_FALSE(info.NeedsUpdateOnKey(Key::NumCopies));
    EXPECT_EQ(info.GetImageShiftValue(3, -2), SHIFT_DOWN_RIGHT);

    // Put in page order first, so that the front cover is page 1 below.
    session->GetModel().GetMixedMediaInfo()->m_settings->SortSettingsByPageOrder();
    std::vector<PAGEINFO> pages;
    // Numbers start at 1, and the first that has no page ends the loop. Each call refills the same
    // member, so the page is copied out.
    for (int number = 1; info.SetMixedMediaPageInfo(number, false); ++number)
        pages.push_back(info.m_mmPageInfo);
    // Must stop the test on failure, since front() needs an element; the check on the tab guards
    // its iterator likewise.
    ASSERT_GE(pages.size(), 3u);
    EXPECT_EQ(pages.front().m_eMMType, MM_FRONT_COVER);
    const auto tab = std::find_if(pages.begin(), pages.end(), std::mem_fn(&PAGEINFO::IsInsertions));
    ASSERT_NE(tab, pages.end());
    EXPECT_EQ(tab->m_iMediaKind, MEDIA_TAB);
    EXPECT_GT(tab->m_pageSize.width, page.m_pageSize.width);
}

TEST(Loading, TheJobsOfADriverHaveOneListOfWatermarks)
{
    SampleJobs sample;
    sample.Connect({SCOPE_DRIVER});
    sample.AddJobs({"101", "102"});
    sample.GetServer().JPSetWatermarks(MakeSDMList({KeyValue("0", "Draft")}).get());
    // Watermarks count from 1. Two jobs and two rounds of opening and saving must still leave a
    // single entry, so number 2 fails each time.
    for (const char* time : {"first", "second"}) {
        const auto session = sample.Open(JP_SCOPE_DRIVER);
        String watermark;
        EXPECT_EQ(session->GetModel().GetWatermark(1, watermark), kOk) << time;
        EXPECT_EQ(session->GetModel().GetWatermark(2, watermark), kFailed) << time;
        ASSERT_TRUE(session->SaveJobs());
    }
}

TEST(PageInfo, APrinterWithoutCustomSizesGetsPicturesOfTheBaseSize)
{
    PAGEINFO page;
    // With equal smallest and largest sizes there is no span to scale within, so the height is the
    // base of 58 itself, where the A4 page above may reach 90.
    page.m_smallPageSize = page.m_largePageSize = {612, 792};
    EXPECT_EQ(JPJobPageInfo::GetPagePixelSize(page, 58).y, 58);
}
