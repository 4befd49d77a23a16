/*
 * Each test changes or breaks the sample server, lets a session refresh, and compares what the
 * session holds or what its callbacks were given. A refresh comes either from UpdateOpenUIData,
 * called as a window opens, or from polling sped up by PollQuickly. Data documents from polls
 * reach Deliveries while the host runs what was posted, so those tests call RunUntil or RunPosted.
 * Status texts arrive in their own time and are awaited through Statuses, which has a lock.
 * Changes and faults have to be set on the server before the step that is meant to meet them.
 */
#include "jp/platform/Folders.h"
#include "jp/platform/Paths.h"
#include "jp/serverdatamanager/qzsdm/session/SessionList.h"
#include "tests/jp/serverdatamanager/qzsdm/TestSession.h"

#include <thread>

using namespace std::chrono_literals;
using testing::Contains;

namespace
{
/// Keeps what the server-data callback brings.
struct Deliveries {
    // The address of this object goes to the session as the user pointer, so it has to stay where
    // it is for as long as documents can still be delivered.
    explicit Deliveries(const TestSession& session)
    {
        const auto keep = [](void* user, const wchar_t* document) -> long {
            Deliveries& self = *static_cast<Deliveries*>(user);
            // The count grows by the result of ReadXML, so a document for which that is zero
            // replaces no wait: tests that wait for a count above 0 go on waiting.
            self.count += CSDMDataXMLReader(self.last).ReadXML(document);
            return 0;
        };
        session.table.RegisterServerDataCallback(session.handle, keep, this);
    }
    CSDMData last;
    int count = 0;
};

/// Keeps what the device-status callback brings, as "first|second".
class Statuses
{
public:
    // Declare it after its session. Locals are destroyed in reverse order, and the destructor
    // below still needs the session's table and handle.
    explicit Statuses(const TestSession& session) : m_session(session)
    {
        const auto keep = [](void* user, const wchar_t* first, const wchar_t* second) -> long {
            Statuses& self = *static_cast<Statuses*>(user);
            // A callback can add a text while the test is reading the list in Texts(), so both
            // take the same mutex.
            const std::lock_guard lock(self.m_mutex);
            // Either half may be empty: "Energy saving|" has only the first text, "|Tray 2 is
            // nearly empty" only the second. The tests look for the bar too, and so check which of
            // the two arguments was filled.
            self.m_texts.emplace_back(String(first) + L"|" + second);
            return 0;
        };
        session.table.RegisterDeviceStatusCallback(session.handle, keep, this);
    }
    // Registering null takes the pointer to this object back before its mutex and list are gone.
    ~Statuses() { m_session.table.RegisterDeviceStatusCallback(m_session.handle, nullptr, nullptr); }

    Strings Texts()
    {
        // The list is copied under the lock, so callers can search it while further texts arrive.
        const std::lock_guard lock(m_mutex);
        return m_texts;
    }
    bool Receives(const String& text)
    {
        // Each attempt takes a new copy through Texts(), so the lock is not held between attempts
        // and the callback can get in. Texts are never removed, so one from an earlier step of a
        // test also counts as received.
        return Eventually([&] { return StrUtl::FindString(Texts(), text) >= 0; });
    }

private:
    const TestSession& m_session;
    std::mutex m_mutex;
    Strings m_texts;
};

void PollQuickly(const TestSession& session)
{
    // The handle has to belong to an open session, as the result of Find is used at once. With 5
    // ms between polls, a wait of 50 ms leaves room for about ten of them.
    sdm::SessionList::Find(session.handle)->SetPollInterval(5ms);
}

using Refresh = ConnectedTest;
using Events = ServerTest;

class CatalogCache : public ServerTest
{
protected:
    CatalogCache()
    {
        // Members are initialized before this body runs, so the scratch folder already has its
        // path although it is declared further down. The variable has to be set before a test
        // opens its first session.
        setenv("XDG_CACHE_HOME", cache.path.c_str(), 1);
        host.isDriver = true;
    }
    // This runs before the member holding the folder is destroyed, so the variable does not go on
    // naming a folder of a finished test.
    ~CatalogCache() override { unsetenv("XDG_CACHE_HOME"); }

