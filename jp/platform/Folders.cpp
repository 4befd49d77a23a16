/*
 * Finds the folders for data, settings, cache, logs and temporary files and makes them when
 * needed. BaseFolder picks the place from the XDG variable, then the home, then a substitute in
 * the temporary folder; MadeFolder adds the library's own folder and creates it. The process's
 * temporary folder is held by a FolderLock as long as it is in use, and that lock is how other
 * processes tell it from an abandoned one.
 */
#include "Folders.h"

#include "LibraryFile.h"
#include "Paths.h"

#include <cerrno>
#include <cstdlib>
#include <fcntl.h>
#include <glib.h>
#include <optional>
#include <sys/file.h>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>

#include <wx/app.h>
#include <wx/tokenzr.h>

namespace fs = std::filesystem;
using platform::FolderLock;
using platform::ToPath;
using platform::ToText;

namespace
{
constexpr const char* kFolderName = "VYX";

struct Base {
    const char* variable;
    const char* belowHome;
};
constexpr Base kData{"XDG_DATA_HOME", ".local/share"};
constexpr Base kConfig{"XDG_CONFIG_HOME", ".config"};
constexpr Base kCache{"XDG_CACHE_HOME", ".cache"};

bool IsFolder(const fs::path& path)
{
    std::error_code error;
    return fs::is_directory(path, error);
}

fs::path TempFolder()
{
    std::error_code error;
    const fs::path folder = fs::temp_directory_path(error);
    return error ? fs::path("/tmp") : folder;
}

// Goes up to the first folder that exists and makes the missing ones on the way back. The
// comparison with the parent ends the climb at the root, which is its own parent. Existing folders
// keep their mode.
void MakeFolder(const fs::path& folder)
{
    if (IsFolder(folder)) return;
    if (folder.has_parent_path() && folder.parent_path() != folder) MakeFolder(folder.parent_path());
    mkdir(folder.c_str(), 0700);
}

/// For users without a home: others can write to the temporary folder, so a folder found there counts only
/// when it is ours and closed to them.
fs::path HomeSubstitute()
{
    const fs::path folder = TempFolder() / ("vyx-" + std::to_string(getuid()));
    mkdir(folder.c_str(), 0700);
    struct stat found {
    };
    // lstat doesn't follow a link, so a link of that name is no match. Any right for group or
    // others rules the folder out: 0700 & 077 is 0, but 0750 & 077 is 050. In the fallback an
    // absolute path replaces the "/" before it, while an empty one leaves "/".
    const bool ours = lstat(folder.c_str(), &found) == 0 && S_ISDIR(found.st_mode) &&
                      found.st_uid == getuid() && (found.st_mode & 077) == 0;
    // Should even the private one be missing, a folder that can't be made is better than the current one.
    return ours ? folder : "/" / ToPath(platform::PrivateTempFolder());
}

fs::path BaseFolder(const Base& base)
{
    const char* chosen = std::getenv(base.variable);
    // A relative value is ignored, as the XDG rules demand.
    if (chosen && fs::path(chosen).is_absolute()) return chosen;
    // The toolkit can't read a home such as /home/jörg in the plain "C" locale.
    const char* variable = std::getenv("HOME");
    const fs::path home = variable ? variable : g_get_home_dir();
    // A HOME that is empty, relative or not a folder leads to the substitute; the toolkit's answer
    // is asked for only when HOME is unset.
    return home.is_absolute() && IsFolder(home) ? home / base.belowHome : HomeSubstitute();
}

wxString MadeFolder(const Base& base)
{
    const fs::path folder = BaseFolder(base) / kFolderName;
    MakeFolder(folder);
    return ToText(folder);
}

wxString ApplicationName()
{
    const wxAppConsole* app = wxAppConsole::GetInstance();
    if (app && !app->GetAppName().empty()) return app->GetAppName();
    return ToText(ToPath(platform::HostProgram()).filename());
}

constexpr const char* kTempPrefix = "vyx-temp-";

/// A process that was killed has left its folder.
void RemoveAbandonedFolders()
{
    std::error_code error;
    // Names are gathered first, so that nothing is removed from a folder while it is being read.
    std::vector<fs::path> folders;
    for (fs::directory_iterator entry(TempFolder(), error), end; !error && entry != end;
         entry.increment(error))
        if (entry->path().filename().string().rfind(kTempPrefix, 0) == 0) folders.push_back(entry->path());
    // Without patience the lock is tried once. It fails while the owning process lives, and for
    // folders of other users, which are then left alone.
    for (const fs::path& folder : folders)
        if (const FolderLock lock(folder); lock) fs::remove_all(folder, error);
}

/// Made on first use; removed by the process that made it, not by the children that it forks.
class TempFolderOfProcess
{
public:
    TempFolderOfProcess() : m_owner(getpid())
    {
        RemoveAbandonedFolders();
        // Another process may take a folder that is not yet locked for an abandoned one.
        for (int attempt = 0; attempt < 10 && !platform::Exists(m_folder); ++attempt) {
            std::string pattern = TempFolder() / kTempPrefix;
            // mkdtemp replaces the six X in place and makes the folder for its owner only.
            pattern += "XXXXXX";
            if (!mkdtemp(pattern.data())) return;
            m_folder = pattern;
            // A sweep by another process may hold the lock for a moment, hence the patience. If it
            // removed the folder meanwhile, the loop's test finds it gone and makes another.
            m_lock.emplace(m_folder, std::chrono::seconds(2));
        }
    }
    ~TempFolderOfProcess()
    {
        std::error_code error;
        // The lock is a member and so is released only after this removal; no other process can
        // start on the same folder in between.
        if (!m_folder.empty() && m_owner == getpid()) fs::remove_all(m_folder, error);
    }
    const fs::path& Folder() const { return m_folder; }

private:
    pid_t m_owner;
    fs::path m_folder;
    std::optional<FolderLock> m_lock;
};
}  // namespace

