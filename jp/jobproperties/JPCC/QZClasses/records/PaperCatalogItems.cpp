/*
 * Holds the rows of the paper catalog and offers them to the model as options of the media
 * control. Records become entries in ReadRecord, and the queries find their row by id in a list
 * that has to be sorted by id. SetOptions has to run before SetConstraints, because only media
 * that have an option get constraints. AddConstraints also notes which exclusions come from the
 * page size alone, and UpdateSizeConstraints later switches just those, by the families in use and
 * by DisablePaperConstraints. Loaded media arrive separately and rewrite the tray column of the
 * entries.
 */
#include "PaperCatalogItems.h"

#include "jp/core/Numbers.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"

#include <algorithm>
#include <cwchar>
#include <numeric>
#include <unordered_map>

namespace
{
constexpr wchar_t kMediaKeyFlag[] = L"MediaKey";

// Columns that the server sends whether the table shows them or not.
constexpr wchar_t kDescriptiveName[] = L"DescriptiveName";
constexpr wchar_t kColor[] = L"MediaColorName";
constexpr wchar_t kInternalColor[] = L"InternalMediaColorName";
constexpr wchar_t kFeedDirection[] = L"InternalFeedDirection";
constexpr wchar_t kMediaSetCount[] = L"MediaSetCount";
constexpr wchar_t kDimension[] = L"Dimension";
// SetLoadedMedia overwrites this column and ReadTrayNumber reads it, so an entry without it never
// shows a tray number.
constexpr wchar_t kTrayNo[] = L"TrayNo";

/// Ignores case; null when the key is absent.
const String* FindValue(const KeyValues& list, const String& key)
{
    // The first match counts. The pointer leads into the list and holds only until the list
    // changes or goes away.
    for (const KeyValue& pair : list)
        if (pair.key.IsSameAs(key, false)) return &pair.value;
    return nullptr;
}

int CopyValue(const String* value, String& out)
{
    // On failure the caller's text stays as it was.
    if (!value) return kFailed;
    out = *value;
    return kOk;
}

/// A custom size may miss the printer's range by 3 points.
uint64_t MoveIntoRange(uint64_t length, uint64_t minimum, uint64_t maximum)
{
    // Lengths are in hundredths of a point. With a minimum of 10000, 9800 becomes 10000, but 9600
    // is too far off and stays, so that the validity check afterwards can still refuse it.
    constexpr uint64_t kTolerance = 300;
    if (length < minimum) return minimum - length <= kTolerance ? minimum : length;
    if (length > maximum) return length - maximum <= kTolerance ? maximum : length;
    return length;
}

/// In both directions. Without an option, any of the control excludes the medium.
void EnableConstraints(const QZOption& medium, const QZOptionControl& control, const QZOption* option,
                       bool enabled)
{
    if (QZConstraint* constraint = medium.FindConstraint(&control, option)) constraint->m_enabled = enabled;
    for (QZConstraint* constraint : medium.GetControlledConstraints()) {
        const QZOption* other = constraint->GetBlockedOption();
        // Constraints that block no particular option, or an option of another control, keep their
        // state.
        if (!other || other->m_control != &control) continue;
        // What excludes the medium by itself as well has its own turn.
        if (option ? other == option : !medium.FindConstraint(&control, other))
            constraint->m_enabled = enabled;
    }
}
}  // namespace

// ---------------------------------------------------------------------- Loading

PaperCatalogData PaperCatalogItems::ReadRecord(const String& id, const CPCFamilyData& record)
{
    PaperCatalogData entry;
    entry.strPCMId = id;
    entry.strName = record.m_strName;
    entry.vColumns.reserve(record.m_mapColumnValues.size());
    for (const auto& [column, value] : record.m_mapColumnValues) {
        KeyValue& pair = entry.vColumns.emplace_back();
        pair.key = column;
        pair.value = value.value;
    }
    // The searches for Key::PageSize and other keywords expect the leading star, so the settings
    // need it before the entry is used.
    entry.vPPDValues = record.m_vecPPDKeyValues;
    for (KeyValue& setting : entry.vPPDValues)
        StrUtl::AddPrefix(setting.key, L'*');
    entry.bInTray = record.m_bInTray;
    return entry;
}

