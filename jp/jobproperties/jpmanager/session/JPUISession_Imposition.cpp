// Imposed jobs, the plug-in that imposes them, and the templates that come with server presets.
#include "SessionParts.h"
#include "jp/core/Numbers.h"
#include "jp/core/TemplateFiles.h"
#include "jp/jobproperties/jpmanager/MixedMediaPanel.h"
#include "jp/platform/Folders.h"
#include "jp/platform/Paths.h"
#include "jp/platform/PluginFiles.h"

#include <unistd.h>

namespace fs = std::filesystem;
using namespace session;
using platform::Exists;
using platform::ToPath;
using platform::ToText;

namespace
{
/// The path is one of another computer, of any system. Empty when its end is not the name of one file.
wxString GetTemplateFileName(const wxString& path)
{
    const wxString name = path.AfterLast(path.Contains(L"\\") ? L'\\' : L'/');
    return name.Contains(L"/") || name == L"." || name == L".." ? wxString() : name;
}

wxString GetStandardTemplateFolder()
{
    return ToText(ToPath(platform::PluginFile(L"Impose", L"imposemain.so")).parent_path() / "template");
}

/// Empty when it cannot be made.
wxString GetCustomTemplateFolder()
{
    const fs::path folder = ToPath(platform::ConfigFolder()) / "ImposePresetTemplates";
    std::error_code error;
    fs::create_directory(folder, error);
    return error ? wxString() : ToText(folder);
}
}  // namespace

bool JPUISession::IsImposeUIOn() const
{
    return GetUiType().imposition && m_server.IsImposeInstalled();
}

bool JPUISession::IsImposeEnabled() const
{
    return m_server.m_JobData.m_bImposeEnabled || m_model.m_iBMVersion >= kBookletMaker3 ||
           HasControl(Key::QZNUpOption);
}

bool JPUISession::IsImpose() const
{
    if (!IsImposeEnabled()) return false;
    const std::vector<int> jobs = GetSelectedJobs();
    return std::all_of(jobs.begin(), jobs.end(), [this](int job) { return IsImpose(job); });
}

bool JPUISession::IsImpose(int job) const
{
    return IsImposeEnabled() &&
           (IsImposedJob(job) || NamesTemplate(m_model.GetSetting(Key::QZImposeTemplate, job)) ||
            IsDefinite(m_model.GetSetting(Attribute::TemplateName, job)) ||
            (m_model.m_iBMVersion >= kBookletMaker3 && m_model.IsBookletJob(job)) ||
            LeadingInt(m_model.GetSetting(Key::QZNUpOption, job)) > 1);
}

bool JPUISession::IsImposeJob() const
{
    return m_jobManager->GetJobsImposeFlag(GetSelectedJobs());
}

bool JPUISession::IsImposedJob(int job) const
{
    return m_jobManager->GetJobsImposeFlag({job});
}

bool JPUISession::IsCustomImposedJob(int position) const
{
    const std::vector<int> jobs = GetSelectedJobs();
    const JPJob* job =
        static_cast<size_t>(position) < jobs.size() ? m_jobManager->GetJob(jobs[position]) : nullptr;
    return job && job->IsCustomImposedJob();
}

bool JPUISession::IsImposeSheetUI() const
{
    const MixedMediaPanel* panel = GetMixedMediaUI();
    return m_uiManager->m_bImposedJobs || (panel && panel->IsPICImpose());
}

// ---------------------------------------------------------------------- The plug-in

bool JPUISession::IsConnected() const
{
    return !GetDataSourceName().empty();
}

bool JPUISession::LaunchImposeTemplate(wxWindow* window, const wxPoint& position, int* selection,
                                       const Strings& templates, int unit)
{
    std::vector<const wchar_t*> names;
    for (const String& name : templates)
        names.push_back(name.wc_str());
    names.push_back(L"");
    return IsConnected() && m_server.LaunchImposeTemplate(window, position, selection,
                                                          templates.empty() ? nullptr : names.data(), unit);
}

bool JPUISession::LaunchImpose(int job, wxWindow* window, int mode, int unit)
{
    return IsConnected() && m_server.LaunchImpose(m_jobManager->GetJobID(job), window, mode, unit);
}

bool JPUISession::GetImposeTemplates(int job, const String& printer, KeyValues& templates)
{
    const bool listed = m_server.GetImposeTemplates(m_jobManager->GetJobID(job), printer, templates);
    if (IsCustomImposedJob(0))
        templates.emplace(templates.begin(), kCustomImposition,
                          UILanguageManager::Localize(L"Custom Imposition"));
    return listed;
}

bool JPUISession::SetImposeTemplate(int job, const wxString& path)
{
    return IsConnected() && !TemplateFiles::IsForeign(path) &&
           m_server.SetImposeTemplate(m_jobManager->GetJobID(job), path);
}

bool JPUISession::ImposeCanModifyJob(int job)
{
    return IsConnected() && m_server.ImposeCanModifyJob(m_jobManager->GetJobID(job));
}

