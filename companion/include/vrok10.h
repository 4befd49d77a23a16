/* Connections, tickets, devices, attributes, display strings, jobs, files and users of a print server.
 * lumetra_types.h tells the rules for results, tickets, outputs and memory. */
#ifndef VROK10_H
#define VROK10_H

#include "lumetra_types.h"

#include <stddef.h>

#ifdef __cplusplus
extern "C" {
#endif

/* ---- Memory and result texts ---- */

/* A zeroed block, or null. */
void* lumetra_calloc(size_t count, size_t size);
void lumetra_free(void* block);
/* Releases the texts below count, then the list. */
void freeStringList(char** list, int count);
/* Releases a set that a framework returned, nested sets included. */
void freeLumetraAttributes(LumetraAttributes* set);
/* An English text that is never released; "unknown result" for a code without one. */
const char* trpc_enum_LumetraResult_get_description(int result);

/* ---- Connections ---- */

/* Connects with user and password: -9 for an unknown server, -3 for a refused user. The time-out is in
 * seconds; 0 or less stands for 30. */
LumetraResult INIT_connectUTF8(const char* address, const char* user, const char* password,
                               const char* client, const char* clientKey, const char* tag, int, int,
                               int timeout, int, int, LumetraServerHandle** handle, LumetraNBTicket* ticket);
/* The same into a record of the caller, which stays the caller's and is left alone on failure. */
LumetraResult INIT_connectToNonStandardServer(const char* address, const char* user, const char* password,
                                              const char* tag, int, int, int timeout,
                                              LumetraServerHandle* handle, LumetraNBTicket* ticket);
/* Both end the connection with its sessions, operations and subscriptions, also a lost one, and release the
 * handle when a connect allocated it. */
LumetraResult INIT_disconnect(LumetraServerHandle* handle, LumetraNBTicket* ticket);
LumetraResult INIT_disconnectFromServer(LumetraServerHandle* handle, LumetraNBTicket* ticket);
/* The time-out of every later call on the connection, in seconds; 0 or less stands for 30. */
LumetraResult INIT_setTimeout(LumetraServerHandle* handle, int seconds, LumetraNBTicket* ticket);
LumetraResult INIT_getTimeout(LumetraServerHandle* handle, int* seconds, LumetraNBTicket* ticket);
/* 0 for a connection that was not ended, also for a lost one. */
LumetraResult INIT_handleIsValid(LumetraServerHandle* handle, LumetraNBTicket* ticket);
LumetraResult INIT_serverIsReady(LumetraServerHandle* handle, LumetraNBTicket* ticket);
/* Makes the ticket a monitor: the callback that NB_registerCallback gives it runs when the connection is
 * lost. */
LumetraResult INIT_monitorServer(LumetraServerHandle* handle, int interval, int limit,
                                 LumetraNBTicket* ticket);

/* ---- Tickets ---- */

/* Progress from 0 to 100, and the result: -101 while the operation runs, and always for a subscription.
 * Returns 0, or -1 when the ticket or an output is null. */
LumetraResult NB_checkTicket(LumetraNBTicket* ticket, float* percent, void*, LumetraResult* result);
/* Ends the ticket's operation or subscription and zeroes the record. No callback of the subscription runs
 * any more when this returns, unless it is called from that callback or the callback takes over 5 seconds. */
LumetraResult NB_cancel_block_destroy(LumetraNBTicket* ticket);
/* The callback of a monitor; it gets the server's address. -1 for any other ticket. */
LumetraResult NB_registerCallback(LumetraNBTicket* ticket, void* user, void (*callback)(char* address));

/* ---- Discovery ---- */

/* The address `from` as a list of one when it is a server's, else an empty list. */
LumetraResult DISCOV_getVexonListEx(int timeout, char*** list, int* count, const char* from, const char* to,
                                    LumetraNBTicket* ticket);
LumetraResult DISCOV_freeVexonList(char*** list, int count, LumetraNBTicket* ticket);
LumetraResult DISCOV_isHostLocal(const char* host, int* local, LumetraNBTicket* ticket);

/* ---- Server ---- */

LumetraResult SERVER_getInfo(LumetraServerHandle* handle, LumetraServerInfo** info, LumetraNBTicket* ticket);
LumetraResult SERVER_freeInfo(LumetraServerHandle* handle, LumetraServerInfo* info, LumetraNBTicket* ticket);
LumetraResult SERVER_getNumRips(LumetraServerHandle* handle, int* count, LumetraNBTicket* ticket);
LumetraResult SERVER_getRipInfo(LumetraServerHandle* handle, int index, LumetraRipInfo** info,
                                LumetraNBTicket* ticket);
LumetraResult SERVER_freeRipInfo(LumetraServerHandle* handle, LumetraRipInfo* info, LumetraNBTicket* ticket);
/* Bytes. */
LumetraResult SERVER_getDiskInfo(LumetraServerHandle* handle, int64_t* freeBytes, int64_t* totalBytes,
                                 LumetraNBTicket* ticket);
/* Month from 1, year counted from 2000. */
LumetraResult SERVER_getSystemDate(LumetraServerHandle* handle, int* month, int* day, int* year,
                                   LumetraNBTicket* ticket);
LumetraResult SERVER_getSystemTime(LumetraServerHandle* handle, int* hour, int* minute,
                                   LumetraNBTicket* ticket);
LumetraResult SERVER_getEventsEx(LumetraServerHandle* handle, void (*callback)(LumetraServerEvent*, void*),
                                 void* user, LumetraNBTicket* ticket);

LumetraResult FEAT_getFeatureList(LumetraServerHandle* handle, char*** names, char*** values, int* count,
                                  LumetraNBTicket* ticket);
/* The installed options; -100 when the server does not tell them. */
LumetraResult FEAT_getFeatureOptions(LumetraServerHandle* handle, char*** names, char*** values, int* count,
                                     LumetraNBTicket* ticket);

/* ---- Devices, by index ---- */

LumetraResult DEV_getNumDevices(LumetraServerHandle* handle, int* count, LumetraNBTicket* ticket);
LumetraResult DEV_getDeviceNameList(LumetraServerHandle* handle, char*** names, int* count,
                                    LumetraNBTicket* ticket);
LumetraResult DEV_getPrettyDeviceNameList(LumetraServerHandle* handle, char*** names, int* count,
                                          LumetraNBTicket* ticket);
LumetraResult DEV_getInfo(LumetraServerHandle* handle, int device, LumetraDeviceInfo** info,
                          LumetraNBTicket* ticket);
LumetraResult DEV_freeInfo(LumetraServerHandle* handle, LumetraDeviceInfo* info, LumetraNBTicket* ticket);
/* The status and the error message, null for an empty one (server encoding). */
LumetraResult DEV_getMessages(LumetraServerHandle* handle, int device, char** status, char** error,
                              LumetraNBTicket* ticket);
/* The messages that are not empty: kinds 76 (status) and 77 (error) with keys of display strings in UTF-8
 * from the feature "UTF8_VERSION" 3 on, else 51 and 52 with texts in the server's encoding. */
LumetraResult DEV_getCurrentEvents2(LumetraServerHandle* handle, int device, int** kinds, char*** texts,
                                    int* count, int, LumetraNBTicket* ticket);
LumetraResult DEV_getEventsEx(LumetraServerHandle* handle, void (*callback)(LumetraDeviceEvent*, void*),
                              void* user, LumetraNBTicket* ticket);
LumetraResult DEV_getEvents2(LumetraServerHandle* handle, void (*callback)(LumetraDeviceEvent*, void*),
                             void* user, void*, LumetraNBTicket* ticket);

/* ---- Attributes: keys, values and defaults of a device ---- */

LumetraResult ATTR_openSession(LumetraServerHandle* handle, LumetraSessionHandle* session,
                               LumetraNBTicket* ticket);
LumetraResult ATTR_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket);
/* The key's record (server encoding); the text is always null. */
LumetraResult ATTR_getAttributeKey(LumetraSessionHandle* session, int device, const char* key,
                                   LumetraAttrKey** record, char** text, LumetraNBTicket* ticket);