void PaperCatalogItems::MeasureKnownSizes()
{
    std::unordered_map<String, VYXRANGE> sizes;
    const auto measure = [&](PaperCatalogData& entry) {
        const int pageSize = StrUtl::FindKey(entry.vPPDValues, Key::PageSize, false);
        if (pageSize < 0) return;
        const String& name = entry.vPPDValues[pageSize].value;
        // Each size name is measured once, and further entries with it reuse the result. A name
        // without known dimensions is kept as an empty range, so it is not looked up again in this
        // run either.
        const auto [size, isNew] = sizes.try_emplace(name);
        long width = 0;
        long height = 0;
        if (isNew && HasKey(m_model->m_szPaperDimensions, name) &&
            m_model->GetPaperSizeDimension(name, width, height, L"Point") >= 0)
            size->second = VYXRANGE(width, height);
        entry.knownSize = size->second;
    };
    for (PaperCatalogRow& row : m_items) {
        measure(row);
        std::for_each(row.vSizes.begin(), row.vSizes.end(), measure);
    }
}

int PaperCatalogItems::SetOptions()
{
    FindItemsWithTray();
    // Without this, SetLoadedMedia would take an unchanged set of trays as already shown and leave
    // the new rows without them.
    m_loadedMedia.reset();

    // GetItems asks the model for the name of the entry for no medium, so the list is gathered
    // while the control still has its options.
    KeyValues items;
    GetItems(items);
    QZOptionControl* control = m_model->FindOptionControl(GetMediaKey());
    if (!control) return kFailed;

    control->DeleteAllOptions();
    if (m_model->CreateControlOptions(GetMediaKey(), items, false) >= 0) m_sorted = false;
    return kFailed;
}

void PaperCatalogItems::ResetPresentation()
{
    for (PaperCatalogRow& row : m_items)
        row.nTrayBitmapId = -1;
    if (!m_sorted) return;
    // The numbers 0, 1, 2 and so on put the options back into the order of the catalog.
    std::vector<int> items(m_items.size());
    std::iota(items.begin(), items.end(), 0);
    SetOptionOrder(items);
    // SetOptionOrder has just set this flag, so it can be cleared only after that call.
    m_sorted = false;
}

void PaperCatalogItems::SetOptionOrder(const std::vector<int>& items)
{
    m_sorted = true;
    QZOptionControl* control = m_model->FindOptionControl(GetMediaKey());
    if (!control) return;

    std::vector<QZOption*> options;
    const auto add = [&](const String& key) {
        if (QZOption* option = control->GetOptionByOptionKeyword(key)) options.push_back(option);
    };
    // The entry for no medium stays in front however the media are sorted. Items out of range and
    // media without an option are passed over.
    add(kNoMedium);
    for (int item : items)
        if (IsItem(item)) add(m_items[item].strPCMId);
    control->SetOptionOrder(options);
}

// ---------------------------------------------------------------------- Items

QZControl* PaperCatalogItems::FindQZControlFromKeyword(const String& keyword) const
{
    return m_model->FindQZControlFromKeyword(keyword);
}

String PaperCatalogItems::GetItemKey(int item) const
{
    return IsItem(item) ? m_items[item].strPCMId : String();
}

int PaperCatalogItems::GetItemIndex(const String& id) const
{
    // The binary search works only while the rows are in ascending order of their ids, compared
    // with case. Whoever fills or changes the list has to keep that order, or media that are there
    // will not be found.
    const auto found =
        std::lower_bound(m_items.begin(), m_items.end(), id,
                         [](const PaperCatalogRow& row, const String& key) { return row.strPCMId < key; });
    // The key for no medium is never an item, even if a row should carry it.
    const bool known = found != m_items.end() && found->strPCMId == id && id != kNoMedium;
    return known ? static_cast<int>(found - m_items.begin()) : -1;
}

const PaperCatalogRow* PaperCatalogItems::FindItem(const String& id) const
{
    const int item = GetItemIndex(id);
    return item < 0 ? nullptr : &m_items[item];
}

const PaperCatalogData* PaperCatalogItems::FindSubject(int item, const String& /*medium*/) const
{
    return IsItem(item) ? &m_items[item] : nullptr;
}

String PaperCatalogItems::GetName(const String& id) const
{
    const PaperCatalogRow* row = FindItem(id);
    // An unknown id yields the key for no medium, not an empty text.
    return row ? row->strName : String(kNoMedium);
}

