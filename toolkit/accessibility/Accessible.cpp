#include "Accessible.h"

#include "Elements.h"
#include "Views.h"

#include <gtk/gtk.h>

#include <wx/window.h>

namespace accessibility
{
namespace
{
constexpr char kSpeakingPart[] = "vyxjp-speaking-part";

/// That of the widget that takes the window's focus.
AtkObject* GetObject(wxWindow* window)
{
    InstallViews();
    return gtk_widget_get_accessible(window->IsTopLevel() ? window->GetHandle() : window->GetConnectWidget());
}

AtkObject* GetSpeaker(wxWindow* window)
{
    AtkObject* object = GetObject(window);
    while (void* part = g_object_get_data(G_OBJECT(object), kSpeakingPart))
        object = ATK_OBJECT(part);
    return object;
}

void AnnounceStates(AtkObject* object, Answers& answers)
{
    const unsigned states = answers.GetStates();
    ForEachAtkState(states ^ std::exchange(answers.announcedStates, states),
                    [&](AtkStateType changed, bool differs) {
                        if (!differs) return;
                        ForEachAtkState(states, [&](AtkStateType state, bool on) {
                            if (state == changed) atk_object_notify_state_change(object, state, on);
                        });
                    });
}

void AnnounceSelection(AtkObject* object, const Answers& answers)
{
    // GTK speaks for its own text fields.
    if (!ATK_IS_SELECTION(object)) return;
    g_signal_emit_by_name(object, "selection-changed");
    AtkObject* current =
        answers.GetWindow()->HasFocus() ? RefElement(object, {answers.GetCurrentRow()}) : nullptr;
    if (!current) return;
    g_signal_emit_by_name(object, "active-descendant-changed", current);
    g_object_unref(current);
}
}  // namespace

void Expose(wxWindow* window, Role role, Widget* widget, Items* items)
{
    AtkObject* object = GetObject(window);
    Answers& answers = Answers::Make(object, window);
    answers.widget = widget;
    answers.items = items;
    atk_object_set_role(object, ToAtkRole(role));
}

void SetName(wxWindow* window, const wxString& name)
{
    atk_object_set_name(GetSpeaker(window), name.utf8_str());
}

void SetValue(wxWindow* window, const wxString& value)
{
    Answers::Make(GetObject(window), window).value = value;
    Announce(window, Change::Value);
}

void SetSpeakingPart(wxWindow* composite, wxWindow* part)
{
    g_object_set_data_full(G_OBJECT(GetObject(composite)), kSpeakingPart, g_object_ref(GetObject(part)),
                           g_object_unref);
}

void Announce(wxWindow* window, Change change)
{
    AtkObject* object = GetSpeaker(window);
    Answers* answers = Answers::Of(object);
    if (!answers || !answers->GetWindow()) return;
    switch (change) {
        case Change::States:
            return AnnounceStates(object, *answers);
        case Change::Value:
        case Change::Selection:
            return AnnounceSelection(object, *answers);
        case Change::Rows:
            return g_signal_emit_by_name(object, "visible-data-changed");
    }
}
}  // namespace accessibility
