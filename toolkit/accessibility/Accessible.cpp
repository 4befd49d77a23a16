/*
 * Finds the accessible object that stands for a window and stores there what screen readers are
 * told. Expose attaches an Answers to the object of the window itself, while names, descriptions
 * and announcements go to its speaker, the part at the end of a chain that SetSpeakingPart builds.
 * That link must therefore be made first, since a name set earlier stays on the composite.
 */
#include "Accessible.h"

#include "Announcements.h"
#include "Answers.h"
#include "Views.h"

#include <gtk/gtk.h>

#include <wx/notebook.h>
#include <wx/window.h>

namespace accessibility
{
namespace
{
constexpr char kSpeakingPart[] = "vyxjp-speaking-part";

/// The one that takes the window's focus.
GtkWidget* GetWidget(wxWindow* window)
{
    return window->IsTopLevel() ? window->GetHandle() : window->GetConnectWidget();
}

AtkObject* GetObject(wxWindow* window)
{
    InstallViews();
    return gtk_widget_get_accessible(GetWidget(window));
}

AtkObject* GetSpeaker(wxWindow* window)
{
    AtkObject* object = GetObject(window);
    // Follows parts of parts, so a composite may lie within another. The links must not form a
    // ring, or this would not end.
    while (void* part = g_object_get_data(G_OBJECT(object), kSpeakingPart))
        object = ATK_OBJECT(part);
    return object;
}
}  // namespace

std::vector<int> Items::GetAccessibleSelectedRows() const
{
    const int row = GetAccessibleCurrentRow();
    return row < 0 ? std::vector<int>() : std::vector<int>{row};
}

void Expose(wxWindow* window, Role role, Widget* widget, Items* items)
{
    InstallViews();
    AtkObject* object = GetObjectFor(GetWidget(window), role);
    Answers& answers = Answers::Make(object, window);
    answers.widget = widget;
    answers.items = items;
    answers.role = role;
    // The states at this moment are the baseline with which TellClients compares the first change.
    answers.told.states = answers.GetStates();
    atk_object_set_role(object, ToAtkRole(role));
}

void SetName(wxWindow* window, const wxString& name)
{
    // ATK would announce the same name anew, and it would be spoken.
    AtkObject* object = GetSpeaker(window);
    const wxScopedCharBuffer text = name.utf8_str();
    // Compares the field itself, not atk_object_get_name as GetName does, whose result may be a
    // fallback that was never set.
    if (g_strcmp0(object->name, text) != 0) atk_object_set_name(object, text);
}

wxString GetName(wxWindow* window)
{
    const char* name = atk_object_get_name(GetSpeaker(window));
    return wxString::FromUTF8(name ? name : "");
}

void SetDescription(wxWindow* window, const wxString& text)
{
    AtkObject* object = GetSpeaker(window);
    const wxScopedCharBuffer description = text.utf8_str();
    if (g_strcmp0(object->description, description) == 0) return;
    // ATK tells of no first description, but clients may have asked and remembered that there is none.
    if (!object->description) atk_object_set_description(object, "");
    atk_object_set_description(object, description);
}

void SetSpeakingPart(wxWindow* composite, wxWindow* part)
{
    g_object_set_data_full(G_OBJECT(GetObject(composite)), kSpeakingPart, g_object_ref(GetObject(part)),
                           g_object_unref);
}

void HideTabs(wxNotebook* pages)
{
    gtk_notebook_set_show_tabs(GTK_NOTEBOOK(pages->GetHandle()), false);
}

void Announce(wxWindow* window, Change change)
{
    TellClients(GetSpeaker(window), change);
}
}  // namespace accessibility
