/*
 * Keeps the ordered media entries of one job: adds, joins, moves, deletes and compares them, and
 * judges the ranges they ask for. New entries start from shared initial properties, which are
 * there once Init has handed them over. Ranges arrive as typed text, are read against the last
 * page or sheet, and are stored in one of two counts, which CurrentRange picks by m_countSheets. A
 * finishing subset opens each freshly built list, and new entries go in front of a pad back cover
 * that stands last. Media ids come from the rising counter m_nextMediaId and survive a change of
 * position, whereas indexes and entry pointers hold only until the list changes.
 */
#include "MMSettingData.h"

#include "HostRange.h"
#include "QZMMFinishing.h"
#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"

#include <algorithm>
#include <functional>
#include <set>
#include <tuple>

namespace
{
// Gives the index of the first entry that passes the test, so with several matches the order of
// the list decides.
template <typename Test>
int FindEntry(const MMEntries& entries, Test test)
{
    const auto found = std::find_if(entries.begin(), entries.end(), test);
    return found == entries.end() ? kNoEntry : static_cast<int>(found - entries.begin());
}
}  // namespace

// The subset takes media id 0, since the counter starts there. Tab and cover properties stay empty
// until Init.
MMSettingData::MMSettingData()
{
    AddFinishingSubset();
}

// Leaves the entries alone. With a null list the three property sets read by InitSettings keep
// what they hold.
void MMSettingData::Init(std::shared_ptr<MMEntries> initialEntries, const QZMMFinishing* finishing)
{
    m_initialEntries = std::move(initialEntries);
    m_finishing = finishing;
    InitSettings();
}

void MMSettingData::InitSettings()
{
    m_tabCuts = 5;
    GetInitSetting(MM_FRONT_COVER, m_frontCoverProperties);
    GetInitSetting(MM_BACK_COVER, m_backCoverProperties);
    GetInitSetting(MM_TAB, m_tabProperties);
}

// The id counter must go back to 0 before ClearSettings runs, because that call already adds the
// finishing subset, which then gets id 0 as after construction.
void MMSettingData::Reset()
{
    m_lastRangeCode = ERR_RANGE_NONE;
    m_coverSettingsSame = false;
    m_tabTextSame = false;
    m_lastPage = QZMMRange::kNoLimit;
    m_lastSheet = QZMMRange::kNoLimit;
    m_countSheets = false;
    m_nextMediaId = 0;
    m_padBackCover = false;
    m_storedFinishSets = 0;
    ClearSettings(true);
}

// Does not touch the id counter: called without Reset, the new finishing subset gets a fresh id,
// and ids handed out earlier are not given to other entries.
void MMSettingData::ClearSettings(bool reinit)
{
    m_chapters.clear();
    m_finishingSubsets = false;
    m_tabKind = MM_TAB_INSERT;
    m_entries.clear();
    if (reinit) InitSettings();
    AddFinishingSubset();
}

// Gives up this job's share of the initial entries; other jobs that hold them keep them. The tab
// and cover properties are not read again, as there is nothing left to read them from.
void MMSettingData::Delete()
{
    m_initialEntries.reset();
    ClearSettings(false);
}

int MMSettingData::GetInitSetting(enumMMSettingType kind, KeyValues& properties) const
{
    // A PDF tab has no initial entry of its own. Its properties are put together from the number
    // of cuts, the tab properties and those of a tab page, and the result is success even when the
    // last are not found.
    if (kind == MM_PDF_TAB) {
        KeyValues tabPages;
        GetInitSetting(MM_TAB_PAGE_RANGE, tabPages);
        properties = {{Key::TotalCuts, StrFmt::GetTxt(m_tabCuts)}};
        StrUtl::AppendSets(m_tabProperties, properties, false);
        StrUtl::AppendSets(tabPages, properties, true);
        // Set after both lists have been appended, so that a duplex value from either of them does
        // not remain.
        StrUtl::SetValue(properties, {Key::QZDuplex, kFalse});
        return kOk;
    }

    const int index =
        m_initialEntries
            ? FindEntry(*m_initialEntries, [=](const QZMMSetting& entry) { return entry.m_kind == kind; })
            : kNoEntry;
    if (index == kNoEntry) return kFailed;
    properties = (*m_initialEntries)[index].m_properties;
    // Added to the caller's copy and not to the shared initial entry, because the shift depends on
    // this job: it must have PDF tabs and a printer that shifts the images.
    if (kind == MM_TAB_PAGE_RANGE && m_tabKind == MM_TAB_PAGE_RANGE && m_engineTabShift)
        StrUtl::SetValue(properties, {Key::QZEngTabShift, kTrue});
    return kOk;
}

