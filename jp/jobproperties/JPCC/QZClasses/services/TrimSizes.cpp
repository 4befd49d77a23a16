/*
 * Works out how far a job's paper can be trimmed and turns a wanted size into settings within the
 * printer's ranges. HeadFootTrim measures the paper once, in its constructor; its other methods
 * calculate from those members, converting between a height with a shift and separate trims at
 * head and foot. GetPaperToTrim uses it to try other papers when the job's own does not fit.
 * Lengths are in hundredths of a point until multiplied by the scale of a trim keyword.
 */
#include "TrimSizes.h"

#include "JobPaper.h"
#include "PageSizeForms.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"

#include <algorithm>
#include <cmath>

namespace
{
/// The sheet for an unknown size, in hundredths of a point.
constexpr long kLongSide = 79200;
constexpr long kShortSide = 61200;

/// Half a point, as sizes are rounded to whole ones.
constexpr long kTolerance = 50;

/// A shift that is smaller is none.
constexpr long kLeastShift = 100;

/// `scale` turns hundredths of a point into the keyword's unit.
TrimRange GetRange(const QZControlInfo& model, const String& keyword, long* scale = nullptr)
{
    KeyValue range;
    int step = 0;
    int precision = 0;
    model.GetControlRange(keyword, range, step, &precision);
    // Two decimals match hundredths of a point, so a precision of 2 or less gives 1, 3 gives 10
    // and 4 gives 100.
    if (scale) *scale = std::lround(std::pow(10, std::max(precision - 2, 0)));
    return {LeadingNumber(range.key), LeadingNumber(range.value)};
}

/// In hundredths of a point; negative where the printer states none.
long GetLimit(const QZControlInfo& model, const wchar_t* option)
{
    return static_cast<long>(model.GetValueFromSpecialOption(option) * 100);
}

bool IsAbout(const TrimRange& range, long length)
{
    // A range from 61200 to 79200 takes lengths from 61150 to 79250. A negative upper limit, from
    // a printer that states none, takes no real length.
    return length + kTolerance >= range.least && length - kTolerance <= range.most;
}

}  // namespace

long TrimRange::GetNearest(long value) const
{
    // If least is above most, least wins, as it is applied last.
    return std::max(least, std::min(value, most));
}

long GetKeptLength(const QZControlInfo& model, const String& keyword, long length)
{
    const QZSettingControl* control = model.FindSettingControl(keyword);
    return control ? LeadingNumber(control->SetValidSetting(StrFmt::GetTxt(length))) : length;
}

// ---------------------------------------------------------------------- The open edge of a booklet

FoldedBooklet::FoldedBooklet(const QZControlInfo& model, int job)
{
    long scale = 1;
    // Read first, because its scale brings m_folded into the same unit as the strips.
    m_strips = GetRange(model, Key::QZTrimFinishFloatWidth, &scale);
    long width = kLongSide;
    long height = kShortSide;
    MeasurePaperOfJob(model, job, GetPaperOfJob(model, job, GetUnknownSetting()), width, height);
    m_folded = height * scale / 2;
}

// ---------------------------------------------------------------------- Head and foot

TrimmablePaper GetTrimmablePaper(const QZControlInfo& model)
{
    long leastLength = GetLimit(model, Key::QZHeadFootFinishSizeMin);
    for (const wchar_t* trim : {Key::QZTrimTop, Key::QZTrimBottom}) {
        long scale = 1;
        const long least = GetRange(model, trim, &scale).least;
        // Back to hundredths of a point, by the trim's own scale: a finished size of 20000 plus
        // two least trims of 6000 at scale 10 gives 21200.
        leastLength += least / scale;
    }
    return {{leastLength, GetLimit(model, Key::QZHeadFootTrimMaxPaperSizeWidth)},
            {GetLimit(model, Key::QZHeadFootTrimMinPaperSizeHeight),
             GetLimit(model, Key::QZHeadFootTrimMaxPaperSizeHeight)}};
}

HeadFootTrim::HeadFootTrim(const QZControlInfo& model, int job)
{
    Measure(model, job, GetPaperOfJob(model, job, GetUnknownSetting()));
}

HeadFootTrim::HeadFootTrim(const QZControlInfo& model, int job, const String& size)
{
    const bool followsDocument = size == kSameAsPageSize;
    Measure(model, job,
            followsDocument ? KeyValue(kPageSize.size, model.GetSetting(kPageSize.size, job))
                            : KeyValue(model.GetPaperSizeKey(), size));
}

