/*
 * Tells which limits of the finisher a finishing subset breaks. InitFinishConstraints turns the
 * model's constraint texts into groups of keyword and value pairs, and needs the model to be set
 * by then. IsConstrained measures a subset from its settings and runs it through those groups,
 * where conditions on the settings stand beside limits on sheet count, paper size and feed
 * direction. Mixed page sizes are a check of their own, made sheet by sheet from the numbered
 * sizes in the settings. The answers gather as FinishLimit bits in `flags`.
 */
#include "QZMMFinishing.h"
#include "QZMMRange.h"
#include "QZMixedMediaInfo.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"

#include <algorithm>
#include <cstdlib>
#include <unordered_map>

namespace
{
/// Sheets that differ by less are the same size.
constexpr long kOtherSize = 500;

/// What the limits are about; 0 is not known.
struct Subset {
    long sheets = 0;
    long width = 0;
    long height = 0;
};

// Ties a limit keyword to the Subset member it is about, so that one piece of code in
// IsConstrained tests sheets, heights and widths alike.
struct Limit {
    const wchar_t* key;
    bool isMaximum;
    long Subset::*measured;
    FinishLimit flag;
};

constexpr Limit kLimits[] = {
    {Key::MaxSheets, true, &Subset::sheets, FINISH_TOO_MANY_SHEETS},
    {Key::MinSheets, false, &Subset::sheets, FINISH_TOO_FEW_SHEETS},
    {Key::MaxPaperHeight, true, &Subset::height, FINISH_TOO_HIGH},
    {Key::MinPaperHeight, false, &Subset::height, FINISH_TOO_LOW},
    {Key::MaxPaperWidth, true, &Subset::width, FINISH_TOO_WIDE},
    {Key::MinPaperWidth, false, &Subset::width, FINISH_TOO_NARROW},
};

// Null for a keyword that is no limit; IsConstrained then takes the pair for a feed direction or a
// condition.
const Limit* FindLimit(const String& key)
{
    const auto found = std::find_if(std::begin(kLimits), std::end(kLimits),
                                    [&](const Limit& limit) { return key == limit.key; });
    return found == std::end(kLimits) ? nullptr : found;
}

int CheckFeed(const String& direction, bool shortEdgeFirst)
{
    if (direction == L"SEF" && !shortEdgeFirst) return FINISH_NEEDS_SHORT_EDGE_FEED;
    if (direction == L"LEF" && shortEdgeFirst) return FINISH_NEEDS_LONG_EDGE_FEED;
    return 0;
}

/// An empty condition only asks for the setting.
bool Holds(const KeyValue& condition, const KeyValues& settings)
{
    // A setting that is missing fails the condition, even an empty one.
    const int index = StrUtl::FindKey(settings, condition.key, false);
    return index >= 0 && (condition.value.empty() || condition.value == settings[index].value);
}

/// "612 792", in points, and not the key of a page size.
bool IsDimensions(const String& size)
{
    // The search starts at the second character, so a blank in front does not count.
    return size.find(L' ', 1) != String::npos;
}

/// "stapling (QZStapler,2Left|MaxSheets,50)" becomes its pairs.
KeyValues ReadGroup(const String& text)
{
    KeyValues group;
    // The example gives "*QZStapler" with "2Left" and "*MaxSheets" with "50"; the word before the
    // parenthesis is dropped. A text without a parenthesis gives no pairs.
    const size_t open = text.find(L'(');
    size_t start = open == String::npos ? open : open + 1;
    while (start != String::npos) {
        const size_t comma = text.find(L',', start);
        if (comma == String::npos) break;
        const size_t next = text.find(L'|', comma);
        const size_t end = next == String::npos ? text.find(L')', comma) : next;
        // A pair without its comma or its end stops the reading; the pairs before it stay in the
        // group.
        if (end == String::npos) break;
        KeyValue pair(text.substr(start, comma - start), text.substr(comma + 1, end - comma - 1));
        StrUtl::AddPrefix(pair.key, L'*');
        group.push_back(std::move(pair));
        start = next == String::npos ? next : next + 1;
    }
    return group;
}
}  // namespace

void QZMMFinishing::InitFinishConstraints()
{
    for (const auto& [key, text] : m_model->m_szQZSpecialOptions) {
        if (key != Key::QZFinishConstraints) continue;
        KeyValues group = ReadGroup(text);
        if (!group.empty()) m_constraintGroups.push_back(std::move(group));
    }
}

