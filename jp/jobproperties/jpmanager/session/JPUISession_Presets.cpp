// The user's presets, those of the server, and the server's defaults.
#include "ImpositionSnapshot.h"
#include "SessionParts.h"
#include "jp/core/TemplateFiles.h"
#include "jp/jobproperties/JPCC/QZClasses/records/CSPDDataProvider.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZHuevantExpertInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZJobTemplateInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/platform/Paths.h"

using namespace session;

namespace
{
constexpr wchar_t kServerPreset[] = L"SERVER";

/// They belong to the single job: it still has its preset when one of them changes, and keeps them when that
/// is applied again.
// clang-format off
constexpr const wchar_t* kPresetExceptions[] = {
    Key::NumCopies, Key::QZ_COPIES, Key::QZPageRange, Key::Instruct, Key::Notes1, Key::Notes2,
    // Accounts
    Key::DeptPassword, Key::QZAccountNum, Key::QZAccountNumUse, Key::QZAccountType, Key::QZAccountingSystem,
    Key::QZPersAccountCode, Key::QZPersUserID, Key::QZPersUserID2, Key::QZPersUserPWD, Key::QZProjectCode,
    Key::QZProjectPwd, Key::QZDisplayJobTracking, Key::QZAccountSetting, Key::QZAccountShowLast,
    // Logins and protection
    Key::QZServerAuthName, Key::QZUserAuthName, Key::QZUserAuthPwd, Key::JPUserAuthWindows, Key::JPUserAuthGuest,
    Key::QZUserPassword, Key::QZSecuredPasswd, Key::QZLockJob, Key::QZLockJobNum, Key::QZCopyProtectionMode,
    // Where the job goes, and when
    Key::QZDestination, Key::QZMailboxName, Key::QZMailboxNum, Key::QZDocServer, Key::QZDSFileName,
    Key::QZDSPassword, Key::QZDSUserName, Key::VYXPrintTime, Key::Resume,
    // Processing
    Key::QZEngBanner, Key::QZEngineFB, Key::QZPSError, Key::QZRaster, Key::QZRasterEng,
};
// clang-format on

struct ServerPreset {
    KeyValues settings;
    KeyValues imposition;
    KeyValues attributes;

    /// The server has no such preset, or has not answered.
    bool IsMissing() const { return settings.empty() && imposition.empty() && attributes.empty(); }
};

ServerPreset FetchPreset(const JPServer& server, const wxString& name)
{
    ServerPreset preset;
    server.GetServerPresetDataByName(name.wc_str(), preset.settings, preset.imposition, preset.attributes);
    return preset;
}

Strings GetKeysToApply(const QZControlInfo& model, const String& name, TMPLT_TYPE type,
                       const Strings& kept = {})
{
    const QZJobTemplateInfo* presets = model.GetJobTemplateInfo();
    return presets ? presets->GetKeysToApply(kept, presets->GetJobTemplateIndex(name, type), type)
                   : Strings();
}

/// What can be no booklet takes only the rest of a preset: a picture, or a job whose imposition has to stay.
Strings GetBookletKeysThatJobKeeps(const QZControlInfo& model, int job)
{
    bool canBeBooklet = true;
    model.GetJobControlEnabled(job, Key::QZRIPBooklet, canBeBooklet);
    Strings kept;
    if (!canBeBooklet) model.GetSubGroupControls(Key::FPLayout, Key::FPBookletMaker, kept);
    return kept;
}

/// To the one job that is selected.
int ApplyToJob(JPUISession& session, int job, const String& name, TMPLT_TYPE type)
{
    QZControlInfo& model = session.GetModel();
    Strings kept = GetBookletKeysThatJobKeeps(model, job);

    // Finishing sets and tab pages belong to the document, so the user's preset leaves the mixed media alone.
    const String mixedMedia = model.GetMixedMediaKey();
    bool wasEnabled = false;
    const bool protect = type != TMPLT_SERVER && session.IsSequenceFormat(job) &&
                         model.GetControlEnabled(mixedMedia, wasEnabled) == kOk;
    if (protect) {
        model.SetControlEnabled(mixedMedia, false);
        StrUtl::AppendKeys(SettingRules(session).GetKeysThatPartsKeep(job), kept, true);
    }
    const int result = model.ApplyJobTemplate(kept, name, type);
    if (protect) model.SetControlEnabled(mixedMedia, wasEnabled);
    return result;
}

/// A preset may name a medium without its size, or leave that to a document that has another one.
void TakeSizeOfMedium(JPUISession& session, const Strings& ofPreset)
{
    QZControlInfo& model = session.GetModel();
    const String medium = model.GetSetting(Key::QZPCMID);
    const bool hasSize =
        Has(ofPreset, Key::QZPrintSize) && model.GetSetting(Key::QZPrintSize) != kSameAsPageSize;
    if (!Has(ofPreset, Key::QZPCMID) || !IsDefinite(medium) || medium == kNoMedium || hasSize) return;
    KeyValues size;
    if (model.IsPCFamilySupported())
        session.GetPPDValuesForSizeName(medium, model.GetSetting(Key::QZSizeName), size);
    else
        session.GetPaperCatalogItemPPDvalues(medium, size);
    EraseIf(size, [](const KeyValue& setting) {
        return setting.key != kPrintSize.size && setting.key != kPrintSize.customSize;
    });
    if (StrUtl::GetValue(size, kPrintSize.size) != model.GetSetting(kPageSize.size))
        model.SetControlsSettings(size, false, true);
}

/// Those of the session's printer. What follows in the others, their own printer writes.
SettingRules::Memory RememberOwnJobs(JPUISession& session, const Strings& keys)
{
    SettingRules::Memory memory = SettingRules(session).Remember(keys);
    for (const int job : session.GetSelectedJobs())
        if (session.GetJobManager().IsOfOtherPrinter(job)) memory.erase(job);
    return memory;
}

void ConvertDefaultsToUI(const QZControlInfo& model, KeyValues& defaults)
{
    KeyValues mixedMedia;
    model.ConvertJobPropertiesToUI(defaults, mixedMedia, false);
    model.ConvertPCMIdtoPCFMId(defaults);
    // It only says how the window shows the offsets, as for a job that is loaded.
    StrUtl::SetValue(defaults, {model.GetImageShiftUnitKey(), model.GetImageShiftDefaultUnit()});
}
}  // namespace

