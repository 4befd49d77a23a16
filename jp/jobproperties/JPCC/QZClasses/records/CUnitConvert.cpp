/*
 * Converts whole-number lengths between points, millimeters and inches. ConvertUnits looks up a
 * pair of unit names in a table and calls the function found there with the rounding step. Each of
 * these works in floating point and leaves the return to a whole number to AdjustValue.
 */
#include "CUnitConvert.h"

#include <limits>

namespace
{
constexpr double kPointsPerInch = 72;
constexpr double kMMPerInch = 25.4;

struct Conversion {
    const wchar_t* from;
    const wchar_t* to;
    long (*convert)(long value, double step);
};

// Each direction needs its own row, as ConvertUnits compares from and to exactly, with case.
constexpr Conversion kConversions[] = {
    {L"Point", L"MM", CUnitConvert::PointsToMM},       {L"Point", L"Inch", CUnitConvert::PointsToInches},
    {L"MM", L"Point", CUnitConvert::MMToPoints},       {L"MM", L"Inch", CUnitConvert::MMToInches},
    {L"Inch", L"Point", CUnitConvert::InchesToPoints}, {L"Inch", L"MM", CUnitConvert::InchesToMM},
};
}  // namespace

long CUnitConvert::ConvertUnits(long value, const String& from, const String& to)
{
    for (const Conversion& row : kConversions)
        if (from == row.from && to == row.to) return row.convert(value, kRounding);
    return value;
}

long CUnitConvert::AdjustValue(double value, double step)
{
    // With a step of 0.5, 2.5 becomes 3.0 and -2.5 becomes -3.0. Zero gets no step, so that no
    // step can make a length out of nothing.
    const double adjusted = value > 0 ? value + step : value < 0 ? value - step : value;
    // A description may hold any number; beyond a long the conversion would be undefined.
    constexpr double kLimit = 9.2e18;
    if (adjusted >= kLimit) return std::numeric_limits<long>::max();
    if (adjusted <= -kLimit) return std::numeric_limits<long>::min();
    return static_cast<long>(adjusted);
}

long CUnitConvert::PointsToInches(long value, double step)
{
    return AdjustValue(value / kPointsPerInch, step);
}

long CUnitConvert::PointsToMM(long value, double step)
{
    // The constants are doubles, so nothing is cut off on the way: 612 gives 8.5, then 215.9, and
    // with a step of 0.5 the result is 216.
    return AdjustValue(value / kPointsPerInch * kMMPerInch, step);
}

long CUnitConvert::MMToPoints(long value, double step)
{
    return AdjustValue(value / kMMPerInch * kPointsPerInch, step);
}

long CUnitConvert::MMToInches(long value, double step)
{
    return AdjustValue(value / kMMPerInch, step);
}

long CUnitConvert::InchesToPoints(long value, double step)
{
    return AdjustValue(value * kPointsPerInch, step);
}

long CUnitConvert::InchesToMM(long value, double step)
{
    return AdjustValue(value * kMMPerInch, step);
}
