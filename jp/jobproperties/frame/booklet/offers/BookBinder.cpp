/*
 * Combines the answers of the selected jobs' books into one: a paper must suit all of them, and
 * size ranges are cut down to what they share. The books are collected in the constructor and then
 * only read. With no books nothing objects: papers are offered and fit, and none is lacking.
 */
#include "BookBinder.h"

#include "jp/core/Lists.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <algorithm>
#include <climits>

BookBinder::BookBinder(const JPUISession& session)
{
    const std::vector<int> jobs = session.GetSelectedJobs();
    for (const int job : jobs)
        if (const auto book = JobBook::Find(session.GetModel(), job)) m_books.push_back(*book);
    // One job without a book is enough to make this false. With three jobs and two books, Trims()
    // is false, yet the questions below are still put to those two.
    m_trims = !m_books.empty() && m_books.size() == jobs.size();
}

bool BookBinder::Offers(PaperKind kind, const String& option) const
{
    return std::all_of(m_books.begin(), m_books.end(),
                       [&](const JobBook& book) { return book.Offers(kind, option); });
}

bool BookBinder::Takes(PaperKind kind, const String& size) const
{
    return std::all_of(m_books.begin(), m_books.end(),
                       [&](const JobBook& book) { return book.Takes(kind, size); });
}

BookPaper::Verdict BookBinder::Check(PaperKind kind, const NamedPaper& paper) const
{
    // The first book with a fault decides the verdict, and later ones are not asked.
    for (const JobBook& book : m_books) {
        const PaperFault fault = book.Check(kind, paper);
        if (fault == PaperFault::AspectRatio) return BookPaper::Verdict::WrongRatio;
        if (fault != PaperFault::None) return BookPaper::Verdict::Unsuitable;
    }
    return BookPaper::Verdict::Fits;
}

JobBook::Sizes BookBinder::GetSizes(PaperKind kind) const
{
    // Without this, front() would be called on an empty list.
    if (m_books.empty()) return {};
    JobBook::Sizes common = m_books.front().GetSizes(kind);
    for (const JobBook& book : m_books) {
        const JobBook::Sizes sizes = book.GetSizes(kind);
        common = {Intersect(common.width, sizes.width), Intersect(common.height, sizes.height)};
    }
    return common;
}

bool BookBinder::LacksPaper() const
{
    return AnyOf(m_books, [](const JobBook& book) { return book.LacksPaper(); });
}

TrimRange BookBinder::GetFinishRange(const String& keyword) const
{
    // The widest range to start from, so the first book sets the limits: 100 to 300 and 200 to 400
    // give 200 to 300.
    TrimRange common{0, LONG_MAX};
    for (const JobBook& book : m_books) {
        const TrimRange range = book.GetFinishRange(keyword);
        common = {std::max(common.least, range.least), std::min(common.most, range.most)};
    }
    return common;
}
