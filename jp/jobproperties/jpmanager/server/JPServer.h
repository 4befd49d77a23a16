// One connected print server: a feature model for each device, the jobs being edited, and what the server
// knows and does. Everything is read through the session's table of functions.
//
//   Topic                              Source file                 Work done by
//   Loading, building and lending      JPServer.cpp                ServerTable, ServerLocale
//   Server data into a model           JPServer_Data.cpp
//   Features and versions              JPServer_Features.cpp
//   Jobs and the host's key lists      JPServer_Jobs.cpp           JobInfo, JobForm
//   Presets, color, printer status     JPServer_Services.cpp
//   Imposition                         JPServer_Imposition.cpp
//
// Where the table lacks a function, an operation answers false, empty or its stated code. Lists that are
// handed in grow. For the host's main thread, but for GetJobThumnailCount, GetJobPageBitmap and
// SetDeviceMessages. Its owner deletes it only while it is not busy and has no model lent.
#pragma once

#include "ServerLocale.h"
#include "include/vyxjp/jptypes.h"
#include "jp/jobproperties/JPCC/QZClasses/QZTypes.h"
#include "jp/jobproperties/jpmanager/jobs/JobInfo.h"

#include <future>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <utility>
#include <vector>
#include <vyxjp/sdm.h>

#include <wx/arrstr.h>

class QZControlInfo;
class ServerTable;
class wxPoint;
struct CSDMData;

/// Values of the last error.
constexpr long kErrorModelNotLoaded = 0xA001;
constexpr long kErrorNoModel = 0xA002;
constexpr long kErrorLoadingFailed = 0xA003;
/// The table has no such function.
constexpr int kNotOffered = 4096;

/// What the window's job-action menu asks for.
enum JobActionCode {
    JOB_ACTION_PRINT = 4011,
    JOB_ACTION_PRINT_AND_HOLD = 4012,
    JOB_ACTION_PRINT_AND_DELETE = 4013,
    JOB_ACTION_PROCESS_AND_HOLD = 4014,
    JOB_ACTION_PROOF_PRINT = 4015,
    JOB_ACTION_HOLD = 4016,
};

class JPServer
{
    struct HostJobs {
        /// No session has taken them yet.
        JobList added;
        /// Not for the session that begins next, but for the one after it.
        JobList waiting;
        JobList shown;
    };

public:
    // ------------------------------------------------------------------ Loading, building and lending
    // (JPServer.cpp)

    /// The table is borrowed and may be null. `handle` comes back in the status callback.
    JPServer(void* handle, const SDMFuncList* table);
    virtual ~JPServer();
    JPServer(const JPServer&) = delete;
    JPServer& operator=(const JPServer&) = delete;

    /// Reads the server's data and builds the models. Once.
    bool GetData();
    bool IsBusy() const { return m_bGettingData; }

    /// The device's model, or one of its own while another session has that. Null when there is none; the
    /// session tells the user.
    QZControlInfo* StartUISession(int dev);
    void EndUISession(QZControlInfo* model);

    const CSDMData& GetSDMData() const { return *m_pSDMData; }
    /// The address of the server; empty while closing.
    String GetDataSourceName() const;
    /// The server runs on this machine.
    bool IsLocalHost() const;
    /// Keywords with their "*". Those of device 0 when there is no such device.
    const KeyValues& GetServerDefaults(int dev) const;
    /// One of them; empty when there is none.
    String GetKeyServerDefault(const String& keyword, int dev) const;
    /// Only a default that exists.
    void UpdateDefaultUnit(int dev, const KeyValue& pair);
    /// Keys without "*".
    KeyValues GetInstallableOptions(int dev) const;
    /// Null when there is none.
    QZControlInfo* GetModel(int dev) const;
    /// The highest among the models.
    int GetBookletMakerVersion() const;

    // Lists and texts of the C boundary; what is made here goes with SDMFree.
    static void GetKeyValueSet(const SDMKeyValueList* list, KeyValues& out);
    static void GetKeyValueList(const KeyValues& in, SDMKeyValueList** out);
    static wchar_t* GetSDMString(const wxString& text);

    // ------------------------------------------------------------------ Server data into a model
    // (JPServer_Data.cpp)

