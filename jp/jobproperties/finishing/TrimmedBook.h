// A perfect-bound book on its papers: body, trims and finish size stay consistent, and within what the binder
// can cut. The printer's limits of a trim hold for the cover, which is cut together with the body: where it
// is the larger of the two, trims are given as they are cut off the cover.
#pragma once

#include "FinisherLimits.h"

enum class TrimEntry { None, ByValue, ByFinish, Least };

struct PaperSize {
    double width = 0;
    double height = 0;
};

class TrimmedBook
{
public:
    explicit TrimmedBook(const FinisherLimits& limits);

    const FinisherLimits& GetLimits() const { return m_limits; }
    TrimEntry GetEntry() const { return m_entry; }
    bool HasBody() const { return m_hasBody; }
    bool HasFaceTrimOnly() const { return m_faceTrimOnly; }
    bool HasTrimShift() const { return m_trimShift; }
    bool TrimsHeadAndFoot() const { return m_limits.trimsCoverAndBody && !m_faceTrimOnly; }
    double Get(BookField field) const { return GetOffCover(field, m_lengths[field]); }
    /// A trim without what is cut off the cover alone.
    double GetBodyTrim(BookField field) const { return m_lengths[field]; }
    /// What a trim, the spine or a side of the finish size may become.
    LengthRange GetRange(BookField field) const;
    /// The finish widths or heights that the papers can be cut to.
    LengthRange GetReach(BookField field) const;

    void SetEntry(TrimEntry entry);
    void SetFaceTrimOnly(bool on);
    /// On: head and foot trim keep their sum when one of them is set alone.
    void SetTrimShift(bool on) { m_trimShift = on; }
    /// For what `GetRange` is for. A value that can't be cut becomes the nearest that can.
    void Set(BookField field, double value, bool alone);
    /// The finish size that a book had, with its head trim less its foot trim. The trims follow where they
    /// can.
    void Restore(const PaperSize& finish, double headLessFoot);
    void SetBody(const PaperSize& size);
    void SetCover(const PaperSize& size);

private:
    /// The back of the cover is not cut, but has the finished size before.
    bool HasFinishedBack() const;
    /// By how much the cover's front extends beyond the body of such a book while nothing is cut; less than
    /// 0 where it is the smaller one.
    double GetUncutOverhang() const;
    /// A trim of the body as it is cut off the cover, and the other way round. Other lengths are the same.
    double GetOffCover(BookField field, double length) const;
    double GetOffBody(BookField field, double length) const;
    LengthRange GetTrimLimits(BookField field) const;
    /// A total that the limits allow, divided in the proportion of head and foot.
    void SetHeadAndFoot(double total, double head, double foot);
    void UpdateReach();
    void UpdateOverhang();
    void Settle();
    void SettleHeadAndFoot();
    double GetSettledFaceTrim() const;

    FinisherLimits m_limits;
    BookOf<double> m_lengths;
    TrimEntry m_entry = TrimEntry::Least;
    bool m_trimShift = false;
    bool m_faceTrimOnly = false;
    /// While only the face is trimmed.
    double m_savedHead = 0;
    double m_savedFoot = 0;

    bool m_hasBody = false;
    /// False again with each new body.
    bool m_hasCover = false;
    /// By how much the cover extends beyond the body: at each end of the spine, and opposite it.
    PaperSize m_overhang;
    LengthRange m_reachWidth;
    LengthRange m_reachHeight;
};
