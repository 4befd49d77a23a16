// The application processor: the one object through which the rest of the system reaches print servers.
//
//   Topic                                        Source file
//   Start, stop, data sources, update events     ApplicationProcessor.cpp
//   Connecting and disconnecting                 ApplicationProcessor_Connect.cpp
//   Requests that run in the background          ApplicationProcessor_Requests.cpp
//   Calls that block, topic by topic             ApplicationProcessor_Calls.cpp
//
// Any thread may call it, but none while Initialize or DestroySingleton runs. A server is named by its
// address. A `long` result is one of ResultCodes.h: unless it says otherwise, a call for a server that is not
// connected gives kDataSourceNotFound, and one before Initialize that or kNotInitialized. A result that tells
// of a lost connection is kept as the server's last error. Lists and maps that a call fills are added to, not
// emptied.
#pragma once

#include "RequestQueue.h"
#include "jp/serverdatamanager/framework/data/Addresses.h"
#include "jp/serverdatamanager/framework/data/AppSettings.h"
#include "jp/serverdatamanager/framework/data/DataServer.h"
#include "jp/serverdatamanager/framework/data/DataVirtualPrinter.h"
#include "jp/serverdatamanager/framework/data/Event.h"
#include "jp/serverdatamanager/framework/data/Queries.h"
#include "jp/serverdatamanager/framework/data/ResultCodes.h"
#include "jp/serverdatamanager/framework/data/UserRequest.h"

#include <mutex>

#include <wx/fontenc.h>
#include <wx/strconv.h>

namespace vyx_ap_internal_framework
{
class CComm_Lumetra;
class CDataMgr;
class CEventQueue;
class CPublisher;

class CApplicationProcessor
{
public:
    // ---- Start and stop ----

    /// Made on first use, and anew after DestroySingleton.
    static CApplicationProcessor& Instance();
    static void DestroySingleton();

    CApplicationProcessor();
    /// Runs the queued job actions, for at most five seconds, cancels all other requests, joins the threads,
    /// ends every connection and removes the temporary files.
    ~CApplicationProcessor();

    /// kAlreadyInitialized changes nothing; after kEncodingNotSupported it may be tried again.
    long Initialize(enumCommProtocol protocol, const stAppSettings* settings);
    /// As adjusted by Initialize.
    const stAppSettings& GetSettings() const { return m_settings; }
    bool IsHalvorn() const { return m_settings.m_bHalvorn; }
    /// The private folder of the processor's temporary files.
    long GetAppTmpPath(String& path, bool create);

    // ---- Connecting ----
    // Sessions share one connection for each server. Every connect that succeeds counts one user, who owes
    // one Disconnect; the last of them ends the connection. A login that differs from the connection's is
    // checked with the server. A connection that was lost is made anew, and its users stay counted.

    /// Reads the whole server. `locale` is the one wanted, and then "en" if the server lacks that.
    /// Whose texts shall be in another language than the connection's says so by a TextLocale.
    long BlockConnectJP(const String& server, const String& user, const String& password, String& serverName,
                        int& deviceCount, String& firstDevice, String& locale);
    /// Only what files and jobs need; `timeout` is in seconds.
    long BlockConnectJPLight(const String& server, const String& user, const String& password, long timeout);
    /// A request. The data source must have been added and must not be connected (kAlreadyConnected, ...).
    long Connect(const String& server, const String& user, const String& password, bool wait);
    long Connect(const String& server, const String& user, const String& password, const String& ldapDomain,
                 bool wait);
    /// A request; it runs after the connects that were queued before it.
    long Disconnect(const String& server, bool wait);

    /// One user less, who leaves the connection as it is. At once.
    long RemoveConnectionCount(const String& server);

    // ---- Data sources ----

