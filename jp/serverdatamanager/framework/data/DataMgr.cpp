#include "DataMgr.h"

#include "Texts.h"
#include "UserRequest.h"

namespace vyx_ap_internal_framework
{
namespace
{
/// By enumDataSourceConnectionState.
constexpr long kStateCodes[] = {kAlreadyListed, kAlreadyConnecting, kAlreadyConnected, kAlreadyDisconnecting,
                                kAlreadyDisconnected};

enumSubscription FromLumetraToOfficeEvent(LumetraJobEventType type)
{
    constexpr int kFirstJobEvent = 129, kLastType = 9;
    return type >= 0 && type <= kLastType ? static_cast<enumSubscription>(kFirstJobEvent + type)
                                          : kSubscriptionUnspecific;
}
}  // namespace

CDataMgr::CDataMgr(const String& tempPath, EventSink sink) : m_sink(std::move(sink)), m_tempFolder(tempPath)
{
}

template <class Use>
long CDataMgr::Read(const String& id, Use use) const
{
    const std::lock_guard lock(m_mutex);
    const auto found = m_mapDataSources.find(id);
    if (found == m_mapDataSources.end()) return kDataSourceNotFound;
    use(found->second);
    return kSuccess;
}

template <class Use>
long CDataMgr::Change(const String& id, Use use)
{
    const std::lock_guard lock(m_mutex);
    const auto found = m_mapDataSources.find(id);
    if (found == m_mapDataSources.end()) return kDataSourceNotFound;
    use(found->second);
    return kSuccess;
}

long CDataMgr::AddDataSrc(const String& id)
{
    const std::lock_guard lock(m_mutex);
    const auto [place, added] = m_mapDataSources.try_emplace(id);
    if (!added) return kStateCodes[place->second.m_eState];
    place->second.m_strID = id;
    return kSuccess;
}

long CDataMgr::UpdateDataSrcUserInfo(const std::vector<CDiscoveredDataSrcInfo>& discovered)
{
    const std::lock_guard lock(m_mutex);
    for (const CDiscoveredDataSrcInfo& source : discovered) {
        const auto [place, added] = m_mapDataSources.try_emplace(Wide(source.m_sName));
        if (!added) continue;
        place->second.m_strID = place->first;
        place->second.m_strDisplayName = Wide(source.m_sDisplayName);
        place->second.m_discovered = source;
    }
    return kSuccess;
}

long CDataMgr::RemoveDataSource(const String& id)
{
    const std::lock_guard lock(m_mutex);
    return m_mapDataSources.erase(id) ? kSuccess : kDataSourceNotFound;
}

long CDataMgr::UpdateDataSource(const String& id, const CDataTransConnect& data)
{
    const long result = Change(id, [&](CDataSourceUserInfo& source) {
        source.UpdateInfoAfterConnect(data);
        source.m_eState = kDataSourceConnected;
    });
    if (result == kSuccess) AddUpdateEvent(id, kSubscriptionDataSourceConnected);
    return result;
}

long CDataMgr::GetDataSourceInfo(const String& id, CDataSourceUserInfo& out) const
{
    return Read(id, [&](const CDataSourceUserInfo& source) { out = source; });
}

long CDataMgr::GetDataSourcesInfo(std::vector<CDataSourceUserInfo>& out) const
{
    const std::lock_guard lock(m_mutex);
    for (const auto& source : m_mapDataSources)
        out.push_back(source.second);
    return kSuccess;
}

long CDataMgr::GetDataSurceDisplayName(const String& id, String& out) const
{
    if (id.empty()) return kNullParameter;
    return Read(id, [&](const CDataSourceUserInfo& source) { out = source.m_strDisplayName; });
}

long CDataMgr::GetDeviceCount(const String& id, int& count) const
{
    return Read(
        id, [&](const CDataSourceUserInfo& source) { count = static_cast<int>(source.m_vecDevices.size()); });
}

long CDataMgr::GetDeviceName(const String& id, int device, String& name) const
{
    bool exists = false;
    const long result = Read(id, [&](const CDataSourceUserInfo& source) {
        exists = static_cast<size_t>(device) < source.m_vecDevices.size();
        if (exists) name = Wide(source.m_vecDevices[device].m_sName);
    });
    return result == kSuccess && !exists ? kNoDevices : result;
}

std::optional<String> CDataMgr::GetFeature(const String& id, const String& feature) const
{
    std::optional<String> value;
    Read(id, [&](const CDataSourceUserInfo& source) {
        const CServerFeatures features(source);
        if (features.HasFeatureKey(feature)) value = features.GetFeatureValue(feature);
    });
    return value;
}

long CDataMgr::UpdateDataFonts(const String& id, const FontLists& fonts)
{
    return Change(id, [&](CDataSourceUserInfo& source) { source.UpdateFonts(fonts); });
}

long CDataMgr::GetFonts(const String& id, FontLists& out) const
{
    return Read(id, [&](const CDataSourceUserInfo& source) {
        for (const stDevInfo& device : source.m_vecDevices)
            out.push_back(device.m_vecFonts);
    });
}

long CDataMgr::GetDataSurceConnectionState(const String& id, enumDataSourceConnectionState& state) const
{
    if (id.empty()) return kNullParameter;
    return Read(id, [&](const CDataSourceUserInfo& source) { state = source.m_eState; });
}

long CDataMgr::SetDataSrcConnectionState(const String& id, enumDataSourceConnectionState state)
{
    if (id.empty()) return kNullParameter;
    if (state == kDataSourceDisconnected) m_jobs.RemoveJobs(id);
    return Change(id, [&](CDataSourceUserInfo& source) {
        source.m_eState = state;
        if (state == kDataSourceConnected) return;
        source.m_strPassword.assign(source.m_strPassword.size(), L'\0');
        source.m_strPassword.clear();
    });
}

long CDataMgr::VerifyDataSourceNotInDB(const String& id)
{
    if (id.empty()) return kNullParameter;
    long refusal = kSuccess;
    const long result = Change(id, [&](CDataSourceUserInfo& source) {
        if (source.m_eState == kDataSourceNotConnected || source.m_eState == kDataSourceDisconnected)
            source.m_eState = kDataSourceConnecting;
        else
            refusal = kStateCodes[source.m_eState];
    });
    return result ? result : refusal;
}

long CDataMgr::GetFilePath(const String& id, const String& name, String& out)
{
    if (const long result = Read(id, [](const CDataSourceUserInfo&) {})) return result;
    return m_tempFolder.NewFile(id, name, out);
}

long CDataMgr::UpdateLogoFile(const String& id, const String& path)
{
    return Change(id, [&](CDataSourceUserInfo& source) { source.m_strLogoFile = path; });
}

long CDataMgr::UpdateJobLogs(const String& id, const std::vector<const LumetraAttributes*>& records)
{
    if (id.empty()) return kNullParameter;
    m_jobLog.AddJobs(id, records);
    return AddUpdateEvent(id, kSubscriptionJobs);
}

void CDataMgr::OnLumetraEvent(const LumetraJobEvent& event)
{
    if (!event.jobId || (!event.attributes && event.type != LUMETRA_JOB_REMOVED)) return;
    AddUpdateEvent(m_jobs.Update(event), kSubscriptionJobs, Wide(event.jobId),
                   FromLumetraToOfficeEvent(event.type));
}

void CDataMgr::OnLumetraEvent(const LumetraExtendedAccountingEvent& event)
{
    AddUpdateEvent(m_jobLog.Update(event), kSubscriptionJobs);
}

void CDataMgr::OnLumetraEvent(const String& id, const LumetraJobSummaryEvent& event)
{
    if (Change(id, [&](CDataSourceUserInfo& source) { source.m_jobSummary.emplace().SetData(event); }) ==
        kSuccess)
        AddUpdateEvent(id, kSubscriptionServerData);
}

void CDataMgr::OnLumetraEvent(const String& id, const LumetraDeviceEvent& event)
{
    if (Change(id, [&](CDataSourceUserInfo& source) { source.UpdateDeviceInfo(event); }) == kSuccess)
        AddUpdateEvent(id, kSubscriptionServerData);
}

void CDataMgr::OnLumetraEvent(const String& id, const LumetraServerEvent& event)
{
    if (Change(id, [&](CDataSourceUserInfo& source) { source.UpdateServerInfo(event); }) == kSuccess)
        AddUpdateEvent(id, kSubscriptionServerData);
}

void CDataMgr::OnLumetraServerConnectionLost(const String& id)
{
    SetDataSrcConnectionState(id, kDataSourceDisconnected);
    AddUpdateEvent(id, kSubscriptionDataSourceDisconnected);
}

long CDataMgr::AddUpdateEvent(const String& source, enumSubscription type, const String& subject,
                              enumSubscription specificType)
{
    if (source.empty()) return kDataSourceNotFound;
    return m_sink ? m_sink(CEvent(type, source, subject, specificType)) : kSuccess;
}
}  // namespace vyx_ap_internal_framework
