/*
 * Applies edits to a perfect-bound book held in a TrimmedBook and tells the caller which lengths
 * and paper sizes change as a result. An edit updates m_book, List puts the affected values and
 * paper requests into m_pending, and Report hands out those that IsDue lets through, leaving the
 * others for a later call. The first value entered for a length is kept in m_first, which decides
 * what is due and later restores the finished size. Papers take their own path: they are checked
 * against the book first, and one that fits answers the pending request for its kind.
 */
#include "PBFinisher.h"

#include "jp/core/StrFmt.h"

namespace
{
bool IsPaper(BookField field)
{
    // Relies on the order of the enumeration: the body and cover sizes come after the trims, the
    // finished size and the spine.
    return field >= BookField::BodyWidth;
}

/// "612 792".
bool ReadSize(const String& text, NamedPaper& paper)
{
    // Exactly one space is required, so a name with letters or a list of three numbers is refused
    // before anything is parsed.
    if (text.find_first_not_of(L"0123456789., ") != String::npos || text.Freq(L' ') != 1) return false;
    StrFmt::GetNumber(text.BeforeFirst(L' '), paper.width);
    StrFmt::GetNumber(text.AfterFirst(L' '), paper.height);
    return paper.width > 0 && paper.height > 0;
}
}  // namespace

// ---------------------------------------------------------------------- Edits

BookChanges PBFinisher::switchEntryType(TrimEntry entry)
{
    m_book.SetEntry(entry);
    m_begun = m_entryChosen = true;
    RestoreFirstFinish();
    List(kTrims | kSpine | kBody);
    return Report();
}

/// A book comes with its values first, which say nothing before its way of trimming and its body are known.
void PBFinisher::RestoreFirstFinish()
{
    if (m_finishRestored || !m_entryChosen || !m_book.HasBody()) return;
    // Set even when no finished size was entered, so this runs once and cannot overwrite later
    // edits.
    m_finishRestored = true;
    if (m_first.finishWidth && m_first.finishHeight)
        m_book.Restore({*m_first.finishWidth, *m_first.finishHeight},
                       m_first.headTrim.value_or(0) - m_first.footTrim.value_or(0));
}

BookChanges PBFinisher::setFaceTrimOnOff(bool on)
{
    if (on != m_book.HasFaceTrimOnly()) {
        m_book.SetFaceTrimOnly(on);
        List(kTrims | kBody);
    }
    // Reports even without a change, since entries that waited before may have become due.
    return Report();
}

BookChanges PBFinisher::setTrimShiftOnOff(bool on)
{
    m_book.SetTrimShift(on);
    List(kTrims);
    return Report();
}

BookChanges PBFinisher::setData(const Values& values)
{
    const bool equal = getLimits().equalHeadFoot;
    unsigned parts = kNothing;
    for (const auto& [field, value] : values) {
        // With equal trims the head decides: a foot value is skipped here and the head value is
        // entered for both. Entering it through Enter also fills m_first for the foot trim,
        // without which its change would go on waiting.
        if (equal && field == BookField::FootTrim) continue;
        parts |= Enter(field, value, values.size() == 1);
        if (equal && field == BookField::HeadTrim) Enter(BookField::FootTrim, value, false);
    }
    List(parts);
    return Report();
}

/// What must be reported then.
unsigned PBFinisher::Enter(BookField field, double value, bool alone)
{
    if (IsPaper(field)) return kNothing;
    // Later values leave this alone, because RestoreFirstFinish needs what the book came with.
    if (!m_first[field]) m_first[field] = value;
    m_book.Set(field, value, alone);

    const TrimEntry entry = m_book.GetEntry();
    if (field == BookField::Spine) return kTrims | kSpine | kCover;
    // A finished size moves the other lengths and asks for a body when the book is trimmed by
    // finish; otherwise the book is told of it but nothing is listed.
    if (field == BookField::FinishWidth || field == BookField::FinishHeight)
        return entry == TrimEntry::ByFinish ? kTrims | kBody : kNothing;
    return entry == TrimEntry::ByValue ? kTrims : kNothing;
}

PaperFault PBFinisher::resetPaperSize(PaperKind kind, NamedPaper paper, BookChanges& changes)
{
    // Must come before m_begun is set, as the check treats a paper differently until then. The
    // paper goes in by reference, so what is stored below is the paper as the check left it. On a
    // fault neither the book nor the changes are touched.
    const PaperFault fault = isPaperSizeOK(kind, paper);
    if (fault == PaperFault::None) {
        m_papers[Index(kind)] = paper;
        m_begun = true;
        kind == PaperKind::Body ? TakeBody(paper) : TakeCover(paper);
        const BookChanges more = Report();
        changes.insert(changes.end(), more.begin(), more.end());
    }
    return fault;
}

