// The system's default print set-up.
#pragma once

#include <wx/string.h>

namespace platform
{
struct PrintSetup {
    int copies = 1;
    int orientation = 1;    ///< 1 portrait, 2 landscape, 3 and 4 their reverse forms
    wxString colorMode;     ///< empty when unknown
    double paperWidth = 0;  ///< in points, like the height
    double paperHeight = 0;
};

bool DefaultPrintSetup(PrintSetup& out);
}  // namespace platform
