// The names under which requests are queued; each selects a transaction of the server link.
#pragma once

namespace vyx_ap_internal_framework
{
constexpr auto FUNC_NAME_AddDataSrc = L"AddDataSrc";
constexpr auto FUNC_NAME_Connect = L"Connect";
constexpr auto FUNC_NAME_Disconnect = L"Disconnect";
constexpr auto FUNC_NAME_ReadDisplayStringFromDataSrc = L"ReadDisplayStringFromDataSrc";
constexpr auto FUNC_NAME_GetPPDFile = L"GetPPDFile";
constexpr auto FUNC_NAME_GetDeviceKeys = L"GetDeviceKeys";
constexpr auto FUNC_NAME_GetKeysOptionsOutsidePPD = L"GetKeysOptionsOutsidePPD";
constexpr auto FUNC_NAME_GetJSONFile = L"GetJSONFile";
constexpr auto FUNC_NAME_GetKeysDefaultValues = L"GetKeysDefaultValues";
constexpr auto FUNC_NAME_PerformJobAction = L"PerformJobAction";
}  // namespace vyx_ap_internal_framework
