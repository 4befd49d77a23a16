/*
 * Turns a result code into a text for developers. A code is first looked up in a table of the
 * framework's own texts; if it has no row there but lies in the range of the server framework,
 * that framework describes it. Whatever is left gets a text that asks for a description and names
 * the number, so a caller gets a text for an unknown code too.
 */
#include "ResultCodes.h"

#include "jp/core/StrFmt.h"
#include "vrok10.h"

namespace vyx_ap_internal_framework
{
namespace
{
// The lowest code that is handed to the server framework for a description. The bound is
// inclusive: -1999 still goes there, -2000 does not. The framework's own negative codes in the
// table start at -3000, so the two ranges do not overlap.
constexpr long kLastLumetraCode = -1999;

// A row ties a text to a bare number, not to the constant of that code in the header. Nothing
// checks the two against each other, so whoever changes or adds a code must change both places. A
// code without a row still works as a result; it merely gets the fallback text.
struct ErrorText {
    // The rows need not be without gaps. For example, -3036 and -3037 have none, and neither has
    // kJobCallFailed with -4000, so these end in the fallback text.
    long code;
    // A narrow literal, turned into a String only when its row is returned. It lives as long as
    // the program, so the table owns nothing and needs no cleaning up.
    const char* text;
};

// clang-format off
constexpr ErrorText kErrorTexts[] = {
    {0, "*** Done Successfully ***"},
    {-3000, "No such subscription found in this Subscriber"},
    {-3001, "Subscription not supported"},
    {-3002, "Subscriber not found"},
    {-3003, "Specified Data Source (Server) not found"},
    {-3004, "NULL parameter passed to the function"},
    {-3005, "Specified Item already on the list"},
    {-3006, "Specified Item already on the list and connected"},
    {-3007, "Specified Item already on the list and in the process of connecting"},
    {-3008, "Specified Item already on the list and in the process of disconnecting"},
    {-3009, "Specified Item already on the list and disconnected"},
    {-3010, "Data source ID does not match"},
    {-3011, "Application processor can't find already created request object (lookup by ID)"},
    {-3012, "Specified request ID not found"},
    {-3013, "Unknown Request. Application processor can't find function pointer, corresponding to this request"},
    {-3014, "Not Implemented"},
    {-3015, "Unknown Protocol"},
    {-3016, "Index out of bounds"},
    {-3017, "Request Data is NULL - missing request.SetActionData(pData) ?"},
    {-3018, "Request was canceled"},
    {-3019, "Out of memory"},
    {-3020, "Lumetra exception - Release Ticket"},
    {-3021, "Mutiple Data Sources with the same ID"},
    {-3022, "Transaction step out of order"},
    {-3023, "No devices found"},
    {-3024, "Error getting server info"},
    {-3025, "Exception in Lumetra"},
    {-3026, "No function pointers found in the table for this transaction"},
    {-3027, "Application is terminating"},
    {-3028, "Specified attribute key was not found in Dovrik Dictionary"},
    {-3029, "Specified context key was not found in Dovrik Dictionary"},
    {-3030, "Can not add empty key to Dovrik Dictionary"},
    {-3031, "The update interval is out of range (0.010 - 0.500)"},
    {-3032, "Subscriber callback function pointer is NULL"},
    {-3033, "Application failed to call Unsubscribe before exiting"},
    {-3034, "Application failed to set Tmp Path"},
    {-3035, "Class not registered with Object Factory"},
    {-3038, "The maximum number of search ranges exceeded.\nPlease wait and try again later."},
    {-3039, "Boost exception.\nfilesystem?"},
    {-3040, "Application temporary path not complete"},
    {-3041, "Data - List Control column not found"},
    {-3042, "Data - List Control row not found"},
    {-3043, "Plug in menu ID not found"},
    {-3044, "Job ID not found"},
    {-3045, "JobProperties module: Session ID not found"},
    {-3046, "JobProperties module: Data Set ID not found"},
    {-3047, "JobProperties module: already initialized"},
    {-3048, "JobProperties module: could not read configuration xml input buffer"},
    {-3049, "JobProperties module: no properties"},
    {-3050, "JobProperties module: empty configuration"},
    {-3051, "JobProperties module: unknown mixed media type"},
    {-3052, "JobProperties module: no mixed media"},
    {-3053, "JobProperties module: no huevant"},
    {-3054, "JobProperties module: no PPD specified"},
    {-3055, "JobProperties module: error parsing xml"},
    {-3056, "JobProperties module: error BeginSession already called for this data src"},
    {-3066, "Application: no jobs selected"},
    {-3067, "Application Processor: Job attribute not found"},
    {-3068, "Application Processor: Create thread failed"},
    {-3069, "Application Processor: already initialized"},
    {-3070, "Application Processor: not initialized"},
    {-3071, "Application Processor: Lumetra Session Handle is NULL"},
    {-3072, "Application Processor: Lumetra Server Handle inside Session Handle is NULL"},
    {-3073, "Application Processor: Paper Catalog - unhandled exception"},
    {-3074, "Application Processor: Paper Catalog - failed"},
    {-3075, "Application Processor: Paper Catalog validation: failed"},
    {-3076, "Application Processor: Paper Catalog validation: locked"},
    {-3077, "Application Processor: Paper Catalog load library failed"},
    {-3201, "Application Processor: Lumetra Color API error <COLR_PARAMERR>"},
    {-3202, "Application Processor: Lumetra Color API error <COLR_DIRERR>"},
    {-3203, "Application Processor: Lumetra Color API error <COLR_MISCERR>"},
    {-3204, "Application Processor: Lumetra Color API error <COLR_CALLERR>"},
    {-3205, "Application Processor: Lumetra Color API error <COLR_NOMEMERR>"},
    {-3206, "Application Processor: Lumetra Color API error <COLR_ACCESSERR>"},
    {-3207, "Application Processor: Lumetra Color API error <COLR_OBJECTERR>"},
    {-3208, "Application Processor: Lumetra Color API error <COLR_PASSWORDERR>"},
    {-3209, "Application Processor: Lumetra Color API error <COLR_INVALID_CLASS>"},
    {-3210, "Application Processor: Lumetra Color API error <COLR_INVALID_HANDLE>"},
    {-3211, "Application Processor: Lumetra Color API error <COLR_INVALID_ID>"},
    {-3212, "Application Processor: Lumetra Color API error <COLR_INVALID_PROFILE>"},
    {-3213, "Application Processor: Lumetra Color API error <COLR_IN_USE>"},
    {-3214, "Application Processor: Lumetra Color API error <COLR_JOB_NOT_FOUND>"},
    {-3215, "Application Processor: Lumetra Color API error <COLR_SCAN_WAITING>"},
    {-3216, "Application Processor: Lumetra Color API error <COLR_SCAN_IN_PROCESS>"},
    {-3217, "Application Processor: Lumetra Color API error <COLR_ACAL_PROCESSING>"},
    {-3218, "Application Processor: Lumetra Color API error <COLR_SAVING_ACAL_DATA>"},
    {-3219, "Application Processor: Lumetra Color API error <COLR_CANT_CANCEL>"},
    {-3220, "Application Processor: Lumetra Color API error <COLR_SCAN_CANCELLING>"},
    {-3221, "Application Processor: Lumetra Color API error <COLR_SCAN_CANCELLED>"},
    {-3222, "Application Processor: Lumetra Color API error <COLR_SCANERR>"},
    {-3223, "Application Processor: Lumetra Color API error <COLR_PROFILE_UPDATED>"},
    {-3224, "Application Processor: Lumetra Color API error <COLR_DEV_NOT_CONFIGURED>"},
    {-3225, "Application Processor: Lumetra Color API error <COLR_INTERNAL_ERROR>"},
    {-3226, "Application Processor: Lumetra Color API error <COLR_UNSUPPORTED>"},
    {-3227, "Application Processor: Lumetra Color API error <AP_ERROR_COLR_UNKNOWN - error database updated Feb 13, 2006>"},
    {-3300, "Application Processor: requested encoding is not supported"},
};
// clang-format on
}  // namespace

// The order of the steps matters: the table comes before the range test, so a row added for a code
// from -1 to -1999 would replace the server framework's description. Success is in the table as
// well and has a text like the others.
String GetErrorTxt(long code)
{
    // A plain search from the top, which does not rely on the rows being sorted. If a code stood
    // in two rows, the first would win.
    for (const ErrorText& row : kErrorTexts)
        if (row.code == code) return row.text;
    // Zero and positive numbers are kept out, as are codes below the limit, so the cast to
    // LumetraResult is made only for numbers from -1 to -1999. A code of -5 gives "Lumetra error
    // -5 " followed by the description.
    if (code < 0 && code >= kLastLumetraCode)
        return L"Lumetra error " + StrFmt::GetTxt(code) + L" " +
               String(trpc_enum_LumetraResult_get_description(static_cast<LumetraResult>(code)));
    // Reached by positive codes, by gaps in the table and by numbers below the server framework's
    // range: -3036 gives "Please add error description for -3036".
    return L"Please add error description for " + StrFmt::GetTxt(code);
}
}  // namespace vyx_ap_internal_framework
