// The objects that stand for drawn parts: rows, cells, column titles, tabs. One is made when a client first
// asks for it and stands for its place as long as the window lives. It keeps no text and no rectangle, so
// neither is ever stale.
#pragma once

#include "Answers.h"

namespace accessibility
{
/// A new reference; null when the owner, which must have Answers, has no such part.
AtkObject* RefElement(AtkObject* owner, Place place);
/// The same without a reference of its own.
AtkObject* GetElement(AtkObject* owner, Place place);

/// Signals how its states have changed since it was made, or since the last call.
void TellElementStates(AtkObject* element);
}  // namespace accessibility
