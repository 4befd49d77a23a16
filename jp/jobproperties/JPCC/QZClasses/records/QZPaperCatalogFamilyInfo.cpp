/*
 * Loads a paper catalog in which one medium comes in several sizes, and answers lookups by family
 * id, media id, table row or size name. SetData has to run first: it fills the families in
 * m_items, then m_rows with one place for each entry, then m_rowsByMedium with the row numbers
 * sorted by media id. Lookups by medium go through these lists, so the three must be rebuilt
 * together. Settings stay unfolded in vPPDValues, while comparisons read GetConverted. A paper
 * size travels as a VYXRANGE whose minimum is the width and whose maximum is the height, so the
 * minimum may be the larger.
 */
#include "QZPaperCatalogFamilyInfo.h"

#include "CUnitConvert.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"

#include <algorithm>
#include <cstdlib>

namespace
{

/// Null for an entry that cannot be chosen by size.
const String* FindSizeName(const PaperCatalogData& entry)
{
    const int found = StrUtl::FindKey(entry.vPPDValues, Key::QZSizeName, false);
    return found < 0 ? nullptr : &entry.vPPDValues[found].value;
}

bool HasSizeName(const PaperCatalogData& entry, const String& name)
{
    const String* sizeName = FindSizeName(entry);
    return sizeName && *sizeName == name;
}

// Erases every pair of the keyword, where Take stops at the first.
void Remove(KeyValues& settings, const wchar_t* keyword)
{
    EraseIf(settings, [&](const KeyValue& setting) { return setting.key == keyword; });
}

/// Takes out the first pair of the keyword; without one the result has neither key nor value.
KeyValue Take(KeyValues& settings, const wchar_t* keyword)
{
    const int found = StrUtl::FindKey(settings, keyword, false);
    if (found < 0) return {};
    KeyValue pair = std::move(settings[found]);
    settings.erase(settings.begin() + found);
    return pair;
}

/// "*PageSize" takes the value of another page size, which goes. Only a custom size keeps its measures.
void FoldIntoPageSize(KeyValues& settings, const PageSizeForm& form)
{
    // Settings without this form's size stay untouched, which makes a second call with the same
    // form harmless.
    const int found = StrUtl::FindKey(settings, form.size, false);
    if (found < 0) return;
    const String size = settings[found].value;
    // The form's own measures win over those of "*CustomPageSize". Both have to be read before the
    // loop below removes them.
    String customSize = StrUtl::GetValue(settings, form.customSize);
    if (customSize.empty()) customSize = StrUtl::GetValue(settings, kPageSize.customSize);
    for (const wchar_t* folded : {kPageSize.customSize, form.size, form.customSize})
        Remove(settings, folded);

    // Looked up only now, because the removals may have shifted the index. Without a "*PageSize"
    // nothing takes the value over.
    const int pageSize = StrUtl::FindKey(settings, kPageSize.size, false);
    if (pageSize < 0) return;
    settings[pageSize].value = size;
    // A named size is finished here: its old measures went with the removals, so none are left to
    // contradict the name.
    if (size != form.customOption && size != kPageSize.customOption) return;
    settings[pageSize].value = kPageSize.customOption;
    // The measures go directly behind their page size, since the two are handled as a pair. For
    // example, a custom user size with "612.00 792.00" becomes "*PageSize" with the custom option,
    // followed by "*CustomPageSize" with "612.00 792.00".
    if (!customSize.empty())
        settings.insert(settings.begin() + pageSize + 1, KeyValue(kPageSize.customSize, customSize));
}

// Turns a size text into width and height. Text that the model cannot read gives false and leaves
// `size` as it was.
bool Measure(const QZControlInfo& model, const String& text, VYXRANGE& size)
{
    long width = 0;
    long height = 0;
    if (model.GetPaperSizeDimension(text, width, height, kPoint) < 0) return false;
    size = VYXRANGE(width, height);
    return true;
}

/// Equal as a person sees it in one of the three units.
bool IsSameSize(const VYXRANGE& a, const VYXRANGE& b)
{
    constexpr long kNear = 99;
    // The subtraction is unsigned and wraps when x is smaller; the cast makes it a small negative
    // number again, so 3 and 5 give -2 and count as near. A difference of 99 still passes, one of
    // 100 does not.
    const auto isNear = [](uint64_t x, uint64_t y) { return std::labs(static_cast<long>(x - y)) <= kNear; };
    if (!isNear(a.minimum, b.minimum) || !isNear(a.maximum, b.maximum)) return false;

    const auto isSame = [&](const wchar_t* unit) {
        const auto convert = [&](uint64_t length) {
            return CUnitConvert::ConvertUnits(static_cast<long>(length), kPoint, unit);
        };
        // Both measures must agree in the same unit. A width that matches only in inches and a
        // height that matches only in millimeters do not make the sizes equal.
        return convert(a.minimum) == convert(b.minimum) && convert(a.maximum) == convert(b.maximum);
    };
    return a == b || isSame(L"Inch") || isSame(L"MM");
}
}  // namespace

