/*
 * Writes the entries of the mixed media list out as flat key and value lines, and keeps the ranges
 * of finishing subsets. GetCurrentSettings handles the entries other than subsets and
 * GetFinishRanges the subsets; both let GetHeadersForMMSetting write the range and id lines and
 * then append the properties. GetFinishSetKeyValues numbers the subsets for the job instead. In an
 * entry, m_paperRange holds pages and m_pageRange sheets, which matters wherever the two are
 * passed on.
 */
#include "MMSettingData.h"
#include "QZMMFinishing.h"
#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"

#include <algorithm>
#include <unordered_set>

namespace
{
String Numbered(const wchar_t* key, int n)
{
    return key + StrFmt::GetTxt(n);
}

void Append(KeyValues from, KeyValues& to)
{
    std::move(from.begin(), from.end(), std::back_inserter(to));
}

void MoveToFront(KeyValues& properties, int index)
{
    // The index has to be that of an element. The others keep their order, so index 2 turns a, b,
    // c into c, a, b.
    std::rotate(properties.begin(), properties.begin() + index, properties.begin() + index + 1);
}
}  // namespace

bool MMSettingData::SetFinishRanges(const KeyValues& ranges)
{
    std::vector<int> subsets;
    // Items come in pairs: the first has the page sets as key and the media id as value, the
    // second the sheet sets as key. All pairs are checked before the first change, so a result of
    // false leaves the list as it was.
    for (size_t i = 0; i + 1 < ranges.size(); i += 2) {
        const int mediaId = LeadingInt(ranges[i].value);
        // Id -1 with no sets stands for all subsets and clears them; with sets it means entry 0.
        const bool all = mediaId == -1 && ranges[i].key.empty() && ranges[i + 1].key.empty();
        const int index = mediaId == -1 ? 0 : ConvertMediaIdToIndex(mediaId);
        const QZMMSetting* subset = GetSetting(index);
        if (!all && (!subset || subset->m_kind != MM_FINISHING_SUBSET)) return false;
        subsets.push_back(all ? -1 : index);
    }
    for (size_t i = 0; i < subsets.size(); ++i)
        AddFinishRange(subsets[i], ranges[2 * i + 1].key, ranges[2 * i].key);
    return true;
}

bool MMSettingData::AddFinishRange(int index, const String& sheetSets, const String& pageSets)
{
    if (index == -1) {
        for (QZMMSetting& entry : m_entries) {
            if (entry.m_kind != MM_FINISHING_SUBSET) continue;
            entry.m_paperRange.clear();
            entry.m_pageRange.clear();
        }
        return true;
    }

    QZMMSetting* subset = GetSetting(index);
    if (!subset || subset->m_kind != MM_FINISHING_SUBSET) return false;
    if (sheetSets.empty() && pageSets.empty()) {
        subset->m_paperRange.clear();
        subset->m_pageRange.clear();
        return true;
    }
    // The sets are first taken out of all subsets, this one included, so that they end up in one
    // subset and not twice in it.
    UpdateFinishRanges(sheetSets, pageSets);
    subset->m_pageRange = QZMMRange::IncludeSet(sheetSets, subset->m_pageRange);
    subset->m_paperRange = QZMMRange::IncludeSet(pageSets, subset->m_paperRange);
    return true;
}

void MMSettingData::UpdateFinishRanges(const String& sheetSets, const String& pageSets)
{
    for (QZMMSetting& entry : m_entries) {
        if (entry.m_kind != MM_FINISHING_SUBSET) continue;
        entry.m_pageRange = QZMMRange::ExcludeSet(sheetSets, entry.m_pageRange);
        entry.m_paperRange = QZMMRange::ExcludeSet(pageSets, entry.m_paperRange);
    }
}

bool MMSettingData::GetFinishRanges(KeyValues& out, bool withIds) const
{
    for (int i = 0; const QZMMSetting* entry = GetSetting(i); ++i) {
        if (entry->m_kind != MM_FINISHING_SUBSET) continue;
        // False means that the subset has no ranges; it is then skipped as a whole.
        if (!GetHeadersForMMSetting(entry->m_kind, out, entry->m_paperRange, entry->m_pageRange,
                                    entry->m_insertBefore, withIds, i, entry->GetInsertCount()))
            continue;
        KeyValues properties = withIds ? entry->m_properties : GetFinishSettings(i);
        GetPDFTabExtraSettings(properties);
        Append(std::move(properties), out);
    }
    return true;
}

