// The user's own folders and the shared data folders, by the XDG rules.
//
// Folders are made when they are asked for, with their missing parents, open to their owner only. One that
// cannot be made is not reported: the caller's file operations fail and say so.
#pragma once

#include <chrono>
#include <filesystem>

#include <wx/string.h>

namespace platform
{
wxString DataFolder();
wxString ConfigFolder();
wxString CacheFolder();
/// Where plug-ins write their logs: one folder for each host application.
wxString LogFolder();

/// The file for the toolkit's file configuration. An empty `app` stands for the application's name.
wxString SettingsFile(const wxString& app, const wxString& vendor);

/// One folder of this process; it goes, with its files, when the process ends. Empty when it can't be made.
wxString PrivateTempFolder();

/// A data file that came with the library: the user's own copy, else the machine's.
/// VYX_SUPPORT_DIR names one folder in place of both.
wxString SupportFile(const wxString& relative);

/// Keeps other locks on a folder of this user away, also those of other processes; the system takes it from a
/// process that ends.
class FolderLock
{
public:
    /// Gives up after that time, for the other process may have been stopped.
    explicit FolderLock(const std::filesystem::path& folder, std::chrono::milliseconds patience = {});
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;
    ~FolderLock();
    /// False also where the file system has no locks.
    explicit operator bool() const { return m_locked; }

private:
    int m_descriptor;
    bool m_locked = false;
};
}  // namespace platform
