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
    /// No choice, but what the rules have changed when he went back to `given`.
    bool goesBack = false;
    /// Of what he has chosen or agreed to: the choice that had decided about the setting before.
    std::map<String, int> replaced = {};
    /// What he has chosen or agreed to.
    KeyValues GetUsersPart() const;

    /// Of all that has changed, custom sizes with their lengths.
    std::map<String, String> former = {};
    std::map<String, String> present = {};
    /// Null where the mixed media have not changed.
    std::shared_ptr<const MMSettingData> formerEntries = nullptr;
    std::shared_ptr<const MMSettingData> entries = nullptr;
};

/// Of one job.
struct ChoiceLog {
    /// Decides about its settings from here on.
    void Append(FollowedChoice choice);
    /// Those before it decide again.
    std::shared_ptr<const FollowedChoice> TakeLast();
    /// Null for none, and for one that is too old.
    const FollowedChoice* Find(int number) const;
    /// The last one does, and those that it and its predecessors have replaced.
    bool Decides(const FollowedChoice& choice, const String& key) const;
    int GetDeciding(const String& key) const;

    /// The first one first.
    std::vector<std::shared_ptr<const FollowedChoice>> choices;
    /// The number of the choice from which the job has a setting. Who goes back for it turns to another one.
    std::map<String, int> deciding;
};
