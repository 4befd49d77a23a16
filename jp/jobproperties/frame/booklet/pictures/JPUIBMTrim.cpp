/*
 * Draws a book block with strips to cut off at its three open sides, and places the fields for
 * finished size and trims around it. Measure tells which strip or line a field stands for;
 * placing, drawing and mouse hits all ask it, so they agree. Arrange places the rectangles by
 * TrimField, the label of the trim shift last, and what is drawn or hit afterwards starts from
 * those settled places. A book bound at the right is worked out as one bound at the left and then
 * mirrored. SetFinishSize keeps the ranges and the edited size that DisplayErrorMessage uses
 * later.
 */
#include "JPUIBMTrim.h"

#include "BookletBitmaps.h"
#include "jp/core/Lists.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/widgets/displays/CNStaticBitmap.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"

#include <algorithm>

#include <wx/dc.h>
#include <wx/stattext.h>

namespace
{
constexpr int kAlertPicture = 10;
// The icon is not scaled to this; it only sets how far PlacesChanged moves an alert away from its
// field.
constexpr int kAlertSize = 16;
/// The label of the trim shift follows its box.
constexpr size_t kTrimShiftLabel = static_cast<size_t>(TrimField::TrimShift) + 1;

// Less the strips, a side block leaves a book of 110 by 72 and a top block one of 96 by 72.
const wxSize kSideBlock(124, 100);
const wxSize kTopBlock(124, 86);
// Width of a strip in the picture, whatever trim the user enters. Finish and Measure must share
// it, or the strips and the book would no longer meet.
constexpr int kTrim = 14;
constexpr int kSpineWidth = 6;

/// From the block to the middle of a line that measures it, and the length of the ticks at its ends.
constexpr int kMeasureGap = 4;
// Odd, so that a tick reaches 3 pixels to either side of its line.
constexpr int kTick = 7;
/// From such a line to its field.
constexpr int kNear = 4;
/// From the block to a field that a longer line joins to it.
constexpr int kFar = 20;
constexpr int kAbove = 12;
/// Between fields in a row.
constexpr int kApart = 12;

const wxColour kGray(120, 120, 120);
const wxColour kTrimmedOff(238, 184, 184);
const wxColour kCut(204, 34, 34);
const wxColour kLine(85, 85, 85);

wxPoint Middle(const wxRect& rect)
{
    return {rect.x + rect.width / 2, rect.y + rect.height / 2};
}

wxPoint Nearest(const wxRect& rect, const wxPoint& point)
{
    // A point inside comes back unchanged. The rectangle must be at least one pixel wide and high,
    // since std::clamp needs a lower bound that is not above the upper one.
    return {std::clamp(point.x, rect.x, rect.GetRight()), std::clamp(point.y, rect.y, rect.GetBottom())};
}

/// As in a mirror that stands in the middle of the block.
wxRect Mirror(const wxRect& rect, const wxRect& block)
{
    // In a block at 0 that is 124 wide, a rectangle at 0 of width 110 moves to 14. Doing it twice
    // gives the first one back.
    return {2 * block.x + block.width - rect.x - rect.width, rect.y, rect.width, rect.height};
}

/// What is left of the block.
wxRect Finish(const wxRect& block, BindingEdge edge)
{
    // The bound edge is not cut: strips go from the left, the right and the bottom.
    if (edge == BindingEdge::Top)
        return {block.x + kTrim, block.y, block.width - 2 * kTrim, block.height - kTrim};
    const wxRect left(block.x, block.y + kTrim, block.width - kTrim, block.height - 2 * kTrim);
    return edge == BindingEdge::Left ? left : Mirror(left, block);
}

/// What a field measures: a strip that is cut off, or the line along the finished book.
wxRect Measure(TrimField field, const wxRect& block, BindingEdge edge)
{
    const wxRect finished = Finish(block, edge);
    const bool top = edge == BindingEdge::Top;
    if (edge == BindingEdge::Right) {
        // The book has been turned round, so head and foot have changed places.
        if (field == TrimField::HeadTrim) return Measure(TrimField::FootTrim, block, BindingEdge::Left);
        // Both strips run across the whole block, so a mirror would not move them and the exchange
        // is enough.
        if (field == TrimField::FootTrim) return Measure(TrimField::HeadTrim, block, BindingEdge::Left);
        // The face trim and the two measures do change sides. The inner call binds at the left, so
        // it cannot come back to this branch.
        return Mirror(Measure(field, block, BindingEdge::Left), block);
    }
    switch (field) {
        case TrimField::FinishHeight:
            // As long as the finished book, but outside the block: for a top block at the origin,
            // x runs from 127 to 133, while the block ends at 123.
            if (top) return {block.GetRight() + kMeasureGap, finished.y, kTick, finished.height};
            return {finished.x, block.GetBottom() + kMeasureGap, finished.width, kTick};
        case TrimField::FinishWidth:
            if (top) return {finished.x, block.y - kMeasureGap - kTick, finished.width, kTick};
            return {block.x - kMeasureGap - kTick, finished.y, kTick, finished.height};
        case TrimField::FaceTrim:
            // GetBottom is the last row inside, hence the 1: 85 + 1 - 14 = 72, the row just below
            // the finished book.
            if (top) return {block.x, block.GetBottom() + 1 - kTrim, block.width, kTrim};
            return {block.GetRight() + 1 - kTrim, block.y, kTrim, block.height};
        case TrimField::HeadTrim:
            if (top) return {block.GetRight() + 1 - kTrim, block.y, kTrim, block.height};
            return {block.x, block.y, block.width, kTrim};
        case TrimField::FootTrim:
            if (top) return {block.x, block.y, kTrim, block.height};
            return {block.x, block.GetBottom() + 1 - kTrim, block.width, kTrim};
        case TrimField::TrimShift:
            break;
    }
    // The trim shift has no strip or line of its own.
    return {};
}

// ---------------------------------------------------------------------- Fields around the block

/// By TrimField, and the label behind them. They have their sizes already.
using Fields = std::vector<wxRect>;

wxRect& At(Fields& fields, TrimField field)
{
    // The vector must reach to this field already; Arrange sees to that before anything is placed.
    return fields[static_cast<size_t>(field)];
}

/// On that side of what the field measures, and in the middle of it.
void PlaceBeside(wxRect& field, const wxRect& measured, wxDirection way, int distance)
{
    // Centred both ways first; the direction then replaces one coordinate and the other stays
    // centred.
    wxPoint corner = Middle(measured) - wxPoint(field.width / 2, field.height / 2);
    if (way == wxLEFT) corner.x = measured.x - distance - field.width;
    if (way == wxRIGHT) corner.x = measured.GetRight() + distance;
    if (way == wxUP) corner.y = measured.y - distance - field.height;
    if (way == wxDOWN) corner.y = measured.GetBottom() + distance;
    field.SetPosition(corner);
}

void PlaceForTop(const wxRect& block, Fields& fields)
{
    const auto measure = [&](TrimField field) { return Measure(field, block, BindingEdge::Top); };
    PlaceBeside(At(fields, TrimField::FinishWidth), measure(TrimField::FinishWidth), wxUP, kNear);
    PlaceBeside(At(fields, TrimField::FinishHeight), measure(TrimField::FinishHeight), wxRIGHT, kNear);
    PlaceBeside(At(fields, TrimField::FaceTrim), measure(TrimField::FaceTrim), wxLEFT, kFar);

    // Foot and head measure the left and right strips here, so their fields stand in that order
    // below the block, 6 pixels to either side of its middle.
    const int middle = Middle(block).x, below = block.GetBottom() + kFar;
    wxRect &left = At(fields, TrimField::FootTrim), &right = At(fields, TrimField::HeadTrim);
    left.SetPosition({middle - kApart / 2 - left.width, below});
    right.SetPosition({middle + kApart / 2, below});
    wxRect &shift = At(fields, TrimField::TrimShift), &label = fields[kTrimShiftLabel];
    // Below the row and between its two fields, so that DrawLink can come down from each and turn
    // towards the box.
    shift.SetPosition({middle - shift.width / 2, left.GetBottom() + kApart});
    label.SetPosition({middle - label.width / 2, shift.GetBottom() + kNear});
}

/// The picture of a book bound at the right is the mirror image, with head and foot in each other's place.
void PlaceForSide(const wxRect& block, Fields& fields, bool atRight)
{
    // Asks for the left edge even when the book is bound at the right. With the true edge, the
    // loop at the end would mirror the places a second time.
    const auto measure = [&](TrimField field) { return Measure(field, block, BindingEdge::Left); };
    PlaceBeside(At(fields, TrimField::FinishWidth), measure(TrimField::FinishWidth), wxLEFT, kNear);
    PlaceBeside(At(fields, TrimField::FinishHeight), measure(TrimField::FinishHeight), wxDOWN, kNear);
    wxRect& face = At(fields, TrimField::FaceTrim);
    // Flush with the right end of the block: a field 60 wide begins at 123 + 1 - 60 = 64.
    face.SetPosition({block.GetRight() + 1 - face.width, block.y - kAbove - face.height});

    // With the edge at the right, the foot trim measures the top strip. The mirror below works
    // sideways only and would not exchange the two.
    wxRect& upper = At(fields, atRight ? TrimField::FootTrim : TrimField::HeadTrim);
    wxRect& lower = At(fields, atRight ? TrimField::HeadTrim : TrimField::FootTrim);
    PlaceBeside(upper, measure(TrimField::HeadTrim), wxRIGHT, kFar);
    PlaceBeside(lower, measure(TrimField::FootTrim), wxRIGHT, kFar);
    wxRect &shift = At(fields, TrimField::TrimShift), &label = fields[kTrimShiftLabel];
    const int middle = Middle(block).y;
    shift.SetPosition({Middle(upper).x - shift.width / 2, middle - shift.height / 2});
    label.SetPosition({shift.GetRight() + kNear, middle - label.height / 2});
    if (!atRight) return;
    // The label is mirrored too, and so ends up to the left of its box.
    for (wxRect& field : fields)
        field = Mirror(field, block);
}
}  // namespace

