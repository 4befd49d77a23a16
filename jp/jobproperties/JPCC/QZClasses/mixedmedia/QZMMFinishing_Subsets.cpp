/*
 * Keeps the finishing keywords by sub-group, the job's own finishing settings, and the link
 * between inserted sheets and finishing subsets. Keywords have to be added before SetJobSettings,
 * which keeps only settings whose keyword has a type by then. InsertedSheets reads the list of
 * entries once and then answers which subset an inserted sheet falls into, counting the insertions
 * that come before it.
 */
#include "QZMMFinishing.h"
#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"

#include <algorithm>
#include <cwchar>

namespace
{
struct SubGroup {
    const wchar_t* name;
    FinishKeyType type;
    /// The set key: the prefix and a number.
    const wchar_t* setKey;
};

// The order of the rows is fixed: GetStapleSetKey, GetPunchSetKey and GetFoldSetKey pick theirs by
// index.
constexpr SubGroup kSubGroups[] = {
    {Key::FPStapler, FINISH_KEY_STAPLE, L"*StapleSet"},
    {Key::FPPunch, FINISH_KEY_PUNCH, L"*PunchSet"},
    {Key::FPFold, FINISH_KEY_FOLD, L"*FoldSet"},
};

const SubGroup* FindSubGroup(const String& name)
{
    if (name.empty()) return nullptr;  // as for most settings of every job
    const auto found = std::find_if(std::begin(kSubGroups), std::end(kSubGroups),
                                    [&](const SubGroup& row) { return name == row.name; });
    return found == std::end(kSubGroups) ? nullptr : found;
}

/// Asked for every insertion: wxAtoi would copy the text into 8-bit characters first.
int ReadPage(const String& range)
{
    return LeadingInt(range);
}
}  // namespace

void QZMMFinishing::AddSubGroup(const String& name)
{
    // A sub-group that exists already keeps its keywords.
    m_subGroupKeys.try_emplace(name);
}

void QZMMFinishing::AddKeyToSubGroup(const String& name, const String& key)
{
    // Creates the sub-group when it is new. A keyword gets a type only if its sub-group is one of
    // kSubGroups, and the first type it gets stays.
    m_subGroupKeys[name].push_back(key);
    if (const SubGroup* subGroup = FindSubGroup(name)) m_keyTypes.emplace(key, subGroup->type);
}

String QZMMFinishing::GetSubGroupName(const String& key) const
{
    for (const auto& [name, keys] : m_subGroupKeys)
        if (Has(keys, key)) return name;
    return {};
}

void QZMMFinishing::GetFinishKeys(wxArrayString& out) const
{
    // Sub-groups come in the order of their names, the keywords of each in the order they were
    // added.
    for (const auto& [name, keys] : m_subGroupKeys)
        for (const String& key : keys)
            out.push_back(key);
}

FinishKeyType QZMMFinishing::GetFinishKeyType(const String& key) const
{
    const auto found = m_keyTypes.find(key);
    return found == m_keyTypes.end() ? FINISH_KEY_NONE : found->second;
}

String QZMMFinishing::GetStapleSetKey(int n)
{
    return kSubGroups[0].setKey + StrFmt::GetTxt(n);
}

String QZMMFinishing::GetPunchSetKey(int n)
{
    return kSubGroups[1].setKey + StrFmt::GetTxt(n);
}

String QZMMFinishing::GetFoldSetKey(int n)
{
    return kSubGroups[2].setKey + StrFmt::GetTxt(n);
}

String QZMMFinishing::GetFinishSetKeyByFinishKey(const String& key, int n) const
{
    // A keyword of the staple sub-group with 2 gives "*StapleSet2"; one outside the three
    // sub-groups of the table gives an empty text.
    const SubGroup* subGroup = FindSubGroup(GetSubGroupName(key));
    return subGroup ? subGroup->setKey + StrFmt::GetTxt(n) : String();
}

void QZMMFinishing::SetJobSettings(const KeyValues& settings)
{
    m_jobSettings.clear();
    std::copy_if(settings.begin(), settings.end(), std::back_inserter(m_jobSettings),
                 [this](const KeyValue& pair) { return GetFinishKeyType(pair.key) != FINISH_KEY_NONE; });
}

KeyValues QZMMFinishing::GetJobSubsetFinishSettings() const
{
    return m_model ? m_jobSettings : KeyValues();
}

KeyValues QZMMFinishing::GetFinishSettings(const MMEntries& entries, int index) const
{
    if (index < 0 || index >= static_cast<int>(entries.size())) return {};
    KeyValues settings = entries[index].m_properties;
    if (index == 0) {
        // A copy, so the job's settings keep their FinishSet.
        KeyValues job = GetJobSubsetFinishSettings();
        StrUtl::DeleteSet(job, Key::FinishSet, false);
        StrUtl::AppendSets(job, settings, true);
    }
    return settings;
}

int QZMMFinishing::GetFinishIdxFromInsertion(const String& page, const MMEntries& entries, int index) const
{
    return InsertedSheets(entries).FindSubset(page, index);
}

String QZMMFinishing::GetInsertionFromFinishIdx(int finishIndex, const MMEntries& entries) const
{
    const int count = static_cast<int>(entries.size());
    if (finishIndex < 0 || finishIndex >= count || entries[finishIndex].m_kind != MM_FINISHING_SUBSET)
        return {};
    // Built once for the whole loop; GetFinishIdxFromInsertion would read and sort all entries
    // anew for each insertion.
    const InsertedSheets inserted(entries);
    for (int i = 0; i < count; ++i) {
        const String& page = entries[i].m_paperRange;
        if (entries[i].IsInsertionType() && inserted.FindSubset(page, i) == finishIndex) return page;
    }
    return {};
}

// ---------------------------------------------------------------------- Inserted sheets

InsertedSheets::InsertedSheets(const MMEntries& entries)
{
    for (int i = 0; i < static_cast<int>(entries.size()); ++i) {
        const QZMMSetting& entry = entries[i];
        if (entry.m_kind == MM_FINISHING_SUBSET) {
            m_subsets.emplace_back(i, TakenPages(QZMMRange::kNoLimit));
            m_subsets.back().second.Add(entry.m_pageRange);
        } else if (!entry.m_paperRange.empty() && entry.IsInsertionType()) {
            m_places.emplace_back(ReadPage(entry.m_paperRange), i);
        }
    }
    // FindSubset searches by halves and needs this order. Insertions at the same page stay in the
    // order of their entries.
    std::sort(m_places.begin(), m_places.end());
}

int InsertedSheets::FindSubset(const String& page, int index) const
{
    // The sheets inserted before it push it back.
    const int place = ReadPage(page);
    const auto own = std::lower_bound(m_places.begin(), m_places.end(), std::make_pair(place, index));
    // With insertions at page 3 by entries 1 and 2 and at page 5 by entry 4, the sheet of entry 4
    // has two before it and becomes sheet 7. The subset that holds 7 is the answer; if several do,
    // the first in the list.
    const int sheet = place + static_cast<int>(own - m_places.begin());
    const auto subset = std::find_if(m_subsets.begin(), m_subsets.end(), [=](const auto& row) {
        return !row.second.IsFree(VYXRANGE(sheet, sheet));
    });
    return subset == m_subsets.end() ? -1 : subset->first;
}
