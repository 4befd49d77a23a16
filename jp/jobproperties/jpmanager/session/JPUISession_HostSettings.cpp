// Hosts with an interface of their own read, write and save the settings of a job.
#include "SessionParts.h"
#include "jp/core/Numbers.h"
#include "jp/core/TemplateFiles.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/HostRange.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/JobFormItems.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMSetting.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ForeignSettings.h"
#include "jp/jobproperties/JPCC/QZClasses/services/JobPaper.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/TrimSizes.h"
#include "jp/jobproperties/finishing/JobBook.h"
#include "jp/jobproperties/jpmanager/MixedMediaPanel.h"
#include "jp/jobproperties/jpmanager/rules/BookletCover.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/jpmanager/rules/JobEntries.h"
#include "jp/jobproperties/jpmanager/rules/OneJobAtATime.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/rules/SheetPaper.h"

using namespace session;

namespace
{
/// In place of a keyword: all of them.
constexpr wchar_t kEveryKeyword[] = L"*QZ";
constexpr wchar_t kLogicalPrinter[] = L"LP path";

/// Whether a job has such entries only they can say.
bool ClaimsEntries(const KeyValue& setting)
{
    return setting.value == kTrue && IsOneOf(setting.key, {Key::QZMMInUse, Key::QZSubsetFinishingInUse});
}

/// What a job has of its entries, and of the inks in its printer. Hosts read it, but it is no setting.
bool IsDerived(const KeyValue& setting)
{
    return IsOneOf(setting.key, {Key::QZMMInUse, Key::QZSubsetFinishingInUse}) ||
           (setting.value == kNone && IsOfEntriesAlone(setting.key)) ||
           QZControlInfo::IsInstalledInk(setting.key);
}

/// A job that came with parts that are finished apart takes nothing from a plain one that would change their
/// sheets. Where the host itself has defined the parts, the list may be older than they are.
void KeepParts(JPUISession& session, int job, KeyValues& ofPlainJob)
{
    const JPJob* found = session.GetJobManager().GetJob(job);
    if (!found || GetAttribute(found->m_szSettings, Key::QZSubsetFinishingInUse) != kTrue) return;
    for (const String& key : SettingRules(session).GetKeysThatPartsKeep(job))
        StrUtl::DeleteSet(ofPlainJob, key, false);
}

/// Whoever changes a detail of an imposition writes back what he has read of it, which is not all.
void KeepUnread(const JPJob& job, KeyValues& written)
{
    const KeyValues imposition = job.GetExtraSettings();
    const String file = GetAttribute(written, Key::QZTemplatePath);
    const bool isSame =
        GetAttribute(written, Attribute::ImposeLayout) == GetAttribute(imposition, Attribute::ImposeLayout) &&
        (file.empty() || file == GetAttribute(job.m_szSettings, Key::QZTemplatePath) ||
         file == GetAttribute(job.m_szExtraSettings, Key::QZTemplatePath));
    if (!isSame) return;
    const auto keep = [&](const KeyValue& present) {
        if (!WithStar(present.key).StartsWith(Key::QZImp) && !HasKey(written, present.key))
            written.push_back(present);
    };
    std::for_each(imposition.begin(), imposition.end(), keep);
    for (const KeyValue& present : job.m_szSettings)
        if (IsOfImposition(present.key)) keep(present);
}

void NameCustomSize(const QZControlInfo& model, KeyValues& settings)
{
    const int size = StrUtl::FindKey(settings, Key::PageSize, false);
    if (size < 0 || !model.IsValidCustomSizeSetting(settings[size].value)) return;
    StrUtl::SetOrAppend(settings, {kPageSize.customSize, settings[size].value});
    settings[size].value = kPageSize.customOption;
}

/// For a driver, the page size is that of the document.
bool IsPossibleSize(const QZControlInfo& printer, const KeyValue& customSize)
{
    const bool ofDocument =
        customSize.key != printer.GetCustomPaperSizeKey() && printer.m_Scope == SCOPE_DRIVER;
    return ofDocument ? printer.IsValidCustomDocumentSizeSetting(customSize.value)
                      : printer.IsValidCustomSizeSetting(customSize.value);
}

/// The job's booklet would be saved without it; and a bound book is never without its cover.
bool IsEndedByBooklet(const JPUISession& session, const KeyValue& setting)
{
    const bool endsCover = setting == KeyValue(Key::QZBookCoverEnabled, kFalse);
    return AnyOf(session.GetSelectedJobs(), [&](int job) {
        if (endsCover && IsWrapCoverBook(session.GetModel().GetSetting(Key::QZRIPBooklet, job))) return true;
        return AnyOf(GetSettingsEndedByBooklet(session.GetModel(), job), [&](const KeyValue& standard) {
            return standard.key == setting.key && standard.value != setting.value;
        });
    });
}

/// Pages that are finished apart, and pages that are tabs, only the host's dialogs can give up.
bool KeepsEntries(const JPUISession& session, const KeyValue& setting)
{
    const QZControlInfo& model = session.GetModel();
    const bool hasDialogs = session.GetJobManager().m_bPICUI;
    return setting == KeyValue(Key::QZMMInUse, kFalse) && AnyOf(session.GetSelectedJobs(), [&](int job) {
               bool enabled = true;
               model.GetJobControlEnabled(job, setting.key, enabled);
               return !enabled && !hasDialogs && model.GetSetting(setting.key, job) == kTrue;
           });
}

/// Hosts set back what they have read. It changes nothing, whatever the printer says of it by now, and keeps
/// nothing else from having its consequences.
KeyValues GetChanges(const JPUISession& session, int job, KeyValues settings)
{
    KeyValues present;
    KeyValues mixedMedia;
    session.GetJobManager().GetJobPropertiesFromUI(job, present, mixedMedia, false, false);
    session.GetModel().ConvertQZUserPageSizetoPageSize(present);
    const String size = StrUtl::GetValue(settings, kPageSize.size);
    // A folded booklet would begin with a cover.
    if (IsSaddleBooklet(StrUtl::GetValue(settings, Key::QZRIPBooklet)) &&
        !IsSaddleBooklet(StrUtl::GetValue(present, Key::QZRIPBooklet)))
        StrUtl::DeleteSet(present, Key::QZBookCoverEnabled, false);
    // Beside a size of its own a family reads as no medium, but only who names it with that wants to keep it.
    const String family = StrUtl::GetValue(present, Key::QZPCMGID);
    if (IsMedium(family) && StrUtl::GetValue(settings, Key::QZPCMGID) != family &&
        StrUtl::GetValue(present, Key::QZPCMID) == kNoMedium)
        StrUtl::SetOrAppend(present, {Key::QZPCMID, family});
    // That of a cover reads as the medium that it is in its size.
    KeyValue ofCover(Key::QZCoverSizePCMID);
    session.GetPCFMIdFromPCMId(StrUtl::GetValue(present, ofCover.key), ofCover.value);
    if (IsMedium(ofCover.value) && StrUtl::FindKeyValue(settings, ofCover) >= 0) {
        StrUtl::SetOrAppend(present, ofCover);
        // It was read before its size was known.
        const KeyValue anySize(Key::QZCoverSizePCSizeName, kNoMedium);
        EraseIf(settings, [&](const KeyValue& setting) { return setting == anySize; });
    }
    EraseIf(settings, [&](const KeyValue& setting) { return StrUtl::FindKeyValue(present, setting) >= 0; });
    // All custom sizes are the same option.
    if (IsOneOf(size, {L"", kPageSize.customOption}) &&
        session.GetModel().IsValidCustomSizeSetting(StrUtl::GetValue(settings, kPageSize.customSize)))
        StrUtl::SetOrAppend(settings, {kPageSize.size, kPageSize.customOption});
    return settings;
}

/// A new bound book begins with a cover of its own, which the medium that is named with it then replaces.
KeyValues TakeMediumOfBook(const JPUISession& session, KeyValues& settings)
{
    const std::vector<int> jobs = session.GetSelectedJobs();
    if (jobs.empty() || !IsWrapCoverBook(StrUtl::GetValue(settings, Key::QZRIPBooklet))) return {};
    KeyValues medium = GetChanges(session, jobs.front(), settings);
    if (!HasKey(medium, Key::QZRIPBooklet)) return {};
    EraseIf(medium, [](const KeyValue& setting) {
        return !IsOneOf(setting.key, {Key::QZCoverSizePCMID, Key::QZCoverSizePCSizeName});
    });
    EraseIf(settings, [&](const KeyValue& setting) { return HasKey(medium, setting.key); });
    return medium;
}

bool HasNewPaper(const QZControlInfo& model, int job, const JobSnapshot& before)
{
    const Strings ofPaper = {GetPaperOfJob(model, job, {}).key, model.GetCustomPaperSizeKey(),
                             model.GetCustomPageSizeWidthKey(), model.GetCustomPageSizeHeightKey()};
    return AnyOf(before.GetChanges(job), [&](const String& key) { return Has(ofPaper, key); });
}

/// The window offers a job that is trimmed on three sides no other paper.
bool HasNewPaperThatTrimmerRefuses(const JPUISession& session, const JobSnapshot& before)
{
    const QZControlInfo& model = session.GetModel();
    return AnyOf(session.GetSelectedJobs(), [&](int job) {
        return model.GetSetting(Key::QZTrimmerCrossProcess, job) == kTrue &&
               !GetPaperToTrim(model, job).key.empty() && HasNewPaper(model, job, before);
    });
}

/// The window asks before a job gets another paper, since the trimmer does not take its own.
bool LosesPaperToTrimmer(const JPUISession& session, const KeyValues& named)
{
    return StrUtl::GetValue(named, Key::QZTrimmerCrossProcess) == kTrue &&
           AnyOf(session.GetSelectedJobs(),
                 [&](int job) { return !GetPaperToTrim(session.GetModel(), job).key.empty(); });
}

/// An imposition was made for the sheets that the job has. Only who names their size resizes them.
bool ResizesImposedSheets(const JPUISession& session, const KeyValues& ofMedium)
{
    return HasKey(ofMedium, session.GetModel().GetPaperSizeKey()) &&
           AnyOf(session.GetSelectedJobs(), [&](int job) {
               return session.IsImposedJob(job) &&
                      !SheetPaper(session, ofMedium, job).IsAsLargeAs(kSameAsPageSize);
           });
}

void DropFinishingSets(QZControlInfo& model)
{
    const KeyValue every(String(), L"-1");
    if (QZMixedMediaInfo* mixedMedia = model.GetMixedMediaInfo()) mixedMedia->SetFinishRanges({every, every});
    model.UpdateMixedMediaInUse();
}

enumMMSettingType GetInsertionKind(const String& type)
{
    if (type == L"Tab") return MM_TAB_INSERT;
    return type == L"Blank" ? MM_BLANK_INSERT : MM_NONE;
}
}  // namespace