wxString GetTrimFieldName(TrimField field, BindingEdge edge)
{
    const bool top = edge == BindingEdge::Top;
    switch (field) {
        case TrimField::FinishHeight:
        case TrimField::FinishWidth:
            // The finished width runs along the spine. With a spine at the side that is upright in
            // the picture, so the field FinishWidth is called the height; only at the top do field
            // and name agree.
            return (field == TrimField::FinishHeight) == top ? UILanguageManager::Localize(L"Finish Height")
                                                             : UILanguageManager::Localize(L"Finish Width");
        case TrimField::FaceTrim:
            return UILanguageManager::Localize(L"Face Trim");
        case TrimField::HeadTrim:
        case TrimField::FootTrim:
            if (top)
                return field == TrimField::HeadTrim ? UILanguageManager::Localize(L"Right Trim")
                                                    : UILanguageManager::Localize(L"Left Trim");
            // At the right the names change places, just as the strips do in Measure. The two must
            // be changed together.
            return (field == TrimField::HeadTrim) == (edge == BindingEdge::Left)
                       ? UILanguageManager::Localize(L"Head Trim")
                       : UILanguageManager::Localize(L"Foot Trim");
        case TrimField::TrimShift:
            break;
    }
    // The same for every edge, so the constructor can ask for it before an edge is set, and
    // NameFields need not renew the label.
    return UILanguageManager::Localize(L"Trim Shift");
}

