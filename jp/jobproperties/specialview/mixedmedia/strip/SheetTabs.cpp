/*
 * Shows two tabs in one line as a window that paints itself, and turns clicks, arrow keys and
 * accessibility presses into one choice. All three ways meet in PressAccessibleItem, which moves
 * the selection and then calls the owner back; SetSelection alone changes only what is shown.
 * Painting, hit testing, the best size and the accessible items all take their geometry from
 * GetRect, so a change there reaches them together.
 */
#include "SheetTabs.h"

#include "jp/jobproperties/ui/drawing/CUPaintDC.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"

#include <wx/dcbuffer.h>

namespace
{
constexpr int kTabsHeight = 30;
constexpr int kPadding = 20;
const wxColour kTabsOutline(200, 200, 200);
}  // namespace

SheetTabs::SheetTabs(wxWindow* parent, std::function<void(int)> choose)
    : wxWindow(parent, wxID_ANY), m_choose(std::move(choose))
{
    // wxAutoBufferedPaintDC in OnPaint requires this style.
    SetBackgroundStyle(wxBG_STYLE_PAINT);
    SetFont(VYXFont_DefaultBold());
    accessibility::Expose(this, accessibility::Role::TabList, nullptr, this);
    Bind(wxEVT_PAINT, &SheetTabs::OnPaint, this);
    Bind(wxEVT_KEY_DOWN, &SheetTabs::OnKeyDown, this);
    Bind(wxEVT_LEFT_DOWN, &SheetTabs::OnLeftDown, this);
    for (const auto type : {wxEVT_SET_FOCUS, wxEVT_KILL_FOCUS})
        Bind(type, [this](wxFocusEvent& event) {
            event.Skip();
            Refresh();
        });
}

void SheetTabs::SetTexts(const wxString& sheets, const wxString& pages)
{
    m_texts = {sheets, pages};
    // The widths follow the texts, so a best size computed for the old ones must be dropped.
    InvalidateBestSize();
    Refresh();
    accessibility::Announce(this, accessibility::Change::Rows);
}

void SheetTabs::SetSelection(int tab)
{
    m_selected = tab;
    Refresh();
    accessibility::Announce(this, accessibility::Change::Selection);
}

wxRect SheetTabs::GetRect(int tab) const
{
    // The two share one line.
    const auto width = [this](int n) { return GetTextExtent(m_texts[n]).x + 2 * kPadding; };
    // The second tab starts one pixel early so that the outlines coincide: with a first text 60
    // wide, width(0) is 100 and the second tab begins at 99.
    return {tab == 0 ? 0 : width(0) - 1, 0, width(tab), kTabsHeight};
}

wxSize SheetTabs::DoGetBestSize() const
{
    return {GetRect(1).GetRight() + 1, kTabsHeight};
}

accessibility::Item SheetTabs::GetAccessibleItem(int row, int) const
{
    return {accessibility::Role::Tab, m_texts[row], row == m_selected ? accessibility::State::kSelected : 0u,
            GetRect(row)};
}

bool SheetTabs::PressAccessibleItem(int row, int)
{
    // Pressing the tab that is already chosen calls nobody.
    if (row != m_selected) {
        SetSelection(row);
        m_choose(row);
    }
    return true;
}

/// The chosen tab joins the panel below it.
void SheetTabs::OnPaint(wxPaintEvent&)
{
    wxAutoBufferedPaintDC dc(this);
    const wxColour panel = GetParent()->GetBackgroundColour();
    dc.SetBackground(panel);
    dc.Clear();
    dc.SetFont(GetFont());
    dc.SetPen(wxPen(kTabsOutline));
    for (int tab = 0; tab < GetAccessibleRowCount(); ++tab) {
        wxRect rect = GetRect(tab);
        // One pixel more puts the lower outline at y = 30, below the best height, so the chosen
        // tab has no line towards the panel.
        if (tab == m_selected) rect.height += 1;
        dc.SetBrush(tab == m_selected ? panel : *wxWHITE);
        dc.DrawRectangle(rect);
        dc.DrawLabel(m_texts[tab], GetRect(tab), wxALIGN_CENTER);
        if (tab == m_selected && HasFocus())
            CUPaintDC::DrawFocus(&dc, rect.x + 3, 3, rect.GetRight() - 3, kTabsHeight - 4);
    }
}

void SheetTabs::OnKeyDown(wxKeyEvent& event)
{
    const int key = PlainKeyCode(event);
    if (key == WXK_LEFT || key == WXK_RIGHT)
        PressAccessibleItem(key == WXK_LEFT ? 0 : 1, 0);
    else
        event.Skip();
}

void SheetTabs::OnLeftDown(wxMouseEvent& event)
{
    event.Skip();
    SetFocus();
    for (int tab = 0; tab < GetAccessibleRowCount(); ++tab)
        if (GetRect(tab).Contains(event.GetPosition())) PressAccessibleItem(tab, 0);
}
