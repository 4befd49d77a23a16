// The functions of <vyxjp/jp2.h>: each hands its arguments to the session of a slot.

#include "EntryPoint.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

#include <vyxjp/jp2.h>

namespace
{
// Gives an empty text for null and copies nothing: the result is the host's own pointer and lasts
// as long as the host's text.
const wchar_t* Text(const wchar_t* text)
{
    return text ? text : L"";
}

// Zero elements need no array: (null, 0) passes, while (null, 3) and any negative count fail. The
// elements themselves aren't looked at, so one of them can still be null.
bool IsArray(const void* elements, int count)
{
    return count == 0 || (count > 0 && elements);
}

/// For work that changes the jobs being edited: the window shows archived ones, and those of a guest,
/// read-only.
template <typename Work>
long OnEditableJobs(int slot, Work work) noexcept
{
    // The question is asked anew in each call, under the lock and before the work. When editing is
    // forbidden the work doesn't run and the host gets JP_FAILED, the same result as for a slot
    // without a session.
    return OnSession(slot, [&](JPUISession& s) { return !s.IsEditingForbidden() && work(s); });
}

// Call this inside the work given to OnSession, as the functions below do. The lock is then held
// and the session is known to exist, so no parent is adopted for an unknown slot.
wxWindow* Parent(int slot, void* hostParent)
{
    return GetGlobalData().AdoptParent(slot, hostParent);
}
}  // namespace

long JP2OpenUI(void* server, JPUIInfo* info, JPUIScope scope, void* parent, JPRETURN_CODE* code)
{
    return JP1_1OpenUI(server, info, scope, parent, code);
}

long JP2PreparePICUI(void* server, void* parent, JPUIInfo* info, int* slot)
{
    // A null slot is already refused here, so it can be read in the next step. The session is
    // opened without a window first, because PreparePICUI works on a session.
    if (JP1_1BeginUISession(server, info, JP_SCOPE_APPLICATION, slot) != JP_OK) return JP_FAILED;
    // If this step fails, the slot still holds the number from the first one and nothing here
    // closes the session. The host can end it with JP1_1DeleteUISession.
    return OnSession(*slot, [&](JPUISession& s) { return s.PreparePICUI(Parent(*slot, parent), info); });
}

long JP2SetPICParentWnd(int slot, void* parent)
{
    return OnSession(slot, [&](JPUISession& s) {
        // Null goes to the session as it is and not through AdoptParent, so the session can tell
        // "no parent" from a window that was adopted.
        s.SetPICParentWnd(parent ? Parent(slot, parent) : nullptr);
        return true;
    });
}

// ---------------------------------------------------------------------- What the printer offers

long JPGetControlInfo(int slot, const wchar_t* key, wchar_t** displayName, SDMKeyValueList** options,
                      wchar_t** defaultValue)
{
    return OnSession(slot, [&](JPUISession& s) {
        return s.GetControlInfo(String(key), displayName, options, defaultValue, false);
    });
}

long JP22GetInstalledControlInfo(int slot, const wchar_t* key, wchar_t** displayName,
                                 SDMKeyValueList** options, wchar_t** defaultValue)
{
    // The same request as in JPGetControlInfo but for the last argument, which is true here and
    // false there. A change to one most likely belongs in the other too.
    return OnSession(slot, [&](JPUISession& s) {
        return s.GetControlInfo(String(key), displayName, options, defaultValue, true);
    });
}

long JPGetSheetSizeInfo(int slot, int count, const wchar_t** sizes, SDMKeyValueList** info, bool byDimension)
{
    return OnSession(slot, [&](JPUISession& s) {
        // The tests stand before the call, and && stops at the first that fails, so the session
        // gets a place for its result and an array that fits the count.
        return info && IsArray(sizes, count) && s.GetSheetSizeInfo(count, sizes, info, byDimension);
    });
}

long JP2GetControlOptionNames(int slot, int count, const wchar_t** keys, const wchar_t** options,
                              SDMKeyValueList** names)
{
    return OnSession(slot, [&](JPUISession& s) {
        // One count serves both arrays, so they need the same length: with a count of 3 the host
        // passes three keywords and three options.
        return names && IsArray(keys, count) && IsArray(options, count) &&
               s.GetControlOptionNames(count, keys, options, names);
    });
}