JPUIBMTrim::JPUIBMTrim(wxWindow* parent, bool withTrimShift) : JPUIBM4Base(parent)
{
    // Without a trim shift the label stays null: SetUIs passes it on as a missing field, and
    // EnableTrimShift returns false.
    if (withTrimShift)
        m_pTrimShiftLabel =
            UIText::CreateStaticUI(this, GetTrimFieldName(TrimField::TrimShift, GetBinding()));
    for (Alert& alert : m_alerts) {
        alert.icon = new CNStaticBitmap(this, wxID_ANY, wxNullBitmap);
        alert.icon->SetBitmap(GetBookletBundle(PictureSet::Booklet2, kAlertPicture));
        // Hidden until SetFinishSize brings a range for it.
        alert.icon->Hide();
    }
    Bind(wxEVT_LEFT_UP, &JPUIBMTrim::OnMouse, this);
    Bind(wxEVT_MOTION, &JPUIBMTrim::OnMouse, this);
}

void JPUIBMTrim::SetUIs(const std::vector<wxWindow*>& fields)
{
    std::vector<wxWindow*> all = fields;
    // Fills a short list with nulls and cuts a long one, so that the label always lands at index
    // 6, where the placing code looks for it.
    all.resize(kTrimShiftLabel);
    all.push_back(m_pTrimShiftLabel);
    JPUIBM4Base::SetUIs(all);
}

