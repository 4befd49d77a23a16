/* Classes of features that a print server has set up.
 * lumetra_types.h tells the rules for results, tickets, outputs and memory. */
#ifndef VROKGASETUP_H
#define VROKGASETUP_H

#include "lumetra_types.h"

#ifdef __cplusplus
extern "C" {
#endif

LumetraResult GA_openSession(LumetraServerHandle* handle, LumetraSessionHandle* session,
                             LumetraNBTicket* ticket);
LumetraResult GA_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket);
LumetraResult GA_getFeatureClassValue(LumetraSessionHandle* session, const char* className, const char* name,
                                      char*** values, int* count, LumetraNBTicket* ticket);

#ifdef __cplusplus
}
#endif

#endif
