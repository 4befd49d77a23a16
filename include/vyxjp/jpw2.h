/* Job Properties for hosts that work one operation at a time.
 *
 * Plain C. Every function belongs on the host's main thread. Texts are wide strings.
 *
 * Order of calls: JPW2DllLoad; JPW2BeginServerSession; the work; JPW2EndServerSession; at the end
 * JPW2DllUnLoad. No host has to wait for JPW2ServerReady, which never becomes true with a wrong name: the
 * functions with which the work begins wait by themselves, and say when the connection has failed. The first
 * of them also reads the printers.
 * The work is any of:
 *   - the window: JPWOpenUI of jpw.h, which loads its jobs itself;
 *   - single dialogs and settings: JPW2NewJPJob, JPW2PreparePICUI, then JPW2OpenMediaUI and the other
 *     functions on the UI session, JPW2SaveJob, JPW2SetPICParentWnd with null, JPW2CloseUISession;
 *   - sending a job: JPW2DownloadJob.
 *
 * Results are 0 for success, one of the codes below, or a code of sdm.h. Most functions are those of the like
 * name in jp2.h, which tells their arguments; their failure becomes JPW2_FAILED. "As is" marks those that
 * hand that header's result on unchanged. "Waits" marks those that wait for the connection, and give
 * JPW_NO_SESSION when it has failed.
 *
 * Yes is 1 for a "question"; no is 0, also for a handle that is no session. Two differ:
 * JPW2IsOptionConstrained says yes with JPW2_FAILED, and JPW2GetSettingsFromFinishID gives 1 for success.
 *
 * Keys carry their "*", but not in documents and tickets, nor for JPW2GetJobInfo, which takes the server's
 * own names. JPW2SaveJob takes both.
 *
 * Texts and lists that a host is handed it frees with JPW2JPFree or JPW2SDMFree, which do the same.
 */
#ifndef VYXJP_JPW2_H
#define VYXJP_JPW2_H

#include "jpw.h"
#include "sdm.h"

