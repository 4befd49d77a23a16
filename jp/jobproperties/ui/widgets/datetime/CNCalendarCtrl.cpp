/*
 * Shows one month as a pop-up with a title between two arrows, the days and a Today button, all
 * fed from a single MonthGrid. Keys and month arrows go through MoveSelection, which changes the
 * grid and then has ShowSelection renew the title, the accessible name and the drawing. Picking a
 * day closes the pop-up with wxID_OK and leaves the day in m_grid, where the owner reads it.
 * Painting, hit tests and accessibility share the same cell rectangles, so they cannot drift
 * apart.
 */
#include "CNCalendarCtrl.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/drawing/CUPaintDC.h"
#include "jp/jobproperties/ui/drawing/DateNames.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "jp/jobproperties/ui/widgets/buttons/CNBitmapExpandButton.h"
#include "jp/platform/Locale.h"
#include "jp/platform/gtk/Look.h"

#include <algorithm>

#include <wx/button.h>
#include <wx/dcclient.h>
#include <wx/sizer.h>
#include <wx/stattext.h>

using platform::LookColor;

namespace
{
constexpr int kLeastCellWidth = 30;
constexpr int kCellPadding = 8;
constexpr int kMargin = 5;

struct KeyRow {
    int key;
    void (MonthGrid::*move)();
};

// OnPopupKey looks here before CNPopup sees the key. A new key needs just a row, provided that its
// move is a MonthGrid method without arguments.
constexpr KeyRow kKeys[] = {
    {WXK_LEFT, &MonthGrid::PreviousDay},     {WXK_RIGHT, &MonthGrid::NextDay},
    {WXK_UP, &MonthGrid::PreviousLine},      {WXK_DOWN, &MonthGrid::NextLine},
    {WXK_PAGEUP, &MonthGrid::PreviousMonth}, {WXK_PAGEDOWN, &MonthGrid::NextMonth},
};
}  // namespace

CNCalendarCtrl::CNCalendarCtrl(wxWindow* owner, const wxDateTime& date)
    : CNPopup(owner), m_grid(date, platform::FirstWeekday() - 1)
{
    auto sizer = new wxBoxSizer(wxVERTICAL);
    sizer->Add(CreateTitleRow(), 0, wxEXPAND | wxALL, kMargin);
    // Must run before the next line, as it creates m_days.
    CreateDays();
    sizer->Add(m_days, 0, wxALIGN_CENTER_HORIZONTAL | wxLEFT | wxRIGHT, kMargin);

    m_pTodayButton = new wxButton(this, wxID_ANY, UILanguageManager::Localize("Today"));
    m_pTodayButton->SetToolTip(UILanguageManager::Localize("Set date to today"));
    m_pTodayButton->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) { PickToday(); });
    sizer->Add(m_pTodayButton, 0, wxALIGN_CENTER_HORIZONTAL | wxALL, kMargin + 2);

    // The pop-up paints its own border and face; the child windows lie on top.
    Bind(wxEVT_PAINT, [this](wxPaintEvent&) {
        wxPaintDC dc(this);
        dc.SetPen(LookColor(wxSYS_COLOUR_BTNSHADOW));
        dc.SetBrush(LookColor(wxSYS_COLOUR_BTNFACE));
        dc.DrawRectangle(GetClientRect());
    });
    SetSizerAndFit(sizer);
    // Comes last because it uses m_title and m_days. The title already holds the right text, so
    // this first call sets only the accessible name and the selection.
    ShowSelection();
}