// Writes into the shared list, to the first entry of the kind. The copies in m_tabProperties and
// the two cover fields do not follow until InitSettings runs again.
int MMSettingData::SetInitSetting(enumMMSettingType kind, const KeyValues& properties)
{
    if (!m_initialEntries) return kFailed;
    for (QZMMSetting& entry : *m_initialEntries) {
        if (entry.m_kind != kind) continue;
        entry.m_properties = properties;
        return kOk;
    }
    return kFailed;
}

int MMSettingData::AddSetting(enumMMSettingType kind, const KeyValues& properties, const String& paperRange,
                              bool insertBefore, int insertCount)
{
    // Collecting the taken pages walks the whole list, and the check looks at them for page ranges
    // alone, so other kinds pass an object that knows just the limit.
    TakenPages taken = kind == MM_PAGE_RANGE ? GetTakenPages(String(), m_lastPage) : TakenPages(m_lastPage);
    return AddSetting(kind, properties, paperRange, insertBefore, insertCount, taken);
}

// Checks both ranges before it changes the list or `taken`, so a refusal leaves both as they were.
// The position comes from GetSettingPosition.
int MMSettingData::AddSetting(enumMMSettingType kind, KeyValues properties, const String& paperRange,
                              bool insertBefore, int insertCount, TakenPages& taken)
{
    // Page ranges are held against the pages of others, inserts just against the rules for insert
    // positions. Other kinds pass with ERR_RANGE_NONE.
    const auto check = [kind](const String& range, const TakenPages& others) {
        ERR_RANGECODE code = ERR_RANGE_NONE;
        if (kind == MM_PAGE_RANGE) return others.Check(range);
        if (kind == MM_BLANK_INSERT || kind == MM_TAB_INSERT) QZMMRange::IsValidInsertPage(range, code);
        return code;
    };

    // The sheet range has to be copied out here, because the properties are moved into the entry
    // by the next statement.
    const int sheets = StrUtl::FindKey(properties, L"PageRange", false);
    const String sheetRange = sheets == kNoEntry ? String() : properties[sheets].value;
    QZMMSetting entry(kind, std::move(properties), QZMMRange(m_lastPage).ReadTyped(paperRange), insertBefore,
                      insertCount);
    // An empty paper range is no error: the entry may have its pages from the sheet range below,
    // or none yet.
    m_lastRangeCode = entry.m_paperRange.empty() ? ERR_RANGE_NONE : check(entry.m_paperRange, taken);
    if (m_lastRangeCode != ERR_RANGE_NONE) return kFailed;

    // Without a "PageRange" property both counts are the same text, which SetCurrentRange later
    // takes as the sign to change them together.
    entry.m_pageRange = entry.m_paperRange;
    if (sheets != kNoEntry) {
        bool ignored = false;
        // Takes the insertion marks off the sheet range. The side they tell is dropped, since the
        // caller has already given it as `insertBefore`.
        entry.m_pageRange = QZMMSetting::RevertInsertRange(sheetRange, ignored);
        if (entry.m_paperRange.empty()) entry.m_paperRange = entry.m_pageRange;
        // Entries may share a sheet: its two sides can belong to different pages.
        const ERR_RANGECODE code = check(entry.m_pageRange, TakenPages(m_lastSheet));
        // The check runs against an empty set of taken sheets, so what others use plays no part,
        // and an overlap is let through as well. Other codes refuse the entry.
        if (code != ERR_RANGE_NONE && code != ERR_RANGE_OVERLAP) {
            m_lastRangeCode = code;
            return kFailed;
        }
    }

    // Recorded after the last check, so that the next entry of the same series is refused when it
    // names these pages again.
    if (kind == MM_PAGE_RANGE) taken.Add(entry.m_paperRange);
    InsertEntry(std::move(entry), GetSettingPosition(kind, m_entries));
    return kOk;
}

