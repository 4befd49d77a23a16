/*
 * Draws a sheet with its content and, around it, the fields that move the content, each between
 * two arrows marked plus and minus. The shared base places the fields and draws the arrows from
 * the binding edge; the body and the cover supply the sheet's size and what is drawn on it.
 * Arrange must leave the room that DrawArrow later uses, and IsBelow decides for both which field
 * lies where.
 */
#include "PositionPictures.h"

#include "BookletBitmaps.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/drawing/CUPaintDC.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"

#include <cmath>

#include <wx/dc.h>

namespace
{
constexpr int kPlusPicture = 8;
constexpr int kMinusPicture = 9;
constexpr int kMarkSize = 16;
/// Also half its width.
constexpr int kArrowLength = 5;
constexpr int kGap = 2;
/// An arrow and its mark, at each end of a field.
constexpr int kArrowRoom = kArrowLength + kMarkSize + 3 * kGap;
constexpr int kFieldGap = 10;

constexpr int kContentInset = 14;
constexpr int kBodySpine = 4;
constexpr int kCoverSpine = 10;

const wxColour kOutline(85, 85, 85);
const wxColour kSheet(135, 172, 220);
const wxColour kSpineColor(120, 120, 120);
}  // namespace

// ---------------------------------------------------------------------- Both

/// The field that moves the content sideways lies below the sheet, the other one beside it.
JPUIBM4Base::Places BookletPositionPicture::Arrange(const std::vector<wxSize>& sizes) const
{
    const wxSize sheet = GetSheetSize();
    Places places{sheet, std::vector<wxRect>(sizes.begin(), sizes.end()), {}};
    wxRect all = sheet;
    for (size_t index = 0; index < sizes.size(); ++index) {
        wxRect& field = places.fields[index];
        if (field.IsEmpty()) continue;
        if (IsBelow(index)) {
            // Negative when the field is wider than the sheet: 120 on 100 gives -10. Settle puts
            // that right at the end.
            field.SetPosition({(sheet.x - field.width) / 2, sheet.y + kFieldGap});
            // The arrows are only drawn, so their 27 pixels at each end must be reserved here or
            // the panel would cut them off.
            all.Union(wxRect(field).Inflate(kArrowRoom, 0));
        } else {
            // Beside the sheet means away from a spine at the side; with the spine at the top, it
            // is the right.
            const bool atLeft = GetBinding() == BindingEdge::Right;
            field.SetPosition(
                {atLeft ? -kFieldGap - field.width : sheet.x + kFieldGap, (sheet.y - field.height) / 2});
            all.Union(wxRect(field).Inflate(0, kArrowRoom));
        }
    }
    Settle(places, all);
    return places;
}

bool BookletPositionPicture::IsBelow(size_t field) const
{
    // Field 0 works across the spine: below the sheet when the spine is at a side, beside it when
    // the spine is at the top. Field 1 takes the other place.
    return (field == 0) == (GetBinding() != BindingEdge::Top);
}

void BookletPositionPicture::DrawArrows(wxDC& dc) const
{
    for (size_t index = 0; index < GetPlaces().fields.size(); ++index) {
        if (!GetShownField(index)) continue;
        const wxRect& field = GetPlaces().fields[index];
        const bool below = IsBelow(index);
        // For field 0 plus points away from the spine: right, left or down for an edge at the
        // left, right or top. For field 1 it points up beside the sheet, and right below it.
        const bool plusFirst =
            GetBinding() == (below ? BindingEdge::Right : BindingEdge::Top) ? below : !below;
        DrawArrow(dc, field, below ? wxLEFT : wxUP, plusFirst);
        DrawArrow(dc, field, below ? wxRIGHT : wxDOWN, !plusFirst);
    }
}

/// From the field outward: its mark, then the arrow.
void BookletPositionPicture::DrawArrow(wxDC& dc, const wxRect& field, wxDirection way, bool plus) const
{
    const bool sideways = way == wxLEFT || way == wxRIGHT;
    const bool ahead = way == wxRIGHT || way == wxDOWN;
    const wxPoint middle(field.x + field.width / 2, field.y + field.height / 2);
    const int edge = sideways ? field.width / 2 : field.height / 2;
    // The top left corner of a square that begins at this distance from the field.
    const auto corner = [&](int distance, int size) {
        // Leftward or upward the square's far side comes first, so its size is subtracted too.
        // With size 0 this gives a plain point, as for the arrow below.
        const int along = ahead ? edge + distance : -edge - distance - size;
        return middle + (sideways ? wxPoint(along, -size / 2) : wxPoint(-size / 2, along));
    };
    wxBitmap mark =
        GetBookletBundle(PictureSet::Booklet2, plus ? kPlusPicture : kMinusPicture).GetBitmapFor(this);
    if (!IsEnabled()) mark = mark.ConvertToDisabled();
    dc.DrawBitmap(mark, corner(kGap, kMarkSize), true);

    // Its base towards the mark.
    const wxPoint tip = corner(2 * kGap + kMarkSize + kArrowLength, 0);
    // From the field: gap 2, mark 16, gap 2, so the base is at 20 and the tip at 25, within the 27
    // of kArrowRoom.
    const wxPoint base = corner(2 * kGap + kMarkSize, 0);
    const wxPoint across = sideways ? wxPoint(0, kArrowLength) : wxPoint(kArrowLength, 0);
    const wxPoint corners[] = {tip, base + across, base - across};
    dc.SetPen(*wxTRANSPARENT_PEN);
    dc.SetBrush(Tint(kBookletBlue));
    dc.DrawPolygon(std::size(corners), corners);
}

