/*
 * Reads and writes the whole mixed media list as a flat form, in which a header line opens each
 * block of properties. SetSettings clears the list and lets FormReader rebuild it: the numbered
 * finishing sets are collected first, then each block is split into finishing, which goes to
 * subsets, and the rest, which becomes an entry. GetSettings writes the chapter lines and leaves
 * the entries to GetCurrentSettings. The remaining methods look up or change single entries by
 * index, media id or content.
 */
#include "MMSettingData.h"
#include "QZMMFinishing.h"
#include "QZMixedMediaInfo.h"
#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"

#include <algorithm>
#include <cwchar>
#include <map>

namespace
{
bool HasMark(const String& range)
{
    return range.find(L'^') != String::npos;
}

String WithoutMarks(const String& range)
{
    bool before = false;
    return QZMMSetting::RevertInsertRange(range, before);
}

/// A block that says which pages and which entry, but nothing about them.
bool HasOnlyRanges(const KeyValues& block)
{
    return std::all_of(block.begin(), block.end(), [](const KeyValue& pair) {
        return pair.key == kPageRange || pair.key == Key::PageRange || pair.key == L"MediaId" ||
               pair.key == L"FinishId";
    });
}

void AppendMissing(const KeyValues& from, const String& key, KeyValues& to)
{
    const int index = StrUtl::FindKey(from, key, false);
    if (index >= 0) StrUtl::AppendSets({from[index]}, to, true);
}
}  // namespace

int MMSettingData::GetSettings(KeyValues& out, bool withIds) const
{
    String subsets;
    // Stays empty as long as there are no chapters; unknown chapters make the subset state unknown
    // as well.
    if (IsUnknownSetting(m_chapters))
        subsets = GetUnknownSetting();
    else if (!m_chapters.empty())
        subsets = m_finishingSubsets ? kTrue : kFalse;
    out.emplace_back(Attribute::Chapters, m_chapters);
    out.emplace_back(Attribute::SubsetFinishing, subsets);
    GetCurrentSettings(out, withIds);
    return kOk;
}

// Rebuilds the entries from a form. It keeps references to the settings and to the form, so both
// have to outlive it; what must be known across blocks, such as taken pages, finishing sets and
// the kickout tray, stays in its members.
class MMSettingData::FormReader
{
public:
    FormReader(MMSettingData& data, const KeyValues& form)
        : m_data(data), m_form(form), m_taken(data.GetTakenPages(String(), data.m_lastPage))
    {
        // Done before any block is read, since AttachFinishing needs the complete ranges of the
        // sets, even of those that stand after the block.
        CollectFinishSets();
    }

    void Read()
    {
        for (int i = 0; i < static_cast<int>(m_form.size()); ++i) {
            const auto& [key, value] = m_form[i];
            if (key == Attribute::Chapters) {
                m_data.m_chapters = value;
            } else if (key == Attribute::SubsetFinishing) {
                m_data.m_finishingSubsets = value.CmpNoCase(kTrue) == 0;
            } else {
                KeyValues block;
                // Leaves i on the last item of the block, so the loop goes on with the next
                // header.
                i = ExtractSetting(m_form, i + 1, block);
                ReadBlock(key, value, std::move(block));
            }
        }
        // Applied last, as tabs may come after the block that names the tray. Whichever keyword
        // named it, the tabs get QZTabEjectTray.
        if (!m_kickoutTray.value.empty())
            m_data.InitPDFTabKickoutTray({Key::QZTabEjectTray, m_kickoutTray.value});
    }

private:
    struct FinishSet {
        String pages;
        String sheets;
        /// The pages, once more: each block is compared with them.
        TakenPages taken{QZMMRange::kNoLimit};
        /// The finishings that have it already.
        std::vector<KeyValues> attached;
    };

