/*
 * Converts ranges from and to text and splits overlapping ones into pieces. Both splitting methods
 * first take the common part, whose minimum exceeds its maximum when the ranges do not overlap,
 * and then build the pieces that lie beside it.
 */
#include "VyxRange.h"

#include "StrFmt.h"

#include <algorithm>

namespace
{
uint64_t Hundredths(const wxString& text)
{
    constexpr double kTooLarge = 18446744073709551616.0;  // 2^64
    double number = 0;
    StrFmt::GetNumber(text, number);
    // The half rounds to the nearest: 0.29 * 100 comes out just below 29 and would be cut to 28.
    // Negative numbers, NaN and those from 2^64 on give 0 instead of an undefined conversion.
    const double hundredths = number * 100 + 0.5;
    return hundredths > 0 && hundredths < kTooLarge ? static_cast<uint64_t>(hundredths) : 0;
}

VYXRANGE CommonPart(const VYXRANGE& a, const VYXRANGE& b)
{
    return {std::max(a.minimum, b.minimum), std::min(a.maximum, b.maximum)};
}
}  // namespace

void VYXRANGE::SetRange(const wxString& text)
{
    const size_t blank = text.find(' ');
    minimum = Hundredths(text.substr(0, blank));
    if (blank != wxString::npos) maximum = Hundredths(text.substr(blank + 1));
}

String VYXRANGE::GetRange() const
{
    return wxString::Format("%0.2f %0.2f", minimum / 100.0, maximum / 100.0);
}

std::vector<VYXRANGE> VYXRANGE::Exclude(const VYXRANGE& other) const
{
    const VYXRANGE common = CommonPart(*this, other);
    if (common.minimum > common.maximum) return {};

    std::vector<VYXRANGE> pieces;
    // {1, 10} without {4, 6} gives {1, 3} and {7, 10}. The comparisons also keep - 1 and + 1 from
    // wrapping round.
    if (minimum < common.minimum) pieces.emplace_back(minimum, common.minimum - 1);
    if (common.maximum < maximum) pieces.emplace_back(common.maximum + 1, maximum);
    return pieces;
}

std::vector<VYXRANGE> VYXRANGE::Include(const VYXRANGE& other) const
{
    const VYXRANGE common = CommonPart(*this, other);
    if (common.minimum > common.maximum) return {};

    const uint64_t first = std::min(minimum, other.minimum);
    const uint64_t last = std::max(maximum, other.maximum);
    std::vector<VYXRANGE> pieces;
    // {1, 5} and {3, 9} give {1, 2}, {3, 5} and {6, 9}.
    if (first < common.minimum) pieces.emplace_back(first, common.minimum - 1);
    pieces.push_back(common);
    if (common.maximum < last) pieces.emplace_back(common.maximum + 1, last);
    return pieces;
}