    std::vector<std::filesystem::path> Files() const
    {
        std::vector<std::filesystem::path> files;
        // Folders are walked through but not listed, so the size of the result is the number of
        // cached files at whatever depth.
        for (const auto& entry : std::filesystem::recursive_directory_iterator(cache.path))
            if (entry.is_regular_file()) files.push_back(entry.path());
        return files;
    }

    Scratch cache;
};
}  // namespace

TEST_F(Refresh, AnOpeningWindowGetsWhatChanged)
{
    Deliveries deliveries(session);
    server.Set("trays.json", "/0/level", "3");
    server.Set("catalog.json", "/entries/0/values/Weight", "\"90\"");
    ASSERT_EQ(table.UpdateOpenUIData(owner), SDM_OK);
    // Two documents were changed on the server, yet one update brings both changes in a single
    // delivery.
    EXPECT_EQ(deliveries.count, 1);
    EXPECT_EQ(deliveries.last.m_mapTrays.at(1).m_nTrayLevel, 3);
    EXPECT_EQ(deliveries.last.m_mapPCData->at(L"11").m_mapColumnValues.at(L"Weight").value, L"90");
    EXPECT_EQ(deliveries.last.m_vecDevices[0].m_mapHuevantDynamic.at(L"QZControlBar").size(), 4u);
}

TEST_F(Refresh, AnUnchangedCatalogIsNotFetched)
{
    // The fault works as a tripwire: the first update succeeds only if it does not ask for the
    // list of media. Once a weight differs the list is needed, the fault is met, and the update
    // fails while the eight known media stay.
    server.Fail("PCAT_getMIDs", -9);
    EXPECT_EQ(table.UpdateOpenUIData(owner), SDM_OK);
    server.Set("catalog.json", "/entries/0/values/Weight", "\"90\"");
    EXPECT_EQ(table.UpdateOpenUIData(owner), SDM_ERR_CONNECT_FAILED);
    EXPECT_EQ(session.Data().m_mapPCData->size(), 8u);
}

TEST_F(Refresh, APartThatFailsStaysAsItWas)
{
    const CSDMData before = session.Data();
    // Trays and resources fail together, but the update as a whole still reports success. Only the
    // comparison with the earlier data shows that the failed parts were kept rather than emptied.
    server.Fail("PCAT_getAllTrayInfo", -4);
    server.Fail("RESMAN_*", -4);
    ASSERT_EQ(table.UpdateOpenUIData(owner), SDM_OK);
    const CSDMData after = session.Data();
    EXPECT_EQ(after.m_mapTrays.size(), 3u);
    EXPECT_EQ(after.m_mapCurvePresets, before.m_mapCurvePresets);
    EXPECT_EQ(after.m_vecDevices[0].m_mapHuevantDynamic, before.m_vecDevices[0].m_mapHuevantDynamic);
}

TEST_F(Refresh, AFailedRequestTakesNothingAway)
{
    // Taken once before the loop, so a loss caused in any round also shows in the rounds after it.
    const CSDMData before = session.Data();
    for (const char* function : {"COLR_openSession", "COLR_getList", "COLR_getProperties",
                                 "RESMAN_getResourcesWith*", "RESMAN_getResourceSetting"}) {
        server.Fail(function, -4);
        ASSERT_EQ(table.UpdateOpenUIData(owner), SDM_OK) << function;
        const CSDMData after = session.Data();
        EXPECT_EQ(after.m_mapCurvePresets, before.m_mapCurvePresets) << function;
        EXPECT_EQ(after.m_vecNColors, before.m_vecNColors) << function;
        EXPECT_EQ(after.m_vecDevices[0].m_mapHuevantDynamic, before.m_vecDevices[0].m_mapHuevantDynamic)
            << function;
        // Without this the faults would add up, and a later round would no longer test its own
        // function alone.
        server.ClearFaults();
    }
}