    /// Takes over what the server has sent since, and brings the caller's model up to date. The models of
    /// other sessions stay as they are; the rest follow when their turn comes.
    void CheckNewData(QZControlInfo* model);
    void InitTesselMasters(QZControlInfo* model);
    /// These two ask the server first; false when it does not answer.
    bool UpdateTesselMasters(QZControlInfo* model);
    bool UpdateHuevantOptions(QZControlInfo* model, int dev);
    /// The job that holds the master of that option; empty when there is none.
    String GetTJMasterJobID(QZControlInfo* model, const String& masterOption) const;

    // ------------------------------------------------------------------ Features and versions
    // (JPServer_Features.cpp)

    bool IsServerFeatureSupported(const String& name) const;
    bool GetServerFeatureValue(const String& name, String& value) const;
    bool GetServerInfo(JPSERVERINFO item, wxString& text) const;
    /// Nothing when the dictionary has no such entry.
    std::optional<String> GetServerValueFromDict(int dev, const String& key) const;
    bool GetServerValueFromAttrKey(int dev, const String& key, String& value) const;
    bool GetVersionInfo(enumVersionInfo kind, wxString& text) const;

    int GetServerBookletMakerVersion() const;
    /// 0, 1 or 2.
    int GetStackwellTabVersion() const;
    bool IsOstrel4OrHigher() const;
    bool IsServerPDFTabSupported() const;
    bool IsEngineKickout() const;
    bool IsUtf8PpdSupported() const;
    bool IsSubstrateWidthFeatureSupported() const;
    bool IsSubstrateFeatureSupported() const;
    bool IsRipToDocFeatureSupported() const;
    bool IsMailBoxNameFeatureSupported() const;
    bool IsTintmarkAppFeatureSupported() const;
    bool isSetOptimizerShowOn(int dev) const;
    String GetPaperCatalogDisplayString() const { return m_strPCDisplayStr; }

    // ------------------------------------------------------------------ Jobs and the host's key lists
    // (JPServer_Jobs.cpp)

    /// For the next session, with all that have been added since the last one began. `index` may be null.
    void AddJob(int sessionId, const SDMKeyValueList* attributes, int* index);
    /// What the host reads and restricts by index: the jobs that were added, taken or saved last.
    const JobList& GetJobs() const { return m_jobs.shown; }
    bool HasNewJobs() const { return !m_jobs.added.empty(); }
    /// For a session that begins, also if it then fails. Without new jobs, those of GetJobs once more.
    JobList TakeJobs();
    /// For a session that has saved its jobs: the host reads these next.
    void ShowJobs(JobList jobs) { m_jobs.shown = std::move(jobs); }
    /// Keeps the host's jobs from whatever is done with others meanwhile; with `forOneSession`, from the one
    /// session that begins next, since the host may begin its own inside that. What is left of those that
    /// were added in that time waits behind them.
    class JobsAside
    {
    public:
        explicit JobsAside(JPServer& server, bool forOneSession = false)
            : m_server(server), m_jobs(std::exchange(server.m_jobs, {}))
        {
            if (forOneSession) m_server.m_jobs.waiting.swap(m_jobs.added);
        }
        ~JobsAside()
        {
            const HostJobs left = std::exchange(m_server.m_jobs, std::move(m_jobs));
            for (const JobList& jobs : {left.waiting, left.added})
                for (const auto& job : jobs)
                    m_server.Add(job);
        }
        JobsAside(const JobsAside&) = delete;
        JobsAside& operator=(const JobsAside&) = delete;

    private:
        JPServer& m_server;
        HostJobs m_jobs;
    };

    /// What the host reads: keys without "*", the extra settings worked in.
    KeyValues GetJobKeyValues(const JPJob& job) const;
    /// Either pointer may be null; nothing is written without such a job.
    void JPGetJobKeyValues(int job, wchar_t** jobId, SDMKeyValueList** settings) const;

    // To the server. False when it refuses; nothing follows a save that failed.
    [[nodiscard]] bool SaveJobWithID(JPJob& job, const wxString& jobId);
    [[nodiscard]] bool SavePrintJob(JPJob& job, bool print, bool rerip);
    /// `action` is a JobActionCode; any other number only saves.
    [[nodiscard]] bool PerformJobAction(JPJob& job, int action, bool printable);

