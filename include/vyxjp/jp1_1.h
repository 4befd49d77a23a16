/* The inner interface of Job Properties: for print drivers, and for hosts that hold their own connection.
 *
 * Plain C. Every function belongs on the host's main thread.
 *
 * Order of calls:
 *   SDMAllocateFuncList (clear the table, set version 24); SDMInitialize (it blocks without a ticket);
 *   JP1_1BeginSession;
 *   for each job SDMGetJobProperties and JP1_1SetJobKeyValues; the key and tab lists, where wanted;
 *   JP1_1OpenUI, or for a view in the host's window JP1_1CreateDrvUI, JP1_1SaveDrvUI, JP1_1DestroyDrvUI;
 *   JP1_1GetJobCount; for each job JP1_1GetJobKeyValues, SDMSaveJobProperties, JP1_1Free;
 *   JP1_1EndSession; SDMTerminate; SDMDeAllocateFuncList; at the end JP1_1DllEnd and SDMDllEnd.
 *
 * A connection of SDMInitialize is a driver's, and a driver serves the first printer of its server: every
 * window shows that one. A job whose "device index" is not 0 would get settings that its own printer lacks,
 * so hand in none.
 *
 * Results are JP_OK or JP_FAILED unless a function says otherwise. A `server` that names none, a `slot`
 * without a session or a missing out-pointer gives JP_FAILED (false, for a question). Lists that a host
 * passes stay its own; texts and lists that it is handed it frees with JP1_1Free. Keys that a host gets have
 * no "*"; those that it passes may have one, and JP1_1IsBookletKey needs it.
 */
#ifndef VYXJP_JP1_1_H
#define VYXJP_JP1_1_H

#include "jptypes.h"
#include "sdm.h"

