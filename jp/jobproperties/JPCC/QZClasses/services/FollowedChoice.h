// A choice of the user, and what it has changed in a job.
#pragma once

#include "jp/core/String.h"

#include <map>
#include <memory>
#include <vector>

class MMSettingData;

struct FollowedChoice {
    /// Counts up in each job.
    int number = 0;
    /// By the user, also where the job had it already. Nothing for edited mixed media, which have no former
    /// value that he could choose again.
    KeyValues chosen = {};
    /// By him too, in a dialog, for the sake of that.
    KeyValues agreed = {};
    /// What the window has written with it, such as the settings of a medium.
    KeyValues written = {};
    /// What no rule changes in the wake of it.
    Strings given = {};
    bool isChoice = false;
    /// Of what he has chosen or agreed to: the choice that had decided about the setting before.
    std::map<String, int> replaced = {};
    /// Settings for which he has gone back since.
    Strings left = {};

    /// Of all that has changed, custom sizes with their lengths.
    KeyValues former = {};
    KeyValues present = {};
    /// Null where the mixed media have not changed.
    std::shared_ptr<const MMSettingData> formerEntries = nullptr;
    std::shared_ptr<const MMSettingData> entries = nullptr;
};
