// What the color dialogs say about the control under the pointer or with the focus, and about settings that
// exclude each other. Translated, and not wrapped.
#pragma once

#include "ColorEditor.h"

/// The windows that belong to a setting.
enum class ColorPart { Control, Label, SourceRadio, LinkRadio };

/// The tiles of the color flow.
enum class ColorTile { CMYK, RGB, Spot, GrayAndBlack, Output, Calibration };

struct ColorDescription {
    wxString text;
    /// The jobs name a profile that the server lacks.
    bool isWarning = false;
};
/// Nothing for a setting whose present choice needs no word.
std::optional<ColorDescription> DescribeControl(const ColorEditor& editor, COLORCONTROLKEYS key,
                                                ColorPart part);
/// All that a tile stands for, also what it has no control for. The calibration speaks for itself.
ColorDescription DescribeTile(const ColorEditor& editor, ColorTile tile);
/// What the present choices switch off; empty when that is nothing. One sentence a line.
wxString GetColorAlert(const ColorEditor& editor);
