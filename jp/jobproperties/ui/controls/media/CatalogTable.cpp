/*
 * Lays a sorted, rearranged view over a catalog without changing it: m_order holds the indexes of
 * the offered rows, and columns hold indexes of headers. The constructor arranges the columns from
 * the configuration, which may name the sorted one, and then sorts; Store writes the arrangement
 * back. Only the constructor and SortBy rebuild m_order, so the catalog must be filtered before
 * the table is made. SortPaperCatalogItems uses the same sorting without a table, to order the
 * catalog control's options.
 */
#include "CatalogTable.h"

#include "CatalogMedium.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <algorithm>
#include <string_view>

namespace
{
constexpr wchar_t kNameHeader[] = L"DescriptiveName";

/// The rows that are offered, by the character codes of one column; equal ones keep the catalog's order.
std::vector<int> SortRows(const JPPaperCatalog& catalog, int header, bool descending)
{
    const bool trays = header >= 0 && catalog.m_headers[header].key == JPPaperCatalog::kTrayHeader;
    std::vector<int> order;
    // Indexed by catalog row, not by place in `order`, because the comparison below receives
    // catalog rows. With header -1 the texts stay empty and the rows keep their order.
    std::vector<std::wstring_view> texts(catalog.m_rows.size());
    for (int i = 0; i < static_cast<int>(catalog.m_rows.size()); ++i) {
        const JPPaperCatalog::Row& row = catalog.m_rows[i];
        if (row.filtered) continue;
        order.push_back(i);
        if (header < 0) continue;
        texts[i] = row.cells[header].ToStdWstring();
        // A tray without a name stands between no tray and the named ones.
        if (trays && row.hasTrays && texts[i].empty()) texts[i] = L"*";
    }
    // Descending swaps the operands instead of reversing the result, so that equal rows keep their
    // order both ways. Numbers compare as text: "10" comes before "9".
    std::stable_sort(order.begin(), order.end(),
                     [&](int a, int b) { return descending ? texts[b] < texts[a] : texts[a] < texts[b]; });
    return order;
}

/// The first Media page waits for the usual order, and the other columns would take most of that time.
JPPaperCatalog ReadNamesOnly(const JPUISession& session)
{
    const QZControlInfo& model = session.GetModel();
    const bool families = model.IsPCFamilySupported();
    // Its rows get one cell and no key; their flags keep the defaults, so SortRows leaves none
    // out.
    JPPaperCatalog catalog;
    catalog.m_headers.emplace_back(kNameHeader);
    for (int row = 0;; ++row) {
        const String key =
            families ? model.GetPaperCatalogFamilyItemKey(row) : model.GetPaperCatalogItemKey(row);
        if (key.empty()) return catalog;
        String& name = catalog.m_rows.emplace_back().cells.emplace_back();
        // The name is asked of the option, so the sizes of one family share it and stay in catalog
        // order.
        model.GetPaperCatalogItemValue(CatalogMedium(session, key).GetOption(), catalog.m_headers[0].key,
                                       name);
    }
}
}  // namespace

CatalogTable::CatalogTable(const JPPaperCatalog& catalog, const JPUIConfig& config)
    : m_catalog(catalog), m_trayHeader(StrUtl::FindKey(catalog.m_headers, JPPaperCatalog::kTrayHeader, false))
{
    ArrangeColumns(config);
    // The stored direction counts only together with a stored column. The fallback is ascending
    // and skips the first column, where the trays stand if the catalog has them.
    if (m_sortedHeader >= 0)
        m_descending = config.m_iCatalogSortOrder != 0;
    else if (m_columns.size() > 1)
        m_sortedHeader = m_columns[1].header;
    m_order = SortRows(catalog, m_sortedHeader, m_descending);
}

void CatalogTable::ArrangeColumns(const JPUIConfig& config)
{
    Strings stored;
    config.GetPCHeaderKeys(stored);
    StrUtl::GetStringArray(m_catalog.m_headers, stored, false);
    // Put in first, so that the tray column leads whatever the stored order.
    Strings keys{JPPaperCatalog::kTrayHeader};
    StrUtl::AppendKeys(stored, keys, true);

    for (const String& key : keys) {
        Column column{StrUtl::FindKey(m_catalog.m_headers, key, false), 0};
        // A stored key that this catalog lacks is dropped.
        if (column.header < 0) continue;
        bool shown = true;
        bool sorted = false;
        config.GetPCHeaderInfo(key, column.width, shown, sorted);
        (shown ? m_columns : m_hidden).push_back(column);
        // A hidden column cannot be the sorted one, even if it was stored so.
        if (shown && sorted) m_sortedHeader = column.header;
    }
    // The layout of another catalog may hide all that this one has.
    if (m_columns.empty()) m_columns.swap(m_hidden);
}

