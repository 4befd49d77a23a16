/*
 * Scrolls a window's children while one known GTK complaint is held back, then confirms their new
 * places to GTK; also tells whether a button press is the event now being handled.
 */
#include "Scrolling.h"

#include <cstring>
#include <gtk/gtk.h>

#include <wx/window.h>

void platform::ScrollQuietly(wxWindow& window, int dx, int dy, const wxRect* rect)
{
    // Other critical messages of GTK still reach the default handler.
    const auto filter = [](const char* domain, GLogLevelFlags level, const char* message, gpointer) {
        if (!std::strstr(message, "gtk_widget_set_allocation"))
            g_log_default_handler(domain, level, message, nullptr);
    };
    const guint handler = g_log_set_handler("Gtk", G_LOG_LEVEL_CRITICAL, filter, nullptr);
    // The qualified name bypasses virtual dispatch, so an override of ScrollWindow may call this
    // without recursion.
    window.wxWindow::ScrollWindow(dx, dy, rect);
    g_log_remove_handler("Gtk", handler);

    const auto keepPlace = [](GtkWidget* child, gpointer) {
        GtkAllocation place;
        gtk_widget_get_allocation(child, &place);
        const bool hasPlace = place.width > 1;  // new ones get theirs when GTK lays the page out
        if (hasPlace && gtk_widget_get_visible(child)) gtk_widget_size_allocate(child, &place);
    };
    gtk_container_foreach(GTK_CONTAINER(window.m_wxwindow), keepPlace, nullptr);
}

bool platform::IsHandlingPress()
{
    // GTK hands out a copy, or null outside event handling, so it must be freed here.
    GdkEvent* event = gtk_get_current_event();
    const bool isPress = event && event->type == GDK_BUTTON_PRESS;
    if (event) gdk_event_free(event);
    return isPress;
}
