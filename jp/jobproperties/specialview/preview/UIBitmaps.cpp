/*
 * Lays out, requests and paints thumbnails. LayoutBitmaps turns the items and the answers of the
 * hooks into a plan, the plan into cells, and the cells in sight into a buffer; UpdateBuffer then
 * drops the pictures outside it and requests the missing ones, which come back through
 * BitmapCallback. Scrolling takes a shorter path through UpdateView, which leaves the layout
 * alone. Pictures and expanded groups are kept by item number, so they must be renumbered when the
 * list shifts.
 */
#include "UIBitmaps.h"

#include "BitmapInfo.h"
#include "jp/jobproperties/specialview/PageColors.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/framework/UIContainer_X.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "jp/platform/gtk/Look.h"

#include <algorithm>

#include <wx/dcclient.h>

namespace
{
constexpr int kWheelStep = 120;
constexpr int kTitleGap = 6;
constexpr int kMediaNameGap = 5;
constexpr int kRowFoot = 8;

/// Of two entries that meet, the one that was moved stays.
template <class Value>
void MoveKeys(std::map<int, Value>& map, int from, int by)
{
    std::map<int, Value> moved;
    for (const auto& [key, value] : map)
        moved[key >= from ? key + by : key] = value;
    map.swap(moved);
}
}  // namespace

// Lays nothing out: RequestBitmaps is still pure while this base is being built, so the derived
// class sets things going with SetItems.
UIBitmaps::UIBitmaps(wxWindow* parent, wxOrientation orientation, const UIInfo& rows)
    : wxScrolledCanvas(parent, wxID_ANY, wxDefaultPosition, wxDefaultSize,
                       wxBORDER_SIMPLE | wxHSCROLL | wxVSCROLL),
      m_orientation(orientation),
      m_rows(rows)
{
    SetBackgroundColour(wxColour(kViewBackground));
    SetFont(UIFontOfSize(kSubHeaderFontSize));
    SetScrollRate(UIContainer_X::kScrollStep, IsVertical() ? UIContainer_X::kScrollStep : 0);
    accessibility::Expose(this, accessibility::Role::List, nullptr, this);

    Bind(wxEVT_PAINT, &UIBitmaps::OnPaint, this);
    Bind(wxEVT_KEY_DOWN, &UIBitmaps::OnKeyDown, this);
    Bind(wxEVT_MOUSEWHEEL, &UIBitmaps::OnWheel, this);
    Bind(wxEVT_SIZE, [this](wxSizeEvent& event) {
        event.Skip();
        // Put off until the size has settled. Of several calls that queue up, the first lays out
        // and the others find the client size unchanged in OnResized.
        CallAfter(&UIBitmaps::OnResized);
    });
}

// ---------------------------------------------------------------------- Items and layout

void UIBitmaps::SetItems(const BitmapInfo& items)
{
    m_pItems = &items;
    Reset();
}

void UIBitmaps::Reset(bool expanded)
{
    ForgetBitmaps();
    // The states are written out, since MakePlan takes a start it does not know for an expanded
    // one.
    m_expanded[0] = expanded;
    for (const int start : GetGroupStarts())
        m_expanded[start] = expanded;
    LayoutBitmaps();
}

void UIBitmaps::SetView(ThumbnailView view)
{
    m_view = view;
    LayoutBitmaps();
}

void UIBitmaps::ExpandGroup(int group, bool expand)
{
    m_expanded[m_layout.GetGroups().at(group).items.first] = expand;
    LayoutBitmaps();
}

void UIBitmaps::DeleteBitmap(int item)
{
    // With pictures for 3, 4 and 6, deleting 4 leaves 3 and 5. Without this step the picture of 4
    // would stay and pass for that of its successor.
    m_bitmaps.erase(item);
    Renumber(item + 1, -1);
}

void UIBitmaps::Renumber(int from, int by)
{
    // LayoutBitmaps reads the items anew, so the list must have changed already, and the keys must
    // have moved before it looks for missing pictures.
    MoveKeys(m_bitmaps, from, by);
    // The first group begins with the first item, whichever that is.
    MoveKeys(m_expanded, std::max(from, 1), by);
    LayoutBitmaps();
}