    /// "PageRange0" and "SheetRange0", wherever they stand.
    void CollectFinishSets()
    {
        // The member pointer selects the field to fill: "PageRange2" sets the pages of set 2.
        // Plain "PageRange" has no number, so ToLong fails and it is skipped.
        const auto collect = [this](const KeyValue& pair, const wchar_t* prefix, String FinishSet::*range) {
            wxString number;
            long n = 0;
            // A job also names the sets that it has no more.
            if (!pair.value.empty() && pair.key.StartsWith(prefix, &number) && number.ToLong(&n) && n >= 0)
                m_finishSets[n].*range = pair.value;
        };
        for (const KeyValue& pair : m_form) {
            collect(pair, kPageRange, &FinishSet::pages);
            collect(pair, kSheetRange, &FinishSet::sheets);
        }
        for (auto& [n, set] : m_finishSets)
            set.taken.Add(set.pages);
        const auto isUsed = [](const auto& set) { return !set.second.sheets.empty(); };
        // Counts the sets that have sheets and keeps the larger number. GetFinishSetKeyValues uses
        // it to empty the keys of sets that are gone.
        m_data.m_storedFinishSets =
            std::max(m_data.m_storedFinishSets,
                     static_cast<int>(std::count_if(m_finishSets.begin(), m_finishSets.end(), isUsed)));
    }

    void ReadBlock(const String& header, const String& range, KeyValues block)
    {
        if (m_data.HasFinishSettings(block)) {
            KeyValues finishing;
            std::copy_if(block.begin(), block.end(), std::back_inserter(finishing),
                         [&](const KeyValue& pair) {
                             return m_data.m_finishing->GetFinishKeyType(pair.key) != FINISH_KEY_NONE;
                         });
            const bool attached = AttachFinishing(finishing, range);
            // The search for sets worked on a copy of the finishing keys. They leave the block
            // only if a set took them or the range is an insertion; otherwise they stay with the
            // entry.
            if (attached || HasMark(range)) m_data.ExtractFinishSettings(block, finishing);
            // With nothing but ranges left, the block served the finishing alone, and no entry is
            // made.
            if (attached && HasOnlyRanges(block)) return;
        }
        if (!block.empty()) ReadEntry(header, range, std::move(block));
    }

    /// Finishing keys in a block belong to the finishing sets that its pages fall into.
    bool AttachFinishing(const KeyValues& finishing, const String& range)
    {
        bool attached = false;
        // An inserted sheet is matched by text, "Insert" and the range without marks, and adds no
        // pages to the subset.
        if (HasMark(range)) {
            const String inserted = L"Insert" + WithoutMarks(range);
            for (auto& [n, set] : m_finishSets) {
                if (set.pages != inserted) continue;
                AddFinishSet(finishing, String(), set);
                attached = true;
            }
            return attached;
        }
        PageRanges pages;
        QZMMRange::RangeStringToRangeValues(range, pages);
        int next = 0;
        for (auto& [n, set] : m_finishSets) {
            // Only an unbroken run from 0 counts: with sets 0, 1 and 3, set 3 is not looked at. A
            // set without pages ends the run too.
            if (n != next++ || set.pages.empty()) break;
            const auto isFree = [&taken = set.taken](const VYXRANGE& part) { return taken.IsFree(part); };
            // One part that touches the set is enough to attach it. An empty range touches none.
            if (std::all_of(pages.begin(), pages.end(), isFree)) continue;
            AddFinishSet(finishing, set.pages, set);
            attached = true;
        }
        return attached;
    }

    void AddFinishSet(const KeyValues& finishing, const String& pages, FinishSet& set)
    {
        // Many blocks with equal finishing can fall into one set; the set is added to the subset
        // once.
        if (std::find(set.attached.begin(), set.attached.end(), finishing) != set.attached.end()) return;
        set.attached.push_back(finishing);
        int index = m_data.FindSetting(MM_FINISHING_SUBSET, finishing);
        if (index < 0) {
            m_data.AddSetting(MM_FINISHING_SUBSET, finishing, String(), false, 1, m_taken);
            index = m_data.FindSetting(MM_FINISHING_SUBSET, finishing);
        }
        QZMMSetting* subset = m_data.GetSetting(index);
        if (!subset) return;
        // Several sets may have the same finishing.
        subset->m_paperRange = QZMMRange::IncludeSet(pages, subset->m_paperRange);
        subset->m_pageRange = QZMMRange::IncludeSet(set.sheets, subset->m_pageRange);
    }

