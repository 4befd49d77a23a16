// One open job-properties scope: a server's jobs in the feature model of their device, with a window or
// without. Windows and controls keep only the slot, and come here through GetControlData(slot).
//
//   Topic                               Source file                       Work done by
//   Life, saving, questions about jobs  JPUISession.cpp                   JobManager, JPUIManager
//   Preparing the model                 JPUISession_Prepare.cpp           ColorantTexts, OtherPrinterSession
//   Control types and texts             JPUISession_Controls.cpp
//   Capabilities                        JPUISession_Capabilities.cpp
//   Sizes and units                     JPUISession_Sizes.cpp
//   Paper catalog                       JPUISession_Catalog.cpp
//   Presets and defaults                JPUISession_Presets.cpp
//   Imposition                          JPUISession_Imposition.cpp        JPServer
//   Controls that follow others         JPUISession_Updates.cpp           SessionWindow
//   For hosts: settings                 JPUISession_HostSettings.cpp
//   For hosts: what the printer offers  JPUISession_HostQueries.cpp
//   For hosts: media dialogs            JPUISession_HostDialogs.cpp       MixedMediaPanel
//   For hosts: entries, finishing sets  JPUISession_HostMixedMedia.cpp    MixedMediaPanel
//   For hosts: tab media                JPUISession_HostTabs.cpp
//   For hosts: books                    JPUISession_HostBooks.cpp         BookTrimmer
//
// Order of calls: Create; the slot into m_sessionId; SetDefaultUnit; SetUIData; CreateUIs or
// PreparePICUI; EndUI. A session always has its server and its model, and ends before the server does.
// Results that are numbers are those of jp/core/Results.h. A job is an index into the job manager's list.
// Texts and lists handed out through C pointers belong to the host. Main thread only.
#pragma once

#include "ControlType.h"
#include "JPResourceManager.h"
#include "JPUIConfig.h"
#include "JPUIManager.h"
#include "jp/core/VyxRange.h"
#include "jp/jobproperties/JPCC/QZClasses/QZTypes.h"
#include "jp/jobproperties/jpmanager/LibraryServices.h"
#include "jp/jobproperties/jpmanager/jobs/JPJob.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <vector>

class JobManager;
class JobSnapshot;
class JPServer;
class QZControlInfo;
class QZMixedMediaInfo;
class SettingDialogs;
class TurnedSetting;
enum enumMMSettingType : int;

/// One bank of tabs.
struct TabInfo {
    int count = 5;
    bool forward = true;
};

class JPUISession
{
public:
    // ------------------------------------------------------------------ Life, saving, questions about jobs
    // (JPUISession.cpp)

    /// Null when the server has no model for the first job's device.
    static std::unique_ptr<JPUISession> Create(JPServer& server, JPUIScope scope, JobList jobs);
    ~JPUISession();
    JPUISession(const JPUISession&) = delete;
    JPUISession& operator=(const JPUISession&) = delete;

    QZControlInfo& GetModel() const { return m_model; }
    JPServer& GetServer() const { return m_server; }
    JobManager& GetJobManager() const { return *m_jobManager; }
    TurnedSetting& GetTurnedSetting() const { return *m_turnedSetting; }
    JPUIManager& GetUIManager() const { return *m_uiManager; }
    JPResourceManager& GetResourceManager() const { return *m_resourceManager; }
    JPUIConfig& GetUIConfig() const { return *m_uiConfig; }
    const UiType& GetUiType() const { return m_uiManager->GetUiType(); }
    /// Without a window, one that does nothing.
    SessionWindow& GetMainUI() const { return m_uiManager->GetMainUI(); }
    /// Null without a window, and for a printer without mixed media.
    MixedMediaPanel* GetMixedMediaUI() const { return GetMainUI().GetMixedMediaUI(); }

    /// Builds the window and runs it, and saves the jobs after OK. Initial settings, whose keys need no "*",
    /// are applied and saved in place of running it. `info` and `initialSettings` may be null.
    JPRETURN_CODE CreateUIs(int slot, const JPUIInfo* info, wxWindow* parent, wxLanguage language,
                            const SDMKeyValueList* initialSettings);
    /// Builds the window and loads the jobs, but does not run it.
    bool CreateDrvUIs(int slot, const JPUIInfo* info, wxWindow* parent, wxLanguage language);
    /// The model checks new values, and works out what follows from them, only for jobs that it shows. Where
    /// no window has chosen any, these are the selected ones.
    void ShowJobsWithoutWindow();
    /// Why CreateUIs has answered JP_RETURN_CANCELLED: there was no window, or a setting or the save failed.
    bool HasFailed() const { return m_failed; }
    /// The settings of the first job as a list inside a window of the host; null when there can be none.
    wxWindow* CreateJobSummaryUI(wxWindow* parent, const KeyValues& groups);
    bool ValidateSettings() { return GetMainUI().ValidateSettings(); }
    void EndUI();
    /// The connection ends: the server loads nothing more, and the imposition plug-in is not asked.
    void setDisConnectServer();

