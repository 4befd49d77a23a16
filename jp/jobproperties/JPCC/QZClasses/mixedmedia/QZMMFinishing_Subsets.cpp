#include "../Keywords.h"
#include "QZMMFinishing.h"
#include "QZMMRange.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"

#include <algorithm>
#include <cwchar>

#include <wx/crt.h>

namespace
{
struct SubGroup {
    const wchar_t* name;
    FinishKeyType type;
    /// The set key: the prefix and a number.
    const wchar_t* setKey;
};

constexpr SubGroup kSubGroups[] = {
    {Key::FPStapler, FINISH_KEY_STAPLE, L"*StapleSet"},
    {Key::FPPunch,   FINISH_KEY_PUNCH,  L"*PunchSet" },
    {Key::FPFold,    FINISH_KEY_FOLD,   L"*FoldSet"  },
};

const SubGroup* FindSubGroup(const String& name)
{
    const auto found = std::find_if(std::begin(kSubGroups), std::end(kSubGroups),
                                    [&](const SubGroup& row) { return name == row.name; });
    return found == std::end(kSubGroups) ? nullptr : found;
}

/// The page at which sheets are inserted. Each insertion asks it of all others, so nothing is converted.
long PlaceOf(const QZMMSetting& insertion)
{
    return std::wcstol(insertion.m_paperRange.wc_str(), nullptr, 10);
}
}  // namespace

void QZMMFinishing::AddSubGroup(const String& name)
{
    m_subGroupKeys.try_emplace(name);
}

void QZMMFinishing::AddKeyToSubGroup(const String& name, const String& key)
{
    m_subGroupKeys[name].push_back(key);
}

String QZMMFinishing::GetSubGroupName(const String& key) const
{
    for (const auto& [name, keys] : m_subGroupKeys)
        if (StrUtl::FindString(keys, key) >= 0) return name;
    return {};
}

void QZMMFinishing::GetFinishKeys(wxArrayString& out) const
{
    for (const auto& [name, keys] : m_subGroupKeys)
        for (const String& key : keys)
            out.push_back(key);
}

FinishKeyType QZMMFinishing::GetFinishKeyType(const String& key) const
{
    if (const SubGroup* subGroup = FindSubGroup(GetSubGroupName(key))) return subGroup->type;
    return key == Key::FinishSet ? FINISH_KEY_SET : FINISH_KEY_NONE;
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
        KeyValues job = GetJobSubsetFinishSettings();
        StrUtl::DeleteSet(job, Key::FinishSet, false);
        StrUtl::AppendSets(job, settings, true);
    }
    return settings;
}

int QZMMFinishing::GetFinishIdxFromInsertion(const String& page, const MMEntries& entries, int index) const
{
    const int place = wxAtoi(page);
    int sheet = place;
    for (int i = 0; i < static_cast<int>(entries.size()); ++i) {
        const QZMMSetting& entry = entries[i];
        if (!entry.IsInsertionType() || entry.m_paperRange.empty()) continue;
        const long other = PlaceOf(entry);
        if (other < place || (other == place && i < index)) ++sheet;
    }

    const auto subset = std::find_if(entries.begin(), entries.end(), [=](const QZMMSetting& entry) {
        return entry.m_kind == MM_FINISHING_SUBSET && QZMMRange::HasPage(entry.m_pageRange, sheet);
    });
    return subset == entries.end() ? -1 : static_cast<int>(subset - entries.begin());
}

String QZMMFinishing::GetInsertionFromFinishIdx(int finishIndex, const MMEntries& entries) const
{
    const int count = static_cast<int>(entries.size());
    if (finishIndex < 0 || finishIndex >= count || entries[finishIndex].m_kind != MM_FINISHING_SUBSET)
        return {};
    for (int i = 0; i < count; ++i) {
        const QZMMSetting& entry = entries[i];
        if (entry.IsInsertionType() &&
            GetFinishIdxFromInsertion(entry.m_paperRange, entries, i) == finishIndex)
            return entry.m_paperRange;
    }
    return {};
}
