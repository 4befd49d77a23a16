/*
 * Provides the frame of a job-view panel and leaves the contents to derived classes through
 * GetContentSize, DrawPanel and GetTooltip. After a change of contents they call UpdateScrollBars,
 * which takes the new size and queues a repaint of strip and area. Painting reads the scroll
 * offset at that time, so scrolling needs no more than a repaint. DrawTitle has a default that a
 * panel with columns can replace.
 */
#include "JPUIJobViewBase.h"

#include "PagePicture.h"
#include "jp/jobproperties/specialview/PageColors.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/framework/UIContainer_X.h"

#include <wx/dcclient.h>
#include <wx/settings.h>

namespace
{
constexpr int kTitleHeight = 22;
constexpr int kLinePadding = 6;

// Stays out of the focus order; its painting is bound from outside, in the constructor of
// JPUIJobViewBase.
class TitleStrip : public wxWindow
{
public:
    explicit TitleStrip(wxWindow* parent)
        : wxWindow(parent, wxID_ANY, wxDefaultPosition, {-1, kTitleHeight}, wxFULL_REPAINT_ON_RESIZE)
    {
        SetCanFocus(false);
    }
    bool AcceptsFocus() const override { return false; }
};

class JPJobViewPanel : public wxScrolledCanvas
{
public:
    JPJobViewPanel(wxWindow* parent, std::function<void()> scrolled)
        : wxScrolledCanvas(parent, wxID_ANY, wxDefaultPosition, wxDefaultSize,
                           wxBORDER_NONE | wxFULL_REPAINT_ON_RESIZE),
          m_scrolled(std::move(scrolled))
    {
        SetScrollRate(UIContainer_X::kScrollStep, UIContainer_X::kScrollStep);
    }

    /// Only while there is something for the keys to scroll to.
    bool AcceptsFocusFromKeyboard() const override { return GetVirtualSize() != GetClientSize(); }
    // The base class would shift the pixels on screen. Here all is painted again, and the callback
    // lets the title strip and a following panel keep up.
    void ScrollWindow(int, int, const wxRect*) override
    {
        Refresh();
        m_scrolled();
    }

private:
    const std::function<void()> m_scrolled;
};

int GetTextHeight(const wxWindow& window, const wxFont& font)
{
    int height = 0;
    window.GetTextExtent(L" ", nullptr, &height, nullptr, nullptr, &font);
    return height;
}
}  // namespace

JPUIJobViewBase::JPUIJobViewBase(long session, wxWindow* parent, int width, JPJobMediaView& view)
    : JPUIBase(session, parent),
      m_mediaView(view),
      m_pTitleStrip(new TitleStrip(this)),
      m_pPageArea(new JPJobViewPanel(this,
                                     [this] {
                                         m_pTitleStrip->Refresh();
                                         // Looked up at each scroll, so it may be set after
                                         // construction.
                                         if (onScroll) onScroll();
                                     })),
      m_nRowHeight(GetTextHeight(*this, GetTitleFont().Bold()) + kLinePadding)
{
    // The largest page with its caption, above a scroll bar.
    m_pPageArea->SetMinSize(
        {width, kLargestPageEdge + m_nRowHeight + wxSystemSettings::GetMetric(wxSYS_HSCROLL_Y, this)});
    m_pPageArea->SetBackgroundColour(wxColour(kViewBackground));
    m_pTitleStrip->SetBackgroundColour(wxColour(kViewBackground));
    accessibility::Expose(m_pPageArea, accessibility::Role::Table, nullptr, this);

    auto* column = new wxBoxSizer(wxVERTICAL);
    column->Add(m_pTitleStrip, 0, wxEXPAND);
    column->Add(m_pPageArea, 1, wxEXPAND);
    SetSizer(column);

    m_pTitleStrip->Bind(wxEVT_PAINT, &JPUIJobViewBase::OnPaintTitle, this);
    m_pPageArea->Bind(wxEVT_PAINT, &JPUIJobViewBase::OnPaintArea, this);
    m_pPageArea->Bind(wxEVT_MOTION, &JPUIJobViewBase::OnMouseMove, this);
    // Entering counts as moving, so that the tip is right before the first motion.
    m_pPageArea->Bind(wxEVT_ENTER_WINDOW, &JPUIJobViewBase::OnMouseMove, this);
}

