#include "Toolkit.h"

#include "DialogCloser.h"

#include <algorithm>
#include <atomic>
#include <csignal>
#include <exception>
#include <gtk/gtk.h>
#include <list>

#include <wx/app.h>
#include <wx/dialog.h>
#include <wx/evtloop.h>
#include <wx/modalhook.h>
#include <wx/scopeguard.h>
#include <wx/utils.h>
#include <wx/weakref.h>

namespace
{
/// The host runs a GTK loop of its own, and none of the toolkit's stands between it and us.
bool InPlainGtkLoop()
{
    return gtk_main_level() > 0 && !wxEventLoopBase::GetActive();
}

struct NestedCall {
    const std::function<void()>& function;
    std::exception_ptr error;  // GTK's frames lie between the function and its caller
    guint end = 0;             // the source that will end the loop; 0 once it has
};

gboolean End(gpointer data)
{
    static_cast<NestedCall*>(data)->end = 0;
    gtk_main_quit();
    return G_SOURCE_REMOVE;
}

gboolean Call(gpointer data)
{
    NestedCall& call = *static_cast<NestedCall*>(data);
    try {
        call.function();
    } catch (...) {
        call.error = std::current_exception();
    }
    // Not from here: a host that has quit under a message box of GTK could not be told from that.
    call.end = g_idle_add_full(G_PRIORITY_HIGH, &End, &call, nullptr);
    return G_SOURCE_REMOVE;
}

int nestedCalls = 0;

struct RunningDialog {
    /// Weak, since no Exit follows when a hook of the host answers in the dialog's place.
    wxWeakRef<wxDialog> dialog;
    /// The loop under its own. A message box has none, and leaves that one active.
    const wxEventLoopBase* outerLoop;
};

/// Shows every modal dialog inside RunNested, and knows which ones run.
class DialogHook : public wxModalDialogHook
{
public:
    /// The innermost comes last.
    std::list<RunningDialog> running;

protected:
    int Enter(wxDialog* dialog) override
    {
        const bool showing = std::find(m_showing.begin(), m_showing.end(), dialog) != m_showing.end();
        if (showing || !InPlainGtkLoop()) {
            running.push_back({dialog, wxEventLoopBase::GetActive()});
            return wxID_NONE;
        }

        m_showing.push_back(dialog);
        wxON_BLOCK_EXIT_OBJ0(m_showing, std::vector<wxDialog*>::pop_back);
        int result = wxID_CANCEL;
        platform::RunNested([&] { result = dialog->ShowModal(); });
        // "None" would have the toolkit show the dialog again.
        return result == wxID_NONE ? wxID_CANCEL : result;
    }
    void Exit(wxDialog* dialog) override
    {
        running.remove_if(
            [dialog](const RunningDialog& other) { return !other.dialog || other.dialog == dialog; });
    }

private:
    std::vector<wxDialog*> m_showing;
};

DialogHook& Hook()
{
    static DialogHook hook;
    return hook;
}

// ---------------------------------------------------------------------- A host that quits
//
// gtk_main_quit() ends the innermost loop only. The toolkit starts its own again then, since nobody has asked
// the toolkit to end it, and the host would never quit. So one more loop runs inside each of the toolkit's:
// here shows who has ended it.

struct ToolkitLoop {
    wxEventLoopBase* loop;
    guint start;  // of the loop inside it; 0 once that runs
};
std::list<ToolkitLoop> toolkitLoops;
int endedLoops = 0;
bool hostQuits = false;

/// The toolkit tells only its own classes.
struct Exits : wxEventLoopBase {
    static bool Has(const wxEventLoopBase& loop) { return loop.*&Exits::m_shouldExit; }
};

/// A pop-up goes when the desktop takes its input away.
bool ClosePopup()
{
    GtkWidget* holder = gtk_grab_get_current();
    GtkWidget* popup = holder ? gtk_widget_get_toplevel(holder) : nullptr;
    if (!GTK_IS_WINDOW(popup) || gtk_window_get_window_type(GTK_WINDOW(popup)) != GTK_WINDOW_POPUP)
        return false;
    GdkEvent* taken = gdk_event_new(GDK_GRAB_BROKEN);
    taken->grab_broken.window = GDK_WINDOW(g_object_ref(gtk_widget_get_window(popup)));
    const bool closed = gtk_widget_event(popup, taken);
    gdk_event_free(taken);
    return closed;
}

void CancelAllDialogs()
{
    const auto cancel = [](wxDialog& dialog, int) { dialog.Close(); };
    for (const RunningDialog& running : Hook().running)
        if (running.dialog) platform::EndDialogsDownTo(*running.dialog, wxID_CANCEL, &ClosePopup, cancel);
}

gboolean RunInside(gpointer data)
{
    ToolkitLoop& outer = *static_cast<ToolkitLoop*>(data);
    outer.start = 0;
    while (!Exits::Has(*outer.loop)) {
        // A loop that has ended makes the one around it look whether it shall end too.
        const int endedBefore = endedLoops;
        gtk_main();
        if (Exits::Has(*outer.loop) || endedLoops != endedBefore) continue;
        hostQuits = true;
        CancelAllDialogs();
    }
    gtk_main_quit();
    return G_SOURCE_REMOVE;
}

std::atomic<int> starts{0};  // other threads count too, but the first start is the main thread's
}  // namespace

