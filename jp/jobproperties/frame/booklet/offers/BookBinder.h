// What the perfect binder has to say about the selected jobs together: what suits all of them. It reads them
// when it is made, and is made anew for each question or dialog.
//
// What follows from an edit, the ranges of the lengths, and what the way to trim disables are rules like
// others (jpmanager/rules/BinderRules.cpp), which every control obeys by itself.
#pragma once

#include "jp/jobproperties/finishing/JobBook.h"
#include "jp/jobproperties/specialview/mixedmedia/EntryTask.h"

#include <vector>

class JPUISession;

class BookBinder
{
public:
    explicit BookBinder(const JPUISession& session);

    /// Every selected job is a perfect-bound book, on a printer whose binder trims. Otherwise every paper
    /// will do.
    bool Trims() const { return m_trims; }
    /// An option of the page size.
    bool Offers(PaperKind kind, const String& option) const;
    /// Of an option, or "width height" in points.
    bool Takes(PaperKind kind, const String& size) const;
    BookPaper::Verdict Check(PaperKind kind, const NamedPaper& paper) const;

    /// What every book can be made of; inverted ranges where there is no such size.
    JobBook::Sizes GetSizes(PaperKind kind) const;

    /// No paper can be cut to the finished size that the user has asked for. The alerts of the trim picture
    /// show then, and the page can't be confirmed.
    bool LacksPaper() const;
    /// For the alert of the finished width or height: what it can be beside the other one, as numbers of the
    /// setting.
    TrimRange GetFinishRange(const String& keyword) const;

private:
    std::vector<JobBook> m_books;
    bool m_trims = false;
};
