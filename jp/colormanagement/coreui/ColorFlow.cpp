/*
 * Draws the ways of the CMYK, RGB, spot and black colors from the source tiles to the output, as
 * bitmap pieces joined by stretched lines. The constructor reads the state of a ColorEditor once
 * and Draw works from that, so a change of settings calls for a new ColorFlow. Positions are
 * counted from Places::start, which Pen adds to each piece. The ways that end at the calibration
 * or the printer are fitted to the rectangles passed in; the other coordinates are fixed and must
 * match kTileTops.
 */
#include "ColorFlow.h"

#include "jp/jobproperties/ui/framework/SharedBitmaps.h"

#include <wx/dc.h>
#include <wx/image.h>

namespace
{
/// The middle of the last bend from its left edge, and the half of an arrow head.
constexpr int kBend = 41;
constexpr int kHalfHead = 12;
constexpr int kHeadLength = 14;
constexpr int kHalfLine = 4;

/// Draws the pieces of a way, counted from one point.
class Pen
{
public:
    Pen(wxDC& dc, const wxPoint& origin) : m_dc(dc), m_origin(origin) {}

    void Piece(const char* name, int x, int y) const
    {
        m_dc.DrawBitmap(SharedBitmaps::GetColorBitmap(name), m_origin + wxPoint(x, y), true);
    }
    void Across(int from, int to, int y) const { Line("path_horiz", from, y, {to - from, 0}); }
    void Down(int x, int from, int to) const { Line("path_vert", x, from, {0, to - from}); }

private:
    void Line(const char* name, int x, int y, wxSize length) const
    {
        const wxBitmap& piece = SharedBitmaps::GetColorBitmap(name);
        // A zero in one direction stands for the piece's own size: Down(48, 109, 174) is 65 high
        // and as wide as path_vert. For a way without length both end at zero and nothing is
        // drawn, as Scale needs a positive size.
        if (length.x <= 0) length.x = length.y > 0 ? piece.GetWidth() : 0;
        if (length.y <= 0) length.y = length.x > 0 ? piece.GetHeight() : 0;
        if (length.x <= 0) return;
        const wxImage line = piece.ConvertToImage().Scale(length.x, length.y);
        m_dc.DrawBitmap(wxBitmap(line), m_origin + wxPoint(x, y), true);
    }

    wxDC& m_dc;
    const wxPoint m_origin;
};

void DrawCmyk(const Pen& pen, const ColorFlow& flow, const wxRect& target)
{
    pen.Piece("path_attach", 0, 48);
    if (flow.cmyk == ColorFlow::Cmyk::Converted) {
        pen.Piece("path_uprightlarge", 11, 60);
        pen.Down(48, 109, 174);
        pen.Piece("path_2up", 48, 162);
        return;
    }
    const int middle = target.x + target.width / 2;
    pen.Across(11, middle - kBend, 60);
    pen.Piece("path_uprightlarge", middle - kBend, 60);
    // The line stops where the head begins. For a target whose top is at 140, it runs from 109 to
    // 126, and the head takes the 14 up to the target.
    pen.Down(middle - kHalfLine, 109, target.y - kHeadLength);
    pen.Piece("path_arrowdown", middle - kHalfHead, target.y - kHeadLength);
}

void DrawRgb(const Pen& pen)
{
    pen.Piece("path_attach", 0, 171);
    pen.Across(11, 78, 183);
    // Starting at 78, a head of 14 ends at 92, which is kFlowWidth.
    pen.Piece("path_arrowright", 78, 174);
}

void DrawSpot(const Pen& pen, const ColorFlow& flow)
{
    pen.Piece("path_attach", 0, 285);
    if (flow.spotMatched) {
        pen.Across(11, 31, 297);
        pen.Piece("path_upright", 31, 297);
        pen.Down(45, 320, 330);
        pen.Piece("path_2even", 45, 328);
        return;
    }
    pen.Piece("path_downrightlarge", 12, 253);
    pen.Down(48, 199, 255);
    // If CMYK is converted too, three ways meet here. The piece then lands almost where DrawCmyk
    // has put path_2up, so it has to be drawn after that.
    pen.Piece(flow.cmyk == ColorFlow::Cmyk::Converted ? "path_3" : "path_2down", 48,
              flow.cmyk == ColorFlow::Cmyk::Converted ? 163 : 183);
}

void DrawBlack(const Pen& pen, const ColorFlow& flow, const wxRect& target)
{
    pen.Piece("path_attach", 0, 386);
    pen.Across(11, 31, 398);
    pen.Piece("path_downright", 31, 383);
    pen.Down(45, flow.spotMatched ? 376 : 366, 383);
    // With matched spot colors, the path_2even from DrawSpot already stands here, and black needs
    // no bend of its own.
    if (!flow.spotMatched) pen.Piece("path_upleft", 45, 348);

    const int middle = target.x + target.width / 2;
    const int bottom = target.y + target.height;
    pen.Across(65, middle - kBend + 1, 348);
    pen.Piece("path_downrightlarge", middle - kBend + 1, 304);
    // Starts 2 above the lower end of the head, so that no gap shows. A tile from 140 to 225 gives
    // a line from 237 to 315.
    pen.Down(middle - kHalfLine, bottom + kHeadLength - 2, 315);
    pen.Piece("path_arrowup", middle - kHalfHead, bottom);
}
}  // namespace

ColorFlow::ColorFlow(const ColorEditor& editor)
    : cmykLinked(editor.IsLinked(CCK_SIMULATION)),
      rgbLinked(editor.IsLinked(CCK_RGB_OVERRIDE)),
      spotMatched(editor.GetState(CCK_SPOT_COLORS) == wxCHK_CHECKED)
{
    const String source = editor.GetValue(CCK_SIMULATION);
    if (IsNoProfile(source)) cmyk = Cmyk::Calibrated;
    if (source == kMatchCopy) cmyk = Cmyk::AsItIs;
}

void ColorFlow::Draw(wxDC& dc, const Places& places) const
{
    const Pen pen(dc, places.start);
    wxRect calibration = places.calibration;
    wxRect printer = places.printer;
    // Pen adds the start to whatever it draws, so it is taken off the rectangles first.
    calibration.Offset(-places.start);
    printer.Offset(-places.start);

    DrawRgb(pen);
    DrawCmyk(pen, *this, cmyk == Cmyk::AsItIs ? printer : calibration);
    DrawSpot(pen, *this);
    DrawBlack(pen, *this, calibration);
    // The link signs come last, to lie on top of the ways.
    if (cmykLinked) pen.Piece("link_vert", 41, 113);
    if (rgbLinked) pen.Piece("link_horiz", 16, 176);
}
