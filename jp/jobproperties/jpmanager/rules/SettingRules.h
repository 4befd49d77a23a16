// What a setting means for the settings that depend on it: a switch that is off holds its dependants
// disabled, and switching it off resets them; the back of an aligned image shift mirrors the front. The rules
// are the tables of this folder, and need no window.
//
// Asking never writes. Every control calls FollowChange after the user's change, whatever window it is in.
#pragma once

#include "jp/core/String.h"
#include "jp/jobproperties/JPCC/QZClasses/QZTypes.h"
#include "jp/jobproperties/JPCC/QZClasses/services/TrimSizes.h"

#include <map>
#include <optional>

class JPUISession;

class SettingRules
{
public:
    explicit SettingRules(JPUISession& session) : m_session(session) {}

    /// The keywords whose values hold this one disabled. What is disabled itself by another of them is left
    /// out, as is what the printer's description disables, which the model's own enabled state has.
    Strings GetDisablingKeys(const String& key, int job = kSelectedJobs) const;
    /// No rule disables it; the printer's description still may.
    bool Allows(const String& key, int job = kSelectedJobs) const
    {
        return GetDisablingKeys(key, job).empty();
    }
    /// The numbers that it can take in that job or in all selected ones; nothing where the range of the
    /// printer description is all. An empty range, when none suits every job, holds the setting disabled.
    std::optional<TrimRange> GetRange(const String& key, int job = kSelectedJobs) const;
    /// The keywords for which those answers may change with this one.
    Strings GetDependants(const String& key) const;
    /// In a job whose parts are finished apart: they count sheets, which hold as many pages as before.
    Strings GetKeysThatPartsKeep(int job) const;

    /// What each job had for some keywords.
    using Memory = std::map<int, KeyValues>;

    /// The user has changed the keywords in the selected jobs. Writes what follows from that, and from what
    /// it writes itself, job by job, and answers the keywords that it has changed. None is written twice, nor
    /// are those of the user. What a constraint refuses stays as it is. Nothing follows in a job whose
    /// value is that in `before`; a keyword that is not there has changed in every job. The keyword of the
    /// mixed media stands for the entries. What else has changed since `before` was written for the choice.
    Strings FollowChange(const Strings& keys, const Memory& before) const;

    /// The same for an act that writes many settings at once: a reset, a preset, the solution of a conflict.
    /// Its keywords are remembered before, and the rest follows from those that it has changed, in each job.
    /// `isChoice` when one of them is the user's own.
    Memory Remember(const Strings& keys) const;
    Strings FollowChangesSince(const Memory& before, bool isChoice = false) const;

    /// Options, ranges and enabled states that depend on the keywords, after these got other values without a
    /// control. No setting changes.
    void RenewOffers(const Strings& keys) const;

    /// "Inch", "Point" or "MM", for an option key of the image shift's unit.
    static String GetImageShiftUnit(const String& option);

private:
    /// Both by job. What is settled follows from nothing.
    Strings Follow(const std::map<int, Strings>& changed, const std::map<int, Strings>& settled,
                   const Memory& before, bool isChoice) const;

    JPUISession& m_session;
};
