// The objects that stand for drawn parts: rows, cells, tabs. One is made when a client asks for it and goes
// when nobody holds it; it keeps nothing but its place, so its texts are never stale.
#pragma once

#include "Answers.h"

namespace accessibility
{
/// A new reference; null when the owner, which must have Answers, has no such part.
AtkObject* RefElement(AtkObject* owner, Place place);

/// The name of the one action that parts and drawn widgets have.
inline constexpr char kPressAction[] = "click";
}  // namespace accessibility