// Makes one entry or several, depending on the kind, and reports their ids in the slots. Ranges
// are not refused for overlapping: page ranges take their pages away from the entries that had
// them.
bool MMSettingData::AddSetting(enumMMSettingType kind, const String& range, int* mediaIds, bool pdfTabPages)
{
    if (kind == MM_NONE || (!range.empty() && !NamesPages(range))) return false;
    const int slots = mediaIds ? mediaIds[0] : 0;
    const bool isCover = kind == MM_FRONT_COVER || kind == MM_BACK_COVER;
    // Whoever gets no id could not give it pages later.
    if (range.empty() && slots < 1 && !isCover) return false;

    if (kind == MM_PDF_TAB) {
        // Ids rise, so after the nested call every entry with this id or a higher one is new. That
        // is how the loop below finds the tabs whose properties it must rebuild.
        const int firstId = m_nextMediaId;
        if (!AddSetting(MM_TAB_PAGE_RANGE, range, mediaIds, false)) return false;
        KeyValues initial;
        GetInitSetting(MM_PDF_TAB, initial);
        for (QZMMSetting& entry : m_entries) {
            if (entry.m_mediaId < firstId) continue;
            KeyValues properties = initial;
            // The entry's own properties are laid over the initial ones of a PDF tab, and the type
            // is added after them.
            StrUtl::AppendSets(entry.m_properties, properties, true);
            properties.emplace_back(Key::Type, pdfTabPages ? L"TabPage" : L"TabInsert");
            entry.m_properties = std::move(properties);
        }
        m_tabKind = MM_TAB_PAGE_RANGE;
        return true;
    }

    KeyValues properties;
    GetInitSetting(kind, properties);
    // Tabs of a job with PDF tabs also follow its tab order and eject tray, which are kept in the
    // job's tab properties and not in the initial entry of this kind.
    if (pdfTabPages) {
        m_tabKind = MM_TAB_PAGE_RANGE;
        for (const KeyValue& property : m_tabProperties)
            if (property.key == Key::QZMMTabOrder || property.key == Key::QZTabEjectTray)
                properties.push_back(property);
    }

    int used = 0;
    // Slot 0 holds the number of slots, so ids start at slot 1. With mediaIds {2, -1, -1} and
    // three new tabs, the first two ids go to slots 1 and 2, and the third tab is added without
    // being reported.
    const auto settle = [&](int index) {
        if (used < slots) UpdateMediaIdFromIndex(kind, index, &mediaIds[++used]);
    };
    if (const int cover = isCover ? FindKind(kind) : kNoEntry; cover != kNoEntry) {
        // There is one on each side, so it gets the new settings, as in the window.
        m_entries[cover].m_properties = properties;
        // The cover keeps its id, and whatever id the host had put into the slot is overwritten
        // with it.
        if (slots > 0) mediaIds[1] = m_entries[cover].m_mediaId;
    } else if (kind == MM_BLANK_INSERT || (kind == MM_TAB_INSERT && range.empty())) {
        // Adds a new entry even if one with equal properties exists. A tab without a range gets an
        // empty entry, which can receive its pages later through its id.
        settle(AddNewSetting(kind, properties, range));
    } else if (kind == MM_TAB_PAGE_RANGE && !range.empty()) {
        // The range is taken apart so that each page gets its own entry: "3-5" gives three.
        // FindSetting finds nothing for this kind, so they are not joined again.
        PageRanges ranges;
        wxArrayInt pages;
        QZMMRange::RangeStringToRangeValues(range, ranges);
        QZMMRange::RangesToSinglePages(ranges, pages, false);
        for (const int page : pages)
            settle(UpdateRangeSetting(kind, properties, StrFmt::GetTxt(page), kNoEntry));
    } else if (!pdfTabPages && kind != MM_TAB_INSERT) {
        settle(UpdateRangeSetting(kind, properties, range, kNoEntry));
    } else {
        // Each tab has its own number and text.
        for (const wxString& piece : wxSplit(GetPlaces(range), L',', L'\0'))
            settle(AddNewSetting(kind, properties, piece));
    }
    return true;
}

// Breaks the range into single pages and writes it anew, because AddSetting cuts the result at
// commas to make one tab of each piece.
String MMSettingData::GetPlaces(const String& range) const
{
    const String typed = QZMMRange(GetLimit()).ReadTyped(range);
    // "-1" stands for the last page and is no page number, so it must not go through the
    // conversion to single pages.
    if (typed == L"-1") return typed;
    PageRanges ranges;
    wxArrayInt pages;
    QZMMRange::RangeStringToRangeValues(typed, ranges);
    QZMMRange::RangesToSinglePages(ranges, pages, true);
    return QZMMRange::PagesToStringRange(pages, true);
}

