// Lines of text in changing fonts and colors, with rules between them. It stands still and scrolls when the
// text is too large, or moves by itself like credits, resting under the pointer.
#pragma once

#include "toolkit/accessibility/Accessible.h"

#include <vector>

#include <wx/scrolwin.h>
#include <wx/timer.h>

/// From this line on, the text has this font and color.
struct T_Fonts {
    unsigned long line = 0;
    wxFont font;
    wxColour color;
};

class CNText : public wxScrolledCanvas, public accessibility::Items
{
public:
    CNText(wxWindow* parent, int id, const wxPoint& pos = wxDefaultPosition,
           const wxSize& size = wxDefaultSize, long style = 0);

    /// The line that is drawn as a rule.
    static wxString Rule() { return wxString(size_t{1}, L'\0'); }

    /// Call it after changing the members below.
    void UpdateUI();

    /// What follows a tab stands in a second column, which all lines share.
    wxArrayString m_arrLines;
    /// In the order of their lines.
    std::vector<T_Fonts> m_vFonts;
    /// 0 for none, wxVERTICAL for upward, wxHORIZONTAL for leftward.
    int m_nMotion = 0;

    /// Where the text starts at present, in client coordinates.
    wxPoint GetTextOrigin() const;
    wxSize GetTextSize() const { return m_textSize; }

    /// Still text can be scrolled with the keys.
    bool AcceptsFocus() const override { return m_nMotion == 0; }
    int GetAccessibleRowCount() const override { return static_cast<int>(m_lines.size()); }
    accessibility::Item GetAccessibleItem(int row, int column) const override;
    int GetAccessibleCurrentRow() const override { return m_nRead; }

private:
    struct Line {
        wxString text;
        wxFont font;
        wxColour color;
        wxRect rect;
    };

    void OnPaint(wxPaintEvent&);
    void OnTimer(wxTimerEvent&);
    void OnKeyDown(wxKeyEvent& event);
    int GetMotionStart() const;
    void DrawColumns(wxDC& dc, const Line& line, const wxPoint& at) const;

    std::vector<Line> m_lines;
    /// The line that screen readers have come to with the keys that scroll.
    int m_nRead = -1;
    wxSize m_textSize;
    /// Where the second column begins.
    int m_nColumn = 0;
    wxTimer m_timer;
    int m_nMotionPos;
    bool m_bUnderPointer = false;
};
