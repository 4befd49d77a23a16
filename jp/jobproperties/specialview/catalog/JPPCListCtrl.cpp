/*
 * Draws the rows of a borrowed CatalogTable as a virtual list: the control holds no cell text, and
 * the toolkit asks the overrides here for the text, image and colours of a row as it needs them.
 * Column numbers are the same in the control and among the visible columns of the table, so a
 * column that is inserted or deleted has to change in both. Sorting, hiding and showing all end in
 * ShowOrder, which brings the sort indicator, the picture and the accessible rows up to date.
 */
#include "JPPCListCtrl.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"

#include <algorithm>

#include <wx/menu.h>

namespace
{
constexpr int kInTrayImage = 0;
constexpr int kNoImage = -1;
constexpr int kWidestCatalogColumn = 280;
constexpr int kCellMargins = 20;

void AppendCommand(wxMenu& menu, const wxString& label, std::function<void()> command)
{
    // The menu picks a free id, which is read back so that the handler answers to this entry
    // alone. The handler owns the command, so both last as long as the menu.
    const int id = menu.Append(wxID_ANY, label)->GetId();
    menu.Bind(
        wxEVT_MENU, [command = std::move(command)](wxCommandEvent&) { command(); }, id);
}
}  // namespace

JPPCListCtrl::JPPCListCtrl(wxWindow* parent, CatalogTable& table, const wxColour& conflictColor)
    : CNListCtrl(parent, wxID_ANY, wxDefaultPosition, wxDefaultSize,
                 wxLC_REPORT | wxLC_SINGLE_SEL | wxLC_VIRTUAL),
      m_table(table),
      m_conflict(*wxBLUE, conflictColor, GetFont().Underlined()),
      m_conflictInTray(*wxBLUE, wxColour(255, 255, 3), GetFont().Underlined())
{
    if (GetInTrayBitmap().IsOk()) SetSmallImages(wxVector<wxBitmapBundle>(1, GetInTrayBitmap()));
    for (int column = 0; column < static_cast<int>(table.GetColumns().size()); ++column)
        InsertTableColumn(column);
    SetItemCount(table.GetRowCount());
    ShowOrder();

    Bind(wxEVT_LIST_COL_CLICK, [this](wxListEvent& event) {
        // A click beside the last title can come with column -1, which must not reach the table.
        if (event.GetColumn() >= 0 && event.GetColumn() < GetColumnCount()) SortBy(event.GetColumn());
    });
    Bind(wxEVT_LIST_COL_RIGHT_CLICK, &JPPCListCtrl::OnColRightClick, this);
    Bind(wxEVT_CONTEXT_MENU, &JPPCListCtrl::OnMenuKey, this);
}

const wxBitmap& JPPCListCtrl::GetInTrayBitmap()
{
    return SharedBitmaps::GetNamedBitmap("in_tray");
}

wxColour JPPCListCtrl::GetConflictColor(bool inTray) const
{
    return (inTray ? m_conflictInTray : m_conflict).GetBackgroundColour();
}

// ---------------------------------------------------------------------- Rows

wxString JPPCListCtrl::OnGetItemText(long row, long column) const
{
    return m_table.GetText(row, column);
}

int JPPCListCtrl::OnGetItemColumnImage(long row, long column) const
{
    // Image 0 exists only if the constructor found the bitmap, hence the same IsOk test in both
    // places.
    const bool inTray = m_table.IsTrayColumn(column) && m_table.GetRow(row).hasTrays;
    return inTray && GetInTrayBitmap().IsOk() ? kInTrayImage : kNoImage;
}

wxItemAttr* JPPCListCtrl::OnGetItemAttr(long row) const
{
    const JPPaperCatalog::Row& entry = m_table.GetRow(row);
    if (!entry.constrained) return nullptr;
    // The list does not take over the attribute, so pointers to members are enough.
    return entry.inTray ? &m_conflictInTray : &m_conflict;
}

wxString JPPCListCtrl::GetAccessibleRowNote(int row) const
{
    return m_table.GetRow(row).constrained ? UILanguageManager::Localize(L"Conflict") : wxString();
}

int JPPCListCtrl::GetSelectedRow() const
{
    return static_cast<int>(GetNextItem(-1, wxLIST_NEXT_ALL, wxLIST_STATE_SELECTED));
}

void JPPCListCtrl::SelectRow(int row)
{
    if (row >= 0) PressAccessibleItem(row, 0);
}

void JPPCListCtrl::SortBy(int column)
{
    // A virtual list keeps its selection by position, and sorting puts other media there. The key
    // finds the medium again: if it moves from row 2 to row 7, row 7 is selected. SelectRow
    // ignores a negative row.
    const int selected = GetSelectedRow();
    const String key = selected < 0 ? String() : m_table.GetRow(selected).key;
    m_table.SortBy(column);
    if (selected >= 0) SelectRow(m_table.FindRow(key));
    ShowOrder();
}

