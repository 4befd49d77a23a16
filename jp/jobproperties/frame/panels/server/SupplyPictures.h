// A tray and a toner cartridge, drawn as full as they are.
#pragma once

#include "PrinterStatus.h"

#include <wx/bitmap.h>

wxBitmap CreateTrayBitmap(SupplyLevel level, const wxColour& background);
wxBitmap CreateTonerBitmap(const TonerStatus& toner, const wxColour& background);
