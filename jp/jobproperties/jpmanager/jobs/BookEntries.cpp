/*
 * Turns the entries of mixed media into the page spans, inserted sheets and stops of a book. The
 * constructor does the work; GetStops and GetMarks only read its results. Range entries are
 * grouped by the settings that matter to the sheet and joined within a group, while insert entries
 * are resolved to the page behind the sheets and checked against the covers. Both kinds file their
 * stops under the entry's index, so an index is good only for the list given to the constructor.
 */
#include "BookEntries.h"

#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"

#include <tuple>

namespace
{
PageSpans ReadSpans(const String& range)
{
    PageRanges ranges;
    QZMMRange::RangeStringToRangeValues(range, ranges, true);
    PageSpans spans;
    // The bound leaves room for the `last + 1` in Join, which would overflow at INT_MAX.
    const auto toPage = [](uint64_t page) { return static_cast<int>(std::min<uint64_t>(page, INT_MAX - 1)); };
    for (const VYXRANGE& pages : ranges)
        spans.push_back({toPage(pages.minimum), toPage(pages.maximum)});
    return spans;
}

/// Ranges that lie side by side become one.
void Join(PageSpans& spans)
{
    // Each span is compared only with the last joined one, so they must be in order. 4-6 and 1-3
    // become 1-6, since 4 <= 3 + 1; 1-3 and 5-6 stay apart.
    std::sort(spans.begin(), spans.end());
    PageSpans joined;
    for (const PageSpan& span : spans)
        if (!joined.empty() && span.first <= joined.back().last + 1)
            joined.back().last = std::max(joined.back().last, span.last);
        else
            joined.push_back(span);
    spans = std::move(joined);
}

// Sorts but does not join: spans that touch here belong to groups with different settings, and the
// boundary between them must survive.
void Append(const PageSpans& more, PageSpans& spans)
{
    spans.insert(spans.end(), more.begin(), more.end());
    std::sort(spans.begin(), spans.end());
}

/// Pages that differ in nothing else print on the same sheets.
KeyValues GetSheetSettings(KeyValues settings)
{
    EraseIf(settings, [](const KeyValue& setting) {
        return IsOneOf(setting.key, {Key::QZMMTabShift, Key::QZColorMode});
    });
    return settings;
}

std::vector<std::pair<String, String>> Sorted(const KeyValues& settings)
{
    std::vector<std::pair<String, String>> sorted;
    for (const KeyValue& setting : settings)
        sorted.emplace_back(setting.key, setting.value);
    std::sort(sorted.begin(), sorted.end());
    return sorted;
}
}  // namespace

bool BookStop::operator==(const BookStop& other) const
{
    const auto fields = [](const BookStop& stop) {
        return std::tie(stop.entry, stop.pages, stop.page, stop.sheets, stop.before);
    };
    return fields(*this) == fields(other);
}

BookEntries::BookEntries(const MMEntries& entries, const JobValue& jobValue, BookContents& book)
{
    for (const QZMMSetting& entry : entries)
        if (entry.m_kind != MM_FINISHING_SUBSET)
            for (const PageSpan& span : ReadSpans(entry.m_paperRange))
                book.highestPage = std::max(book.highestPage, span.last);
    ReadRanges(entries, jobValue, book);
    ReadInserts(entries, book);
}

// The stops of an entry come in the order of its places, as a multimap keeps equal keys in order
// of insertion. An index without stops adds nothing.
BookStops BookEntries::GetStops(const std::vector<int>& entries) const
{
    BookStops stops;
    for (const int entry : entries)
        for (auto [stop, end] = m_stops.equal_range(entry); stop != end; ++stop)
            stops.push_back(stop->second);
    return stops;
}

