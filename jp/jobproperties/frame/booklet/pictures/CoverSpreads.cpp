/*
 * Draws the opened cover twice, from outside and from inside, and makes each face a part that can
 * be pressed. Show stores the look, and the rest is computed from it on demand: GetPlace turns a
 * part number into a side and a place, GetFaceLook says what is there, and GetFaceRect says where.
 * Drawing, hit testing and the best size share these rectangles, so they agree. A press only calls
 * the toggle; the picture changes when Show is called with a new look.
 */
#include "CoverSpreads.h"

#include "BookletBitmaps.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"

#include <wx/dc.h>

namespace
{
// Side by side, so that each has its column with its check boxes above it.
constexpr int kSpreadGap = 50;
constexpr int kCaptionDistance = 4;
constexpr int kPageFontSize = 22;
constexpr int kInnerPrintShift = 13;

// ---------------------------------------------------------------------- Pictures

/// The thirteen pictures of a cover that is bound at a side, and the same for one that is bound at the top.
enum CoverPicture {
    // For the faces and the outer spine this is the unprinted picture, and the printed one follows
    // it: 26, then 27. The inner spine and the papers have one picture each.
    kOutsideFront = 26,
    kOutsideBack = 28,
    kInsideFront = 30,
    kInsideBack = 32,
    kOutsideSpine = 34,
    kInsideSpine = 36,
    kOutsidePaper = 37,
    kInsidePaper = 38,
};
// Added to a number to get its counterpart for a binding at the top: 26 becomes 39, and 38 becomes
// 51.
constexpr int kTopPictures = 13;

/// The pictures go by the place: the first face is the back, seen from outside, and the front from inside.
/// Each comes unprinted, then printed.
int GetFacePicture(CoverSide side, CoverPlace place, bool printed)
{
    const bool outside = side == CoverSide::Outside;
    switch (place) {
        case CoverPlace::First:
            return (outside ? kOutsideBack : kInsideFront) + printed;
        case CoverPlace::Spine:
            return outside ? kOutsideSpine + printed : kInsideSpine;
        case CoverPlace::Last:
            return (outside ? kOutsideFront : kInsideBack) + printed;
    }
    return 0;
}

const wxBitmapBundle& GetCoverBundle(int picture, bool top)
{
    return GetBookletBundle(PictureSet::Booklet2, picture + (top ? kTopPictures : 0));
}

// ---------------------------------------------------------------------- Places

const wxSize kFace(150, 171);
// The two spines differ in width, so the last face starts at 190 outside but at 192 inside.
const wxSize kSpine(40, 149);
const wxSize kInnerSpine(42, 171);
const wxSize kPaperBehind(296, 58);
const wxSize kPaperInside(273, 188);
/// By so much the outer spine and the pages behind the cover lie lower or higher than the faces.
constexpr int kSpineInset = 10;
constexpr int kPaperAbove = 24;

/// How long the opened cover is, from its first face to its last.
int GetLength(const CoverLook& cover)
{
    // The wider inner spine counts for both sides: 342 with a spine, 300 without.
    return 2 * kFace.x + (cover.hasSpine ? kInnerSpine.x : 0);
}

/// The whole spread turns with the binding.
wxRect Turn(const CoverLook& cover, const wxRect& rect)
{
    if (cover.edge != BindingEdge::Top) return rect;
    // A quarter turn: what lay above the faces now lies to their right, and the first face comes
    // to the top. The outer spine at (150, 10), 40 by 149, moves to (12, 150) and becomes 149 by
    // 40.
    return {kFace.y - rect.y - rect.height, rect.x, rect.height, rect.width};
}

wxPoint GetOrigin(const CoverLook& cover, CoverSide side)
{
    const bool top = cover.edge == BindingEdge::Top;
    const int width = top ? kFace.y : GetLength(cover);
    // Bound at a side, both spreads start 24 lower to leave room for the paper that rises above
    // the outside. Bound at the top, that paper reaches 24 into the gap instead, and the inner
    // paper 17 from the other side, which leaves 9 of the 50 between them.
    return {side == CoverSide::Outside ? 0 : width + kSpreadGap, top ? 0 : kPaperAbove};
}

wxRect GetFaceRect(const CoverLook& cover, CoverSide side, CoverPlace place)
{
    const bool outside = side == CoverSide::Outside;
    const wxSize spine = outside ? kSpine : kInnerSpine;
    const int behindSpine = kFace.x + (cover.hasSpine ? spine.x : 0);
    wxRect rect(wxPoint(), kFace);
    // Offsets are set as for a binding at the side; Turn has to come before the move to the
    // origin, since it turns about the corner of a single spread.
    if (place == CoverPlace::Spine) rect = {wxPoint(kFace.x, outside ? kSpineInset : 0), spine};
    if (place == CoverPlace::Last) rect.x = behindSpine;
    rect = Turn(cover, rect);
    rect.Offset(GetOrigin(cover, side));
    return rect;
}

wxRect GetPaperRect(const CoverLook& cover, CoverSide side)
{
    const bool outside = side == CoverSide::Outside;
    const wxSize size = outside ? kPaperBehind : kPaperInside;
    // The paper is centered along the cover: without a spine the outer one starts at (300 - 296) /
    // 2 = 2. The negative y lets it show above the faces.
    wxRect rect = Turn(cover, {wxPoint((GetLength(cover) - size.x) / 2, outside ? -kPaperAbove : 0), size});
    rect.Offset(GetOrigin(cover, side));
    return rect;
}

// ---------------------------------------------------------------------- Texts

wxString GetSideName(CoverSide side)
{
    return side == CoverSide::Outside ? UILanguageManager::Localize(L"Outside")
                                      : UILanguageManager::Localize(L"Inside");
}

wxString GetFaceName(CoverFace face)
{
    switch (face) {
        case CoverFace::OutsideSpine:
        case CoverFace::InsideSpine:
            return UILanguageManager::Localize(L"Print Spine");
        case CoverFace::OutsideFront:
        case CoverFace::InsideFront:
            return UILanguageManager::Localize(L"Print Front Cover");
        default:
            return UILanguageManager::Localize(L"Print Back Cover");
    }
}
}  // namespace