// Fills the count in use and leaves the other empty. Nothing is validated here, so callers that
// must refuse a range have to check it beforehand.
int MMSettingData::AddNewSetting(enumMMSettingType kind, const KeyValues& properties, const String& range)
{
    QZMMSetting entry(kind, properties, String(), true, 1);
    const String pages = entry.IsInsertionType() ? GetPlaces(range) : QZMMRange(GetLimit()).ReadTyped(range);
    // Done while the new entry is still outside the list, so it cannot lose its own pages.
    if (kind == MM_PAGE_RANGE) TakePages(pages);
    CurrentRange(entry) = pages;
    const int position = GetEndPosition(m_entries);
    InsertEntry(std::move(entry), position);
    return position;
}

// Looks for an entry with equal properties first; the model matters only when there is none. The
// returned index is that of the entry found or added.
int MMSettingData::UpdateRangeSetting(enumMMSettingType kind, const KeyValues& properties,
                                      const String& range, int modelIndex)
{
    const int present = FindSetting(kind, properties);
    if (present != kNoEntry) {
        AddRange(present, range);
        return present;
    }
    const QZMMSetting* model = GetSetting(modelIndex);
    if (!model) return AddNewSetting(kind, properties, range);

    KeyValues merged = model->m_properties;
    // The given properties are written over those of the model, so they win where both have the
    // same key.
    for (const KeyValue& property : properties)
        UpdateSetting(merged, property);
    return AddNewSetting(kind, merged, range);
}

// For a cover the slot can be input: a free id in it is given to the entry. In the other cases the
// slot receives the entry's id, or -1 if the index lies outside the list.
void MMSettingData::UpdateMediaIdFromIndex(enumMMSettingType kind, int index, int* mediaId)
{
    if (index == kNoEntry || !mediaId) return;
    QZMMSetting* entry = GetSetting(index);
    const bool cover = kind == MM_FRONT_COVER || kind == MM_BACK_COVER;
    if (entry && cover && *mediaId >= 0 && ConvertMediaIdToIndex(*mediaId) == kNoEntry) {
        // A cover that comes back keeps the id by which the host program knows it.
        entry->m_mediaId = *mediaId;
        // Keeps the counter above the id that came from outside. If a cover returns as 7 while the
        // counter stands at 5, the next entry gets 8 and no id occurs twice.
        m_nextMediaId = std::max(m_nextMediaId, *mediaId + 1);
    } else {
        *mediaId = entry ? entry->m_mediaId : kNoEntry;
    }
}

// Adds pages to those the entry has and does not replace them; ResetRanges empties the entries
// first for that. Covers and empty ranges are refused.
bool MMSettingData::AddRange(int index, const String& range)
{
    QZMMSetting* entry = GetSetting(index);
    if (!entry || range.empty() || entry->IsCover()) return false;
    const String& own = CurrentRange(*entry);
    // Hosts also hand back what they have read: inserts with their marks, and "-1" for the last page.
    if (range == QZMMSetting::ConvertInsertRange(own, entry->m_insertBefore, entry->GetInsertCount()))
        return true;
    bool isBefore = false;
    int count = 1;
    const String places = QZMMSetting::RevertInsertRange(range, isBefore, count);
    // Side and number of sheets belong to the entry as a whole, so the marks of the text count
    // only while it has no pages. Pages added later follow the side and number already set.
    if (own.empty() && places != range) {
        entry->m_insertBefore = isBefore;
        entry->m_insertCount = count;
    }
    const String pages = QZMMRange(GetLimit()).ReadTyped(places);
    // The other page ranges give up these pages before they are added here. This entry is left
    // out, or it would lose pages that it already has.
    if (entry->m_kind == MM_PAGE_RANGE) TakePages(pages, entry);
    // "-1" cannot be merged like a page number, so an insert without pages stores it as it stands.
    const bool isLastPage = own.empty() && entry->IsInsertionType() && pages == L"-1";
    SetCurrentRange(*entry,
                    isLastPage ? pages : QZMMRange::IncludeRange(own, pages, entry->IsInsertionType()));
    return true;
}

// With "1-10" present and "4-6" taken, pages 1 to 3 and 7 to 10 remain. An entry that loses its
// last page stays in the list with an empty range, so indexes and ids still hold.
void MMSettingData::TakePages(const String& range, const QZMMSetting* except)
{
    if (m_countSheets) return;
    for (QZMMSetting& entry : m_entries)
        if (entry.m_kind == MM_PAGE_RANGE && &entry != except &&
            QZMMRange::HasIntersection(range, entry.m_paperRange))
            SetCurrentRange(entry, QZMMRange::ExcludeRange(entry.m_paperRange, range, false));
}

