/* Job Properties for host programs.
 *
 * Plain C. Every function belongs on the host's main thread. Texts are wide strings.
 *
 * Order of calls: JPW2DllLoad; JPW2BeginServerSession; JPW2ServerReady until it is true; the work;
 * JPW2EndServerSession; at the end JPW2DllUnLoad.
 */
#ifndef VYXJP_JPW2_H
#define VYXJP_JPW2_H

#include <stdbool.h>
#include <wchar.h>

#ifdef __cplusplus
extern "C" {
#endif

#define JPW2_API __attribute__((visibility("default")))

/* Results: 0 for success, one of these, or a code of the server data manager. */
#define JPW2_FAILED 4096L    /* the job-properties layer reported failure */
#define JPW2_NO_OUTPUT 4102L /* a needed argument is null */
#define JPW2_REFUSED 4112L   /* no session, or a window of it is open */

typedef struct JPW2PICFuncList JPW2PICFuncList;
typedef struct _JPWTicket _JPWTicket;

JPW2_API long JPW2DllLoad(void);

/* Ends what the library started inside the process. Its code stays in memory. */
JPW2_API long JPW2DllUnLoad(void);

/* Begins to connect to the print server that the JPData document names, and returns at once. The session is
 * the host's to end whatever the result; `table` may be null and belongs to the session. `ticket` is not
 * read. */
JPW2_API long JPW2BeginServerSession(const wchar_t* jpdata, void** session, JPW2PICFuncList** table,
                                     _JPWTicket* ticket);

/* True once the server's printers are known; false for good when the connection failed. */
JPW2_API bool JPW2ServerReady(void* session);

/* Refused while a window of the session is open. Afterwards the session is no more. */
JPW2_API long JPW2EndServerSession(void* session);

#ifdef __cplusplus
}
#endif

#endif
