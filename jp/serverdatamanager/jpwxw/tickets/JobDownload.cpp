#include "JobDownload.h"

#include "TicketSettings.h"
#include "jp/core/Lists.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/core/TemplateFiles.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/dllapi1_1/control/JPCtrlData.h"
#include "jp/jobproperties/jpmanager/jobs/EncryptData.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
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

/// Beginnings of keys. Who has one of a row has the whole set.
constexpr const wchar_t* kSets[][3] = {{L"RangeNum", L"RangeProp", L"MM_A"},
                                       {L"QZSPD_Media", L"QZSPD_PCMID"},
                                       {L"SlipSheet_"},
                                       {L"CoverPage_"},
                                       {L"PadCover_"}};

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
            // Tried first: the document would lie on the server without what was ordered.
            m_isNew = true;
            if (!KnowsAction() || JobDownload(*this).ChangeJob() != 0) return JPW2_FAILED;
            if (const long failure = sdmDownloadJob(m_sdm, m_ticket.attributes, jobId)) return failure;
            m_jobId = *jobId;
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
        SDMText title;
        return m_ticket.name.StartsWith(listed) &&
               sdmGetJobAttribute(m_sdm, job.szJobID, L"title", title.Out()) == 0 &&
               m_ticket.name == String(title.get());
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
        if (const long failure = m_session.CreateJob(m_jobId)) return failure;
        const CJPWServer::TicketSession ui(m_session);
        m_impose.BindTicketJob(m_jobId);
        return m_impose.Populate({{L"Imp_Flatten_PDF", m_ticket.output}});
    }

    // ------------------------------------------------------------------ Settings

    bool HasSettings() const { return !m_ticket.settings.empty() || !m_ticket.imposeSettings.empty(); }

    long ApplySettings()
    {
        if (!HasSettings()) return 0;
        const ImposeBridge::Reference plugin(m_impose);
        const String imposeTemplate = GetAttribute(m_ticket.imposeSettings, Key::QZImposeTemplate);
        if (plugin && !imposeTemplate.empty())
            m_ticket.settings.emplace_back(L"title", m_ticket.name + L".dbp");
        if (const long failure = ChangeJob()) return failure;
        // A virtual printer may have brought some.
        const bool imposes = plugin && !m_ticket.imposeSettings.empty();
        if (m_jobId.empty() && (!imposes || m_ticket.source.empty()))
            return JPW2_FAILED;  // they would go nowhere
        // Without its template the job would come out as something else than was ordered.
        const bool wantsOne =
            NamesTemplate(imposeTemplate) || HasKey(m_ticket.imposeSettings, kVirtualPrinter);
        const long result = imposes ? Impose(imposeTemplate) : wantsOne ? JPW2_FAILED : 0;
        if (result != 0) TakeBack();
        return result;
    }

    /// Sets what the ticket names in the job as it is now, and sends it with what follows. Without an id
    /// nothing is sent.
    long ChangeJob()
    {
        if (!HasSettings()) return 0;
        SDMList stored;
        const std::string id = StrFmt::String2string(m_jobId);
        const long failure = id.empty() ? 0 : SDMGetJobProperties(m_sdm, id.c_str(), stored.Out());
        if (failure) return failure;
        m_stored = ToKeyValues(stored.get());
        KeyValues ofPrinter;
        if (const long failure = ReadVirtualPrinter(ofPrinter)) return failure;
        // Entries for plain pages would take the place of a bound book's cover.
        if (IsWrapCoverBook(GetAttribute(m_stored, Key::QZRIPBooklet)) &&
            HasAttribute(ofPrinter, L"RangeNum0") && !HasAttribute(ofPrinter, Key::QZRIPBooklet))
            return JPW2_FAILED;
        // SetTicketSettings writes the rest of the printer's settings.
        KeyValues begun = m_stored;
        for (const auto& set : kSets) {
            const auto isMember = [&](const KeyValue& setting) {
                return !setting.value.empty() &&
                       AnyOf(set, [&](auto* key) { return key && setting.key.StartsWith(key); });
            };
            if (AnyOf(ofPrinter, isMember)) EraseIf(begun, isMember);
        }
        const auto isOfEntries = [](const KeyValue& setting) {
            return IsMixedMediaAttribute(setting.key) && !setting.value.empty();
        };
        for (const KeyValue& setting : ofPrinter)
            if (setting.key == L"device index" || isOfEntries(setting)) StrUtl::SetOrAppend(begun, setting);
        if (const long failure = AddJob(begun)) return failure;
        const CJPWServer::TicketSession ui(m_session);
        JPUISession* session = GetControlData(ui.Slot());
        if (!session || ChangesParts(ofPrinter, *session)) return JPW2_FAILED;

        JobManager& jobs = session->GetJobManager();
        JPJob& job = *jobs.GetJob(0);
        const auto firstSecret =
            std::stable_partition(ofPrinter.begin(), ofPrinter.end(),
                                  [cipher = SettingCipher(session->GetModel())](const KeyValue& setting) {
                                      return !cipher.IsSecret(WithStar(setting.key));
                                  });
        // Enciphered already, they go out like an earlier save that was not sent.
        job.m_szSaved = KeyValues(firstSecret, ofPrinter.end());
        if (!SetTicketSettings(*session, {ofPrinter.begin(), firstSecret}, m_ticket.settings))
            return JPW2_FAILED;
        if (AnyOf(ofPrinter, isOfEntries)) jobs.MarkMixedMediaUnsaved(0);
        if (!jobs.SaveJob(0, true)) return JPW2_FAILED;
        m_sent = session->GetServer().GetJobKeyValues(job);
        RepeatPageSizeUnderAllNames(m_sent);
        return m_jobId.empty() || Send(m_sent) == 0 ? 0 : JPW2_FAILED;
    }

    /// Parts that are finished apart were counted in the sheets that the job has.
    bool ChangesParts(const KeyValues& settings, const JPUISession& session) const
    {
        return GetAttribute(m_stored, Key::QZSubsetFinishingInUse) == kTrue &&
               AnyOf(settings, [&](const KeyValue& setting) {
                   return setting.key == L"device index"
                              ? StrUtl::FindKeyValue(m_stored, setting) < 0
                              : session.GetModel().FindQZControlFromKeyword(WithStar(setting.key)) != nullptr;
               });
    }

    long ReadVirtualPrinter(KeyValues& settings)
    {
        const KeyValue printer(kVirtualPrinter, GetAttribute(m_ticket.settings, kVirtualPrinter));
        StrUtl::DeleteSet(m_ticket.settings, kVirtualPrinter, false);
        if (printer.value.empty()) return 0;
        SDMList own;
        SDMList imposeTemplate;
        if (const long failure =
                sdmGetVirtualPrintersInfo(m_sdm, printer.value.wc_str(), own.Out(), imposeTemplate.Out()))
            return failure;
        if (!own) return JPW2_FAILED;  // the server has no such printer
        if (imposeTemplate) m_ticket.imposeSettings.insert(m_ticket.imposeSettings.begin(), printer);
        settings = ToKeyValues(own.get());
        RemoveStars(settings);
        // Its window also saves the copies, but a job that is there has its own.
        if (!m_isNew && !m_jobId.empty()) StrUtl::DeleteSet(settings, WithoutStar(Key::NumCopies), false);
        return 0;
    }

    /// For the next session.
    long AddJob(const KeyValues& job) const
    {
        if (JP1_1SetJobKeyValues(m_session.GetJPServer(), MakeSDMList(job).get()) != JP_OK)
            return JPW2_FAILED;
        // A new job is the guest's own.
        if (m_isNew || m_jobId.empty())
            GetGlobalData().GetServer(m_session.GetJPServer())->GetJobs().front()->m_bGuestJob = false;
        return 0;
    }

    long Send(const KeyValues& job) const
    {
        return SDMSaveJobProperties(m_sdm, m_jobId.wc_str(), MakeSDMList(job).get());
    }

    void TakeBack()
    {
        if (m_jobId.empty() || m_sent.empty()) return;
        for (const KeyValue& setting : m_sent)
            if (!HasKey(m_stored, setting.key)) m_stored.emplace_back(setting.key);
        sdmSetJobProperties(m_sdm, m_jobId.wc_str(), m_stored);
    }

    // ------------------------------------------------------------------ Imposition

    long Impose(const String& imposeTemplate)
    {
        if (const long failure = m_jobId.empty() ? AddJob(m_sent) : m_session.CreateJob(m_jobId))
            return failure;
        const CJPWServer::TicketSession ui(m_session);
        const JPUISession* session = GetControlData(ui.Slot());
        if (!session) return JPW2_FAILED;
        const KeyValues former = session->GetJobManager().GetJob(0)->m_szSettings;
        m_impose.BindTicketJob(m_jobId);
        KeyValues settings = m_ticket.imposeSettings;
        StrUtl::DeleteSet(settings, WithoutStar(Key::QZImposeTemplate), false);

        const String path = FindTemplate(imposeTemplate, session->GetLogicalPrinterName());
        if (!path.empty()) {
            session->GetJobManager().DeImpose({0});  // as in the window: it takes the place of the former one
            if (const long failure = m_impose.SetImposeTemplate(m_jobId, path.wc_str())) return failure;
            // As in the window: the plug-in may write the layout alone. It may also have begun the session
            // anew.
            if (JPUISession* now = GetControlData(ui.Slot()))
                now->GetModel().SetControlSetting(Key::QZImposeTemplate, path);
        } else if (!imposeTemplate.empty() && imposeTemplate != kDefaultImposeTemplate) {
            return JPW2_FAILED;
        } else if (settings.empty()) {
            return 0;
        }

        for (const wchar_t* key : {Key::QZDuplex, Key::PageSize}) {
            if (!HasAttribute(m_sent, key)) continue;
            String value = GetAttribute(m_sent, key);
            if (value == kPageSize.customOption) value = GetAttribute(m_sent, kPageSize.customSize);
            settings.insert(settings.begin(), KeyValue(WithoutStar(key), value));
        }
        if (!m_ticket.source.empty()) settings.emplace_back(L"Source", m_ticket.source);
        if (const long failure = m_impose.Populate(settings)) return failure;
        if (JPSaveJobs(ui.Slot()) != JP_OK) return JPW2_FAILED;
        return m_jobId.empty() ? 0 : SaveImposedJob(former);
    }

    /// A ticket names a template by its file or by its display text. Empty when there is no such file.
    String FindTemplate(const String& name, const String& printer)
    {
        const auto isFile = [](const String& path) { return platform::Exists(platform::ToPath(path)); };
        if (!name.empty() && isFile(name)) TemplateFiles::Trust(name);
        if (name.empty() || isFile(name)) return name;
        KeyValues templates;
        m_impose.EnumImposeTemplates(m_jobId, printer.wc_str(), templates);
        const int found = StrUtl::FindKey(templates, name, true);
        return found >= 0 && isFile(templates[found].key) ? templates[found].key : String();
    }

    /// Sends what the plug-in has made of the job. A template that the job did not name before is the
    /// plug-in's own, and may go to the server.
    long SaveImposedJob(const KeyValues& former)
    {
        SDMList list;
        if (JP1_1GetJobKeyValues(m_session.GetJPServer(), 0, nullptr, list.Out()) != JP_OK)
            return JPW2_FAILED;
        KeyValues job;
        for (KeyValue& setting : ToKeyValues(list.get())) {
            if (WithStar(setting.key) == Key::QZImposeTemplate) continue;
            if (WithStar(setting.key) == Key::QZTemplatePath && !setting.value.empty()) {
                const auto file = platform::ToPath(setting.value).lexically_normal();
                const auto isSame = [&](const KeyValue& old) {
                    return platform::ToPath(old.value).lexically_normal() == file;
                };
                if (!AnyOf(former, isSame)) TemplateFiles::Trust(setting.value);
                job.emplace_back(WithoutStar(Key::QZImposeTemplate), setting.value);
            }
            job.push_back(std::move(setting));
        }
        return Send(job);
    }

    CJPWServer& m_session;
    ImposeBridge& m_impose;
    void* const m_sdm;
    JobTicket m_ticket;
    /// Empty while the ticket has no job on the server.
    String m_jobId;
    bool m_isNew = false;
    /// What the server had of the job, and what has been sent.
    KeyValues m_stored, m_sent;
};
}  // namespace

long DownloadJob(CJPWServer& session, const wchar_t* text, wchar_t** jobId)
{
    std::optional<JobTicket> ticket = JobTicket::Read(text);
    return ticket ? JobDownload(session, std::move(*ticket)).Run(jobId) : JPW2_FAILED;
}
