#include "JobFormItems.h"
#include "jp/core/Lists.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"

#include <algorithm>
#include <cwchar>
#include <string_view>

namespace
{
constexpr const wchar_t* kPropertyPrefixes[] = {JobForm::kRangeNum, JobForm::kRangeProp, JobForm::kTabText,
                                                L"SheetRange", L"PageRange"};

constexpr std::wstring_view kTabTextKeys[] = {Key::Text,  Key::Font,      Key::Fontsize, Key::Color,
                                              Key::Type,  Key::FontStyle, Key::CSpace,   Key::Rotation,
                                              Key::Align, Key::Coord};

bool StartsWith(const String& text, std::wstring_view prefix)
{
    return text.ToStdWstring().compare(0, prefix.size(), prefix) == 0;
}
}  // namespace

int JobForm::ReadNumber(const String& key, const wchar_t* prefix)
{
    if (!StartsWith(key, prefix)) return 0;
    return static_cast<int>(std::wcstol(key.wc_str() + std::wcslen(prefix), nullptr, 10));
}

KeyValue JobForm::ReadProperty(const String& text)
{
    const size_t colon = text.find(L':');
    if (colon == String::npos) return {kRangeProp, text};
    KeyValue property;
    property.key.reserve(colon + 1);
    property.key.append(text, 0, colon);
    StrUtl::AddPrefix(property.key, L'*');
    property.value = text.substr(colon + 1);
    return property;
}

bool JobForm::CollectProperty(const KeyValue& item, MixedMediaRanges& entries)
{
    if (!StartsWith(item.key, kRangeProp)) return false;
    entries[ReadNumber(item.key, kRangeProp)].props.push_back(ReadProperty(item.value));
    return true;
}

MixedMediaRanges JobForm::TakeEntries(KeyValues& list)
{
    MixedMediaRanges entries;
    EraseIf(list, [&](const KeyValue& item) {
        if (CollectProperty(item, entries)) return true;
        if (!StartsWith(item.key, kRangeNum)) return false;
        entries[ReadNumber(item.key, kRangeNum)].header = item;
        return true;
    });
    return entries;
}

void JobForm::AppendEntry(int number, const MixedMediaSetting& entry, KeyValues& list)
{
    list.emplace_back(kRangeNum + StrFmt::GetTxt(number), entry.header.value);
    AppendProperties(number, entry.props, list);
}

void JobForm::AppendProperties(int entry, const KeyValues& properties, KeyValues& list)
{
    int m = 0;
    for (const auto& [key, value] : properties)
        list.emplace_back(QZMixedMediaInfo::GetPropKey(entry, m),
                          key == kRangeProp ? value : QZMixedMediaInfo::GetPropValue(key, value));
}

bool QZMixedMediaInfo::IsPropKey(const String& key, const String& prefix)
{
    return StartsWith(key, prefix.ToStdWstring());
}

bool QZMixedMediaInfo::IsPropertyKey(const String& key)
{
    return std::any_of(std::begin(kPropertyPrefixes), std::end(kPropertyPrefixes),
                       [&](const wchar_t* prefix) { return StartsWith(key, prefix); });
}

String QZMixedMediaInfo::GetRangeKey(int& n)
{
    return JobForm::kRangeNum + StrFmt::GetTxt(++n);
}

String QZMixedMediaInfo::GetPropKey(int n, int& m)
{
    // A job has thousands of these, and short narrow texts are made without memory of their own.
    return "RangeProp" + std::to_string(n) + "_" + std::to_string(m++);
}

String QZMixedMediaInfo::GetPropValue(const String& key, const String& value)
{
    String text;
    text.reserve(key.length() + value.length());
    if (!key.empty()) text.append(key, 1, String::npos);
    text.append(1, L':').append(value);
    return text;
}

String QZMixedMediaInfo::GetTabAnnoKey(int t)
{
    return "MM_A" + std::to_string(t);
}

String QZMixedMediaInfo::GetTabAnnoPropKey(const String& key, int t)
{
    String text;
    text.reserve(key.length() + 16);
    text.append(GetTabAnnoKey(t)).append(1, L'_');
    if (!key.empty()) text.append(key, 1, String::npos);
    return text;
}

bool QZMixedMediaInfo::IsTabAnnoKey(const String& key)
{
    const std::wstring_view name = key.ToStdWstring();
    return std::find(std::begin(kTabTextKeys), std::end(kTabTextKeys), name) != std::end(kTabTextKeys);
}

int QZMixedMediaInfo::GetSettingIndex(const String& key, const String& prefix, const String& /*other*/)
{
    return JobForm::ReadNumber(key, prefix.wc_str());
}

int QZMixedMediaInfo::FindLastPropArrayIndex(int n, const KeyValues& list)
{
    int m = 0;
    const int first = StrUtl::FindKey(list, GetPropKey(n, m), false);
    if (first < 0) return -1;
    const std::wstring prefix = JobForm::kRangeProp + std::to_wstring(n) + L'_';
    const auto end = std::find_if_not(list.begin() + first, list.end(),
                                      [&](const KeyValue& item) { return StartsWith(item.key, prefix); });
    return static_cast<int>(end - list.begin());
}

int QZMixedMediaInfo::FindOverlapedPageRange(int start, const String& range, const KeyValues& list)
{
    for (size_t i = std::max(start, 0); i < list.size(); ++i) {
        const auto& [key, pages] = list[i];
        if (StartsWith(key, JobForm::kRangeNum) && !pages.Contains(L"^") &&
            QZMMRange::HasIntersection(range, pages))
            return static_cast<int>(i);
    }
    return -1;
}

int QZMixedMediaInfo::GetFinishKeyType(const String& key) const
{
    return m_settings ? m_settings->GetFinishKeyType(key) : FINISH_KEY_NONE;
}

String QZMixedMediaInfo::GetFinishSetKeyByFinishKey(const String& key, int n) const
{
    return m_settings ? m_settings->GetFinishSetKeyByFinishKey(key, n) : String();
}
