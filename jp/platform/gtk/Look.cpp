#include "Look.h"

#include "LookParts.h"
#include "jp/platform/Locale.h"

#include <algorithm>
#include <gtk/gtk.h>

#include <wx/app.h>
#include <wx/button.h>
#include <wx/dcgraph.h>
#include <wx/event.h>
#include <wx/window.h>

namespace
{
constexpr const char* kNoRingClass = "vyxjp-no-ring";
constexpr const char* kBareClass = "vyxjp-bare";

struct ColorRow {
    wxSystemColour color;
    unsigned char red, green, blue;
};

constexpr ColorRow kColors[] = {
    {wxSYS_COLOUR_WINDOW, 255, 255, 255},       {wxSYS_COLOUR_WINDOWTEXT, 0, 0, 0},
    {wxSYS_COLOUR_HIGHLIGHT, 56, 117, 215},     {wxSYS_COLOUR_HIGHLIGHTTEXT, 255, 255, 255},
    {wxSYS_COLOUR_BTNFACE, 236, 236, 236},      {wxSYS_COLOUR_3DLIGHT, 245, 245, 245},
    {wxSYS_COLOUR_BTNSHADOW, 181, 181, 181},    {wxSYS_COLOUR_3DDKSHADOW, 110, 110, 110},
    {wxSYS_COLOUR_ACTIVEBORDER, 200, 200, 200}, {wxSYS_COLOUR_GRAYTEXT, 150, 150, 150},
};

GtkCssProvider* AddStyle(const char* css)
{
    GtkCssProvider* provider = gtk_css_provider_new();
    // GTK calls a style property deprecated, on the terminal, unless somebody listens.
    const auto report = +[](GtkCssProvider*, GtkCssSection*, GError* error, gpointer) {
        if (error->code != GTK_CSS_PROVIDER_ERROR_DEPRECATED) g_warning("%s", error->message);
    };
    g_signal_connect(provider, "parsing-error", G_CALLBACK(report), nullptr);
    gtk_css_provider_load_from_data(provider, css, -1, nullptr);
    gtk_style_context_add_provider_for_screen(gdk_screen_get_default(), GTK_STYLE_PROVIDER(provider),
                                              GTK_STYLE_PROVIDER_PRIORITY_APPLICATION);
    return provider;
}

/// The toolkit measures the least height of its buttons once, outside any window of ours: it is shown another
/// one for that moment. Buttons of a host on the same toolkit are higher by themselves.
void LowerLeastButton()
{
    GtkCssProvider* low = AddStyle("buttonbox { -GtkButtonBox-child-min-height: 22; }");
    wxButton::GetDefaultSize();
    gtk_style_context_remove_provider_for_screen(gdk_screen_get_default(), GTK_STYLE_PROVIDER(low));
    g_object_unref(low);
}

void AddStyleOnce()
{
    static const bool added = [] {
        LowerLeastButton();
        AddStyle(platform::kLibraryStyle);
        platform::LightenListHeaders();
        return true;
    }();
    (void)added;
}

using Paint = std::function<void(wxDC&)>;

gboolean OnDrawn(GtkWidget*, cairo_t* cairo, gpointer paint)
{
    cairo_save(cairo);
    {
        wxGCDC dc(wxGraphicsRenderer::GetDefaultRenderer()->CreateContextFromNativeContext(cairo));
        (*static_cast<Paint*>(paint))(dc);
    }
    cairo_restore(cairo);
    return false;
}

void DeletePaint(gpointer paint, GClosure*)
{
    delete static_cast<Paint*>(paint);
}

/// The toolkit tells GTK the order of Tab when it is idle. Until then GTK passes over what is new in a
/// window.
void BringTabOrderUpToDate(wxWindow& window)
{
    window.OnInternalIdle();
    for (wxWindow* child : window.GetChildren())
        if (child->IsShown() && !child->IsTopLevel()) BringTabOrderUpToDate(*child);
}

void OnFocusMoves(GtkWidget* widget, GtkDirectionType, gpointer top)
{
    BringTabOrderUpToDate(*static_cast<wxWindow*>(top));
    // Arrows go by the places of the buttons, which GTK works out when it draws next.
    gtk_container_check_resize(GTK_CONTAINER(widget));
}

/// GTK shows the default button pressed for a quarter of a second before it clicks it. What is typed
/// meanwhile would still go to what the button leaves, and another Enter nowhere.
void OnEnter(GtkWindow* window, gpointer top)
{
    GtkWidget* focus = gtk_window_get_focus(window);
    if (!GTK_IS_BUTTON(gtk_window_get_default_widget(window))) return;
    if (focus && gtk_widget_get_receives_default(focus)) return;
    g_signal_stop_emission_by_name(window, "activate-default");
    // After what the key before has begun. When that asks something, this one was not meant as an answer.
    static_cast<wxWindow*>(top)->CallAfter([window] {
        GtkWidget* holder = gtk_grab_get_current();
        GtkWidget* button = gtk_window_get_default_widget(window);
        const bool isCovered = holder && gtk_widget_get_toplevel(holder) != GTK_WIDGET(window);
        if (!isCovered && button && gtk_widget_is_sensitive(button)) gtk_button_clicked(GTK_BUTTON(button));
    });
    wxTheApp->ProcessPendingEvents();
}
}  // namespace

