// From the attributes of a job to what kind of job it is.
#pragma once

#include "JPJob.h"

/// What the server allows all its jobs.
struct CJobData {
    bool m_bImposeEnabled = false;
    bool m_bVDPRangeEnabled = false;
    bool m_bNoVDPImposeUIForTJ1 = false;
    bool m_bTrapping = false;
    bool m_bPigmatch = false;
    bool m_bTabsDisabled = false;
    bool m_bMMPreviews = false;
    bool m_bSchedulePrintDisabled = false;
    bool m_bPCLOwnerInfoEnabled = false;
};

class JobInfo
{
public:
    /// Never null: what is absent takes its default. `userName` is the login of the connection.
    static std::shared_ptr<JPJob> CreateJob(int sessionId, const KeyValues& attributes,
                                            const String& userName, const CJobData& jobData);

    static bool IsRippedJob(const KeyValues& attributes);
    /// The job names a master under that keyword.
    static bool IsTesselJob(const KeyValues& attributes, const String& masterKeyword);
    /// Masters of the first generation have keys that begin with the prefix.
    static bool IsTessel2OptionKey(const String& value, const String& prefix);
    /// `master` is set only when the answer is true.
    static bool IsTessel2Job(const KeyValues& attributes, bool& master);
    static bool IsJobMakeReadyStateNotReadyToPlan(const KeyValues& attributes);

    // By page-description language.
    static bool IsPostcriptOrPDFJob(const String& pdl);
    static bool IsPCLJob(const String& pdl);
    static bool IsSPDJob(const String& pdl);
    static bool IsVDPJob(const String& pdl, bool postscriptAndPDF);
};
