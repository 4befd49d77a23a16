// The toolkit inside a host that owns the main loop: a program on the same toolkit, a plain GTK program or
// one without any window. For the main thread, but for the counting of starts.
#pragma once

#include <functional>
#include <vector>

#include <wx/string.h>

class wxDialog;
class wxEventLoopBase;
class wxWindow;

namespace platform
{
/// After each successful start of the toolkit.
void ToolkitStarted();
/// Before each of its stops.
void ToolkitStopping();

/// Runs a function that may run a toolkit loop. When such a loop ends, it makes the loop around it look
/// whether it shall end too; a plain GTK loop would simply end, and the host with it. Here one of our own
/// takes that blow. A host that quits meanwhile is obeyed: the dialogs are cancelled, then its loop ends.
void RunNested(const std::function<void()>& function);
/// What the application object hears of the toolkit's loops.
void LoopStarted(wxEventLoopBase* loop);
void LoopEnded(wxEventLoopBase* loop);

/// A modal dialog or message box over the window has not yet returned to its caller, which may be a method of
/// the window or of a child: these must not be deleted now.
bool WaitsForDialog(wxWindow& window);

/// Among the window and the dialogs over it; null when none is modal.
wxDialog* FindInnermostModal(const wxWindow& window);
/// The modal dialog can end now: no other has a loop inside its own.
bool IsLoopActive(const wxDialog& dialog);

/// Runs a program and waits for it; meanwhile the windows are disabled and go on repainting.
/// The program's exit code, or -1 when it did not start; without a display none does.
int RunProgram(const wxString& program, const std::vector<wxString>& args);
}  // namespace platform
