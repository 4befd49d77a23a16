// The feature model of one device of one print server: every setting by its keyword, for one job or many.
//
//   Topic                       Source file                         Work done by
//   Life and look-ups           QZControlInfo.cpp                   QZParser, QZGroupControl
//   Initialization              QZControlInfo_Init.cpp              the records
//   One control                 QZControlInfo_Controls.cpp          the control classes
//   Lists of settings           QZControlInfo_Settings.cpp
//   Constraints                 QZControlInfo_Constraints.cpp       QZOption, QZConstraintHandler
//   Special constraint rules    QZControlInfo_SpecialRules.cpp      BookletCoverConstraints
//   Jobs                        QZControlInfo_Jobs.cpp              QZMultiJobInfo
//   Conversion                  QZControlInfo_Conversion.cpp
//   Groups, icons, languages    QZControlInfo_Groups.cpp            QZGroupControl, QZIconInfo
//   Presets                     QZControlInfo_Presets.cpp           QZJobTemplateInfo
//   Packages, server's controls QZControlInfo_Packages.cpp
//   Color                       QZControlInfo_Color.cpp             QZHuevantExpertInfo
//   Special options             QZControlInfo_SpecialOptions.cpp
//   Keyword families            QZControlInfo_Families.cpp
//   Page sizes                  QZControlInfo_PageSizes.cpp         QZCustomSizeInfo
//   Size catalog                QZControlInfo_SizeCatalog.cpp       QZSizeCatalogInfo
//   Paper catalog and trays     QZControlInfo_PaperCatalog.cpp      QZPaperCatalogBase, QZTrayInfo
//   Size names of families      QZControlInfo_SizeNames.cpp         QZPaperCatalogBase
//   Mixed media                 QZControlInfo_MixedMedia.cpp        QZMixedMediaInfo
//   Per-job records             QZControlInfo_Records.cpp           the mapping and media-selection records
//   Locked and hidden groups    QZControlInfo_GroupStates.cpp
//   State as a document         QZControlInfo_Document.cpp          XMLJob
//   Booklets and masters        QZControlInfo_Booklet.cpp
//
// Results: 0 for success, 0x80000000 for failure, and the codes of jp/core/Results.h. A keyword that names no
// control, or a control of the wrong kind, gives 0x80000000 and changes nothing. "Appends" means that an
// output list is not emptied first. A job is the position of its slot, or kSelectedJobs where an operation
// says so. One model belongs to one thread at a time.
#pragma once

#include "QZTypes.h"
#include "jp/core/VyxRange.h"
#include "records/MediaNames.h"
#include "services/WrittenSettings.h"

#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <utility>
#include <vector>

#include <wx/arrstr.h>
#include <wx/dynarray.h>
#include <wx/strconv.h>

class BookletCoverConstraints;
class COutProfileData;
class CPCData;
class CTrayData;
class JPCustomizationXml;
class QZConstraint;
class QZControl;
class QZCoverPageInfo;
class QZCustomSizeInfo;
class QZEnglishTexts;
class QZEnTJMappingInfo;
class QZGroupControl;
class QZHuevantExpertInfo;
class QZIconInfo;
class QZJobTemplateInfo;
class QZMixedMediaInfo;
class QZMultiJobInfo;
class QZOption;
class QZOptionControl;
class QZPadBackCoverInfo;
class QZPaperCatalogBase;
class QZSettingControl;
class QZSizeCatalogInfo;
class QZSlipSheetInfo;
class QZSPDMappingInfo;
class QZTrayInfo;
class QZWatermark;
class QZWatermarkInfo;
class wxBitmap;
class XMLJob;
struct PresetInfo;
struct QZLoadError;

/// The language of the texts; the codes are those of the server object.
enum eLanguage : int;
enum enumMMSettingType : int;

class QZControlInfo
{
public:
    // ------------------------------------------------------------------ Life and look-ups
    // (QZControlInfo.cpp)

    /// An empty model. `convert`: older keywords are converted. `bidi`: it belongs to a connected server.
    QZControlInfo(bool convert, bool bidi, const CTRL_SCOPE& scope, const QZ_PDL& pdl,
                  const eLanguage& language, bool makeReady);
    virtual ~QZControlInfo();
    QZControlInfo(const QZControlInfo&) = delete;
    QZControlInfo& operator=(const QZControlInfo&) = delete;

    /// Reads a printer description ("ppd", "pdd") or a presets file ("xml"). On failure the model is as
    /// before and GetLoadError says why; a model reads one description only.
    int LoadFile(const String& path, const wxMBConv& conversion = wxConvUTF8);
    const QZLoadError& GetLoadError() const;
    const std::vector<QZLoadError>& GetLoadWarnings() const;

    /// Makes the model ready for the next session: job slots, conflicts and temporary constraints go; the
    /// description, the server's data and the default settings stay.
    void Reset();
    /// Every control is enabled as by default.
    void InitEnabled();

    int GetPresetsFromFile(const String& path, std::vector<PresetInfo>& presets);
    int LoadXMLUISettings(const String& path, KeyValues& pairs);
    /// The old file stays when the new one cannot be written whole.
    int SaveXMLUISettings(const String& path, const KeyValues& pairs);

    QZControl* FindQZControlFromKeyword(const String& keyword) const;
    /// Null when the keyword names no control of that kind.
    QZSettingControl* FindSettingControl(const String& keyword) const;
    QZOptionControl* FindOptionControl(const String& keyword) const;
    bool IsSettingControl(const QZControl* control) const;
    bool IsInstallableInfoControl(const String& keyword) const;
    /// Null for a UI type that makes no control and for a keyword that exists.
    QZControl* CreateControl(const String& group, CTRL_UITYPE type, const String& flags,
                             const KeyValue& keywordAndName, bool installable);
    int GetControlOptionKeys(const String& keyword, Strings& keys) const;
    int GetControlRange(const String& keyword, KeyValue& range, int& increment, int* precision) const;
    KeyValues GetControlDisabledKeyValue(const String& keyword) const;
    void SetControlDisabledKeyValue(const String& keyword, const KeyValues& pairs);
    void GetSettingControls(Strings& out, bool withInstallable) const;
    int KeyToDisplayString(const String& key, String& name) const;
    /// "driver" or "Dovrik"; empty without a scope.
    String GetScopeKey() const;
    String GetAttrValueString(const String& name) const;
    String GetPageRangeKey() const;
    String GetScaleToFitKey() const;
    void GetBookletCoverKeys(Strings& out) const;
    void GetSplitToRecKeys(Strings& out) const;
    void GetTesselKeys(Strings& out) const;
    bool IsPCFamilySupported() const;
    bool IsCodeBaseTarvaneAndAbove() const;
    bool isCustomPrintSizePresent() const;
    int CreateUIGroup(int iconId, const String& title, bool first);
    void AddFont(const String& name);
    void ClearCurvePresetData();

    // The records that the model owns; null until they are made, and where the printer lacks the feature.
    QZGroupControl* GetRegistry() const { return m_registry.get(); }
    QZMultiJobInfo* GetMultiJobInfo() const { return m_multiJobInfo.get(); }
    QZMixedMediaInfo* GetMixedMediaInfo() const { return m_mixedMediaInfo.get(); }
    QZPaperCatalogBase* GetPaperCatalog() const { return m_paperCatalog.get(); }
    /// Only while the size-catalog flag is set.
    QZSizeCatalogInfo* GetSizeCatalog() const;
    QZCustomSizeInfo* GetCustomPageSizeInfo() const { return m_customPageSize.get(); }
    QZCustomSizeInfo* GetCustomDocumentSizeInfo() const { return m_customDocumentSize.get(); }
    QZTrayInfo* GetTrayInfo() const { return m_trayInfo.get(); }
    QZJobTemplateInfo* GetJobTemplateInfo() const { return m_jobTemplateInfo.get(); }
    QZWatermarkInfo* GetWatermarkInfo() const { return m_watermarkInfo.get(); }
    QZHuevantExpertInfo* GetHuevantExpertInfo() const { return m_huevantExpertInfo.get(); }
    JPCustomizationXml* GetCustomizationXml() const { return m_customization.get(); }

