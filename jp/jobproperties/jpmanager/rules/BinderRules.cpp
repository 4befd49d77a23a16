// The perfect binder: how a book is trimmed, and which papers and sizes go together with that.
#include "RuleTables.h"
#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/finishing/BookSettings.h"
#include "jp/jobproperties/finishing/JobBook.h"

using namespace rules;

namespace
{
constexpr wchar_t kByValue[] = L"TrimByValue";
constexpr wchar_t kByFinish[] = L"TrimByFinish";
constexpr wchar_t kLeastTrim[] = L"MinTrim";

// ---------------------------------------------------------------------- Ways to trim

/// A hot folder can leave it to the document.
bool IsTrimmedOtherwise(const Values& values, std::initializer_list<const wchar_t*> ways)
{
    const String way = values[Key::QZBookTrimType];
    return !IsUnknownSetting(way) && !IsOneOf(way, ways);
}

// An unknown way counts as given too, because IsTrimmedOtherwise is false for it, so the trims
// stay open until a known way rules them out.
bool HasGivenTrims(const Values& values)
{
    return !IsTrimmedOtherwise(values, {kByValue});
}

// The negation is a function of its own so that AnyJob can take it as its template argument.
bool HasNoGivenTrims(const Values& values)
{
    return !HasGivenTrims(values);
}

bool HasNoGivenSize(const Values& values)
{
    return IsTrimmedOtherwise(values, {kByFinish});
}

// Holds for MinTrim and for a known way that does not trim at all.
bool HasNothingToShift(const Values& values)
{
    return IsTrimmedOtherwise(values, {kByValue, kByFinish});
}

// The widest of these tests: the three ways named above all fail it, and so does an unknown way.
// EndScaling relies on it as well as the table.
bool IsNotTrimmed(const Values& values)
{
    return IsTrimmedOtherwise(values, {kByValue, kByFinish, kLeastTrim});
}

// The switch counts only while trims are given. Under TrimByFinish it may still be on, but it then
// has no say over the head, the foot and the shift.
bool TrimsFaceOnly(const Values& values)
{
    return HasGivenTrims(values) && values.IsOn(Key::QZBookFaceTrimOnly);
}

/// Whatever the job asks for.
bool HasFaceTrimmer(const Values& values)
{
    // A model without finisher limits is not taken for a face trimmer.
    const std::optional<FinisherLimits> limits = ReadFinisherLimits(values.Model());
    return limits && !limits->trimsCoverAndBody;
}

/// Then both are the same, and the head's is entered.
bool HasNoTrimShift(const Values& values)
{
    return !values.Exists(Key::QZBookTrimShift);
}

/// Without a finished size pages can't be scaled to it.
KeyValues EndScaling(const Values& values, const String&)
{
    // Any other scaling stays as it is, since only ShrinkToFinish needs the finished size.
    if (!IsNotTrimmed(values) || !values.Is(Key::QZBookScaling, L"ShrinkToFinish")) return {};
    return {{Key::QZBookScaling, kNone}};
}

// ---------------------------------------------------------------------- The book

/// Where the usual output does not take the present paper, the job had another one only for that.
bool HasOutputForPaper(const Values& values, const String& paper)
{
    bool blocked = false;
    values.Model().IsControlOptionConstrainedByOption(values.Default(Key::QZOutputBin),
                                                      {paper, values[paper]}, blocked);
    return blocked;
}

// Without a book for the job nothing follows. The former pages are handed on only if the booklet
// was a wrap cover book before the change; otherwise Follow gets an empty string.
KeyValues BindBook(const Values& values, const String& changed)
{
    std::optional<JobBook> book = JobBook::Find(values.Model(), values.job);
    if (!book) return {};
    KeyValues settings =
        book->Follow(changed, IsWrapCoverBook(values.formerBooklet) ? values.formerPages : String());
    // The new settings are not applied yet, so values still holds the paper that is being
    // replaced. The output bin goes back to its default only if Follow sets a paper and the old
    // one was barred from that default.
    const String paper = values.Model().GetPaperSizeKey();
    if (HasKey(settings, paper) && HasOutputForPaper(values, paper))
        settings.push_back(values.Default(Key::QZOutputBin));
    return settings;
}

// No book means no range for the length.
std::optional<TrimRange> GetBookRange(const Values& values, const String& length)
{
    const std::optional<JobBook> book = JobBook::Find(values.Model(), values.job);
    return book ? book->GetRange(length) : std::nullopt;
}

// ---------------------------------------------------------------------- Creases

/// Creases would lie in one another.
bool HasThinSpine(const Values& values)
{
    constexpr long kMillimeter = 2835;
    // The spine must be definite before its number is read, so an undecided one never counts as
    // thin.
    const String key = values.Model().GetBookSpineKey();
    const String spine = values[key];
    return IsWrapCoverBook(values[Key::QZRIPBooklet]) && IsDefinite(spine) &&
           LeadingNumber(spine) < GetKeptLength(values.Model(), key, kMillimeter);
}

/// A folded set and a spine have different ones. Nobody could take off what is not offered.
KeyValues EndCrease(const Values& values, const String&)
{
    // Saddle under a wrap cover and Perfect under a saddle booklet are both set to False. A crease
    // that suits the booklet stays unless the spine is too thin.
    const String type = values[Key::QZRIPBooklet];
    const bool isOfOther = (IsWrapCoverBook(type) && values.Is(Key::QZCrease, L"Saddle")) ||
                           (IsSaddleBooklet(type) && values.Is(Key::QZCrease, L"Perfect"));
    return isOfOther || HasThinSpine(values) ? KeyValues{{Key::QZCrease, kFalse}} : KeyValues();
}
}  // namespace

