/*
 * Gathers from a job's settings what its perfect-bound book consists of: ReadBook fetches the
 * values, and ReadBookCover and ReadChapterPages turn the texts into printed faces and page
 * numbers.
 */
#include "BookContents.h"

#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"

#include <tuple>

bool BookContents::operator==(const BookContents& other) const
{
    // A field missing from this list would let two differing books compare as equal.
    const auto fields = [](const BookContents& book) {
        return std::tie(book.documentPages, book.highestPage, book.sides, book.cover, book.coverLast,
                        book.chapters, book.inserts, book.ranges, book.otherSides);
    };
    return fields(*this) == fields(other);
}

BookCover ReadBookCover(const String& type, const String& front, const String& back, const String& spine)
{
    BookCover cover;
    // Spreads ignore the three side settings. "TwoPageSpread" prints both front faces, so
    // GetFrontPages gives 2 and the body starts on page 3.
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
        // On the back, Side1 is the inner face: "Side2" prints OuterBack alone.
        print(back, BookCover::InnerBack, BookCover::OuterBack);
        cover.printed[BookCover::Spine] = !spine.empty() && spine != kNone;
    }
    return cover;
}

std::vector<int> ReadChapterPages(const String& text)
{
    std::vector<int> pages;
    // The null character switches off wxSplit's escape character, which is a backslash by default.
    for (wxString piece : wxSplit(text, L',', L'\0')) {
        int page = 0;
        piece.Trim().Trim(false);
        // Refuses signs, which ToInt would accept. An empty piece passes this test, but ToInt then
        // fails on it.
        const bool isNumber = piece.find_first_not_of(L"0123456789") == wxString::npos;
        if (isNumber && piece.ToInt(&page) && page > 0) pages.push_back(page);
    }
    return pages;
}

BookContents ReadBook(const QZControlInfo& model, int job, int pages)
{
    BookContents book;
    book.documentPages = pages;
    // An empty duplex setting counts as one-sided, just as kFalse does.
    book.sides = IsOneOf(model.GetSetting(Key::QZDuplex, job), {L"", kFalse}) ? 1 : 2;
    book.cover = ReadBookCover(
        model.GetSetting(Key::QZBookCoverInType, job), model.GetSetting(Key::QZBookFrCover, job),
        model.GetSetting(Key::QZBookBkCover, job), model.GetSetting(Key::QZBookSpineContentType, job));
    book.coverLast = !model.GetPBCoverBodyFirst();
    book.chapters = ReadChapterPages(model.GetMixedMediaInfo()->m_settings->GetSettingData(job)->m_chapters);
    // The highest page, inserts and ranges still have their defaults, so with `pages` below 1
    // GetPageCount gives 0 until highestPage is set.
    return book;
}
