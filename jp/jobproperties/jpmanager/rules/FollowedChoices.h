// What has followed in one job from the user's choices. It goes again when he chooses what he had before, so
// that the job is the one that he would have without the detour. What he has chosen himself since stays, and
// so does what he has agreed to in a dialog.
#pragma once

#include "OneJobAtATime.h"
#include "RuleTables.h"
#include "SettingRules.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/MMSettingData.h"
#include "jp/jobproperties/JPCC/QZClasses/services/FollowedChoice.h"

#include <set>

class JobEntries;

class FollowedChoices
{
public:
    /// For one act, in the job that the view shows. `former`: what the settings were that have changed.
    /// `dependants`: those that this may have disabled.
    FollowedChoices(const rules::Values& values, OneJobAtATime& view, JobEntries& entries,
                    const KeyValues& former, const UsersPart& ofUser, const Strings& dependants);

    /// Where the user has brought back what was before an earlier choice, or left that without a say, what
    /// has followed from it goes, unless something stands against that by now. Answers the keywords.
    Strings TakeBack(const Strings& changed);
    /// The same where rules have done so. What they have `settled` stays.
    Strings TakeBackAfterRules(const Strings& changed, const std::set<String>& settled);
    /// Nothing else has been chosen since, so the job is as it was.
    bool IsAsBefore() const { return m_choice.leadsBack; }
    /// To be called before the setting, or the entries, change.
    void Add(const String& key);
    void AddEntries(const MMSettingData& former);
    /// What the job had before the act.
    String GetFormer(const String& key) const;
    /// The last step: what has been added may be taken back from now on. An act that no rule is for and from
    /// which nothing has followed is forgotten.
    void Remember(bool hasRules);

private:
    using Choice = std::shared_ptr<const FollowedChoice>;

    /// Snapshots share what is remembered, so it is replaced, not changed.
    static FollowedChoice& Edit(Choice& choice);
    void Release(const Strings& keys);
    KeyValue GetPresent(const String& key) const;
    String GetMeaning(const KeyValue& setting) const;
    bool IsBack(const KeyValue& former) const;
    bool HasNoSay(const String& key) const;
    bool IsOver(const FollowedChoice& choice, const Strings& changed) const;
    struct Over {
        Choice choice;
        /// It is forgotten. Otherwise it stays, and its consequences may come back with it.
        bool isChosenBack;
    };
    /// Finds out, too, whether only these were since the first one.
    std::vector<Over> FindOver(const Strings& changed, bool byRules);
    Strings TakeBack(const std::vector<Over>& over, const std::set<String>& settled);
    void TakeBack(const Over& over, const std::set<String>& settled, KeyValues& gone);
    void TakeBackEntries(const Over& over);
    void KeepWhatIsInTheWay(KeyValues& gone);

    const rules::Values m_values;
    OneJobAtATime& m_view;
    JobEntries& m_entries;
    std::vector<Choice>& m_choices;
    const Strings& m_dependants;
    /// Of all that the act has changed; custom sizes with their lengths.
    KeyValues m_former;
    /// For the choice, before anything has followed.
    Strings m_written;
    Strings m_followed;
    FollowedChoice m_choice;
    bool m_hasTakenBack = false;
};
