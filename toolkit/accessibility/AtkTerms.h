// Our roles and states in the terms of ATK, and small helps with its types.
#pragma once

#include "Accessible.h"

#include <atk/atk.h>

namespace accessibility
{
/// The name of the one action that drawn widgets and their parts have.
inline constexpr char kPressAction[] = "click";

/// The states that ATK has one for one.
inline constexpr std::pair<State, AtkStateType> kAtkStates[] = {
    {kChecked, ATK_STATE_CHECKED},
    {kSelected, ATK_STATE_SELECTED},
    {kExpandable, ATK_STATE_EXPANDABLE},
    {kExpanded, ATK_STATE_EXPANDED},
};

AtkRole ToAtkRole(Role role);

/// Signals the states that differ from those told last, and makes them the ones told.
void TellStates(AtkObject* object, unsigned& told, unsigned states);

/// A caller of ATK only borrows a text, so the object keeps it until the next one under the same key.
const char* Lend(void* object, const char* key, const wxString& text);

void AddInterface(GType type, GType interface, GInterfaceInitFunc init);
}  // namespace accessibility
