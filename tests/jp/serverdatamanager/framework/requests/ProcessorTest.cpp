// Start and stop, shared connections, and what the facade adds to the link.
#include "Processor.h"
#include "jp/serverdatamanager/framework/requests/Publisher.h"

#include <future>
#include <sys/resource.h>

using namespace std::chrono_literals;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

// Before Initialize the calls differ in what they answer: most checked here give kNotInitialized,
// the job list reports an unknown data source, and the translation succeeds but empties the text
// that held "old".
TEST(ProcessorStart, RefusesCallsUntilItsSettingsAreAccepted)
{
    CApplicationProcessor processor;
    String text = L"old";
    Strings jobs;
    EXPECT_EQ(processor.BlockSetJobProperties(kSample, L"101", {}), kNotInitialized);
    EXPECT_EQ(processor.BlockGetJobList(kSample, jobs), kDataSourceNotFound);
    EXPECT_EQ(processor.BlockConnectJPLight(kSample, L"", L"", 1), kNotInitialized);
    EXPECT_EQ(processor.Disconnect(kSample, true), kNotInitialized);
    EXPECT_EQ(processor.GetUTF8TranslationFromServer(kSample, 0, L"", L"", text), 0);
    EXPECT_EQ(text, L"");

    stAppSettings settings;
    settings.m_strEncoding = L"utf8";
    // The name of the encoding is compared with its case. A refusal leaves the processor
    // uninitialized, so the second attempt can still succeed.
    EXPECT_EQ(processor.Initialize(kProtocolLumetra, &settings), kEncodingNotSupported);
    settings.m_strEncoding = L"UTF8";
    settings.m_ulFlags = 0x4000;
    settings.m_dUpdateInterval = 2;
    EXPECT_EQ(processor.Initialize(kProtocolLumetra, &settings), 0);
    EXPECT_EQ(processor.Initialize(kProtocolLumetra, nullptr), kAlreadyInitialized);
    // Initialize adds flags of its own: 0x4000 goes in and 0x4082 comes out, so 0x80 and 0x02 were
    // set.
    EXPECT_EQ(processor.GetSettings().m_ulFlags, 0x4082u);
    // Initialize lowers an interval that is too long, here from 2 to 0.5, while
    // SetEventUpdateInterval refuses values outside 0.01 to 0.5 and keeps the old one.
    EXPECT_EQ(processor.GetSettings().m_dUpdateInterval, 0.5);
    for (const double seconds : {0.009, 0.51})
        EXPECT_EQ(processor.SetEventUpdateInterval(seconds), kIntervalOutOfRange);
    EXPECT_EQ(processor.SetEventUpdateInterval(0.01), 0);
    EXPECT_EQ(processor.GetSettings().m_dUpdateInterval, 0.01);
    // No temporary path was given in the settings, so there is no folder to tell.
    EXPECT_EQ(processor.GetAppTmpPath(text, true), kNoTempPath);
    EXPECT_EQ(processor.AddRequest(L"Dance", std::make_shared<CUserRequest>(), kSample), kUnknownRequest);
}

TEST(ProcessorStart, TheSingletonComesBackFresh)
{
    // The second round can only start with a 0 if DestroySingleton dropped the state of the first.
    // Null settings are accepted here. Destroying it in each round also leaves nothing initialized
    // for other tests.
    for (int round = 0; round < 2; ++round) {
        EXPECT_EQ(CApplicationProcessor::Instance().Initialize(kProtocolLumetra, nullptr), 0);
        EXPECT_EQ(CApplicationProcessor::Instance().Initialize(kProtocolLumetra, nullptr),
                  kAlreadyInitialized);
        CApplicationProcessor::DestroySingleton();
    }
}

TEST_F(ProcessorTest, ASecondSessionLearnsTheSameInItsLanguageAndTheLastOneDisconnects)
{
    // The name ends in a space, a tab and another space, and each session must get it without
    // them.
    server.Set("server.json", "/info/0", R"("Café \t ")");
    for (const wchar_t* wanted : {L"de", L"en"}) {
        String name, device, locale = wanted;
        int count = 0;
        ASSERT_EQ(processor->BlockConnectJP(kSample, L"Prepress", L"secret", name, count, device, locale), 0);
        EXPECT_EQ(name, L"Café");
        EXPECT_EQ(device, L"press");
        EXPECT_EQ(count, 2);
        EXPECT_EQ(locale, wanted);
    }
    // A light connection counts as a user as well, so with the two full ones there are three.
    ASSERT_EQ(processor->BlockConnectJPLight(kSample, L"Prepress", L"secret", 5), 0);

    // Each Disconnect takes away one user. The server stays connected at 3, 2 and 1, and is gone
    // only after the third.
    for (int users = 3; users > 0; --users) {
        EXPECT_TRUE(processor->IsConnected(kSample));
        EXPECT_EQ(processor->Disconnect(kSample, true), 0);
    }
    EXPECT_FALSE(processor->IsConnected(kSample));
    EXPECT_EQ(processor->Disconnect(kSample, true), kDataSourceNotFound);
    std::vector<CDataSourceUserInfo> records;
    processor->GetDataSourcesInfo(records);
    // The record of the server outlives its last user, since at(0) would throw without it, but the
    // password must be wiped from it.
    EXPECT_EQ(records.at(0).GetPassword(), L"");
}

