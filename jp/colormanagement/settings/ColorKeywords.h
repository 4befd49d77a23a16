// The keywords behind the color settings of IColorManagement.
#pragma once

#include "IColorManagement.h"

/// Null for CCK_NO_KEYWORD, and from CCK_INVALID on.
const wchar_t* GetColorKeyword(COLORCONTROLKEYS key);
/// Letter case does not count; CCK_INVALID for any other keyword.
COLORCONTROLKEYS GetColorKey(const String& keyword);

/// Those of the settings with two states: what stands for "on" among the options, and what for "off". Empty
/// when nothing does.
struct OnOffKeys {
    String on;
    String off;
};
OnOffKeys FindOnOffKeys(const Strings& options);
