// What has followed in one job from the user's choices. It goes again when he chooses what he had before, so
// that the job is the one that he would have without the detour. What he has chosen himself since stays.
#pragma once

#include "OneJobAtATime.h"
#include "RuleTables.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/MMSettingData.h"
#include "jp/jobproperties/JPCC/QZClasses/services/FollowedChoice.h"

class JobEntries;

class FollowedChoices
{
public:
    /// The view shows the job. `former`: what the settings were that have changed. With a `choice`, the user
    /// has changed only that one, and the others were written for it.
    FollowedChoices(const rules::Values& values, OneJobAtATime& view, JobEntries& entries,
                    const KeyValues& former, const String& choice);
    /// Remembers this choice, if anything has followed.
    ~FollowedChoices();
    FollowedChoices(const FollowedChoices&) = delete;
    FollowedChoices& operator=(const FollowedChoices&) = delete;

    /// The user has chosen these himself: whatever they have followed from, they stay.
    void Release(const Strings& keys);
    /// Where these changes have brought back what was before an earlier choice, what has followed from that
    /// goes, unless something stands against it by now. `written` gets the keywords; the answer are those
    /// that the mixed media have to follow.
    Strings TakeBack(const Strings& changed, Strings& written);

    /// To be called after the setting, or before the entries, have changed.
    void Add(const KeyValue& former, bool ofEntries);
    void AddEntries(const MMSettingData& former);
    /// That of the job before this choice.
    MMSettingData::Booklet GetFormerBooklet() const;

private:
    using Choice = std::shared_ptr<const FollowedChoice>;

    String GetFormer(const String& key) const;
    /// Snapshots share what is remembered, so it is replaced, not changed.
    static FollowedChoice& Edit(Choice& choice);
    bool IsOver(const FollowedChoice& choice, const Strings& changed) const;
    void TakeBack(const FollowedChoice& over, size_t later, KeyValues& settings, KeyValues& ofEntries);
    bool TakeBackEntries(const FollowedChoice& over);
    void KeepWhatIsInTheWay(KeyValues& settings);

    const rules::Values m_values;
    OneJobAtATime& m_view;
    JobEntries& m_entries;
    std::vector<Choice>& m_choices;
    FollowedChoice m_choice;
};