bool MMSettingData::SetMediaSetting(int mediaId, const KeyValue& property)
{
    QZMMSetting* entry = GetSetting(ConvertMediaIdToIndex(mediaId));
    if (entry) entry->SetProperty(property);
    return entry != nullptr;
}

// The range is the key and the media id the value of each pair. Pairs whose id names no entry are
// passed over, and the result is true all the same.
bool MMSettingData::SetRanges(const KeyValues& ranges)
{
    for (const KeyValue& range : ranges)
        AddRange(ConvertMediaIdToIndex(LeadingInt(range.value)), range.key);
    return true;
}

bool MMSettingData::ResetRanges(const KeyValues& ranges)
{
    for (QZMMSetting& entry : m_entries) {
        if (entry.IsCover() || entry.m_kind == MM_FINISHING_SUBSET) continue;
        SetCurrentRange(entry, {});
        // Back to the default side, because AddRange sets the side only from marks: a plain "5"
        // would otherwise keep the side from before.
        entry.m_insertBefore = true;
    }
    return SetRanges(ranges);
}

// Entries that no pair names keep their order and come before the moved ones.
bool MMSettingData::ReorderRanges(const KeyValues& ranges)
{
    MMEntries reordered;
    for (const KeyValue& range : ranges)
        Reorder(range.key, range.value, reordered);
    // The emptied places may go only now. The pairs name entries by their index in the old list,
    // which would shift if places were removed in between.
    EraseIf(m_entries, [](const QZMMSetting& entry) { return entry.m_kind == MM_NONE; });
    m_entries.insert(m_entries.end(), std::make_move_iterator(reordered.begin()),
                     std::make_move_iterator(reordered.end()));
    // Brings a pad back cover to the end again, which GetEndPosition relies on, and keeps the
    // order of all others.
    std::stable_partition(m_entries.begin(), m_entries.end(),
                          std::not_fn(std::mem_fn(&QZMMSetting::IsPadBackCover)));
    return true;
}

void MMSettingData::Reorder(const String& range, const String& indexes, MMEntries& out)
{
    for (const wxString& text : wxSplit(indexes, L',', L'\0')) {
        QZMMSetting* entry = GetSetting(LeadingInt(text));
        if (!entry || entry->m_kind == MM_NONE) continue;
        // The entry's whole range is asked for, so it moves with its id, and its place is emptied
        // but not removed.
        if (CurrentRange(*entry) == range) {
            out.push_back(std::move(*entry));
            *entry = QZMMSetting();
            continue;
        }
        if (!NamesPages(range)) continue;
        // Only some of the pages move, so the entry is split. If "1-5" is taken from an entry with
        // "1-5,8", a copy with a new id gets "1-5", and the old entry keeps page 8 and its id.
        QZMMSetting part = *entry;
        part.m_mediaId = m_nextMediaId++;
        CurrentRange(part) = range;
        out.push_back(std::move(part));
        entry->DeleteRangeFrom(range, CurrentRange(*entry));
    }
}

QZMMSetting* MMSettingData::GetSetting(int index)
{
    return const_cast<QZMMSetting*>(std::as_const(*this).GetSetting(index));
}

const QZMMSetting* MMSettingData::GetSetting(int index) const
{
    return index >= 0 && index < static_cast<int>(m_entries.size()) ? &m_entries[index] : nullptr;
}

// Hands out copies, which stay valid when the list changes. Without such an entry the output
// arguments are left untouched.
int MMSettingData::GetSetting(int index, enumMMSettingType& kind, KeyValues& properties, String& paperRange,
                              String& pageRange, bool& insertBefore, int& insertCount, bool& invalid) const
{
    const QZMMSetting* entry = GetSetting(index);
    if (!entry) return kFailed;
    kind = entry->m_kind;
    properties = entry->m_properties;
    paperRange = entry->m_paperRange;
    pageRange = entry->m_pageRange;
    insertBefore = entry->m_insertBefore;
    insertCount = entry->GetInsertCount();
    invalid = entry->m_invalid;
    return kOk;
}

