/*
 * Exchanges single properties, such as duplex, between the entries of the list and plain text that
 * names sheets or media ids. GetPageDuplexRange gathers one keyword from the page ranges,
 * SetPageDuplexRange spreads values over single sheets through SetSheetValue, and
 * UpdatePageDuplexRange works on entries by id. SetSheetValue switches m_countSheets as it goes,
 * so SetPageDuplexRange saves and restores it.
 */
#include "MMSettingData.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"

#include <algorithm>

#include <wx/arrstr.h>
#include <wx/crt.h>

namespace
{
wxArrayInt SinglePages(const String& text)
{
    PageRanges ranges;
    wxArrayInt pages;
    if (QZMMRange::RangeStringToRangeValues(text, ranges) == ERR_RANGE_NONE)
        QZMMRange::RangesToSinglePages(ranges, pages, false);
    return pages;
}
}  // namespace

int MMSettingData::GetPageDuplexRange(String& text, const String& keyword)
{
    KeyValues initial;
    GetInitSetting(MM_PAGE_RANGE, initial);
    // An entry is dropped once its value has been written out, if its other properties all still
    // equal the initial ones.
    const auto saysNothing = [&](const KeyValue& property) {
        return property.key == keyword || property.value == StrUtl::GetValue(initial, property.key);
    };

    // Goes backwards so that DeleteSetting leaves the indexes still to come valid. The text
    // therefore lists later entries first: ranges 1-2 with A and 5 with B give "5=B", then
    // "1-2=A".
    for (int i = static_cast<int>(m_entries.size()) - 1; i >= 0; --i) {
        const QZMMSetting& entry = m_entries[i];
        if (entry.m_kind != MM_PAGE_RANGE || QZMMSetting::IsPDFTab(entry.m_properties)) continue;
        const String value = entry.GetProperty(keyword);
        if (entry.m_pageRange.empty() || value.empty() || QZMMSetting::IsDocumentDefaultSetting(value))
            continue;
        if (!text.empty()) text += L"\n";
        text += entry.m_pageRange + L"=" + value;
        if (std::all_of(entry.m_properties.begin(), entry.m_properties.end(), saysNothing)) DeleteSetting(i);
    }
    return 1;
}

int MMSettingData::SetPageDuplexRange(const String& sheets, const KeyValue& values, bool alsoPages)
{
    const bool countSheets = m_countSheets;
    const wxArrayString valueList = wxSplit(values.value, L',', L'\0');
    const wxArrayInt sheetList = SinglePages(sheets);
    for (size_t i = 0; i < sheetList.size(); ++i) {
        // The last value holds for all further sheets: sheets 1-4 with "A,B" give A to sheet 1 and
        // B to 2, 3 and 4.
        const wxString value = valueList.empty() ? wxString() : valueList[std::min(i, valueList.size() - 1)];
        SetSheetValue(sheetList[i], {values.key, value}, alsoPages);
    }
    m_countSheets = countSheets;
    return 1;
}

void MMSettingData::SetSheetValue(int sheet, const KeyValue& property, bool alsoPage)
{
    const String sheetText = StrFmt::GetTxt(sheet);
    String pageText = alsoPage ? sheetText : String();
    KeyValues properties;

    m_countSheets = true;
    const auto entry = std::find_if(m_entries.begin(), m_entries.end(), [=](const QZMMSetting& candidate) {
        // Until it is saved, an entry can have its pages alone.
        const bool hasPages = alsoPage && candidate.m_pageRange.empty();
        return (candidate.m_kind == MM_PAGE_RANGE || candidate.m_kind == MM_TAB_PAGE_RANGE) &&
               QZMMRange::HasPage(hasPages ? candidate.m_paperRange : candidate.m_pageRange, sheet);
    });
    if (entry != m_entries.end()) {
        if (entry->GetProperty(property.key) == property.value) return;
        properties = entry->m_properties;
        StrUtl::DeleteSet(properties, property.key, false);

        // The page that is printed on the sheet moves along.
        const wxArrayInt sheets = SinglePages(entry->m_pageRange);
        // The nth sheet of an entry carries its nth page: with sheets 3-5 and pages 11-13, sheet 4
        // has place 1 and takes page 12 along. Both lists are read before the ranges shrink.
        const wxArrayInt pages = SinglePages(entry->m_paperRange);
        const size_t place = std::find(sheets.begin(), sheets.end(), sheet) - sheets.begin();
        if (entry->DeleteRangeFrom(sheetText, entry->m_pageRange) && place < pages.size()) {
            pageText = StrFmt::GetTxt(pages[place]);
            entry->DeleteRangeFrom(pageText, entry->m_paperRange);
        }
    }

    properties.push_back(property);
    // The iterator found above is not used from here on, because adding a target may move the
    // entries.
    QZMMSetting& target = m_entries[UpdateRangeSetting(MM_PAGE_RANGE, properties, {}, kNoEntry)];
    target.m_pageRange = QZMMRange::IncludeRange(target.m_pageRange, sheetText, false);
    if (pageText.empty()) return;
    m_countSheets = false;
    TakePages(pageText, &target);
    target.m_paperRange = QZMMRange::IncludeRange(target.m_paperRange, pageText, false);
}

bool MMSettingData::UpdatePageDuplexRange(const String& mediaIds, const String& flags)
{
    const wxArrayString ids = wxSplit(mediaIds, L',', L'\0');
    const wxArrayString flagList = wxSplit(flags, L',', L'\0');
    for (size_t i = 0; i < flagList.size() && !ids.empty(); ++i) {
        // Surplus flags go to the last id. Zero removes the keyword and any other flag sets it to
        // kFalse: ids "3,5" with flags "1,0" set it for 3 and remove it for 5.
        QZMMSetting* entry = GetSetting(ConvertMediaIdToIndex(LeadingInt(ids[std::min(i, ids.size() - 1)])));
        if (!entry) continue;
        if (LeadingInt(flagList[i]) == 0)
            StrUtl::DeleteSet(entry->m_properties, Key::QZDuplex, false);
        else
            StrUtl::AppendSets({{Key::QZDuplex, kFalse}}, entry->m_properties, true);
    }
    return true;
}