// ---------------------------------------------------------------------- Loading

void QZPaperCatalogFamilyInfo::SetData(const std::map<String, const CPCData*>& data)
{
    // Replaces the whole catalog, so pointers and iterators into the items or rows from before the
    // call are no longer valid.
    m_items.clear();
    m_items.reserve(data.size());
    for (const auto& [id, record] : data) {
        if (!record || id == kNoMedium) continue;
        PaperCatalogRow family;
        static_cast<PaperCatalogData&>(family) = ReadRecord(id, *record);
        for (auto& [medium, entryRecord] : record->m_mapFamilies) {
            PaperCatalogData entry = ReadRecord(medium, entryRecord);
            // An entry that is turned down costs the family only that size. A family that passes
            // its own check below is kept even if no entry is left; it is then an item without
            // rows.
            if (PrepareEntry(entry)) family.vSizes.push_back(std::move(entry));
        }
        if (PrepareEntry(family)) m_items.push_back(std::move(family));
    }
    MeasureKnownSizes();

    // Rows store indexes into m_items, so they can be numbered only after the last family is in
    // place, and m_items must not be reordered afterwards.
    m_rows.clear();
    m_rowsByMedium.clear();
    for (int family = 0; family < GetNumberItems(); ++family) {
        const int entries = static_cast<int>(m_items[family].vSizes.size());
        for (int entry = 0; entry < entries; ++entry) {
            m_rowsByMedium.push_back(static_cast<int>(m_rows.size()));
            m_rows.push_back({family, entry});
        }
    }
    // Sorting row numbers leaves the table order alone. Suppose family 0 has the media "3" and "7"
    // and family 1 has "3" again: rows 0, 1 and 2 are then listed as 0, 2, 1. The stable sort
    // keeps rows with equal ids in table order, so FindRow gets the uppermost one.
    std::stable_sort(m_rowsByMedium.begin(), m_rowsByMedium.end(), [this](int a, int b) {
        return GetEntry(m_rows[a]).strPCMId < GetEntry(m_rows[b]).strPCMId;
    });
}

// Checks and tidies the settings of an entry or of a family; both go through the same steps. After
// a false answer the settings may be half changed, so the caller has to drop the record, as
// SetData does.
bool QZPaperCatalogFamilyInfo::PrepareEntry(PaperCatalogData& entry) const
{
    if (entry.vColumns.empty()) return false;

    KeyValues& settings = entry.vPPDValues;
    const int pageSize = StrUtl::FindKey(settings, Key::PageSize, false);
    if (pageSize >= 0 && settings[pageSize].value.empty()) settings.erase(settings.begin() + pageSize);
    // A user page size counts only while the model has its size catalog in use; otherwise it goes
    // before the validity check can see it.
    const int userSize = StrUtl::FindKey(settings, Key::QZUserPageSize, false);
    if (userSize >= 0 && (settings[userSize].value.empty() || !m_model->m_sizeCatalogInUse))
        settings.erase(settings.begin() + userSize);
    // The size name is kept out of the conversion and the validity check and comes back afterwards
    // as the last pair. If the record had none, the pair put back has an empty key, and
    // FindSizeName still answers null.
    const KeyValue sizeName = Take(settings, Key::QZSizeName);

    // The check works on a copy, so the stored settings do not take on the form used by the user
    // interface.
    KeyValues converted = settings;
    KeyValues mixedMedia;
    m_model->ConvertJobPropertiesToUI(converted, mixedMedia, false);
    if (!m_model->IsValidPPDValues(converted)) return false;

    settings.push_back(sizeName);
    // Without one of these two sizes there is nothing to fold into "*PageSize", so no second list
    // is built.
    if (HasKey(settings, Key::QZUserPageSize) || HasKey(settings, Key::QZPrintSize)) {
        entry.vConverted = settings;
        ConvertPPDValues(entry.vConverted);
    }
    return true;
}

