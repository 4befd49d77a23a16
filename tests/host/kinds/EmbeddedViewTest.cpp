// A driver's view inside a window of a GTK host, through the C functions and with real keys.

#include "HostKind.h"
#include "User.h"
#include "tests/SampleServer.h"

#include <gmock/gmock.h>
#include <vyxjp/jp1_1.h>

// Last: their macros take names that the others use.
#include <X11/extensions/XTest.h>
#include <gdk/gdkx.h>

namespace
{
// Handles GTK's pending events before each test of the condition, on the thread of the test, so
// that the view can move on while the test waits.
bool WaitFor(const std::function<bool()>& condition)
{
    return Eventually(
        [&] {
            while (g_main_context_iteration(nullptr, false)) {
            }
            return condition();
        },
        20);
}

/// Pressed in this order, and released in the other.
void PressKeys(const std::vector<KeySym>& keys)
{
    // The X server sends these keys to the window that has the keyboard, whichever it is; callers
    // need FocusWindow to have succeeded and the right widget to have the focus.
    Display* display = gdk_x11_get_default_xdisplay();
    for (const KeySym key : keys)
        XTestFakeKeyEvent(display, XKeysymToKeycode(display, key), true, 0);
    // For Control and A this lets go of A first, so that the modifier holds for the whole stroke.
    for (auto key = keys.rbegin(); key != keys.rend(); ++key)
        XTestFakeKeyEvent(display, XKeysymToKeycode(display, *key), false, 0);
    XSync(display, false);
    WaitFor([] { return true; });
}

/// The host's window has the view's container between a field and a button of its own.
class EmbeddedView : public testing::Test
{
protected:
    void SetUp() override
    {
        if (hostKind != HostKind::kGtk) GTEST_SKIP() << "needs a container of GTK";
        // Begins before the session and the window are made, so that a warning of GTK from then on
        // fails the test in TearDown.
        testing::internal::CaptureStderr();
        Connect();
        MakeHostWindow();
        Create();
    }

    void TearDown() override
    {
        // TearDown runs after a skip too, and then there is neither a capture nor a session to
        // end.
        if (IsSkipped()) return;
        JP1_1DestroyDrvUI();
        if (window) gtk_widget_destroy(window);
        EXPECT_EQ(JP1_1EndSession(printer), JP_OK);
        SDMTerminate(sdm);
        SDMDeAllocateFuncList(&table);
        JP1_1DllEnd();
        SDMDllEnd();
        EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
    }

    void Create()
    {
        JPRETURN_CODE unused = 0;
        ASSERT_EQ(JP1_1CreateDrvUI(printer, nullptr, JP_SCOPE_EMBEDDED, container, &unused), JP_OK);
        ASSERT_TRUE(WaitFor([&] { return Copies() != nullptr; }));
    }

    // Searched for at each call, since the field can go with a page or a view. It gives null while
    // the field is not mapped, which KeysChooseGroups takes as the sign of another page.
    GtkWidget* Copies() const { return FindNamed(window, GTK_TYPE_ENTRY, "Copies"); }
    GtkWidget* Focused() const { return gtk_window_get_focus(GTK_WINDOW(window)); }

    void TypeSevenCopies()
    {
        gtk_widget_grab_focus(Copies());
        // Selects what is there, so that the 7 replaces the 1 of the job instead of making 17 or
        // 71.
        PressKeys({XK_Control_L, XK_a});
        PressKeys({XK_7});
        EXPECT_TRUE(WaitFor([&] { return gtk_entry_get_text(GTK_ENTRY(Copies())) == std::string("7"); }));
    }

    /// As the driver reads them back.
    std::wstring CopiesOfJob() const
    {
        SDMKeyValueList* list = nullptr;
        std::wstring copies;
        JP1_1GetJobKeyValues(printer, 0, nullptr, &list);
        for (unsigned long i = 0; list && i < list->ulCount; i++)
            if (list->pKeyValues[i].pszKey == std::wstring(L"num copies"))
                copies = list->pKeyValues[i].pszValue;
        JP1_1Free(reinterpret_cast<void**>(&list));
        return copies;
    }

