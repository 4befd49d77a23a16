// The record of a data source: one print server, as its connect found it and its events changed it.
// All are plain values. Narrow texts are UTF-8.
#pragma once

#include "DataMedia.h"
#include "jp/core/String.h"
#include "lumetra_types.h"

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace vyx_ap_internal_framework
{
struct CDataTransConnect;

enum enumDataSourceConnectionState {
    kDataSourceNotConnected,
    kDataSourceConnecting,
    kDataSourceConnected,
    kDataSourceDisconnecting,
    /// Or lost.
    kDataSourceDisconnected,
};

struct stServerInfo {
    void Set(const LumetraServerInfo& info);

    std::string m_sName;
    /// The version.
    std::string m_sInfo2;
    std::string m_sInfo3, m_sInfo4, m_sInfo5;
    std::uint32_t m_nValue1 = 0, m_nValue2 = 0, m_nValue3 = 0, m_nValue4 = 0;
    std::int64_t m_nValue5 = 0, m_nValue6 = 0;
};

/// A processing engine.
struct stRipInfo {
    /// A state other than 0, 1 and 2 is not taken over.
    void Set(const LumetraRipInfo& info);

    std::uint32_t m_nID = 0;
    int m_eState = 0;
    std::uint32_t m_nValue = 0;
    std::string m_sName;
    std::string m_sInfo;
};

struct stFontInfo {
    std::string m_sName, m_sAltName, m_sDetail;
    bool m_bFlag1 = false, m_bFlag2 = false;
    std::uint16_t m_nValue1 = 0, m_nValue2 = 0;
    std::uint32_t m_nValue3 = 0, m_nValue4 = 0;
};
/// One list for each device.
using FontLists = std::vector<std::vector<stFontInfo>>;

struct stDevInfo {
    /// A kind other than 0, 1 and 2 is not taken over.
    void Set(const LumetraDeviceInfo& info);
    /// Takes over a status or an error message.
    void Update(const LumetraDeviceEvent& event);

    std::uint32_t m_nNumber = 0;
    int m_eType = 0;
    std::int64_t m_nValue1 = 0, m_nValue2 = 0;
    /// Device events name the device by it.
    std::string m_sName;
    std::string m_sName2;
    std::string m_sStatusMessage, m_sErrorMessage;
    std::string m_sSupportPhone;
    CMediaTypeInfo m_mediaTypes;
    CColumnInfoSrv m_columns;
    std::vector<stFontInfo> m_vecFonts;
    bool m_bHasError = false;
};

/// A feature option.
struct stOptionsInfo {
    std::string m_sName, m_sValue;
};

struct CVexonDriveInfo {
    static constexpr int kUnknownType = 7;

    String m_strName;
    int m_nType = kUnknownType;
};

struct CDeviceOutputCounters {
    std::string m_sText = "???";
};

/// The installable options of one device.
using KeyMap = std::map<std::string, std::string>;
using FeatureMap = std::map<String, String>;

/// The job queues of a server.
struct CDataJobSummary {
    struct CInfoJob {
        std::array<std::string, 3> m_texts;
    };
    struct CInfoJobWaiting : CInfoJob {
        int m_nNumber = 0;
    };
    struct CInfoJobPrinting : CInfoJobWaiting {
        std::string m_sText4;
        std::array<std::uint64_t, 2> m_values{};
    };
    struct CInfoJobRipping : CInfoJobPrinting {
        int m_nNumber2 = 0;
        std::vector<char> m_data;
    };

    void SetData(const LumetraJobSummaryEvent& event);

    std::vector<CInfoJob> m_vecJobs;
    std::vector<CInfoJobWaiting> m_vecWaiting;
    std::vector<CInfoJobRipping> m_vecRipping;
    std::vector<CInfoJobPrinting> m_vecPrinting;
};

struct stDevName {
    std::string m_sName, m_sDisplayName;
};

struct CDataSrcAttribute {
    std::string m_sKey, m_sValue;
    std::uint8_t m_nKind = 0;
    std::vector<CDataSrcAttribute> m_vecChildren;
};

/// A server as discovery reports it.
struct CDiscoveredDataSrcInfo {
    std::string m_sName, m_sDisplayName;
    std::vector<stDevName> m_vecDevices;
    std::vector<CDataSrcAttribute> m_vecAttributes;
};

/// What a connect reads of a server.
struct ServerData {
    std::vector<CVexonDriveInfo> m_vecDrives;
    stServerInfo m_serverInfo;
    std::vector<stRipInfo> m_vecRips;
    /// By device index, as are the key maps and the counters.
    std::vector<stDevInfo> m_vecDevices;
    FeatureMap m_mapFeatures;
    std::vector<stOptionsInfo> m_vecOptions;
    std::vector<KeyMap> m_vecKeyMaps;
    std::vector<CDeviceOutputCounters> m_vecOutputCounters;
};

struct CDataSourceUserInfo : ServerData {
    const String& GetID() const { return m_strID; }
    const String& GetUser() const { return m_strUser; }
    const String& GetPassword() const { return m_strPassword; }
    enumDataSourceConnectionState GetState() const { return m_eState; }

    void UpdateInfoAfterConnect(const CDataTransConnect& data);
    /// Lists beyond the last device are ignored.
    void UpdateFonts(const FontLists& fonts);
    void UpdateDeviceInfo(const LumetraDeviceEvent& event);
    void UpdateServerInfo(const LumetraServerEvent& event);
    void UpdateRipInfo(const LumetraRipInfo& info, bool remove);

    /// None until the server has sent one.
    std::optional<CDataJobSummary> m_jobSummary;
    enumDataSourceConnectionState m_eState = kDataSourceNotConnected;
    /// The server's address, as the host gave it.
    String m_strID;
    String m_strDisplayName;
    String m_strUser;
    /// Forgotten when the connection ends.
    String m_strPassword;
    CDiscoveredDataSrcInfo m_discovered;
    String m_strLogoFile;
};

/// Reads the feature list of a record, which must outlive it.
class CServerFeatures
{
public:
    explicit CServerFeatures(const ServerData& source) : m_features(source.m_mapFeatures) {}

    bool HasFeatureKey(const String& key) const { return m_features.count(key) != 0; }
    String GetFeatureValue(const String& key) const;
    long GetFeatureValueInt(const String& key) const;
    /// "yes" in any case, or "1".
    bool IsEnabled(const String& key) const;
    /// One bit for each page-description language.
    unsigned GetSupportedPDLTypes() const;

private:
    const FeatureMap& m_features;
};
}  // namespace vyx_ap_internal_framework
