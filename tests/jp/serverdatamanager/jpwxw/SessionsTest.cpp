// Beginning, asking and ending sessions.

#include "HostFixture.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/serverdatamanager/jpwxw/sessions/CJPWServer.h"
#include "jp/serverdatamanager/jpwxw/sessions/HostSessions.h"

#include <malloc.h>

using Sessions = HostTest;
using testing::Contains;

// The loop takes a null pointer, an ended session and the address of a local int. Each family of
// calls refuses with its own code: JPW2_REFUSED from the JPW2 calls, JPW_NO_SESSION from Open and
// the JPW calls.
TEST_F(Sessions, HandlesThatNameNoSessionAreRefused)
{
    void* ended = Connect();
    ASSERT_EQ(JPW2EndServerSession(ended), 0);
    void* const live = Connect();  // might take the place of the ended one
    int foreign = 0;
    SDMKeyValueList* list = nullptr;
    for (void* handle : {static_cast<void*>(nullptr), ended, static_cast<void*>(&foreign)}) {
        EXPECT_EQ(JPW2GetMediaRanges(handle, &list), JPW2_REFUSED);
        EXPECT_EQ(JPW2DownloadJob(handle, L"<Job/>", nullptr), JPW2_REFUSED);
        EXPECT_EQ(JPW2IsTabMedia(handle, 1), 0);
        // Unlike a session that still connects or has failed, a handle without a session counts as
        // ready, so a host that polls for true does not wait forever on it.
        EXPECT_TRUE(JPW2ServerReady(handle));
        EXPECT_EQ(JPW2EndServerSession(handle), JPW2_REFUSED);
        EXPECT_EQ(Open(handle, Jobs({L"101"})), JPW_NO_SESSION);
        EXPECT_EQ(JPWDisconnect(handle), JPW_NO_SESSION);
        EXPECT_EQ(JPWEndSession(handle), JPW_NO_SESSION);
    }

    void* xmlSession = nullptr;
    ASSERT_EQ(JPWBeginSession(Sample("connect.xml").c_str(), &xmlSession), 0);
    EXPECT_EQ(JPW2NewJPJob(xmlSession, L"101"), JPW2_REFUSED);
    std::vector<void*> servers;
    // The session from connect.xml is still open here but must not be listed, and live must have
    // survived the refused calls above.
    HostSessions::GetAllServers<CJPWServer>(servers);
    EXPECT_EQ(servers, std::vector<void*>{live});
    EXPECT_EQ(JPWEndSession(xmlSession), 0);
}

TEST_F(Sessions, OneThatFailsIsNeverReadyAndLeavesOthersAlone)
{
    // It has to be connected before the fault is set, or the fault would meet it too.
    void* good = Connect(Connection(L"sample-families"));
    server.Fail("VYXM_getPPDEx", -2);
    for (const std::wstring& document :
         {Connection(L"nowhere"), Connection(), std::wstring(L"<JPData><Conf"), std::wstring()}) {
        void* session = Begin(document);
        EXPECT_EQ(Open(session, Jobs({L"101"})), JPW_NO_SESSION) << document;
        EXPECT_EQ(status, JPW_STATUS_CANCEL);
        // Open has already reported the failure, so false does not just mean that the connect is
        // still under way.
        EXPECT_FALSE(JPW2ServerReady(session));
        EXPECT_NE(JPW2OpenMediaUI(session, nullptr, MEDIA_UI_GLOBAL, nullptr, nullptr), 0);
        EXPECT_EQ(JPW2EndServerSession(session), 0);
    }
    // The fault is still in force here, so this also shows that the connected session does not
    // need the failing function again.
    EXPECT_EQ(JPW2NewJPJob(good, L"101"), 0);
}

