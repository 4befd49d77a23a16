#include "JobDownload.h"

#include "TicketSettings.h"
#include "jp/core/Lists.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/core/TemplateFiles.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/HostRange.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/dllapi1_1/control/JPCtrlData.h"
#include "jp/jobproperties/jpmanager/jobs/EncryptData.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/conflict/ConflictResolver.h"
#include "jp/platform/Paths.h"
#include "jp/serverdatamanager/jpwxw/documents/JobTicket.h"
#include "jp/serverdatamanager/jpwxw/sessions/CJPWServer.h"
#include "jp/serverdatamanager/qzsdm/api/SDMInternal.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

#include <vyxjp/jp1_1.h>

namespace
{
constexpr struct {
    const wchar_t* name;
    enumSDMJobAction action;
} kActions[] = {
    {L"process", SDM_ACTION_PROCESS},
    {L"print", SDM_ACTION_PRINT},
    {L"delete", SDM_ACTION_DELETE},
    {L"printanddelete", SDM_ACTION_PRINT_AND_DELETE},
};

constexpr wchar_t kFlattenPDF[] = L"flattenPDF";
constexpr wchar_t kVirtualPrinter[] = L"VP";

class JobDownload
{
public:
    JobDownload(CJPWServer& session, JobTicket ticket)
        : m_session(session),
          m_impose(session.GetImpose()),
          m_sdm(session.GetSDM()),
          m_ticket(std::move(ticket))
    {
    }

    long Run(wchar_t** jobId)
    {
        // The host may have added jobs for its next window.
        JPServer* server = GetGlobalData().GetServer(m_session.GetJPServer());
        if (!server) return JPW2_FAILED;
        const JPServer::JobsAside hostsJobs(*server);
        if (!jobId) {
            if (const long failure = FindJobByTitle()) return failure;
            if (!m_jobId.empty() && !KnowsAction()) return JPW2_FAILED;
            if (const long failure = RunWithoutFile()) return failure;
        } else if (!*jobId) {
            // The document would lie on the server without what was ordered.
            if (!KnowsAction() || !IsPossible()) return JPW2_FAILED;
            if (const long failure = sdmDownloadJob(m_sdm, m_ticket.attributes, jobId)) return failure;
            m_jobId = *jobId;
            m_isNew = true;
            if (const long failure = ApplySettings()) return failure;
        } else {
            m_jobId = *jobId;
        }
        return m_ticket.action.empty() || m_jobId.empty() ? 0 : JobAction();
    }

private:
    long RunWithoutFile()
    {
        if (m_ticket.type == L"PDFConvert") return SendOutFiles(L"PDFFileConvert", &JobTicket::File::output);
        if (m_ticket.type == L"PDFPrint") return SendOutFiles(L"PDFFilePrint", &JobTicket::File::range);
        return ApplySettings();
    }

    long SendOutFiles(const wchar_t* operation, String JobTicket::File::*argument)
    {
        KeyValues list;
        for (const JobTicket::File& file : m_ticket.files) {
            list.emplace_back(operation, file.source);
            list.emplace_back(String(), file.*argument);
        }
        const ImposeBridge::Reference plugin(m_impose);
        return list.empty() ? JPW2_FAILED : m_impose.Populate(list);
    }

    /// No such job is no failure; several are, for the ticket might hit somebody else's.
    long FindJobByTitle()
    {
        if (m_ticket.name.empty() || (m_ticket.action.empty() && !HasSettings())) return 0;
        SDMPtr<_SDMJobDataList> jobs;
        if (const long failure = SDMGetServerJobList(m_sdm, jobs.Out(), nullptr)) return failure;
        for (unsigned long i = 0; jobs && i < jobs->ulCount; i++) {
            if (!HasTitleOfTicket(jobs->pJobs[i])) continue;
            if (!m_jobId.empty()) return JPW2_FAILED;
            m_jobId = jobs->pJobs[i].szJobID;
        }
        return 0;
    }