    // What ReadEntry gathers about a block before it adds the entry: the range comes from the
    // header line, the sheets from the page range inside the block. The defaults are those of
    // plain pages.
    struct Entry {
        enumMMSettingType kind = MM_PAGE_RANGE;
        String range;
        String sheets;
        bool insertBefore = true;
        int insertCount = 1;
    };

    void ReadEntry(const String& header, const String& range, KeyValues block)
    {
        ReadTabCuts(block);
        if (StrUtl::GetValue(block, Key::Type) == L"TabKickout") return ReadKickoutTray(block);

        Entry entry;
        entry.range = range;
        entry.sheets = StrUtl::GetValue(block, Key::PageRange);
        if (entry.sheets.empty()) entry.sheets = StrUtl::GetValue(block, kPageRange);
        // One PDF tab switches the whole list to tabs that are kept as tab pages.
        if (QZMMSetting::IsPDFTab(block)) {
            entry.kind = MM_PDF_TAB;
            m_data.m_tabKind = MM_TAB_PAGE_RANGE;
        }
        const String insertType = StrUtl::GetValue(block, Key::QZMMInsType);
        if (!insertType.empty())
            ReadInsertion(insertType, block, entry);
        else if (!ReadHeader(header, entry))
            return;
        if (entry.kind == MM_FRONT_COVER) entry.range = L"1";
        if (entry.kind == MM_BACK_COVER) entry.range = L"-1";

        // Needs the kind as read: GetProperties hands back the block of an MM_PDF_TAB as it is,
        // and the kind changes to MM_TAB_PAGE_RANGE only below.
        KeyValues properties = GetProperties(entry.kind, block);
        // A padding sheet goes after -1, the position that back covers use, whatever range came
        // with the block.
        if (entry.kind == MM_BLANK_INSERT && HasKey(block, Key::Padding)) {
            entry.range = L"-1";
            entry.insertBefore = false;
        }
        if (entry.kind == MM_PAGE_RANGE) entry.range = WithoutMarks(entry.range);
        if (entry.kind == MM_PDF_TAB) {
            // The sheets stay a property only where the tab names no pages.
            if (!range.empty()) StrUtl::DeleteSet(properties, Key::PageRange, false);
            entry.kind = MM_TAB_PAGE_RANGE;
        }
        if (!entry.sheets.empty())
            properties.emplace(properties.begin(), kPageRange, WithoutMarks(entry.sheets));
        // The form does not tell tab pages from a page range, but only they share pages with another entry.
        if (entry.kind == MM_PAGE_RANGE && SharesPages(entry.range)) entry.kind = MM_TAB_PAGE_RANGE;
        m_data.AddSetting(entry.kind, std::move(properties), entry.range, entry.insertBefore,
                          entry.insertCount, m_taken);
    }

    bool SharesPages(const String& range) const
    {
        // The second check runs against an empty set of pages. A range that already fails there is
        // at fault by itself and tells nothing about other entries.
        return m_taken.Check(range) == ERR_RANGE_OVERLAP &&
               TakenPages(m_data.m_lastPage).Check(range) == ERR_RANGE_NONE;
    }

    /// False for a block that no header opened.
    static bool ReadHeader(const String& header, Entry& entry)
    {
        // Also turns away numbered keys such as "PageRange0", which Read can pass on like headers.
        if (header == L"Front")
            entry.kind = MM_FRONT_COVER;
        else if (header == L"Back")
            entry.kind = MM_BACK_COVER;
        else
            return header == L"PaperRange" || header == kPageRange;
        return true;
    }

