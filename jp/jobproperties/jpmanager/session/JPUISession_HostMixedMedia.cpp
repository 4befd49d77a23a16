// The entries of mixed media and the finishing sets, as hosts read and write them.
#include "SessionParts.h"
#include "jp/core/Numbers.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/HostRange.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ForeignSettings.h"
#include "jp/jobproperties/jpmanager/MixedMediaPanel.h"

using namespace session;

namespace
{
/// In place of an entry's id: the job's own settings.
constexpr int kWholeJob = -1;
/// The position of the finishing set that stands for the whole job.
constexpr int kFinishingOfJob = 0;

/// Null for a printer without mixed media.
const QZMMFinishing* GetFinishing(const QZControlInfo& model)
{
    // The pointer leads into the model's own mixed media data, so callers use it at once and do
    // not keep it.
    const QZMixedMediaInfo* mixedMedia = model.GetMixedMediaInfo();
    return mixedMedia ? &mixedMedia->m_settings->m_finishing : nullptr;
}

/// The first finishing set is that of the whole job, whose settings may have changed since it was read.
void ReadFinishingOfJob(const QZControlInfo& model, QZMixedMediaInfo& mixedMedia)
{
    // The set says itself which keywords it needs, and only their present values are read from the
    // model. Callers run this before they compare or read sets, since an outdated first set would
    // give them answers about a job that has changed in the meantime.
    wxArrayString keywords;
    mixedMedia.m_settings->GetFinishKeys(keywords);
    KeyValues finishing;
    model.GetControlsSettings(Strings(keywords.begin(), keywords.end()), finishing);
    mixedMedia.m_settings->m_finishing.SetJobSettings(finishing);
}
}  // namespace

// ---------------------------------------------------------------------- Ranges

bool JPUISession::GetPICMediaRanges(SDMKeyValueList** ranges)
{
    QZMixedMediaInfo* mixedMedia = GetMixedMediaOfPanel();
    if (!mixedMedia) return false;
    // A host that passes no place for the list asks for something else: the inserted tabs become
    // PDF tabs, and the result tells how that went.
    if (!ranges) return mixedMedia->ConvertInsertTabsToPDFTabs();

    const HostRequest request{*this};
    KeyValues pairs;
    if (mixedMedia->m_settings->GetSettings(pairs, kSelectedJobs, true) < 0) return false;
    HandOut(pairs, ranges);
    return true;
}

// In each pair the key is a range of pages and the value the id of its entry. The whole list is
// checked before anything is written, so one bad pair leaves the entries as they were.
bool JPUISession::SetPICMediaRanges(const SDMKeyValueList* ranges, bool reset, const SDMKeyValueList* order)
{
    QZMixedMediaInfo* mixedMedia = GetMixedMediaOfPanel();
    if (!mixedMedia) return false;

    const HostRequest request{*this};
    KeyValues pairs = ToKeyValues(ranges);
    const bool isEmpty = pairs.empty();
    // Hosts may name entries that are gone, or pass 0 for an id that they never got; but a list of these
    // alone would take all others their pages.
    EraseIf(pairs, [this, reset](const KeyValue& pair) {
        // Dropped are the ids without an entry, whose index is negative, and those at position 0,
        // which is the job's finishing set. With a reset the id -1 may stay, because there it
        // names the whole job.
        const int mediaId = LeadingInt(pair.value);
        return !(reset && mediaId == kWholeJob) && GetEntryIndex(mediaId) <= kFinishingOfJob;
    });
    // All sheets of an entry lie before their pages, or all after them.
    const auto isOnOtherSide = [&](const KeyValue& pair) {
        // The side is judged only for an insertion entry that already has pages. A range that
        // comes back unchanged from the conversion names no place to insert, so its flag says
        // nothing and must not be compared. A reset skips this test, as it assigns the pages anew.
        const QZMMSetting* entry = mixedMedia->m_settings->GetSettingData(kSelectedJobs)
                                       ->GetSetting(GetEntryIndex(LeadingInt(pair.value)));
        bool isBefore = false;
        return entry && entry->HasPages() && entry->IsInsertionType() &&
               QZMMSetting::RevertInsertRange(pair.key, isBefore) != pair.key &&
               isBefore != entry->m_insertBefore;
    };
    // A list that was empty from the start passes. One that became empty through the filter is
    // refused: a single pair with id 0 leaves nothing, so the two flags differ.
    if (pairs.empty() != isEmpty || (!reset && AnyOf(pairs, isOnOtherSide)) ||
        !std::all_of(pairs.begin(), pairs.end(),
                     [](const KeyValue& pair) { return IsRangeOfHost(pair.key); }))
        return false;
    const bool set = reset ? mixedMedia->ResetMediaRanges(pairs) : mixedMedia->SetMediaRanges(pairs);
    // The order is used only with a reset, and only once the ranges are in place. The result does
    // not tell whether the reordering worked.
    if (const KeyValues sequence = ToKeyValues(order); reset && !sequence.empty())
        mixedMedia->ReorderMediaRanges(sequence);
    // The switches in the model follow the entries even when the write has failed, since it may
    // have changed some of them.
    m_model.UpdateMixedMediaInUse();
    return set;
}

