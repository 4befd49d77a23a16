// What the library's look is made of; windows use Look.h.
#pragma once

class wxWindow;

namespace platform
{
/// The style class of the library's top-level windows; every rule of the style sheet begins with it.
constexpr const char* kLibraryClass = "vyxjp";
extern const char* const kLibraryStyle;

/// Sets right what the style sheet can't reach: controls that the toolkit draws or measures itself.
void AdaptControl(wxWindow* control);

/// The same for the headers of lists, once for the process; those of the host's windows stay native.
void LightenListHeaders();
}  // namespace platform
