#include "ImposeTemplateControl.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/JobEntries.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/rules/TurnedSetting.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/ImpositionSnapshot.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <algorithm>

#include <wx/button.h>
#include <wx/filename.h>
#include <wx/toplevel.h>

namespace
{
constexpr int kEditorForOneJob = 2;
}

IMPOSE_UNIT GetImposeUnitFromJPUnit(const wxString& unit)
{
    if (unit.CmpNoCase(L"Inch") == 0) return IMPOSE_UNIT_INCH;
    return unit.CmpNoCase(L"MM") == 0 ? IMPOSE_UNIT_MM : IMPOSE_UNIT_POINT;
}

ImposeTemplateControl::ImposeTemplateControl(long session, wxWindow* parent)
    : JPUIComboPopup(session, parent, Key::QZImposeTemplate, UIFlag::Row)
{
    AddButton(UILanguageManager::Localize(L"Edit Impose Template"), true, true);
}

// ---------------------------------------------------------------------- The jobs

int ImposeTemplateControl::GetJob() const
{
    const std::vector<int> jobs = Session().GetSelectedJobs();
    return jobs.size() == 1 ? jobs.front() : kNoJob;
}

bool ImposeTemplateControl::CanImpose() const
{
    const int job = GetJob();
    return job != kNoJob && Session().GetJobManager().JobCanbeImposed(job) &&
           !Session().IsSequenceFormat(job) && Model().GetMultiJobInfo()->IsOffered(job, m_strKey);
}

bool ImposeTemplateControl::IsImposed() const
{
    const std::vector<int> jobs = Session().GetSelectedJobs();
    return std::any_of(jobs.begin(), jobs.end(), [this](int job) {
        KeyValue setting(m_strKey);
        Model().GetJobControlSetting(job, setting);
        return Session().IsImposedJob(job) || NamesTemplate(setting.value);
    });
}

IMPOSE_UNIT ImposeTemplateControl::GetUnit() const
{
    return GetImposeUnitFromJPUnit(Model().GetCustomPageSizeDefaultUnit());
}

String ImposeTemplateControl::GetTemplate()
{
    const String setting = GetSetting();
    if (!setting.empty()) return setting;
    return Session().IsCustomImposedJob(0) ? kCustomImposition : kDefaultImposeTemplate;
}

// ---------------------------------------------------------------------- The list

void ImposeTemplateControl::RefreshImposeTemplates()
{
    m_nTemplateJob = kNoJob;
    Reload();
}

void ImposeTemplateControl::FetchTemplates()
{
    const int job = GetJob();
    if (job == m_nTemplateJob && job != kNoJob) return;
    m_templates.clear();
    const bool fetched =
        job != kNoJob && Session().GetImposeTemplates(job, Session().GetLogicalPrinterName(), m_templates);
    m_nTemplateJob = fetched ? job : kNoJob;

    // The model keeps the options that it has: other jobs hold them.
    Strings known;
    Model().GetControlOptionKeys(m_strKey, known);
    for (const KeyValue& entry : m_templates) {
        if (!Has(known, entry.key))
            Model().CreateControlOptions(m_strKey, {entry}, false);
        else
            Model().SetControlOptionName(m_strKey, entry.key, entry.value);
    }
}

bool ImposeTemplateControl::OptionKeyToDisplayString(const String& key, String& display)
{
    if (key.empty() || key == kCustomImposition) {
        const bool isCustom = !key.empty() || Session().IsCustomImposedJob(0);
        display = UILanguageManager::Localize(isCustom ? L"Custom Imposition" : L"None");
        return true;
    }
    // A template of another computer is known by its path alone.
    if (!JPUIComboPopup::OptionKeyToDisplayString(key, display) || (display.empty() && IsDefinite(key)) ||
        display == key)
        display = wxFileName(key, key.Contains(L"\\") ? wxPATH_DOS : wxPATH_UNIX).GetName();
    return true;
}