    void Connect()
    {
        SDMAllocateFuncList(&table);
        table->nVersion = SDM_FUNCLIST_VERSION;
        SDMSettings settings{};
        g_strlcpy(settings.szServer, "sample", sizeof settings.szServer);
        g_strlcpy(settings.szUser, "host", sizeof settings.szUser);
        settings.ulDataFlags = SDM_DATA_ALL;
        ASSERT_EQ(SDMInitialize(&settings, table, nullptr, &sdm), SDM_OK);
        ASSERT_EQ(JP1_1BeginSession(table, &printer), JP_OK);
        // The driver starts from the settings of job 101. From here on CopiesOfJob reads what
        // `printer` holds, not what the server does.
        SDMKeyValueList* list = nullptr;
        SDMGetJobProperties(sdm, "101", &list);
        JP1_1SetJobKeyValues(printer, list);
        JP1_1Free(reinterpret_cast<void**>(&list));
    }

    void MakeHostWindow()
    {
        window = gtk_window_new(GTK_WINDOW_TOPLEVEL);
        // Sets `window` to null when it is destroyed, by whomever, so that TearDown does not
        // destroy it twice.
        g_signal_connect(window, "destroy", G_CALLBACK(gtk_widget_destroyed), &window);
        GtkWidget* column = gtk_box_new(GTK_ORIENTATION_VERTICAL, 0);
        gtk_container_add(GTK_CONTAINER(window), column);
        gtk_container_add(GTK_CONTAINER(column), above = gtk_entry_new());
        gtk_container_add(GTK_CONTAINER(column), container = gtk_box_new(GTK_ORIENTATION_VERTICAL, 0));
        gtk_container_add(GTK_CONTAINER(column), below = gtk_button_new_with_label("Print"));
        if (height > 0) gtk_window_set_default_size(GTK_WINDOW(window), 780, height);
        gtk_widget_show_all(window);
        FocusWindow();
    }

    void FocusWindow()
    {
        // The virtual display has no window manager to give it the keyboard.
        ASSERT_TRUE(WaitFor([&] {
            gdk_window_focus(gtk_widget_get_window(window), GDK_CURRENT_TIME);
            return gtk_window_is_active(GTK_WINDOW(window));
        }));
    }

    ScratchHome home;
    SampleServer server;
    // Takes its steps from a timer in GTK's loop, so they run while a modal dialog holds up the
    // test; its destructor expects none to be left.
    User user;
    SDMFuncList* table = nullptr;
    void *sdm = nullptr, *printer = nullptr;
    /// Of the host's window; 0 for the size that GTK gives it.
    int height = 820;
    GtkWidget *window = nullptr, *above = nullptr, *container = nullptr, *below = nullptr;
};
}  // namespace

TEST_F(EmbeddedView, WhatIsTypedReachesTheDriverWhenItSaves)
{
    TypeSevenCopies();
    // Typing alone changes the view; the driver keeps its 1 until JP1_1SaveDrvUI.
    EXPECT_EQ(CopiesOfJob(), L"1");
    EXPECT_TRUE(JP1_1ValidateSettings(printer));
    EXPECT_EQ(JP1_1SaveDrvUI(), JP_OK);
    JP1_1DestroyDrvUI();
    EXPECT_EQ(gtk_container_get_children(GTK_CONTAINER(container)), nullptr);
    EXPECT_EQ(CopiesOfJob(), L"7");

    Create();
    EXPECT_STREQ(gtk_entry_get_text(GTK_ENTRY(Copies())), "7");
}

TEST_F(EmbeddedView, GrowsAndShrinksWithTheHostsWindow)
{
    // The bar is as high as the view, and this button stands at its right edge.
    GtkWidget* bar = FindWidget(container, IsGroupBar);
    GtkWidget* button = FindNamed(container, GTK_TYPE_BUTTON, "Customize");
    // The space between the button's right edge and that of the window. An edge at 760 in a window
    // of 780 gives 20, within the 0 to 39 allowed.
    const auto marginAt = [&](int width) {
        int right = 0, top = 0;
        gtk_widget_translate_coordinates(button, window, gtk_widget_get_allocated_width(button), 0, &right,
                                         &top);
        return width - right;
    };
    const int outside = gtk_widget_get_allocated_height(above) + gtk_widget_get_allocated_height(below);
    for (const wxSize size : {wxSize(780, 820), wxSize(1100, 1000), wxSize(700, 500)}) {
        gtk_window_resize(GTK_WINDOW(window), size.x, size.y);
        EXPECT_TRUE(WaitFor([&] {
            return gtk_widget_get_allocated_height(bar) == size.y - outside && marginAt(size.x) >= 0 &&
                   marginAt(size.x) < 40;
        })) << size.x
            << " by " << size.y << ": margin " << marginAt(size.x);
    }
}