bool JPUISession::SetPICJobSetting(const wchar_t* jobId, const KeyValue& setting)
{
    if (!jobId || SwitchForHost(setting)) return false;
    return ForHostsJob(jobId, [&](JPUISession& own) { return own.SetPICSetting(setting); });
}

/// Of several jobs the id names one; a job that is alone needs none. That of another printer is changed in
/// its own session.
bool JPUISession::ForHostsJob(const wchar_t* jobId, const std::function<bool(JPUISession&)>& change)
{
    if (!jobId) return false;
    if (m_jobManager->GetJobCount() < 2) return change(*this);
    const int job = m_jobManager->GetJobIndex(jobId);
    return job >= 0 && ForJob(job, change);
}

bool JPUISession::ForJob(int job, const std::function<bool(JPUISession&)>& change)
{
    OtherPrinter* printer = m_jobManager->FindOtherPrinter(job);
    const auto run = [&] { return printer ? printer->Change(job, change) : change(*this); };
    const std::vector<int> selected = GetSelectedJobs();
    if (selected == std::vector<int>{job}) return run();

    // What the host's dialogs have edited reaches its job only when that is saved.
    std::optional<JobSnapshot> edited;
    if (std::count(selected.begin(), selected.end(), job) == 0) edited.emplace(m_model);
    bool isChanged = false;
    {
        const ShownJobs shown(m_model, {job});
        isChanged = run();
    }
    if (edited) edited->Restore();
    return isChanged;
}

