// The real window through the public headers alone.

#include "HostKind.h"
#include "User.h"
#include "tests/SampleServer.h"

#include <algorithm>
#include <gmock/gmock.h>
#include <malloc.h>
#include <vyxjp/jpw2.h>

using testing::HasSubstr;

/// The sanitizer has a heap of its own; GCC ships no header for this.
extern "C" size_t __sanitizer_get_current_allocated_bytes();

namespace
{
// A step that answers false until the field is mapped, so User tries it again; the pointer itself
// is the answer. The text is set without keys.
bool SevenCopies(wxWindow& dialog)
{
    GtkWidget* field = FindNamed(dialog.GetHandle(), GTK_TYPE_ENTRY, "Copies");
    if (field) gtk_entry_set_text(GTK_ENTRY(field), "7");
    return field;
}

// Does nothing but wait: it answers false until a popup window, such as an open drop-down, holds
// the grab. Without a grab `top` is null, which GTK_IS_WINDOW answers with false.
bool HasPopup(wxWindow&)
{
    GtkWidget* holder = gtk_grab_get_current();
    GtkWidget* top = holder ? gtk_widget_get_toplevel(holder) : nullptr;
    return GTK_IS_WINDOW(top) && gtk_window_get_window_type(GTK_WINDOW(top)) == GTK_WINDOW_POPUP;
}

/// Clicks the n-th group of the bar.
User::Step ChooseGroup(int n)
{
    return [n](wxWindow& dialog) {
        constexpr int kRowHeight = 30;
        // The middle of the row: group 2 gives 2 * 30 + 15 = 75. The same point serves in the
        // dialog and in the bar, so the bar has to start at the dialog's upper left corner.
        const wxPoint row(40, n * kRowHeight + kRowHeight / 2);
        wxWindow* bar = wxFindWindowAtPoint(dialog.ClientToScreen(row));
        wxMouseEvent click(wxEVT_LEFT_DOWN);
        click.SetPosition(row);
        // Until the bar is laid out under that point the step fails and is tried again, so that
        // the click cannot go to another widget.
        if (!bar || !FindWidget(bar->GetHandle(), IsGroupBar)) return false;
        bar->HandleWindowEvent(click);
        return true;
    };
}

/// What the process holds.
struct Holdings {
    static long Entries(const char* folder)
    {
        return std::distance(std::filesystem::directory_iterator(folder), {});
    }
    static long Bytes()
    {
#ifdef __SANITIZE_ADDRESS__
        return static_cast<long>(__sanitizer_get_current_allocated_bytes());
#else
        // Blocks that malloc maps on their own are not in uordblks, so hblkhd is added.
        return static_cast<long>(mallinfo2().uordblks + mallinfo2().hblkhd);
#endif
    }
    static long Windows()
    {
        g_autoptr(GList) windows = gtk_window_list_toplevels();
        return g_list_length(windows);
    }

    // Making a Holdings takes the snapshot. The members are filled in this order, so the bytes are
    // read after the lists made for the others are freed.
    long threads = Entries("/proc/self/task");
    long files = Entries("/proc/self/fd");
    long windows = Windows();
    long bytes = Bytes();
};

void ExpectNoMoreThan(const Holdings& before)
{
    // A thread that was joined may be listed for another moment.
    Eventually([&] { return Holdings().threads <= before.threads; }, 2);
    const Holdings now;
    EXPECT_LE(now.threads, before.threads);
    EXPECT_LE(now.files, before.files);
    EXPECT_LE(now.windows, before.windows);
}

// Has to match the rows of the bar, since OpenAndClose cycles through rows 0 to 13 and windows 14
// apart are compared as the same page.
constexpr int kGroups = 14;

class InHost : public testing::Test
{
protected:
    // Ends the session also when an ASSERT has left the test early, and while `server` still
    // exists, since members go after this body.
    ~InHost() override { End(); }

    static void* Connect(const std::wstring& address)
    {
        void* connected = nullptr;
        const std::wstring document =
            L"<JPData><Configuration ServerIPAddress='" + address + L"' UserID='host'/></JPData>";
        EXPECT_EQ(JPW2BeginServerSession(document.c_str(), &connected, nullptr, nullptr), 0);
        return connected;
    }

    void Begin()
    {
        JPW2DllLoad();
        session = Connect(L"sample");
    }