void PBFinisher::TakeBody(const NamedPaper& paper)
{
    m_book.SetBody(Orient(paper, paper.shortEdgeFeed));
    // Needs the body set above, and must precede List so that the listed trims are those of the
    // restored book.
    RestoreFirstFinish();
    List(kTrims | kCover);
    // The paper just taken answers the request for a body, which would otherwise be reported
    // again.
    Drop(PaperKind::Body);
}

void PBFinisher::TakeCover(const NamedPaper& paper)
{
    m_book.SetCover(Orient(paper, true));
    List(kTrims);
    // The first cover of a book that has only its face trimmed may still have to give way.
    const bool givesWay = m_entryChosen && !m_coverChosen && m_book.GetEntry() == TrimEntry::ByValue &&
                          m_book.HasFaceTrimOnly();
    // Comes after givesWay is worked out, which asks about the covers before this one. A cover
    // taken before the way of trimming is chosen does not count.
    m_coverChosen = m_coverChosen || m_entryChosen;
    if (!givesWay) Drop(PaperKind::Cover);
}

PaperFault PBFinisher::setCoverPaper(const String& name, BookChanges& changes)
{
    const std::vector<NamedPaper>& papers = getPaperVec(PaperKind::Cover);
    const auto known = std::find_if(papers.begin(), papers.end(),
                                    [&name](const NamedPaper& paper) { return paper.name == name; });
    NamedPaper paper{name};
    if (known != papers.end())
        paper = *known;
    else if (!ReadSize(name, paper))
        return PaperFault::OutOfRange;
    // Replaces the feed direction of a listed paper too; a square sheet counts as not fed by its
    // short edge.
    paper.shortEdgeFeed = paper.width < paper.height;
    return resetPaperSize(PaperKind::Cover, paper, changes);
}

// ---------------------------------------------------------------------- Papers

PaperFault PBFinisher::isPaperSizeOK(PaperKind kind, NamedPaper& paper)
{
    PaperNames& names = m_names[Index(kind)];
    const bool known = names.Correct(paper);
    const PaperFault fault = CheckPaper(m_book, kind, Orient(paper, paper.shortEdgeFeed), !m_begun);
    if (known && fault == PaperFault::None) names.Remember(paper);
    return fault;
}

std::optional<PaperRequest> PBFinisher::getPaperRanges(PaperKind kind) const
{
    std::optional<PaperRequest> request = m_begun ? GetPaperRequest(m_book, kind) : std::nullopt;
    if (!request || !m_book.HasBody()) return request;
    const double width = getData(BookField::BodyWidth);
    const double height = getData(BookField::BodyHeight);
    request->width.initial = width;
    if (kind == PaperKind::Cover) {
        request->width.low = width;
        // The cover wraps both halves and the spine along its height: a body 792 high with a spine
        // of 10 starts at 2 * 792 + 10 = 1594.
        request->height.initial = 2 * height + getData(BookField::Spine);
        return request;
    }
    request->height.initial = height;
    const TrimEntry entry = m_book.GetEntry();
    // Without a finished size to reach, the binder's own limits apply, with the present body as
    // the starting value.
    if (entry == TrimEntry::None || entry == TrimEntry::Least)
        return PaperRequest{{getLimits().lengths.bodyWidth, width}, {getLimits().lengths.bodyHeight, height}};
    return request;
}

NamedPaper PBFinisher::getPreviousPaper(PaperKind kind) const
{
    const NamedPaper& paper = m_papers[Index(kind)];
    if (kind == PaperKind::Body || !paper.name.empty()) return paper;
    return {L"A3.IMG-AREA.FullBleed", 842, 1191, true};
}

// ---------------------------------------------------------------------- Changes

BookChanges PBFinisher::emitpbData()
{
    // The spine brings a request for a cover with it, see List below.
    List(kTrims | kSpine);
    return Report();
}

BookChanges PBFinisher::requestPaper(PaperKind kind)
{
    ListRequest(kind);
    return Report();
}

void PBFinisher::registerdDelayedEmission(const BookChanges& changes, bool fieldsOnly)
{
    // Replaces what is pending for the same field and reports nothing itself; the changes go out
    // with a later Report if they are due.
    for (const BookChange& change : changes)
        if (!fieldsOnly || !IsPaper(change.field)) m_pending[change.field] = change;
}

