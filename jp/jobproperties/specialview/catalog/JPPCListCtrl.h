// Shows a CatalogTable. A click on a title sorts, and the menu of the titles hides columns and shows them
// again; the menu key offers both to the keyboard.
#pragma once

#include "jp/jobproperties/ui/controls/media/CatalogTable.h"
#include "jp/jobproperties/ui/widgets/lists/CNListCtrl.h"

#include <memory>

class wxMenu;

class JPPCListCtrl : public CNListCtrl
{
public:
    /// The table is borrowed.
    JPPCListCtrl(wxWindow* parent, CatalogTable& table, const wxColour& conflictColor);

    /// A row of the table, or -1.
    int GetSelectedRow() const;
    void SelectRow(int row);
    void SortBy(int column);
    /// Tells the table how wide the user has made the columns.
    void KeepWidths();
    /// For a column, or for the place behind the last. It is empty for the first, which always stays first.
    std::unique_ptr<wxMenu> CreateColumnMenu(int column);

    // What the legend explains.
    static const wxBitmap& GetInTrayBitmap();
    wxColour GetConflictColor(bool inTray) const;

private:
    wxString OnGetItemText(long row, long column) const override;
    int OnGetItemColumnImage(long row, long column) const override;
    wxItemAttr* OnGetItemAttr(long row) const override;
    wxString GetAccessibleRowNote(int row) const override;

    void InsertTableColumn(int column);
    int GetFittingWidth(int column) const;
    void ShowOrder();
    void HideColumn(int column);
    void ShowColumn(int hidden, int before);
    void OnColRightClick(wxListEvent& event);
    void OnMenuKey(wxContextMenuEvent& event);

    CatalogTable& m_table;
    // The toolkit asks for these through a pointer that is not const.
    mutable wxItemAttr m_conflict;
    mutable wxItemAttr m_conflictInTray;
};