wxSizer* CNCalendarCtrl::CreateTitleRow()
{
    const auto monthButton = [this](int direction, const wxString& name, void (MonthGrid::*move)()) {
        auto button = new CNBitmapExpandButton(this, wxID_ANY, direction);
        button->SetToolTip(name);
        // Holding the button down walks on through the months.
        button->SetAutoRepeat(true);
        // A click on an arrow leaves the keyboard focus where it was.
        button->SetAcceptsFocus(false);
        button->Bind(wxEVT_BUTTON, [this, move](wxCommandEvent&) { MoveSelection(move); });
        // These arrows expand nothing.
        accessibility::Expose(button, accessibility::Role::Button);
        return button;
    };
    // Without auto-resizing the label keeps the width that the sizer gave it, so a longer or
    // shorter month name stays centered between the arrows.
    m_title = new wxStaticText(this, wxID_ANY, GetMonthYearNames(), wxDefaultPosition, wxDefaultSize,
                               wxALIGN_CENTER_HORIZONTAL | wxST_NO_AUTORESIZE);
    auto row = new wxBoxSizer(wxHORIZONTAL);
    row->Add(
        monthButton(kArrowLeft, UILanguageManager::Localize("Previous Month"), &MonthGrid::PreviousMonth));
    row->Add(m_title, 1, wxALIGN_CENTER_VERTICAL);
    row->Add(monthButton(kArrowRight, UILanguageManager::Localize("Next Month"), &MonthGrid::NextMonth));
    return row;
}

void CNCalendarCtrl::CreateDays()
{
    // Every column gets the width of the widest weekday name plus padding, but at least 30: a
    // widest name of 25 pixels gives 33, one of 20 gives 28 and so stays at 30. OnPaintDays must
    // draw with the same font as is measured here.
    m_cell = wxSize(kLeastCellWidth, GetCharHeight() + kCellPadding);
    for (int column = 0; column < MonthGrid::kColumns; ++column)
        m_cell.x = std::max(m_cell.x, GetTextExtent(GetWeekDayName(column)).x + kCellPadding);

    // One row more than the grid has, for the weekday names.
    const wxSize size(MonthGrid::kColumns * m_cell.x, (MonthGrid::kRows + 1) * m_cell.y);
    m_days = new wxWindow(this, wxID_ANY, wxDefaultPosition, size);
    m_days->SetCanFocus(true);
    m_days->Bind(wxEVT_PAINT, &CNCalendarCtrl::OnPaintDays, this);
    m_days->Bind(wxEVT_MOTION, &CNCalendarCtrl::OnMouse, this);
    m_days->Bind(wxEVT_LEFT_UP, &CNCalendarCtrl::OnMouse, this);
    // The pop-up answers for the items of m_days, because the grid and the cell sizes are kept
    // here.
    accessibility::Expose(m_days, accessibility::Role::Calendar, nullptr, this);
}

wxString CNCalendarCtrl::GetMonthYearNames() const
{
    const wxDateTime date = m_grid.GetDate();
    return GetMonthName(date.GetMonth()) + wxString::Format(" %4d", date.GetYear());
}

wxString CNCalendarCtrl::GetWeekDayName(int column) const
{
    return GetShortDayName(m_grid.GetWeekDay(column));
}

/// Row 0 holds the names of the weekdays.
wxRect CNCalendarCtrl::GetCellRect(int row, int column) const
{
    return {wxPoint(column * m_cell.x, row * m_cell.y), m_cell};
}

wxRect CNCalendarCtrl::GetDayRect(int day) const
{
    // Cells count row by row from 0. With 7 columns, cell 10 lies in row 1 + 10 / 7 = 2 and column
    // 10 % 7 = 3; the added 1 skips the weekday names.
    const int cell = m_grid.GetCell(day);
    return GetCellRect(1 + cell / MonthGrid::kColumns, cell % MonthGrid::kColumns);
}

void CNCalendarCtrl::MoveSelection(void (MonthGrid::*move)())
{
    (m_grid.*move)();
    ShowSelection();
}

void CNCalendarCtrl::ShowSelection()
{
    const wxString title = GetMonthYearNames();
    // The rows change only with the month or year, as the number and places of the days then
    // differ. A move within the month announces just the selection.
    if (title != m_title->GetLabel()) {
        m_title->SetLabel(title);
        accessibility::Announce(m_days, accessibility::Change::Rows);
    }
    accessibility::SetName(m_days, title);
    accessibility::Announce(m_days, accessibility::Change::Selection);
    m_days->Refresh();
}