    // May be called twice: the session is set to null, so the second call returns at once. The
    // session ends before the library is unloaded.
    void End()
    {
        if (!session) return;
        JPW2EndServerSession(std::exchange(session, nullptr));
        JPW2DllUnLoad();
    }

    // JPWOpenUI returns after the window has closed, so the steps have to be in place before; User
    // takes them meanwhile.
    long Open(std::deque<User::Step> steps, int flags = 0)
    {
        user.steps = std::move(steps);
        return OpenOn(session, flags);
    }

    long OpenOn(void* server, int flags = 0)
    {
        const std::wstring document = L"<JPJobData><JobConfiguration Flags='" + std::to_wstring(flags) +
                                      L"' PropertiesReadFromServer='true' PropertiesWriteToServer='true'/>"
                                      L"<ListOfJobs><JobProperties JobID='101'/></ListOfJobs></JPJobData>";
        return JPWOpenUI(server, parent, document.c_str(), &status, &result);
    }

    /// Each window goes to another page, and adds to `growths`.
    void OpenAndClose(int times)
    {
        // Odd turns save and even ones cancel. As 14 is even, a page ends in the same way at each
        // visit: page 3 with OK at turns 3, 17 and 31.
        for (int i = 0; i < times; i++) {
            const long before = Holdings::Bytes();
            ASSERT_EQ(Open({ChooseGroup(i % kGroups), Press(i % 2 ? "OK" : "Cancel")}), 0);
            ASSERT_EQ(status, i % 2 ? JPW_STATUS_OK : JPW_STATUS_CANCEL);
            growths.push_back(Holdings::Bytes() - before);
        }
    }

    ScratchHome home;
    SampleServer server;
    User user;
    /// What each window has left on the heap.
    std::vector<long> growths;
    void* session = nullptr;
    void* parent = hostWindow;
    int status = 0;
    const wchar_t* result = nullptr;
};
}  // namespace

TEST_F(InHost, FiftyWindowsLeaveNothingBehind)
{
    // A window takes megabytes; this is what the caches of fonts and styles may move by.
    constexpr long kBytesPerWindow = 4 * 1024;
    // 42 windows are three visits to each page. The page is judged by the least of its three
    // growths: 90000, 0 and 500 bytes count as 0, while 20000 at each visit exceeds the 16384
    // allowed.
    constexpr int kWarmUp = kGroups, kMeasured = 3 * kGroups;
    testing::internal::CaptureStderr();
    testing::internal::CaptureStdout();

    // GTK keeps what its first start has taken.
    Begin();
    OpenAndClose(kGroups);
    End();
    const Holdings withoutSession;

    Begin();
    OpenAndClose(kWarmUp);
    const Holdings warm;
    // Puts group 0 of the first measured round at index 0, which the lookup by `group` below
    // relies on.
    growths.clear();
    OpenAndClose(kMeasured);
    // A cache may still grow once, and by much; a leak comes again.
    const long once = *std::max_element(growths.begin(), growths.end());
    // Leaves out the largest single growth. If 300000 bytes came in all and 200000 of them at
    // once, 100000 / 42 gives 2380 per window, below 4096.
    const long growth = (Holdings::Bytes() - warm.bytes - once) / kMeasured;
    ExpectNoMoreThan(warm);
    End();
    ExpectNoMoreThan(withoutSession);

    EXPECT_EQ(testing::internal::GetCapturedStdout() + testing::internal::GetCapturedStderr(), "");
    EXPECT_THAT(user.messages, testing::IsEmpty());
    EXPECT_LT(growth, kBytesPerWindow) << "window by window: " << testing::PrintToString(growths);
    // A leak on one page shows at each visit.
    for (int group = 0; group < kGroups; group++)
        EXPECT_LT(std::min({growths.at(group), growths.at(group + kGroups), growths.at(group + 2 * kGroups)}),
                  4 * kBytesPerWindow)
            << "group " << group;
}

