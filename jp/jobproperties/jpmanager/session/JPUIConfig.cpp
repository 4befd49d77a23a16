#include "JPUIConfig.h"

#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"

#include <algorithm>
#include <cwchar>

namespace
{
// The keys that are not in the table below.
constexpr wchar_t kHeading[] = L"UIConfig";
constexpr wchar_t kListWidth[] = L"MixedMediaListCtrlWidth";
constexpr wchar_t kBasicControl[] = L"JPBasicControlKey";
constexpr wchar_t kCatalogColumn[] = L"JPPaperCatalogHeaderKey";
// Stored files spell it so.
constexpr wchar_t kHeaderWidth[] = L"JPMixedMeidaHeaderWidth";
constexpr wchar_t kCoverSize[] = L"BookletCustomCoverSize";
constexpr wchar_t kColor[] = L"CustomColor";
constexpr wchar_t kDocumentSize[] = L"CustomDocumentSize";

constexpr wchar_t kSummaryPrefix[] = L"Summary";

/// The keys that every file has, in its order, each with the fields that its value lists.
template <typename Config, typename Visit>
void ForStandardKeys(Config& c, Visit visit)
{
    visit(L"JPUILocSize", c.m_mainPosition.x, c.m_mainPosition.y, c.m_mainSize.x, c.m_mainSize.y,
          c.m_bMaximized);
    visit(L"CustomPageSize", c.m_strCustomPageSize);
    visit(L"JPUIActivePanel", c.m_iActivePanel);
    visit(L"JPUIBookletMakerStartPage", c.m_iBookletMakerStartPage);
    visit(L"JPUIJobOverview", c.m_bJobOverview);
    visit(L"MixedMediaTabHeaderPageWidth", c.m_iTabHeaderPageWidth);
    visit(L"MixedMediaTabHeaderTextWidth", c.m_iTabHeaderTextWidth);
    visit(L"MixedMediaTabHeaderTextAttrWidth", c.m_iTabHeaderTextAttrWidth);
    visit(L"MixedMediaShowAll", c.m_bMixedMediaShowAll);
    visit(L"MixedMediaShowCovers", c.m_bMixedMediaShowCovers);
    visit(L"MixedMediaShowPageRanges", c.m_bMixedMediaShowPageRanges);
    visit(L"MixedMediaShowBlankPages", c.m_bMixedMediaShowBlankPages);
    visit(L"MixedMediaShowTabs", c.m_bMixedMediaShowTabs);
    visit(L"JPPaperCatalogUISize", c.m_catalogPosition.x, c.m_catalogPosition.y, c.m_catalogSize.x,
          c.m_catalogSize.y);
    visit(L"JPPaperCatalogSortOrder", c.m_iCatalogSortOrder);
    visit(L"MixedMediaDlgLoc", c.m_coverDialogPosition.x, c.m_coverDialogPosition.y,
          c.m_pageRangeDialogPosition.x, c.m_pageRangeDialogPosition.y, c.m_blankDialogPosition.x,
          c.m_blankDialogPosition.y, c.m_tabDialogPosition.x, c.m_tabDialogPosition.y,
          c.m_mixedMediaDialogSize.x, c.m_mixedMediaDialogSize.y);
    visit(L"BookletMakerDlgLoc", c.m_bookletMakerPosition.x, c.m_bookletMakerPosition.y);
    visit(L"SummaryGroupHeaderWidth", c.m_iSummaryGroupHeaderWidth);
}

/// Reads a number and the comma behind it; false, and the field untouched, when no number comes.
template <typename Number>
bool ReadNext(const wchar_t*& text, Number& field)
{
    wchar_t* end = nullptr;
    const long number = std::wcstol(text, &end, 10);
    if (end == text) return false;
    field = static_cast<Number>(number);
    text = *end == L',' ? end + 1 : L"";
    return true;
}

void Read(const String& value, String& field)
{
    field = value;
}

template <typename... Numbers>
void Read(const String& value, Numbers&... fields)
{
    if constexpr (sizeof...(fields) == 1) {
        ((fields = LeadingInt(value)), ...);
    } else {
        const wchar_t* text = value.wc_str();
        (ReadNext(text, fields) && ...);
    }
}

String Write(const String& field)
{
    return field;
}

template <typename... Numbers>
String Write(int first, Numbers... others)
{
    wxString text = StrFmt::GetTxt(first);
    ((text << L"," << static_cast<int>(others)), ...);
    return text;
}
}  // namespace

void JPUIConfig::SetUIConfig(const KeyValues& pairs)
{
    for (const KeyValue& pair : pairs)
        SetValueFromKey(pair.key, pair.value);
}

