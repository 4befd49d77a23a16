/* The masters of variable-data jobs as a tree: "Tessel", category, master number.
 * lumetra_types.h tells the rules for results, tickets, outputs and memory. */
#ifndef VROKGLOBOBJ_H
#define VROKGLOBOBJ_H

#include "lumetra_types.h"

#ifdef __cplusplus
extern "C" {
#endif

LumetraResult GLOBOBJ_openSession(LumetraServerHandle* handle, LumetraSessionHandle* session,
                                  LumetraNBTicket* ticket);
LumetraResult GLOBOBJ_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket);
/* The master numbers of a category, each once; a path that is no category's has none. */
LumetraResult GLOBOBJ_GetObjList(LumetraSessionHandle* session, const LumetraObjPath* path,
                                 LumetraObjList** list, LumetraNBTicket* ticket);
LumetraResult GLOBOBJ_FreeList(LumetraServerHandle* handle, LumetraObjList* list, LumetraNBTicket* ticket);
/* The jobs that are masters of a number. */
LumetraResult GLOBOBJ_GetJobsEx2(LumetraSessionHandle* session, const LumetraObjPath* path,
                                 LumetraObjJobs** jobs, LumetraNBTicket* ticket);
LumetraResult GLOBOBJ_FreeJobsEx2(LumetraServerHandle* handle, LumetraObjJobs* jobs, LumetraNBTicket* ticket);
/* 0 when the job of this number is a master, else -2. */
LumetraResult GLOBOBJ_JobIsMasterEx(LumetraServerHandle* handle, int number, LumetraNBTicket* ticket);
/* Releases a path's texts and array, which the caller made with lumetra_calloc, and zeroes the record. */
LumetraResult GLOBOBJ_FreePath(LumetraServerHandle* handle, LumetraObjPath* path, LumetraNBTicket* ticket);

#ifdef __cplusplus
}
#endif

#endif