TEST_F(EmbeddedView, KeepsHiddenWhatItHidesWhenTheHostShowsAll)
{
    const auto countShown = [&] {
        int count = 0;
        // The count is raised before it is compared with 0, so no widget ever fits and FindWidget
        // goes through the whole mapped tree.
        FindWidget(container, [&](GtkWidget*) { return ++count == 0; });
        return count;
    };
    const int before = countShown();
    // Shows hidden children too, down the tree, except those set to stay out of it; a raised count
    // would mean that something hidden had appeared.
    gtk_widget_show_all(window);
    EXPECT_EQ(countShown(), before);
}

TEST_F(EmbeddedView, TabLeadsThroughItAndOutAgain)
{
    // Ends a walk whose focus circles inside the view and does not get out.
    constexpr size_t kMostStops = 100;
    const auto walk = [&](GtkWidget* from, GtkWidget* to, const std::vector<KeySym>& keys) {
        std::vector<GtkWidget*> stops;
        gtk_widget_grab_focus(from);
        // The first press comes before the first test, so `from` is not listed, nor is `to`:
        // above, A, B, below gives {A, B}.
        for (PressKeys(keys); Focused() != to && stops.size() < kMostStops; PressKeys(keys))
            stops.push_back(Focused());
        return stops;
    };
    const std::vector<GtkWidget*> forwards = walk(above, below, {XK_Tab});
    ASSERT_LT(forwards.size(), kMostStops);
    ASSERT_THAT(forwards, testing::Contains(Copies()));
    EXPECT_THAT(forwards, testing::Contains(testing::Truly(IsGroupBar)));
    // Backwards the same stops must come in reverse, {B, A} for {A, B}, so neither direction may
    // skip one or add one.
    EXPECT_THAT(walk(below, above, {XK_Shift_L, XK_Tab}),
                testing::ElementsAreArray(forwards.rbegin(), forwards.rend()));
}

TEST_F(EmbeddedView, KeysChooseGroups)
{
    gtk_widget_grab_focus(FindWidget(container, IsGroupBar));
    PressKeys({XK_End});
    EXPECT_TRUE(WaitFor([&] { return !Copies(); }));
    PressKeys({XK_Home});
    ASSERT_TRUE(WaitFor([&] { return Copies() != nullptr; }));

    gtk_widget_grab_focus(Copies());
    PressKeys({XK_Alt_L, XK_f});
    EXPECT_TRUE(WaitFor([&] { return !Copies(); }));
}

TEST_F(EmbeddedView, ADropDownGivesTheInputBackToTheHost)
{
    const auto open = [&] {
        gtk_widget_grab_focus(Copies());
        const auto role = [&] { return atk_object_get_role(gtk_widget_get_accessible(Focused())); };
        // Stopping at `below` ends the search in a view without a drop-down; no grab then follows,
        // and the caller's ASSERT_TRUE fails.
        while (Focused() != below && role() != ATK_ROLE_COMBO_BOX)
            PressKeys({XK_Tab});
        PressKeys({XK_Alt_L, XK_Down});
        return WaitFor([] { return gtk_grab_get_current() != nullptr; });
    };
    ASSERT_TRUE(open());
    PressKeys({XK_Escape});
    ASSERT_TRUE(WaitFor([] { return !gtk_grab_get_current(); }));

    // Hiding either one takes the owner of the open list off the screen, which has to end the
    // grab; otherwise the host would get no more input.
    for (GtkWidget* hidden : {container, window}) {
        ASSERT_TRUE(open());
        gtk_widget_hide(hidden);
        EXPECT_TRUE(WaitFor([] { return !gtk_grab_get_current(); }));
        gtk_widget_show(hidden);
        FocusWindow();
    }

    ASSERT_TRUE(open());
    EXPECT_EQ(JP1_1DestroyDrvUI(), JP_OK);
    // Not waited for: the grab must have ended by the time the call returns.
    EXPECT_EQ(gtk_grab_get_current(), nullptr);
    gtk_widget_grab_focus(above);
    PressKeys({XK_7});
    EXPECT_TRUE(WaitFor([&] { return gtk_entry_get_text_length(GTK_ENTRY(above)) == 1; }));
}

TEST_F(EmbeddedView, ItsDialogsStandOverTheHostsWindow)
{
    bool seen = false;
    user.steps = {[&](wxWindow& dialog) {
                      EXPECT_EQ(gtk_window_get_transient_for(GTK_WINDOW(dialog.GetHandle())),
                                GTK_WINDOW(window));
                      return seen = true;
                  },
                  Press("Cancel")};
    // Returns after the dialog has been closed; until then User's timer runs the steps inside the
    // dialog's own loop, so `seen` needs no wait.
    gtk_button_clicked(GTK_BUTTON(FindNamed(container, GTK_TYPE_BUTTON, "Customize")));
    EXPECT_TRUE(seen);
    TypeSevenCopies();
}

