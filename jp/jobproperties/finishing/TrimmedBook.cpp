/*
 * Keeps trims, spine, finish size and papers of one book in agreement. An edit stores its value,
 * then refreshes what depends on it: the reach, which is the finish sizes that the papers can be
 * cut to, and the overhang, by which the cover stands out beyond the body. Settle reads both and
 * comes last; it derives trims or finish size according to the entry type. Trims are stored as cut
 * off the body, while Set and GetRange deal in lengths cut off the cover, and GetOffBody and
 * GetOffCover convert between the two.
 */
#include "TrimmedBook.h"

namespace
{
// The greatest trim leaves the least, so the ends swap. It also works backward: 600 less trims of
// 10 to 40 leaves 560 to 590, and 600 less finish sizes of 560 to 590 gives the trims of 10 to 40.
LengthRange CutOff(double paper, const LengthRange& trims)
{
    return {paper - trims.high, paper - trims.low};
}
}  // namespace

TrimmedBook::TrimmedBook(const FinisherLimits& limits) : m_limits(limits)
{
    // Must come before the lengths are read below, as they are taken from the completed limits.
    m_limits.Complete();
    const auto& lengths = m_limits.lengths;
    for (const BookField trim : {BookField::HeadTrim, BookField::FaceTrim, BookField::FootTrim})
        m_lengths[trim] = lengths[trim].low;
    for (const BookField field : {BookField::Spine, BookField::FinishWidth, BookField::FinishHeight})
        m_lengths[field] = lengths[field].initial;
    m_savedHead = m_lengths.headTrim;
    m_savedFoot = m_lengths.footTrim;
    // Until there is a body, every finish size within the printer's limits counts as reachable.
    m_reachWidth = lengths.finishWidth;
    m_reachHeight = lengths.finishHeight;
}

// ---------------------------------------------------------------------- What holds now

bool TrimmedBook::HasFinishedBack() const
{
    // The back has its finish size before the cut when the binder does not cut cover and body
    // together. This matters only once both papers are there and something is trimmed.
    return !m_limits.trimsCoverAndBody && m_hasBody && m_hasCover && m_entry != TrimEntry::None;
}

double TrimmedBook::GetUncutOverhang() const
{
    // For both panels together, and negative for a small cover: with a spine of 10 and a body 800
    // high, a cover of 1650 gives 40 and one of 1600 gives -10.
    return m_lengths.coverHeight - m_lengths.spine - 2 * m_lengths.bodyHeight;
}

double TrimmedBook::GetOffCover(BookField field, double length) const
{
    if (field == BookField::HeadTrim || field == BookField::FootTrim) return length + m_overhang.width;
    if (field != BookField::FaceTrim) return length;
    // A smaller back leaves more of the sheet to the front.
    if (HasFinishedBack()) return length + std::max(0.0, GetUncutOverhang() + length);
    return length + m_overhang.height;
}

double TrimmedBook::GetOffBody(BookField field, double length) const
{
    // Undoes both cases of GetOffCover: 35 with an overhang of -5 gives min(35, 20) = 20, and 20
    // with -30 gives min(20, 25) = 20.
    if (field == BookField::FaceTrim && HasFinishedBack())
        return std::min(length, (length - GetUncutOverhang()) / 2);
    // Here the difference between cover and body does not depend on the length, so converting 0
    // yields exactly what has to come off.
    return length - GetOffCover(field, 0);
}

/// Of the body.
LengthRange TrimmedBook::GetTrimLimits(BookField field) const
{
    const LengthRange& limits = m_limits.lengths[field];
    // The upper limit holds for the cut through the cover and is converted, while the lower one
    // holds for the body itself. Limits of 5 to 40 with an overhang of 10 leave 5 to 30, and the
    // range can't turn inside out.
    return {limits.low, std::max(limits.low, GetOffBody(field, limits.high))};
}

LengthRange TrimmedBook::GetReach(BookField field) const
{
    return field == BookField::FinishWidth ? m_reachWidth : m_reachHeight;
}