bool ImposeTemplateControl::SetUIFromControl()
{
    // The plug-in is not even loaded for a user who imposes nothing.
    if (!IsShown()) return true;
    const auto updating = Updating();
    FetchTemplates();
    KeyValue current(GetTemplate());
    if (IsDefinite(current.key) && !::HasKey(m_templates, current.key)) {
        OptionKeyToDisplayString(current.key, current.value);
        m_templates.push_back(current);
    }
    Strings names;
    StrUtl::GetStringArray(m_templates, names, true);
    SetOptions(names, true);
    SetUISelection(long{StrUtl::FindKey(m_templates, current.key, false)});
    return true;
}

// ---------------------------------------------------------------------- Changing the imposition

void ImposeTemplateControl::BeginImposition()
{
    FetchTemplates();
    const int job = GetJob();
    const auto last = m_ended.find(job);
    if (last == m_ended.end()) return Apply(kDefaultImposeTemplate);
    const Imposition& ended = last->second;
    if (!JobSnapshot(Model()).IsSame(ended.without, job)) return Apply(ended.templateKey);
    // Nothing else has changed: also what the user has made in the editor comes back.
    const ScopedFlag busy(m_bBusy);
    TurnedSetting::Choice choice = Session().GetTurnedSetting().Begin(m_strKey);
    SettingRules(Session()).RenewOffers(ended.with.Restore(job));
    Session().GetTurnedSetting().End(std::move(choice), true);
    Session().GetJobManager().SetJobExtraSettings(job, ended.settings);
    Session().ShowImpositions();
}

void ImposeTemplateControl::EndImposition()
{
    const ScopedFlag busy(m_bBusy);
    const JPJob* job = Session().GetJobManager().GetJob(GetJob());
    const KeyValues settings = job ? job->m_szExtraSettings : KeyValues();
    const String templateKey = GetTemplate();
    const JobSnapshot with(Model());
    TurnedSetting::Choice choice = Session().GetTurnedSetting().Begin(m_strKey);
    Session().SetJobImposeSetting({});
    TellWindow();
    Session().GetTurnedSetting().End(std::move(choice), true);
    if (job)
        m_ended.insert_or_assign(GetJob(), Imposition{templateKey, settings, with, JobSnapshot(Model())});
}

void ImposeTemplateControl::RestoreImposition()
{
    Session().GetTurnedSetting().TakeBack({m_strKey});
    for (const int job : Session().GetSelectedJobs()) {
        KeyValue original(m_strKey);
        Model().GetJobControlDefaultSetting(job, original);
        bool changed = false;
        Model().ControlSettingHasBeenChanged(m_strKey, job, changed);
        if (changed && NamesTemplate(original.value)) Session().SetImposeTemplate(job, original.value);
        Session().GetJobManager().SetJobExtraSettings(job, {});
        Model().SetJobControlSetting(job, original);
    }
    ForgetImpositions();
    Session().ShowImpositions();
}

void ImposeTemplateControl::ForgetImpositions()
{
    for (const int job : Session().GetSelectedJobs())
        m_ended.erase(job);
}

void ImposeTemplateControl::Apply(const String& key)
{
    const ScopedFlag busy(m_bBusy);
    const ImpositionSnapshot before(Session());
    TurnedSetting::Choice choice = Session().GetTurnedSetting().Begin(m_strKey);
    // The job may have that imposition again by now, with covers, which no new one has.
    const JobSnapshot given(Model());
    const bool isBack = GetSetting() == (key == kCustomImposition ? String() : key);
    Session().SelectImposeTemplate(true);
    Model().SetControlSetting(m_strKey, key);
    const bool applied = Session().SetJobImposeSetting(key);
    Session().SelectImposeTemplate(false);
    if (!applied)
        before.Restore();
    else if (isBack)
        given.Restore();
    TellWindow();
    Session().GetTurnedSetting().End(std::move(choice), true);
}

void ImposeTemplateControl::TellWindow()
{
    UpdateControlSetting();
    Session().UpdatePageRangeUI();
    Session().UpdatePageRangeUIForSpecialtyToner();
}