    // A failure is told to the user, and stops what would follow it.
    /// From the model into the job objects, which the host reads or sends.
    [[nodiscard]] bool SaveJobs();
    [[nodiscard]] bool PlanJobs();
    /// These also send all jobs to the server, and act on the selected ones.
    [[nodiscard]] bool PrintJobs();
    [[nodiscard]] bool PerformJobAction(int action);

    std::vector<int> GetSelectedJobs() const;
    /// What a job that is selected alone can have: the model of its own printer, with the job as it is by
    /// now. That of the window for several.
    QZControlInfo& GetPrinterOfSelection() const;
    /// A single job counts only when it has a name.
    bool IsThereJob() const;
    bool IsMultiJobLoaded() const;
    bool IsJobReadOnly(int job) const;
    /// Any of the selected jobs.
    bool IsJobReadOnly() const;
    bool IsArchivedJob() const;
    /// Or the user is a guest.
    bool IsEditingForbidden() const;
    bool JobNeedsRerip(int job) const;
    bool IsLandscapeJob() const;
    /// Mixed finishing or tab pages; -1: the jobs being edited.
    bool IsSequenceFormat(int job) const;
    /// `info` stays as it is for a job that the session lacks.
    void GetJobTabInfo(const wxString& jobId, TabInfo& info) const;
    // Of the first selected job.
    String GetLogicalPrinterName() const;
    /// 0 for an administrator, else -1.
    int GetDovrikUserMode() const;

    // The host's observer, which is borrowed.
    void RegisterNotificationList(JPNotificationList* list) { m_notificationList = list; }
    void UnRegisterNotificationList() { m_notificationList = nullptr; }
    void OnControlSettingChange(bool changed, const KeyValues& settings) const;

    // What is kept of the windows.
    void SetUIConfigInfo(const wxPoint& position, const wxSize& size, bool jobOverview, int activePanel);
    void SaveUIConfig();
    /// One of the positions of JPUIConfig if it lies, with the main window, on the primary display; else the
    /// toolkit's default position.
    wxPoint GetDialogPosition(const wxPoint& stored) const;

    // ------------------------------------------------------------------ Preparing the model
    // (JPUISession_Prepare.cpp)

    /// The jobs' settings, and all that the server and the printer's equipment decide. Once.
    void SetUIData();
    void InitCurvePresetOptions();
    void InitSizeNameOptions();
    /// True when the host of a driver has hidden keywords of that job.
    bool IsCustomizedDriver(Strings& keywords, int job) const;
    /// The next session gets the model as it was.
    void SetConstraintsForSession(const String& keyword, bool enabled);

    // ------------------------------------------------------------------ Control types and texts
    // (JPUISession_Controls.cpp)

    ControlType GetControlUIType(const String& keyword) const;
    /// Appends the keywords that the group shows; `withMixedMedia` adds that of mixed media to the media
    /// group.
    void GetUIGroupControlKeys(const String& group, Strings& keywords, bool withMixedMedia) const;
    void GetGroupSettingsControlKeys(const String& group, Strings& keywords, bool withSubGroups) const;
    /// Empty for a sub-group of no group.
    String GetSubgroupGroupName(const String& subGroup) const;
    /// The picture of an option; -1 for none.
    int GetControlOptionIconId(const String& keyword, const String& option) const;
    /// "MinLength4"; empty without such a flag.
    String GetMinLengthPPDFlag(const String& keyword) const;

    int KeyToDisplayString(const String& key, String& text) const;
    void LocalizeControlStrings();
    /// `text` stays as it is when there is no help.
    void GetCDIHelpString(const String& key, String& text) const;
    /// True when the description says when it was last changed.
    bool GetPPDVersion(wxString& version) const;

    /// The control may offer to leave its setting to each document.
    bool IsUnknownSettingAllowed(const String& keyword) const;
    /// The printer balances its colors by this control, or plans its jobs elsewhere.
    bool HasServerBalanceControls_Or_MakeReadyFeature(const String& keyword) const;
    const String& GetUnknownSettingName() const;
    bool CanResetControl(const wxString& keyword) const;
    bool IsMixedMediaKey(const String& keyword) const;
    bool IsImageShiftUnitKey(const String& keyword) const;
    bool IsExtraBookletKey(const String& keyword) const;
    bool IsQZBookletReduceComboBoxUI(const String& keyword) const;
    /// What is locked and hidden along with the booklet; false where nothing can be.
    bool GetBookletDependantKeys(Strings& keywords) const;

