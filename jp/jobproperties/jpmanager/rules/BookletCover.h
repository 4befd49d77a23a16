// The cover of a booklet, as every window offers it: where its content comes from, which of its faces are
// printed, and what the user may choose. It reads the settings anew for each question, and asking never
// writes. What follows from a choice are rules, so a window only writes the setting that it is told here.
//
// It stands for the selected jobs, or for one of them: what they do not share is null, or "no".
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/QZTypes.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"

#include <optional>
#include <vector>

class JPUISession;
class QZControlInfo;

/// A page of the document for each face, one page across front and back, or a sheet that is printed already.
enum class CoverContent { Separate, Spread, PrePrinted };

enum class CoverFace { OutsideFront, OutsideSpine, OutsideBack, InsideFront, InsideSpine, InsideBack };

/// In the user's language: "Front & Back Separately".
String GetName(CoverContent content);

class BookletCover
{
public:
    explicit BookletCover(JPUISession& session, int job = kSelectedJobs) : m_session(session), m_job(job) {}

    /// The booklet has a cover.
    bool IsDefined() const;
    /// It is wrapped around the pages and has a spine and a size of its own.
    bool IsWrapped() const;
    /// The user decides about it with "*QZBookCoverEnabled"; otherwise the booklet's type does.
    bool HasSwitch() const;
    /// The id of the paper catalog; empty for none. A job can come with one that only its mixed media name.
    String GetMedium() const;
    /// Of this size, an option or "width height" in points, a wrapped one reaches around the pages, and the
    /// binder takes it. That goes for any folded one, and for a size that is left open.
    bool CanHaveSize(const String& size) const;

    // ------------------------------------------------------------------ Content: "*QZBookCoverInType"

    /// With a single one there is nothing to choose.
    std::vector<CoverContent> GetContents() const;
    std::optional<CoverContent> GetContent() const;
    /// The spread is on the inside too, and not only outside.
    bool IsSpreadOnBothSides() const;
    /// What to write. A spread stays on the sides on which it is.
    String GetOption(CoverContent content) const;
    static String GetSpreadOption(bool bothSides);

    // ------------------------------------------------------------------ Faces

    /// What the lists of "*QZBookFrCover" and "*QZBookBkCover" show: options with their names, never "None",
    /// which is what a cover without a print has.
    KeyValues GetSides(const String& coverKey) const;
    /// The option to show. In place of "None" it is the one with which printing would begin.
    String GetSide(const String& coverKey) const;

    bool IsPrinted(CoverFace face) const;
    /// The user may switch it. Of a spread, the inside front stands for the whole inside.
    bool CanSwitch(CoverFace face) const;
    /// What to write when the user switches the face; an empty keyword when it cannot be switched.
    KeyValue Switch(CoverFace face) const;

private:
    QZControlInfo& Model() const;
    String Get(const String& key) const;
    bool IsOffered(const String& contentOption) const;

    JPUISession& m_session;
    const int m_job;
};

/// The option of "*QZBookFrCover" or "*QZBookBkCover" with which a cover of this booklet type begins.
String GetFirstCoverSide(const QZControlInfo& model, const String& coverKey, const String& bookletType);
