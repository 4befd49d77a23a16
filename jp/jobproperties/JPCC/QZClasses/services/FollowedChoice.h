// A choice of the user, and what has followed from it in a job. Who chooses back gets that back too.
#pragma once

#include "jp/core/String.h"

#include <memory>
#include <vector>

class MMSettingData;

struct FollowedChoice {
    struct Change {
        /// What the job had before.
        KeyValue former;
        String value;
    };

    /// By the user; custom sizes with their lengths.
    std::vector<Change> chosen;
    /// In a dialog, for the sake of that.
    std::vector<Change> agreed;
    std::vector<Change> followed;
    /// The mixed media before and after; null where nothing followed there.
    std::shared_ptr<const MMSettingData> formerEntries = nullptr;
    std::shared_ptr<const MMSettingData> entries = nullptr;
};