    /// The list of jobs has room for the beginning of a long title.
    bool HasTitleOfTicket(const _SDMJobData& job) const
    {
        const String listed = job.szTitle;
        if (listed.length() + 1 < std::size(job.szTitle)) return m_ticket.name == listed;
        SDMList attributes;
        return m_ticket.name.StartsWith(listed) &&
               SDMGetJobProperties(m_sdm, StrFmt::String2string(job.szJobID).c_str(), attributes.Out()) ==
                   0 &&
               GetAttribute(ToKeyValues(attributes.get()), L"title") == m_ticket.name;
    }

    bool KnowsAction() const
    {
        return IsOneOf(m_ticket.action, {L"", kFlattenPDF}) ||
               AnyOf(kActions, [this](const auto& known) { return m_ticket.action == known.name; });
    }

    long JobAction()
    {
        for (const auto& [name, action] : kActions)
            if (m_ticket.action == name) return sdmPerformJobAction(m_sdm, m_jobId.wc_str(), action);
        return m_ticket.action == kFlattenPDF ? FlattenPDF() : JPW2_FAILED;
    }

    long FlattenPDF()
    {
        const ImposeBridge::Reference plugin(m_impose);
        if (!plugin) return JPW2_FAILED;
        const CJPWServer::TicketSession ui(m_session);
        m_impose.BindTicketJob(m_jobId);
        return m_impose.Populate({{L"Imp_Flatten_PDF", m_ticket.output}});
    }

    // ------------------------------------------------------------------ Settings

    /// Whether a new job can have what is ordered. Making one changes the ticket.
    bool IsPossible() const
    {
        JobDownload trial(*this);
        KeyValues job;
        return m_ticket.settings.empty() || trial.MakeJob(false, job) == 0;
    }

    bool HasSettings() const { return !m_ticket.settings.empty() || !m_ticket.imposeSettings.empty(); }

    long ApplySettings()
    {
        if (!HasSettings()) return 0;
        const ImposeBridge::Reference plugin(m_impose);
        const String imposeTemplate = GetAttribute(m_ticket.imposeSettings, Key::QZImposeTemplate);
        const bool retitle = plugin && !imposeTemplate.empty();
        KeyValues job;
        if (const long failure = MakeJob(retitle, job)) return failure;
        if (!HasSettings()) return 0;
        const bool imposes = plugin && !m_ticket.imposeSettings.empty();
        if (m_jobId.empty() && !imposes) return JPW2_FAILED;  // they would go nowhere
        const bool isSent = !m_jobId.empty() && (retitle || !m_ticket.settings.empty());
        if (isSent)
            if (const long failure = SendJob(job)) return failure;
        const long result = Finish(job, imposes, imposeTemplate);
        if (result != 0 && isSent) TakeBack(job);
        return result;
    }

    long Finish(KeyValues job, bool imposes, const String& imposeTemplate)
    {
        if (!m_jobId.empty()) job.insert(job.begin(), {L"ID", m_jobId});
        if (JP1_1SetJobKeyValues(m_session.GetJPServer(), MakeSDMList(job).get()) != JP_OK)
            return JPW2_FAILED;

        // The job is the only one of this session; its end also keeps the job out of the host's next window.
        const CJPWServer::TicketSession ui(m_session);
        if (imposes) return Impose(imposeTemplate, ui.Slot());
        // Without its template the job would come out as something else than was ordered.
        return imposeTemplate.empty() || imposeTemplate == kDefaultImposeTemplate ? 0 : JPW2_FAILED;
    }

    /// The server keeps what a list does not name, so entries that are gone are named without a value.
    long SendJob(KeyValues job)
    {
        for (const KeyValue& entry : GetRecords(m_stored))
            if (!HasKey(job, entry.key)) job.emplace_back(entry.key);
        return sdmSetJobProperties(m_sdm, m_jobId.wc_str(), job);
    }