// Counts from 0: n goes down only at entries of the right kind, because the kind is tested first.
QZMMSetting* MMSettingData::GetSetting(enumMMSettingType kind, int n)
{
    for (QZMMSetting& entry : m_entries)
        if (entry.m_kind == kind && n-- == 0) return &entry;
    return nullptr;
}

// Compares by content and not by address, so the pointer may belong to another list. Among equal
// entries the first one is given.
int MMSettingData::GetSettingIndex(const QZMMSetting* entry) const
{
    return entry ? FindEntry(m_entries, [&](const QZMMSetting& other) { return entry->IsSame(other); })
                 : kNoEntry;
}

enumMMSettingType MMSettingData::GetSettingType(int index) const
{
    const QZMMSetting* entry = GetSetting(index);
    return entry ? entry->m_kind : MM_NONE;
}

int MMSettingData::GetSettingCount(enumMMSettingType kind) const
{
    return static_cast<int>(std::count_if(m_entries.begin(), m_entries.end(),
                                          [=](const QZMMSetting& entry) { return entry.m_kind == kind; }));
}

// The two cover constants are looked up by kind, so a host can name a cover without knowing its
// real id.
int MMSettingData::ConvertMediaIdToIndex(int mediaId) const
{
    if (mediaId == kFrontCoverId) return GetFrontCoverSettingIdx();
    if (mediaId == kBackCoverId) return GetBackCoverSettingIdx();
    return FindEntry(m_entries, [=](const QZMMSetting& entry) { return entry.m_mediaId == mediaId; });
}

int MMSettingData::ConvertIndexToMediaId(int index) const
{
    const QZMMSetting* entry = GetSetting(index);
    return entry ? entry->m_mediaId : kNoEntry;
}

int MMSettingData::GetPadBackCoverIndex(const MMEntries& entries)
{
    const auto found =
        std::find_if(entries.rbegin(), entries.rend(), std::mem_fn(&QZMMSetting::IsPadBackCover));
    // The distance to the reverse end is the index plus one: in a list of four whose last entry
    // matches, it is 4, which gives 3. Without a match it is 0, which gives -1, the value of
    // kNoEntry.
    return static_cast<int>(entries.rend() - found) - 1;
}

int MMSettingData::FindSetting(enumMMSettingType kind, const KeyValues& properties) const
{
    // Each tab page keeps an entry of its own.
    if (kind == MM_TAB_PAGE_RANGE) return kNoEntry;
    for (int i = 0; const QZMMSetting* entry = GetSetting(i); ++i) {
        if (entry->m_kind != kind) continue;
        if (QZMMSetting::IsSameSettings(entry->m_properties, properties)) return i;
        // A finishing subset also matches by the settings that m_finishing gives for it, which
        // need not be the properties stored in the entry.
        if (kind == MM_FINISHING_SUBSET && QZMMSetting::IsSameSettings(GetFinishSettings(i), properties))
            return i;
    }
    return kNoEntry;
}

// Searches the count in use, so `page` is a sheet number while m_countSheets is set.
int MMSettingData::FindSettingFromPage(int page, enumMMSettingType kind) const
{
    return FindEntry(m_entries, [=](const QZMMSetting& entry) {
        return entry.m_kind == kind && QZMMRange::HasPage(CurrentRange(entry), page);
    });
}

bool MMSettingData::FindSameSetting(const MMEntries& list, const QZMMSetting& entry)
{
    return FindEntry(list, [&](const QZMMSetting& other) { return entry.IsSame(other); }) != kNoEntry;
}

// Compares what the job's media say. Limits, the id counter and the shared initial entries do not
// count here, unlike in operator==.
bool MMSettingData::IsSame(const MMSettingData& other) const
{
    return m_chapters == other.m_chapters && m_finishingSubsets == other.m_finishingSubsets &&
           m_padBackCover == other.m_padBackCover &&
           QZMMSetting::IsSameSettings(m_tabProperties, other.m_tabProperties) &&
           IsSameSetting(m_entries, other.m_entries);
}

bool MMSettingData::operator==(const MMSettingData& other) const
{
    const auto all = [](const MMSettingData& data) {
        // The tuples hold references, so nothing is copied. The initial entries and m_finishing
        // are compared by address. A new field must be added here to take part in the comparison.
        return std::tie(data.m_lastRangeCode, data.m_chapters, data.m_finishingSubsets,
                        data.m_coverSettingsSame, data.m_tabTextSame, data.m_tabCuts, data.m_tabProperties,
                        data.m_frontCoverProperties, data.m_backCoverProperties, data.m_initialEntries,
                        data.m_entries, data.m_mediumOfPages, data.m_lastPage, data.m_lastSheet,
                        data.m_countSheets, data.m_finishing, data.m_nextMediaId, data.m_tabKind,
                        data.m_padBackCover, data.m_storedFinishSets, data.m_engineTabShift);
    };
    return all(*this) == all(other);
}

