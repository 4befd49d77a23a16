// "Detected Value:", and below it "0.12 Inches, 3.05 Millimeters": the width of the spine that the finisher
// has reported. Its size does not change with the value.
#pragma once

#include <optional>

#include <wx/stattext.h>

class DetectedSpine : public wxStaticText
{
public:
    explicit DetectedSpine(wxWindow* parent);

    /// "n/a" without a width, as when several jobs have different ones.
    void ShowWidth(std::optional<double> points);
};
