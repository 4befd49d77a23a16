// What needs the toolkit: its start and stop, calls that are posted to the main thread, views in a host's
// window.

#include "HostFixture.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/serverdatamanager/jpwxw/sessions/CJPWServer.h"
#include "jp/serverdatamanager/jpwxw/sessions/HostSessions.h"

#include <wx/app.h>
#include <wx/frame.h>
#include <wx/image.h>
#include <wx/modalhook.h>
#include <wx/msgdlg.h>
#include <wx/panel.h>

namespace
{
// Registers itself as a hook for modal dialogs. Since Enter returns a button id and not wxID_NONE,
// the toolkit never shows the dialog and the test doesn't wait for a user.
class WithDisplay : public HostTest, wxModalDialogHook
{
protected:
    WithDisplay() : HostTest(true) { Register(); }

    int Enter(wxDialog* dialog) override
    {
        // The cast is unchecked, so a test with this fixture may raise message dialogs only.
        messages.push_back(static_cast<wxMessageDialog*>(dialog)->GetMessage());
        return wxID_OK;
    }
    void Exit(wxDialog*) override {}

    static bool RunEventsUntil(const std::function<bool()>& condition)
    {
        // The comma runs the pending events before each look at the condition. Without that, calls
        // posted to the main thread would wait for as long as the test does.
        return Eventually([&] { return wxTheApp->ProcessPendingEvents(), condition(); });
    }

    Strings messages;
};
}  // namespace

TEST_F(WithDisplay, TheToolkitRunsFromTheFirstSessionToTheLast)
{
    // The second round shows that the toolkit can start again after it has been stopped.
    for (int round = 0; round < 2; round++) {
        void* first = Connect();
        void* second = Connect(Connection(L"sample", L"Locale='de'"));
        JPWDisconnect(first);
        JPW2EndServerSession(first);
        // The second session still needs the toolkit, so the end of the first must not stop it.
        // Only the end of the last session clears wxTheApp.
        ASSERT_NE(wxTheApp, nullptr);
        EXPECT_NE(wxImage::FindHandler(wxBITMAP_TYPE_JPEG), nullptr);
        JPW2EndServerSession(second);
        EXPECT_EQ(wxTheApp, nullptr);
        JPW2DllUnLoad();
    }
}

TEST_F(WithDisplay, ALostServerEndsItsOwnWindowOnly)
{
    void* lost = Connect();
    void* other = Connect(Connection(L"sample-families"));
    const auto before = server.JobAttributes("101");
    // Runs while the window is open. It answers false once the loss has been noticed, and true if
    // the wait runs out.
    window.user = [&](JPUISession& ui) {
        ui.GetModel().SetControlSetting(Key::QZDuplex, L"TopTop");
        // The library is locked all this while, and the event must not wait for that.
        server.SendDeviceEvent(76, "DEVICE_SLEEPING");
        wxString first, second;
        // A plain Eventually handles no events, so the message must arrive without the help of the
        // main thread.
        EXPECT_TRUE(Eventually(
            [&] { return ui.GetServer().GetDeviceMessages(first, second), first == "Energy saving"; }));
        server.LoseConnections();
        return !RunEventsUntil([&] { return window.lost; });
    };
    EXPECT_EQ(Open(lost, Jobs({L"101"})), JPW_JOB_FAILED);
    EXPECT_EQ(status, JPW_STATUS_CANCEL);
    // Two sessions are open, yet one message is expected. The duplex changed in the lost window
    // must not reach the job either.
    ASSERT_EQ(messages.size(), 1u);
    EXPECT_TRUE(messages[0].Contains(L"lost"));
    EXPECT_EQ(server.JobAttributes("101"), before);

    UserSets(Key::QZDuplex, L"TopTop");
    EXPECT_EQ(Open(other, Jobs({L"101"})), 0);
    EXPECT_EQ(status, JPW_STATUS_OK);
}

TEST_F(WithDisplay, AJobOfAnUnknownPrinterIsTold)
{
    void* session = Connect();
    void* handle = HostSessions::Find(session)->GetJPServer();
    const SDMList job = MakeSDMList({{L"ID", L"101"}, {L"device index", L"7"}});
    ASSERT_EQ(JP1_1SetJobKeyValues(handle, job.get()), JP_OK);
    // Starts at 0, a slot that could be valid, so the failed call has to write kNoSlot itself.
    int slot = 0;
    EXPECT_EQ(JP1_1BeginUISession(handle, nullptr, JP_SCOPE_APPLICATION, &slot), JP_FAILED);
    EXPECT_EQ(slot, kNoSlot);
    EXPECT_THAT(messages,
                testing::ElementsAre(L"Either controller failed to create or Dynamic data is corrupt"));
}

