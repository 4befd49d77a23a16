/*
 * Takes the system's GUI font and changes only size and weight, converting pixels to points.
 */
#include "Fonts.h"

#include "jp/platform/gtk/Look.h"

#include <wx/settings.h>

wxFont UIFontOfSize(int size, wxFontWeight weight)
{
    wxFont font = wxSystemSettings::GetFont(wxSYS_DEFAULT_GUI_FONT);
    font.SetFractionalPointSize(platform::FontPoints(size));
    font.SetWeight(weight);
    return font;
}
