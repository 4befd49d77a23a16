/* Records, results and rules that the seven server frameworks share.
 *
 * Results   A function returns a LumetraResult unless it says otherwise: 0 for success, else one of the
 *           codes below. Color services return an e_color_status.
 * Tickets   The last argument of most functions. With a null ticket the function ends before it returns.
 *           With a zeroed ticket record it returns at once; NB_checkTicket then tells progress and result,
 *           and NB_cancel_block_destroy ends it. Outputs are written by the call itself or by the
 *           NB_checkTicket that reports its end, so they must stay in place until then.
 * Outputs   Pointers are set to null and their counts to 0 first, and filled on success only. Single
 *           numbers keep the caller's value on failure. An output that is not wanted may be null. An empty
 *           list is null with the count 0.
 * Memory    What a function returns belongs to its caller:
 *             a text, an array of numbers      lumetra_free
 *             a list of texts                  freeStringList
 *             an attribute set                 freeLumetraAttributes
 *             a record with a release call     that call; it frees the whole array at once
 *             an array of sets or key records  each element, then the array with lumetra_free
 *           Release calls accept null and work after the connection has gone. Inputs stay the caller's.
 * Texts     UTF-8, except the values of functions marked "server encoding": on a server whose encoding is
 *           not UTF8, those are in that encoding unless the server knows their key as a UTF-8 one or they
 *           begin with the UTF-8 byte-order mark.
 * Threads   Any function may be called from any thread, also from within a callback.
 */
#ifndef LUMETRA_TYPES_H
#define LUMETRA_TYPES_H

#include <stdint.h>

