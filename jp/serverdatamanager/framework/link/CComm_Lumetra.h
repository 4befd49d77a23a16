// The server link: the one object through which this system reaches print servers.
//
//   Topic             Source file                      Work done by
//   Connections       CComm_Lumetra.cpp                CServerTickets, CServerTicket
//   Connecting        CComm_Lumetra_Connect.cpp        Connector
//   Queued requests   CComm_Lumetra_Requests.cpp
//   Display strings   CComm_Lumetra_Strings.cpp        StringSession
//   Events            CComm_Lumetra_Events.cpp         Subscriptions.h
//   Jobs              CComm_Lumetra_Jobs.cpp           Codec
//   Masters           CComm_Lumetra_Masters.cpp
//   Files             CComm_Lumetra_Files.cpp
//   Previews          CComm_Lumetra_Previews.cpp
//   Presets           CComm_Lumetra_Presets.cpp        ResourceSession
//   Virtual printers  CComm_Lumetra_Printers.cpp
//   Users             CComm_Lumetra_Users.cpp
//   Paper catalog     CComm_Lumetra_Catalog.cpp        CatalogReader
//   Keys              CComm_Lumetra_Keys.cpp
//   Defaults          CComm_Lumetra_Defaults.cpp
//   Server facts      CComm_Lumetra_Facts.cpp
//   Fonts             CComm_Lumetra_Fonts.cpp
//   Color keys       CComm_Lumetra_ColorKeys.cpp      ColorKeyCursor
//   Profiles          CComm_Lumetra_Profiles.cpp       ColorSession
//   Calibration       CComm_Lumetra_Calibration.cpp    ColorSession, ColorStrings
//   Curves            CComm_Lumetra_Curves.cpp         ResourceSession
//   Job templates     CComm_Lumetra_JobEditor.cpp      the job-editor plug-in
//
// Any thread may call it; a call returns when the server has answered, and keeps its connection alive until
// then. The first argument names the server. Results are those of ResultCodes.h: kDataSourceNotFound without
// a connection, else mostly the server's own. -9 and -102 say that the connection is lost; they also become
// its last error. Lists are appended to, and keys have no "*".
#pragma once

#include "CServerTickets.h"
#include "jp/serverdatamanager/framework/data/AppSettings.h"
#include "jp/serverdatamanager/framework/data/Queries.h"

namespace job_editor
{
struct IJobEditor;
}

namespace vyx_ap_internal_framework
{
class CDataVirtualPrinter;
struct CUserRequest;

/// The bits of a device's mixed-media support level.
enum MixedMediaSupport : long {
    kMixedMediaOldProtocol = 0x1,
    kMixedMediaChapters = 0x2,
    kMixedMediaSubsetFinishing = 0x4,
    kMixedMediaInsertion = 0x8,
    kMixedMediaVersion12 = 0x10,
    kMixedMediaVersion13 = 0x20,
    kMixedMediaTabs = 0x40,
};

/// The bits of a user's print rights.
enum PrintRight : long { kRightToPrint = 0x1, kRightToPrintColor = 0x2 };

class CComm_Lumetra
{
public:
    /// The data manager must outlive the link.
    CComm_Lumetra(const stAppSettings& settings, CDataMgr& data);
    ~CComm_Lumetra();

    // Connections. What is handed out by std::shared_ptr keeps the connection alive: let go of it soon.

    /// Null for an unknown server, as is the handle.
    std::shared_ptr<CServerTicket> GetServerTicket(const String& server) const;
    std::shared_ptr<LumetraServerHandle> GetLumetraServerHandle(const String& server) const;
    /// The local converter for an unknown server.
    std::shared_ptr<const wxMBConv> GetServerMBConv(const String& server) const;
    String GetServerEncoding(const String& server) const;
    wxFontEncoding GetServerFontEncoding(const String& server) const;
    bool IsUTF8VersionGreaterThanOrEqualTo(const String& server, int level) const;
    /// "en" for an unknown server.
    String GetLocale(const String& server) const;
    /// Asks the server whether it is ready.
    bool IsConnected(const String& server);
    long AddConnectionCount(const String& server);
    /// One user less, who leaves the connection as it is.
    long RemoveConnectionCount(const String& server);
    long SetLastError(const String& server, long code);
    long GetLastError(const String& server) const;

    // Connecting. The request carries a CDataTransConnect and its source is known to the data manager. A
    // connect that fails leaves nothing behind; one that succeeds replaces an earlier connection and takes
    // over its users. Whoever connects is counted as a user.