int PaperCatalogItems::GetItems(KeyValues& items) const
{
    String none;
    m_model->GetControlOptionName(GetMediaKey(), kNoMedium, none);
    // This replaces what the caller had in the list. As the entry for no medium comes first, item
    // 0 stands at position 1.
    items.assign(1, KeyValue(kNoMedium, none));
    for (const PaperCatalogRow& row : m_items)
        items.emplace_back(row.strPCMId, StrUtl::GetValue(row.vColumns, kDescriptiveName));
    return kOk;
}

int PaperCatalogItems::GetItemColor(const String& id, String& color) const
{
    // A color column that is there but empty still counts as found; the internal name is tried
    // only where the first lookup fails.
    return GetItemValue(id, kColor, color) == kOk ? kOk : GetItemValue(id, kInternalColor, color);
}

int PaperCatalogItems::GetItemValue(const String& id, const String& column, String& value) const
{
    const PaperCatalogRow* row = FindItem(id);
    return row ? CopyValue(FindValue(row->vColumns, column), value) : kFailed;
}

bool PaperCatalogItems::GetItemMediaSetCount(const wxString& id, int& count) const
{
    const PaperCatalogRow* row = FindItem(id);
    const String* text = row ? FindValue(row->vColumns, kMediaSetCount) : nullptr;
    if (!text) return false;

    wchar_t* end = nullptr;
    const long number = std::wcstol(text->wc_str(), &end, 10);
    // No digits were read, so the count stays untouched. Text after a number does no harm: "250
    // sheets" gives 250.
    if (end == text->wc_str()) return false;
    count = static_cast<int>(number);
    return true;
}

Strings PaperCatalogItems::GetTableRow(int item, const PaperCatalogData& entry, const String& medium) const
{
    Strings cells;
    cells.reserve(m_headers.size());
    for (const KeyValue& header : m_headers) {
        // Every header gets a cell, in the order of the headers, so cells and columns stay aligned
        // even where an entry has no value.
        cells.push_back(StrUtl::GetValue(entry.vColumns, header.key));
        if (!header.key.IsSameAs(kDimension, false)) continue;

        // Where the server has no name for a size, it gives the lengths, such as "612.0 792.0". The user sees
        // them as the window names a custom size, in the chosen unit.
        const bool hasLengthsOnly = cells.back().find_first_not_of(L"0123456789. ") == String::npos;
        // An empty cell passes as lengths too, having no other character in it, and can therefore
        // also get the name of a custom size.
        if (!hasLengthsOnly) continue;
        const KeyValue* customSize = FindCustomSize(entry.vPPDValues);
        if (!customSize) continue;
        const String size = ReadCustomSize(item, *customSize, medium).GetRange();
        String text;
        // The name from the custom-size control is taken only when the text is not already the
        // name of a regular page size. If that lookup fails as well, the cell keeps the server's
        // text.
        if (m_model->GetControlOptionKeyFromName(Key::PageSize, size, text, kSelectedJobs, 0) < 0 &&
            m_model->GetControlOptionNameFromKey(Key::CustomPageSize, size, text, kSelectedJobs) >= 0)
            cells.back() = text;
    }
    return cells;
}

// ---------------------------------------------------------------------- What choosing an item sets

int PaperCatalogItems::GetItemPPDValue(const String& id, const String& keyword, String& value) const
{
    const PaperCatalogRow* row = FindItem(id);
    return row ? CopyValue(FindValue(row->vPPDValues, keyword), value) : kFailed;
}

int PaperCatalogItems::GetItemPageSize(const String& id, String& size, bool* custom,
                                       const String& medium) const
{
    const int item = GetItemIndex(id);
    const PaperCatalogData* subject = FindSubject(item, medium);
    if (!subject) return kFailed;

    VYXRANGE measured;
    bool isCustom = false;
    // A size that cannot be measured is returned as its name and still counts as success, so
    // callers may receive either lengths or a name.
    size = MeasurePageSize(item, *subject, medium, measured, isCustom)
               ? measured.GetRange()
               : StrUtl::GetValue(subject->vPPDValues, Key::PageSize);
    if (custom) *custom = isCustom;
    return kOk;
}

