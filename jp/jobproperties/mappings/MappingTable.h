// The table of a mapping dialog: headings between two rules, and below them rows that scroll.
#pragma once

#include <vector>

#include <wx/panel.h>
#include <wx/scrolwin.h>

class MappingTable : public wxPanel
{
public:
    struct Column {
        /// Translated.
        wxString heading;
        /// A minimum; the heading may ask for more.
        int width = 0;
        /// An arrow stands in place of the heading.
        bool arrow = false;
    };

    /// So many rows show at once.
    MappingTable(wxWindow* parent, const std::vector<Column>& columns, int rowsShown);

    /// The parent of all cells.
    wxWindow* GetArea() const { return m_pArea; }
    /// One for each column, of which any may be null. The answer names the row.
    wxSizer* AddRow(const std::vector<wxWindow*>& cells);
    /// These destroy the cells.
    void RemoveRow(wxSizer* row);
    void RemoveAllRows();
    /// After rows came or went.
    void FitRows();
    /// Scrolls the cell into view and gives it the focus.
    void GoTo(wxWindow* cell);

    /// The toolkit settles the way of Tab while there are no rows yet.
    bool AcceptsFocusFromKeyboard() const override { return true; }

    /// The bold line above a table.
    static wxWindow* CreateTitle(wxWindow* parent, const wxString& text);

private:
    wxSizer* CreateRow(const std::vector<wxWindow*>& cells) const;

    std::vector<int> m_widths;
    wxScrolledWindow* m_pArea = nullptr;
};
