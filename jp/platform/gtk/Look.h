// The library's own look: small, light controls in its windows under any desktop theme, while the host's
// windows keep theirs. Main thread only, but for FontPoints.
#pragma once

#include <functional>

#include <wx/colour.h>
#include <wx/gdicmn.h>
#include <wx/settings.h>

class wxDC;
class wxKeyEvent;
class wxWindow;
struct wxVisualAttributes;

namespace platform
{
/// Call it for every top-level window right after it exists, before its children are made: they are measured
/// with this look.
void UseLibraryLook(wxWindow* top);

/// The toolkit's font size for texts of this many pixels at normal density. Wherever a font is made, the size
/// is given in pixels through this function.
constexpr double FontPoints(double size)
{
    return size * 0.75;
}

/// How much larger than usual the desktop wants its texts.
double TextScale();

/// For drawing code, in place of the desktop's color.
wxColour LookColor(wxSystemColour color);

/// For a control's GetDefaultAttributes: the toolkit's own builds a whole widget each time it is asked.
wxVisualAttributes LookAttributes(const wxWindow& control);

/// The size in which GTK draws a text in this window. Asking the window itself makes GTK work out its style.
wxSize MeasureLabel(const wxWindow& window, const wxString& text);

/// GTK measures a label that may wrap several times over.
void NeverWrap(wxWindow* label);

/// Shows or hides the colored frame of a text field while it has the focus.
void SetFocusRing(wxWindow* field, bool show);

/// Takes frame, padding and background from a text field that is one part of a drawn field.
void MakeBare(wxWindow* field);

/// Calls the function after each native drawing of the widget, in the widget's coordinates.
void PaintAfterNative(wxWindow* window, std::function<void(wxDC&)> paint);

/// Alt with a letter or digit selects a group.
bool GroupHotKey(const wxKeyEvent& event, wxUniChar& letter);
}  // namespace platform
