#include "ImposeTemplateControl.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/TemplateFiles.h"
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
#include "jp/platform/Paths.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

#include <algorithm>
#include <set>

#include <wx/button.h>
#include <wx/filename.h>
#include <wx/toplevel.h>

namespace
{
constexpr int kEditorForOneJob = 2;

/// A job may name any file of this computer. One that is new to it, or that has been written since, is the
/// user's.
class NamedFiles
{
public:
    explicit NamedFiles(const KeyValues& job)
    {
        for (const KeyValue& setting : job)
            m_files.insert(Look(setting.value));
    }
    bool Has(const String& path) const { return m_files.count(Look(path)) > 0; }

private:
    using File = std::pair<std::filesystem::path, std::filesystem::file_time_type>;

    static File Look(const String& path)
    {
        std::error_code error;
        const auto file = platform::ToPath(path).lexically_normal();
        return {file, std::filesystem::last_write_time(file, error)};
    }

    std::set<File> m_files;
};

/// The job came with it, and it is none of the plug-in's templates.
bool IsJobsOwn(JPUISession& session, int job, const String& key)
{
    KeyValue original(Key::QZImposeTemplate);
    session.GetModel().GetJobControlDefaultSetting(job, original);
    KeyValues listed;
    return NamesTemplate(key) && key == original.value &&
           session.GetImposeTemplates(job, session.GetLogicalPrinterName(), listed) && !HasKey(listed, key);
}
}  // namespace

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
    const auto edited = m_edited.find(job);
    if (edited != m_edited.end() && !::HasKey(m_templates, edited->second.templateKey)) {
        KeyValue own(edited->second.templateKey);
        OptionKeyToDisplayString(own.key, own.value);
        m_templates.push_back(own);
    }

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
    const auto last = m_ended.find(GetJob());
    if (last == m_ended.end())
        Apply(kDefaultImposeTemplate);
    else if (!BringBack(last->second))
        Apply(last->second.templateKey);
}

bool ImposeTemplateControl::BringBack(const Imposition& former)
{
    const int job = GetJob();
    if (!JobSnapshot(Model()).IsSame(former.without, job)) return false;
    const ScopedFlag busy(m_bBusy);
    SettingRules(Session()).RenewOffers(former.with.Restore(job));
    Session().GetTurnedSetting().Resume(former.turned);
    Session().GetJobManager().SetJobExtraSettings(job, former.settings);
    Session().ShowImpositions();
    return true;
}

void ImposeTemplateControl::EndImposition()
{
    const ScopedFlag busy(m_bBusy);
    const JPJob* job = Session().GetJobManager().GetJob(GetJob());
    const KeyValues settings = job ? job->m_szExtraSettings : KeyValues();
    const String templateKey = GetTemplate();
    const JobSnapshot with(Model());
    const TurnedSetting turned = Session().GetTurnedSetting();
    TurnedSetting::Choice choice = Session().GetTurnedSetting().Begin(m_strKey);
    Session().SetJobImposeSetting({});
    TellWindow();
    Session().GetTurnedSetting().End(std::move(choice), true);
    for (const int selected : Session().GetSelectedJobs())
        m_ended.erase(selected);
    if (job) m_ended.emplace(GetJob(), Imposition{templateKey, settings, with, JobSnapshot(Model()), turned});
}

void ImposeTemplateControl::RestoreImposition()
{
    for (const int job : Session().GetSelectedJobs()) {
        KeyValue original(m_strKey);
        Model().GetJobControlDefaultSetting(job, original);
        bool changed = false;
        Model().ControlSettingHasBeenChanged(m_strKey, job, changed);
        // The page gives back the sheet, but not the sides.
        KeyValue duplex(Key::QZDuplex);
        if (changed && NamesTemplate(original.value) && Model().GetJobControlDefaultSetting(job, duplex) >= 0)
            Model().SetJobControlSetting(job, duplex);
        Session().GetJobManager().ResetImposition(job);
        Model().SetJobControlSetting(job, original);
    }
    ForgetImpositions();
    Session().ShowImpositions();
    TellWindow();  // ranges count what the jobs have now
}