    // Of one job, the first unless another is named. Only the keys count, but for watermarks, where only the
    // values do.
    void JPSetLockedKeys(const SDMKeyValueList* list, int job = 0);
    void JPSetReadOnlyKeys(const SDMKeyValueList* list, int job = 0);
    void JPSetHiddenKeys(const SDMKeyValueList* list, int job = 0);
    void JPSetVeiledKeys(const SDMKeyValueList* list, int job = 0);
    void JPSetLockedTabs(const SDMKeyValueList* list, int job = 0);
    void JPSetHiddenTabs(const SDMKeyValueList* list, int job = 0);
    void JPSetWatermarks(const SDMKeyValueList* list, int job = 0);
    void JPGetLockedKeys(SDMKeyValueList** out, int job = 0) const;
    void JPGetHiddenKeys(SDMKeyValueList** out, int job = 0) const;
    void JPGetLockedTabs(SDMKeyValueList** out, int job = 0) const;
    void JPGetHiddenTabs(SDMKeyValueList** out, int job = 0) const;
    void JPGetWatermarks(SDMKeyValueList** out, int job = 0) const;

    bool IsBookletKey(const wchar_t* keyword) const;
    /// The pair's key has no "*".
    bool IsKeyValueConstrained(const JPUIScope& scope, const SDMKeyValue* pair, int job);

    // ------------------------------------------------------------------ Presets, color, printer status
    // (JPServer_Services.cpp)

    void GetServerPresetNamesList(Strings& names, int dev) const;
    void GetServerPresetDataByName(const wchar_t* name, KeyValues& jobSettings, KeyValues& imposeSettings,
                                   KeyValues& attributes) const;
    void GetServerPresetLockedDataByName(const wchar_t* name, KeyValues& jobSettings,
                                         KeyValues& lockedJobSettings, KeyValues& imposeSettings,
                                         KeyValues& lockedImposeSettings, KeyValues& attributes) const;
    /// Only the file shows whether the template has arrived.
    void GetServerPresetImposeTemplate(const wchar_t* name, const wchar_t* filePath) const;
    /// `index` is the job's slot in the model.
    bool AddServerPreset(const JPJob& job, int index, const wchar_t* name, QZControlInfo& model) const;

    // 0, or the failure's code.
    int GetAllDeviceLinkProfiles(unsigned long dev, KeyValues& profiles) const;
    int GetOutputProfIdsForOptKeys(const Strings& descriptions, KeyValues& ids) const;
    int GetOutputProfileIdsForSelectedColorant(const String& colorant, Strings& ids, String& defaultId) const;
    int GetCalibrationInfo(const wxString& profile, wxString& name, wxString& time) const;
    int GetCalibrationInfoEx(const wxString& jobId, bool processed, wxArrayString& names,
                             wxArrayString& dates, std::vector<long>& ids) const;
    int GetNonVexonCalibrationInfo(wxString& text) const;
    /// Replaces the list.
    int GetMailBoxNames(int dev, KeyValues& names) const;
    void GetColorKeysFactoryDefaultValues(int dev, KeyValues& defaults) const;
    /// Keys with "*".
    void GetHoldQueueAttributes(KeyValues& attributes) const;

    // Levels are percentages, or -1.
    bool GetPaperTrayInfo(Strings& names, Strings& mediaNames, Strings& mediaTypes, Strings& mediaWeights,
                          std::vector<int>& levels) const;
    /// `colors` gets a letter for each process toner and the name of each special one.
    bool GetTonerInfo(String& colors, std::vector<int>& levels,
                      std::map<String, std::vector<int>>& specialColors,
                      std::vector<bool>& specialFlags) const;
    void SetDeviceMessages(const wxString& status, const wxString& error);
    void GetDeviceMessages(wxString& status, wxString& error) const;

    long GetJobThumnailCount(const wxString& jobId) const;
    /// Pages count from 0. Blocks until the file is written, or the thread's Interruption asks it to stop.
    bool GetJobPageBitmap(const wxString& jobId, long page, const wxString& filePath, int& rotation) const;
    /// Takes over a worker that was told to stop but is still inside that call, as a host's own table may
    /// keep it for long. The destructor waits for it.
    void FinishLater(std::future<void> worker);
    /// 0 for a valid user, whose rights are written; -1 without the function; else the table's code.
    long ValidateUserAuthentication(enumSDMUserLoginType type, const wchar_t* user, const wchar_t* password,
                                    long* rights) const;

    // ------------------------------------------------------------------ Imposition (JPServer_Imposition.cpp)

