// The trimmers: what they leave of the paper, who chooses the paper's size, and the profiles of the trimmer
// unit.
#include "RuleTables.h"
#include "SettingRules.h"
#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/JPCC/QZClasses/services/TrimSizes.h"

using namespace rules;

namespace
{
const Strings kProfiles = {Key::QZTUProfileCover, Key::QZTUProfileBody};

long GetLength(const Values& values, const String& key)
{
    return LeadingNumber(values[key]);
}

// ---------------------------------------------------------------------- The open edge of a booklet

/// One was worked out from the other, and rounded.
bool StripAndWidthAgree(const Values& values)
{
    // GetWidth is used in both directions, from strip to width and from width to strip. Agreement
    // in either is enough, since rounding may have touched only one of them; FinishWidth and
    // CutStrip then leave both lengths alone.
    const FoldedBooklet booklet(values.Model(), values.job);
    const auto leaves = [&](const String& part, const String& rest) {
        const long length = booklet.GetWidth(GetLength(values, part));
        return GetKeptLength(values.Model(), rest, length) == GetLength(values, rest);
    };
    return leaves(Key::QZTrimFinishFloatWidth, Key::QZSquareFinishWidth) ||
           leaves(Key::QZSquareFinishWidth, Key::QZTrimFinishFloatWidth);
}

/// A job that is not trimmed keeps a width that it does not use.
KeyValues FinishWidth(const Values& values, const String&)
{
    if (!values.IsOn(Key::QZTrimmer) || StripAndWidthAgree(values)) return {};
    // The strip is kept and the width follows it, also after a change of paper.
    const long strip = GetLength(values, Key::QZTrimFinishFloatWidth);
    return {{Key::QZSquareFinishWidth,
             StrFmt::GetTxt(FoldedBooklet(values.Model(), values.job).GetWidth(strip))}};
}

// The way back: the user has set the width in `key`, and the strip gives way. FinishWidth is then
// due for the new strip, but finds that the two agree and writes nothing.
KeyValues CutStrip(const Values& values, const String& key)
{
    if (StripAndWidthAgree(values)) return {};
    const long strip = FoldedBooklet(values.Model(), values.job).GetStrip(GetLength(values, key));
    return {{Key::QZTrimFinishFloatWidth, StrFmt::GetTxt(strip)}};
}

// ---------------------------------------------------------------------- Three sides

/// Some printers have a part of these settings, whose lengths then do not depend on one another.
bool HasThreeSides(const Values& values)
{
    wxArrayString keys;
    values.Model().Get3WayTrimKeys(keys);
    return !keys.empty();
}

bool TrimsThreeSides(const Values& values)
{
    return values.IsOn(Key::QZTrimmerCrossProcess);
}

/// Where the trimmer does not take that of the job.
KeyValues ReplacePaper(const Values& values, const String&)
{
    // An empty key means that there is no paper to put in place of the job's.
    const KeyValue paper = GetPaperToTrim(values.Model(), values.job);
    return !TrimsThreeSides(values) || paper.key.empty() ? KeyValues() : KeyValues{paper};
}

KeyValues TrimPaper(const Values& values, const String&)
{
    if (!HasThreeSides(values)) return {};
    // Switching off puts head and foot back to their defaults and clears height and shift.
    // Switching on, or another paper while it is on, has them worked out afresh. A value that is
    // neither on nor off changes nothing.
    if (values.IsOff(Key::QZTrimmerCrossProcess)) {
        KeyValues settings = values.Defaults({Key::QZTrimTop, Key::QZTrimBottom});
        settings.emplace_back(Key::QZ3WayFinishWidth, L"0");
        settings.emplace_back(Key::QZ3WayTrimAdjustment, L"0");
        return settings;
    }
    if (!TrimsThreeSides(values)) return {};
    return HeadFootTrim(values.Model(), values.job).GetSettings();
}

// Unlike TrimPaper, which starts from the paper alone, this keeps to the height and shift that the
// job has now and derives the rest from them.
KeyValues CutHeadAndFoot(const Values& values, const String&)
{
    if (!HasThreeSides(values) || !TrimsThreeSides(values)) return {};
    return HeadFootTrim(values.Model(), values.job)
        .GetSettings(GetLength(values, Key::QZ3WayFinishWidth), GetLength(values, Key::QZ3WayTrimAdjustment));
}

// ---------------------------------------------------------------------- Finished sizes

std::optional<TrimRange> GetWidths(const Values& values, const String&)
{
    return FoldedBooklet(values.Model(), values.job).GetWidths();
}

/// Of the height and the shift.
std::optional<TrimRange> GetHeadFootRange(const Values& values, const String& key)
{
    // No value leaves the printer description's range in force, while a trimmer that is not on
    // answers a TrimRange without lengths.
    if (!HasThreeSides(values)) return std::nullopt;
    if (!TrimsThreeSides(values)) return TrimRange();
    const HeadFootTrim trim(values.Model(), values.job);
    // The room for a shift depends on the height already chosen, so the limits below list the
    // height among the keywords of the shift.
    return key == Key::QZ3WayFinishWidth ? trim.GetHeights()
                                         : trim.GetShifts(GetLength(values, Key::QZ3WayFinishWidth));
}

// ---------------------------------------------------------------------- The trimmer unit

bool HasNoWrappedCover(const Values& values)
{
    return !IsWrapCoverBook(values[Key::QZRIPBooklet]);
}

/// The unit, where it can be engaged then, takes a cover with a profile from another position.
KeyValues ShiftCover(const Values& values, const String&)
{
    const String profile = values[Key::QZTUProfileCover];
    // A printer without the keyword to engage the unit counts as using it. The default profile,
    // compared without regard to case, and an unknown one leave the shift alone.
    const bool isUsed = !values.Exists(Key::QZEngageQT861) || values.IsOn(Key::QZEngageQT861);
    if (!isUsed || IsUnknownSetting(profile) ||
        profile.CompareNoCase(values.Default(Key::QZTUProfileCover).value) == 0)
        return {};
    return {{Key::QZBookCoverShiftH, L"-14173"}};
}

// A renewal gets the session and answers no settings, unlike the consequences.
void RenewPaperOfProfiles(JPUISession& session)
{
    session.GetModel().HandleConstraintsForQT861();
}
}  // namespace

