// The data manager: what is known of every print server, by its address. It keeps the records and their
// connection states, the job cache and the job log, and turns the frameworks' events into update events.
//
// Any thread may call it. It hands out copies. An unknown id gives kDataSourceNotFound.
#pragma once

#include "DataJobs.h"
#include "DataServer.h"
#include "Event.h"
#include "ResultCodes.h"
#include "TempFolder.h"

#include <functional>
#include <mutex>

namespace vyx_ap_internal_framework
{
class CDataMgr
{
public:
    using EventSink = std::function<long(const CEvent&)>;

    /// Without a sink update events are dropped.
    explicit CDataMgr(const String& tempPath = {}, EventSink sink = {});

    // Data sources.
    /// For a known id, the code of its state: kAlreadyListed, kAlreadyConnected, ...
    long AddDataSrc(const String& id);
    /// Adds those that are not yet known.
    long UpdateDataSrcUserInfo(const std::vector<CDiscoveredDataSrcInfo>& discovered);
    long RemoveDataSource(const String& id);
    /// Takes over what a connect has read; the source is connected from then on.
    long UpdateDataSource(const String& id, const CDataTransConnect& data);
    long GetDataSourceInfo(const String& id, CDataSourceUserInfo& out) const;
    long GetDataSourcesInfo(std::vector<CDataSourceUserInfo>& out) const;
    long GetDataSurceDisplayName(const String& id, String& out) const;
    long GetDeviceCount(const String& id, int& count) const;
    /// kNoDevices for an index beyond the devices.
    long GetDeviceName(const String& id, int device, String& name) const;
    /// None when the source or the feature is unknown.
    std::optional<String> GetFeature(const String& id, const String& feature) const;
    long UpdateDataFonts(const String& id, const FontLists& fonts);
    /// Appends one list for each device.
    long GetFonts(const String& id, FontLists& out) const;

    // Connection states. An empty id gives kNullParameter.
    long GetDataSurceConnectionState(const String& id, enumDataSourceConnectionState& state) const;
    /// A source that is disconnected loses its jobs and its password.
    long SetDataSrcConnectionState(const String& id, enumDataSourceConnectionState state);
    /// Marks the source as connecting, unless it is connecting, connected or disconnecting.
    long VerifyDataSourceNotInDB(const String& id);

    // Files.
    TempFolder& GetTempFolder() { return m_tempFolder; }
    /// Where a file of this source is to be downloaded to; an older one is deleted.
    long GetFilePath(const String& id, const String& name, String& out);
    long GetLogoFilePath(const String& id, String& out) { return GetFilePath(id, L"logo.bmp", out); }
    long UpdateLogoFile(const String& id, const String& path);

    // Jobs, as far as the servers' events have told of them.
    const CDataJobs& GetJobs() const { return m_jobs; }
    const CDataJobLog& GetJobLog() const { return m_jobLog; }
    /// For a job log that was read from the server as a whole; announced like a single record.
    long UpdateJobLogs(const String& id, const std::vector<const LumetraAttributes*>& records);

    // The frameworks' events; job events name their source themselves.
    void OnLumetraEvent(const LumetraJobEvent& event);
    void OnLumetraEvent(const LumetraExtendedAccountingEvent& event);
    void OnLumetraEvent(const String& id, const LumetraJobSummaryEvent& event);
    void OnLumetraEvent(const String& id, const LumetraDeviceEvent& event);
    void OnLumetraEvent(const String& id, const LumetraServerEvent& event);
    void OnLumetraServerConnectionLost(const String& id);

    long AddUpdateEvent(const String& source, enumSubscription type, const String& subject = {},
                        enumSubscription specificType = kSubscriptionUnspecific);

private:
    /// Calls `use` with the record, under the lock.
    template <class Use>
    long Read(const String& id, Use use) const;
    template <class Use>
    long Change(const String& id, Use use);

    const EventSink m_sink;
    TempFolder m_tempFolder;
    CDictionary m_dictionary;
    CDataJobs m_jobs{m_dictionary};
    CDataJobLog m_jobLog{m_dictionary};

    mutable std::mutex m_mutex;
    std::map<String, CDataSourceUserInfo> m_mapDataSources;
};
}  // namespace vyx_ap_internal_framework
