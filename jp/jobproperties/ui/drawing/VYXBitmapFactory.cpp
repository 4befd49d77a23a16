/*
 * Composes bitmaps pixel by pixel in wxImage, where color and alpha can be reached directly. A
 * caption is drawn white on black, and its brightness then becomes the alpha of a single color. A
 * button is drawn as a gray gradient on a transparent image, and MergeBitmaps lays the picture
 * over it. The helpers hold the arithmetic for blending, edges, font fitting and alignment; no
 * state is kept between calls.
 */
#include "VYXBitmapFactory.h"

#include "jp/platform/gtk/Look.h"

#include <algorithm>

#include <wx/dcmemory.h>
#include <wx/image.h>

namespace
{
constexpr double kSmallestFont = platform::FontPoints(7);
constexpr double kFontStep = platform::FontPoints(1);

wxImage WithAlpha(const wxBitmap& bitmap)
{
    // Without alpha of its own the image gets an alpha channel here, since GetAlpha and SetAlpha
    // on single pixels need one.
    wxImage image = bitmap.ConvertToImage();
    if (!image.HasAlpha()) image.InitAlpha();
    return image;
}

void BlendPixel(wxImage& base, const wxPoint& at, const wxImage& overlay, const wxPoint& from)
{
    // The overlay covers its share, and the base shows through the rest. Over an opaque base, an
    // overlay alpha of 51 gives over = 0.2, under = 0.8 and a result that is opaque again.
    const float over = overlay.GetAlpha(from.x, from.y) / 255.0f;
    const float under = base.GetAlpha(at.x, at.y) / 255.0f * (1 - over);
    const float alpha = over + under;
    const unsigned char* source = overlay.GetData() + 3 * (from.y * overlay.GetWidth() + from.x);
    unsigned char* target = base.GetData() + 3 * (at.y * base.GetWidth() + at.x);
    for (int channel = 0; channel < 3; ++channel)
        target[channel] = alpha > 0 ? (source[channel] * over + target[channel] * under) / alpha + 0.5f : 0;
    base.SetAlpha(at.x, at.y, alpha * 255 + 0.5f);
}

// Gray levels from 0 to 255: the ends of the vertical gradient, and the lines along the two pairs
// of edges.
struct ButtonGrays {
    int top;
    int bottom;
    int upperLeftEdge;
    int lowerRightEdge;
};
/// By ButtonLook.
constexpr ButtonGrays kButtonGrays[] = {{}, {255, 180, 160, 105}, {160, 160, 105, 240}, {255, 255, 105, 227}};

void DrawButton(wxImage& image, const ButtonGrays& grays)
{
    const auto put = [&image](int x, int y, double gray, int alpha = 255) {
        image.SetRGB(x, y, gray, gray, gray);
        image.SetAlpha(x, y, alpha);
    };
    const auto mix = [](int from, int to, double share) { return from + (to - from) * share; };
    const int right = image.GetWidth() - 1, bottom = image.GetHeight() - 1;
    const int lit = grays.upperLeftEdge, shaded = grays.lowerRightEdge;
    for (int y = 0; y <= bottom; ++y) {
        // The corners are round, and one edge fades into the other there.
        const int inset = std::max(0, 3 - std::min(y, bottom - y));
        // Squaring the depth keeps the upper part near the top gray: for the raised look, halfway
        // down gives 255 - 75 * 0.25, about 236, not the 218 of an even gradient.
        const double depth = static_cast<double>(y) / (bottom + 1);
        const double inner = y == 0        ? lit
                             : y == bottom ? shaded
                                           : mix(grays.top, grays.bottom, depth * depth);
        for (int x = inset; x <= right - inset; ++x)
            put(x, y, inner);
        if (y == 0 || y == bottom) continue;
        // The left edge is lit and takes on a quarter of the shaded gray two rows above the
        // bottom, and half one row above it. The right edge does the reverse at the top.
        put(inset, y, mix(lit, shaded, std::max(0, 3 - (bottom - y)) / 4.0));
        put(right - inset, y, mix(lit, shaded, 1 - std::max(0, 3 - y) / 4.0));
    }
    // These four pixels lie just outside the rows' insets; at half alpha they smooth the steps of
    // the round corners.
    put(1, 1, lit, 128);
    put(right - 1, bottom - 1, shaded, 128);
    put(right - 1, 1, mix(lit, shaded, 0.5), 128);
    put(1, bottom - 1, mix(lit, shaded, 0.5), 128);
}

wxSize LineSize(const wxDC& dc, const wxString& line)
{
    // An empty line has no width but keeps the height of a written one, so blank lines still take
    // up room.
    return line.empty() ? wxSize(0, dc.GetTextExtent("i").y) : dc.GetTextExtent(line);
}

wxSize TextSize(const wxDC& dc, const wxArrayString& lines, int lineSpacing)
{
    wxSize whole(0, 0);
    for (const wxString& line : lines) {
        const wxSize size = LineSize(dc, line);
        whole = wxSize(std::max(whole.x, size.x), whole.y + size.y + lineSpacing);
    }
    return whole;
}

/// Shrinks the font until the lines fit the width, if one is given, and returns their size.
wxSize FitFont(wxFont& font, const wxArrayString& lines, int width, int lineSpacing)
{
    // Text can only be measured on a memory DC that has a bitmap selected; one pixel is enough.
    wxBitmap scratch(1, 1);
    wxMemoryDC dc(scratch);
    for (;;) {
        dc.SetFont(font);
        const wxSize size = TextSize(dc, lines, lineSpacing);
        const double smaller = font.GetFractionalPointSize() - kFontStep;
        // Two pixels of the width stay free. At the smallest font the loop ends even if the lines
        // are still too wide, so the size returned can exceed the width.
        if (width == wxDefaultCoord || size.x <= width - 2 || smaller < kSmallestFont) return size;
        font.SetFractionalPointSize(smaller);
    }
}

/// Where something of this extent starts when it is aligned to the point, or without one within the room.
int AlignedStart(int point, int room, int extent, bool center, bool end)
{
    // In a room of 100, an extent of 40 starts at 30 when centered and at 60 when aligned to the
    // end. With point 80 and end alignment it starts at 40.
    if (point == wxDefaultCoord) point = center ? room / 2 : end ? room : 0;
    return point - (center ? extent / 2 : end ? extent : 0);
}

/// Turns white on black into the color on nothing.
wxBitmap Tinted(const wxBitmap& coverage, const wxColour& color)
{
    wxImage image = WithAlpha(coverage);
    unsigned char* rgb = image.GetData();
    for (int pixel = 0; pixel < image.GetWidth() * image.GetHeight(); ++pixel, rgb += 3)
        image.GetAlpha()[pixel] = (30 * rgb[0] + 59 * rgb[1] + 11 * rgb[2] + 50) / 100;
    image.SetRGB(wxRect(image.GetSize()), color.Red(), color.Green(), color.Blue());
    return wxBitmap(image);
}
}  // namespace

