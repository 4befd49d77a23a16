// The ways into the color set-up view. `settings` must outlive the dialog.
#pragma once

#include "jp/colormanagement/settings/IColorManagement.h"

#include <memory>

class wxDialog;
class wxWindow;

/// "Color Management", the flow of colors through the printer. The caller runs it.
std::unique_ptr<wxDialog> GetCMBasicSettings(wxWindow* parent, IColorManagement& settings);
/// Some settings have no control there, or none for this printer.
bool IsInExpertSettings(const ColorContainer& offered, COLORCONTROLKEYS key);
/// Runs "Advanced Edit", all settings on three pages. False when the user cancels.
bool GetCMExpertSettings(wxWindow* parent, IColorManagement& settings);