LengthRange TrimmedBook::GetRange(BookField field) const
{
    const bool untrimmed = m_entry == TrimEntry::None;
    const bool isHead = field == BookField::HeadTrim;
    if (field == BookField::FinishWidth && untrimmed) return {0, m_limits.lengths.bodyWidth.high};
    if (field == BookField::FinishHeight && untrimmed) return {0, m_limits.lengths.bodyHeight.high};
    if (field != BookField::FaceTrim && field != BookField::FootTrim && !isHead)
        return m_limits.lengths[field];
    if (untrimmed || (field != BookField::FaceTrim && !TrimsHeadAndFoot())) return {};

    LengthRange range = GetTrimLimits(field);
    if (field == BookField::FaceTrim) {
        // Only trims that leave a finish height within reach of the papers.
        if (m_hasBody) range = Narrow(range, CutOff(m_lengths.bodyHeight, m_reachHeight));
    } else {
        const BookField opposite = isHead ? BookField::FootTrim : BookField::HeadTrim;
        const LengthRange total = CutOff(m_lengths.bodyWidth, m_reachWidth);
        if (m_limits.equalHeadFoot) {
            range = Narrow(range, GetTrimLimits(opposite));
            // Equal trims each take half: a total of 20 to 60 allows 10 to 30.
            if (m_hasBody) range = Narrow(range, {total.low / 2, total.high / 2});
        } else if (m_trimShift) {
            // The sum stays, so the limits of the opposite trim decide. With a sum of 40 and an
            // opposite trim of 5 to 30, this one may be 10 to 35.
            range = Narrow(range, CutOff(m_lengths[field] + m_lengths[opposite], GetTrimLimits(opposite)));
        } else if (m_hasBody) {
            // The opposite trim stays where it is: a total of 20 to 60 with 15 on the other side
            // leaves 5 to 45.
            range = Narrow(range, {total.low - m_lengths[opposite], total.high - m_lengths[opposite]});
        }
    }
    return {GetOffCover(field, range.low), GetOffCover(field, range.high)};
}

// ---------------------------------------------------------------------- Edits

void TrimmedBook::SetEntry(TrimEntry entry)
{
    // A book that is now trimmed begins with the least that must be cut.
    if (m_entry == TrimEntry::None) {
        m_entry = TrimEntry::Least;
        Settle();
    }
    m_entry = entry;
    // The overhang is held at zero while the entry is None, so it has to be worked out after the
    // new entry is stored and before Settle uses it.
    UpdateOverhang();
    Settle();
}

void TrimmedBook::SetFaceTrimOnly(bool on)
{
    // Besides saving work, this protects the saved trims: switching on twice would otherwise store
    // the zeros set by the first time.
    if (on == m_faceTrimOnly) return;
    m_faceTrimOnly = on;
    if (on) {
        m_savedHead = m_lengths.headTrim;
        m_savedFoot = m_lengths.footTrim;
        m_lengths.headTrim = m_lengths.footTrim = 0;
    } else if (m_limits.trimsCoverAndBody) {
        m_lengths.headTrim = m_savedHead;
        m_lengths.footTrim = m_savedFoot;
    }
    // Whether head and foot are cut changes the widths that can be reached, and with them the
    // trims that Settle finds.
    UpdateReach();
    UpdateOverhang();
    Settle();
}

void TrimmedBook::Set(BookField field, double value, bool alone)
{
    const double before = m_lengths[field];
    if (field == BookField::HeadTrim || field == BookField::FootTrim) {
        if (!TrimsHeadAndFoot()) return;
        m_lengths[field] = GetTrimLimits(field).Clamp(GetOffBody(field, value));
        // The opposite trim takes up the difference: head from 20 to 30 moves foot from 20 to 10.
        // If foot can't go below 12 it stops there, and the sum grows to 42.
        if (m_trimShift && alone && !m_limits.equalHeadFoot) {
            const BookField opposite =
                field == BookField::HeadTrim ? BookField::FootTrim : BookField::HeadTrim;
            m_lengths[opposite] =
                GetTrimLimits(opposite).Clamp(m_lengths[opposite] + before - m_lengths[field]);
        }
    } else if (field == BookField::FaceTrim) {
        m_lengths[field] = GetTrimLimits(field).Clamp(GetOffBody(field, value));
    } else {
        // A finish size is held to the printer's limits here, not to the reach of the present
        // papers.
        m_lengths[field] = m_limits.lengths[field].Clamp(value);
    }
    // The spine takes its part of the cover's height, so a new one changes what is left for the
    // panels.
    if (field == BookField::Spine) {
        UpdateReach();
        UpdateOverhang();
    }
    Settle();
}