    // ------------------------------------------------------------------ Initialization
    // (QZControlInfo_Init.cpp)

    /// What makes a loaded description a model that a session can use: the records and the special rules.
    /// Once.
    int InitControls(const CTRL_SCOPE& scope);
    void InitImageShiftSizeKeys();
    int InitHuevantExpertInfo();
    int InitMixedMediaInfo();
    /// The present preset store becomes the backup; an empty one takes its place.
    int InitTemplateInfo();
    void InitBookletVersion();
    void InitWatermarkInfo();
    void InitSPDMappingInfo();
    void InitEnTJMappingInfo();
    void InitPadBackCoverInfo();
    void InitCoverPageInfo();
    void InitSlipSheetInfo();
    void InitSpecialUITypes();
    void InitHuevantConstraint();
    /// Reads the customization file of a model in driver scope.
    void InitCustomizationXml();

    // ------------------------------------------------------------------ One control
    // (QZControlInfo_Controls.cpp)

    // Settings.
    /// Of one job, or those that the selected jobs share; empty without such a control.
    String GetSetting(const String& keyword, int job = kSelectedJobs) const;
    int GetControlCurrentSetting(const String& keyword, String& value) const;
    /// The current setting only; refused with the code of a conflict.
    int SetControlCurrentSetting(const String& keyword, const String& value);
    /// The current setting, then every selected job.
    int SetControlSetting(const String& keyword, const String& value);
    int GetControlDefaultSetting(const String& keyword, String& value) const;
    int SetControlDefaultSetting(const String& keyword, const String& value);
    /// In the job form: whoever writes it into a control with a unit converts it first.
    int GetControlPPDDefault(const String& keyword, String& value) const;
    int IsControlValidValue(const KeyValue& setting) const;
    int ControlSettingHasBeenChanged(const String& keyword, int job, bool& changed) const;
    int AddContorolUpdateKeyValue(const String& keyword, const KeyValue& pair);
    int GetControlUpdateKeyValues(const String& keyword, KeyValues& pairs) const;
    int SetControlRange(const String& keyword, const KeyValue& range);
    int SetMaxNumCopies(long maximum);
    int GetTextControlMaxLength(const String& keyword) const;

    // States.
    int GetControlEnabled(const String& keyword, bool& enabled) const;
    int SetControlEnabled(const String& keyword, bool enabled);
    bool IsControlHidden(const String& keyword) const;
    int SetControlHidden(const String& keyword, bool hidden);
    bool IsControlInternal(const String& keyword) const;
    void InitInstallableOptionControl(const String& keyword, bool enabled);
    int SetControlReset(const String& keyword, bool clearsHidden);
    int GetControlLocked(const String& keyword, bool& locked) const;
    int SetControlLocked(const String& keyword, bool locked);
    int GetControlDefaultLocked(const String& keyword, bool& locked) const;
    int SetControlDefaultLocked(const String& keyword, bool locked);
    int GetControlShowHide(const String& keyword, bool& shown) const;
    int SetControlShowHide(const String& keyword, bool shown);
    int GetControlDefaultShown(const String& keyword, bool& shown) const;
    int SetControlDefaultShown(const String& keyword, bool shown);
    int GetControlUIType(const String& keyword) const;
    bool GetControlUIInfo(const String& keyword, bool& hidden, int& type) const;
    int SetControlUIType(const String& keyword, CTRL_UITYPE type, const String& unit);
    int SetControlName(const String& keyword, const String& name);
    bool ControlHasFlag(const String& keyword, const String& flag) const;
    String GetControlFlags(const String& keyword) const;
    void GetControlsWithPPDFlag(Strings& out, const String& flag) const;

    // Options.
    int GetControlOptionCount(const String& keyword, int& count) const;
    int GetControlOptionByIndex(const String& keyword, int index, String& key) const;
    int GetControlOptionName(const String& keyword, const String& key, String& name) const;
    /// Custom sizes are named by their record.
    int GetControlOptionNameFromKey(const String& keyword, const String& key, String& name, int job) const;
    int GetControlOptionKeyFromName(const String& keyword, const String& name, String& key, int job,
                                    int duplicate) const;
    int GetControlOptionNames(const String& keyword, Strings& names) const;
    int GetControlInstalledOptionKeys(const String& keyword, Strings& keys) const;
    int SetControlOptionName(const String& keyword, const String& key, const String& name);
    int GetControlOptionEnabled(const String& keyword, const String& key, bool& enabled) const;
    int SetControlOptionEnabled(const String& keyword, const String& key, bool enabled);
    int SetControlOptionAvailableBits(const KeyValue& option, int bits);
    /// "*QZDuplex" gives "QZDuplexDEF".
    String GetPrinterDefaultOption(const String& keyword) const;
    int EnableControlPrinterDefault(const String& keyword, bool enabled);
    int AddPrinterDefault(const String& keyword, bool atFront);
    /// Adds options; with `record` they are localized with the next session.
    int CreateControlOptions(const String& keyword, const KeyValues& options, bool record);
    /// Replaces all options.
    int UpdateControlOptions(const String& keyword, const KeyValues& options);
    /// The printer chosen in a description for several printers.
    int GetPrinterIndex(int& index) const;
    int GetMappedOptionKeys(const String& keyword, KeyValues& options) const;

    // ------------------------------------------------------------------ Lists of settings
    // (QZControlInfo_Settings.cpp)

    /// The whole-model operations walk this list: without the installable options of a connected server.
    void GetModelSettingControls(Strings& keys) const;
    /// With `check`, entries that a job cannot take are skipped and make the result 0x80000000; with
    /// `convert`, values come in the job form.
    int SetControlsSettings(const KeyValues& settings, bool check, bool convert);
    /// Appends (keyword, name of the refused value) once for each keyword.
    bool SettingsCanBeSet(const KeyValues& settings, KeyValues& refused) const;
    bool JobsControlValueCanBeSet(const KeyValue& setting) const;
    int GetControlsSettings(const Strings& keys, KeyValues& settings) const;
    int GetControlsCurrentSettings(KeyValues& settings) const;
    int GetPPDDefaults(KeyValues& settings) const;
    bool IsValidPPDValues(const KeyValues& settings) const;
    int GetLockedKeys(Strings& keys) const;
    int GetHiddenKeys(Strings& keys) const;
    int SetControlsLocks(const Strings& keys, bool locked, bool alsoDefault);
    int SetControlsShowHide(const Strings& keys, bool shown, bool alsoDefault);
    int SetAllControlLocked(bool locked);
    int SetAllControlsShowHide(bool shown);
    bool IsAllControlsHidden() const;

    // ------------------------------------------------------------------ Constraints
    // (QZControlInfo_Constraints.cpp)

    // Pairs are (keyword, option key).
    int AddConstraint(const KeyValue& controlling, const KeyValue& blocked, bool bothWays, bool autoSolved);
    /// Two by two: controlling, blocked.
    int HandleConstraints(const KeyValues& pairs);
    /// Only what is temporary: sessions share a model.
    void DeleteConstraints();