void JPUISession::LoadJobPresets(const wxString& path)
{
    if (m_model.LoadFile(path) != kOk && platform::Exists(platform::ToPath(path)))
        Fail(UILanguageManager::Localize(L"Some of your presets could not be read."));
}

int JPUISession::ApplyJobTemplate(const String& name, TMPLT_TYPE type, bool again)
{
    const ImpositionSnapshot asTheyWere(*this);
    PresetMark mark;
    const int result = TryJobTemplate(name, type, again, asTheyWere.GetSettings(), mark);
    if (result != kOk)
        asTheyWere.Restore();
    else if (type == TMPLT_SERVER)
        MarkSelectedJobs(name, mark);
    else
        m_model.ResetSelectedJobServerPreset();
    return result;
}

int JPUISession::TryJobTemplate(const String& name, TMPLT_TYPE type, bool again,
                                const JobSnapshot& asTheyWere, PresetMark& mark)
{
    if (type == TMPLT_SERVER)
        if (const int result = CreateJobTemplateServerPreset(name, type, mark); result != kOk) return result;

    KeyValues settings;
    m_model.GetJobTemplateSettings(name, settings, type);
    const Strings kept = GetUiType().driver ? GetKeysThatDriverKeeps(type, again) : Strings();
    const Strings keys = GetKeysToApply(m_model, name, type, kept);
    // Every preset brings its mixed media or none.
    Strings written = keys;
    StrUtl::AppendKeys({Key::QZMMInUse}, written, true);
    const bool mayBringPaper = GetUiType().driver && !Has(keys, Key::QZPrintSize);
    if (mayBringPaper) written.emplace_back(Key::QZPrintSize);
    SettingRules::Memory before = RememberOwnJobs(*this, written);
    if (const int result = WriteJobTemplate(name, type, kept); result != kOk) return result;
    // A paper that no medium of the preset has changed is not the preset's.
    if (mayBringPaper)
        for (auto& [job, settings] : before)
            if (settings.back().value == m_model.GetMultiJobInfo()->GetCompared(Key::QZPrintSize, job))
                settings.pop_back();
    // The job may have kept its entries, whatever the preset says. It also does when somebody chooses back.
    m_model.UpdateMixedMediaInUse();
    const String path = StrUtl::GetValue(settings, Key::QZImposeTemplate);
    if (!GetUiType().driver && type != TMPLT_SERVER && !path.empty()) {
        TemplateFiles::Distrust(path);  // the preset may have been made from a job
        if (!SetJobImposeSetting(path)) return kUnsolved;
    }
    SettingRules(*this).FollowChangesSince(before);
    if (GetUiType().driver && !SolveConflictsOfPreset(keys, again)) return kUnsolved;
    return HasNewPagesThatBinderRefuses(asTheyWere) ? kConstrained : kOk;
}