TEST_F(ProcessorTest, ASecondSessionNeedsAValidLogin)
{
    server.AddUser("ann", "one");
    server.AddUser("bob", "two");
    ASSERT_EQ(Connect(L"ann", L"one"), 0);
    // The link to the server is already open for ann, yet each further login is checked: a wrong
    // password, another user's password and an empty one on a light connection are all denied.
    EXPECT_EQ(Connect(L"ann", L"wrong"), LUMETRA_DENIED);
    EXPECT_EQ(Connect(L"bob", L"one"), LUMETRA_DENIED);
    EXPECT_EQ(processor->BlockConnectJPLight(kSample, L"bob", L"", 5), LUMETRA_DENIED);
    EXPECT_EQ(Connect(L"bob", L"two"), 0);

    // Two logins were accepted, so two disconnects must be enough. Had a refused login been
    // counted, the server would still be connected.
    processor->Disconnect(kSample, true);
    processor->Disconnect(kSample, true);
    EXPECT_FALSE(processor->IsConnected(kSample)) << "those who were refused are no users";
}

TEST_F(ProcessorTest, ALostConnectionIsToldAndMadeAnewForItsUsers)
{
    Strings jobs;
    CDataSourceUserInfo info;
    ASSERT_EQ(Connect(), 0);
    // The fault strikes a single call, so the server can be reached again when the connection is
    // made anew.
    server.Fail("JOBM_*", LUMETRA_NO_CONNECTION, 1);
    ASSERT_EQ(processor->BlockGetJobList(kSample, jobs), LUMETRA_NO_CONNECTION);
    EXPECT_EQ(processor->GetDataSourceInfo(kSample, info), LUMETRA_NO_CONNECTION);

    ASSERT_EQ(Connect(), 0);
    EXPECT_EQ(processor->GetDataSourceInfo(kSample, info), 0);
    // The user from before the loss still counts. Two connects and one disconnect leave one user,
    // and the job list must still work for it.
    processor->Disconnect(kSample, true);
    EXPECT_EQ(processor->BlockGetJobList(kSample, jobs), 0);
}

// The light connection comes first, and the full one must add what it left out, or the job list
// would lack its jobs.
TEST_F(ProcessorTest, AFullConnectCompletesALightOne)
{
    ASSERT_EQ(processor->BlockConnectJPLight(kSample, L"Prepress", L"", 5), 0);
    ASSERT_EQ(Connect(), 0);
    Strings jobs;
    EXPECT_EQ(processor->BlockGetJobList(kSample, jobs), 0);
    EXPECT_THAT(jobs, Contains(L"101"));
}

// Connects and disconnects from four threads overlap, so a count that is not kept under a lock
// would drop a connection still in use or leave one open at the end.
TEST_F(ProcessorTest, SessionsComeAndGoOnManyThreads)
{
    std::vector<std::future<void>> sessions;
    for (int i = 0; i < 4; ++i) {
        sessions.push_back(std::async(std::launch::async, [&] {
            for (int round = 0; round < 10; ++round) {
                String title;
                // A failed ASSERT_EQ returns from the lambda only, so the other threads carry on.
                ASSERT_EQ(Connect(), 0);
                EXPECT_EQ(processor->GetJobAttribute(kSample, L"101", L"title", title), 0);
                EXPECT_EQ(processor->Disconnect(kSample, true), 0);
            }
        }));
    }
    // The futures come from std::async, so destroying them waits for their threads. Without this
    // the check below would run while sessions are still open.
    sessions.clear();
    EXPECT_FALSE(processor->IsConnected(kSample));
}