TEST_F(Sessions, OneThatCannotStartIsStillTheHostsToEnd)
{
    // The call fails and yet fills in the handle. The handle names a real session, since ending it
    // gives 0 and not JPW2_REFUSED; a host that drops it on an error would leave the session
    // behind.
    void* session = nullptr;
    EXPECT_EQ(JPW2BeginServerSession(Connection(L"sample", L"Encoding='Klingon'").c_str(), &session, &table,
                                     nullptr),
              SDM_ERR_ENCODING);
    EXPECT_EQ(table, nullptr);
    EXPECT_EQ(Open(session, L""), JPW_NO_SESSION);
    EXPECT_EQ(JPW2EndServerSession(session), 0);
}

TEST_F(Sessions, CanBeEndedWhileTheyConnect)
{
    // The delay keeps the connect under way while the session is ended and the library unloaded.
    // It is lifted only after that, so neither step can profit from a quick answer.
    server.Delay("PCAT_*", 300);
    void* session = Begin();
    EXPECT_FALSE(JPW2ServerReady(session));
    EXPECT_EQ(JPW2EndServerSession(session), 0);
    JPW2DllUnLoad();
    server.ClearFaults();
    JPW2DllLoad();
    EXPECT_EQ(JPW2NewJPJob(Connect(), L"101"), 0);
}

TEST_F(Sessions, AHostThatIsToldOfTheEndMayEndOnlyOtherSessions)
{
    struct {
        void *told, *other;
        // Should the callback not run, the -1 in results[1] cannot pass for the 0 that is expected
        // below.
        long results[2];
    } host{Connect(), Connect(), {-1, -1}};
    // Without captures the lambda converts to the plain function pointer that the callback needs,
    // so host comes in through the user pointer.
    const auto end = [](void* user) {
        auto& self = *static_cast<decltype(host)*>(user);
        EXPECT_EQ(JPWDisconnect(self.told), 0) << "it knows already";
        self.results[0] = JPW2EndServerSession(self.told);
        self.results[1] = JPW2EndServerSession(self.other);
    };
    JPW2RegisterServerConnectionLostCallback(host.told, end, &host);
    EXPECT_EQ(JPW2EndAllServerSession(), 0);
    EXPECT_EQ(host.results[0], JPW2_REFUSED);
    EXPECT_EQ(host.results[1], 0);
    // JPW2EndAllServerSession has told the host but left this handle to it: ending it still gives
    // 0, where a second end would be refused.
    EXPECT_EQ(JPW2EndServerSession(host.told), 0);
}

TEST_F(Sessions, RepeatWithoutGrowth)
{
    const auto round = [&] {
        JPW2DllLoad();
        void* session = Connect();
        EXPECT_EQ(Open(session, Jobs({L"101"})), 0);
        EXPECT_EQ(JPW2EndServerSession(session), 0);
        JPW2DllUnLoad();
    };
    // Listing /proc/self/fd opens a descriptor of its own. It is in both counts and so cancels
    // out.
    const auto count = [](const char* folder) {
        return std::distance(std::filesystem::directory_iterator(folder), {});
    };
    // What is set up once and then kept, such as caches, has to be there before the counts are
    // taken, or it would look like growth.
    round();
    round();
    const auto files = count("/proc/self/fd");
    const auto threads = count("/proc/self/task");
    const size_t bytes = mallinfo2().uordblks;
    for (int i = 0; i < 5; i++)
        round();
    EXPECT_EQ(count("/proc/self/fd"), files);
    // A thread that has finished may still be listed for a moment, so this count is polled. It may
    // also be lower than before, if a thread of the first rounds was still ending when it was
    // taken.
    EXPECT_TRUE(Eventually([&] { return count("/proc/self/task") <= threads; }));
    // The allowance is for all five rounds together: 131072 bytes, or about 26 KB that each round
    // might leave behind.
    EXPECT_LT(mallinfo2().uordblks, bytes + 128 * 1024);  // one model is many times that
}