long JP2GetControlConstraintFreeOptions(int slot, const wchar_t* key, const wchar_t* otherKey,
                                        SDMKeyValueList** options)
{
    return OnSession(slot, [&](JPUISession& s) {
        // The two keywords are treated differently: a null key becomes an empty text, while
        // otherKey is handed on as it came, null included.
        return options && s.GetControlConstraintFreeOptions(Text(key), otherKey, options);
    });
}

long JP2IsOptionConstrained(int slot, const wchar_t* key, const wchar_t* option)
{
    // The result is the answer itself, 1 or 0, and not JP_OK or JP_FAILED. It is 0 for a slot
    // without a session too. The other functions here that return AskSession directly work in the
    // same way.
    return AskSession(slot, [&](JPUISession& s) {
        // Hosts read the page size under its second name.
        KeyValues setting = {{key, option}};
        // The conversion works on a list and changes it in place, so the setting is put into a
        // list of one and read from there afterwards, not from the arguments.
        s.GetModel().ConvertQZUserPageSizetoPageSize(setting);
        // Set beforehand, so that a setting for which the model leaves it alone counts as not
        // constrained.
        bool constrained = false;
        s.GetModel().IsControlOptionConstrained(setting.front(), constrained);
        return constrained;
    });
}

long JP24GetOEMName(int slot, wchar_t** name)
{
    return OnSession(slot, [&](JPUISession& s) { return name && s.GetOEMName(name); });
}

// ---------------------------------------------------------------------- The job's settings

long JP2SetJobControlSetting(int slot, const wchar_t* jobId, const wchar_t* key, const wchar_t* value)
{
    return OnSession(slot, [&](JPUISession& s) { return s.SetPICJobSetting(Text(jobId), {key, value}); });
}

long JP2SetJobProperties(int slot, const wchar_t* jobId, const SDMKeyValueList* settings, bool* interactive)
{
    // Takes the place of the host's flag when none is passed. It has to be a variable like the
    // flag, so that both branches of the choice below name an object and what the session writes
    // into the flag can reach the host.
    bool never = false;
    return OnSession(slot, [&](JPUISession& s) {
        return s.SetPICJobProperties(Text(jobId), settings, interactive ? *interactive : never);
    });
}

long JP2GetJobProperties(int slot, const wchar_t* jobId, SDMKeyValueList** settings)
{
    // Without a place for the result the session isn't asked.
    return OnSession(
        slot, [&](JPUISession& s) { return settings && s.GetPICJobProperties(Text(jobId), settings); });
}

long JP2UpdateImposeJob(int slot, const wchar_t* jobId, const SDMKeyValueList* settings)
{
    return OnSession(slot, [&](JPUISession& s) { return s.UpdateImposeJob(Text(jobId), settings); });
}

long JP2SaveImposeJob(int slot, const wchar_t* jobId, const SDMKeyValueList* extraSettings)
{
    return OnSession(slot, [&](JPUISession& s) { return s.SaveImposeJob(Text(jobId), extraSettings); });
}

long JP2ResetBooklet(int slot)
{
    // The same rule as in OnEditableJobs, written out because this function gives its answer as 1
    // or 0 and OnEditableJobs would turn it into a result code.
    return AskSession(slot, [&](JPUISession& s) { return !s.IsEditingForbidden() && s.ResetPICBooklet(); });
}

// ---------------------------------------------------------------------- Media dialogs

long JP2OpenGlobalMediaUI(int slot, void* parent, JPRETURN_CODE* code)
{
    // The library's lock is held and the slot stays in use until the dialog has closed. Calls from
    // other threads wait that long; those that the host makes on this thread meanwhile get
    // through, as the lock is recursive.
    return OnSession(slot, [&](JPUISession& s) { return s.OpenGlobalMediaUI(Parent(slot, parent), code); });
}

long JP2OpenCoverMediaUI(int slot, void* parent, int* coverInfo, JPRETURN_CODE* code, bool back)
{
    return OnSession(slot, [&](JPUISession& s) {
        return s.OpenCoverMediaUI(Parent(slot, parent), coverInfo, code, back);
    });
}