bool PaperCatalogItems::MeasurePageSize(int item, const PaperCatalogData& subject, const String& medium,
                                        VYXRANGE& size, bool& custom) const
{
    const KeyValue* customSize = FindCustomSize(subject.vPPDValues);
    custom = customSize != nullptr;
    if (customSize) {
        size = ReadCustomSize(item, *customSize, medium);
        return true;
    }
    // An empty range means that MeasureKnownSizes has no dimensions for this entry. The model is
    // then asked below, without the check against its table of dimensions.
    if (subject.knownSize != VYXRANGE()) {
        size = subject.knownSize;
        return true;
    }

    const String name = StrUtl::GetValue(subject.vPPDValues, Key::PageSize);
    long width = 0;
    long height = 0;
    const bool known = !name.empty() && m_model->GetPaperSizeDimension(name, width, height, L"Point") >= 0;
    size = known ? VYXRANGE(width, height) : VYXRANGE();
    return known;
}

bool PaperCatalogItems::IsLongEdgeFeed(int item, const String& medium) const
{
    const PaperCatalogData* subject = FindSubject(item, medium);
    if (!subject) return false;

    // The first filled column decides: "LEF" in any case means long edge, any other text short
    // edge. Only when it is missing or empty does the size decide.
    for (const KeyValue& column : subject->vColumns)
        if (column.key.IsSameAs(kFeedDirection, false) && !column.value.empty())
            return column.value.IsSameAs(L"LEF", false);

    if (const KeyValue* customSize = FindCustomSize(subject->vPPDValues)) {
        VYXRANGE size;
        // The size is read directly here. ReadCustomSize would call GetValidCustomPageSize, which
        // asks this method for the direction, and the calls would never end. A width of 792 with a
        // height of 612 counts as long edge, 612 by 792 does not, and a square does.
        size.SetRange(customSize->value);
        return size.maximum <= size.minimum;
    }
    const int pageSize = StrUtl::FindKey(subject->vPPDValues, Key::PageSize, false);
    return pageSize >= 0 && !m_model->IsPaperShortEdgeFeed(subject->vPPDValues[pageSize].value);
}

int PaperCatalogItems::GetMediaKeysRelatedToPC(KeyValues& settings) const
{
    // The first row stands for the whole catalog, so a key that only other rows set is not in the
    // result.
    if (m_items.empty()) return kFailed;
    settings = m_items.front().vPPDValues;
    return kOk;
}

bool PaperCatalogItems::IsMediaKey(const String& keyword, const String& id) const
{
    if (!m_model->ControlHasFlag(keyword, kMediaKeyFlag)) return false;
    // Without an id the flag alone decides; with one, that medium must also set the keyword.
    if (id.empty()) return true;
    KeyValues values;
    return GetItemPPDvalues(id, values) == kOk && HasKey(values, keyword);
}

// ---------------------------------------------------------------------- Custom sizes

const KeyValue* PaperCatalogItems::FindCustomSize(const KeyValues& settings) const
{
    // A custom size counts only directly behind the page-size setting that announces it, hence the
    // start at 1. Anything that reorders settings or inserts between the two makes the size
    // disappear for all callers.
    for (size_t i = 1; i < settings.size(); ++i)
        if (settings[i].key == Key::CustomPageSize && m_model->IsCustomPageSizeSetting(settings[i - 1]))
            return &settings[i];
    return nullptr;
}

bool PaperCatalogItems::IsCustomPageSize(int item) const
{
    return IsItem(item) && FindCustomSize(m_items[item].vPPDValues);
}

bool PaperCatalogItems::GetValidCustomPageSize(int item, VYXRANGE& size, const String& medium) const
{
    const bool landscape = size.minimum > size.maximum;
    const bool square = size.minimum == size.maximum;
    // Width and height are turned to fit the feed direction: for a medium fed by its short edge,
    // 792 by 612 becomes 612 by 792. A square has no direction to correct.
    if (!square && landscape != IsLongEdgeFeed(item, medium)) std::swap(size.minimum, size.maximum);
    if (m_model->IsValidPaperSize(size.GetRange())) return true;

    long minimum = 0;
    long maximum = 0;
    // The lengths are moved only after the plain check has failed, so a size that is already valid
    // is never altered.
    m_model->GetPaperWidthRange(&minimum, &maximum);
    size.minimum = MoveIntoRange(size.minimum, minimum, maximum);
    // The limits are cleared so that those of the width cannot pass for those of the height if the
    // second query sets nothing.
    minimum = maximum = 0;
    m_model->GetPaperHeightRange(&minimum, &maximum);
    size.maximum = MoveIntoRange(size.maximum, minimum, maximum);
    if (m_model->IsValidPaperSize(size.GetRange())) return true;

    std::swap(size.minimum, size.maximum);
    return false;
}