    // ------------------------------------------------------------------ Capabilities
    // (JPUISession_Capabilities.cpp)

    /// Empty once the connection has ended.
    String GetDataSourceName() const;
    /// Keys have no "*".
    KeyValues GetInstallableOptionKeyValueSet() const;
    double GetValueFromSpecialOption(const String& key) const;
    bool GetMailBoxNamesFromServer(KeyValues& names) const;
    void GetNonVexonCalibrationInfo(bool& supported, wxString& text) const;

    // Finishers.
    bool IsSlitterInstalled() const;
    bool IsQC274Installed() const;
    bool IsQS326Installed() const;
    bool IsQS317Installed() const;
    bool IsQF538Installed() const;
    bool IsQT861Installed() const;
    bool IsBM4EngineSpineSupported() const;

    // Colorants; stations count from 1.
    bool IsClearCoatInstalled(int station) const;
    bool IsShowSpecColTabForClear() const;
    bool IsSpecialTonerSupported() const;
    bool IsHighGlossClearInstalled() const;
    bool IsSpecialTonerInstalled() const;
    bool IsPrintOrderSupported() const;
    bool IsCMYKPLUSSupported() const;
    bool IsGlossLevelGroupSupported() const;

    bool IsAPPEEnabled() const;
    bool IsAPPEUIEnabled() const;
    bool IsBasicXPSDrvr() const;

    // Variable data.
    bool IsVDPEnabled() const;
    bool IsVDPJob() const;
    bool IsVDP() const { return IsVDPEnabled() && IsVDPJob(); }
    /// Empty when the option names no master.
    String GetTJMasterJobID(const String& masterKey) const;
    void PreviewMaster(wxWindow* parent, const String& masterKey);

    // ------------------------------------------------------------------ Sizes and units
    // (JPUISession_Sizes.cpp)

    /// "Point", "Inch" or "MM".
    void SetDefaultUnit(const String& unit);
    String GetJobDocumentSize(int job) const;
    String GetCustomDocumentSizeSetting(int job) const;
    String GetBookletCoverSizeFromBodySize() const;
    bool isCustomPrintSizePresent() const;
    bool IsPaperShortEdgeFeed(const String& size) const;
    /// The option of that size in hundredths of a point; empty when there is none.
    String GetPaperSizeSettingFromDimension(const wxString& keyword, long width, long height) const;
    /// From then on, and until the session ends, the document size has no constraints.
    void SetCustomDocumentSizeOption(KeyValues& settings, bool check);
    // The custom option shows the size in the current unit.
    void LocalizeCustomPageSizeOption();
    void LocalizeCustomDocumentSizeOption();
    void CreateOrRemoveConstraintsFromSameAsPageSize(bool remove);

    // ------------------------------------------------------------------ Paper catalog
    // (JPUISession_Catalog.cpp)

    int GetUIPaperCatalogInfo(KeyValues& headers, std::vector<Strings>& rows) const;
    /// With the server's own name for its catalog.
    wxString GetPaperCatalogDisplayMessage(const wxString& text) const;

    // The settings of an entry; for a driver the page size comes as print size.
    int GetPaperCatalogItemPPDvalues(const String& id, KeyValues& settings) const;
    int GetPPDValuesForPCMId(const String& member, KeyValues& settings) const;
    int GetPPDValuesForSizeName(const String& family, const String& sizeName, KeyValues& settings) const;
    /// Of `member`, or of entry `id` when that is empty.
    bool CanPaperCatalogPopulated(const String& id, KeyValues& refused, const String& member) const;

    // They go to the selected jobs, and the window shows them.
    int PopulatePaperCatalog(const String& id, bool check);
    int PopulateFamilyPaperCatalog(const String& sizeName, const String& member, bool check);
    /// An empty family stands for the chosen one.
    int PopulateSizeId(const String& sizeName, const String& family);