// The order does not count: an entry that differs from its counterpart is searched for in the
// whole of `b`.
bool MMSettingData::IsSameSetting(const MMEntries& a, const MMEntries& b)
{
    if (a.size() != b.size()) return false;
    // The entry at the same place is nearly always the one.
    for (size_t i = 0; i < a.size(); ++i)
        if (!a[i].IsSame(b[i]) && !FindSameSetting(b, a[i])) return false;
    return true;
}

bool MMSettingData::HasSettings() const
{
    return !m_chapters.empty() ||
           std::any_of(m_entries.begin(), m_entries.end(), [](const QZMMSetting& entry) {
               // A subset with at most one property is taken as the bare one and does not count as
               // a setting.
               return entry.m_kind != MM_FINISHING_SUBSET || entry.m_properties.size() > 1;
           });
}

void MMSettingData::Copy(const MMSettingData& other)
{
    m_coverSettingsSame = other.m_coverSettingsSame;
    m_tabTextSame = other.m_tabTextSame;
    CopySettings(other);
}

void MMSettingData::CopySettings(const MMSettingData& other)
{
    m_chapters = other.m_chapters;
    m_finishingSubsets = other.m_finishingSubsets;
    m_tabKind = other.m_tabKind;
    m_padBackCover = other.m_padBackCover;
    // The larger number stays, since finishing sets that either job came with must still be
    // written, empty if they are no longer used.
    m_storedFinishSets = std::max(m_storedFinishSets, other.m_storedFinishSets);
    m_engineTabShift = other.m_engineTabShift;
    m_tabProperties = other.m_tabProperties;
    m_frontCoverProperties = other.m_frontCoverProperties;
    m_backCoverProperties = other.m_backCoverProperties;
    m_tabCuts = other.m_tabCuts;
    m_entries = other.m_entries;

    // The counter is worked out from the copied entries. For two entries with ids 0 and 4 it
    // starts at 3 and ends at 5, above every id in the list.
    m_nextMediaId = static_cast<int>(m_entries.size()) + 1;
    for (const QZMMSetting& entry : m_entries)
        m_nextMediaId = std::max(m_nextMediaId, entry.m_mediaId + 1);
}

void MMSettingData::DeleteSetting(int index)
{
    const QZMMSetting* entry = GetSetting(index);
    if (!entry) return;
    // Read before the erase, after which `entry` no longer points to this entry.
    const bool cover = entry->IsCover();
    m_entries.erase(m_entries.begin() + index);
    // Unequal counts mean that a cover has lost its partner, so there is nothing left for it to be
    // the same as.
    if (cover && GetSettingCount(MM_FRONT_COVER) != GetSettingCount(MM_BACK_COVER))
        m_coverSettingsSame = false;
    // Without tabs the next ones may be of either kind.
    if (GetSettingCount(MM_TAB_INSERT) + GetSettingCount(MM_TAB_PAGE_RANGE) == 0) m_tabKind = MM_TAB_INSERT;
}

bool MMSettingData::DeleteMixedMedia(const wxArrayInt& mediaIds)
{
    // All ids are turned into indexes before anything is deleted, and the highest index goes
    // first, so the remaining ones stay right. The set also drops doubles, as when a cover is
    // named by kFrontCoverId and by its own id. Unknown ids become -1, which DeleteSetting
    // ignores.
    std::set<int, std::greater<int>> indexes;
    for (const int id : mediaIds)
        indexes.insert(ConvertMediaIdToIndex(id));
    for (const int index : indexes)
        DeleteSetting(index);
    return true;
}

// A new cover placed at the index of the present one pushes that one back, so FindKind then finds
// the new cover first.
int MMSettingData::GetSettingPosition(enumMMSettingType kind, const MMEntries& entries)
{
    const bool cover = kind == MM_FRONT_COVER || kind == MM_BACK_COVER;
    const int present =
        cover ? FindEntry(entries, [=](const QZMMSetting& entry) { return entry.m_kind == kind; }) : kNoEntry;
    return present == kNoEntry ? GetEndPosition(entries) : present;
}

