// What a perfect binder can do, as its printer's description states it.
#pragma once

#include "BookLengths.h"

struct FinisherLimits {
    struct Length : LengthRange {
        double initial = 0;
    };
    /// The edge that a paper must be fed with.
    enum Feed { kLongEdge, kShortEdge, kEitherEdge };

    /// Before `Complete`, a length without limits has -1 for both.
    BookOf<Length> lengths = GetUsualLengths();
    /// Cuts head, foot and face of the cover and the body together; otherwise only the face.
    bool trimsCoverAndBody = true;
    Feed bodyFeed = kEitherEdge;
    Feed coverFeed = kShortEdge;
    /// Width to height of the body paper; a high end of 0 stands for no limit.
    LengthRange bodyRatio;
    /// Without trims, and with the face trimmed only, the cover must be as wide as the body.
    bool sameWidthUntrimmed = true;
    bool sameWidthFaceTrimmed = true;
    /// Lifts `sameWidthUntrimmed`.
    bool largerCoverUntrimmed = false;
    bool equalHeadFoot = false;

    /// False when the default of a length contradicts its range on both sides.
    bool AreSound() const;
    /// Replaces limits that are missing or make no sense, and takes those of trims that are never cut as 0.
    void Complete();

    /// What can be cut off a paper's width; nothing when head and foot stay as they are.
    LengthRange GetWidthTrims(bool trimsHeadAndFoot) const;

private:
    static BookOf<Length> GetUsualLengths();
};

/// The limits, or the fallback where they make no sense. With `fixDefault`, a default outside them moves to
/// the lower one.
FinisherLimits::Length fixData(const FinisherLimits::Length& length, bool fixDefault,
                               const LengthRange& fallback);

/// The value to set beside such limits; one that is not set lies beyond every limit.
enum class StartValue { Zero, Low, Initial, NotSet };
double GetStartValue(const FinisherLimits::Length& fixed, StartValue start);