    void TakeBack(const KeyValues& sent)
    {
        KeyValues former = m_stored;
        for (const KeyValue& setting : sent)
            if (!HasKey(former, setting.key)) former.emplace_back(setting.key);
        sdmSetJobProperties(m_sdm, m_jobId.wc_str(), former);
    }

    /// Its settings take the place of its name, so that the ticket's later ones prevail.
    long MergeVirtualPrinter(JPUISession& session, const KeyValues& job)
    {
        KeyValues& settings = m_ticket.settings;
        const int place = StrUtl::FindKey(settings, kVirtualPrinter, false);
        if (place < 0) return 0;
        SDMList own;
        SDMList imposeTemplate;
        if (const long failure = sdmGetVirtualPrintersInfo(m_sdm, settings[place].value.wc_str(), own.Out(),
                                                           imposeTemplate.Out()))
            return failure;
        if (!own) return JPW2_FAILED;  // the server has no such printer

        if (imposeTemplate) m_ticket.imposeSettings.insert(m_ticket.imposeSettings.begin(), settings[place]);
        KeyValues printers = ToKeyValues(own.get());
        RemoveStars(printers);
        m_printers = printers;
        DropReplacedSettings(session, settings, job, printers);
        settings.insert(settings.erase(settings.begin() + place), printers.begin(), printers.end());
        for (const KeyValue& setting : std::exchange(settings, {}))
            StrUtl::SetOrAppend(settings, setting);
        return 0;
    }

    /// What would change nothing. Only entries put mixed media in use, or end it.
    void DropIdleSettings()
    {
        const bool hasEntries = HasEntries(m_ticket.settings);
        EraseIf(m_ticket.settings, [=](const KeyValue& setting) {
            const KeyValue named(WithStar(setting.key), setting.value);
            return IsUnknownSetting(setting.value) || IsOfEntriesAlone(named.key) ||
                   (!hasEntries &&
                    (named.key == Key::QZMMInUse || named == KeyValue(Key::QZSubsetFinishingInUse, kFalse)));
        });
    }

    long MakeJob(bool retitle, KeyValues& job)
    {
        if (!m_jobId.empty()) {
            SDMList stored;
            const std::string id = StrFmt::String2string(m_jobId);
            if (const long failure = SDMGetJobProperties(m_sdm, id.c_str(), stored.Out())) return failure;
            m_stored = job = ToKeyValues(stored.get());
            // A driver would apply the preset on record over what the ticket changes.
            for (const wchar_t* key :
                 {Attribute::PresetName, Attribute::PresetType, Attribute::PresetModified})
                StrUtl::SetValue(job, KeyValue(key));
            if (retitle) StrUtl::SetOrAppend(job, {L"title", m_ticket.name + L".dbp"});
            // The session then has the job's own printer.
            if (JP1_1SetJobKeyValues(m_session.GetJPServer(), stored.get()) != JP_OK) return JPW2_FAILED;
        }
        const CJPWServer::TicketSession ui(m_session);
        JPUISession* printer = GetControlData(ui.Slot());
        const KeyValues ordered = m_ticket.settings;
        if (!printer || !AreTicketSettingsPossible(*printer, ordered)) return JPW2_FAILED;
        if (const long failure = MergeVirtualPrinter(*printer, job)) return failure;
        DropIdleSettings();
        if (!HasSettings()) return 0;
        NamePageSizeOnce(m_ticket.settings);
        KeepParts(*printer, ordered);
        CompleteCover(*printer, m_ticket.settings);
        return MayChangeJob(*printer) && AddTicketSettings(*printer, m_ticket.settings, job) &&
                       !LacksCover(ordered, job) && AddConsequences(*printer, job) &&
                       SettingCipher(printer->GetModel()).EncryptSettings(job, m_stored, GetSecretsOfServer())
                   ? 0
                   : JPW2_FAILED;
    }

