#include "LinkFixture.h"

#include <future>

namespace
{
class Jobs : public ConnectedTest
{
protected:
    String Attribute(const String& key, const String& job = L"101")
    {
        String value;
        EXPECT_EQ(link->BlockGetJobAttribute(id, job, key, value), 0);
        return value;
    }
};
using Files = ConnectedTest;
using Previews = ConnectedTest;
}  // namespace

TEST_F(Jobs, AreListedReadAndWritten)
{
    Strings jobs;
    ASSERT_EQ(link->BlockGetJobList(id, jobs), 0);
    EXPECT_THAT(jobs, IsSupersetOf({String("101"), String("104")}));

    ASSERT_EQ(link->BlockSetJobProperties(id, L"101", {{L"QZDuplex", L"TopTop"}, {L"Notes1", L""}}), 0);
    KeyValues attributes;
    ASSERT_EQ(link->BlockGetJobAttributes(id, L"101", attributes), 0);
    EXPECT_THAT(attributes,
                IsSupersetOf({KeyValue(L"QZDuplex", L"TopTop"), KeyValue(L"document size", L"A4")}));
    EXPECT_EQ(server.JobAttributes("101").count("Notes1"), 0u);

    EXPECT_EQ(link->BlockGetJobAttributes(id, L"none", attributes), -2);
    EXPECT_EQ(link->BlockSetJobAttributes(id, L"none", {{L"a", L"b"}}), -2);
    EXPECT_EQ(link->BlockGetJobList(L"elsewhere", jobs), -3003);
}

TEST_F(Jobs, TextsSurviveAnEightBitServer)
{
    server.UseEncoding("MacRoman");
    Reconnect();
    const String text = L"Café 東京";
    ASSERT_EQ(
        link->BlockSetJobProperties(id, L"101", {{L"title", text}, {L"Notes1", text}, {L"Other", L"é"}}), 0);
    const KeyValue profile(L"QZOutProfile", L"ICC:///" + text), media(L"RangeProp0_0", L"QZPCName:" + text);
    ASSERT_EQ(link->BlockSetJobAttributes(id, L"101", {{L"Another", text}, profile, media}), 0);
    EXPECT_THAT(server.JobAttributes("101"),
                IsSupersetOf({Pair("title", "Café 東京"), Pair("Notes1", "Café 東京"), Pair("Other", "é"),
                              Pair("QZOutProfile", "ICC:///\uFEFFCafé 東京"),
                              Pair("RangeProp0_0", "QZPCName:Café 東京")}));

    KeyValues all;
    ASSERT_EQ(link->BlockGetJobAttributes(id, L"101", all), 0);
    const KeyValues expected = {
        {L"title", text}, {L"Notes1", text}, {L"Other", L"é"}, {L"Another", L"\uFEFF" + text}};
    for (const KeyValue& pair : expected) {
        EXPECT_EQ(StrUtl::GetValue(all, pair.key), pair.value);
        EXPECT_EQ(Attribute(pair.key), pair.value);
    }
    EXPECT_EQ(StrUtl::FindKey(all, L"utf8title", false), -1);
}

TEST_F(Jobs, ManySettingsGoInSlicesUntilOneFails)
{
    KeyValues settings;
    for (int i = 0; i < 3001; ++i)
        settings.emplace_back("key" + std::to_string(i), L"x");
    server.Fail("JOBM_setJobAttributes", -4, 1, 1);
    EXPECT_EQ(link->BlockSetJobProperties(id, L"101", settings), -4);
    EXPECT_THAT(server.JobAttributes("101"), AllOf(Contains(Key("key1499")), Not(Contains(Key("key1500"))),
                                                   Not(Contains(Key("key3000")))));
    EXPECT_EQ(link->BlockSetJobProperties(id, L"101", settings), 0);
    EXPECT_EQ(server.JobAttribute("101", "key3000"), "x");
}

TEST_F(Jobs, SavingMayTakeLongerThanOtherCalls)
{
    MakeLink(kWindowFlags, 1);
    ASSERT_EQ(Connect(), 0);
    server.Delay("JOBM_setJobAttributes", 1100);
    EXPECT_EQ(link->BlockSetJobProperties(id, L"101", {{L"QZDuplex", L"TopTop"}}), 0);
}

TEST_F(Jobs, MixedMediaIsRemovedAndNothingElse)
{
    auto expected = server.JobAttributes("102");
    ASSERT_EQ(expected.count("RangeNum0"), 1u);
    for (auto it = expected.begin(); it != expected.end();)
        it = IsMixedMediaKey(it->first) ? expected.erase(it) : std::next(it);
    ASSERT_EQ(link->BlockRemoveMixedMediaAttributes(id, L"102"), 0);
    EXPECT_EQ(server.JobAttributes("102"), expected);

    server.Fail("JOBM_setJobAttributes", -4);
    EXPECT_EQ(link->BlockRemoveMixedMediaAttributes(id, L"102"), 0) << "nothing is left to write";
}

TEST_F(Jobs, ActionsReachTheServer)
{
    EXPECT_EQ(link->BlockPerformJobsAction(id, {L"101", L"102"}, kJobActionPrint), 0);
    EXPECT_EQ(server.JobAttribute("102", "status"), "done printing");
    EXPECT_EQ(link->BlockPerformPressQueueJobAction(id, L"101", false, false), 0);
    EXPECT_EQ(server.JobAttribute("101", "status"), "done ripping");
    String job;
    ASSERT_EQ(link->BlockUnarchiveJob(id, L"103", job), 0);
    EXPECT_EQ(Attribute(L"is archived?", job), "no");
}

