// One connect to a server, as a table of steps. The connection becomes known only in the last step, so a
// connect that fails or is dropped halfway leaves nothing behind.
#pragma once

#include "CServerTickets.h"
#include "jp/serverdatamanager/framework/data/AppSettings.h"
#include "jp/serverdatamanager/framework/data/UserRequest.h"

namespace vyx_ap_internal_framework
{

/// How this client names itself to a server.
inline constexpr char kClientName[] = "Yqegyx2_ktdyza";
/// 32 hexadecimal digits; the environment setting VYX_CLIENT_KEY replaces them.
const char* GetClientKey();

/// " - " and the name of a step, for a log. It goes by the numbers that support staff know, from -1 to 63, in
/// which the beginning and the end of each call are two steps.
std::string GetStepTxt(long step);

class Connector
{
public:
    enum Way {
        /// The steps that the data flags ask for.
        kQueued,
        /// Those too, and all that a job-properties session needs.
        kBlocking,
        /// The sessions and the features.
        kLight,
    };

    // Each step is broken off when the thread's Interruption asks for that.

    /// Fills the request's CDataTransConnect. `lightTimeout` is in seconds.
    Connector(Way way, CUserRequest& request, const stAppSettings& settings, CDataMgr& data,
              CServerTickets& tickets, long lightTimeout = 0);
    ~Connector();
    Connector(const Connector&) = delete;
    Connector& operator=(const Connector&) = delete;

    /// Keeps `percent` up to date.
    long RunAllSteps(std::atomic<int>* percent = nullptr);

private:
    struct Step;
    static const Step kSteps[];
    /// A step that this connect does not need succeeds at once.
    long RunStep(const Step& step);

    // The steps.
    long Connect();
    long WaitUntilReady();
    long ReadEncoding();
    long OpenSessionATTR();
    long GetDeviceCount();
    long OpenSessionsLOCL();
    long GetDeviceInfo();
    long GetDeviceSupportPhone();
    long ReadMediaTypeInfo();
    long GetColumns();
    long CacheStrings();
    long GetDeviceInstallableOptions();
    long GetDeviceMsg();
    long GetServerData();
    long GetRipInfo();
    long GetFeatureList();
    long OpenSessionJOBM();
    long GetInstalledOptions();
    long OpenSessionACCT();
    long GetDrivesAndLogo();
    long ConnectTransactionFinalize();

    long ConnectEx(int timeout);
    void StartSecondConnection(int timeout);
    long ReadFeatures(FeatureMap& features);
    long ReadUtf8Level();
    long ReadKeyNames(int device, const char* scope, std::vector<std::string>& names);
    long ReadDefault(int device, const char* key, std::string& value);
    long ReadDefaults(int device, const std::vector<std::string>& keys, KeyMap& defaults);
    long SubscribeDataManager();

    /// A `Call` whose result tells whether the connection still stands.
    template <class Function, class... Arguments>
    long Ask(Function function, Arguments&&... arguments);
    /// Stops at the first device for which `read(index, record)` fails.
    long ForEachDevice(const std::function<long(int, stDevInfo&)>& read);
    LumetraServerHandle* Handle() const { return m_connection->GetHandle(); }
    bool IsGuest() const { return m_payload.m_sUser == "Guest"; }

    const Way m_way;
    CDataTransConnect& m_payload;
    const stAppSettings& m_settings;
    CDataMgr& m_data;
    CServerTickets& m_tickets;
    const int m_lightTimeout;
    const String m_server;
    /// Null once it is published.
    std::shared_ptr<CServerTicket> m_connection;
    std::optional<int> m_utf8Level;
};

}  // namespace vyx_ap_internal_framework