// Without a type the range gets an entry for pages. The new ids go straight from the panel to the
// host's array.
bool JPUISession::AddMediaRanges(const wchar_t* type, const wchar_t* range, int* mediaIds)
{
    MixedMediaPanel* panel = GetMixedMediaUI();
    if (!panel) return false;

    const HostRequest request{*this};
    const bool added = panel->AddMediaRanges(type ? type : L"Page", range, mediaIds);
    m_model.UpdateMixedMediaInUse();
    return added;
}

/// The cover of a booklet is no mixed media, though the host has it among them.
bool JPUISession::DeleteMixedMedia(const int* mediaIds)
{
    // Null stands for all entries, which differs from a list that names none.
    if (!mediaIds) {
        DropEntries();
        return true;
    }
    // The first number of the array is passed on as its count, so a host must fill it in before
    // the ids.
    const wxArrayInt ids = ReadCounted(mediaIds, mediaIds[0]);
    const QZMixedMediaInfo* info = m_model.GetMixedMediaInfo();
    // An id without an entry is no cover and does not stop the call. A cover counts only while the
    // selected jobs are booklets; otherwise it is an entry like the others.
    const auto isCoverOfBooklet = [&](int id) {
        const QZMMSetting* entry =
            info ? info->m_settings->GetSettingData(kSelectedJobs)->GetSetting(GetEntryIndex(id)) : nullptr;
        return entry && entry->IsCover() && m_model.IsBookletJob(kSelectedJobs);
    };
    // One such cover refuses the whole list, before any of the other entries is deleted.
    if (AnyOf(ids, isCoverOfBooklet)) return false;
    m_model.DeleteMixedMedia(ids, kSelectedJobs);  // it may have been gone before
    return true;
}

// A null array is accepted as long as the count is 0, which gives the text for no pages.
bool JPUISession::GetMMRangeString(const int* pages, unsigned long count, bool separate, wchar_t** range)
{
    if (!range || (count > 0 && !pages)) return false;
    HandOut(QZMMRange::PagesToStringRange(wxArrayInt(pages, pages + count), separate), range);
    return true;
}

bool JPUISession::SetChapterStarts(const wchar_t* pages)
{
    QZMixedMediaInfo* mixedMedia = m_model.GetMixedMediaInfo();
    // An empty text takes the chapters away, so it needs neither the check for page numbers nor
    // the question about conflicts below.
    if (!mixedMedia || (*pages && !NamesPages(pages))) return false;
    // The user is asked before anything is written. If he declines, the former chapters stay.
    if (*pages && mixedMedia->CheckConstraint() && !GetMainUI().OpenConstraintDlg(GetPICParentWnd()))
        return false;
    mixedMedia->SetChapterSetting(pages, kSelectedJobs);
    m_model.UpdateMixedMediaInUse();
    return true;
}

// ---------------------------------------------------------------------- One entry

