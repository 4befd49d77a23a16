// The signals by which clients hear that a window has changed.
#pragma once

#include "Accessible.h"

#include <atk/atk.h>

namespace accessibility
{
/// States at once; all else when the event in hand is over, and only if a client has asked about the object.
void TellClients(AtkObject* object, Change change);
}  // namespace accessibility