bool JPUISession::SetPICSetting(const KeyValue& setting)
{
    const std::vector<int> jobs = GetSelectedJobs();
    if (!jobs.empty() && GetChanges(*this, jobs.front(), {setting}).empty()) return true;
    if (!MayHostSet(setting) || ClaimsEntries(setting) || QZControlInfo::IsInstalledInk(setting.key))
        return false;
    if (setting.key == kPageSize.size || setting.key == kUserPageSize.size)
        return SetPICPageSize(setting.value);
    if (setting.key == Key::QZImposeTemplate && setting.value != m_model.GetSetting(setting.key))
        TemplateFiles::Trust(setting.value);
    if (setting.key != Key::QZMMInsType) {
        if (!m_model.FindSettingControl(setting.key)) return false;
        KeyValues written = {setting};
        m_model.ConvertPCMIdtoPCFMId(written);
        m_model.ConvertSettingToUI(written.front().key, written.front().value);
        if (setting.key == Key::QZPCMID) PrepareFamilyOf(*this, setting.value);
        return IsPossible(setting) && !IsEndedByBooklet(*this, written.front()) && FollowHost({setting}, [&] {
                   return SetOrSolveInEachJob(*this, {setting.key, written.front().value}, GetPICParentWnd());
               });
    }

    MixedMediaPanel* panel = GetMixedMediaUI();
    return panel && panel->SetPreType(GetInsertionKind(setting.value)) >= 0;
}