TEST_F(WithDisplay, ASummaryHoldsASlotThatTheEmbeddedViewLeavesAlone)
{
    void* session = Connect();
    void* handle = HostSessions::Find(session)->GetJPServer();
    JPW2NewJPJob(session, L"101");
    auto frame = std::make_unique<wxFrame>(nullptr, wxID_ANY, "Host");
    std::vector<SummaryGroup> shown;
    // The panel is a child of the host's frame, so deleting the frame deletes the panel too.
    services->makeSummary = [&](int, wxWindow* parent, const std::vector<SummaryGroup>& groups) {
        shown = groups;
        return new wxPanel(parent);
    };
    void* summary = nullptr;
    // Without a parent window no summary is made.
    EXPECT_EQ(JP1_1CreateSummaryUI(handle, nullptr, nullptr, JP_SCOPE_DRIVER, nullptr, &summary), JP_FAILED);
    ASSERT_EQ(JP1_1CreateSummaryUI(handle, frame.get(), nullptr, JP_SCOPE_DRIVER, nullptr, &summary), JP_OK);
    EXPECT_GT(shown.size(), 3u);

    JPRETURN_CODE code = 0;
    ASSERT_EQ(JP1_1CreateDrvUI(handle, nullptr, JP_SCOPE_EMBEDDED, frame.get(), &code), JP_OK);
    // The summary holds slot 0, so the embedded view gets slot 1, and destroying the view empties
    // that slot alone.
    EXPECT_EQ(window.slot, 1);
    EXPECT_EQ(JP1_1SetJobControlsSettings(handle, MakeSDMList({{L"QZDuplex", L"TopTop"}}).get()), JP_OK);
    EXPECT_EQ(JP1_1SaveDrvUI(), JP_OK);
    JP1_1DestroyDrvUI();
    EXPECT_EQ(GetControlData(1), nullptr);
    SDMList settings;
    JP1_1GetJobKeyValues(handle, 0, nullptr, settings.Out());
    EXPECT_THAT(ToKeyValues(settings.get()), testing::Contains(KeyValue(L"QZDuplex", L"TopTop")));

    // The host's window takes the summary with it.
    EXPECT_EQ(JP1_1DeleteSummaryUI(frame.get()), JP_FAILED);
    frame.reset();
    // The slot outlives the window. An update is refused by then, but the delete must still be
    // accepted, because it is what empties slot 0.
    EXPECT_NE(GetControlData(0), nullptr);
    EXPECT_EQ(JP1_1UpdateSummaryUI(handle, summary, nullptr), JP_FAILED);
    EXPECT_EQ(JP1_1DeleteSummaryUI(summary), JP_OK);
    EXPECT_EQ(GetControlData(0), nullptr);
}

TEST_F(WithDisplay, TheTemplateChooserAnswersItsParent)
{
    InstallPlugin(JP_PLUGINS_DIR);
    setenv("VYX_STANDIN_PICK", "2", 1);
    ImposeBridge& bridge = static_cast<CJPWServer*>(HostSessions::Find(Connect()))->GetImpose();
    const auto frame = std::make_unique<wxFrame>(nullptr, wxID_ANY, "Host");
    int chosen = -1;
    // The choice comes back as a button event with the id wxID_OK, whose integer is the chosen
    // template. It arrives after the call that opens the chooser has returned, so the test has to
    // run events until it sees the 2.
    frame->Bind(
        wxEVT_BUTTON, [&](wxCommandEvent& event) { chosen = event.GetInt(); }, wxID_OK);

    const wchar_t* texts[] = {L"a", nullptr};
    ASSERT_EQ(bridge.ImposeCreateJob(L"101"), 0);
    EXPECT_EQ(bridge.OpenImposeTemplateUI(frame.get(), 0, 0, nullptr, texts, 1), 0);
    EXPECT_TRUE(RunEventsUntil([&] { return chosen == 2; }));
    EXPECT_THAT(PluginCalls(), testing::Contains("SetImposeUnit\t1"));
}