void PBFinisher::List(unsigned parts)
{
    if (parts & kTrims)
        for (const BookField field : {BookField::HeadTrim, BookField::FaceTrim, BookField::FootTrim,
                                      BookField::FinishWidth, BookField::FinishHeight})
            List(field);
    if (parts & kSpine) List(BookField::Spine);
    // A body request takes precedence, because the cover depends on the body that is chosen.
    if (parts & kBody)
        ListRequest(PaperKind::Body);
    else if (parts & (kCover | kSpine))
        ListRequest(PaperKind::Cover);
}

void PBFinisher::List(BookField field)
{
    const double value = getData(field);
    const LengthRange range = getRange(field);
    // The range is widened to hold the present value: 0 to 10 with a value of 12 is listed as 0 to
    // 12. An earlier entry for the field is overwritten, so the latest one is reported.
    m_pending[field] = {field, std::min(range.low, value), value, std::max(range.high, value)};
}

void PBFinisher::ListRequest(PaperKind kind)
{
    const std::optional<PaperRequest> request = GetPaperRequest(m_book, kind);
    if (!request) return;
    const auto list = [this](BookField field, const FinisherLimits::Length& length) {
        m_pending[field] = {field, length.low, length.initial, length.high};
    };
    const bool isBody = kind == PaperKind::Body;
    list(isBody ? BookField::BodyWidth : BookField::CoverWidth, request->width);
    list(isBody ? BookField::BodyHeight : BookField::CoverHeight, request->height);
}

void PBFinisher::Drop(PaperKind kind)
{
    const bool isBody = kind == PaperKind::Body;
    m_pending[isBody ? BookField::BodyWidth : BookField::CoverWidth].reset();
    m_pending[isBody ? BookField::BodyHeight : BookField::CoverHeight].reset();
}

/// Otherwise a change waits.
bool PBFinisher::IsDue(BookField field) const
{
    // A trim, finished length or spine waits until a first value for it has been entered.
    if (!IsPaper(field)) return m_first[field].has_value();
    const TrimEntry entry = m_book.GetEntry();
    const bool needsNoFinish = entry == TrimEntry::None || entry == TrimEntry::Least;
    if (!m_begun || !(needsNoFinish || (m_first.finishWidth && m_first.finishHeight))) return false;
    // Body fields come before CoverWidth in the enumeration and are due at this point; a cover
    // also needs a body and a spine, from which its size follows.
    return field < BookField::CoverWidth || (m_book.HasBody() && m_first.spine);
}

BookChanges PBFinisher::Report()
{
    // Another body would ask for another cover.
    if (m_pending.bodyWidth && IsDue(BookField::BodyWidth)) Drop(PaperKind::Cover);
    BookChanges changes;
    for (const BookField field : kBookFields) {
        std::optional<BookChange>& change = m_pending[field];
        if (!change || !IsDue(field)) continue;
        changes.push_back(*change);
        // Cleared once handed out, so that the next Report does not repeat it; what is not due
        // stays.
        change.reset();
    }
    return changes;
}

// ---------------------------------------------------------------------- Start

PBFinisher::StartUpData PBFinisher::getUIData() const
{
    StartUpData data{m_book.GetEntry(), m_book.HasFaceTrimOnly(), m_book.HasTrimShift(), {}};
    for (const BookField field : kBookFields)
        data.lengths[field] = getData(field);
    return data;
}

BookChanges PBFinisher::setUIDataAfterCover(const StartUpData& data)
{
    const BookOf<double>& lengths = data.lengths;
    m_book = TrimmedBook(getLimits());
    m_book.Set(BookField::Spine, lengths.spine, false);
    m_book.SetFaceTrimOnly(data.faceTrimOnly);
    m_book.SetTrimShift(data.trimShift);
    m_book.SetBody({lengths.bodyWidth, lengths.bodyHeight});
    m_book.SetCover({lengths.coverWidth, lengths.coverHeight});
    m_book.SetEntry(data.entry);
    // Comes after the body and the way of trimming, the same order that RestoreFirstFinish waits
    // for.
    m_book.Restore({lengths.finishWidth, lengths.finishHeight}, lengths.headTrim - lengths.footTrim);
    // Counts the stored lengths as entered, so that IsDue does not hold back the changes emitted
    // below.
    for (const BookField field : kBookFields)
        m_first[field] = lengths[field];
    m_begun = m_entryChosen = m_finishRestored = m_coverChosen = true;
    return emitpbData();
}

int PBFinisher::initializeDone(int step)
{
    // A result equal to the step means that it is new, a greater one that it was done before. With
    // m_nextStep at 2, step 1 returns 2 and changes nothing, while step 2 returns 2 and moves
    // m_nextStep to 3.
    if (m_nextStep > step) return m_nextStep;
    m_nextStep = step + 1;
    return step;
}