// flock belongs to the open descriptor, so two locks within one process also exclude each other.
// O_CLOEXEC keeps a program started from here from holding the lock on.
platform::FolderLock::FolderLock(const fs::path& folder, std::chrono::milliseconds patience)
    : m_descriptor(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_NOFOLLOW | O_CLOEXEC))
{
    struct stat found {
    };
    // The owner is read from the opened descriptor, so it is that of the very folder that gets
    // locked.
    if (m_descriptor < 0 || fstat(m_descriptor, &found) != 0 || found.st_uid != getuid()) return;
    const auto end = std::chrono::steady_clock::now() + patience;
    const auto lock = [this] { return m_locked = flock(m_descriptor, LOCK_EX | LOCK_NB) == 0; };
    // Only a lock held elsewhere is worth another try; other errors end the loop at once. With
    // zero patience there is a single attempt.
    while (!lock() && errno == EWOULDBLOCK && std::chrono::steady_clock::now() < end)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
}

platform::FolderLock::~FolderLock()
{
    // Closing gives up the lock, unless a forked child still has a copy of the descriptor.
    if (m_descriptor >= 0) close(m_descriptor);
}

wxString platform::DataFolder()
{
    return MadeFolder(kData);
}
wxString platform::ConfigFolder()
{
    return MadeFolder(kConfig);
}
wxString platform::CacheFolder()
{
    return MadeFolder(kCache);
}

wxString platform::LogFolder()
{
    wxString application = ApplicationName();
    // A slash would split the name into several folders.
    application.Replace("/", "_");
    const fs::path folder = ToPath(DataFolder()) / "JPLogs" / ToPath(application);
    MakeFolder(folder);
    return ToText(folder);
}

wxString platform::SettingsFile(const wxString& app, const wxString& vendor)
{
    wxString name = vendor + " " + (app.empty() ? ApplicationName() : app) + ".conf";
    name.Replace("/", "_");
    return ConfigFolder() + "/" + name;
}

wxString platform::PrivateTempFolder()
{
    static const TempFolderOfProcess temp;
    return ToText(temp.Folder());
}

wxString platform::SupportFile(const wxString& relative)
{
    // The path is returned whether or not the file exists; an empty variable counts as unset.
    if (const char* only = std::getenv("VYX_SUPPORT_DIR"); only && *only)
        return ToText(only / ToPath(relative));

    std::vector<fs::path> bases{BaseFolder(kData)};
    const char* shared = std::getenv("XDG_DATA_DIRS");
    const wxString folders =
        shared && *shared ? wxString::FromUTF8(shared) : wxString("/usr/local/share:/usr/share");
    for (const wxString& name : wxStringTokenize(folders, ":")) {
        const fs::path folder = ToPath(name);
        if (folder.is_absolute()) bases.push_back(folder);
    }

    // When no base has the file, the last candidate is returned, by default the one below
    // /usr/share, so the caller gets a path that fails on opening.
    fs::path file;
    for (const fs::path& base : bases) {
        file = base / kFolderName / ToPath(relative);
        if (Exists(file)) break;
    }
    return ToText(file);
}
