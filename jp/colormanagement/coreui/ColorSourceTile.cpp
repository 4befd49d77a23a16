/*
 * Draws one tile of the color flow: a ground made of three pictures, a title bar with icon and
 * optional warning mark, and lines of text below. The kind of tile, fixed at construction, picks
 * its rows in the tables for the look and for the choices to compare. The setters store what they
 * are given and call Refresh, so that OnPaint, bound in the constructor, draws everything from the
 * stored members. SetLines builds the accessible name from the present title, so the title has to
 * be set before the lines.
 */
#include "ColorSourceTile.h"

#include "ColorFlow.h"
#include "jp/core/Lists.h"
#include "jp/jobproperties/ui/drawing/CUPaintDC.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/dcclient.h>
#include <wx/intl.h>
#include <wx/settings.h>

namespace
{
/// By ColorTile.
struct Look {
    // Only marked for translation here; the constructor translates it.
    const char* title;
    /// The pictures of its ground have this name with "_left", "_middle" and "_right".
    const char* ground;
    const char* icon;
    // Serves as both minimum and maximum, so a sizer can change a tile's width but not its height.
    int height;
};
// LookOf uses the enum's value as the index, so the rows must keep the order of ColorTile. A new
// tile needs a row at the same place here and in kChoices.
constexpr Look kLooks[] = {
    {wxTRANSLATE("CMYK / Grayscale"), "bg_cmyk", "cmyk_icon", kTileHeights[0]},
    {wxTRANSLATE("RGB"), "bg_rgb", "rgb_icon", kTileHeights[1]},
    {wxTRANSLATE("Spot Color"), "bg_spot", "spot_icon", kTileHeights[2]},
    {wxTRANSLATE("Gray and black"), "bg_grayblack", "grayblack_icon", kTileHeights[3]},
    {wxTRANSLATE("Output Profile"), "bg_grayblack", "output_icon", kOutputHeight},
    {wxTRANSLATE("Calibration"), "bg_grayblack", "calibration_icon", kOutputHeight},
};

/// What the user chooses in a tile, by ColorTile.
using Choices = std::array<COLORCONTROLKEYS, 2>;
// CCK_NO_KEYWORD fills the places of tiles with fewer than two choices.
constexpr Choices kChoices[] = {
    {CCK_SIMULATION, CCK_SIM_SPEED},   {CCK_RGB_OVERRIDE, CCK_COLOR_REND_DICT},
    {CCK_SPOT_COLORS, CCK_NO_KEYWORD}, {CCK_KONLY_GRAY_RGB, CCK_KONLY_GRAY_CMYK},
    {CCK_OUT_PROFILE, CCK_NO_KEYWORD}, {CCK_NO_KEYWORD, CCK_NO_KEYWORD},
};
/// Where a printer does not treat grays.
constexpr Choices kChoicesOfBlack = {CCK_PURE_BLACK, CCK_BLK_OVP_CTRL};

constexpr int kTitleHeight = 30;
constexpr int kTitleGap = 5;
constexpr int kTextIndent = 12;
// Two lines start at 49 and 64 and end at 79; three start at 37, 52 and 67 and end at 82. Both
// sets therefore sit at about the same height below the title.
constexpr int kFirstLine = 49;
/// Where the first text takes two lines.
constexpr int kFirstOfThree = 37;
constexpr int kLineHeight = 15;
// Kept free at the right edge for the arrow; the text ends where this begins.
constexpr int kArrowRoom = 42;

/// What leaves it goes on to its neighbor.
bool HasArrow(ColorTile tile)
{
    return tile == ColorTile::Output || tile == ColorTile::Calibration;
}

const Look& LookOf(ColorTile tile)
{
    return kLooks[static_cast<int>(tile)];
}

const wxBitmap& Picture(const Look& look, const char* part)
{
    return SharedBitmaps::GetColorBitmap(std::string(look.ground) + part);
}
}  // namespace

ColorSourceTile::ColorSourceTile(wxWindow* parent, ColorTile tile)
    : wxPanel(parent, wxID_ANY, wxDefaultPosition, wxDefaultSize,
              wxTAB_TRAVERSAL | wxBORDER_NONE | wxFULL_REPAINT_ON_RESIZE),
      m_tile(tile),
      m_icon(LookOf(tile).icon)
{
    SetMinSize(wxSize(wxDefaultCoord, LookOf(tile).height));
    SetMaxSize(wxSize(wxDefaultCoord, LookOf(tile).height));
    // One without controls would take it.
    m_container.DisableSelfFocus();
    SetTitle(wxGetTranslation(LookOf(tile).title));
    Bind(wxEVT_PAINT, &ColorSourceTile::OnPaint, this);
}

void ColorSourceTile::SetTitle(const wxString& title)
{
    m_title = title;
    accessibility::SetName(this, title);
    Refresh();
}

