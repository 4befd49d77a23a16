// What settings were before a dialog changed them.
#pragma once

#include "jp/core/String.h"

#include <map>
#include <memory>

class JPUISession;
struct MixedMediaBackup;

/// For each keyword one value per selected job, in the order of the selection; without a selected job, the
/// current setting alone. RestoreBackup writes them back.
struct SettingsBackup : std::map<String, Strings> {
    using map::map;

    /// The entries of the selected jobs, which no keyword holds; null while nothing has touched them.
    std::shared_ptr<const MixedMediaBackup> mixedMedia;
};

/// A keyword keeps the values that were saved first. That of the mixed media stands for the entries.
void BackUpSetting(const JPUISession& session, const String& key, SettingsBackup& backup);
/// So do the mixed media.
void BackUpMixedMedia(const JPUISession& session, SettingsBackup& backup);
