// Which papers the binder takes for the body and the cover of a book, and why it refuses others.
#pragma once

#include "PaperNames.h"
#include "TrimmedBook.h"

#include <optional>

enum class PaperKind { Body, Cover };
enum class PaperFault { None, AspectRatio, Orientation, OutOfRange };

/// The sizes that would fit; `initial` is the one to prefer.
struct PaperRequest {
    FinisherLimits::Length width;
    FinisherLimits::Length height;
};

/// The sides as the book names them.
PaperSize Orient(const NamedPaper& paper, bool shortEdgeAtSpine);

/// Nothing for a cover while there is no body.
std::optional<PaperRequest> GetPaperRequest(const TrimmedBook& book, PaperKind kind);
/// `anySize`: only the printer's own limits count.
PaperFault CheckPaper(const TrimmedBook& book, PaperKind kind, const PaperSize& size, bool anySize);

struct FinishRanges {
    LengthRange width;
    LengthRange height;
};
/// The finish sizes for which the body has a size and proportions that the binder takes.
FinishRanges getFinishSizeRangeWithAspectRatio(const TrimmedBook& book);
/// With these trims: that at both ends of the spine together, and that opposite it.
FinishRanges getFinishSizeRangeWithAspectRatio(const FinisherLimits& limits, const PaperSize& finish,
                                               const PaperSize& trims);

/// The paper that is left at the finish size when the trims are cut off. With `wrapped`, the cover lies on
/// both sides of the body before it is cut; otherwise its back already has the finish size.
PaperSize finishToPaper(const BookOf<double>& lengths, PaperKind kind, bool wrapped);
/// One side of that paper, with the book's lengths or with the least or greatest that they may become. The
/// spine stays as it is.
enum class PaperSide { Width, Height };
enum class LengthChoice { Current, Low, High };
double finishToPaper(const TrimmedBook& book, PaperKind kind, bool wrapped, PaperSide side,
                     LengthChoice choice);