VYXRANGE PaperCatalogItems::ReadCustomSize(int item, const KeyValue& customSize, const String& medium) const
{
    VYXRANGE size;
    size.SetRange(customSize.value);
    // The verdict is dropped, so the result may still be a size the printer refuses.
    // HasImpossibleSize checks it again for that reason.
    GetValidCustomPageSize(item, size, medium);
    return size;
}

bool PaperCatalogItems::ConvertCustomPageSize(int item, KeyValues& settings, const String& medium) const
{
    const KeyValue* customSize = FindCustomSize(settings);
    if (!customSize) return false;
    // The search returns a read-only pointer into these settings, and its distance from the start
    // gives the position to write to. Nothing may be inserted or removed in between.
    settings[customSize - settings.data()].value = ReadCustomSize(item, *customSize, medium).GetRange();
    return true;
}

// ---------------------------------------------------------------------- Constraints

int PaperCatalogItems::SetConstraints()
{
    return AddConstraints(nullptr, nullptr, true);
}

int PaperCatalogItems::SetConstraints(ContinueCallback goOn, void* user)
{
    return AddConstraints(goOn, user, false);
}

int PaperCatalogItems::AddConstraints(ContinueCallback goOn, void* user, bool blockImpossibleSizes)
{
    // The notes of an earlier run go first. The families in use are forgotten as well, so
    // SetFamiliesInUse has to be called again after this.
    m_excludingSizeAlone.clear();
    m_familiesOfJobs.clear();
    m_inUse.clear();
    const QZOptionControl* control = m_model->FindOptionControl(GetMediaKey());
    bool byCoverTray = false;
    // The callback is asked before each item. When it declines, the constraints added so far
    // remain and the result is still kOk.
    for (int item = 0; control && item < GetNumberItems() && (!goOn || goOn(user)); ++item) {
        const KeyValue option(GetMediaKey(), m_items[item].strPCMId);
        if (!control->GetOptionByOptionKeyword(option.value)) continue;
        for (const KeyValue& setting : CollectExcludingSettings(item)) {
            m_model->AddConstraint(setting, option, true, false);
            byCoverTray = byCoverTray || setting.key == Key::QZBookCoverTray;
        }
        // The medium is constrained by its own option, so no other setting is needed to exclude
        // it.
        if (blockImpossibleSizes && HasImpossibleSize(item))
            m_model->AddConstraint(option, option, true, false);
    }
    // At the end, as this goes through all options.
    if (byCoverTray) m_model->DisableConstraints(Key::QZBookCoverTray, GetMediaKey(), true);
    return kOk;
}

KeyValues PaperCatalogItems::CollectExcludingSettings(int item)
{
    KeyValues pageSize;
    KeyValues others;
    for (const KeyValue& setting : m_items[item].vPPDValues)
        (setting.key.IsSameAs(Key::PageSize, false) ? pageSize : others).push_back(setting);
    // In a driver the print size can exclude the medium too, so the same value is also asked under
    // that key.
    if (!pageSize.empty() && m_model->m_Scope == SCOPE_DRIVER)
        pageSize.push_back(GetPageSizeForModel(pageSize.front()));

    KeyValues excluding;
    KeyValues excludingOthers;
    GetItemConstrainedControls(pageSize, excluding);
    GetItemConstrainedControls(others, excludingOthers);
    // Only what the page size excludes and no other setting does is noted. If the size conflicts
    // with A and B and the type with B and C, just A is noted, and switching the size constraints
    // off later leaves B and C in force. Items are added in ascending order, on which the binary
    // search in UpdateSizeConstraints relies.
    for (const KeyValue& setting : excluding)
        if (StrUtl::FindKeyValue(excludingOthers, setting) < 0)
            m_excludingSizeAlone[{setting.key, setting.value}].push_back(item);
    StrUtl::AppendSets(excludingOthers, excluding, false);
    return excluding;
}