TEST_F(Jobs, MastersAreFoundOnEveryPageAndAmongTheJobObjects)
{
    std::string more = "{";
    for (int job = 1000; job < 1250; ++job)
        more += '"' + std::to_string(job) + R"(": {"attributes": {}},)";
    server.Patch("jobs.json", more + R"("last": {"attributes": {"title": "Größe", "PQM ID": "9",
        "is tessel master?": "yes", "tessel master number": "7b", "tessel category": "TJ2"}}})");

    TesselMasters masters;
    ASSERT_EQ(link->BlockGetTesselNames(id, masters), 0);
    ASSERT_THAT(masters, ElementsAre(Key("104"), Key("last")));
    EXPECT_EQ(masters[L"104"].m_strName, "Letterhead");
    EXPECT_EQ(masters[L"last"].m_strTitle, L"Größe");

    server.Patch("server.json", R"({"features": {"FEAT_TJ_PREVIEW_GLOBOBJ_CALL": "yes"}})");
    Reconnect();
    masters.clear();
    ASSERT_EQ(link->BlockGetTesselNames(id, masters), 0);
    ASSERT_THAT(masters, ElementsAre(Key("104"), Key("last")));
    EXPECT_EQ(masters[L"last"].m_strNumber, "7");
}

TEST_F(Files, GoUpComeBackAndAreDeleted)
{
    std::ofstream(server.Local("bögen.pdf")) << "%PDF-1.4";
    server.Delay("FT_putFile", 30);
    ASSERT_EQ(link->BlockCopyFile(id, Local("bögen.pdf"), L"/impose/bögen", true), 0);
    ASSERT_EQ(link->BlockCopyFile(id, L"/impose/bögen", Local("back"), false), 0);
    EXPECT_EQ(ReadFile(server.Local("back")), "%PDF-1.4");
    EXPECT_EQ(link->BlockDeleteFile(id, L"/impose/bögen"), 0);
    EXPECT_EQ(link->BlockDeleteFile(id, L"/impose/bögen"), -2);

    server.ClearFaults();
    server.Fail("FT_putFile", -4);
    EXPECT_EQ(link->BlockCopyFile(id, Local("back"), L"/impose/again", true), -4);
    server.Fail("FT_openSession", -4);
    EXPECT_EQ(link->BlockDeleteFile(id, L"/any"), -3014);
}

TEST_F(Files, BecomeJobs)
{
    String job;
    EXPECT_EQ(link->BlockDownloadJob(id, Local("none"), L"Lost", L"hold", job), -4000);
    EXPECT_EQ(job, "");
    std::ofstream(server.Local("new.pdf")) << "%PDF-1.4";
    ASSERT_EQ(link->BlockDownloadJob(id, Local("new.pdf"), L"Größe", L"hold", job), 0);
    EXPECT_EQ(server.JobAttribute(Utf8(job), "title"), "Größe");
}

TEST_F(Previews, FourThreadsFetchThePagesDuringADisconnect)
{
    server.Delay("FT_getFile", 400);
    const std::weak_ptr<CServerTicket> connection = link->GetServerTicket(id);
    std::vector<std::future<int>> rotations;
    for (long page = 0; page < 4; ++page)
        rotations.push_back(std::async(std::launch::async, [this, page] {
            int rotation = -1;
            EXPECT_EQ(link->BlockGetPreviewPageThumbnailPNG(id, L"101", page, Local(std::to_string(page)),
                                                            rotation),
                      0);
            return rotation;
        }));
    // The link's own hold and those of the four calls.
    ASSERT_TRUE(Eventually([&] { return connection.use_count() == 5; }));
    EXPECT_EQ(link->DisconnectDataSource(id), 0);

    for (int page = 0; page < 4; ++page) {
        EXPECT_EQ(rotations[page].get(), (std::array{0, 90, 270, 180}[page]));
        EXPECT_TRUE(ReadFile(server.Local(std::to_string(page))) ==
                    server.Read("files/jobs/101/page-" + std::to_string(page + 1) + ".jpg"));
    }
    EXPECT_TRUE(connection.expired());
}

TEST_F(Previews, AreCountedAlsoOnAnOlderServer)
{
    server.Set("jobs.json", "/101/pages/3", "{}");
    server.Fail("JOBM_getPreviewFilename2", -100);
    long pages = 0, images = 0;
    int rotation = -1;
    EXPECT_EQ(link->BlockGetPreviewPagesCount(id, L"101", pages), 0);
    EXPECT_EQ(link->BlockGetPreviewPagesCountEx(id, L"101", images), 0);
    EXPECT_EQ(std::pair(pages, images), std::pair(4L, 3L));
    EXPECT_EQ(link->BlockDoesPreviewPageThumbnailPNGExist(id, L"101", 3), -2);
    EXPECT_EQ(link->BlockGetPreviewPageThumbnailPNG(id, L"101", 1, Local("page"), rotation), 0);
    EXPECT_EQ(rotation, 0);

    server.Fail("JOBM_getPreviewFilename", -9, 0, 1);
    EXPECT_EQ(link->BlockGetPreviewPagesCountEx(id, L"101", images), -9);
}

TEST_F(Previews, PageDataGoWithTheirFolder)
{
    const std::string folders = "files/not-scsi0/spool/jobconf/vdpimpose/pageinfo_dir_";
    server.Write(folders + "101/1", "x");
    server.Write(folders + "102/1", "x");
    EXPECT_EQ(link->BlockDeletePageDataFiles(id, L"101"), 0);
    EXPECT_FALSE(std::filesystem::exists(server.Path(folders + "101")));
    EXPECT_EQ(server.Read(folders + "102/1"), "x");
}
