/* Color services of a print server: profiles, device links, calibration data, and the color settings of its
 * devices. The COLR_, ICCM_ and DSET_ functions return an e_color_status and share the sessions of
 * COLR_openSession.
 * lumetra_types.h tells the rules for results, tickets, outputs and memory. */
#ifndef VROKVYX_COLOR_H
#define VROKVYX_COLOR_H

#include "lumetra_types.h"

#ifdef __cplusplus
extern "C" {
#endif

/* The device by name or pretty name, here and in the other open functions. */
e_color_status COLR_openSession(LumetraServerHandle* handle, const char* device, const char* kind,
                                const char* access, const char* locale, const char* user,
                                const char* password, LumetraSessionHandle* session, LumetraNBTicket* ticket);
e_color_status COLR_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket);
e_color_status COLR_getProperty(LumetraSessionHandle* session, const char* name, char** value,
                                LumetraNBTicket* ticket);
/* A list of texts by name, from both functions. */
e_color_status COLR_getProperties(LumetraSessionHandle* session, const char* name, char*** values, int* count,
                                  LumetraNBTicket* ticket);
e_color_status COLR_getList(LumetraSessionHandle* session, const char* name, char*** values, int* count,
                            LumetraNBTicket* ticket);
e_color_status COLR_getBundleSourceEntries(LumetraSessionHandle* session, const char* bundle,
                                           const char* entry, const char* name, char*** entries, int* count,
                                           LumetraNBTicket* ticket);

/* The id of the profile with this description. */
e_color_status ICCM_mapDescriptionToProfile(LumetraSessionHandle* session, const char* description, char** id,
                                            LumetraNBTicket* ticket);
/* The id of the device link between two profiles. */
e_color_status ICCM_doesDeviceLinkProfileExist(LumetraSessionHandle* session, const char* source,
                                               const char* output, int, char** link, LumetraNBTicket* ticket);

/* Four zero bytes, the data set's text, and at least 24 zero bytes, in one block for lumetra_free. */
e_color_status DSET_load(LumetraSessionHandle* session, const char* name, char** data,
                         LumetraNBTicket* ticket);
/* Forgets the loaded copy; the stored data set stays. */
e_color_status DSET_delete(LumetraSessionHandle* session, const char* name, LumetraNBTicket* ticket);

/* The size of the buffer for CLDF_getCurrentKey, in bytes; and the result that comes with a key's last value.
 */
enum { LUMETRA_COLOR_KEY_SIZE = 32, LUMETRA_LAST_VALUE = 5 };

LumetraResult CLDF_query_api_version(LumetraServerHandle* handle, int* major, int* minor,
                                     LumetraNBTicket* ticket);
/* A cursor before the device's first color key; to be used by one thread at a time. In mode 1 it shows
 * system keys and factory defaults. */
LumetraResult CLDF_openSession(LumetraServerHandle* handle, const char* device, int, int, int, int, int mode,
                               LumetraSessionHandle* session, LumetraNBTicket* ticket);
LumetraResult CLDF_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket);
/* -2 after the last key. */
LumetraResult CLDF_setNextKey(LumetraSessionHandle* session, LumetraNBTicket* ticket);
/* By keyword, with or without "*", or by system key. */
LumetraResult CLDF_setCurrentKey(LumetraSessionHandle* session, const char* key, LumetraNBTicket* ticket);
/* "*" and the keyword, or the system key, into a buffer of LUMETRA_COLOR_KEY_SIZE. */
LumetraResult CLDF_getCurrentKey(LumetraSessionHandle* session, char* key, LumetraNBTicket* ticket);
/* Null when the key has no default (server encoding). */
LumetraResult CLDF_getDefaultValue(LumetraSessionHandle* session, char** value, LumetraNBTicket* ticket);
/* 0 while more values follow, LUMETRA_LAST_VALUE with the last one, then -2 (server encoding). */
LumetraResult CLDF_getNextValue(LumetraSessionHandle* session, char** value, LumetraNBTicket* ticket);

/* Display strings, as from LOCL_openSession and LOCL_getString. */
LumetraResult L10N_openSession(LumetraServerHandle* handle, const char* device, const char* locale,
                               const char* encoding, LumetraSessionHandle* session, LumetraNBTicket* ticket);
LumetraResult L10N_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket);
LumetraResult L10N_getString(LumetraSessionHandle* session, const char* key, char** text,
                             LumetraNBTicket* ticket);

#ifdef __cplusplus
}
#endif

#endif