void JPUIConfig::SetValueFromKey(const String& key, const String& value)
{
    bool standard = key == kHeading;
    ForStandardKeys(*this, [&](const wchar_t* name, auto&... fields) {
        if (key != name) return;
        Read(value, fields...);
        standard = true;
    });
    if (standard) return;

    if (wxString number; key.StartsWith(kColor, &number)) {
        const size_t index = LeadingInt(number);
        if (index < m_customColors.size()) m_customColors[index] = LeadingInt(value) & 0xFFFFFF;
    } else if (key == kDocumentSize) {
        m_strCustomDocumentSize = value;
    } else if (key == kListWidth) {
        m_iMixedMediaListCtrlWidth = LeadingInt(value);
    } else if (key == kBasicControl) {
        m_szBasicControlKeys.push_back(value);
    } else if (key == kCatalogColumn) {
        AddCatalogColumn(value);
    } else if (key == kHeaderWidth) {
        m_mixedMediaHeaderWidths.push_back(LeadingInt(value));
    } else if (key == kCoverSize) {
        m_szBookletCustomCoverSizes.push_back(value);
    } else {
        m_szKeyValues.emplace_back(key, value);
    }
}

KeyValues JPUIConfig::GetUIConfig(bool full) const
{
    KeyValues pairs{KeyValue(kHeading)};
    ForStandardKeys(*this, [&](const wchar_t* name, const auto&... fields) {
        pairs.emplace_back(name, Write(fields...));
    });
    StrUtl::AppendSets(m_szKeyValues, pairs, false);

    for (const String& keyword : m_szBasicControlKeys)
        pairs.emplace_back(kBasicControl, keyword);
    for (const CatalogColumn& column : m_catalogColumns)
        pairs.emplace_back(kCatalogColumn, wxString::Format(L"%d%d,%s,%d", int(column.shown), column.width,
                                                            column.key, int(column.sorted)));
    for (const int width : m_mixedMediaHeaderWidths)
        pairs.emplace_back(kHeaderWidth, Write(width));
    for (const String& size : m_szBookletCustomCoverSizes)
        pairs.emplace_back(kCoverSize, size);
    if (!full) return pairs;

    for (size_t i = 0; i < m_customColors.size(); ++i)
        if (m_customColors[i])
            pairs.emplace_back(kColor + StrFmt::GetTxt(i), StrFmt::GetTxt(*m_customColors[i]));
    pairs.emplace_back(kDocumentSize, m_strCustomDocumentSize);
    return pairs;
}

bool JPUIConfig::GetSubHeaderStatus(const String& name) const
{
    const int stored = StrUtl::FindKey(m_szKeyValues, name, false);
    if (stored >= 0) return LeadingInt(m_szKeyValues[stored].value) != 0;
    return !name.StartsWith(kSummaryPrefix) && name != Key::FPColorInput && name != Key::FPColorSetting;
}

void JPUIConfig::UpdateSubHeaderStatus(const String& name, bool expanded)
{
    StrUtl::SetOrAppend(m_szKeyValues, {name, Write(expanded)});
}

bool JPUIConfig::GetSummaryHeaderStatus(const String& group) const
{
    return GetSubHeaderStatus(kSummaryPrefix + group);
}

void JPUIConfig::UpdateSummaryHeaderStatus(const String& group, bool expanded)
{
    UpdateSubHeaderStatus(kSummaryPrefix + group, expanded);
}

/// "1120,Size,1": shown, 120 wide, sorted. Older files lack the last number.
void JPUIConfig::AddCatalogColumn(const String& entry)
{
    wxString key = entry.AfterFirst(L',');
    bool sorted = false;
    if (key.Contains(L",")) {
        sorted = key.AfterLast(L',') == L"1";
        key = key.BeforeLast(L',');
    }
    if (!key.empty()) AddPCHeaderInfo(key, LeadingInt(entry.substr(1)), entry.StartsWith(L"1"), sorted);
}

void JPUIConfig::AddPCHeaderInfo(const String& key, int width, bool shown, bool sorted)
{
    m_catalogColumns.push_back({key, width, shown, sorted});
}

void JPUIConfig::GetPCHeaderKeys(Strings& keys) const
{
    for (const CatalogColumn& column : m_catalogColumns)
        keys.push_back(column.key);
}

void JPUIConfig::GetPCHeaderInfo(const String& key, int& width, bool& shown, bool& sorted) const
{
    const auto column = std::find_if(m_catalogColumns.begin(), m_catalogColumns.end(),
                                     [&](const CatalogColumn& stored) { return stored.key == key; });
    if (column == m_catalogColumns.end()) return;
    width = column->width;
    shown = column->shown;
    sorted = column->sorted;
}

String JPUIConfig::GetPCSortHeaderKey() const
{
    for (const CatalogColumn& column : m_catalogColumns)
        if (column.sorted) return column.key;
    return {};
}

void JPUIConfig::SetCustomPageSize(const String& size)
{
    if (size != L"0.00 0.00") m_strCustomPageSize = size;
}