    long AddDataSrc(const String& server, bool queued = false, bool wait = false);
    long RemoveDataSource(const String& server);
    long RemoveConnectingState(const String& server);
    long UpdateDataSrcUserInfo(const std::vector<CDiscoveredDataSrcInfo>& discovered);
    /// What the record says.
    bool IsDataSurceConnected(const String& server) const;
    /// What the connection says.
    bool IsConnected(const String& server) const;
    /// After a lost connection the record is filled, and the result is the code of that loss.
    long GetDataSourceInfo(const String& server, CDataSourceUserInfo& info) const;
    long GetDataSourcesInfo(std::vector<CDataSourceUserInfo>& infos) const;
    long GetDataSurceDisplayName(const String& server, String& name) const;
    long SetLastError(const String& server, long code);
    long GetLastError(const String& server) const;

    /// The value of the feature is "yes", or a number from 1 on.
    bool IsServerFeatureSupported(const String& server, const String& feature) const;
    /// False, and `value` empty, when the server lacks it.
    bool GetServerFeatureValue(const String& server, const String& feature, String& value) const;
    String GetLocale(const String& server) const;
    wxFontEncoding GetServerFontEncoding(const String& server) const;
    /// Never null: the local one for an unknown server. It stays valid after a disconnect.
    std::shared_ptr<const wxMBConv> GetServerMBConv(const String& server) const;
    bool IsUTF8VersionGreaterThanOrEqualTo(const String& server, int level) const;
    /// The handle is not freed while it is held, also not by a disconnect.
    long GetLumetraServerHandle(const String& server, std::shared_ptr<LumetraServerHandle>& handle) const;

    // ---- Requests ----
    // They run on the request thread, begun in the order of their arrival. With `wait` the result is the
    // request's; without, it is the request's id (above 0), for one of the next three. A record that is
    // passed must live until the request has ended.

    /// Percent, or the code that ended it. The id is forgotten once the end has been told.
    long GetRequestProgress(long id);
    /// Waits for the end. An id below 1, as any id without `wait`, is returned as it is.
    long GetResult(long id, bool wait);
    /// The id is forgotten, and whoever waits for it gets kRequestCancelled.
    long CancelRequest(long id);
    /// Queues the request under one of the names of RequestNames.h; the result is its id.
    long AddRequest(const String& name, std::shared_ptr<CUserRequest> request, const String& server);

    long GetPPDFile(const String& server, const CPPDFileSelectionRule& rule, bool wait);
    long GetJSONFile(const String& server, const String& remotePath, const String& localPath, bool wait);
    long ReadDisplayStringFromDataSrc(const String& server, const String& context, const String& key,
                                      String& text);
    long GetDeviceKeys(const String& server, CDataDeviceKeys& keys, bool wait);
    long GetKeysOptionsOutsidePPD(const String& server, CDataDeviceKeys& keys, bool wait);
    long GetKeysDefaultValues(const String& server, CDataDeviceKeysDefaultValues& defaults, bool wait);
    /// With `wait` at once, on the caller's thread. Without, it is queued and the result is 0.
    long PerformJobsAction(const String& server, const Strings& jobs, enumJobAction action, bool wait);
    long PerformJobAction(const String& server, const String& job, enumJobAction action, bool wait);
    long PerformJobsAsyncAction(const String& server, const Strings& jobs, enumJobAction action);

    // The same by name: `RipHoldJob(server, job, wait)`.
    // clang-format off
#define AP_JOB_ACTION(name, Jobs, perform, action) \
    long name(const String& server, const Jobs& jobs, bool wait) { return perform(server, jobs, action, wait); }
    AP_JOB_ACTION(RipHoldJob,                  String,  PerformJobAction,  kJobActionRipHold)
    AP_JOB_ACTION(RipHoldJobs,                 Strings, PerformJobsAction, kJobActionRipHold)
    AP_JOB_ACTION(PrintJob,                    String,  PerformJobAction,  kJobActionPrint)
    AP_JOB_ACTION(PrintJobs,                   Strings, PerformJobsAction, kJobActionPrint)
    AP_JOB_ACTION(DeleteJob,                   String,  PerformJobAction,  kJobActionDelete)
    AP_JOB_ACTION(DeleteJobs,                  Strings, PerformJobsAction, kJobActionDelete)
    AP_JOB_ACTION(HoldJob,                     String,  PerformJobAction,  kJobActionHold)
    AP_JOB_ACTION(HoldJobs,                    Strings, PerformJobsAction, kJobActionHold)
    AP_JOB_ACTION(ResumePrintingSuspendedJobs, Strings, PerformJobsAction, kJobActionHold)
    AP_JOB_ACTION(PrintHoldJob,                String,  PerformJobAction,  kJobActionPrintHold)
    AP_JOB_ACTION(PrintHoldJobs,               Strings, PerformJobsAction, kJobActionPrintHold)
    AP_JOB_ACTION(PrintNextJob,                String,  PerformJobAction,  kJobActionPrintNext)
    AP_JOB_ACTION(PrintRushJob,                String,  PerformJobAction,  kJobActionPrintRush)
#undef AP_JOB_ACTION
    // clang-format on