void TrimmedBook::Restore(const PaperSize& finish, double headLessFoot)
{
    m_lengths.finishWidth = finish.width;
    m_lengths.finishHeight = finish.height;
    if (m_hasBody) {
        const double total = m_lengths.bodyWidth - finish.width;
        // `headLessFoot` is head minus foot: a total of 40 and a difference of 10 give a head of
        // 25 and a foot of 15.
        const double head = (total + headLessFoot) / 2;
        const double face = m_lengths.bodyHeight - finish.height;
        // The trims are worked out again from the papers and taken only if both are within limits.
        // Otherwise the present ones stay, and Settle starts from them.
        if (TrimsHeadAndFoot() && GetTrimLimits(BookField::HeadTrim).Contains(head) &&
            GetTrimLimits(BookField::FootTrim).Contains(total - head))
            SetHeadAndFoot(total, head, total - head);
        if (GetTrimLimits(BookField::FaceTrim).Contains(face)) m_lengths.faceTrim = face;
    }
    Settle();
}

void TrimmedBook::SetBody(const PaperSize& size)
{
    m_lengths.bodyWidth = size.width;
    m_lengths.bodyHeight = size.height;
    m_hasBody = true;
    // A cover belongs to the body it was chosen for, so it has to be set again after each new
    // body.
    m_hasCover = false;
    UpdateReach();
    UpdateOverhang();
    Settle();
}

void TrimmedBook::SetCover(const PaperSize& size)
{
    m_lengths.coverWidth = size.width;
    m_lengths.coverHeight = size.height;
    m_hasCover = true;
    UpdateReach();
    UpdateOverhang();
    // Settle leaves the finish size alone when it was asked for, so it has to be brought within
    // reach of both papers here.
    if (m_hasBody) {
        m_lengths.finishWidth = m_reachWidth.Clamp(m_lengths.finishWidth);
        m_lengths.finishHeight = m_reachHeight.Clamp(m_lengths.finishHeight);
    }
    Settle();
}

// ---------------------------------------------------------------------- What follows from them

void TrimmedBook::UpdateReach()
{
    if (!m_hasBody) return;
    const LengthRange trims = m_limits.GetWidthTrims(TrimsHeadAndFoot());
    const LengthRange& faceTrim = m_limits.lengths.faceTrim;
    m_reachWidth = Narrow(CutOff(m_lengths.bodyWidth, trims), m_limits.lengths.finishWidth);
    m_reachHeight = Narrow(CutOff(m_lengths.bodyHeight, faceTrim), m_limits.lengths.finishHeight);
    if (!m_hasCover) return;
    // Where head and foot are cut, the cover too must come down to the common width.
    if (TrimsHeadAndFoot()) m_reachWidth = Narrow(m_reachWidth, CutOff(m_lengths.coverWidth, trims));
    const double panels = m_lengths.coverHeight - m_lengths.spine;
    // Cut together, each panel loses a face trim; with a finished back, the two panels share one.
    // Panels of 1640 and trims of 10 to 40 reach 780 to 810 in the first case and 800 to 815 in
    // the second.
    const LengthRange ofCover = m_limits.trimsCoverAndBody
                                    ? CutOff(panels / 2, faceTrim)
                                    : LengthRange{(panels - faceTrim.high) / 2, (panels - faceTrim.low) / 2};
    m_reachHeight = Narrow(m_reachHeight, ofCover);
}

