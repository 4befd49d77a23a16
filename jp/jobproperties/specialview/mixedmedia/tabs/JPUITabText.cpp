/*
 * Shows a few rows as a window onto a longer list of tab records and writes the user's edits
 * straight into those records. The rows are created once; m_first is the record in the top row, so
 * row r edits record m_first + r. Scroll bar, wheel and Tab key lead to ShowRecords, which moves
 * the window and refills the rows. Edits come back through OnChange, which updates the record
 * before it tells the owner. The rows have no contents until ShowRecords is called, and the
 * records must outlive this panel.
 */
#include "JPUITabText.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/drawing/Messages.h"
#include "jp/jobproperties/ui/widgets/fields/CNTextCtrl.h"
#include "jp/jobproperties/ui/widgets/lists/CNListCtrl.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/scrolbar.h>
#include <wx/sizer.h>

namespace
{
constexpr int kHeaderHeight = 24;
constexpr int kNarrowestPage = 70;
constexpr int kNarrowestText = 100;
enum Column { Page, Text, Look };
}  // namespace

JPUITabText::JPUITabText(wxWindow* parent, TabRecords& records, const TabTextChoices& choices, int rows,
                         std::function<void(UITabText::Change)> changed)
    : wxPanel(parent, wxID_ANY, wxDefaultPosition, wxDefaultSize, wxTAB_TRAVERSAL | wxBORDER_SIMPLE),
      m_records(records),
      m_changed(std::move(changed))
{
    m_header = new CNListCtrl(this, wxID_ANY, wxDefaultPosition, wxSize(-1, kHeaderHeight),
                              wxLC_REPORT | wxBORDER_NONE);
    m_header->SetCanFocus(false);
    m_header->DisableFocusFromKeyboard();
    accessibility::SetName(m_header, UILanguageManager::Localize1(L"Tab Text"));
    // The widths are read once the drag event has been dealt with.
    m_header->Bind(wxEVT_LIST_COL_END_DRAG, [this](wxListEvent&) { CallAfter(&JPUITabText::AlignRows); });

    auto* column = new wxBoxSizer(wxVERTICAL);
    column->Add(m_header, 0, wxEXPAND);
    auto* list = new wxBoxSizer(wxVERTICAL);
    for (int row = 0; row < rows; ++row) {
        m_rows.push_back(
            new UITabText(this, choices, [=](UITabText::Change change) { OnChange(row, change); }));
        list->Add(m_rows.back(), 0, wxEXPAND | wxRESERVE_SPACE_EVEN_IF_HIDDEN);
    }
    m_scroll = new wxScrollBar(this, wxID_ANY, wxDefaultPosition, wxDefaultSize, wxSB_VERTICAL);
    m_scroll->DisableFocusFromKeyboard();
    auto* body = new wxBoxSizer(wxHORIZONTAL);
    body->Add(list, 1, wxEXPAND);
    body->Add(m_scroll, 0, wxEXPAND | wxRESERVE_SPACE_EVEN_IF_HIDDEN);
    column->Add(body, 1, wxEXPAND);
    SetSizer(column);

    for (const auto type : {wxEVT_SCROLL_THUMBTRACK, wxEVT_SCROLL_CHANGED})
        m_scroll->Bind(type, [this](wxScrollEvent& event) { ShowRecords(event.GetPosition()); });
    Bind(wxEVT_MOUSEWHEEL, &JPUITabText::OnWheel, this);
    Bind(wxEVT_CHAR_HOOK, &JPUITabText::OnTabKey, this);
}

// ---------------------------------------------------------------------- Rows and records

int JPUITabText::GetRowsInUse() const
{
    return std::min(static_cast<int>(m_rows.size()), m_records.GetCount() - m_first);
}

void JPUITabText::ShowRecords(int first)
{
    const int rows = static_cast<int>(m_rows.size());
    // The last window is a full one: with 12 records and 5 rows, m_first stops at 7. With 3
    // records the inner max gives 0, as std::clamp needs an upper bound that is not below the
    // lower. GetRowsInUse depends on m_first, so this comes before the loop.
    m_first = std::clamp(first, 0, std::max(0, m_records.GetCount() - rows));
    for (int row = 0; row < rows; ++row) {
        const bool used = row < GetRowsInUse();
        if (used)
            m_rows[row]->SetSettings(m_records.Get(m_first + row), m_records.HasOwnAttributes(m_first + row));
        m_rows[row]->Show(used);
    }
    m_scroll->Show(m_records.GetCount() > rows);
    m_scroll->SetScrollbar(m_first, rows, m_records.GetCount(), rows);
}