    // ---- Events ----
    // Callbacks of a server's events run on the frameworks' event thread, for as long as `token` is kept.

    long BlockRegisterForServerEvents(const String& server,
                                      std::function<void(const LumetraServerEvent&)> callback,
                                      EventToken& token);
    long BlockRegisterForDeviceEvents(const String& server,
                                      std::function<void(const LumetraDeviceEvent&)> callback,
                                      EventToken& token);
    long BlockRegisterForUtilityEvents(const String& server,
                                       std::function<void(const LumetraUtilityEvent&)> callback,
                                       EventToken& token);
    /// The connection is lost.
    long BlockRegisterForServerDisconnectEvents(const String& server, std::function<void()> callback,
                                                EventToken& token);
    /// Of the variable-data masters.
    long BlockStartTesselEvent(const String& server, std::function<void(const LumetraJobEvent&)> callback,
                               EventToken& token);

    /// One call ends all of them; the tokens stand for nothing any more.
    void ReleaseCallbackTickets();

    /// From 0.01 to 0.5 seconds (kIntervalOutOfRange): an event that comes again and again is published once
    /// in that time.
    long SetEventUpdateInterval(double seconds);
    /// Update events are published only with kFlagUpdateEvents; without it they are dropped.
    long AddUpdateEvent(const CEvent& event);
    /// Its subscribers are called on the update thread.
    CPublisher& GetPublisher()
    {
        return *m_pPublisher;
    }

    // ---- The server and its devices ----

    long BlockGetServerDiskSpaceInfo(const String& server, long long& totalBytes, long long& freeBytes);
    long BlockGetVYXEngineKickout(const String& server, String& text);
    long BlockGetVYXServerNum(const String& server, String& text);
    long BlockGetVYXSystemVersion(const String& server, String& text);
    long GetValueFromSysConfig(const String& server, const String& name, String& value);
    long BlockGetDeviceCount(const String& server, int& count);
    long BlockGetDeviceMMSupportLevel(const String& server, int device, long& level);
    long BlockGetDeviceCurrentEvents(const String& server, int device, String& status, String& error);
    /// Sets the value of each pair to the display text of its key.
    long BlockGetDeviceMailBoxNames(const String& server, int device, KeyValues& boxes);
    long BlockGetDeviceProfileNamesList(const String& server, Strings& names, int device);
    /// Reads them into the server's record, where GetFonts finds them.
    long BlockGetFontList(const String& server, enumFlagFontFormat format);
    long GetFonts(const String& server, FontLists& fonts);

    // ---- Display strings ----

    long BlockGetServerDefaultLocale(const String& server, String& locale);
    long GetDisplayStringFast(const String& server, const String& key, String& text);
    long GetDisplayStringWithContextFast(const String& server, const String& context, const String& key,
                                         String& text);
    long GetDisplayStringWithContextFastEx(const String& server, int device, const String& context,
                                           const String& key, String& text);
    long GetDisplayStringWithContextFastExWithEngLocale(const String& server, int device,
                                                        const String& context, const String& key,
                                                        String& text);
    long GetDisplayStringsWithContextFast(const String& server, int device, const Strings& contexts,
                                          const Strings& keys, Strings& texts);
    long GetUTF8DisplayStringWithContextFast(const String& server, int device, const String& context,
                                             const String& key, String& text);
    /// An empty key gives an empty text.
    long GetUTF8TranslationFromServer(const String& server, int device, const String& context,
                                      const String& key, String& text);