    void ReadInsertion(const String& insertType, KeyValues& block, Entry& entry)
    {
        if (entry.range.empty()) entry.range = entry.sheets;
        // Without a marked range the insert type is ignored, and the entry keeps the kind it had.
        if (!HasMark(entry.range)) return;
        entry.range = QZMMSetting::RevertInsertRange(entry.range, entry.insertBefore, entry.insertCount);
        entry.kind = MM_BLANK_INSERT;
        if (insertType == L"Tab") {
            entry.kind = MM_TAB_INSERT;
            ReadTabProperties(block);
        } else if (StrUtl::GetValue(block, Key::QZBookCoverInType) == kPrePrinted) {
            // Pre-printed covers travel as inserted sheets.
            entry.kind = entry.range == L"1" ? MM_FRONT_COVER : MM_BACK_COVER;
        }
    }

    void ReadTabCuts(const KeyValues& block)
    {
        // JobTotalCuts goes before TotalCuts. The last block with a count wins, and one without
        // leaves m_tabCuts alone.
        String cuts = StrUtl::GetValue(block, Key::JobTotalCuts);
        if (cuts.empty()) cuts = StrUtl::GetValue(block, Key::TotalCuts);
        if (!cuts.empty()) m_data.m_tabCuts = LeadingInt(cuts);
    }

    void ReadKickoutTray(const KeyValues& block)
    {
        for (const wchar_t* key : {Key::QZTabEjectTray, Key::QZOutputBin}) {
            const int index = StrUtl::FindKey(block, key, false);
            if (index < 0) continue;
            m_kickoutTray = block[index];
            return;
        }
    }

    /// All tabs share these; the first one brings them.
    void ReadTabProperties(KeyValues& block)
    {
        KeyValues& shared = m_data.m_tabProperties;
        if (!m_tabPropertiesRead) {
            // If the initial settings cannot be had, the block stays complete and the next tab
            // tries again.
            if (m_data.GetInitSetting(MM_TAB, shared) != kOk) return;
            StrUtl::SetValues(block, shared);
            m_tabPropertiesRead = true;
        }
        // Later tabs lose these keys as well, even if their values differ from the shared ones.
        const auto isShared = [&](const KeyValue& property) { return HasKey(shared, property.key); };
        EraseIf(block, isShared);
    }

    /// Of an entry that the printer does not offer: as they came, but for what is written anew each time.
    static KeyValues GetOwnProperties(KeyValues block)
    {
        EraseIf(block, [](const KeyValue& pair) {
            return IsOneOf(pair.key, {kPageRange, Key::PageRange, Key::QZMMInsType, Key::TotalCuts});
        });
        return block;
    }

