/* The server data manager: one session per print server, and the table through which that server is asked.
 *
 * Plain C. Texts are zero-terminated wide strings unless they are declared `char`. The functions belong on
 * the host's main thread; the queries of the table may also be called from other threads. They return when
 * the server has answered.
 *
 * Order of calls:
 *
 *   SDMAllocateFuncList, and in the table nVersion = SDM_FUNCLIST_VERSION;
 *   SDMInitialize;
 *   the work: table->GetServerData(table->pOwner, &document), SDMGetJobProperties, JP1_1BeginSession ...;
 *   SDMTerminate, also when SDMInitialize has failed; SDMDeAllocateFuncList;
 *   SDMDllEnd, before the library is unloaded.
 *
 * Results: SDM_OK, one of the codes below, or a negative code of the server (-9 and -102: the connection is
 * lost). A null, ended or foreign handle and a missing argument give SDM_ERR_ARGUMENT. A call that needs the
 * server waits up to ten seconds for a session that is still connecting.
 *
 * Memory: a text, list or array that arrives through an out-pointer is the caller's. One call of
 * SDMFreeMemory or of the table's Free releases it with all that it holds. The four slots marked "free()"
 * differ: their arrays, and each text in them, go back to the C library.
 */
#ifndef VYXJP_SDM_H
#define VYXJP_SDM_H

#include <stdbool.h>
#include <wchar.h>

