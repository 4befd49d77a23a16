#include "Connector.h"

#include "Subscriptions.h"
#include "jp/serverdatamanager/framework/data/Attributes.h"
#include "jp/serverdatamanager/framework/data/DataMgr.h"
#include "jp/serverdatamanager/framework/data/Interruption.h"
#include "vrokvyxm.h"

#include <algorithm>
#include <cstring>

namespace vyx_ap_internal_framework
{
namespace
{
constexpr char kApplicationTag[] = "dovrik4";
constexpr char kLogoPath[] = "/not-scsi0/Dovrik/bitmaps/oemlogo2.bmp";

// Seconds.
constexpr int kUsualTimeout = 20;
constexpr int kQueuedSessionConnectTimeout = 10;
constexpr int kInstalledOptionsTimeout = 180;
constexpr int kMonitorLimit = 20;

/// The data flags that select steps.
enum StepFlag : std::uint64_t {
    kAlways = 0,
    kDevices = kFlagDevices,
    kRips = 0x4,
    kMediaTypes = 0x10,
    kColumns = 0x20,
    kJobs = 0x40,
    kFeatures = 0x100,
    kInstalledOptions = 0x200,
    kSessionNeeds = kDevices | kJobs | kFeatures | kInstalledOptions,
};

/// Whatever the step, the connect cannot go on.
bool IsFatal(long result)
{
    return IsConnectionLost(result) || result == kRequestCancelled;
}

/// For what a server need not have.
long Optional(long result)
{
    return IsFatal(result) ? result : kSuccess;
}

int DriveType(std::uint32_t flags)
{
    constexpr std::pair<std::uint32_t, int> kTypes[] = {{0x8, 2}, {0x10, 3}, {0x20, 4}, {0x40, 6}, {0x80, 5}};
    for (const auto& [bit, type] : kTypes)
        if (flags & bit) return type;
    return CVexonDriveInfo::kUnknownType;
}

/// Placeholders, and entries that only describe the key, are no media types.
bool IsMediaType(const LumetraAttrOption* option)
{
    if (!option || !option->name || option->name[0] == '0') return false;
    std::vector<std::string> keys;
    for (const RawAttribute& attribute : RawAttributes(option->attributes))
        keys.push_back(attribute.key);
    return keys != std::vector<std::string>{"type", "editable", "polymorphic"};
}

/// The last option that is marked as the current default, else the last that is marked as the factory's.
const char* DefaultMediaType(const LumetraAttrKey& key)
{
    for (const std::uint32_t mark : {0x1, 0x2})
        for (int i = key.optionCount - 1; key.options && key.optionFlags && i >= 0; --i)
            if ((key.optionFlags[i] & mark) && IsMediaType(key.options[i])) return key.options[i]->name;
    return nullptr;
}
}  // namespace

const char* GetClientKey()
{
    const char* setting = std::getenv("VYX_CLIENT_KEY");
    return setting && *setting ? setting : "5d0c7be14a9f43e28b6671c03fa2d958";
}

std::string GetStepTxt(long step)
{
    // Each has a step of this name and one with "Finalize" behind it; two lack the first.
    constexpr const char* kCalls[] = {
        "Connect",
        "OpenSessionATTR",
        "GetDeviceCount",
        "OpenSessionLOCL",
        "GetDeviceInfo",
        "GetDeviceMixedMediaVersion",
        "GetDeviceEnableChapter",
        "GetDeviceEnableSubsetFinishing",
        "GetDeviceEnableMixedMediaInsertion",
        "GetDeviceEnableMixedMediaTabs",
        "GetDeviceChapterSeparation",
        "GetDeviceSupportPhone",
        "ReadMediaTypeInfo",
        "GetColumns",
        "BuildDeviceDictionaryLUT",
        "GetDeviceInstallableOptionsKeys",
        "GetDeviceInstallableOptionsDefaultValues",
        "GetDeviceInstallableOptionsDefaultValue",
        "GetDeviceMsg",
        "SetDeviceData",
        "GetServerData",
        "GetRipCount",
        "GetRipInfo",
        "GetFeatureList",
        "OpenSessionJOBM",
        "GetInstalledOptions",
        "OpenSessionACCT",
        "OpenSessionFT",
        "CheckIfMediaServer",
        "GetLogo",
        "CloseSessionFT",
        "OpenSessionSCAN",
        "ConnectTransaction",
    };
    constexpr long kSetDeviceDataFinalize = 38, kConnectTransactionFinalize = 63;

    if (step == -1) return " - kStepError";
    if (step < 0 || step > kConnectTransactionFinalize) return " - step not described";
    const long place = step + (step >= kSetDeviceDataFinalize) + (step >= kConnectTransactionFinalize);
    return std::string(" - kStep") + kCalls[place / 2] + (place % 2 ? "Finalize" : "");
}

struct Connector::Step {
    enum Use { kFull, kLightToo, kLightOnly };