TEST_F(ProcessorTest, AnEventReachesOnlyTheSessionThatIsStillThere)
{
    // The token is declared last and is therefore destroyed before the counter, to which the
    // callback holds a raw pointer. Swapping the two would let a late event write to a destroyed
    // counter.
    struct Session {
        std::atomic<int> heard{0};
        EventToken token;
    };
    std::atomic<int> heardByAll{0};
    std::unique_ptr<Session> sessions[] = {std::make_unique<Session>(), std::make_unique<Session>()};
    for (const auto& session : sessions) {
        ASSERT_EQ(Connect(), 0);
        const auto hear = [&heardByAll, own = session.get()](const LumetraDeviceEvent&) {
            ++own->heard;
            ++heardByAll;
        };
        ASSERT_EQ(processor->BlockRegisterForDeviceEvents(kSample, hear, session->token), 0);
    }
    server.SendDeviceEvent(51, "Warming up");
    ASSERT_TRUE(Eventually([&] { return heardByAll == 2; }));

    // The token goes while the connection is still shared by the other session, so only this one
    // callback may fall silent.
    sessions[0].reset();
    ASSERT_EQ(processor->Disconnect(kSample, true), 0);
    server.SendDeviceEvent(51, "Ready");
    ASSERT_TRUE(Eventually([&] { return sessions[1]->heard == 2; }));
    sessions[1].reset();
    // The first event was heard by both sessions and the second by one: 2 + 1 = 3.
    EXPECT_EQ(heardByAll, 3);
}

TEST_F(ProcessorTest, AnIdleConnectionCostsNothing)
{
    // Both values cover all threads of the process: the processor time used, and how often a
    // thread gave up the processor of its own accord, as it does when it polls and sleeps again.
    const auto used = [] {
        rusage usage{};
        getrusage(RUSAGE_SELF, &usage);
        return std::pair(std::clock(), usage.ru_nvcsw);
    };
    ASSERT_EQ(Connect(), 0);
    String text;
    ASSERT_EQ(processor->ReadDisplayStringFromDataSrc(kSample, L"", L"DEVICE_READY", text), 0);

    // What connecting leaves behind may still be cleared away for a moment.
    EXPECT_TRUE(Eventually([&] {
        const auto before = used();
        std::this_thread::sleep_for(500ms);
        const auto after = used();
        // In half a second, 20 switches would mean one thread waking every 25 ms. The processor
        // time allowed over the same span is 10 ms.
        const bool threadsSleep = after.second - before.second < 20;
        return threadsSleep && after.first - before.first < CLOCKS_PER_SEC / 100;
    }));
}

TEST_F(ProcessorTest, ThumbnailsLieInAPrivateFolderThatGoesAtTheEnd)
{
    // Stands for the folder of another process next to ours, which the cleanup must leave alone.
    const auto foreign = temp.Write("ap_tmp/of another process");
    ASSERT_EQ(Connect(), 0);
    String folder, file, escaping;
    int rotation = 0;
    ASSERT_EQ(processor->GetAppTmpPath(folder, false), 0);
    ASSERT_EQ(processor->BlockGetPreviewPageThumbnailPNG(kSample, L"101", 1, file, rotation), 0);
    // Pages are counted from 0 by the caller and from 1 on the server, so page 1 is page-2.jpg
    // there. The file keeps the JPEG content and extension.
    EXPECT_EQ(file, folder + L"/sample/101_1.jpg");
    EXPECT_EQ(ReadFile(platform::ToPath(file)), server.Read("files/jobs/101/page-2.jpg"));

    const auto victim = temp.Write("victim_0.jpg");
    // This job name climbs out of the private folder. The call must fail, and the file outside
    // must still be there after the cleanup.
    EXPECT_NE(processor->BlockGetPreviewPageThumbnailPNG(kSample, L"../../victim", 0, escaping, rotation), 0);
    processor.reset();
    EXPECT_FALSE(platform::Exists(platform::ToPath(folder)));
    EXPECT_TRUE(platform::Exists(foreign));
    EXPECT_TRUE(platform::Exists(victim));
}

// The call returns 0 with or without a catalog, so only the content of the map shows whether it
// was asked for. A missing value, "no" and "0" mean there is none; "Yes" and "2" mean there is
// one.
TEST_F(ProcessorTest, TheCatalogIsAskedOnlyWhereThereIsOne)
{
    const std::pair<const char*, bool> rows[] = {
        {"null", false}, {R"("no")", false}, {R"("0")", false}, {R"("Yes")", true}, {R"("2")", true}};
    for (const auto& [feature, asked] : rows) {
        server.Patch("server.json",
                     std::string(R"({"features": {"PRODUCTION1_PAPER_CATALOG": )") + feature + "}}");
        ASSERT_EQ(Connect(), 0);
        PCDataMap catalog;
        KeyValues columns;
        EXPECT_EQ(processor->BlockGetPCData(kSample, catalog, columns), 0);
        EXPECT_EQ(!catalog.empty(), asked) << feature;
        // Each row needs a connection of its own, so that no answer learned under the previous
        // feature value is used again.
        processor->Disconnect(kSample, true);
    }
}

