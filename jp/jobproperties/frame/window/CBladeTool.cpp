/*
 * Draws a scrollable column of rows and turns clicks, keys and accessible presses into requests to
 * the owner. Two counts run side by side: tools count from 0, while rows also include the optional
 * toggle at the top, so GetFirstRow is the offset between them. A request goes out through
 * m_choose, and the selection moves only when SelectTool is called in return. Drawing, hit testing
 * and accessibility all take their geometry from GetRowRect or the same row height, so they agree
 * while the column is scrolled.
 */
#include "CBladeTool.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/frame/groups/PanelFactory.h"
#include "jp/jobproperties/ui/drawing/CJPUtility.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/drawing/UIResourceManager.h"
#include "jp/jobproperties/ui/support/JPDovrikAnalytics.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "jp/platform/gtk/Look.h"

#include <algorithm>

#include <wx/dcclient.h>

namespace
{
constexpr int kRowHeight = 30;
constexpr int kIconSize = 16;
constexpr int kMargin = 12;
// Names begin at 12 + 16 + 8 = 36 pixels, to the right of the picture.
constexpr int kTextLeft = kMargin + kIconSize + 8;
/// The depth of the notch by which the selected tool points at its page.
constexpr int kNotch = 7;

constexpr char kBackground[] = "#282C37";
constexpr char kHover[] = "#3A4050";
constexpr char kSelected[] = "#6CADE5";

constexpr std::pair<int, const char*> kSkinNames[] = {
    {kBasicGroup, "basic"},         {kJobInfoGroup, "jobinfo"},   {kMediaGroup, "media"},
    {kLayoutGroup, "layout"},       {kColorGroup, "color"},       {kImageGroup, "image"},
    {kFinishingGroup, "finishing"}, {kVariableDataGroup, "vdp"},  {kStampingGroup, "stamping"},
    {kSummaryGroup, "summary"},     {kWorkflowGroup, "workflow"}, {kBalanceGroup, "balance"},
    {kPrinterGroup, "printer"},     {kAboutGroup, "about"},       {kColorantGroup, "speciality"},
    {kCollapseTool, "collapse"},    {kExpandTool, "expand"},      {kToolsGroup, "tools"},
};

// Builds the path from the id and the state: the media group, selected and under the mouse, gives
// "media_16_selected_over.png". An id that is not in the table gets "defaulticon".
wxString GetSkinFile(int iconId, bool selected, bool hover)
{
    const auto known = std::find_if(std::begin(kSkinNames), std::end(kSkinNames),
                                    [&](const auto& row) { return row.first == iconId; });
    wxString name = wxString(known == std::end(kSkinNames) ? "defaulticon" : known->second) + "_16";
    // The two toggle pictures have one file for all states, so no suffix is added to them.
    if (iconId != kCollapseTool && iconId != kExpandTool)
        name << (selected ? "_selected" : "") << (hover ? "_over" : "");
    return CJPUtility::GetJP_Module_Path() + "/Resources/skins/default/" + name + ".png";
}
}  // namespace

QZTabMenuButton::QZTabMenuButton(int iconId, const wxString& label, wxUniChar hotKey)
    : m_iconId(iconId), m_label(label), m_hotKey(hotKey)
{
}

const wxBitmap& QZTabMenuButton::GetBitmap(bool selected, bool hover) const
{
    // The two flags make an index from 0 to 3: selected without hover is 2, selected with hover is
    // 3. The array must keep four places for this.
    wxBitmap& bitmap = m_bitmaps[2 * selected + hover];
    if (!bitmap.IsOk())
        bitmap = UIResourceManager::LoadBitmapFromFile(GetSkinFile(m_iconId, selected, hover));
    return bitmap;
}