void CNCalendarCtrl::PickToday()
{
    // Needs no ShowSelection, since the pop-up closes at once and the owner reads the grid.
    m_grid.SetDate(wxDateTime::Today());
    ClosePopup(wxID_OK);
}

bool CNCalendarCtrl::OnPopupKey(const wxKeyEvent& event)
{
    const int key = PlainKeyCode(event);
    for (const KeyRow& row : kKeys) {
        if (row.key != key) continue;
        MoveSelection(row.move);
        return true;
    }
    // Today's date must be in the grid before CNPopup handles Return, or the owner could read the
    // day that was marked before.
    if (key == WXK_RETURN && m_pTodayButton->HasFocus()) PickToday();
    return CNPopup::OnPopupKey(event);
}

void CNCalendarCtrl::OnMouse(wxMouseEvent& event)
{
    // Serves both motion and button release: moving marks the day under the pointer, releasing
    // also accepts it. A press that is dragged elsewhere therefore picks the day where it ends.
    // Over the weekday names or an empty cell no day matches, and nothing happens.
    for (int day = 1; day <= m_grid.GetDayCount(); ++day) {
        if (!GetDayRect(day).Contains(event.GetPosition())) continue;
        // Motion within the same day would otherwise repaint and announce the selection again and
        // again.
        if (day != m_grid.GetDay()) {
            m_grid.SetDay(day);
            ShowSelection();
        }
        if (event.LeftUp()) ClosePopup(wxID_OK);
        return;
    }
}

void CNCalendarCtrl::OnPaintDays(wxPaintEvent&)
{
    wxPaintDC dc(m_days);
    // Starts below the weekday names, which keep the window's own background.
    const wxRect days(0, m_cell.y, MonthGrid::kColumns * m_cell.x, MonthGrid::kRows * m_cell.y);
    CUPaintDC::FillSolidRect(&dc, days, LookColor(wxSYS_COLOUR_WINDOW));
    dc.SetFont(GetFont());
    // Goes through the accessible rows, so what is drawn and what is read out come from one
    // source. The names are among them and are never selected.
    for (int row = 0; row < GetAccessibleRowCount(); ++row) {
        const accessibility::Item item = GetAccessibleItem(row, 0);
        const bool selected = item.states & accessibility::kSelected;
        if (selected) CUPaintDC::FillSolidRect(&dc, item.rect, LookColor(wxSYS_COLOUR_HIGHLIGHT));
        dc.SetTextForeground(LookColor(selected ? wxSYS_COLOUR_HIGHLIGHTTEXT : wxSYS_COLOUR_WINDOWTEXT));
        dc.DrawLabel(item.text, item.rect, wxALIGN_CENTER);
    }
}

accessibility::Item CNCalendarCtrl::GetAccessibleItem(int row, int) const
{
    if (row < MonthGrid::kColumns)
        return {accessibility::Role::Label, GetWeekDayName(row), 0, GetCellRect(0, row)};
    // Rows below kColumns are weekday names, and the days follow: with 7 columns, row 7 is day 1
    // and row 20 is day 14. GetAccessibleCurrentRow does the reverse, so the two must change
    // together.
    const int day = row - MonthGrid::kColumns + 1;
    const unsigned states = day == m_grid.GetDay() ? accessibility::kSelected : 0u;
    return {accessibility::Role::Cell, wxString::Format("%d", day), states, GetDayRect(day)};
}

wxString CNCalendarCtrl::GetAccessibleRowNote(int row) const
{
    if (row < MonthGrid::kColumns) return {};
    const int cell = m_grid.GetCell(row - MonthGrid::kColumns + 1);
    // The cell's text is a bare number, so the note adds its weekday, month and year.
    return GetWeekDayName(cell % MonthGrid::kColumns) + ", " + GetMonthYearNames();
}

bool CNCalendarCtrl::PressAccessibleItem(int row, int)
{
    // Weekday names cannot be pressed.
    if (row < MonthGrid::kColumns) return false;
    m_grid.SetDay(row - MonthGrid::kColumns + 1);
    ClosePopup(wxID_OK);
    return true;
}
