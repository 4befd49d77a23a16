// What settings were before a dialog changed them.
#pragma once

#include "jp/core/String.h"

#include <map>

class JPUISession;

/// For each keyword one value per selected job, in the order of the selection; without a selected job, the
/// current setting alone. JPUIContainer fills and restores it.
using SettingsBackup = std::map<String, Strings>;

/// A keyword keeps the values that were saved first.
void BackUpSetting(const JPUISession& session, const String& key, SettingsBackup& backup);
