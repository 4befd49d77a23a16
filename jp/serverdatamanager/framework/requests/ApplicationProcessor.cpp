#include "ApplicationProcessor.h"

#include "EventQueue.h"
#include "jp/platform/LibraryFile.h"
#include "jp/serverdatamanager/framework/data/DataMgr.h"
#include "jp/serverdatamanager/framework/data/Interruption.h"
#include "jp/serverdatamanager/framework/link/CComm_Lumetra.h"

#include <algorithm>
#include <system_error>

namespace vyx_ap_internal_framework
{
namespace
{
constexpr const wchar_t* kEncodings[] = {L"UTF8",        L"MacCentralEurope",
                                         L"MacCyrillic", L"MacRoman",
                                         L"Cp1250",      L"Cp1251",
                                         L"Cp1252",      L"ISO8859_1",
                                         L"ISO8859_2",   L"ISO8859_5",
                                         L"ISO8859_15",  L"SJIS",
                                         L"Cp932",       L"Big5",
                                         L"GBK",         L"UHC"};

constexpr double kShortestInterval = 0.01, kLongestInterval = 0.5;

std::uint64_t WithImpliedFlags(std::uint64_t flags)
{
    constexpr std::uint64_t kJobLists = 0x7C;
    if (flags & kFlagJobLogEvents) flags |= kFlagJobLog;
    if (flags & (kJobLists | kFlagJobLog | kFlagJobSummaryEvents | kFlagAttributeEvents))
        flags |= kFlagDevices;
    return flags;
}

std::mutex g_instanceMutex;
CApplicationProcessor* g_instance = nullptr;
}  // namespace

CApplicationProcessor& CApplicationProcessor::Instance()
{
    const std::lock_guard lock(g_instanceMutex);
    if (!g_instance) g_instance = new CApplicationProcessor;
    return *g_instance;
}

void CApplicationProcessor::DestroySingleton()
{
    std::unique_lock lock(g_instanceMutex);
    const std::unique_ptr<CApplicationProcessor> instance(std::exchange(g_instance, nullptr));
    // The shut-down waits for callbacks, which may ask for the instance.
    lock.unlock();
}

CApplicationProcessor::CApplicationProcessor()
    : m_pPublisher(std::make_unique<CPublisher>()), m_pData(std::make_unique<CDataMgr>())
{
}

CApplicationProcessor::~CApplicationProcessor()
{
    m_pRequestQueue.reset();
    // Servers that do not answer the last calls share this time.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(2);
    const Interruption interruption([end] { return std::chrono::steady_clock::now() >= end; });
    m_pComm.reset();
}

long CApplicationProcessor::Initialize(enumCommProtocol, const stAppSettings* settings)
{
    if (m_pComm) return kAlreadyInitialized;
    if (settings) {
        if (std::find(std::begin(kEncodings), std::end(kEncodings), settings->m_strEncoding) ==
            std::end(kEncodings))
            return kEncodingNotSupported;
        m_settings = *settings;
    }
    m_settings.m_dUpdateInterval =
        std::clamp(m_settings.m_dUpdateInterval, kShortestInterval, kLongestInterval);
    m_settings.m_ulFlags = WithImpliedFlags(m_settings.m_ulFlags);
    m_settings.m_bHalvorn = platform::HostProgram().Contains(L"Halvorn");

    try {
        if (m_settings.m_ulFlags & kFlagUpdateEvents)
            m_pEventQueue = std::make_unique<CEventQueue>(*m_pPublisher);
        SetEventUpdateInterval(m_settings.m_dUpdateInterval);
        m_pRequestQueue = std::make_unique<CRequestQueue>();
    } catch (const std::system_error&) {
        return kCreateThreadFailed;
    }
    m_pData = std::make_unique<CDataMgr>(m_settings.m_strTempPath,
                                         [queue = m_pEventQueue.get()](const CEvent& event) {
                                             if (queue) queue->Add(event);
                                             return kSuccess;
                                         });
    m_pComm = std::make_unique<CComm_Lumetra>(m_settings, *m_pData);
    InitializeFunctorsForLumetraProtocol();
    return kSuccess;
}

long CApplicationProcessor::GetAppTmpPath(String& path, bool create)
{
    return m_pData->GetTempFolder().GetPath(path, create);
}

void CApplicationProcessor::ReleaseCallbackTickets()
{
    if (m_pComm) m_pComm->ReleaseCallbackTickets();
}

long CApplicationProcessor::SetEventUpdateInterval(double seconds)
{
    if (seconds < kShortestInterval || seconds > kLongestInterval) return kIntervalOutOfRange;
    m_settings.m_dUpdateInterval = seconds;
    if (m_pEventQueue) m_pEventQueue->SetInterval(std::chrono::duration<double>(seconds));
    return kSuccess;
}

long CApplicationProcessor::AddUpdateEvent(const CEvent& event)
{
    if (!m_pComm) return kNotInitialized;
    if (m_pEventQueue) m_pEventQueue->Add(event);
    return kSuccess;
}

long CApplicationProcessor::RemoveDataSource(const String& server)
{
    return IsDataSurceConnected(server) ? m_pData->RemoveDataSource(server) : kDataSourceNotFound;
}

long CApplicationProcessor::RemoveConnectingState(const String& server)
{
    return m_pData->SetDataSrcConnectionState(server, kDataSourceNotConnected);
}

long CApplicationProcessor::UpdateDataSrcUserInfo(const std::vector<CDiscoveredDataSrcInfo>& discovered)
{
    return m_pComm ? m_pData->UpdateDataSrcUserInfo(discovered) : kNotInitialized;
}

bool CApplicationProcessor::IsDataSurceConnected(const String& server) const
{
    enumDataSourceConnectionState state = kDataSourceNotConnected;
    m_pData->GetDataSurceConnectionState(server, state);
    return state == kDataSourceConnected;
}

bool CApplicationProcessor::IsConnected(const String& server) const
{
    return IsDataSurceConnected(server) && m_pComm->IsConnected(server);
}

long CApplicationProcessor::GetDataSourceInfo(const String& server, CDataSourceUserInfo& info) const
{
    if (!IsDataSurceConnected(server)) return kDataSourceNotFound;
    if (const long result = m_pData->GetDataSourceInfo(server, info)) return result;
    const long last = m_pComm->GetLastError(server);
    return IsConnectionLost(last) ? last : kSuccess;
}

long CApplicationProcessor::GetDataSourcesInfo(std::vector<CDataSourceUserInfo>& infos) const
{
    return m_pData->GetDataSourcesInfo(infos);
}

long CApplicationProcessor::GetDataSurceDisplayName(const String& server, String& name) const
{
    return m_pData->GetDataSurceDisplayName(server, name);
}

long CApplicationProcessor::SetLastError(const String& server, long code)
{
    return m_pComm ? m_pComm->SetLastError(server, code) : kNotInitialized;
}

long CApplicationProcessor::GetLastError(const String& server) const
{
    return m_pComm ? m_pComm->GetLastError(server) : kNotInitialized;
}

bool CApplicationProcessor::IsServerFeatureSupported(const String& server, const String& feature) const
{
    String value;
    return GetServerFeatureValue(server, feature, value) && (IsYes(value) || LeadingNumber(value) >= 1);
}

bool CApplicationProcessor::GetServerFeatureValue(const String& server, const String& feature,
                                                  String& value) const
{
    const auto found = IsDataSurceConnected(server) ? m_pData->GetFeature(server, feature) : std::nullopt;
    value = found.value_or(String());
    return found.has_value();
}

String CApplicationProcessor::GetLocale(const String& server) const
{
    return m_pComm ? m_pComm->GetLocale(server) : String(L"en");
}

wxFontEncoding CApplicationProcessor::GetServerFontEncoding(const String& server) const
{
    return m_pComm ? m_pComm->GetServerFontEncoding(server) : wxFONTENCODING_SYSTEM;
}

std::shared_ptr<const wxMBConv> CApplicationProcessor::GetServerMBConv(const String& server) const
{
    return m_pComm ? m_pComm->GetServerMBConv(server) : StrFmt::GetConverter(wxFONTENCODING_SYSTEM);
}

bool CApplicationProcessor::IsUTF8VersionGreaterThanOrEqualTo(const String& server, int level) const
{
    const auto connection = m_pComm ? m_pComm->GetServerTicket(server) : nullptr;
    return connection && connection->GetCodec().IsUTF8VersionGreaterThanOrEqualTo(level);
}

long CApplicationProcessor::GetLumetraServerHandle(const String& server,
                                                   std::shared_ptr<LumetraServerHandle>& handle) const
{
    handle = IsDataSurceConnected(server) ? m_pComm->GetLumetraServerHandle(server) : nullptr;
    return handle ? kSuccess : kDataSourceNotFound;
}
}  // namespace vyx_ap_internal_framework
