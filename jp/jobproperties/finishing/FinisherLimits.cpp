/*
 * Supplies the usual limits of a binder and repairs those that a printer's description states.
 * AreSound is meant for the limits as read, Complete for afterwards: it mends each range by itself
 * and then picks a finish size that suits both finish ranges.
 */
#include "FinisherLimits.h"

#include "jp/core/Lists.h"

namespace
{
using Length = FinisherLimits::Length;

/// 10 meters.
constexpr double kNoLimit = 28346.456692913383;
constexpr Length kNotStated{-1, -1, -1};

// A range that fixData has opened ends at kNoLimit and would contain it, so that value is ruled
// out separately.
bool Has(const Length& length, double value)
{
    return value < kNoLimit && length.Contains(value);
}

/// A finish size to begin with: the printer's own, or else a usual one.
void ChooseFinish(Length& width, Length& height)
{
    // The candidates are copies, so the printer's own values survive the overwriting in the loop.
    // Width and height must fit as a pair; if no pair does, the last one stays.
    const struct {
        double width;
        double height;
    } candidates[] = {{width.initial, height.initial}, {width.low, height.low}, {705, 496}, {792, 612}};
    for (const auto& candidate : candidates) {
        width.initial = candidate.width;
        height.initial = candidate.height;
        if (Has(width, candidate.width) && Has(height, candidate.height)) return;
    }
}
}  // namespace

BookOf<Length> FinisherLimits::GetUsualLengths()
{
    // In the order low, high, default.
    constexpr Length trim{14, 141.7, 18};
    BookOf<Length> usual;
    usual.headTrim = usual.faceTrim = usual.footTrim = trim;
    usual.spine = {17, 141.7, 36};
    usual.finishWidth = {96, 2850, 792};
    usual.finishHeight = {98, 4240, 612};
    usual.bodyWidth = usual.bodyHeight = usual.coverWidth = usual.coverHeight = kNotStated;
    return usual;
}

bool FinisherLimits::AreSound() const
{
    // Both hold only for a reversed range with the default between its ends, such as low 100, high
    // 50, default 70. A default beyond just one end passes.
    return !AnyOf(kBookFields, [this](BookField field) {
        const Length& length = lengths[field];
        return length.initial < length.low && length.high < length.initial;
    });
}

// {-1, -1, -1} becomes the fallback with its low end as default. {17, 141.7, 10} keeps its range,
// and with `fixDefault` its default becomes 17.
Length fixData(const Length& length, bool fixDefault, const LengthRange& fallback)
{
    if (length.low < 0 || length.high <= length.low) return {fallback, fallback.low};
    Length fixed = length;
    if (fixDefault && !fixed.Contains(fixed.initial)) fixed.initial = fixed.low;
    return fixed;
}

double GetStartValue(const Length& fixed, StartValue start)
{
    constexpr double kNotSet = 5e6;
    // Indexed by StartValue, so the order must follow that enum.
    const double values[] = {0, fixed.low, fixed.initial, kNotSet};
    return values[static_cast<int>(start)];
}

void FinisherLimits::Complete()
{
    for (const BookField field : kBookFields) {
        Length& length = lengths[field];
        const bool isAtAnEnd = field == BookField::HeadTrim || field == BookField::FootTrim;
        if (isAtAnEnd || field == BookField::FaceTrim) {
            // The face is cut by every binder, head and foot only together with the cover. Unlike
            // the other lengths, a trim may have equal ends, which fix it to one value.
            const bool cut = trimsCoverAndBody || !isAtAnEnd;
            if (!cut || length.low < 0 || length.high < length.low) length = {};
        } else {
            length = fixData(length, field == BookField::Spine, {0, kNoLimit});
        }
    }
    // Needs both finish ranges mended, so it follows the loop.
    ChooseFinish(lengths.finishWidth, lengths.finishHeight);
}

LengthRange FinisherLimits::GetWidthTrims(bool trimsHeadAndFoot) const
{
    // Head and foot lie along the spine, as the width does: two trims of 14 to 141.7 take off 28
    // to 283.4.
    return trimsHeadAndFoot ? lengths.headTrim + lengths.footTrim : LengthRange();
}