    // Families.
    bool PaperCatalogFamilyItemHasSetting(const String& family, const KeyValue& setting, bool custom,
                                          const VYXRANGE& width, const VYXRANGE& height, bool checkRange,
                                          const String& member) const;
    void GetPCFMIdFromPCMId(const String& member, String& family) const;
    void GetPCMidForSizeName(const String& family, const String& sizeName, String& member) const;
    void GetSizeNameForPCMid(const String& family, const String& member, String& sizeName) const;
    /// Of the sizes of a family, those with one of the page sizes.
    Strings GetSizeNames(const String& family, const Strings& pageSizes) const;
    /// That of the family in a page size, or a custom one; the family itself where it has none.
    String GetMediumInSize(const String& family, const KeyValue& size) const;
    /// A family stands for its first medium; another of its media comes before that if it has the size of the
    /// job, so that who chooses a paper does not also change the size. The option itself where the selected
    /// jobs get different media.
    String GetMediumInPresentSize(const String& option, int job) const;
    void UpdateSizeNameUIOptions();
    /// The media controls that a chosen entry governs: in the model only.
    void EnablePCRelatedControls();
    /// As entry and jobs demand, also in the window.
    void EnableDisablePCRelatedControls();
    /// Where a setting is disabled: by the medium's value for it, or because none is chosen. No rule says
    /// that.
    bool IsHeldByMedium(const String& keyword) const;

    // ------------------------------------------------------------------ Presets and defaults
    // (JPUISession_Presets.cpp)

    void LoadJobPresets(const wxString& path);
    /// kConstrained when it would give a book pages that the binder does not take; kUnsolved when the user
    /// does not solve a conflict. Whatever stops it, the jobs are then as they were. `again`: the driver's
    /// job has the preset already, and keeps what is its own.
    int ApplyJobTemplate(const String& name, TMPLT_TYPE type, bool again = false);
    /// Jobs in which these settings have changed are no longer as their preset made them.
    static bool EndsPreset(const Strings& changes);
    int DeleteJobTemplate(const String& name, TMPLT_TYPE type);
    void AllowPresetToChange(bool allow) { GetMainUI().HoldPreset(!allow); }
    // The locks of the first selected job.
    void DeleteLockedKeysFromSet(Strings& keywords) const;
    void DeleteLockedKeysFromSet(KeyValues& settings) const;

    /// Appends those of the session's device, or those of the first device.
    void GetServerPresetNamesList(Strings& names, bool firstDevice) const;
    /// From the one selected job.
    bool AddServerPreset(const String& name);
    bool IsServerPresetUpdated(const wxString& name, const wxString& timeStamp) const;
    bool IsJobsServerPresetSame(wxString& name, wxString& timeStamp) const;

    /// Each of the selected jobs gets those of its printer: the factory's, or those of the server. Answers
    /// those of the session's.
    KeyValues ApplyDefaults(bool factory);
    // In the window's form.
    KeyValues GetFactoryDefaults() const;
    KeyValues GetHoldQueueDefaults() const;

    // ------------------------------------------------------------------ Imposition
    // (JPUISession_Imposition.cpp)

    /// The plug-in is there, and this kind of host offers it.
    bool IsImposeUIOn() const;
    /// Server or printer can put several pages on a sheet in some way.
    bool IsImposeEnabled() const;
    /// That, and every selected job does so: by template, as a booklet, or N-up.
    bool IsImpose() const;
    bool IsImpose(int job) const;
    /// Every selected job was imposed by the plug-in.
    bool IsImposeJob() const;
    bool IsImposedJob(int job) const;
    /// `position` counts the selected jobs.
    bool IsCustomImposedJob(int position) const;
    /// Ranges count sheets.
    bool IsImposeSheetUI() const;

    /// Without templates the plug-in's chooser closes.
    bool LaunchImposeTemplate(wxWindow* window, const wxPoint& position, int* selection,
                              const Strings& templates, int unit);
    bool LaunchImpose(int job, wxWindow* window, int mode, int unit);
    /// (path, display name).
    bool GetImposeTemplates(int job, const String& printer, KeyValues& templates);
    bool SetImposeTemplate(int job, const wxString& path);
    bool ImposeCanModifyJob(int job);
    /// For the selected jobs; an empty text takes theirs away. After a failure, they may be half imposed.
    bool SetJobImposeSetting(const wxString& path);
    /// After that of a selected job has changed: what it allows and what the window shows.
    void ShowImpositions();
    void SelectImposeTemplate(bool selected);

    // The template of a server preset is fetched when this computer lacks it. False when that fails, and then
    // no path is stored.
    bool SetImposeTemplatePath(const String& presetName, KeyValues& imposeSettings);
    bool VerifyAndDownloadPresetImposeTemplate(int job, const String& presetName);

    // ------------------------------------------------------------------ Controls that follow others
    // (JPUISession_Updates.cpp)

