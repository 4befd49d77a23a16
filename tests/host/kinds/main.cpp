// Runs the tests as the host that the argument names: `plain` starts no toolkit; `gtk` and `wx` have a window
// and call from their own main loop.

#include "HostKind.h"

#include <gtest/gtest.h>
#include <gtk/gtk.h>

#include <wx/app.h>
#include <wx/frame.h>

namespace
{
/// Stays so when the host's loop ends before the tests do.
int outcome = 2;

void RunInGtk()
{
    hostKind = HostKind::kGtk;
    gtk_init(nullptr, nullptr);
    hostWindow = gtk_dialog_new();
    gtk_widget_show(GTK_WIDGET(hostWindow));
    static int result;
    static bool finished = false;
    const GSourceFunc finish = [](gpointer) { return finished = true, gtk_main_quit(), G_SOURCE_REMOVE; };
    const GSourceFunc test = [](gpointer then) {
        result = RUN_ALL_TESTS();
        g_timeout_add(100, reinterpret_cast<GSourceFunc>(then), nullptr);
        return G_SOURCE_REMOVE;
    };
    g_idle_add(test, reinterpret_cast<gpointer>(finish));
    gtk_main();
    if (finished) outcome = result;
}

class WxHost : public wxApp
{
    bool OnInit() override
    {
        auto* frame = new wxFrame(nullptr, wxID_ANY, "Host");
        frame->Show();
        hostKind = HostKind::kWx;
        hostWindow = frame;
        CallAfter([frame] {
            const int result = RUN_ALL_TESTS();
            frame->CallAfter([frame, result] { outcome = result, frame->Destroy(); });
        });
        return true;
    }
};
}  // namespace

int main(int argc, char** argv)
{
    testing::InitGoogleTest(&argc, argv);
    // The virtual display has no bus for screen readers, and GTK would say so.
    setenv("NO_AT_BRIDGE", "1", 1);
    const std::string kind = argc > 1 ? argv[1] : "plain";
    if (kind == "gtk") {
        RunInGtk();
    } else if (kind == "wx") {
        wxApp::SetInstance(new WxHost);
        wxEntry(argc, argv);
    } else {
        outcome = RUN_ALL_TESTS();
    }
    return outcome;
}
