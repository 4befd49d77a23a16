// What the library's own host sessions may ask of a server session beyond <vyxjp/sdm.h>. Handles, results and
// memory are as there, and no exception comes out.
#pragma once

#include "jp/core/String.h"

#include <chrono>
#include <vyxjp/sdm.h>

/// What SDMConnect takes beside the login. Clear it first; the texts are UTF-8.
struct SDMAppSettings {
    char szTempPath[512];
    char szLocale[64];
    char szEncoding[64];
    unsigned long ulDataFlags;
    unsigned long ulTimeout;
};

// The way into a session in two steps, for a host that learns the login late. An empty field means what it
// means in SDMSettings.

/// A session that has not started to connect.
long SDMBeginSession(const char* server, void** handle);
/// Connects it, once more if it was connected before, as SDMInitialize does with its ticket. What else the
/// session was told stays: callbacks, the kind of host, the host's own description.
long SDMConnect(void* handle, const SDMAppSettings* settings, const char* user, const char* password,
                SDMNBTicket* ticket);
long SDMEndSession(void* handle);

/// Hands a table that was filled for another session over to this one. Its memory stays its owner's.
long SDMFreeFuncList(void* handle, SDMFuncList* table);

/// SDMInitialize for a kind of host: CSDMData::kDriverScope (as SDMInitialize has it) or kApplicationScope.
long SDMInitializeWithScope(SDMSettings* settings, SDMFuncList* table, SDMNBTicket* ticket, void** handle,
                            const wchar_t* controlScope);

/// Waits until the attempt to connect has ended. SDM_OK, the code of its failure, SDM_ERR_CONNECTING when the
/// time ran out (0 only looks), or SDM_ERR_NOT_STARTED after SDMDisconnect. The ticket's callback may come
/// later.
long SDMWaitForConnection(void* handle, std::chrono::milliseconds limit);

/// Stops the thread, disconnects and drops the data. The session must still be ended.
long SDMDisconnect(void* handle);

/// One pair of the template's name and its path on the server, or a list of none.
long SDMGetVPImposeTemplate(void* handle, const wchar_t* printer, SDMKeyValueList** out);

/// Those of the keys that the server answers.
long SDMGetJobAttributes(void* handle, const char* job, int count, const wchar_t** keys,
                         SDMKeyValueList** out);

/// Waits for the action.
long sdmPerformJobAction(void* handle, const wchar_t* job, enumSDMJobAction action);

/// Sends the local file "Source" as the new job "Name", stores its id, and performs "Action": "process",
/// "print" or "printanddelete". Any other action, and a null `newId`, leave the job held.
long sdmDownloadJob(void* handle, const KeyValues& parameters, wchar_t** newId);

/// With `upload` from a local file to the server, else the other way.
long sdmCopyFile(void* handle, const wchar_t* from, const wchar_t* to, bool upload);

/// The value, and once more as it is shown. An empty value is a failure.
long SDMGetJobAttribute(void* handle, const wchar_t* job, const wchar_t* attribute, wchar_t** value,
                        wchar_t** shown);

/// SDM_ERR_FAILED when the job lacks the attribute; its value may be empty.
long sdmGetJobAttribute(void* handle, const wchar_t* job, const wchar_t* attribute, wchar_t** value);

/// Sends the settings as they are, and nothing else. SDM_ERR_FAILED also for an empty list.
long sdmSetJobProperties(void* handle, const wchar_t* job, const KeyValues& settings);

/// Either pointer may be null; an empty list is not stored.
long sdmGetVirtualPrintersInfo(void* handle, const wchar_t* printer, SDMKeyValueList** settings,
                               SDMKeyValueList** imposeTemplate);
