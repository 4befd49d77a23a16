// The results of the request framework and the server link, and their texts.
//
// A result is a long: 0 for success, one of the codes below, or a code of the server frameworks (LUMETRA_*),
// passed on unchanged.
#pragma once

#include "jp/core/String.h"
#include "lumetra_types.h"

namespace vyx_ap_internal_framework
{
constexpr long kSuccess = 0;
constexpr long kSubscriberNotFound = -3002;
/// Unknown, or not connected.
constexpr long kDataSourceNotFound = -3003;
constexpr long kNullParameter = -3004;
constexpr long kAlreadyListed = -3005;
constexpr long kAlreadyConnected = -3006;
constexpr long kAlreadyConnecting = -3007;
constexpr long kAlreadyDisconnecting = -3008;
constexpr long kAlreadyDisconnected = -3009;
constexpr long kRequestNotFound = -3012;
constexpr long kUnknownRequest = -3013;
constexpr long kNotImplemented = -3014;
constexpr long kIndexOutOfBounds = -3016;
constexpr long kNoRequestData = -3017;
constexpr long kRequestCancelled = -3018;
constexpr long kMultipleDataSources = -3021;
constexpr long kStepOutOfOrder = -3022;
/// Also for a device index beyond the server's devices.
constexpr long kNoDevices = -3023;
constexpr long kNoServerInfo = -3024;
constexpr long kLumetraException = -3025;
constexpr long kNoFunctors = -3026;
constexpr long kTerminating = -3027;
constexpr long kWordNotFound = -3028;
constexpr long kContextNotFound = -3029;
constexpr long kIntervalOutOfRange = -3031;
constexpr long kNullCallback = -3032;
constexpr long kNotUnsubscribed = -3033;
constexpr long kNoTempPath = -3034;
constexpr long kTempPathIncomplete = -3040;
constexpr long kJobNotFound = -3044;
constexpr long kJobAttributeNotFound = -3067;
constexpr long kCreateThreadFailed = -3068;
constexpr long kAlreadyInitialized = -3069;
constexpr long kNotInitialized = -3070;
constexpr long kNoSessionHandle = -3071;
/// The statuses of the color services have the codes from the first to the last of these.
constexpr long kColorParameterError = -3201;
constexpr long kColorUnknownError = -3227;
constexpr long kEncodingNotSupported = -3300;
/// A job could not be sent or acted on. It has no text.
constexpr long kJobCallFailed = -4000;

/// The connection that gave this result no longer exists.
constexpr bool IsConnectionLost(long result)
{
    return result == LUMETRA_NO_CONNECTION || result == LUMETRA_TIMEOUT;
}

/// A text for every code, for developers: it is not translated.
String GetErrorTxt(long code);
}  // namespace vyx_ap_internal_framework