    // Questions.
    int IsControlOptionConstrained(const KeyValue& option, bool& constrained) const;
    int IsControlOptionConstrainedByOption(const KeyValue& tested, const KeyValue& testing,
                                           bool& blocked) const;
    int IsControlOptionConstrainedBySettings(const KeyValue& option, const KeyValues& settings,
                                             bool& constrained) const;
    int IsControlOptionConstrainedByInstallableOptions(const KeyValue& option, bool& constrained) const;
    int IsControlOptionConstrainedByInstallableOptions(const String& keyword, bool& constrained) const;
    int GetControlOptionConstrainingControls(const KeyValue& option, KeyValues& out) const;
    int GetControlOptionConstrainingInfo(const KeyValue& option, KeyValues& changes, bool& constrained);
    int GetConstraintInfo(KeyValues& conflict, KeyValues& changes);
    bool IsAutoSolvedConstraint(const KeyValue& requested, const KeyValue& conflicting) const;
    bool GetConstraintTextColor(long& color) const;

    // The conflict record: what the conflict dialog is about to show.
    void SetConstraintInfo(QZConstraint* requested, QZConstraint* conflicting);
    void SetConstraintInfo(const KeyValue& conflicting, const KeyValue& requested);

    // Constraint handling of whole controls.
    bool GetControlConstraintEnabled(const String& keyword) const;
    /// The former state.
    bool SetControlConstraintEnabled(const String& keyword, bool enabled);
    void SetControlsConstraintEnabled(const Strings& keywords, std::vector<bool>& saved, bool enabled);
    void RestoreControlsConstraintEnabled(const Strings& keywords, const std::vector<bool>& saved);
    int DisableConstraints(const String& keywordA, const String& keywordB, bool disable);
    void SetControlConstrainedControlsEnabled(const String& keyword, bool disable);
    int EnableControlOptionConstraints(const KeyValue& a, const KeyValue& b, bool& state, bool toggleExtra);

    // Constraints that come and go at run time.
    int SetControlConstraint(const String& keyword, const std::pair<String, KeyValues>& constraints,
                             const String& prefix);
    int SetControlDynamicOptions(const String& keyword, const KeyValues& options,
                                 std::vector<std::pair<String, KeyValues>>& constraints);
    int SetOptionExtendedConstraints(QZOption* target, const KeyValue& source, const Strings& exclude);
    int SaveControlOptoinConstraints(const String& keyword, const String& key);
    int RestoreControlOptoinConstraints(const String& keyword, const String& key);
    int AddControlOptionConstraints(const KeyValue& target, const KeyValue& source);
    int UpdateOptionConstraints(QZOption* from, QZOption* to);
    int RemoveOptionConstraints(QZOption* option);
    void CreateSameAsPageSizeConstraints(const String& pageSize);
    void RemoveConstraintsFromSameAsPageSize(const String& pageSize);
    int MixedMediaConstraintDuplex(int job, const String& duplex, String& text) const;

    // ------------------------------------------------------------------ Special constraint rules
    // (QZControlInfo_SpecialRules.cpp)

    int HandleSpecialConstraints();
    int AddExtraActiveConstraints(const KeyValues& pairs);
    int AddExtraMixedMediaActiveConstraints(const KeyValues& pairs, int conditions);
    void SetBookLetCoverDynamicConstraintsTable(const std::vector<KeyValues>& rules,
                                                const std::vector<bool>& coverFlags);
    void GetPreConditionKeyValues(KeyValues& out) const;
    int GetBookletCoverDynamicConstraints(KeyValues& first, KeyValues& second,
                                          std::vector<bool>& state) const;
    void CreateBookletCoverInTypeConstraints();
    void AddSaddleConstraints();
    void HandleConstraintsForQT861();

    // ------------------------------------------------------------------ Jobs (QZControlInfo_Jobs.cpp)

    // Slots and whole lists.
    int CreateJob();
    /// What the printer does not know stays with the job and comes back with the whole list.
    int SetJobProperties(int job, const KeyValues& settings, const KeyValues& mixedMedia, bool alsoDefault,
                         const WrittenSettings& written = {});
    int SetJobDefaultProperties(int job, const KeyValues& settings, const KeyValues& mixedMedia);
    int GetJobProperties(int job, KeyValues& settings, KeyValues& mixedMedia, bool changedOnly,
                         bool unified) const;
    bool JobNeedsRerip(int job) const;
    void ControlsHaveBeencChanged(Strings& keys, int job) const;

    // One control of one job.
    int GetJobControlSetting(int job, KeyValue& setting) const;
    int SetJobControlSetting(int job, const KeyValue& setting);
    int GetJobControlDefaultSetting(int job, KeyValue& setting) const;
    int SetJobControlDefaultSetting(int job, const KeyValue& setting);
    int GetJobControlEnabled(int job, const String& keyword, bool& enabled) const;
    int SetJobControlEnabled(int job, const String& keyword, bool enabled);

    // Selection.
    void SetJobSelected(const std::vector<int>& jobs);
    void GetJobSelected(std::vector<int>& jobs) const;
    /// The controls show what the selected jobs share.
    void LoadSelectedJobs();
    void LoadMultipleJobsControls(const std::vector<int>& jobs, const Strings& keys);
    void LoadSelectedJobsControls(const Strings& keys);

    // Enabled states of several jobs; these six only ever switch off.
    int SetJobsControlEnabled(const std::vector<int>& jobs, const String& keyword,
                              const std::vector<bool>& enabled, bool disableOnly);
    void DisabledJobsControls(const std::vector<int>& jobs, const Strings& keys,
                              const std::vector<bool>& enabled);
    void SetPadPrintingEnabled(const std::vector<int>& jobs, const std::vector<bool>& enabled);
    void SetCoverPageEnabled(const std::vector<int>& jobs, const std::vector<bool>& enabled);
    void SetSlipSheetEnabled(const std::vector<int>& jobs, const std::vector<bool>& enabled);
    void SetBookletEnabled(const std::vector<int>& jobs, const std::vector<bool>& enabled);
    void SetTesselEnabled(const std::vector<int>& jobs, const std::vector<bool>& enabled);
    void SetSplitToRecordEnabled(const std::vector<int>& jobs, const std::vector<bool>& enabled);
    int SetJobsControlSPDMappingEnabled(const std::vector<int>& jobs, const std::vector<bool>& enabled);

    // ------------------------------------------------------------------ Conversion
    // (QZControlInfo_Conversion.cpp)

    // Between the job form (what servers and hosts exchange) and the form that the window works with.
    int ConvertSettingToUI(const String& keyword, String& value) const;
    int ConvertSettingFromUI(const String& keyword, String& value) const;
    /// Answers the texts that the list had, for SetJobProperties.
    WrittenSettings ConvertSettingsToUI(KeyValues& settings) const;
    WrittenSettings ConvertJobPropertiesToUI(KeyValues& settings, KeyValues& mixedMedia,
                                             bool openEndedRange) const;
    /// What nobody changed gets the text of the job again, if one is given.
    void ConvertJobPropertiesFromUI(KeyValues& settings, KeyValues& mixedMedia,
                                    int job = kSelectedJobs) const;
    void ConvertPageSizetoQZUserPageSize(KeyValues& settings) const;
    void ConvertQZUserPageSizetoPageSize(KeyValues& settings) const;
    int GetAbsentPaperSize(String& size) const;
    void ConvertJobSaddleCoverToMixedMedia(int job);

    // ------------------------------------------------------------------ Groups, icons, languages
    // (QZControlInfo_Groups.cpp)

    // Icons.
    int GetControlIconInfo(const String& keyword, std::vector<ICON_INFO>& rows) const;
    int ControlHasIcon(const String& keyword, bool& has) const;
    int GetControlOptionIconId(const String& keyword, const String& key, int& id) const;
    int GetGroupIconId(const String& group, int& id) const;
    char GetGroupHotKey(const String& group) const;

