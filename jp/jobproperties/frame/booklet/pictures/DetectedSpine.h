// "Detected Value:", and below it "0.12 Inches, 3.05 Millimeters": the width of the spine that the finisher
// has reported. Its size does not change with the value.
#pragma once

#include <wx/stattext.h>

class DetectedSpine : public wxStaticText
{
public:
    explicit DetectedSpine(wxWindow* parent);

    void ShowWidth(double points);
};
