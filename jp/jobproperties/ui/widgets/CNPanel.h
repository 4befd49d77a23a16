// A panel of fields. Tab enters it also when it was disabled as its window opened: that is when the toolkit
// settles the way of Tab, and it leaves out whatever takes no focus then.
#pragma once

#include <wx/panel.h>

class CNPanel : public wxPanel
{
public:
    using wxPanel::wxPanel;

    bool AcceptsFocusFromKeyboard() const override { return true; }
};
