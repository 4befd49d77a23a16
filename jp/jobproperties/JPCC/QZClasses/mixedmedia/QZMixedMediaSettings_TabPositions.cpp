/*
 * Works out where the text of each tab insert is printed and stores the point as "x:y" in its
 * Coord property. First the tab stock is measured, which gives width, height and margin in whole
 * points; then each tab is placed from its number, rotation, alignment and font size. The tabs lie
 * along the longer edge of the sheet, and their text stands in the outer half inch of the shorter
 * one. If the stock cannot be measured or the numbers make no sense, the position already stored
 * stays as it is.
 */
#include "QZMixedMediaInfo.h"
#include "QZMixedMediaSettings.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/core/VyxRange.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZCustomSizeInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/JobPaper.h"

#include <algorithm>
#include <cstdlib>
#include <cwchar>

namespace
{
/// The depth of a tab, and how far its text may stand from the ends of the tabs unless the job says
/// otherwise.
constexpr int kHalfInch = 36;

/// Bounded, so that no number of a job can make the sums below overflow.
int ReadNumber(const String& text)
{
    constexpr long kMost = 1000000;
    return static_cast<int>(std::clamp(LeadingNumber(text), -kMost, kMost));
}

int CountLines(const String& text)
{
    // A line feed at the end does not open another line: "a\nb" and "a\nb\n" both have two. An
    // empty text counts as one line.
    const int feeds = static_cast<int>(text.Freq(L'\n'));
    return text.EndsWith(L"\n") ? feeds : feeds + 1;
}

/// The distance of the first line from the edge at which the text begins.
double TextOffset(int lines, int fontSize, int quarter, int band, int margin)
{
    // Upright text stacks its lines along the band of the tab, turned text across the depth of the
    // tab.
    const bool upright = quarter % 2 == 0;
    const double room = upright ? band : kHalfInch;
    // A fifth of the font size stands between lines: two lines of 12 points take 24 + 2.4 = 26.4.
    const double height = 1.0 * lines * fontSize + 0.2 * fontSize * (lines - 1);
    if (height <= room - 2 * margin) {
        const double centerd = fontSize + (room - height) * 0.5;
        // The result is measured from where the caller starts. For quarter 0 that is a tenth of
        // the band inside the tab; for the turned directions the margin is taken off because the
        // caller's sum contains it too.
        return quarter == 0 ? centerd - 0.1 * band : centerd - margin;
    }
    // Text too tall for the room starts one font size from the edge. In the direction of 90
    // degrees the caller adds the margin, so it is subtracted here, and small type moves 2 points
    // further below size 10 and 1 point below size 12.
    if (quarter != 1 && quarter != -3) return fontSize;
    const double smallType = fontSize < 10 ? 2.0 : fontSize < 12 ? 1.0 : 0.0;
    return fontSize - margin + smallType;
}

/// `alignment` 0, 1 and 2 give the start, the middle and the end.
int Align(int alignment, int start, int end)
{
    // For 100 and 200 the three alignments give 100, 150 and 200.
    return ((2 - alignment) * start + alignment * end) / 2;
}
}  // namespace

void QZMixedMediaSettings::CalculateTabPosition(int job)
{
    MMSettingData* data = GetSettingData(job);
    TabStock stock;
    // Changes the entries of the job itself.
    if (data && MeasureTabStock(job, stock))
        PlaceTabs(data->m_entries, data->m_tabProperties, data->m_tabCuts, stock);
}

void QZMixedMediaSettings::CalculateTabPosition(MMEntries& entries, const KeyValues& tabProperties) const
{
    const MMSettingData* data = GetSettingData(-1);
    TabStock stock;
    // The stock is measured from the tab properties stored under -1, whereas indent and order come
    // from the properties passed in.
    if (data && MeasureTabStock(-1, stock)) PlaceTabs(entries, tabProperties, data->m_tabCuts, stock);
}

void QZMixedMediaSettings::PlaceTabs(MMEntries& entries, const KeyValues& tabProperties, int cuts,
                                     const TabStock& stock) const
{
    int indent = kHalfInch;
    // The presence of the key decides, so the default holds just for a job that has no indent at
    // all. The stored value is in the form of the window and is converted before it is read as a
    // number.
    if (HasKey(tabProperties, Key::QZMMTabIndent)) {
        String text = StrUtl::GetValue(tabProperties, Key::QZMMTabIndent);
        if (const QZControlInfo* model = GetModel()) model->ConvertSettingFromUI(Key::QZMMTabIndent, text);
        indent = ReadNumber(text);
    }
    const String order = StrUtl::GetValue(tabProperties, Key::QZMMTabOrder);
    // A job without an order is treated as first to last.
    const bool firstToLast = order.empty() || order == L"FirstToLast";

    for (QZMMSetting& entry : entries) {
        if (entry.m_kind != MM_TAB_INSERT) continue;
        // Captures the current entry, so it has to be made anew for each one.
        const auto number = [&](const wchar_t* key) { return ReadNumber(entry.GetProperty(key)); };
        const int alignment = ReadNumber(QZMMSetting::TabTextAlignmentToUI(entry.GetProperty(Key::Align)));
        int x = 0;
        int y = 0;
        if (ComputeTabPosition(cuts, number(Key::TabNum), stock.width, stock.height, alignment,
                               number(Key::Rotation), &x, &y, number(Key::Fontsize), indent, firstToLast,
                               stock.margin, CountLines(entry.GetProperty(Key::Text))))
            entry.SetProperty({Key::Coord, StrFmt::GetTxt(x) + L":" + StrFmt::GetTxt(y)});
    }
}