wxBitmap VYXBitmapFactory::MergeBitmaps(const wxBitmap& base, const wxBitmap& overlay, const wxPoint& pos)
{
    if (!base.IsOk() || !overlay.IsOk()) return {};
    const wxPoint corner = pos == wxDefaultPosition ? wxPoint(0, 0) : pos;
    // The product of two wxRects is their intersection, so parts of the overlay outside the base
    // are cut off, also at a negative position. With nothing left, the base is returned as it is.
    const wxRect covered = wxRect(corner, overlay.GetSize()) * wxRect(base.GetSize());
    if (covered.IsEmpty()) return base;

    wxImage result = WithAlpha(base);
    const wxImage top = WithAlpha(overlay);
    for (int y = covered.y; y <= covered.GetBottom(); ++y)
        for (int x = covered.x; x <= covered.GetRight(); ++x)
            BlendPixel(result, wxPoint(x, y), top, wxPoint(x, y) - corner);
    return wxBitmap(result);
}

wxBitmap VYXBitmapFactory::CreateDisabledBitmap(const wxBitmap& bitmap, const wxColour& color, float factor)
{
    if (!bitmap.IsOk()) return {};
    // A fixed-point share out of 256, so that the shift by 8 below divides exactly. With factor
    // 0.5, kept is 128, and a channel of 200 blended toward 100 becomes 150. The alpha is not
    // touched.
    const int kept = static_cast<int>(std::clamp(factor, 0.0f, 1.0f) * 256 + 0.5f);
    const int channels[] = {color.Red(), color.Green(), color.Blue()};
    wxImage image = bitmap.ConvertToImage();
    unsigned char* data = image.GetData();
    for (int i = 0; i < 3 * image.GetWidth() * image.GetHeight(); ++i)
        data[i] = (data[i] * kept + channels[i % 3] * (256 - kept)) >> 8;
    return wxBitmap(image);
}

