// Small records that the callers of the server link pass in or get back.
#pragma once

#include "jp/core/COutProfileData.h"
#include "jp/core/CPCData.h"
#include "jp/core/CTrayData.h"
#include "jp/core/String.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace vyx_ap_internal_framework
{
/// Keys of one device with their options.
struct CDataDeviceKeys {
    /// Selects a set of the server's keys, as "dynamic" does.
    std::string m_strFlags;
    int m_nDeviceIndex = 0;
    /// Key to (option, display text).
    std::map<String, KeyValues> m_mapKeyOptions;
};

/// Keys of one device with the server's defaults.
struct CDataDeviceKeysDefaultValues {
    std::map<String, String> m_mapKeyDefaults;
    int m_nDeviceIndex = 0;
};

/// A variable-data master.
struct stTJMasterInfo {
    String m_strName;
    String m_strNumber;
    String m_strTitle;
};

/// One measurement set that a job is processed with.
struct Calibration {
    String name;
    /// In the locale's form; "FACTORY" when there is none, empty when the server's is unreadable.
    String time;
    /// Negative when overdue; none unless the server limits the age of calibrations.
    std::optional<long> minutesLeft;
};

/// A flag word of the font service, passed on unchanged.
enum enumFlagFontFormat : int { kFontFormatAll = -1 };

/// Other numbers are passed to the server unchanged.
enum enumJobAction : int {
    kJobActionRipHold = 0,
    kJobActionPrint = 1,
    kJobActionDelete = 2,
    kJobActionHold = 7,
    kJobActionPrintHold = 9,
    kJobActionPrintNext = 11,
    kJobActionPrintRush = 12,
};

/// By media id.
using PCDataMap = std::map<String, CPCData>;
/// By tray number.
using TrayMap = std::map<int, CTrayData>;
/// By colorant.
using OutProfileMap = std::map<String, COutProfileData>;
/// By job id.
using TesselMasters = std::map<String, stTJMasterInfo>;

class Ticket;
/// A subscription to server events lasts as long as its token. Once the token is gone no callback runs.
using EventToken = std::shared_ptr<Ticket>;
}  // namespace vyx_ap_internal_framework