bool JPUISession::SetJobImposeSetting(const wxString& path)
{
    if (!IsImposeUIOn()) return true;
    const std::vector<int> jobs = GetSelectedJobs();
    m_jobManager->DeImpose(jobs);
    m_jobManager->UpdateJobsImposeFlags(jobs);  // what stands against a new template may change
    if (path == kCustomImposition || TemplateFiles::IsForeign(path)) {
        // The job's own, for which the plug-in has no template here.
        for (const int job : jobs)
            m_jobManager->ResetImposition(job);
    } else if (IsDefinite(path)) {
        // A template names a medium of its own; the user's choice stays.
        const String medium = m_model.GetSetting(Key::QZPCMID);
        for (const int job : jobs)
            if (!SetImposeTemplate(job, path) && NamesTemplate(path))
                return Fail(UILanguageManager::Localize(L"The job could not be imposed with this template."));
        if (!IsUnknownSetting(medium)) m_model.SetControlSetting(Key::QZPCMID, medium);
    }
    m_model.SetControlSetting(Key::QZImposeTemplate, path);
    ShowImpositions();
    return true;
}

void JPUISession::ShowImpositions()
{
    m_jobManager->UpdateJobsImposeFlags(GetSelectedJobs());
    GetMainUI().SelectJobs();
}

void JPUISession::SelectImposeTemplate(bool selected)
{
    m_bImposeTemplateSelected = selected;
    m_model.SetControlEnabled(m_model.GetMixedMediaKey(), selected && m_bMixedMediaEnabled);
    if (selected) m_model.ResetMixedMedia(kSelectedJobs, true);
}

// ---------------------------------------------------------------------- Templates of server presets

wxString JPUISession::OfferPresetTemplates()
{
    const JPJob* job = GetFirstSelectedJob();
    if (!job || !IsImposeUIOn() || !IsConnected()) return {};
    const wxString folder = GetCustomTemplateFolder();
    return !folder.empty() && m_server.SetImposeCustomTemplateFolder(job->m_strID, folder) ? folder
                                                                                           : wxString();
}

bool JPUISession::IsImposeTemplateLocallyExists(const wxString& fileName)
{
    const std::vector<int> jobs = GetSelectedJobs();
    KeyValues templates;
    if (!jobs.empty()) GetImposeTemplates(jobs.front(), GetLogicalPrinterName(), templates);
    return StrUtl::FindKey(templates, ToText(ToPath(fileName).stem()), true) >= 0;
}

bool JPUISession::FailForTemplate()
{
    return Fail(UILanguageManager::Localize(L"The imposition template of the preset could not be fetched."));
}

/// The server does not say whether it has sent anything, and an older file would look like success.
bool JPUISession::DownloadTemplate(const String& presetName, const wxString& path)
{
    const fs::path arriving = ToPath(path).replace_filename(".arriving-" + std::to_string(getpid()));
    std::error_code error;
    fs::remove(arriving, error);
    m_server.GetServerPresetImposeTemplate(presetName.wc_str(), ToText(arriving).wc_str());

    bool arrived = fs::file_size(arriving, error) > 0 && !error;
    if (arrived) fs::rename(arriving, ToPath(path), error);
    arrived = arrived && !error;
    fs::remove(arriving, error);
    if (arrived) GetMainUI().RefreshImposeTemplates();
    return arrived;
}

bool JPUISession::SetImposeTemplatePath(const String& presetName, KeyValues& imposeSettings)
{
    const String key = WithoutStar(Key::QZImposeTemplate);
    const String path = StrUtl::GetValue(imposeSettings, key);
    if (!NamesTemplate(path)) return true;

    const auto use = [&](const wxString& file) {
        TemplateFiles::Trust(file);
        return StrUtl::SetValue(imposeSettings, {key, file});
    };
    const auto drop = [&] {
        StrUtl::DeleteSet(imposeSettings, key, false);
        return FailForTemplate();
    };

    const wxString name = GetTemplateFileName(path);
    if (name.empty()) return drop();
    if (const wxString standard = GetStandardTemplateFolder() + L"/" + name; Exists(ToPath(standard)))
        return use(standard);

    // A preset's template never takes the place of one of the user's that has the same name.
    const bool nameIsTaken = IsImposeTemplateLocallyExists(name);
    const wxString folder = OfferPresetTemplates();
    if (folder.empty()) return false;
    if (path == folder + L"/" + name && Exists(ToPath(path))) return use(path);

    const wxString file = folder + (nameIsTaken ? L"/#" : L"/") + name;
    const bool available = (nameIsTaken && Exists(ToPath(file))) || DownloadTemplate(presetName, file);
    return available ? use(file) : drop();
}

bool JPUISession::VerifyAndDownloadPresetImposeTemplate(int job, const String& presetName)
{
    if (m_jobManager->IsJobServerPresetChanged(job)) return true;
    wxString path;
    m_jobManager->GetImposeTemplatePathForPreset(job, path);
    if (!NamesTemplate(path)) return true;

    const wxString name = GetTemplateFileName(path);
    if (name.empty()) return FailForTemplate();
    const auto liesIn = [&](const wxString& folder) {
        return path == folder + L"/" + name && Exists(ToPath(path));
    };
    if (liesIn(GetStandardTemplateFolder())) return true;

    const wxString folder = OfferPresetTemplates();
    if (folder.empty()) return false;
    if (liesIn(folder)) return true;

    const wxString file = folder + L"/" + name;
    if (!DownloadTemplate(presetName, file)) return FailForTemplate();
    TemplateFiles::Trust(file);
    m_model.SetControlSetting(Key::QZImposeTemplate, file);
    return true;
}