CBladeTool::CBladeTool(wxWindow* parent, std::function<void(int)> choose, bool expandTool)
    : wxScrolledCanvas(parent, wxID_ANY, wxDefaultPosition, wxDefaultSize,
                       wxVSCROLL | wxFULL_REPAINT_ON_RESIZE),
      m_choose(std::move(choose)),
      m_bExpandTool(expandTool),
      m_collapse(kCollapseTool, UILanguageManager::Localize(L"Collapse Toolbar")),
      m_expand(kExpandTool, UILanguageManager::Localize(L"Expand Toolbar"))
{
    // OnPaint fills the whole area itself; this style keeps the toolkit from erasing the
    // background first, which would flicker.
    SetBackgroundStyle(wxBG_STYLE_PAINT);
    SetFont(UIFontOfSize(12));
    // One scroll unit is one row. SelectTool relies on this when it passes a row number to Scroll.
    SetScrollRate(0, kRowHeight);
    // The arrow keys, Home and End are to choose a tool in OnKeyDown, not to scroll the canvas.
    DisableKeyboardScrolling();
    accessibility::Expose(this, accessibility::Role::TabList, nullptr, this);
    accessibility::SetName(this, UILanguageManager::Localize(L"Groups"));

    Bind(wxEVT_PAINT, &CBladeTool::OnPaint, this);
    Bind(wxEVT_KEY_DOWN, &CBladeTool::OnKeyDown, this);
    Bind(wxEVT_MOTION, [this](wxMouseEvent& event) { SetHover(HitTest(event.GetPosition())); });
    Bind(wxEVT_LEAVE_WINDOW, [this](wxMouseEvent&) { SetHover(-1); });
    Bind(wxEVT_LEFT_DOWN, [this](wxMouseEvent& event) {
        const int row = HitTest(event.GetPosition());
        if (row >= 0) PressAccessibleItem(row, 0);
        // Skipping lets the default handling of the click go on, which gives the canvas the focus.
        event.Skip();
    });
    for (const auto type : {wxEVT_SET_FOCUS, wxEVT_KILL_FOCUS})
        Bind(type, [this](wxFocusEvent& event) {
            // The dotted frame in DrawRow depends on the focus, so gaining or losing it needs a
            // repaint.
            Refresh();
            event.Skip();
        });
}

void CBladeTool::AddTool(QZTabMenuButton tool)
{
    m_tools.push_back(std::move(tool));
    // The height counts the toggle row too. A width of 0 means that there is nothing to scroll
    // sideways.
    SetVirtualSize(0, GetAccessibleRowCount() * kRowHeight);
    InvalidateBestSize();
}

// Takes a tool index, not a row, and does not call m_choose, so the owner can call it from its own
// callback without a loop.
void CBladeTool::SelectTool(int index)
{
    m_selected = index;
    const int row = GetAccessibleCurrentRow();
    const wxRect rect = GetRowRect(row);
    // Scrolls just when the row is cut off at the top or bottom; a row in full view stays where it
    // is.
    if (IsShownOnScreen() && (rect.y < 0 || rect.GetBottom() >= GetClientSize().y)) Scroll(-1, row);
    Refresh();
    accessibility::Announce(this, accessibility::Change::Selection);
}

int CBladeTool::FindHotKey(wxUniChar key) const
{
    const auto found = std::find_if(m_tools.begin(), m_tools.end(), [&](const QZTabMenuButton& tool) {
        // A key of 0 marks a tool without a hot key and must not match.
        return tool.m_hotKey != 0 && wxToupper(tool.m_hotKey) == wxToupper(key);
    });
    return found == m_tools.end() ? -1 : static_cast<int>(found - m_tools.begin());
}

bool CBladeTool::ProcessHotKey(wxUniChar key)
{
    const int tool = FindHotKey(key);
    if (tool >= 0) m_choose(tool);
    return tool >= 0;
}

void CBladeTool::ShowTitles(bool show)
{
    m_showTitles = show;
    InvalidateBestSize();
    // The best width differs with and without names, so the parent has to share out the space
    // again.
    GetParent()->Layout();
    Refresh();
}

// ---------------------------------------------------------------------- Rows

const QZTabMenuButton& CBladeTool::GetRowTool(int row) const
{
    // Rows before the first group belong to the toggle, which shows the action it would perform
    // now.
    if (row >= GetFirstRow()) return m_tools[row - GetFirstRow()];
    return m_showTitles ? m_collapse : m_expand;
}

wxRect CBladeTool::GetRowRect(int row) const
{
    return {CalcScrolledPosition({0, row * kRowHeight}), wxSize(GetClientSize().x, kRowHeight)};
}

int CBladeTool::HitTest(const wxPoint& point) const
{
    // The scroll offset is added before dividing: with 60 pixels scrolled away, a click at y = 10
    // is at 70 and hits row 2.
    const int row = CalcUnscrolledPosition(point).y / kRowHeight;
    return row < GetAccessibleRowCount() ? row : -1;
}

wxSize CBladeTool::DoGetBestSize() const
{
    int width = 0;
    if (m_showTitles)
        for (const QZTabMenuButton& tool : m_tools)
            width = std::max(width, GetTextExtent(tool.m_label).x);
    // With a longest name of 100 pixels this is 36 + 100 + 12 + 7 = 155, and 48 without names. The
    // height asks for a single row, since the others can be scrolled to.
    return {kTextLeft + width + kMargin + (m_showTitles ? kNotch : 0), kRowHeight};
}