    /// Whoever has changed settings of the jobs calls this, once for all of them: every window follows, but
    /// for the control `source`, which shows its setting already. `byUser` also ends a preset; it is false
    /// while a dialog can still take the change back.
    void ShowChanges(const Strings& keywords, bool byUser, wxWindow* source = nullptr);

    // Its steps, for what is shown anew without a change.
    void UpdateUIFromControl(const String& keyword, wxWindow* source = nullptr, int skippedPanel = -1);
    /// Those that the model ties to a changed keyword.
    void UpdateControlUpdateKeys(const String& keyword);
    void UpdateControlShowHide(const String& keyword, bool shown);
    void UpdateControlLocked(const String& keyword, bool locked);
    void AddSummaryUpdateKey(const String& keyword);
    void UpdateJobOverviewSetting(const String& keyword);

    /// Writes what the layout entails in each job: ranges count sheets for an imposed one, else pages.
    void UpdateNupPageRange();
    // These only show.
    void UpdatePageRangeUI();
    void UpdatePageRangeUIForSpecialtyToner();
    void UpdateImageEnhanceRange();
    /// The correction is enabled while there is something to correct.
    void UpdateAutoAdjustmentControl();
    // The options follow the color mode; `reset` also chooses the default.
    void SetCurvePresetOptions(bool reset);
    void ResetQZOutProfileControlOption(bool reset);
    /// For the colorants of the job; -1 stands for what the controls show. Empty when there is none.
    String GetDefaultOutputProfile(int job) const;
    void ResetEnTJMappingToDefaultMapping(int job);

    // The layout group.
    void ShowUIs(int mode) { GetMainUI().ShowLayoutUIs(mode); }
    bool SelectBooklet(int mode) { return GetMainUI().SelectBooklet(mode); }
    void EnableBookletUI(bool enable, int part) { GetMainUI().EnableBookletUI(enable, part); }
    /// Three parallel lists; an option without a key stands for the whole control. `states` gives the wanted
    /// states and receives the former ones. A second call undoes the first, and must always be made.
    void SetBookletCoverDynamicConstraints(const KeyValues& options, const KeyValues& others,
                                           std::vector<bool>& states);
    /// False when the job has no booklet cover.
    bool UpdateCoverMixedMediaSetting(const KeyValues& settings);

    /// The model's last conflict and its solution, without m_szConstraintFilterKeys; false when none is left.
    bool GetConstraintInfo(KeyValues& conflict, KeyValues& changes);

    // ------------------------------------------------------------------ For hosts: settings
    // (JPUISession_HostSettings.cpp)

    // The id chooses among several jobs. False, and nothing changed, for a value that the printer cannot
    // take, and for what the window shows read-only.
    /// Keys that switch something ("|Enable" and the like) answer false although they take effect.
    bool SetPICJobSetting(const wchar_t* jobId, const KeyValue& setting);
    /// `interactive` says whether conflicts are put to the user; afterwards, whether one is left standing.
    bool SetPICJobProperties(const wchar_t* jobId, const SDMKeyValueList* settings, bool& interactive);
    /// What counts of a list that a host sends. It may have read that from another job, and without entries:
    /// so it neither brings nor ends any, nor the inks in the printer. The page size counts under its first
    /// name, which is the host's own word.
    KeyValues TakeHostsList(const std::vector<int>& jobs, KeyValues settings);
    /// False for a value that the printer cannot take.
    bool IsPossible(const KeyValue& setting) const;
    /// For the jobs being edited, without asking the user. A value that a job has already counts as read, and
    /// may change with the others, unless the list `isOrder`.
    bool SetAllOrNone(KeyValues settings, bool isOrder = false);
    /// Ends the mixed media of the jobs being edited.
    void DropEntries();
    bool ComesInSize(const String& medium, const String& sizeName) const;
    /// Whether something in the jobs stands against this setting, which they have by now.
    bool IsInConflict(const KeyValue& written);
    bool GetPICJobProperties(const wchar_t* jobId, SDMKeyValueList** settings);
    /// What the printer does not know becomes the job's extra settings.
    bool UpdateImposeJob(const wchar_t* jobId, const SDMKeyValueList* settings, bool isOrder = false);
    /// Sends the job to the server. A job without an id of its own may go there under any.
    bool SaveImposeJob(const wchar_t* jobId, const SDMKeyValueList* extraSettings);
    /// False when there was no booklet.
    bool ResetPICBooklet();
    int PICMixedMediaConstraintDuplex(int job, const wxString& duplex, wchar_t** reason);

    // ------------------------------------------------------------------ For hosts: what the printer offers
    // (JPUISession_HostQueries.cpp)

