// The wheel over a widget that scrolls nothing itself moves the page around it.
#pragma once

class wxMouseEvent;
class wxWindow;

/// False when nothing around the widget scrolls.
bool ScrollPage(wxWindow* widget, wxMouseEvent& wheel);

/// For a list, which would keep the wheel to itself also when it shows all of its rows. `rows` gets the
/// wheel, and `list` has the scroll bar; they can be one.
void ScrollPageWhenWhole(wxWindow* list, wxWindow* rows);
