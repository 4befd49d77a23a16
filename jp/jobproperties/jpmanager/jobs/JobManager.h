// The jobs of one session, and their way into the feature model and back.
//
//   Topic                                  Source file                  Work done by
//   Questions about jobs                   JobManager.cpp               JPJob
//   Imposition and server presets          JobManager_Imposition.cpp
//   Loading                                JobManager_Load.cpp          SettingCipher
//   Reading back and saving                JobManager_Save.cpp          SettingCipher, JobForm
//   Locks, hidden keys, watermarks         JobManager_Restrictions.cpp
//   Which controls each job allows         JobManager_Permissions.cpp
//
// Order of calls: SetJobs, one QZControlInfo::CreateJob for each job, SetCustomPageSizeSettingArray,
// SetJobsData, ..., SaveJobs. Saving writes into the jobs only; JPServer sends them. An index without a job
// does nothing and answers false or empty. Lists that are handed in grow. Main thread only.
#pragma once

#include "JPJob.h"
#include "jp/jobproperties/JPCC/QZClasses/QZTypes.h"
#include "jp/jobproperties/jpmanager/UiType.h"

#include <functional>
#include <map>
#include <set>
#include <vector>

class JPUISession;
class JobManager;
class QZControlInfo;
class WrittenSettings;

/// Where a job is read, checked and saved: its manager, and its index there.
struct JobPlace {
    JobManager& manager;
    int job;
};

/// Jobs of another printer than that of the window. The window's model may lack what they have, so they live
/// in the model of their own printer too.
class OtherPrinter
{
public:
    virtual ~OtherPrinter() = default;
    /// The window's model has the jobs as they came. What is changed there from now on goes to their own.
    virtual void StartChanges() = 0;
    /// Until the window's session ends.
    virtual void SetConstraintsEnabled(const String& keyword, bool enabled) = 0;
    /// What the job has disabled as it came, for a reason that the window's model does not know.
    virtual Strings GetDisabledKeys(int job) const = 0;
    /// The job as it is by now, the only one that is selected there.
    virtual JobPlace TurnTo(int job) = 0;
    /// That of its jobs, which has no window.
    virtual const JPUISession& GetSession() const = 0;
    /// To those of its jobs that are selected in the window, which then shows what it can of the result.
    virtual int ApplyPreset(const String& name, TMPLT_TYPE type) = 0;
    virtual void ApplyDefaults(bool factory) = 0;
    /// In each of its jobs among these, the keywords go back to their defaults, unless something else in the
    /// job stands against it.
    virtual void Reset(const std::map<int, Strings>& keysOfJobs) = 0;
    /// For a host, in the session in which the job is alone; what that refuses changes nothing. The window
    /// has only this job selected.
    virtual bool Change(int job, const std::function<bool(JPUISession&)>& change) = 0;
};

class JobManager
{
public:
    using Indexes = std::vector<int>;

    JobManager(QZControlInfo* model, JP_UI_TYPE uiType);
    virtual ~JobManager();

    // ------------------------------------------------------------------ Questions (JobManager.cpp)

    void SetJobs(JobList jobs);
    QZControlInfo& GetModel() const { return *m_pControlInfo; }
    void SetPrinter(int job, std::shared_ptr<OtherPrinter> printer) { m_printers[job] = std::move(printer); }
    /// Here, or in the model of the job's own printer.
    JobPlace TurnTo(int job);
    bool IsOfOtherPrinter(int job) const { return m_printers.count(job) > 0; }
    /// Null for a job of the window's printer.
    OtherPrinter* FindOtherPrinter(int job) const;
    std::set<std::shared_ptr<OtherPrinter>> GetOtherPrinters() const;
    /// After the last step that prepares the model.
    void StartChanges();
    const JobList& GetJobs() const { return m_szJobs; }
    int GetJobCount() const { return static_cast<int>(m_szJobs.size()); }
    JPJob* GetJob(int job) const;
    /// -1 when no job has that id.
    int GetJobIndex(const wxString& id) const;
    String GetJobID(int job) const;
    String GetJobName(int job) const;
    String GetJobType(int job) const;
    /// -1 when unknown.
    int GetJobOriginalNumPages(int job) const;
    /// For -1, what the selected jobs share.
    String GetDocumentSize(int job) const;
    Strings GetLocks(int job) const;
    Strings GetShowHideKeys(int job) const;
    /// The host has closed it, for the job or for all. The customization tool closes whole sub-groups.
    bool IsWithheld(const String& keyword, int job = 0) const;

