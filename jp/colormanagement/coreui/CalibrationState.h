// What the color flow says about the calibration of the output: two lines, a picture and a description.
#pragma once

#include "jp/colormanagement/settings/CalibrationSet.h"

#include <vector>

struct CalibrationState {
    wxString line1;
    wxString line2;
    /// Of the pictures of the color view; empty for none.
    const char* picture = "";
    wxString description;

    /// `foreign` describes a calibration that the server does not manage.
    CalibrationState(const std::vector<CalibrationSet>& sets, const std::optional<wxString>& foreign);

private:
    void Describe(const std::vector<CalibrationSet>& sets);
    void AddLimit(const std::vector<CalibrationSet>& sets);
};
