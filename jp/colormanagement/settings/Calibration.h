// The calibrations with which the selected jobs are printed. It needs no window.
#pragma once

#include "CalibrationSet.h"
#include "jp/core/String.h"

class JPUISession;

class Calibration
{
public:
    /// That of the output profile, by its option key. A profile without one of its own, such as the one that
    /// the media define, leaves it to the jobs.
    Calibration(const JPUISession& session, const String& profile);

    /// Nothing when the server knows none. Jobs that differ share one set without name and date.
    const std::vector<CalibrationSet>& GetSets() const { return m_sets; }
    /// Name and date in one line, or what stands for several sets or for none.
    String GetLine() const;

    /// Nothing when the server has none for that very profile.
    static std::optional<CalibrationSet> OfProfile(const JPUISession& session, const String& profile);

private:
    std::vector<CalibrationSet> OfJob(int job) const;
    std::vector<CalibrationSet> OfSelectedJobs() const;

    const JPUISession& m_session;
    std::vector<CalibrationSet> m_sets;
};
