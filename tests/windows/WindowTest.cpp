/*
 * Drives real windows through the GLib main loop and turns trouble that GTK and wxWidgets report
 * into test failures. The fixture starts the toolkit once, makes its dialog on demand, and at the
 * end deletes it and settles. Settling waits for a marker event that the display server returns
 * behind earlier ones, then for a frame of the mapped windows, then for events again. A modal
 * dialog holds up the test's code in its own loop, so a hook either answers it unshown or queues
 * an idle callback that operates it.
 */
#include "WindowTest.h"

#include "jp/platform/gtk/Look.h"

#include <deque>
#include <gtk/gtk.h>

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

#include <wx/app.h>
#include <wx/dialog.h>
#include <wx/init.h>
#include <wx/log.h>
#include <wx/modalhook.h>
#include <wx/msgdlg.h>
#include <wx/sizer.h>
#include <wx/weakref.h>

namespace
{
void OnToolkitAssertion(const wxString& file, int line, const wxString& function, const wxString& condition,
                        const wxString& message)
{
    ADD_FAILURE_AT(file.utf8_str(), line)
        << "Assertion of the toolkit: " << (function + ": " + condition + ": " + message).utf8_string();
}

GLogWriterOutput OnGtkMessage(GLogLevelFlags level, const GLogField* fields, gsize count, gpointer)
{
    if (!(level & G_LOG_LEVEL_CRITICAL)) return g_log_writer_default(level, fields, count, nullptr);
    gchar* text = g_log_writer_format_fields(level, fields, count, false);
    ADD_FAILURE() << text;
    g_free(text);
    return G_LOG_WRITER_HANDLED;
}

class FailingLog : public wxLog
{
    void DoLogTextAtLevel(wxLogLevel level, const wxString& text) override
    {
        // wxLog gives graver levels lower numbers, so this takes errors and fatal errors; warnings
        // and the rest are dropped silently.
        if (level <= wxLOG_Error) ADD_FAILURE() << "Logged by the toolkit: " << text.utf8_string();
    }
};

/// False when there was none.
bool HandleEvents()
{
    // A window that animates always has something to do.
    constexpr int kMostEvents = 500;
    int handled = 0;
    wxWakeUpIdle();
    while (handled < kMostEvents && g_main_context_iteration(nullptr, false))
        ++handled;
    // The wake-up above is itself something to handle, so a count of 1 means that nothing else was
    // waiting.
    return handled > 1;
}

/// Sends an event behind all that are under way, and handles them all until it comes. Without one that
/// follows, GTK keeps a motion of the pointer for some later frame.
void AwaitEvents()
{
    static const GdkAtom name = gdk_atom_intern_static_string("JP_TEST");
    static int sent = 0;
    static int arrived = 0;
    static GdkWindow* const window = [] {
        const auto count = [](GtkWidget*, GdkEventProperty* event, gpointer) -> gboolean {
            arrived += event->atom == name;
            return true;
        };
        GtkWidget* widget = gtk_invisible_new();
        gtk_widget_add_events(widget, GDK_PROPERTY_CHANGE_MASK);
        g_signal_connect(widget, "property-notify-event", G_CALLBACK(+count), nullptr);
        gtk_widget_realize(widget);
        return gtk_widget_get_window(widget);
    }();
    const int awaited = ++sent;
    // The server reports a replaced property even when its value stays the same, so this one call
    // can serve as the marker every time.
    gdk_property_change(window, name, name, 8, GDK_PROP_MODE_REPLACE, nullptr, 0);
    while (arrived < awaited)
        g_main_context_iteration(nullptr, true);
}

/// GTK lays out and paints once for each frame of its clock.
void AwaitFrames()
{
    int waiting = 0;
    GList* windows = gtk_window_list_toplevels();
    for (GList* each = windows; each; each = each->next) {
        if (!gtk_widget_get_mapped(GTK_WIDGET(each->data))) continue;
        ++waiting;
        const auto once = [](GtkWidget*, GdkFrameClock*, gpointer) -> gboolean { return G_SOURCE_REMOVE; };
        // Counts when the callback is removed, not when it runs, so a window destroyed before its
        // next frame does not keep the loop waiting.
        const auto done = [](gpointer count) { --*static_cast<int*>(count); };
        gtk_widget_add_tick_callback(GTK_WIDGET(each->data), once, &waiting, done);
    }
    g_list_free(windows);
    // The callbacks point to the local counter, so this must not return while one of them is left.
    while (waiting > 0)
        g_main_context_iteration(nullptr, true);
}
}  // namespace

void ui_test::StartToolkit()
{
    // A failed start is remembered too: it is not tried again, and each later call throws.
    static const bool started = [] {
        // Neither the desktop's settings nor its screen reader belong in a test; one that wants the latter
        // says so.
        setenv("NO_AT_BRIDGE", "1", false);
        setenv("GSETTINGS_BACKEND", "memory", false);
        // GTK reads these variables while wxInitialize runs, so they come first. The two above
        // give way to values already set; this one is forced.
        setenv("GDK_BACKEND", "x11", true);
        g_log_set_writer_func(&OnGtkMessage, nullptr, nullptr);
        if (!wxTheApp) wxApp::SetInstance(new wxApp);
        if (!wxInitialize()) return false;
#ifdef __SANITIZE_ADDRESS__
        // The toolkit is never stopped, and what its static lists hold looks lost once these are destroyed.
        std::atexit(&__lsan_do_leak_check);
#endif
        wxTheApp->SetExitOnFrameDelete(false);
        if (!wxImage::FindHandler(wxBITMAP_TYPE_PNG)) wxInitAllImageHandlers();
        delete wxLog::SetActiveTarget(new FailingLog);
        g_object_set(gtk_settings_get_default(), "gtk-enable-animations", false, "gtk-cursor-blink", false,
                     "gtk-error-bell", false, nullptr);
        return true;
    }();
    if (!started) throw std::runtime_error("The toolkit does not start; is there a display?");
    wxSetAssertHandler(&OnToolkitAssertion);
}