void JPPCListCtrl::ShowOrder()
{
    ShowSortIndicator(m_table.GetSortedColumn(), !m_table.IsDescending());
    Refresh();
    accessibility::Announce(GetRowsWindow(), accessibility::Change::Rows);
}

// ---------------------------------------------------------------------- Columns

void JPPCListCtrl::InsertTableColumn(int column)
{
    const CatalogTable::Column& shown = m_table.GetColumns()[column];
    InsertColumn(column, m_table.GetTitle(shown), wxLIST_FORMAT_LEFT,
                 shown.width > 0 ? shown.width : GetFittingWidth(column));
}

int JPPCListCtrl::GetFittingWidth(int column) const
{
    const auto textAt = [&](size_t row) -> const wxString& { return m_table.GetText(row, column); };
    // A text of 100 pixels gives 120 with the margins, and 136 in a tray column with a bitmap 16
    // wide. One of 300 gives 320 and is cut to 280.
    int width = UIText::GetStringsMaxWidth(m_table.GetRowCount(), textAt, this) + kCellMargins;
    if (m_table.IsTrayColumn(column) && GetInTrayBitmap().IsOk()) width += GetInTrayBitmap().GetWidth();
    return std::clamp(width, CatalogTable::kColumnWidth, kWidestCatalogColumn);
}

void JPPCListCtrl::KeepWidths()
{
    for (int column = 0; column < GetColumnCount(); ++column)
        m_table.SetWidth(column, GetColumnWidth(column));
}

void JPPCListCtrl::HideColumn(int column)
{
    // Widths are matched by column number, so they are stored while control and table still agree.
    // After DeleteColumn the columns behind the deleted one would hand their widths to the wrong
    // neighbours.
    KeepWidths();
    DeleteColumn(column);
    m_table.HideColumn(column);
    ShowOrder();
}

void JPPCListCtrl::ShowColumn(int hidden, int before)
{
    // The table comes first, because InsertTableColumn reads the title and width of the new column
    // from it.
    m_table.ShowColumn(hidden, before);
    InsertTableColumn(before);
    ShowOrder();
}

std::unique_ptr<wxMenu> JPPCListCtrl::CreateColumnMenu(int column)
{
    auto menu = std::make_unique<wxMenu>();
    if (column == 0) return menu;

    const std::vector<CatalogTable::Column>& hidden = m_table.GetHiddenColumns();
    if (!hidden.empty()) {
        auto* titles = new wxMenu;
        // The command holds an index into the hidden columns, which is good only until that list
        // changes, so a menu is built anew for each use.
        for (int i = 0; i < static_cast<int>(hidden.size()); ++i)
            AppendCommand(*titles, EscapeMnemonics(m_table.GetTitle(hidden[i])),
                          [this, i, column] { ShowColumn(i, column); });
        menu->AppendSubMenu(titles, UILanguageManager::Localize1(L"&Add"));
    }
    if (column < GetColumnCount()) {
        if (!hidden.empty()) menu->AppendSeparator();
        AppendCommand(*menu, UILanguageManager::Localize1(L"De&lete"),
                      [this, column] { HideColumn(column); });
    }
    return menu;
}

void JPPCListCtrl::OnColRightClick(wxListEvent& event)
{
    const auto menu = CreateColumnMenu(event.GetColumn() < 0 ? GetColumnCount() : event.GetColumn());
    if (menu->GetMenuItemCount() > 0) PopupMenu(menu.get());
}

// The titles never have the focus, so the sorted column is the one that the keyboard works on.
void JPPCListCtrl::OnMenuKey(wxContextMenuEvent& event)
{
    // Only the keyboard sends the event without a position; the mouse has its own handler for the
    // titles.
    if (event.GetPosition() != wxDefaultPosition) return;
    const int sorted = m_table.GetSortedColumn();
    // Sorted by column 2, the menu adds before column 2 or deletes it. Sorted by the first column
    // or by none, it can only add behind the last.
    const auto menu = CreateColumnMenu(sorted > 0 ? sorted : GetColumnCount());
    auto* titles = new wxMenu;
    for (int column = 0; column < GetColumnCount(); ++column)
        AppendCommand(*titles, EscapeMnemonics(GetOriginalColumnText(column)),
                      [this, column] { SortBy(column); });
    menu->Prepend(wxID_ANY, UILanguageManager::Localize(L"Sort by"), titles);
    PopupMenu(menu.get(), GetRowsWindow()->GetPosition());
}