bool JPUIBMTrim::EnableTrimShift(bool enable)
{
    // Null for a hidden box too; then the label is left as it is.
    wxWindow* box = GetField(TrimField::TrimShift);
    if (!m_pTrimShiftLabel || !box) return false;
    // SetFinishSize passes the box's own state, without that of its parents. Otherwise an edit
    // while the picture is disabled would leave the box itself disabled afterwards.
    box->Enable(enable);
    m_pTrimShiftLabel->Enable(enable);
    return true;
}

// ---------------------------------------------------------------------- Places

JPUIBM4Base::Places JPUIBMTrim::Arrange(const std::vector<wxSize>& sizes) const
{
    const bool top = GetBinding() == BindingEdge::Top;
    const wxRect block(top ? kTopBlock : kSideBlock);
    Places places{block, Fields(sizes.begin(), sizes.end()), {}};
    // There may be fewer sizes, even none, but the placing code reaches as far as the label. The
    // added rectangles are empty.
    places.fields.resize(std::max(sizes.size(), kTrimShiftLabel + 1));
    if (top)
        PlaceForTop(block, places.fields);
    else
        PlaceForSide(block, places.fields, GetBinding() == BindingEdge::Right);

    wxRect all = block;
    // The measuring lines need no room of their own: each is drawn only with its field, which lies
    // farther out.
    for (const wxRect& field : places.fields)
        if (!field.IsEmpty()) all.Union(field);
    // Until now, what lies left of or above the block has negative coordinates. Sheet and fields
    // move together, so Measure fits them again when given the settled sheet.
    Settle(places, all);
    return places;
}

void JPUIBMTrim::NameFields()
{
    // Done anew for another edge, because the same field then measures something else.
    for (int index = 0; index <= static_cast<int>(TrimField::TrimShift); ++index) {
        const auto field = static_cast<TrimField>(index);
        wxWindow* window = GetField(field);
        // The box of the trim shift has its name already.
        CNFloatSpinCtrl* spin = window ? FindSpin(window) : nullptr;
        if (!spin) continue;
        const wxString name = GetTrimFieldName(field, GetBinding());
        spin->SetExtraHints(name + " ");
        accessibility::SetName(spin, name);
    }
}

/// The alerts stand where no field is.
void JPUIBMTrim::PlacesChanged()
{
    const bool top = GetBinding() == BindingEdge::Top;
    for (const TrimField size : {TrimField::FinishHeight, TrimField::FinishWidth}) {
        // Without a shown field there is nothing to stand beside, and the icon stays where it was.
        if (!GetField(size)) continue;
        const wxRect& field = GetPlaces().fields[static_cast<size_t>(size)];
        // Above a field at the side of the block, and else at the left.
        const bool above = (size == TrimField::FinishHeight) == top;
        // Either 18 pixels up, which leaves 2 between icon and field, or 20 to the left, which
        // leaves 4.
        const wxPoint offset = above ? wxPoint(0, -kAlertSize - 2) : wxPoint(-kAlertSize - 4, 4);
        m_alerts[static_cast<size_t>(size)].icon->SetPosition(field.GetPosition() + offset);
    }
}

// ---------------------------------------------------------------------- Drawing

void JPUIBMTrim::DrawBitmaps(wxDC& dc) const
{
    const wxRect& block = GetPlaces().sheet;
    const wxRect finished = Finish(block, GetBinding());
    // The order matters: the book covers the middle of the block, so that only the strips keep
    // this colour, and spine and cuts go on top.
    DrawBox(dc, block, kGray, kTrimmedOff);
    DrawBox(dc, finished, *wxWHITE, *wxWHITE);
    DrawBox(dc, GetStrip(kSpineWidth), kGray, kGray);
    for (const TrimField cut : {TrimField::FaceTrim, TrimField::HeadTrim, TrimField::FootTrim})
        DrawCut(dc, Measure(cut, block, GetBinding()), finished);
}

