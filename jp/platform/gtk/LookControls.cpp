#include "Look.h"
#include "LookParts.h"

#include <gtk/gtk.h>

#include <wx/button.h>
#include <wx/dc.h>
#include <wx/listctrl.h>
#include <wx/renderer.h>
#include <wx/textctrl.h>
#include <wx/treectrl.h>

namespace
{
constexpr int kFieldHeight = 22;

/// Lists and trees take the desktop's colors, dark ones too. What was chosen for one control stays.
void Lighten(wxWindow* control)
{
    const wxVisualAttributes desktop = control->GetDefaultAttributes();
    if (control->GetBackgroundColour() == desktop.colBg)
        control->SetBackgroundColour(platform::LookColor(wxSYS_COLOUR_WINDOW));
    if (control->GetForegroundColour() == desktop.colFg)
        control->SetForegroundColour(platform::LookColor(wxSYS_COLOUR_WINDOWTEXT));
}

/// The toolkit hands a label such as "Cancel" to GTK by name, which shows it in the desktop's language.
void KeepOwnLabel(wxButton& button)
{
    gboolean byName = false;
    g_object_get(button.GetHandle(), "use-stock", &byName, nullptr);
    if (!byName) return;
    wxString label = button.GetLabel();
    label.Replace("&", "_");
    g_object_set(button.GetHandle(), "use-stock", false, "label", label.utf8_str().data(), nullptr);
}

bool InLibraryWindow(wxWindow* window)
{
    for (; window; window = window->GetParent())
        if (gtk_style_context_has_class(gtk_widget_get_style_context(window->GetHandle()),
                                        platform::kLibraryClass))
            return true;
    return false;
}

class HeaderRenderer : public wxDelegateRendererNative
{
public:
    using wxDelegateRendererNative::wxDelegateRendererNative;

    int DrawHeaderButton(wxWindow* window, wxDC& dc, const wxRect& rect, int flags,
                         wxHeaderSortIconType arrow, wxHeaderButtonParams* params) override
    {
        if (!InLibraryWindow(window))
            return wxDelegateRendererNative::DrawHeaderButton(window, dc, rect, flags, arrow, params);
        dc.SetBrush(platform::LookColor(wxSYS_COLOUR_WINDOW));
        dc.SetPen(*wxTRANSPARENT_PEN);
        dc.DrawRectangle(rect);
        dc.SetPen(platform::LookColor(wxSYS_COLOUR_ACTIVEBORDER));
        dc.DrawLine(rect.GetBottomLeft(), rect.GetBottomRight());
        dc.DrawLine(rect.GetTopRight(), rect.GetBottomRight());
        // Not through the native renderer: once the toolkit was stopped, it keeps calling a generic one that
        // is gone.
        return GetGeneric().DrawHeaderButtonContents(window, dc, rect, flags, arrow, params);
    }
};

/// Around a gray widget, a tip says why it is gray; that of its own, such as a range, is for those who can
/// use it.
gboolean OnToolTipAsked(GtkWidget* widget, int, int, gboolean, GtkTooltip*, gpointer)
{
    GtkWidget* outer = gtk_widget_get_parent(widget);
    while (outer && !gtk_widget_is_sensitive(outer) && !gtk_widget_get_has_tooltip(outer))
        outer = gtk_widget_get_parent(outer);
    // GTK asks the outer one next.
    if (outer && !gtk_widget_is_sensitive(outer)) g_signal_stop_emission_by_name(widget, "query-tooltip");
    return false;
}
}  // namespace

void platform::AdaptControl(wxWindow* control)
{
    g_signal_connect(control->GetHandle(), "query-tooltip", G_CALLBACK(&OnToolTipAsked), nullptr);
    const bool inList = dynamic_cast<wxListCtrl*>(control->GetParent());
    if (inList || dynamic_cast<wxListCtrl*>(control) || dynamic_cast<wxTreeCtrl*>(control)) Lighten(control);
    if (auto* button = dynamic_cast<wxButton*>(control)) KeepOwnLabel(*button);
    // Only its bar tells that a page or list goes on; GTK would hide that until the pointer moves.
    if (GTK_IS_SCROLLED_WINDOW(control->GetHandle()))
        gtk_scrolled_window_set_overlay_scrolling(GTK_SCROLLED_WINDOW(control->GetHandle()), false);

    // The toolkit counts the inner height of a text field twice, and more of it each time it measures again.
    const auto field = dynamic_cast<wxTextCtrl*>(control);
    if (field && field->IsSingleLine() && !field->HasFlag(wxBORDER_NONE) && field->GetMinHeight() < 0)
        field->SetMinSize(wxSize(field->GetMinWidth(), kFieldHeight));

    // Until it is told which character hides a password, GTK searches the fonts for one at each change of
    // style.
    if (field && GTK_IS_ENTRY(field->GetHandle())) {
        GtkEntry* entry = GTK_ENTRY(field->GetHandle());
        gtk_entry_set_invisible_char(entry, gtk_entry_get_invisible_char(entry));
    }
}

void platform::LightenListHeaders()
{
    // The toolkit owns the new one; the native one stays for it to call.
    wxRendererNative::Set(new HeaderRenderer(wxRendererNative::Get()));
}