bool PaperCatalogItems::HasImpossibleSize(int item) const
{
    const KeyValue* customSize = FindCustomSize(m_items[item].vPPDValues);
    return customSize &&
           !m_model->IsValidCustomSizeSetting(ReadCustomSize(item, *customSize, String()).GetRange());
}

void PaperCatalogItems::GetItemConstraintInfo(int item, KeyValues& bySettings, KeyValues& byPageSize) const
{
    if (!IsItem(item)) return;
    const KeyValues& settings = m_items[item].vPPDValues;
    const int pageSize = StrUtl::FindKey(settings, Key::PageSize, false);
    // Here the page size goes under the key that the model uses, while the call below takes all
    // settings as they stand, the page size included. Both add to what the lists already hold.
    if (pageSize >= 0) GetItemConstrainedControls({GetPageSizeForModel(settings[pageSize])}, byPageSize);
    GetItemConstrainedControls(settings, bySettings);
}

void PaperCatalogItems::GetItemConstrainedControls(const KeyValues& settings, KeyValues& out) const
{
    // Controls with the media flag are left out, because they follow the choice of the medium and
    // must not stand in its way. A pair that several settings yield appears several times.
    for (const KeyValue& setting : settings) {
        KeyValues excluding;
        m_model->GetControlOptionConstrainingControls(setting, excluding);
        // Nor does a driver's print size, which takes the place of the page size there.
        for (const KeyValue& pair : excluding)
            if (!m_model->ControlHasFlag(pair.key, kMediaKeyFlag) && pair.key != m_model->GetPaperSizeKey())
                out.push_back(pair);
    }
}

KeyValue PaperCatalogItems::GetPageSizeForModel(const KeyValue& pageSize) const
{
    return m_model->m_Scope == SCOPE_DRIVER ? KeyValue(m_model->GetPaperSizeKey(), pageSize.value) : pageSize;
}

bool PaperCatalogItems::IsConstrainedInModel(const KeyValue& setting) const
{
    if (setting.key == Key::PageSize) return IsConstrained(GetPageSizeForModel(setting));
    return IsConstrained(setting);
}

bool PaperCatalogItems::IsConstrained(const KeyValue& setting) const
{
    // A query that sets nothing leaves the setting unconstrained.
    bool constrained = false;
    m_model->IsControlOptionConstrained(setting, constrained);
    return constrained;
}

bool PaperCatalogItems::IsItemConstrained(int option) const
{
    // Position 0 is the entry for no medium, so option 1 is item 0. For option 0 the item is -1,
    // which has an empty key and no settings of its own.
    const int item = option - 1;
    return m_dynamicConstraint ? IsItemPPDValuesConstrained(item)
                               : IsConstrained({GetMediaKey(), GetItemKey(item)});
}

bool PaperCatalogItems::IsItemPPDValuesConstrained(int item) const
{
    if (!IsItem(item)) return false;
    const KeyValues& settings = m_items[item].vPPDValues;
    return std::any_of(settings.begin(), settings.end(),
                       [this](const KeyValue& setting) { return IsConstrained(setting); });
}

void PaperCatalogItems::DisablePaperConstraints(bool disable)
{
    m_sizesExclude = !disable;
    // The -1 stands for all noted items. Media in use stay selectable even when sizes exclude
    // again.
    UpdateSizeConstraints(-1);
}

void PaperCatalogItems::SetFamiliesInUse(const std::map<int, Strings>& idsOfJobs)
{
    m_familiesOfJobs = idsOfJobs;
    TurnTo(kSelectedJobs);
}

void PaperCatalogItems::TurnTo(int job)
{
    const std::set<int> former = std::exchange(m_inUse, {});
    for (const auto& [owner, ids] : m_familiesOfJobs)
        if (owner == job || owner == kSelectedJobs || job == kSelectedJobs)
            for (const String& id : ids)
                m_inUse.insert(GetItemIndex(id));
    std::vector<int> changed;
    // Only items that entered or left the set need an update: from {2, 5} to {5, 7} these are 2
    // and 7.
    std::set_symmetric_difference(former.begin(), former.end(), m_inUse.begin(), m_inUse.end(),
                                  std::back_inserter(changed));
    // An unknown id has put -1 into the set. It must not get through, as UpdateSizeConstraints
    // would take it for all items.
    for (const int item : changed)
        if (IsItem(item)) UpdateSizeConstraints(item);
}