void JPUITabText::ShowPositions()
{
    for (int row = 0; row < GetRowsInUse(); ++row)
        m_rows[row]->SetPosition(m_records.Get(m_first + row).m_position);
}

void JPUITabText::EnablePages(bool enable)
{
    for (UITabText* row : m_rows)
        row->EnablePage(enable);
}

// The record is worked out when the event arrives, because a row shows other records after
// scrolling: row 2 with m_first 4 edits record 6.
void JPUITabText::OnChange(int row, UITabText::Change change)
{
    const int record = m_first + row;
    if (change == UITabText::Change::Attributes)
        m_records.SetAttributes(record, m_rows[row]->GetAttributes());
    else
        m_rows[row]->GetSettings(m_records.Get(record));
    m_changed(change);
}

bool JPUITabText::ValidateSetting()
{
    const int bad = m_records.FindBadPage();
    if (bad < 0) return true;
    ShowError(this, UILanguageManager::Localize(L"Invalid Page Number."));
    SelectPage(bad);
    return false;
}

void JPUITabText::SelectPage(int record)
{
    // ShowRecords may clamp, so the row is worked out afterwards: for record 10 of 12 in 5 rows,
    // m_first becomes 7 and the page is in row 3.
    if (record < m_first || record >= m_first + GetRowsInUse()) ShowRecords(record);
    CNTextCtrl* page = m_rows[record - m_first]->GetPageField();
    page->SetFocus();
    page->SelectAll();
}

// ---------------------------------------------------------------------- Scrolling

void JPUITabText::OnWheel(wxMouseEvent& event)
{
    if (event.GetWheelRotation() != 0) ShowRecords(m_first + (event.GetWheelRotation() > 0 ? -1 : 1));
}

/// Behind the last field in sight, the next tab follows.
void JPUITabText::OnTabKey(wxKeyEvent& event)
{
    event.Skip();
    if (event.GetKeyCode() != WXK_TAB || event.ControlDown() || event.AltDown() || GetRowsInUse() == 0)
        return;
    const bool back = event.ShiftDown();
    const int first = m_first;
    const UITabText& row = *m_rows[back ? 0 : GetRowsInUse() - 1];
    const std::vector<wxWindow*> fields = row.GetFields();
    if (!(back ? fields.front() : fields.back())->IsDescendant(FindFocus())) return;
    ShowRecords(m_first + (back ? -1 : 1));
    // At either end of the list nothing has moved; the event stays skipped and the focus moves on
    // in the usual way.
    if (m_first == first) return;
    event.Skip(false);
    // The same row now holds the neighbouring record, whose look may be shown or hidden, so its
    // fields are asked for again.
    const std::vector<wxWindow*> next = row.GetFields();
    (back ? next.back() : next.front())->SetFocus();
}

// ---------------------------------------------------------------------- Columns

void JPUITabText::SetColumns(const wxArrayString& titles, const wxArrayInt& widths)
{
    m_header->CreateListCtrlHeaders(titles, widths, kNarrowestText);
    AlignRows();
}

int JPUITabText::GetColumnWidth(int column) const
{
    return m_header->GetColumnWidth(column);
}

/// The rows follow the titles, as far as their fields can shrink.
void JPUITabText::AlignRows()
{
    // The minimum goes back to the header too, so a page column dragged to 40 returns to 70 along
    // with its fields.
    const int page = std::max(kNarrowestPage, m_header->GetColumnWidth(Page));
    const int text = std::max(kNarrowestText, m_header->GetColumnWidth(Text));
    m_header->SetColumnWidth(Page, page);
    m_header->SetColumnWidth(Text, text);
    for (UITabText* row : m_rows)
        row->SetColumnWidths(page, text);
    // What a row needs beyond page and text is the least width of the look. A hidden look keeps
    // its space, so the first row can speak for the others; there has to be at least one.
    const int look = m_rows.front()->GetSizer()->GetMinSize().x - page - text;
    m_header->SetColumnWidth(Look, std::max(look, m_header->GetColumnWidth(Look)));
}