int JPUISession::WriteJobTemplate(const String& name, TMPLT_TYPE type, const Strings& kept)
{
    if (GetUiType().driver) {
        // What the preset ends, such as mixed media, stands against none of its settings.
        const ChecksSuspended unchecked(m_model);
        const int result = m_model.ApplyJobTemplate(kept, name, type);
        TakeSizeOfMedium(*this, GetKeysToApply(m_model, name, type, kept));
        return result;
    }
    for (const auto& printer : m_jobManager->GetOtherPrinters())
        if (const int failure = printer->ApplyPreset(name, type)) return failure;
    const std::vector<int> jobs = GetSelectedJobs();
    {
        ShownJobs alone(m_model);
        for (const int job : jobs) {
            if (m_jobManager->IsOfOtherPrinter(job)) continue;
            alone.Show({job});
            if (const int failure = ApplyToJob(*this, job, name, type)) return failure;
        }
    }
    // One mapping of media and output bins cannot speak for several jobs.
    if (jobs.size() > 1) m_model.ResetSPDMappingToServerDefault();
    return kOk;
}

Strings JPUISession::GetKeysThatDriverKeeps(TMPLT_TYPE type, bool again)
{
    Strings kept = GetLocksOfSelectedJob();
    // The size of the document is the printing application's, not that of the server's preset.
    if (type == TMPLT_SERVER)
        StrUtl::AppendKeys(
            {kPageSize.size, kPageSize.customSize, kUserPageSize.size, kUserPageSize.customSize}, kept, true);
    for (const int job : GetSelectedJobs()) {
        StrUtl::AppendKeys(SettingRules(*this).GetKeysThatPartsKeep(job), kept, true);
        StrUtl::AppendKeys(GetBookletKeysThatJobKeeps(m_model, job), kept, true);
    }
    if (again) kept.insert(kept.end(), std::begin(kPresetExceptions), std::end(kPresetExceptions));
    return kept;
}

/// The preset's settings go together, but the job may have others that stand against them. False when the
/// user keeps those, who is not asked while the window opens.
bool JPUISession::SolveConflictsOfPreset(const Strings& keys, bool again)
{
    CreateOrRemoveConstraintsFromSameAsPageSize(false);
    Strings ofPreset = keys;
    // Which size that is, the document says.
    if (m_model.GetSetting(Key::QZPrintSize) == kSameAsPageSize)
        StrUtl::DeleteKey(ofPreset, Key::QZPrintSize);
    const auto hasConflict = [&](const String& key) {
        const ConstraintsSuspended amongThemselves(m_model, ofPreset);
        return IsInConflict({key, m_model.GetSetting(key)});
    };
    // What solves it has to go with the rest of the preset, too.
    return std::all_of(keys.begin(), keys.end(), [&](const String& key) {
        return !hasConflict(key) || (!again && GetMainUI().OpenConstraintDlg(nullptr));
    });
}

int JPUISession::DeleteJobTemplate(const String& name, TMPLT_TYPE type)
{
    const int result = m_model.DeleteJobTemplate(name, type);
    if (result == kOk) m_model.ResetSelectedJobServerPreset();
    return result;
}

bool JPUISession::EndsPreset(const Strings& changes)
{
    return AnyOf(changes, [](const String& keyword) {
        return std::find(std::begin(kPresetExceptions), std::end(kPresetExceptions), keyword) ==
               std::end(kPresetExceptions);
    });
}

/// As after a change by hand, or a driver would apply the preset over what the host has set.
void JPUISession::EndPresetForHost(const JobSnapshot& before)
{
    if (!EndsPreset(before.GetChanges())) return;
    const auto hasServerPreset = [this](int job) { return GetServerPresetOfJob(job).has_value(); };
    if (AnyOf(GetSelectedJobs(), hasServerPreset)) m_model.ResetSelectedJobServerPreset();
    GetMainUI().EndPreset();
}

/// In a driver also the size of the document, which is the printing application's.
Strings JPUISession::GetLocksOfSelectedJob() const
{
    const std::vector<int> jobs = GetSelectedJobs();
    if (jobs.empty()) return {};
    Strings locks = m_jobManager->GetLocks(jobs.front());
    bool isSizeOpen = true;
    m_model.GetJobControlEnabled(jobs.front(), kPageSize.size, isSizeOpen);
    if (GetUiType().printingDriver && !isSizeOpen)
        locks.insert(locks.end(),
                     {kPageSize.size, kPageSize.customSize, kUserPageSize.size, kUserPageSize.customSize,
                      m_model.GetCustomDocumentSizeWidthKey(), m_model.GetCustomDocumentSizeHeightKey()});
    return locks;
}

