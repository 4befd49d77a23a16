/* Job Properties for hosts that exchange whole XML documents. The shortest way to the window.
 *
 * Plain C. Every function belongs on the host's main thread. Texts are wide strings.
 *
 * Order of calls: JPWDllLoad; JPWBeginSession; JPWOpenUI, as often as wanted (it waits for the connection);
 * JPWEndSession; at the end JPWDllUnLoad.
 *
 * The connection document:
 *   <JPData version="1.1">
 *     <Configuration ServerIPAddress="..." UserID="..." Pswd="..." Locale="en_US" Flags="All"/>
 *   </JPData>
 * "Encoding" is "UTF8" and "TemporaryPath" a private folder unless given. Flags="ConnOnly" reads nothing
 * but the printer descriptions. A <JobProperties PPDFileName="..."/> in a list below the root names a printer
 * description (or, ending in "pdd", a PDD file) to use in place of the server's; without
 * "ServerIPAddress" the session works offline, on that description.
 *
 * The job document:
 *   <JPJobData version="1.1">
 *     <JobConfiguration WindowCaption="..." Flags="32"
 *                       PropertiesReadFromServer="true" PropertiesWriteToServer="true"/>
 *     <ListOfJobs>
 *       <JobProperties JobID="101"><KeyValue key="PageSize" value="A4"/></JobProperties>
 *     </ListOfJobs>
 *     <ListOfLockedVPkeys><KeyValue value="PageSize"/></ListOfLockedVPkeys>
 *   </JPJobData>
 * "Flags" is the decimal sum of the JPW_FLAG constants. The application and the profiler edit jobs of the
 * server, which "PropertiesReadFromServer" loads by their ids. The other kinds edit the settings of the first
 * "JobProperties". "PropertiesWriteToServer" saves after OK. UIScope="CPS" leaves out imposition, from that
 * window on. AppSessionID="HF" is for a host that does not escape the quotes in its users' notes.
 * "MainWindowLabel" and "DefaultTabSel" may stand there, and are not used.
 *
 * The result document has the same "ListOfJobs" under the root "JPData", each "JobProperties" followed by its
 * "ImposeProperties". The application and the customization report what has changed, mixed media and mappings
 * as a whole, and some keys that every save carries, most of them empty; the others report all settings. For
 * a virtual printer and a preset, "ListOfLockedVPkeys" follows if the user has left a setting locked. In
 * documents keys have no "*".
 *
 * What a hot folder leaves to its documents is missing from the result. The next job document must name it
 * with the value "\u00FF" (one character), or the window shows the printer's default as if that had been
 * chosen. Where the result has "QZUserPageSize", that is the page size.
 */
#ifndef VYXJP_JPW_H
#define VYXJP_JPW_H

#include "jptypes.h"

#ifdef __cplusplus
extern "C" {
#endif

#define JPW_NO_SESSION (-1L) /* the handle names none, or its connection is not there */
/* A job could not be read or saved, the window could not be built, or the server was lost while it ran. */
#define JPW_JOB_FAILED 1L

#define JPW_STATUS_OK 5100
#define JPW_STATUS_CANCEL 5101

/* With none of the kinds, the application's window; with no unit, points. */
enum {
    JPW_FLAG_HOT_FOLDER = 0x04,
    JPW_FLAG_VIRTUAL_PRINTER = 0x08,
    JPW_FLAG_INCH = 0x10,
    JPW_FLAG_MM = 0x20,
    JPW_FLAG_PROFILER = 0x40,
    JPW_FLAG_PRESET = 0x80,
    JPW_FLAG_VIRTUAL_PRINTER_WITHOUT_LOCKS = 0x100,
    JPW_FLAG_CUSTOMIZATION = 0x400
};

/* Always 0. */
JP_API long JPWDllLoad(void);
/* After the last session has ended. Ends what the library started inside the process; its code stays in
 * memory, and it can be loaded again. Always 0. */
JP_API long JPWDllUnLoad(void);

/* Begins to connect and returns at once: 0, or a code of sdm.h. The session is the host's to end whatever
 * the result. */
JP_API long JPWBeginSession(const wchar_t* connectionDocument, void** session);

/* Runs the window, on a session of this header or of jpw2.h: 0, JPW_JOB_FAILED or JPW_NO_SESSION. Jobs that
 * JPW2NewJPJob has added since the last window are in it too, unless it edits the settings of a hot folder, a
 * virtual printer or a preset.
 * `status` is JPW_STATUS_OK after OK, Plan and Print, else JPW_STATUS_CANCEL. `result` is the result
 * document, null after Cancel, Print or a failure; it belongs to the session, until the next call or its end.
 * Both pointers are needed.
 * A session that is disconnected while its window runs is ended here; ending it again does no harm. */
JP_API long JPWOpenUI(void* session, void* parent, const wchar_t* jobDocument, int* status,
                      const wchar_t** result);

/* The host has found the connection lost. 0 or JPW_NO_SESSION. */
JP_API long JPWDisconnect(void* session);
/* 0; JPW_NO_SESSION also while the session's window runs. */
JP_API long JPWEndSession(void* session);
/* Frees a block that the library handed out. 0 or JPW_NO_SESSION. */
JP_API long JPWFreeMemory(void* session, void* block);

#ifdef __cplusplus
}
#endif

#endif