    // Groups and sub-groups.
    int CreateGroup(const KeyValue& group, bool atFront);
    int RemoveGroup(const String& group);
    bool FindGroup(const String& group) const;
    int GetGroups(KeyValues& out, bool withWindowOnly) const;
    int GetGroupControls(const String& group, Strings& out, bool ownOnly) const;
    int GetGroupSettingsControlKeys(const String& group, Strings& out, bool withSubGroups) const;
    int GetSubGroupControls(const String& group, const String& subGroup, Strings& out) const;
    void GetAllControls(std::vector<QZControl*>& out) const;
    int GetControlGroup(const String& keyword, KeyValue& group) const;
    int GetControlGroupSubGroup(const String& keyword, KeyValue& group, KeyValue& subGroup) const;
    void CreateSubGroup(const String& group, const KeyValue& subGroup, const String& boxFlags);
    int GetSubGroups(const String& group, KeyValues& out) const;
    String GetSubGroupBoxFlags(const String& group, const String& subGroup) const;
    int GetSubGroupName(const String& group, const String& subGroup, String& name) const;
    int SetGroupName(const String& group, const String& name);
    int SetSubGroupName(const String& group, const String& subGroup, const String& name);

    // Localized names, and the switches of the description for each host.
    /// A pair without a value names the control or group that the next pair belongs to.
    const KeyValues& GetLocStrings() const;
    void AddLocStrings(const KeyValue& entry);
    void SetLocalizeString(const String& context, const String& key, const String& text);
    void ClearLocalString();
    int AddVYXKeyValue(const String& flag, const String& scope);
    String GetScopedAttrValueString(const String& flag, const String& scope) const;
    void RemoveUnnecessaryFont(const String& name);
    void PrepareStartPICJob(int job, int binding);
    void PrepareSavePICJob(int job, int binding, bool duplex);

    // ------------------------------------------------------------------ Presets (QZControlInfo_Presets.cpp)

    // The store.
    int SaveJobTemplates(const String& path);
    int ExportJobTemplates(const String& path);
    /// A local preset; 0x80001000 when one of that name exists.
    int CreateJobTemplate(const String& name, const KeyValues& settings, const KeyValues& mixedMedia,
                          TMPLT_TYPE type);
    int CreateJobTemplateFromSettings(const String& name, const KeyValues& settings,
                                      const KeyValues& mixedMedia, TMPLT_TYPE type);
    int CreateJobTemplateFromSettings(const String& name, String& timeStamp, const KeyValues& settings,
                                      const KeyValues& mixedMedia, const KeyValues& imposition,
                                      const KeyValues& attributes, TMPLT_TYPE type);
    int CreateJobTemplateFromSettings(const String& name, String& timeStamp, const KeyValues& settings,
                                      const KeyValues& mixedMedia, const KeyValues& imposition,
                                      const KeyValues& attributes, const KeyValues& lockedSettings,
                                      const KeyValues& lockedImposition, TMPLT_TYPE type);
    int UpdateJobTemplate(const String& name, const KeyValues& settings, const KeyValues& mixedMedia,
                          TMPLT_TYPE type);
    int GetJobTemplates(Strings& names, TMPLT_TYPE type) const;
    bool IsJobTemplate(const String& name) const;
    int RenameJobTemplate(const String& newName, const String& name, TMPLT_TYPE type);
    int DeleteJobTemplate(const String& name, TMPLT_TYPE type);
    int GetJobTemplateSettings(const String& name, KeyValues& settings, TMPLT_TYPE type) const;
    int GetJobTemplateMixedMediaSettings(const String& name, KeyValues& mixedMedia) const;
    int GetJobTemplateOrigMixedMediaSettings(const String& name, KeyValues& mixedMedia,
                                             TMPLT_TYPE type) const;
    int GetJobTemplateTimeStamp(const String& name, String& timeStamp) const;
    /// Onto the selected jobs; locked keys stay.
    int ApplyJobTemplate(const Strings& lockedKeys, const String& name, TMPLT_TYPE type);
    /// What follows from the finishing sets of the job and the inks in the printer, whatever presets and
    /// defaults say.
    static void DeleteDerivedSettings(KeyValues& settings);
    /// The keyword says what is in a station, where the job needs it.
    static bool IsInstalledInk(const String& keyword);
    int RestoreTemplateInfo();

    // What a preset records.
    int CreateJobTemplate(const String& name, const String& timeStamp, int device, const KeyValues& settings,
                          bool dropMixedMedia, TMPLT_TYPE type);
    void GetCurrentJobPropertiesForPreset(KeyValues& settings, KeyValues& mixedMedia,
                                          const KeyValues& imposition, TMPLT_TYPE type, int job);
    void GetKeyListToExcludeFromSaveServerPreset(wxArrayString& keys) const;
    void GetKeyListToExcludeFromSaveLocalPreset(wxArrayString& keys) const;

    // The server preset that each job was last set from.
    void SetJobServerPresetFromJobSettings(int job, const KeyValues& settings);
    bool SetJobServerPreset(int job, const KeyValues& record);
    bool UpdateJobServerPreset(int job, const KeyValues& record);
    bool RetrieveJobServerPreset(int job, KeyValues& record) const;
    void ResetSelectedJobServerPreset();
    void ClearServerPresetInfo();

    // The parts of a preset that live outside the controls.
    void ApplyJobTemplateToSPDMapping(const KeyValues& settings);
    void ApplyJobTemplateToEnTJMapping(const KeyValues& settings);
    void ApplyJobTemplateToPadBackCover(const KeyValues& settings);
    void ApplyJobTemplateToCoverPage(const KeyValues& settings);
    void ApplyJobTemplateToSlipSheet(const KeyValues& settings);

    // ------------------------------------------------------------------ Packages, server's controls
    // (QZControlInfo_Packages.cpp)

    void DisableAllPackageDependentCtrls();
    void SetGAFeatureJobsControls(bool ga1, bool ga2, bool pigmatch, bool trapping, bool unused,
                                  bool halftone);
    void ShowPPFeatureJobsControls();
    void ShowFeatureJobsControls(const String& featureKeyword);
    void InitDynShowSplOptKeysfromPPD();
    void GetDynamicControlServerKey(Strings& out) const;
    int InitServerBasedControlDisplay();

    bool IsDispUIStrForSpecTonerFromPPDKey() const;
    void SetSpecTonerDispStrKeyValues(const Strings& keys, const Strings& values);
    void GetSpecTonerDispStrFromKey(const String& key, String& text) const;
    bool IsSpecTonerDispStrKeyValueSetEmpty() const;
    void UpdateControlInfoWithDynamicStr(int station, const String& suffix);

    void InitDuplicateControls();
    QZOptionControl* CreateDuplicateControl(QZOptionControl* source, const String& keyword);
    void CreateUserCustomControl(const String& group, const String& subGroup, const String& keyword,
                                 const String& name);
    void ConvertSystemKeyToPPDKey(KeyValues& list) const;

    // ------------------------------------------------------------------ Color (QZControlInfo_Color.cpp)

    String GetColorModeKey() const;
    /// The color mode has settings of its own, in a box with it.
    bool IsCMYKPLUSSupported() const;
    void InitQZColorantRipCtrl();
    void SetQZColorantRipFromQZColorantOpt();
    void GetColorantInstallableOpt(const String& keyword, String& option) const;
    void SetNColorProfilesInfo(const std::map<String, COutProfileData*>& profiles);
    void GetOutputProfileIdsForSelectedColorant(const String& colorant, Strings& profiles,
                                                String& defaultProfile) const;
    void SetOutProfilesWithId(const KeyValues& profiles);
    void GetColorOutputProfilesWithProfileIds(KeyValues& profiles) const;
    void SetColorOutputProfilesWithProfileIds(KeyValues& profiles);
    void BackupAllOutputProfilesOptName(KeyValues& profiles);
    void GetAllOutputProfiles(KeyValues& profiles) const;
    void SetCurvePresetData(const std::map<String, KeyValues>& presets);
    void InitCurvedPresetOptions();
    void SetCurvePresetOptions();
    void GetHuevantExpertKeys(Strings& keys, bool withDynamic) const;
    void GetHuevantExpertKeysWithFlag(Strings& keys, const String& flag) const;
    bool IsHuevantExpertColorMode(const String& mode) const;
    int SetHuevantServerDefaults(KeyValues& defaults);
    void SetHuevantControlsHidden();
    void SetDeviceLink(const KeyValues& links);
    bool IsCombinationDeviceLink(const String& source, const String& output, wxString& name) const;
    String GetDefaultSpotPriority(KeyValue& option) const;
    String GetMediaDefinedOutputProfile(KeyValue& option) const;

