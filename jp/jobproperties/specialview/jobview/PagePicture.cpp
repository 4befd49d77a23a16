/*
 * Draws one side of a sheet into a bitmap of its own. The size is settled first, with room for the
 * ear of a tab; then one drawing context is handed down for the paper, the media marks, the
 * letters with their shift, and the staples and holes from a table. The steps share its pen, brush
 * and clipping, so the outline has to come before the clipping narrows. On a back side the ear and
 * the finishing marks change sides, while the letters stay readable.
 */
#include "PagePicture.h"

#include "jp/jobproperties/specialview/PageColors.h"
#include "jp/jobproperties/ui/drawing/CNArrowBitmap.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"

#include <algorithm>

#include <wx/dcmemory.h>
#include <wx/image.h>

namespace
{
// wxColour reads a packed number as 0xBBGGRR, so this is a pale green, and kFaintLine, with more
// blue than red and green, a bluish grey.
constexpr unsigned long kColoredPaper = 0xB4FAB4;
/// Of a transparency, and of a seam without a staple.
constexpr unsigned long kFaintLine = 0xE0CCCC;
// GetPageSideSize adds this to the width and DrawTabBorder takes it off again, so both need the
// same number.
constexpr int kDrawnEarWidth = 8;
constexpr int kEarHeight = 32;
constexpr int kFoldedCorner = 10;

// Either sign is enough. The size and the drawing must both ask here, or the ear would be cut out
// of a sheet that was not widened for it.
bool IsTabPage(const PAGEINFO& page)
{
    return page.m_eMMType == MM_TAB_INSERT || page.m_iMediaKind == MEDIA_TAB;
}

// ---------------------------------------------------------------------- The paper

void DrawTabBorder(wxDC& dc, const wxSize& size, bool duplex, bool mirrored)
{
    const int right = size.x - 1;
    const int foot = size.y - 1;
    // With a size of 66 by 58 the paper ends at x = 57, and the ear reaches out to 65 between y =
    // 25 and y = 57.
    const int edge = right - kDrawnEarWidth;
    const int top = foot - kEarHeight;
    const int fold = duplex ? kFoldedCorner : 0;
    // Mirrors every point of the outline: on a sheet 66 wide, x = 57 becomes 8, which puts the ear
    // on the left.
    const auto at = [&](int x, int y) { return wxPoint(mirrored ? right - x : x, y); };
    const wxPoint outline[] = {at(edge, top),
                               at(right, top + kDrawnEarWidth),
                               at(right, foot - kDrawnEarWidth),
                               at(edge, foot),
                               at(0, foot),
                               at(0, 0),
                               at(edge - fold, 0),
                               at(edge, fold)};
    dc.DrawPolygon(std::size(outline), outline);
    const wxPoint corner[] = {at(edge - fold, 0), at(edge - fold, fold), at(edge, fold)};
    if (duplex) dc.DrawLines(std::size(corner), corner);
    // What marks the kind of paper stays off the ear.
    dc.SetClippingRegion(mirrored ? kDrawnEarWidth : 0, fold, edge, size.y);
}

// The clipping outlives the call, whatever the type, so letters, staples and holes drawn later
// cannot touch the border. wxDC intersects it with an earlier clipping, so the limits that
// DrawTabBorder set still hold on a tab.
void DrawMediaType(wxDC& dc, const wxSize& size, ENUM_MEDIA_TYPE type)
{
    constexpr int kHatchStep = 9;
    const int w = size.x;
    const int h = size.y;
    dc.SetClippingRegion(1, 1, w - 2, h - 2);
    if (type == MEDIA_GLOSS) {
        dc.DrawLine(20, 16, 36, 10);
        dc.DrawLine(16, 30, 36, 17);
        dc.DrawLine(w - 20, h - 16, w - 36, h - 10);
        dc.DrawLine(w - 16, h - 30, w - 36, h - 17);
    } else if (type == MEDIA_TRANSPARENCY) {
        const wxDCPenChanger pen(dc, wxPen(wxColour(kFaintLine), 2));
        // Each line joins a point k down the left edge with one k along the top. Only with k up to
        // about w + h do the lines reach the bottom right corner; the clipping cuts off the rest.
        for (int k = kHatchStep; k < w + h; k += kHatchStep)
            dc.DrawLine(1, k, k, 1);
    }
}

// ---------------------------------------------------------------------- What is printed

struct ShiftMark {
    IMAGE_SHIFT shift;
    /// -1, 0 or 1, as on the screen.
    int x, y;
    ArrowDirection arrow;
    /// In place of an arrow, for a diagonal.
    int picture;
};
constexpr ShiftMark kShiftMarks[] = {
    {SHIFT_LEFT, -1, 0, kArrowLeft, 0},
    {SHIFT_RIGHT, 1, 0, kArrowRight, 0},
    {SHIFT_UP, 0, -1, kArrowUp, 0},
    {SHIFT_DOWN, 0, 1, kArrowDown, 0},
    {SHIFT_UP_LEFT, -1, -1, kArrowNone, 10100},
    {SHIFT_DOWN_LEFT, -1, 1, kArrowNone, 10101},
    {SHIFT_UP_RIGHT, 1, -1, kArrowNone, 10102},
    {SHIFT_DOWN_RIGHT, 1, 1, kArrowNone, 10103},
};

void DrawImageShift(wxDC& dc, const wxSize& sheet, const wxRect& frame, const ShiftMark& mark)
{
    constexpr int kArrowLines = 3;
    constexpr int kMarkSide = 8;
    {
        // The block ends the dotted cyan pen, so the lines below it use the black one from
        // DrawSide again.
        const wxDCPenChanger pen(dc, wxPen(*wxCYAN, 1, wxPENSTYLE_DOT));
        const wxDCBrushChanger brush(dc, *wxTRANSPARENT_BRUSH);
        dc.DrawRectangle(frame);
    }
    // One pixel out, so that the solid lines run beside the dotted frame and not over it.
    const wxRect outer = frame.Inflate(1, 1);
    const int x = mark.x < 0 ? outer.GetLeft() : outer.GetRight();
    const int y = mark.y < 0 ? outer.GetTop() : outer.GetBottom();
    if (mark.x) dc.DrawLine(x, frame.y, x, outer.GetBottom());
    if (mark.y) dc.DrawLine(frame.x, y, outer.GetRight(), y);

    // For `side` 0 the mark is centred along the frame, else it stands just outside `edge`. With a
    // frame from 20 to 37 the edges are 19 and 38, and the mark starts at 11 or at 39.
    const auto place = [&](int side, int edge, int start, int length) {
        return side == 0 ? start + (length - kMarkSide) / 2 : side < 0 ? edge - kMarkSide : edge + 1;
    };
    // On a small sheet there is little room beside the frame.
    const auto inside = [](int at, int length) { return std::clamp(at, 1, length - kMarkSide - 1); };
    const wxPoint origin(inside(place(mark.x, x, frame.x, frame.width), sheet.x),
                         inside(place(mark.y, y, frame.y, frame.height), sheet.y));
    // The picture of a diagonal moves one pixel back towards the frame on both axes. If it does
    // not load, the frame and its lines stand alone.
    if (mark.arrow != kArrowNone)
        CNArrowBitmap::DrawArrow(dc, mark.arrow, {kMarkSide, kMarkSide}, kArrowLines, origin, true);
    else if (const wxBitmap& picture = SharedBitmaps::LoadJPBitmap(mark.picture); picture.IsOk())
        dc.DrawBitmap(picture, origin - wxPoint(mark.x, mark.y), true);
}

void DrawContent(wxDC& dc, const wxSize& size, const PAGEINFO& page, bool mirrored)
{
    constexpr int kFrameGap = 3;
    const wxBitmap& letters = SharedBitmaps::GetCommonBitmap(CommonBitmap::Letters);
    if (!letters.IsOk()) return;
    // Turning a sheet over its short edge puts the back upside down. A page that is itself rotated
    // cancels this, so the two conditions are combined as an exclusive or.
    const bool turned = page.m_bRotate180 != (mirrored && page.m_iDuplex == DUPLEX_SHORT_EDGE);
    const wxBitmap glyph = turned ? wxBitmap(letters.ConvertToImage().Rotate180()) : letters;
    const wxRect place = wxRect(glyph.GetSize()).CenterIn(wxRect(size));
    dc.DrawBitmap(glyph, place.GetPosition(), true);

    // The back has a shift of its own, and its direction is not mirrored.
    const IMAGE_SHIFT shift = mirrored ? page.m_iBackImageShift : page.m_iFrontImageShift;
    for (const ShiftMark& mark : kShiftMarks)
        if (mark.shift == shift) DrawImageShift(dc, size, place.Inflate(kFrameGap, kFrameGap), mark);
}

// ---------------------------------------------------------------------- Staples and holes

enum class Mark { Horizontal, Vertical, Slanted, Stapleless, Automatic, Hole };
/// Along one axis of the sheet.
enum Place { Left = -1, Top = -1, Middle = 0, Right = 1, Bottom = 1 };
struct Spot {
    Place x, y;
};
/// As many holes as the page says.
constexpr int kAsPunched = 0;

/// So many marks in a row between two spots, for the option with this picture.
struct Finishing {
    int icon;
    Mark mark;
    Spot from;
    // A row with one spot ends where it starts, so its single mark stays there.
    Spot to = from;
    int count = 1;
};

// clang-format off
constexpr Finishing kFinishings[] = {
    {4021, Mark::Horizontal, {Left,   Middle}, {Right,  Middle}, 2},
    {4022, Mark::Vertical,   {Middle, Top},    {Middle, Bottom}, 2},
    {4023, Mark::Vertical,   {Left,   Top},    {Left,   Bottom}, 2},
    {4024, Mark::Vertical,   {Right,  Top},    {Right,  Bottom}, 2},
    {4025, Mark::Horizontal, {Left,   Top},    {Right,  Top},    2},
    {4026, Mark::Horizontal, {Left,   Bottom}, {Right,  Bottom}, 2},
    {4027, Mark::Automatic,  {Left,   Top}},
    {4028, Mark::Horizontal, {Left,   Top}},
    {4029, Mark::Vertical,   {Left,   Top}},
    {4030, Mark::Slanted,    {Left,   Top}},
    {4031, Mark::Automatic,  {Right,  Top}},
    {4032, Mark::Horizontal, {Right,  Top}},
    {4033, Mark::Vertical,   {Right,  Top}},
    {4034, Mark::Slanted,    {Right,  Top}},
    {4037, Mark::Horizontal, {Left,   Bottom}},
    {4038, Mark::Vertical,   {Left,   Bottom}},
    {4039, Mark::Slanted,    {Left,   Bottom}},
    {4040, Mark::Horizontal, {Right,  Bottom}},
    {4041, Mark::Vertical,   {Right,  Bottom}},
    {4042, Mark::Slanted,    {Right,  Bottom}},
    {4044, Mark::Vertical,   {Left,   Middle}},
    {4045, Mark::Vertical,   {Right,  Middle}},
    {4046, Mark::Horizontal, {Middle, Top}},
    {4047, Mark::Horizontal, {Middle, Bottom}},
    {4048, Mark::Stapleless, {Left,   Top}},
    {4049, Mark::Stapleless, {Right,  Top}},
    {4052, Mark::Stapleless, {Left,   Bottom}},
    {4053, Mark::Stapleless, {Right,  Bottom}},
    {6016, Mark::Vertical,   {Left,   Top},    {Left,   Bottom}, 4},
    {6017, Mark::Vertical,   {Right,  Top},    {Right,  Bottom}, 4},
    {6018, Mark::Horizontal, {Left,   Top},    {Right,  Top},    4},

    {3211, Mark::Hole,       {Left,   Top},    {Left,   Bottom}, kAsPunched},
    {3212, Mark::Hole,       {Left,   Top},    {Right,  Top},    kAsPunched},
    {3213, Mark::Hole,       {Right,  Top},    {Right,  Bottom}, kAsPunched},
    {3214, Mark::Hole,       {Left,   Bottom}, {Right,  Bottom}, kAsPunched},
    {3220, Mark::Hole,       {Left,   Top},    {Left,   Bottom}, 3},
    {3221, Mark::Hole,       {Left,   Top},    {Right,  Top},    3},
    {3222, Mark::Hole,       {Right,  Top},    {Right,  Bottom}, 3},
    {3230, Mark::Hole,       {Left,   Top},    {Left,   Bottom}, kAsPunched},
    {3231, Mark::Hole,       {Left,   Top},    {Right,  Top},    kAsPunched},
    {3232, Mark::Hole,       {Right,  Top},    {Right,  Bottom}, kAsPunched},
    {3233, Mark::Hole,       {Left,   Top},    {Left,   Bottom}, kAsPunched},
    {3234, Mark::Hole,       {Left,   Top},    {Right,  Top},    kAsPunched},
    {3235, Mark::Hole,       {Right,  Top},    {Right,  Bottom}, kAsPunched},
    {3236, Mark::Hole,       {Left,   Bottom}, {Right,  Bottom}, kAsPunched},
    {3240, Mark::Hole,       {Left,   Top},    {Left,   Bottom}, kAsPunched},
    {3241, Mark::Hole,       {Right,  Top},    {Right,  Bottom}, kAsPunched},
    {3242, Mark::Hole,       {Left,   Top},    {Right,  Top},    kAsPunched},
};
// clang-format on

constexpr int kStapleLength = 7;

/// How far a mark keeps from the edges of the sheet, and the box that it fills.
struct MarkShape {
    int inset;
    wxSize box;
};

MarkShape GetShape(Mark mark)
{
    switch (mark) {
        case Mark::Horizontal:
            return {5, wxSize(kStapleLength, 1)};
        case Mark::Vertical:
            return {5, wxSize(1, kStapleLength)};
        case Mark::Stapleless:
            return {1, wxSize(12, 12)};
        case Mark::Hole:
            return {6, wxSize(5, 5)};
        default:
            return {5, wxSize(kStapleLength, kStapleLength)};
    }
}

/// A slanted one lies across its corner: it `rises` to the right at the top left and bottom right.
void DrawMark(wxDC& dc, Mark mark, const wxRect& box, bool rises)
{
    const wxDCBrushChanger brush(dc, *wxBLACK_BRUSH);
    switch (mark) {
        case Mark::Horizontal:
        case Mark::Vertical: {
            const wxDCPenChanger pen(dc, *wxTRANSPARENT_PEN);
            return dc.DrawRectangle(box);
        }
        case Mark::Slanted:
        case Mark::Stapleless: {
            const wxDCPenChanger pen(dc,
                                     mark == Mark::Slanted ? *wxBLACK_PEN : wxPen(wxColour(kFaintLine), 2));
            return rises ? dc.DrawLine(box.GetBottomLeft(), box.GetTopRight())
                         : dc.DrawLine(box.GetTopLeft(), box.GetBottomRight());
        }
        case Mark::Automatic:
            dc.SetFont(VYXFont_Small());
            dc.SetTextForeground(*wxBLACK);
            return dc.DrawLabel(L"A", box, wxALIGN_CENTER);
        case Mark::Hole:
            return dc.DrawCircle(box.x + box.width / 2, box.y + box.height / 2, box.width / 2);
    }
}

void DrawFinishing(wxDC& dc, const wxSize& size, const Finishing& finishing, int holes, bool mirrored)
{
    const MarkShape shape = GetShape(finishing.mark);
    // How far the top left corner of the box can move. For holes on a sheet of 58 by 83 that is 41
    // by 66: the size less the box of 5 and twice the inset of 6.
    const wxSize room = size - shape.box - wxSize(shape.inset, shape.inset) * 2;
    const int side = mirrored ? -1 : 1;
    // A spot of -1, 0 or 1 becomes none, half or all of the room. Only x takes `side`, so on a
    // back a mark at the top left goes to the top right.
    const auto cornerAt = [&](const Spot& spot) {
        return wxPoint(shape.inset + room.x * (1 + spot.x * side) / 2,
                       shape.inset + room.y * (1 + spot.y) / 2);
    };
    const wxPoint first = cornerAt(finishing.from);
    const wxPoint way = cornerAt(finishing.to) - first;
    // The page's own number is held between two and four, so even a count of 0 shows two holes.
    const int count = finishing.count != kAsPunched ? finishing.count : std::clamp(holes, 2, 4);
    // Multiplying before dividing puts the last mark exactly on `to`: three holes down a room of
    // 66 have their boxes at y = 6, 39 and 72. The divisor is kept at 1 for a single mark. The
    // last argument compares the corner as seen on this side, so a slanted staple leans the other
    // way on the back.
    for (int i = 0; i < count; ++i)
        DrawMark(dc, finishing.mark, wxRect(first + way * i / std::max(count - 1, 1), shape.box),
                 finishing.from.x * side == finishing.from.y);
}

void DrawSide(wxDC& dc, const wxSize& size, const PAGEINFO& page, bool mirrored)
{
    const bool tab = IsTabPage(page);
    const bool colored = page.m_iMediaKind == MEDIA_COLORED;
    dc.SetPen(*wxBLACK_PEN);
    // Coloured media goes before the tab colour, so a tab insert on such paper keeps its ear but
    // is green.
    dc.SetBrush(colored ? wxColour(kColoredPaper) : tab ? wxColour(kTabPaper) : *wxWHITE);
    if (tab)
        DrawTabBorder(dc, size, page.m_iDuplex != DUPLEX_NONE, mirrored);
    else
        dc.DrawRectangle(size);
    DrawMediaType(dc, size, page.m_iMediaKind);
    if (tab) return;

    // A caret in the range marks an inserted sheet, which gets no letters; its staples and holes
    // are still drawn.
    if (!page.m_strMediaRange.Contains(L"^")) DrawContent(dc, size, page, mirrored);
    for (const Finishing& finishing : kFinishings)
        if (finishing.icon == (finishing.mark == Mark::Hole ? page.m_iPunchIcon : page.m_iStaplerIcon))
            DrawFinishing(dc, size, finishing, page.m_iPunchHoles, mirrored);
}
}  // namespace

wxSize GetPageSideSize(const PAGEINFO& page)
{
    wxSize size = JPJobPageInfo::GetPagePixelSize(page, kSmallestPageEdge);
    // A job may name a size that lies far outside the printer's range.
    const int longEdge = std::max(size.x, size.y);
    // Keeps the proportions: 100 by 200 becomes 45 by 90. The short edge of a very narrow page can
    // round down to 0, which the next line lifts to 1.
    if (longEdge > kLargestPageEdge) size = size * kLargestPageEdge / longEdge;
    size.IncTo({1, 1});
    // The ear comes on top of the limit, so a tab 90 wide gives a picture 98 wide.
    return size + wxSize(IsTabPage(page) ? kDrawnEarWidth : 0, 0);
}

wxBitmap GetPageBitmap(const PAGEINFO& page, bool mirrored)
{
    const wxSize size = GetPageSideSize(page);
    wxBitmap bitmap(size);
    wxMemoryDC dc(bitmap);
    dc.SetBackground(wxColour(kViewBackground));
    dc.Clear();
    DrawSide(dc, size, page, mirrored);
    // wxWidgets wants a bitmap released from its memory context before it is used elsewhere.
    dc.SelectObject(wxNullBitmap);
    return bitmap;
}