    // ---- Keys, options and defaults ----

    long BlockGetKeysOptionsOutsidePPD(const String& server, CDataDeviceKeys& keys, bool updateOnly);
    long BlockGetKeysDefaultValues(const String& server, CDataDeviceKeysDefaultValues& defaults);
    long BlockGetKeysWithFlags(const String& server, const CDataDeviceKeys& keys, Strings& names);
    long BlockGetGetAttrKeyValues(const String& server, const String& key, KeyValues& options);
    long BlockGetAttributeValues(const String& server, int device, const String& key, Strings& values);
    long BlockGetAttributeValuesEx(const String& server, int device, const String& key, Strings& values,
                                   std::vector<int>& flags);
    /// Sets the value of each key.
    long BlockUpdateDefaultOptions(const String& server, int device, KeyMap& options);
    long GetAPPEServerDefault(const String& server, int device, bool& enabled);
    long GetServerValueFromDict(const String& server, int device, String& value, const String& key);
    long BlockGetSizeCatalogOptions(const String& server, int device, const String& key,
                                    std::map<String, KeyValues>& catalog);

    // ---- Jobs ----

    long BlockGetJobList(const String& server, Strings& jobs);
    /// `value` stays as it is when the job lacks the attribute.
    long BlockGetJobAttribute(const String& server, const String& job, const String& key, String& value);
    /// The same, but kJobAttributeNotFound when it is missing or empty.
    long GetJobAttribute(const String& server, const String& job, const String& key, String& value);
    long BlockGetJobAttributes(const String& server, const String& job, KeyValues& attributes);
    long BlockSetJobAttributes(const String& server, const String& job, const KeyValues& attributes);
    long BlockSetJobProperties(const String& server, const String& job, const KeyValues& settings);
    long BlockRemoveMixedMediaAttributes(const String& server, const String& job);
    long BlockUnarchiveJob(const String& server, const String& job, String& newJob);
    long BlockPerformPressQueueJobAction(const String& server, const String& job, bool first, bool second);
    long BlockGetPQMId(const String& server, const String& job, int& id);
    /// Sends a local file to the server as a new job.
    long BlockDownloadJob(const String& server, const String& file, const String& name, const String& queue,
                          String& job);
    long BlockGetTesselNames(const String& server, TesselMasters& masters);

    /// From the job cache, which only kFlagJobEvents fills.
    long GetJobProperties(const String& server, const String& job, KeyValues& properties);
    /// Also downloads the description of the job's device to a temporary file.
    long GetJobProperties(const String& server, const String& job, String& descriptionFile,
                          KeyValues& properties);

    // ---- Files and previews ----

    /// With `upload` from a local file to the server, else the other way.
    long BlockCopyFile(const String& server, const String& from, const String& to, bool upload);
    long BlockDeleteFile(const String& server, const String& path);
    long BlockGetPreviewPagesCount(const String& server, const String& job, long& count);
    long BlockGetPreviewPagesCountEx(const String& server, const String& job, long& count);
    /// 0 when it does. Pages count from 0.
    long BlockDoesPreviewPageThumbnailPNGExist(const String& server, const String& job, long page);
    /// An empty `file` receives the name of a temporary one.
    long BlockGetPreviewPageThumbnailPNG(const String& server, const String& job, long page, String& file,
                                         int& rotation);
    long BlockDeletePageDataFiles(const String& server, const String& job);

    // ---- Presets, queues and virtual printers ----

