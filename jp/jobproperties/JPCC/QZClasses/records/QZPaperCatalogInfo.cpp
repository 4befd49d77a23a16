/*
 * Turns the server's paper records into catalog items and answers queries by entry id. SetData
 * rebuilds m_items, which the lookups and the table rows then read. A record that yields no
 * columns, or whose values the model rejects, does not become an item, so an id known to the
 * server may be unknown here.
 */
#include "QZPaperCatalogInfo.h"

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"

void QZPaperCatalogInfo::SetData(const std::map<String, const CPCData*>& data)
{
    m_items.clear();
    m_items.reserve(data.size());
    for (const auto& [id, record] : data) {
        if (!record || id == kNoMedium) continue;
        PaperCatalogRow row;
        static_cast<PaperCatalogData&>(row) = ReadRecord(id, *record);
        if (row.vColumns.empty()) continue;

        // An empty page size is dropped before the model checks the values, so the entry can still
        // be accepted without one.
        const int pageSize = StrUtl::FindKey(row.vPPDValues, Key::PageSize, false);
        if (pageSize >= 0 && row.vPPDValues[pageSize].value.empty())
            row.vPPDValues.erase(row.vPPDValues.begin() + pageSize);
        if (m_model->IsValidPPDValues(row.vPPDValues)) m_items.push_back(std::move(row));
    }
    MeasureKnownSizes();
}

// An unknown id returns kFailed and leaves values as they were.
int QZPaperCatalogInfo::GetItemPPDvalues(const String& id, KeyValues& values) const
{
    const int item = GetItemIndex(id);
    if (item < 0) return kFailed;
    values = m_items[item].vPPDValues;
    // Converts the caller's copy; the stored item keeps its own values.
    ConvertCustomPageSize(item, values, String());
    return kOk;
}

int QZPaperCatalogInfo::GetPPDValuesForPCMId(const String& medium, KeyValues& values, bool /*convert*/) const
{
    return GetItemPPDvalues(medium, values);
}

int QZPaperCatalogInfo::GetPaperCatalogDataRows(std::vector<Strings>& rows) const
{
    rows.clear();
    rows.reserve(m_items.size());
    for (int item = 0; item < GetNumberItems(); ++item)
        rows.push_back(GetTableRow(item, m_items[item], String()));
    return kOk;
}

void QZPaperCatalogInfo::UpdateSortItems(const std::vector<int>& rows)
{
    SetOptionOrder(rows);
}

void QZPaperCatalogInfo::GetPCTrayNo(const String& id, int& tray) const
{
    // For an unknown id tray keeps the value that the caller gave it.
    if (const PaperCatalogRow* row = FindItem(id)) ReadTrayNumber(*row, tray);
}