void TrimmedBook::UpdateOverhang()
{
    // Cleared first, so that a book without a cover or without trims has no overhang left from
    // before.
    m_overhang = {};
    if (!m_hasBody || !m_hasCover || m_entry == TrimEntry::None) return;
    // A paper may be a little larger than the knife allows, as sizes are whole points.
    const auto limit = [](double overhang, const LengthRange& trim) {
        // The span of the trim is the most that may count, which leaves the body its least trim:
        // with limits of 5 to 40, an overhang of 35 still allows 5. A cover smaller than the body
        // counts as 0.
        return LengthRange{0, trim.high - trim.low}.Clamp(overhang);
    };
    if (TrimsHeadAndFoot())
        m_overhang.width = limit((m_lengths.coverWidth - m_lengths.bodyWidth) / 2, m_limits.lengths.headTrim);
    // A finished back is left out, because GetOffCover works out its difference from the trim
    // itself.
    if (m_limits.trimsCoverAndBody)
        m_overhang.height = limit(GetUncutOverhang() / 2, m_limits.lengths.faceTrim);
}

// Splits `total` in the proportion of `head` to `foot`, as far as the limits of both allow. The
// two results add up to the total, once that has been clamped to what both trims can take
// together.
void TrimmedBook::SetHeadAndFoot(double total, double head, double foot)
{
    const LengthRange heads = GetTrimLimits(BookField::HeadTrim);
    const LengthRange feet = GetTrimLimits(BookField::FootTrim);
    total = (heads + feet).Clamp(total);
    head = std::max(head, heads.low);
    foot = std::max(foot, feet.low);
    const double share = head + foot < 0.01 ? total / 2 : total * head / (head + foot);
    // Head is limited by what foot can take as well. A total of 50 split 10 to 30 gives 12.5, but
    // if foot may be at most 30, head becomes 20 and foot 30.
    m_lengths.headTrim = Intersect(heads, CutOff(total, feet)).Clamp(share);
    m_lengths.footTrim = total - m_lengths.headTrim;
}

void TrimmedBook::SettleHeadAndFoot()
{
    const double head = m_lengths.headTrim;
    const double foot = m_lengths.footTrim;
    const LengthRange totals = CutOff(m_lengths.bodyWidth, m_reachWidth);
    if (!TrimsHeadAndFoot()) {
        m_lengths.headTrim = m_lengths.footTrim = 0;
    } else if (m_entry == TrimEntry::Least) {
        // The zeros are raised to the least trims in SetHeadAndFoot, so these decide how the total
        // is divided.
        SetHeadAndFoot(totals.low, 0, 0);
    } else if (m_entry == TrimEntry::ByFinish) {
        SetHeadAndFoot(m_lengths.bodyWidth - m_lengths.finishWidth, head, foot);
    } else {
        const double total = totals.Clamp(head + foot);
        // What is missing or too much is shared evenly: trims of 10 and 20 with a least total of
        // 40 become 15 and 25.
        const double more = (total - head - foot) / 2;
        SetHeadAndFoot(total, head + more, foot + more);
    }
}

double TrimmedBook::GetSettledFaceTrim() const
{
    const LengthRange trims = CutOff(m_lengths.bodyHeight, m_reachHeight);
    // Entered trims change only as far as the reach demands, and an asked finish size takes all
    // that the body has beyond it. The clamp below has the last word, so the trim may then differ
    // from that remainder.
    const double trim = m_entry == TrimEntry::Least     ? trims.low
                        : m_entry == TrimEntry::ByValue ? trims.Clamp(m_lengths.faceTrim)
                                                        : m_lengths.bodyHeight - m_lengths.finishHeight;
    return GetTrimLimits(BookField::FaceTrim).Clamp(trim);
}

/// Brings trims and finish size in line with the papers. A finish size that was asked for stays, also while
/// the body is one that can't be cut to it.
void TrimmedBook::Settle()
{
    // Without a body there is no size to take trims from, so all lengths stay as entered.
    if (!m_hasBody) return;
    if (m_entry == TrimEntry::None) {
        m_lengths.headTrim = m_lengths.footTrim = m_lengths.faceTrim = 0;
    } else {
        SettleHeadAndFoot();
        m_lengths.faceTrim = GetSettledFaceTrim();
    }
    if (m_entry == TrimEntry::ByFinish) return;
    // The finish size is what the settled trims leave, so body, trims and finish size add up
    // exactly after each edit that gets here.
    m_lengths.finishWidth = m_lengths.bodyWidth - m_lengths.headTrim - m_lengths.footTrim;
    m_lengths.finishHeight = m_lengths.bodyHeight - m_lengths.faceTrim;
}
