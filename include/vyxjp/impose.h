/* What an imposition plug-in exports. Job Properties loads it as "plugins/Impose/imposemain.so" beside the
 * library, when that file exists; a host never calls it.
 *
 * Plain C. Every call comes on the host's main thread. Texts and lists are lent for the call.
 *
 * Order of calls: ImposeCreateInstance; ImposeSetJPJobHandle, again for another job and before each upload;
 * any of the others; ImposeDeleteInstance. All must exist but SetImposeUnit. True is success.
 *
 * The plug-in reads the job with JPW2GetJobProperties, and writes it with JPW2UpdateJob: ordinary settings,
 * and all attributes of its own ("QZImp...") in one call, for they take the place of the former ones. A job
 * is imposed as long as it has "QZImpLayout". What in the job stands against a template gives way, and the
 * user sees it; elsewhere the settings are refused. It never saves the job of a window, whose user may still
 * cancel, and reaches that job only while one of the functions below runs.
 *
 * The library's windows are mostly modal. Those of the plug-in get input only when they are modal, too, or in
 * a GtkWindowGroup of their own.
 */
#ifndef VYXJP_IMPOSE_H
#define VYXJP_IMPOSE_H

#include "jpw2.h"

#ifdef __cplusplus
extern "C" {
#endif

typedef int IMPOSE_UNIT;
enum { IMPOSE_UNIT_POINT = 0, IMPOSE_UNIT_INCH = 1, IMPOSE_UNIT_MM = 2 };

enum { IMPOSE_MODE_JOB_EDITOR = 2 };

/* All windows are wxWindow*. */
typedef struct ImposeParents {
    /* Reports a button of the template window to the parent of `window`: id 5100 with the chosen number, or
     * 5101. True for 5100. */
    bool (*report)(void* window, void* unused, int id, int value);
    void* parent;
    void* topLevel;
} ImposeParents;

/* On the screen; laid out as a wxPoint. */
typedef struct ImposePosition {
    int x;
    int y;
} ImposePosition;

typedef struct ImposeTemplateInfo {
    void* reserved;
    const wchar_t* key; /* the path of its file */
    const wchar_t* displayText;
    const wchar_t* thirdText;
    bool flags[3];
} ImposeTemplateInfo;

typedef bool (*ImposeTemplateCallback)(void* user, const ImposeTemplateInfo* info);

/* Null for failure. */
JP_API void* ImposeCreateInstance(void);
JP_API void ImposeDeleteInstance(void* instance);
/* The table is the way to the job. `fromWindow` is 0 for a job that comes by ticket. */
JP_API void ImposeSetJPJobHandle(void* instance, JPW2PICFuncList* table, const wchar_t* jobId,
                                 int fromWindow);
JP_API void SetImposeUnit(void* instance, IMPOSE_UNIT unit);
/* Shows the chooser of templates, which closes as soon as the user clicks elsewhere; without texts, closes
 * it. The texts end with an empty one, and may be more than were listed; `selection` is the number of the
 * present one. The chooser may report at once or later. */
JP_API bool ImposeOpenTemplateUI(void* instance, ImposeParents* parents, ImposePosition* position,
                                 int* selection, const wchar_t** texts);
/* Runs the editor. False when the user cancels: the job is then as it was. A layout of his own is saved with
 * the file that the editor has written, and "QZTemplatePath" names; if that is empty, the plug-in sends its
 * file itself. */
JP_API bool ImposeOpenUI(void* instance, int mode, IMPOSE_UNIT unit, void* parent);
/* Calls back once for each template of the logical printer. The first is the default, whatever its key. */
JP_API void ImposeEnumerateTemplate(void* instance, const wchar_t* printer, ImposeTemplateCallback callback,
                                    void* user);
/* For tickets: what they set, or want done with files. */
JP_API bool ImposePopulateTemplate(void* instance, SDMKeyValueList* settings);
/* An empty key stands for the default template. It also gets the file of a layout from its editor. */
JP_API bool ImposeSetTemplate(void* instance, const wchar_t* templateKey, const wchar_t* reserved);
JP_API bool ImposeUploadFileToServer(void* instance, const wchar_t* kind, const wchar_t* path);
JP_API bool ImposeSetCustomTemplateFolder(void* instance, const wchar_t* folder);
/* These two are never called. */
JP_API void ImposeGetTemplate(void* instance);
JP_API void ImposeCanModifyJob(void* instance);

#ifdef __cplusplus
}
#endif

#endif