// ---------------------------------------------------------------------- Families and entries

const PaperCatalogData* QZPaperCatalogFamilyInfo::FindSubject(int family, const String& medium) const
{
    // Without a medium the question is about the family itself, which the base class answers. With
    // one, only this family is searched: the id of another family's entry gives null.
    if (medium.empty() || !IsItem(family)) return PaperCatalogItems::FindSubject(family, medium);
    for (const PaperCatalogData& entry : m_items[family].vSizes)
        if (entry.strPCMId == medium) return &entry;
    return nullptr;
}

std::pair<std::vector<int>::const_iterator, std::vector<int>::const_iterator>
QZPaperCatalogFamilyInfo::FindRows(const String& medium) const
{
    // The binary search needs m_rowsByMedium sorted by the same comparison that SetData used. An
    // id may occur in several families, so the end of its run is searched for as well.
    const auto first =
        std::lower_bound(m_rowsByMedium.begin(), m_rowsByMedium.end(), medium,
                         [this](int row, const String& id) { return GetEntry(m_rows[row]).strPCMId < id; });
    // For an unknown id the very first row examined already differs, or there is none, so both
    // iterators are equal and the range is empty.
    const auto last = std::find_if(first, m_rowsByMedium.end(),
                                   [&](int row) { return GetEntry(m_rows[row]).strPCMId != medium; });
    return {first, last};
}

const QZPaperCatalogFamilyInfo::Row* QZPaperCatalogFamilyInfo::FindRow(const String& medium) const
{
    const auto [first, last] = FindRows(medium);
    // SetData leaves out kNoMedium only as a family id, so an entry could still have it; here it
    // counts as unknown. When several families share a medium, the first row in table order is
    // taken.
    return first == last || medium == kNoMedium ? nullptr : &m_rows[*first];
}

String QZPaperCatalogFamilyInfo::GetFamilyItemKey(int row) const
{
    return row >= 0 && row < static_cast<int>(m_rows.size()) ? GetEntry(m_rows[row]).strPCMId : String();
}

int QZPaperCatalogFamilyInfo::GetFamilyItemIndex(const String& id) const
{
    // Family ids are tried first, so an id that is both a family and a medium gives the item
    // index. The caller has to know which kind it asked for: 1 can mean the second family or the
    // second row.
    const int family = GetItemIndex(id);
    if (family >= 0) return family;
    const Row* row = FindRow(id);
    return row ? static_cast<int>(row - m_rows.data()) : -1;
}

void QZPaperCatalogFamilyInfo::GetPCFMIdFromPCMId(const String& medium, String& family) const
{
    if (const Row* row = FindRow(medium)) family = m_items[row->family].strPCMId;
}

int QZPaperCatalogFamilyInfo::GetPaperCatalogDataRows(std::vector<Strings>& rows) const
{
    rows.clear();
    rows.reserve(m_rows.size());
    // Follows m_rows exactly, so the index of a row in the output is the number that
    // GetFamilyItemKey and UpdateSortItems expect.
    for (const Row& row : m_rows)
        rows.push_back(GetTableRow(row.family, GetEntry(row), GetEntry(row).strPCMId));
    return kOk;
}

void QZPaperCatalogFamilyInfo::UpdateSortItems(const std::vector<int>& rows)
{
    std::vector<int> families;
    // Each row stands for its family, so a family appears once for each of its rows. With rows 0
    // and 1 in family 0 and row 2 in family 1, the order 2, 0, 1 gives the families 1, 0, 0. Row
    // numbers outside the table are skipped.
    for (int row : rows)
        if (row >= 0 && row < static_cast<int>(m_rows.size())) families.push_back(m_rows[row].family);
    SetOptionOrder(families);
}

bool QZPaperCatalogFamilyInfo::IsFamilyItemInTray(const String& medium) const
{
    const Row* row = FindRow(medium);
    return row && GetEntry(*row).bInTray;
}