    // ------------------------------------------------------------------ Special options
    // (QZControlInfo_SpecialOptions.cpp)

    int SetQZSpecialOption(const String& key, const String& value);
    int SetCapAppOption(const String& key, const String& value);
    /// Empty when the description does not declare the key.
    String GetSpecialOption(const String& key) const;
    void GetCDIVersion(String& version) const;
    void GetCDIMaxNValue(String& count) const;
    bool IsBrannoc() const;
    bool IsEngineUserAuthSupported() const;
    void GetUseSpecialAlgorithmValue(String& value) const;
    bool IsOEMUseJPEncryptRequired() const;
    bool IsAddLetterHeadMediaType() const;
    bool IsShowPrinterStatusUI() const;
    bool IsShowMultiPunchDescription() const;
    String GetConsumableTypeName() const;
    int GetServerCodeBaseVersion() const;
    double GetValueFromSpecialOption(const String& key) const;
    void SetCDIHelpKeyValues(const Strings& keys, const Strings& texts);
    void GetCDIHelpValueFromKey(const String& key, String& text) const;

    // ------------------------------------------------------------------ Keyword families
    // (QZControlInfo_Families.cpp)

    bool ControlHasSubGroup(const String& keyword, const String& subGroup) const;
    bool IsImageShiftKey(const String& keyword) const;
    bool IsClearCoatKey(const String& keyword) const;
    bool IsSquareFoldTrimKey(const String& keyword) const;
    bool IsEnhanceImageKey(const String& keyword) const;
    bool IsMailMakingKey(const String& keyword) const;
    bool IsAutoAjustmentKey(const String& keyword) const;
    bool IsBalanceControls(const String& keyword) const;
    bool IsPageRangeControl(const String& keyword) const;
    bool IsScaleToFitKey(const String& keyword) const;
    bool IsImageShiftSizeKey(const String& keyword) const;
    String GetImageShiftSiblingKey(const String& keyword) const;
    String GetImageShiftUnitKey() const;
    bool IsImageShiftUnitKey(const String& keyword) const;
    String GetImageShiftDefaultUnit() const;
    bool IsEnhanceImageRangeValueKey(const String& keyword) const;
    String GetAPPEKey() const;
    bool GetValidDuplexOptionKey(String& key) const;
    bool IsCreaseUnitKey(const String& keyword) const;
    void GetCreaseUnitKeys(Strings& keys) const;
    bool IsJobVDPRangeDefined(String& range, int job) const;
    bool IsBannerPageSubGroup(const String& subGroup) const;
    void GetImageShiftKeys(Strings& keys) const;
    void GetUserAuthenticationKeys(Strings& keys) const;
    void GetAccountingPopupKeys(Strings& keys) const;
    void GetClearCoatKeys(Strings& keys) const;
    void GetImageShiftSizeKeys(Strings& keys) const;
    void GetVDPRangeKeys(Strings& keys) const;
    void GetCDIPageRangeKeys(Strings& keys) const;
    void GetPadPrintKeys(Strings& keys) const;
    void GetOffsetKeys(Strings& keys) const;
    void GetSlipSheetKeys(Strings& keys) const;
    void GetCoverPageKeys(Strings& keys) const;
    void GetBannerPageKeys(Strings& keys) const;
    void GetSquareFoldTrimKeys(wxArrayString& keys) const;
    void Get3WayTrimKeys(wxArrayString& keys) const;

    // ------------------------------------------------------------------ Page sizes
    // (QZControlInfo_PageSizes.cpp)

    // Sizes are long integers in hundredths of the unit ("Point", "Inch", "MM"), or texts "612.00 792.00" in
    // points.

    String GetPaperSizeKey() const;
    String GetBookletMakerPaperSizeKey() const;
    String GetCustomPaperSizeKey() const;
    String GetCustomPageSizeKey() const;
    String GetCustomPaperSizeOptionKey() const;
    String GetCustomPageSizeOptionKey() const;
    bool IsCustomPageSizeKey(const String& keyword) const;
    bool IsCustomPageSizeOptionKey(const String& key) const;
    bool IsCustomPageSizeSetting(const KeyValue& setting) const;
    bool IsCustomPrintSizeSetting(const KeyValue& setting) const;
    /// The record that knows the lengths; null when the setting is no custom size.
    const QZCustomSizeInfo* FindCustomSizeInfo(const KeyValue& setting) const;
    /// Into that record, for the selected jobs.
    void SetCustomSize(const KeyValue& setting, const String& size);

    String GetCustomPageSizeSetting(int job) const;
    void SetCustomPageSizeSetting(const String& size);
    void InitCustomPageSizeSetting(const String& size);
    String GetCustomDocumentSizeSetting(int job) const;
    void SetCustomDocumentSizeSetting(const String& size);
    void InitCustomDocumentSizeSetting(const String& size);
    String GetCustomPageSizeWidthKey() const;
    String GetCustomPageSizeHeightKey() const;
    String GetCustomPageSizeUnitKey() const;
    String GetUnitKey() const;
    String GetCustomDocumentSizeWidthKey() const;
    String GetCustomDocumentSizeHeightKey() const;
    String GetCustomDocumentSizeUnitKey() const;
    void GetPaperWidthRange(long* minimum, long* maximum) const;
    void GetPaperHeightRange(long* minimum, long* maximum) const;
    void GetDocumentWidthRange(long* minimum, long* maximum) const;
    void GetDocumentHeightRange(long* minimum, long* maximum) const;
    bool IsValidCustomSizeSetting(const String& size) const;
    bool IsValidCustomDocumentSizeSetting(const String& size) const;
    String GetCustomPageSizeDefaultUnit() const;

    bool IsValidPaperSize(const String& size) const;
    /// Exchanges the ranges with those of the controls, so a second call puts them back.
    void SetCustomSizeRange(const Strings& keywords, VYXRANGE& width, VYXRANGE& height);
    void SetCustomPrintSizeRange(VYXRANGE& width, VYXRANGE& height);
    void SetCustomDocumentSizeRange(VYXRANGE& width, VYXRANGE& height);
    void SetCustomPrintSizePresence(bool present);
    bool IsDocumentSizeUIEnabled() const;
    void SetDefaultUnit(const String& unit);
    String GetDefaultUnit() const;
    int GetPaperSizeDimension(const String& size, long& width, long& height, const String& unit) const;
    int GetPaperSizeDimensionWithFeed(const String& size, long& width, long& height,
                                      const String& unit) const;
    bool IsPaperShortEdgeFeed(const String& key) const;
    int GetPaperNameFromSize(long width, long height, String& key) const;
    int GetImageableArea(const String& size, long& width, long& height, const String& unit) const;
    int GetImageableAreaEx(const String& size, long& llx, long& lly, long& urx, long& ury,
                           const String& unit) const;
    bool GetCustomPageSizeDisplayString(const KeyValue& setting, String& display, const String& value,
                                        int job) const;
    void SetCustomDocumentSizeOption(KeyValues& settings);

    // ------------------------------------------------------------------ Size catalog
    // (QZControlInfo_SizeCatalog.cpp)

