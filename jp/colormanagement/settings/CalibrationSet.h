// What the color windows tell of one calibration. Plain data, ready to be shown.
#pragma once

#include <optional>

#include <wx/string.h>

struct CalibrationSet {
    wxString name;
    /// Of its measurements; empty when that is not known.
    wxString date;
    /// Until it expires, if it ever does.
    std::optional<long> minutesLeft;
};