void ColorSourceTile::SetIcon(const char* name)
{
    // Only the pointer is kept and OnPaint reads it later, so the name must outlive the tile, as a
    // literal does.
    m_icon = name;
    Refresh();
}

void ColorSourceTile::SetLines(const wxString& first, const wxString& second)
{
    m_lines[0] = first;
    m_lines[1] = second;
    // Screen readers get the drawn text this way. An empty second line adds no comma.
    accessibility::SetName(this, m_title + ": " + first + (second.empty() ? second : ", " + second));
    Refresh();
}

void ColorSourceTile::UpdateWarningIcon(const ColorPresetData& current, const ColorPresetData& reference)
{
    // With both gray settings empty, the tile stands for the two black settings, and those are
    // compared instead.
    const bool isBlack = m_tile == ColorTile::GrayAndBlack && current[CCK_KONLY_GRAY_RGB].empty() &&
                         current[CCK_KONLY_GRAY_CMYK].empty();
    m_warns = AnyOf(isBlack ? kChoicesOfBlack : kChoices[static_cast<int>(m_tile)],
                    [&](COLORCONTROLKEYS key) { return current[key] != reference[key]; });
    Refresh();
}

void ColorSourceTile::OnPaint(wxPaintEvent&)
{
    wxPaintDC dc(this);
    EraseWindowBackground(this, dc);
    const Look& look = LookOf(m_tile);
    const wxBitmap& left = Picture(look, "_left");
    const wxBitmap& right = Picture(look, "_right");
    const wxRect whole = GetClientRect();
    wxRect middle = whole;
    // The middle fills what the side pictures leave: with sides of 10 in a width of 300 it runs
    // from 10 to 290.
    middle.x += left.GetWidth();
    middle.width -= left.GetWidth() + right.GetWidth();
    dc.DrawBitmap(left, 0, 0, true);
    CUPaintDC::bitmapRepeat(&dc, Picture(look, "_middle"), middle, true, true);
    dc.DrawBitmap(right, whole.width - right.GetWidth(), 0, true);

    const wxBitmap& icon = SharedBitmaps::GetColorBitmap(m_icon);
    int x = kTitleGap;
    // Both lambdas move x on, so the order of the calls sets the places from left to right. An
    // icon 16 wide at 5 puts the title at 26.
    const auto draw = [&](const wxBitmap& picture) {
        dc.DrawBitmap(picture, x, std::max(0, (kTitleHeight - picture.GetHeight()) / 2), true);
        x += picture.GetWidth() + kTitleGap;
    };
    if (icon.IsOk()) draw(icon);
    dc.SetFont(VYXFont_DefaultBold());
    dc.SetTextForeground(*wxWHITE);
    const auto write = [&](const wxString& text) {
        const wxRect room(x, 0, whole.width - x - kTitleGap, kTitleHeight);
        DrawTextTruncate(&dc, text, room, wxALIGN_CENTER_VERTICAL, false);
        x += dc.GetTextExtent(text).x + 2 * kTitleGap;
    };
    write(m_title);
    // This tile also covers Lab data, so a second icon and title follow the first.
    if (m_tile == ColorTile::RGB) {
        draw(SharedBitmaps::GetColorBitmap("lab_16"));
        write(_("LAB"));
    }

    if (m_warns) {
        const wxBitmap& mark = SharedBitmaps::GetColorBitmap("warning_16");
        const int end = m_tile == ColorTile::Output ? kArrowRoom : 0;
        dc.DrawBitmap(mark, whole.width - end - mark.GetWidth(), (kTitleHeight - mark.GetHeight()) / 2, true);
    }

    int textEnd = whole.width - kTextIndent;
    if (HasArrow(m_tile)) {
        textEnd = whole.width - kArrowRoom;
        const wxBitmap& arrow = SharedBitmaps::GetColorBitmap("right_arrow");
        dc.DrawBitmap(arrow, textEnd, kTitleHeight + (whole.height - kTitleHeight - arrow.GetHeight()) / 2,
                      true);
    }
    dc.SetFont(VYXFont_Default());
    dc.SetTextForeground(*wxBLACK);
    wxRect line(kTextIndent, kFirstLine, textEnd - kTextIndent, kLineHeight);
    wxString first = m_lines[0];
    // The first text may be broken into two lines; the block then starts higher to make room for
    // three.
    if (UIText::SetMultiLinesLocale(this, first, line.width, false, 2)) line.y = kFirstOfThree;
    // The '\0' turns off wxSplit's escape character, so backslashes in a profile name stay as they
    // are.
    for (const wxString& text : wxSplit(first + "\n" + m_lines[1], '\n', '\0')) {
        DrawTextTruncate(&dc, text, line, wxALIGN_CENTER_VERTICAL, false);
        line.y += kLineHeight;
    }
}