    bool IsJobProcessed(const wxString& id) const;
    bool IsJobPrintable(int job) const;
    bool IsJobReadyToPlan(int job) const;
    bool IsJobTesselDisabled(int job) const;
    bool IsLocalArchivedJob(int job) const;
    bool IsLocalArchivedJobExists(int job) const;

    // At least one of the jobs.
    bool CanJobsPrinted(const Indexes& jobs) const;
    bool AreJobsReadyToPlan(const Indexes& jobs) const;
    bool AreJobsProcessed(const Indexes& jobs) const;
    bool AreLocalArchivedJobsAvailable(const Indexes& jobs) const;
    /// Of the last local archive among them.
    bool AreLocalArchivedJobsExists(const Indexes& jobs) const;
    // All of the jobs, and at least one.
    bool GetJobsImposeFlag(const Indexes& jobs) const;
    bool GetJobsVDPFlag(const Indexes& jobs) const;

    // Of the selected jobs.
    /// False unless all report the same width.
    bool GetBM4EngineSpineWidth(wxString& width) const;
    bool IsBM4EngineSpineAvailable() const;
    /// "Printed", "Archived" or "Held" for the first; untouched without one.
    void GetQueue(wxString& queue) const;

    // ------------------------------------------------------------------ (JobManager_Imposition.cpp)

    void SetJobExtraSettings(int job, const KeyValues& settings);
    void GetJobImposeSettings(int job, KeyValues& out) const;
    void DeImpose(const Indexes& jobs);
    void UpdateJobsImposeFlags(const Indexes& jobs);
    bool JobCanbeImposed(int job) const;
    static int GetImposeBinding(const KeyValues& settings, const String& bindingKey);
    /// Untouched unless the job was set from a server preset.
    void GetImposeTemplatePathForPreset(int job, wxString& path) const;
    bool IsJobServerPresetChanged(int job) const;

    // ------------------------------------------------------------------ Loading (JobManager_Load.cpp)

    /// One for each job.
    void SetCustomPageSizeSettingArray(const Strings& sizes) { m_szCustomPageSizes = sizes; }
    /// Loads and selects all jobs. The controls show them after QZControlInfo::LoadSelectedJobs. The defaults
    /// are those of each job's printer, by its index.
    void SetJobsData(std::map<int, KeyValues> defaults, bool imposeUI);
    /// A job's settings as the window would show them, without loading them.
    void GetJobUIPropSettings(int job, KeyValues& settings, const KeyValues& defaults);
    void GetJobUISettings(JPJob* job, KeyValues& settings, KeyValues& mixedMedia, const KeyValues& defaults);
    /// What the job itself says: keywords with their "*", and the mixed media apart.
    void GetJobSettings(JPJob* job, KeyValues& settings, KeyValues& mixedMedia);

    // ------------------------------------------------------------------ Saving (JobManager_Save.cpp)

    // False when a secret cannot be enciphered; then no job has been touched.
    [[nodiscard]] bool SaveJobs(bool changedOnly);
    [[nodiscard]] bool SaveJob(int job, bool changedOnly);
    [[nodiscard]] bool PlanJobs(bool changedOnly);
    [[nodiscard]] bool PlanJob(int job, bool changedOnly);

    /// Values as the server wants them, keywords with their "*"; secrets are plain.
    void GetJobPropertiesFromUI(int job, KeyValues& settings, KeyValues& mixedMedia, bool changedOnly,
                                bool unified);
    void SetPaperSizeSettingsForPaperCatalog(int job, KeyValues& settings) const;
    void SetPaperCatalogSettingsForPageSize(int job, KeyValues& settings) const;
    void HandleQZColorantRipKey(KeyValues& settings) const;

    // ------------------------------------------------------------------ (JobManager_Restrictions.cpp)

    // The state of the window, into every job.
    void SaveLocks();
    void SaveShowHideKeys();
    void SaveLockedTabs();
    void SaveHiddenTabs();
    void SaveWatermarks();

    // ------------------------------------------------------------------ (JobManager_Permissions.cpp)