    long BlockGetServerPresetNamesList(const String& server, Strings& names, int device);
    long BlockGetServerPresetDataByName(const String& server, const String& preset, KeyValues& jobSettings,
                                        KeyValues& imposeSettings, KeyValues& attributes);
    long BlockGetServerPresetLockedDataByName(const String& server, const String& preset,
                                              KeyValues& jobSettings, KeyValues& lockedJobSettings,
                                              KeyValues& imposeSettings, KeyValues& lockedImposeSettings,
                                              KeyValues& attributes);
    long BlockGetServerPresetImposeTemplate(const String& server, const String& preset, const String& file);
    long BlockAddServerPreset(const String& server, const String& preset, const KeyValues& settings,
                              int device);
    long BlockUploadImposeTemplate(const String& server, const String& preset, const String& file);
    long BlockGetQueueAttributes(const String& server, const String& queue, KeyValues& all,
                                 KeyValues& locked);
    /// All of them when `name` is empty.
    long BlockGetDataVirtualPrinters(const String& server, std::vector<CDataVirtualPrinter>& printers,
                                     const String& name, bool lockedOnly);
    /// Adds all virtual printers that BlockGetDataVirtualPrinters finds. `templates` receives (display name,
    /// path on the server) when the one of that name imposes with a template.
    long GetVirtualPrinterData(const String& server, const String& name, KeyValues& templates,
                               std::vector<CDataVirtualPrinter>& printers, bool lockedOnly);
    /// Their properties in place of their records.
    /// An unknown printer adds nothing, and is no failure.
    long GetVirtualPrinterInfo(const String& server, const String& name, KeyValues& properties,
                               KeyValues& templates, bool lockedOnly);
    long GetVirtualPrinterImposeTemplate(const String& server, const String& name, KeyValues& templates);

    // ---- Job templates, through the job-editor plug-in; LUMETRA_BAD_HANDLE without it ----

    long BlockGetDeviceJEJobTemplates(const String& server, KeyValues& templates);
    long BlockGetJEJobTemplateAttributes(const String& server, const String& name, KeyValues& attributes);
    long BlockGetFilteredJETemplate(const String& server, const String& job, KeyValues& templates);
    long BlockGetJobType(const String& server, const String& job, int& type);
    /// A workflow other than 0 and 1 applies nothing.
    long BlockApplyJEJobsTemplate(const String& server, const Strings& jobs, long value, long workflow,
                                  bool pressQueue);

    // ---- Users ----

    long ValidateServerUserAuth(const String& server, const String& user, const String& password);
    long BlockGetServerUserPrintRights(const String& server, const String& user, long& rights);
    long BlockGetLumetraUserNamePwd(const String& server, String& user, String& password);
    long GetLDAPDefaults(const String& server, KeyValues& settings);
    /// The directory's form of the name; `user` itself when there is none.
    static String GetLDAPName(const String& user, const String& domain);

    // ---- Paper catalog and trays ----
    // On a server without a paper catalog the first six answer 0 and change nothing.

    long BlockGetPCVersion(const String& server, String& version);
    long BlockGetPCChecksum(const String& server, int& checksum);
    long BlockGetPCData(const String& server, PCDataMap& catalog, KeyValues& columns);
    long BlockGetPCFamilyData(const String& server, PCDataMap& catalog, KeyValues& columns);
    long BlockGetFullPCData(const String& server, PCDataMap& catalog, KeyValues& columns);
    long BlockGetFullPCFamilyData(const String& server, PCDataMap& catalog, KeyValues& columns);
    long BlockGetPCOptPaperEnabled(const String& server, bool& enabled);
    long BlockGetAllPCTrayInfo(const String& server, TrayMap& trays);

    // ---- Color ----
    // What the server's color service lacks or refuses leaves the outputs as they are, mostly with the
    // result 0. A lost connection is always told.