long JP2OpenPageMediaUI(int slot, void* parent, int* mediaId, JPRETURN_CODE* code)
{
    return OnSession(slot, [&](JPUISession& s) {
        // The number is tested before Parent is called, so a call that can't go on adopts no
        // window.
        return mediaId && s.OpenPageMediaUI(Parent(slot, parent), mediaId, code);
    });
}

long JP2OpenBlankMediaUI(int slot, void* parent, int* mediaId, JPRETURN_CODE* code)
{
    return OnSession(slot, [&](JPUISession& s) {
        return mediaId && s.OpenBlankMediaUI(Parent(slot, parent), mediaId, code);
    });
}

long JP2OpenTabMediaUI(int slot, void* parent, JPRETURN_CODE* code)
{
    return OnSession(slot, [&](JPUISession& s) { return s.OpenTabMediaUI(Parent(slot, parent), code); });
}

long JP2OpenTabAttributeUI(int slot, void* parent, int* mediaIds, JPRETURN_CODE* code)
{
    return OnSession(
        slot, [&](JPUISession& s) { return s.OpenTabAttributeUI(Parent(slot, parent), mediaIds, code); });
}

long JP2OpenMediaExceptionUI(int slot, void* parent, JPRETURN_CODE* code)
{
    return OnSession(slot,
                     [&](JPUISession& s) { return s.OpenMediaExceptionUI(Parent(slot, parent), code); });
}

long JP2OpenPaperCatalogUI(int slot, void* parent, const wchar_t* filter, int* item, JPRETURN_CODE* code)
{
    return OnSession(slot, [&](JPUISession& s) {
        return s.OpenPaperCatalogUI(Parent(slot, parent), String(filter), item, code);
    });
}

long JP2SetMediaUIInfo(int slot, MEDIA_UI_INTENT intent, const wchar_t* range, const wchar_t* duplex)
{
    // Mind the order: the session takes the intent between the two texts, while the host passes it
    // first.
    return OnSession(slot,
                     [&](JPUISession& s) { return s.SetMediaUIInfo(String(range), intent, String(duplex)); });
}

long JP2SetMaxNumPapers(int slot, unsigned long count, bool sheets)
{
    return OnSession(slot, [&](JPUISession& s) { return s.SetMaxNumPapers(count, sheets); });
}

long JP2SetCoversOn(int slot, bool on)
{
    // This changes the jobs, so it goes through OnEditableJobs and fails for those that are shown
    // read-only.
    return OnEditableJobs(slot, [&](JPUISession& s) { return s.SetCoversOn(on); });
}

long JP2SetCoversDefined(int slot, int front, int back)
{
    return OnEditableJobs(slot, [&](JPUISession& s) { return s.SetCoversDefined(front, back); });
}

long JP2GetCoversDefined(int slot, int* front, int* back)
{
    // Reading goes through OnSession and so also works where JP2SetCoversDefined is refused.
    return OnSession(slot, [&](JPUISession& s) { return s.GetCoversDefined(front, back); });
}

// ---------------------------------------------------------------------- Mixed media

long JPResetMixedMedia(int slot, bool zFold, int* mediaIds)
{
    return OnEditableJobs(slot, [&](JPUISession& s) {
        // Two separate resets share this function. Without zFold the session deletes the mixed
        // media and its result decides; with zFold the model resets the Z-folded media of the
        // selected jobs.
        if (!zFold) return s.DeleteMixedMedia(mediaIds);
        s.GetModel().ResetZFoldMizedMedia(mediaIds, kSelectedJobs);
        // The model's reset gives no result that is looked at, so it counts as done once it
        // returns.
        return true;
    });
}

long JPGetMixedMediaInfo(int slot, bool* covers, bool* insertions, bool* tabs, bool* tabShift, bool* chapters,
                         bool* subsets, bool* duplex, bool* subsetsOffered, bool* noWrapCover)
{
    return OnSession(slot, [&](JPUISession& s) {
        // These pointers have one type, so the compiler can't notice two that are swapped. Their
        // order must match that of the session's method and of the exported function.
        return s.GetMixedMediaInfo(covers, insertions, tabs, tabShift, chapters, subsets, duplex,
                                   subsetsOffered, noWrapCover);
    });
}

long JPGetMixedMediaToolTips(int slot, int mediaId, const wchar_t* duplex, wchar_t** toolTip)
{
    return OnSession(slot, [&](JPUISession& s) {
        return toolTip && s.GetMixedMediaToolTips(mediaId, Text(duplex), toolTip);
    });
}