LumetraResult ATTR_freeKey(const void*, LumetraAttrKey* key, LumetraNBTicket* ticket);
/* The names of the keys of a scope, with as many empty texts; `words` is always null. */
LumetraResult ATTR_getAttributeKeys(LumetraSessionHandle* session, int device, const char* scope,
                                    char*** keys, char*** texts, int** words, int* count,
                                    LumetraNBTicket* ticket);
/* The same keys as records (server encoding); `texts` is an array of as many nulls, to be released with
 * lumetra_free. */
LumetraResult ATTR_getAttributeKeysEx(LumetraSessionHandle* session, int device, const char* flag,
                                      LumetraAttrKey*** keys, char*** texts, int* count,
                                      LumetraNBTicket* ticket);
/* Values with their flag words (server encoding). */
LumetraResult ATTR_getAttributeValues(LumetraSessionHandle* session, int device, const char* key,
                                      char*** values, int** flags, int* count, LumetraNBTicket* ticket);
/* Server encoding, here and in the two functions that follow. */
LumetraResult ATTR_getDefault(LumetraSessionHandle* session, int device, const char* key, char** value,
                              LumetraNBTicket* ticket);
/* One value per key, null for an unknown one; an empty list when none is known. */
LumetraResult ATTR_getMultipleDefaults(LumetraSessionHandle* session, int device, const char* const* keys,
                                       char*** values, int keyCount, int* count, LumetraNBTicket* ticket);