TEST_F(EmbeddedView, TheHostMayDestroyItsWindowFirst)
{
    TypeSevenCopies();
    gtk_widget_destroy(window);
    // The view went with the window, so there is nothing left to save and the typed 7 is lost.
    EXPECT_EQ(JP1_1SaveDrvUI(), JP_FAILED);
    EXPECT_EQ(CopiesOfJob(), L"1");

    MakeHostWindow();
    Create();
}

TEST_F(EmbeddedView, IsNotDeletedUnderOneOfItsDialogs)
{
    user.steps = {[&](wxWindow&) {
        EXPECT_EQ(JP1_1DestroyDrvUI(), JP_FAILED);
        // Cancels the dialog, but its call is still on the stack below this step, so the view must
        // stay until that has unwound.
        gtk_widget_destroy(window);
        EXPECT_EQ(JP1_1DestroyDrvUI(), JP_FAILED) << "the dialog is cancelled, but has not yet returned";
        EXPECT_EQ(JP1_1EndSession(printer), JP_FAILED);
        return true;
    }};
    gtk_button_clicked(GTK_BUTTON(FindNamed(container, GTK_TYPE_BUTTON, "Customize")));
    EXPECT_TRUE(WaitFor([] { return wxTopLevelWindows.empty(); }));
    EXPECT_EQ(JP1_1DestroyDrvUI(), JP_OK);
}

TEST_F(EmbeddedView, IsNotDeletedWhileItTellsTheHostOfAChange)
{
    JPNotificationList* list = nullptr;
    JP1_1CreateNotificationList(&list);
    struct Ending {
        std::vector<long> results;
        void* printer;
    } ending{{}, printer};
    list->pUserData = &ending;
    // A plain function pointer can hold no captures, so the callback finds its state through
    // pUserData; `ending` has to outlive the registration.
    list->pfnSettingsChanged = [](void* user, bool, SDMKeyValueList* settings) {
        Ending& own = *static_cast<Ending*>(user);
        JP1_1Free(reinterpret_cast<void**>(&settings));
        own.results = {JP1_1DestroyDrvUI(), JP1_1EndSession(own.printer)};
    };
    ASSERT_EQ(JP1_1RegisterNotificationList(printer, list), JP_OK);
    TypeSevenCopies();
    gtk_widget_grab_focus(above);
    EXPECT_TRUE(WaitFor([&] { return !ending.results.empty(); }));
    EXPECT_THAT(ending.results, testing::ElementsAre(JP_FAILED, JP_FAILED));
    JP1_1UnRegisterNotificationList(printer);
    JP1_1DestroyNotificationList(&list);
    EXPECT_EQ(JP1_1DestroyDrvUI(), JP_OK);
}

TEST_F(EmbeddedView, TheToolkitStaysUntilItHasGone)
{
    // The driver library and the handle of the server are given up while the view is open; it has
    // to go on working and saving.
    JP1_1DllEnd();
    SDMTerminate(std::exchange(sdm, nullptr));
    TypeSevenCopies();
    EXPECT_EQ(JP1_1SaveDrvUI(), JP_OK);
    EXPECT_EQ(CopiesOfJob(), L"7");
}

TEST_F(EmbeddedView, FitsAWindowOfAnySize)
{
    for (const int next : {0, 200, 60}) {
        SCOPED_TRACE(next);
        JP1_1DestroyDrvUI();
        gtk_widget_destroy(window);
        // MakeHostWindow reads it, so it has to be set first. Warnings about sizes that do not fit
        // would show in the stderr that TearDown examines.
        height = next;
        MakeHostWindow();
        Create();
    }
}

/// The settings go to the driver, which needs no server to keep them.
TEST_F(EmbeddedView, OutlastsItsServer)
{
    server.LoseConnections();
    // Logs in again and again until the answer is below SDM_NOT_VALIDATED, so that typing starts
    // after the loss has been noticed.
    ASSERT_TRUE(WaitFor([&] {
        long rights = 0;
        return table->ValidateUserAuthentication(table->pOwner, SDM_LOGIN_PASSWORD, L"Ann", L"", &rights) <
               SDM_NOT_VALIDATED;
    }));
    TypeSevenCopies();
    EXPECT_EQ(JP1_1SaveDrvUI(), JP_OK);
    EXPECT_EQ(CopiesOfJob(), L"7");
    EXPECT_THAT(user.messages, testing::IsEmpty());
}
