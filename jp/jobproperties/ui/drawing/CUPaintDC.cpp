/*
 * Draws fills, frames, tiled bitmaps and gradients on a caller's device context, and fits text to
 * a width. Rectangles, frame edges and gradient stripes go through FillSolidRect, while both
 * bitmap functions copy their pieces with Slices. The cutting functions take their measure as a
 * parameter, so the same search serves a device context and a window. Changes of pen, brush, font
 * and text color are made through changer objects, which put the former value back when the
 * function ends.
 */
#include "CUPaintDC.h"

#include "UIText.h"

#include <algorithm>
#include <functional>
#include <utility>

#include <wx/dcclient.h>
#include <wx/dcmemory.h>
#include <wx/tokenzr.h>
#include <wx/utils.h>
#include <wx/window.h>

namespace
{
using Measure = std::function<int(const wxString&)>;

/// Copies slices of a bitmap to places along a rectangle.
class Slices
{
public:
    // Keeps a reference to the target, so it must not outlive that context.
    Slices(wxDC& target, const wxBitmap& bitmap, const wxRect& rect, bool useMask, bool horizontal)
        : extent(horizontal ? bitmap.GetWidth() : bitmap.GetHeight()),
          room(horizontal ? rect.width : rect.height),
          m_target(target),
          m_origin(rect.GetPosition()),
          m_useMask(useMask),
          m_horizontal(horizontal)
    {
        m_source.SelectObjectAsSource(bitmap);
    }

    // Offsets count along the chosen axis; across it the bitmap's whole size is copied, whatever
    // the rectangle measures there. With a bitmap 20 high, a horizontal Copy(6, 4, 16) moves a
    // piece of 4 by 20 from x 6 of the bitmap to x 16 of the rectangle.
    void Copy(int from, int length, int to)
    {
        const wxSize whole = m_source.GetSize();
        const auto along = [this](int offset) {
            return m_horizontal ? wxPoint(offset, 0) : wxPoint(0, offset);
        };
        const wxSize size = m_horizontal ? wxSize(length, whole.y) : wxSize(whole.x, length);
        m_target.Blit(m_origin + along(to), size, &m_source, along(from), wxCOPY, m_useMask);
    }

    const int extent;
    const int room;

private:
    wxDC& m_target;
    wxMemoryDC m_source;
    wxPoint m_origin;
    bool m_useMask;
    bool m_horizontal;
};

// Mixes each channel by itself and drops the fraction: from 176 to 45 with a share of 0.5 gives
// 110. The share must lie between 0 and 1 for the result to fit a channel.
wxColour Between(const wxColour& first, const wxColour& last, double share)
{
    const auto mix = [share](int a, int b) { return static_cast<unsigned char>(a + (b - a) * share); };
    return {mix(first.Red(), last.Red()), mix(first.Green(), last.Green()), mix(first.Blue(), last.Blue())};
}

// Tries ever shorter beginnings, from one character less than the text down to a single one. If
// none fits, the bare ellipsis is returned even when that is too wide.
wxString CutEnd(const wxString& text, int width, const Measure& measure)
{
    for (size_t length = text.length(); length-- > 1;) {
        const wxString candidate = text.Left(length) + UIText::kEllipsis;
        if (measure(candidate) <= width) return candidate;
    }
    return UIText::kEllipsis;
}

wxString CutMiddle(const wxString& text, int width, const Measure& measure)
{
    // For an odd length the middle character is left out from the start.
    int left = text.length() / 2, right = left;
    for (int step = 0; left > 0 || right > 0; ++step) {
        const wxString candidate = text.Left(left) + UIText::kEllipsis + text.Right(right);
        if (measure(candidate) <= width) return candidate;
        // The sides take turns. The first step removes one character and each later one two, so
        // the sides stay about equal: 5 and 5, then 4 and 5, 4 and 3, 2 and 3.
        int& side = step % 2 == 0 ? left : right;
        side = std::max(0, side - (step == 0 ? 1 : 2));
    }
    return UIText::kEllipsis;
}

wxString Cut(const wxString& text, int width, bool middle, const Measure& measure)
{
    return middle ? CutMiddle(text, width, measure) : CutEnd(text, width, measure);
}
}  // namespace

