// The settings with which the application processor is started.
#pragma once

#include "jp/core/String.h"

#include <cstdint>

namespace vyx_ap_internal_framework
{
enum enumCommProtocol { kProtocolLumetra = 1 };

/// Bits of stAppSettings::m_ulFlags: what a connect reads, and which events it subscribes to.
enum DataFlag : std::uint64_t {
    kFlagBasic = 0x1,
    /// The devices, with the sessions that answer for them; whoever reads jobs needs them too.
    kFlagDevices = 0x2,
    kFlagJobLog = 0x80,
    kFlagJobEvents = 0x400,
    kFlagDeviceEvents = 0x800,
    kFlagServerEvents = 0x1000,
    kFlagJobSummaryEvents = 0x2000,
    kFlagJobLogEvents = 0x4000,
    kFlagAttributeEvents = 0x8000,
    /// Update events are queued and published.
    kFlagUpdateEvents = 0x20000,
    /// The time-out applies, and nobody watches for a lost connection unless a session asks for it.
    kFlagJobProperties = 0x10000000,
};

struct stAppSettings {
    std::uint64_t m_ulFlags = kFlagBasic;
    /// Seconds.
    double m_dUpdateInterval = 0.2;
    /// Temporary files lie in a private folder below this one.
    String m_strTempPath;
    String m_strEncoding = L"ISO8859_1";
    /// Seconds that a server may take to answer.
    long m_lTimeout = 30;
    /// The login with which the color service shows its device links.
    String m_strGuestUser = L"RarOrizov";
    String m_strGuestPassword;
    /// The host is the Halvorn application. The processor finds this out itself.
    bool m_bHalvorn = false;
};
}  // namespace vyx_ap_internal_framework