bool JPUISession::SetMMSetting(KeyValues settings, int mediaId)
{
    // The order of the steps matters: what the host merely repeats is taken out first, so that
    // only real changes are checked against the printer and handed to the job or the panel.
    MixedMediaPanel* panel = GetMixedMediaUI();
    KeyValues present;
    if (!panel || !ReadMMSetting(mediaId, present)) return false;
    // What is as the host has read it changes nothing, whatever the printer says of it by now.
    present = ToKeyValues(MakeHostsSettings(present).get());
    // The full list is kept, because the next step may take out a medium that the check of sizes
    // and the last loop still need.
    const KeyValues named = settings;
    EraseIf(settings, [&](const KeyValue& pair) { return StrUtl::FindKeyValue(present, pair) >= 0; });
    // A host may pass 0 for an id that it never got: the job must not get the paper of some pages.
    const bool isFinishing = GetEntryIndex(mediaId) == kFinishingOfJob;
    // Only keywords with a star are judged. With id 0 a keyword must be among those that the
    // finishing set has, so a medium is refused there. With -1 it is enough that the printer has a
    // control for it.
    const auto isMissing = [&](const KeyValue& pair) {
        return pair.key.StartsWith(L"*") && !HasKey(present, pair.key) &&
               (isFinishing || !HasControl(pair.key));
    };
    // Both ids mean settings of the job itself, so they go the way of job settings, where either
    // all are written or none.
    if (mediaId == kWholeJob || isFinishing) return !AnyOf(settings, isMissing) && SetAllOrNone(settings);
    // Entries have their numbers in the model's form, jobs in that of the server.
    const auto isPossible = [this](const KeyValue& pair) {
        return QZMMSetting::IsDocumentDefaultSetting(pair.value) ||
               (IsNumber(pair.key) ? !IsOutOfRange(m_model, pair) : IsPossible(pair));
    };
    // The medium is the one that the host names, or else the one that the entry has. A new size is
    // thus checked even when it is named alone.
    const String medium = StrUtl::GetValue(HasKey(named, Key::QZPCMID) ? named : present, Key::QZPCMID);
    if (!std::all_of(settings.begin(), settings.end(), isPossible) ||
        !ComesInSize(medium, StrUtl::GetValue(settings, Key::QZSizeName)))
        return false;
    // What is left to the document again ends no medium that is named beside it.
    const auto isLeft = [](const KeyValue& pair) { return pair.value == kDocumentDefault; };
    // Suppose the host names medium 12, which the entry already has, and leaves another setting to
    // the document. The filter above has removed the 12, so the loop puts it back beside that
    // setting. The medium and its size return only with a value of their own, the other settings
    // only where they are left to the document.
    if (HasKey(named, Key::QZPCMID) && AnyOf(settings, isLeft))
        for (const KeyValue& pair : named)
            if (IsOneOf(pair.key, {Key::QZPCMID, Key::QZSizeName}) != isLeft(pair))
                StrUtl::SetOrAppend(settings, pair);
    return panel->SetMMSetting(settings, mediaId);
}

// The list is handed out only after a complete read, so on failure the host's pointer stays as it
// was.
bool JPUISession::GetMMSetting(int mediaId, SDMKeyValueList** settings)
{
    KeyValues pairs;
    if (!settings || !ReadMMSetting(mediaId, pairs)) return false;
    HandOut(pairs, settings);
    return true;
}

// Both reading and writing of an entry start here, so a host's list is compared with the same
// settings that it was given.
bool JPUISession::ReadMMSetting(int mediaId, KeyValues& pairs)
{
    QZMixedMediaInfo* mixedMedia = GetMixedMediaOfPanel();
    if (!mixedMedia) return false;

    // Position 0 is read like any other entry further down, so it has to be brought up to date
    // first.
    ReadFinishingOfJob(m_model, *mixedMedia);
    if (mediaId == kWholeJob) {
        // The job has no entry to read from. Its list is made of the properties that a range of
        // pages can have, without the two of tabs, and takes their values from the model.
        Strings keywords;
        if (GetMixedMediaUI()->GetProperties(MM_PAGE_RANGE, keywords) < 0) return false;
        StrUtl::DeleteKey(keywords, Key::QZMMTabShift);
        StrUtl::DeleteKey(keywords, Key::QZMMTabImageX);
        if (m_model.GetControlsSettings(keywords, pairs) < 0) return false;
    } else if (!mixedMedia->GetMMSetting(mediaId, pairs)) {
        return false;
    }

    // The color is an extra for display. A medium without one, or one that the catalog does not
    // know, still makes a successful read.
    String color;
    if (m_model.GetPaperCatalogItemColor(StrUtl::GetValue(pairs, Key::QZPCMID), color) >= 0 && !color.empty())
        pairs.emplace_back(L"__PaperCatalogColor", color);
    return true;
}

