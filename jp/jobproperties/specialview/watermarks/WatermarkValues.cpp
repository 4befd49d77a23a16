/*
 * Converts a watermark's record values to the units its editor and preview use, and back. Offsets
 * are rounded and clamped in both directions, gray tones become a percentage of darkness, and the
 * paper size is worked out from the job's settings. Only SetOffset changes a record.
 */
#include "WatermarkValues.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZWatermark.h"
#include "jp/jobproperties/ui/drawing/CJPUtility.h"

#include <algorithm>
#include <cmath>

namespace watermark
{
namespace
{
int Limited(double offset)
{
    return static_cast<int>(std::lround(std::clamp<double>(offset, -kFarthestOffset, kFarthestOffset)));
}
}  // namespace

wxPoint GetOffset(const QZWatermark& mark)
{
    // m_factor counts record units per point: with 10, an m_x of 720 is 72 points and gives 7200.
    const double scale = 100.0 / mark.m_factor;
    return {Limited(mark.m_x * scale), Limited(mark.m_y * scale)};
}

void SetOffset(QZWatermark& mark, const wxPoint& offset)
{
    // The inner limit holds the argument, the outer one rounds and limits the converted value:
    // 7200 with a factor of 10 is stored as 720.
    const auto held = [&](int length) { return Limited(Limited(length) * mark.m_factor / 100.0); };
    mark.m_x = held(offset.x);
    mark.m_y = held(offset.y);
}

int GetDarkness(long color)
{
    return static_cast<int>(std::lround((255 - CJPUtility::RGBtoGrayScale(color)) * 100 / 255.0));
}

long GetGray(int darkness)
{
    // The cast cuts off the fraction: 50 gives 255 - 128 = 127, and 100 gives -0.5, which becomes
    // 0.
    return static_cast<long>(255 - (darkness * 255 / 100.0 + 0.5)) * 0x010101;
}

wxSize GetPreviewPaperSize(const QZControlInfo& model)
{
    String size = model.GetSetting(Key::PageSize);
    const String printSize = model.GetSetting(Key::QZPrintSize);
    // A custom size is looked up by its option name; if that fails, its key is tried as a paper
    // size.
    if (printSize == L"CustomPrintSize") {
        String name;
        model.GetControlOptionName(Key::QZPrintSize, printSize, name);
        if (model.GetControlOptionKeyFromName(Key::CustomPrintSize, name, size, kSelectedJobs, 0) < 0)
            size = printSize;
    } else if (!printSize.empty() && printSize.CompareNoCase(L"SameAsPageSize") != 0 &&
               printSize.CompareNoCase(L"QZPrintSizeDEF") != 0) {
        // An empty print size or one of the two keys above leaves the page size in force.
        size = printSize;
    }
    long width = 0;
    long height = 0;
    if (model.GetPaperSizeDimension(size, width, height, L"Point") < 0 || width <= 0 || height <= 0)
        return {0, 0};
    return {static_cast<int>(width), static_cast<int>(height)};
}

String GetUnitName(const QZControlInfo& model)
{
    return model.GetDefaultUnit() == L"MM" ? UILanguageManager::Localize(L"Millimeters")
                                           : UILanguageManager::Localize(L"Inches");
}

Strings GetStyleNames()
{
    return {UILanguageManager::Localize(L"Regular"), UILanguageManager::Localize(L"Italic"),
            UILanguageManager::Localize(L"Bold"), UILanguageManager::Localize(L"Bold Italic")};
}
}  // namespace watermark
