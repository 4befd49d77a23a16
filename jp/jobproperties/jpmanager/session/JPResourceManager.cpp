#include "JPResourceManager.h"

#include "jp/platform/FileNames.h"
#include "jp/platform/Folders.h"
#include "jp/platform/Paths.h"

#include <cstdlib>
#include <sys/stat.h>

namespace fs = std::filesystem;
using platform::SafeFileName;
using platform::ToPath;
using platform::ToText;

namespace
{
struct IdRange {
    int first;
    int last;
};
constexpr IdRange kWindowIdRange = {10000, 29999};
// The toolkit refuses larger ids.
constexpr IdRange kPopupIdRange = {30000, 32766};

const IdRange& GetRange(JPResourceManager::IdSource source)
{
    return source == JPResourceManager::kPopupIds ? kPopupIdRange : kWindowIdRange;
}

/// Presets may hold accounting codes, so only the owner gets in.
wxString MakeFolder(const wxString& parent, const wxString& name)
{
    const wxString folder = parent + L"/" + SafeFileName(name);
    mkdir(ToPath(folder).c_str(), S_IRWXU);
    return folder;
}

wxString MakePrivateFolder()
{
    const wxString parent = platform::PrivateTempFolder();
    std::string pattern = ToPath(parent) / "jobs-XXXXXX";
    return !parent.empty() && mkdtemp(pattern.data()) ? ToText(pattern) : wxString();
}
}  // namespace

JPResourceManager::JPResourceManager(const wxString& dataFolder, const wxString& name)
    : m_iNextId(kWindowIdRange.first),
      m_iNextPopupId(kPopupIdRange.first),
      m_strTempPath(MakeFolder(dataFolder, name))
{
}

JPResourceManager::~JPResourceManager()
{
    std::error_code error;
    if (!m_jobsFolder.empty()) fs::remove_all(ToPath(m_jobsFolder), error);
}

int JPResourceManager::GetNewId()
{
    int& next = GetCounter();
    if (next > GetRange(m_iIdSource).last) next = GetRange(m_iIdSource).first;
    return next++;
}

void JPResourceManager::SetIdSource(IdSource source, bool reset)
{
    if (reset) GetCounter() = GetRange(m_iIdSource).first;
    m_iIdSource = source;
}

wxString JPResourceManager::GetUIConfigFileName() const
{
    return m_strTempPath + L"/uiconfig.xml";
}

wxString JPResourceManager::GetSPDFileName() const
{
    return m_strTempPath + L"/spdcustomentry.txt";
}

wxString JPResourceManager::GetPresetPath() const
{
    return MakeFolder(m_strTempPath, L"Presets");
}

wxString JPResourceManager::GetPresetsFileName() const
{
    return GetPresetPath() + L"/presets.xml";
}

wxString JPResourceManager::GetTabPresetsFileName() const
{
    return GetPresetPath() + L"/tabpresets.xml";
}

wxString JPResourceManager::GetJobTempPath(const wxString& jobId)
{
    if (m_jobsFolder.empty()) m_jobsFolder = MakePrivateFolder();
    return m_jobsFolder.empty() ? wxString() : MakeFolder(m_jobsFolder, jobId);
}

void JPResourceManager::GetJobFileNames(const wxString& jobId, wxArrayString& names) const
{
    if (m_jobsFolder.empty()) return;
    std::error_code error;
    fs::recursive_directory_iterator entry(ToPath(m_jobsFolder) / ToPath(SafeFileName(jobId)), error);
    for (; !error && entry != fs::end(entry); entry.increment(error)) {
        std::error_code unreadable;
        if (entry->is_regular_file(unreadable)) names.Add(ToText(entry->path()));
    }
}