void JPUIJobViewBase::SetMediaView(bool media, const String& title)
{
    // Goes back to the start on a change of mode alone; a refresh in the same mode keeps the
    // user's place.
    if (std::exchange(m_bMediaView, media) != media) m_pPageArea->Scroll(0, 0);
    m_strTitle = title;
    // An area without a title still gets a name for screen readers, that of the parent.
    accessibility::SetName(m_pPageArea, title.empty() ? GetParent()->GetName() : wxString(title));
}

wxPoint JPUIJobViewBase::GetScrollOffset() const
{
    // The view start of a scrolled window counts in scroll steps; this gives pixels.
    return m_pPageArea->CalcUnscrolledPosition({0, 0});
}

void JPUIJobViewBase::UpdateScrollBars()
{
    m_pPageArea->SetVirtualSize(GetContentSize());
    // The tip may describe something that is gone; the next mouse move sets it again.
    m_pPageArea->UnsetToolTip();
    m_pPageArea->Refresh();
    m_pTitleStrip->Refresh();
    accessibility::Announce(m_pPageArea, accessibility::Change::Rows);
}

void JPUIJobViewBase::OnMouseMove(wxMouseEvent& event)
{
    event.Skip();
    const wxString tip = GetTooltip(event.GetPosition());
    if (tip != m_pPageArea->GetToolTipText()) m_pPageArea->SetToolTip(tip);
}

// ---------------------------------------------------------------------- Drawing

wxFont JPUIJobViewBase::GetTitleFont()
{
    return UIFontOfSize(kSubHeaderFontSize);
}

void JPUIJobViewBase::OnPaintTitle(wxPaintEvent&)
{
    wxPaintDC dc(m_pTitleStrip);
    dc.SetFont(GetTitleFont());
    dc.SetTextForeground(GetFaintColor());
    DrawTitle(dc);
    dc.SetPen(*wxWHITE_PEN);
    dc.DrawLine(0, kTitleHeight - 1, m_pTitleStrip->GetSize().x, kTitleHeight - 1);
}

void JPUIJobViewBase::DrawTitle(wxDC& dc)
{
    DrawTitleAt(dc, m_strTitle, kMargin);
}

void JPUIJobViewBase::DrawTitleAt(wxDC& dc, const wxString& title, int x) const
{
    dc.DrawText(title, x, (kTitleHeight - dc.GetCharHeight()) / 2);
}

void JPUIJobViewBase::OnPaintArea(wxPaintEvent&)
{
    // The context is not shifted by the scroll offset, so DrawPanel has to subtract it.
    wxPaintDC dc(m_pPageArea);
    dc.SetFont(m_pPageArea->GetFont());
    dc.SetTextForeground(*wxBLACK);
    DrawPanel(dc);
}

void JPUIJobViewBase::DrawRows(wxDC& dc, int count, int offset,
                               const std::function<void(int, int)>& draw) const
{
    const wxSize size = m_pPageArea->GetClientSize();
    dc.SetPen(*wxWHITE_PEN);
    // With rows 21 high, an offset of 50 and an area 40 high, the first row is 50 / 21 = 2 with
    // its top at -8, then 3 at 13 and 4 at 34; row 5 would start at 105, beyond 90.
    for (int row = offset / m_nRowHeight; row < count && row * m_nRowHeight < offset + size.y; ++row) {
        const int top = row * m_nRowHeight - offset;
        draw(row, top);
        dc.DrawLine(0, top + m_nRowHeight - 1, size.x, top + m_nRowHeight - 1);
    }
}

void JPUIJobViewBase::DrawRowText(wxDC& dc, const wxString& text, int x, int top) const
{
    dc.DrawText(text, x, top + (m_nRowHeight - dc.GetCharHeight()) / 2);
}