void QZPaperCatalogFamilyInfo::GetPCTrayNo(const String& family, int& tray) const
{
    const PaperCatalogRow* item = FindItem(family);
    if (!item) return;
    // The entries are asked in order, and the first one with a tray number ends the search.
    for (const PaperCatalogData& entry : item->vSizes)
        if (ReadTrayNumber(entry, tray)) return;
}

// ---------------------------------------------------------------------- Settings and sizes

int QZPaperCatalogFamilyInfo::GetItemPPDvalues(const String& id, KeyValues& values) const
{
    // Accepts a family id or a media id. Rows are searched only when no family has the id, and
    // `row` stays null for a family.
    int family = GetItemIndex(id);
    const Row* row = family < 0 ? FindRow(id) : nullptr;
    if (row) family = row->family;
    if (family < 0) return kFailed;

    // The settings come from the family even when an entry was asked for. Nothing is written
    // before this point, so an unknown id leaves `values` alone.
    values = m_items[family].vPPDValues;
    ConvertPPDValues(values);
    ConvertCustomPageSize(family, values, String());
    // Set last, so that the entry's size name replaces the one copied from the family. An entry
    // without a size name leaves the family's in place.
    const String* sizeName = row ? FindSizeName(GetEntry(*row)) : nullptr;
    if (sizeName) StrUtl::SetValue(values, {Key::QZSizeName, *sizeName});
    return kOk;
}

int QZPaperCatalogFamilyInfo::GetPPDValuesForPCMId(const String& medium, KeyValues& values,
                                                   bool convert) const
{
    // Here the settings are the entry's own, unlike in GetItemPPDvalues. For an unknown medium the
    // caller's list is kept, but it is still folded when `convert` is set, and the answer is
    // kFailed.
    const Row* row = FindRow(medium);
    if (row) values = GetEntry(*row).vPPDValues;
    if (convert) ConvertPPDValues(values);
    if (!row) return kFailed;
    ConvertCustomPageSize(row->family, values, medium);
    return kOk;
}

int QZPaperCatalogFamilyInfo::GetMediaKeysRelatedToPC(KeyValues& settings) const
{
    // While no items are loaded, the answer is made up from the size name and the keywords given
    // to SetPPDKeys.
    if (!m_items.empty()) return PaperCatalogItems::GetMediaKeysRelatedToPC(settings);

    settings.assign(1, KeyValue(Key::QZSizeName));
    // The keyword is copied for each turn, because the prefix must not get into m_ppdKeys. Without
    // keywords the answer is kFailed, although the list then holds the size name.
    for (String keyword : m_ppdKeys) {
        StrUtl::AddPrefix(keyword, L'*');
        settings.emplace_back(keyword);
    }
    return m_ppdKeys.empty() ? kFailed : kOk;
}

bool QZPaperCatalogFamilyInfo::IsMediaKey(const String& keyword, const String& id) const
{
    // The size name is stored among the settings of an entry, but it has a control of its own, so
    // it is ruled out here in either letter case.
    return !keyword.IsSameAs(Key::QZSizeName, false) && PaperCatalogItems::IsMediaKey(keyword, id);
}

int QZPaperCatalogFamilyInfo::GetItemsPageSize(const String& family, KeyValues& sizes) const
{
    const int item = GetItemIndex(family);
    if (item < 0) return kFailed;

    // Cleared only after the family is found, so an unknown family leaves the list alone. A known
    // family without any measurable size gives an empty list and kFailed.
    sizes.clear();
    for (const PaperCatalogData& entry : m_items[item].vSizes) {
        VYXRANGE size;
        bool custom = false;
        if (MeasurePageSize(item, entry, entry.strPCMId, size, custom))
            sizes.emplace_back(entry.strPCMId, size.GetRange());
    }
    return sizes.empty() ? kFailed : kOk;
}

void QZPaperCatalogFamilyInfo::ConvertPPDValues(KeyValues& settings) const
{
    // A model with a control for the user page size takes the settings as they are.
    if (m_model->FindQZControlFromKeyword(Key::QZUserPageSize)) return;
    // The print size is folded second and therefore wins: page size A4, user size Letter and print
    // size A3 end as A3. A custom print size without measures can also pick up those that the
    // first fold left in "*CustomPageSize".
    FoldIntoPageSize(settings, kUserPageSize);
    FoldIntoPageSize(settings, kPrintSize);
}

