#include "CNText.h"

#include "jp/jobproperties/ui/drawing/CUPaintDC.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/platform/gtk/Look.h"

#include <algorithm>
#include <climits>

#include <wx/dcclient.h>

namespace
{
constexpr int kTextMargin = 10;
constexpr int kEmptyLineHeight = 6;
constexpr int kLineGap = 2;
constexpr int kColumnGap = 12;
constexpr int kScrollStep = 10;
constexpr int kMotionPeriod = 60;
}  // namespace

CNText::CNText(wxWindow* parent, int id, const wxPoint& pos, const wxSize& size, long style)
    : wxScrolledCanvas(parent, id, pos, size, style | wxHSCROLL | wxVSCROLL | wxFULL_REPAINT_ON_RESIZE),
      m_timer(this),
      m_nMotionPos(INT_MAX)
{
    SetMinSize(size);
    SetScrollRate(kScrollStep, kScrollStep);
    accessibility::Expose(this, accessibility::Role::List, nullptr, this);
    Bind(wxEVT_PAINT, &CNText::OnPaint, this);
    Bind(wxEVT_TIMER, &CNText::OnTimer, this);
    Bind(wxEVT_KEY_DOWN, &CNText::OnKeyDown, this);
    for (const auto& type : {wxEVT_ENTER_WINDOW, wxEVT_LEAVE_WINDOW})
        Bind(type, [this](wxMouseEvent& event) {
            event.Skip();
            m_bUnderPointer = event.Entering();
            if (m_nMotion != 0) Refresh();
        });
}

void CNText::UpdateUI()
{
    Line line{{}, UIText::GetUIFont(nullptr), platform::LookColor(wxSYS_COLOUR_WINDOWTEXT), {}};
    auto change = m_vFonts.begin();
    m_lines.clear();
    m_nRead = -1;
    m_textSize = wxSize(0, 0);
    m_nColumn = 0;
    for (const wxString& text : m_arrLines) {
        for (; change != m_vFonts.end() && change->line <= m_lines.size(); ++change) {
            if (change->font.IsOk()) line.font = change->font;
            if (change->color.IsOk()) line.color = change->color;
        }
        line.text = text;
        line.rect = wxRect(0, m_textSize.y, 0, kEmptyLineHeight);
        if (!text.empty() && text != Rule()) {
            const wxString name = text.BeforeFirst('\t');
            GetTextExtent(name, &line.rect.width, &line.rect.height, nullptr, nullptr, &line.font);
            line.rect.height += kLineGap;
            if (name != text) m_nColumn = std::max(m_nColumn, line.rect.width + kColumnGap);
        }
        m_textSize.y += line.rect.height;
        m_lines.push_back(line);
    }
    for (Line& each : m_lines) {
        int width = 0;
        GetTextExtent(each.text.AfterFirst('\t'), &width, nullptr, nullptr, nullptr, &each.font);
        if (width > 0) each.rect.width = m_nColumn + width;
        m_textSize.x = std::max(m_textSize.x, each.rect.width);
    }
    SetCanFocus(AcceptsFocus());
    SetVirtualSize(m_nMotion == 0 ? m_textSize + wxSize(kTextMargin, 0) : wxSize(0, 0));
    Refresh();
    accessibility::Announce(this, accessibility::Change::Rows);
}

/// Just beyond the edge at which the text comes in.
int CNText::GetMotionStart() const
{
    return m_nMotion == wxVERTICAL ? GetClientSize().y : GetClientSize().x;
}

wxPoint CNText::GetTextOrigin() const
{
    if (m_nMotion == 0) return CalcScrolledPosition(wxPoint(kTextMargin, 0));
    const int position = std::min(m_nMotionPos, GetMotionStart());
    return m_nMotion == wxVERTICAL ? wxPoint(kTextMargin, position) : wxPoint(position, 0);
}

void CNText::OnTimer(wxTimerEvent&)
{
    // The next paint starts it again.
    if (m_nMotion == 0 || m_bUnderPointer || !IsShownOnScreen()) return m_timer.Stop();
    const int length = m_nMotion == wxVERTICAL ? m_textSize.y : m_textSize.x + kTextMargin;
    m_nMotionPos = std::min(m_nMotionPos, GetMotionStart()) - 1;
    if (m_nMotionPos < -length) m_nMotionPos = GetMotionStart();
    Refresh();
}

void CNText::OnKeyDown(wxKeyEvent& event)
{
    event.Skip();
    const int step = event.GetKeyCode() == WXK_DOWN ? 1 : event.GetKeyCode() == WXK_UP ? -1 : 0;
    if (step == 0) return;
    const auto exists = [this](int line) { return line >= 0 && line < GetAccessibleRowCount(); };
    int line = m_nRead + step;
    while (exists(line) && GetAccessibleItem(line, 0).text.empty())
        line += step;
    if (!exists(line)) return;
    m_nRead = line;
    accessibility::Announce(this, accessibility::Change::Selection);
}

void CNText::OnPaint(wxPaintEvent&)
{
    wxPaintDC dc(this);
    if (m_nMotion != 0 && !m_bUnderPointer && !m_timer.IsRunning()) m_timer.Start(kMotionPeriod);
    const wxPoint origin = GetTextOrigin();
    const wxSize room = GetClientSize();
    for (const Line& line : m_lines) {
        const wxPoint at = origin + line.rect.GetPosition();
        if (at.y + line.rect.height < 0) continue;
        if (at.y > room.y) break;
        if (line.text == Rule())
            CUPaintDC::FillSolidRect(&dc, wxRect(kTextMargin, at.y, room.x - 3 * kTextMargin, 1), line.color);
        else
            DrawColumns(dc, line, at);
    }
}

void CNText::DrawColumns(wxDC& dc, const Line& line, const wxPoint& at) const
{
    const wxRect place(at, line.rect.GetSize());
    CUPaintDC::DrawText(&dc, line.text.BeforeFirst('\t'), place, wxALIGN_LEFT, &line.font, line.color);
    const wxRect column(place.x + m_nColumn, place.y, place.width, place.height);
    CUPaintDC::DrawText(&dc, line.text.AfterFirst('\t'), column, wxALIGN_LEFT, &line.font, line.color);
}

accessibility::Item CNText::GetAccessibleItem(int row, int) const
{
    const Line& line = m_lines[row];
    wxString text = line.text == Rule() ? wxString() : line.text;
    text.Replace("\t", " ");
    wxRect rect = line.rect;
    rect.Offset(GetTextOrigin());
    return {accessibility::Role::Label, text, 0, rect * GetClientRect()};
}
