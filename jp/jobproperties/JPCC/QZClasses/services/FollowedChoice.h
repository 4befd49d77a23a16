// A choice of the user, and what a job had before it.
#pragma once

#include "jp/core/String.h"

#include <memory>
#include <vector>

class MMSettingData;

struct FollowedChoice {
    /// By the user, also where the job had it already. Empty for what has no former value that he could
    /// choose again, such as mixed media.
    KeyValues chosen = {};
    /// By him too, in a dialog, for the sake of that.
    KeyValues agreed = {};
    /// What the window has written with it, such as the settings of a medium.
    KeyValues written = {};
    /// What no rule changes in the wake of it.
    Strings given = {};
    bool isChoice = false;
    /// The next act for the same setting belongs to it.
    bool goesOn = false;

    /// Of all that has changed, custom sizes with their lengths.
    KeyValues former = {};
    KeyValues present = {};
    /// Null where the mixed media have not changed.
    std::shared_ptr<const MMSettingData> formerEntries = nullptr;
    std::shared_ptr<const MMSettingData> entries = nullptr;
    /// He went back with it, and left these choices behind.
    bool isReturn = false;
    std::vector<std::shared_ptr<const FollowedChoice>> left = {};
};
