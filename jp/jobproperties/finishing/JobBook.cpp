#include "JobBook.h"

#include "BookSettings.h"
#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/JobPaper.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"

#include <cmath>

namespace
{
constexpr std::initializer_list<BookField> kTrims = {BookField::HeadTrim, BookField::FaceTrim,
                                                     BookField::FootTrim};
constexpr BookField kLengths[] = {BookField::HeadTrim, BookField::FaceTrim,    BookField::FootTrim,
                                  BookField::Spine,    BookField::FinishWidth, BookField::FinishHeight};

/// How many steps of the setting make a point.
double GetStepsPerPoint(const QZControlInfo& model, const String& keyword)
{
    KeyValue range;
    int increment = 0;
    int precision = 0;
    model.GetControlRange(keyword, range, increment, &precision);
    return std::pow(10, precision);
}

/// The size that its name stands for, where the printer gives it in whole points.
PaperSize Measure(NamedPaper paper)
{
    PaperNames().Correct(paper);
    return Orient(paper, paper.shortEdgeFeed);
}

VYXRANGE ToHundredths(const PaperSize& size)
{
    return VYXRANGE(std::lround(size.width * 100), std::lround(size.height * 100));
}

/// A range without an upper end is none.
LengthRange Limit(const LengthRange& lengths, const VYXRANGE& range)
{
    if (range.maximum == 0) return lengths;
    return Intersect(lengths, {range.minimum / 100.0, range.maximum / 100.0});
}

bool IsSame(const PaperSize& a, const PaperSize& b)
{
    return std::abs(a.width - b.width) < 1 && std::abs(a.height - b.height) < 1;
}
}  // namespace

Strings JobBook::GetLengthKeys()
{
    Strings keys;
    for (const BookField field : kLengths)
        keys.push_back(GetControlKeyFromFieldID(field));
    return keys;
}

Strings JobBook::GetKeys()
{
    Strings keys = GetLengthKeys();
    StrUtl::AppendKeys(kPaperKeys, keys, true);
    StrUtl::AppendKeys({Key::QZRIPBooklet, Key::QZBookTrimType, Key::QZBookFaceTrimOnly, Key::QZBookTrimShift,
                        Key::QZBookCoverSize},
                       keys, true);
    return keys;
}

bool JobBook::Refuses(const QZControlInfo& model, int job, const String& size)
{
    const std::optional<JobBook> book = Find(model, job);
    if (!book) return false;
    const std::optional<PaperSize> body = size.empty() ? book->m_body : book->Measure(size);
    return body && CheckPaper(TrimmedBook(book->m_limits), PaperKind::Body, *body, true) != PaperFault::None;
}

// ---------------------------------------------------------------------- From the settings

std::optional<JobBook> JobBook::Find(const QZControlInfo& model, int job)
{
    if (!model.FindQZControlFromKeyword(Key::QZBookTrimType) ||
        !IsWrapCoverBook(model.GetSetting(Key::QZRIPBooklet, job)))
        return std::nullopt;
    const std::optional<FinisherLimits> limits = ReadFinisherLimits(model);
    if (!limits) return std::nullopt;
    JobBook book(model, job, *limits);
    return book.m_body ? std::optional(book) : std::nullopt;
}

JobBook::JobBook(const QZControlInfo& model, int job, const FinisherLimits& limits)
    : m_model(model),
      m_job(job),
      m_limits(limits),
      m_entry(GetTrim(model.GetSetting(Key::QZBookTrimType, job))),
      m_faceTrimOnly(m_entry == TrimEntry::ByValue &&
                     model.GetSetting(Key::QZBookFaceTrimOnly, job) == kTrue),
      m_trimShift(model.GetSetting(Key::QZBookTrimShift, job) == kTrue),
      m_body(ReadBody()),
      m_cover(ReadCover())
{
    for (const BookField field : kLengths) {
        const String keyword = GetControlKeyFromFieldID(field);
        m_lengths[field] = LeadingNumber(model.GetSetting(keyword, job)) / GetStepsPerPoint(model, keyword);
    }
}

std::optional<PaperSize> JobBook::ReadBody() const
{
    const KeyValue paper = GetPaperOfJob(m_model, m_job, {});
    long width = 0;
    long height = 0;
    if (!MeasurePaperOfJob(m_model, m_job, paper, width, height) || width <= 0 || height <= 0)
        return std::nullopt;
    const bool shortEdgeFeed = m_model.IsCustomPageSizeSetting(paper)
                                   ? width < height
                                   : m_model.IsPaperCatalogItemPaperShortEdgeFeed(paper.value);
    return ::Measure({paper.value, width / 100.0, height / 100.0, shortEdgeFeed});
}