    void SetSizeCatalogData(const std::map<String, KeyValues>& entries);
    void SetPPDSizes(const Strings& sizes);
    void GetPaperSizeKeysValuesFromSizeCatalog(KeyValues& entries, bool publishedOnly) const;
    bool IsSizeCatalogPublished(const String& key) const;
    bool IsSizeCatalogCustom(const String& key) const;
    String GetPaperDimensionFromSizeCatalog(const String& key) const;
    String GetPaperFeedDirectionFromSizeCatalog(const String& key) const;
    int ValidateAndHandlePageSize();
    int ValidateAndHandlePageSizeForCustomSizeCatalog(const String& size, KeyValues& settings) const;
    void ValidateAndHandleSizeCatalogSetting(KeyValues& settings) const;
    void ValidateAndHandleSizeCatalogSettingEx(KeyValues& settings) const;

    // Under which keywords the server wants the page size of a job.
    bool IsOutputPaperSizeKeysFeatureSupported() const;
    void GetSettingsWithOutputPaperSizeKey(KeyValues& settings, bool keepPageSize) const;
    void GetSettingsWithPageSizeAndOutputPaperSizeKey(KeyValues& settings, bool unused) const;

    // ------------------------------------------------------------------ Paper catalog and trays
    // (QZControlInfo_PaperCatalog.cpp)

    using ContinueCallback = bool (*)(void*);

    // The server's data.
    std::unique_ptr<QZPaperCatalogBase> CreatePaperCatalogInfo();
    int SetPCData(const KeyValues& headers, const std::map<String, const CPCData*>& rows,
                  bool paperSizeEnabled, bool build, ContinueCallback goOn, void* user);
    int SetPCData(const KeyValues& headers, const std::map<String, const CPCData*>& rows, bool build);
    int ResetPaperCatalogControl();
    void SetQZPCMIDControlName(const String& naming);

    // Questions; a model without a catalog answers with a neutral value.
    int GetNumberPaperCatalogItems() const;
    String GetPaperCatalogItemKey(int index) const;
    String GetPaperCatalogFamilyItemKey(int index) const;
    int GetPaperCatalogItemIndex(const String& id) const;
    int GetPaperCatalogFamilyItemIndex(const String& id) const;
    int GetPaperCatalogHeaders(KeyValues& headers) const;
    int GetPaperCatalogDataRows(std::vector<Strings>& rows) const;
    int GetPaperCatalogItemPPDvalues(const String& id, KeyValues& values) const;
    int GetPaperCatalogItemPPDValue(const String& id, const String& keyword, String& value) const;
    int GetPaperCatalogItemValue(const String& id, const String& column, String& value) const;
    int GetPaperCatalogItemPageSize(const String& id, String& pageSize, bool* custom) const;
    int GetPaperCatalogItemColor(const String& id, String& color) const;
    int GetPaperCatalogName(const String& id, wxString& name) const;
    int GetPaperCatalogItemMediaSetCount(const wxString& id, int& count) const;
    bool IsPaperCatalogItemInTray(const String& id) const;
    bool IsPaperCatalogFamilyItemInTray(const String& id) const;
    bool IsPaperCatalogItemConstrained(int index) const;
    bool IsPCFamilyItemsConstrainedWithTab(int index) const;
    bool IsPCFamilyItemConstrained(const String& id) const;
    void UpdatePaperCatalogSortItems(const std::vector<int>& order);
    bool IsPaperCatalogSorted() const;
    void SetPaperCatalogDynamicConstraint(bool dynamic);
    int DisablePaperCatalogPaperConstraints(bool disable);
    int GetMediaKeysRelatedToPC(KeyValues& keys) const;
    void GetPCTrayNo(const String& id, int& tray) const;
    int GetPCTrayBitmapId(const String& id) const;
    void GetPCFMIdFromPCMId(const String& member, String& family) const;
    int GetPPDValuesForPCMId(const String& id, KeyValues& values) const;
    bool IsPaperCatalogMediaKey(const String& keyword, const String& value) const;
    bool IsMediaKeyDisabled() const;
    bool IsPaperCatalogItemShortEdgeFeed(const wxString& id, const String& member) const;
    bool IsPaperCatalogItemPaperShortEdgeFeed(const String& pageSize) const;

    // Jobs.
    int SetJobsPaperCatalogEnabled(const std::vector<int>& jobs, const std::vector<bool>& enabled);
    int SetJobsPCFamilySizeNameEnabledHidden(const std::vector<int>& jobs, const std::vector<bool>& enabled);

    // The window names a family and a size; the server wants the member of the family.
    void ConvertPCFMIdtoPCMId(KeyValues& settings) const;
    void ConvertPCMIdtoPCFMId(KeyValues& settings) const;
    /// The same for a sheet of its own, with the size name; its medium can stand there alone.
    void UseFamilyOfMedium(KeyValues& settings) const;
    void ConvertBMCoverSizePCFMIdtoPCMId(KeyValues& settings) const;
    void ConvertBMCoverSizePCMIdtoPCFMId(KeyValues& settings) const;
    void ConvertMMSettingForPCFamilyFromUI(KeyValues& mixedMedia) const;
    void ConvertMMSettingForPCFamilyToUI(KeyValues& mixedMedia) const;
    void GetMMPCFamilySettings(const KeyValues& mixedMedia, std::map<String, KeyValues>& out) const;

    // Trays. The picture of an id is the window layer's: jp/jobproperties/ui.
    void SetTrayInfo(const std::map<int, CTrayData*>& trays);
    void GetTrayDisplayNameForPC(int tray, wxString& name) const;
    void GetTrayLevelForPC(int tray, int& level) const;
    void GetEngineTrayNumberForPC(int tray, int& engineTray) const;
    void GetPCTrayRelatedInfoFromQZTrayInfo(int tray, int& engineTray, int& level) const;
    void GetTrayBitmapId(int engineTray, int level, int& id) const;
    wxBitmap GetBitmapById(int id) const;
    void UpdatePCTrayBitmapId();
    /// Rounds a percentage to the tens that have pictures.
    void SetPaperLevel(int& level) const;

    // ------------------------------------------------------------------ Size names of families
    // (QZControlInfo_SizeNames.cpp)

    void InitSizeNameOptions(bool withCustom);
    void GetSizeNameOptionsForPCFamily(Strings& names, String& current) const;
    void GetSizeNameOptionsForSelectedPCFamily(const String& family, Strings& names, String& current,
                                               const String& pageSize) const;
    void SetSizeNameOptions(const Strings& names, bool withCustom);
    void GetPCMidForSizeName(const String& family, const String& sizeName, String& member) const;
    void GetSizeNameFromPCMID(const String& family, const String& member, String& sizeName) const;
    void SetSizeNameForPCFMId(const String& family, const String& member, KeyValues& settings) const;
    int GetPPDValuesForSizeName(const String& family, const String& sizeName, KeyValues& values) const;
    int GetPaperCatalogFamilyItemPageSize(const String& family, String& pageSize, bool* custom,
                                          const String& member) const;
    int GetPaperCatalogFamilyItemsPageSize(const String& family, KeyValues& sizes) const;
    void GetPCFamilySizeNameOptionsWithSetting(const String& family, const KeyValue& setting, bool custom,
                                               const VYXRANGE& width, const VYXRANGE& height, bool checkRange,
                                               Strings& names) const;
    bool PaperCatalogFamilyItemHasSetting(const String& family, const KeyValue& setting, bool custom,
                                          const VYXRANGE& width, const VYXRANGE& height, bool checkRange,
                                          const String& member) const;
    void CreateSizeNameOptionsConstraints();
    void RemoveSizeNameOptionsConstraints();

    // ------------------------------------------------------------------ Mixed media
    // (QZControlInfo_MixedMedia.cpp)

