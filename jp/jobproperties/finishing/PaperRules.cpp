/*
 * Works out which papers fit the present state of a TrimmedBook, and judges a given paper against
 * that. Width runs along the spine, where head and foot are cut, and height runs away from it,
 * where the face is cut. Paper ranges are built outward from the finish size by adding trims and,
 * for a cover, a second panel and the spine; the finish ranges go the other way, from papers
 * inward. The book is only read, so a result holds until its next edit.
 */
#include "PaperRules.h"

#include <cmath>

namespace
{
/// Papers are measured in whole points; this is how far the corner of one may lie from where it should.
constexpr double kPaperTolerance = 1.414;

using Length = FinisherLimits::Length;

/// Within the paper's limits, with the preferred size inside.
Length Limit(const LengthRange& range, double preferred, const LengthRange& limits)
{
    Length length{Intersect(range, limits), 0};
    length.initial = length.Clamp(preferred);
    return length;
}

// The slack lets papers in whole points match an exact size: a range of just 595.28 takes 594 to
// 596, but not 597.
bool IsAbout(const LengthRange& range, double length)
{
    return length > range.low - kPaperTolerance && length < range.high + kPaperTolerance;
}

PaperRequest GetBodyRequest(const TrimmedBook& book)
{
    const BookOf<Length>& limits = book.GetLimits().lengths;
    const TrimEntry entry = book.GetEntry();
    const double finishWidth = book.Get(BookField::FinishWidth);
    const double finishHeight = book.Get(BookField::FinishHeight);

    LengthRange width = limits.finishWidth;
    LengthRange height = limits.finishHeight;
    if (entry == TrimEntry::ByFinish) {
        // An asked finish size leaves only the trims to vary. A finish width of 595 with width
        // trims of 18 to 72 asks for a body 613 to 667 wide, and 613 is preferred.
        width = {finishWidth, finishWidth};
        height = {finishHeight, finishHeight};
    }
    if (entry != TrimEntry::None) {
        width = width + book.GetLimits().GetWidthTrims(book.TrimsHeadAndFoot());
        height = height + limits.faceTrim;
    }
    // With entered values and no cut at head and foot, the present finish width is the preferred
    // paper width. In the other cases the narrowest paper is preferred.
    const bool keepsWidth = entry == TrimEntry::ByValue && !book.TrimsHeadAndFoot();
    return {Limit(width, keepsWidth ? finishWidth : width.low, limits.bodyWidth),
            Limit(height, height.low, limits.bodyHeight)};
}

/// The cover of a book whose head and foot stay as they are.
Length GetUntrimmedCoverWidth(const TrimmedBook& book)
{
    const FinisherLimits& printer = book.GetLimits();
    const LengthRange& limits = printer.lengths.coverWidth;
    const double body = book.Get(BookField::BodyWidth);
    // Some printers take only a cover exactly as wide as the body; otherwise it may be wider, up
    // to the printer's limit. The second flag counts only for a trimmed book whose face alone is
    // cut, so an untrimmed book depends on the first pair.
    const bool sameWidth =
        (printer.sameWidthUntrimmed && !printer.largerCoverUntrimmed) ||
        (printer.sameWidthFaceTrimmed && book.HasFaceTrimOnly() && book.GetEntry() != TrimEntry::None);
    return Limit({body, sameWidth ? body : limits.high}, body, limits);
}

/// Covers whose front is as high as the body's paper in `fronts`.
LengthRange WrapAround(const TrimmedBook& book, const LengthRange& fronts)
{
    const double spine = book.Get(BookField::Spine);
    const double finish = book.Get(BookField::FinishHeight);
    // A cover is front, spine and back. When cover and body are cut together, the back varies like
    // the front; otherwise it has the finish height already. Fronts of 800 to 820, a spine of 10
    // and a finish height of 790 give 1610 to 1650 in the first case and 1600 to 1620 in the
    // second.
    const LengthRange backs = book.GetLimits().trimsCoverAndBody ? fronts : LengthRange{finish, finish};
    return fronts + backs + LengthRange{spine, spine};
}

// Needs a book that has its body, as the ranges start from the body's width and height;
// GetPaperRequest sees to that.
PaperRequest GetCoverRequest(const TrimmedBook& book)
{
    const BookOf<Length>& limits = book.GetLimits().lengths;
    const LengthRange widthTrims = book.GetLimits().GetWidthTrims(true);
    const PaperSize body{book.Get(BookField::BodyWidth), book.Get(BookField::BodyHeight)};
    // The height that just covers both sides of the body and the spine. It is the preferred one
    // unless a finish size was asked for.
    const double wrapped = 2 * body.height + book.Get(BookField::Spine);
    const TrimEntry entry = book.GetEntry();
    // With nothing to cut, the cover need not reach round the whole body. For a body 800 high and
    // a spine of 10, heights from 1200 are taken and 1610 is preferred.
    if (entry == TrimEntry::None)
        return {GetUntrimmedCoverWidth(book),
                Limit({1.5 * body.height, limits.coverHeight.high}, wrapped, limits.coverHeight)};
    if (entry == TrimEntry::ByFinish) {
        const double finish = book.Get(BookField::FinishHeight);
        const LengthRange height = WrapAround(book, LengthRange{finish, finish} + limits.faceTrim);
        // A wider cover could not be brought down to the finish width even with the greatest trims
        // at head and foot.
        const double widest = book.Get(BookField::FinishWidth) + widthTrims.high;
        return {Limit({body.width, widest}, body.width, limits.coverWidth),
                Limit(height, height.low, limits.coverHeight)};
    }

    // Body and cover are cut at once, so both must reach a common finish size.
    const LengthRange fronts = Intersect(limits.finishHeight, {body.height - limits.faceTrim.high,
                                                               body.height - limits.faceTrim.low}) +
                               limits.faceTrim;
    // Taking the face trims off the body and adding them again widens the range on purpose of a
    // shared finish: a body 850 high with trims of 10 to 40 reaches 810 to 840, so fronts of 820
    // to 880 can be cut to one of these sizes, as far as the finish limits allow them.
    const Length height = Limit(WrapAround(book, fronts), wrapped, limits.coverHeight);
    if (entry == TrimEntry::ByValue && !book.TrimsHeadAndFoot())
        return {GetUntrimmedCoverWidth(book), height};
    // If the body is cut together with the cover, the finish can be no wider than the body less
    // its least trims. A body of 620 with trims of 20 to 60 gives at most 600, and thus a cover of
    // at most 660.
    const double finish = book.GetLimits().trimsCoverAndBody
                              ? std::min(limits.finishWidth.high, body.width - widthTrims.low)
                              : limits.finishWidth.high;
    const double widest = finish + widthTrims.high;
    return {Limit({body.width, widest}, body.width, limits.coverWidth), height};
}

/// The finish sizes that any of the papers can be cut to.
LengthRange CutTo(const LengthRange& finish, const LengthRange& papers, const LengthRange& trims)
{
    // The smallest paper with the greatest trims gives the lower end: papers of 500 to 900 and
    // trims of 10 to 40 give 460 to 890.
    return Intersect(finish, {papers.low - trims.high, papers.high - trims.low});
}

/// Compared in hundredths.
bool HasGoodRatio(const FinisherLimits& limits, const PaperSize& body)
{
    // Proportions matter only where cover and body are cut together. The test of the height also
    // keeps the division below from a height of zero.
    if (!limits.trimsCoverAndBody || body.height < 0.01) return true;
    const long ratio = std::lround(body.width / body.height * 100);
    // The upper limit counts only when it is above zero. A body of 850 by 600 has 1.4167, which is
    // compared as 142.
    return ratio >= std::lround(limits.bodyRatio.low * 100) &&
           (limits.bodyRatio.high <= 0 || ratio <= std::lround(limits.bodyRatio.high * 100));
}
}  // namespace

