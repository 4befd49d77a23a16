#include "OtherPrinterSession.h"

#include "JPUISession.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"

#include <algorithm>

void OtherPrinterSession::Open(JPUISession& window, const std::vector<int>& jobs)
{
    JobManager& manager = window.GetJobManager();
    JobList list;
    for (const int job : jobs)
        list.push_back(manager.GetJobs()[job]);
    std::unique_ptr<JPUISession> session =
        JPUISession::Create(window.GetServer(), window.m_scope, std::move(list));
    if (!session) return;
    session->SetDefaultUnit(window.GetModel().GetCustomPageSizeDefaultUnit());
    // What the server says of a printer's features is kept for one printer alone.
    JPServer& server = window.GetServer();
    const bool hasAPPE = server.IsAPPEEnabled();
    const bool hasSPD = server.IsSPDEnabledForServer();
    session->SetUIData();
    server.SetAPPEEnabled(hasAPPE);
    server.SetSPDEnabledForServer(hasSPD);
    for (const int job : jobs)
        window.GetModel().GetMultiJobInfo()->SetPrinter(job, session->GetModel());
    const std::shared_ptr<OtherPrinter> printer(new OtherPrinterSession(window, std::move(session), jobs));
    for (const int job : jobs)
        manager.SetPrinter(job, printer);
}

OtherPrinterSession::OtherPrinterSession(JPUISession& window, std::unique_ptr<JPUISession> session,
                                         std::vector<int> jobs)
    : m_window(window), m_session(std::move(session)), m_jobs(std::move(jobs))
{
}

OtherPrinterSession::~OtherPrinterSession() = default;

void OtherPrinterSession::StartChanges()
{
    m_inWindow.emplace(m_window.GetModel());
    m_session->GetModel().LoadSelectedJobs();
    m_own.emplace(m_session->GetModel());
}

void OtherPrinterSession::SetConstraintsEnabled(const String& keyword, bool enabled)
{
    m_session->SetConstraintsForSession(keyword, enabled);
}

JobPlace OtherPrinterSession::TurnTo(int job)
{
    const int own = static_cast<int>(std::find(m_jobs.begin(), m_jobs.end(), job) - m_jobs.begin());
    QZControlInfo& model = m_session->GetModel();
    // Always from what it came with, so that nothing is left of what the window has taken back.
    m_own->Restore(own);
    model.SetJobSelected({own});
    model.LoadSelectedJobs();

    const SettingRules rules(*m_session);
    Strings all;
    model.GetModelSettingControls(all);
    const SettingRules::Memory before = rules.Remember(all);
    const auto isEnabled = [&](const String& key) {
        bool enabled = true;
        return key == Key::QZMMInUse || model.GetJobControlEnabled(own, key, enabled) != kOk || enabled;
    };
    Strings disabled = m_inWindow->GetChanges(job);
    EraseIf(disabled, isEnabled);

    KeyValues preset;
    if (m_window.GetModel().RetrieveJobServerPreset(job, preset)) model.UpdateJobServerPreset(own, preset);
    Strings changes = m_inWindow->CopyChanges(job, model);
    // What was disabled in the job stays as it came, unless another change has freed it.
    EraseIf(disabled, isEnabled);
    for (const String& key : disabled) {
        KeyValue former(key);
        model.GetJobControlDefaultSetting(own, former);
        model.SetControlSetting(key, former.value);
        StrUtl::DeleteKey(changes, key);
    }
    rules.FollowChange(changes, before);
    return {m_session->GetJobManager(), own};
}
