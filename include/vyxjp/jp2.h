/* Single pieces of Job Properties, for hosts with a user interface of their own: a job's settings, what the
 * printer offers, mixed media, finishing sets, and the media dialogs one by one.
 *
 * Plain C. Every function belongs on the host's main thread.
 *
 * Order of calls: a server with its jobs (jp1_1.h); JP2PreparePICUI, or JP1_1BeginUISession where no dialog
 * and no mixed media is needed; the functions below with the slot; JP1_1DeleteUISession.
 *
 * Results are JP_OK or JP_FAILED; a function marked "question" answers 1 for yes and 0 for no. A slot without
 * a session gives JP_FAILED, or no. A null text counts as an empty one. Texts and lists that a host is handed
 * it frees with JP1_1Free. Here keys carry their "*". "Ids" are arrays whose first element counts the others.
 */
#ifndef VYXJP_JP2_H
#define VYXJP_JP2_H

#include "jp1_1.h"

#ifdef __cplusplus
extern "C" {
#endif

/* JP1_1OpenUI under another name. */
JP_API long JP2OpenUI(void* server, JPUIInfo* info, JPUIScope scope, void* parent, JPRETURN_CODE* code);

/* Begins a UI session and builds its window hidden. Without a display there is none, and what needs it fails:
 * dialogs, mixed media, finishing sets. A `slot` other than -1 must be deleted, whatever the result. */
JP_API long JP2PreparePICUI(void* server, void* parent, JPUIInfo* info, int* slot);
JP_API long JP2SetPICParentWnd(int slot, void* parent);

/* ---- What the printer offers ---- */

/* Each out-pointer may be null. `options` are pairs (option key, display name). */
JP_API long JPGetControlInfo(int slot, const wchar_t* key, wchar_t** displayName, SDMKeyValueList** options,
                             wchar_t** defaultValue);
/* The same with only those options that the installed equipment allows. */
JP_API long JP22GetInstalledControlInfo(int slot, const wchar_t* key, wchar_t** displayName,
                                        SDMKeyValueList** options, wchar_t** defaultValue);
/* For page-size keys, pairs ("width height", imageable area) in points, and a last pair with the limits of
 * custom sizes. With `byDimension` the sizes are "width height", and the values the keys that match. */
JP_API long JPGetSheetSizeInfo(int slot, int count, const wchar_t** sizes, SDMKeyValueList** info,
                               bool byDimension);
/* Pairs (option, display name); two nulls for an option that is none. */
JP_API long JP2GetControlOptionNames(int slot, int count, const wchar_t** keys, const wchar_t** options,
                                     SDMKeyValueList** names);
/* Pairs (key, option) that the setting of `otherKey` allows; with null, that all settings allow. */
JP_API long JP2GetControlConstraintFreeOptions(int slot, const wchar_t* key, const wchar_t* otherKey,
                                               SDMKeyValueList** options);
/* Question. */
JP_API long JP2IsOptionConstrained(int slot, const wchar_t* key, const wchar_t* option);
JP_API long JP24GetOEMName(int slot, wchar_t** name);

/* ---- The job's settings. Of several jobs `jobId` names one. A value that the printer can't take is refused,
 * and so is any change of a job that the window shows read-only. What a choice in the window entails follows
 * here too: a medium brings its properties, another paper another finished size. What the same call changes
 * stays so. A value that the job has already counts as read, and not as chosen: a host can write back all
 * that it has read with one change. What follows from that is not in its list: before it sends a form whole
 * once more, it reads the job again. Where a list names a medium with a size or type that it does not have,
 * the one that is new to the job holds: the medium brings its own size, or the size ends the medium, as it
 * does when both are new. Sent again, such a list can thus have the other result; a form that is sent whole
 * names a medium alone, or in a size that it has. A medium that the session does not know may be new on the
 * server: its id is taken. Of a family in the catalog the size decides which medium it is; one that the
 * family lacks ends it, unless the server allows custom sizes beside it: then "*QZPCMID" is "-1", and
 * "*QZPCMGID" still names the family; "-1" without that id ends it. An imposed job keeps its sheets: a medium
 * of another size is refused, unless the same call also sets "*PageSize". Numbers are as the server has them:
 * lengths are mostly points, "25.00" or "25". A text is cut to the length that the setting takes. An empty
 * value takes a setting out of the job, which leaves it to the printer; as "*PageSize" it brings the size of
 * the document.
 * "*QZMMInUse" and "*QZSubsetFinishingInUse" say whether the job has mixed media, and parts that are finished
 * apart. "False" deletes them, and "True" is refused in a job without them. In a list both are passed over,
 * as are the inks that are in the printer ("*QZColorant1Rip"). The parts are counted in sheets. So a job that
 * came with some keeps its duplex, layout and finishing when it gets the list of a job without
 * ("*QZSubsetFinishingInUse" is "False" there). A host that sets duplex or layout otherwise counts the sheets
 * anew (JP22SetFinishSets). ---- */

/* A conflict opens the conflict dialog. */
JP_API long JP2SetJobControlSetting(int slot, const wchar_t* jobId, const wchar_t* key, const wchar_t* value);
/* `interactive` says whether conflicts are put to the user; afterwards, whether one is left standing. Without
 * it a conflict, also within the list, refuses the whole list, unless the window would solve it without a
 * question and without a change of what the list changes. Keys that the printer lacks are passed over, as
 * JP2GetJobProperties hands out some; JP2SaveImposeJob takes them. By itself such a key is refused. */
JP_API long JP2SetJobProperties(int slot, const wchar_t* jobId, const SDMKeyValueList* settings,
                                bool* interactive);
/* The size of the paper is "*QZUserPageSize", if that is there, else "*PageSize". */
JP_API long JP2GetJobProperties(int slot, const wchar_t* jobId, SDMKeyValueList** settings);
/* As JP2SetJobProperties without `interactive`, but empty values are passed over. What the printer does not
 * know is kept apart, and goes with the job only until JP2SaveImposeJob, which puts its own extra settings in
 * that place. */
JP_API long JP2UpdateImposeJob(int slot, const wchar_t* jobId, const SDMKeyValueList* settings);
/* Sends the job to the print server, with those of the extra settings that the printer does not know; the
 * others, such as "num copies", are left out, and the result is still 0. An id that no loaded job has gets
 * the settings of the first one. */
JP_API long JP2SaveImposeJob(int slot, const wchar_t* jobId, const SDMKeyValueList* extraSettings);
/* Question: was there a booklet to reset? */
JP_API long JP2ResetBooklet(int slot);

/* ---- Media dialogs. JP_OK when the dialog ran; `code` says how it ended, and may be null. ---- */

JP_API long JP2OpenGlobalMediaUI(int slot, void* parent, JPRETURN_CODE* code);
/* `coverInfo` is null or three numbers. */
JP_API long JP2OpenCoverMediaUI(int slot, void* parent, int* coverInfo, JPRETURN_CODE* code, bool back);
/* `mediaId` names the entry to edit, -1 for a new one, and receives its id. */
JP_API long JP2OpenPageMediaUI(int slot, void* parent, int* mediaId, JPRETURN_CODE* code);
JP_API long JP2OpenBlankMediaUI(int slot, void* parent, int* mediaId, JPRETURN_CODE* code);
JP_API long JP2OpenTabMediaUI(int slot, void* parent, JPRETURN_CODE* code);
JP_API long JP2OpenTabAttributeUI(int slot, void* parent, int* mediaIds, JPRETURN_CODE* code);
JP_API long JP2OpenMediaExceptionUI(int slot, void* parent, JPRETURN_CODE* code);
/* `filter` is "All", "Blank", "Range" or "Tab"; `item` is the catalog entry before and after, or null. */
JP_API long JP2OpenPaperCatalogUI(int slot, void* parent, const wchar_t* filter, int* item,
                                  JPRETURN_CODE* code);

/* What the next dialogs work on: the pages or sheets, and their "*QZDuplex". */
JP_API long JP2SetMediaUIInfo(int slot, MEDIA_UI_INTENT intent, const wchar_t* range, const wchar_t* duplex);
JP_API long JP2SetMaxNumPapers(int slot, unsigned long count, bool sheets);
/* A bound book has one cover, at the back, and is never without it. */
JP_API long JP2SetCoversOn(int slot, bool on);
JP_API long JP2SetCoversDefined(int slot, int front, int back);
/* Either pointer may be null. */
JP_API long JP2GetCoversDefined(int slot, int* front, int* back);

/* ---- Mixed media: of the first of the session's jobs. Where its settings stand against a new entry, cover
 * or chapter, the conflict dialog opens. ---- */

/* Deletes the entries of `mediaIds`, or with null all; with `zFold` it only takes their Z-fold away. The
 * cover of a booklet stays: only JP2SetCoversOn ends it. */
JP_API long JPResetMixedMedia(int slot, bool zFold, int* mediaIds);
/* Which kinds of mixed media the printer has. Each pointer may be null. */
JP_API long JPGetMixedMediaInfo(int slot, bool* covers, bool* insertions, bool* tabs, bool* tabShift,
                                bool* chapters, bool* subsets, bool* duplex, bool* subsetsOffered,
                                bool* noWrapCover);
JP_API long JPGetMixedMediaToolTips(int slot, int mediaId, const wchar_t* duplex, wchar_t** toolTip);
/* After "Chapters" and "SubsetFinishing" the entries, end to end. Each begins with its pages, as
 * "PaperRange", or for a cover as "Front" or "Back"; its sheets follow as "PageRange", its id as "MediaId",
 * which for covers reads "FCover2" or "BCover2", and its properties, whose keys have the "*". "^25" is a
 * sheet before page 25, "25^" one after it; the value "*" leaves a property to the document. With null,
 * inserted tabs become tab pages. */
JP_API long JP2GetMediaRanges(int slot, SDMKeyValueList** ranges);
/* Pairs (range, media id). With `reset` they replace all ranges in pages, or all in sheets, whichever
 * JP2SetMediaUIInfo has chosen; in the order of `order` if there is one. A text that names no pages refuses
 * the list. Ids of entries that are gone are passed over, unless there are no others, which is refused; with
 * `reset`, -1 stands for no entry. A page leaves the range that it was in. */
JP_API long JP2SetMediaRanges(int slot, const SDMKeyValueList* ranges, bool reset,
                              const SDMKeyValueList* order);
/* `type` is "Page" (also for null), "Blank", "Tab", "TabInsert", "TabPage", "FrontCover" or "BackCover". A
 * job has inserted tabs ("Tab") or tab pages (the next two), never both: the other kind is refused. Inserted
 * tabs that JP2GetMediaRanges has turned are tab pages once "@SetType" has made each a "TabInsert". A cover
 * takes the place of the one on its side; each tab is an entry; pages join an entry with the same settings,
 * and so have its id.
 * `mediaIds` may be null. Its first element says how many ids there is room for, and stays as it is; the ids
 * of the new entries are written behind it. With an id, `type` can also be "Restore" and one of these types,
 * for an entry that was deleted: a cover comes back under its id, any other entry is a new one, whose id
 * `mediaIds` then holds. Or it is "@Set" and the name of a property, which the entry gets with `range` as its
 * value. An entry without a range needs an id, too: it is saved once JP2SetMediaRanges has given it pages.
 * Sheets and tabs go to "3-" only when JP2SetMaxNumPapers has told the last page. An insert for which a bound
 * book has no place, such as before a page that is on its cover, stays in the job, but not in the book. */
JP_API long JP2AddMediaRanges(int slot, const wchar_t* type, const wchar_t* range, int* mediaIds);
/* The id -1 stands for the job's own settings. What a host names decides about the rest as in the window: a
 * medium brings all that is its own, and another size or type ends it. All else stays, and so does what comes
 * back as it was read. What the entry does not have is refused. */
JP_API long JP2GetMMSetting(int slot, int mediaId, SDMKeyValueList** settings);
JP_API long JP2SetMMSetting(int slot, const SDMKeyValueList* settings, int mediaId);
/* Pairs (key, display name) of what an entry of that type can set; for "Tab", whose stock is that of all
 * inserted tabs, none. */
JP_API long JP2GetMMProperties(int slot, const wchar_t* type, SDMKeyValueList** properties);
/* 1, 2, 3, 5 gives "1-3,5"; with `separate` "1,2,3,5". */
JP_API long JP2GetMMRangeString(int slot, const int* pages, unsigned long count, bool separate,
                                wchar_t** range);
/* "3,7"; an empty text ends them. */
JP_API long JP2SetChapterStarts(int slot, const wchar_t* pages);
/* "3-5=False", a line for each. Entries that say nothing else are gone then: JP2SetPageDuplexRange brings
 * them back. */
JP_API long JP2GetPageDuplexRange(int slot, wchar_t** range);
/* For the range and value of JP2SetMediaUIInfo. */
JP_API long JP2SetPageDuplexRange(int slot, bool alsoPages);
/* Question: does mixed media forbid this "*QZDuplex"? Then `reason`, unless null, is written. */
JP_API long JP2MixedMediaConstraintDuplex(int slot, int jobIndex, const wchar_t* duplex, wchar_t** reason);
/* Question: may an entry of this type be added now? */
JP_API long JP2IsMediaAvailable(int slot, const wchar_t* type);

/* ---- Tabs and the paper catalog ---- */

/* The new numbers, and the media ids of the tabs that get them; each array begins with its count. The tabs
 * take their places at the edge of the paper in the order of these numbers, and are saved as 1, 2, 3.
 * JP2AddMediaRanges numbers them in the order of their pages; a host that moves one with JP2SetMediaRanges
 * calls this. */
JP_API long JP2ResetTabNums(int slot, const int* numbers, const int* mediaIds);
/* Questions, all five; the out-pointers of the last four are written for yes. In the catalog, what is not
 * there has the index -1 and an empty key. */
JP_API long JP2IsTabMedia(int slot, int mediaId);
JP_API long JP2GetPDFTabMediaOptions(int slot, const wchar_t* key, SDMKeyValueList** options, int* selected);
/* What follows from setting `key` of a tab page: the keys of `current` that stand against it, each followed
 * by a comma, and the options or settings that go with it. */
JP_API long JP2ChangingPDFTabMedia(int slot, const wchar_t* key, const wchar_t* value,
                                   const SDMKeyValueList* current, wchar_t** constrained,
                                   SDMKeyValueList** options, int* isPaperCatalog);
JP_API long JP2GetPaperCatalogItemIndex(int slot, const wchar_t* key, int* index);
JP_API bool JP2GetPaperCatalogItemKey(int slot, int index, wchar_t** key);

/* ---- Finishing sets. They need a connection of jpw2.h. ---- */

JP_API long JP22GetFinishSubGroups(int slot, SDMKeyValueList** subGroups);
JP_API long JP22GetKeysInSubGroup(int slot, const wchar_t* subGroup, SDMKeyValueList** keys);
JP_API long JP22GetFinishType(int slot, const wchar_t* key, const wchar_t* option, JPW_FINISH_TYPE* type);
JP_API long JP22GetFinishIDFromSettings(int slot, int* finishId, const SDMKeyValueList* settings, bool add);
/* Unlike its neighbors it gives 1 when `settings` was written. */
JP_API long JP22GetSettingsFromFinishID(int slot, int finishId, SDMKeyValueList** settings);
/* For each set two pairs: (its pages, finish id), (its sheets, finish id). An id that names no set fails, and
 * nothing changes. */
JP_API long JP22SetFinishSets(int slot, const SDMKeyValueList* sets);
/* For each set its pages as "PaperRange", its sheets as "PageRange", its "FinishId" and its settings. */
JP_API long JP22GetFinishSets(int slot, SDMKeyValueList** sets);
JP_API long JP22GetMediaIDFromFinishID(int slot, int finishId, int* mediaId);
/* The partner of a size in a Z-fold: of a document's (then `isZFold` is true) the sheet's, and the other way
 * round. */
JP_API long JP22GetZFoldPPDSheetSizeInfo(int slot, const wchar_t* pageSize, wchar_t** sheetSize,
                                         bool* isZFold);
/* `settings` must have "SheetCount", and can have others that differ from the job's. `limits` receives the
 * sum of the finisher's limits that the set breaks: 0x4 too many sheets, 0x8 too few; 0x10 too high, 0x20 too
 * low, 0x40 too wide, 0x80 too narrow; 0x100 needs long-edge feed, 0x200 short-edge; 0x400 mixed sizes. */
JP_API long JP22CheckNonUIFinishingConstraints(int slot, int finishId, SDMKeyValueList* settings,
                                               int* limits);

#ifdef __cplusplus
}
#endif

#endif