int UIBitmaps::GetTextHeight() const
{
    // The flags count as 0 or 1: with both set and characters 16 pixels high, this is 2 * (6 + 16)
    // = 44.
    return (m_rows.showTitle + m_rows.showMediaName) * (kTitleGap + GetCharHeight());
}

LayoutPlan UIBitmaps::MakePlan() const
{
    LayoutPlan plan;
    plan.orientation = m_orientation;
    plan.view = m_view;
    for (int item = 0; item < GetAccessibleRowCount(); ++item)
        plan.sizes.push_back(m_pItems->GetSize(item));
    if (m_view != ThumbnailView::Pages) plan.sheets = GetSheetInfo();
    plan.duplex = GetDuplex();

    std::vector<int> starts = GetGroupStarts();
    starts.push_back(0);
    for (const int start : starts) {
        const auto known = m_expanded.find(start);
        plan.groups[start] = known == m_expanded.end() || known->second;
    }
    plan.clientWidth = GetClientSize().x;
    plan.rowHeight = LayoutInfo::kSpace + m_rows.bitmapHeight + GetTextHeight() + kRowFoot;
    return plan;
}

void UIBitmaps::LayoutBitmaps()
{
    const LayoutPlan plan = MakePlan();
    m_layout = LayoutInfo(plan);
    // Takes over the starts of the plan, so that the states of groups that are gone are dropped
    // and new groups are entered as expanded.
    m_expanded = plan.groups;
    // Noted before SetVirtualSize: if a scroll bar comes or goes with that, OnResized sees another
    // client size and lays out again.
    m_clientSize = GetClientSize();
    const wxSize size = m_layout.GetSize();
    SetVirtualSize(IsVertical() ? size : wxSize(size.x + LayoutInfo::kSpace, 0));

    // The cells are others now.
    m_buffer = {};
    // Not left to UpdateView, which does nothing if the range has the same numbers, though other
    // items may stand there now.
    m_visibleCells = m_layout.GetVisibleCells(GetViewRect());
    UpdateBuffer();
    Refresh();
    accessibility::Announce(this, accessibility::Change::Rows);
}

// ---------------------------------------------------------------------- What is in sight

wxRect UIBitmaps::GetViewRect() const
{
    return {CalcUnscrolledPosition({0, 0}), GetClientSize()};
}

wxRect UIBitmaps::ToClient(wxRect rect) const
{
    if (!rect.IsEmpty()) rect.SetPosition(CalcScrolledPosition(rect.GetPosition()));
    return rect;
}

wxRect UIBitmaps::GetBitmapRect(int item) const
{
    // An item of a collapsed group has no cell and gives -1.
    const int cell = m_layout.GetCellFromIndex(item);
    return cell < 0 ? wxRect() : ToClient(m_layout.GetCells()[cell].rect);
}

IndexRange UIBitmaps::GetVisibleItems() const
{
    IndexRange items;
    for (int index = m_visibleCells.first; index < m_visibleCells.end; ++index) {
        const CellInfo& cell = m_layout.GetCells()[index];
        // The first real cell sets both ends, later ones only the end. Items of a collapsed group
        // between two visible ones fall within the range.
        if (!cell.placeholder) items = {items.GetCount() > 0 ? items.first : cell.item, cell.item + 1};
    }
    return items;
}

/// Every kind of scrolling ends here, some before the new position is stored.
void UIBitmaps::ScrollWindow(int, int, const wxRect*)
{
    Refresh();
    CallAfter(&UIBitmaps::UpdateView);
}

void UIBitmaps::OnResized()
{
    if (GetClientSize() != m_clientSize) LayoutBitmaps();
}

void UIBitmaps::UpdateView()
{
    const IndexRange visible = m_layout.GetVisibleCells(GetViewRect());
    if (visible == m_visibleCells) return;
    m_visibleCells = visible;
    UpdateBuffer();
}