    /// What an entry of the kind starts from, with the values of the block.
    KeyValues GetProperties(enumMMSettingType kind, const KeyValues& block) const
    {
        if (kind == MM_PDF_TAB) return block;
        const bool isOfBooklet = HasKey(block, Key::ImposeMMCover);
        KeyValues properties;
        if (m_data.GetInitSetting(isOfBooklet ? MM_IMPOSED_COVER : kind, properties) != kOk)
            return GetOwnProperties(block);
        if (isOfBooklet) {
            // A host with dialogs of its own has saved it under the name that it has for other sheets.
            const String tray = StrUtl::GetValue(block, Key::InputSlot);
            if (!tray.empty()) StrUtl::SetValue(properties, {Key::QZBookCoverTray, tray});
        } else {
            // The side of the front, or else of the back, becomes the start value of QZMMCover:
            // ImposeMMFrCover=PrintFront gives QZMMCover=PrintFront. This comes before SetValues,
            // so that a QZMMCover of the block prevails.
            String side = StrUtl::GetValue(block, Key::ImposeMMFrCover);
            if (side.empty()) side = StrUtl::GetValue(block, Key::ImposeMMBkCover);
            if (!side.empty()) StrUtl::SetValue(properties, {Key::QZMMCover, side});
        }
        if (kind == MM_BLANK_INSERT) {
            const int padding = StrUtl::FindKey(block, Key::Padding, false);
            if (padding >= 0) properties.insert(properties.begin(), block[padding]);
        }
        StrUtl::SetValues(block, properties);
        AppendMissing(block, Key::KeepsSize, properties);
        // The initial settings may lack these keys, and ConvertToCoverSettings reads the two sides
        // from them.
        if (kind == MM_FRONT_COVER || kind == MM_BACK_COVER)
            for (const wchar_t* key : {Key::QZBookCoverInType, Key::ImposeMMFrCover, Key::ImposeMMBkCover})
                AppendMissing(block, key, properties);
        // A tab that a host has turned into a page keeps its text.
        if (kind == MM_PAGE_RANGE && !StrUtl::GetValue(block, Key::Type).empty())
            for (const KeyValue& pair : block)
                if (pair.key == Key::TotalCuts || QZMixedMediaInfo::IsTabAnnoKey(pair.key))
                    AppendMissing(block, pair.key, properties);
        return properties;
    }

    MMSettingData& m_data;
    const KeyValues& m_form;
    // Goes along with each AddSetting of the reader, and lets SharesPages compare a block with the
    // entries before it.
    TakenPages m_taken;
    // Sorted by set number, which AttachFinishing relies on to notice a gap.
    std::map<long, FinishSet> m_finishSets;
    bool m_tabPropertiesRead = false;
    KeyValue m_kickoutTray;
};

int MMSettingData::SetSettings(const KeyValues& form)
{
    // Has to come first, because the reader asks the settings for the taken pages when it is
    // built.
    ClearSettings(true);
    FormReader(*this, form).Read();
    return kOk;
}

int MMSettingData::ExtractSetting(const KeyValues& form, int start, KeyValues& block)
{
    const auto first = form.begin() + std::min<std::ptrdiff_t>(start, form.size());
    const auto next = std::find_if(
        first, form.end(), [](const KeyValue& pair) { return QZMMSetting::IsSettingHeader(pair.key); });
    block.insert(block.end(), first, next);
    // The index of the last item copied: with headers at 0 and 4, start 1 copies items 1 to 3 and
    // returns 3. A block that runs to the end returns the size of the form, which ends the loop in
    // Read.
    return static_cast<int>(next - form.begin()) - (next == form.end() ? 0 : 1);
}

bool MMSettingData::HasFinishSettings(const KeyValues& block) const
{
    return m_finishing && std::any_of(block.begin(), block.end(), [this](const KeyValue& pair) {
               return m_finishing->GetFinishKeyType(pair.key) != FINISH_KEY_NONE;
           });
}

int MMSettingData::ExtractFinishSettings(KeyValues& block, KeyValues& finishing) const
{
    if (!m_finishing) return 0;
    // Both groups keep their order, and the moved items go behind what the finishing list already
    // holds.
    const auto rest = std::stable_partition(block.begin(), block.end(), [this](const KeyValue& pair) {
        return m_finishing->GetFinishKeyType(pair.key) == FINISH_KEY_NONE;
    });
    const int moved = static_cast<int>(block.end() - rest);
    finishing.insert(finishing.end(), std::make_move_iterator(rest), std::make_move_iterator(block.end()));
    block.erase(rest, block.end());
    return moved;
}

void MMSettingData::InitPDFTabKickoutTray(const KeyValue& tray)
{
    for (QZMMSetting& entry : m_entries)
        if (QZMMSetting::IsPDFTab(entry.m_properties)) entry.SetProperty(tray);
}

