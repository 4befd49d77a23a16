// The perfect-bound book that the settings of a job describe. It is made for one question, or for one edit of
// the user, and keeps nothing: what an edit has left behind can be told from the settings that it did not
// touch. So the finished size still tells what head and foot trim were before one of them was changed.
#pragma once

#include "PaperRules.h"
#include "jp/core/String.h"
#include "jp/core/VyxRange.h"
#include "jp/jobproperties/JPCC/QZClasses/services/TrimSizes.h"

#include <initializer_list>
#include <optional>
#include <vector>

class QZControlInfo;

class JobBook
{
public:
    /// Nothing for a job that is no such book, and on a printer whose binder does not trim.
    static std::optional<JobBook> Find(const QZControlInfo& model, int job);
    /// A change of any of these settings is an edit of the book.
    static Strings GetKeys();
    /// Those that hold a length of it.
    static Strings GetLengthKeys();
    /// The job is such a book, and the binder takes no body of this size, however it is trimmed. The size is
    /// an option, or "width height" in points; empty for that of the job.
    static bool Refuses(const QZControlInfo& model, int job, const String& size = {});

    /// What follows in the job from the user's change of a setting. The paper that the user has chosen stays;
    /// another one that no longer fits is replaced. The model must be checking its options against this job.
    /// `formerPages`: the size of the pages before, an option or "width height" in points.
    KeyValues Follow(const String& changed, const String& formerPages);
    /// The lengths that the way to trim does not leave to the user, as the others make them.
    KeyValues GetDerivedLengths() const;

    /// Of a length, as numbers of the setting; nothing where the printer's own range holds.
    std::optional<TrimRange> GetRange(const String& keyword) const;

    /// Whether the book can be made of a paper.
    PaperFault Check(PaperKind kind, const NamedPaper& paper) const;
    /// Of an option of the page size, or "width height" in points.
    bool Takes(PaperKind kind, const String& size) const
    {
        return Check(kind, Measure(size)) == PaperFault::None;
    }
    /// It takes the option of the page size, and no setting of the job stands against that.
    bool Offers(PaperKind kind, const String& option) const
    {
        return Takes(kind, option) && !IsBlocked(kind, option);
    }
    struct Sizes {
        LengthRange width;
        LengthRange height;
    };
    /// Those that both the binder and the printer take, along the spine and across it.
    Sizes GetSizes(PaperKind kind) const;
    /// The size that the binder prefers, within what the printer takes, as "width height"; empty when it
    /// refuses even that.
    String GetCustomSize(PaperKind kind) const;
    /// No paper can be cut to the finished size that the user has asked for.
    bool LacksPaper() const;
    /// In that case, what the finished width or height can be beside the other one.
    TrimRange GetFinishRange(const String& keyword) const;

private:
    JobBook(const QZControlInfo& model, int job, const FinisherLimits& limits);

    std::optional<PaperSize> ReadBody() const;
    std::optional<PaperSize> ReadCover() const;
    std::optional<PaperSize> Measure(const String& size) const;
    VYXRANGE ReadRange(void (QZControlInfo::*read)(long*, long*) const) const;

    TrimRange ToSetting(const String& keyword, const LengthRange& range) const;

    TrimmedBook Make(bool byFinish) const;
    TrimmedBook Make() const { return Make(m_entry == TrimEntry::ByFinish); }
    TrimmedBook MakeAsLarge(double headLessFoot) const;
    PaperFault Check(PaperKind kind, const std::optional<PaperSize>& paper) const;
    bool Fits(PaperKind kind) const
    {
        return Check(kind, kind == PaperKind::Body ? m_body : m_cover) == PaperFault::None;
    }
    String FindOption(PaperKind kind) const;
    bool IsBlocked(PaperKind kind, const String& option) const;
    bool IsOnlyReleased(const String& option) const;

    void FollowOtherTrim(const String& changed);
    void Take(std::initializer_list<BookField> fields, const TrimmedBook& book);
    void ReplaceBody(KeyValues& settings);
    void ReplaceCover(KeyValues& settings);
    void AppendLengths(KeyValues& settings) const;
    /// Takes the lengths that the book has, as a job keeps them.
    KeyValues Settle();

    const QZControlInfo& m_model;
    int m_job;
    FinisherLimits m_limits;
    TrimEntry m_entry;
    bool m_faceTrimOnly;
    bool m_trimShift;
    /// In points.
    BookOf<double> m_lengths;
    std::optional<PaperSize> m_body;
    std::optional<PaperSize> m_cover;
};
