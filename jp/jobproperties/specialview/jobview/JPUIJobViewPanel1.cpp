/*
 * Shows either the page of the job in the middle of the area or a list of names, depending on
 * IsMediaView. The list scrolls sideways by itself but takes its vertical offset from the panel
 * given to Follow, so both lists stay level. GetNameRect turns a row into a rectangle of the area,
 * and the hit test, the tips and the accessible items build on it. Names are matched to jobs by
 * their index in the current selection.
 */
#include "JPUIJobViewPanel1.h"

#include "JPJobMediaView.h"
#include "PageTexts.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"

#include <wx/dc.h>

namespace
{
constexpr int kWidth = 224;
/// Before each name, for the mark of a job that must be processed again.
constexpr int kMarkWidth = 18;
constexpr int kLeastPageMargin = 2;
}  // namespace

JPUIJobViewPanel1::JPUIJobViewPanel1(long session, wxWindow* parent, JPJobMediaView& view)
    : JPUIJobViewBase(session, parent, kWidth, view)
{
    // Names are measured and drawn in the area's font, and the row height was taken from this same
    // font.
    GetPageArea().SetFont(GetTitleFont().Bold());
    GetPageArea().Bind(wxEVT_LEFT_DCLICK, [this](wxMouseEvent& event) {
        if (const int row = GetRowAt(event.GetPosition()); row >= 0) PressAccessibleItem(row, 0);
    });
}

void JPUIJobViewPanel1::SetSettings(const Strings& names)
{
    m_names = names;
    UpdateScrollBars();
}

void JPUIJobViewPanel1::Follow(JPUIJobViewBase& values)
{
    m_pValues = &values;
    // A repaint is enough, as the offset is read while painting.
    values.onScroll = [this] { GetPageArea().Refresh(); };
}

// ---------------------------------------------------------------------- Geometry

wxSize JPUIJobViewPanel1::GetContentSize() const
{
    if (IsMediaView()) return {0, 0};
    // A height of 0 asks for no vertical scrolling here.
    return {kMargin + kMarkWidth + GetStringsMaxWidth(m_names, &GetPageArea()), 0};
}

wxRect JPUIJobViewPanel1::GetPageRect() const
{
    const wxSize size = JPJobMediaView::GetPageBitmapSize(m_mediaView.GetPageInfo().m_jobPageInfo);
    wxSize margin = (GetPageArea().GetClientSize() - size) / 2;
    // In an area 224 wide a page of 124 gets a margin of 50; one of 240 would get -8, which is
    // raised to 2, so its left edge stays in sight.
    margin.IncTo({kLeastPageMargin, kLeastPageMargin});
    return {wxPoint(margin.x, margin.y), size};
}

int JPUIJobViewPanel1::GetVerticalOffset() const
{
    return m_pValues ? m_pValues->GetScrollOffset().y : 0;
}

wxRect JPUIJobViewPanel1::GetNameRect(int row) const
{
    return {kMargin + kMarkWidth - GetScrollOffset().x, row * GetRowHeight() - GetVerticalOffset(),
            GetStringSize(m_names[row], &GetPageArea()).x, GetRowHeight()};
}

int JPUIJobViewPanel1::GetRowAt(const wxPoint& point) const
{
    const int row = (point.y + GetVerticalOffset()) / GetRowHeight();
    const bool exists = !IsMediaView() && row >= 0 && row < static_cast<int>(m_names.size());
    // The bounds are tested first, because GetNameRect indexes m_names.
    return exists && GetNameRect(row).Contains(point) ? row : -1;
}

void JPUIJobViewPanel1::DrawPanel(wxDC& dc)
{
    if (IsMediaView())
        return m_mediaView.DrawPage(dc, GetPageRect().GetPosition(), m_mediaView.GetPageInfo().m_jobPageInfo);

    const std::vector<int> jobs = Session().GetSelectedJobs();
    const wxBitmap& mark = SharedBitmaps::GetReripBitmap(false);
    const int x = kMargin - GetScrollOffset().x;
    DrawRows(dc, static_cast<int>(m_names.size()), GetVerticalOffset(), [&](int row, int top) {
        // The names date from the last SetSettings while the selection is read now, so the lengths
        // may differ.
        if (row < static_cast<int>(jobs.size()) && Session().JobNeedsRerip(jobs[row]))
            dc.DrawBitmap(mark, x, top + (GetRowHeight() - mark.GetHeight()) / 2, true);
        DrawRowText(dc, m_names[row], x + kMarkWidth, top);
    });
}

// ---------------------------------------------------------------------- Tips and screen readers

wxString JPUIJobViewPanel1::GetPageTip() const
{
    String tip;
    // Index 0 is the job's own page; the strip's entries are asked for as entry + 1.
    GetMixedMediaToolTips(*this, m_mediaView.GetPageInfo(), 0, {}, tip);
    return tip;
}

wxString JPUIJobViewPanel1::GetTooltip(const wxPoint& point) const
{
    if (IsMediaView()) return GetPageRect().Contains(point) ? GetPageTip() : wxString();
    const int row = GetRowAt(point);
    // Adding the offset back makes the test independent of scrolling: a name 210 wide ends at 28 +
    // 210 - 1 = 237, beyond a panel of 224, and gets a tip.
    const bool isCut = row >= 0 && GetNameRect(row).GetRight() + GetScrollOffset().x >= GetSize().x;
    return isCut ? m_names[row] : String();
}

int JPUIJobViewPanel1::GetAccessibleRowCount() const
{
    return IsMediaView() ? 1 : static_cast<int>(m_names.size());
}

accessibility::Item JPUIJobViewPanel1::GetAccessibleItem(int row, int) const
{
    if (IsMediaView()) return {accessibility::Role::Cell, GetPageTip(), 0, GetPageRect()};
    return {accessibility::Role::Cell, m_names[row], 0,
            GetNameRect(row).Intersect(GetPageArea().GetClientRect())};
}

bool JPUIJobViewPanel1::PressAccessibleItem(int row, int)
{
    const std::vector<int> jobs = Session().GetSelectedJobs();
    if (IsMediaView() || row >= static_cast<int>(jobs.size())) return false;
    Session().GetMainUI().SelectJob(jobs[row]);
    return true;
}