/* The same; `extra` is always null. */
LumetraResult ATTR_getAvailableDefaults(LumetraSessionHandle* session, int device, const char* const* keys,
                                        char*** values, void** extra, int keyCount, int* count,
                                        LumetraNBTicket* ticket);
LumetraResult ATTR_getEventsEx(LumetraServerHandle* handle, void (*callback)(LumetraAttrEvent*, void*),
                               void* user, LumetraNBTicket* ticket);

/* ---- Display strings ---- */

/* -34 for a locale that the server lacks, -35 for an unknown encoding; an empty one is the server's. The
 * texts of the session come in that encoding. */
LumetraResult LOCL_openSession(LumetraServerHandle* handle, int device, const char* locale,
                               const char* encoding, LumetraSessionHandle* session, LumetraNBTicket* ticket);
LumetraResult LOCL_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket);
LumetraResult LOCL_getString(LumetraSessionHandle* session, const char* key, char** text,
                             LumetraNBTicket* ticket);
LumetraResult LOCL_getStringWithContext(LumetraSessionHandle* session, const char* context, const char* key,
                                        char** text, LumetraNBTicket* ticket);
/* `count` pairs in, one text per pair out, null where there is none. */
LumetraResult LOCL_getStringsWithContext(LumetraSessionHandle* session, const char* const* contexts,
                                         const char* const* keys, char*** texts, int* count,
                                         LumetraNBTicket* ticket);
LumetraResult LOCL_cacheStrings(LumetraSessionHandle* session, LumetraNBTicket* ticket);
/* Always -100 and three nulls. */
LumetraResult LOCL_getTree(LumetraSessionHandle* session, void**, void**, void**, LumetraNBTicket* ticket);
LumetraResult LOCL_getDefaultEncoding(LumetraServerHandle* handle, char** name, LumetraNBTicket* ticket);
LumetraResult LOCL_getDefaultLocale(LumetraServerHandle* handle, char** name, LumetraNBTicket* ticket);

/* ---- Fonts ---- */

LumetraResult FONT_openSession(LumetraServerHandle* handle, LumetraSessionHandle* session,
                               LumetraNBTicket* ticket);
LumetraResult FONT_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket);
/* The device's fonts that are offered in one of the formats (a sum of bits); 0 and -1 stand for all. */
LumetraResult FONT_getFontList(LumetraSessionHandle* session, int device, int format, int,
                               LumetraFontInfo** fonts, int* count, LumetraNBTicket* ticket);
LumetraResult FONT_freeFontList(LumetraServerHandle* handle, LumetraFontInfo* fonts, LumetraNBTicket* ticket);

/* ---- Jobs ---- */

/* Buffers that callers hand in, in bytes. */
enum { LUMETRA_JOB_ID_SIZE = 64, LUMETRA_PREVIEW_NAME_SIZE = 256, LUMETRA_NEW_JOB_ID_SIZE = 128 };

