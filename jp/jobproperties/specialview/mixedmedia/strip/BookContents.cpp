/*
 * Turns a job's booklet settings into the plain data from which its book is drawn. ReadBook
 * collects the values and leaves the setting texts to ReadBookCover and ReadChapterPages. The
 * comparison lets a caller see whether a book has changed.
 */
#include "BookContents.h"

#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <tuple>

namespace
{
String GetCurrent(const JPUISession& session, const String& keyword)
{
    String value;
    session.GetModel().GetControlCurrentSetting(keyword, value);
    return value;
}
}  // namespace

// A field left out of this list could change without the books comparing as different.
bool BookContents::operator==(const BookContents& other) const
{
    const auto fields = [](const BookContents& book) {
        return std::tie(book.documentPages, book.highestPage, book.sides, book.cover, book.coverLast,
                        book.chapters, book.inserts, book.ranges, book.otherSides);
    };
    return fields(*this) == fields(other);
}

// Only "MultiPageNoSpine" makes a separate cover. An unknown type returns the cover as
// constructed.
BookCover ReadBookCover(const String& type, const String& front, const String& back, const String& spine)
{
    BookCover cover;
    if (type == L"SinglePageSpread" || type == L"TwoPageSpread") {
        cover.printed[BookCover::OuterFront] = true;
        cover.printed[BookCover::InnerFront] = type == L"TwoPageSpread";
    } else if (type == L"MultiPageNoSpine") {
        cover.separate = true;
        const auto print = [&](const String& sides, BookCover::Face first, BookCover::Face second) {
            cover.printed[first] = IsOneOf(sides, {L"Side1", L"Both"});
            cover.printed[second] = IsOneOf(sides, {L"Side2", L"Both"});
        };
        print(front, BookCover::OuterFront, BookCover::InnerFront);
        // The faces are the other way round than for the front: side 1 of the back cover lies
        // inside. "Side1" thus prints InnerBack, and "Both" prints both faces.
        print(back, BookCover::InnerBack, BookCover::OuterBack);
        cover.printed[BookCover::Spine] = !spine.empty() && spine != kNone;
    }
    return cover;
}

// Pieces that are not whole numbers are skipped, so "1,x,7" gives 1 and 7. Order and duplicates
// stay as typed.
std::vector<int> ReadChapterPages(const String& text)
{
    std::vector<int> pages;
    for (const wxString& piece : wxSplit(text, L',', L'\0')) {
        int page = 0;
        if (piece.ToInt(&page)) pages.push_back(page);
    }
    return pages;
}

bool IsOneWrapCoverBook(const JPUISession& session)
{
    return session.GetSelectedJobs().size() == 1 && IsWrapCoverBook(GetCurrent(session, Key::QZRIPBooklet));
}

BookContents ReadBook(const JPUISession& session)
{
    const QZControlInfo& model = session.GetModel();
    BookContents book;
    // At least one job must be selected, since front() on an empty list is undefined.
    book.documentPages = session.GetJobManager().GetJobOriginalNumPages(session.GetSelectedJobs().front());
    // An empty duplex setting counts as one-sided, just like kFalse.
    book.sides = IsOneOf(GetCurrent(session, Key::QZDuplex), {L"", kFalse}) ? 1 : 2;
    book.cover = ReadBookCover(
        GetCurrent(session, Key::QZBookCoverInType), GetCurrent(session, Key::QZBookFrCover),
        GetCurrent(session, Key::QZBookBkCover), GetCurrent(session, Key::QZBookSpineContentType));
    book.coverLast = !model.GetPBCoverBodyFirst();
    String chapters;
    model.GetMixedMediaInfo()->GetChapterSetting(chapters);
    book.chapters = ReadChapterPages(chapters);
    return book;
}