void platform::ToolkitStarted()
{
    if (++starts == 1) Hook().Register();
}

void platform::ToolkitStopping()
{
    if (--starts == 0) Hook().Unregister();
}

void platform::RunNested(const std::function<void()>& function)
{
    if (!InPlainGtkLoop()) return function();

    NestedCall call{function, nullptr};
    g_idle_add_full(G_PRIORITY_HIGH, &Call, &call, nullptr);
    const int endedBefore = endedLoops;
    ++nestedCalls;
    gtk_main();
    --nestedCalls;
    if (call.end) {
        g_source_remove(call.end);
        if (endedLoops == endedBefore) hostQuits = true;
    }
    // To the loop for which the host has meant it.
    if (hostQuits) gtk_main_quit();
    if (nestedCalls == 0) hostQuits = false;
    if (call.error) std::rethrow_exception(call.error);
}

void platform::LoopStarted(wxEventLoopBase* loop)
{
    const auto isKnown = [=](const ToolkitLoop& known) { return known.loop == loop; };
    if (!loop || nestedCalls == 0 || std::any_of(toolkitLoops.begin(), toolkitLoops.end(), isKnown)) return;
    ToolkitLoop& started = toolkitLoops.emplace_back(ToolkitLoop{loop, 0});
    started.start = g_idle_add_full(G_PRIORITY_HIGH, &RunInside, &started, nullptr);
}

void platform::LoopEnded(wxEventLoopBase* loop)
{
    ++endedLoops;
    toolkitLoops.remove_if([=](const ToolkitLoop& ended) {
        if (ended.loop != loop) return false;
        if (ended.start) g_source_remove(ended.start);
        return true;
    });
}

bool platform::WaitsForDialog(wxWindow& window)
{
    // A message box belongs to the top-level window, whatever parent it was given.
    const wxWindow* top = wxGetTopLevelParent(&window);
    return std::any_of(Hook().running.begin(), Hook().running.end(), [&](const RunningDialog& running) {
        return running.dialog &&
               (running.dialog->GetParent() == top || window.IsDescendant(running.dialog->GetParent()));
    });
}

wxDialog* platform::FindInnermostModal(const wxWindow& window)
{
    wxDialog* innermost = nullptr;
    for (wxWindow* top : wxTopLevelWindows) {
        auto* dialog = dynamic_cast<wxDialog*>(top);
        if (!dialog || !dialog->IsModal()) continue;
        const wxWindow* under = dialog;
        while (under && under != &window)
            under = under->GetParent();
        if (under && (!innermost || IsLoopActive(*dialog))) innermost = dialog;
    }
    return innermost;
}

bool platform::IsLoopActive(const wxDialog& dialog)
{
    const std::list<RunningDialog>& running = Hook().running;
    auto next = std::find_if(running.begin(), running.end(),
                             [&](const RunningDialog& other) { return other.dialog == &dialog; });
    if (next != running.end()) ++next;
    return next == running.end() || next->outerLoop == wxEventLoopBase::GetActive();
}

int platform::RunProgram(const wxString& program, const std::vector<wxString>& args)
{
    // The toolkit would report a missing program as one that ended with 255, and runs none without a display.
    gchar* path = wxTheApp ? g_find_program_in_path(program.utf8_str()) : nullptr;
    if (!path) return -1;
    std::vector<std::string> words{path};
    g_free(path);
    for (const wxString& arg : args)
        words.push_back(arg.utf8_string());

    std::vector<const char*> argv;
    for (const std::string& word : words)
        argv.push_back(word.c_str());
    argv.push_back(nullptr);

    // The toolkit never takes its handler back. That displaces the host's, and once the toolkit was stopped
    // and started again, it crashes at the end of any child.
    struct sigaction former {
    };
    sigaction(SIGCHLD, nullptr, &former);
    wxON_BLOCK_EXIT3(sigaction, SIGCHLD, &former, nullptr);

    long code = -1;
    RunNested([&] { code = wxExecute(argv.data(), wxEXEC_SYNC); });
    return static_cast<int>(code);
}