long JP2GetMediaRanges(int slot, SDMKeyValueList** ranges)
{
    return OnSession(slot, [&](JPUISession& s) { return s.GetPICMediaRanges(ranges); });
}

long JP2SetMediaRanges(int slot, const SDMKeyValueList* ranges, bool reset, const SDMKeyValueList* order)
{
    return OnEditableJobs(slot, [&](JPUISession& s) { return s.SetPICMediaRanges(ranges, reset, order); });
}

long JP2AddMediaRanges(int slot, const wchar_t* type, const wchar_t* range, int* mediaIds)
{
    // A null range becomes an empty text, while the type is handed on as it came.
    return OnEditableJobs(slot,
                          [&](JPUISession& s) { return s.AddMediaRanges(type, Text(range), mediaIds); });
}

long JP2GetMMSetting(int slot, int mediaId, SDMKeyValueList** settings)
{
    return OnSession(slot, [&](JPUISession& s) { return settings && s.GetMMSetting(mediaId, settings); });
}

long JP2SetMMSetting(int slot, const SDMKeyValueList* settings, int mediaId)
{
    // The host's list is converted inside the guarded work, after the test for editing. If the
    // conversion throws, for example for lack of memory, the host gets JP_FAILED and no exception
    // crosses into its code.
    return OnEditableJobs(slot,
                          [&](JPUISession& s) { return s.SetMMSetting(ToKeyValues(settings), mediaId); });
}

long JP2GetMMProperties(int slot, const wchar_t* type, SDMKeyValueList** properties)
{
    return OnSession(slot,
                     [&](JPUISession& s) { return properties && s.GetMMProperties(Text(type), properties); });
}

long JP2GetMMRangeString(int slot, const int* pages, unsigned long count, bool separate, wchar_t** range)
{
    return OnSession(slot, [&](JPUISession& s) {
        // No pages are a valid request: (null, 0) passes and (null, 5) fails. The count is
        // unsigned, so there is no sign to test as in IsArray.
        return range && (pages || count == 0) && s.GetMMRangeString(pages, count, separate, range);
    });
}

long JP2SetChapterStarts(int slot, const wchar_t* pages)
{
    // Null and an empty text mean the same to the session here.
    return OnEditableJobs(slot, [&](JPUISession& s) { return s.SetChapterStarts(Text(pages)); });
}

long JP2GetPageDuplexRange(int slot, wchar_t** range)
{
    return OnSession(slot, [&](JPUISession& s) { return range && s.GetPageDuplexRange(range); });
}

long JP2SetPageDuplexRange(int slot, bool alsoPages)
{
    return OnEditableJobs(slot, [&](JPUISession& s) { return s.SetPageDuplexRange(alsoPages); });
}

long JP2MixedMediaConstraintDuplex(int slot, int jobIndex, const wchar_t* duplex, wchar_t** reason)
{
    // As the result is 1 or 0, the session's text in `reason` is the place for more detail.
    return AskSession(slot, [&](JPUISession& s) {
        return s.PICMixedMediaConstraintDuplex(jobIndex, String(duplex), reason);
    });
}

long JP2IsMediaAvailable(int slot, const wchar_t* type)
{
    return AskSession(slot, [&](JPUISession& s) { return s.IsMediaAvailable(String(type)); });
}

// ---------------------------------------------------------------------- Tabs and the paper catalog

long JP2ResetTabNums(int slot, const int* numbers, const int* mediaIds)
{
    return OnEditableJobs(slot, [&](JPUISession& s) {
        // This has no result of its own. JP_OK says that the slot has a session, that its jobs may
        // be edited and that no exception came.
        s.ResetTabNums(numbers, mediaIds);
        return true;
    });
}

long JP2IsTabMedia(int slot, int mediaId)
{
    // 0 can also mean that the slot has no session, so it doesn't prove that the medium exists and
    // is no tab.
    return AskSession(slot, [&](JPUISession& s) { return s.IsTabMedia(mediaId); });
}

long JP2GetPDFTabMediaOptions(int slot, const wchar_t* key, SDMKeyValueList** options, int* selected)
{
    return AskSession(slot, [&](JPUISession& s) {
        return options && s.GetPDFTabMediaOptions(String(key), options, selected);
    });
}