CoverSpreads::CoverSpreads(wxWindow* parent, std::function<void(CoverFace)> toggle)
    : DrawnParts(parent, UILanguageManager::Localize(L"Cover")), m_toggle(std::move(toggle))
{
}

void CoverSpreads::Show(const CoverLook& look)
{
    // Only the edge and the spine enter into the rectangles, so other changes need no new layout.
    const bool resized = look.edge != m_look.edge || look.hasSpine != m_look.hasSpine;
    // The look has to be stored before the layout, which asks for the best size, and before
    // PartsChanged, which asks for the parts.
    m_look = look;
    if (resized) LayoutAncestors(this);
    PartsChanged();
}

wxSize CoverSpreads::DoGetBestSize() const
{
    // The last inner face reaches furthest to the right. Bound at a side with a spine it ends at
    // 392 + 192 + 150 = 734, while the paper inside reaches lower than the face, 212 against 195.
    const wxRect last = GetFaceRect(m_look, CoverSide::Inside, CoverPlace::Last);
    const wxRect paper = GetPaperRect(m_look, CoverSide::Inside);
    return {last.GetRight() + 1,
            std::max(last.GetBottom(), paper.GetBottom()) + 1 + kCaptionDistance + GetCharHeight()};
}

CoverSpreads::Place CoverSpreads::GetPlace(int part) const
{
    // There are three places on a side with a spine, else two. Of six parts, part 4 gives 4 % 3 =
    // 1, the inner spine; of four parts, part 3 gives 1, the last inner face.
    const int places = GetAccessibleRowCount() / 2;
    const int place = part % places;
    return {part < places ? CoverSide::Outside : CoverSide::Inside, place == 0 ? CoverPlace::First
                                                                    : place == places - 1
                                                                        ? CoverPlace::Last
                                                                        : CoverPlace::Spine};
}

accessibility::Item CoverSpreads::GetAccessibleItem(int part, int) const
{
    const auto [side, place] = GetPlace(part);
    const FaceLook face = GetFaceLook(m_look, side, place);
    // The disabled state does more than inform a screen reader: the base class reads it to decide
    // whether a part can be hovered, reached with the keys or pressed.
    const unsigned states = (face.printed ? accessibility::kChecked : 0u) |
                            (face.live ? 0u : static_cast<unsigned>(accessibility::kDisabled));
    return {accessibility::Role::CheckBox, GetSideName(side) + ", " + GetFaceName(face.face), states,
            GetFaceRect(m_look, side, place)};
}