#ifdef __cplusplus
extern "C" {
#endif

typedef int32_t LumetraResult;

enum {
    LUMETRA_OK = 0,
    LUMETRA_BAD_ARGUMENT = -1,  /* a needed input is null, a session is not open, a path is invalid */
    LUMETRA_NOT_FOUND = -2,     /* no such device, key, job, resource, file or user entry */
    LUMETRA_DENIED = -3,        /* wrong password, unknown user */
    LUMETRA_DATA = -4,          /* the server's data cannot be read, understood or written */
    LUMETRA_NO_CONNECTION = -9, /* cannot connect; the connection is lost */
    LUMETRA_BAD_HANDLE = -12,   /* the server handle is not, or no longer, a connection */
    LUMETRA_NO_TEXT = -33,      /* no display string for this key and context */
    LUMETRA_NO_LOCALE = -34,    /* no display strings in this locale */
    LUMETRA_NO_ENCODING = -35,  /* this text encoding is not offered */
    LUMETRA_UNSUPPORTED = -100, /* the server cannot answer that way */
    LUMETRA_RUNNING = -101,     /* from NB_checkTicket only: not finished */
    LUMETRA_TIMEOUT = -102,     /* no answer within the connection's time-out */
    LUMETRA_EXISTS = -1004      /* a resource of this name exists */
};

/* Results of the color services. */
typedef int32_t e_color_status;

enum {
    COLR_OK = 0,
    COLR_PARAMERR = -1,
    COLR_DIRERR = -2,
    COLR_MISCERR = -3,
    COLR_CALLERR = -4,
    COLR_NOMEMERR = -5,
    COLR_ACCESSERR = -6,
    COLR_OBJECTERR = -7,
    COLR_PASSWORDERR = -8,
    COLR_INVALID_CLASS = -9,
    COLR_INVALID_HANDLE = -10,
    COLR_INVALID_ID = -11,
    COLR_INVALID_PROFILE = -12,
    COLR_IN_USE = -13,
    COLR_JOB_NOT_FOUND = -14,
    COLR_SCAN_WAITING = -20,
    COLR_SCAN_IN_PROCESS = -21,
    COLR_ACAL_PROCESSING = -22,
    COLR_SAVING_ACAL_DATA = -23,
    COLR_CANT_CANCEL = -26,
    COLR_SCAN_CANCELLING = -27,
    COLR_SCAN_CANCELLED = -28,
    COLR_SCANERR = -29,
    COLR_PROFILE_UPDATED = -30,
    COLR_DEV_NOT_CONFIGURED = -31,
    COLR_INTERNAL_ERROR = -99,
    COLR_UNSUPPORTED = -100
};

/* A connection to a server. Made by the connect functions, ended by the disconnects. */
typedef struct LumetraServerHandle {
    char* serverName; /* the address, as it was passed to the connect */
    char* userName;
    char* password; /* overwritten at the disconnect */
    uint64_t reserved[7];
} LumetraServerHandle;

/* A session of one service. Zeroed by the caller, filled by the service's open, emptied by its close. */
typedef struct LumetraSessionHandle {
    int32_t number;
    LumetraServerHandle* connection; /* null exactly while the session is not open */
} LumetraSessionHandle;

/* An operation that runs on, or a subscription to events. Zeroed by the caller. */
typedef struct LumetraNBTicket {
    uint64_t operation;
    uint64_t inUse;
} LumetraNBTicket;

/* Attributes in order, as parallel arrays. In a set that a caller makes, an array that is null counts as
 * all null or all zero. */
typedef struct LumetraAttributes {
    char** keys;
    char** values; /* an entry is null when the attribute has no value */
    uint8_t* flags;
    struct LumetraAttributes** nested; /* an entry is null when the attribute has no nested set */
    int32_t count;
} LumetraAttributes;

typedef struct LumetraAttrOption {
    char* name;
    LumetraAttributes* attributes; /* null when it has none */
} LumetraAttrOption;

typedef struct LumetraAttrKey {
    char* name;
    LumetraAttributes* attributes;
    uint64_t reserved;
    uint32_t* optionFlags;
    LumetraAttrOption** options;
    int32_t optionCount;
} LumetraAttrKey;

typedef struct LumetraServerInfo {
    char* name;
    char* version;
    char* texts[3];
    uint32_t numbers[4];
    int64_t largeNumbers[2];
} LumetraServerInfo;

/* A raster processor. */
typedef struct LumetraRipInfo {
    int32_t number;
    int32_t state;
    char* name;
    int32_t value;
    char* text;
} LumetraRipInfo;

typedef struct LumetraDeviceInfo {
    int32_t number;
    int32_t kind;
    char* name;
    char* secondName;
    int64_t numbers[2];
} LumetraDeviceInfo;

typedef struct LumetraFontInfo {
    char* name;
    char* text;
    uint32_t number;
    uint32_t style;
    uint32_t furtherNumbers[3];
} LumetraFontInfo;

enum { LUMETRA_ENTRY_DRIVE = 0x8, LUMETRA_ENTRY_OTHER = 0x100 };

typedef struct LumetraDirEntry {
    char* name;
    uint32_t flags;
} LumetraDirEntry;

typedef struct LumetraDirList {
    LumetraDirEntry* entries;
    int32_t count;
} LumetraDirList;

typedef struct LumetraPCTray {
    int32_t number;
    char* key; /* of the printer description */
    char* name;
    uint64_t reserved1[2];
    int32_t paperLevel;
    int32_t reserved2[6];
    int32_t mediaId;
} LumetraPCTray;

typedef struct LumetraPCFamily {
    uint64_t reserved;
    int32_t* memberIds;
    int32_t count;
} LumetraPCFamily;

typedef struct LumetraPCRow {
    char** values;
    uint64_t reserved;
} LumetraPCRow;

typedef struct LumetraObjPath {
    char** texts;
    int32_t count;
} LumetraObjPath;

typedef struct LumetraObjList {
    char** texts;
    int32_t count;
} LumetraObjList;

typedef struct LumetraObjJob {
    int32_t number;
    char* name;
    char* jobId;
} LumetraObjJob;

typedef struct LumetraObjJobs {
    LumetraObjJob* jobs;
    int32_t count;
} LumetraObjJobs;

typedef struct LumetraJobAction {
    int32_t code;
    int32_t zero;
} LumetraJobAction;

/* Event records and all that they point at live for the length of the callback. */

typedef struct LumetraServerEvent {
    int32_t type;
    LumetraServerInfo* server;
    LumetraRipInfo* rip;
} LumetraServerEvent;

typedef struct LumetraDeviceEvent {
    int32_t type;
    char* text;
    char* deviceName;
} LumetraDeviceEvent;

typedef struct LumetraUtilityEvent {
    char* name;
} LumetraUtilityEvent;

typedef struct LumetraAttrEvent {
    int32_t type;
    int32_t reserved;
} LumetraAttrEvent;

typedef int32_t LumetraJobEventType;

enum {
    LUMETRA_JOB_PRESENT = 0, /* it existed when the subscription began */
    LUMETRA_JOB_ADDED = 1,
    LUMETRA_JOB_REMOVED = 2,
    LUMETRA_JOB_CHANGED = 3
};

typedef struct LumetraJobEvent {
    LumetraJobEventType type;
    char* jobId;
    uint64_t reserved[2];
    LumetraAttributes* attributes; /* null for a removed job */
    LumetraServerHandle* server;
} LumetraJobEvent;

typedef struct LumetraExtendedAccountingEvent {
    int32_t type;
    LumetraAttributes* attributes;
    uint64_t reserved;
    int32_t recordNumber;
    LumetraServerHandle* server;
} LumetraExtendedAccountingEvent;

typedef struct LumetraSummaryJob {
    char* texts[3];
    int32_t number1;
    char* text4;
    uint64_t reserved[2];
    int32_t number2;
    void* data;
    int32_t dataSize;
} LumetraSummaryJob;

typedef struct LumetraJobSummaryEvent {
    LumetraSummaryJob* jobs;
    LumetraSummaryJob* ripping;
    LumetraSummaryJob* printing;
    LumetraSummaryJob* waiting;
    int32_t jobCount;
    int32_t rippingCount;
    int32_t printingCount;
    int32_t waitingCount;
} LumetraJobSummaryEvent;

#ifdef __cplusplus
}
#endif

#endif