void JPUISession::DeleteLockedKeysFromSet(Strings& keywords) const
{
    for (const String& locked : GetLocksOfSelectedJob())
        StrUtl::DeleteKey(keywords, locked);
}

void JPUISession::DeleteLockedKeysFromSet(KeyValues& settings) const
{
    for (const String& locked : GetLocksOfSelectedJob())
        StrUtl::DeleteSet(settings, locked, false);
}

// ---------------------------------------------------------------------- Server presets

void JPUISession::GetServerPresetNamesList(Strings& names, bool firstDevice) const
{
    m_server.GetServerPresetNamesList(names, firstDevice ? 0 : m_iDevIndex);
}

bool JPUISession::AddServerPreset(const String& name)
{
    const std::vector<int> jobs = GetSelectedJobs();
    return jobs.size() == 1 && m_server.AddServerPreset(*m_jobManager->GetJob(jobs.front()), jobs.front(),
                                                        name.wc_str(), m_model);
}

int JPUISession::CreateJobTemplateServerPreset(const String& name, TMPLT_TYPE type, PresetMark& mark)
{
    if (GetUiType().takesPresetLocks) return CreateLockedServerPreset(name, type, mark);

    ServerPreset preset = FetchPreset(m_server, name);
    if (preset.IsMissing()) return kFailed;

    String imposeTemplate;
    if (GetUiType().driver) {
        CSPDDataProvider::RemoveTabKeysFromJobSettings(preset.settings);
        OverWriteExceptionsFromDriver(preset.settings);
    } else {
        if (SetImposeTemplatePath(name, preset.imposition))
            imposeTemplate = StrUtl::GetValue(preset.imposition, WithoutStar(Key::QZImposeTemplate));
        StrUtl::AppendSets(preset.imposition, preset.settings, false);
    }

    const int result = m_model.CreateJobTemplateFromSettings(name, mark.timeStamp, preset.settings, {},
                                                             preset.imposition, preset.attributes, type);
    if (result != kOk) return result;
    return SetJobImposeSetting(imposeTemplate) ? kOk : kUnsolved;
}

int JPUISession::CreateLockedServerPreset(const String& name, TMPLT_TYPE type, PresetMark& mark)
{
    ServerPreset preset;
    KeyValues lockedSettings;
    KeyValues lockedImposition;
    m_server.GetServerPresetLockedDataByName(name.wc_str(), preset.settings, lockedSettings,
                                             preset.imposition, lockedImposition, preset.attributes);
    for (const KeyValues* part : {&lockedSettings, &preset.imposition, &lockedImposition})
        StrUtl::AppendSets(*part, preset.settings, false);
    if (preset.IsMissing()) return kFailed;

    const int result =
        m_model.CreateJobTemplateFromSettings(name, mark.timeStamp, preset.settings, {}, preset.imposition,
                                              preset.attributes, lockedSettings, lockedImposition, type);
    if (result != kOk) return result;

    StrUtl::AppendSets(lockedImposition, lockedSettings, false);
    AddStars(lockedSettings);
    mark.locks = KeysOf(lockedSettings);
    return kOk;
}

void JPUISession::MarkSelectedJobs(const String& presetName, const PresetMark& mark)
{
    m_model.SetControlsLocks(mark.locks, true, true);
    const KeyValues identity = {{Attribute::PresetName, presetName},
                                {Attribute::PresetModified, mark.timeStamp},
                                {Attribute::PresetType, kServerPreset}};
    for (const int job : GetSelectedJobs())
        m_model.UpdateJobServerPreset(job, identity);
}

/// The copies are the printing application's, not the preset's.
void JPUISession::OverWriteExceptionsFromDriver(KeyValues& settings) const
{
    if (const JPJob* job = GetFirstSelectedJob()) {
        const String key = WithoutStar(Key::NumCopies);
        StrUtl::SetValues({KeyValue(key, StrUtl::GetValue(job->m_szSettings, key))}, settings);
    }
}

bool JPUISession::IsServerPresetUpdated(const wxString& name, const wxString& timeStamp) const
{
    return StrUtl::GetValue(FetchPreset(m_server, name).attributes, L"resman timestamp modified") !=
           timeStamp;
}

