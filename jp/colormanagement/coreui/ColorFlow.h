// The ways that the colors of a document take through the printer, as the color flow draws them.
#pragma once

#include "ColorEditor.h"

class wxDC;

struct ColorFlow {
    enum class Cmyk {
        Converted,   ///< joins the RGB colors
        Calibrated,  ///< passes the conversion by
        AsItIs,      ///< passes the calibration by as well
    };
    Cmyk cmyk = Cmyk::Converted;
    bool cmykLinked = false;
    bool rgbLinked = false;
    /// Matched spot colors go with gray and black; others are converted like RGB.
    bool spotMatched = false;

    explicit ColorFlow(const ColorEditor& editor);

    /// Where the ways begin and end. They begin at the right edge of the source tiles, whose tops lie at the
    /// heights of kTileTops, counted from `start`.
    struct Places {
        wxPoint start;
        wxRect calibration;
        wxRect printer;
    };
    void Draw(wxDC& dc, const Places& places) const;
};

/// CMYK, RGB, spot color, gray and black; and how high they are.
inline constexpr int kTileTops[] = {9, 134, 259, 341};
inline constexpr int kTileHeights[] = {106, 106, 63, 85};
/// Between the source tiles and those of the output.
inline constexpr int kFlowWidth = 92;
/// Where the tiles of the output begin, and how high they are.
inline constexpr int kOutputTop = 140;
inline constexpr int kOutputHeight = 85;