TEST_F(Sessions, TheTableHoldsTheSessionAndAllButOneFunction)
{
    void* session = Connect();
    EXPECT_EQ(table->session, session);
    // The table is read as a row of 72 pointers. A function that is left unset shows up as a
    // second null, but a slot after the 72nd is not looked at.
    const auto fields = reinterpret_cast<void**>(table);
    EXPECT_EQ(std::count(fields, fields + 72, nullptr), 1);

    // It is answered each time, not only when it has changed.
    for (int i = 0; i < 2; i++) {
        wchar_t* document = nullptr;
        ASSERT_EQ(table->JPW2GetServerData(session, &document), 0);
        EXPECT_TRUE(String(document).Contains(L"SDMData"));
        EXPECT_EQ(table->JPW2JPFree(document), 0);
    }
    EXPECT_EQ(table->JPW2JPFree(nullptr), JPW2_FAILED);
    EXPECT_EQ(table->JPW2GetServerInfo(session, SDM_INFO_NAME, nullptr), JPW2_NO_OUTPUT);
}

TEST_F(Sessions, TheConnectionDocumentBeginsAnother)
{
    // The password is made of characters that XML has to escape. They are decoded from the first
    // document and must be escaped again in the one that the session hands out, or the second
    // connect would fail to parse it or to log in.
    server.AddUser("Prepress", "a<\"&'b");
    SDMText document;
    ASSERT_EQ(JPW2GetServerHandle(Connect(Connection(L"sample", L"Pswd='a&lt;&quot;&amp;&apos;b'")),
                                  document.Out()),
              0);
    EXPECT_EQ(JPW2NewJPJob(Begin(document.get()), L"101"), 0);
    // Shows that the password is checked at all; otherwise the line above would prove nothing.
    EXPECT_EQ(JPW2NewJPJob(Begin(Connection(L"sample", L"Pswd='wrong'")), L"101"), JPW_NO_SESSION);
}

TEST_F(Sessions, TheLanguageIsThatOfTheServerAndGoesWithIt)
{
    void* session = Connect(Connection(L"sample", L"Locale='de_DE'"));
    EXPECT_EQ(UILanguageManager::Localize(L"Color"), L"Farbe");
    EXPECT_EQ(GetGlobalData().GetLanguageShortName(), L"de");
    JPW2EndServerSession(session);
    EXPECT_EQ(UILanguageManager::Localize(L"Color"), L"Color");
}

TEST_F(Sessions, AWindowKeepsItsLanguageWhateverOpensBesideIt)
{
    void* german = Connect(Connection(L"sample", L"Locale='de_DE'"));
    void* english = Begin();
    window.user = [&](JPUISession&) {
        // The other session was only begun, so its connect, with its own language, is finished at
        // the latest when this returns 0, while the German window is open.
        EXPECT_EQ(JPW2NewJPJob(english, L"102"), 0);
        EXPECT_EQ(UILanguageManager::Localize(L"Color"), L"Farbe") << "a server";
        EXPECT_EQ(JPW2PreparePICUI(english, nullptr, 0), 0);
        EXPECT_EQ(UILanguageManager::Localize(L"Color"), L"Farbe") << "a session";
        return true;
    };
    EXPECT_EQ(Open(german, Jobs({L"101"})), 0);
}