    /// Parts that are finished apart stay, with all by which their sheets were counted, unless the ticket has
    /// entries of its own. Neither the settings of a plain job nor a virtual printer change them.
    void KeepParts(JPUISession& session, const KeyValues& ordered)
    {
        const Strings ofParts = SettingRules(session).GetKeysThatPartsKeep(0);
        if (ofParts.empty() || HasEntries(ordered)) return;
        const bool isOfPlainJob = GetAttribute(ordered, Key::QZSubsetFinishingInUse) == kFalse;
        EraseIf(m_ticket.settings, [&](const KeyValue& setting) {
            const String key = WithStar(setting.key);
            const bool endsParts =
                setting.value == kFalse && IsOneOf(key, {Key::QZMMInUse, Key::QZSubsetFinishingInUse});
            return IsEntryAttribute(setting.key) || endsParts ||
                   (Has(ofParts, key) && (isOfPlainJob || !HasAttribute(ordered, key)));
        });
    }

    /// A bound book is never without.
    static bool LacksCover(const KeyValues& ordered, const KeyValues& job)
    {
        return GetAttribute(ordered, Key::QZBookCoverEnabled) == kFalse &&
               IsWrapCoverBook(GetAttribute(job, Key::QZRIPBooklet));
    }

    /// What the same changes entail in a window. The session has the job as it was. All that the ticket says
    /// holds.
    bool AddConsequences(JPUISession& session, KeyValues& job) const
    {
        if (m_jobId.empty()) return true;
        KeyValues ordered = job;
        EraseIf(ordered, [this](const KeyValue& setting) {
            return GetAttribute(m_stored, setting.key) == setting.value &&
                   !HasAttribute(m_ticket.settings, setting.key);
        });

        KeyValues named = m_ticket.settings;
        AddStars(named);
        const bool namesSize = NamesPageSize(named);

        QZControlInfo& model = session.GetModel();
        model.LoadSelectedJobs();
        KeyValues written = ordered;
        NamePageSizeOnce(written);
        AddStars(written);
        // The ticket may bring another imposition, too.
        if (!namesSize && m_ticket.imposeSettings.empty() && session.ResizesImposedSheets(written))
            return false;
        const SettingRules rules(session);
        const SettingRules::Memory before = rules.Remember(KeysOf(written));
        model.ConvertPCMIdtoPCFMId(written);
        {
            // A ticket is carried out whatever conflicts it makes, and the job is to be whole all the same.
            Strings keys;
            model.GetModelSettingControls(keys);
            const ConstraintsSuspended allowed(model, keys);
            model.SetControlsSettings(written, false, true);
        }
        if (!namesSize && session.LosesPaperToTrimmer(named)) return false;
        // What these two bring along is saved with the job, but is no setting.
        const bool bringsRecords = HasAttribute(m_ticket.settings, Key::QZEnhancedTJ) ||
                                   HasAttribute(m_ticket.settings, Key::QZSubsetFinishingInUse);
        const bool isSolved = SolveConflicts(session, named);
        if (rules.FollowChangesSince(before).empty() && !bringsRecords && !isSolved) return true;
        JobManager& jobs = session.GetJobManager();
        if (!jobs.SaveJob(0, true)) return false;

        const bool hasOwnEntries = HasEntries(ordered);
        const auto isOrdered = [&](const KeyValue& setting) {
            return HasKey(ordered, setting.key) || (hasOwnEntries && IsEntryAttribute(setting.key));
        };
        EraseIf(job, [&](const KeyValue& setting) {
            return IsRecordAttribute(setting.key) && !isOrdered(setting);
        });
        for (const KeyValue& setting : jobs.GetJob(0)->GetOutgoingSettings())
            if (!isOrdered(setting)) StrUtl::SetOrAppend(job, setting);
        return true;
    }