// The code is cleared first, so kinds without a rule for their ranges report ERR_RANGE_NONE and
// count as valid.
bool MMSettingData::IsValidRange(enumMMSettingType kind, ERR_RANGECODE& code, const String& range,
                                 const String& own) const
{
    code = ERR_RANGE_NONE;
    if (kind == MM_PAGE_RANGE) return IsValidPageRange(range, code, own);
    if (kind != MM_BLANK_INSERT && kind != MM_TAB_INSERT) return true;
    return QZMMRange::IsValidInsertPage(QZMMRange(GetLimit()).ReadTyped(range), code);
}

bool MMSettingData::IsValidPageRange(const String& range, ERR_RANGECODE& code, const String& own) const
{
    code = GetTakenPages(own, GetLimit()).Check(QZMMRange(GetLimit()).ReadTyped(range));
    return code == ERR_RANGE_NONE;
}

// Sets are compared with those of other finishing subsets and not with page ranges, since pages
// may have both a finishing and a medium of their own.
bool MMSettingData::IsValidFinishSet(const String& range, ERR_RANGECODE& code, const String& own) const
{
    TakenPages taken(GetLimit());
    for (const QZMMSetting& entry : m_entries)
        if (entry.m_kind == MM_FINISHING_SUBSET && entry.m_paperRange != own) taken.Add(entry.m_paperRange);
    code = taken.Check(QZMMRange(GetLimit()).ReadTyped(range));
    return code == ERR_RANGE_NONE;
}

// Tab inserts of the type "TabInsert" also take up pages. `own` is matched by its text, so an
// empty one leaves out just the entries that have no paper range.
TakenPages MMSettingData::GetTakenPages(const String& own, uint64_t limit) const
{
    const auto namesPages = [](const QZMMSetting& entry) {
        return entry.m_kind == MM_PAGE_RANGE ||
               (entry.m_kind == MM_TAB_INSERT && entry.GetProperty(Key::Type) == L"TabInsert");
    };
    TakenPages taken(limit);
    for (const QZMMSetting& entry : m_entries)
        if (namesPages(entry) && entry.m_paperRange != own) taken.Add(entry.m_paperRange);
    return taken;
}

// Overwrites any id the entry brings along. `position` must lie between 0 and the size of the
// list, and pointers to entries must not be used after the call.
void MMSettingData::InsertEntry(QZMMSetting entry, int position)
{
    entry.m_mediaId = m_nextMediaId++;
    m_entries.insert(m_entries.begin() + position, std::move(entry));
}

void MMSettingData::AddFinishingSubset()
{
    InsertEntry(QZMMSetting(MM_FINISHING_SUBSET, {}, String(), false, 0), 0);
}

int MMSettingData::GetEndPosition(const MMEntries& entries)
{
    const int size = static_cast<int>(entries.size());
    // Looks at the last entry alone, so a pad back cover must stand at the very end to be
    // respected.
    return size > 0 && entries.back().IsPadBackCover() ? size - 1 : size;
}

int MMSettingData::FindKind(enumMMSettingType kind) const
{
    return FindEntry(m_entries, [=](const QZMMSetting& entry) { return entry.m_kind == kind; });
}

String& MMSettingData::CurrentRange(QZMMSetting& entry) const
{
    return m_countSheets ? entry.m_pageRange : entry.m_paperRange;
}

void MMSettingData::SetCurrentRange(QZMMSetting& entry, const String& range) const
{
    // Has to be known before the assignment, which may change one of the two texts. With "3" in
    // both, a new "5" goes to both; with "3" and "2", only the count in use changes. Two empty
    // ranges do not count as equal.
    const bool hasOneCount = !entry.m_paperRange.empty() && entry.m_paperRange == entry.m_pageRange;
    CurrentRange(entry) = range;
    if (hasOneCount) entry.m_paperRange = entry.m_pageRange = range;
}

const String& MMSettingData::CurrentRange(const QZMMSetting& entry) const
{
    return m_countSheets ? entry.m_pageRange : entry.m_paperRange;
}

// Without m_finishing the entry's own properties serve, and an index outside the list then gives
// an empty list.
KeyValues MMSettingData::GetFinishSettings(int index) const
{
    if (m_finishing) return m_finishing->GetFinishSettings(m_entries, index);
    const QZMMSetting* entry = GetSetting(index);
    return entry ? entry->m_properties : KeyValues();
}