    /// `locale` becomes "en" when the server has no texts in it.
    long BlockConnectJP(CUserRequest& request, int& deviceCount, String& firstDeviceName, String& locale);
    /// Opens the sessions, and reads only the features. Waits at most `timeout` seconds for a server that
    /// is starting.
    long BlockConnectJPLight(CUserRequest& request, long timeout);
    /// One user less; the last one ends the connection.
    long DisconnectDataSource(const String& server);

    // Queued requests. A transaction performs the next step of its request.

    long ConnectTransaction(CUserRequest& request);
    long DisconnectTransaction(CUserRequest& request);
    long AddDataSrcTransaction(CUserRequest& request);
    long GetPPDFileTransaction(CUserRequest& request);
    /// kRequestCancelled when the server has no such file.
    long GetJSONFileTransaction(CUserRequest& request);
    /// Done in its first step, on a connection of its own: job actions keep their order, and outlive the
    /// connection of the session that asked for them.
    long GetJobActionTransaction(CUserRequest& request);
    long ReadDisplayStringFromDataSrcTransaction(CUserRequest& request);
    /// Every key of the set, with the names of its options.
    long GetDeviceKeysTransaction(CUserRequest& request);
    /// The same for the keys that the record already holds.
    long GetKeysOptionsOutsidePPDTransaction(CUserRequest& request);
    long GetKeysDefaultValuesTransaction(CUserRequest& request);
    long CheckActionProgress(CUserRequest& request);
    long TransactionProgressCalculation(CUserRequest& request);

    // Display strings. `text` changes only when the server has one.

    long GetDisplayStringFast(const String& server, const String& key, String& text);
    long GetDisplayStringWithContextFast(const String& server, const String& context, const String& key,
                                         String& text);
    /// Asks again without the context when there is no text with it.
    long GetDisplayStringWithContextFastEx(const String& server, long device, const String& context,
                                           const String& key, String& text);
    long GetDisplayStringWithContextFastExWithEngLocale(const String& server, long device,
                                                        const String& context, const String& key,
                                                        String& text);
    long GetUTF8DisplayStringWithContextFast(const String& server, long device, const String& context,
                                             const String& key, String& text);
    /// An empty key has the empty text.
    long GetUTF8TranslationFromServer(const String& server, long device, const String& context,
                                      const String& key, String& text);
    /// One context for each key; one text for each key, empty where there is none.
    long GetDisplayStringsWithContextFast(const String& server, long device, const Strings& contexts,
                                          const Strings& keys, Strings& texts);
    long GetUTF8DisplayStringsWithContextFast(const String& server, long device, const Strings& contexts,
                                              const Strings& keys, Strings& texts);
    /// Whether the server has texts in that language.
    bool HasLocale(const String& server, const String& locale);
    /// 0, and nothing changed, for an unknown server.
    long BlockGetServerDefaultLocale(const String& server, String& locale);

    // Events. Callbacks run on a thread of the frameworks for as long as the token and the connection last.

    /// Ends them all; their tokens stand for nothing any more.
    void ReleaseCallbackTickets();
    long BlockRegisterForServerEvents(const String& server,
                                      std::function<void(const LumetraServerEvent&)> callback,
                                      EventToken& token);
    long BlockRegisterForDeviceEvents(const String& server,
                                      std::function<void(const LumetraDeviceEvent&)> callback,
                                      EventToken& token);
    long BlockRegisterForUtilityEvents(const String& server,
                                       std::function<void(const LumetraUtilityEvent&)> callback,
                                       EventToken& token);
    /// Called once, when the connection is lost.
    long BlockRegisterForServerDisconnectEvents(const String& server, std::function<void()> callback,
                                                EventToken& token);
    /// Events of the jobs that are variable-data masters.
    long BlockStartTesselEvent(const String& server, std::function<void(const LumetraJobEvent&)> callback,
                               EventToken& token);

    // Jobs. An empty value removes its attribute.

