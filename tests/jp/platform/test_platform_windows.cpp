// The library's windows inside a plain GTK host, which this program plays.
#include "jp/jobproperties/dllapi1_1/HostServices.h"
#include "jp/jobproperties/dllapi1_1/QZwxInit.h"
#include "jp/platform/gtk/HostWindow.h"
#include "jp/platform/gtk/Look.h"
#include "jp/platform/gtk/PrintData.h"
#include "jp/platform/gtk/Toolkit.h"

#include <gtest/gtest.h>
#include <gtk/gtk.h>

#include <wx/listctrl.h>
#include <wx/paper.h>
#include <wx/spinctrl.h>
#include <wx/uiaction.h>
#include <wx/wx.h>

namespace
{
/// Lets the host's loop run until the condition holds; false when it never does.
bool WaitFor(const std::function<bool()>& condition)
{
    for (int i = 0; i < 1000 && !condition(); ++i) {
        while (gtk_events_pending())
            gtk_main_iteration();
        g_usleep(10000);
    }
    return condition();
}

gboolean CallOnce(gpointer function)
{
    (*static_cast<std::function<void()>*>(function))();
    return G_SOURCE_REMOVE;
}

void After(int milliseconds, std::function<void()> function)
{
    g_timeout_add_full(G_PRIORITY_DEFAULT, milliseconds, &CallOnce,
                       new std::function<void()>(std::move(function)),
                       [](gpointer data) { delete static_cast<std::function<void()>*>(data); });
}

/// Runs the function in the host's main loop, which must end by the host's own call.
void InHostLoop(std::function<void()> function)
{
    bool ended = false;
    After(0, [&] {
        function();
        After(50, [&] {
            ended = true;
            gtk_main_quit();
        });
    });
    gtk_main();
    EXPECT_TRUE(ended) << "the host's loop ended early";
}

class HostTest : public testing::Test
{
protected:
    void SetUp() override
    {
        QZwxInit(nullptr, m_started);
        ASSERT_TRUE(m_started);
        m_window = gtk_window_new(GTK_WINDOW_TOPLEVEL);
        m_box = gtk_box_new(GTK_ORIENTATION_VERTICAL, 0);
        gtk_window_set_default_size(GTK_WINDOW(m_window), 300, 200);
        gtk_container_add(GTK_CONTAINER(m_window), m_box);
        gtk_widget_show_all(m_window);
    }
    void TearDown() override
    {
        if (m_window) DestroyWindow();
        EXPECT_TRUE(wxTopLevelWindows.empty());
        QZwxTerminate(m_started);
    }
    void DestroyWindow()
    {
        gtk_widget_destroy(m_window);
        m_window = nullptr;
    }

    bool m_started = false;
    GtkWidget* m_window = nullptr;
    GtkWidget* m_box = nullptr;
};

using HostWindow = HostTest;
using EmbeddedView = HostTest;
using Look = HostTest;
using Toolkit = HostTest;

double Brightness(const GdkRGBA& color)
{
    return (color.red + color.green + color.blue) / 3;
}

GdkRGBA TextColor(GtkWidget* widget)
{
    GtkStyleContext* style = gtk_widget_get_style_context(widget);
    GdkRGBA color{};
    gtk_style_context_get_color(style, gtk_style_context_get_state(style), &color);
    return color;
}

/// The pixel at this place as the widget draws itself.
wxColour PixelOf(GtkWidget* widget, int x, int y)
{
    gtk_container_check_resize(GTK_CONTAINER(gtk_widget_get_toplevel(widget)));
    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, x + 1, y + 1);
    cairo_t* cairo = cairo_create(surface);
    gtk_widget_draw(widget, cairo);
    cairo_destroy(cairo);
    cairo_surface_flush(surface);
    const unsigned char* row =
        cairo_image_surface_get_data(surface) + y * cairo_image_surface_get_stride(surface);
    const guint32 pixel = reinterpret_cast<const guint32*>(row)[x];
    cairo_surface_destroy(surface);
    return wxColour((pixel >> 16) & 255, (pixel >> 8) & 255, pixel & 255);
}
}  // namespace

