// One tile of the color flow: a colored panel with a title, which holds controls or two lines of text.
#pragma once

#include "ColorTexts.h"

#include <wx/panel.h>

class ColorSourceTile : public wxPanel
{
public:
    ColorSourceTile(wxWindow* parent, ColorTile tile);

    ColorTile GetTile() const { return m_tile; }
    void SetTitle(const wxString& title);
    /// The picture beside the title.
    void SetIcon(const char* name);
    void SetLines(const wxString& first, const wxString& second);
    /// Marks the tile where one of its choices differs between the two.
    void UpdateWarningIcon(const ColorPresetData& current, const ColorPresetData& reference);

private:
    void OnPaint(wxPaintEvent&);

    const ColorTile m_tile;
    wxString m_title;
    const char* m_icon;
    wxString m_lines[2];
    bool m_warns = false;
};