    /// For a job's whole settings: with a long time-out, and in slices when there are very many.
    long BlockSetJobProperties(const String& server, const String& job, const KeyValues& settings);
    long BlockSetJobAttributes(const String& server, const String& job, const KeyValues& attributes);
    long BlockGetJobAttribute(const String& server, const String& job, const String& key, String& value);
    /// With "document size" where the server has looked into the document.
    long BlockGetJobAttributes(const String& server, const String& job, KeyValues& attributes);
    long BlockRemoveMixedMediaAttributes(const String& server, const String& job);
    long BlockGetJobList(const String& server, Strings& jobs);
    long BlockUnarchiveJob(const String& server, const String& job, String& newJob);
    long BlockPerformPressQueueJobAction(const String& server, const String& job, bool first, bool second);
    long BlockPerformJobsAction(const String& server, const Strings& jobs, enumJobAction action);

    // Masters of variable-data jobs.

    /// Masters that the map already holds stay as they are.
    long BlockGetTesselNames(const String& server, TesselMasters& masters);

    // Files.

    /// Sends a local file to a queue as a new job; kJobCallFailed when the server does not take it.
    long BlockDownloadJob(const String& server, const String& file, const String& name, const String& queue,
                          String& job);
    /// An upload goes from a local path to one on the server, a download the other way.
    long BlockCopyFile(const String& server, const String& from, const String& to, bool upload);
    long BlockDeleteFile(const String& server, const String& path);

    // Previews. Pages count from 0.

    long BlockGetPreviewPagesCount(const String& server, const String& job, long& count);
    /// The pages, from the first, that have an image.
    long BlockGetPreviewPagesCountEx(const String& server, const String& job, long& count);
    /// 0 when it does.
    long BlockDoesPreviewPageThumbnailPNGExist(const String& server, const String& job, long page);
    /// `rotation` is in degrees.
    long BlockGetPreviewPageThumbnailPNG(const String& server, const String& job, long page,
                                         const String& file, int& rotation);
    long BlockDeletePageDataFiles(const String& server, const String& job);

    // Presets. Device 0 stands for all devices.

    long BlockGetServerPresetNamesList(const String& server, Strings& names, int device);
    long BlockGetServerPresetDataByName(const String& server, const String& name, KeyValues& jobSettings,
                                        KeyValues& imposeSettings, KeyValues& attributes);
    long BlockGetServerPresetLockedDataByName(const String& server, const String& name,
                                              KeyValues& jobSettings, KeyValues& lockedJobSettings,
                                              KeyValues& imposeSettings, KeyValues& lockedImposeSettings,
                                              KeyValues& attributes);
    long BlockGetServerPresetImposeTemplate(const String& server, const String& name, const String& file);
    long BlockUploadImposeTemplate(const String& server, const String& name, const String& file);
    /// Makes the preset or replaces it, with the template file that "QZImposeTemplate" names.
    long BlockAddServerPreset(const String& server, const String& name, const KeyValues& settings,
                              int device);
    /// The imposition settings begin with the sizes, which the job settings keep too.
    static void SplitJobSettings(const KeyValues& settings, KeyValues& jobSettings,
                                 KeyValues& imposeSettings);

    // Virtual printers and queues.

    /// All of them, hidden ones too, or the one of that name.
    long BlockGetDataVirtualPrinters(const String& server, std::vector<CDataVirtualPrinter>& printers,
                                     const String& name, bool flaggedOnly);
    /// `all` holds the locked ones too.
    long BlockGetQueueAttributes(const String& server, const String& queue, KeyValues& all,
                                 KeyValues& locked);

    // Users. The first three give -9 when the server is not ready.

    long GetLDAPDefaults(const String& server, KeyValues& settings);
    long ValidateServerUserAuth(const String& server, const String& user, const String& password);
    /// A sum of PrintRight.
    long BlockGetServerUserPrintRights(const String& server, const String& user, long& rights);
    /// Those with which the connection was made.
    long BlockGetLumetraUserNamePwd(const String& server, String& user, String& password);
    /// The login name of a directory user.
    static String GetLDAPName(const String& user, const String& domain);

    // Paper catalog and trays. A first pass makes the entries and lists the visible columns; the "Full" pass
    // of the same kind completes them. A first pass that fails changes nothing; after a "Full" pass that
    // fails some entries are incomplete. Version, checksum, first passes and trays answer 0 for an unknown
    // server.

