// Tells that files may have changed, for much less than it costs to look at each of them.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace companion
{

/// Watches the files that lie directly in some folders, by whatever process they are changed.
class FolderWatch
{
public:
    explicit FolderWatch(std::vector<std::string> folders);
    FolderWatch(const FolderWatch&) = delete;
    ~FolderWatch();

    /// Another number than before when a file may have changed since the last call.
    uint64_t changes();

private:
    bool hasEvents() const;
    bool watchAll() const;

    const std::vector<std::string> m_folders;
    const int m_descriptor;
    bool m_isWatching = false;  // without it, anything may have changed at any time
    uint64_t m_changes = 0;
};

}  // namespace companion