void CUPaintDC::FillSolidRect(wxDC* dc, const wxRect& rect, const wxColour& color, bool topLine)
{
    // Without this the current pen would outline the rectangle.
    const wxDCPenChanger pen(*dc, *wxTRANSPARENT_PEN);
    const wxDCBrushChanger brush(*dc, color);
    dc->DrawRectangle(rect);
    // The inner call leaves topLine at false, so the recursion ends there.
    if (topLine) FillSolidRect(dc, wxRect(rect.x, rect.y, rect.width, 1), *wxBLACK);
}

void CUPaintDC::Draw3dRect(wxDC* dc, const wxRect& rect, const wxColour& topLeft, const wxColour& bottomRight)
{
    FillSolidRect(dc, wxRect(rect.x, rect.y, rect.width, 1), topLeft);
    FillSolidRect(dc, wxRect(rect.x, rect.y, 1, rect.height), topLeft);
    // Drawn after the top and left edges, so the top right and bottom left corners take the
    // bottomRight color.
    FillSolidRect(dc, wxRect(rect.x, rect.GetBottom(), rect.width, 1), bottomRight);
    FillSolidRect(dc, wxRect(rect.GetRight(), rect.y, 1, rect.height), bottomRight);
}

// A null font keeps the context's own. Turned text uses only the rectangle's position: alignment
// has no effect and `bounding` is not written.
void CUPaintDC::DrawText(wxDC* dc, const wxString& text, const wxRect& rect, int align, const wxFont* font,
                         const wxColour& color, wxRect* bounding, double angle)
{
    const wxDCFontChanger fontChanger(*dc, font ? *font : dc->GetFont());
    const wxDCTextColourChanger colorChanger(*dc, color);
    if (angle != 0)
        dc->DrawRotatedText(text, rect.GetPosition(), angle);
    else
        dc->DrawLabel(text, wxNullBitmap, rect, align, -1, bounding);
}

void CUPaintDC::bitmapFill(wxDC* dc, const wxBitmap& bitmap, const wxRect& rect, bool useMask,
                           bool horizontal)
{
    if (rect.IsEmpty() || !bitmap.IsOk()) return;
    Slices slices(*dc, bitmap, rect, useMask, horizontal);
    const int third = slices.extent / 3;
    // A bitmap of fewer than three pixels has no thirds, and a step of zero would keep the loop
    // below from ending.
    if (third == 0) return bitmapRepeat(dc, bitmap, rect, useMask, horizontal);

    // The closing slice is one pixel longer than a third. With an extent of 10 and a room of 20, a
    // third is 3 and the closing slice covers 16 to 19.
    const int end = slices.room - third - 1;
    slices.Copy(0, third, 0);
    // The last middle slice is moved back to end where the closing one begins, overlapping its
    // neighbor instead. In the same example the slices start at 3, 6, 9, 12 and 13.
    for (int at = third; at < end; at += third)
        slices.Copy(third, third, std::min(at, end - third));
    slices.Copy(slices.extent - third - 1, third + 1, std::max(0, end));
}

void CUPaintDC::bitmapRepeat(wxDC* dc, const wxBitmap& bitmap, const wxRect& rect, bool useMask,
                             bool horizontal)
{
    if (rect.IsEmpty() || !bitmap.IsOk()) return;
    Slices slices(*dc, bitmap, rect, useMask, horizontal);
    // The last copy is cut to the room left: an extent of 8 in a room of 20 gives lengths 8, 8 and
    // 4.
    for (int at = 0; at < slices.room; at += slices.extent)
        slices.Copy(0, std::min(slices.extent, slices.room - at), at);
}

void CUPaintDC::DrawFocus(wxDC* dc, int x1, int y1, int x2, int y2)
{
    // Must come before the pen is made transparent, since the dots take their color from it.
    const wxDCBrushChanger brush(*dc, dc->GetPen().GetColour());
    const wxDCPenChanger pen(*dc, *wxTRANSPARENT_PEN);
    // Begins one past the smaller coordinate and stops before the larger, so the ends may come in
    // either order and the corners stay empty. From 0 to 6 the dots lie at 1, 3 and 5.
    for (int y = std::min(y1, y2) + 1; y < std::max(y1, y2); y += 2)
        for (int x : {x1, x2})
            dc->DrawRectangle(x, y, 1, 1);
    for (int x = std::min(x1, x2) + 1; x < std::max(x1, x2); x += 2)
        for (int y : {y1, y2})
            dc->DrawRectangle(x, y, 1, 1);
}