TEST_F(HostWindow, OneParentForAllWidgetsOfAWindow)
{
    EXPECT_EQ(platform::HostParent(nullptr), nullptr);
    wxWindow* parent = platform::HostParent(m_box);
    ASSERT_TRUE(parent);
    EXPECT_EQ(platform::HostParent(m_window), parent);
    EXPECT_EQ(platform::HostParent(parent), parent);
    EXPECT_EQ(platform::HostParent(nullptr), parent);
    EXPECT_EQ(parent->GetSize(), wxSize(300, 200));

    platform::ReleaseHostParent(m_box);
    EXPECT_FALSE(wxTopLevelWindows.empty()) << "the other widget still uses it";
    platform::ReleaseHostParent(m_window);
    EXPECT_TRUE(wxTopLevelWindows.empty());
    EXPECT_TRUE(gtk_widget_get_visible(m_window));
}

TEST_F(HostWindow, OtherPointers)
{
    GObject* noWidget = G_OBJECT(gtk_adjustment_new(0, 0, 0, 0, 0, 0));
    EXPECT_EQ(platform::HostParent(noWidget), nullptr);
    g_object_unref(g_object_ref_sink(noWidget));

    GtkWidget* loose = gtk_label_new("in no window");
    EXPECT_EQ(platform::HostParent(loose), nullptr);
    g_object_unref(g_object_ref_sink(loose));

    wxFrame* frame = new wxFrame(nullptr, wxID_ANY, "");
    wxPanel* panel = new wxPanel(frame);
    EXPECT_EQ(platform::HostParent(panel), panel);
    EXPECT_EQ(platform::HostView(panel), panel);
    EXPECT_EQ(platform::HostParent(frame->GetHandle()), frame);

    frame->Destroy();
    EXPECT_EQ(platform::HostParent(nullptr), nullptr) << "a window on its way out is no parent";
    delete frame;
}

TEST_F(HostWindow, HolderReleasesOnlyWhatItOwns)
{
    wxWindowHandleHolder borrowed;
    wxWindow* parent = borrowed.SetupHandle(m_window, false, wxCLASSINFO(wxWindow)[0]);
    borrowed.CleanupHandle();
    EXPECT_EQ(borrowed.m_window, nullptr);
    EXPECT_EQ(platform::HostParent(nullptr), parent);

    wxWindowHandleHolder owner;
    owner.m_ownsWindow = true;
    EXPECT_EQ(owner.SetupHandle(m_window, false, wxCLASSINFO(wxWindow)[0]), parent);
    owner.CleanupHandle();
    EXPECT_TRUE(wxTopLevelWindows.empty());
}

TEST_F(EmbeddedView, FollowsItsHostAndTakesText)
{
    wxWindow* view = platform::HostView(m_box);
    ASSERT_TRUE(view);
    EXPECT_EQ(platform::HostView(m_box), view);
    wxPanel* content = new wxPanel(view);
    wxTextCtrl* field = new wxTextCtrl(content, wxID_ANY, "", wxPoint(10, 10), wxSize(120, 22));

    EXPECT_TRUE(WaitFor([&] { return content->GetSize() == wxSize(300, 200); }));
    gtk_window_resize(GTK_WINDOW(m_window), 420, 260);
    EXPECT_TRUE(WaitFor([&] { return content->GetSize() == wxSize(420, 260); }));

    gdk_window_focus(gtk_widget_get_window(m_window), GDK_CURRENT_TIME);
    field->SetFocus();
    ASSERT_TRUE(WaitFor([&] { return gtk_widget_is_focus(field->GetHandle()); }));
    wxUIActionSimulator().Text("a4");
    EXPECT_TRUE(WaitFor([&] { return field->GetValue() == "a4"; })) << field->GetValue();

    platform::ReleaseHostParent(m_box);
    EXPECT_TRUE(wxTopLevelWindows.empty());
    EXPECT_EQ(gtk_container_get_children(GTK_CONTAINER(m_box)), nullptr);
}