bool QZMMFinishing::IsConstrained(const MMEntries& entries, const KeyValues& settings, int* flags) const
{
    *flags = 0;
    const String sheets = StrUtl::GetValue(settings, L"SheetCount");
    if (sheets.empty()) {
        *flags = FINISH_NO_SHEET_COUNT;
        return false;
    }

    const bool isFolded = m_halfZFoldValues.Index(StrUtl::GetValue(settings, Key::QZFold)) != wxNOT_FOUND;
    const bool isStapled = StrUtl::GetValue(settings, Key::QZStapler) != kFalse;
    // For a half Z-fold only the heights have to agree. This runs before the page size is needed,
    // so `flags` can hold FINISH_MIXED_SIZES although the method returns false.
    if ((isFolded || isStapled) &&
        IsMixedPageSizeSet(entries, StrUtl::GetValue(settings, L"RasterRange"), settings, isFolded))
        *flags |= FINISH_MIXED_SIZES;

    const String pageSize = StrUtl::GetValue(settings, Key::PageSize);
    if (pageSize.empty() || !m_model) return false;
    Subset subset;
    subset.sheets = LeadingNumber(sheets);
    m_model->GetPaperSizeDimension(pageSize, subset.width, subset.height, kPoint);
    const bool shortEdgeFirst = m_model->IsPaperShortEdgeFeed(pageSize);

    for (const KeyValues& group : m_constraintGroups) {
        // The last limit that is broken speaks for the group.
        int broken = 0;
        // The order of the pairs matters. With "*QZStapler,2Left" and then "*MaxSheets,50", 60
        // sheets stapled 2Left give FINISH_TOO_MANY_SHEETS. A condition that fails ends the group,
        // but a limit broken before it still counts: conditions guard only what follows them.
        for (const KeyValue& pair : group) {
            if (const Limit* limit = FindLimit(pair.key)) {
                const long measured = subset.*limit->measured;
                // A measure that is not known is 0 and would fall below any positive minimum.
                if (measured > 0 && IsMaxMinConstrained(pair, limit->key, measured, limit->isMaximum))
                    broken = limit->flag;
            } else if (pair.key == Key::FeedDir) {
                if (const int wrongFeed = CheckFeed(pair.value, shortEdgeFirst)) broken = wrongFeed;
            } else if (!Holds(pair, settings)) {
                break;
            }
        }
        *flags |= broken;
    }
    // True says that the check ran, not that a limit is broken; that is in `flags`.
    return true;
}

bool QZMMFinishing::IsMaxMinConstrained(const KeyValue& pair, const String& limit, long measured,
                                        bool isMaximum) const
{
    if (pair.key != limit) return false;
    const long allowed = LeadingNumber(pair.value);
    // The limit itself is allowed: with a maximum of 50, 50 sheets pass and 51 do not.
    return isMaximum ? allowed < measured : allowed > measured;
}

bool QZMMFinishing::IsMixedPageSizeSet(const MMEntries& /*entries*/, const String& range,
                                       const KeyValues& settings, bool heightOnly) const
{
    PageRanges sheets;
    // An empty range text is an error too, so sheets[0] exists below.
    if (!m_model || QZMMRange::RangeStringToRangeValues(range, sheets, true) != ERR_RANGE_NONE) return false;

    struct Sheet {
        String size;
        long width = 0;
        long height = 0;
    };
    const QZMixedMediaInfo* mixedMedia = m_model->GetMixedMediaInfo();
    const auto isTab = [&](const Sheet& sheet) {
        String name = sheet.size;
        if (IsDimensions(name) && m_model->GetPaperNameFromSize(sheet.width, sheet.height, name) != kOk)
            return false;
        return mixedMedia && mixedMedia->IsTabPageSize({Key::PageSize, name});
    };
    const auto differ = [&](const Sheet& a, const Sheet& b) {
        // Heights of 79200 and 79600 are 400 apart and pass as the same; 79200 and 79700 differ.
        if (std::labs(a.height - b.height) >= kOtherSize) return true;
        // Tabs stick out at the side.
        return !heightOnly && std::labs(a.width - b.width) >= kOtherSize && !isTab(a) && !isTab(b);
    };

    // A job has thousands of sheets.
    std::unordered_map<String, String> values;
    for (const auto& [key, value] : settings)
        values.try_emplace(key, value);
    Sheet previous;
    // Only the length of the first range counts: "5-7" reads SheetSize0 to SheetSize2. Each sheet
    // is compared with the one before it, and a sheet without a size ends the check as not mixed.
    for (uint64_t i = 0; i <= sheets[0].maximum - sheets[0].minimum; ++i) {
        Sheet sheet;
        sheet.size = values[L"SheetSize" + StrFmt::GetTxt(i)];
        if (sheet.size.empty()) return false;
        GetSheetDimensions(sheet.size, sheet.height, sheet.width);
        if (i > 0 && differ(previous, sheet)) return true;
        previous = std::move(sheet);
    }
    return false;
}

void QZMMFinishing::GetSheetDimensions(const String& size, long& height, long& width) const
{
    if (!m_model) return;
    if (!IsDimensions(size)) {
        // Mind the order: the model takes the width first, this method the height.
        m_model->GetPaperSizeDimensionWithFeed(size, width, height, kPoint);
        return;
    }
    // Whole points.
    VYXRANGE sheet;
    sheet.SetRange(size);
    // The first number is the width, the second the height; 61250 becomes 61200.
    width = static_cast<long>(sheet.minimum / 100 * 100);
    height = static_cast<long>(sheet.maximum / 100 * 100);
}