void CUPaintDC::DoGradientFillLinear(wxDC* dc, const wxRect& rect, const wxColour& initial,
                                     const wxColour& destination, wxDirection direction)
{
    const bool columns = direction == wxLEFT || direction == wxRIGHT;
    const bool initialFirst = direction == wxLEFT || direction == wxUP;
    // `first` belongs to the left or top stripe, whichever way the gradient points.
    const wxColour& first = initialFirst ? initial : destination;
    const wxColour& last = initialFirst ? destination : initial;
    const int count = columns ? rect.width : rect.height;
    for (int i = 0; i < count; ++i) {
        const wxRect stripe =
            columns ? wxRect(rect.x + i, rect.y, 1, rect.height) : wxRect(rect.x, rect.y + i, rect.width, 1);
        // Dividing by one less than the count gives the last stripe exactly the last color: five
        // stripes have shares 0, 0.25, 0.5, 0.75 and 1. A single stripe would divide by zero, so
        // it takes the first color.
        FillSolidRect(dc, stripe, Between(first, last, count > 1 ? i / (count - 1.0) : 0));
    }
}

wxBitmap CaptureWindow(wxWindow* window)
{
    const wxSize size = window->GetClientSize();
    wxBitmap copy(size);
    wxMemoryDC target(copy);
    wxClientDC source(window);
    target.Blit(wxPoint(0, 0), size, &source, wxPoint(0, 0));
    return copy;
}

const wxBitmap& GetFullScreenGradient()
{
    // The size is read once, so a later change of the display does not alter the bitmap.
    static const wxBitmap gradient = [] {
        const int side = wxGetDisplaySize().x;
        wxBitmap made(side, side);
        wxMemoryDC dc(made);
        const wxColour light(176, 176, 176);
        const wxColour dark(45, 45, 45);
        CUPaintDC::DoGradientFillLinear(&dc, wxRect(made.GetSize()), light, dark, wxUP);
        return made;
    }();
    return gradient;
}

// Measures in the font the context has at the time, so the font must be set before the call.
wxString GetTruncateText(wxDC* dc, const wxString& text, const wxRect& rect, bool middle)
{
    const Measure measure = [dc](const wxString& part) { return dc->GetTextExtent(part).x; };
    return text.empty() || measure(text) <= rect.width ? text : Cut(text, rect.width, middle, measure);
}

void DrawTextTruncate(wxDC* dc, const wxString& text, const wxRect& rect, int align, bool middle)
{
    dc->DrawLabel(GetTruncateText(dc, text, rect, middle), rect, align);
}

wxString CUTruncateText(wxWindow* window, wxSize size, const wxString& text, bool middle)
{
    const Measure measure = [window](const wxString& part) { return window->GetTextExtent(part).x; };
    return measure(text) + measure(UIText::kEllipsis) <= size.x ? text : Cut(text, size.x, middle, measure);
}

void CUDivideStrings(wxDC* dc, wxSize size, const wxString& text, wxArrayString& lines)
{
    const auto fits = [&](const wxString& part) { return dc->GetTextExtent(part).x <= size.x; };
    lines.clear();
    wxString line;
    // This mode skips empty tokens: runs of blanks count as one, and a text of blanks gives no
    // lines.
    for (wxString word : wxStringTokenize(text, " ", wxTOKEN_STRTOK)) {
        while (!word.empty() && !fits(word)) {
            // Characters join what the line already holds. At least one is moved in each round, so
            // the loop ends even when a single character is wider than the width.
            do {
                line += word[0];
                word.erase(0, 1);
            } while (!word.empty() && fits(line));
            lines.push_back(std::exchange(line, {}));
        }
        if (word.empty()) continue;
        // The line is never empty here when it is pushed, because the word alone is known to fit.
        // The blank added behind the word is not measured.
        if (!fits(line + word)) lines.push_back(std::exchange(line, {}));
        line += word + ' ';
    }
    if (!line.empty()) lines.push_back(line);
}