    bool GetControlInfo(const wxString& keyword, wchar_t** displayName, SDMKeyValueList** options,
                        wchar_t** defaultValue, bool installedOnly);
    bool GetControlOptionNames(int count, const wchar_t** keywords, const wchar_t** options,
                               SDMKeyValueList** names);
    bool GetControlConstraintFreeOptions(const wchar_t* keyword, const wchar_t* otherKeyword,
                                         SDMKeyValueList** options);
    bool GetSheetSizeInfo(int count, const wchar_t** sizes, SDMKeyValueList** info, bool byDimension);
    bool GetOEMName(wchar_t** name);
    bool GetPaperCatalogItemIndex(const wxString& id, int* index);
    bool GetPaperCatalogItemKey(int index, wchar_t** id);
    /// Each pointer may be null.
    bool GetMixedMediaInfo(bool* covers, bool* insertions, bool* tabs, bool* tabShift, bool* chapters,
                           bool* subsets, bool* duplex, bool* subsetsOffered, bool* noWrapCover);

    // ------------------------------------------------------------------ For hosts: media dialogs
    // (JPUISession_HostDialogs.cpp)

    /// Builds the window hidden, for the first job; false when there is one already.
    bool PreparePICUI(wxWindow* parent, const JPUIInfo* info);
    void TerminatePICUI();
    void SetPICParentWnd(wxWindow* parent);
    wxWindow* GetPICParentWnd() const;

    // From here on, what needs the mixed-media panel answers false without it.
    bool SetMediaUIInfo(const wxString& range, int sheetMode, const wxString& duplex);
    bool SetMaxNumPapers(unsigned long count, bool sheets);
    bool SetCoversOn(bool on);
    bool SetCoversDefined(int front, int back);
    bool GetCoversDefined(int* front, int* back);

    // True when the dialog ran; `code`, which may be null, says how it ended.
    bool OpenGlobalMediaUI(wxWindow* parent, JPRETURN_CODE* code);
    bool OpenCoverMediaUI(wxWindow* parent, int* coverInfo, JPRETURN_CODE* code, bool back);
    bool OpenPageMediaUI(wxWindow* parent, int* mediaId, JPRETURN_CODE* code);
    bool OpenBlankMediaUI(wxWindow* parent, int* mediaId, JPRETURN_CODE* code);
    bool OpenTabMediaUI(wxWindow* parent, JPRETURN_CODE* code);
    bool OpenTabAttributeUI(wxWindow* parent, int* mediaIds, JPRETURN_CODE* code);
    bool OpenMediaExceptionUI(wxWindow* parent, JPRETURN_CODE* code);
    bool OpenPaperCatalogUI(wxWindow* parent, const wxString& filter, int* item, JPRETURN_CODE* code);

    // The same dialogs for the window's own buttons.
    void EditPadBackCoverMedia(wxWindow* parent);
    void EditMediaSettings(wxWindow* parent, const String& keyword);

    // ------------------------------------------------------------------ For hosts: entries, finishing sets
    // (JPUISession_HostMixedMedia.cpp)

    // Arrays of ids begin with their count.
    /// With null, inserted tabs become tab pages.
    bool GetPICMediaRanges(SDMKeyValueList** ranges);
    bool SetPICMediaRanges(const SDMKeyValueList* ranges, bool reset, const SDMKeyValueList* order);
    bool AddMediaRanges(const wchar_t* type, const wchar_t* range, int* mediaIds);
    bool DeleteMixedMedia(const int* mediaIds);
    bool GetMMRangeString(const int* pages, unsigned long count, bool separate, wchar_t** range);
    bool SetChapterStarts(const wchar_t* pages);
    /// The id -1 stands for the job's own settings.
    bool SetMMSetting(KeyValues settings, int mediaId);
    bool GetMMSetting(int mediaId, SDMKeyValueList** settings);
    bool ReadMMSetting(int mediaId, KeyValues& settings);
    bool GetMMProperties(const wchar_t* type, SDMKeyValueList** properties);
    bool GetMixedMediaToolTips(int mediaId, const wchar_t* duplex, wchar_t** toolTip);
    int GetMixedMediaConstraintFreeSettings(enumMMSettingType kind, KeyValues& properties, bool valuesDiffer);