TEST_F(Refresh, AnUnreadableMediumStaysAsItWasUntilItCanBeRead)
{
    for (const char* function : {"PCAT_getRowForMID", "PCAT_getPPDValues"}) {
        // Character 8 is the one after "get": 'R' in PCAT_getRowForMID, 'P' in PCAT_getPPDValues.
        // The weight thus becomes 91 in the first round and 92 in the second, so the catalog
        // differs each time and is read again.
        server.Set("catalog.json", "/entries/0/values/Weight", function[8] == 'R' ? "\"91\"" : "\"92\"");
        const CSDMData before = session.Data();
        server.Fail(function, -4, 1, 1);
        ASSERT_EQ(table.UpdateOpenUIData(owner), SDM_OK) << function;
        const CSDMData after = session.Data();
        EXPECT_EQ(after.m_mapPCData->size(), before.m_mapPCData->size()) << function;
        for (const auto& [id, medium] : *after.m_mapPCData)
            EXPECT_EQ(medium.m_vecPPDKeyValues, before.m_mapPCData->at(id).m_vecPPDKeyValues) << id;
        // A catalog that was read only in part is kept without a checksum. The next update then
        // cannot take it for unchanged, which is why the second call below reads it again and ends
        // with a real checksum.
        EXPECT_EQ(after.m_lPCChecksum, CSDMData::kNoChecksum);

        server.ClearFaults();
        ASSERT_EQ(table.UpdateOpenUIData(owner), SDM_OK);
        EXPECT_NE(session.Data().m_lPCChecksum, CSDMData::kNoChecksum) << function;
    }
}

TEST_F(Events, ANewSessionGetsTheMediaThatCanBeRead)
{
    // The fault is set before the session opens, so it is the first reading of the catalog that
    // meets it, with no earlier data to fall back on.
    server.Fail("PCAT_getRowForMID", -4, 1);
    const TestSession session;
    EXPECT_EQ(session.Data().m_mapPCData->size(), 8u);
    EXPECT_EQ(session.table.UpdateOpenUIData(session.handle), SDM_OK);
    EXPECT_NE(session.Data().m_lPCChecksum, CSDMData::kNoChecksum);
}

TEST(RefreshOfFamilies, ARemovedFamilyGoesButOnlyWithAWholeNewCatalog)
{
    // The server comes first and the session last, so that the session finds a server when it
    // opens and is gone before the server is.
    SampleServer server("sample-families");
    const TestHost host;
    const TestSession session(SettingsFor("sample-families"));
    // Stands for opening the window once more: it refreshes, checks that families are still
    // supported, and returns how many entries the catalog now has.
    const auto familiesAfterReopening = [&] {
        EXPECT_EQ(session.table.UpdateOpenUIData(session.handle), SDM_OK);
        const CSDMData data = session.Data();
        EXPECT_TRUE(data.m_bPCFamilySupported);
        return data.m_mapPCData->size();
    };
    EXPECT_EQ(familiesAfterReopening(), 4u);
    // A null in the patch removes the member, so the four families become three.
    server.Patch("catalog.json", R"({"families": {"300": null}})");
    EXPECT_EQ(familiesAfterReopening(), 3u);

    // Family 200 is removed while the list of families cannot be read. The count stays at 3, since
    // a failed list is no proof that a family is gone, and drops to 2 only when the list can be
    // read again.
    server.Fail("PCAT_getFMIDs", -4);
    server.Patch("catalog.json", R"({"families": {"200": null}})");
    EXPECT_EQ(familiesAfterReopening(), 3u);
    server.ClearFaults();
    EXPECT_EQ(familiesAfterReopening(), 2u);
}