bool MMSettingData::HasFinishRanges() const
{
    return std::any_of(m_entries.begin(), m_entries.end(), [](const QZMMSetting& entry) {
        return entry.m_kind == MM_FINISHING_SUBSET && entry.HasPages();
    });
}

void MMSettingData::DeleteFinishSubsetSettings()
{
    EraseIf(m_entries, [](const QZMMSetting& entry) { return entry.m_kind == MM_FINISHING_SUBSET; });
}

bool MMSettingData::GetFinishSetKeyValues(KeyValues& out) const
{
    int staples = 0;
    int punches = 0;
    int folds = 0;
    int subsets = 0;
    const auto counterOf = [&](FinishKeyType type) {
        return type == FINISH_KEY_STAPLE  ? &staples
               : type == FINISH_KEY_PUNCH ? &punches
               : type == FINISH_KEY_FOLD  ? &folds
                                          : nullptr;
    };

    for (int i = 0; const QZMMSetting* subset = GetSetting(i); ++i) {
        if (subset->m_kind != MM_FINISHING_SUBSET || subset->m_pageRange.empty()) continue;

        // A subset for "*" gets no numbered finishing keys, but still its range lines below.
        if (m_finishing && subset->m_pageRange != L"*") {
            // One key for each kind of finishing, even if the subset has several settings of it.
            // If one subset staples and folds and the next one staples, the staple numbers are 0
            // and 1 and the fold number is 0.
            std::unordered_set<int*> counted;
            for (const KeyValue& setting : GetFinishSettings(i)) {
                int* counter = counterOf(m_finishing->GetFinishKeyType(setting.key));
                if (!counter || !counted.insert(counter).second) continue;
                out.emplace_back(m_finishing->GetFinishSetKeyByFinishKey(setting.key, (*counter)++),
                                 subset->m_pageRange);
            }
        }

        String pages = subset->m_paperRange;
        // FormReader::AttachFinishing looks for the same "Insert" prefix when it matches inserted
        // sheets with a set that has no pages.
        if (pages.empty())
            pages =
                L"Insert" + (m_finishing ? m_finishing->GetInsertionFromFinishIdx(i, m_entries) : String());
        out.emplace_back(Numbered(kSheetRange, subsets), subset->m_pageRange);
        out.emplace_back(Numbered(kPageRange, subsets), pages);
        ++subsets;
    }

    // The job may still carry the sets of subsets that are gone.
    std::unordered_set<String> present;
    for (const KeyValue& pair : out)
        present.insert(pair.key);
    // Keys not written above go out with an empty value: if three sets were stored and one is
    // left, numbers 1 and 2 get empty lines. FormReader skips those.
    for (int n = 0; n < std::max(static_cast<int>(m_entries.size()), m_storedFinishSets); ++n) {
        for (const String& key :
             {QZMMFinishing::GetStapleSetKey(n), QZMMFinishing::GetPunchSetKey(n),
              QZMMFinishing::GetFoldSetKey(n), Numbered(kPageRange, n), Numbered(kSheetRange, n)})
            if (present.count(key) == 0) out.emplace_back(key, String());
    }
    return true;
}

String MMSettingData::GetSettingHeader(enumMMSettingType kind)
{
    return kind == MM_FRONT_COVER ? L"Front" : kind == MM_BACK_COVER ? L"Back" : L"PaperRange";
}

