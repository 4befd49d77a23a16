// The faces of a cover: which page of the document lies on each, and where each lies in the opened cover. No
// window is involved.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/jpmanager/rules/BookletCover.h"

#include <array>

#include <wx/string.h>

/// By CoverFace. Of a spread, the inside front stands for the whole inside.
using CoverFaces = std::array<bool, 6>;

struct CoverLook {
    BindingEdge edge = BindingEdge::Left;
    /// A wrap cover has a spine.
    bool hasSpine = false;
    CoverContent content = CoverContent::Separate;
    CoverFaces printed{};
    /// A click on the face does something.
    CoverFaces canSwitch{};

    bool Has(CoverFace face) const { return printed[static_cast<int>(face)]; }
    bool CanSwitch(CoverFace face) const { return canSwitch[static_cast<int>(face)]; }
    /// The last page of the document is printed there.
    bool HasSpinePage() const { return hasSpine && Has(CoverFace::OutsideSpine); }
};

enum class CoverSide { Outside, Inside };
/// From left to right, or from top to bottom when the binding is at the top.
enum class CoverPlace { First, Spine, Last };

struct FaceLook {
    /// The face that a click on this place switches.
    CoverFace face;
    bool printed;
    /// "1", "N-1"; empty for none.
    wxString page;
    /// A click does something.
    bool live;
};

FaceLook GetFaceLook(const CoverLook& cover, CoverSide side, CoverPlace place);

// The texts beside the settings of the cover: "Page 1, 2", in the user's language; empty for none.
wxString GetFrontCoverPages(const CoverLook& cover);
wxString GetBackCoverPages(const CoverLook& cover);
wxString GetSpreadPages(const CoverLook& cover);