TEST_F(EmbeddedView, TabReachesWhatHasJustOpened)
{
    auto* content = new wxPanel(platform::HostView(m_box));
    auto* first = new wxTextCtrl(content, wxID_ANY);
    ASSERT_TRUE(WaitFor([&] { return gtk_widget_get_mapped(first->GetHandle()); }));
    content->OnInternalIdle();
    gtk_widget_grab_focus(first->GetHandle());
    auto* next = new wxTextCtrl(content, wxID_ANY);
    g_signal_emit_by_name(m_window, "move-focus", GTK_DIR_TAB_FORWARD);
    EXPECT_TRUE(gtk_widget_is_focus(next->GetHandle()));

    platform::ReleaseHostParent(m_box);
    g_signal_emit_by_name(m_window, "move-focus", GTK_DIR_TAB_FORWARD);
}

TEST_F(EmbeddedView, FillsAContainerOfTheToolkitToo)
{
    wxFrame* frame = new wxFrame(nullptr, wxID_ANY, "");
    wxPanel* container = new wxPanel(frame);
    frame->SetClientSize(420, 260);
    frame->Show();
    wxPanel* content = new wxPanel(platform::HostView(container), wxID_ANY, wxPoint(0, 0), wxSize(50, 50));
    const auto fills = [&](const wxSize& size) {
        return WaitFor([&] { return container->GetSize() == size && content->GetSize() == size; });
    };
    EXPECT_TRUE(fills({420, 260}));
    frame->SetClientSize(500, 300);
    EXPECT_TRUE(fills({500, 300}));

    platform::ReleaseHostParent(container);
    frame->SetClientSize(300, 200);
    EXPECT_TRUE(WaitFor([&] { return container->GetSize() == wxSize(300, 200); }));
    EXPECT_EQ(content->GetSize(), wxSize(500, 300)) << "the library may be gone";
    delete frame;
}

TEST_F(EmbeddedView, OpensDialogsOverItsHost)
{
    wxWindow* view = platform::HostView(m_box);
    InHostLoop([&] {
        for (int result : {41, 42}) {
            wxDialog dialog(view, wxID_ANY, "Settings");
            After(100, [&] {
                EXPECT_EQ(gtk_window_get_transient_for(GTK_WINDOW(dialog.GetHandle())), GTK_WINDOW(m_window));
                EXPECT_TRUE(gtk_window_get_modal(GTK_WINDOW(dialog.GetHandle())));
                dialog.EndModal(result);
            });
            EXPECT_EQ(dialog.ShowModal(), result);
        }
    });
}

TEST_F(EmbeddedView, GoesWithItsHostsWindow)
{
    new wxTextCtrl(platform::HostView(m_box), wxID_ANY, "text");
    ASSERT_TRUE(WaitFor([&] { return gtk_widget_get_realized(m_window); }));
    DestroyWindow();
    EXPECT_TRUE(wxTopLevelWindows.empty());
}

TEST_F(EmbeddedView, GoesWithItsContainer)
{
    const wxWindowRef view(platform::HostView(m_box));
    gtk_widget_destroy(m_box);
    EXPECT_FALSE(view);
}

TEST_F(EmbeddedView, OutlivesTheDialogThatItShowsWhileItsHostGoes)
{
    const wxWindowRef view(platform::HostView(m_box));
    const wxWindowRef button(new wxButton(view, wxID_ANY, "Open"));
    InHostLoop([&] {
        wxDialog dialog(button, wxID_ANY, "Settings");
        After(100, [&] {
            DestroyWindow();
            platform::ReleaseHostParent(nullptr);
        });
        EXPECT_EQ(dialog.ShowModal(), wxID_CANCEL);
        EXPECT_TRUE(button) << "its method, which showed the dialog, is still at work";
    });
    EXPECT_TRUE(WaitFor([&] { return !view && !button; }));
}