/// What a choice in the window entails, a host's does too; what the same call names holds. `isTaken` is asked
/// once all has followed.
bool JPUISession::FollowHost(KeyValues named, const std::function<bool()>& write,
                             const std::function<bool()>& isTaken)
{
    // Who names a medium of a family has named its size; the family alone leaves that to the booklet.
    KeyValue sizeOfCover(Key::QZCoverSizePCSizeName);
    if (m_model.IsPCFamilySupported() && HasKey(named, Key::QZCoverSizePCMID) &&
        !HasKey(named, sizeOfCover.key))
        sizeOfCover.value = GetSizeNameOfMember(m_model, StrUtl::GetValue(named, Key::QZCoverSizePCMID));
    if (IsMedium(sizeOfCover.value)) named.push_back(sizeOfCover);
    const JobSnapshot asTheyWere(m_model);
    const SettingRules rules(*this);
    SettingRules::Memory before = rules.Remember(KeysOf(named));
    const auto giveUp = [&] {
        rules.RenewOffers(asTheyWere.Restore());
        return false;
    };
    if (!write() || LosesPaperToTrimmer(*this, named)) return giveUp();
    if (!sizeOfCover.value.empty()) m_model.SetControlSetting(sizeOfCover.key, sizeOfCover.value);
    for (const auto& [medium, sizeName] :
         {std::pair(Key::QZPCMID, Key::QZSizeName), {Key::QZCoverSizePCMID, Key::QZCoverSizePCSizeName}})
        if (!ComesInSize(m_model.GetSetting(medium), StrUtl::GetValue(named, sizeName))) return giveUp();
    for (const KeyValue& setting : named) {
        m_model.GetMultiJobInfo()->KeepChoice(setting);
        if (!m_model.FindSettingControl(setting.key)) continue;
        for (const int job : GetSelectedJobs())
            m_model.GetMultiJobInfo()->SetOnOwnPrinter(job, setting);
    }
    if (StrUtl::GetValue(named, Key::QZMMInUse) == kFalse) DropEntries();
    if (StrUtl::GetValue(named, Key::QZSubsetFinishingInUse) == kFalse) DropFinishingSets(m_model);
    if (const KeyValues properties = GetPropertiesOfMedium(named); !properties.empty()) {
        if (ResizesImposedSheets(*this, properties)) return giveUp();
        for (const auto& [job, settings] : rules.Remember(KeysOf(properties)))
            StrUtl::AppendSets(settings, before[job], true);
        EnablePCRelatedControls();
        if (ApplyCatalogSettings(properties, true) < 0) return giveUp();
    }
    rules.FollowChangesSince(before);
    if (isTaken && !isTaken()) return giveUp();
    for (const int job : GetSelectedJobs())
        if (const auto book = JobBook::Find(m_model, job))
            for (const KeyValue& length : book->GetDerivedLengths())
                if (!HasKey(named, length.key)) m_model.SetJobControlSetting(job, length);
    const Strings ofCover = {Key::QZBookCoverSize, Key::QZCoverSizePCMID, Key::QZCoverSizePCSizeName};
    const Strings changes = asTheyWere.GetChanges();
    const bool hasNewCover = AnyOf(ofCover, [&](const String& key) { return HasKey(named, key); }) &&
                             AnyOf(ofCover, [&](const String& key) { return Has(changes, key); });
    const BookletCover cover(*this);
    const String coverSize = m_model.GetSetting(Key::QZBookCoverSize);
    const SheetPaper medium(*this, {{Key::QZPCMID, m_model.GetSetting(Key::QZCoverSizePCMID)},
                                    {Key::QZSizeName, m_model.GetSetting(Key::QZCoverSizePCSizeName)}});
    // A family that is named alone may have no size that goes around the pages.
    const SheetPaper pages(*this, {{m_model.GetPaperSizeKey(), kSameAsPageSize}});
    const bool goesAround = sizeOfCover.value != kNoMedium || !cover.IsDefined() ||
                            medium.GetSettingsOfMedium().empty() ||
                            !pages.FindSizeNameAround(medium.GetMedium()).empty();
    const bool fitsCover =
        !hasNewCover ||
        (cover.CanHaveSize(coverSize) && goesAround &&
         (!cover.IsWrapped() || medium.KeepsMedium({{m_model.GetPaperSizeKey(), coverSize}})));
    if (!fitsCover || HasNewPagesThatBinderRefuses(asTheyWere) ||
        HasNewPaperThatTrimmerRefuses(*this, asTheyWere))
        return giveUp();
    EndPresetForHost(asTheyWere);
    return true;
}

/// True also where no family or no size is named.
bool JPUISession::ComesInSize(const String& medium, const String& sizeName) const
{
    if (!m_model.IsPCFamilySupported() || !IsMedium(medium) || !IsMedium(sizeName)) return true;
    String family = medium;
    String member;
    GetPCFMIdFromPCMId(medium, family);
    GetPCMidForSizeName(family, sizeName, member);
    return !member.empty();
}