void UIBitmaps::UpdateBuffer()
{
    const std::vector<CellInfo>& cells = m_layout.GetCells();
    m_buffer.UpdateBuffer(m_visibleCells, static_cast<int>(cells.size()));
    const IndexRange& held = m_buffer.GetCells();
    for (auto picture = m_bitmaps.begin(); picture != m_bitmaps.end();)
        picture = IsWanted(picture->first) ? std::next(picture) : m_bitmaps.erase(picture);

    // Those in sight and the ones behind them, then backwards.
    std::vector<int> missing;
    const auto want = [&](const CellInfo& cell) {
        if (!cell.placeholder && !m_bitmaps.count(cell.item)) missing.push_back(cell.item);
    };
    // With cells 20 to 29 in sight and 10 to 59 held, the order is 20 to 59, then 19 down to 10.
    for (int index = m_visibleCells.first; index < held.end; ++index)
        want(cells[index]);
    for (int index = m_visibleCells.first - 1; index >= held.first; --index)
        want(cells[index]);
    // Called even with an empty list, for it replaces the earlier requests; items still on their
    // way are therefore named again.
    RequestBitmaps(missing);
}

bool UIBitmaps::IsWanted(int item) const
{
    // An item without a cell gives -1, which the buffer does not contain, so collapsing a group
    // lets its pictures go.
    return m_buffer.GetCells().Contains(m_layout.GetCellFromIndex(item));
}

void UIBitmaps::BitmapCallback(int item, const wxBitmap& bitmap)
{
    if (!IsWanted(item)) return;
    m_bitmaps[item] = bitmap;
    if (m_visibleCells.Contains(m_layout.GetCellFromIndex(item))) Refresh();
}

wxBitmap UIBitmaps::GetBitmapFromGroup(int item) const
{
    const auto held = m_bitmaps.find(item);
    return held == m_bitmaps.end() ? wxNullBitmap : held->second;
}

// ---------------------------------------------------------------------- Texts, and what is under the pointer

UIBitmaps::Caption UIBitmaps::Fit(wxString text, const wxRect& cell, int top) const
{
    // Shortened before it is measured, so that what is centered is the text shown: 50 pixels in a
    // cell of 80 that begins at 10 start at 25.
    UIText::GetDottedText(text, cell.width, this);
    const int width = GetTextExtent(text).x;
    return {text, wxRect(cell.x + (cell.width - width) / 2, top, width, GetCharHeight())};
}

UIBitmaps::Captions UIBitmaps::GetCaptions(int item, const wxRect& cell, const wxBitmap& picture) const
{
    Captions captions;
    // For a picture 100 high at 20 and characters of 16, the title starts at 126 and the media
    // name at 147.
    int top = cell.y + (picture.IsOk() ? picture.GetHeight() : 0);
    if (m_rows.showTitle) {
        captions.title = Fit(GetBitmapTitle(item), cell, top + kTitleGap);
        top = captions.title.rect.GetBottom() + 1;
    }
    if (m_rows.showMediaName) captions.mediaName = Fit(GetBitmapMediaName(item), cell, top + kMediaNameGap);
    return captions;
}

MouseInfo UIBitmaps::GetMouseInfo(const wxPoint& point, const wxSize& headerButton) const
{
    MouseInfo info = m_layout.GetMouseInfo(CalcUnscrolledPosition(point), headerButton);
    info.rect = ToClient(info.rect);
    if (info.item < 0 || info.outside) return info;

    const auto hits = [&](const wxRect& part) {
        if (part.Contains(point)) info.rect = part;
        return part.Contains(point);
    };
    const wxRect cell = GetBitmapRect(info.item);
    wxRect extra = GetBitmapExtraRect(info.item);
    // Here x counts from the right: a part 10 wide and 4 away, in a cell of 80 that begins at 50,
    // starts at 116.
    extra.SetPosition({cell.x + cell.width - extra.width - extra.x, cell.y + extra.y});
    // Measured with the plain picture, while DrawCell measures with the selected one: both need
    // the same height for the texts to be hit where they are drawn.
    const Captions captions = GetCaptions(info.item, cell, GetBitmapFromGroup(info.item));
    info.onExtraRect = hits(extra);
    info.onTitle = hits(captions.title.rect);
    info.onMediaName = hits(captions.mediaName.rect);
    return info;
}

int UIBitmaps::GetAccessibleRowCount() const
{
    return m_pItems ? m_pItems->GetCount() : 0;
}

accessibility::Item UIBitmaps::GetAccessibleItem(int row, int) const
{
    return {accessibility::Role::ListItem, GetBitmapTitle(row),
            IsBitmapSelected(row) ? accessibility::kSelected : 0u,
            GetBitmapRect(row).Intersect(GetClientRect())};
}