/// "Same as body" says nothing of a cover that is wrapped around it.
std::optional<PaperSize> JobBook::ReadCover() const
{
    const String size = m_model.GetSetting(Key::QZBookCoverSize, m_job);
    return IsDefinite(size) && size != kSameAsPageSize ? Measure(size) : std::nullopt;
}

/// Of an option of the page size, or of "width height" in points.
std::optional<PaperSize> JobBook::Measure(const String& option) const
{
    // The way a paper is fed belongs to its own name.
    const String size = option == kSameAsPageSize ? m_model.GetSetting(kPageSize.size, m_job) : option;
    long width = 0;
    long height = 0;
    if (m_model.GetPaperSizeDimension(size, width, height, kPoint) < 0 || width <= 0 || height <= 0)
        return std::nullopt;
    return ::Measure(
        {size, width / 100.0, height / 100.0, m_model.IsPaperCatalogItemPaperShortEdgeFeed(size)});
}

// ---------------------------------------------------------------------- The book

/// `byFinish`: the finished size that the settings name counts, and the trims are what it leaves.
TrimmedBook JobBook::Make(bool byFinish) const
{
    TrimmedBook book(m_limits);
    book.Set(BookField::Spine, m_lengths.spine, false);
    book.SetFaceTrimOnly(m_faceTrimOnly);
    book.SetBody(*m_body);
    if (m_cover) book.SetCover(*m_cover);
    if (m_entry != TrimEntry::None) {
        book.SetEntry(TrimEntry::ByValue);
        // What is set first is limited by what the others were before.
        for (int round = 0; round < 2; ++round)
            for (const BookField trim : kTrims)
                book.Set(trim, m_lengths[trim], false);
        if (byFinish) {
            book.SetEntry(TrimEntry::ByFinish);
            book.Set(BookField::FinishWidth, m_lengths.finishWidth, false);
            book.Set(BookField::FinishHeight, m_lengths.finishHeight, false);
        }
    }
    book.SetEntry(m_entry);
    book.SetTrimShift(m_trimShift);
    return book;
}

/// As the settings name the finished size, whatever is cut off the papers for it.
TrimmedBook JobBook::MakeAsLarge(double headLessFoot) const
{
    TrimmedBook book = Make();
    book.Restore({m_lengths.finishWidth, m_lengths.finishHeight}, headLessFoot);
    return book;
}

std::optional<TrimRange> JobBook::GetRange(const String& keyword) const
{
    const std::optional<BookField> field = GetFieldIDFromControlKey(keyword);
    if (!field) return std::nullopt;
    const TrimmedBook book = Make();
    const bool isTrim = std::count(kTrims.begin(), kTrims.end(), *field);
    if (m_entry != TrimEntry::None || isTrim) return ToSetting(keyword, book.GetRange(*field));
    if (field == BookField::Spine) return std::nullopt;
    // An untrimmed book is as large as its pages.
    return ToSetting(keyword, {book.Get(*field), book.Get(*field)});
}

TrimRange JobBook::GetFinishRange(const String& keyword) const
{
    const FinishRanges ranges =
        getFinishSizeRangeWithAspectRatio(m_limits, {m_lengths.finishWidth, m_lengths.finishHeight},
                                          {m_lengths.headTrim + m_lengths.footTrim, m_lengths.faceTrim});
    return ToSetting(keyword, keyword == Key::QZBookFinishWidth ? ranges.width : ranges.height);
}

TrimRange JobBook::ToSetting(const String& keyword, const LengthRange& range) const
{
    const double steps = GetStepsPerPoint(m_model, keyword);
    return TrimRange{std::lround(range.low * steps), std::lround(range.high * steps)};
}

// ---------------------------------------------------------------------- Papers

PaperFault JobBook::Check(PaperKind kind, const std::optional<PaperSize>& paper) const
{
    return paper ? CheckPaper(Make(), kind, *paper, false) : PaperFault::OutOfRange;
}

PaperFault JobBook::Check(PaperKind kind, const NamedPaper& paper) const
{
    return Check(kind, ::Measure(paper));
}

bool JobBook::LacksPaper() const
{
    const auto lacks = [this](PaperKind kind) {
        return !Fits(kind) && FindOption(kind).empty() && GetCustomSize(kind).empty();
    };
    return m_entry == TrimEntry::ByFinish && (lacks(PaperKind::Body) || lacks(PaperKind::Cover));
}

bool JobBook::IsBlocked(PaperKind kind, const String& option) const
{
    const KeyValue paper(m_model.GetPaperSizeKey(), option);
    bool blocked = false;
    m_model.IsControlOptionConstrained(paper, blocked);
    if (!blocked || kind == PaperKind::Body) return blocked;

    // Only the cover's own medium stands against its size.
    enumMMSettingType side{};
    KeyValues cover;
    const QZMixedMediaInfo* mixedMedia = m_model.GetMixedMediaInfo();
    if (mixedMedia) mixedMedia->GetBMCoverSetting(side, cover, m_job);
    return AnyOf(cover, [&](const KeyValue& property) {
        bool blockedByIt = false;
        m_model.IsControlOptionConstrainedByOption(paper, property, blockedByIt);
        return blockedByIt;
    });
}

