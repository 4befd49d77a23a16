/*
 * Decides by path alone whether a template file may be sent, using two process-wide sets behind
 * one mutex. Attributes from a server put paths into the first set; naming a file puts its path
 * into the second, and so do outgoing settings whose path is not foreign yet. A path is foreign
 * while it stands in the first set only. Nothing is ever removed, so a path once named stays named
 * however often a server sends it later.
 */
#include "TemplateFiles.h"

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <mutex>
#include <set>
#include <string_view>
#include <strings.h>

namespace TemplateFiles
{
namespace
{
using Path = std::filesystem::path;

struct Paths {
    std::mutex mutex;
    std::set<Path> received, named;
};

Paths& ThePaths()
{
    // Never destroyed: threads of a connection may outlast the static objects.
    static Paths& paths = *new Paths;
    return paths;
}

// Purely textual, so it works for files that do not exist and leaves symbolic links alone:
// "/a/./b/../c" becomes "/a/c".
Path Normal(const String& path)
{
    return Path(path.utf8_string()).lexically_normal();
}

bool IsFile(const String& path)
{
    std::error_code error;
    return !path.empty() && std::filesystem::is_regular_file(Normal(path), error);
}

// The prefixes come off in this order, once each and by exact case, so "*utf8TmplDispName"
// matches; the names themselves match in any case.
bool NamesTemplate(const char* key)
{
    // Servers may send a value under the second of these, too.
    for (const std::string_view prefix : {"*", "utf8"})
        if (std::strncmp(key, prefix.data(), prefix.size()) == 0) key += prefix.size();
    constexpr const char* kKeys[] = {"QZImposeTemplate", "QZTemplatePath", "TmplDispName"};
    return std::any_of(std::begin(kKeys), std::end(kKeys),
                       [key](const char* name) { return strcasecmp(key, name) == 0; });
}

void Remember(std::set<Path> Paths::*list, const String& path)
{
    if (path.empty()) return;
    Paths& paths = ThePaths();
    const std::lock_guard lock(paths.mutex);
    (paths.*list).insert(Normal(path));
}
}  // namespace

void ReceiveAttribute(const char* key, const String& value)
{
    if (key && !value.empty() && NamesTemplate(key)) Distrust(value);
}

void Send(const KeyValues& settings)
{
    for (const KeyValue& setting : settings)
        if (NamesTemplate(setting.key.utf8_string().c_str()) && !IsForeign(setting.value))
            Trust(setting.value);
}

void Distrust(const String& path)
{
    Remember(&Paths::received, path);
}

void Trust(const String& path)
{
    Remember(&Paths::named, path);
}

bool IsForeign(const String& path)
{
    Paths& paths = ThePaths();
    const std::lock_guard lock(paths.mutex);
    return paths.received.count(Normal(path)) && !paths.named.count(Normal(path));
}

bool MayUpload(const String& path)
{
    return IsFile(path) && !IsForeign(path);
}

bool IsWithheld(const String& path)
{
    return IsFile(path) && IsForeign(path);
}
}  // namespace TemplateFiles