TEST_F(Refresh, PollsBringTraysAndInstalledOptionsOnTheMainThread)
{
    Deliveries deliveries(session);
    server.Set("trays.json", "/0/level", "3");
    server.Set("devices.json", "/0/defaults/QZFinisherOpt", "\"FS100\"");
    PollQuickly(session);
    // RunUntil runs what the polls have posted, so the callback is called on this thread and the
    // plain counter in Deliveries needs no lock.
    ASSERT_TRUE(host.RunUntil([&] { return deliveries.count > 0; }));
    EXPECT_EQ(deliveries.last.m_mapTrays.at(1).m_nTrayLevel, 3);
    EXPECT_THAT(deliveries.last.m_vecDevices[0].m_vecInstalledOptions,
                Contains(KeyValue(L"QZFinisherOpt", L"FS100")));
    EXPECT_EQ(deliveries.last.m_mapPCData->size(), 8u);

    // What is still posted when the session ends reaches nobody.
    std::this_thread::sleep_for(50ms);
    SDMTerminate(owner);
    // Read after the session has ended but before the posted calls run. If one of those still
    // reached the callback, the two counts would differ.
    const int delivered = deliveries.count;
    host.RunPosted();
    EXPECT_EQ(deliveries.count, delivered);
}

TEST_F(Refresh, PollsAndWindowsDoNotUndoEachOther)
{
    PollQuickly(session);
    // The argument is a list of strings closed by an empty one. The written \0 ends the only key
    // and the literal's own terminator closes the list; without the first, reading would run past
    // the array.
    const wchar_t keys[] = L"QZControlBar\0";
    // Ten rounds against polls every 5 ms make it likely that some overlap. The options asked for
    // at the end of a round would be missing if a poll had put older data back.
    for (int round = 0; round < 10; ++round) {
        ASSERT_EQ(table.UpdateOutsidePPDOptions(owner, L"dynamic", 0, (wchar_t**)keys), SDM_OK);
        ASSERT_EQ(table.UpdateOpenUIData(owner), SDM_OK);
        SDMList options;
        ASSERT_EQ(table.GetOutsidePPDOptions(owner, 0, L"QZControlBar", options.Out()), SDM_OK);
    }
}

TEST_F(Refresh, ASessionOutlivesALossOfItsServer)
{
    // Printing serves as the probe for the connection: its result tells whether the server can be
    // reached at that moment.
    const auto print = [&] { return table.PrintJob(owner, L"101", false); };
    server.LoseConnections();
    ASSERT_TRUE(host.RunUntil([&] { return !host.lost.empty(); }));
    EXPECT_EQ(print(), SDM_OK) << "the server was back at once";

    Deliveries deliveries(session);
    server.Fail("*", LUMETRA_NO_CONNECTION);
    PollQuickly(session);
    // The wait ends when a call has met the failure. The pause after it gives several polls the
    // time to fail as well, so that the test covers polling that goes on after failures.
    ASSERT_TRUE(Eventually([&] { return print() == LUMETRA_NO_CONNECTION; }));
    std::this_thread::sleep_for(50ms);
    server.ClearFaults();
    host.RunPosted();
    // Running the posted calls first and then setting the count to zero leaves out documents from
    // before the recovery. Only a later poll can raise it again.
    deliveries.count = 0;
    EXPECT_TRUE(host.RunUntil([&] { return deliveries.count > 0; })) << "the polls go on";
    EXPECT_EQ(print(), SDM_OK);
}

TEST_F(Refresh, TheServerCanEndThePolling)
{
    Statuses statuses(session);
    server.SendEvent(R"({"kind": "server", "type": 7})");
    server.SendDeviceEvent(76, "DEVICE_SLEEPING");
    ASSERT_TRUE(statuses.Receives(L"Energy saving|"));
    PollQuickly(session);
    // The first event goes another way than the second, and some polls may come before it.
    EXPECT_TRUE(Eventually([&] {
        // Empties the queue, waits 100 ms, which is twenty poll intervals, and then expects
        // nothing new. If polls still run, the second call finds work and Eventually tries again.
        host.RunPosted();
        std::this_thread::sleep_for(100ms);
        return host.RunPosted() == 0;
    }));
    // Only the polling has ended; the session itself is still connected, as a wait of zero length
    // confirms.
    EXPECT_EQ(SDMWaitForConnection(owner, 0ms), SDM_OK);
}