void BookletPositionPicture::DrawContentRectangle(wxDC& dc, const wxRect& content) const
{
    DrawBox(dc, content, *wxWHITE, *wxWHITE);
    dc.SetPen(Tint(kOutline));
    CUPaintDC::DrawFocus(&dc, content.x, content.y, content.GetRight(), content.GetBottom());
}

// ---------------------------------------------------------------------- The body

wxSize JPUIBMBodyPos::GetSheetSize() const
{
    return {100, 92};
}

void JPUIBMBodyPos::SetAlignCenter(bool center)
{
    if (center == m_bAlignCenter) return;
    m_bAlignCenter = center;
    // Sheet and fields keep their places, so painting again is enough.
    Refresh();
}

void JPUIBMBodyPos::DrawBitmaps(wxDC& dc) const
{
    DrawBox(dc, GetPlaces().sheet, kOutline, kSheet);
    wxRect content = wxRect(GetPlaces().sheet).Deflate(kContentInset);
    // Moves the content from 14 to 4 pixels from the bound edge, where it touches the spine strip.
    // Bound at the right, it starts at 24 and ends at 96 of 100.
    const int shift = m_bAlignCenter ? 0 : kContentInset - kBodySpine;
    if (GetBinding() == BindingEdge::Top)
        content.y -= shift;
    else
        content.x += GetBinding() == BindingEdge::Left ? -shift : shift;
    DrawContentRectangle(dc, content);
    DrawBox(dc, GetStrip(kBodySpine), kSpineColor, kSpineColor);
}

// ---------------------------------------------------------------------- The cover

wxSize JPUIBMCoverPos::GetSheetSize() const
{
    // The cover lies open, with both halves and the spine between them, so it is longer across the
    // spine.
    return GetBinding() == BindingEdge::Top ? wxSize(100, 115) : wxSize(140, 92);
}

void JPUIBMCoverPos::DrawBitmaps(wxDC& dc) const
{
    const wxRect& sheet = GetPlaces().sheet;
    DrawBox(dc, sheet, kOutline, kSheet);
    const wxRect content = wxRect(sheet).Deflate(kContentInset);
    DrawContentRectangle(dc, content);

    const wxString front = UILanguageManager::Localize(L"Front"), back = UILanguageManager::Localize(L"Back");
    const bool frontFirst = GetBinding() == BindingEdge::Right;
    wxRect first = content, second = content, spine = sheet;
    if (GetBinding() == BindingEdge::Top) {
        first.height = second.height = (content.height - kCoverSpine) / 2;
        // Measured from the far end, so that a pixel lost in halving falls beside the spine: 87 -
        // 10 gives two halves of 38.
        second.y = content.GetBottom() + 1 - second.height;
        spine.y += (sheet.height - kCoverSpine) / 2;
        spine.height = kCoverSpine;
        DrawName(dc, back, first, 180);
        DrawName(dc, front, second, 0);
    } else {
        first.width = second.width = (content.width - kCoverSpine) / 2;
        second.x = content.GetRight() + 1 - second.width;
        spine.x += (sheet.width - kCoverSpine) / 2;
        spine.width = kCoverSpine;
        // Their heads point to the spine, as there is more room upright.
        DrawName(dc, frontFirst ? front : back, first, -90);
        DrawName(dc, frontFirst ? back : front, second, 90);
    }
    // Last, and over the whole sheet, so that it covers the content between the two halves.
    DrawBox(dc, spine, kSpineColor, kSpineColor);
}

/// Turned about the middle of its half, in the largest font that fits.
void JPUIBMCoverPos::DrawName(wxDC& dc, const wxString& name, const wxRect& half, double angle) const
{
    constexpr int kSmallestFont = 7;
    // Text turned by a quarter runs along the height of its half.
    const int room = (std::abs(angle) == 90 ? half.height : half.width) - 2;
    wxSize size;
    for (int font = kDefaultFontSize; font >= kSmallestFont; --font) {
        dc.SetFont(UIFontOfSize(font));
        size = dc.GetTextExtent(name);
        // If even the smallest font is too wide, the name is drawn in it all the same.
        if (size.x <= room) break;
    }
    // DrawRotatedText turns the text about its top left corner, so that corner is worked back from
    // the middle of the half. A text of 30 by 12 starts 15 left and 6 up at 0 degrees, but 6 left
    // and 15 down at 90.
    const double turn = angle * M_PI / 180, along = size.x / 2.0, down = size.y / 2.0;
    const double x = half.x + half.width / 2.0 - along * std::cos(turn) - down * std::sin(turn);
    const double y = half.y + half.height / 2.0 + along * std::sin(turn) - down * std::cos(turn);
    dc.SetTextForeground(Tint(*wxBLACK));
    dc.DrawRotatedText(name, wxRound(x), wxRound(y), angle);
}