void platform::UseLibraryLook(wxWindow* top)
{
    AddStyleOnce();
    gtk_style_context_add_class(gtk_widget_get_style_context(top->GetHandle()), kLibraryClass);

    // The style sheet alone would leave the toolkit measuring texts in the desktop's font.
    wxFont font = top->GetFont();
    font.SetFractionalPointSize(FontPoints(11));
    top->SetFont(font);

    // A view in a host's window hears of keys there, as long as it lives.
    GClosure* follow = g_cclosure_new(G_CALLBACK(&OnFocusMoves), top, nullptr);
    g_object_watch_closure(G_OBJECT(top->GetHandle()), follow);
    g_signal_connect_closure(gtk_widget_get_toplevel(top->GetHandle()), "move-focus", follow, false);
    if (top->IsTopLevel()) g_signal_connect(top->GetHandle(), "activate-default", G_CALLBACK(&OnEnter), top);
    top->Bind(wxEVT_CREATE, [](wxWindowCreateEvent& event) {
        AdaptControl(event.GetWindow());
        event.Skip();
    });
}

double platform::TextScale()
{
    constexpr double kUsualResolution = 96;
    return std::max(1.0, gdk_screen_get_resolution(gdk_screen_get_default()) / kUsualResolution);
}

wxColour platform::LookColor(wxSystemColour color)
{
    for (const ColorRow& row : kColors)
        if (row.color == color) return wxColour(row.red, row.green, row.blue);
    return wxSystemSettings::GetColour(color);
}

wxVisualAttributes platform::LookAttributes(const wxWindow& control)
{
    return {control.GetParent()->GetFont(), LookColor(wxSYS_COLOUR_WINDOWTEXT),
            LookColor(wxSYS_COLOUR_BTNFACE)};
}

wxSize platform::MeasureLabel(const wxWindow& window, const wxString& text)
{
    // The toolkit tells GTK whole points only.
    wxFont font = window.GetFont();
    font.SetPointSize(static_cast<int>(font.GetFractionalPointSize()));
    wxSize size;
    wxGetTopLevelParent(window.GetParent())
        ->GetTextExtent(text.empty() ? wxString(" ") : text, &size.x, &size.y, nullptr, nullptr, &font);
    return {text.empty() ? 0 : size.x, size.y};
}

void platform::NeverWrap(wxWindow* label)
{
    gtk_label_set_line_wrap(GTK_LABEL(label->GetHandle()), false);
}

void platform::SetFocusRing(wxWindow* field, bool show)
{
    GtkStyleContext* style = gtk_widget_get_style_context(field->GetHandle());
    show ? gtk_style_context_remove_class(style, kNoRingClass)
         : gtk_style_context_add_class(style, kNoRingClass);
}

void platform::MakeBare(wxWindow* field)
{
    gtk_style_context_add_class(gtk_widget_get_style_context(field->GetHandle()), kBareClass);
}

void platform::PaintAfterNative(wxWindow* window, std::function<void(wxDC&)> paint)
{
    const auto paintWithFont = [window, paint = std::move(paint)](wxDC& dc) {
        dc.SetFont(window->GetFont());
        dc.SetTextForeground(LookColor(wxSYS_COLOUR_WINDOWTEXT));
        paint(dc);
    };
    g_signal_connect_data(window->GetHandle(), "draw", G_CALLBACK(&OnDrawn), new Paint(paintWithFont),
                          &DeletePaint, G_CONNECT_AFTER);
}

bool platform::GroupHotKey(const wxKeyEvent& event, wxUniChar& letter)
{
    const wxUniChar key = event.GetUnicodeKey();
    if (!event.AltDown() || event.ControlDown() || !(IsLetter(key) || IsDigit(key))) return false;
    letter = key;
    return true;
}