#ifdef __cplusplus
extern "C" {
#endif

#define SDM_API __attribute__((visibility("default")))

/* ---- Results ---- */

#define SDM_OK 0L
#define SDM_ERR_FAILED 4096L
#define SDM_ERR_CONNECTING 6096L     /* the attempt has not ended yet */
#define SDM_ERR_NOT_STARTED 6097L    /* never connected, or disconnected */
#define SDM_ERR_CONNECT_FAILED 6098L /* the attempt failed */
#define SDM_ERR_NO_DATA 6107L
#define SDM_ERR_NOT_FOUND 6108L /* no such options, trays or toners */
#define SDM_ERR_NO_SERVER 7099L /* the session is offline, or its server is not connected */
#define SDM_ERR_ARGUMENT 7100L
#define SDM_ERR_NO_SESSION 7110L
#define SDM_ERR_MEMORY 7115L
#define SDM_ERR_DEVICE 7132L /* no device of that index */
#define SDM_ERR_DOCUMENT 7151L
#define SDM_ERR_NO_SERVER_HANDLE 7167L
#define SDM_ERR_ENCODING 7396L /* unknown name in szEncoding */
#define SDM_ERR_PPD_NOT_FOUND 7546L
#define SDM_ERR_PDD_NOT_FOUND 7547L
#define SDM_ERR_PPD_DOWNLOAD 7548L
#define SDM_ERR_WAIT_FAILED (-4000L) /* the attempt that the call waited for has failed */
#define SDM_NOT_VALIDATED (-1L)      /* of ValidateUserAuthentication */

/* ---- Opening a session ---- */

/* Bits of ulDataFlags: what is fetched. */
#define SDM_DATA_DESCRIPTIONS 0x01UL
#define SDM_DATA_MASTERS 0x02UL
#define SDM_DATA_DYNAMIC_OPTIONS 0x04UL
#define SDM_DATA_INSTALLABLE_OPTIONS 0x08UL
#define SDM_DATA_PAPER_CATALOG 0x10UL
#define SDM_DATA_POLLING 0x20UL /* refresh trays and installable options every 50 seconds */
#define SDM_DATA_TRAYS 0x80UL
#define SDM_DATA_ALL 0xFFFFUL

/* Clear it first. The texts are UTF-8. */
typedef struct SDMSettings {
    char szServer[64]; /* empty: an offline session on szPPDPath */
    char szUser[512];
    char szPassword[512];
    char szTempPath[512]; /* for downloaded files; empty: a private folder */
    char szLocale[64];    /* "de"; "de_DE" counts as "de"; "en" if the server lacks it */
    char szEncoding[64];  /* of the server's texts; empty: "UTF8" */
    unsigned long ulDataFlags;
    unsigned long ulTimeout; /* seconds; 0: 30 */
    char szPPDPath[512];     /* a printer description to use in place of the server's, or empty */
    char szPDDPath[512];
} SDMSettings;

/* Follows an attempt to connect. It is the host's, and must live until bBusy is false or the session ends.
 * The session's thread writes it: read bBusy with __atomic_load_n(..., __ATOMIC_ACQUIRE), or use the
 * callback. */
typedef struct SDMNBTicket {
    bool bBusy;
    int nProgress; /* 1 running, 100 succeeded, -1 failed */
    long lResult;
    /* May be null. Called once, on the session's thread, before bBusy falls; not for a session that is
     * ending. An offline session calls it inside SDMInitialize. It may ask the table; the rest is for the
     * main thread. */
    void (*pfnCallback)(struct SDMNBTicket* ticket);
    void* pUserData;
} SDMNBTicket;

/* ---- Records ---- */

typedef struct SDMKeyValue {
    wchar_t* pszKey;
    wchar_t* pszValue;
} SDMKeyValue;

/* Settings travel without the "*" of their keywords. A null text counts as empty. */
typedef struct SDMKeyValueList {
    unsigned long ulCount;
    SDMKeyValue* pKeyValues;
} SDMKeyValueList;

typedef struct SDMFontInfo {
    wchar_t* pszFontName;
    SDMKeyValueList* pSizes; /* the keys are the point sizes; the values are null */
} SDMFontInfo;

typedef struct SDMFontInfoArray {
    unsigned long ulCount;
    SDMFontInfo* pFonts;
} SDMFontInfoArray;

/* Each pair is an option's key and its display name. */
typedef struct SDMTrayInfo {
    wchar_t* pszTrayKey;
    wchar_t* pszTrayName;
    wchar_t* pszMediaKey; /* the size, then a blank and the orientation if there is one */
    wchar_t* pszMediaName;
    wchar_t* pszMediaTypeKey;
    wchar_t* pszMediaTypeName;
    wchar_t* pszMediaWeightKey;
    wchar_t* pszMediaWeightName;
    int nLevel;    /* percent, or the server's negative code */
    int nCapacity; /* 100 */
} SDMTrayInfo;

typedef struct SDMTrayInfoArray {
    SDMTrayInfo* pTrays;
    int nCount;
    int reserved;
} SDMTrayInfoArray;

typedef struct SDMTonerInfo {
    wchar_t* pszColorant;
    int nLevel;                /* percent; -2: unknown */
    int nCapacity;             /* 100 */
    wchar_t* pszSpecialtyName; /* null, and the color -1, for an ordinary toner */
    int nRed;
    int nGreen;
    int nBlue;
    int reserved;
} SDMTonerInfo;

typedef struct SDMTonerInfoArray {
    SDMTonerInfo* pToners;
    int nCount;
    int reserved;
} SDMTonerInfoArray;

/* Bits of ulFormatFlags. */
#define SDM_JOB_PDF 0x01UL
#define SDM_JOB_POSTSCRIPT 0x02UL
#define SDM_JOB_PCL 0x04UL
#define SDM_JOB_TIFF 0x08UL
#define SDM_JOB_IMPOSED 0x10UL
#define SDM_JOB_OTHER_FORMAT 0x20UL

/* Bits of ulStatusFlags. */
#define SDM_JOB_SPOOLED 0x01UL
#define SDM_JOB_PROCESSED 0x02UL
#define SDM_JOB_PRINTED 0x04UL
#define SDM_JOB_HELD 0x10UL /* held, or its raster is kept */

/* All zero for a job that could not be read. Texts are cut to fit. */
typedef struct _SDMJobData {
    wchar_t szTitle[128];
    wchar_t szUserName[160];
    wchar_t szServerName[128];
    wchar_t szTime[128];
    wchar_t szDate[128];
    wchar_t szJobID[128];
    unsigned long ulFormatFlags;
    unsigned long ulStatusFlags;
    long lSize;
    long lPQMID;
    long reserved;
} _SDMJobData;

typedef struct _SDMJobDataList {
    unsigned long ulCount;
    _SDMJobData* pJobs;
} _SDMJobDataList;

struct _JPWTicket;

/* ---- Numbers with names ---- */

/* Up to 19; those without a name mean what the server makes of them. Other numbers count as 0. */
typedef int enumSDMJobAction;
enum {
    SDM_ACTION_NONE = -1,
    SDM_ACTION_RIP_AND_HOLD = 0,
    SDM_ACTION_PRINT_RUSH = 1,
    SDM_ACTION_PRINT_NEXT = 2,
    SDM_ACTION_HOLD = 3,
    SDM_ACTION_DELETE = 5,
    SDM_ACTION_PROCESS = 6,
    SDM_ACTION_PROCESS_AND_PRINT = 7,
    SDM_ACTION_PRINT = 8,
    SDM_ACTION_PRINT_AND_HOLD = 9,
    SDM_ACTION_PRINT_AND_DELETE = 13,
    SDM_ACTION_PROOF_PRINT = 14,
    SDM_ACTION_PRESS_QUEUE = 18,
    SDM_ACTION_PRESS_QUEUE_FLAGGED = 19
};

/* 0 to 20; 2 to 4 and 7 to 10 are further texts and numbers that the server gives of itself. */
typedef int JPSERVERINFO;
enum {
    SDM_INFO_NAME = 0,
    SDM_INFO_VERSION = 1,
    SDM_INFO_DISK_FREE = 5, /* bytes */
    SDM_INFO_DISK_TOTAL = 6,
    SDM_INFO_PRODUCT_FAMILY = 11,
    SDM_INFO_OPERATING_SYSTEM = 12,
    SDM_INFO_PCL_SUPPORT = 13,
    SDM_INFO_POSTSCRIPT_SUPPORT = 14,
    SDM_INFO_HUEVANT = 15,
    SDM_INFO_MEMORY = 16,
    SDM_INFO_SERVER_NUMBER = 17,
    SDM_INFO_ENGINE_KICKOUT = 19,
    SDM_INFO_SYSTEM_VERSION = 20
};

/* One of the server's format bits, 1 to 32; any other number stands for all fonts. */
typedef int enumSDMFlagFontFormat;
enum { SDM_FONTS_ALL = 0, SDM_FONTS_STANDARD = 1, SDM_FONTS_TABS = 32 };

typedef int enumSDMUserLoginType;
enum {
    SDM_LOGIN_SYSTEM = 0,  /* the person who runs this process, with or without a domain; no password */
    SDM_LOGIN_PASSWORD = 1 /* the server checks name and password */
};

/* Bits of a user's print rights. */
#define SDM_RIGHT_BLACK_AND_WHITE 1L
#define SDM_RIGHT_COLOR 2L

typedef int enumVersionInfo;
typedef int enumBitmapType;

/* ---- The table ---- */

#define SDM_FUNCLIST_VERSION 24

/* The texts are valid during the call. */
typedef long (*SDMServerDataCallback)(void* user, const wchar_t* document);
typedef long (*SDMDeviceStatusCallback)(void* user, const wchar_t* first, const wchar_t* second);

/* SDMInitialize fills the slots up to nVersion; [n] marks those that came after version 1. `owner` is always
 * pOwner, `device` an index from 0, `job` a job's id. */
typedef struct SDMFuncList {
    int nVersion;
    void* pOwner;

    /* Nothing is left for them to do. */
    long (*JPInitialize)(void* owner);
    long (*JPTerminate)(void* owner);
    /* The "SDMData" document: all that the session knows of the server. */
    long (*GetServerData)(void* owner, wchar_t** document);
    /* Asks for the defaults of the list's keys, and stores a new text in each pszValue. What stood there
     * stays the caller's. It does not wait for a session that is connecting. */
    long (*GetPPDDefaults)(void* owner, unsigned long device, SDMKeyValueList* list);
    /* Fetches options that the printer description lacks. `keys` is, whatever its type says, the address of
     * texts laid end to end, closed by an empty one. */
    long (*UpdateOutsidePPDOptions)(void* owner, const wchar_t* name, unsigned long device, wchar_t** keys);
    /* What that call found for one key. */
    long (*GetOutsidePPDOptions)(void* owner, unsigned long device, const wchar_t* key,
                                 SDMKeyValueList** options);
    /* Fetches the fonts that GetFonts hands out; GetFonts does so itself the first time. */
    long (*GetFontList)(void* owner, enumSDMFlagFontFormat format);
    long (*GetFonts)(void* owner, SDMFontInfoArray** fonts);
    long (*GetDeviceLinkProfile)(void* owner, unsigned long device, const SDMKeyValue* source,
                                 const SDMKeyValue* destination, wchar_t** profile);
    bool (*IsServerFeatureSupported)(void* owner, const wchar_t* feature);
    bool (*GetServerFeatureValue)(void* owner, const wchar_t* feature, wchar_t** value);
    /* Pages count from 0. Writes the file *path; if that is null or empty, a temporary file, whose name it
     * stores. */
    long (*GetPreviewPageThumbnailPNG)(void* owner, const wchar_t* job, long page, wchar_t** path,
                                       int* rotation);
    long (*GetPreviewPagesCount)(void* owner, const wchar_t* job, long* count);
    /* Without `wait` the action is queued. An archived job is brought back first. */
    long (*PerformJobAction)(void* owner, const wchar_t* job, enumSDMJobAction action, bool wait);
    long (*PrintJob)(void* owner, const wchar_t* job, bool unused);
    /* SDMSaveJobProperties. */
    long (*PrintSave)(void* owner, const wchar_t* job, SDMKeyValueList* settings);
    /* Called with the new document: on the main thread after a poll, and inside UpdateOpenUIData. It may ask
     * the table. A host has one: its second takes the place of its first, and null unregisters. The library's
     * own windows get new data without it. The two callbacks share one `user`: the last one given. */
    long (*RegisterServerDataCallback)(void* owner, SDMServerDataCallback callback, void* user);
    /* Releases *block and sets it to null. */
    long (*Free)(void** block);
    /* Refreshes what a window shows, and calls the server-data callback. */
    long (*UpdateOpenUIData)(void* owner);
    /* The device's two current messages; an empty one is not stored. */
    long (*GetServerMessages)(void* owner, unsigned long device, wchar_t** first, wchar_t** second);
    long (*GetTrayInfo)(void* owner, unsigned long device, SDMTrayInfoArray** trays);
    long (*GetTonerInfo)(void* owner, unsigned long device, SDMTonerInfoArray** toners);
    bool (*IsLocalHost)(void* owner, const wchar_t* host);
    /* Documents with only the variable-data masters, or one device's color options, as they are now. */
    long (*UpdateTesselMasters)(void* owner, wchar_t** document);
    long (*UpdateHuevantOptions)(void* owner, int device, wchar_t** document);
    void* reserved;

    /* The imposition plug-in; for sessions of the JPW2 family. */
    long (*ImposeCreateJob)(void* owner, const wchar_t* job);
    long (*ImposeTempateOpenUI)(void* owner, void* parent, int x, int y, int* selection,
                                const wchar_t** texts, int unit);
    long (*ImposeOpenUI)(void* owner, void* parent, int mode, int unit);
    long (*ImposeEnumTemplates)(void* owner, const wchar_t* job, const wchar_t* logicalPrinter,
                                SDMKeyValueList** templates);
    long (*ImposeSetTemplate)(void* owner, const wchar_t* job, const wchar_t* name);
    long (*ImposeUploadFileToServer)(void* owner, const wchar_t* job, const wchar_t* file);
    long (*IsImposeInstalled)(void* owner);                      /* SDM_OK when it is */
    long (*ImposeCanModifyJob)(void* owner, const wchar_t* job); /* [10] SDM_OK when it may */

    /* These two give 1 for an answer and 0 for none. The converter is a wxMBConv, lent until the session
     * ends. */
    long (*GetServerInfo)(void* owner, JPSERVERINFO item, wchar_t** text);
    long (*GetServerEncoding)(void* owner, void** converter);
    /* SDM_OK and the rights; SDM_NOT_VALIDATED; or the server's code. */
    long (*ValidateUserAuthentication)(void* owner, enumSDMUserLoginType type, const wchar_t* user,
                                       const wchar_t* password, long* rights);
    /* Answers SDM_OK and stores nothing. */
    long (*GetOEMBitMap)(void* owner, void* bitmap, long* size, long* width, long* height,
                         enumBitmapType type);
    /* The connection's handle for the server frameworks, lent until the session ends. */
    long (*GetLumetraServerHandle)(void* owner, void** handle);
    long (*GetCalibration)(void* owner, const wchar_t* name, wchar_t** first, wchar_t** second);
    long (*GetAPPEServerDefault)(void* owner, int device, bool* enabled);                         /* [3] */
    long (*GetServerValueFromDict)(void* owner, int device, wchar_t** value, const wchar_t* key); /* [6] */
    /* [2] Called on the server's event thread, which it must not hold up. It may ask the table; SDMTerminate
     * is refused there with SDM_ERR_FAILED. Null unregisters. */
    long (*RegisterDeviceStatusCallback)(void* owner, SDMDeviceStatusCallback callback, void* user);
    /* [3] Always SDM_ERR_ARGUMENT. */
    long (*GetVersionInfo)(void* owner, enumVersionInfo item, wchar_t** text);
    /* [4] free(). */
    long (*GetServerPresetNamesList)(void* owner, wchar_t*** names, int* count, int device);
    /* [4] In both, a list that would be empty is null. */
    long (*GetServerPresetDataByName)(void* owner, const wchar_t* preset, SDMKeyValueList** jobSettings,
                                      SDMKeyValueList** imposeSettings, SDMKeyValueList** attributes);
    long (*GetServerPresetLockedDataByName)(void* owner, const wchar_t* preset, SDMKeyValueList** jobSettings,
                                            SDMKeyValueList** lockedJobSettings,
                                            SDMKeyValueList** imposeSettings,
                                            SDMKeyValueList** lockedImposeSettings,
                                            SDMKeyValueList** attributes);
    /* [5] Writes the preset's imposition template, if it has one, to the local file. */
    long (*GetServerPresetImposeTemplate)(void* owner, const wchar_t* preset, const wchar_t* path);
    /* [7] Replaces one of that name. "QZImposeTemplate" names the local file that becomes its imposition
     * template, so who copies a preset fetches the template first; without such a file it has none. */
    long (*AddServerPreset)(void* owner, const wchar_t* preset, SDMKeyValueList* settings, int device);
    /* [8] free(). Three arrays of *count entries; *numbers may be null. */
    long (*GetCalibrationEx)(void* owner, const wchar_t* name, bool rendered, wchar_t*** names,
                             wchar_t*** values, long** numbers, unsigned long* count);
    long (*ImposeSetCustomTemplateFolder)(void* owner, const wchar_t* job, const wchar_t* folder); /* [9] */
    /* [11] Help on special toners, in the order of the server's help keys. `keys` and `contexts` are not
     * read. Release each text, then the array, with Free. */
    long (*GetLoclHelpStrings)(void* owner, unsigned long device, wchar_t** keys, wchar_t** contexts,
                               wchar_t*** texts, long* count);
    long (*GetNonVexonCalibrationInfo)(void* owner, wchar_t** text); /* [12] */
    long (*GetAllDeviceLinkProfiles)(void* owner, unsigned long device,
                                     SDMKeyValueList** profiles); /* [13] */
    /* [14] Both always give SDM_ERR_ARGUMENT. */
    long (*GetServerInfoAll)(void* owner, SDMKeyValueList** list);
    long (*GetServerFeaturesAlls)(void* owner, SDMKeyValueList** list);
    long (*GetAttributeSingleAsString)(void* owner, int device, wchar_t** value,
                                       const wchar_t* key); /* [15] */
    /* [14] Pairs of description and id for *count descriptions; none is not stored. */
    long (*GetOutProfIdsForDescriptions)(void* owner, wchar_t** descriptions, SDMKeyValueList** ids,
                                         long* count);
    /* [14] free(), but Free for the default, which comes only with at least one id. */
    long (*GetOutputProfIdForSelColorant)(void* owner, const wchar_t* colorant, wchar_t*** ids,
                                          unsigned long* count, wchar_t** defaultId);
    /* [17] The server's values behind the keys that carry the flag "CommandDyn"; none is not stored. */
    long (*GetDynKeyServerValuesFromDict)(void* owner, unsigned long device, SDMKeyValueList** values,
                                          long* count);
    /* [15] The attribute's value in effect. */
    bool (*GetAttributeValue)(void* owner, unsigned long device, const wchar_t* attribute, wchar_t** value);
    /* [16] That value, for Free, and all of them, for free(). */
    bool (*GetAttributeValues)(void* owner, unsigned long device, const wchar_t* attribute, wchar_t** value,
                               wchar_t*** values, int* count);
    long (*GetColorKeysFactoryDefaultValues)(void* owner, int device, SDMKeyValueList** defaults); /* [16] */
    /* [16] SDMGetQueueAttributes of the queue "hold". */
    long (*GetHoldQueueAttributes)(void* owner, SDMKeyValueList** settings, SDMKeyValueList** locked);
    long (*GetColorProperty)(void* owner, const wchar_t* property, wchar_t** value); /* [17] */
    /* [18] Whether the loss of this session's server ends its open window. It does from the start. */
    long (*RegisterServerDisconnectCallback)(void* owner);
    long (*DeregisterServerDisconnectCallback)(void* owner);
    /* [21] The keys "0" to "99" with their names. */
    long (*GetDeviceMailBoxNames)(void* owner, unsigned long device, SDMKeyValueList** names);
    /* [22] The job-editor plug-in; -12 without it. */
    long (*GetDeviceJEJobTemplates)(void* owner, unsigned long device, SDMKeyValueList** templates);
    long (*GetJEJobTemplateAttributes)(void* owner, unsigned long device, const wchar_t* name,
                                       SDMKeyValueList** attributes);
    long (*GetJobType)(void* owner, unsigned long unused, const wchar_t* job, int* type);
    long (*FilterJEJobTemplate)(void* owner, unsigned long device, const wchar_t* filter,
                                SDMKeyValueList** templates);
    /* [24], as are all that follow. */
    long (*GetLumetraUserNamePwd)(void* owner, wchar_t** user, wchar_t** password);
    long (*DeleteFile)(void* owner, const wchar_t* serverPath);
    /* These two store a text, if only an empty one, also when the server refuses. */
    long (*GetSoftCalibrationValue)(void* owner, int device, wchar_t** value, const wchar_t* key);
    long (*GetLumetraJobAttributeValue)(void* owner, const wchar_t* job, const wchar_t* attribute,
                                        wchar_t** value);
    /* Both take *count jobs. */
    long (*ApplyJEJobsTemplate)(void* owner, wchar_t** jobs, long action, long jobTemplate, long* count);
    long (*PerformJobsAction)(void* owner, wchar_t** jobs, enumSDMJobAction action, bool wait, long* count);
} SDMFuncList;

/* ---- Functions ---- */

/* A cleared table; set its nVersion. */
SDM_API long SDMAllocateFuncList(SDMFuncList** table);
SDM_API long SDMDeAllocateFuncList(SDMFuncList** table);

/* Opens a session and fills the table, which may be null. With a ticket it returns at once, without one when
 * the attempt has ended. Unless `settings` or `handle` is null there is a session to end, whatever the
 * result. */
SDM_API long SDMInitialize(SDMSettings* settings, SDMFuncList* table, SDMNBTicket* ticket, void** handle);

/* Stops the session's thread, disconnects, and removes the downloaded files. Queries of other threads give
 * up. A server that does not answer delays it by two seconds at most. A host that leaves `main` without it
 * does no harm. */
SDM_API long SDMTerminate(void* handle);

/* Carries out the job actions that still wait, and ends the threads that the sessions share. With servers
 * that do not answer it gives up after seven seconds. Call it when no session is left. */
SDM_API long SDMDllEnd(void);
SDM_API long SDMDllEndEx(void);

/* Memory that the library can release, and the release of any of its blocks; *block keeps its value. */
SDM_API long SDMAllocMemory(void* handle, void** block, unsigned long size);
SDM_API long SDMFreeMemory(void* handle, void** block);

/* A pointer of the host's own. */
SDM_API long SDMSetUserData(void* handle, void* data);
SDM_API long SDMGetUserData(void* handle, void** data);

/* SDM_ERR_NO_DATA for an offline session. */
SDM_API long SDMGetServerIp(void* handle, wchar_t** address);

/* The connection as a "JPServerData" document. It holds the password. */
SDM_API long SDMGetServerConnectionXML(void* handle, wchar_t** document);

/* As the slots of the table. */
SDM_API long SDMGetServerData(void* handle, wchar_t** document);
SDM_API long SDMGetLumetraServerHandle(void* handle, void** serverHandle);

/* These three give 1 for an answer and 0 for none. */
SDM_API long SDMGetServerFeatureValue(void* handle, const wchar_t* feature, wchar_t** value);
SDM_API long SDMGetServerInfo(void* handle, JPSERVERINFO item, wchar_t** text);
SDM_API long SDMGetServerFontEncoding(void* handle, int* encoding);

/* SDM_ERR_NO_SESSION for a bad handle. `ticket` is not read. */
SDM_API long SDMGetServerJobList(void* handle, _SDMJobDataList** jobs, struct _JPWTicket* ticket);

/* Every attribute of the job. */
SDM_API long SDMGetJobProperties(void* handle, const char* job, SDMKeyValueList** settings);

/* Stores the settings in one step; an empty value clears an attribute. Mixed media, media mappings, pad
 * covers, slip sheets and cover pages are replaced as a whole: what the list lacks of them, the job loses.
 * SDM_ERR_FAILED for an imposition template whose path the host has only read from another job or a preset:
 * such a file is never sent. */
SDM_API long SDMSaveJobProperties(void* handle, const wchar_t* job, SDMKeyValueList* settings);

/* A queue's settings, and those of them that are locked. A list that would be empty is null. */
SDM_API long SDMGetQueueAttributes(void* handle, const wchar_t* queue, SDMKeyValueList** settings,
                                   SDMKeyValueList** locked);

#ifdef __cplusplus
}
#endif

#endif