bool ImposeTemplateControl::ConfirmLossOfCustomImposition()
{
    if (GetTemplate() != kCustomImposition || !Session().IsCustomImposedJob(0)) return true;
    const wxString caption = UILanguageManager::Localize(L"Warning") + UILanguageManager::Localize(L": ") +
                             Session().GetJobManager().GetJobName(GetJob());
    const wxString text = UILanguageManager::Localize(
        L"This action will delete custom imposition settings of the job.\nDo you wish to continue?");
    return ShowMessage(this, text, caption, wxYES_NO | wxICON_WARNING) == wxYES;
}

// ---------------------------------------------------------------------- The plug-in's windows

void ImposeTemplateControl::OnShowDropDown(wxCommandEvent&)
{
    Strings names;
    GetOptions(names, 0);
    m_nChooserSelection = static_cast<int>(GetUISelection());
    const wxPoint corner = GetUIHandle()->GetScreenRect().GetBottomLeft();
    if (!Session().GetServer().ImposeCreateJob(Session().GetJobManager().GetJobID(GetJob())) ||
        !Session().LaunchImposeTemplate(this, corner, &m_nChooserSelection, names, GetUnit()))
        ShowError(this, UILanguageManager::Localize(L"The imposition plug-in could not be started."));
}

void ImposeTemplateControl::OnButton(wxCommandEvent& event)
{
    // The chooser answers with the ids of OK and Cancel, which must not climb to the dialog.
    if (event.GetEventObject() == this)
        OnChooserClosed(event);
    else if (event.GetEventObject() == GetButton())
        EditTemplate();
    else
        JPUIComboPopup::OnButton(event);
}

void ImposeTemplateControl::OnChooserClosed(const wxCommandEvent& event)
{
    Session().LaunchImposeTemplate(this, {}, &m_nChooserSelection, {}, GetUnit());
    const int index = event.GetInt();
    if (event.GetId() != wxID_OK || index == GetUISelection()) return;
    if (static_cast<size_t>(index) >= m_templates.size()) return;
    const String key = m_templates[index].key;
    if (ConfirmLossOfCustomImposition()) Apply(key);
    GetUIHandle()->SetFocus();
}

void ImposeTemplateControl::EditTemplate()
{
    const ScopedFlag busy(m_bBusy);
    const int job = GetJob();
    JobManager& manager = Session().GetJobManager();
    if (!Session().GetServer().ImposeCreateJob(manager.GetJobID(job)))
        return ShowError(this, UILanguageManager::Localize(L"The imposition plug-in could not be started."));

    const ImpositionSnapshot before(Session());
    // He goes on from what the job has, and may leave it all.
    TurnedSetting::Choice choice = Session().GetTurnedSetting().Begin(m_strKey);
    SettingRules(Session()).RenewOffers(before.GetSettings().Restore(job));
    const String formerTemplate = GetSetting();
    KeyValues former;
    manager.GetJobImposeSettings(job, former);
    bool sizeEnabled = false;
    Model().GetControlEnabled(Key::PageSize, sizeEnabled);
    Model().SetControlEnabled(Key::PageSize, true);
    bool accepted = false;
    {
        const ScopedFlag editorOpen(Session().GetUIConfig().m_bPICMode);
        accepted = Session().LaunchImpose(job, wxGetTopLevelParent(this), kEditorForOneJob, GetUnit());
    }
    Model().SetControlEnabled(Key::PageSize, sizeEnabled);
    if (!accepted) return before.Restore();

    // What the plug-in's media dialogs have written is still the window's alone.
    JobEntries entries(Model());
    if (const auto edited = entries.Find(job)) entries.Set(job, *edited);
    entries.Show();

    // The user may have saved a template, or given the job an imposition of its own, with a file or without.
    KeyValues edited;
    manager.GetJobImposeSettings(job, edited);
    if (edited != former && GetSetting() == formerTemplate) {
        const String file = GetAttribute(manager.GetJob(job)->m_szExtraSettings, Key::QZTemplatePath);
        Model().SetControlSetting(m_strKey, file.empty() ? String(kCustomImposition) : file);
    }
    RefreshImposeTemplates();
    Session().ShowImpositions();
    if (GetSetting().empty() && !Session().IsImposeJob())
        Session().SetJobImposeSetting(kDefaultImposeTemplate);
    if (GetSetting() != formerTemplate) TellWindow();
    Session().GetTurnedSetting().End(std::move(choice), true);
}
