// A watermark's values as its editor and its preview need them. No window is involved.
#pragma once

#include "jp/core/String.h"

#include <wx/gdicmn.h>

class QZControlInfo;
class QZWatermark;

namespace watermark
{
constexpr int kSteepestAngle = 90;
/// In hundredths of a point.
constexpr int kFarthestOffset = 999900;

/// From the center of the page, to the right and upwards, in hundredths of a point, whatever the record
/// holds.
wxPoint GetOffset(const QZWatermark& mark);
void SetOffset(QZWatermark& mark, const wxPoint& offset);

/// 0 to 100.
int GetDarkness(long color);
/// Rounds to the darker side: 0 gives 0xFEFEFE.
long GetGray(int darkness);

/// Of the paper that the job is printed on, in hundredths of a point; empty when it is not known.
wxSize GetPreviewPaperSize(const QZControlInfo& model);

/// The name of the unit in which offsets are shown.
String GetUnitName(const QZControlInfo& model);
/// In the order of QZWatermark::GetFontStyle.
Strings GetStyleNames();
}  // namespace watermark