void BookEntries::ReadInserts(const MMEntries& entries, BookContents& book)
{
    const int first = book.GetAfterFrontCoverPage();
    const int last = book.GetBeforeBackCoverPage();
    for (int index = 0; index < static_cast<int>(entries.size()); ++index) {
        const QZMMSetting& entry = entries[index];
        if (entry.m_kind != MM_BLANK_INSERT || entry.IsPadBackCover()) continue;
        const int sheets = std::max(1, entry.m_insertCount);
        Mark mark{index, false, {}};
        bool besideCover = false;
        for (const wxString& place : wxSplit(entry.m_paperRange, L',', L'\0')) {
            const int number = LeadingInt(place);
            const bool afterFront = place.length() > 1 && place[0] == L'0';
            // `page` is the one behind the sheets: place 5 gives 5 when inserting before and 6
            // when inserting after. A leading zero, as in "01", means behind the front cover and
            // -1 before the back cover, whatever m_insertBefore says.
            const int page = afterFront             ? first
                             : number == -1         ? last
                             : entry.m_insertBefore ? number
                                                    : number + 1;
            mark.invalid |= page < first || page > last;

            // The running total over all entries gives `before`: with 2 sheets after page 5 and
            // then 3 before page 6, the second stop has 2 before it and the total is 5.
            long& placed = book.inserts[page];
            m_stops.emplace(index, BookStop{index, place, page, sheets, placed});
            placed += sheets;

            // Such a sheet follows the cover, or the body's last page, however long the body is.
            const bool afterCover = page == first && !entry.m_insertBefore;
            const bool beforeCover = page == last && entry.m_insertBefore;
            besideCover |= afterCover || beforeCover;
            const String text = afterCover ? QZMMSetting::ConvertInsertRange(L"01", true, sheets)
                                : beforeCover
                                    ? QZMMSetting::ConvertInsertRange(L"-1", false, sheets)
                                    : QZMMSetting::ConvertInsertRange(place, entry.m_insertBefore, sheets);
            mark.replacement += (mark.replacement.empty() ? L"" : L",") + text;
        }
        // One place outside the covers spoils the text for the whole entry, as it lists all places
        // and not only those beside a cover.
        if (mark.invalid || !besideCover) mark.replacement.clear();
        m_marks.push_back(mark);
    }
}

void BookEntries::ReadRanges(const MMEntries& entries, const JobValue& jobValue, BookContents& book)
{
    struct Group {
        PageSpans pages;
        bool otherSides;
    };
    std::map<std::vector<std::pair<String, String>>, Group> groups;
    // True where a setting changes nothing: it defers to the document, the job does not have it,
    // or the values agree.
    const auto isJobs = [&](const KeyValue& setting) {
        if (QZMMSetting::IsDocumentDefaultSetting(setting.value)) return true;
        const String value = jobValue(setting.key);
        return value.empty() || value == setting.value;
    };
    for (int index = 0; index < static_cast<int>(entries.size()); ++index) {
        const QZMMSetting& entry = entries[index];
        if (entry.m_kind != MM_PAGE_RANGE) continue;
        for (const wxString& pages : wxSplit(entry.m_paperRange, L',', L'\0'))
            m_stops.emplace(index, BookStop{index, pages, LeadingInt(pages)});

        // Such an entry, also one without properties, keeps its stops but adds no span to the
        // book.
        if (std::all_of(entry.m_properties.begin(), entry.m_properties.end(), isJobs)) continue;
        const String duplex = entry.GetProperty(Key::QZDuplex);
        // In a two-sided book kFalse gives true != false, so the pages have other sides. The first
        // entry's flag serves the whole group, because the duplex setting is part of the group's
        // key.
        const bool otherSides = !duplex.empty() && !QZMMSetting::IsDocumentDefaultSetting(duplex) &&
                                (duplex == kFalse) != (book.sides == 1);
        Group& group = groups.try_emplace(Sorted(GetSheetSettings(entry.m_properties)), Group{{}, otherSides})
                           .first->second;
        const PageSpans pages = ReadSpans(entry.m_paperRange);
        group.pages.insert(group.pages.end(), pages.begin(), pages.end());
    }
    for (auto& [settings, group] : groups) {
        Join(group.pages);
        Append(group.pages, book.ranges);
        if (group.otherSides) Append(group.pages, book.otherSides);
    }
}