/// Between the strip and the finished book, and a little beyond the block.
void JPUIBMTrim::DrawCut(wxDC& dc, const wxRect& strip, const wxRect& finished) const
{
    constexpr int kDash = 3, kBeyond = 6;
    const bool upright = strip.height > strip.width;
    // For a left-bound block at 0, the head strip starts before the book, so its cut is at 0 + 14
    // = 14; the foot strip starts behind it, so its cut is its own start, 86.
    const int first = upright ? strip.x : strip.y, inside = upright ? finished.x : finished.y;
    // The strip's edge that faces the book.
    const int at = first < inside ? first + kTrim : first;
    const int from = upright ? strip.y : strip.x, length = upright ? strip.height : strip.width;
    dc.SetPen(*wxTRANSPARENT_PEN);
    dc.SetBrush(Tint(kCut));
    // Dashes of 3 with gaps of 3. Along a strip from 0 to 100 the first begins at -6 and the last
    // at 102.
    for (int along = from - kBeyond; along < from + length + kBeyond; along += 2 * kDash)
        dc.DrawRectangle(upright ? wxRect(at, along, 1, kDash) : wxRect(along, at, kDash, 1));
}

void JPUIBMTrim::DrawArrows(wxDC& dc) const
{
    const wxRect& block = GetPlaces().sheet;
    for (const TrimField size : {TrimField::FinishHeight, TrimField::FinishWidth})
        if (GetField(size)) DrawMeasure(dc, Measure(size, block, GetBinding()));
    for (const TrimField trim : {TrimField::FaceTrim, TrimField::HeadTrim, TrimField::FootTrim})
        if (GetField(trim)) DrawLeader(dc, trim);
    // A link needs both its ends, the box and the trim's field.
    for (const TrimField end : {TrimField::HeadTrim, TrimField::FootTrim})
        if (GetField(TrimField::TrimShift) && GetField(end)) DrawLink(dc, end);
}

/// A line with a tick at each end.
void JPUIBMTrim::DrawMeasure(wxDC& dc, const wxRect& room) const
{
    const wxPoint middle = Middle(room);
    dc.SetPen(*wxTRANSPARENT_PEN);
    dc.SetBrush(Tint(kLine));
    if (room.width > room.height) {
        dc.DrawRectangle(room.x, middle.y, room.width, 1);
        // GetRight is the last pixel of the line, so the tick does not stick out beyond it.
        for (const int end : {room.x, room.GetRight()})
            dc.DrawRectangle(end, room.y, 1, room.height);
    } else {
        dc.DrawRectangle(middle.x, room.y, 1, room.height);
        for (const int end : {room.y, room.GetBottom()})
            dc.DrawRectangle(room.x, end, room.width, 1);
    }
}

/// From the field into the strip that it measures, past the corner that belongs to another strip too.
void JPUIBMTrim::DrawLeader(wxDC& dc, TrimField trim) const
{
    constexpr int kDot = 2;
    // Inflate changes the rectangle it is called on, hence the copy. The line then stops 2 pixels
    // short of the field.
    const wxRect field = wxRect(GetPlaces().fields[static_cast<size_t>(trim)]).Inflate(2);
    const wxRect finished = Finish(GetPlaces().sheet, GetBinding());
    wxRect strip = Measure(trim, GetPlaces().sheet, GetBinding());
    // For a left-bound block at 0, the head strip shrinks from 124 to 110 wide and so loses the
    // corner it shares with the face trim.
    if (strip.width > strip.height)
        strip = {finished.x, strip.y, finished.width, strip.height};
    else
        strip = {strip.x, finished.y, strip.width, finished.height};
    // Taking 6 from each side of a strip 14 thick leaves 2 pixels, so the dot sits in its middle
    // and keeps away from its ends.
    const wxPoint end = Nearest(strip.Deflate(kTrim / 2 - 1), Middle(field));
    dc.SetPen(Tint(kLine));
    dc.SetBrush(Tint(kLine));
    dc.DrawLine(Nearest(field, end), end);
    dc.DrawCircle(end, kDot);
}