    bool GetMMFinishType(const wchar_t* keyword, const wchar_t* option, JPW_FINISH_TYPE* type);
    bool GetFinishIDFromSettings(int* finishId, const SDMKeyValueList* settings, bool add);
    /// False when it has written the list: hosts rely on that.
    bool GetSettingsFromFinishID(int finishId, SDMKeyValueList** settings);
    bool SetFinishSets(const SDMKeyValueList* sets);
    bool GetFinishSets(SDMKeyValueList** sets);
    bool GetMediaIDFromFinishID(int finishId, int* mediaId);
    bool GetZFoldPPDSheetSizeInfo(const wchar_t* pageSize, wchar_t** sheetSize, bool* isZFold);
    bool CheckNonUIFinishingConstraints(int finishId, const SDMKeyValueList* settings, int* limits);
    // Windows ask the model's QZMMFinishing instead.
    bool GetFinishSubGroups(SDMKeyValueList** subGroups);
    bool GetKeysInSubGroup(const wchar_t* subGroup, SDMKeyValueList** keywords);

    // ------------------------------------------------------------------ For hosts: tab media
    // (JPUISession_HostTabs.cpp)

    bool GetPageDuplexRange(wchar_t** range);
    bool SetPageDuplexRange(bool alsoPages);
    void ResetTabNums(const int* numbers, const int* mediaIds);
    bool IsTabMedia(int mediaId) const;
    bool IsMixedMediaTab(int index) const;
    /// The printer shifts the image itself, so any size can be tab media.
    bool IsRegularTabMediaSize() const;
    /// (option, display name); the name "*" stands for the job's own setting.
    bool GetPDFTabMediaOptions(const wxString& keyword, KeyValues& options);
    bool GetPDFTabMediaOptions(const wxString& keyword, SDMKeyValueList** options, int* selected);
    bool ChangingPDFTabMedia(const wxString& keyword, const wxString& value, const SDMKeyValueList* current,
                             wchar_t** constrained, SDMKeyValueList** options, int* isPaperCatalog);
    bool IsMediaAvailable(const wxString& type);

    // ------------------------------------------------------------------ For hosts: books
    // (JPUISession_HostBooks.cpp)

    /// What the perfect binder allows for these settings; keys go into `out` without their "*".
    bool AddBookTrimValues(const wxString& trimType, const KeyValues& settings, KeyValues& out);
    /// Replaces `out`.
    bool AddPaperCatalogSettings(const wxString& item, bool byName, KeyValues& out);
    /// `cover` comes with the size of the body and gets the size that wraps around it, which `out` may have
    /// already.
    void SetCoverSizeForBody(KeyValues& cover, KeyValues& out);
    /// The cover becomes an entry in the job form of mixed media, and replaces covers that `out` has.
    bool AddCoverMixedMediaSetting(const KeyValues& settings, bool back, KeyValues& out);

    // ------------------------------------------------------------------ Fields that other classes read and
    // write

    /// The slot; -1 until the library has given one.
    int m_sessionId = -1;
    const int m_iDevIndex;
    const JPUIScope m_scope;
    /// The logical printer of the first job.
    const String m_strGroupName;
    /// The window lends it for its lifetime; null without one.
    SettingDialogs* m_pSettingDialogs = nullptr;
    bool m_bImposeTemplateSelected = false;
    /// Keywords that the conflict dialog does not show.
    Strings m_szConstraintFilterKeys;

private:
    JPUISession(JPServer& server, QZControlInfo& model, JPUIScope scope, JobList jobs);

    bool HasControl(const String& keyword) const;
    String GetPPDDefault(const String& keyword) const;
    Strings GetOptionKeys(const String& keyword) const;
    /// Null when none is selected.
    JPJob* GetFirstSelectedJob() const;
    bool AnySelectedJob(bool JPJob::*flag) const;

    void LoadUIConfig();
    bool ApplyInitialSettings(KeyValues settings);
    int SetInitialSetting(KeyValue setting);
    /// Tells the user; always false.
    bool Fail(const wxString& message);
    bool FailForSecret();
    bool FailForJob(int job);
    void UpdateJobsOnServer();
    template <typename Send>
    bool SendSelectedJobs(Send send);

    /// Each job keeps to its own printer, whose defaults are the result, by its index.
    std::map<int, KeyValues> SetPrintersOfJobs();
    void SetInstallableOptions();
    void PrepareDispStrForSpecToner();
    void InitColorOutputProfiles();
    void ShowControlsOfPackages();
    void HideUnavailableControls();

    bool HasInstallableOption(const wchar_t* key, const wchar_t* value) const;
    /// Of the specialty colorants; 0 for a printer that has none.
    int GetColorantVersion() const;
    bool HasColorantStations() const;
    int GetStationCount() const;
    static String GetStationKey(int station);
    bool HasStationWith(const wchar_t* colorant) const;