bool QZMixedMediaSettings::GetTabPosition(int cuts, int tabNumber, int lines, int alignment, int rotation,
                                          int* x, int* y, int fontSize, int indent, bool firstToLast) const
{
    TabStock stock;
    // Measures for the selected jobs and leaves every entry alone. `x` and `y` are written just on
    // success.
    return MeasureTabStock(kSelectedJobs, stock) &&
           ComputeTabPosition(cuts, tabNumber, stock.width, stock.height, alignment, rotation, x, y, fontSize,
                              indent, firstToLast, stock.margin, lines);
}

bool QZMixedMediaSettings::MeasureTabStock(int job, TabStock& stock) const
{
    const QZControlInfo* model = GetModel();
    if (!model) return false;
    const KeyValues& tabProperties = GetSettingData(job)->m_tabProperties;
    if (tabProperties.empty()) return false;  // a printer without tabs leaves them where they are
    KeyValue paper(m_owner->GetPaperSizeKey());
    paper.value = StrUtl::GetValue(tabProperties, paper.key);
    const bool ofDocument = QZMMSetting::IsDocumentDefaultSetting(paper.value);
    // A tab on the paper of the document has no size of its own, so key and value are both
    // replaced by those of the job.
    if (ofDocument) paper = GetPaperOfJob(*model, job, L"");
    String size = paper.value;

    // In hundredths of a point.
    long width = 0;
    long height = 0;
    const bool custom = model->IsCustomPageSizeSetting(paper);
    if (custom) {
        // The custom size comes from the job if the tabs follow the document, otherwise from the
        // tab properties.
        const QZCustomSizeInfo* ofJob = ofDocument ? model->FindCustomSizeInfo(paper) : nullptr;
        size = ofJob ? ofJob->GetSizeString(L" ", L"Point", job)
                     : StrUtl::GetValue(tabProperties, m_owner->GetCustomPaperSizeKey());
        VYXRANGE dimensions;
        dimensions.SetRange(size);
        // The pair of numbers is read as a range, and its two ends serve as width and height.
        // ComputeTabPosition sorts them into long and short edge itself.
        width = static_cast<long>(dimensions.minimum);
        height = static_cast<long>(dimensions.maximum);
    } else {
        const QZOptionControl* control = model->FindOptionControl(paper.key);
        // A size that the printer does not list gives no stock, so the tabs are not moved.
        if (!control || !control->GetOptionByOptionKeyword(size)) return false;
        if (model->GetPaperSizeDimension(size, width, height, L"Point") != kOk) width = height = 0;
    }

    // Of a custom size the answer is the margin itself, of others the right edge of what can be printed.
    long edge = 0;
    long unused = 0;
    const bool known = model->GetImageableArea(size, edge, unused, L"Point") == kOk;
    // With a width of 61200 and a right edge of 59400 the margin is 1800, which becomes 18 points
    // below. An unknown printable area counts as no margin.
    const long margin = !known ? 0 : custom ? edge : width - edge;
    stock = {static_cast<int>(width / 100), static_cast<int>(height / 100), static_cast<int>(margin / 100)};
    return true;
}

bool QZMixedMediaSettings::ComputeTabPosition(int cuts, int tabNumber, int width, int height, int alignment,
                                              int rotation, int* x, int* y, int fontSize, int indent,
                                              bool firstToLast, int margin, int lines)
{
    // Tested before any division, since `cuts` is a divisor below. Alignment must be one of the
    // three numbers that Align can weigh.
    if (width < 0 || height < 0 || cuts < 1 || alignment < 0 || alignment > 2) return false;
    // Last to first with 5 cuts turns tab 1 into 5, tab 2 into 4 and tab 6 into 5 again. The sign
    // of the number is ignored.
    const int cut = firstToLast ? std::abs(tabNumber) : cuts - (std::abs(tabNumber) - 1) % cuts;
    if (cut < 1) return false;

    const int longEdge = std::max(width, height);
    const int shortEdge = std::min(width, height);
    // A sheet of 612 by 792 with an indent of 36 and 5 cuts has bands of (792 - 72) / 5 = 144
    // points.
    const int band = (longEdge - 2 * indent) / cuts;
    // Numbers beyond one set begin again: with 5 cuts, tab 6 has place 1.
    const int place = (cut - 1) % cuts + 1;
    // A tenth of the band stays free at each end.
    const int start = static_cast<int>(longEdge + 0.1 * band - indent - place * band);
    // On that sheet place 1 runs from 626 to 741 and place 5 from 50 to 165, so the first place
    // has the largest y.
    const int end = start + static_cast<int>(0.8 * band);

    // The remainder keeps the sign of the rotation, which is why the cases below name -3 next to 1
    // and -2 next to 2. Both 270 and -90 end in the default.
    const int quarter = rotation / 90 % 4;
    const double offset = TextOffset(lines, fontSize, quarter, band, margin);
    const int inner = shortEdge - kHalfInch;
    const int outer = shortEdge - margin;
    // Start and end change places for 180 and 270 degrees, as the text runs the other way. On the
    // sheet above, one centered line of 12 points at 270 degrees, tab 1 with a margin of 18, gets
    // x = 594 - 12 = 582 and y = (741 + 626) / 2 = 683.
    switch (quarter) {
        case 0:
            *x = Align(alignment, inner, outer);
            *y = end - static_cast<int>(offset + 0.9);
            break;
        case 1:
        case -3:
            *x = inner + static_cast<int>(margin + offset + 0.9);
            *y = Align(alignment, start, end);
            break;
        case 2:
        case -2:
            *x = Align(alignment, outer, inner);
            *y = start + static_cast<int>(offset + 0.9);
            break;
        default:
            *x = outer - static_cast<int>(offset + 0.9);
            *y = Align(alignment, end, start);
            break;
    }
    return true;
}
