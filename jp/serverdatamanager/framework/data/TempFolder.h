// The folder of the framework's temporary files. It is made on first use, open to its owner only and under a
// name of its own, so that processes never share one; it goes, with its files, when the object does.
#pragma once

#include "jp/core/String.h"

#include <filesystem>
#include <mutex>

namespace vyx_ap_internal_framework
{
/// Any thread may use it. Names may come from a server: whatever they hold, they stay inside the folder.
class TempFolder
{
public:
    explicit TempFolder(String parent = {});
    ~TempFolder();

    /// `create` allows to make the parent too. kNoTempPath without a parent; kTempPathIncomplete when that is
    /// not absolute or not there, or when the folder cannot be made.
    long GetPath(String& path, bool create);
    /// The path for a new file; an older file of that name is deleted.
    long NewFile(const String& name, String& path);
    long NewFile(const String& subfolder, const String& name, String& path);

private:
    String m_parent;
    std::mutex m_mutex;
    std::filesystem::path m_folder;
};
}  // namespace vyx_ap_internal_framework