/// With them a job would still have mixed media; the cover of a booklet is none. While dialogs are prepared,
/// their jobs have the switch disabled, but the host may end it.
void JPUISession::DropEntries()
{
    if (!m_model.GetMixedMediaInfo()) {
        m_model.ResetMixedMedia(kSelectedJobs, false);
        return;
    }
    JobEntries entries(m_model);
    for (const int job : GetSelectedJobs()) {
        MMSettingData mixedMedia = *entries.Find(job);
        MMEntries covers = mixedMedia.m_entries;
        EraseIf(covers, [](const QZMMSetting& entry) { return !IsBookletCover(entry); });
        mixedMedia.ClearSettings(true);
        mixedMedia.m_entries.insert(mixedMedia.m_entries.begin(), covers.begin(), covers.end());
        entries.Set(job, mixedMedia);
    }
    entries.Show();
    m_model.UpdateMixedFinishingInUse();
}

/// A book that came with such pages keeps them.
bool JPUISession::HasNewPagesThatBinderRefuses(const JobSnapshot& before) const
{
    return AnyOf(GetSelectedJobs(), [&](int job) {
        const KeyValue paper = GetPaperOfJob(m_model, job, {});
        const bool isCustom = m_model.IsCustomPageSizeSetting(paper);
        return JobBook::Refuses(m_model, job,
                                isCustom ? m_model.GetCustomPageSizeSetting(job) : paper.value) &&
               (HasNewPaper(m_model, job, before) || Has(before.GetChanges(job), Key::QZRIPBooklet));
    });
}

/// Of the medium that a host has named, but for what it has named itself: where that differs, it ends the
/// medium, as it would afterwards. In another size, a family's medium is another one.
KeyValues JPUISession::GetPropertiesOfMedium(const KeyValues& named) const
{
    const bool isNamed = HasKey(named, Key::QZPCMID);
    KeyValues present = {{Key::QZPCMID, m_model.GetSetting(Key::QZPCMID)}};
    if (!isNamed) present.emplace_back(Key::QZSizeName, m_model.GetSetting(Key::QZSizeName));
    // A size that is named by that comes from the medium.
    if (!isNamed && !IsMedium(StrUtl::GetValue(named, Key::QZSizeName)))
        present.emplace_back(m_model.GetPaperSizeKey(), m_model.GetSetting(m_model.GetPaperSizeKey()));
    const SheetPaper paper(*this, present);
    if (paper.GetMedium().empty() || !(isNamed || m_model.IsPCFamilySupported()) ||
        StrUtl::GetValue(named, Key::QZSizeName) == kCustomSizeName)
        return {};
    KeyValues properties =
        paper.Complete(named, KeysOf(paper.GetSettingsOfMedium()), m_server.m_bAllowCustomSizeWithPC);
    EraseIf(properties, [&](const KeyValue& property) {
        return (HasKey(named, property.key) && property.key != Key::QZSizeName &&
                property != KeyValue(Key::QZPCMID, kNoMedium)) ||
               property == KeyValue(m_model.GetCustomPaperSizeKey(), kNoCustomSize);
    });
    return properties;
}

/// What the window shows read-only stays as it is. The insertion type prepares the host's next entry.
bool JPUISession::MayHostSet(const KeyValue& setting) const
{
    const String& keyword = setting.key;
    if (KeepsEntries(*this, setting)) return false;
    if (keyword != Key::QZMMInsType && IsOfEntriesAlone(keyword)) return false;
    return !AnyOf(GetSelectedJobs(), [&](int job) {
        const JPJob* found = m_jobManager->GetJob(job);
        return found && found->IsControlDisabled(keyword, true, false);
    });
}

/// False for a value that the printer cannot take. Numbers are as the server has them.
bool JPUISession::IsPossible(const KeyValue& setting) const
{
    if (!IsDefinite(setting.value) || IsNameOnServer(setting.key)) return true;
    // The server may have media that the session has not heard of yet.
    long medium = 0;
    if (IsOneOf(setting.key, {Key::QZPCMID, Key::QZCoverSizePCMID})) return setting.value.ToLong(&medium);
    if (setting.key == kPageSize.customSize || setting.key == kPrintSize.customSize)
        return setting.value == kNoCustomSize || IsPossibleSize(m_model, setting);
    KeyValue own = setting;
    m_model.ConvertSettingToUI(own.key, own.value);
    return !IsMissingOption(m_model, own) && !IsOutOfRange(m_model, own);
}

