#include "WindowPlace.h"

#include <gtk/gtk.h>

#include <wx/display.h>
#include <wx/menu.h>
#include <wx/toplevel.h>

void platform::OpenAt(wxTopLevelWindow& window, const wxRect& place, bool maximized)
{
    window.SetSize(place);
    window.Bind(wxEVT_SHOW, [&window, place](wxShowEvent& event) {
        event.Skip();
        // What was set before is only a proposal. The toolkit would skip a move to where it believes to be.
        if (event.IsShown()) gtk_window_move(GTK_WINDOW(window.GetHandle()), place.x, place.y);
    });
    if (!maximized) return;

    // A window that opens maximized has no other size yet, and would shrink to its least.
    window.Maximize();
    window.Bind(wxEVT_SIZE, [&window, place = place, opened = false](wxSizeEvent& event) mutable {
        event.Skip();
        if (place.IsEmpty()) return;
        if (window.IsMaximized())
            opened = true;
        else if (opened)
            window.CallAfter([&window, former = std::exchange(place, wxRect())] { window.SetSize(former); });
    });
}

wxPoint platform::FindMenuPlace(const wxMenu& menu, const wxWindow& owner, const wxRect& button)
{
    GtkRequisition size;
    gtk_widget_show(menu.m_menu);  // a hidden one has no size
    gtk_widget_get_preferred_size(menu.m_menu, nullptr, &size);
    gtk_widget_hide(menu.m_menu);
    const wxPoint below(button.x, button.y + button.height);
    const int end = wxDisplay(&owner).GetClientArea().GetBottom();
    return owner.ClientToScreen(below).y + size.height <= end ? below
                                                              : wxPoint(button.x, button.y - size.height);
}