/// Trim shift ties the two fields together: what one gains, the other loses.
void JPUIBMTrim::DrawLink(wxDC& dc, TrimField trim) const
{
    const wxRect field = wxRect(GetPlaces().fields[static_cast<size_t>(trim)]).Inflate(2);
    const wxRect box = wxRect(GetPlaces().fields[static_cast<size_t>(TrimField::TrimShift)]).Inflate(2);
    const bool top = GetBinding() == BindingEdge::Top;
    // At the top the link goes down from the field and then sideways to the box. At a side the
    // corner lies on the field itself, so the first line has no length and one straight line
    // remains.
    const wxPoint corner = top ? wxPoint(Middle(field).x, Middle(box).y) : Nearest(field, Middle(box));
    dc.SetPen(Tint(kLine));
    dc.DrawLine(Nearest(field, corner), corner);
    dc.DrawLine(corner, Nearest(box, corner));
}

// ---------------------------------------------------------------------- Input and alerts

wxWindow* JPUIBMTrim::FindField(const wxPoint& point) const
{
    // The first match wins. Where strips cross, that is the face trim: (115, 5) in a left-bound
    // block at 0 lies in the head strip too.
    for (const TrimField field : {TrimField::FaceTrim, TrimField::HeadTrim, TrimField::FootTrim,
                                  TrimField::FinishHeight, TrimField::FinishWidth})
        if (Measure(field, GetPlaces().sheet, GetBinding()).Contains(point)) {
            wxWindow* window = GetField(field);
            // A match whose field is hidden or disabled ends the search, so a click in a shared
            // corner does not pass to the other strip.
            return window && window->IsEnabled() ? window : nullptr;
        }
    return nullptr;
}

void JPUIBMTrim::OnMouse(wxMouseEvent& event)
{
    wxWindow* field = FindField(event.GetPosition());
    SetCursor(field ? wxCursor(wxCURSOR_HAND) : wxNullCursor);
    // Only a click that finds a field is used up; moves and other clicks go on to the default
    // handling.
    if (event.LeftUp() && field)
        field->SetFocus();
    else
        event.Skip();
}

bool JPUIBMTrim::HasAlert() const
{
    return AnyOf(m_alerts, [](const Alert& alert) { return !alert.range.empty(); });
}

void JPUIBMTrim::SetFinishSize(const wxString& widthText, const wxString& heightText, bool focusWidth)
{
    // Must be read before the loop replaces the ranges.
    const bool hadAlert = HasAlert();
    m_bFocusWidth = focusWidth;
    // In the order of TrimField, as m_alerts is, and so the reverse of the parameters.
    const wxString ranges[] = {heightText, widthText};
    for (size_t size = 0; size < m_alerts.size(); ++size) {
        Alert& alert = m_alerts[size];
        if (alert.range == ranges[size]) continue;
        alert.range = ranges[size];
        alert.icon->SetToolTip(alert.range);
        accessibility::SetName(alert.icon, alert.range);
        alert.icon->Show(!alert.range.empty());
    }
    // The label of the trim shift follows its box, which the rules of the settings enable.
    if (const wxWindow* box = GetField(TrimField::TrimShift)) EnableTrimShift(box->IsThisEnabled());
    // Only the step from no alert to some moves the focus. While one is showing, further edits
    // leave the user where they are.
    if (HasAlert() && !hadAlert) FocusSize();
}

void JPUIBMTrim::FocusSize()
{
    // Does nothing when that field is hidden or missing.
    if (wxWindow* field = GetField(m_bFocusWidth ? TrimField::FinishWidth : TrimField::FinishHeight))
        field->SetFocus();
}

void JPUIBMTrim::DisplayErrorMessage()
{
    const TrimField size = m_bFocusWidth ? TrimField::FinishWidth : TrimField::FinishHeight;
    const wxString& range = m_alerts[static_cast<size_t>(size)].range;
    // Without a dash, both are the whole text.
    wxString most;
    // "4.00-12.00" gives 4.00 here and 12.00 in `most`. Without a dash BeforeFirst returns the
    // whole text and leaves `most` empty, hence the choice below.
    const wxString least = range.BeforeFirst('-', &most);
    UIText::DisplayNumericErrorMessage(this, GetTrimFieldName(size, GetBinding()), least,
                                       range.Contains("-") ? most : least);
    FocusSize();
}
