#include "dialog_module.h"

#include "jp/jobproperties/dllapi1_1/QZwxInit.h"
#include "jp/platform/gtk/HostWindow.h"
#include "jp/platform/gtk/Look.h"
#include "jp/platform/gtk/Toolkit.h"

#include <wx/dialog.h>
#include <wx/stattext.h>
#include <wx/timer.h>

namespace
{
int Start()
{
    bool started = false;
    QZwxInit(nullptr, started);
    return started;
}

void Stop()
{
    QZwxTerminate(true);
}

int ShowDialog(void* parent, int result)
{
    wxDialog dialog(platform::HostParent(parent), wxID_ANY, "Settings");
    platform::UseLibraryLook(&dialog);
    new wxStaticText(&dialog, wxID_ANY, "Paper size:");
    wxTimer timer(&dialog);
    dialog.Bind(wxEVT_TIMER, [&](wxTimerEvent&) { dialog.EndModal(result); });
    timer.StartOnce(100);
    return dialog.ShowModal();
}

int RunProgram(int code)
{
    return platform::RunProgram("sh", {"-c", wxString::Format("exit %d", code)});
}

void* ParentFor(void* handle)
{
    return platform::HostParent(handle);
}
}  // namespace

extern "C" __attribute__((visibility("default"))) const DialogModule* GetDialogModule()
{
    static const DialogModule module{&Start, &Stop, &ShowDialog, &RunProgram, &ParentFor};
    return &module;
}
