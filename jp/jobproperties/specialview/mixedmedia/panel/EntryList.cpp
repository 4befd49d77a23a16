/*
 * Shows the rows of an EntryTable in a virtual list, which asks for each text when it needs it.
 * Rows and entry indexes shift when entries come or go, so the selection is remembered by media id
 * and restored from there in ShowEntries. Events of the user end in ReportSelection, which stores
 * the ids and then calls the callback. Column widths are read from the session's UI configuration
 * and written back after a drag.
 */
#include "EntryList.h"

#include "jp/core/Lists.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/MMSettingData.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/EntryTexts.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/ui/framework/ScopedFlag.h"
#include "jp/jobproperties/ui/framework/UIContainer_X.h"
#include "jp/platform/gtk/Look.h"

#include <algorithm>

namespace
{
constexpr int kDescriptionWidth = 170;
constexpr int kWidestTitle = 150;
constexpr int kTitleMargins = 24;
constexpr int kLeastListWidth = 540;
constexpr int kListHeight = 160;
}  // namespace

EntryList::EntryList(wxWindow* parent, MixedMediaEditor& editor, std::function<void()> selectionChanged)
    : CNListCtrl(parent, wxID_ANY, wxDefaultPosition, wxDefaultSize,
                 wxLC_REPORT | wxLC_VIRTUAL | wxLC_NO_SORT_HEADER),
      m_editor(editor),
      m_table(editor),
      m_selectionChanged(std::move(selectionChanged))
{
    // A width of 0 or less counts as none kept.
    const int width = editor.Session().GetUIConfig().m_iMixedMediaListCtrlWidth;
    SetMinSize(wxSize(width > 0 ? width : kLeastListWidth, kListHeight));
    InsertColumns();
    accessibility::SetName(this, UILanguageManager::Localize(L"Mixed Media"));
    // The text is read when painting, so ShowEntries only has to set it and refresh.
    platform::PaintAfterNative(GetRowsWindow(), [this](wxDC& dc) {
        if (GetItemCount() > 0) return;
        dc.SetFont(GetFont());
        dc.SetTextForeground(wxColour(110, 110, 110));
        dc.DrawLabel(m_emptyText, GetRowsWindow()->GetClientRect(), wxALIGN_CENTER);
    });

    // The rows keep the event that would scroll the page.
    Bind(wxEVT_SET_FOCUS, [this](wxFocusEvent& event) {
        event.Skip();
        auto* page = dynamic_cast<UIContainer_X*>(GetParent());
        // Not during a mouse press, since scrolling would move the rows under the pointer.
        if (page && !wxGetMouseState().LeftIsDown()) UIBase_X::MakeVisible(page->GetControlContainer(), this);
    });
    Bind(wxEVT_LIST_COL_END_DRAG, [this](wxListEvent& event) {
        event.Skip();
        // Deferred until the event has been handled, so that the final width is read.
        CallAfter([this] { KeepWidths(); });
    });
    // The toolkit reports no change for rows that are selected as a range.
    for (const auto type : {wxEVT_LIST_ITEM_SELECTED, wxEVT_LIST_ITEM_DESELECTED, wxEVT_LIST_ITEM_FOCUSED})
        Bind(type, [this](wxListEvent& event) {
            event.Skip();
            // One action can raise several of these events, and each queues a report. The callback
            // must therefore bear being called again without a change.
            CallAfter([this] { ReportSelection(); });
        });
}

void EntryList::InsertColumns()
{
    const std::vector<int>& kept = m_editor.Session().GetUIConfig().m_mixedMediaHeaderWidths;
    const Strings& titles = m_table.GetTitles();
    // Most properties follow the document.
    const int usual = GetTextExtent(EntryTexts::GetDocumentSetting()).x;
    for (size_t column = 0; column < titles.size(); ++column) {
        // With a usual text of 90 pixels, a title of 60 gives 90 + 24 = 114, while a title of 200
        // gives 224 and is held to 150. A kept width overrides either.
        const int needed = std::max(usual, GetTextExtent(titles[column]).x) + kTitleMargins;
        const int fitting = column == 0 ? kDescriptionWidth : std::min(needed, kWidestTitle);
        InsertColumn(column, titles[column], wxLIST_FORMAT_LEFT,
                     column < kept.size() && kept[column] > 0 ? kept[column] : fitting);
    }
}

