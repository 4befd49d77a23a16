#include "UIBitmaps.h"

#include "jp/jobproperties/specialview/PageColours.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"

#include <algorithm>

#include <wx/dcclient.h>

namespace
{
constexpr int kScrollStep = 10;
constexpr int kWheelStep = 120;
constexpr int kTitleGap = 6;
constexpr int kTitleSize = 12;
}  // namespace

UIBitmaps::UIBitmaps(wxWindow* parent)
    : wxScrolledCanvas(parent, wxID_ANY, wxDefaultPosition, wxDefaultSize, wxBORDER_SIMPLE | wxHSCROLL)
{
    SetBackgroundColour(wxColour(kViewBackground));
    SetFont(UIFontOfSize(kTitleSize));
    SetScrollRate(kScrollStep, 0);
    accessibility::Expose(this, accessibility::Role::List, nullptr, this);

    Bind(wxEVT_PAINT, &UIBitmaps::OnPaint, this);
    Bind(wxEVT_KEY_DOWN, &UIBitmaps::OnKeyDown, this);
    Bind(wxEVT_SIZE, [this](wxSizeEvent& event) {
        event.Skip();
        CallAfter(&UIBitmaps::UpdateView);
    });
    Bind(wxEVT_MOUSEWHEEL, [this](wxMouseEvent& event) {
        const int direction = event.GetWheelAxis() == wxMOUSE_WHEEL_VERTICAL ? -1 : 1;
        ScrollBy(direction * event.GetWheelRotation() * kWheelStep / event.GetWheelDelta());
    });
}

void UIBitmaps::SetItems(LayoutInfo layout)
{
    m_layout = std::move(layout);
    SetVirtualSize(m_layout.GetWidth(), 0);
}

// ---------------------------------------------------------------------- What is in sight

int UIBitmaps::GetViewLeft() const
{
    return GetViewStart().x * kScrollStep;
}

wxRect UIBitmaps::GetBitmapRect(int item) const
{
    return {m_layout.GetLeft(item) - GetViewLeft(), LayoutInfo::kSpace, m_layout.GetItemWidth(item),
            kBitmapHeight + kTitleGap + GetCharHeight()};
}

/// Every kind of scrolling ends here, some before the new position is stored.
void UIBitmaps::ScrollWindow(int, int, const wxRect*)
{
    Refresh();
    CallAfter(&UIBitmaps::UpdateView);
}

void UIBitmaps::UpdateView()
{
    const ItemRange visible = m_layout.GetVisibleItems(GetViewLeft(), GetClientSize().x);
    if (visible == m_visible) return;
    m_visible = visible;
    const ItemRange& held = m_buffer.GetItems();
    if (m_buffer.UpdateBuffer(visible, m_layout.GetCount())) {
        m_bitmaps.erase(m_bitmaps.begin(), m_bitmaps.lower_bound(held.first));
        m_bitmaps.erase(m_bitmaps.lower_bound(held.end), m_bitmaps.end());
    }

    // Those in sight and the ones behind them, then backwards.
    std::vector<int> missing;
    for (int item = visible.first; item < held.end; ++item)
        if (!m_bitmaps.count(item)) missing.push_back(item);
    for (int item = visible.first - 1; item >= held.first; --item)
        if (!m_bitmaps.count(item)) missing.push_back(item);
    RequestBitmaps(missing);
}

void UIBitmaps::BitmapCallback(int item, const wxBitmap& bitmap)
{
    if (!m_buffer.GetItems().Contains(item)) return;
    m_bitmaps[item] = bitmap;
    if (m_visible.Contains(item)) RefreshRect(GetBitmapRect(item));
}

accessibility::Item UIBitmaps::GetAccessibleItem(int row, int) const
{
    return {accessibility::Role::ListItem, GetBitmapTitle(row), 0,
            m_visible.Contains(row) ? GetBitmapRect(row) : wxRect()};
}

// ---------------------------------------------------------------------- Drawing

void UIBitmaps::OnPaint(wxPaintEvent&)
{
    wxPaintDC dc(this);
    dc.SetFont(GetFont());
    dc.SetTextForeground(*wxBLACK);
    const ItemRange visible = m_layout.GetVisibleItems(GetViewLeft(), GetClientSize().x);
    for (int item = visible.first; item < visible.end; ++item)
        DrawItem(dc, item);
}

void UIBitmaps::DrawItem(wxDC& dc, int item) const
{
    const wxRect cell = GetBitmapRect(item);
    int titleTop = cell.y + kTitleGap;
    if (const auto held = m_bitmaps.find(item); held != m_bitmaps.end()) {
        dc.DrawBitmap(held->second, cell.GetPosition());
        titleTop += held->second.GetHeight();
    }
    wxString title = GetBitmapTitle(item);
    UIText::GetDottedText(dc, title, cell.width);
    dc.DrawText(title, cell.x + (cell.width - dc.GetTextExtent(title).x) / 2, titleTop);
}

// ---------------------------------------------------------------------- Keys

void UIBitmaps::ScrollBy(int pixels)
{
    Scroll(std::max(GetViewLeft() + pixels, 0) / kScrollStep, 0);
}

void UIBitmaps::OnKeyDown(wxKeyEvent& event)
{
    switch (PlainKeyCode(event)) {
        case WXK_LEFT:
        case WXK_UP:
            return ScrollBy(-kScrollStep);
        case WXK_RIGHT:
        case WXK_DOWN:
            return ScrollBy(kScrollStep);
        case WXK_PAGEUP:
            return ScrollBy(-GetClientSize().x);
        case WXK_PAGEDOWN:
            return ScrollBy(GetClientSize().x);
        case WXK_HOME:
            return ScrollBy(-GetViewLeft());
        case WXK_END:
            return ScrollBy(m_layout.GetWidth());
        default:
            event.Skip();
    }
}
