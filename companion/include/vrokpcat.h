/* The paper catalog of a print server, its input trays, and single values of its system configuration.
 * Values, titles and tray names come as display strings of a locale; the locale "internal" gives the values
 * as the server holds them. The column "TrayNo" holds the numbers of the trays that are loaded with an entry.
 * lumetra_types.h tells the rules for results, tickets, outputs and memory. */
#ifndef VROKPCAT_H
#define VROKPCAT_H

#include "lumetra_types.h"

#ifdef __cplusplus
extern "C" {
#endif

LumetraResult PCAT_getVersionString(LumetraServerHandle* handle, char** version, LumetraNBTicket* ticket);
/* Changes with the catalog, not with the trays; never negative. */
LumetraResult PCAT_getChecksum(LumetraServerHandle* handle, int* checksum, LumetraNBTicket* ticket);
LumetraResult PCAT_getSysConfigProperty(LumetraServerHandle* handle, const char* name, char** value,
                                        LumetraNBTicket* ticket);
LumetraResult PCAT_getVisibleColumnNames(LumetraServerHandle* handle, const char* locale, char*** keys,
                                         char*** titles, int* count, LumetraNBTicket* ticket);
/* Keys of the printer description, without "*". */
LumetraResult PCAT_getPPDKeys(LumetraServerHandle* handle, char*** keys, int* count, LumetraNBTicket* ticket);
/* All entries. */
LumetraResult PCAT_getMIDs(LumetraServerHandle* handle, int** ids, char*** names, int* count,
                           LumetraNBTicket* ticket);
/* All families with the ids of their members. */
LumetraResult PCAT_getFMIDs(LumetraServerHandle* handle, int** ids, char*** names, LumetraPCFamily** members,
                            int* count, LumetraNBTicket* ticket);
/* One value per key of PCAT_getPPDKeys, empty where the entry has none. */
LumetraResult PCAT_getPPDValues(LumetraServerHandle* handle, int media, char*** values, int* count,
                                LumetraNBTicket* ticket);
LumetraResult PCAT_getInternalValueForMID(LumetraServerHandle* handle, int media, const char* column,
                                          char** value, LumetraNBTicket* ticket);
/* `count` columns in, one value per column out, null where there is none. */
LumetraResult PCAT_getRowForMID(LumetraServerHandle* handle, int media, const char* locale,
                                const char* const* columns, char*** values, int* count,
                                LumetraNBTicket* ticket);
/* Every entry with every column; `extra` is always null. */
LumetraResult PCAT_getPCDataBase(LumetraServerHandle* handle, const char* locale, int** ids, void** extra,
                                 char*** columns, LumetraPCRow** rows, int* rowCount, int* columnCount,
                                 LumetraNBTicket* ticket);
LumetraResult PCAT_getAllTrayInfo(LumetraServerHandle* handle, const char* locale, LumetraPCTray*** trays,
                                  int* count, LumetraNBTicket* ticket);

/* Each releases the whole array. */
void PCAT_freeTrayInfo(LumetraPCTray** trays, int count);
void PCAT_freeFamilyAttributes(LumetraPCFamily* families, int count);
void PCAT_freeRows(LumetraPCRow* rows, int count);

#ifdef __cplusplus
}
#endif

#endif