    long BlockGetPCVersion(const String& server, String& version);
    long BlockGetPCChecksum(const String& server, int& checksum);
    long BlockGetPCData(const String& server, PCDataMap& catalog, KeyValues& columns);
    long BlockGetFullPCData(const String& server, PCDataMap& catalog, const KeyValues& columns);
    long BlockGetPCFamilyData(const String& server, PCDataMap& catalog, KeyValues& columns);
    long BlockGetFullPCFamilyData(const String& server, PCDataMap& catalog, const KeyValues& columns);
    /// The same two with one request for all rows.
    long BlockGetPCFamilyDataEx(const String& server, PCDataMap& catalog, KeyValues& columns);
    long BlockGetFullPCFamilyDataEx(const String& server, PCDataMap& catalog, const KeyValues& columns);
    /// A server that cannot tell its trays has none; only a lost connection is a failure.
    long BlockGetAllPCTrayInfo(const String& server, TrayMap& trays);
    long BlockGetValueFromSysConfig(const String& server, const String& name, String& value);
    /// True unless the server says otherwise.
    long BlockGetPCOptPaperEnabled(const String& server, bool& enabled);

    // Keys that the printer description lacks. An option without a display string shows as "+++option+++".

    /// With `updateOnly` only the keys that the record already holds are filled.
    long BlockGetKeysOptionsOutsidePPD(const String& server, CDataDeviceKeys& keys, bool updateOnly);
    long BlockGetKeysWithFlags(const String& server, const CDataDeviceKeys& keys, Strings& names);
    /// The options of one dynamic key of the first device.
    long BlockGetGetAttrKeyValues(const String& server, const String& key, KeyValues& options);
    /// Size to "Name", "bCustom", "bUnpublish" and the size's own attributes.
    long BlockGetSizeCatalogOptions(const String& server, long device, const String& key,
                                    std::map<String, KeyValues>& options);
    /// `values` is replaced.
    long BlockGetAttributeValues(const String& server, long device, const String& key, Strings& values);
    long BlockGetAttributeValuesEx(const String& server, long device, const String& key, Strings& values,
                                   std::vector<int>& flags);
    /// A sum of MixedMediaSupport. It holds even when the result says that the last of its keys is missing.
    long BlockGetDeviceMMSupportLevel(const String& server, long device, long& level);

    // Defaults. A key that the server does not know keeps its value.

    long BlockGetKeysDefaultValues(const String& server, CDataDeviceKeysDefaultValues& defaults);
    /// In UTF-8. The result is that of the last key; -1 for an unknown server or an empty key.
    long BlockUpdateDefaultOptions(const String& server, int device,
                                   std::map<std::string, std::string>& options);
    /// The same from the system dictionary, which belongs to no device. Each key is tried.
    long BlockUpdateDefaultOptionsFromSysdict(const String& server,
                                              std::map<std::string, std::string>& options);
    /// From the system dictionary, else the device's default; empty when neither has it.
    long GetServerValueFromDict(const String& server, int device, String& value, const String& key);
    long GetAPPEServerDefault(const String& server, int device, bool& enabled);

    // Server facts. The first three give kNotImplemented when the server does not tell.

    long BlockGetVYXEngineKickout(const String& server, String& value);
    long BlockGetVYXServerNum(const String& server, String& value);
    long BlockGetVYXSystemVersion(const String& server, String& value);
    long BlockGetDeviceCount(const String& server, int& count);
    long GetServerDiskSpaceInfo(const String& server, long long& totalBytes, long long& freeBytes);
    /// Fills the values of the given mailbox keys.
    long BlockGetDeviceMailBoxNames(const String& server, int device, KeyValues& mailboxes);
    long BlockGetDeviceProfileNamesList(const String& server, Strings& names, int device);
    long BlockGetDeviceCurrentEvents(const String& server, long device, String& status, String& error);

    // Fonts.

    /// Into the data manager: those of all devices, or with kIndexOutOfBounds none.
    long BlockGetFontList(const String& server, enumFlagFontFormat format);

    // Color keys. Here and in the next three topics, what the server lacks or refuses mostly leaves the
    // outputs as they are and is no failure; a lost connection always is one.

    /// With the spot-color groups where the server has them. `defaults` keep the values that they have.
    long BlockGetHuevantKeys(const String& server, CDataDeviceKeys& keys,
                             CDataDeviceKeysDefaultValues* defaults);
    /// The dynamic keys, then the color keys.
    long BlockGetDynamicKeysOptions(const String& server, CDataDeviceKeys& keys,
                                    CDataDeviceKeysDefaultValues* defaults);
    /// By the color service's own keys.
    long BlockGetColorKeysFactoryDefaultValues(const String& server, int device, KeyValues& defaults);
    /// `options` is replaced: (colorant, display name).
    long BlockGetNColorOptions(const String& server, KeyValues& options, bool withCMYK);
    long BlockGetNColorProfiles(const String& server, OutProfileMap& profiles);