std::optional<KeyValue> JPUISession::GetServerPresetOfJob(int job) const
{
    KeyValues identity;
    m_model.RetrieveJobServerPreset(job, identity);
    if (!SameNoCase(StrUtl::GetValue(identity, Attribute::PresetType), kServerPreset)) return std::nullopt;
    return KeyValue(StrUtl::GetValue(identity, Attribute::PresetName),
                    StrUtl::GetValue(identity, Attribute::PresetModified));
}

bool JPUISession::IsJobsServerPresetSame(wxString& name, wxString& timeStamp) const
{
    const std::optional<KeyValue> first = GetServerPresetOfJob(0);
    if (!first) return false;
    for (int job = 1; job < m_jobManager->GetJobCount(); ++job) {
        const std::optional<KeyValue> other = GetServerPresetOfJob(job);
        if (!other || other->key != first->key) return false;
    }
    name = first->key;
    timeStamp = first->value;
    return true;
}

// ---------------------------------------------------------------------- Defaults

KeyValues JPUISession::ApplyDefaults(bool factory)
{
    KeyValues defaults = factory ? GetFactoryDefaults() : GetHoldQueueDefaults();
    if (GetUiType().driver) DeleteLockedKeysFromSet(defaults);
    QZControlInfo::DeleteDerivedSettings(defaults);
    for (const auto& printer : m_jobManager->GetOtherPrinters())
        printer->ApplyDefaults(factory);

    const SettingRules rules(*this);
    const SettingRules::Memory before = RememberOwnJobs(*this, KeysOf(defaults));
    {
        ShownJobs alone(m_model);
        for (const auto& [job, former] : before) {
            alone.Show({job});
            KeyValues ofJob = defaults;
            for (const String& key : SettingRules(*this).GetKeysThatPartsKeep(job))
                StrUtl::DeleteSet(ofJob, key, false);
            // The session has brought them into the model's form.
            m_model.SetControlsSettings(ofJob, false, false);
            if (!IsSequenceFormat(job)) m_model.ResetMixedMedia(kSelectedJobs, false);
            m_model.ResetSPDMappingToServerDefault();
            m_model.ResetPadBackCoverToServerDefault();
            m_model.ResetCoverPageToServerDefault();
            m_model.ResetSlipSheetToServerDefault();
            m_model.UpdateFinishSizeControl();
        }
    }
    SetJobImposeSetting({});
    m_model.ResetSelectedJobServerPreset();
    rules.FollowChangesSince(before);
    return defaults;
}

KeyValues JPUISession::GetFactoryDefaults() const
{
    KeyValues defaults = m_server.GetServerDefaults(m_iDevIndex);
    KeyValues color;
    m_server.GetColorKeysFactoryDefaultValues(m_iDevIndex, color);
    m_model.ConvertSystemKeyToPPDKey(color);
    for (const KeyValue& setting : color)
        StrUtl::SetValue(defaults, setting);

    m_model.ConvertPCMIdtoPCFMId(defaults);
    m_model.ConvertQZUserPageSizetoPageSize(defaults);
    ConvertDefaultsToUI(m_model, defaults);
    String byMedium = GetAttribute(defaults, Key::USEMIXEDMEDIA);
    if (byMedium.empty()) byMedium = StrUtl::GetValue(defaults, Key::USEMIXEDMEDIA);
    if (byMedium == L"ON")
        if (const QZHuevantExpertInfo* colors = m_model.GetHuevantExpertInfo())
            StrUtl::SetValue(defaults, {Key::QZOutProfile, colors->GetMediaDefinedOutputProfile().key});
    return defaults;
}

KeyValues JPUISession::GetHoldQueueDefaults() const
{
    KeyValues defaults = m_server.GetServerDefaults(m_iDevIndex);
    const Strings others = {Key::QZPrintSize, m_model.GetCustomPageSizeHeightKey(),
                            m_model.GetCustomPageSizeWidthKey()};
    EraseIf(defaults,
            [&](const KeyValue& setting) { return IsPageSizeKey(setting.key) || Has(others, setting.key); });
    KeyValues queue;
    m_server.GetHoldQueueAttributes(queue);
    for (const KeyValue& setting : queue)
        StrUtl::SetOrAppend(defaults, setting);

    m_model.ConvertPCMIdtoPCFMId(defaults);
    m_model.ConvertQZUserPageSizetoPageSize(defaults);
    m_model.GetSettingsWithPageSizeAndOutputPaperSizeKey(defaults, false);
    ConvertDefaultsToUI(m_model, defaults);
    return defaults;
}
