#include "ImposeTemplateControl.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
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
           !Session().IsSequenceFormat(job);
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
    if (key.empty()) {
        display =
            UILanguageManager::Localize(Session().IsCustomImposedJob(0) ? L"Custom Imposition" : L"None");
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
    const auto last = m_jobTemplates.find(GetJob());
    Apply(last == m_jobTemplates.end() ? kDefaultImposeTemplate : last->second);
}

void ImposeTemplateControl::EndImposition()
{
    const ScopedFlag busy(m_bBusy);
    if (const String setting = GetSetting(); NamesTemplate(setting) && setting != kCustomImposition)
        m_jobTemplates[GetJob()] = setting;
    Session().SetJobImposeSetting({});
    TellWindow();
}

void ImposeTemplateControl::RestoreImposition()
{
    JobManager& manager = Session().GetJobManager();
    for (const int job : Session().GetSelectedJobs()) {
        KeyValue original(m_strKey);
        Model().GetJobControlDefaultSetting(job, original);
        bool changed = false;
        Model().ControlSettingHasBeenChanged(m_strKey, job, changed);
        manager.RestoreJobDefaultImposeSettings(job);
        manager.SetImposeJobControlSettings(job);
        if (changed && NamesTemplate(original.value)) Session().SetImposeTemplate(job, original.value);
        Model().SetJobControlSetting(job, original);
    }
    ForgetTemplates();
    Session().ShowImpositions();
}

void ImposeTemplateControl::ForgetTemplates()
{
    for (const int job : Session().GetSelectedJobs())
        m_jobTemplates.erase(job);
}

void ImposeTemplateControl::Apply(const String& key)
{
    const ScopedFlag busy(m_bBusy);
    Session().SelectImposeTemplate(true);
    Model().SetControlSetting(m_strKey, key);
    Session().SetJobImposeSetting(key);
    Session().SelectImposeTemplate(false);
    m_jobTemplates[GetJob()] = key;
    TellWindow();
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
    const String before = GetSetting();
    bool sizeEnabled = false;
    Model().GetControlEnabled(Key::PageSize, sizeEnabled);
    Model().SetControlEnabled(Key::PageSize, true);
    bool opened = false;
    {
        const ScopedFlag editorOpen(Session().GetUIConfig().m_bPICMode);
        opened = Session().LaunchImpose(GetJob(), wxGetTopLevelParent(this), kEditorForOneJob, GetUnit());
    }
    Model().SetControlEnabled(Key::PageSize, sizeEnabled);
    if (!opened)
        return ShowError(this, UILanguageManager::Localize(L"The imposition plug-in could not be started."));

    // The user may have saved a template, or given the job an imposition of its own.
    RefreshImposeTemplates();
    if (GetSetting().empty() && !Session().IsImposeJob())
        Session().SetJobImposeSetting(kDefaultImposeTemplate);
    if (GetSetting() != before) TellWindow();
}
