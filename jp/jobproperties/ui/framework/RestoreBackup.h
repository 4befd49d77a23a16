// Takes back what a cancelled dialog or the solution of a conflict has replaced.
#pragma once

#include "SettingsBackup.h"

/// Writes everything back as it was, without a question, also what was in conflict then. Every window
/// follows.
void RestoreBackup(JPUISession& session, const SettingsBackup& backup);

/// Drops what the jobs still have. Restoring the rest takes no longer than the user's acts have changed.
void KeepWhatHasChanged(const JPUISession& session, SettingsBackup& backup);