    void InitCustomSizes();
    String PrepareCustomPageSizeSetting(const JPJob& job) const;
    int ApplyCatalogSettings(KeyValues settings, bool check);
    Strings GetPCRelatedKeys() const;
    /// While no medium fixes it.
    bool IsMediaKeyOpen(const String& keyword, int job, bool impositionFixesSize) const;

    Strings GetLocksOfSelectedJob() const;
    /// What a server preset leaves in its jobs beside settings.
    struct PresetMark {
        String timeStamp;
        Strings locks;
    };
    int TryJobTemplate(const String& name, TMPLT_TYPE type, bool again, const JobSnapshot& asTheyWere,
                       PresetMark& mark);
    int WriteJobTemplate(const String& name, TMPLT_TYPE type, const Strings& kept);
    Strings GetKeysThatDriverKeeps(TMPLT_TYPE type, bool again);
    bool SolveConflictsOfPreset(const Strings& keys, bool again);
    void EndPresetForHost(const JobSnapshot& before);
    /// Makes the model's template.
    int CreateJobTemplateServerPreset(const String& name, TMPLT_TYPE type, PresetMark& mark);
    int CreateLockedServerPreset(const String& name, TMPLT_TYPE type, PresetMark& mark);
    void MarkSelectedJobs(const String& presetName, const PresetMark& mark);
    /// (name, time stamp).
    std::optional<KeyValue> GetServerPresetOfJob(int job) const;
    void OverWriteExceptionsFromDriver(KeyValues& settings) const;

    bool IsConnected() const;
    /// Tells the plug-in the folder for the templates of presets, and answers it; empty when that fails.
    wxString OfferPresetTemplates();
    bool IsImposeTemplateLocallyExists(const wxString& fileName);
    bool FailForTemplate();
    bool DownloadTemplate(const String& presetName, const wxString& path);

    void DisableDependentControl(const KeyValue& dependent);
    /// Of the profiles for the job's colorants, with that of the server's default.
    Strings GetOutputProfileIds(int job, String& defaultId) const;
    KeyValues GetOutputProfilesOfColorants() const;

    /// The request of a host ends with this object, and with it what the host has said about it.
    struct HostRequest {
        JPUISession& session;
        ~HostRequest();
    };
    /// Null without the panel.
    QZMixedMediaInfo* GetMixedMediaOfPanel() const;
    /// -1 when no entry has that id.
    int GetEntryIndex(int mediaId) const;
    template <typename Dialog>
    bool RunHostDialog(wxWindow* parent, JPRETURN_CODE* code, Dialog dialog);
    bool OpenEntryDialog(enumMMSettingType kind, wxWindow* parent, int* mediaId, JPRETURN_CODE* code);

    bool ForHostsJob(const wchar_t* jobId, const std::function<bool(JPUISession&)>& change);
    bool ForJob(int job, const std::function<bool(JPUISession&)>& change);
    bool MayHostSet(const KeyValue& setting) const;
    bool IsNumber(const String& keyword) const;
    bool SetPICSetting(const KeyValue& setting);
    bool SetPICSettings(KeyValues pairs, bool& interactive);
    bool FollowHost(KeyValues named, const std::function<bool()>& write,
                    const std::function<bool()>& isTaken = {});
    bool HasNewPagesThatBinderRefuses(const JobSnapshot& before) const;
    KeyValues GetPropertiesOfMedium(const KeyValues& named) const;
    bool SetWithConflicts(const KeyValues& pairs, bool& interactive);
    bool SwitchForHost(const KeyValue& request);
    bool SetPICPageSize(const String& size);
    KeyValues GetSettingsOfJob(int job);
    bool HasTabShift() const;
    int ChooseTabOption(const String& keyword, KeyValues& options) const;
    KeyValues GetTabSettingsOfCatalogEntry(const String& id) const;
    KeyValues GetCatalogEntriesForTabs(const String& pageSize) const;

    JPServer& m_server;
    QZControlInfo& m_model;
    std::unique_ptr<JPUIManager> m_uiManager;
    std::unique_ptr<JobManager> m_jobManager;
    std::unique_ptr<TurnedSetting> m_turnedSetting;
    std::unique_ptr<JPResourceManager> m_resourceManager;
    std::unique_ptr<JPUIConfig> m_uiConfig;
    JPNotificationList* m_notificationList = nullptr;
    wxWindow* m_pPICParentWnd = nullptr;
    mutable String m_strUnknownSettingName;

    bool m_prepared = false;
    bool m_failed = false;
    /// What PreparePICUI has found.
    bool m_bMixedMediaEnabled = true;
    /// What SetConstraintsForSession has found, by keyword.
    std::map<String, bool> m_formerConstraints;
};
