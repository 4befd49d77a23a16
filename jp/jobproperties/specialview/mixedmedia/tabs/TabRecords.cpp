/*
 * Keeps the tabs that are being edited or inserted and works out their positions within a set,
 * their shared or own looks, and the settings to write back. Edit and Insert append records whose
 * positions depend on the set size at that moment, so UpdatePositions has to follow a change of
 * the set. Edit also stores how a tab came, and GetChangedSettings and FindBadPage compare with
 * that. A new tab has no such past, so GetChangedSettings returns its settings in full.
 */
#include "TabRecords.h"

#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"

#include <tuple>

namespace
{
bool IsSameAttr(const VYX_TEXT_ATTRIBUTES& a, const VYX_TEXT_ATTRIBUTES& b)
{
    const auto fields = [](const VYX_TEXT_ATTRIBUTES& text) {
        return std::tie(text.m_font, text.m_fontSize, text.m_color, text.m_colorSpace, text.m_rotation,
                        text.m_alignment);
    };
    return fields(a) == fields(b);
}
}  // namespace

void TabRecords::Edit(int entry, const QZMMSetting& setting)
{
    Record record;
    record.entry = entry;
    record.m_page = record.formerPage = setting.m_paperRange;
    record.m_before = record.formerBefore = setting.m_insertBefore;
    record.m_text = setting.GetProperty(Key::Text);
    // In sets of five, tab number 7 gets position 2; a number below 1 gets position 1.
    record.m_position = setting.GetTabNum() < 1 ? 1 : GetPosition(setting.GetTabNum());
    record.m_attributes.SetSettings(setting.m_properties);
    m_records.push_back(record);
    // GetSettings works by index, so the record has to be in the list first.
    m_records.back().formerSettings = GetSettings(GetCount() - 1);
}

void TabRecords::Insert(int count, int existing, const KeyValues& settings)
{
    VYX_TEXT_ATTRIBUTES attributes;
    attributes.SetSettings(settings);
    if (m_same && !m_records.empty()) attributes = m_records.front().m_attributes;
    for (int i = 0; i < count; ++i) {
        // GetCount grows with each pass: with 4 tabs in the job and an empty list, two new tabs
        // get pages 5 and 6, and in sets of five the positions 5 and 1.
        const int number = existing + GetCount() + 1;
        Record record;
        record.m_position = GetPosition(number);
        record.m_page = StrFmt::GetTxt(number);
        record.m_before = true;
        record.m_attributes = attributes;
        m_records.push_back(record);
    }
}

void TabRecords::UpdatePositions(const MMEntries& entries)
{
    // ranges and counted run in parallel, with a null pointer for a tab of the job that is not
    // edited: it is counted but gets no position here. Records are matched by index, so entries
    // must be the list whose indices were given to Edit. The pointers hold because m_records does
    // not grow meanwhile.
    wxArrayString ranges;
    std::vector<Record*> counted;
    const auto count = [&](Record* record, const String& range) {
        counted.push_back(record);
        ranges.push_back(range);
    };
    for (int index = 0; index < static_cast<int>(entries.size()); ++index) {
        const QZMMSetting& entry = entries[index];
        if (entry.m_kind != MM_TAB_INSERT) continue;
        const auto edited = std::find_if(m_records.begin(), m_records.end(),
                                         [=](const Record& record) { return record.entry == index; });
        if (edited != m_records.end())
            count(&*edited, edited->GetRange());
        else
            count(nullptr, QZMMSetting::ConvertInsertRange(entry.m_paperRange, entry.m_insertBefore, 1));
    }
    for (Record& record : m_records)
        if (record.entry < 0) count(&record, record.GetRange());

    wxArrayInt numbers;
    MMSettingData::GetPageTabNums(ranges, numbers);
    for (size_t i = 0; i < counted.size(); ++i)
        if (counted[i]) counted[i]->m_position = GetPosition(numbers[i]);
}

void TabRecords::UpdatePositions()
{
    for (int index = 0; index < GetCount(); ++index)
        m_records[index].m_position = GetPosition(index + 1);
}

// ---------------------------------------------------------------------- The look of the texts

void TabRecords::SetSameAttributes(bool same)
{
    // Switching off leaves the copied looks in place; the earlier ones do not come back.
    m_same = same;
    if (same) SetAllAttributes(GetFirstAttributes());
}

bool TabRecords::HaveSameAttributes() const
{
    return !AnyOf(m_records, [this](const Record& record) {
        return !IsSameAttr(record.m_attributes, m_records.front().m_attributes);
    });
}

void TabRecords::SetAttributes(int index, const VYX_TEXT_ATTRIBUTES& attributes)
{
    if (m_same) return SetAllAttributes(attributes);
    m_records[index].m_attributes = attributes;
}

void TabRecords::SetAllAttributes(const VYX_TEXT_ATTRIBUTES& attributes)
{
    for (Record& record : m_records)
        record.m_attributes = attributes;
}

VYX_TEXT_ATTRIBUTES TabRecords::GetFirstAttributes() const
{
    return m_records.empty() ? VYX_TEXT_ATTRIBUTES() : m_records.front().m_attributes;
}

// ---------------------------------------------------------------------- What is written

KeyValues TabRecords::GetSettings(int index) const
{
    const Record& record = m_records[index];
    // The list index gives the full sets and the position the rest: in sets of five, index 7 with
    // position 1 gives 7 - 2 + 1 = 6, which GetPosition turns back into 1.
    KeyValues settings = {{Key::TabNum, StrFmt::GetTxt(index - index % m_tabsInSet + record.m_position)},
                          {Key::Text, record.m_text}};
    record.m_attributes.GetSettings(settings);
    return settings;
}

KeyValues TabRecords::GetChangedSettings(int index) const
{
    KeyValues settings = GetSettings(index);
    const KeyValues& former = m_records[index].formerSettings;
    // The key has to exist as well, so a setting that the former ones lack stays in, whatever its
    // value.
    EraseIf(settings, [&](const KeyValue& setting) {
        return HasKey(former, setting.key) && StrUtl::GetValue(former, setting.key) == setting.value;
    });
    return settings;
}

int TabRecords::FindBadPage() const
{
    const auto bad = std::find_if(m_records.begin(), m_records.end(), [](const Record& record) {
        // An edited tab may keep a page without a leading number as long as it is unchanged; a new
        // tab may not.
        return LeadingNumber(record.m_page) < 1 && (record.entry < 0 || record.m_page != record.formerPage);
    });
    return bad == m_records.end() ? -1 : static_cast<int>(bad - m_records.begin());
}
