/*
 * Turns a list of calibration sets into the texts and the picture that describe them. The
 * constructor chooses the lines by the number of sets: none, one or several. A foreign description
 * replaces the text that Describe would write. AddLimit comes last because it appends the verdict
 * on the time limit to that text and sets the picture.
 */
#include "CalibrationState.h"

#include <algorithm>
#include <climits>

#include <wx/intl.h>

namespace
{
/// Minutes before its end at which a calibration counts as nearly expired.
constexpr long kNearExpiration = 30;

// A row applies when the minutes left are at most mostMinutes. The rows must stay in ascending
// order, since the first match wins: 0 is expired, 30 is near expiration and 31 is within the
// limit.
struct Limit {
    long mostMinutes;
    const char* picture;
    const char* ofOne;
    const char* ofSeveral;
};
// clang-format off
constexpr Limit kLimits[] = {
    {0, "i_calibration_error", wxTRANSLATE("Calibration time limit is expired."),
     wxTRANSLATE("At least one calibration time limit is expired.")},
    {kNearExpiration, "i_calibration_warning", wxTRANSLATE("Calibration time limit is near expiration."),
     wxTRANSLATE("At least one calibration time limit is near expiration.")},
    {LONG_MAX, "i_calibration_ok", wxTRANSLATE("Calibration is within specified time limit."),
     wxTRANSLATE("All calibrations are within specified time limit.")},
};
// clang-format on

bool IsBlank(const CalibrationSet& set)
{
    return set.name.empty() && set.date.empty();
}
}  // namespace

CalibrationState::CalibrationState(const std::vector<CalibrationSet>& sets,
                                   const std::optional<wxString>& foreign)
{
    if (sets.empty()) {
        line1 = _("Unknown");
        picture = "i_calibration_unknown";
    } else if (sets.size() > 1) {
        line1 = _("Calibration is media defined");
    } else {
        line1 = sets.front().name;
        if (!foreign) line2 = sets.front().date;
    }
    if (foreign)
        description = *foreign;
    else
        Describe(sets);
    if (!sets.empty()) AddLimit(sets);
}

void CalibrationState::Describe(const std::vector<CalibrationSet>& sets)
{
    if (sets.empty()) {
        description =
            _("Calibration is unknown because the job is not processed and was not produced by a Vexon "
              "driver.");
    } else if (sets.size() > 1) {
        description = _("Calibrations used by selected job:");
        for (const CalibrationSet& set : sets)
            description += wxString::Format("\n%s [%s]", set.name, set.date);
    } else if (!sets.front().date.empty() && !sets.front().minutesLeft) {
        // With a time limit the text stays empty here, and AddLimit supplies the sentence instead.
        description = _("The last date and time the calibration was updated.");
    }
}

void CalibrationState::AddLimit(const std::vector<CalibrationSet>& sets)
{
    const auto hasLimit = [](const CalibrationSet& set) { return set.minutesLeft.has_value(); };
    const bool limited = std::any_of(sets.begin(), sets.end(), hasLimit);
    if (!limited) picture = "calibration_icon";
    // A first set with neither name nor date gets no verdict.
    if (!limited || IsBlank(sets.front())) return;

    // One without a limit beside others that have one counts as expired.
    long left = LONG_MAX;
    // The shortest time decides: 90 and 20 minutes give 20, a warning, while 90 minutes beside a
    // set without a limit give 0, which is expired.
    for (const CalibrationSet& set : sets)
        left = std::min(left, set.minutesLeft.value_or(0));
    // The last row reaches up to LONG_MAX, so a match is certain and the result can be
    // dereferenced.
    const Limit& limit = *std::find_if(std::begin(kLimits), std::end(kLimits),
                                       [&](const Limit& row) { return left <= row.mostMinutes; });
    picture = limit.picture;
    if (!description.empty()) description += "\n";
    // The table holds texts that are only marked for translation; the lookup happens here, at run
    // time.
    description += wxGetTranslation(sets.size() == 1 ? limit.ofOne : limit.ofSeveral);
}