TEST_F(InHost, ALostServerEndsTheCallAndSavesNothing)
{
    const auto before = server.JobAttributes("101");
    for (const bool underDialog : {false, true}) {
        SCOPED_TRACE(underDialog ? "under a dialog" : "main window alone");
        wxWindow* main = nullptr;
        std::chrono::steady_clock::time_point lost;
        std::deque<User::Step> steps = {[&](wxWindow& dialog) { return SevenCopies(*(main = &dialog)); }};
        if (underDialog) steps.push_back(Press("Customize"));
        steps.push_back([&](wxWindow& dialog) {
            // The dialog is not open yet while the main window is still in front, so the step
            // waits.
            if (underDialog && &dialog == main) return false;
            server.LoseConnections();
            lost = std::chrono::steady_clock::now();
            return true;
        });

        Begin();
        const long outcome = Open(steps);
        // No step closes the window; the loss has to end the call by itself, and soon.
        EXPECT_LT(std::chrono::steady_clock::now() - lost, std::chrono::seconds(10));
        EXPECT_EQ(outcome, JPW_JOB_FAILED);
        EXPECT_EQ(status, JPW_STATUS_CANCEL);
        EXPECT_THAT(std::exchange(user.messages, {}), testing::ElementsAre(HasSubstr("lost")));
        EXPECT_EQ(server.JobAttributes("101"), before);
        End();
    }

    Begin();
    EXPECT_EQ(Open({SevenCopies, Press("OK")}), 0);
    EXPECT_EQ(server.JobAttribute("101", "num copies"), "7");
}

TEST_F(InHost, ALostServerEndsASingleDialogToo)
{
    Begin();
    ASSERT_EQ(JPW2NewJPJob(session, L"101"), 0);
    ASSERT_EQ(JPW2PreparePICUI(session, hostWindow, 0), 0);
    user.steps = {[&](wxWindow&) { return server.LoseConnections(), true; }};
    // Starts as accepted, so the test sees whether the call has written its own answer.
    JPW_RETURN_VALUE outcome = JPW_ACCEPTED;
    EXPECT_EQ(JPW2OpenMediaUI(session, hostWindow, MEDIA_UI_GLOBAL, nullptr, &outcome), 0);
    EXPECT_EQ(outcome, JPW_NOT_ACCEPTED);
    EXPECT_THAT(user.messages, testing::ElementsAre(HasSubstr("lost")));
    JPW2SetPICParentWnd(session, nullptr);
    JPW2CloseUISession(session);
}

TEST_F(InHost, ALostServerLeavesTheWindowOfAnotherToTheUser)
{
    for (void* const handle : {hostWindow, static_cast<void*>(nullptr)}) {
        SCOPED_TRACE(handle ? "both over the host's window" : "without a parent");
        parent = handle;
        Begin();
        void* other = Connect(L"sample-families");
        wxWindow* first = nullptr;
        // CallAfter lets the step return first. Opened from within it, the second window would
        // hold up User's timer, and no later step would be taken.
        const User::Step openOther = [&](wxWindow& dialog) {
            (first = &dialog)->CallAfter([&] {
                EXPECT_EQ(OpenOn(other), 0);
                // `status` is shared by both windows; it is read here before the outer call writes
                // its own.
                EXPECT_EQ(status, JPW_STATUS_OK);
            });
            return true;
        };
        const User::Step lose = [&](wxWindow& dialog) {
            return &dialog != first && SevenCopies(dialog) && (server.LoseConnections(), true);
        };
        // The message has to come while the second window is still open, ahead of its OK.
        const User::Step readMessage = [&](wxWindow&) { return !user.messages.empty(); };
        EXPECT_EQ(Open({openOther, lose, readMessage, Press("OK")}), JPW_JOB_FAILED);
        EXPECT_THAT(std::exchange(user.messages, {}), testing::ElementsAre(HasSubstr("lost")));
        EXPECT_EQ(JPW2EndServerSession(other), 0);
        End();
    }
}

TEST_F(InHost, DialogsArePreparedAndClosedWhileAWindowRuns)
{
    const auto close = [&] { return JPW2SetPICParentWnd(session, nullptr), JPW2CloseUISession(session); };
    const auto prepare = [&] {
        return JPW2NewJPJob(session, L"102") == 0 && JPW2PreparePICUI(session, nullptr, 0) == 0;
    };
    parent = nullptr;
    Begin();
    ASSERT_TRUE(prepare());
    // Job 102 is closed and prepared again from inside the window of job 101, whose own edit must
    // still be saved to 101.
    EXPECT_EQ(Open({[&](wxWindow&) { return close() == 0 && prepare(); }, SevenCopies, Press("OK")}), 0);
    EXPECT_EQ(server.JobAttribute("101", "num copies"), "7");
    EXPECT_EQ(JPW2AddMediaRanges(session, L"Page", L"2-3", nullptr), 0);
    EXPECT_EQ(close(), 0);
}

