/*
 * Translates between the texts of a printer's description or job and the fields and limits of the
 * finisher. ReadFinisherLimits starts from the usual lengths, lays the control ranges and then the
 * special options over them, and has the result checked and completed. What the description leaves
 * out keeps its earlier value. The small functions below it convert single keywords, options and
 * lengths.
 */
#include "BookSettings.h"

#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"

namespace
{
// Read in both directions, by field and by keyword. The paper sizes are missing because their
// limits come from special options, not from a control's range.
constexpr struct {
    BookField field;
    const wchar_t* keyword;
} kKeywords[] = {
    {BookField::HeadTrim, Key::QZBookHeadTrimValue},  {BookField::FaceTrim, Key::QZBookFaceTrimValue},
    {BookField::FootTrim, Key::QZBookFootTrimValue},  {BookField::Spine, Key::QZBookSpineFloatPoints},
    {BookField::FinishWidth, Key::QZBookFinishWidth}, {BookField::FinishHeight, Key::QZBookFinishHeight},
};

constexpr struct {
    BookField field;
    const wchar_t* minimum;
    const wchar_t* maximum;
} kPaperLimits[] = {
    {BookField::BodyWidth, Key::QZBookBodyPaperWidthMin, Key::QZBookBodyPaperWidthMax},
    {BookField::BodyHeight, Key::QZBookBodyPaperHeightMin, Key::QZBookBodyPaperHeightMax},
    {BookField::CoverWidth, Key::QZBookCoverPaperWidthMin, Key::QZBookCoverPaperWidthMax},
    {BookField::CoverHeight, Key::QZBookCoverPaperHeightMin, Key::QZBookCoverPaperHeightMax},
};

/// The special options of a description, whose values may stand in quotes.
class Options
{
public:
    // Keeps a reference, so the model must outlive this object.
    explicit Options(const QZControlInfo& model) : m_model(model) {}

    String Get(const wchar_t* option) const
    {
        const String value = m_model.GetSpecialOption(option);
        String inner;
        // Quotes are removed only as a pair: "12" in quotes gives 12, while a value with just one
        // quote is returned as it stands.
        return value.StartsWith(L"\"", &inner) && inner.EndsWith(L"\"", &inner) ? inner : value;
    }
    bool IsOn(const wchar_t* option) const { return Get(option) == kTrue; }
    void Read(const wchar_t* option, double& number) const
    {
        // A missing option leaves `number` alone, so the caller's value serves as the default.
        if (const String text = Get(option); !text.empty()) StrFmt::GetNumber(text, number);
    }
    void Read(const wchar_t* option, FinisherLimits::Feed& feed) const
    {
        // Missing and unknown differ: without the option the feed stays as it was (short edge for
        // the cover), while an unknown text means either edge.
        const String text = Get(option);
        if (text.empty()) return;
        feed = text == L"BookLEF"   ? FinisherLimits::kLongEdge
               : text == L"BookSEF" ? FinisherLimits::kShortEdge
                                    : FinisherLimits::kEitherEdge;
    }

private:
    const QZControlInfo& m_model;
};

void ReadRange(const QZControlInfo& model, const wchar_t* keyword, FinisherLimits::Length& length)
{
    KeyValue range;
    int increment = 0;
    int precision = 0;
    // Without such a range the usual lengths stay.
    if (model.GetControlRange(keyword, range, increment, &precision) < 0) return;
    length.low = LeadingNumber(range.key);
    length.high = LeadingNumber(range.value);
    // The ends are whole numbers of the smallest step: 1400 with a precision of 2 becomes 14
    // points. The default below is taken as written, without this scaling.
    for (; precision > 0; --precision) {
        length.low /= 10;
        length.high /= 10;
    }
    String initial;
    model.GetControlPPDDefault(keyword, initial);
    StrFmt::GetNumber(initial, length.initial);
}
}  // namespace

std::optional<FinisherLimits> ReadFinisherLimits(const QZControlInfo& model)
{
    FinisherLimits limits;
    for (const auto& row : kKeywords)
        ReadRange(model, row.keyword, limits.lengths[row.field]);

    const Options options(model);
    for (const auto& row : kPaperLimits) {
        // Papers begin at -1 for both ends; an end that isn't stated stays so, and Complete then
        // puts an open range in its place.
        options.Read(row.minimum, limits.lengths[row.field].low);
        options.Read(row.maximum, limits.lengths[row.field].high);
    }
    const String type = options.Get(Key::QZBookPBType);
    // A description that names no type counts as one that trims cover and body; any other text
    // means the face only.
    limits.trimsCoverAndBody = type.empty() || type == L"CoverAndBodyTrim";
    options.Read(Key::QZBookOrientSupport, limits.bodyFeed);
    options.Read(Key::QZBookOrientCoverSupport, limits.coverFeed);
    options.Read(Key::QZBookHWRatioMin, limits.bodyRatio.low);
    options.Read(Key::QZBookHWRatioMax, limits.bodyRatio.high);
    // The option names the one case in which equal widths are still demanded, so the other demand
    // is dropped. Any other value keeps both.
    if (const String width = options.Get(Key::QZBookForceEqualWidth); width == L"FaceTrimOnly")
        limits.sameWidthUntrimmed = false;
    else if (width == L"NoTrimOnly")
        limits.sameWidthFaceTrimmed = false;
    limits.equalHeadFoot = options.IsOn(Key::QZBookEqualHeadFoot);
    limits.largerCoverUntrimmed = options.IsOn(Key::QZBookNoTrimLargerCover);
    // Must come before Complete, which replaces a reversed range and would hide the contradiction.
    if (!limits.AreSound()) return std::nullopt;
    limits.Complete();
    return limits;
}

String GetControlKeyFromFieldID(BookField field)
{
    for (const auto& row : kKeywords)
        if (row.field == field) return row.keyword;
    return {};
}

// JobBook relies on the empty result to tell that a changed keyword is none of these lengths.
std::optional<BookField> GetFieldIDFromControlKey(const String& keyword)
{
    for (const auto& row : kKeywords)
        if (keyword == row.keyword) return row.field;
    return std::nullopt;
}

TrimEntry GetTrim(const String& option)
{
    if (option == L"TrimByValue") return TrimEntry::ByValue;
    if (option == L"TrimByFinish") return TrimEntry::ByFinish;
    return option == L"MinTrim" ? TrimEntry::Least : TrimEntry::None;
}

// 10 with "mm" gives 28.35 points and 0.5 with "inch" gives 36. Any other unit, or none, leaves
// the number as points.
double getSpineWidth(const String& value, const String& unit)
{
    double width = 0;
    StrFmt::GetNumber(value, width);
    const wxString letter = unit.Left(1).Lower();
    return letter == "m" ? width * 72 / 25.4 : letter == "i" ? width * 72 : width;
}