void PaperCatalogItems::UpdateSizeConstraints(int item) const
{
    const QZOptionControl* media = m_model->FindOptionControl(GetMediaKey());
    for (const auto& [setting, items] : m_excludingSizeAlone) {
        // Those with the tray of a cover are always off.
        const QZOptionControl* control = m_model->FindOptionControl(setting.first);
        if (!media || !control || setting.first == Key::QZBookCoverTray) continue;
        const QZOption* excluding = control->GetOptionByOptionKeyword(setting.second);
        // An empty value stands for the whole control and goes on with a null option. A value
        // whose option is gone must stop here, or it would be treated as the whole control too.
        if (!excluding && !setting.second.empty()) continue;
        const auto update = [&](int excluded) {
            if (const QZOption* medium = media->GetOptionByOptionKeyword(GetItemKey(excluded)))
                EnableConstraints(*medium, *control, excluding, m_sizesExclude && !m_inUse.count(excluded));
        };
        if (item < 0)
            std::for_each(items.begin(), items.end(), update);
        else if (std::binary_search(items.begin(), items.end(), item))
            update(item);
    }
}

// ---------------------------------------------------------------------- Trays

void PaperCatalogItems::SetLoadedMedia(const std::map<String, String>& trays)
{
    // After SetOptions has reset the stored trays, even an empty map differs from them, so new
    // rows are always filled.
    if (m_loadedMedia == trays) return;
    m_loadedMedia = trays;
    const auto find = [&](const String& medium) {
        const auto found = trays.find(medium);
        return found == trays.end() ? String() : found->second;
    };
    const auto show = [](PaperCatalogData& entry, const String& numbers) {
        entry.bInTray = !numbers.empty();
        for (KeyValue& column : entry.vColumns)
            if (column.key.IsSameAs(kTrayNo, false)) column.value = numbers;
    };
    for (PaperCatalogRow& row : m_items) {
        // A family stands for the first of its sizes that is loaded.
        String numbers = row.vSizes.empty() ? find(row.strPCMId) : String();
        // For a family whose second size alone is loaded, in tray 3, the first lookup stays empty
        // and the row gets "3". Each size still shows its own trays.
        for (PaperCatalogData& size : row.vSizes) {
            show(size, find(size.strPCMId));
            if (numbers.empty()) numbers = find(size.strPCMId);
        }
        show(row, numbers);
    }
    // The list is drawn from the tray columns, so it has to follow their change.
    FindItemsWithTray();
}

void PaperCatalogItems::FindItemsWithTray()
{
    m_itemsWithTray.clear();
    for (const PaperCatalogRow& row : m_items) {
        // The -1 stays unless a tray is found, and marks the row as one to leave out.
        int tray = -1;
        GetPCTrayNo(row.strPCMId, tray);
        if (tray != -1) m_itemsWithTray.push_back(row.strPCMId);
    }
}

bool PaperCatalogItems::ReadTrayNumber(const PaperCatalogData& entry, int& tray)
{
    const String* text = FindValue(entry.vColumns, kTrayNo);
    // Without a number the caller's tray keeps its value.
    if (!text || text->empty()) return false;
    tray = LeadingInt(*text);
    return true;
}

bool PaperCatalogItems::IsItemInTray(const String& id) const
{
    const PaperCatalogRow* row = FindItem(id);
    return row && row->bInTray;
}

void PaperCatalogItems::UpdateTrayBitmapId(const KeyValues& ids)
{
    // Backwards: the first pair of an item counts.
    for (auto pair = ids.rbegin(); pair != ids.rend(); ++pair) {
        // Ids that are not in the catalog are ignored, and items without a pair keep their bitmap
        // until ResetPresentation clears it.
        const int item = GetItemIndex(pair->key);
        if (item >= 0) m_items[item].nTrayBitmapId = LeadingInt(pair->value);
    }
}

int PaperCatalogItems::GetPCTrayBitmapId(const String& id) const
{
    const PaperCatalogRow* row = FindItem(id);
    // An unknown id gives the same -1 as an item whose bitmap has been reset.
    return row ? row->nTrayBitmapId : -1;
}