TEST_F(EmbeddedView, EndsDialogsThatStandOverOneAnotherWhenItsHostGoes)
{
    const wxWindowRef view(platform::HostView(m_box));
    InHostLoop([&] {
        wxDialog outer(view, wxID_ANY, "Settings");
        outer.CallAfter([&] {
            wxDialog inner(&outer, wxID_ANY, "Details");
            After(100, [&] {
                DestroyWindow();
                platform::ReleaseHostParent(nullptr);
            });
            EXPECT_EQ(inner.ShowModal(), wxID_CANCEL);
        });
        EXPECT_EQ(outer.ShowModal(), wxID_CANCEL);
    });
    EXPECT_TRUE(WaitFor([&] { return !view; }));
}

TEST_F(Toolkit, NestedFunctionsReportTheirExceptions)
{
    InHostLoop([] {
        const auto fail = [] { throw std::runtime_error("inside"); };
        EXPECT_THROW(platform::RunNested(fail), std::runtime_error);
    });
}

TEST_F(Toolkit, AHostThatQuitsEndsItsDialogsAndItsLoop)
{
    for (const bool overAnother : {false, true}) {
        int code = wxID_OK;
        int ticks = 0;
        After(0, [&] {
            wxDialog outer(nullptr, wxID_ANY, "Settings");
            outer.CallAfter([&] {
                if (!overAnother) return After(50, &gtk_main_quit);
                wxDialog passing(&outer, wxID_ANY, "Passing");
                After(50, [&] { passing.EndModal(wxID_OK); });
                EXPECT_EQ(passing.ShowModal(), wxID_OK);
                EXPECT_TRUE(outer.IsModal()) << "that was no quit";
                wxDialog inner(&outer, wxID_ANY, "Details");
                After(50, &gtk_main_quit);
                EXPECT_EQ(inner.ShowModal(), wxID_CANCEL);
            });
            code = outer.ShowModal();
            After(1000, [&] { ++ticks; });
        });
        gtk_main();
        EXPECT_EQ(code, wxID_CANCEL);
        EXPECT_EQ(ticks, 0) << "the host's loop has ended at once";
        WaitFor([&] { return ticks > 0; });
    }
}

TEST_F(Toolkit, AHostThatQuitsUnderAMessageBoxOfGtkEndsAfterIt)
{
    int ticks = 0;
    After(0, [&] {
        GtkWidget* box = gtk_dialog_new();
        After(50, &gtk_main_quit);
        After(100, [&] { gtk_dialog_response(GTK_DIALOG(box), GTK_RESPONSE_OK); });
        platform::RunNested([&] { gtk_dialog_run(GTK_DIALOG(box)); });
        gtk_widget_destroy(box);
        After(1000, [&] {
            ++ticks;
            if (gtk_main_level() > 0) gtk_main_quit();
        });
    });
    gtk_main();
    EXPECT_EQ(ticks, 0) << "the host's loop has ended at once";
    WaitFor([&] { return ticks > 0; });
}

TEST_F(Toolkit, ProgramsGiveTheirExitCode)
{
    InHostLoop([] {
        EXPECT_EQ(
            platform::RunProgram("sh", {"-c", "test \"$1\" = 'a \"b\" $c' && exit 7", "sh", "a \"b\" $c"}),
            7);
        EXPECT_EQ(platform::RunProgram("/no/such/program", {}), -1);
    });
}

TEST_F(Toolkit, ImageHandlersOfTheHostStay)
{
    wxImage::AddHandler(new wxPNGHandler);
    InitDLL(nullptr);
    InitDLL(nullptr);
    EXPECT_TRUE(wxImage::FindHandler(wxBITMAP_TYPE_JPEG));
    for (int i = 0; i < 4; ++i)
        CleanDLL();  // two more than there were starts
    EXPECT_FALSE(wxImage::FindHandler(wxBITMAP_TYPE_JPEG));
    EXPECT_TRUE(wxImage::FindHandler(wxBITMAP_TYPE_PNG));
    EXPECT_TRUE(wxTheApp) << "this test's own start still counts";
}