    // Profiles. A device is given by its name.

    /// When the link has no display string, `profile` is its id and the result that of the look-up.
    long BlockGetDeviceLinkProfile(const String& server, const String& device, const KeyValue& source,
                                   const KeyValue& output, String& profile);
    long BlockGetAllDeviceLinkProfiles(const String& server, const String& device, KeyValues& links);
    long GetSpecialtyTonerColor(const String& server, String& value, const String& property);
    long GetColorWithRBGValueFromServer(const String& server, Strings& values, const String& property);
    long GetColorProperty(const String& server, const String& name, String& value);
    long GetOutputProfIdsForDescription(const String& server, const Strings& descriptions, KeyValues& ids);
    long GetOutputProfIdForSelColorant(const String& server, const String& colorant, Strings& ids,
                                       String& current);
    /// -1 for a job that has none.
    long BlockGetPQMId(const String& server, const String& job, int& id);

    // Calibration.

    long GetCalibration(const String& server, const String& profile, String& name, String& time);
    long GetCalibrationEx(const String& server, const String& job, bool rendered,
                          std::vector<Calibration>& calibrations);
    long GetNonVexonCalibrationInfo(const String& server, String& text);
    /// The default of a color key; the first device stands in for an unknown one.
    long GetSoftCalibrationValue(const String& server, int device, String& value, const String& key);

    // Curves and control bars.

    long BlockGetCurvePresetNamesList(const String& server, std::map<String, KeyValues>& presets);
    /// Device 0 stands for all devices.
    long BlockGetControlBarOptions(const String& server, Strings& names, int device);

    // Job templates. -12 when the plug-in is missing or fails; each call then looks for it again.

    long BlockGetDeviceJEJobTemplates(const String& server, KeyValues& templates);
    long BlockGetJEJobTemplateAttributes(const String& server, const String& name, KeyValues& attributes);
    long BlockGetFilteredJETemplate(const String& server, const String& job, KeyValues& templates);
    long BlockGetJobType(const String& server, const String& job, int& type);
    long BlockApplyJEJobsTemplate(const String& server, const Strings& jobs, long value, long workflow,
                                  bool pressQueue);

private:
    /// The frame of every call: `work(connection)` runs while the connection is held.
    template <class Work>
    long WithConnection(const String& server, Work work, long whenUnknown = kDataSourceNotFound)
    {
        const std::shared_ptr<CServerTicket> connection = GetServerTicket(server);
        return connection ? connection->Note(work(*connection)) : whenUnknown;
    }

    /// The same for `work(connection, session)`, with one of the sessions that the connection keeps.
    template <class Work>
    long WithSession(const String& server, LumetraSessionHandle* (CServerTicket::*kept)(), Work work)
    {
        return WithConnection(server, [&](CServerTicket& connection) -> long {
            LumetraSessionHandle* session = (connection.*kept)();
            return session ? work(connection, session) : kDataSourceNotFound;
        });
    }
    template <class Work>
    long WithJobs(const String& server, Work work)
    {
        return WithSession(server, &CServerTicket::GetJOBMSession, work);
    }
    template <class Work>
    long WithAttributes(const String& server, Work work)
    {
        return WithSession(server, &CServerTicket::GetATTRSession, work);
    }

    /// For the color services, which have no status for a lost connection: it would pass for missing data.
    template <class Work>
    long WithColor(const String& server, Work work)
    {
        return WithConnection(server, [&](CServerTicket& connection) -> long {
            const long result = work(connection);
            if (IsConnectionLost(result)) return result;
            const long state = Call(INIT_serverIsReady, connection.GetHandle());
            return IsConnectionLost(state) ? state : result;
        });
    }

    job_editor::IJobEditor* LoadJobEditorDLL();
    /// `work(service)`, with one service of a connection that the plug-in makes.
    template <class GetService, class Work>
    long WithJobEditor(const String& server, GetService getService, Work work);

    /// For ReleaseCallbackTickets.
    long Remember(const EventToken& token, long result);

    const stAppSettings m_settings;
    CDataMgr& m_data;
    CServerTickets m_Tickets;

    std::mutex m_callbackTicketsMutex;
    std::vector<std::weak_ptr<Ticket>> m_callbackTickets;

    std::mutex m_jobEditorMutex;
    job_editor::IJobEditor* m_jobEditor = nullptr;
};

}  // namespace vyx_ap_internal_framework
