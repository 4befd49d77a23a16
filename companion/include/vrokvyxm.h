/* Trusted connections, printer descriptions, dictionaries and the resources that a print server keeps:
 * presets, curve presets, control bars, finisher profiles. lumetra_types.h tells the rules for results,
 * tickets, outputs and memory. */
#ifndef VROKVYXM_H
#define VROKVYXM_H

#include "lumetra_types.h"

#ifdef __cplusplus
extern "C" {
#endif

/* Connects a trusted client without a password; the user may be empty. The time-out is in seconds. */
LumetraResult VYXM_connectUTF8(const char* address, const char* user, const char* client,
                               const char* clientKey, int timeout, int, LumetraServerHandle** handle,
                               LumetraNBTicket* ticket);
/* The same without a user, into a record of the caller, which stays the caller's. */
LumetraResult VYXM_connect(const char* address, int timeout, int, LumetraServerHandle* handle,
                           LumetraNBTicket* ticket);

/* Copies the device's printer description of a kind ("PPD", "pcl") and locale to the local path. */
LumetraResult VYXM_getPPDEx(LumetraServerHandle* handle, int device, const char* kind, const char* locale,
                            const char* local, LumetraNBTicket* ticket);
/* Server encoding. */
LumetraResult VYXM_dictRead(LumetraServerHandle* handle, const char* dictionary, const char* key,
                            char** value, LumetraNBTicket* ticket);
/* Keeps the caller's value when the job has no such id. */
LumetraResult VYXM_getPQMId(LumetraServerHandle* handle, const char* job, int* id, LumetraNBTicket* ticket);
/* What the server found out about the job's document (server encoding). */
LumetraResult VYXM_getJobPreparse(LumetraServerHandle* handle, const char* job, char*** keys, char*** values,
                                  int* count, LumetraNBTicket* ticket);

LumetraResult RESMAN_openSession(LumetraServerHandle* handle, LumetraSessionHandle* session,
                                 LumetraNBTicket* ticket);
LumetraResult RESMAN_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket);
/* The types, each with an empty set. */
LumetraResult RESMAN_getResourceTypes(LumetraSessionHandle* session, char*** types, LumetraAttributes*** sets,
                                      int* count, LumetraNBTicket* ticket);
/* The resources whose settings match the selection, with the settings that it names (server encoding). The
 * selection works as in JOBM_getJobListWithSelectedAttributes. */
LumetraResult RESMAN_getResourcesWithSelectedAttributes(LumetraSessionHandle* session, const char* type,
                                                        const LumetraAttributes* selection, char*** names,
                                                        LumetraAttributes*** sets, int* count,
                                                        LumetraNBTicket* ticket);
/* Server encoding, here and in the three functions that follow. */
LumetraResult RESMAN_getResourceSettings(LumetraSessionHandle* session, const char* type, const char* name,
                                         LumetraAttributes** set, LumetraNBTicket* ticket);
LumetraResult RESMAN_getResourceSetting(LumetraSessionHandle* session, const char* type, const char* name,
                                        const char* key, char** value, LumetraNBTicket* ticket);
/* -1004 when the name exists. */
LumetraResult RESMAN_createResource(LumetraSessionHandle* session, const char* type, const char* name,
                                    const LumetraAttributes* set, LumetraNBTicket* ticket);
/* Replaces all settings and keeps the attached files. */
LumetraResult RESMAN_editResourceSettings(LumetraSessionHandle* session, const char* type, const char* name,
                                          const LumetraAttributes* set, LumetraNBTicket* ticket);
/* Attaches a copy of the local file under the name `file`, in place of one of that name; the number becomes
 * 0. */
LumetraResult RESMAN_addFileEx(LumetraSessionHandle* session, const char* type, const char* name,
                               const char* local, int, const char* file, int* number,
                               LumetraNBTicket* ticket);
/* The same, but -2 when nothing of that name is attached. */
LumetraResult RESMAN_updateFileEx(LumetraSessionHandle* session, const char* type, const char* name,
                                  const char* file, int, const char* local, LumetraNBTicket* ticket);
LumetraResult RESMAN_getFileEx(LumetraSessionHandle* session, const char* type, const char* name,
                               const char* local, int, const char* file, LumetraNBTicket* ticket);
LumetraResult RESMAN_deleteFile(LumetraSessionHandle* session, const char* type, const char* name,
                                const char* file, LumetraNBTicket* ticket);

/* On a session of JOBM_openSession. */
LumetraResult SPECIAL_getEventsEx2(LumetraSessionHandle* session,
                                   void (*callback)(LumetraJobSummaryEvent*, void*), void* user,
                                   LumetraNBTicket* ticket);
LumetraResult SPECIAL_getUtilityEvents(LumetraServerHandle* handle,
                                       void (*callback)(LumetraUtilityEvent*, void*), void* user,
                                       LumetraNBTicket* ticket);

#ifdef __cplusplus
}
#endif

#endif
