/*
 * Lists the entries in the order of their pages without moving them. The order is kept in
 * m_pageOrder as indexes into m_current.m_entries, so it has to be sorted again after entries are
 * added, removed or moved. Readers ask by a position that starts at 1, which is translated to an
 * index before the entry is read.
 */
#include "QZMixedMediaInfo.h"
#include "QZMixedMediaSettings.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

#include <cwchar>
#include <cwctype>

namespace
{
/// 0 for a place that is no page, such as the end of the job.
unsigned long FirstPage(const String& range)
{
    // "12-20" gives 12, as the conversion stops at the first character that is no digit. The test
    // for a digit keeps out blanks and signs, which wcstoul would accept.
    const wchar_t* text = range.wc_str();
    return std::iswdigit(*text) ? std::wcstoul(text, nullptr, 10) : 0;
}
}  // namespace

void QZMixedMediaSettings::SortSettingsByPageOrder()
{
    m_pageOrder.clear();
    std::vector<unsigned long> startPages;
    const MMEntries& entries = m_current.m_entries;
    for (int i = 0; i < static_cast<int>(entries.size()); ++i)
        if (!entries[i].IsCover()) PlaceSettingIndexByPageOrder(entries, i, startPages, m_pageOrder);

    // Covers are placed by their role and not by page. With the entries back cover, page 10, front
    // cover, page 3 the pages give {3, 1}, and the covers make it {2, 3, 1, 0}.
    const int front = m_current.GetFrontCoverSettingIdx();
    const int back = m_current.GetBackCoverSettingIdx();
    if (back >= 0) m_pageOrder.push_back(back);
    if (front >= 0) m_pageOrder.insert(m_pageOrder.begin(), front);
}

void QZMixedMediaSettings::PlaceSettingIndexByPageOrder(const MMEntries& entries, int index,
                                                        std::vector<unsigned long>& startPages,
                                                        std::vector<int>& pageOrder)
{
    const QZMMSetting& entry = entries[index];
    const unsigned long page = FirstPage(entry.m_paperRange);
    // On the same page an insert before it goes ahead of entries that are not inserted before.
    // Other ties are no reason to go ahead, so such entries keep the order they have in the list.
    const auto goesAheadOf = [&](size_t position) {
        if (page != startPages[position]) return page < startPages[position];
        return entry.IsInsertBefore() && !entries[pageOrder[position]].IsInsertBefore();
    };
    size_t position = 0;
    while (position < startPages.size() && !goesAheadOf(position))
        ++position;
    // The two lists run in parallel, so both must grow at the same position or later comparisons
    // would look at the wrong entry.
    startPages.insert(startPages.begin() + position, page);
    pageOrder.insert(pageOrder.begin() + position, index);
}

bool QZMixedMediaSettings::GetSettingWithPageIndex(enumMMSettingType& kind, String& text,
                                                   KeyValues& properties, int position, bool sizeOnly) const
{
    const QZMMSetting* entry = m_current.GetSetting(GetSettingIndexFromPageIndex(position));
    // The output parameters are still unchanged here.
    if (!entry) return false;
    kind = entry->m_kind;
    properties = entry->m_properties;

    if (sizeOnly) {
        // The size of a tab insert belongs to the stock that all tabs share, not to the insert.
        if (kind == MM_TAB_INSERT) properties = m_current.m_tabProperties;
        const int size = StrUtl::FindKey(properties, m_owner->GetPaperSizeKey(), false);
        // An entry without a paper size still counts as found; `text` keeps what the caller put
        // there.
        if (size < 0) return true;
        text = GetModel()->IsCustomPageSizeSetting(properties[size])
                   ? StrUtl::GetValue(properties, m_owner->GetCustomPaperSizeKey())
                   : properties[size].value;
        return true;
    }

    // Both ranges are stored with the entry, so switching the count needs no conversion.
    text = m_current.m_countSheets ? entry->m_pageRange : entry->m_paperRange;
    if (entry->IsInsertionType())
        text = QZMMSetting::ConvertInsertRange(text, entry->m_insertBefore, entry->m_insertCount);
    if (kind == MM_TAB_INSERT) {
        // The position is dropped before the shared tab properties and the number of cuts are
        // added to the copy. The entry itself does not change.
        StrUtl::DeleteSet(properties, Key::Coord, false);
        StrUtl::AppendSets(m_current.m_tabProperties, properties, false);
        properties.emplace(properties.begin(), L"TotalCuts", StrFmt::GetTxt(m_current.m_tabCuts));
    }
    return true;
}

int QZMixedMediaSettings::GetSettingIndexFromPageIndex(int position) const
{
    // With three entries, 1 to 3 are valid, while 0 and 4 give -1.
    const bool exists = position >= 1 && position <= static_cast<int>(m_pageOrder.size());
    return exists ? m_pageOrder[position - 1] : -1;
}