bool MMSettingData::GetHeadersForMMSetting(enumMMSettingType kind, KeyValues& out, String paperRange,
                                           String pageRange, bool insertBefore, bool withId, int index,
                                           int insertCount) const
{
    if (paperRange.empty() && pageRange.empty()) return false;

    // Inserted tabs get insertion marks only as long as tabs are not kept as tab pages. The ranges
    // are copies, so the entry keeps its own.
    const bool insertedTab = kind == MM_TAB_INSERT && m_tabKind != MM_TAB_PAGE_RANGE;
    if (kind == MM_BLANK_INSERT || insertedTab)
        for (String* range : {&paperRange, &pageRange})
            if (!range->empty()) *range = QZMMSetting::ConvertInsertRange(*range, insertBefore, insertCount);

    // Has to be the first line, because GetCurrentSettings may replace the value at this place
    // afterwards.
    out.emplace_back(GetSettingHeader(kind), paperRange);
    if (!pageRange.empty()) out.emplace_back(kPageRange, pageRange);

    if (withId && index != -1) {
        const String id = StrFmt::GetTxt(ConvertIndexToMediaId(index));
        // Covers carry a prefix: id 7 of a front cover gives "FCover7".
        const wchar_t* prefix = kind == MM_FRONT_COVER ? L"FCover" : kind == MM_BACK_COVER ? L"BCover" : L"";
        out.emplace_back(kind == MM_FINISHING_SUBSET ? L"FinishId" : L"MediaId", prefix + id);
    }

    if (kind == MM_TAB_INSERT && m_tabKind == MM_TAB_INSERT) AppendTabProperties(out);
    if (kind == MM_BLANK_INSERT) out.emplace_back(Key::QZMMInsType, L"Blank");
    return true;
}

KeyValues MMSettingData::GetTabPropSettings() const
{
    KeyValues properties;
    AppendTabProperties(properties);
    return properties;
}

void MMSettingData::AppendTabProperties(KeyValues& out) const
{
    out.emplace_back(Key::QZMMInsType, L"Tab");
    out.emplace_back(Key::TotalCuts, StrFmt::GetTxt(m_tabCuts));
    StrUtl::AppendSets(m_tabProperties, out, false);
}

void MMSettingData::GetPDFTabExtraSettings(KeyValues& properties) const
{
    if (!QZMMSetting::IsPDFTab(properties)) return;
    // m_tabCuts holds for all tabs and replaces the entry's own count. With 5 cuts, the keys
    // TabNum, TotalCuts, Type become JobTotalCuts=5, Type, TabNum.
    for (const wchar_t* key : {Key::TotalCuts, Key::JobTotalCuts}) {
        const int index = StrUtl::FindKey(properties, key, false);
        if (index >= 0) properties.erase(properties.begin() + index);
    }
    MoveToFront(properties, StrUtl::FindKey(properties, Key::Type, false));
    properties.emplace(properties.begin(), Key::JobTotalCuts, StrFmt::GetTxt(m_tabCuts));
}

void MMSettingData::GetCurrentSettings(KeyValues& out, bool withIds) const
{
    // Long jobs have tens of thousands of lines.
    constexpr size_t kHeaders = 5;
    // At most five lines come before the properties: header, page range, id, insert type and cuts.
    size_t lines = out.size();
    for (const QZMMSetting& entry : m_entries)
        lines += kHeaders + entry.m_properties.size() +
                 (entry.m_kind == MM_TAB_INSERT ? m_tabProperties.size() : 0);
    out.reserve(lines);

    const int padBackCover = GetPadBackCoverMediaIndex();
    for (int i = 0; const QZMMSetting* entry = GetSetting(i); ++i) {
        if (entry->m_kind == MM_FINISHING_SUBSET || !entry->HasPages()) continue;

        KeyValues properties = entry->m_properties;
        String paperRange = entry->m_paperRange;
        String pageRange = entry->m_pageRange;
        // An invalid entry passes its pages on as the page range and leaves the header empty.
        if (entry->m_invalid) {
            pageRange = paperRange;
            paperRange.clear();
        }
        if (i == padBackCover) paperRange = m_padBackCover ? L"-1" : L"*";
        const int ownRange = StrUtl::FindKey(properties, Key::PageRange, false);
        // A replace range takes the header line, and the pages move down to the page range: a page
        // range entry for page 3 with replacement 8 gives PaperRange=8 and PageRange=3. Covers
        // keep their pages in the header.
        if (!entry->m_replaceRange.empty()) {
            pageRange = paperRange;
        } else if (ownRange >= 0) {
            properties.erase(properties.begin() + ownRange);
            paperRange.clear();
        }

        const size_t header = out.size();
        if (GetHeadersForMMSetting(entry->m_kind, out, paperRange, pageRange, entry->m_insertBefore, withIds,
                                   i, entry->GetInsertCount()) &&
            !entry->m_replaceRange.empty() && !entry->IsCover())
            out[header].value = entry->m_replaceRange;
        GetPDFTabExtraSettings(properties);
        Append(std::move(properties), out);
    }
}