TEST_F(Sessions, SingleSettingsAreAskedSetAndSaved)
{
    void* session = Begin();
    EXPECT_NE(JPW2NewJPJob(session, L"999"), 0);
    ASSERT_EQ(JPW2NewJPJob(session, L"101"), 0);
    SDMList sizes, sheets, settings;
    // The job is known by now, but its settings can be asked only after JPW2PreparePICUI; the same
    // call succeeds further down.
    EXPECT_EQ(JPW2GetJobProperties(session, L"101", settings.Out()), JPW2_FAILED);
    ASSERT_EQ(JPW2PreparePICUI(session, nullptr, JP_JOB_UNIT_MM), 0);

    SDMText name;
    ASSERT_EQ(JPW2GetPPDSheetInfo(session, sizes.Out(), name.Out(), sheets.Out()), 0);
    // The two lists run in parallel: the place of A4 among the sizes is also its place among the
    // sheets. The sheet is in points although the unit is millimetres: 210 mm / 25.4 * 72 is about
    // 595, and 297 mm gives 842.
    const int a4 = StrUtl::FindKey(ToKeyValues(sizes.get()), L"A4", false);
    ASSERT_GE(a4, 0);
    EXPECT_EQ(ToKeyValues(sheets.get()).at(a4).key, L"595.0 842.0");
    EXPECT_EQ(JPW2GetPPDControlInfo(session, L"*Nothing", name.Out(), nullptr, nullptr), JPW2_NO_CONTROL);
    SDMText standard;
    ASSERT_EQ(JPW2GetPPDControlInfo(session, Key::QZDuplex, name.Out(), sizes.Out(), standard.Out()), 0);
    EXPECT_GE(StrUtl::FindKey(ToKeyValues(sizes.get()), L"TopTop", false), 0);
    EXPECT_EQ(standard.get(), std::wstring(L"False"));
    int kinds = 0;
    EXPECT_EQ(JPW2GetMixedMediaInfo(session, &kinds), 0);
    // Both bits, 0x01 and 0x10, have to be set; others may be.
    EXPECT_EQ(kinds & 0x11, 0x11);
    // Starts with the opposite of what is expected, so that the failing calls have to write it.
    JPW_RETURN_VALUE accepted = JPW_ACCEPTED;
    EXPECT_EQ(JPW2OpenMediaUI(session, nullptr, 0, nullptr, &accepted), JPW2_NO_OUTPUT);
    EXPECT_EQ(JPW2OpenMediaUI(session, nullptr, 3, nullptr, &accepted), JPW2_FAILED);
    EXPECT_EQ(accepted, JPW_NOT_ACCEPTED);

    EXPECT_EQ(JPW2SetJobControlSetting(session, L"101", Key::QZDuplex, L"TopTop"), 0);
    ASSERT_EQ(JPW2GetJobProperties(session, L"101", settings.Out()), 0);
    EXPECT_THAT(ToKeyValues(settings.get()), Contains(KeyValue(Key::QZDuplex, L"TopTop")));
    EXPECT_EQ(JPW2SetJobProperties(session, L"101", MakeSDMList({{Key::NumCopies, L"-4"}}).get(), nullptr),
              JPW2_FAILED);
    EXPECT_EQ(JPW2SetJobProperties(session, L"101", settings.get(), nullptr), 0);
    // The fault is good for one call: the first save fails, the second goes through. TopTop on the
    // server then shows that the failed save did not lose the change.
    server.Fail("JOBM_setJobAttributes", -4, 1);
    EXPECT_EQ(JPW2SaveJob(session, L"101", nullptr), JPW2_FAILED);
    EXPECT_EQ(JPW2SaveJob(session, L"101", nullptr), 0);
    EXPECT_EQ(server.JobAttribute("101", "QZDuplex"), "TopTop");

    // The UI session from JPW2PreparePICUI still holds the server session. Passing a null parent
    // window lets go of it, and the same call then succeeds.
    EXPECT_EQ(JPW2EndServerSession(session), JPW2_REFUSED);
    EXPECT_EQ(JPW2SetPICParentWnd(session, nullptr), 0);
    EXPECT_EQ(JPW2EndServerSession(session), 0);
}

TEST_F(Sessions, AClosedUISessionIsNotMistakenForItsSuccessor)
{
    void* first = Connect();
    void* second = Connect();
    // In the first turn there is nothing to close yet. In the second, the UI session of first is
    // closed just before second gets its own, which is when a reused id or address could mix them
    // up.
    for (void* session : {first, second}) {
        JPW2CloseUISession(first);
        ASSERT_EQ(JPW2NewJPJob(session, L"101"), 0);
        ASSERT_EQ(JPW2PreparePICUI(session, nullptr, 0), 0);
    }
    EXPECT_EQ(JPW2SetJobControlSetting(first, L"101", Key::QZDuplex, L"TopTop"), JPW2_FAILED);
    // Closing first once more must not hit the UI session that second has open.
    JPW2CloseUISession(first);
    EXPECT_EQ(JPW2SetJobControlSetting(second, L"101", Key::QZDuplex, L"TopTop"), 0);
}