#ifdef __cplusplus
extern "C" {
#endif

#define JP_OK 0L
#define JP_FAILED 1L

/* ---- Servers ---- */

/* Reads all that the table's server knows, and blocks meanwhile; it gives up after ten seconds without an
 * answer. `server` is written, and must be ended, also when that fails. It is a small number, so null is a
 * good one; after the end of its server it goes to the next. The table must outlive it. */
JP_API long JP1_1BeginSession(SDMFuncList* table, void** server);
/* False only while the server is being read. */
JP_API bool JP1_1IsServerReady(void* server);
/* Ends the server's UI sessions too. JP_FAILED while its window runs; JP_OK for a server that is none. */
JP_API long JP1_1EndSession(void* server);
/* Removes what the library added to the toolkit; while a server is left, that waits for its end. Always
 * JP_OK. */
JP_API long JP1_1DllEnd(void);
/* Hands in a newer server-data document; the next window shows it. */
JP_API long JP1_1SetServerData(void* server, const wchar_t* document);
/* Tells the server's UI sessions that the connection is gone. Always JP_OK. */
JP_API long setDisConnectServer(void* server);

/* ---- Windows ---- */

/* Runs the window on the server's jobs and returns when it has closed; `code` says how. JP_FAILED when the
 * server failed to load, all ten slots are taken, there is no display, the settings could not be kept, or the
 * first job's printer is unknown, which the user is told. */
JP_API long JP1_1OpenUI(void* server, JPUIInfo* info, JPUIScope scope, void* parent, JPRETURN_CODE* code);

/* Builds the view of JP_SCOPE_EMBEDDED inside `parent`, an empty container that stands in a window already
 * and stays in that one, and returns at once. The result tells whether the view stands; `code` is
 * JP_RETURN_CANCELLED in either case. One view at a time. It is made for 780 by 750 pixels, and takes
 * whatever room the host gives the container; below 480 by 360 its edge is cut off. It goes on without a
 * message when the server is lost. */
JP_API long JP1_1CreateDrvUI(void* server, JPUIInfo* info, JPUIScope scope, void* parent,
                             JPRETURN_CODE* code);
/* Takes the view's settings into the jobs, unless they were printed from it. */
JP_API long JP1_1SaveDrvUI(void);
/* Before or after the host destroys the container. JP_FAILED, and the view stays, while one of its dialogs
 * runs, and while it tells the host of a change; JP_OK also when there is none. */
JP_API long JP1_1DestroyDrvUI(void);

/* True when all that was typed in the server's open window is valid. */
JP_API bool JP1_1ValidateSettings(void* server);
/* Sets these in the server's open window, as its user would; without one, in its first UI session. What the
 * first job's printer lacks is passed over, as are mixed media and the inks that are in the printer (jp2.h);
 * a job of another printer takes only what its own one offers: the result is JP_OK all the same.
 * JP2SetJobControlSetting sets a single job, and says whether it has. */
JP_API long JP1_1SetJobControlsSettings(void* server, const SDMKeyValueList* settings);
/* Without `showUI`: true when other settings of that job stand against the pair. With it the pair is set,
 * the user settles a conflict, and true means that the jobs were saved. */
JP_API bool IsKeyValueConstrained(void* server, void* parent, JPUIScope scope, const SDMKeyValue* pair,
                                  int jobIndex, bool showUI);

/* A cleared list for the host to fill. It stays the host's: unregister it, then destroy it. */
JP_API long JP1_1CreateNotificationList(JPNotificationList** list);
JP_API long JP1_1DestroyNotificationList(JPNotificationList** list);
/* Both need a UI session of the server. The open window tells of its changes; without one, the first UI
 * session does. A second list takes the place of the first. */
JP_API long JP1_1RegisterNotificationList(void* server, JPNotificationList* list);
JP_API long JP1_1UnRegisterNotificationList(void* server);

/* A read-only list of settings inside `parent`; it takes a slot until it is deleted. `groups` is, for each
 * group, a pair (key, name), pairs (label, text), and a pair of two empty texts. With null it shows the
 * server's first job. `summary` receives a wxWindow*. */
JP_API long JP1_1CreateSummaryUI(void* server, void* parent, JPUIInfo* info, JPUIScope scope,
                                 const SDMKeyValueList* groups, void** summary);
/* `settings` are pairs (label or key, text); null reads the first job again. */
JP_API long JP1_1UpdateSummaryUI(void* server, void* summary, const SDMKeyValueList* settings);
JP_API long JP1_1DeleteSummaryUI(void* summary);

/* ---- UI sessions without a window, for the functions of jp2.h ---- */

/* Loads the server's jobs into a new UI session. `slot` receives 0 to 9, or -1. `info` may be null. */
JP_API long JP1_1BeginUISession(void* server, JPUIInfo* info, JPUIScope scope, int* slot);
/* The same as an application without `info`. Where `slot` names a session of this server already, that one
 * takes the jobs that were added since; so it must be -1 before the first call. */
JP_API long JPCreateUISession(void* server, int* slot);
/* Takes the session's settings into its jobs. Nothing goes to the print server. */
JP_API long JPSaveJobs(int slot);
/* JP_FAILED while the session's window runs; JP_OK for a slot without a session. */
JP_API long JP1_1DeleteUISession(int slot);

/* ---- Jobs ---- */

/* Adds one job; null adds an empty one. The next window or UI session takes all that were added since the
 * last one began, also if it then fails; where there are none, it gets those of the last once more. Several
 * may edit one job: each save carries what its own session has changed. The functions below work on the jobs
 * that were added, taken or saved last.
 * A driver's window applies the server preset that a job names ("PresetName") once more. So a host that
 * changes settings in the list itself takes that name out. */
JP_API long JP1_1SetJobKeyValues(void* server, const SDMKeyValueList* settings);
JP_API long JP1_1GetJobCount(void* server, unsigned long* count);
/* Either out-pointer may be null. After a window that saves only changes, these are the changes. */
JP_API long JP1_1GetJobKeyValues(void* server, int jobIndex, wchar_t** jobId, SDMKeyValueList** settings);

/* The values are the watermark records; the keys count them. A job knows its watermark by the place in this
 * list alone, from 1 ("QZ_WATERMARK"). When the user has deleted one, those behind it move up: a host that
 * keeps one list for many jobs then corrects the number in the others. */
JP_API long JP1_1GetWatermarks(void* server, SDMKeyValueList** watermarks);
JP_API long JP1_1SetWatermarks(void* server, const SDMKeyValueList* watermarks);

/* Lists of the first job, which must have been added before. Only the keys count; a setter replaces the
 * whole list. Which window heeds which:
 *
 *   List               Windows                      What they do
 *   read-only keys     all                          the settings are gray; the list replaces the locked keys
 *   veiled keys        all                          the settings are not there
 *   locked keys        virtual printer, preset,     each setting shows its lock, which the user can open
 *                      customization tool
 *                      driver                       the settings are open, but presets and resets leave them
 *   hidden keys, and   customization tool           settings and pages are marked; the user can change it
 *   both kinds of tabs
 */
JP_API long JP1_1GetJobLockedKeys(void* server, SDMKeyValueList** keys);
JP_API long JP1_1SetJobLockedKeys(void* server, const SDMKeyValueList* keys);
JP_API long JP1_1GetJobHiddenKeys(void* server, SDMKeyValueList** keys);
JP_API long JP1_1SetJobHiddenKeys(void* server, const SDMKeyValueList* keys);
JP_API long JP1_1GetJobLockedTabs(void* server, SDMKeyValueList** tabs);
JP_API long JP1_1SetJobLockedTabs(void* server, const SDMKeyValueList* tabs);
JP_API long JP1_1GetJobHiddenTabs(void* server, SDMKeyValueList** tabs);
JP_API long JP1_1SetJobHiddenTabs(void* server, const SDMKeyValueList* tabs);
JP_API long JP1_1SetJobVeiledKeys(void* server, const SDMKeyValueList* keys);
JP_API long JPSetJobReadOnlyKeys(void* server, const SDMKeyValueList* keys);

JP_API bool JP1_1IsBookletKey(void* server, const wchar_t* key);

/* ---- Memory; from any thread ---- */

/* JP_FAILED for a size of 0. */
JP_API long JP1_1Alloc(void** block, size_t size);
/* Frees a block with all that it owns and clears the pointer. JP_FAILED when there is none. */
JP_API long JP1_1Free(void** block);

#ifdef __cplusplus
}
#endif

#endif
