// A choice of the user, and what has followed from it in a job. Who chooses back gets that back too.
#pragma once

#include "jp/core/String.h"

#include <memory>
#include <vector>

class MMSettingData;

struct FollowedChoice {
    struct Consequence {
        /// What the job had before.
        KeyValue former;
        String value;
    };

    /// What the job had of the settings that were chosen; papers as their lengths.
    KeyValues former;
    std::vector<Consequence> consequences;
    /// The mixed media before and after; null where nothing followed there.
    std::shared_ptr<const MMSettingData> formerEntries = nullptr;
    std::shared_ptr<const MMSettingData> entries = nullptr;
    /// With it, the job was again as before an earlier one.
    bool leadsBack = false;
};