bool MMSettingData::GetMediaSetting(int mediaId, KeyValues& out) const
{
    const int index = ConvertMediaIdToIndex(mediaId);
    const QZMMSetting* entry = GetSetting(index);
    if (!entry) return false;
    // Replaces the contents of out. Subsets go through GetFinishSettings here, whereas
    // GetFinishSetting hands out the properties as stored.
    out = entry->m_kind == MM_FINISHING_SUBSET ? GetFinishSettings(index) : entry->m_properties;
    // The shared tab properties are not stored in the entry, so they are added here.
    if (entry->m_kind == MM_TAB_INSERT && m_tabKind == MM_TAB_INSERT)
        StrUtl::AppendSets(GetTabPropSettings(), out, false);
    out.emplace_back(L"MediaId", StrFmt::GetTxt(entry->m_mediaId));
    return true;
}

bool MMSettingData::GetFinishSetting(int mediaId, KeyValues& out) const
{
    const QZMMSetting* entry = GetSetting(ConvertMediaIdToIndex(mediaId));
    if (entry) out = entry->m_properties;
    return entry != nullptr;
}

int MMSettingData::GetFinishIDFromSettings(int& mediaId, const KeyValues& properties, bool add)
{
    const enumMMSettingType kind = HasFinishSettings(properties) ? MM_FINISHING_SUBSET : MM_PAGE_RANGE;
    const int present = FindSetting(kind, properties);
    if (present >= 0) {
        mediaId = ConvertIndexToMediaId(present);
    } else if (add) {
        // The new entry has no pages yet and is searched for again to get its id. If nothing
        // matches and add is false, mediaId stays unchanged.
        AddSetting(kind, properties, String(), false, 1);
        mediaId = ConvertIndexToMediaId(FindSetting(kind, properties));
    }
    return 1;
}

void MMSettingData::SetReplaceRange(int index, const String& range)
{
    // GetCurrentSettings writes a range that is not empty into the header line in place of the
    // pages, except for covers.
    if (QZMMSetting* entry = GetSetting(index)) entry->m_replaceRange = range;
}

bool MMSettingData::GetSettingInvalid(int index) const
{
    const QZMMSetting* entry = GetSetting(index);
    return entry && entry->m_invalid;
}

void MMSettingData::SetSettingInvalid(int index, bool invalid)
{
    if (QZMMSetting* entry = GetSetting(index)) entry->m_invalid = invalid;
}

bool MMSettingData::HasPDFTab() const
{
    return std::any_of(m_entries.begin(), m_entries.end(), [](const QZMMSetting& entry) {
        const bool mayBe = entry.m_kind == MM_PAGE_RANGE || entry.m_kind == MM_TAB_PAGE_RANGE ||
                           entry.m_kind == MM_TAB_INSERT;
        return mayBe && QZMMSetting::IsPDFTab(entry.m_properties);
    });
}

bool MMSettingData::ConvertInsertTabsToPDFTabs(QZMMSetting* entry, int number)
{
    if (!entry) return false;
    // Holds for the whole list: other inserted tabs are from now on written without insertion
    // marks and without the shared tab properties.
    m_tabKind = MM_TAB_PAGE_RANGE;
    KeyValues properties;
    GetInitSetting(MM_PDF_TAB, properties);
    StrUtl::AppendSets(entry->m_properties, properties, true);
    properties.emplace_back(Key::Type, L"JPTabInsert");
    entry->m_properties = std::move(properties);
    // Set only now, because the assignment above replaces all properties of the entry.
    entry->SetSetting({Key::TabNum, StrFmt::GetTxt(number)});
    return true;
}

bool MMSettingData::EnablePadBackCover(bool on)
{
    m_padBackCover = on;
    // The result is true only when switching off finds the pad back cover as the sole entry
    // besides finishing subsets.
    if (on || GetPadBackCoverMediaIndex() < 0) return false;
    const auto isMedia = [](const QZMMSetting& entry) { return entry.m_kind != MM_FINISHING_SUBSET; };
    return std::count_if(m_entries.begin(), m_entries.end(), isMedia) == 1;
}
