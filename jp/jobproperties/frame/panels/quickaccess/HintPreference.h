// Whether the user has yet to close the hint of the quick-access page. Each host application remembers that
// for itself, and some kinds of host never show the hint.
#pragma once

#include "jp/jobproperties/jpmanager/UiType.h"

namespace HintPreference
{
bool IsDue(JP_UI_TYPE type);
/// When that cannot be stored, the hint comes again.
void Dismiss(JP_UI_TYPE type);
}  // namespace HintPreference
