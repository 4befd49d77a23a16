// The lengths of a perfect-bound book, in points. A width runs along the spine and a height across it; the
// cover is one sheet that wraps around the body and the spine.
#pragma once

#include <algorithm>

/// In the order in which changes are reported.
enum class BookField {
    HeadTrim,
    FaceTrim,  ///< opposite the spine
    FootTrim,
    Spine,
    FinishWidth,
    FinishHeight,
    BodyWidth,
    BodyHeight,
    CoverWidth,
    CoverHeight
};

inline constexpr BookField kBookFields[] = {
    BookField::HeadTrim,    BookField::FaceTrim,     BookField::FootTrim,  BookField::Spine,
    BookField::FinishWidth, BookField::FinishHeight, BookField::BodyWidth, BookField::BodyHeight,
    BookField::CoverWidth,  BookField::CoverHeight};

/// One `T` for each field.
template <typename T>
struct BookOf {
    T headTrim{};
    T faceTrim{};
    T footTrim{};
    T spine{};
    T finishWidth{};
    T finishHeight{};
    T bodyWidth{};
    T bodyHeight{};
    T coverWidth{};
    T coverHeight{};

    T& operator[](BookField field) { return this->*kMembers[static_cast<int>(field)]; }
    const T& operator[](BookField field) const { return this->*kMembers[static_cast<int>(field)]; }

private:
    static constexpr T BookOf::*kMembers[] = {
        &BookOf::headTrim,    &BookOf::faceTrim,     &BookOf::footTrim,  &BookOf::spine,
        &BookOf::finishWidth, &BookOf::finishHeight, &BookOf::bodyWidth, &BookOf::bodyHeight,
        &BookOf::coverWidth,  &BookOf::coverHeight};
};

struct LengthRange {
    double low = 0;
    double high = 0;

    /// With a hundredth of a point to spare.
    bool Contains(double length) const { return length > low - 0.01 && length < high + 0.01; }
    double Clamp(double length) const { return std::max(low, std::min(length, high)); }
};

inline LengthRange operator+(const LengthRange& a, const LengthRange& b)
{
    return {a.low + b.low, a.high + b.high};
}

/// Empty (its low end above the high one) where the two don't meet.
inline LengthRange Intersect(const LengthRange& a, const LengthRange& b)
{
    return {std::max(a.low, b.low), std::min(a.high, b.high)};
}

/// `wanted` where it meets `given`.
inline LengthRange Narrow(const LengthRange& given, const LengthRange& wanted)
{
    const LengthRange both = Intersect(given, wanted);
    return both.low <= both.high + 0.01 ? both : given;
}