wxBitmap VYXBitmapFactory::CreateButtonBitmap(const wxBitmap& picture, ButtonLook look)
{
    if (!picture.IsOk()) return {};
    const wxSize margin(2, 3);
    // The margin is added on both sides: a picture of 16 x 16 gives a button of 20 x 22.
    wxImage image(picture.GetSize() + 2 * margin);
    image.InitAlpha();
    // InitAlpha makes the image opaque, so it is cleared to transparent first; DrawButton then
    // sets alpha only where the button is.
    std::fill_n(image.GetAlpha(), image.GetWidth() * image.GetHeight(), 0);
    if (look != ButtonLook::Flat) DrawButton(image, kButtonGrays[static_cast<int>(look)]);
    return MergeBitmaps(wxBitmap(image), picture, wxPoint(margin.x, margin.y));
}

wxBitmap VYXBitmapFactory::CreateTextBitmap(const wxSize& size, const wxPoint& pos, const wxFont& font,
                                            const wxArrayString& lines, const wxColour& color, long align,
                                            int lineSpacing)
{
    wxFont fitted = font;
    const wxSize text = FitFont(fitted, lines, size.x, lineSpacing);
    wxSize whole = size;
    // Replaces only the components that are -1, so a fixed width can go with a height that follows
    // the text.
    whole.SetDefaults(text);
    if (whole.x <= 0 || whole.y <= 0) return {};

    wxBitmap coverage(whole, 24);
    wxMemoryDC dc(coverage);
    dc.SetBackground(*wxBLACK_BRUSH);
    dc.Clear();
    dc.SetFont(fitted);
    dc.SetTextForeground(*wxWHITE);
    // Places the block of lines as a whole, while each line is aligned horizontally by its own
    // width below. A block 28 high, centered in 40, starts at 6.
    int y = AlignedStart(pos.y, whole.y, text.y, align & wxALIGN_CENTER_VERTICAL, align & wxALIGN_BOTTOM);
    for (const wxString& line : lines) {
        const wxSize extent = LineSize(dc, line);
        const bool center = align & wxALIGN_CENTER_HORIZONTAL;
        dc.DrawText(line, AlignedStart(pos.x, whole.x, extent.x, center, align & wxALIGN_RIGHT), y);
        y += extent.y + lineSpacing;
    }
    // The bitmap must be released from the DC before its pixels are read.
    dc.SelectObject(wxNullBitmap);
    return Tinted(coverage, color);
}

wxBitmap VYXBitmapFactory::CreateTextBitmap(const wxSize& size, const wxPoint& pos, const wxFont& font,
                                            const wxString& text, const wxColour& color, long align,
                                            int lineSpacing)
{
    wxArrayString lines = wxSplit(text, '\n', '\0');
    // A final line break ends the last line and does not start another, so the empty piece behind
    // it is dropped.
    if (text.EndsWith("\n")) lines.pop_back();
    return CreateTextBitmap(size, pos, font, lines, color, align, lineSpacing);
}