/// A trim profile lets the user choose any size. One that is chosen for him has to suit the rest of the job
/// all the same.
bool JobBook::IsOnlyReleased(const String& option) const
{
    const QZOptionControl* control = m_model.FindOptionControl(m_model.GetPaperSizeKey());
    const QZOption* size = control ? control->GetOptionByOptionKeyword(option) : nullptr;
    return size && AnyOf(size->GetConstraints(), [](const QZConstraint* constraint) {
               return !constraint->m_enabled && constraint->m_control && constraint->m_option &&
                      constraint->m_control->IsOptionActive(constraint->m_option) && constraint->GroupsHold();
           });
}

/// Of the size that the binder prefers, or the first that fits; empty when none does.
String JobBook::FindOption(PaperKind kind) const
{
    const std::optional<PaperRequest> request = GetPaperRequest(Make(), kind);
    if (!request) return {};
    const PaperSize preferred{request->width.initial, request->height.initial};
    Strings options;
    m_model.GetControlOptionKeys(m_model.GetPaperSizeKey(), options);
    String first;
    for (const String& option : options) {
        if (!Offers(kind, option) || (kind == PaperKind::Body && IsOnlyReleased(option))) continue;
        if (IsSame(preferred, *Measure(option))) return option;
        if (first.empty()) first = option;
    }
    return first;
}

JobBook::Sizes JobBook::GetSizes(PaperKind kind) const
{
    const std::optional<PaperRequest> request = GetPaperRequest(Make(), kind);
    if (!request) return {};
    // The printer's description names the sides of a cover by the way it is fed.
    VYXRANGE width = m_model.m_szCoverHeight;
    VYXRANGE height = m_model.m_szCoverWidth;
    if (kind == PaperKind::Body) {
        width = ReadRange(&QZControlInfo::GetPaperWidthRange);
        height = ReadRange(&QZControlInfo::GetPaperHeightRange);
    }
    return {Limit(request->width, width), Limit(request->height, height)};
}

VYXRANGE JobBook::ReadRange(void (QZControlInfo::*read)(long*, long*) const) const
{
    long least = 0;
    long most = 0;
    (m_model.*read)(&least, &most);
    return VYXRANGE(least, most);
}

String JobBook::GetCustomSize(PaperKind kind) const
{
    const std::optional<PaperRequest> request = GetPaperRequest(Make(), kind);
    if (!request) return {};
    const Sizes sizes = GetSizes(kind);
    const PaperSize size{sizes.width.Clamp(request->width.initial),
                         sizes.height.Clamp(request->height.initial)};
    const String text = ToHundredths(size).GetRange();
    return Takes(kind, text) ? text : String();
}

// ---------------------------------------------------------------------- What follows from an edit

KeyValues JobBook::Follow(const String& changed, const String& formerPages)
{
    // A preset that says "same as page size" names no paper, and the document's may be too large to bind.
    const bool isBody = Has(kPaperKeys, changed) && m_model.GetSetting(changed, m_job) != kSameAsPageSize;
    // A cover or other trims ask for no other pages, not even where a job came with some that the binder
    // refuses.
    const bool isFinish =
        m_entry == TrimEntry::ByFinish && IsOneOf(changed, {Key::QZBookFinishWidth, Key::QZBookFinishHeight});
    const bool needsBody = !isBody && (isFinish || changed == Key::QZRIPBooklet || Has(kPaperKeys, changed));
    const bool isCover = changed == Key::QZBookCoverSize;
    FollowOtherTrim(changed);
    const std::optional<PaperSize> former =
        isBody && m_entry == TrimEntry::ByValue ? Measure(formerPages) : std::nullopt;
    // New pages lose as much as the former ones. The trims alone don't tell: they are those of a larger
    // cover.
    if (former) {
        m_lengths.finishWidth += m_body->width - former->width;
        m_lengths.finishHeight += m_body->height - former->height;
    }
    // Who chooses another paper, or another way to trim, has not asked for a finished size.
    else if (IsOneOf(changed, {Key::QZBookTrimType, Key::QZRIPBooklet}) || (isBody && !Fits(PaperKind::Body)))
        Take({BookField::FinishWidth, BookField::FinishHeight}, Make(false));

    KeyValues settings;
    if (needsBody && !Fits(PaperKind::Body)) ReplaceBody(settings);
    if (!isCover && !Fits(PaperKind::Cover)) ReplaceCover(settings);
    // With another cover the book stays as large as it was, and is cut otherwise.
    if (isCover || former || changed == Key::QZBookSpineFloatPoints)
        Take(kTrims, MakeAsLarge(m_lengths.headTrim - m_lengths.footTrim));

    if (!m_faceTrimOnly) settings.emplace_back(Key::QZBookFaceTrimOnly, kFalse);
    AppendLengths(settings);
    // A hot folder can leave a part of the book to the document.
    EraseIf(settings, [this](const KeyValue& setting) {
        return IsUnknownSetting(m_model.GetSetting(setting.key, m_job));
    });
    return settings;
}

