#include "Toolkit.h"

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
};

gboolean CallAndQuit(gpointer data)
{
    NestedCall& call = *static_cast<NestedCall*>(data);
    try {
        call.function();
    } catch (...) {
        call.error = std::current_exception();
    }
    gtk_main_quit();
    return G_SOURCE_REMOVE;
}

/// Shows every modal dialog inside RunNested, and knows which ones run.
class DialogHook : public wxModalDialogHook
{
public:
    /// Weak, since no Exit follows when a hook of the host answers in the dialog's place.
    std::list<wxWeakRef<wxDialog>> running;

protected:
    int Enter(wxDialog* dialog) override
    {
        const bool showing = std::find(m_showing.begin(), m_showing.end(), dialog) != m_showing.end();
        if (showing || !InPlainGtkLoop()) {
            running.emplace_back(dialog);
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
        running.remove_if([dialog](const wxDialog* other) { return !other || other == dialog; });
    }

private:
    std::vector<wxDialog*> m_showing;
};

DialogHook& Hook()
{
    static DialogHook hook;
    return hook;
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
    g_idle_add_full(G_PRIORITY_HIGH, &CallAndQuit, &call, nullptr);
    gtk_main();
    if (call.error) std::rethrow_exception(call.error);
}

bool platform::WaitsForDialog(wxWindow& window)
{
    // A message box belongs to the top-level window, whatever parent it was given.
    const wxWindow* top = wxGetTopLevelParent(&window);
    return std::any_of(Hook().running.begin(), Hook().running.end(), [&](const wxDialog* dialog) {
        return dialog && (dialog->GetParent() == top || window.IsDescendant(dialog->GetParent()));
    });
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