TEST_F(InHost, AGtkHostThatQuitsEndsTheWindowAndItsOwnLoop)
{
    if (hostKind != HostKind::kGtk) GTEST_SKIP() << "needs a loop of GTK";
    const auto before = server.JobAttributes("101");
    const User::Step openDropDown = [](wxWindow& dialog) {
        GtkWidget* dropDown = FindWidget(dialog.GetHandle(), [](GtkWidget* widget) {
            return atk_object_get_role(gtk_widget_get_accessible(widget)) == ATK_ROLE_COMBO_BOX;
        });
        return dropDown && atk_action_do_action(ATK_ACTION(gtk_widget_get_accessible(dropDown)), 0);
    };
    const User::Step quit = [](wxWindow&) { return gtk_main_quit(), true; };
    wxWindow* main = nullptr;
    const User::Step edit = [&](wxWindow& dialog) { return SevenCopies(*(main = &dialog)); };
    // Answers false over the main window, so the loop is not quit before the second window has
    // come.
    const User::Step quitOverMain = [&](wxWindow& dialog) { return &dialog != main && quit(dialog); };
    void* other = nullptr;
    const User::Step openOther = [&](wxWindow& dialog) {
        return dialog.CallAfter([&] { EXPECT_EQ(OpenOn(other), 0); }), true;
    };
    const std::pair<const char*, std::deque<User::Step>> cases[] = {
        {"main window alone", {edit, quit}},
        {"under a dialog", {edit, Press("Customize"), quitOverMain}},
        {"under another window", {edit, openOther, quitOverMain}},
        {"under an open drop-down", {edit, openDropDown, HasPopup, quit}},
    };
    Begin();
    other = Connect(L"sample");
    for (const auto& [name, steps] : cases) {
        SCOPED_TRACE(name);
        // `steps` is a structured binding, so it is captured through a reference with an
        // initializer.
        std::function<void()> open = [&, &steps = steps] { EXPECT_EQ(Open(steps), 0); };
        const GSourceFunc call = [](gpointer it) {
            return (*static_cast<std::function<void()>*>(it))(), G_SOURCE_REMOVE;
        };
        // Clears the answer of the round before, so that the JPW_STATUS_CANCEL below has to come
        // from this one.
        status = -1;
        g_idle_add(call, &open);
        // Comes back after one gtk_main_quit from within the window: that call has to end the
        // window's loop and this one too.
        gtk_main();
        EXPECT_EQ(status, JPW_STATUS_CANCEL);
        EXPECT_TRUE(wxTopLevelWindows.empty());
    }
    EXPECT_EQ(JPW2EndServerSession(other), 0);
    EXPECT_EQ(server.JobAttributes("101"), before);
}

TEST_F(InHost, SettingsThatAreNoJobComeBackInTheResult)
{
    const std::string before = server.Read("jobs.json");
    Begin();
    for (const int flag :
         {JPW_FLAG_VIRTUAL_PRINTER, JPW_FLAG_PRESET, JPW_FLAG_HOT_FOLDER, JPW_FLAG_CUSTOMIZATION}) {
        SCOPED_TRACE(flag);
        EXPECT_EQ(Open({SevenCopies, Press("OK")}, flag), 0);
        EXPECT_EQ(status, JPW_STATUS_OK);
        // A null result becomes an empty text, so it fails the test instead of ending the run.
        EXPECT_THAT(wxString(result ? result : L"").utf8_string(),
                    HasSubstr(R"(key="num copies" value="7")"));
    }
    // The settings go to the caller; OK must not write them to a job.
    EXPECT_EQ(server.Read("jobs.json"), before);
}

TEST_F(InHost, AFailedSaveOfASingleJobIsToldByItsResult)
{
    Begin();
    ASSERT_EQ(JPW2NewJPJob(session, L"101"), 0);
    ASSERT_EQ(JPW2PreparePICUI(session, hostWindow, 0), 0);
    server.Fail("JOBM_setJobAttributes", -4);
    EXPECT_EQ(JPW2SaveJob(session, L"101", nullptr), JPW2_FAILED);
    EXPECT_THAT(user.messages, testing::IsEmpty());
    JPW2SetPICParentWnd(session, nullptr);
    JPW2CloseUISession(session);
}
