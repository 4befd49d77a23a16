// One of the two panels of the job view: a title strip, and below it an area that scrolls. In the media view
// it shows pictures of one job, else a row of texts for each of several. Points are those of the area.
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBase.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/scrolwin.h>

class JPJobMediaView;

class JPUIJobViewBase : public JPUIBase, public accessibility::Items
{
public:
    /// The view belongs to the pane. A width of -1 takes what is left.
    JPUIJobViewBase(long session, wxWindow* parent, int width, JPJobMediaView& view);

    void SetMediaView(bool media, const String& title);
    bool IsMediaView() const { return m_bMediaView; }
    const String& GetTitle() const { return m_strTitle; }
    wxScrolledCanvas& GetPageArea() const { return *m_pPageArea; }
    /// In pixels.
    wxPoint GetScrollOffset() const;
    /// Called when the area scrolls, perhaps before the offset is the new one.
    std::function<void()> onScroll;

    /// After what it shows has changed.
    void UpdateScrollBars();
    /// Empty where there is none.
    virtual wxString GetTooltip(const wxPoint& point) const = 0;

protected:
    static constexpr int kMargin = 10;

    virtual wxSize GetContentSize() const = 0;
    virtual void DrawPanel(wxDC& dc) = 0;
    virtual void DrawTitle(wxDC& dc);
    void DrawTitleAt(wxDC& dc, const wxString& title, int x) const;

    static wxFont GetTitleFont();
    static wxColour GetFaintColor() { return {140, 140, 140}; }
    /// The same in both panels, so that their rows stand level.
    int GetRowHeight() const { return m_nRowHeight; }
    /// Calls `draw(row, top)` for the rows in sight, and rules them off.
    void DrawRows(wxDC& dc, int count, int offset, const std::function<void(int, int)>& draw) const;
    void DrawRowText(wxDC& dc, const wxString& text, int x, int top) const;

    JPJobMediaView& m_mediaView;

private:
    void OnPaintTitle(wxPaintEvent& event);
    void OnPaintArea(wxPaintEvent& event);
    void OnMouseMove(wxMouseEvent& event);

    wxWindow* const m_pTitleStrip;
    wxScrolledCanvas* const m_pPageArea;
    const int m_nRowHeight;
    bool m_bMediaView = true;
    String m_strTitle;
};
