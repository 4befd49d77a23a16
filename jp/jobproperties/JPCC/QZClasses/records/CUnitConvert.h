// Lengths in points, millimeters and inches. Values are whole numbers, usually hundredths of their unit.
#pragma once

#include "jp/core/String.h"

class CUnitConvert
{
public:
    /// The step that rounds half away from zero.
    static constexpr double kRounding = 0.5;

    /// Units are "Point", "MM" and "Inch"; a value between other or equal units stays as it is. Rounds half
    /// away from zero.
    static long ConvertUnits(long value, const String& from, const String& to);

    /// The value moved away from zero by `step`, then truncated.
    static long AdjustValue(double value, double step);
    static long PointsToInches(long value, double step);
    static long PointsToMM(long value, double step);
    static long MMToPoints(long value, double step);
    static long MMToInches(long value, double step);
    static long InchesToPoints(long value, double step);
    static long InchesToMM(long value, double step);
};