LumetraResult JOBM_openSession(LumetraServerHandle* handle, LumetraSessionHandle* session,
                               LumetraNBTicket* ticket);
LumetraResult JOBM_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket);
LumetraResult JOBM_getNumJobs(LumetraSessionHandle* session, int* count, LumetraNBTicket* ticket);
/* The ids of at most `max` jobs from a position on, into that many buffers of LUMETRA_JOB_ID_SIZE. */
LumetraResult JOBM_getJobList(LumetraSessionHandle* session, int start, int max, char** ids, int* count,
                              LumetraNBTicket* ticket);
/* Of the jobs at those positions the ones that match the selection, with the attributes that it names (server
 * encoding). An entry with a value must match, ignoring case; one without, or with an empty one, only names
 * an attribute; a null selection matches and names all. */
LumetraResult JOBM_getJobListWithSelectedAttributes(LumetraSessionHandle* session, int start, int max,
                                                    char** ids, const LumetraAttributes* selection,
                                                    LumetraAttributes*** sets, int* count,
                                                    LumetraNBTicket* ticket);
/* Server encoding, here and in the next function; there "ID" comes first. */
LumetraResult JOBM_getJobAttribute(LumetraSessionHandle* session, const char* job, const char* key,
                                   char** value, LumetraNBTicket* ticket);
LumetraResult JOBM_getJobAttributes(LumetraSessionHandle* session, const char* job, LumetraAttributes** set,
                                    LumetraNBTicket* ticket);
/* One entry with the asked key: a value, or a nested set when the server holds several. */
LumetraResult JOBM_getJobKeyAttributes(LumetraSessionHandle* session, const char* job, const char* key,
                                       LumetraAttributes** set, LumetraNBTicket* ticket);
/* Writes each entry; a null or empty value removes the attribute (server encoding). */
LumetraResult JOBM_setJobAttributes(LumetraSessionHandle* session, const char* job,
                                    const LumetraAttributes* set, LumetraNBTicket* ticket);
/* On each job in order; an unknown one ends the call with -2, the jobs before it are done. */
LumetraResult JOBM_performAction(LumetraSessionHandle* session, const char* const* jobs, int count,
                                 LumetraJobAction action, LumetraNBTicket* ticket);
LumetraResult JOBM_recallAndRerip(LumetraSessionHandle* session, const char* job, int, int,
                                  LumetraNBTicket* ticket);
LumetraResult JOBM_unarchiveJob(LumetraSessionHandle* session, const char* job, char** newId,
                                LumetraNBTicket* ticket);
LumetraResult JOBM_getNumPages(LumetraSessionHandle* session, const char* job, int* count,
                               LumetraNBTicket* ticket);
/* The server path of a page's image (pages from 1), into a buffer of LUMETRA_PREVIEW_NAME_SIZE. */
LumetraResult JOBM_getPreviewFilename(LumetraSessionHandle* session, const char* job, int page, int, int, int,
                                      double, int, char* name, LumetraNBTicket* ticket);
LumetraResult JOBM_getPreviewFilename2(LumetraSessionHandle* session, const char* job, int page, int, int,
                                       int, double, int, char* name, int* orientation,
                                       LumetraNBTicket* ticket);
/* Events of the jobs that match the selection; with `present` not 0 the jobs that exist come first. */
LumetraResult JOBM_getFilteredEvents(LumetraSessionHandle* session, int present, int,
                                     const LumetraAttributes* selection,
                                     void (*callback)(LumetraJobEvent*, void*), void* user,
                                     LumetraNBTicket* ticket);

LumetraResult ACCT_openSession(LumetraServerHandle* handle, LumetraSessionHandle* session,
                               LumetraNBTicket* ticket);
LumetraResult ACCT_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket);
LumetraResult ACCT_getEventsWithSelectedAttributes(LumetraSessionHandle* session,
                                                   void (*callback)(LumetraExtendedAccountingEvent*, void*),
                                                   void* user, const LumetraAttributes* selection,
                                                   LumetraNBTicket* ticket);