PaperSize Orient(const NamedPaper& paper, bool shortEdgeAtSpine)
{
    // The order in which the sides came does not matter: 842 by 595 with the short edge at the
    // spine becomes a width of 595 and a height of 842.
    const auto [shorter, longer] = std::minmax(paper.width, paper.height);
    return shortEdgeAtSpine ? PaperSize{shorter, longer} : PaperSize{longer, shorter};
}

std::optional<PaperRequest> GetPaperRequest(const TrimmedBook& book, PaperKind kind)
{
    if (kind == PaperKind::Body) return GetBodyRequest(book);
    return book.HasBody() ? std::optional(GetCoverRequest(book)) : std::nullopt;
}

// Expects the sides as Orient gives them. The checks run from size to proportions to feed and the
// first failure is returned, so a body that fails both of the last two is reported as AspectRatio.
PaperFault CheckPaper(const TrimmedBook& book, PaperKind kind, const PaperSize& size, bool anySize)
{
    const FinisherLimits& limits = book.GetLimits();
    const bool isBody = kind == PaperKind::Body;
    const auto fits = [&size](const LengthRange& width, const LengthRange& height) {
        return IsAbout(width, size.width) && IsAbout(height, size.height);
    };
    if (!fits(limits.lengths[isBody ? BookField::BodyWidth : BookField::CoverWidth],
              limits.lengths[isBody ? BookField::BodyHeight : BookField::CoverHeight]))
        return PaperFault::OutOfRange;
    const std::optional<PaperRequest> request = anySize ? std::nullopt : GetPaperRequest(book, kind);
    // There is no request with `anySize`, nor for a cover before its body; then the printer's
    // limits above are the only test of size.
    if (request && !fits(request->width, request->height)) return PaperFault::OutOfRange;
    if (isBody && !HasGoodRatio(limits, size)) return PaperFault::AspectRatio;

    const FinisherLimits::Feed feed = isBody ? limits.bodyFeed : limits.coverFeed;
    // The width lies at the spine, so a short edge feed refuses a width greater than the height. A
    // square paper passes either way, and other feeds are not checked.
    const bool wrong = feed == FinisherLimits::kShortEdge  ? size.width > size.height
                       : feed == FinisherLimits::kLongEdge ? size.width < size.height
                                                           : false;
    return wrong ? PaperFault::Orientation : PaperFault::None;
}