void EntryList::KeepWidths()
{
    std::vector<int>& widths = m_editor.Session().GetUIConfig().m_mixedMediaHeaderWidths;
    // Stored in column order, because InsertColumns finds them by position.
    widths.clear();
    for (int column = 0; column < GetColumnCount(); ++column)
        widths.push_back(GetColumnWidth(column));
}

wxString EntryList::OnGetItemText(long row, long column) const
{
    // The list can still count more rows than the table between Read and SetItemCount, and GetText
    // would throw for those.
    return row < m_table.GetRowCount() ? m_table.GetText(row, column) : String();
}

wxString EntryList::GetAccessibleRowText(int row) const
{
    return row < m_table.GetRowCount() ? m_table.GetOwnText(row) : String();
}

void EntryList::ShowEntries(int kinds, const wxString& emptyText)
{
    m_emptyText = emptyText;
    m_table.Read(kinds);
    SetItemCount(m_table.GetRowCount());
    accessibility::SetDescription(this, GetItemCount() > 0 ? wxString() : emptyText);

    const MMSettingData& data = m_editor.Data();
    std::vector<int> selected;
    // An id whose entry was deleted gives a negative index and drops out.
    for (const int id : m_selectedIds)
        if (const int entry = data.ConvertMediaIdToIndex(id); entry >= 0) selected.push_back(entry);
    // Needed by binary_search below; the ids keep the order of the former rows, which may no
    // longer be that of the entries.
    std::sort(selected.begin(), selected.end());
    for (int row = 0; row < GetItemCount(); ++row) {
        const bool select = std::binary_search(selected.begin(), selected.end(), m_table.GetEntry(row));
        // Only rows that differ are touched, which avoids needless selection events.
        if (select != (GetItemState(row, wxLIST_STATE_SELECTED) != 0))
            SetItemState(row, select ? wxLIST_STATE_SELECTED : 0, wxLIST_STATE_SELECTED);
    }
    // Entries that are gone or not listed under these kinds are forgotten here, and won't be
    // selected again when they reappear.
    m_selectedIds = GetSelectedIds();
    Refresh();
}

std::vector<int> EntryList::GetSelectedEntries() const
{
    std::vector<int> entries;
    // Until the rows are read again, they may name entries that have been deleted.
    for (const int row : GetAccessibleSelectedRows())
        if (const int entry = m_table.GetEntry(row); m_editor.Data().GetSetting(entry))
            entries.push_back(entry);
    return entries;
}

std::vector<int> EntryList::GetSelectedIds() const
{
    std::vector<int> ids;
    for (const int entry : GetSelectedEntries())
        ids.push_back(m_editor.Data().ConvertIndexToMediaId(entry));
    return ids;
}

void EntryList::SelectEntries(const std::vector<int>& entries)
{
    for (const int row : GetAccessibleSelectedRows())
        SetItemState(row, 0, wxLIST_STATE_SELECTED);
    int first = -1;
    for (const int entry : entries) {
        const int row = m_table.FindRow(entry);
        // Entries that the table does not list are passed over, so the focus goes to the first one
        // that has a row.
        if (row < 0) continue;
        constexpr long kChosen = wxLIST_STATE_SELECTED | wxLIST_STATE_FOCUSED;
        SetItemState(row, first < 0 ? kChosen : wxLIST_STATE_SELECTED,
                     first < 0 ? kChosen : wxLIST_STATE_SELECTED);
        if (first < 0) first = row;
    }
    if (first >= 0) EnsureVisible(first);
    // Reports at once, so the callback has run when this returns; the queued events may call it
    // again.
    ReportSelection();
}

void EntryList::ReportSelection()
{
    // While the counts differ, the list's rows don't match the table's, and the remembered ids
    // would be overwritten with wrong ones.
    if (GetItemCount() != m_table.GetRowCount()) return;
    m_selectedIds = GetSelectedIds();
    m_selectionChanged();
}