long JP2ChangingPDFTabMedia(int slot, const wchar_t* key, const wchar_t* value,
                            const SDMKeyValueList* current, wchar_t** constrained, SDMKeyValueList** options,
                            int* isPaperCatalog)
{
    return AskSession(slot, [&](JPUISession& s) {
        return s.ChangingPDFTabMedia(String(key), String(value), current, constrained, options,
                                     isPaperCatalog);
    });
}

long JP2GetPaperCatalogItemIndex(int slot, const wchar_t* key, int* index)
{
    // The way from a keyword to its index; JP2GetPaperCatalogItemKey goes back from the index to
    // the keyword. Both give a truth value, and without a place for the result they give false.
    return AskSession(
        slot, [&](JPUISession& s) { return index && s.GetPaperCatalogItemIndex(String(key), index); });
}

bool JP2GetPaperCatalogItemKey(int slot, int index, wchar_t** key)
{
    return AskSession(slot, [&](JPUISession& s) { return key && s.GetPaperCatalogItemKey(index, key); });
}

// ---------------------------------------------------------------------- Finishing sets

long JP22GetFinishSubGroups(int slot, SDMKeyValueList** subGroups)
{
    return OnSession(slot, [&](JPUISession& s) { return s.GetFinishSubGroups(subGroups); });
}

long JP22GetKeysInSubGroup(int slot, const wchar_t* subGroup, SDMKeyValueList** keys)
{
    return OnSession(slot, [&](JPUISession& s) { return s.GetKeysInSubGroup(Text(subGroup), keys); });
}

long JP22GetFinishType(int slot, const wchar_t* key, const wchar_t* option, JPW_FINISH_TYPE* type)
{
    // Keyword and option may be null and then count as empty, but the place for the type is
    // required.
    return OnSession(
        slot, [&](JPUISession& s) { return type && s.GetMMFinishType(Text(key), Text(option), type); });
}

long JP22GetFinishIDFromSettings(int slot, int* finishId, const SDMKeyValueList* settings, bool add)
{
    // The number is the result here and the settings are the input; JP22GetSettingsFromFinishID
    // takes the opposite way.
    return OnSession(
        slot, [&](JPUISession& s) { return finishId && s.GetFinishIDFromSettings(finishId, settings, add); });
}

long JP22GetSettingsFromFinishID(int slot, int finishId, SDMKeyValueList** settings)
{
    return OnSession(
        slot, [&](JPUISession& s) { return settings && s.GetSettingsFromFinishID(finishId, settings); });
}

long JP22SetFinishSets(int slot, const SDMKeyValueList* sets)
{
    // Replacing the sets changes the jobs and needs editable ones; JP22GetFinishSets also reads
    // those of a read-only job.
    return OnEditableJobs(slot, [&](JPUISession& s) { return s.SetFinishSets(sets); });
}

long JP22GetFinishSets(int slot, SDMKeyValueList** sets)
{
    return OnSession(slot, [&](JPUISession& s) { return sets && s.GetFinishSets(sets); });
}

long JP22GetMediaIDFromFinishID(int slot, int finishId, int* mediaId)
{
    return OnSession(slot,
                     [&](JPUISession& s) { return mediaId && s.GetMediaIDFromFinishID(finishId, mediaId); });
}

long JP22GetZFoldPPDSheetSizeInfo(int slot, const wchar_t* pageSize, wchar_t** sheetSize, bool* isZFold)
{
    return OnSession(slot, [&](JPUISession& s) {
        // Both outputs are required: if either is null the call fails before the session is asked,
        // so the host doesn't get one without the other.
        return sheetSize && isZFold && s.GetZFoldPPDSheetSizeInfo(Text(pageSize), sheetSize, isZFold);
    });
}

long JP22CheckNonUIFinishingConstraints(int slot, int finishId, SDMKeyValueList* settings, int* limits)
{
    return OnSession(slot, [&](JPUISession& s) {
        // Unlike the other lists that the host passes in here, this one isn't const, so the
        // session may change it in place. The host shouldn't count on finding it as it was.
        return limits && s.CheckNonUIFinishingConstraints(finishId, settings, limits);
    });
}