    /// `defaults` keep the values that they have.
    long BlockGetHuevantKeys(const String& server, CDataDeviceKeys& keys,
                             CDataDeviceKeysDefaultValues* defaults);
    /// The dynamic keys, then the color keys.
    long BlockGetDynamicKeysOptions(const String& server, CDataDeviceKeys& keys,
                                    CDataDeviceKeysDefaultValues* defaults);
    long BlockGetColorKeysFactoryDefaultValues(const String& server, int device, KeyValues& defaults);
    long GetSoftCalibrationValue(const String& server, int device, String& value, const String& key);
    long GetColorProperty(const String& server, const String& name, String& value);
    /// Replaces the list: (colorant, display name), without "CMYK".
    long BlockGetNColorOptions(const String& server, KeyValues& options);
    long BlockGetNColorProfiles(const String& server, OutProfileMap& profiles);
    long GetOutputProfIdForSelColorant(const String& server, const String& colorant, Strings& ids,
                                       String& current);
    /// (description, profile id) for each description that the server knows.
    long GetOutputProfIdsForDescription(const String& server, const Strings& descriptions, KeyValues& ids);
    long BlockGetOutProfileIds(const String& server, const Strings& descriptions, KeyValues& ids);
    /// `source` and `output` are settings: (keyword, profile).
    long BlockGetDeviceLinkProfile(const String& server, int device, const KeyValue& source,
                                   const KeyValue& output, String& profile);
    /// (link, output profile TAB source profile TAB source color space), by their display names.
    long BlockGetAllDeviceLinkProfiles(const String& server, int device, KeyValues& links);
    /// The toner's abbreviation.
    long GetSpecialtyTonerColor(const String& server, int device, String& color, const String& toner);
    /// Red, green and blue.
    long GetColorWithRBGValueFromServer(const String& server, int device, Strings& values,
                                        const String& toner);
    /// By color mode or colorant: (file name, label). Nothing on a server without curves.
    long BlockGetCurvePreset(const String& server, std::map<String, KeyValues>& presets);
    long BlockGetControlBarOptions(const String& server, Strings& names, int device);

    /// Of the output profile with this description. `time` is the server's text or "FACTORY"; where
    /// calibrations expire, "ExpTime" and the minutes left follow.
    long GetCalibration(const String& server, const String& profile, String& name, String& time);
    long GetCalibrationEx(const String& server, const String& job, bool rendered,
                          std::vector<Calibration>& calibrations);
    /// What the server says of a calibration that it does not manage.
    long GetNonVexonCalibrationInfo(const String& server, String& text);

private:
    struct RequestKind {
        CUserRequestFunctors functors;
        RequestOptions options;
    };

    void InitializeFunctorsForLumetraProtocol();
    long Request(const String& name, const String& server, std::unique_ptr<CDataTransaction> payload,
                 bool wait);

    /// Held by whoever connects to the server: the next one then finds a connection to join. Not locked when
    /// the thread is to stop.
    std::unique_lock<std::timed_mutex> LockConnects(const String& server);
    /// One more user of the connection, if it serves him; he needs all of the server unless `light`. The
    /// server is not asked.
    bool Join(const String& server, bool light);
    /// Whoever is refused is no user any more.
    long CheckLogin(const String& server, const String& user, const String& password);

    /// Runs a call of the link, which itself refuses a server that it does not know.
    template <class Call, class... Arguments>
    long ToLink(Call call, const String& server, Arguments&&... arguments) const;
    /// The same for a server whose record says that it is connected.
    template <class Call, class... Arguments>
    long ToServer(Call call, const String& server, Arguments&&... arguments) const;
    /// The same for a call that needs a paper catalog.
    template <class Call, class... Arguments>
    long ToCatalog(Call call, const String& server, Arguments&&... arguments) const;
    long GetDeviceName(const String& server, int device, String& name) const;
    long GetTonerProperty(const String& server, int device, const String& toner, String& property) const;

    stAppSettings m_settings;
    std::map<String, RequestKind> m_mapFunctors;
    std::mutex m_connectMutexesMutex;
    std::map<String, std::timed_mutex> m_connectMutexes;

    // Each of these uses those before it, and so ends before them. The link is there once Initialize has run.
    std::unique_ptr<CPublisher> m_pPublisher;
    std::unique_ptr<CEventQueue> m_pEventQueue;
    std::unique_ptr<CDataMgr> m_pData;
    std::unique_ptr<CComm_Lumetra> m_pComm;
    std::unique_ptr<CRequestQueue> m_pRequestQueue;
};
}  // namespace vyx_ap_internal_framework
