// Shows an EntryTable. Several rows can be selected.
#pragma once

#include "EntryTable.h"
#include "jp/jobproperties/ui/widgets/lists/CNListCtrl.h"

#include <functional>

class EntryList : public CNListCtrl
{
public:
    /// `selectionChanged` is called when the user has selected other rows.
    EntryList(wxWindow* parent, MixedMediaEditor& editor, std::function<void()> selectionChanged);

    /// Reads the entries again; those that were selected stay so. The text stands in place of missing rows.
    void ShowEntries(int kinds, const wxString& emptyText);
    const EntryTable& GetTable() const { return m_table; }
    /// Their entries.
    std::vector<int> GetSelectedEntries() const;
    /// The first comes into sight.
    void SelectEntries(const std::vector<int>& entries);

    wxString GetAccessibleRowText(int row) const override;

private:
    wxString OnGetItemText(long row, long column) const override;
    void InsertColumns();
    void KeepWidths();
    void ReportSelection();
    std::vector<int> GetSelectedIds() const;

    MixedMediaEditor& m_editor;
    EntryTable m_table;
    const std::function<void()> m_selectionChanged;
    wxString m_emptyText;
    /// The media ids of the selected rows, by which their entries are found again.
    std::vector<int> m_selectedIds;
};