bool QZPaperCatalogFamilyInfo::SameCustomSize(const QZControlInfo& model, const wxString& first,
                                              const wxString& second)
{
    VYXRANGE a;
    VYXRANGE b;
    // A text that cannot be measured equals nothing, not even itself.
    return Measure(model, first, a) && Measure(model, second, b) && IsSameSize(a, b);
}

// ---------------------------------------------------------------------- Size names

void QZPaperCatalogFamilyInfo::GetSizeNameOptionsForSelectedPCFamily(const String& family, Strings& names,
                                                                     String& selected,
                                                                     const String& pageSize) const
{
    const PaperCatalogRow* item = FindItem(family);
    if (!item) return;

    const bool filter = IsDefinite(pageSize);
    for (const PaperCatalogData& entry : item->vSizes) {
        const String* name = FindSizeName(entry);
        if (!name) continue;
        // The print size goes before the user size. An entry with neither has nothing to compare
        // and passes the filter.
        String size = StrUtl::GetValue(entry.vPPDValues, Key::QZPrintSize);
        if (size.empty()) size = StrUtl::GetValue(entry.vPPDValues, Key::QZUserPageSize);
        if (filter && !size.empty() && size != pageSize) continue;
        names.push_back(*name == kCustomSizeName ? String(UILanguageManager::Localize(L"Custom")) : *name);
    }

    // The family's own size name is preselected if the filter let it through, otherwise the first
    // name in the list. With the own name "A4" and a filter that leaves only "A3", "A3" is
    // selected. Names that the caller already had in the list take part in this, and with an empty
    // list `selected` stays as it was.
    const String* own = FindSizeName(*item);
    if (!own) return;
    if (!filter || Has(names, *own))
        selected = *own;
    else if (!names.empty())
        selected = names.front();
}

void QZPaperCatalogFamilyInfo::GetAllSizeNameOptions(KeyValues& names) const
{
    // Nothing is merged: two families that both have "A4" give two pairs.
    for (const Row& row : m_rows)
        if (const String* name = FindSizeName(GetEntry(row))) names.emplace_back(Key::QZSizeName, *name);
}

void QZPaperCatalogFamilyInfo::GetSizeNameFromPCMId(const String& family, const String& medium,
                                                    String& sizeName) const
{
    // An empty medium is stopped here, because FindSubject would take it as a question about the
    // family.
    const PaperCatalogData* entry = medium.empty() ? nullptr : FindSubject(GetItemIndex(family), medium);
    const String* name = entry ? FindSizeName(*entry) : nullptr;
    if (name) sizeName = *name;
}

const PaperCatalogData* QZPaperCatalogFamilyInfo::FindBySizeName(const String& family,
                                                                 const String& sizeName) const
{
    const PaperCatalogRow* item = FindItem(family);
    if (!item) return nullptr;
    for (const PaperCatalogData& entry : item->vSizes)
        if (HasSizeName(entry, sizeName)) return &entry;
    return nullptr;
}

void QZPaperCatalogFamilyInfo::GetPCMidFromSizeName(const String& family, const String& sizeName,
                                                    String& medium) const
{
    // The custom size belongs to no single entry, so this name gives kNoMedium before the family
    // is even looked up.
    if (sizeName == kCustomSizeName)
        medium = kNoMedium;
    else if (const PaperCatalogData* entry = FindBySizeName(family, sizeName))
        medium = entry->strPCMId;
}

int QZPaperCatalogFamilyInfo::GetPPDValuesForSizeName(const String& family, const String& sizeName,
                                                      KeyValues& values) const
{
    const PaperCatalogData* entry = FindBySizeName(family, sizeName);
    if (entry) {
        values = entry->vPPDValues;
        // The caller already has the size name, so only the other settings are handed over.
        Take(values, Key::QZSizeName);
    }
    // Runs for an unknown size name too; the caller's own settings are then folded and the answer
    // is still kFailed. Folding comes before ConvertCustomPageSize, as in the other methods that
    // hand out settings.
    ConvertPPDValues(values);
    if (!entry) return kFailed;
    ConvertCustomPageSize(GetItemIndex(family), values, entry->strPCMId);
    return kOk;
}

