// The perfect binder's rules for one book: it is told one edit after the other, and answers each with the
// fields that have changed with it. Each user owns one, made from the limits of the printer in question.
#pragma once

#include "PaperNames.h"
#include "PaperRules.h"

#include <array>
#include <utility>
#include <vector>

/// What an edit has made of a field: its value, and the values that it may take now. For the width and the
/// height of a paper these are the sizes that would fit, and the one to prefer; the two follow each other.
struct BookChange {
    BookField field;
    double minimum;
    double value;
    double maximum;
};

using BookChanges = std::vector<BookChange>;

class PBFinisher
{
public:
    using Values = std::vector<std::pair<BookField, double>>;

    explicit PBFinisher(const FinisherLimits& limits) : m_book(limits) {}

    // Edits. Trims, spine and finish size are reported once they have been entered for the first time.
    BookChanges switchEntryType(TrimEntry entry);
    BookChanges setFaceTrimOnOff(bool on);
    /// On: head and foot trim keep their sum when one of them is entered alone.
    BookChanges setTrimShiftOnOff(bool on);
    /// For trims, spine and finish size. A value that can't be cut becomes the nearest that can.
    BookChanges setData(const Values& values);
    /// A paper that is refused changes nothing. The changes say nothing of the paper itself.
    PaperFault resetPaperSize(PaperKind kind, NamedPaper paper, BookChanges& changes);
    /// By the name of a paper in `getPaperVec`, or as "width height" in points. Any other text is OutOfRange.
    PaperFault setCoverPaper(const String& name, BookChanges& changes);

    // Questions.
    double getData(BookField field) const { return m_book.Get(field); }
    LengthRange getRange(BookField field) const { return m_book.GetRange(field); }
    const FinisherLimits& getLimits() const { return m_book.GetLimits(); }
    /// Gives a paper with a known name its exact size.
    PaperFault isPaperSizeOK(PaperKind kind, NamedPaper& paper);
    /// The sizes that would fit, with the present one as the preferred; nothing before the first edit.
    std::optional<PaperRequest> getPaperRanges(PaperKind kind) const;
    /// The paper last taken; for a cover A3 before the first.
    NamedPaper getPreviousPaper(PaperKind kind) const;
    /// Papers to choose from, which the owner fills in.
    std::vector<NamedPaper>& getPaperVec(PaperKind kind) { return m_choices[Index(kind)]; }
    /// Whether the papers can be cut to this finish width or height.
    bool checkNewFinish(BookField side, double length) const
    {
        return m_book.GetReach(side).Contains(length);
    }
    FinishRanges getFinishSizeRangeWithAspectRatio() const
    {
        return ::getFinishSizeRangeWithAspectRatio(m_book);
    }

    // Reports.
    /// Everything once more.
    BookChanges emitpbData();
    /// Which papers would fit, after one that does not.
    BookChanges requestPaper(PaperKind kind);
    /// Changes that the caller has not used come again with the next edit; with `fieldsOnly`, not those of
    /// papers.
    void registerdDelayedEmission(const BookChanges& changes, bool fieldsOnly = false);

    /// A book as it was left: its lengths as they were reported.
    struct StartUpData {
        TrimEntry entry = TrimEntry::None;
        bool faceTrimOnly = false;
        bool trimShift = false;
        BookOf<double> lengths;
    };
    StartUpData getUIData() const;
    BookChanges setUIDataAfterCover(const StartUpData& data);
    /// For a start in numbered steps, each of which must happen once: `step` the first time, then the next
    /// one.
    int initializeDone(int step);

private:
    /// What a list of changes covers.
    enum Part : unsigned { kNothing, kTrims = 1, kSpine = 2, kBody = 4, kCover = 8 };

    static size_t Index(PaperKind kind) { return kind == PaperKind::Body ? 0 : 1; }
    unsigned Enter(BookField field, double value, bool alone);
    void RestoreFirstFinish();
    void TakeBody(const NamedPaper& paper);
    void TakeCover(const NamedPaper& paper);

    void List(unsigned parts);
    void List(BookField field);
    void ListRequest(PaperKind kind);
    void Drop(PaperKind kind);
    bool IsDue(BookField field) const;
    BookChanges Report();

    TrimmedBook m_book;
    /// As they were entered at first.
    BookOf<std::optional<double>> m_first;
    BookOf<std::optional<BookChange>> m_pending;
    /// Until then papers need only keep to the printer's limits.
    bool m_begun = false;
    bool m_entryChosen = false;
    bool m_finishRestored = false;
    bool m_coverChosen = false;
    int m_nextStep = 0;
    std::array<PaperNames, 2> m_names;
    std::array<std::vector<NamedPaper>, 2> m_choices;
    std::array<NamedPaper, 2> m_papers;
};