/// False for a plain setting.
bool JPUISession::SwitchForHost(const KeyValue& request)
{
    const bool on = request.value == kTrue;
    wxString keyword;
    if (request.key.EndsWith(L"|Enable", &keyword)) {
        m_model.SetControlEnabled(keyword, on);
    } else if (request.key.EndsWith(L"|ConstraintEnable", &keyword)) {
        // Holds until the host says otherwise.
        if (keyword == kEveryKeyword)
            m_model.m_checksValues = on;
        else
            SetConstraintsForSession(keyword, on);
    } else if (request.key == Key::SelectImposeTemplate) {
        SelectImposeTemplate(on);
    } else {
        return false;
    }
    return true;
}

/// An option, the lengths of a custom size, or nothing for the size of the document.
bool JPUISession::SetPICPageSize(const String& size)
{
    String wanted = size.empty() ? GetJobDocumentSize(kSelectedJobs) : size;
    // That option stands for the lengths that it shows.
    if (wanted == kPageSize.customOption || wanted == kUserPageSize.customOption)
        wanted = m_model.GetCustomPageSizeSetting(kSelectedJobs);
    String name;
    const bool custom = !wanted.empty() && m_model.GetControlOptionName(Key::PageSize, wanted, name) < 0;
    if (custom && !size.empty() && !m_model.IsValidCustomSizeSetting(wanted)) return false;
    const KeyValue setting(Key::PageSize, custom ? String(kPageSize.customOption) : wanted);
    return FollowHost({setting}, [&] {
        if (!SetOrSolveInEachJob(*this, setting, GetPICParentWnd())) return false;
        m_model.SetCustomSize(setting, wanted);
        return true;
    });
}

KeyValues JPUISession::TakeHostsList(const std::vector<int>& jobs, KeyValues settings)
{
    TakePageSizeOfHost(m_model, settings);
    if (StrUtl::GetValue(settings, Key::QZSubsetFinishingInUse) == kFalse)
        for (const int job : jobs)
            KeepParts(*this, job, settings);
    EraseIf(settings, IsDerived);
    return settings;
}

bool JPUISession::SetPICJobProperties(const wchar_t* jobId, const SDMKeyValueList* settings,
                                      bool& interactive)
{
    return ForHostsJob(jobId, [&](JPUISession& own) {
        return own.SetPICSettings(own.TakeHostsList(own.GetSelectedJobs(), ToKeyValues(settings)),
                                  interactive);
    });
}

bool JPUISession::SetPICSettings(KeyValues pairs, bool& interactive)
{
    const int size = StrUtl::FindKey(pairs, Key::PageSize, false);
    if (size >= 0 && pairs[size].value.empty()) pairs[size].value = GetJobDocumentSize(kSelectedJobs);
    if (!interactive) return SetAllOrNone(std::move(pairs));
    if (const KeyValues medium = TakeMediumOfBook(*this, pairs); !medium.empty())
        return FollowHost({}, [&] {
            bool isLeft = true;
            if (!SetPICSettings(pairs, interactive) || !SetPICSettings(medium, isLeft)) return false;
            interactive |= isLeft;
            return true;
        });
    const std::vector<int> jobs = GetSelectedJobs();
    if (!jobs.empty()) pairs = GetChanges(*this, jobs.front(), std::move(pairs));
    NameCustomSize(m_model, pairs);
    return FollowHost(pairs, [&] { return SetWithConflicts(pairs, interactive); });
}

