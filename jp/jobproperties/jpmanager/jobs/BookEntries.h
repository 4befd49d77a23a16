// What the entries of mixed media mean for a perfect-bound book: where sheets are inserted, which pages have
// settings of their own, and the places to which the user can step.
#pragma once

#include "BookContents.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/MMSettingData.h"

#include <functional>

/// A range, or the sheets that an entry inserts at one place.
struct BookStop {
    /// The index of the entry.
    int entry;
    /// As the entry writes them.
    String pages;
    /// The first page of the range, or the one behind the sheets.
    int page;
    /// 0 for a range.
    long sheets = 0;
    /// Those of other entries that lie before them at the same place.
    long before = 0;

    bool operator==(const BookStop& other) const;
};
using BookStops = std::vector<BookStop>;

class BookEntries
{
public:
    /// The job's own value of a setting; empty for one that it does not have.
    using JobValue = std::function<String(const String& keyword)>;

    /// Adds to the book what the entries say.
    BookEntries(const MMEntries& entries, const JobValue& jobValue, BookContents& book);

    /// Entry by entry, in this order.
    BookStops GetStops(const std::vector<int>& entries) const;

    /// What the model must know of an inserted sheet to save it.
    struct Mark {
        int entry;
        /// The book has no such place.
        bool invalid;
        /// Its places, where one of them is beside a cover; else empty.
        String replacement;
    };
    const std::vector<Mark>& GetMarks() const { return m_marks; }

private:
    void ReadInserts(const MMEntries& entries, BookContents& book);
    void ReadRanges(const MMEntries& entries, const JobValue& jobValue, BookContents& book);

    std::multimap<int, BookStop> m_stops;
    std::vector<Mark> m_marks;
};