void HeadFootTrim::Measure(const QZControlInfo& model, int job, const KeyValue& paper)
{
    long scale = 1;
    m_head = GetRange(model, Key::QZTrimTop);
    // The scale of the foot is used for all the lengths below, so both trims need the same
    // precision.
    m_foot = GetRange(model, Key::QZTrimBottom, &scale);

    m_length = kShortSide;
    long width = kLongSide;
    const bool isKnown = MeasurePaperOfJob(model, job, paper, m_length, width);
    // A custom size for printing is typed the way it is fed; one of the pages is turned as named sizes are.
    const bool isTypedAsFed = paper.key == kPrintSize.size && model.FindCustomSizeInfo(paper);
    // Makes m_length the side that head and foot are cut from: a sheet of 61200 by 79200 that is
    // not fed by its short edge gets 79200.
    if (!isTypedAsFed && !model.IsPaperShortEdgeFeed(paper.value)) std::swap(m_length, width);
    const TrimmablePaper trimmable = GetTrimmablePaper(model);
    // Tested before the scaling below, while both sides are in hundredths of a point. An unknown
    // size never fits, though heights can still be calculated from the fallback sheet.
    m_bFits = isKnown && IsAbout(trimmable.length, m_length) && IsAbout(trimmable.width, width);

    m_length *= scale;
    m_leastHeight = GetLimit(model, Key::QZHeadFootFinishSizeMin) * scale;
    m_greatestLength = trimmable.length.most * scale;
    m_greatestShift = std::max(0L, GetLimit(model, Key::QZHeadFootMaxTrimAdjustment) * scale);
}

TrimRange HeadFootTrim::GetHeights() const
{
    // With a length of 79200 and trims from 0 to 3600, heights run from 72000 to 79200 unless
    // another limit is nearer.
    const long least = std::max(m_length - m_head.most - m_foot.most, m_leastHeight);
    const long most = std::min(m_length, m_greatestLength) - m_head.least - m_foot.least;
    return {least, std::max(least, most)};
}

TrimRange HeadFootTrim::GetShifts(long height) const
{
    // The trim on either side without a shift; a positive shift takes from the head and adds to
    // the foot. For length 79200 and height 75600 it is 1800, so trims from 0 to 3600 leave room
    // for 1800 either way, or for the greatest shift if that is less.
    const long half = (m_length - height) / 2;
    const auto limit = [this](long room) { return room < kLeastShift ? 0 : std::min(room, m_greatestShift); };
    return {-limit(std::min(m_head.most - half, half - m_foot.least)),
            limit(std::min(half - m_head.least, m_foot.most - half))};
}

KeyValues HeadFootTrim::GetSettings(long height, long shift) const
{
    // The height must be settled first, as the room for a shift depends on it.
    height = GetHeights().GetNearest(height);
    shift = GetShifts(height).GetNearest(shift);
    const long half = (m_length - height) / 2;
    return {
        {Key::QZTrimTop, StrFmt::GetTxt(m_head.GetNearest(half - shift))},
        {Key::QZTrimBottom, StrFmt::GetTxt(m_foot.GetNearest(half + shift))},
        {Key::QZ3WayFinishWidth, StrFmt::GetTxt(height)},
        {Key::QZ3WayTrimAdjustment, StrFmt::GetTxt(shift)},
    };
}

KeyValues HeadFootTrim::GetSettings() const
{
    // Cuts as little as possible: least trims of 600 and 1000 give a half of 800 and a shift of
    // 200, which leads back to 600 and 1000.
    return GetSettings(GetHeights().most, (m_foot.least - m_head.least) / 2);
}

KeyValues HeadFootTrim::GetSizes(long head, long foot) const
{
    // The reverse of GetSettings: head 1200 and foot 2400 on a length of 79200 give height 75600
    // and shift 600.
    const long height = GetHeights().GetNearest(m_length - head - foot);
    return {
        {Key::QZ3WayFinishWidth, StrFmt::GetTxt(height)},
        {Key::QZ3WayTrimAdjustment, StrFmt::GetTxt(GetShifts(height).GetNearest((foot - head) / 2))},
    };
}

KeyValue GetPaperToTrim(const QZControlInfo& model, int job)
{
    wxArrayString keys;
    model.Get3WayTrimKeys(keys);
    // An empty result means that no change is needed or, after the loop, that neither default
    // fits.
    if (keys.empty() || HeadFootTrim(model, job).FitsPaper()) return {};
    for (const String& key : {model.GetPaperSizeKey(), String(kPageSize.size)}) {
        String size;
        model.GetControlPPDDefault(key, size);
        model.ConvertSettingToUI(key, size);
        // The default of the page size is tried as a paper too, hence the paper size key in either
        // result.
        if (HeadFootTrim(model, job, size).FitsPaper()) return {model.GetPaperSizeKey(), size};
    }
    return {};
}
