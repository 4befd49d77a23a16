// The log of a job: each choice of the user, and what has changed with it. Who chooses again what he had
// before takes back the choice that was between, which stays in the log, for the case that he returns there.
// Those that came after it are made again, one after the other. So he has the job of somebody who has never
// been away. Where one of them is impossible by now, the job is what the rules alone make of it.
#pragma once

#include "OneJobAtATime.h"
#include "RuleTables.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/MMSettingData.h"
#include "jp/jobproperties/JPCC/QZClasses/services/FollowedChoice.h"

#include <map>
#include <optional>

class JobEntries;

class FollowedChoices
{
public:
    /// In the job that the view shows.
    FollowedChoices(const rules::Values& values, OneJobAtATime& view, JobEntries& entries);
    virtual ~FollowedChoices() = default;

    /// The choice has been written. `changed` are its keywords that have another value now. `goesBack` unless
    /// it is only a part of one.
    void Follow(FollowedChoice choice, const Strings& changed, bool goesBack);
    /// What has changed after the choices.
    Strings GetWritten() const;

protected:
    /// Back: the others have been repeated, and what also holds for who goes back does now.
    enum class Act { New, Repeated, Back };
    virtual void FollowRules(FollowedChoice& choice, const Strings& changed, Act act) = 0;

    // For the rules. The choice notes what the job had.
    int Write(const KeyValue& setting, FollowedChoice& choice);
    void WriteEntries(const MMSettingData& mixedMedia, FollowedChoice& choice);
    String GetFormer(const String& key, const FollowedChoice& choice) const;

    const rules::Values m_values;
    JobEntries& m_entries;

private:
    using Choice = std::shared_ptr<const FollowedChoice>;

    void ContinueLast(FollowedChoice& choice);
    size_t FindStart(const String& key, const FollowedChoice& choice) const;
    void NotePresent(FollowedChoice& choice) const;

    std::optional<int> FindFormer(const KeyValue& chosen) const;
    std::map<String, int> TurnTo(const FollowedChoice& choice) const;
    bool BringsOtherMedium(const FollowedChoice& other, const FollowedChoice& choice) const;
    Choice WithoutMedium(FollowedChoice choice) const;
    bool GoBack(const FollowedChoice& choice);
    void Undo(const FollowedChoice& choice);
    void DropMedium(QZMMSetting& entry, MMSettingData& mixedMedia) const;
    bool Repeat(Choice& repeated, const std::optional<MMSettingData>& left);
    bool CanChoose(const String& key) const;
    bool IsRefusedByBinder() const;
    bool IsAnyBlocked(const Strings& keys) const;

    String GetPresent(const String& key) const;
    String GetMeaning(const KeyValue& setting) const;
    bool IsThere(const KeyValue& setting) const;
    void WriteUnchecked(const KeyValue& setting);
    void SetEntries(const MMSettingData& mixedMedia);
    void EndMixedMedia(const MMSettingData& left);

    OneJobAtATime& m_view;
    ChoiceLog& m_log;
    /// What the settings that were written had before.
    std::map<String, String> m_replaced;
    /// Empty where the mixed media were not written.
    std::optional<MMSettingData> m_replacedEntries;
};