accessibility::Item CBladeTool::GetAccessibleItem(int row, int /*column*/) const
{
    using namespace accessibility;
    return {row < GetFirstRow() ? Role::Button : Role::Tab, GetRowTool(row).m_label,
            row == GetAccessibleCurrentRow() ? State::kSelected : 0u, GetRowRect(row)};
}

// Mouse clicks come through here as well, so both ways of pressing a row act alike.
bool CBladeTool::PressAccessibleItem(int row, int /*column*/)
{
    if (row >= GetFirstRow()) {
        m_choose(row - GetFirstRow());
        return true;
    }
    // Reported before the switch, while m_showTitles still tells which of the two actions was
    // pressed.
    JPDovrikAnalytics::ButtonAction(m_showTitles ? "Collapse Toolbar" : "Expand Toolbar", {});
    ShowTitles(!m_showTitles);
    return true;
}

// ---------------------------------------------------------------------- Drawing and input

void CBladeTool::OnPaint(wxPaintEvent&)
{
    wxPaintDC dc(this);
    dc.SetBackground(wxColour(kBackground));
    dc.Clear();
    dc.SetFont(GetFont());
    dc.SetTextForeground(*wxWHITE);
    for (int row = 0; row < GetAccessibleRowCount(); ++row)
        DrawRow(dc, row);
}

void CBladeTool::DrawRow(wxDC& dc, int row) const
{
    const QZTabMenuButton& tool = GetRowTool(row);
    const wxRect rect = GetRowRect(row);
    const bool selected = row == GetAccessibleCurrentRow();
    const bool hover = row == m_hoverRow;
    const int middle = rect.y + rect.height / 2;

    dc.SetPen(*wxTRANSPARENT_PEN);
    dc.SetBrush(wxColour(selected ? kSelected : hover ? kHover : kBackground));
    dc.DrawRectangle(rect);
    if (const wxBitmap& bitmap = tool.GetBitmap(selected, hover); bitmap.IsOk())
        dc.DrawBitmap(bitmap, kMargin, middle - kIconSize / 2, true);
    if (m_showTitles && row >= GetFirstRow())
        dc.DrawText(tool.m_label, kTextLeft, middle - dc.GetCharHeight() / 2);
    // What follows, the notch and the focus frame, belongs to the selected row alone.
    if (!selected) return;

    // A triangle with its tip 7 pixels inside the right edge. In the colour of a dialog face it
    // looks like a piece cut out of the bar.
    const wxPoint notch[] = {
        {rect.width - kNotch, middle}, {rect.width, middle - kNotch}, {rect.width, middle + kNotch}};
    dc.SetBrush(platform::LookColor(wxSYS_COLOUR_BTNFACE));
    dc.DrawPolygon(3, notch);
    if (!HasFocus()) return;
    dc.SetPen(wxPen(*wxWHITE, 1, wxPENSTYLE_DOT));
    dc.SetBrush(*wxTRANSPARENT_BRUSH);
    // The frame is 3 pixels inside the row and ends before the notch.
    dc.DrawRectangle(rect.x + 3, rect.y + 3, rect.width - kNotch - 6, rect.height - 6);
}

void CBladeTool::SetHover(int row)
{
    // Mouse movement within one row ends here, without a new tooltip or repaint.
    if (std::exchange(m_hoverRow, row) == row) return;
    // A tooltip is needed where the name is not drawn: on every row while names are hidden, and on
    // the toggle at all times. The empty string removes it.
    SetToolTip(row >= 0 && (!m_showTitles || row < GetFirstRow()) ? GetRowTool(row).m_label : wxString());
    Refresh();
}

void CBladeTool::OnKeyDown(wxKeyEvent& event)
{
    int wanted = m_selected;
    switch (PlainKeyCode(event)) {
        case WXK_UP:
        case WXK_LEFT:
            --wanted;
            break;
        case WXK_DOWN:
        case WXK_RIGHT:
            ++wanted;
            break;
        case WXK_HOME:
            wanted = 0;
            break;
        case WXK_END:
            wanted = GetToolCount() - 1;
            break;
        default:
            event.Skip();
            return;
    }
    // There is no wrapping at the ends. With nothing selected, m_selected is -1, so Down asks for
    // tool 0 and Up, at -2, is dropped. The toggle is not reached by these keys.
    if (wanted != m_selected && wanted >= 0 && wanted < GetToolCount()) m_choose(wanted);
}