#ifdef __cplusplus
extern "C" {
#endif

#define JPW2_FAILED 4096L     /* the job-properties layer reported failure */
#define JPW2_NO_OUTPUT 4102L  /* a needed argument is null */
#define JPW2_REFUSED 4112L    /* the handle names no session, or a window of it is open */
#define JPW2_NO_CONTROL 4352L /* the printer has no such setting */

#define JPW2_INFO_OEM_NAME ((JPSERVERINFO)18)

/* JP_JOB_UNIT_INCH or JP_JOB_UNIT_MM; anything else gives points. */
typedef unsigned int JP2_UI_FLAGS;

typedef int MEDIA_UI_TYPE;
enum {
    MEDIA_UI_GLOBAL = 1,
    MEDIA_UI_FRONT_COVER = 2,
    MEDIA_UI_BACK_COVER = 4,
    MEDIA_UI_PAGE = 8,
    MEDIA_UI_BLANK = 16,
    MEDIA_UI_TAB = 32,
    MEDIA_UI_TAB_ATTRIBUTES = 64,
    MEDIA_UI_EXCEPTIONS = 128,
    MEDIA_UI_CATALOG_ALL = 256,
    MEDIA_UI_CATALOG_BLANK = 512,
    MEDIA_UI_CATALOG_RANGE = 1024,
    MEDIA_UI_CATALOG_TAB = 2048
};

typedef int JPW_RETURN_VALUE;
enum { JPW_ACCEPTED = 0, JPW_NOT_ACCEPTED = 1 };

typedef struct JPMMRange {
    const wchar_t* range;
    unsigned int mediaId;
} JPMMRange;

/* The sheets that get the finishing of that id, and the pages that are on them. */
typedef struct JPFinishSet {
    const wchar_t* first; /* sheets */
    void* reserved;
    const wchar_t* second; /* pages */
    int finishId;
} JPFinishSet;

typedef struct JPW2PICFuncList JPW2PICFuncList;
typedef struct _JPWTicket _JPWTicket;

/* ---- The library and its sessions ---- */

/* These four always give 0. */
JP_API long JPW2DllLoad(void);
/* Ends what the library started inside the process. Its code stays in memory, and it can be loaded again. */
JP_API long JPW2DllUnLoad(void);
/* Stops the server work of all sessions; each must still be ended. */
JP_API long JPW2EndAllServerSession(void);
/* Does nothing. */
JP_API long JPW2APFInfo(void);

/* Begins to connect to the print server that the connection document (jpw.h) names, and returns at once. The
 * session is the host's to end whatever the result; `table` may be null and belongs to the session. `ticket`
 * is not read. */
JP_API long JPW2BeginServerSession(const wchar_t* connectionDocument, void** session, JPW2PICFuncList** table,
                                   _JPWTicket* ticket);

/* Answers at once: true from the moment when the server is connected, also after its loss; false for good
 * when that failed. True also for a handle that is no session, so that a wait for it ends. */
JP_API bool JPW2ServerReady(void* session);

/* Refused while a window of the session is open or its dialogs are prepared. Like SDMTerminate it hardly
 * waits for the server. */
JP_API long JPW2EndServerSession(void* session);

/* JPW2_FAILED for null. */
JP_API long JPW2JPFree(void* block);
JP_API long JPW2SDMFree(void* block);

/* Waits. Carries out a job ticket:
 *   <Job Name="Flyer" Source="/path/Flyer.pdf" Action="process">
 *     <Settings PageSize="SRA3"/> <ImposeSettings QZImposeTemplate="..."/>
 *   </Job>
 * A template is named by its file, or by its display text among those of the job's logical printer;
 * "DefTemplateOpt" names none, and a job that is imposed stays so. Where the plug-in is installed, a ticket
 * that names one also makes the title "Flyer.dbp".
 * The copies are the setting "QZ_COPIES". "Action" is "process", "print", "delete", "printanddelete",
 * "flattenPDF" (to "Output") or absent. It runs only when all before it has succeeded.
 * The settings are set as JP2UpdateImposeJob (jp2.h) sets a list, and what follows in the window follows here
 * too. But what the ticket names holds, also where it is in conflict, is a long text, or the job has it
 * already; and a medium replaces the size, type and color that stand beside it. It must be in the catalog,
 * and can be named ("QZPCName"), a page size be given in points, and "Cover_QZMediaColor" is the color of a
 * booklet's cover.
 * An entry of mixed media ("RangeNum2") takes the place of the one with its number, and so does the text of a
 * tab ("MM_A0_Text"); without a value it only takes that off. With a new number it is added, each time; its
 * pages have no finishing of their own. The cover of a booklet has no number here. With "VP" the settings of
 * that virtual printer come first, on its device; a job with parts that are finished apart takes none.
 *   - `*jobId` is null: sends the source file as a new job with these settings, and writes its id. Nothing is
 *     sent with settings that the printer cannot take. A document that cannot be imposed stays on the server,
 *     held, until the host deletes it.
 *   - `*jobId` names a job: only the action.
 *   - `jobId` is null: settings and action go to the one job whose title is "Name". With several they are
 *     refused, and settings also for a job that the window shows read-only. Without such a job, an action has
 *     nothing to do, and succeeds.
 *     Type="PDFConvert" or "PDFPrint" hands the children <File Source="..." Output="..." Range="..."/> to the
 *     imposition plug-in. */
JP_API long JPW2DownloadJob(void* session, const wchar_t* ticket, wchar_t** jobId);

/* ---- The server ---- */

/* All that is known of the server, as XML. */
JP_API long JPW2GetServerData(void* session, wchar_t** document);
/* Waits. The connection itself, for the server frameworks; it stays the session's. */
JP_API long JPW2GetLumetraServerHandle(void* session, void** handle);
JP_API long JPW2GetServerFeatureValue(void* session, const wchar_t* feature, wchar_t** value);
/* JPW2_INFO_OEM_NAME needs the UI session. */
JP_API long JPW2GetServerInfo(void* session, JPSERVERINFO which, wchar_t** value);
JP_API long JPW2GetServerFontEncoding(void* session, int* encoding);
/* `ticket` is not read. */
JP_API long JPW2GetServerJobList(void* session, _SDMJobDataList** jobs, _JPWTicket* ticket);
/* These attributes of a job, fresh from the server. */
JP_API long JPW2GetJobInfo(void* session, const wchar_t* jobId, int count, const wchar_t** keys,
                           SDMKeyValueList** attributes);
JP_API long JPW2GetVPImposeTemplate(void* session, const wchar_t* virtualPrinter, SDMKeyValueList** settings);
/* A document that begins another session like this one. It holds the password. */
JP_API long JPW2GetServerHandle(void* session, wchar_t** connectionDocument);
/* Called inside JPWDisconnect. It may call again, but not end the session. It replaces the one before; null
 * removes it. */
JP_API long JPW2RegisterServerConnectionLostCallback(void* session, void (*callback)(void*), void* user);

/* ---- Jobs and the UI session ---- */

/* Waits. Adds the server's job of that id; with null, an empty one. A job that the server does not have gives
 * the server's code (sdm.h), and one that can't be added 1. The next window or UI session has all that were
 * added since the last; a window on settings without a job leaves them to the one after it. */
JP_API long JPW2NewJPJob(void* session, const wchar_t* jobId);
/* Waits. Begins the UI session for the jobs added so far. Until JPW2SetPICParentWnd gets null, the session
 * can't be ended. */
JP_API long JPW2PreparePICUI(void* session, void* parent, JP2_UI_FLAGS flags);
/* As is. */
JP_API long JPW2SetPICParentWnd(void* session, void* parent);
JP_API long JPW2CloseUISession(void* session);
/* Waits, and gives the code of a failed connection. `item` is what that dialog of jp2.h takes; it and
 * `result` may be null. */
JP_API long JPW2OpenMediaUI(void* session, void* parent, MEDIA_UI_TYPE type, int* item,
                            JPW_RETURN_VALUE* result);
JP_API long JPW2GetJobProperties(void* session, const wchar_t* jobId, SDMKeyValueList** settings);
JP_API long JPW2SetJobProperties(void* session, const wchar_t* jobId, const SDMKeyValueList* settings,
                                 bool* interactive);
JP_API long JPW2SetJobControlSetting(void* session, const wchar_t* jobId, const wchar_t* key,
                                     const wchar_t* value);
/* JP2UpdateImposeJob. */
JP_API long JPW2UpdateJob(void* session, const wchar_t* jobId, const SDMKeyValueList* settings);
/* JP2SaveImposeJob. */
JP_API long JPW2SaveJob(void* session, const wchar_t* jobId, const SDMKeyValueList* extraSettings);
/* Question. */
JP_API long JPW2ResetBooklet(void* session);

/* ---- What the printer offers. These and all below need the UI session. ---- */

/* Waits. The options of "*PageSize", and their JPGetSheetSizeInfo. Each out-pointer may be null. */
JP_API long JPW2GetPPDSheetInfo(void* session, SDMKeyValueList** pageSizes, wchar_t** defaultPageSize,
                                SDMKeyValueList** sheetSizes);
/* Waits. This and the next fail with JPW2_NO_CONTROL. */
JP_API long JPW2GetPPDControlInfo(void* session, const wchar_t* key, wchar_t** displayName,
                                  SDMKeyValueList** options, wchar_t** defaultValue);
JP_API long JPW2GetInstalledPPDControlInfo(void* session, const wchar_t* key, SDMKeyValueList** options,
                                           wchar_t** defaultValue);
/* As is. */
JP_API long JPW2GetZFoldPPDSheetSizeInfo(void* session, const wchar_t* pageSize, wchar_t** sheetSize,
                                         bool* isZFold);
/* JPW2_FAILED for yes, 0 for no. */
JP_API long JPW2IsOptionConstrained(void* session, const wchar_t* key, const wchar_t* option);
JP_API long JPW2GetControlOptionNames(void* session, int count, const wchar_t** keys, const wchar_t** options,
                                      SDMKeyValueList** names);
JP_API long JPW2GetControlConstraintFreeOptions(void* session, const wchar_t* key, const wchar_t* otherKey,
                                                SDMKeyValueList** options);

/* ---- Mixed media and covers ---- */

JP_API long JPW2ResetMixedMedia(void* session, bool zFold, int* mediaIds);
/* `flags` is 0 without mixed media; else the sum of 1 and, for what JPGetMixedMediaInfo affirms, in its order
 * 0x10, 0x4, 0x8, 0x2, 0x20, 0x40, 0x80, 0x100, 0x200. */
JP_API long JPW2GetMixedMediaInfo(void* session, int* flags);
JP_API long JPW2GetMixedMediaToolTips(void* session, int mediaId, const wchar_t* duplex, wchar_t** toolTip);
JP_API long JPW2SetMediaUIInfo(void* session, MEDIA_UI_INTENT intent, const wchar_t* range,
                               const wchar_t* duplex);
JP_API long JPW2SetMaxNumPapers(void* session, unsigned long count, bool sheets);
JP_API long JPW2SetCoversOn(void* session, bool on);
JP_API long JPW2GetCoversDefined(void* session, int* front, int* back);
JP_API long JPW2SetCoversDefined(void* session, int front, int back);
JP_API long JPW2SetChapterStarts(void* session, const wchar_t* pages);
JP_API long JPW2GetMediaRanges(void* session, SDMKeyValueList** ranges);
/* JP2SetMediaRanges, for many ranges and for one sheet. */
JP_API long JPW2SetSheetMediaRanges(void* session, const JPMMRange* ranges, unsigned long count, bool reset,
                                    const SDMKeyValueList* order);
JP_API long JPW2SetSheetMedia(void* session, int sheet, unsigned int mediaId);
JP_API long JPW2AddMediaRanges(void* session, const wchar_t* type, const wchar_t* range,
                               unsigned int* mediaIds);
JP_API long JPW2GetMMSetting(void* session, unsigned int mediaId, SDMKeyValueList** settings);
JP_API long JPW2SetMMSetting(void* session, const SDMKeyValueList* settings, int mediaId);
JP_API long JPW2GetMMProperties(void* session, const wchar_t* type, SDMKeyValueList** properties);
JP_API long JPW2GetMMRangeString(void* session, const int* pages, unsigned long count, bool separate,
                                 wchar_t** range);
JP_API long JPW2GetPageDuplexRange(void* session, wchar_t** range);
JP_API long JPW2SetPageDuplexRange(void* session, bool alsoPages);
JP_API long JPW2ResetTabNums(void* session, const int* numbers, const int* mediaIds);

/* ---- Tabs and the paper catalog: questions ---- */

JP_API long JPW2IsTabMedia(void* session, int mediaId);
JP_API long JPW2GetPDFTabMediaOptions(void* session, const wchar_t* key, SDMKeyValueList** options,
                                      int* selected);
JP_API long JPW2ChangingPDFTabMedia(void* session, const wchar_t* key, const wchar_t* value,
                                    const SDMKeyValueList* current, wchar_t** constrained,
                                    SDMKeyValueList** options, int* isPaperCatalog);
JP_API long JPW2IsMediaAvailable(void* session, const wchar_t* type);
JP_API long JPW2GetPaperCatalogItemIndex(void* session, const wchar_t* key, int* index);
JP_API bool JPW2GetPaperCatalogItemKey(void* session, int index, wchar_t** key);
JP_API long JPW2MixedMediaConstraintDuplex(void* session, int jobIndex, const wchar_t* duplex,
                                           wchar_t** reason);

/* ---- Finishing sets ---- */

JP_API long JPW2SetFinishSets(void* session, const JPFinishSet* set);
JP_API long JPW2GetFinishSets(void* session, SDMKeyValueList** sets);
/* As is, this and those below. */
JP_API long JPW2GetFinishSubGroups(void* session, SDMKeyValueList** subGroups);
JP_API long JPW2GetKeysInSubGroup(void* session, const wchar_t* subGroup, SDMKeyValueList** keys);
JP_API long JPW2GetFinishType(void* session, const wchar_t* key, const wchar_t* option,
                              JPW_FINISH_TYPE* type);
JP_API long JPW2GetFinishIDFromSettings(void* session, unsigned int* finishId,
                                        const SDMKeyValueList* settings, bool add);
JP_API long JPW2GetSettingsFromFinishID(void* session, unsigned int finishId, SDMKeyValueList** settings);
JP_API long JPW2GetMediaIDFromFinishID(void* session, int finishId, int* mediaId);
JP_API long JPW2CheckNonUIFinishingConstraints(void* session, int finishId, SDMKeyValueList* settings,
                                               int* limits);

/* ---- Kept for older hosts: they give 0 and write nothing ---- */

JP_API long JPW2GetPPDSheetInfoWithSource(void* session, SDMKeyValueList** pageSizes,
                                          wchar_t** defaultPageSize, SDMKeyValueList** sheetSizes,
                                          SDMKeyValueList** sources);
JP_API long JPW2IsPaperShortEdgeFeed(void* session, const wchar_t* media, bool* shortEdge);
JP_API long JPW2IsMixedMediaConstrained(void* session, const wchar_t* key, bool flag, bool* constrained);
JP_API long JPW2SetTabBlankPageKO(void* session, bool on);

/* ---- The same as a table, for callers that hold nothing else. It lives as long as its session. ---- */

struct JPW2PICFuncList {
    void* session;
    long (*JPW2GetServerData)(void* session, wchar_t** document);
    long (*JPW2GetPPDSheetInfo)(void* session, SDMKeyValueList** pageSizes, wchar_t** defaultPageSize,
                                SDMKeyValueList** sheetSizes);
    long (*JPW2GetPPDControlInfo)(void* session, const wchar_t* key, wchar_t** displayName,
                                  SDMKeyValueList** options, wchar_t** defaultValue);
    long (*JPW2GetServerJobList)(void* session, _SDMJobDataList** jobs, _JPWTicket* ticket);
    long (*JPW2GetLumetraServerHandle)(void* session, void** handle);
    long (*JPW2GetServerFeatureValue)(void* session, const wchar_t* feature, wchar_t** value);
    long (*JPW2GetServerInfo)(void* session, JPSERVERINFO which, wchar_t** value);
    long (*JPW2GetServerFontEncoding)(void* session, int* encoding);
    long (*JPW2JPFree)(void* block);
    long (*JPW2SDMFree)(void* block);
    long (*JPW2NewJPJob)(void* session, const wchar_t* jobId);
    long (*JPW2IsOptionConstrained)(void* session, const wchar_t* key, const wchar_t* option);
    long (*JPW2IsMixedMediaConstrained)(void* session, const wchar_t* key, bool flag, bool* constrained);
    long (*JPW2SetJobControlSetting)(void* session, const wchar_t* jobId, const wchar_t* key,
                                     const wchar_t* value);
    long (*JPW2SetJobProperties)(void* session, const wchar_t* jobId, const SDMKeyValueList* settings,
                                 bool* interactive);
    long (*JPW2GetVPImposeTemplate)(void* session, const wchar_t* virtualPrinter, SDMKeyValueList** settings);
    long (*JPW2GetJobProperties)(void* session, const wchar_t* jobId, SDMKeyValueList** settings);
    long (*JPW2GetJobInfo)(void* session, const wchar_t* jobId, int count, const wchar_t** keys,
                           SDMKeyValueList** attributes);
    long (*JPW2GetControlOptionNames)(void* session, int count, const wchar_t** keys, const wchar_t** options,
                                      SDMKeyValueList** names);
    long (*JPW2GetControlConstraintFreeOptions)(void* session, const wchar_t* key, const wchar_t* otherKey,
                                                SDMKeyValueList** options);
    long (*JPW2ResetMixedMedia)(void* session, bool zFold, int* mediaIds);
    long (*JPW2GetMixedMediaInfo)(void* session, int* flags);
    long (*JPW2GetMixedMediaToolTips)(void* session, int mediaId, const wchar_t* duplex, wchar_t** toolTip);
    long (*JPW2SetMediaUIInfo)(void* session, MEDIA_UI_INTENT intent, const wchar_t* range,
                               const wchar_t* duplex);
    long (*JPW2SetMaxNumPapers)(void* session, unsigned long count, bool sheets);
    long (*JPW2SetCoversOn)(void* session, bool on);
    long (*JPW2GetCoversDefined)(void* session, int* front, int* back);
    long (*JPW2SetCoversDefined)(void* session, int front, int back);
    long (*JPW2OpenMediaUI)(void* session, void* parent, MEDIA_UI_TYPE type, int* item,
                            JPW_RETURN_VALUE* result);
    long (*JPW2GetMMRangeString)(void* session, const int* pages, unsigned long count, bool separate,
                                 wchar_t** range);
    long (*JPW2SetSheetMedia)(void* session, int sheet, unsigned int mediaId);
    long (*JPW2SetSheetMediaRanges)(void* session, const JPMMRange* ranges, unsigned long count, bool reset,
                                    const SDMKeyValueList* order);
    long (*JPW2AddMediaRanges)(void* session, const wchar_t* type, const wchar_t* range,
                               unsigned int* mediaIds);
    long (*JPW2GetMMSetting)(void* session, unsigned int mediaId, SDMKeyValueList** settings);
    long (*JPW2GetMediaRanges)(void* session, SDMKeyValueList** ranges);
    long (*JPW2PreparePICUI)(void* session, void* parent, JP2_UI_FLAGS flags);
    long (*JPW2SetPICParentWnd)(void* session, void* parent);
    long (*JPW2SaveJob)(void* session, const wchar_t* jobId, const SDMKeyValueList* extraSettings);
    long (*JPW2UpdateJob)(void* session, const wchar_t* jobId, const SDMKeyValueList* settings);
    long (*JPW2CloseUISession)(void* session);
    long (*JPW2SetChapterStarts)(void* session, const wchar_t* pages);
    long (*JPW2RegisterServerConnectionLostCallback)(void* session, void (*callback)(void*), void* user);
    long (*JPW2GetPageDuplexRange)(void* session, wchar_t** range);
    long (*JPW2SetPageDuplexRange)(void* session, bool alsoPages);
    long (*JPW2ResetTabNums)(void* session, const int* numbers, const int* mediaIds);
    long (*JPW2IsTabMedia)(void* session, int mediaId);
    long (*JPW2ResetBooklet)(void* session);
    long (*JPW2MixedMediaConstraintDuplex)(void* session, int jobIndex, const wchar_t* duplex,
                                           wchar_t** reason);
    long (*JPW2GetFinishSubGroups)(void* session, SDMKeyValueList** subGroups);
    long (*JPW2GetKeysInSubGroup)(void* session, const wchar_t* subGroup, SDMKeyValueList** keys);
    long (*JPW2GetFinishType)(void* session, const wchar_t* key, const wchar_t* option,
                              JPW_FINISH_TYPE* type);
    long (*JPW2GetFinishIDFromSettings)(void* session, unsigned int* finishId,
                                        const SDMKeyValueList* settings, bool add);
    long (*JPW2GetSettingsFromFinishID)(void* session, unsigned int finishId, SDMKeyValueList** settings);
    long (*JPW2SetFinishSets)(void* session, const JPFinishSet* set);
    long (*JPW2GetFinishSets)(void* session, SDMKeyValueList** sets);
    long (*JPW2GetMediaIDFromFinishID)(void* session, int finishId, int* mediaId);
    long (*JPW2GetZFoldPPDSheetSizeInfo)(void* session, const wchar_t* pageSize, wchar_t** sheetSize,
                                         bool* isZFold);
    long (*JPW2GetInstalledPPDControlInfo)(void* session, const wchar_t* key, SDMKeyValueList** options,
                                           wchar_t** defaultValue);
    long (*JPW2CheckNonUIFinishingConstraints)(void* session, int finishId, SDMKeyValueList* settings,
                                               int* limits);
    long (*JPW2SetMMSetting)(void* session, const SDMKeyValueList* settings, int mediaId);
    long (*JPW2GetPDFTabMediaOptions)(void* session, const wchar_t* key, SDMKeyValueList** options,
                                      int* selected);
    long (*JPW2GetMMProperties)(void* session, const wchar_t* type, SDMKeyValueList** properties);
    long (*JPW2ChangingPDFTabMedia)(void* session, const wchar_t* key, const wchar_t* value,
                                    const SDMKeyValueList* current, wchar_t** constrained,
                                    SDMKeyValueList** options, int* isPaperCatalog);
    long (*JPW2IsMediaAvailable)(void* session, const wchar_t* type);
    long (*JPW2GetPaperCatalogItemIndex)(void* session, const wchar_t* key, int* index);
    bool (*JPW2GetPaperCatalogItemKey)(void* session, int index, wchar_t** key);
    long (*JPW2GetServerHandle)(void* session, wchar_t** connectionDocument);
    long (*JPW2SetTabBlankPageKO)(void* session, bool on);
    void* reserved;
    long (*JPW2GetPPDSheetInfoWithSource)(void* session, SDMKeyValueList** pageSizes,
                                          wchar_t** defaultPageSize, SDMKeyValueList** sheetSizes,
                                          SDMKeyValueList** sources);
    long (*JPW2IsPaperShortEdgeFeed)(void* session, const wchar_t* media, bool* shortEdge);
};

#ifdef __cplusplus
}
#endif

#endif
