#include "DetectedSpine.h"

#include "jp/core/UILanguageManager.h"

namespace
{
constexpr double kPointsPerInch = 72;
constexpr double kMillimetersPerInch = 25.4;
/// It takes the most digits; no book is thicker than ten centimeters.
constexpr double kWidestSpine = 99.99 / kMillimetersPerInch * kPointsPerInch;

wxString GetText(double points)
{
    // In one line it would be wider than a column.
    const wxString name =
        UILanguageManager::Localize(L"Detected Value") + UILanguageManager::Localize(L": ").Trim() + L"\n";
    const double inches = points / kPointsPerInch;
    return name + wxString::Format("%0.2f %s, %0.2f %s", inches, UILanguageManager::Localize(L"Inches"),
                                   inches * kMillimetersPerInch, UILanguageManager::Localize(L"Millimeters"));
}
}  // namespace

DetectedSpine::DetectedSpine(wxWindow* parent)
    : wxStaticText(parent, wxID_ANY, GetText(kWidestSpine), wxDefaultPosition, wxDefaultSize,
                   wxST_NO_AUTORESIZE)
{
    SetMinSize(GetBestSize());
}

void DetectedSpine::ShowWidth(double points)
{
    SetLabelText(GetText(points));
}
