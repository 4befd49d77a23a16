/*
 * Feeds lists of calibrations to CalibrationState and compares the two lines, the picture and the
 * description that come out. A table covers the cases without a text of the caller's own, and a
 * last check passes such a text. One calibration is shown by name and date, while several are
 * summed up in one line and listed in the description.
 */
#include "jp/colormanagement/coreui/CalibrationState.h"

#include <gtest/gtest.h>

TEST(CalibrationState, TellsTheLimitOfEachCalibration)
{
    const CalibrationSet coated{"Coated", "18 March", {}};
    const auto with = [&](std::optional<long> minutes) {
        return CalibrationSet{"Coated", "18 March", minutes};
    };
    // The minutes left decide the picture: 0 is expired, 30 still warns and 31 is within the
    // limit. Among several calibrations the worst one counts, so 45 with 10 gives a warning. A
    // calibration without minutes gets the plain icon when alone, but next to one with 45 the
    // result is expired.
    const struct {
        std::vector<CalibrationSet> sets;
        std::string line1, line2, picture, description;
    } kRows[] = {
        {{},
         "Unknown",
         "",
         "i_calibration_unknown",
         "Calibration is unknown because the job is not processed and was not produced by a Vexon driver."},
        {{coated},
         "Coated",
         "18 March",
         "calibration_icon",
         "The last date and time the calibration was updated."},
        {{with(0)}, "Coated", "18 March", "i_calibration_error", "Calibration time limit is expired."},
        {{with(30)},
         "Coated",
         "18 March",
         "i_calibration_warning",
         "Calibration time limit is near expiration."},
        {{with(31)}, "Coated", "18 March", "i_calibration_ok", "Calibration is within specified time limit."},
        {{with(45), {"Gloss", "12 May", 10}},
         "Calibration is media defined",
         "",
         "i_calibration_warning",
         "Calibrations used by selected job:\nCoated [18 March]\nGloss [12 May]\n"
         "At least one calibration time limit is near expiration."},
        {{with(45), coated},
         "Calibration is media defined",
         "",
         "i_calibration_error",
         "Calibrations used by selected job:\nCoated [18 March]\nCoated [18 March]\n"
         "At least one calibration time limit is expired."},
        {{CalibrationSet()}, "", "", "calibration_icon", ""},
    };
    for (const auto& row : kRows) {
        SCOPED_TRACE(row.description);
        const CalibrationState state(row.sets, std::nullopt);
        EXPECT_EQ(state.line1, row.line1);
        EXPECT_EQ(state.line2, row.line2);
        EXPECT_EQ(state.picture, row.picture);
        EXPECT_EQ(state.description, row.description);
    }
    // The caller's text takes the first line of the description and the date is dropped from
    // line2, but the verdict on the limit is still added.
    const CalibrationState foreign({with(0)}, wxString("Calibrated by the printer."));
    EXPECT_EQ(foreign.line2, "");
    EXPECT_EQ(foreign.description, "Calibrated by the printer.\nCalibration time limit is expired.");
}
