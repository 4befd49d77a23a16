/*
 * Checks which calibration is described for an output profile: its own if it has one, else that of
 * the selected jobs.
 */
#include "jp/colormanagement/settings/Calibration.h"
#include "tests/windows/SessionTest.h"

using namespace ui_test;

namespace
{
class CalibrationTest : public SessionTest
{
protected:
    std::string LineOf(const String& profile) const
    {
        return Calibration(Session(), profile).GetLine().utf8_string();
    }
};
}  // namespace

TEST_F(CalibrationTest, BelongsToTheProfileOrElseToTheJobs)
{
    OpenSession({"101"});
    const std::string coated = LineOf(L"Sample Press Coated");
    EXPECT_EQ(coated.find("Sample Press coated, 190 lpi, "), 0u) << coated;
    EXPECT_NE(coated.find("08:30"), std::string::npos) << coated;
    // This profile has no calibration of its own, as the next check shows, so the sets found come
    // from job 101.
    EXPECT_FALSE(Calibration(Session(), L"DEFAULT_MEDIA").GetSets().empty());
    EXPECT_FALSE(Calibration::OfProfile(Session(), L"DEFAULT_MEDIA"));
}

TEST_F(CalibrationTest, IsLeftOpenWhereJobsDiffer)
{
    // Gives job 102 a calibration unlike that of 101. Selecting both leaves the line empty; 101
    // alone fills it.
    sample.Patch("jobs.json", R"({"102": {"key_attributes": {"compute_ripped_job_calibration": ["%GLOSS"],
        "compute_prerip_job_calibration": ["%GLOSS"]}}})");
    OpenSession({"101", "102"});
    Model().SetJobSelected({0, 1});
    EXPECT_EQ(LineOf(L"DEFAULT_MEDIA"), "");
    Model().SetJobSelected({0});
    EXPECT_NE(LineOf(L"DEFAULT_MEDIA"), "");
}
