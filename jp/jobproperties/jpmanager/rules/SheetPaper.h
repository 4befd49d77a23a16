// The paper that a list of settings names: that of a job, of an entry of its mixed media, or of a slip sheet.
// It says what a size, a medium of the catalog, or one of its properties decides about the others, and writes
// nothing.
#pragma once

#include "jp/core/String.h"
#include "jp/core/VyxRange.h"
#include "jp/jobproperties/JPCC/QZClasses/QZTypes.h"

#include <optional>

class JPUISession;
class QZControlInfo;

/// One of the catalog, and not "none" or that of the document.
bool IsMedium(const String& id);

/// That in which a medium of a family comes; "none" for the family itself, which comes in several.
String GetSizeNameOfMember(const QZControlInfo& model, const String& medium);

class SheetPaper
{
public:
    /// The size that the settings leave open is that of the job.
    SheetPaper(const JPUISession& session, KeyValues settings, int job = kSelectedJobs);

    /// An option, or the lengths of a custom size.
    String GetSize() const;
    /// (width, height) in hundredths of a point; nothing for an unknown size.
    std::optional<VYXRANGE> Measure() const { return Measure(GetSize()); }
    bool IsAsLargeAs(const String& size) const;

    /// Of the catalog, where that has families one of these; empty for none.
    String GetMedium() const;
    /// All that it has, in the size that is named with it.
    KeyValues GetSettingsOfMedium() const;
    /// Of the family, that in which the sheets are now; empty when it has none.
    String FindSizeName(const String& family) const;
    /// For a cover: the same, or the smallest that goes around. Empty also while the size is unknown.
    String FindSizeNameAround(const String& family) const;

    /// Another size, type or the like than the medium has ends it. What it does not name is free.
    bool KeepsMedium(const KeyValues& choices) const;
    /// "None" in its place, and what it has of these properties where the settings leave them open, which
    /// they now need to stay on such paper.
    KeyValues GetWithoutMedium(const Strings& keywords) const;
    /// The choices with all that follows: a size ends former lengths, a medium brings what it has of these
    /// properties, and what it has otherwise ends it, though not the rest of it. With `canDiffer` it stays
    /// beside another size.
    KeyValues Complete(KeyValues choices, const Strings& keywords, bool canDiffer = false) const;

private:
    std::optional<VYXRANGE> Measure(const String& size) const;
    KeyValues GetSettingsOfMedium(const Strings& keywords) const;
    void CompleteSize(KeyValues& choices) const;

    const JPUISession& m_session;
    const QZControlInfo& m_model;
    KeyValues m_settings;
    const int m_job;
};
