/*
 * Makes a private temporary folder on demand and hands out paths in it. Both forms of NewFile go
 * through GetPath, which makes the folder or makes it anew if it has vanished. They return a path,
 * not an open file; creating the file is up to the caller.
 */
#include "TempFolder.h"

#include "ResultCodes.h"
#include "jp/platform/FileNames.h"
#include "jp/platform/Paths.h"

#include <cstdlib>
#include <sys/stat.h>

namespace vyx_ap_internal_framework
{
namespace
{
// Makes one level only, so the parent must exist. A folder that is already there counts as
// success.
bool MakeFolder(const std::filesystem::path& path)
{
    std::error_code error;
    return mkdir(path.c_str(), S_IRWXU) == 0 || std::filesystem::is_directory(path, error);
}

long FreshPath(const std::filesystem::path& file, String& path)
{
    std::error_code error;
    std::filesystem::remove(file, error);
    path = platform::ToText(file);
    return kSuccess;
}
}  // namespace

TempFolder::TempFolder(String parent) : m_parent(std::move(parent))
{
    m_parent.Replace(L"\\", L"/", true);
}

TempFolder::~TempFolder()
{
    // With an error code the removal reports failure without throwing, which a destructor must not
    // do.
    std::error_code error;
    if (!m_folder.empty()) std::filesystem::remove_all(m_folder, error);
}

long TempFolder::GetPath(String& path, bool create)
{
    if (m_parent.empty()) return kNoTempPath;
    const std::filesystem::path parent = platform::ToPath(m_parent);
    if (!parent.is_absolute()) return kTempPathIncomplete;

    // Held over both the check and the making, so that two threads cannot each make a folder on
    // first use.
    const std::lock_guard lock(m_mutex);
    // It may have gone with its parent, or to a cleaner of temporary files.
    if (m_folder.empty() || !platform::Exists(m_folder)) {
        // The result can be ignored: without a parent mkdtemp fails and the error is returned
        // there.
        if (create) MakeFolder(parent);
        // A string of its own, because mkdtemp writes the final name over the six X's.
        std::string pattern = parent / "ap_tmp-XXXXXX";
        if (!mkdtemp(pattern.data())) return kTempPathIncomplete;
        m_folder = pattern;
    }
    path = platform::ToText(m_folder);
    return kSuccess;
}

long TempFolder::NewFile(const String& name, String& path)
{
    String folder;
    if (const long result = GetPath(folder, true)) return result;
    return FreshPath(platform::ToPath(folder + L"/" + platform::SafeFileName(name)), path);
}

long TempFolder::NewFile(const String& subfolder, const String& name, String& path)
{
    String top;
    if (const long result = GetPath(top, true)) return result;
    const std::filesystem::path folder = platform::ToPath(top + L"/" + platform::SafeFileName(subfolder));
    if (!MakeFolder(folder)) return kTempPathIncomplete;
    return FreshPath(folder / platform::ToPath(platform::SafeFileName(name)), path);
}
}  // namespace vyx_ap_internal_framework