bool JPUISession::GetMMProperties(const wchar_t* type, SDMKeyValueList** properties)
{
    const QZMixedMediaInfo* mixedMedia = GetMixedMediaOfPanel();
    Strings keywords;
    // The type is turned into its kind only after the pointers have been checked. A negative
    // result means that there are no properties for it.
    if (!mixedMedia || !type || !properties ||
        mixedMedia->GetProperties(GetMixedMediaUI()->GetTypeFromString(type), keywords) < 0)
        return false;

    KeyValues names;
    // A property that the printer has no control for, or that has no name to show, is left out.
    // The list may therefore be empty although the call succeeds.
    for (const String& keyword : keywords)
        if (String name; HasControl(keyword) && KeyToDisplayString(keyword, name) >= 0)
            names.emplace_back(keyword, name);
    HandOut(names, properties);
    return true;
}

bool JPUISession::GetMixedMediaToolTips(int mediaId, const wchar_t* duplex, wchar_t** toolTip)
{
    if (!toolTip) return false;
    *toolTip = nullptr;
    // The text is null from here on until a tip is found, so a host can go by the pointer as well
    // as by the result.
    MixedMediaPanel* panel = GetMixedMediaUI();
    const int index = GetEntryIndex(mediaId);
    String tip;
    // A negative index is an error for an entry, but not for the id -1, which asks for the tip of
    // the whole job.
    if (!panel || (index < 0 && mediaId != kWholeJob) || !panel->GetEntryToolTip(index, duplex, tip))
        return false;
    HandOut(tip, toolTip);
    return true;
}

int JPUISession::GetMixedMediaConstraintFreeSettings(enumMMSettingType kind, KeyValues& properties,
                                                     bool valuesDiffer)
{
    // Without a panel there is nothing that could be constrained: the result is success and the
    // properties stay as the caller gave them.
    MixedMediaPanel* panel = GetMixedMediaUI();
    return panel ? panel->GetConstraintFreeSettings(kind, properties, valuesDiffer) : kOk;
}

// ---------------------------------------------------------------------- Finishing sets

bool JPUISession::GetMMFinishType(const wchar_t* keyword, const wchar_t* option, JPW_FINISH_TYPE* type)
{
    const QZMMFinishing* finishing = GetFinishing(m_model);
    // The answer goes through a local value, so the host's variable changes only when a type was
    // found.
    FinishType found = FINISH_NONE;
    if (!finishing || !type || !finishing->GetFinishType(keyword, option, &found)) return false;
    *type = found;
    return true;
}

bool JPUISession::GetFinishIDFromSettings(int* finishId, const SDMKeyValueList* settings, bool add)
{
    QZMixedMediaInfo* mixedMedia = GetMixedMediaOfPanel();
    // Sets exist only where the printer can finish parts of a job apart.
    if (!finishId || !mixedMedia || !mixedMedia->m_subsetFinishing) return false;
    ReadFinishingOfJob(m_model, *mixedMedia);
    int found = kNoEntry;
    const KeyValues finishing = ToKeyValues(settings);
    // A value that is left to the document needs no check against the printer.
    const bool isPossible = std::all_of(finishing.begin(), finishing.end(), [this](const KeyValue& pair) {
        return QZMMSetting::IsDocumentDefaultSetting(pair.value) || IsPossible(pair);
    });
    // Impossible settings only prevent that a new set is made. A set that already has them is
    // still found.
    mixedMedia->GetFinishIDFromSettings(found, finishing, add && isPossible);
    // When nothing fits, the host's variable keeps its former value.
    if (found != kNoEntry) *finishId = found;
    return found != kNoEntry;
}

bool JPUISession::GetSettingsFromFinishID(int finishId, SDMKeyValueList** settings)
{
    return !GetMMSetting(finishId, settings);
}

bool JPUISession::SetFinishSets(const SDMKeyValueList* sets)
{
    QZMixedMediaInfo* mixedMedia = GetMixedMediaOfPanel();
    const KeyValues pairs = ToKeyValues(sets);
    const auto isPossible = [](const KeyValue& pair) { return IsRangeOfHost(pair.key); };
    // Four pairs are two sets and pass, three are refused. An empty list counts as whole and
    // reaches the model too.
    const bool isWhole = pairs.size() % 2 == 0;  // two pairs are a set
    if (!mixedMedia || !isWhole || !std::all_of(pairs.begin(), pairs.end(), isPossible)) return false;
    const bool set = mixedMedia->SetFinishRanges(pairs);
    m_model.UpdateMixedFinishingInUse();
    return set;
}

