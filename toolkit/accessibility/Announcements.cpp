#include "Announcements.h"

#include "Elements.h"

#include <wx/window.h>

namespace accessibility
{
namespace
{
/// Windows don't say where rows came or went, so it is told as if at the end.
void TellRows(AtkObject* object, Answers& answers)
{
    const int now = answers.GetRowCount();
    const int before = *std::exchange(answers.told.rowCount, now);
    if (now > before) g_signal_emit_by_name(object, "row-inserted", before, now - before);
    if (now < before) g_signal_emit_by_name(object, "row-deleted", now, before - now);
    g_signal_emit_by_name(object, "visible-data-changed");
}

void TellCurrentItem(AtkObject* object, const Answers& answers, bool moved)
{
    AtkObject* current = RefElement(object, answers.GetCurrentPlace());
    if (!current) return;
    if (moved && answers.GetWindow()->HasFocus())
        g_signal_emit_by_name(object, "active-descendant-changed", current);
    TellElementStates(current);
    g_object_unref(current);
}

void TellWhatIsDue(AtkObject* object, Answers& answers)
{
    Answers::Due due = std::exchange(answers.due, {});
    if (!answers.GetWindow()) return;
    // A refresh sets again what is set already, and it would be spoken again.
    const Answers::Selection selection = answers.GetSelection();
    due.selection = due.selection && !(selection == answers.told.selection);
    answers.told.selection = selection;
    if (due.rows) TellRows(object, answers);
    if (due.selection) g_signal_emit_by_name(object, "selection-changed");
    TellCurrentItem(object, answers, due.selection);
}
}  // namespace

void TellClients(AtkObject* object, Change change)
{
    Answers* answers = Answers::Of(object);
    if (!answers || !answers->GetWindow()) return;
    if (change == Change::States) return TellStates(object, answers->told.states, answers->GetStates());
    if (change == Change::Value && ATK_IS_VALUE(object))
        return g_object_notify(G_OBJECT(object), "accessible-value");
    // Only client areas have rows; GTK speaks for its own widgets.
    if (!answers->told.rowCount || !ATK_IS_TABLE(object)) return;

    Answers::Due& due = answers->due;
    if (!due.rows && !due.selection)
        answers->GetWindow()->CallAfter([object, answers] { TellWhatIsDue(object, *answers); });
    (change == Change::Rows ? due.rows : due.selection) = true;
}
}  // namespace accessibility