TEST_F(Look, ControlsAreSmall)
{
    wxDialog dialog(nullptr, wxID_ANY, "Settings");
    platform::UseLibraryLook(&dialog);
    wxBoxSizer* column = new wxBoxSizer(wxVERTICAL);
    dialog.SetSizer(column);
    const std::pair<const char*, wxWindow*> controls[] = {
        {"button", new wxButton(&dialog, wxID_ANY, "OK")},
        {"field", new wxTextCtrl(&dialog, wxID_ANY, "A4")},
        {"spin", new wxSpinCtrl(&dialog, wxID_ANY, "1")},
        {"choice", new wxChoice(&dialog, wxID_ANY)},
        {"combobox", new wxComboBox(&dialog, wxID_ANY, "Plain paper")},
    };
    for (const auto& [name, control] : controls)
        column->Add(control);
    dialog.Fit();
    dialog.Show();
    WaitFor([&] { return gtk_widget_get_mapped(dialog.GetHandle()); });
    for (const auto& [name, control] : controls) {
        EXPECT_GE(control->GetSize().y, 21) << name;
        EXPECT_LE(control->GetSize().y, 24) << name;
    }
}

TEST_F(Look, StaysLightInADarkDesktop)
{
    GtkSettings* settings = gtk_settings_get_default();
    g_object_set(settings, "gtk-application-prefer-dark-theme", TRUE, nullptr);
    GtkWidget* hostLabel = gtk_label_new("Host");
    gtk_container_add(GTK_CONTAINER(m_box), hostLabel);

    wxDialog dialog(nullptr, wxID_ANY, "Settings", wxDefaultPosition, wxSize(200, 200));
    platform::UseLibraryLook(&dialog);
    wxStaticText* plain = new wxStaticText(&dialog, wxID_ANY, "Paper size:");
    wxStaticText* red = new wxStaticText(&dialog, wxID_ANY, "Conflict");
    red->SetForegroundColour(*wxRED);
    wxListCtrl* list = new wxListCtrl(&dialog, wxID_ANY, wxPoint(0, 50), wxSize(100, 100), wxLC_REPORT);
    dialog.Show();
    WaitFor([&] { return gtk_widget_get_mapped(dialog.GetHandle()); });

    EXPECT_LT(Brightness(TextColor(plain->GetHandle())), 0.1);
    EXPECT_EQ(TextColor(red->GetHandle()).red, 1) << "a color set on a control wins";
    EXPECT_EQ(PixelOf(dialog.GetHandle(), 190, 190), wxColour(236, 236, 236));
    EXPECT_EQ(list->GetBackgroundColour(), *wxWHITE);
    EXPECT_GT(Brightness(TextColor(hostLabel)), 0.8) << "the host's windows stay dark";
    g_object_set(settings, "gtk-application-prefer-dark-theme", FALSE, nullptr);
}

TEST_F(Look, PaintsOverTheNativeWidget)
{
    wxDialog dialog(nullptr, wxID_ANY, "Settings");
    wxChoice* choice = new wxChoice(&dialog, wxID_ANY, wxDefaultPosition, wxSize(100, 24));
    platform::PaintAfterNative(choice, [](wxDC& dc) {
        dc.SetPen(*wxTRANSPARENT_PEN);
        dc.SetBrush(*wxRED_BRUSH);
        dc.DrawRectangle(10, 5, 10, 10);
        dc.DrawText("Glossy", 25, 5);
    });
    dialog.Show();
    WaitFor([&] { return gtk_widget_get_mapped(choice->GetHandle()); });
    EXPECT_EQ(PixelOf(choice->GetHandle(), 15, 10), *wxRED);
}