    /// Where the window would not ask either.
    static bool SolveConflicts(JPUISession& session, KeyValues named)
    {
        bool isSolved = false;
        for (KeyValue& setting : named) {
            session.GetModel().ConvertSettingToUI(setting.key, setting.value);
            if (session.IsInConflict(setting) && ConflictResolver(session).ApplyUnasked(KeysOf(named)))
                isSolved = true;
        }
        return isSolved;
    }

    /// What the window shows read-only stays as it is. A new job is the ticket's own.
    bool MayChangeJob(const JPUISession& session) const
    {
        return m_isNew || m_jobId.empty() || session.GetJobManager().GetJob(0)->IsEditable();
    }

    /// They are enciphered already.
    KeyValues GetSecretsOfServer() const
    {
        KeyValues secrets = m_stored;
        StrUtl::AppendSets(m_printers, secrets, false);
        AddStars(secrets);
        return secrets;
    }

    // ------------------------------------------------------------------ Imposition

    long Impose(const String& imposeTemplate, int slot)
    {
        m_impose.BindTicketJob(m_jobId);
        KeyValues settings = m_ticket.imposeSettings;
        StrUtl::DeleteSet(settings, WithoutStar(Key::QZImposeTemplate), false);

        const String path = FindTemplate(imposeTemplate);
        if (!path.empty()) {
            if (const long failure = m_impose.SetImposeTemplate(m_jobId, path.wc_str())) return failure;
        } else if (!imposeTemplate.empty() && imposeTemplate != kDefaultImposeTemplate) {
            return JPW2_FAILED;
        } else if (settings.empty()) {
            return 0;
        }

        const KeyValues sheet = GetSheetSettings(m_ticket.settings);
        settings.insert(settings.begin(), sheet.begin(), sheet.end());
        if (!m_ticket.source.empty()) settings.emplace_back(L"Source", m_ticket.source);
        if (const long failure = m_impose.Populate(settings)) return failure;
        if (JPSaveJobs(slot) != JP_OK) return JPW2_FAILED;
        return m_jobId.empty() ? 0 : SaveImposedJob();
    }

    /// A ticket names a template by its file or by its display text. Empty when there is no such file.
    String FindTemplate(const String& name)
    {
        const auto isFile = [](const String& path) { return platform::Exists(platform::ToPath(path)); };
        if (!name.empty() && isFile(name)) TemplateFiles::Trust(name);
        if (name.empty() || isFile(name)) return name;
        KeyValues templates;
        m_impose.EnumImposeTemplates(m_jobId, name.wc_str(), templates);
        const int found = StrUtl::FindKey(templates, name, true);
        return found >= 0 && isFile(templates[found].key) ? templates[found].key : String();
    }

    /// Sends what the plug-in has made of the job.
    long SaveImposedJob()
    {
        SDMList list;
        if (JP1_1GetJobKeyValues(m_session.GetJPServer(), 0, nullptr, list.Out()) != JP_OK)
            return JPW2_FAILED;
        KeyValues job;
        for (KeyValue& setting : ToKeyValues(list.get())) {
            if (WithStar(setting.key) == Key::QZImposeTemplate) continue;
            if (WithStar(setting.key) == Key::QZTemplatePath && !setting.value.empty())
                setting.key = WithoutStar(Key::QZImposeTemplate);
            job.push_back(std::move(setting));
        }
        return SDMSaveJobProperties(m_sdm, m_jobId.wc_str(), MakeSDMList(job).get());
    }

    CJPWServer& m_session;
    ImposeBridge& m_impose;
    void* const m_sdm;
    JobTicket m_ticket;
    /// Empty while the ticket has no job on the server.
    String m_jobId;
    bool m_isNew = false;
    /// What the server has of the job, and of the virtual printer that the ticket names.
    KeyValues m_stored, m_printers;
};
}  // namespace

long DownloadJob(CJPWServer& session, const wchar_t* text, wchar_t** jobId)
{
    std::optional<JobTicket> ticket = JobTicket::Read(text);
    return ticket ? JobDownload(session, std::move(*ticket)).Run(jobId) : JPW2_FAILED;
}
