// Everything that is known of one server. A plain value: a session publishes it as `shared_ptr<const>` and
// refreshes a copy; the job-properties side reads its own from the server-data document.
#pragma once

#include "jp/core/COutProfileData.h"
#include "jp/core/CPCData.h"
#include "jp/core/CTrayData.h"
#include "jp/core/String.h"

#include <map>
#include <memory>

/// Keyword, or another name, to its list of pairs.
using KeyValuesMap = std::map<String, KeyValues>;

/// Keywords have no "*" here.
struct SDMDeviceData {
    long m_lDeviceID = 0;
    String m_strDeviceName;
    KeyValues m_vecPPDDefaults;
    /// Options that the printer description does not carry.
    KeyValuesMap m_mapOutsidePPD;
    /// Options that the server's color management makes.
    KeyValuesMap m_mapHuevantDynamic;
    KeyValues m_vecInstalledOptions;
};

/// A variable-data master.
struct TJMasterInfo {
    String m_strName;
    String m_strNumber;
    String m_strTitle;
};

struct CSDMData {
    /// By media id.
    using Media = std::map<String, CPCData>;

    static constexpr long kNoChecksum = -1;
    static constexpr const wchar_t* kDriverScope = L"Driver";
    static constexpr const wchar_t* kApplicationScope = L"Dovrik";

    String m_strAppSessionID = L"default";
    String m_strLocale = L"en";
    String m_strEncoding;
    String m_strServer;
    String m_strUserName;
    /// Never part of a document.
    String m_strPassword;

    // Files by the position of their device. A list may be shorter than that of the devices.
    Strings m_vecPPDLocations;
    Strings m_vecPDDLocations;
    Strings m_vecSpclLocations;
    Strings m_vecUIConfLocations;
    Strings m_vecJobTagConfLocations;

    /// The kind of host that the data serves.
    String m_strControlScope = kDriverScope;
    /// SDM_DATA_... bits. No document carries them.
    long m_lDataFlags = 0;

    long m_lPCChecksum = kNoChecksum;
    /// Never null. There may be thousands, so the copies of a record share them.
    std::shared_ptr<const Media> m_mapPCData = std::make_shared<Media>();
    /// Column key and display name.
    KeyValues m_vecPCColumns;
    bool m_bPCPaperSize = true;

    std::vector<SDMDeviceData> m_vecDevices;
    /// By job id.
    std::map<String, TJMasterInfo> m_mapTJMasters;
    /// By tray number.
    std::map<int, CTrayData> m_mapTrays;
    /// By color mode or process color.
    KeyValuesMap m_mapCurvePresets;
    KeyValues m_vecNColors;
    KeyValues m_vecOutProfilesWithId;
    /// By colorant.
    std::map<String, COutProfileData> m_mapOutProfiles;
    KeyValues m_vecLCDKeys;
    /// Each size with its pairs of column key and value.
    KeyValuesMap m_mapSizeCatalog;
    bool m_bPCFamilySupported = false;

    /// Adds devices of that name up to `count`, and gives every list of files `count` empty entries.
    void InitDeviceData(int count, const String& name);

    /// The defaults of the device with that id; null for an unknown one.
    const KeyValues* GetDeviceData(long id) const;

    /// Replaces the paper catalog by one without families; the caller sets that flag.
    void UpdatePCData(Media entries, KeyValues columns, long checksum, bool paperSize);
    /// Replaces the paper catalog by that of the other record.
    void TakePCData(const CSDMData& other);
    /// Never for a catalog without a checksum.
    bool HasCatalogOf(long checksum) const { return checksum != kNoChecksum && checksum == m_lPCChecksum; }
};
