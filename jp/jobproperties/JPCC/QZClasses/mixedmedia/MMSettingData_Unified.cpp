#include "MMSettingData.h"
#include "QZMMFinishing.h"
#include "jp/core/StrUtl.h"

#include <algorithm>

#include <wx/arrstr.h>

int MMSettingData::GetUnifiedMMSettings(KeyValues& out) const
{
    if (!HasFinishRanges()) return GetSettings(out, false);

    MMSettingData unified = *this;
    MMEntries merged;
    MergeFinishMM(unified, merged);
    unified.m_entries = std::move(merged);
    // The pieces already have the job's finishing settings where they apply.
    unified.m_finishing = nullptr;
    out.clear();
    unified.GetSettings(out, false);
    unified.GetFinishRanges(out, false);
    return kOk;
}

void MMSettingData::MergeFinishMM(MMEntries& merged) const
{
    MMSettingData rest = *this;
    MergeFinishMM(rest, merged);
}

void MMSettingData::MergeFinishMM(MMSettingData& rest, MMEntries& merged) const
{
    MMEntries overlaps;
    rest.SplitOverlaps(overlaps);

    MMEntries pieces;
    const InsertedSheets inserted(m_entries);
    for (int i = 0; QZMMSetting* entry = rest.GetSetting(i); ++i) {
        const size_t first = pieces.size();
        AppendPieces(std::move(*entry), i, inserted, pieces);
        std::reverse(pieces.begin() + static_cast<std::ptrdiff_t>(first), pieces.end());
    }
    merged.insert(merged.begin(), std::make_move_iterator(pieces.begin()),
                  std::make_move_iterator(pieces.end()));
    merged.insert(merged.end(), std::make_move_iterator(overlaps.begin()),
                  std::make_move_iterator(overlaps.end()));
}

void MMSettingData::SplitOverlaps(MMEntries& overlaps)
{
    // A subset of a long job is cut into many ranges; they become texts only at the end.
    const int count = static_cast<int>(m_entries.size());
    std::vector<PageRanges> pages(count);
    for (int i = 0; i < count; ++i)
        if (!m_entries[i].IsInsertionType())
            QZMMRange::RangeStringToRangeValues(m_entries[i].m_paperRange, pages[i]);

    std::vector<PageRanges> overlapPages;
    std::vector<bool> isCut(count);
    for (int i = 0; i < count; ++i) {
        const bool subset = m_entries[i].m_kind == MM_FINISHING_SUBSET;
        for (int j = i + 1; j < count && !pages[i].empty(); ++j) {
            if (!subset && m_entries[j].m_kind != MM_FINISHING_SUBSET) continue;
            const PageRanges common = QZMMRange::CommonSet(pages[i], pages[j]);
            if (common.empty()) continue;
            const size_t place = FindOverlap(i, j, overlaps);
            overlapPages.resize(overlaps.size());
            overlapPages[place].insert(overlapPages[place].end(), common.begin(), common.end());
            for (const int cut : {i, j}) {
                pages[cut] = QZMMRange::ExcludeSet(common, std::move(pages[cut]));
                isCut[cut] = true;
            }
        }
    }

    for (size_t i = 0; i < overlaps.size(); ++i) {
        // No two of them overlap: what is common leaves both entries.
        std::sort(overlapPages[i].begin(), overlapPages[i].end(),
                  [](const VYXRANGE& a, const VYXRANGE& b) { return a.minimum < b.minimum; });
        overlaps[i].m_paperRange = overlaps[i].m_pageRange = QZMMRange::RangesToString(overlapPages[i]);
    }
    for (int i = 0; i < count; ++i) {
        if (!isCut[i]) continue;
        QZMMSetting& entry = m_entries[i];
        entry.m_paperRange = QZMMRange::RangesToString(pages[i]);
        if (entry.m_kind != MM_FINISHING_SUBSET) entry.m_pageRange = entry.m_paperRange;
    }
}

size_t MMSettingData::FindOverlap(int first, int second, MMEntries& overlaps) const
{
    KeyValues both = GetFinishSettings(first);
    StrUtl::AppendSets(GetFinishSettings(second), both, false);
    const auto present = std::find_if(overlaps.begin(), overlaps.end(), [&](const QZMMSetting& piece) {
        return StrUtl::IsSameKeyValueSet(piece.m_properties, both);
    });
    if (present != overlaps.end()) return present - overlaps.begin();

    // The media entry gives the kind: a cover stays a cover.
    const bool secondIsSubset = m_entries[second].m_kind == MM_FINISHING_SUBSET;
    overlaps.push_back(m_entries[secondIsSubset ? first : second]);
    overlaps.back().m_properties = std::move(both);
    return overlaps.size() - 1;
}

void MMSettingData::AppendPieces(QZMMSetting entry, int index, const InsertedSheets& inserted,
                                 MMEntries& pieces) const
{
    const wxArrayString pages = wxSplit(entry.m_paperRange, L',', L'\0');
    const wxArrayString sheets = wxSplit(entry.m_pageRange, L',', L'\0');
    if (pages.empty() && !sheets.empty() && entry.m_kind != MM_FINISHING_SUBSET) {
        pieces.push_back(std::move(entry));
        return;
    }

    const bool whole = entry.m_paperRange == m_entries[index].m_paperRange && sheets.size() == pages.size();
    const bool isInserted = entry.IsInsertionType() && m_finishing;
    // The texts of all ranges are long, so the pieces do not begin with them.
    entry.m_paperRange.clear();
    entry.m_pageRange.clear();
    // The first entry has the job's finishing too.
    if (index == 0) entry.m_properties = GetFinishSettings(index);
    for (size_t i = 0; i < pages.size(); ++i) {
        const int subset = isInserted ? inserted.FindSubset(pages[i], index) : -1;
        pieces.push_back(i + 1 < pages.size() ? entry : std::move(entry));
        QZMMSetting& piece = pieces.back();
        piece.m_paperRange = pages[i];
        piece.m_pageRange = whole ? sheets[i] : pages[i];
        if (subset < 0) continue;
        KeyValues finishing = GetFinishSettings(subset);
        piece.m_properties.insert(piece.m_properties.begin(), std::make_move_iterator(finishing.begin()),
                                  std::make_move_iterator(finishing.end()));
    }
}