Topic rules::Trimmers()
{
    Topic topic;
    // Without a condition the switch decides, and being off disables the dependants. With one,
    // they are disabled while it holds: paper keywords while three sides are trimmed, head and
    // foot where the printer has all three-side settings and they follow from the height, and the
    // cover profile without a wrapped cover.
    topic.dependences = {
        {{Key::QZTrimmer}, nullptr, {Key::QZSquareFinishWidth, Key::QZTrimFinishFloatWidth}},
        {{Key::QZTrimmerCrossProcess}, nullptr, {Key::QZ3WayFinishWidth, Key::QZ3WayTrimAdjustment}},
        {{Key::QZTrimmerCrossProcess}, AnyJob<TrimsThreeSides>, kPaperKeys},
        {{Key::QZ3WayFinishWidth}, HasThreeSides, {Key::QZTrimTop, Key::QZTrimBottom}},
        {{Key::QZRIPBooklet}, HasNoWrappedCover, {Key::QZTUProfileCover}},
    };
    const Strings strip = {Key::QZTrimmer, Key::QZTrimFinishFloatWidth};
    const Strings cuts = {Key::QZ3WayFinishWidth, Key::QZ3WayTrimAdjustment};
    // Strip and width each have a rule that writes the other, and StripAndWidthAgree ends the
    // exchange. A paper put in by ReplacePaper is itself a change of paper, so the rows of
    // kPaperKeys then fit the widths and the head and foot to it.
    topic.consequences = {
        {strip, FinishWidth},
        {kPaperKeys, FinishWidth},
        {{Key::QZSquareFinishWidth}, CutStrip},
        {{Key::QZTrimmerCrossProcess}, ReplacePaper},
        {{Key::QZTrimmerCrossProcess}, TrimPaper},
        {kPaperKeys, TrimPaper},
        {cuts, CutHeadAndFoot},
        {{Key::QZEngageQT861, Key::QZTUProfileCover}, ShiftCover},
    };
    topic.renewals = {
        {kProfiles, RenewPaperOfProfiles},
    };
    // The lists grow by what each range is worked out from: the height needs the paper and the
    // switch, the shift needs the height as well. A keyword left out here would leave an outdated
    // range after its change.
    Strings ofHeight = kPaperKeys;
    ofHeight.emplace_back(Key::QZTrimmerCrossProcess);
    Strings ofShift = ofHeight;
    ofShift.emplace_back(Key::QZ3WayFinishWidth);
    topic.limits = {
        {kPaperKeys, {Key::QZSquareFinishWidth}, GetWidths},
        {ofHeight, {Key::QZ3WayFinishWidth}, GetHeadFootRange},
        {ofShift, {Key::QZ3WayTrimAdjustment}, GetHeadFootRange},
    };
    return topic;
}