TEST_F(Events, StatusKeysAreTranslatedForTheSessionsThatAreLeft)
{
    const TestSession staying;
    Statuses statuses(staying);
    SDMSettings settings = SettingsFor("sample");
    // The locale is part of the settings, so it has to be filled in before the session is opened
    // with them.
    SetField(settings.szLocale, "de");
    const TestSession german(settings);
    Statuses inGerman(german);
    {
        const TestSession leaving;
        // Destroyed before the session declared above it, so this session takes its callback back
        // and ends before the events are sent. The other two must still get theirs.
        const Statuses others(leaving);
    }
    server.SendDeviceEvent(51, "text of an older server");
    server.SendDeviceEvent(77, "TRAY_2_LOW");
    ASSERT_TRUE(statuses.Receives(L"|Tray 2 is nearly empty"));
    EXPECT_TRUE(inGerman.Receives(L"|Fach 2 ist fast leer"));
    // Checked after the second event has arrived, so the first has had its turn. Sent to sessions
    // with default settings its text is dropped, whereas the next test switches the server's
    // encoding and expects such a text to come through.
    EXPECT_THAT(statuses.Texts(), testing::Not(Contains(L"text of an older server|")));
}

TEST_F(Events, OlderServersSendTextsInTheirEncoding)
{
    // Server and session have to be given the same encoding. The "ê" is what tests it: one byte in
    // MacRoman and two in UTF-8, so a wrong conversion would change the text.
    server.UseEncoding("MacRoman", 2);
    SDMSettings settings = SettingsFor("sample");
    SetField(settings.szEncoding, "MacRoman");
    const TestSession session(settings);
    Statuses statuses(session);
    server.SendDeviceEvent(51, "Prêt");
    EXPECT_TRUE(statuses.Receives(L"Prêt|"));
}

TEST_F(Events, ALossReachesTheSessionsThatWatchThatServer)
{
    const TestSession watching, deregistered, elsewhere(SettingsFor("sample-families"));
    deregistered.table.DeregisterServerDisconnectCallback(deregistered.handle);
    server.LoseConnections();
    ASSERT_TRUE(host.RunUntil([&] { return !host.lost.empty(); }));
    // The first report may come before others. The pause and the extra run give a wrong report,
    // from the deregistered session or the one on the other server, the time to show up in the
    // list.
    std::this_thread::sleep_for(50ms);
    host.RunPosted();
    EXPECT_EQ(host.lost, std::vector<void*>{watching.handle});
    EXPECT_EQ(elsewhere.table.UpdateOpenUIData(elsewhere.handle), SDM_OK);
}

TEST_F(Events, ThePressQueuesActionsHaveNamesWhereThereIsOne)
{
    server.Patch("strings/en.json",
                 R"({"Cyan_Magenta_Yellow_Black": {"Cyan_Magenta_Yellow_Black": "Process colors"},
                     "Dovrik_SEND_PRINT": {"Dovrik_SEND_PRINT": "Send to print"}})");
    const std::pair<const char*, KeyValue> cases[] = {
        {"null", {L"Cyan_Magenta_Yellow_Black", L"Process colors"}},
        {"\"no\"", {L"Dovrik_SEND_PRINT", L"Send to print"}},
    };
    for (const auto& [feature, first] : cases) {
        // A null takes the feature out of the server's description, while "no" states it outright.
        // The two lead to lists that begin with different keys.
        server.Patch("server.json", R"({"features": {"PRESS_QUEUE_SUPPORT": )" + std::string(feature) + "}}");
        const TestSession session;
        CSDMData data;
        data.m_strServer = L"sample";
        ASSERT_EQ(sdm::refresh::UpdateLCDKeysOptions(data), SDM_OK);
        EXPECT_EQ(data.m_vecLCDKeys.at(0), first);
        // The second call works on data that is already filled: it has to report the failure and
        // still leave the names from the first call in place.
        server.Fail("LOCL_*", -4);
        EXPECT_NE(sdm::refresh::UpdateLCDKeysOptions(data), SDM_OK);
        EXPECT_EQ(data.m_vecLCDKeys.at(0), first);
        server.ClearFaults();
    }
}

