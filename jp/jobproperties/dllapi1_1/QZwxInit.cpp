/*
 * Starts and stops the toolkit for a host and counts the starts that InitDLL made, so that
 * CleanDLL ends none that came from a plain QZwxInit. InitDLL brings up the toolkit and then the
 * image formats; CleanDLL takes them away in reverse order. The flags for the formats remember
 * which ones were added here, so those of the host stay.
 */
#include "QZwxInit.h"

#include "JPFrameApp.h"
#include "jp/platform/gtk/Toolkit.h"
#include "jp/platform/gtk/ToolkitStart.h"

#include <atomic>

#include <wx/app.h>
#include <wx/image.h>
#include <wx/init.h>

namespace
{
std::atomic<int> startsHere{0};  // by InitDLL, not yet ended
bool addedJpeg = false;
bool addedPng = false;
void* moduleHandle = nullptr;

template <typename Handler>
bool AddMissingHandler(wxBitmapType type)
{
    if (wxImage::FindHandler(type)) return false;
    wxImage::AddHandler(new Handler);
    return true;
}

void RemoveAddedHandler(bool& added, wxBitmapType type)
{
    if (!added) return;
    added = false;
    // wxImage owns its handlers and deletes them when the toolkit shuts down, so the added one may
    // be gone by now.
    if (const wxImageHandler* handler = wxImage::FindHandler(type))
        wxImage::RemoveHandler(handler->GetName());
}
}  // namespace

void QZwxInit(void*, bool& started)
{
    // The toolkit calls this function when it starts without an application object; one that is
    // already set stays.
    if (!wxApp::GetInitializerFunction()) wxApp::SetInitializerFunction(&wxCreateApp);

    started = platform::InitializeToolkit();
    if (!started) {
        wxUninitialize();  // a failed start counts too, and the next one would then report success
        return;
    }
    platform::ToolkitStarted();
    // Every new window asks for the name, which is worked out from the program's file until it is set.
    if (JPFrameApp* app = JPFrameApp::ms_pInstance) {
        app->SetAppDisplayName(app->GetAppDisplayName());
        app->SetAppName(app->GetAppName());
    }
}

void QZwxTerminate(bool started)
{
    if (!started) return;
    platform::ToolkitStopping();
    wxUninitialize();
}

void InitDLL(void* module)
{
    bool started = false;
    QZwxInit(module, started);
    if (started) ++startsHere;
    InitImageHandlers();
}

void CleanDLL()
{
    ReleaseImageHandlers();
    if (startsHere == 0) return;
    --startsHere;
    QZwxTerminate(true);
}

void InitImageHandlers()
{
    if (addedJpeg) return;
    addedJpeg = AddMissingHandler<wxJPEGHandler>(wxBITMAP_TYPE_JPEG);
    // The old flag is kept: where the host has its own JPEG format, a second call gets here again,
    // finds the PNG handler of the first call and would otherwise forget that it was added here.
    addedPng = AddMissingHandler<wxPNGHandler>(wxBITMAP_TYPE_PNG) || addedPng;
}

void ReleaseImageHandlers()
{
    RemoveAddedHandler(addedJpeg, wxBITMAP_TYPE_JPEG);
    RemoveAddedHandler(addedPng, wxBITMAP_TYPE_PNG);
}

wxAppConsole* wxCreateApp()
{
    return new JPFrameApp;
}

wxApp& wxGetApp()
{
    return *static_cast<wxApp*>(wxApp::GetInstance());
}

void* GetModuleHandle()
{
    return moduleHandle;
}

void SetModuleHandle(void* module)
{
    moduleHandle = module;
}
