/*
 * Works out from a CoverLook which face lies at a place of the opened cover and which page of the
 * document it carries. GetFaceLook does so for one place, in a different way for each kind of
 * content, while the three functions at the end write the same numbering as text. Nothing is kept
 * between calls, so the numbers follow from the look alone.
 */
#include "CoverFaces.h"

#include "jp/core/UILanguageManager.h"

namespace
{
CoverFace FindFace(const CoverLook& cover, CoverSide side, CoverPlace place)
{
    const bool outside = side == CoverSide::Outside;
    if (place == CoverPlace::Spine) return outside ? CoverFace::OutsideSpine : CoverFace::InsideSpine;
    // Seen from outside, the front of a book that opens to the left lies right of the spine.
    const bool opensRight = cover.edge == BindingEdge::Right;
    // Bound at the left and seen from outside, the first place gives true == false, the back; from
    // inside it gives true == true, the front. A binding at the top counts like one at the left.
    const bool isFront = (place == CoverPlace::First) == (outside == opensRight);
    if (outside) return isFront ? CoverFace::OutsideFront : CoverFace::OutsideBack;
    return isFront ? CoverFace::InsideFront : CoverFace::InsideBack;
}

/// The n-th page from the end of the document.
wxString FromEnd(int n)
{
    return n == 0 ? wxString("N") : wxString::Format("N-%d", n);
}

wxString GetPage(const CoverLook& cover, CoverFace face)
{
    // Counted from the end, the spine comes last, then the outside back, then the inside back.
    // With all three printed they are N, N-1 and N-2; without a spine page the two backs are N and
    // N-1.
    const int spine = cover.HasSpinePage();
    switch (face) {
        case CoverFace::OutsideFront:
            return "1";
        case CoverFace::InsideFront:
            return cover.Has(CoverFace::OutsideFront) ? "2" : "1";
        case CoverFace::OutsideSpine:
            return FromEnd(0);
        case CoverFace::OutsideBack:
            return FromEnd(spine);
        case CoverFace::InsideBack:
            return FromEnd(spine + cover.Has(CoverFace::OutsideBack));
        case CoverFace::InsideSpine:
            break;
    }
    return {};
}

/// One page lies across the outside of the cover, and perhaps another across its inside.
FaceLook GetSpreadLook(const CoverLook& cover, CoverSide side, CoverPlace place)
{
    const bool isSpine = place == CoverPlace::Spine;
    if (side == CoverSide::Outside)
        return {FindFace(cover, side, place), true, isSpine ? wxString() : wxString("1"), false};
    // The whole inside answers as InsideFront, so a click on any of its places switches the same
    // flag.
    const bool printed = cover.Has(CoverFace::InsideFront);
    return {CoverFace::InsideFront, printed, printed && !isSpine ? wxString("2") : wxString(),
            cover.CanSwitch(CoverFace::InsideFront)};
}

wxString WithPage(const wxString& numbers)
{
    return numbers.empty() ? wxString() : UILanguageManager::Localize(L"Page") + " " + numbers;
}
}  // namespace

FaceLook GetFaceLook(const CoverLook& cover, CoverSide side, CoverPlace place)
{
    if (cover.content == CoverContent::Spread) return GetSpreadLook(cover, side, place);
    const CoverFace face = FindFace(cover, side, place);
    if (cover.content == CoverContent::PrePrinted) {
        const bool isSpine = place == CoverPlace::Spine;
        return {face, true, isSpine ? wxString() : UILanguageManager::Localize(L"Insert"), false};
    }
    // The inner spine never counts as printed, whatever its flag says.
    const bool printed = cover.Has(face) && face != CoverFace::InsideSpine;
    return {face, printed, printed ? GetPage(cover, face) : wxString(), cover.CanSwitch(face)};
}

wxString GetFrontCoverPages(const CoverLook& cover)
{
    if (cover.content != CoverContent::Separate) return {};
    const int faces = cover.Has(CoverFace::OutsideFront) + cover.Has(CoverFace::InsideFront);
    // A single printed face gets page 1, be it the outside or the inside, just as in GetPage.
    return WithPage(faces == 0 ? "" : faces == 1 ? "1" : "1, 2");
}

wxString GetBackCoverPages(const CoverLook& cover)
{
    if (cover.content != CoverContent::Separate) return {};
    const int faces = cover.Has(CoverFace::OutsideBack) + cover.Has(CoverFace::InsideBack);
    const int spine = cover.HasSpinePage();
    if (faces == 0) return {};
    // With a spine page, two faces give "N-2, N-1", as N itself is on the spine.
    return WithPage(faces == 1 ? FromEnd(spine) : FromEnd(spine + 1) + ", " + FromEnd(spine));
}

wxString GetSpreadPages(const CoverLook& cover)
{
    if (cover.content != CoverContent::Spread) return {};
    return WithPage(cover.Has(CoverFace::InsideFront) ? "1, 2" : "1");
}
