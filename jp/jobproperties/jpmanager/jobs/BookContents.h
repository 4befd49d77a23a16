// What a perfect-bound book consists of.
#pragma once

#include "jp/core/String.h"

#include <array>
#include <map>
#include <vector>

class QZControlInfo;

/// First and last page.
struct PageSpan {
    int first = 0;
    int last = 0;

    bool operator==(const PageSpan& other) const { return first == other.first && last == other.last; }
    bool operator<(const PageSpan& other) const
    {
        return first != other.first ? first < other.first : last < other.last;
    }
};
using PageSpans = std::vector<PageSpan>;

/// The faces of the cover on which pages of the document are printed.
struct BookCover {
    enum Face { OuterFront, InnerFront, InnerBack, OuterBack, Spine, kFaceCount };

    std::array<bool, kFaceCount> printed{};
    /// Back and spine are pages of their own; otherwise the front's pages spread over them.
    bool separate = false;

    int GetFrontPages() const { return printed[OuterFront] + printed[InnerFront]; }
    int GetBackPages() const { return printed[InnerBack] + printed[OuterBack] + printed[Spine]; }
    bool operator==(const BookCover& other) const
    {
        return printed == other.printed && separate == other.separate;
    }
};

struct BookContents {
    /// Of the document; less than 1 when it is unknown.
    int documentPages = -1;
    /// That an entry names. It stands in for an unknown number of pages.
    int highestPage = 0;
    /// 1 or 2.
    int sides = 1;
    BookCover cover;
    /// The cover's sheet is numbered after all others.
    bool coverLast = true;
    /// Pages on which chapters start.
    std::vector<int> chapters;
    /// How many sheets are inserted before a page. The one behind the last page of the body stands for the
    /// place before the back cover.
    std::map<int, long> inserts;
    /// Pages with settings of their own: they begin and end with a sheet. In rising order.
    PageSpans ranges;
    /// Those of them that are printed on one side in a two-sided book, or the reverse.
    PageSpans otherSides;

    int GetPageCount() const { return documentPages >= 1 ? documentPages : highestPage; }
    /// The first page of the body.
    int GetAfterFrontCoverPage() const { return 1 + cover.GetFrontPages(); }
    /// The page behind the last one of the body.
    int GetBeforeBackCoverPage() const { return GetPageCount() + 1 - cover.GetBackPages(); }

    bool operator==(const BookContents& other) const;
};

/// The printed faces of a cover of that type, from the settings of its front, its back and its spine.
BookCover ReadBookCover(const String& type, const String& front, const String& back, const String& spine);
/// "3, 7,x,,12": 3, 7 and 12.
std::vector<int> ReadChapterPages(const String& text);

/// All but what the entries of mixed media say. `pages` are those of the document.
BookContents ReadBook(const QZControlInfo& model, int job, int pages);