bool QZPaperCatalogFamilyInfo::HasSetting(const String& family, const KeyValue& setting, bool custom,
                                          const VYXRANGE& width, const VYXRANGE& height, bool checkRange,
                                          const String& medium) const
{
    // A custom size is compared by its measures, so the ranges play no part.
    if (custom) return HasCustomPageSizeSetting(family, setting.value, medium);

    const int item = GetItemIndex(family);
    if (item < 0) return false;
    for (const PaperCatalogData& entry : m_items[item].vSizes) {
        if (!medium.empty() && entry.strPCMId != medium) continue;
        // The comparison uses the folded settings, so a print size is found under "*PageSize"
        // where the model has no user page size.
        if (StrUtl::FindKeyValue(entry.GetConverted(), setting) < 0) continue;
        // The first entry that has the setting decides; later ones are not tried.
        return !checkRange || IsInRanges(item, entry, setting, width, height);
    }
    return false;
}

bool QZPaperCatalogFamilyInfo::HasCustomPageSizeSetting(const String& family, const String& customSize,
                                                        const String& medium) const
{
    const int item = GetItemIndex(family);
    VYXRANGE size;
    // The text is measured once for all entries. An unreadable text gives false, like an unknown
    // family.
    if (item < 0 || !Measure(*m_model, customSize, size)) return false;
    const auto& entries = m_items[item].vSizes;
    return std::any_of(entries.begin(), entries.end(), [&](const PaperCatalogData& entry) {
        return (medium.empty() || entry.strPCMId == medium) && HasSize(item, entry, size);
    });
}

void QZPaperCatalogFamilyInfo::GetSizeNameOptionsWithSetting(const String& family, const KeyValue& setting,
                                                             bool custom, const VYXRANGE& width,
                                                             const VYXRANGE& height, bool checkRange,
                                                             Strings& names) const
{
    const int item = GetItemIndex(family);
    if (item < 0) return;

    // An indefinite value asks for no particular setting, so every entry with a size name is
    // listed. The names are added as stored, without the translated text for the custom size.
    const bool filter = IsDefinite(setting.value);
    VYXRANGE customSize;
    // Leaves before the loop, because no entry can match a size that was not measured.
    if (filter && custom && !Measure(*m_model, setting.value, customSize)) return;
    for (const PaperCatalogData& entry : m_items[item].vSizes) {
        const String* name = FindSizeName(entry);
        if (!name) continue;
        if (!filter ||
            (custom ? HasSize(item, entry, customSize)
                    : SizeNameHasSetting(family, entry.strPCMId, *name, setting, width, height, checkRange)))
            names.push_back(*name);
    }
}

bool QZPaperCatalogFamilyInfo::SizeNameHasSetting(const String& family, const String& medium,
                                                  const String& sizeName, const KeyValue& setting,
                                                  const VYXRANGE& width, const VYXRANGE& height,
                                                  bool checkRange) const
{
    const PaperCatalogData* sized = FindBySizeName(family, sizeName);
    // The setting is looked for in the first entry with that size name, while the range check
    // below measures the entry with that media id. An empty medium is turned away, since
    // FindSubject would answer it with the family.
    if (!sized || medium.empty() || StrUtl::FindKeyValue(sized->GetConverted(), setting) < 0) return false;
    if (!checkRange) return true;

    const int item = GetItemIndex(family);
    const PaperCatalogData* entry = FindSubject(item, medium);
    return entry && IsInRanges(item, *entry, setting, width, height);
}

bool QZPaperCatalogFamilyInfo::SizeNameHasCustomPageSizeSetting(const String& family, const String& medium,
                                                                const String& /*sizeName*/,
                                                                const String& customSize) const
{
    // Both ids are required, because HasCustomPageSizeSetting takes an empty medium to mean any
    // entry. The size name has no influence on the answer.
    return IsDefinite(family) && IsDefinite(medium) && HasCustomPageSizeSetting(family, customSize, medium);
}

bool QZPaperCatalogFamilyInfo::HasSize(int family, const PaperCatalogData& entry,
                                       const VYXRANGE& customSize) const
{
    VYXRANGE size;
    bool custom = false;
    if (!MeasurePageSize(family, entry, entry.strPCMId, size, custom)) return false;
    // If the size matches in neither direction, turning cannot help, and the questions to the
    // model are spared.
    if (!IsSameSize(size, customSize) && !IsSameSize(size.Turned(), customSize)) return false;

    const bool landscape = size.minimum > size.maximum;
    // A named size is turned to fit its feed, if the model accepts the turned size. "595.28
    // 841.89" fed long edge first becomes "841.89 595.28", so only a custom size in that direction
    // matches. Custom sizes keep the direction they were given, and a square has none.
    if (!custom && size.minimum != size.maximum && landscape != IsLongEdgeFeed(family, entry.strPCMId) &&
        m_model->IsValidPaperSize(size.Turned().GetRange()))
        size = size.Turned();
    return IsSameSize(size, customSize);
}