void ui_test::Settle()
{
    // What the events cause may travel to the display server and back again.
    const auto drain = [] {
        constexpr int kMostRounds = 8;
        for (int round = 0; round < kMostRounds; ++round) {
            AwaitEvents();
            // The first round never ends the loop: AwaitEvents has handled events itself, and
            // their answers may still be on the way. So there are two to eight round trips.
            if (!HandleEvents() && round > 0) break;
        }
    };
    drain();
    AwaitFrames();
    drain();
}

bool ui_test::WaitFor(const std::function<bool()>& condition, std::chrono::milliseconds limit)
{
    const auto end = std::chrono::steady_clock::now() + limit;
    // A condition that already holds returns true without handling events. The clock is read only
    // after a failed check, so coming true late still counts.
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) return false;
        if (!HandleEvents()) g_usleep(1000);
    }
    return true;
}

// wxWidgets calls Enter as a dialog is about to run modally: wxID_NONE lets it open, while another
// result becomes its answer unshown. Message boxes use up `answers` and other dialogs `expected`,
// each in the order of the test's calls.
class ui_test::Dialogs::Hook : public wxModalDialogHook
{
public:
    explicit Hook(std::vector<Message>& messages) : m_messages(messages) { Register(); }

    std::deque<std::function<void(wxDialog&)>> expected;
    std::function<void(wxDialog&)> anyOther;
    std::deque<int> answers;

private:
    struct Visit {
        wxWeakRef<wxDialog> dialog;
        std::function<void(wxDialog&)> use;
    };

    int Enter(wxDialog* dialog) override
    {
        if (const auto box = dynamic_cast<wxMessageDialogBase*>(dialog)) return Answer(*box);
        // Explicit expectations go first. This copy is popped again in the same call, so it is
        // never left over as a dialog that did not open.
        if (expected.empty() && anyOther) expected.push_back(anyOther);
        if (expected.empty()) {
            ADD_FAILURE() << "Unexpected dialog: " << dialog->GetTitle().utf8_string();
            return wxID_CANCEL;
        }
        // From within the dialog's own loop.
        g_idle_add(&Hook::OnRunning, new Visit{dialog, expected.front()});
        expected.pop_front();
        return wxID_NONE;
    }

    int Answer(const wxMessageDialogBase& box)
    {
        m_messages.push_back({box.GetMessage(), box.GetCaption()});
        if (answers.empty()) return box.GetMessageDialogStyle() & wxYES ? wxID_YES : wxID_OK;
        const int answer = answers.front();
        answers.pop_front();
        return answer;
    }

    static gboolean OnRunning(gpointer data)
    {
        const std::unique_ptr<Visit> visit(static_cast<Visit*>(data));
        const auto running = [&] { return visit->dialog && visit->dialog->IsModal(); };
        if (!running()) return G_SOURCE_REMOVE;
        // Noted before `use` runs, since the dialog may be gone afterwards; weak, because this
        // window may go too.
        wxWeakRef<wxWindow> before(wxGetTopLevelParent(visit->dialog->GetParent()));
        ShowAndActivate(visit->dialog);
        visit->use(*visit->dialog);
        if (!WaitFor([&] { return !running(); })) {
            ADD_FAILURE() << "The dialog stayed open: " << visit->dialog->GetTitle().utf8_string();
            // The dialog still exists here, as a destroyed one counts as closed. Ending it lets
            // the blocked test go on.
            visit->dialog->EndModal(wxID_CANCEL);
        }
        if (before && before->IsShown()) ShowAndActivate(before);
        return G_SOURCE_REMOVE;
    }

    std::vector<Message>& m_messages;
};

ui_test::Dialogs::Dialogs() : m_hook(std::make_unique<Hook>(messages)) {}

ui_test::Dialogs::~Dialogs()
{
    EXPECT_TRUE(m_hook->expected.empty()) << "An expected dialog did not open";
}

void ui_test::Dialogs::Expect(std::function<void(wxDialog&)> use)
{
    m_hook->expected.push_back(std::move(use));
}

void ui_test::Dialogs::AllowAny(std::function<void(wxDialog&)> use)
{
    m_hook->anyOther = std::move(use);
}

void ui_test::Dialogs::AnswerNext(int id)
{
    m_hook->answers.push_back(id);
}

ui_test::WindowTest::WindowTest()
{
    StartToolkit();
}

ui_test::WindowTest::~WindowTest()
{
    // Deleting takes effect at once. The member `dialogs` is destroyed only after this body, so it
    // still watches while the events settle.
    delete m_window;
    Settle();
}

wxDialog* ui_test::WindowTest::Window()
{
    if (m_window) return m_window;
    // Leaves room for ShowWindow to park the pointer outside: without a window frame, -50 from 100
    // is 50, still on the screen.
    m_window = new wxDialog(nullptr, wxID_ANY, "Test", wxPoint(100, 100));
    platform::UseLibraryLook(m_window);
    m_window->SetSizer(new wxBoxSizer(wxVERTICAL));
    return m_window;
}

void ui_test::WindowTest::AddWindow(wxWindow* child)
{
    Window()->GetSizer()->Add(child, 0, wxALL, 6);
}

void ui_test::WindowTest::ShowWindow()
{
    Window()->Fit();
    ShowAndActivate(Window());
    // Out of the way of where the last test left it.
    MoveMouse(Window(), wxPoint(-50, -50));
}