KeyValues JobBook::GetDerivedLengths() const
{
    KeyValues lengths;
    AppendLengths(lengths);
    EraseIf(lengths, [this](const KeyValue& length) {
        const BookField field = *GetFieldIDFromControlKey(length.key);
        const bool isTrim = std::count(kTrims.begin(), kTrims.end(), field);
        return m_entry == (isTrim ? TrimEntry::ByValue : TrimEntry::ByFinish);
    });
    return lengths;
}

/// Head and foot trim keep their sum while they are shifted. On some printers they are always the same.
void JobBook::FollowOtherTrim(const String& changed)
{
    const std::optional<BookField> field = GetFieldIDFromControlKey(changed);
    if (m_entry != TrimEntry::ByValue || m_faceTrimOnly ||
        (field != BookField::HeadTrim && field != BookField::FootTrim))
        return;
    const BookField other = field == BookField::HeadTrim ? BookField::FootTrim : BookField::HeadTrim;
    if (m_limits.equalHeadFoot || !m_model.FindQZControlFromKeyword(Key::QZBookTrimShift)) {
        m_lengths[other] = m_lengths[*field];
    } else if (m_trimShift) {
        const TrimmedBook before = MakeAsLarge(0);
        m_lengths[other] =
            before.Get(BookField::HeadTrim) + before.Get(BookField::FootTrim) - m_lengths[*field];
    }
}

void JobBook::Take(std::initializer_list<BookField> fields, const TrimmedBook& book)
{
    for (const BookField field : fields)
        m_lengths[field] = book.Get(field);
}

void JobBook::ReplaceBody(KeyValues& settings)
{
    const String option = FindOption(PaperKind::Body);
    const String size = option.empty() ? GetCustomSize(PaperKind::Body) : option;
    if (size.empty()) return;
    m_body = Measure(size);
    if (!option.empty()) {
        settings.emplace_back(m_model.GetPaperSizeKey(), option);
        return;
    }
    VYXRANGE lengths;
    lengths.SetRange(size);
    settings.emplace_back(m_model.GetCustomPageSizeWidthKey(),
                          StrFmt::GetTxt(static_cast<long>(lengths.minimum)));
    settings.emplace_back(m_model.GetCustomPageSizeHeightKey(),
                          StrFmt::GetTxt(static_cast<long>(lengths.maximum)));
    settings.emplace_back(m_model.GetPaperSizeKey(), m_model.GetCustomPaperSizeOptionKey());
}

/// The new cover is no medium of the catalog.
void JobBook::ReplaceCover(KeyValues& settings)
{
    String size = FindOption(PaperKind::Cover);
    if (size.empty()) size = GetCustomSize(PaperKind::Cover);
    if (size.empty()) return;
    m_cover = Measure(size);
    settings.emplace_back(Key::QZBookCoverSize, size);
    settings.emplace_back(Key::QZCoverSizePCMID, kNoMedium);
    settings.emplace_back(Key::QZCoverSizePCSizeName, kNoMedium);
}

/// A trim that isn't cut stays in the job, for when it is.
void JobBook::AppendLengths(KeyValues& settings) const
{
    if (m_entry == TrimEntry::None) return;
    // A size that no paper can be cut to says nothing of the cuts.
    if (m_entry == TrimEntry::ByFinish && !Fits(PaperKind::Body)) return;
    // A job keeps them rounded, and what is rounded moves what follows from it, at most twice.
    JobBook settled = *this;
    KeyValues lengths;
    for (int round = 0; round < 3; ++round)
        lengths = settled.Settle();
    settings.insert(settings.end(), lengths.begin(), lengths.end());
}

KeyValues JobBook::Settle()
{
    KeyValues lengths;
    const TrimmedBook book = Make();
    for (const BookField field : kLengths) {
        const bool isOfEnds = field == BookField::HeadTrim || field == BookField::FootTrim;
        if (field == BookField::Spine || (isOfEnds && !book.TrimsHeadAndFoot())) continue;
        const String keyword = GetControlKeyFromFieldID(field);
        const double steps = GetStepsPerPoint(m_model, keyword);
        const long length = GetKeptLength(m_model, keyword, std::lround(book.Get(field) * steps));
        m_lengths[field] = length / steps;
        lengths.emplace_back(keyword, StrFmt::GetTxt(length));
    }
    return lengths;
}
