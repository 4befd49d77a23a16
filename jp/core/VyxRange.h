// The {minimum, maximum} pair in which size ranges, sizes and page ranges travel.
#pragma once

#include "String.h"

#include <cstdint>
#include <vector>

/// Both bounds are inclusive. As a size range (or a size: width, height) it holds hundredths of a point; as a
/// page range plain page or sheet numbers.
struct VYXRANGE {
    uint64_t minimum = 0;
    uint64_t maximum = 0;

    VYXRANGE() = default;
    VYXRANGE(uint64_t minimum, uint64_t maximum) : minimum(minimum), maximum(maximum) {}

    bool operator==(const VYXRANGE& other) const
    {
        return minimum == other.minimum && maximum == other.maximum;
    }
    bool operator!=(const VYXRANGE& other) const { return !(*this == other); }

    bool Contains(uint64_t number) const { return minimum <= number && number <= maximum; }
    /// Of a size: width and height exchanged.
    VYXRANGE Turned() const { return {maximum, minimum}; }

    /// "612 792" gives {61200, 79200}; without a blank only the minimum is set.
    void SetRange(const wxString& text);
    /// "612.00 792.00".
    String GetRange() const;

    /// What is left of this range without the other: nothing, one or two pieces; nothing without overlap.
    std::vector<VYXRANGE> Exclude(const VYXRANGE& other) const;
    /// The union of two overlapping ranges, cut at the bounds of the common part; nothing without overlap.
    std::vector<VYXRANGE> Include(const VYXRANGE& other) const;
};