bool JPUISession::SetAllOrNone(KeyValues pairs, bool isOrder)
{
    const std::vector<int> jobs = GetSelectedJobs();
    if (jobs.size() == 1 && m_jobManager->IsOfOtherPrinter(jobs.front()))
        return ForJob(jobs.front(), [&](JPUISession& own) { return own.SetAllOrNone(pairs, isOrder); });
    if (const KeyValues medium = TakeMediumOfBook(*this, pairs); !medium.empty())
        return FollowHost({}, [&] { return SetAllOrNone(pairs, isOrder) && SetAllOrNone(medium, isOrder); });
    // What else is named is judged with the booklet, wherever that stands in the list.
    std::stable_partition(pairs.begin(), pairs.end(),
                          [](const KeyValue& pair) { return pair.key == Key::QZRIPBooklet; });
    const KeyValues ordered = isOrder ? pairs : KeyValues();
    if (jobs.size() == 1) pairs = GetChanges(*this, jobs.front(), std::move(pairs));
    EraseIf(pairs, ClaimsEntries);
    NameCustomSize(m_model, pairs);
    // Ranges follow the units, which the list may set too; so the numbers are looked at afterwards.
    for (const KeyValue& pair : pairs)
        if (!MayHostSet(pair) || (!IsNumber(pair.key) && !IsPossible(pair))) return false;

    const auto isOutOfRange = [this](const KeyValue& pair) {
        if (!IsDefinite(pair.value) || !IsNumber(pair.key)) return false;
        const String value = m_model.GetSetting(pair.key);
        if (m_model.IsControlValidValue({pair.key, value}) != kOk) return true;
        const SettingRules rules(*this);
        // What is switched off is used nowhere.
        const auto range = rules.Allows(pair.key) ? rules.GetRange(pair.key) : std::nullopt;
        return range && range->GetNearest(LeadingNumber(value)) != LeadingNumber(value);
    };
    PrepareFamilyOf(*this, StrUtl::GetValue(pairs, Key::QZPCMID));
    KeyValues written = pairs;
    m_model.ConvertPCMIdtoPCFMId(written);
    KeyValues chosen = pairs;
    StrUtl::AppendSets(ordered, chosen, true);
    // The model writes the list without a word about what stands against other settings.
    const auto isRefused = [&](KeyValue wanted) {
        m_model.ConvertSettingToUI(wanted.key, wanted.value);
        if (!IsDefinite(wanted.value)) return false;
        // A ticket may name settings that its booklet has no use for.
        if (!isOrder && IsEndedByBooklet(*this, wanted)) return true;
        const bool conflicts = wanted.value == m_model.GetSetting(wanted.key)
                                   ? IsInConflict(wanted)
                                   : IsConflict(SetCheckedInEachJob(*this, wanted));
        return conflicts && !GetMainUI().SolveUnasked(*this, KeysOf(chosen));
    };
    const auto write = [&] {
        if (m_model.SetControlsSettings(written, false, true) < 0 || AnyOf(pairs, isOutOfRange)) return false;
        // What stands against these may go with the rest of the list, or with what follows from it.
        EraseIf(written, [&](const KeyValue& wanted) { return !isRefused(wanted); });
        const ChecksSuspended unchecked(m_model);
        return m_model.SetControlsSettings(written, false, true) >= 0;
    };
    return FollowHost(chosen, write, [&] { return !AnyOf(written, isRefused); });
}

/// Another printer knows the whole list by now, too.
bool JPUISession::IsInConflict(const KeyValue& written)
{
    QZOptionControl* control = m_model.FindOptionControl(written.key);
    return (control && IsConflict(control->HandleConstraints(written.value))) ||
           IsConflict(CheckInEachJob(*this, written));
}

bool JPUISession::IsNumber(const String& keyword) const
{
    KeyValue range;
    int increment = 0;
    return m_model.GetControlRange(keyword, range, increment, nullptr) == kOk;
}

bool JPUISession::SetWithConflicts(const KeyValues& pairs, bool& interactive)
{
    interactive = false;
    if (!std::all_of(pairs.begin(), pairs.end(),
                     [this](const KeyValue& pair) { return MayHostSet(pair) && IsPossible(pair); }))
        return false;
    PrepareFamilyOf(*this, StrUtl::GetValue(pairs, Key::QZPCMID));
    const ConstraintsSuspended amongThemselves(m_model, KeysOf(pairs));
    KeyValues written = pairs;
    m_model.ConvertPCMIdtoPCFMId(written);
    for (KeyValue& setting : written) {
        m_model.ConvertSettingToUI(setting.key, setting.value);
        if (IsConflict(SetCheckedInEachJob(*this, setting)) && !GetMainUI().OpenConstraintDlg(nullptr))
            interactive = true;
        m_model.SetCustomSize(setting, StrUtl::GetValue(pairs, kPageSize.customSize));
        if (setting == KeyValue(Key::QZPCMID, kNoMedium)) m_model.SetControlSetting(Key::QZSizeName, {});
    }
    return !AnyOf(written, [this](const KeyValue& setting) { return IsEndedByBooklet(*this, setting); });
}

KeyValues JPUISession::GetSettingsOfJob(int job)
{
    KeyValues settings;
    KeyValues mixedMedia;
    m_jobManager->GetJobPropertiesFromUI(job, settings, mixedMedia, false, false);
    return settings;
}

bool JPUISession::GetPICJobProperties(const wchar_t* jobId, SDMKeyValueList** settings)
{
    const int job = jobId ? m_jobManager->GetJobIndex(jobId) : -1;
    if (job < 0 || !settings) return false;

    KeyValues pairs = GetSettingsOfJob(job);
    StrUtl::DeleteSet(pairs, kPrintSize.size, false);
    StrUtl::DeleteSet(pairs, WithoutStar(kPrintSize.customSize), false);
    m_jobManager->GetJobImposeSettings(job, pairs);
    if (HasKey(pairs, Key::QZTemplatePath))
        StrUtl::SetOrAppend(pairs, {Key::QZImposeTemplate, StrUtl::GetValue(pairs, Key::QZTemplatePath)});
    if (!HasKey(pairs, kLogicalPrinter))
        pairs.emplace_back(kLogicalPrinter, m_jobManager->GetJob(job)->GetLogicalPrinterName());
    HandOut(pairs, settings);
    return true;
}