TEST_F(Events, JobTagsAreFetchedWhenTheyChange)
{
    const TestSession session;
    const auto live = sdm::SessionList::Find(session.handle);
    // Gives an empty text as long as no location is known, so it can be called again and again
    // while the file is on its way.
    const auto tags = [&] {
        const Strings files = live->Data()->m_vecJobTagConfLocations;
        return files.empty() ? std::string() : ReadFile(platform::ToPath(files[0]));
    };
    ASSERT_EQ(live->RegisterForUtilityEvents(), SDM_OK);
    // Registering a second time is no error, so callers need not remember whether they did it.
    ASSERT_EQ(live->RegisterForUtilityEvents(), SDM_OK);

    const std::string file = "files/not-scsi0/Dovrik/TagsInfo";
    server.Write(file, "first");
    server.SendEvent(R"({"kind": "utility", "name": "Other"})");
    // The event is named "tags" here and "Tags" below, and both must lead to a new copy: the case
    // of the name does not matter.
    server.SendEvent(R"({"kind": "utility", "name": "tags"})");
    EXPECT_TRUE(Eventually([&] { return tags() == "first"; }));
    server.Write(file, "second");
    server.SendEvent(R"({"kind": "utility", "name": "Tags"})");
    EXPECT_TRUE(Eventually([&] { return tags() == "second"; }));
}

TEST_F(Events, ReadingAJobConnectsAnewAndListensAgain)
{
    const TestSession session;
    Statuses statuses(session);
    server.LoseConnections();
    ASSERT_TRUE(host.RunUntil([&] { return !host.lost.empty(); }));

    SDMList settings;
    // Reading a job sets up the connection again. The status callback was registered before the
    // loss and is not registered anew, yet the event sent below has to reach it.
    ASSERT_EQ(SDMGetJobProperties(session.handle, "101", settings.Out()), SDM_OK);
    EXPECT_EQ(Value(settings, L"title"), L"City guide.pdf");
    EXPECT_EQ(session.table.PrintJob(session.handle, L"101", false), SDM_OK);
    server.SendDeviceEvent(76, "DEVICE_SLEEPING");
    EXPECT_TRUE(statuses.Receives(L"Energy saving|"));
}

TEST_F(Events, ALostServerThatStaysSilentIsWaitedForOnce)
{
    const TestSession session;
    // Silence is set before the connections are cut, so each attempt to connect again meets a
    // server that does not answer.
    server.Delay("*", -1);
    server.LoseConnections();
    ASSERT_TRUE(host.RunUntil([&] { return !host.lost.empty(); }));
    const auto start = std::chrono::steady_clock::now();
    for (int call = 0; call < 3; ++call) {
        SDMList settings;
        EXPECT_NE(SDMGetJobProperties(session.handle, "101", settings.Out()), SDM_OK);
    }
    // Three calls that each waited ten seconds would take thirty. Staying under fifteen means that
    // at most one of them waited.
    EXPECT_LT(std::chrono::steady_clock::now() - start, 15s) << "one attempt takes ten";
}