bool QZPaperCatalogFamilyInfo::IsInRanges(int family, const PaperCatalogData& entry, const KeyValue& setting,
                                          const VYXRANGE& width, const VYXRANGE& height) const
{
    VYXRANGE size;
    bool custom = false;
    MeasurePageSize(family, entry, entry.strPCMId, size, custom);
    // An entry that is not fed long edge first is turned if the model accepts the turned size or
    // knows the setting's paper as short edge feed. The range for the width is then compared with
    // what was measured as the height.
    if (!IsLongEdgeFeed(family, entry.strPCMId) &&
        (m_model->IsValidPaperSize(size.Turned().GetRange()) || m_model->IsPaperShortEdgeFeed(setting.value)))
        size = size.Turned();
    return width.Contains(size.minimum) && height.Contains(size.maximum);
}

// ---------------------------------------------------------------------- Constraints

bool QZPaperCatalogFamilyInfo::IsItemConstrained(const String& medium) const
{
    const auto [first, last] = FindRows(medium);
    // One blocked setting in any row with this media id is enough, whichever family the row is in.
    // An unknown id has an empty range and so counts as free.
    return std::any_of(first, last, [this](int row) {
        const KeyValues& settings = GetEntry(m_rows[row]).GetConverted();
        return std::any_of(settings.begin(), settings.end(),
                           [this](const KeyValue& setting) { return IsConstrainedInModel(setting); });
    });
}

// Goes through the settings in order until one decides. A blocked setting other than the page size
// blocks the whole family; a named page size that is not blocked frees it. Whatever follows the
// deciding setting is not looked at, so the order of entries and settings matters.
bool QZPaperCatalogFamilyInfo::IsItemsConstrainedWithTab(int family) const
{
    if (!IsItem(family)) return true;
    for (const PaperCatalogData& entry : m_items[family].vSizes) {
        const bool custom = FindCustomSize(entry.GetConverted());
        for (const KeyValue& setting : entry.GetConverted()) {
            // The choice of a size name must not block the family that offers it.
            if (setting.key == Key::QZSizeName) continue;
            if (setting.key != Key::PageSize) {
                if (IsConstrained(setting)) return true;
                continue;
            }
            // Only a page size known by name can free the family. Custom sizes, empty values and
            // custom sizes of the size catalog are passed over.
            const bool named =
                !custom && !setting.value.empty() && !m_model->IsSizeCatalogCustom(setting.value);
            if (named && !IsConstrainedInModel(setting)) return false;
        }
    }
    // No usable named size was found. A family without entries ends here too.
    return true;
}

// ---------------------------------------------------------------------- Kept for the caller

String QZPaperCatalogFamilyInfo::FindFMIDForPCMID(const String& medium) const
{
    // Searches the groups given to SetMapGMIDToPCMID, not the loaded families. If a medium is in
    // several groups, the one with the smallest id is returned.
    for (const auto& [group, media] : m_groups)
        if (Has(media, medium)) return group;
    return {};
}

void QZPaperCatalogFamilyInfo::GetCurrentPCFamilyData(std::map<String, KeyValues>& settings) const
{
    for (const PaperCatalogRow& family : m_items) {
        // Existing lists in the caller's map are extended, not replaced. A family without entries
        // still gets an empty list.
        KeyValues& out = settings[family.strPCMId];
        for (const PaperCatalogData& entry : family.vSizes) {
            KeyValues values = entry.vPPDValues;
            const String sizeName = Take(values, Key::QZSizeName).value;
            out.insert(out.end(), values.begin(), values.end());
            // The media id and the size name close the settings of each entry, so a reader can
            // tell in the flat list where one entry ends. The size name is written even when it is
            // empty, which keeps that ending the same for all entries.
            out.emplace_back(Key::QZPCMID, entry.strPCMId);
            out.emplace_back(Key::QZSizeName, sizeName);
        }
    }
}