bool JPUISession::UpdateImposeJob(const wchar_t* jobId, const SDMKeyValueList* settings, bool isOrder)
{
    const int job = m_jobManager->GetJobIndex(String(jobId));
    if (job < 0 || !m_jobManager->GetJob(job)->IsEditable()) return false;
    if (m_jobManager->IsOfOtherPrinter(job))
        return ForJob(job, [&](JPUISession& own) { return own.UpdateImposeJob(jobId, settings, isOrder); });

    // Of a keyword that comes twice the first pair counts.
    KeyValues own, extra;
    for (const KeyValue& setting : TakeHostsList({job}, ToKeyValues(settings)))
        if (!HasControl(setting.key) && !m_model.IsCustomPageSizeKey(setting.key) &&
            !IsOneOf(setting.key, {JobForm::kRangeNum, Key::KeepsSize}))
            extra.emplace_back(WithoutStar(setting.key), setting.value);
        else if ((isOrder || !setting.value.empty()) && !HasKey(own, setting.key))
            own.push_back(setting);
    const auto write = [&](JPUISession&) {
        if (!m_bImposeTemplateSelected) return SetAllOrNone(own, isOrder);
        // The user keeps his medium, and sees what else gives way to the template.
        bool isLeft = true;
        StrUtl::DeleteSet(own, Key::QZPCMID, false);
        return SetPICSettings(own, isLeft) && !isLeft;
    };
    if (!own.empty() && !ForJob(job, write)) return false;
    // A new imposition takes the place of the whole former one, also where it sets less. What has been taken
    // away stays away. Any other list adds to what is there.
    const bool isNew = !isOrder && HasAttribute(extra, Attribute::ImposeLayout);
    if (isNew && !m_uiManager->HasMainUI()) KeepUnread(*m_jobManager->GetJob(job), extra);
    if (isNew) m_jobManager->DeImpose({job});
    for (const KeyValue& former : m_jobManager->GetJob(job)->m_szExtraSettings)
        if ((!isNew || former.value.empty()) && !HasKey(extra, former.key)) extra.push_back(former);
    m_jobManager->SetJobExtraSettings(job, extra);
    return true;
}

bool JPUISession::SaveImposeJob(const wchar_t* jobId, const SDMKeyValueList* extraSettings)
{
    // The first job's settings may go to any other.
    const int job = std::max(m_jobManager->GetJobIndex(String(jobId)), 0);
    if (!m_jobManager->GetJob(job) || !m_jobManager->GetJob(job)->IsEditable()) return false;

    KeyValues extra = ToKeyValues(extraSettings);
    RemoveStars(extra);
    for (const wchar_t* scaling : {Key::QZScale, Key::QZAutoScaling})
        if (!IsPossible({scaling, GetAttribute(extra, scaling)})) return false;

    // With a new imposition the job is no longer what its preset made of it.
    if (const std::optional<KeyValue> preset = GetServerPresetOfJob(job); preset && !preset->key.empty()) {
        const SelectedJobs sparingTheOthers(m_model, {job});
        m_model.ResetSelectedJobServerPreset();
    }
    const KeyValues former = m_jobManager->GetJob(job)->m_szExtraSettings;
    m_jobManager->SetJobExtraSettings(job, extra);
    if (!IsAPPEUIEnabled()) m_model.SetJobControlSetting(job, {m_model.GetAPPEKey(), kFalse});

    // The host has no window open, so it hears of a failure by the result alone.
    if (!m_jobManager->SaveJob(job, GetUiType().changedOnly)) return false;
    UpdateJobsOnServer();
    const bool isSent = m_server.SaveJobWithID(*m_jobManager->GetJob(job), String(jobId));
    if (m_jobManager->GetJobIndex(String(jobId)) < 0) m_jobManager->SetJobExtraSettings(job, former);
    return isSent;
}

bool JPUISession::ResetPICBooklet()
{
    const String booklet = m_model.GetSetting(Key::QZRIPBooklet);
    if (!m_uiManager->HasMainUI() || !IsDefinite(booklet) || booklet == kFalse) return false;
    GetMainUI().ResetBookletControls();
    return true;
}

int JPUISession::PICMixedMediaConstraintDuplex(int job, const wxString& duplex, wchar_t** reason)
{
    if (job != kSelectedJobs && !m_jobManager->GetJob(job)) return 0;
    String text = duplex;
    const int constrained = m_model.MixedMediaConstraintDuplex(job, duplex, text);
    if (constrained) HandOut(text, reason);
    return constrained;
}