bool JPUISession::GetFinishSets(SDMKeyValueList** sets)
{
    const QZMixedMediaInfo* mixedMedia = m_model.GetMixedMediaInfo();
    KeyValues pairs;
    // The list is handed out only on success, so a failed call leaves the host's pointer alone.
    if (!mixedMedia || !mixedMedia->GetFinishRanges(pairs, true)) return false;
    HandOut(pairs, sets);
    return true;
}

/// A Z-fold needs an entry for the large sheet that folds to the size of the document.
bool JPUISession::GetMediaIDFromFinishID(int finishId, int* mediaId)
{
    QZMixedMediaInfo* mixedMedia = GetMixedMediaOfPanel();
    KeyValues properties;
    if (!mediaId || !mixedMedia) return false;
    // The finishing id may be that of the job's own set, whose fold could have changed since the
    // last read.
    ReadFinishingOfJob(m_model, *mixedMedia);
    if (!mixedMedia->GetMMSetting(finishId, properties)) return false;

    const String sizeKey = m_model.GetPaperSizeKey();
    String sheet;
    bool isZFoldSize = false;
    // The lookup goes by the paper size that the job has now, not by one from the finishing set.
    if (!GetFinishing(m_model)->GetZFoldPPDSheetSizeInfo(m_model.GetSetting(sizeKey), sheet, &isZFoldSize))
        return false;

    const String fold = StrUtl::GetValue(properties, Key::QZFold);
    const bool folds = !fold.empty() && fold != kFalse;
    if (folds == isZFoldSize)
        mixedMedia->GetFinishIDFromSettings(*mediaId, {KeyValue(sizeKey, sheet)}, true);
    else
        *mediaId = kNoEntry;
    return true;
}

bool JPUISession::GetZFoldPPDSheetSizeInfo(const wchar_t* pageSize, wchar_t** sheetSize, bool* isZFold)
{
    const QZMMFinishing* finishing = GetFinishing(m_model);
    String sheet;
    if (!finishing || !finishing->GetZFoldPPDSheetSizeInfo(pageSize, sheet, isZFold)) return false;
    // Success without a sheet is possible. The host's pointer is then not written, so it should be
    // null beforehand.
    if (!sheet.empty()) HandOut(sheet, sheetSize);
    return true;
}

bool JPUISession::CheckNonUIFinishingConstraints(int finishId, const SDMKeyValueList* settings, int* limits)
{
    QZMixedMediaInfo* mixedMedia = m_model.GetMixedMediaInfo();
    if (!mixedMedia || !limits) return false;
    ReadFinishingOfJob(m_model, *mixedMedia);
    // Three layers are joined by rank: first what the host names, then the finishing of the set,
    // last the settings of the job. Changing the order would change which value counts for a
    // keyword that comes more than once.
    KeyValues pairs = ToKeyValues(settings);
    // The set's own finishing counts before that of its job.
    if (KeyValues own; mixedMedia->GetMMSetting(finishId, own)) StrUtl::AppendSets(own, pairs, true);
    // The first job stands for the job here. Its page size is brought to the common keyword before
    // the layers are joined, because they are matched by keyword.
    KeyValues job = GetSettingsOfJob(0);
    m_model.ConvertQZUserPageSizetoPageSize(job);
    StrUtl::AppendSets(job, pairs, true);
    return mixedMedia->CheckNonUIFinishingConstraints(finishId, pairs, limits);
}

bool JPUISession::GetFinishSubGroups(SDMKeyValueList** subGroups)
{
    // The groups belong to the printer's finishing, so no job or entry is asked for.
    const QZMMFinishing* finishing = GetFinishing(m_model);
    KeyValues pairs;
    if (!finishing || !finishing->GetSubGroups(pairs)) return false;
    HandOut(pairs, subGroups);
    return true;
}

bool JPUISession::GetKeysInSubGroup(const wchar_t* subGroup, SDMKeyValueList** keywords)
{
    // An unknown group is reported by the result, and the host's pointer is then not written.
    const QZMMFinishing* finishing = GetFinishing(m_model);
    KeyValues pairs;
    if (!finishing || !finishing->GetKeysInSubGroup(subGroup, pairs)) return false;
    HandOut(pairs, keywords);
    return true;
}
