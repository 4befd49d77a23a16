#include "MMSettingData.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"

#include <algorithm>
#include <limits>
#include <numeric>
#include <optional>

namespace
{
constexpr int kMaxTabCuts = 15;
constexpr int kMaxPDFTabCuts = 50;
}  // namespace

int MMSettingData::UpdateSetting(int index, const KeyValues& properties, const String& paperRange,
                                 bool insertBefore, int insertCount, bool clearPageRange)
{
    QZMMSetting* entry = GetSetting(index);
    if (!entry) return kFailed;

    const int cuts = LeadingInt(StrUtl::GetValue(properties, Key::TotalCuts));
    const bool pdfTab = !StrUtl::GetValue(properties, Key::Type).empty();
    if (cuts >= 1 && cuts <= (pdfTab ? kMaxPDFTabCuts : kMaxTabCuts)) m_tabCuts = cuts;

    if (!paperRange.empty()) {
        if (!IsValidRange(entry->m_kind, m_lastRangeCode, paperRange, entry->m_paperRange)) return kFailed;
        entry->m_paperRange = QZMMRange(GetLimit()).ReadTyped(paperRange);
        entry->m_insertBefore = insertBefore;
        entry->m_insertCount = insertCount;
        if (clearPageRange) entry->m_pageRange.clear();
    }
    entry->m_properties = properties;
    // Inserted tabs share it.
    if (entry->m_kind == MM_TAB_INSERT && m_tabKind == MM_TAB_INSERT)
        StrUtl::DeleteSet(entry->m_properties, Key::TotalCuts, false);
    return kOk;
}

void MMSettingData::UpdateSetting(KeyValues& list, const KeyValue& property)
{
    StrUtl::SetOrAppend(list, property);
}

void MMSettingData::GetTabs(std::vector<QZMMSetting*>& tabs, wxArrayInt& indexes)
{
    for (int i = 0; QZMMSetting* entry = GetSetting(i); ++i) {
        if (entry->m_kind != m_tabKind) continue;
        tabs.push_back(entry);
        indexes.push_back(i);
    }
}

void MMSettingData::ReorderTabs()
{
    std::vector<QZMMSetting*> places;
    wxArrayInt indexes;
    GetTabs(places, indexes);

    MMEntries tabs;
    for (QZMMSetting* place : places)
        tabs.push_back(std::move(*place));
    std::stable_sort(tabs.begin(), tabs.end(), [](const QZMMSetting& a, const QZMMSetting& b) {
        return a.GetTabNum() < b.GetTabNum();
    });
    // Their texts are placed by these numbers, which have to be those that the job is saved with.
    int number = 0;
    for (size_t i = 0; i < places.size(); ++i) {
        QZMMSetting& tab = *places[i] = std::move(tabs[i]);
        if (tab.m_kind == MM_TAB_INSERT && tab.HasPages()) tab.SetTabNum(++number);
    }
}

void MMSettingData::ResetTabNums(const wxArrayInt& numbers, const wxArrayInt& mediaIds)
{
    for (size_t i = 0; i < mediaIds.size() && i < numbers.size(); ++i)
        if (QZMMSetting* entry = GetSetting(ConvertMediaIdToIndex(mediaIds[i]))) entry->SetTabNum(numbers[i]);
}

void MMSettingData::GetPageTabNums(const wxArrayString& pages, wxArrayInt& numbers)
{
    // A tab before a page comes ahead of one after it.
    std::vector<std::pair<int, bool>> places;
    for (const wxString& page : pages) {
        bool before = false;
        const int number = LeadingInt(QZMMSetting::RevertInsertRange(page, before));
        // "-1" is the last page, and a host may still have to name one.
        places.emplace_back(number > 0 ? number : std::numeric_limits<int>::max(), !before);
    }
    std::vector<size_t> order(places.size());
    std::iota(order.begin(), order.end(), 0);
    std::stable_sort(order.begin(), order.end(), [&](size_t a, size_t b) { return places[a] < places[b]; });

    numbers.resize(pages.size());
    for (size_t i = 0; i < order.size(); ++i)
        numbers[order[i]] = static_cast<int>(i) + 1;
}

void MMSettingData::SetTabNumsWithPages(const wxArrayString& pages)
{
    wxArrayInt numbers;
    GetPageTabNums(pages, numbers);
    std::vector<QZMMSetting*> tabs;
    wxArrayInt indexes;
    GetTabs(tabs, indexes);
    for (size_t i = 0; i < tabs.size() && i < numbers.size(); ++i)
        tabs[i]->SetTabNum(numbers[i]);
}

void MMSettingData::UpdateTabNums()
{
    std::vector<QZMMSetting*> tabs;
    wxArrayInt indexes;
    GetTabs(tabs, indexes);
    wxArrayString pages;
    for (const QZMMSetting* tab : tabs)
        pages.push_back(QZMMSetting::ConvertInsertRange(tab->m_paperRange, tab->m_insertBefore, 1));
    SetTabNumsWithPages(pages);
}

bool MMSettingData::GetTabOrder() const
{
    const String order = StrUtl::GetValue(m_tabProperties, Key::QZMMTabOrder);
    return order.empty() || order == L"FirstToLast";
}

int MMSettingData::ApplyJobTemplate(const MMSettingData& source)
{
    // The cover of a booklet is one of the booklet's settings, which a preset need not name.
    const auto isOfBooklet = [](const QZMMSetting& entry) {
        return HasKey(entry.m_properties, Key::ImposeMMCover);
    };
    const auto found = std::find_if(m_entries.begin(), m_entries.end(), isOfBooklet);
    const std::optional<QZMMSetting> cover = found == m_entries.end() ? std::nullopt : std::optional(*found);
    CopySettings(source);
    if (!cover || GetCoverEnabled(MM_FRONT_COVER) || GetCoverEnabled(MM_BACK_COVER)) return kOk;
    (cover->m_kind == MM_FRONT_COVER ? m_frontCoverProperties : m_backCoverProperties) = cover->m_properties;
    UpdateCoverSetting(cover->m_kind, true);
    return kOk;
}
