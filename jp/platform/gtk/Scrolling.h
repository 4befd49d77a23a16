// Scrolling without a word on the host's terminal.
#pragma once

class wxRect;
class wxWindow;

namespace platform
{
/// wxWindow::ScrollWindow for a window with hidden children. wxWidgets 3.2.2 tries to move those too, which
/// GTK refuses with a line on the host's terminal for each; they get their place when they are shown. Nor
/// does it tell GTK that the others have moved, which would put them back when something in them changes its
/// size.
void ScrollQuietly(wxWindow& window, int dx, int dy, const wxRect* rect);
/// A press of a mouse button is being handled. Unlike the state of the mouse, it is certain: a tap can be
/// over by now.
bool IsHandlingPress();
}  // namespace platform
