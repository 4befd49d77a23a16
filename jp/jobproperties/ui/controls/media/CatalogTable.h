// The paper catalog as a table: the rows that are offered, in the order of one column, and the columns as the
// user has arranged them. No window is involved.
#pragma once

#include "JPPaperCatalog.h"

class JPUIConfig;

class CatalogTable
{
public:
    /// Also the least width of a column that the user has never sized.
    static constexpr int kColumnWidth = 100;

    struct Column {
        /// Its place among the catalog's headers.
        int header;
        /// 0 while the user has never sized it.
        int width;
    };

    /// As the user has left it: trays first, sorted by the stored column or else by the second. Columns that
    /// the catalog has gained since come last. The catalog is borrowed.
    CatalogTable(const JPPaperCatalog& catalog, const JPUIConfig& config);
    /// True when the order of the entries is another than the one that was stored.
    bool Store(JPUIConfig& config) const;

    // Rows, by their place in the table.
    int GetRowCount() const { return static_cast<int>(m_order.size()); }
    const JPPaperCatalog::Row& GetRow(int row) const { return m_catalog.m_rows[m_order[row]]; }
    const String& GetText(int row, int column) const { return GetRow(row).cells[m_columns[column].header]; }
    /// -1 for an entry that is not offered.
    int FindRow(const String& key) const;
    bool CanChoose(int row) const;

    // Columns.
    const std::vector<Column>& GetColumns() const { return m_columns; }
    const std::vector<Column>& GetHiddenColumns() const { return m_hidden; }
    String GetTitle(const Column& column) const;
    bool IsTrayColumn(int column) const { return m_columns[column].header == m_trayHeader; }
    void SetWidth(int column, int width) { m_columns[column].width = width; }
    void HideColumn(int column);
    void ShowColumn(int hidden, int before);

    // Order.
    /// Ascending; the other way round when it is the sorted column already.
    void SortBy(int column);
    /// -1 for none.
    int GetSortedColumn() const;
    bool IsDescending() const { return m_descending; }

private:
    void ArrangeColumns(const JPUIConfig& config);

    const JPPaperCatalog& m_catalog;
    const int m_trayHeader;
    std::vector<Column> m_columns;
    std::vector<Column> m_hidden;
    std::vector<int> m_order;
    int m_sortedHeader = -1;
    bool m_descending = false;
};

/// Gives the options of the catalog control the order that the user has chosen in the table, or else that of
/// their names; also in the window.
void SortPaperCatalogItems(JPUISession& session);