// ---------------------------------------------------------------------- Drawing

void UIBitmaps::OnPaint(wxPaintEvent&)
{
    wxPaintDC dc(this);
    const wxRect view = GetViewRect();
    dc.SetFont(GetFont());
    DrawBackground(dc, view);
    DrawGroupHeaders(dc, m_layout.GetVisibleGroups(view));

    dc.SetBackgroundMode(wxBRUSHSTYLE_SOLID);
    // Worked out from the present position, as m_visibleCells may lag behind until the deferred
    // UpdateView has run.
    const IndexRange visible = m_layout.GetVisibleCells(view);
    for (int cell = visible.first; cell < visible.end; ++cell)
        DrawCell(dc, m_layout.GetCells()[cell]);
}

void UIBitmaps::DrawCell(wxDC& dc, const CellInfo& cell) const
{
    wxRect rect = ToClient(cell.rect);
    rect.x += GetXOff(cell.row, cell.item);
    if (cell.placeholder)
        return dc.DrawBitmap(m_pItems->GetPlaceholder(cell.item, cell.back), rect.GetPosition(), true);

    const bool selected = IsBitmapSelected(cell.item);
    wxBitmap picture = GetBitmapFromGroup(cell.item);
    if (selected && picture.IsOk()) picture = GetSelectedBitmap(cell.item, picture);
    if (picture.IsOk()) dc.DrawBitmap(picture, rect.GetPosition(), true);

    const auto useColors = [&](bool highlighted) {
        dc.SetTextForeground(highlighted ? *wxWHITE : *wxBLACK);
        dc.SetTextBackground(highlighted ? platform::LookColor(wxSYS_COLOUR_HIGHLIGHT)
                                         : GetRowBackgroundColor(cell.row));
    };
    const auto [title, mediaName] = GetCaptions(cell.item, rect, picture);
    useColors(selected);
    // DrawMediaName may have left another font after the previous cell, while Fit measures in that
    // of the window.
    dc.SetFont(GetFont());
    dc.DrawText(title.text, title.rect.GetPosition());
    useColors(false);
    if (m_rows.showMediaName) DrawMediaName(dc, mediaName.text, mediaName.rect, cell.item);
}

// ---------------------------------------------------------------------- Scrolling

void UIBitmaps::ScrollBy(int pixels)
{
    const wxRect view = GetViewRect();
    // Kept from going below zero, since -1 is wxDefaultCoord and would mean to stay. The division
    // rounds down to a whole scroll step.
    const int step = std::max((IsVertical() ? view.y : view.x) + pixels, 0) / UIContainer_X::kScrollStep;
    Scroll(IsVertical() ? wxPoint(wxDefaultCoord, step) : wxPoint(step, wxDefaultCoord));
}

void UIBitmaps::OnWheel(wxMouseEvent& event)
{
    const bool sideways = event.GetWheelAxis() == wxMOUSE_WHEEL_HORIZONTAL;
    if (sideways && IsVertical()) return event.Skip();
    // Multiplied before it is divided, so that a part of a notch counts: a rotation of 30 at a
    // delta of 120 moves 30 pixels. Turning the wheel forward scrolls back, hence the -1.
    ScrollBy((sideways ? 1 : -1) * event.GetWheelRotation() * kWheelStep / event.GetWheelDelta());
}

void UIBitmaps::OnKeyDown(wxKeyEvent& event)
{
    const auto along = [this](const wxSize& size) { return IsVertical() ? size.y : size.x; };
    switch (PlainKeyCode(event)) {
        case WXK_LEFT:
        case WXK_UP:
            return ScrollBy(-UIContainer_X::kScrollStep);
        case WXK_RIGHT:
        case WXK_DOWN:
            return ScrollBy(UIContainer_X::kScrollStep);
        case WXK_PAGEUP:
            return ScrollBy(-along(GetClientSize()));
        case WXK_PAGEDOWN:
            return ScrollBy(along(GetClientSize()));
        case WXK_HOME:
            // Goes below zero from any position, which ScrollBy raises to the start.
            return ScrollBy(-along(GetVirtualSize()));
        case WXK_END:
            return ScrollBy(along(GetVirtualSize()));
        default:
            event.Skip();
    }
}