TEST_F(Events, AllSessionsFollowToTheNewConnection)
{
    const TestSession reading, idle;
    Statuses statuses(idle);
    const auto fontsOfIdle = [&] {
        SDMPtr<SDMFontInfoArray> fonts;
        EXPECT_EQ(idle.table.GetFonts(idle.handle, fonts.Out()), SDM_OK);
        return fonts->ulCount;
    };
    const unsigned long fonts = fontsOfIdle();
    EXPECT_GT(fonts, 0u);
    // The second loss checks that the connection made after the first one is watched and followed
    // as well.
    for (int loss = 1; loss <= 2; ++loss) {
        SCOPED_TRACE(loss);
        // Cleared before the cut, or the two handles from the first round would satisfy the wait
        // below at once.
        host.lost.clear();
        server.LoseConnections();
        EXPECT_TRUE(host.RunUntil([&] { return host.lost.size() == 2; }));
        SDMList settings;
        ASSERT_EQ(SDMGetJobProperties(reading.handle, "101", settings.Out()), SDM_OK);
        EXPECT_EQ(fontsOfIdle(), fonts);
        // Each round sends another text, because Statuses keeps the old ones and would find that
        // of the first round again.
        server.SendDeviceEvent(76, loss == 1 ? "DEVICE_SLEEPING" : "TRAY_2_LOW");
        EXPECT_TRUE(statuses.Receives(loss == 1 ? L"Energy saving|" : L"Tray 2 is nearly empty|"));
    }
}

TEST_F(Events, TheStatusCallbackCannotEndItsSession)
{
    const TestSession session;
    struct Ending {
        void* handle;
        // Atomic because the callback writes it while the test keeps reading it.
        std::atomic<long> result{-1};
    } ending{session.handle};
    const auto end = [](void* user, const wchar_t*, const wchar_t*) -> long {
        Ending& own = *static_cast<Ending*>(user);
        own.result = SDMTerminate(own.handle);
        return 0;
    };
    session.table.RegisterDeviceStatusCallback(session.handle, end, &ending);
    server.SendDeviceEvent(76, "DEVICE_SLEEPING");
    // Ending a session from within its own callback is refused with an error. After the callback
    // is taken back, the same call from the test succeeds.
    EXPECT_TRUE(Eventually([&] { return ending.result == SDM_ERR_FAILED; }));
    session.table.RegisterDeviceStatusCallback(session.handle, nullptr, nullptr);
    EXPECT_EQ(SDMTerminate(session.handle), SDM_OK);
}

TEST_F(CatalogCache, ServesUntilTheCatalogChanges)
{
    // The temporary session lives until the end of the statement, so each such line opens and
    // closes one. This one fills the cache, and the next gets its eight media although the list
    // cannot be read from the server.
    EXPECT_EQ(TestSession().Data().m_mapPCData->size(), 8u);
    server.Fail("PCAT_getMIDs", -4);
    EXPECT_EQ(TestSession().Data().m_mapPCData->size(), 8u);

    server.ClearFaults();
    server.Set("catalog.json", "/entries/0/values/Publish", R"("0")");
    EXPECT_EQ(TestSession().Data().m_mapPCData->count(L"11"), 0u);
}

TEST_F(CatalogCache, ADamagedFileIsWrittenAnew)
{
    TestSession().Data();
    ASSERT_EQ(Files().size(), 1u);
    // Called without std::filesystem, these functions are found through the type of their path
    // argument.
    const auto size = file_size(Files()[0]);
    resize_file(Files()[0], size / 2);
    EXPECT_EQ(TestSession().Data().m_mapPCData->size(), 8u);
    // The original size shows that the half file was replaced and not merely passed over while the
    // media came from the server.
    EXPECT_EQ(file_size(Files()[0]), size);
}

TEST_F(CatalogCache, TheServersNameIsNoPath)
{
    server.Set("server.json", "/info/0", R"("x/../../escaped")");
    TestSession().Data();
    // Files() looks only below the cache folder. A file led outside by the ".." in the name would
    // be missing from this count.
    ASSERT_EQ(Files().size(), 1u);
    EXPECT_EQ(Files()[0].parent_path(), platform::ToPath(platform::CacheFolder()));
}