    String GetMixedMediaKey() const;
    String GetMixedMediaVersion() const;
    bool IsMixedMediaTabEnabled() const;
    int SetMixedMediaTabDisabled(bool disable);
    bool IsBookletMixedMedia() const;
    bool IsMixedMediaPropertyKey(const String& key) const;
    bool IsMixedMediaSettingHeader(const String& key) const;
    int ResetMixedMedia(int job, bool coversOnly);
    void UpdateMixedMediaInUse();
    void UpdateMixedFinishingInUse();
    int DeleteMixedMedia(const wxArrayInt& ids, int job);
    int ResetZFoldMizedMedia(int* position, int job);
    int RestoreJobDefaultMixedMediaSettings(int job);
    int GetMixedMediaSettingWithPageIndex(enumMMSettingType& kind, String& range, KeyValues& properties,
                                          int page, bool sizeOnly) const;
    int GetMixedMediaSettingIndexFromPageIndex(int page) const;
    int GetJobMixedMediaSettings(int job, KeyValues& mixedMedia) const;
    void CreateMixedMediaConstraints(int job, bool useDefaults);
    void RestoreMixedMediaConstraints();
    int IsControlOptionConstrainedByMixedMedia(const KeyValue& option, bool& constrained,
                                               bool checkOwnControl) const;
    void LoadMultipleJobsMixedMediaSettings(const std::vector<int>& jobs);
    void ReorderTabs(int job);
    bool IsPDFTabJob(int job) const;
    int GetMaxTabCuts() const;
    int GetMaxTabNumbers() const;
    bool IsPadCoverMediaAvailable() const;
    String GetPadCoverKey() const;

    // Finishing subsets: parts of a job with a finishing of their own.
    String GetFinishInUseKey() const;
    wxArrayInt GetFinishSetKeys(const KeyValues& settings) const;
    bool IsFinshingSubsetDefined(const KeyValues& settings) const;
    bool IsMixedFinishEnabled(int job) const;
    void ExtractFinishSubsetSettings(const KeyValues& in, KeyValues& out) const;
    void RemoveFinishSubsetMixedMedia(int job);
    void ResetFinshKeyValues(KeyValues& target, const KeyValues& source) const;

    // ------------------------------------------------------------------ Per-job records
    // (QZControlInfo_Records.cpp)

    /// As the selected jobs came with them: those that go with one of these keywords.
    void ResetRecords(const Strings& keywords);

    // Page-device mapping.
    void ClearSPDMapping(bool alsoBackup);
    void GetSPDMediaMapping(int job, KeyValues& mapping) const;
    void UpdateSPDMediaMapping(int job, const KeyValues& mapping);
    void GetSPDOutputBinMapping(int job, KeyValues& mapping) const;
    void UpdateSPDOutputBinMapping(int job, const KeyValues& mapping);
    void SetSPDMappingFromJobSetting(const int& job, const KeyValues& settings);
    void BackupJobsSPDMapping();
    void ResetJobsSPDMapping(bool media);
    void ResetSPDMappingToServerDefault();
    bool IsSPDMediaMappingEnabled(int job) const;
    void SetSPDMappingJobsControls(bool show);

    // Enhanced variable-data mapping.
    void ClearEnTJMappingInfo();
    void ResetEnTJMappingToDefault(const int& job);
    void GetEnTJMappingInfo(int job, KeyValues& mapping) const;
    /// False, and nothing changed, for an empty mapping.
    bool UpdateEnTJMappingInfo(int job, const KeyValues& mapping);
    bool SetEnTJValueToMapping(int job, bool on);
    void SetEnTJMappingInfoFromJobSetting(const int& job, const KeyValues& settings);
    void BackupJobsEnTJMappingInfo();
    void ResetJobsEnTJMappingInfo(bool restore);

    // Slip sheet.
    void ClearSlipSheetSettings(bool alsoBackup);
    void GetSlipSheetSettings(int job, KeyValues& settings) const;
    void UpdateSlipSheetSettings(int job, const KeyValues& settings);
    void SetSlipSheetFromJobSetting(const int& job, const KeyValues& settings);
    void BackupSlipSheetSettings();
    void ResetSlipSheetSettings(bool restore);
    void ResetSlipSheetToServerDefault();
    void ConvertSlipSheetSettingsFromUI(KeyValues& settings) const;
    void AddSlipSheetKeyPrefix(KeyValues& settings) const;
    void RemoveSlipSheetKeyPrefix(KeyValues& settings) const;
    void GetSlipSheetValidSettings(KeyValues& settings) const;
    void GetConstrOpForSlipSheetFrqwithslipsheetBound(wxArrayString& options) const;

    // Cover page.
    void ClearCoverPageSettings(bool alsoBackup);
    void GetCoverPageSettings(int job, KeyValues& settings) const;
    void UpdateCoverPageSettings(int job, const KeyValues& settings);
    void SetCoverPageFromJobSetting(const int& job, const KeyValues& settings);
    void BackupCoverPageSettings();
    void ResetCoverPageSettings(bool restore);
    void ResetCoverPageToServerDefault();
    void ConvertCoverPageSettingsFromUI(KeyValues& settings) const;
    void AddCoverPageKeyPrefix(KeyValues& settings) const;
    void RemoveCoverPageKeyPrefix(KeyValues& settings) const;
    void GetCoverPageValidSettings(KeyValues& settings) const;

    // Pad back cover.
    void ClearPadBackCoverSettings(bool alsoBackup);
    void GetPadBackCoverSettings(int job, KeyValues& settings) const;
    void UpdatePadBackCoverSettings(int job, const KeyValues& settings);
    void SetPadBackCoverFromJobSetting(const int& job, const KeyValues& settings);
    void BackupPadBackCoverSettings();
    void ResetPadBackCoverSettings(bool restore);
    void ResetPadBackCoverToServerDefault();
    void ConvertPadBackCoverSettingsFromUI(KeyValues& settings) const;
    void AddPadCoverKeyPrefix(KeyValues& settings) const;
    void RemovePadCoverKeyPrefix(KeyValues& settings) const;
    void GetPadCoverValidSettings(KeyValues& settings) const;

    // Watermarks, numbered from 1.
    bool IsWatermarkColorSupported() const;
    bool IsWatermarkPositionSupported() const;
    /// The caller owns it until it is added.
    QZWatermark* GetNewWatermark() const;
    QZWatermark* GetWatermark(int number) const;
    int GetWatermark(int number, String& settings) const;
    void AddWatermarks(const Strings& settings);
    void AddWatermark(QZWatermark* watermark);
    void EditWatermark(int number);
    void DeleteWatermark(int number);

    // ------------------------------------------------------------------ Locked and hidden groups
    // (QZControlInfo_GroupStates.cpp)

    void GetLockedTabs(Strings& names) const;
    void SetLockedTabs(const std::set<String>& names);
    void GetHiddenTabs(Strings& names) const;
    void SetHiddenTabs(const std::set<String>& names);
    void SetTabLockUnlockState(String name, bool lock);
    bool GetTabLockUnlockState(String name) const;
    void BackupTabLockUnlockState(String name, bool lock);
    bool GetDefaultTabLockUnlockState(String name) const;
    void InitTabsLockUnlockState(const Strings& names, bool lock);
    void SetTabShowHideState(String name, bool hide);
    bool GetTabShowHideState(String name) const;
    void BackupTabShowHideState(String name, bool hide);
    bool GetDefaultTabShowHideState(String name) const;
    void InitTabsShowHideState(const Strings& names, bool hide);
    void SetBookletLockUnlockState(bool lock) { m_bookletLocked = lock; }
    bool GetBookletLockUnlockState() const { return m_bookletLocked; }
    void SetGangupLockUnlockState(bool lock) { m_gangupLocked = lock; }
    bool GetGangupLockUnlockState() const { return m_gangupLocked; }
    void SetBookletShowHideState(bool hide) { m_bookletHidden = hide; }
    bool GetBookletShowHideState() const { return m_bookletHidden; }
    void SetGangupShowHideState(bool hide) { m_gangupHidden = hide; }
    bool GetGangupShowHideState() const { return m_gangupHidden; }