void ImposeTemplateControl::ForgetImpositions()
{
    for (const int job : Session().GetSelectedJobs()) {
        m_ended.erase(job);
        m_edited.erase(job);
    }
    m_nTemplateJob = kNoJob;  // a layout without a file is no longer in the list
}

void ImposeTemplateControl::Apply(const String& key)
{
    const ScopedFlag busy(m_bBusy);
    const ImpositionSnapshot before(Session());
    TurnedSetting::Choice choice = Session().GetTurnedSetting().Begin(m_strKey);
    const auto edited = m_edited.find(GetJob());
    const bool isEdited = edited != m_edited.end() && edited->second.templateKey == key;
    if (isEdited && BringBack(edited->second)) return;
    // The job may have that imposition again by now, with covers, which no new one has.
    const JobSnapshot given(Model());
    const bool isBack = GetSetting() == (key == kCustomImposition && !isEdited ? String() : key);
    Session().SelectImposeTemplate(true);
    Model().SetControlSetting(m_strKey, key);
    // Neither what he has edited nor what the job came with need be in the plug-in's list, and the file of
    // that may have changed.
    const bool isWritten = isEdited && (key == kCustomImposition || platform::Exists(platform::ToPath(key)));
    const bool isOwn = isWritten || (!isEdited && IsJobsOwn(Session(), GetJob(), key));
    bool applied = Session().SetJobImposeSetting(isOwn ? String(kCustomImposition) : key);
    if (isWritten) {
        const String id = Session().GetJobManager().GetJobID(GetJob());
        applied = Session().UpdateImposeJob(id.wc_str(), MakeSDMList(edited->second.layout).get());
    }
    if (isOwn) {
        Model().SetControlSetting(m_strKey, key);
        Session().ShowImpositions();
    }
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
    if (m_bBusy) return;  // reported twice, and the first choice has a dialog open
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
    const JobSnapshot without(Model());
    SettingRules(Session()).RenewOffers(before.GetSettings().Restore(job));
    const String formerTemplate = GetSetting();
    const KeyValues former = manager.GetJob(job)->GetExtraSettings();
    const NamedFiles named(manager.GetJob(job)->m_szSettings);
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
    const KeyValues edited = manager.GetJob(job)->GetExtraSettings();
    if (edited != former && GetSetting() == formerTemplate) {
        const String file = GetAttribute(edited, Key::QZTemplatePath);
        Model().SetControlSetting(m_strKey, file.empty() ? String(kCustomImposition) : file);
    }
    if (!named.Has(GetSetting())) TemplateFiles::Trust(GetSetting());
    RefreshImposeTemplates();
    Session().ShowImpositions();
    if (GetSetting().empty() && !Session().IsImposeJob())
        Session().SetJobImposeSetting(kDefaultImposeTemplate);
    if (GetSetting() != formerTemplate) TellWindow();
    Session().GetTurnedSetting().End(std::move(choice), true);

    const KeyValues settings = manager.GetJob(job)->m_szExtraSettings;
    KeyValues layout = settings;
    EraseIf(layout, [](const KeyValue& setting) { return setting.value.empty(); });
    const String size = Model().GetSetting(Key::PageSize);
    const bool isCustomSize = Model().IsCustomPageSizeOptionKey(size);
    layout.emplace_back(Key::PageSize, isCustomSize ? Model().GetCustomPageSizeSetting(job) : size);
    layout.emplace_back(Key::QZDuplex, Model().GetSetting(Key::QZDuplex));
    m_edited.erase(job);
    m_edited.emplace(job, Imposition{GetTemplate(), settings, JobSnapshot(Model()), without,
                                     Session().GetTurnedSetting(), layout});
}