FinishRanges getFinishSizeRangeWithAspectRatio(const TrimmedBook& book)
{
    // The body's own trims are used because, added to the finish size, they must give the body,
    // whose proportions are limited.
    return getFinishSizeRangeWithAspectRatio(
        book.GetLimits(), {book.Get(BookField::FinishWidth), book.Get(BookField::FinishHeight)},
        {book.GetBodyTrim(BookField::HeadTrim) + book.GetBodyTrim(BookField::FootTrim),
         book.GetBodyTrim(BookField::FaceTrim)});
}

FinishRanges getFinishSizeRangeWithAspectRatio(const FinisherLimits& limits, const PaperSize& finish,
                                               const PaperSize& trims)
{
    const BookOf<Length>& lengths = limits.lengths;
    const LengthRange& ratio = limits.bodyRatio;
    const FinishRanges ranges{
        CutTo(lengths.finishWidth, lengths.bodyWidth, limits.GetWidthTrims(limits.trimsCoverAndBody)),
        CutTo(lengths.finishHeight, lengths.bodyHeight, lengths.faceTrim)};
    // The ratio is left out when its limits are unset or almost equal, or when the present finish
    // size is outside the printer's limits. The ranges then follow from the paper sizes alone.
    if (ratio.low < 0.01 || ratio.high < ratio.low + 0.01 || !lengths.finishWidth.Contains(finish.width) ||
        !lengths.finishHeight.Contains(finish.height))
        return ranges;

    // Where no length goes with the other side, that one has to change first.
    const PaperSize body{finish.width + trims.width, finish.height + trims.height};
    // Each side is limited by the present length of the other. A body 600 high with ratios of 1.2
    // to 1.5 may be 720 to 900 wide, so with width trims of 30 the finish width is 690 to 870. For
    // the height the ratio divides, so its upper limit gives the lower end.
    return {
        Narrow(ranges.width, {body.height * ratio.low - trims.width, body.height * ratio.high - trims.width}),
        Narrow(ranges.height,
               {body.width / ratio.high - trims.height, body.width / ratio.low - trims.height})};
}

PaperSize finishToPaper(const BookOf<double>& lengths, PaperKind kind, bool wrapped)
{
    const PaperSize body{lengths.finishWidth + lengths.headTrim + lengths.footTrim,
                         lengths.finishHeight + lengths.faceTrim};
    if (kind == PaperKind::Body) return body;
    // With a finish height of 800, a face trim of 10 and a spine of 5, a wrapped cover is 1625
    // high and one with a finished back 1615.
    return {body.width, body.height + (wrapped ? body.height : lengths.finishHeight) + lengths.spine};
}

double finishToPaper(const TrimmedBook& book, PaperKind kind, bool wrapped, PaperSide side,
                     LengthChoice choice)
{
    // For Low and High each length is taken at the end of its own range, without regard to the
    // others.
    const auto get = [&](BookField field) {
        if (choice == LengthChoice::Current) return book.Get(field);
        const LengthRange range = book.GetRange(field);
        return choice == LengthChoice::Low ? range.low : range.high;
    };
    BookOf<double> lengths;
    // A trim below zero counts as none, so it can't make the paper smaller than the finish size.
    for (const BookField trim : {BookField::HeadTrim, BookField::FaceTrim, BookField::FootTrim})
        lengths[trim] = std::max(0.0, get(trim));
    lengths.finishWidth = get(BookField::FinishWidth);
    lengths.finishHeight = get(BookField::FinishHeight);
    lengths.spine = book.Get(BookField::Spine);
    const PaperSize paper = finishToPaper(lengths, kind, wrapped);
    return side == PaperSide::Width ? paper.width : paper.height;
}
