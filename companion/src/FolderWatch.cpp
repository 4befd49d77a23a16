#include "FolderWatch.h"

#include <algorithm>
#include <sys/inotify.h>
#include <unistd.h>

namespace companion
{

namespace
{

constexpr uint32_t kAnyChange = IN_CREATE | IN_DELETE | IN_MOVE | IN_MODIFY | IN_CLOSE_WRITE | IN_ATTRIB |
                                IN_DELETE_SELF | IN_MOVE_SELF | IN_ONLYDIR;

}  // namespace

FolderWatch::FolderWatch(std::vector<std::string> folders)
    : m_folders(std::move(folders)), m_descriptor(inotify_init1(IN_NONBLOCK | IN_CLOEXEC))
{
}

FolderWatch::~FolderWatch()
{
    if (m_descriptor >= 0) close(m_descriptor);
}

uint64_t FolderWatch::changes()
{
    if (m_isWatching && !hasEvents()) return m_changes;
    // A folder may have been replaced by another of its name. The files are looked at after this.
    m_isWatching = watchAll();
    return ++m_changes;
}

bool FolderWatch::hasEvents() const
{
    alignas(inotify_event) char events[4096];
    bool found = false;
    while (read(m_descriptor, events, sizeof events) > 0)
        found = true;
    return found;
}

bool FolderWatch::watchAll() const
{
    return std::all_of(m_folders.begin(), m_folders.end(), [&](const std::string& folder) {
        return inotify_add_watch(m_descriptor, folder.c_str(), kAnyChange) >= 0;
    });
}

}  // namespace companion
