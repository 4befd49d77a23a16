// The toolkit's application object for hosts that have none. The host owns the main loop, so the toolkit
// never calls OnInit here; the rest serves a program that runs the toolkit's own loop.
#pragma once

#include <memory>

#include <wx/app.h>
#include <wx/evtloop.h>
#include <wx/frame.h>

class MyFrame;

class JPFrameApp : public wxApp
{
public:
    JPFrameApp();
    ~JPFrameApp() override;

    bool OnInit() override;
    void OnEventLoopEnter(wxEventLoopBase* loop) override;
    void OnEventLoopExit(wxEventLoopBase* loop) override;

    /// Makes a main loop the active one.
    void OnStart();
    void OnEnd();
    void Disconnect(MyFrame*) {}

    /// The live instance; null in a host with its own application object.
    static JPFrameApp* ms_pInstance;

private:
    std::unique_ptr<wxEventLoopBase> m_loop;
    std::unique_ptr<wxEventLoopActivator> m_activation;
};

/// A plain frame that can be made by its class name. It can't be closed by the user.
class MyFrame : public wxFrame
{
public:
    void SetWinSize(int width, int height) { SetClientSize(width, height); }

private:
    /// Processes idle events.
    void OnCommand(wxCommandEvent& event);
    void OnClose(wxCloseEvent&) {}

    wxDECLARE_DYNAMIC_CLASS(MyFrame);
    wxDECLARE_EVENT_TABLE();
};
