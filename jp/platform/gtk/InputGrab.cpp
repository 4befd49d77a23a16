#include "InputGrab.h"

#include <gtk/gtk.h>

#include <wx/window.h>

namespace
{
GdkSeat* SeatOf(GtkWidget* widget)
{
    return gdk_display_get_default_seat(gtk_widget_get_display(widget));
}

bool IsPressOutside(GtkWidget* popup, const GdkEvent& event)
{
    if (event.type != GDK_BUTTON_PRESS) return false;
    wxRect area(0, 0, gtk_widget_get_allocated_width(popup), gtk_widget_get_allocated_height(popup));
    gdk_window_get_origin(gtk_widget_get_window(popup), &area.x, &area.y);
    return !area.Contains(event.button.x_root, event.button.y_root);
}

bool IsManagedWindow(GtkWidget* widget)
{
    return GTK_IS_WINDOW(widget) && gtk_window_get_window_type(GTK_WINDOW(widget)) == GTK_WINDOW_TOPLEVEL;
}

bool IsTakenByDesktop(const GdkEvent& event)
{
    // Wayland answers a click outside the program by taking the pop-up off the screen.
    if (event.type == GDK_WINDOW_STATE)
        return event.window_state.new_window_state & GDK_WINDOW_STATE_WITHDRAWN;
    // A grab that goes to another window of the program comes back.
    return event.type == GDK_GRAB_BROKEN && !event.grab_broken.implicit && !event.grab_broken.grab_window;
}
}  // namespace

struct platform::InputGrab::Signals {
    static gboolean OnEvent(GtkWidget* popup, GdkEvent* event, InputGrab* grab)
    {
        if (!grab->m_hasDevices || !(IsPressOutside(popup, *event) || IsTakenByDesktop(*event))) return false;
        const auto onOutside = grab->m_onOutside;
        onOutside();
        return true;
    }

    static void OnOwnerHidden(GtkWidget*, InputGrab* grab)
    {
        if (!grab->m_hasDevices) return;
        const auto onOutside = grab->m_onOutside;
        onOutside();
    }

    static void OnGrabNotify(GtkWidget* popup, gboolean uncovered, InputGrab* grab)
    {
        GdkWindow* surface = gtk_widget_get_window(popup);
        if (uncovered) {
            gdk_window_raise(surface);
            return grab->TakeDevices();
        }
        // A child, a scroll bar say, may hold a grab of its own for a moment.
        GtkWidget* holder = gtk_grab_get_current();
        if (holder && gtk_widget_get_toplevel(holder) == popup) return;
        grab->ReleaseDevices();
        // A pop-up lies above all that the window manager places, and would hide the dialog.
        if (IsManagedWindow(holder)) gdk_window_lower(surface);
    }
};

platform::InputGrab::InputGrab(wxWindow* popup, std::function<void()> onOutside)
    : m_popup(popup), m_onOutside(std::move(onOutside))
{
    GtkWidget* widget = popup->GetHandle();
    gtk_widget_realize(widget);
    TakeDevices();
    gtk_grab_add(widget);
    g_signal_connect(widget, "event", G_CALLBACK(&Signals::OnEvent), this);
    g_signal_connect(widget, "grab-notify", G_CALLBACK(&Signals::OnGrabNotify), this);
    g_signal_connect(popup->GetParent()->GetHandle(), "unmap", G_CALLBACK(&Signals::OnOwnerHidden), this);
}

platform::InputGrab::~InputGrab()
{
    g_signal_handlers_disconnect_by_data(m_popup->GetHandle(), this);
    g_signal_handlers_disconnect_by_data(m_popup->GetParent()->GetHandle(), this);
    ReleaseDevices();
    gtk_grab_remove(m_popup->GetHandle());
}

void platform::InputGrab::TakeDevices()
{
    if (m_hasDevices) return;
    // Should the desktop refuse, the pop-up still gets all input that is meant for this program.
    GtkWidget* widget = m_popup->GetHandle();
    const auto show = [](GdkSeat*, GdkWindow*, void* popup) { static_cast<wxWindow*>(popup)->Show(); };
    gdk_seat_grab(SeatOf(widget), gtk_widget_get_window(widget), GDK_SEAT_CAPABILITY_ALL, true, nullptr,
                  nullptr, show, m_popup);
    m_hasDevices = true;
}

void platform::InputGrab::ReleaseDevices()
{
    if (m_hasDevices) gdk_seat_ungrab(SeatOf(m_popup->GetHandle()));
    m_hasDevices = false;
}
