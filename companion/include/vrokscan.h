/* Scan sessions of a print server. None can be opened, so closing one empties the record and answers -1.
 * lumetra_types.h tells the rules for results, tickets, outputs and memory. */
#ifndef VROKSCAN_H
#define VROKSCAN_H

#include "lumetra_types.h"

#ifdef __cplusplus
extern "C" {
#endif

LumetraResult SCAN_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket);

#ifdef __cplusplus
}
#endif

#endif