TEST_F(Look, AGrayFieldLeavesTheTipToWhatIsAroundIt)
{
    wxDialog dialog(nullptr, wxID_ANY, "Settings");
    platform::UseLibraryLook(&dialog);
    auto* control = new wxPanel(&dialog);
    auto* field = new wxTextCtrl(control, wxID_ANY);
    control->SetToolTip("Disabled, because of Slip sheets: Off");
    field->SetToolTip("(1-9999)");
    dialog.Show();
    WaitFor([&] { return gtk_widget_get_mapped(field->GetHandle()); });
    GtkTooltip* tip = GTK_TOOLTIP(g_object_new(GTK_TYPE_TOOLTIP, nullptr));
    for (const bool enabled : {true, false}) {
        control->Enable(enabled);
        gboolean shows = false;
        g_signal_emit_by_name(field->GetHandle(), "query-tooltip", 0, 0, false, tip, &shows);
        EXPECT_EQ(static_cast<bool>(shows), enabled);
    }
    g_object_unref(tip);
}

TEST_F(Look, EnterPressesTheDefaultButtonBeforeAnyOtherKey)
{
    wxDialog dialog(nullptr, wxID_ANY, "Settings");
    platform::UseLibraryLook(&dialog);
    auto* field = new wxPanel(&dialog);
    auto* next = new wxButton(&dialog, wxID_ANY, "Next");
    int presses = 0;
    next->Bind(wxEVT_BUTTON, [&](wxCommandEvent&) { ++presses; });
    next->SetDefault();
    dialog.Show();
    field->SetFocus();
    WaitFor([&] { return gtk_widget_get_mapped(next->GetHandle()); });
    for (const int expected : {1, 2}) {
        g_signal_emit_by_name(dialog.GetHandle(), "activate-default");
        EXPECT_EQ(presses, expected);
    }
    next->Disable();
    g_signal_emit_by_name(dialog.GetHandle(), "activate-default");
    EXPECT_EQ(presses, 2);
}

TEST_F(Look, GroupHotKeysAreAltWithALetterOrDigit)
{
    struct Case {
        wxChar key;
        bool alt, control, hot;
    };
    for (const Case& c :
         {Case{'M', true, false, true}, Case{'3', true, false, true}, Case{'M', false, false, false},
          Case{'M', true, true, false}, Case{'-', true, false, false}}) {
        wxKeyEvent event(wxEVT_CHAR_HOOK);
        event.m_uniChar = c.key;
        event.SetAltDown(c.alt);
        event.SetControlDown(c.control);
        wxUniChar letter;
        EXPECT_EQ(platform::GroupHotKey(event, letter), c.hot) << c.key << c.alt << c.control;
        EXPECT_EQ(letter == c.key, c.hot);
    }
}

TEST_F(HostTest, PrintDataFromThePrintSetup)
{
    struct Bridge : platform::_wxMacCarbonPrintData {
        explicit Bridge(const platform::PrintSetup& setup) { m_setup = setup; }
    };
    struct Case {
        platform::PrintSetup setup;
        wxPrintOrientation orientation;
        bool color;
        wxSize paper;
        wxPaperSize id;
    };
    const Case cases[] = {
        {{1, 1, "", 596, 842}, wxPORTRAIT, true, {210, 297}, wxPAPER_A4},
        {{2, 3, "grayscale", 612, 792}, wxPORTRAIT, false, {215, 279}, wxPAPER_LETTER},
        {{3, 4, "Color", 596, 842}, wxLANDSCAPE, true, {210, 297}, wxPAPER_A4},
    };
    for (const Case& c : cases) {
        wxPrintData data;
        data.SetColour(true);
        EXPECT_TRUE(Bridge(c.setup).TransferTo(data));
        EXPECT_EQ(data.GetNoCopies(), c.setup.copies);
        EXPECT_EQ(data.GetOrientation(), c.orientation);
        EXPECT_EQ(data.GetColour(), c.color);
        EXPECT_EQ(data.GetPaperSize(), c.paper);
        EXPECT_EQ(data.GetPaperId(), c.id);
    }
}