Topic rules::Binder()
{
    const Strings byValue = {Key::QZBookFaceTrimOnly, Key::QZBookFaceTrimValue, Key::QZBookHeadTrimValue,
                             Key::QZBookFootTrimValue};
    const Strings byFinish = {Key::QZBookFinishWidth, Key::QZBookFinishHeight};
    const Strings angles = {Key::QZBookHeadTrimAngle, Key::QZBookFootTrimAngle, Key::QZBookFaceTrimAngle};
    // Two rows below share these keys: the user's choice to trim the face alone, and a finisher
    // that can do no more than that.
    const Strings ends = {Key::QZBookHeadTrimValue, Key::QZBookFootTrimValue, Key::QZBookTrimShift};
    const Strings spine = {Key::QZBookSpineFloatPoints, Key::QZBookSpine, Key::QZRIPBooklet};
    Topic topic;
    // With MinTrim the tests for the trims, the size and the shift all hold, and just the angles
    // stay free of the trim type. With TrimByFinish only the test for the trims holds.
    // HasFaceTrimmer asks the model and no job, so it stands without AnyJob.
    topic.dependences = {
        {{Key::QZBookTrimType}, AnyJob<HasNoGivenTrims>, byValue},
        {{Key::QZBookTrimType}, AnyJob<HasNoGivenSize>, byFinish},
        {{Key::QZBookTrimType}, AnyJob<HasNothingToShift>, {Key::QZBookTrimShift}},
        {{Key::QZBookTrimType}, AnyJob<IsNotTrimmed>, angles},
        {{Key::QZBookFaceTrimOnly, Key::QZBookTrimType}, AnyJob<TrimsFaceOnly>, ends},
        {{Key::QZRIPBooklet}, HasFaceTrimmer, ends},
        {{Key::QZBookHeadTrimValue}, HasNoTrimShift, {Key::QZBookFootTrimValue}},
        {spine, AnyJob<HasThinSpine>, {Key::QZCrease, Key::QZCreaseType}},
    };
    // EndCrease listens to the same keys as the crease row above, so a crease is taken off by the
    // change that rules it out.
    topic.consequences = {
        {{Key::QZBookTrimType}, EndScaling},
        {spine, EndCrease},
        {JobBook::GetKeys(), BindBook},
    };
    topic.limits = {
        {JobBook::GetKeys(), JobBook::GetLengthKeys(), GetBookRange},
    };
    return topic;
}
