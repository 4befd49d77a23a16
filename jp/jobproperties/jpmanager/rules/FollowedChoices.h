// The log of a job: what the user has chosen, and what has followed from each choice. Who chooses again what
// he had before goes back in it:
// - Where everything else that he has chosen since is as it was, too, the job gets all that it had then.
// - Otherwise only that goes which has followed from choices that are over, and the rules see to the rest.
// What he has chosen himself since stays, and so does what he has agreed to in a dialog.
#pragma once

#include "OneJobAtATime.h"
#include "RuleTables.h"
#include "SettingRules.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/MMSettingData.h"
#include "jp/jobproperties/JPCC/QZClasses/services/FollowedChoice.h"

#include <map>
#include <set>

class JobEntries;

class FollowedChoices
{
public:
    /// For one act, in the job that the view shows. `former`: what the settings were that have changed.
    /// `dependants`: those that this may have disabled.
    FollowedChoices(const rules::Values& values, OneJobAtATime& view, JobEntries& entries,
                    const KeyValues& former, const UsersPart& ofUser, const Strings& dependants);

    /// The first case. False where it is not given, or something stands against a former value by now.
    bool GoBack(Strings& written);
    /// The second one: the `changed` settings are again what they were before. Answers the keywords.
    Strings TakeBack(const Strings& changed);
    /// The same where rules have ended a choice, or left it without a say. What they have `settled` stays.
    Strings TakeBackAfterRules(const Strings& changed, const std::set<String>& settled);

    /// To be called before the setting, or the entries, change.
    void Add(const String& key);
    void AddEntries(const MMSettingData& former);
    /// What the job had before the act.
    String GetFormer(const String& key) const;
    /// What it had when it had the present entries, which may have come back from an earlier moment.
    String GetFormerOfEntries(const String& key) const;
    /// What is no longer as it was then: he may have agreed to end the booklet that they were for.
    Strings GetKeysForEntries() const;
    /// The last step: the act comes into the log.
    void Remember();

private:
    using Choice = std::shared_ptr<const FollowedChoice>;
    using Change = FollowedChoice::Change;
    using Values = std::map<String, String>;

    void ContinueLast();
    KeyValue GetPresent(const String& key) const;
    KeyValues GetChangedSinceEntries() const;
    String WithoutLengths(const String& value) const;

    String GetMeaning(const KeyValue& setting) const;
    bool HasNoSay(const String& key) const;
    bool IsBack(const KeyValue& former, const String& now) const;
    std::vector<Choice> FindDetour() const;
    std::vector<Choice> FindOver(const Strings& changed, bool byRules) const;

    Strings TakeBack(const std::vector<Choice>& choices, const std::set<String>& settled);
    void Undo(const std::vector<Choice>& choices, Values& values);
    bool Write(const Values& values, Strings& written);
    void KeepWhatIsInTheWay(KeyValues& gone);
    bool IsMedium(const String& medium, const Values& values) const;

    const rules::Values m_values;
    OneJobAtATime& m_view;
    JobEntries& m_entries;
    std::vector<Choice>& m_choices;
    const Strings& m_dependants;
    /// What he has settled with this act, also where the job had it already.
    Strings m_ofUser;
    /// Of all that the act has changed; custom sizes with their lengths.
    KeyValues m_former;
    /// For the choice, before anything has followed.
    Strings m_written;
    Strings m_followed;
    FollowedChoice m_choice;
    /// The choice before which the job had its present entries.
    size_t m_entriesSince = 0;
};
