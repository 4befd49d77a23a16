// Where windows and menus open, which window managers and GTK would rather decide themselves.
#pragma once

class wxMenu;
class wxPoint;
class wxRect;
class wxTopLevelWindow;
class wxWindow;

namespace platform
{
/// Call it once, before the window is shown. A maximized one has this place when it is made smaller again.
void OpenAt(wxTopLevelWindow& window, const wxRect& place, bool maximized);

/// The place for a menu beside a button, never over it: below, or above where the screen ends. Both are in
/// the owner's coordinates.
wxPoint FindMenuPlace(const wxMenu& menu, const wxWindow& owner, const wxRect& button);
}  // namespace platform