/* Sends a local file as a new job: open, ask the id, write, close. The job appears at the close when its file
 * arrived whole; else nothing of it stays. */
LumetraResult DL_openSession(LumetraServerHandle* handle, const char* queue, const char* name,
                             const char* user, LumetraSessionHandle* session, LumetraNBTicket* ticket);
/* Into a buffer of LUMETRA_NEW_JOB_ID_SIZE. */
LumetraResult DL_getJobID(LumetraSessionHandle* session, char* id, LumetraNBTicket* ticket);
LumetraResult DL_writeFile(LumetraSessionHandle* session, const char* path, LumetraNBTicket* ticket);
LumetraResult DL_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket);

/* ---- The server's files ---- */

LumetraResult FT_openSession(LumetraServerHandle* handle, LumetraSessionHandle* session,
                             LumetraNBTicket* ticket);
LumetraResult FT_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket);
LumetraResult FT_fileExists(LumetraSessionHandle* session, const char* remote, int* exists,
                            LumetraNBTicket* ticket);
/* A local file is the old or the whole new one, never a part. */
LumetraResult FT_getFile(LumetraSessionHandle* session, const char* remote, const char* local,
                         LumetraNBTicket* ticket);
LumetraResult FT_getFileEx(LumetraSessionHandle* session, const char* remote, const char* local, int,
                           LumetraNBTicket* ticket);
LumetraResult FT_putFile(LumetraSessionHandle* session, const char* remote, const char* local,
                         LumetraNBTicket* ticket);
LumetraResult FT_delete(LumetraSessionHandle* session, const char* remote, LumetraNBTicket* ticket);
/* Deletes a folder with its content; -1 for the root. */
LumetraResult FT_rmrfdir(LumetraSessionHandle* session, const char* remote, LumetraNBTicket* ticket);
/* Flags: LUMETRA_ENTRY_DRIVE for a folder of the root, LUMETRA_ENTRY_OTHER for anything else. */
LumetraResult FT_dirList(LumetraSessionHandle* session, const char* remote, LumetraDirList** list,
                         LumetraNBTicket* ticket);
LumetraResult FT_freeDirList(LumetraServerHandle* handle, LumetraDirList* list, LumetraNBTicket* ticket);

/* ---- Logical printers ---- */

LumetraResult LP_openSession(LumetraServerHandle* handle, LumetraSessionHandle* session,
                             LumetraNBTicket* ticket);
LumetraResult LP_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket);
/* Later lists of this session include the hidden printers. */
LumetraResult LP_enableHiddenLogicalPrinters(LumetraSessionHandle* session, LumetraNBTicket* ticket);
LumetraResult LP_getNumLogicalPrinters(LumetraSessionHandle* session, int* count, LumetraNBTicket* ticket);
LumetraResult LP_getLogicalPrinterNameList(LumetraSessionHandle* session, char*** names, int* count,
                                           LumetraNBTicket* ticket);
/* Server encoding, here and in the next function. */
LumetraResult LP_getLogicalPrinterAttributesList(LumetraSessionHandle* session, LumetraAttributes*** sets,
                                                 char*** names, int* count, LumetraNBTicket* ticket);
/* One printer's set, hidden or not. */
LumetraResult LP_getAttributes(LumetraSessionHandle* session, const char* name, LumetraAttributes** set,
                               LumetraNBTicket* ticket);

/* ---- Users ---- */

LumetraResult AUTH_openSession(LumetraServerHandle* handle, LumetraSessionHandle* session,
                               LumetraNBTicket* ticket);
LumetraResult AUTH_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket);
/* 0, or -3. */
LumetraResult AUTH_verifyPasswordUTF8(LumetraServerHandle* handle, const char* user, const char* password,
                                      LumetraNBTicket* ticket);
/* -3 for an unknown user. */
LumetraResult AUTH_getUserRights(LumetraSessionHandle* session, const char* user, char*** names, int* count,
                                 LumetraNBTicket* ticket);
/* The name of a directory user: domain, backslash, user; the user alone for an empty domain. */
LumetraResult AUTH_setLdapNameEx(const char* user, const char* domain, char** name);

#ifdef __cplusplus
}
#endif

#endif
