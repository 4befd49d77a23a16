/* The headers are plain C, and the records have the layout that callers rely on. */
#include "vrok10.h"
#include "vrokgasetup.h"
#include "vrokglobobj.h"
#include "vrokpcat.h"
#include "vrokscan.h"
#include "vrokvyx_color.h"
#include "vrokvyxm.h"

#include <stddef.h>

/* Checked while compiling, so a changed layout stops the build and there is nothing to run. The
   message is the name of the record. */
#define SIZE(record, size) _Static_assert(sizeof(record) == (size), #record)
/* Needed besides SIZE, because two fields of equal size can change places without changing the
   total. The literals join into a message such as "LumetraServerHandle.password". */
#define FIELD(record, field, offset) _Static_assert(offsetof(record, field) == (offset), #record "." #field)

/* The numbers assume pointers of eight bytes. */
SIZE(LumetraServerHandle, 80);
FIELD(LumetraServerHandle, password, 16);
SIZE(LumetraSessionHandle, 16);
FIELD(LumetraSessionHandle, connection, 8);
SIZE(LumetraNBTicket, 16);
/* The four arrays keys, values, flags and nested take 4 * 8 = 32 bytes, which puts nested at 24
   and count at 32. Alignment to eight then rounds the size up to 40. */
SIZE(LumetraAttributes, 40);
FIELD(LumetraAttributes, nested, 24);
FIELD(LumetraAttributes, count, 32);
SIZE(LumetraAttrKey, 48);
FIELD(LumetraAttrKey, optionFlags, 24);
FIELD(LumetraAttrKey, optionCount, 40);
SIZE(LumetraAttrOption, 16);
SIZE(LumetraServerInfo, 72);
FIELD(LumetraServerInfo, numbers, 40);
FIELD(LumetraServerInfo, largeNumbers, 56);
SIZE(LumetraRipInfo, 32);
FIELD(LumetraRipInfo, text, 24);
SIZE(LumetraDeviceInfo, 40);
FIELD(LumetraDeviceInfo, numbers, 24);
SIZE(LumetraFontInfo, 40);
FIELD(LumetraFontInfo, style, 20);
SIZE(LumetraDirList, 16);
SIZE(LumetraDirEntry, 16);
SIZE(LumetraPCTray, 72);
FIELD(LumetraPCTray, paperLevel, 40);
FIELD(LumetraPCTray, mediaId, 68);
SIZE(LumetraPCFamily, 24);
FIELD(LumetraPCFamily, memberIds, 8);
SIZE(LumetraPCRow, 16);
SIZE(LumetraObjPath, 16);
SIZE(LumetraObjList, 16);
SIZE(LumetraObjJobs, 16);
SIZE(LumetraObjJob, 24);
SIZE(LumetraJobAction, 8);
SIZE(LumetraServerEvent, 24);
SIZE(LumetraDeviceEvent, 24);
SIZE(LumetraUtilityEvent, 8);
SIZE(LumetraAttrEvent, 8);
SIZE(LumetraJobEvent, 48);
FIELD(LumetraJobEvent, attributes, 32);
/* With the size of 48 above, this leaves exactly the last eight bytes for server. */
FIELD(LumetraJobEvent, server, 40);
SIZE(LumetraExtendedAccountingEvent, 40);
FIELD(LumetraExtendedAccountingEvent, recordNumber, 24);
SIZE(LumetraJobSummaryEvent, 48);
FIELD(LumetraJobSummaryEvent, jobCount, 32);
SIZE(LumetraSummaryJob, 80);
FIELD(LumetraSummaryJob, text4, 32);
FIELD(LumetraSummaryJob, number2, 56);
FIELD(LumetraSummaryJob, dataSize, 72);