    bool IsImposeInstalled() const;
    bool ImposeCreateJob(const wxString& jobId) const;
    bool ImposeCanModifyJob(const wxString& jobId) const;
    bool SetImposeTemplate(const wxString& jobId, const wxString& templateName) const;
    bool SetImposeCustomTemplateFolder(const wxString& jobId, const wxString& folder) const;
    /// The first is the default template.
    bool GetImposeTemplates(const wxString& jobId, const wxString& filter, KeyValues& templates) const;
    bool LaunchImposeTemplate(void* parent, const wxPoint& position, int* result, const wchar_t** names,
                              int count) const;
    bool LaunchImpose(const wxString& jobId, void* parent, int mode, int unit) const;

    // ------------------------------------------------------------------ Fields that other classes read and
    // write

    void* const m_hServer;
    /// What the server has sent and CheckNewData has not yet taken over.
    wxString m_strNewServerData;
    bool m_bGettingData = false;
    /// The connection is gone, or the object is going: loading stops early.
    bool m_bClosing = false;
    long m_lLastJPError = 0;

    // Fixed by GetData.
    eLanguage m_Language = LANGUAGE_ENGLISH;
    CTRL_SCOPE m_Scope = SCOPE_NONE;
    CJobData m_JobData;
    long m_lMaxCopies = 9999;
    bool m_bPrintAndDelete = false;
    bool m_bProofPrint = false;
    bool m_bJobPreset = false;
    bool m_bAllowCustomSizeWithPC = false;
    /// The styles of each font family.
    std::map<String, Strings> m_mapTabFonts;

private:
    struct Controller {
        std::unique_ptr<QZControlInfo> model;
        /// Beyond the printer descriptions come those for PCL jobs.
        int device = 0;
        bool lent = false;
        /// It has the server's latest data.
        bool current = true;
        /// Its paper catalog, which is long to load, would come out the same with the latest data.
        bool hasCatalog = true;
        /// The description's own options of those keywords for which the server has brought others.
        std::map<String, KeyValues> described = {};
    };

    bool InitInfo();
    bool ReadXMLData();
    bool CreateControlInfo();
    std::unique_ptr<QZControlInfo> CreateController(int dev);
    bool LoadDescription(QZControlInfo& model, int dev) const;
    void SetServerValues(QZControlInfo& model, int dev);
    void SetOEMEncryptionKeys(QZControlInfo& model, int dev) const;
    void SetClearInk(QZControlInfo& model, int dev) const;
    bool InitController(QZControlInfo& model, int dev);
    String GetFileFromDevIndex(int dev) const;
    QZControlInfo* LendPrivateModel(int dev);
    /// Null for a model that is not ours.
    Controller* FindController(const QZControlInfo* model);

    void SetServerDynamicData(CSDMData&& fresh);
    void UpdateServerDynamicData(QZControlInfo& model, int dev, bool loadCatalog);
    void SetOutsideOptions(QZControlInfo& model, int dev) const;
    void SetHuevantDynamicData(QZControlInfo& model, const CSDMData& data, int dev);
    void SetServerDefaults(QZControlInfo& model, int dev);
    void AddDefaultsOfServer(const QZControlInfo& model, int dev, Strings keywords,
                             KeyValues& defaults) const;
    void SetTabFonts();
    /// The printer of an index that may be one for its PCL jobs; 0 when there is no such printer.
    int GetValidDevIndex(int dev) const;

    void ReadServerLists();
    void SetSDMUIData();
    /// Nothing without a value; 0 when it is no number.
    std::optional<int> GetFeatureNumber(const String& name) const;
    bool IsDictionaryFlagOn(int dev, const String& key) const;

    void Add(std::shared_ptr<JPJob> job);
    JPJob* GetJob(int job) const;
    void SetNames(Strings JPJob::*list, const Strings& names, int job);
    void GetNames(Strings JPJob::*list, bool withoutStar, SDMKeyValueList** out, int job) const;
    void RestrictModel(QZControlInfo& model) const;

    std::unique_ptr<ServerTable> m_table;
    std::unique_ptr<CSDMData> m_pSDMData;
    /// The document from which that was last brought up to date; the server mostly sends it once more.
    wxString m_serverData;
    /// By device.
    std::vector<Controller> m_szControllers;
    /// These go with their sessions.
    std::vector<Controller> m_szPrivateControllers;
    std::map<int, KeyValues> m_defaults;

    HostJobs m_jobs;

    String m_strPCDisplayStr;
    // Inside a printer driver, the server is asked for everything at once.
    KeyValues m_szServerInfo;
    KeyValues m_szServerFeatures;

    mutable std::mutex m_deviceMessagesLock;
    wxString m_strDeviceStatus;
    wxString m_strDeviceError;

    std::vector<std::future<void>> m_abandonedWorkers;
};