wxString CoverSpreads::GetAccessibleRowNote(int part) const
{
    const auto [side, place] = GetPlace(part);
    const wxString page = GetFaceLook(m_look, side, place).page;
    return page.empty() ? page : UILanguageManager::Localize(L"Page") + " " + page;
}

void CoverSpreads::Press(int part)
{
    const auto [side, place] = GetPlace(part);
    // The toggle must not be empty, as it is called without a check. In a spread, each inner place
    // passes InsideFront.
    m_toggle(GetFaceLook(m_look, side, place).face);
}

// ---------------------------------------------------------------------- Drawing

void CoverSpreads::Draw(wxDC& dc)
{
    for (const CoverSide side : {CoverSide::Outside, CoverSide::Inside}) {
        // The pages lie behind the cover when it is seen from outside.
        if (side == CoverSide::Outside) DrawPaper(dc, side);
        for (int part = 0; part < GetAccessibleRowCount(); ++part)
            if (GetPlace(part).side == side) DrawFace(dc, part);
        if (side == CoverSide::Inside) DrawPaper(dc, side);
        DrawCaption(dc, side);
    }
    // The page numbers come last, since the inner paper is drawn over the faces and would
    // otherwise hide them.
    for (int part = 0; part < GetAccessibleRowCount(); ++part)
        DrawPage(dc, part);
}

void CoverSpreads::DrawPicture(wxDC& dc, int number, const wxPoint& corner) const
{
    wxBitmap picture = GetCoverBundle(number, m_look.edge == BindingEdge::Top).GetBitmapFor(this);
    // ConvertToDisabled returns a new bitmap, so the shared bundle keeps its colors.
    if (!IsEnabled()) picture = picture.ConvertToDisabled();
    dc.DrawBitmap(picture, corner, true);
}

void CoverSpreads::DrawPaper(wxDC& dc, CoverSide side) const
{
    DrawPicture(dc, side == CoverSide::Outside ? kOutsidePaper : kInsidePaper,
                GetPaperRect(m_look, side).GetPosition());
}

void CoverSpreads::DrawFace(wxDC& dc, int part) const
{
    const auto [side, place] = GetPlace(part);
    const bool printed = GetFaceLook(m_look, side, place).printed;
    const wxRect rect = GetFaceRect(m_look, side, place);
    DrawPicture(dc, GetFacePicture(side, place, printed), rect.GetPosition());
    if (part != GetHovered()) return;
    dc.SetPen(wxPen(kBookletBlue, 2));
    dc.SetBrush(*wxTRANSPARENT_BRUSH);
    // The pen is two wide, and without the deflation the frame would spill over the edge of the
    // face.
    dc.DrawRectangle(wxRect(rect).Deflate(1));
}

/// In the middle of what is printed on the face, which is left free for it.
void CoverSpreads::DrawPage(wxDC& dc, int part) const
{
    const auto [side, place] = GetPlace(part);
    wxRect rect = GetFaceRect(m_look, side, place);
    if (side == CoverSide::Inside && place != CoverPlace::Spine) {
        // The pages cover the face near the spine.
        const int shift = place == CoverPlace::First ? -kInnerPrintShift : kInnerPrintShift;
        rect.Offset(m_look.edge == BindingEdge::Top ? wxPoint(0, shift) : wxPoint(shift, 0));
    }
    dc.SetFont(UIFontOfSize(kPageFontSize, wxFONTWEIGHT_BOLD));
    dc.SetTextForeground(kBookletBlue);
    dc.DrawLabel(GetFaceLook(m_look, side, place).page, rect, wxALIGN_CENTER);
}

void CoverSpreads::DrawCaption(wxDC& dc, CoverSide side) const
{
    // First and last together span the spine as well, so the caption is centered under the whole
    // spread.
    wxRect spread = GetFaceRect(m_look, side, CoverPlace::First);
    spread.Union(GetFaceRect(m_look, side, CoverPlace::Last));
    const int height = GetCharHeight();
    dc.SetFont(GetFont());
    dc.SetTextForeground(*wxBLACK);
    // Measured from the bottom of the window, where DoGetBestSize has reserved the height of this
    // line.
    dc.DrawLabel(GetSideName(side), {spread.x, GetClientSize().y - height, spread.width, height},
                 wxALIGN_CENTER);
}
