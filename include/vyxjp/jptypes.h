/* What all families of Job Properties share: the kinds of window, how a window ended, what a host says of it.
 *
 * Plain C. The sets of constants are plain numbers, so that any value of a host is a defined one.
 *
 * Wherever a function takes a `parent`, the host passes a GtkWidget*, a wxWindow* when it uses that toolkit
 * itself, or null.
 *
 * One call at a time: while a window or dialog runs, calls of other threads wait until it has closed, but for
 * those of sdm.h, JP1_1Free and JPW2JPFree. The main thread may call meanwhile, from its events and from
 * callbacks. What is in use then can't be ended: the call that would is refused. What is set while a dialog
 * is open can go back with its Cancel, which gives the jobs back as they were when it opened.
 */
#ifndef VYXJP_JPTYPES_H
#define VYXJP_JPTYPES_H

#include <stdbool.h>
#include <stddef.h>
#include <wchar.h>

#define JP_API __attribute__((visibility("default")))

struct SDMKeyValueList;

/* The kind of host, and so the kind of window. Any other number gives a plain dialog. */
typedef int JPUIScope;
enum {
    JP_SCOPE_APPLICATION = 1,
    JP_SCOPE_APPLICATION_VARIANT = 2,
    JP_SCOPE_DRIVER = 3,
    JP_SCOPE_HOT_FOLDER = 4,
    JP_SCOPE_VIRTUAL_PRINTER = 5,
    JP_SCOPE_EMBEDDED = 6, /* no dialog: a view inside the host's own window */
    JP_SCOPE_PROFILER = 7,
    JP_SCOPE_PRESET = 8,
    JP_SCOPE_VIRTUAL_PRINTER_WITHOUT_LOCKS = 9,
    JP_SCOPE_CUSTOMIZATION = 11
};

/* How a window ended. */
typedef int JPRETURN_CODE;
enum {
    JP_RETURN_SAVED = 0,
    JP_RETURN_CANCELLED = 1, /* or it failed */
    JP_RETURN_PRINTED = 2,
    JP_RETURN_PLANNED = 3
};

/* The unit in which sizes are shown; with neither bit, or both, points. */
typedef unsigned int JPJOBFLAGS;
enum { JP_JOB_UNIT_INCH = 0x1000, JP_JOB_UNIT_MM = 0x2000, JP_JOB_UNIT_MASK = 0x3000 };

/* Clear it before filling it. Every text ends with a zero byte. */
typedef struct JPUIInfo {
    char szWindowCaption[256];   /* UTF-8 */
    char szMainWindowLabel[256]; /* not used, as the two below */
    JPJOBFLAGS jobFlags;
    char szDefaultTabSel[256];
    char szUIScope[256];
} JPUIInfo;

/* Tells a host, on the main thread, that the user has changed something: in the embedded view each time, in
 * the dialogs only after a reset. `settings` may be empty; its keys carry their "*". The host frees it with
 * JP1_1Free. It can't end the window from there. */
typedef struct JPNotificationList {
    void* pUserData;
    void (*pfnSettingsChanged)(void* userData, bool changed, struct SDMKeyValueList* settings);
} JPNotificationList;

typedef int JPW_FINISH_TYPE;
enum { JPW_FINISH_NONE = 0, JPW_FINISH_STAPLE_OR_PUNCH = 1, JPW_FINISH_HALF_Z_FOLD = 2 };

/* What the ranges of the next single media dialog or request count: for MEDIA_UI_FOR_PAGES they are what a
 * list of entries has as "PageRange", for MEDIA_UI_FOR_SHEETS as "PaperRange". */
typedef int MEDIA_UI_INTENT;
enum { MEDIA_UI_FOR_PAGES = 0, MEDIA_UI_FOR_SHEETS = 1 };

#endif