    void SetJobsControlsEnabled(const Indexes& jobs);
    /// One answer for each index.
    void GetJobsControlEnabled(const Indexes& jobs, const String& keyword, std::vector<bool>& enabled) const;
    /// What about the selected jobs forbids to change a setting, or without a keyword most of them, in the
    /// user's language; empty when nothing does.
    String GetRefusal(const String& keyword) const;
    /// Only some kinds of document ask for media and output bins. In others, the mappings of these have no
    /// effect, whatever the job says.
    bool CanMapPageDevice(int job) const;

    /// The session serves the host's single dialogs.
    bool m_bPICUI = false;
    /// The model has put the job's mixed media into the form of those dialogs; from here on, changes count.
    void StartMixedMediaOfDialogs(int job) { m_loaded.at(job).entries = GetMixedMediaEntries(job); }
    /// The job was loaded with entries that the server does not have in it yet.
    void MarkMixedMediaUnsaved(int job) { m_loaded.at(job).entries = KeyValues(); }
    /// As the job was loaded.
    void ResetImposition(int job);
    /// As it was loaded or saved last.
    void DropUnsavedImpositions();

private:
    /// What saving needs to know of how a job was loaded.
    struct Loaded {
        /// Secrets that did not decipher; the controls hold them as they came.
        KeyValues undeciphered;
        /// As the model had them after the last save, or when the host's single dialogs began.
        std::optional<KeyValues> entries;
        /// As the model had them after loading or the last save.
        KeyValues records;
        /// The imposition after loading.
        KeyValues imposition;
        /// The extra settings after loading or the last save.
        KeyValues extra;
        bool isSaved = false;
    };

    Indexes GetSelectedJobs() const;
    /// The job's own, which is not always that of the window.
    const QZControlInfo& GetPrinter(int job) const;
    /// Stores the answers, but never enables what a guest or a read-only job may not change.
    void SetJobsControlEnabled(const Indexes& jobs, const String& keyword, std::vector<bool> enabled);
    /// Empty when the model has no such control or job.
    String GetJobValue(int job, const String& keyword) const;
    bool IsChanged(int job, const String& keyword) const;

    /// `settings` is only room to work in: its hundreds of texts serve one job after the other.
    void SetJobPropertiesToUI(int job, const KeyValues& defaults, KeyValues& settings);
    void UpdateTabEjectTrayWithServerDefault(const KeyValues& defaults, int job);
    WrittenSettings ComposeForUI(JPJob& job, int index, KeyValues& out, KeyValues& mixedMedia,
                                 const KeyValues& defaults);
    void Decipher(int job, KeyValues& settings);
    void SetRecordsToUI(int job);
    void ShowDerivedSettings(int job);
    void SetRestrictionsToUI(const JPJob& job);
    bool Is_DefaultsAndJobSettings_Merge_Required() const;
    void AppendDefaultSettings(const KeyValues& defaults, KeyValues& settings) const;
    void AddImposeTemplateSettingToControlIfRequired(KeyValues& settings);

    std::optional<KeyValues> CollectJob(int job, bool changedOnly);
    void PrepareModelForSaving(int job);
    void PlaceSheets(int job);
    void TakeBookletSettingsOfJob(int job, KeyValues& settings) const;
    String GetOwnImposeTemplate(int job) const;
    void AddImposeTemplate(int job, bool changedOnly, KeyValues& settings) const;
    KeyValues GetRecordsOfModel(int job) const;
    void AddRecords(int job, KeyValues& settings) const;
    KeyValues GetMixedMediaEntries(int job) const;
    bool IsMixedMediaUntouched(int job) const;
    void KeepOwnMixedMedia(int job, KeyValues& settings, KeyValues& mixedMedia);
    void AddMixedMedia(int job, KeyValues& settings, KeyValues mixedMedia) const;
    bool Encipher(int job, KeyValues& settings) const;
    void StoreJob(int job, KeyValues saved, bool changedOnly);
    void MarkForPlanning(int job);
    Strings GetLocksToSave(int job) const;
    void AddPrintSize(int job, KeyValues& settings) const;
    void AddPageSize(int job, KeyValues& settings) const;

    QZControlInfo* m_pControlInfo;
    UiType m_uiType;
    JobList m_szJobs;
    /// Of the jobs that belong to another printer, by job index.
    std::map<int, std::shared_ptr<OtherPrinter>> m_printers;
    /// By job index.
    std::vector<Loaded> m_loaded;
    Strings m_szCustomPageSizes;
    /// Only while SetJobsData runs.
    bool m_bImposeUI = false;
    /// The imposition plug-in is there for this session.
    bool m_bHasPlugin = false;
};