TEST_F(ProcessorTest, AJobAttributeComesFromTheServer)
{
    ASSERT_EQ(Connect(), 0);
    String value;
    EXPECT_EQ(processor->GetJobAttribute(kSample, L"101", L"pdl", value), 0);
    EXPECT_EQ(value, L"pdf");
    // An unknown attribute of a known job and an unknown job have different codes, so a caller can
    // tell them apart.
    EXPECT_EQ(processor->GetJobAttribute(kSample, L"101", L"color of the moon", value),
              kJobAttributeNotFound);
    EXPECT_EQ(processor->GetJobAttribute(kSample, L"999", L"pdl", value), kJobNotFound);
}

TEST_F(ProcessorTest, AVirtualPrinterTellsItsSettingsAndItsTemplate)
{
    ASSERT_EQ(Connect(), 0);
    KeyValues properties, templates;
    ASSERT_EQ(processor->GetVirtualPrinterInfo(kSample, L"A5 booklets", properties, templates, true), 0);
    EXPECT_THAT(properties, Contains(KeyValue(L"QZStapler", L"Center")));
    // The template comes as a pair: its name as the key, its path on the server as the value.
    EXPECT_THAT(templates,
                ElementsAre(KeyValue(L"2-up saddle", L"/not-scsi0/lp/A5 booklets/QZImpTemplateFile")));

    templates.clear();
    // A printer without a template and a printer that does not exist both give 0 and add nothing,
    // so the code alone does not tell them apart.
    EXPECT_EQ(processor->GetVirtualPrinterImposeTemplate(kSample, L"hold", templates), 0);
    EXPECT_EQ(processor->GetVirtualPrinterImposeTemplate(kSample, L"nobody's", templates), 0);
    EXPECT_THAT(templates, IsEmpty());
    // This fault has no count and so lasts. Properties and templates still hold earlier entries,
    // so the return code is what must report the failure.
    server.Fail("LP_openSession", LUMETRA_DATA);
    EXPECT_NE(processor->GetVirtualPrinterInfo(kSample, L"A5 booklets", properties, templates, true), 0);
}

TEST_F(ProcessorTest, ServerEventsFillTheCachesAndArePublishedWhenTheFlagsAskForIt)
{
    std::atomic<int> connects{0}, changes{0};
    // Replaces the processor from SetUp. The subscribers have to be added after this, since they
    // belong to the publisher of the new one.
    Start(kSessionFlags | kFlagUpdateEvents | kFlagJobEvents | kFlagDeviceEvents);
    processor->GetPublisher().AddSubscriber(kSubscriptionDataSourceConnected,
                                            [&](const CEvent&) { ++connects; });
    processor->GetPublisher().AddSubscriber(kSubscriptionServerData, [&](const CEvent&) { ++changes; });
    ASSERT_EQ(Connect(), 0);
    server.SendDeviceEvent(52, "Jam");
    // Events are delivered on another thread, hence the atomic counters and the waiting.
    EXPECT_TRUE(Eventually([&] { return connects == 1 && changes > 0; }));
    CDataSourceUserInfo info;
    processor->GetDataSourceInfo(kSample, info);
    EXPECT_EQ(info.m_vecDevices.at(0).m_sErrorMessage, "Jam");

    KeyValues properties;
    String description;
    // The properties come from a cache that events fill in the background, so the first calls may
    // fail. The description is the path of a local file, whose content is compared below.
    EXPECT_TRUE(Eventually(
        [&] { return processor->GetJobProperties(kSample, L"101", description, properties) == 0; }));
    EXPECT_THAT(properties, Contains(KeyValue(L"title", L"City guide.pdf")));
    EXPECT_EQ(ReadFile(platform::ToPath(description)), server.Read("descriptions/en/press.ppd"));
    // The callbacks refer to local counters, while the fixture's processor would live longer than
    // this function. It must go before they do.
    processor.reset();
}

TEST_F(ProcessorTest, PathsBeyondAsciiReachTheServerWhole)
{
    ASSERT_EQ(Connect(), 0);
    // Both paths have characters beyond ASCII, one on the local side and one on the server, so a
    // lossy conversion in either direction makes the copy fail or changes the file name checked
    // below.
    const String local = platform::ToText(temp.Write("東京.tpl", "content")), remote = L"/not-scsi0/Café.tpl";
    ASSERT_EQ(processor->BlockCopyFile(kSample, local, remote, true), 0);
    EXPECT_EQ(server.Read("files/not-scsi0/Café.tpl"), "content");
    EXPECT_EQ(processor->BlockDeleteFile(kSample, remote), 0);
    EXPECT_FALSE(platform::Exists(server.Path("files/not-scsi0/Café.tpl")));
}
