// A program on the same toolkit as the library.
#include "dialog_module.h"

#include <wx/app.h>
#include <wx/frame.h>
#include <wx/timer.h>

class Host : public wxApp
{
public:
    bool OnInit() override
    {
        m_frame = new wxFrame(nullptr, wxID_ANY, "Host");
        m_frame->Show();
        CallAfter([this] {
            m_outcome = UseModule();
            OpenLastWindow();
        });
        return true;
    }
    int OnExit() override
    {
        if (m_outcome < 0) fprintf(stderr, "the host's main loop ended early\n");
        return wxApp::OnExit();
    }
    int OnRun() override
    {
        wxApp::OnRun();
        return m_outcome;
    }

private:
    int UseModule()
    {
        DialogModule module = {};
        void* handle = load_module(argv[1].utf8_str(), &module);
        CHECK(1, handle);
        CHECK(2, module.start());
        CHECK(3, wxTheApp == this);
        CHECK(4, module.parent_for(m_frame) == m_frame);
        for (int i = 1; i <= 2; ++i)
            CHECK(5, module.show_dialog(m_frame, 40 + i) == 40 + i);
        CHECK(6, module.run_program(3) == 3);
        module.stop();
        CHECK(7, dlclose(handle) == 0);
        return 0;
    }

    /// The library is closed; the program ends with its last window.
    void OpenLastWindow()
    {
        wxFrame* last = new wxFrame(nullptr, wxID_ANY, "Host, later");
        last->Show();
        m_frame->Destroy();
        m_timer.Bind(wxEVT_TIMER, [last](wxTimerEvent&) { last->Close(); });
        m_timer.StartOnce(200);
    }

    wxFrame* m_frame = nullptr;
    wxTimer m_timer;
    int m_outcome = -1;
};

wxIMPLEMENT_APP(Host);
