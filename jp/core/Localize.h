// Texts in the language of the session. The window layer knows the languages; what lies below asks through this
// hook and shows the English text until the hook is set.
#pragma once

#include <functional>

#include "jp/core/String.h"

String Localize(const String& text);

/// An empty function takes the hook away.
void SetLocalizer(std::function<String(const String&)> localizer);