bool CatalogTable::Store(JPUIConfig& config) const
{
    // Both former values must be read before they are overwritten below, or the comparison at the
    // end would find no change.
    const String formerKey = config.GetPCSortHeaderKey();
    const int formerOrder = config.m_iCatalogSortOrder;
    config.ResetPCHeaderInfo();
    for (const Column& column : m_columns)
        config.AddPCHeaderInfo(m_catalog.m_headers[column.header].key, column.width, true,
                               column.header == m_sortedHeader);
    // Hidden columns do not keep their width; they are stored with 100.
    for (const Column& column : m_hidden)
        config.AddPCHeaderInfo(m_catalog.m_headers[column.header].key, kColumnWidth, false, false);
    config.m_iCatalogSortOrder = m_descending ? 1 : 0;
    // Only the sorting counts: new widths or moved columns alone give false.
    return config.m_iCatalogSortOrder != formerOrder || config.GetPCSortHeaderKey() != formerKey;
}

int CatalogTable::FindRow(const String& key) const
{
    for (int row = 0; row < GetRowCount(); ++row)
        if (GetRow(row).key == key) return row;
    return -1;
}

bool CatalogTable::CanChoose(int row) const
{
    // Takes the -1 of FindRow, but a row past the end must not be passed.
    return row >= 0 && (m_catalog.m_bOffersConstrained || !GetRow(row).constrained);
}

String CatalogTable::GetTitle(const Column& column) const
{
    if (column.header == m_trayHeader) return UILanguageManager::Localize(L"Tray");
    return m_catalog.m_headers[column.header].value;
}

void CatalogTable::HideColumn(int column)
{
    // Must be asked before the column is erased. m_order is left alone, so the rows stay as they
    // were although no column counts as sorted.
    if (column == GetSortedColumn()) {
        m_sortedHeader = -1;
        m_descending = false;
    }
    m_hidden.push_back(m_columns[column]);
    m_columns.erase(m_columns.begin() + column);
}

void CatalogTable::ShowColumn(int hidden, int before)
{
    // `before` counts the columns shown so far; their number itself appends. Later hidden columns
    // move down one place.
    m_columns.insert(m_columns.begin() + before, m_hidden[hidden]);
    m_hidden.erase(m_hidden.begin() + hidden);
}

void CatalogTable::SortBy(int column)
{
    // Must precede the change of m_sortedHeader, which GetSortedColumn reads. Repeated calls for
    // one column alternate between ascending and descending.
    m_descending = column == GetSortedColumn() && !m_descending;
    m_sortedHeader = m_columns[column].header;
    m_order = SortRows(m_catalog, m_sortedHeader, m_descending);
}

int CatalogTable::GetSortedColumn() const
{
    for (int column = 0; column < static_cast<int>(m_columns.size()); ++column)
        if (m_columns[column].header == m_sortedHeader) return column;
    return -1;
}

void SortPaperCatalogItems(JPUISession& session)
{
    const JPUIConfig& config = session.GetUIConfig();
    const String stored = config.GetPCSortHeaderKey();
    const bool byName = stored.empty() || stored == kNameHeader;
    const JPPaperCatalog catalog = byName ? ReadNamesOnly(session) : JPPaperCatalog(session, true);
    int header = StrUtl::FindKey(catalog.m_headers, stored, false);
    // An empty or unknown stored key falls back to the first header, which is the name when only
    // names were read.
    if (header < 0 && !catalog.m_headers.empty()) header = 0;

    // The model must have the new order before the window is told to reset its options.
    session.GetModel().UpdatePaperCatalogSortItems(
        SortRows(catalog, header, config.m_iCatalogSortOrder != 0));
    session.GetMainUI().ResetUIOptions(Key::QZPCMID);
}
