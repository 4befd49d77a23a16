// The log of a job: each choice of the user, and what the job had before it. Who chooses again what he had
// before gets the job of that moment, and what he has chosen since for other settings is chosen again in it,
// one after the other. So he has the job of somebody who has never been away. What he leaves with that stays
// beside the log, for the case that he returns there. Where one of the others is impossible by now, nothing
// comes back, and the job is what the rules alone have made of it.
#pragma once

#include "OneJobAtATime.h"
#include "RuleTables.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/MMSettingData.h"
#include "jp/jobproperties/JPCC/QZClasses/services/FollowedChoice.h"

#include <optional>

class JobEntries;

class FollowedChoices
{
public:
    /// In the job that the view shows.
    FollowedChoices(const rules::Values& values, OneJobAtATime& view, JobEntries& entries);
    virtual ~FollowedChoices() = default;

    /// The choice has been written. `changed` are its keywords that have another value now.
    void Follow(FollowedChoice choice, const Strings& changed, bool goesBack);
    /// What has changed after the choices.
    Strings GetWritten() const;

protected:
    virtual void FollowRules(FollowedChoice& choice, const Strings& changed) = 0;

    // For the rules. The choice notes what the job had.
    int Write(const KeyValue& setting, FollowedChoice& choice);
    void WriteEntries(const MMSettingData& mixedMedia, FollowedChoice& choice);
    String GetFormer(const String& key, const FollowedChoice& choice) const;

    const rules::Values m_values;
    JobEntries& m_entries;

private:
    using Choice = std::shared_ptr<const FollowedChoice>;

    void ContinueLast(FollowedChoice& choice);
    size_t FindMoment(const FollowedChoice& choice) const;
    bool GoBack(FollowedChoice& choice);
    void Append(FollowedChoice choice);
    void Restore(const std::vector<Choice>& since, const FollowedChoice& choice);
    std::vector<FollowedChoice> GetOthers(const std::vector<Choice>& since,
                                          const FollowedChoice& choice) const;
    bool ChooseAgain(FollowedChoice choice);
    bool CanChoose(const String& key) const;
    bool IsBlocked(const String& key) const;

    String GetPresent(const String& key) const;
    String GetMeaning(const KeyValue& setting) const;
    void WriteUnchecked(const KeyValue& setting);
    void SetEntries(const MMSettingData& mixedMedia);
    bool EndMixedMedia(FollowedChoice& choice);

    OneJobAtATime& m_view;
    std::vector<Choice>& m_choices;
    /// What was replaced, one after the other.
    KeyValues m_replaced;
    /// Empty where the mixed media were not written.
    std::optional<MMSettingData> m_replacedEntries;
};
