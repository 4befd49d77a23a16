/*
 * Publishes the application object through ms_pInstance and reports the start and end of event
 * loops to the platform layer, with OnStart and OnEnd as a pair around a main loop that the object
 * owns.
 */
#include "JPFrameApp.h"

#include "jp/platform/gtk/Toolkit.h"

#include <wx/sysopt.h>

namespace
{
constexpr int kProcessIdle = 6000;
}

JPFrameApp* JPFrameApp::ms_pInstance = nullptr;

JPFrameApp::JPFrameApp()
{
    ms_pInstance = this;
}

JPFrameApp::~JPFrameApp()
{
    ms_pInstance = nullptr;
}

bool JPFrameApp::OnInit()
{
    for (const char* option :
         {"mac.window-plain-transition", "mac.listctrl.always_use_generic", "window-default-variant"})
        wxSystemOptions::SetOption(option, 1);
    return true;
}

void JPFrameApp::OnEventLoopEnter(wxEventLoopBase* loop)
{
    platform::LoopStarted(loop);
}

void JPFrameApp::OnEventLoopExit(wxEventLoopBase* loop)
{
    platform::LoopEnded(loop);
}

void JPFrameApp::OnStart()
{
    m_loop = std::make_unique<wxGUIEventLoop>();
    m_activation = std::make_unique<wxEventLoopActivator>(m_loop.get());
    // From here on the program ends with its last top-level window.
    if (m_exitOnFrameDelete == Later) m_exitOnFrameDelete = Yes;
}

void JPFrameApp::OnEnd()
{
    // The activator brings back the loop that was active before, so it goes while its own still
    // exists.
    m_activation.reset();
    m_loop.reset();
}

wxIMPLEMENT_DYNAMIC_CLASS(MyFrame, wxFrame);

wxBEGIN_EVENT_TABLE(MyFrame, wxFrame)
    EVT_MENU(kProcessIdle, MyFrame::OnCommand) EVT_CLOSE(MyFrame::OnClose)
wxEND_EVENT_TABLE()

void MyFrame::OnCommand(wxCommandEvent&)
{
    // True means that a handler wants more idle time.
    if (wxTheApp->ProcessIdle()) wxWakeUpIdle();
}