    long (Connector::*run)();
    /// One of them must be among the data flags.
    std::uint64_t flags;
    Use use;
};

// clang-format off
const Connector::Step Connector::kSteps[] = {
    {&Connector::Connect,                     kAlways,                       Step::kLightToo},
    {&Connector::WaitUntilReady,              kAlways,                       Step::kLightOnly},
    {&Connector::ReadEncoding,                kAlways,                       Step::kLightToo},
    {&Connector::OpenSessionATTR,             kDevices,                      Step::kLightToo},
    {&Connector::GetDeviceCount,              kDevices,                      Step::kLightToo},
    {&Connector::OpenSessionsLOCL,            kDevices,                      Step::kLightToo},
    {&Connector::GetDeviceInfo,               kDevices,                      Step::kFull},
    {&Connector::GetDeviceSupportPhone,       kDevices,                      Step::kFull},
    {&Connector::ReadMediaTypeInfo,           kMediaTypes,                   Step::kFull},
    {&Connector::GetColumns,                  kColumns,                      Step::kFull},
    {&Connector::CacheStrings,                kDevices,                      Step::kFull},
    {&Connector::GetDeviceInstallableOptions, kDevices,                      Step::kFull},
    {&Connector::GetDeviceMsg,                kDevices,                      Step::kFull},
    {&Connector::GetServerData,               kAlways,                       Step::kFull},
    {&Connector::GetRipInfo,                  kRips,                         Step::kFull},
    {&Connector::GetFeatureList,              kFeatures,                     Step::kLightToo},
    {&Connector::OpenSessionJOBM,             kJobs | std::uint64_t{kFlagJobSummaryEvents}, Step::kLightToo},
    {&Connector::GetInstalledOptions,         kInstalledOptions,             Step::kFull},
    {&Connector::OpenSessionACCT,             kFlagJobLogEvents,             Step::kLightToo},
    {&Connector::GetDrivesAndLogo,            kFlagJobSummaryEvents,         Step::kFull},
    {&Connector::ConnectTransactionFinalize,  kAlways,                       Step::kLightToo},
};
// clang-format on

Connector::Connector(Way way, CUserRequest& request, const stAppSettings& settings, CDataMgr& data,
                     CServerTickets& tickets, long lightTimeout)
    : m_way(way),
      m_payload(request.Data<CDataTransConnect>()),
      m_settings(settings),
      m_data(data),
      m_tickets(tickets),
      m_lightTimeout(static_cast<int>(lightTimeout)),
      m_server(request.m_strDataSource),
      m_connection(std::make_shared<CServerTicket>(m_server))
{
    m_connection->m_light = way == kLight;
    m_connection->m_locale =
        m_payload.m_strLocale.empty() ? tickets.GetLastLocale(m_server) : m_payload.m_strLocale;
}

Connector::~Connector()
{
    if (!m_connection) return;
    m_connection->EndSubscriptions();
    m_tickets.NoteFailedConnect(m_server);
}

long Connector::RunStep(const Step& step)
{
    const std::uint64_t flags = m_settings.m_ulFlags | (m_way == kQueued ? kAlways : kSessionNeeds);
    if (step.flags != kAlways && !(step.flags & flags)) return kSuccess;
    if (step.use == (m_way == kLight ? Step::kFull : Step::kLightOnly)) return kSuccess;
    return (this->*step.run)();
}

long Connector::RunAllSteps(std::atomic<int>* percent)
{
    int done = 0;
    for (const Step& step : kSteps) {
        if (Interruption::IsAsked()) return kRequestCancelled;
        if (const long result = RunStep(step)) return result;
        if (percent) *percent = static_cast<int>(CUserRequest::kComplete * ++done / std::size(kSteps));
    }
    return kSuccess;
}

template <class Function, class... Arguments>
long Connector::Ask(Function function, Arguments&&... arguments)
{
    return m_connection->Note(Call(function, std::forward<Arguments>(arguments)...));
}

long Connector::ForEachDevice(const std::function<long(int, stDevInfo&)>& read)
{
    for (size_t index = 0; index < m_payload.m_vecDevices.size(); ++index)
        if (const long result = read(static_cast<int>(index), m_payload.m_vecDevices[index])) return result;
    return kSuccess;
}

// The connection.

long Connector::Connect()
{
    const bool forSessions = m_settings.m_ulFlags & kFlagJobProperties;
    const int usual = m_way == kLight      ? m_lightTimeout
                      : m_way == kBlocking ? static_cast<int>(m_settings.m_lTimeout)
                                           : kUsualTimeout;
    int timeout = usual;
    if (m_way == kBlocking && !forSessions) timeout = kUsualTimeout;
    if (m_way == kQueued && forSessions) timeout = kQueuedSessionConnectTimeout;

    if (const long result = ConnectEx(timeout)) return result;
    m_connection->SetLastError(kSuccess);
    m_connection->m_usualTimeout = usual;
    INIT_setTimeout(Handle(), usual, nullptr);
    if (!forSessions && !m_payload.m_sUser.empty()) StartSecondConnection(timeout);
    return kSuccess;
}

long Connector::ConnectEx(int timeout)
{
    const std::string server = Utf8(m_server);
    const char *address = server.c_str(), *user = m_payload.GetUser(), *password = m_payload.GetPswd();
    const bool trusted = m_payload.m_sUser.empty() || m_settings.m_bHalvorn;
    ServerHandle& handle = m_connection->m_handle;

    long result = trusted
                      ? Ask(VYXM_connectUTF8, address, user, "JobProperties", "JP", timeout, -1, handle.Out())
                      : Ask(INIT_connectUTF8, address, user, password, kClientName, GetClientKey(),
                            kApplicationTag, -1, -1, timeout, -1, 0, handle.Out());
    if (result == kSuccess) result = ReadUtf8Level();
    if (result == kRequestCancelled || m_utf8Level > 1) return result;

    // A server that does not speak UTF-8 needs the older connect, which then alone decides.
    return trusted ? Ask(VYXM_connect, address, timeout, -1, handle.OwnRecord())
                   : Ask(INIT_connectToNonStandardServer, address, user, password, kApplicationTag, -1, -1,
                         timeout, handle.OwnRecord());
}

void Connector::StartSecondConnection(int timeout)
{
    auto connect = [address = Utf8(m_server), user = m_payload.m_sUser, password = m_payload.m_sPassword,
                    timeout, ended = m_connection->m_ended]() mutable {
        const Interruption interruption([ended] { return ended->load(); });
        auto handle = std::make_unique<ServerHandle>();
        Call(INIT_connectToNonStandardServer, address.c_str(), user.c_str(), password.c_str(),
             kApplicationTag, -1, -1, timeout, handle->OwnRecord());
        explicit_bzero(password.data(), password.size());
        return handle;
    };
    m_connection->m_secondHandle = std::async(std::launch::async, std::move(connect)).share();
}

long Connector::WaitUntilReady()
{
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(m_lightTimeout);
    for (Backoff backoff(std::chrono::milliseconds(250));; backoff.Pause()) {
        const long result = Ask(INIT_serverIsReady, Handle());
        if (result == kSuccess || IsFatal(result)) return result;
        // It may answer the steps all the same.
        if (std::chrono::steady_clock::now() >= end) return kSuccess;
    }
}

long Connector::ReadFeatures(FeatureMap& features)
{
    int count = 0;
    TextList names(count), values(count);
    const long result = Ask(FEAT_getFeatureList, Handle(), names.Out(), values.Out(), &count);
    for (int i = 0; i < names.size(); ++i)
        if (names[i]) features.emplace(Wide(names[i]), Wide(values[i]));
    return result;
}

long Connector::ReadUtf8Level()
{
    FeatureMap features;
    const long result = ReadFeatures(features);
    if (result == kSuccess) m_utf8Level = std::max<long>(0, LeadingNumber(features[L"UTF8_VERSION"]));
    return result;
}

long Connector::ReadEncoding()
{
    if (!m_utf8Level)
        if (const long result = Optional(ReadUtf8Level())) return result;
    Text name;
    const long result = Ask(LOCL_getDefaultEncoding, Handle(), name.Out());
    m_connection->m_codec = Codec(Wide(name.Get()), m_utf8Level.value_or(0));
    return Optional(result);
}

// The devices.

long Connector::OpenSessionATTR()
{
    return Ask(ATTR_openSession, Handle(), m_connection->m_attributes);
}

long Connector::GetDeviceCount()
{
    int devices = 0, count = 0;
    TextList names(count);
    long result = Ask(DEV_getNumDevices, Handle(), &devices);
    if (result == kSuccess) result = Ask(DEV_getDeviceNameList, Handle(), names.Out(), &count);
    for (int i = 0; result == kSuccess && i < devices; ++i)
        m_connection->m_deviceNames.push_back(Narrow(names[i]));
    return result;
}

long Connector::OpenSessionsLOCL()
{
    String& locale = m_connection->m_locale;
    const std::string encoding = Utf8(m_connection->GetCodec().GetEncodingName());
    for (int device = 0; m_connection->HasDevice(device); ++device) {
        Session& session = m_connection->m_strings.emplace_back(LOCL_closeSession);
        const auto open = [&] {
            const std::string name = Utf8(locale);
            return Ask(LOCL_openSession, Handle(), device, name.c_str(), encoding.c_str(), session);
        };
        long result = open();
        if (result == LUMETRA_NO_LOCALE && locale != L"en") {
            locale = L"en";
            result = open();
        }
        if (result != kSuccess) return result;
    }
    return kSuccess;
}

long Connector::GetDeviceInfo()
{
    const size_t count = m_connection->GetDeviceNames().size();
    m_payload.m_vecDevices.assign(count, {});
    m_payload.m_vecKeyMaps.assign(count, {});
    m_payload.m_vecOutputCounters.assign(count, {});
    return ForEachDevice([&](int index, stDevInfo& device) {
        Record<LumetraDeviceInfo, DEV_freeInfo> info;
        const long result = Ask(DEV_getInfo, Handle(), index, info.Out());
        if (info) device.Set(*info.Get());
        return result;
    });
}

long Connector::ReadDefault(int device, const char* key, std::string& value)
{
    Text text;
    const long result = Ask(ATTR_getDefault, m_connection->m_attributes, device, key, text.Out());
    value = Utf8(m_connection->GetCodec().ConvertValue_ToUnicode(key, text.Get()));
    return result;
}

long Connector::GetDeviceSupportPhone()
{
    return ForEachDevice([&](int index, stDevInfo& device) {
        return Optional(ReadDefault(index, "support_contact_phone", device.m_sSupportPhone));
    });
}

long Connector::ReadMediaTypeInfo()
{
    return ForEachDevice([&](int index, stDevInfo& device) {
        AttrKey key;
        Text text;
        const long result =
            Ask(ATTR_getAttributeKey, m_connection->m_attributes, index, "QZTabMedia", key.Out(), text.Out());
        if (key)
            device.m_mediaTypes.SetDefaultValue(
                m_connection->GetCodec().Decode(DefaultMediaType(*key.Get())));
        return Optional(result);
    });
}

long Connector::ReadKeyNames(int device, const char* scope, std::vector<std::string>& names)
{
    int count = 0;
    TextList keys(count), texts(count);
    NumberList words(count);
    const long result = Ask(ATTR_getAttributeKeys, m_connection->m_attributes, device, scope, keys.Out(),
                            texts.Out(), words.Out(), &count);
    for (const char* key : keys)
        if (key) names.push_back(key);
    return result;
}

long Connector::GetColumns()
{
    return ForEachDevice([&](int index, stDevInfo& device) {
        for (const char* scope : {"column", "static_sans_ppd_overlap", "joblog"}) {
            std::vector<std::string> names;
            if (const long result = Optional(ReadKeyNames(index, scope, names))) return result;
            for (const std::string& name : names)
                device.m_columns.AddColumn(Wide(scope), Wide(name));
        }
        return kSuccess;
    });
}

long Connector::CacheStrings()
{
    return ForEachDevice([&](int index, stDevInfo&) {
        return Optional(Ask(LOCL_cacheStrings, m_connection->GetLOCLSession(index)));
    });
}

long Connector::ReadDefaults(int device, const std::vector<std::string>& keys, KeyMap& defaults)
{
    TextArray keyArray(keys);
    int count = 0;
    TextList values(count);
    const long result = Ask(ATTR_getMultipleDefaults, m_connection->m_attributes, device, keyArray.Pointers(),
                            values.Out(), keyArray.size(), &count);
    if (IsFatal(result)) return result;

    for (int i = 0; i < keyArray.size(); ++i) {
        const char* key = keys[i].c_str();
        std::string value = Utf8(m_connection->GetCodec().ConvertValue_ToUnicode(key, values[i]));
        // Older servers answer only one key at a time.
        if (result != kSuccess)
            if (const long failure = Optional(ReadDefault(device, key, value))) return failure;
        defaults.emplace(key, std::move(value));
    }
    return kSuccess;
}

long Connector::GetDeviceInstallableOptions()
{
    return ForEachDevice([&](int index, stDevInfo&) {
        std::vector<std::string> keys;
        for (const char* scope : {"fpinstallableoptions", "QZPPInstallableOptions"}) {
            const long result = ReadKeyNames(index, scope, keys);
            if (IsFatal(result)) return result;
            if (result == kSuccess) break;
        }
        return keys.empty() ? kSuccess : ReadDefaults(index, keys, m_payload.m_vecKeyMaps[index]);
    });
}

long Connector::GetDeviceMsg()
{
    return ForEachDevice([&](int index, stDevInfo& device) {
        Text status, error;
        const long result = Ask(DEV_getMessages, Handle(), index, status.Out(), error.Out());
        device.m_sStatusMessage = Utf8(m_connection->GetCodec().Decode(status.Get()));
        device.m_sErrorMessage = Utf8(m_connection->GetCodec().Decode(error.Get()));
        device.m_bHasError = !device.m_sErrorMessage.empty();
        return Optional(result);
    });
}

// The server as a whole.

long Connector::GetServerData()
{
    Record<LumetraServerInfo, SERVER_freeInfo> info;
    const long result = Ask(SERVER_getInfo, Handle(), info.Out());
    if (result != kSuccess || !info) return IsFatal(result) ? result : kNoServerInfo;
    m_payload.m_serverInfo.Set(*info.Get());
    return kSuccess;
}

long Connector::GetRipInfo()
{
    int count = 0;
    if (const long result = Ask(SERVER_getNumRips, Handle(), &count)) return Optional(result);

    std::vector<stRipInfo> rips;
    for (int index = 0; index < count; ++index) {
        Record<LumetraRipInfo, SERVER_freeRipInfo> info;
        const long result = Ask(SERVER_getRipInfo, Handle(), index, info.Out());
        if (result != kSuccess || !info) return Optional(result);
        rips.emplace_back().Set(*info.Get());
    }
    m_payload.m_vecRips = std::move(rips);
    return kSuccess;
}

long Connector::GetFeatureList()
{
    const long result = ReadFeatures(m_payload.m_mapFeatures);
    m_connection->m_features = m_payload.m_mapFeatures;
    return result;
}

long Connector::OpenSessionJOBM()
{
    return Ask(JOBM_openSession, Handle(), m_connection->m_jobs);
}

long Connector::GetInstalledOptions()
{
    const TimeoutGuard timeout(*m_connection, kInstalledOptionsTimeout);
    int count = 0;
    TextList names(count), values(count);
    const long result = Ask(FEAT_getFeatureOptions, Handle(), names.Out(), values.Out(), &count);
    for (int i = 0; i < names.size(); ++i)
        m_payload.m_vecOptions.push_back({Narrow(names[i]), Narrow(values[i])});
    if (result == kSuccess || result == LUMETRA_UNSUPPORTED) return kSuccess;

    // The users of an earlier connection still need the record.
    if (result != kRequestCancelled && !m_tickets.Find(m_server)) m_data.RemoveDataSource(m_server);
    return result;
}

long Connector::OpenSessionACCT()
{
    if (IsGuest()) return kSuccess;
    return Ask(ACCT_openSession, Handle(), m_connection->m_accounting);
}

long Connector::GetDrivesAndLogo()
{
    // A guest's connect ends at the accounting session.
    if (IsGuest() && (m_settings.m_ulFlags & kFlagJobLogEvents)) return kSuccess;

    Session files(FT_closeSession);
    LumetraServerHandle* handle = m_connection->GetSecondHandle();
    if (const long result = Ask(FT_openSession, handle, files)) return result;

    Record<LumetraDirList, FT_freeDirList> root;
    long result = Ask(FT_dirList, files, "/", root.Out());
    if (IsFatal(result)) return result;
    for (int i = 0; root && i < root->count; ++i) {
        const LumetraDirEntry& entry = root->entries[i];
        if (entry.name && !(entry.flags & LUMETRA_ENTRY_OTHER))
            m_payload.m_vecDrives.push_back({Wide(entry.name), DriveType(entry.flags)});
    }

    String logo;
    if ((result = m_data.GetLogoFilePath(m_server, logo))) return result;
    const std::string local = Utf8(logo);
    result = Ask(FT_getFile, files, kLogoPath, local.c_str());
    return result == kSuccess ? m_data.UpdateLogoFile(m_server, logo) : Optional(result);
}

// The end.

long Connector::SubscribeDataManager()
{
    CServerTicket& connection = *m_connection;
    const auto withoutId = [&data = m_data](const auto& event) { data.OnLumetraEvent(event); };
    const auto withId = [&data = m_data, id = m_server](const auto& event) {
        data.OnLumetraEvent(id, event);
    };
    const auto onLoss = [&data = m_data, id = m_server] { data.OnLumetraServerConnectionLost(id); };
    const std::uint64_t flags = m_settings.m_ulFlags;

    // clang-format off
    const std::pair<bool, std::function<long(EventToken&)>> subscriptions[] = {
        {flags & kFlagJobEvents, [&](EventToken& token) {
            return Subscribe<LumetraJobEvent>(withoutId, token, [&](auto deliver, void* user, Ticket& ticket) {
                return JOBM_getFilteredEvents(connection.m_jobs, 1, 1, nullptr, deliver, user, ticket);
            });
        }},
        {flags & kFlagJobSummaryEvents, [&](EventToken& token) {
            return Subscribe<LumetraJobSummaryEvent>(withId, token, [&](auto deliver, void* user, Ticket& ticket) {
                return SPECIAL_getEventsEx2(connection.m_jobs, deliver, user, ticket);
            });
        }},
        {flags & kFlagDeviceEvents, [&](EventToken& token) {
            return Subscribe<LumetraDeviceEvent>(withId, token, [&](auto deliver, void* user, Ticket& ticket) {
                return DEV_getEventsEx(Handle(), deliver, user, ticket);
            });
        }},
        {flags & kFlagServerEvents, [&](EventToken& token) {
            return Subscribe<LumetraServerEvent>(withId, token, [&](auto deliver, void* user, Ticket& ticket) {
                return SERVER_getEventsEx(Handle(), deliver, user, ticket);
            });
        }},
        // Nothing is kept of the attributes yet.
        {flags & kFlagAttributeEvents, [&](EventToken& token) {
            return Subscribe<LumetraAttrEvent>([](const LumetraAttrEvent&) {}, token,
                                               [&](auto deliver, void* user, Ticket& ticket) {
                return ATTR_getEventsEx(Handle(), deliver, user, ticket);
            });
        }},
        {!(flags & kFlagJobProperties), [&](EventToken& token) {
            return WatchForLoss(m_connection, kMonitorLimit, onLoss, token);
        }},
        {connection.m_accounting.IsOpen(), [&](EventToken& token) {
            return Subscribe<LumetraExtendedAccountingEvent>(withoutId, token,
                                                             [&](auto deliver, void* user, Ticket& ticket) {
                return ACCT_getEventsWithSelectedAttributes(connection.m_accounting, deliver, user, nullptr, ticket);
            });
        }},
    };
    // clang-format on
    for (const auto& [wanted, subscribe] : subscriptions)
        if (wanted)
            if (const long result = subscribe(connection.m_subscriptions.emplace_back())) return result;
    return kSuccess;
}

long Connector::ConnectTransactionFinalize()
{
    m_payload.m_strLocale = m_connection->GetLocale();
    long result = m_data.UpdateDataSource(m_server, m_payload);
    if (result == kSuccess) result = SubscribeDataManager();
    if (result == kSuccess) m_tickets.AddTicket(std::move(m_connection));
    return result;
}

}  // namespace vyx_ap_internal_framework