    // ------------------------------------------------------------------ State as a document
    // (QZControlInfo_Document.cpp)

    void SetXMLInfo(XMLJob& document, int number) const;
    bool GetXMLInfo(XMLJob& document, int number);

    // ------------------------------------------------------------------ Booklets and masters
    // (QZControlInfo_Booklet.cpp)

    String GetBookMarginKey() const;
    String GetBookCenteringKey() const;
    String GetBookSubsetKey() const;
    String GetBookSpineKey() const;
    bool IsBookletKey(const String& keyword) const;
    bool IsBookletJob(int job) const;
    bool GetPBCoverBodyFirst() const;
    bool IsSaddleCoverSizeSameAsBodySize() const;
    String GetBookletCoverSizeFromBodySize(const String& bodySize, int job) const;
    void ResetBookletMakerSettings(int job);
    void UpdateFinishSizeControl();

    // Masters of variable data.
    int GetTesselOptionNumbers() const;
    bool IsUseTesselJob(int job) const;
    bool IsSplitToRecJob(int job) const;
    int UpdateTesselMasters(int job);
    bool UpdateTesselNames(const KeyValues& names, const String& defaultName);
    bool UpdateTesselControlOptionNames(const String& keyword, const KeyValues& names,
                                        const String& defaultName);

    // ------------------------------------------------------------------ Fields that other classes read and
    // write

    // Fixed by the constructor.
    bool m_bConvert;
    bool m_bBidi;
    CTRL_SCOPE m_Scope;
    QZ_PDL m_qzPDL;
    eLanguage m_qzLang;
    bool m_bMakeReady;

    // From the description. Ranges are in hundredths of a point.
    String m_strPPDName;
    String m_strOEM;
    String m_strDefaultFont;
    bool m_bColorDevice = false;
    String m_strHWMargin;
    String m_strWidthOffset;
    String m_strHeightOffset;
    String m_strOrientation;
    VYXRANGE m_szCoverWidth;
    VYXRANGE m_szCoverHeight;
    bool m_isDynamic0 = false;
    bool m_isDynamic1 = false;
    KeyValues m_szQZSpecialOptions;
    KeyValues m_szQZKeyValues;
    Strings m_szQZShortCutKeys;
    KeyValues m_szPaperDimensions;
    KeyValues m_szShortEdgeFeed;
    KeyValues m_szImageableAreas;
    Strings m_fonts;
    KeyValues m_capAppOptions;

    // From the initialization.
    int m_iBMVersion = 0;
    VYXRANGE m_szBodyWidth;
    VYXRANGE m_szBodyHeight;
    KeyValues m_szMMSettings;
    KeyValues m_szExtraConstraintConditions;
    KeyValues m_szConstraintControlOptions;

    // From the server object, a session or a record.
    bool m_bUpdateTessel = false;
    bool m_bServerPDFSupport = false;
    bool m_bEngineKickout = false;
    bool m_bAPPEEnabled = false;
    bool m_bSPDEnabled = false;
    bool m_bClearCoat = false;
    bool m_bMixedMediaBooklet = false;
    bool m_whiteFirstOptimizer = false;
    bool m_sizeCatalogInUse = false;
    /// 1: the paper catalog has families.
    int m_paperCatalogKind = 0;
    /// Keywords joined by ":", or "NO".
    String m_outputPaperSizeKeys;
    String m_encryptionTexts[2];
    KeyValues m_dynamicServerValues;
    KeyValues m_szCustomPageSizeMaps;
    Strings m_szWatermarks;
    KeyValues m_szCDIHelpKeyValues;
    /// Read when a job is loaded.
    MediaNames m_mediaNames;
    /// The jobs whose values the controls show. New values are checked against these.
    std::vector<int> m_loadedJobs;
    /// Otherwise the model takes any value.
    bool m_checksValues = true;
    /// Nobody may write into the jobs: see Showing.
    bool m_isBeingShown = false;

private:
    friend class JobSnapshot;
    friend class QZParser;

    // Steps of InitControls.
    void InitSizes();
    void InitIcons();
    /// A step of Reset.
    void RestoreMasterOptions();

    /// For each selected job, in order.
    template <typename Action>
    void ForSelectedJobs(Action action) const
    {
        std::vector<int> jobs;
        GetJobSelected(jobs);
        for (const int job : jobs)
            action(job);
    }

    std::unique_ptr<QZGroupControl> m_registry;
    std::unique_ptr<QZIconInfo> m_iconInfo;
    /// Those of the description come first; they are written out at the first question.
    mutable KeyValues m_szLocStrings;
    mutable std::unique_ptr<QZEnglishTexts> m_englishTexts;
    std::unique_ptr<QZLoadError> m_loadError;
    std::vector<QZLoadError> m_loadWarnings;
    bool m_loaded = false;
    bool m_initialized = false;
    bool m_customPrintSizePresent = false;
    /// Controls whose UI type the description fixes.
    std::set<String> m_fixedUITypes;
    /// Options of the controls of variable-data masters, as the description has them.
    std::map<String, KeyValues> m_masterOptions;

    // The conflict record: constraints of its own, since those of the options may go at any time.
    std::unique_ptr<QZConstraint> m_requested;
    std::unique_ptr<QZConstraint> m_conflicting;
    /// In place of the first, where only the printer of the job in conflict has the setting.
    KeyValue m_requestedElsewhere;
    std::map<String, std::vector<std::pair<KeyValue, KeyValue>>> m_sameAsPageSizeConstraints;
    std::unique_ptr<BookletCoverConstraints> m_bookletCoverConstraints;

    std::unique_ptr<QZTrayInfo> m_trayInfo;
    std::unique_ptr<QZCustomSizeInfo> m_customPageSize;
    std::unique_ptr<QZCustomSizeInfo> m_customDocumentSize;
    std::unique_ptr<QZSizeCatalogInfo> m_sizeCatalog;
    std::unique_ptr<QZPaperCatalogBase> m_paperCatalog;
    std::unique_ptr<QZHuevantExpertInfo> m_huevantExpertInfo;
    std::unique_ptr<QZMixedMediaInfo> m_mixedMediaInfo;
    std::unique_ptr<QZMultiJobInfo> m_multiJobInfo;
    std::unique_ptr<QZJobTemplateInfo> m_jobTemplateInfo;
    std::unique_ptr<QZJobTemplateInfo> m_backupJobTemplateInfo;
    std::unique_ptr<QZWatermarkInfo> m_watermarkInfo;
    std::unique_ptr<QZSPDMappingInfo> m_spdMappingInfo;
    std::unique_ptr<QZEnTJMappingInfo> m_enTJMappingInfo;
    std::unique_ptr<QZPadBackCoverInfo> m_padBackCoverInfo;
    std::unique_ptr<QZCoverPageInfo> m_coverPageInfo;
    std::unique_ptr<QZSlipSheetInfo> m_slipSheetInfo;
    std::unique_ptr<JPCustomizationXml> m_customization;

    std::map<int, KeyValues> m_serverPresets;

    // Packages and server-driven controls.
    Strings m_dynamicServerKeys;
    KeyValues m_specialTonerTexts;

    // Color.
    KeyValues m_outProfilesWithId;
    std::map<String, std::unique_ptr<COutProfileData>> m_colorantProfiles;
    std::map<String, KeyValues> m_curvePresets;

    // Group states.
    std::set<String> m_lockedTabs;
    std::set<String> m_hiddenTabs;
    std::set<String> m_defaultLockedTabs;
    std::set<String> m_defaultHiddenTabs;
    /// By the finisher profile of the loaded jobs.
    bool m_isPaperReleased = false;
    bool m_bookletLocked = false;
    bool m_gangupLocked = false;
    bool m_bookletHidden = false;
    bool m_gangupHidden = false;
};
