// What the trimmers leave of a job's paper, and the settings that follow from one another with it. A booklet
// loses a strip at its open edge; a sheet that is trimmed on three sides is cut at head and foot too.
//
// Lengths are those of the settings: points as whole numbers, with the decimals of the keyword. In place of a
// job, kSelectedJobs stands for what the selected ones share.
#pragma once

#include "jp/core/String.h"

class QZControlInfo;

struct TrimRange {
    long least = 0;
    long most = 0;

    bool IsEmpty() const { return least > most; }
    /// The lower bound counts more.
    long GetNearest(long value) const;
};

/// What a job keeps of it: the job has fewer decimals.
long GetKeptLength(const QZControlInfo& model, const String& keyword, long length);

class FoldedBooklet
{
public:
    FoldedBooklet(const QZControlInfo& model, int job);

    TrimRange GetWidths() const { return {m_folded - m_strips.most, m_folded - m_strips.least}; }
    long GetWidth(long strip) const { return m_folded - strip; }
    /// The nearest one that the trimmer cuts.
    long GetStrip(long width) const { return m_strips.GetNearest(m_folded - width); }

private:
    TrimRange m_strips;
    long m_folded = 0;
};

/// The papers that are trimmed at head and foot, in hundredths of a point.
struct TrimmablePaper {
    /// From head to foot, and across.
    TrimRange length;
    TrimRange width;
};
TrimmablePaper GetTrimmablePaper(const QZControlInfo& model);

class HeadFootTrim
{
public:
    HeadFootTrim(const QZControlInfo& model, int job);
    /// On another size, an option of the keyword that holds the job's.
    HeadFootTrim(const QZControlInfo& model, int job, const String& size);

    /// The trimmer takes the paper.
    bool FitsPaper() const { return m_bFits; }
    TrimRange GetHeights() const;
    /// A shift is taken from the trim at the head and added to that at the foot.
    TrimRange GetShifts(long height) const;

    /// The four settings: both trims, the finished height and the shift, the latter two as near as can be.
    KeyValues GetSettings(long height, long shift) const;
    /// With the least trims.
    KeyValues GetSettings() const;
    /// The finished height and the shift that these trims make.
    KeyValues GetSizes(long head, long foot) const;

private:
    void Measure(const QZControlInfo& model, int job, const KeyValue& paper);

    TrimRange m_head;
    TrimRange m_foot;
    /// From head to foot.
    long m_length = 0;
    bool m_bFits = false;
    // The limits of the trimmer.
    long m_leastHeight = 0;
    long m_greatestLength = 0;
    long m_greatestShift = 0;
};

/// For a job whose paper the trimmer does not take: the default that it gets to be trimmed on three sides. An
/// empty keyword where it keeps its own.
KeyValue GetPaperToTrim(const QZControlInfo& model, int job);
