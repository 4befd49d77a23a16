// The lists behind the drop-downs for the papers of a booklet: what they offer, what is selected, and which
// settings a choice means. They have no window and keep nothing; each question reads the selected jobs.
#pragma once

#include "jp/core/String.h"
#include "jp/core/VyxRange.h"
#include "jp/jobproperties/finishing/PaperRules.h"
#include "jp/jobproperties/specialview/mixedmedia/EntryTask.h"

#include <vector>

class CatalogMedium;
class JPUISession;
class QZControlInfo;

class BookPapers
{
public:
    struct Entry {
        enum Kind { ChooseMedium, TypeSize, DocumentSize, Size, CustomSize, SameAsBody, Medium };

        /// It opens a dialog; what the user chooses there counts.
        bool IsCommand() const { return kind == ChooseMedium || kind == TypeSize; }

        Kind kind;
        String name;
        /// An option, "width height" in points, or a medium of the catalog.
        String value = {};
    };
    struct Ranges {
        VYXRANGE width;
        VYXRANGE height;
    };

    BookPapers(JPUISession& session, const String& key) : m_session(session), m_key(key) {}
    virtual ~BookPapers() = default;

    /// That of the control.
    const String& GetKey() const { return m_key; }
    /// That one, and what a choice changes with it.
    virtual Strings GetKeys() const { return {m_key}; }
    /// Commands come first.
    virtual std::vector<Entry> GetEntries() const = 0;
    /// What the jobs have, as an entry would have it.
    virtual String GetPresentValue() const { return Get(m_key); }
    /// Its index; -1 where they differ.
    int FindSelected(const std::vector<Entry>& entries) const;
    /// The medium that the paper is; empty for none.
    String GetMedium() const;
    /// What there is to say of the paper beside its size; can be empty.
    virtual String GetMediumText() const;

    /// What the jobs get, the control's keyword first.
    virtual KeyValues Choose(const Entry& entry) const = 0;
    /// The same for a medium. Empty where the jobs get all that it sets.
    virtual KeyValues Choose(const CatalogMedium& /*medium*/) const { return {}; }

    /// The user is about to choose this in place of the jobs' present paper.
    virtual void Remember(const String& /*value*/) const {}

    // For the custom size dialog, in points and hundredths of a point.
    String GetStartSize() const;
    virtual Ranges GetRanges() const { return {}; }

protected:
    QZControlInfo& Model() const;
    String Get(const String& key) const;
    virtual String GetMediumKey() const = 0;
    /// "Select From Paper Catalog...", where there is one, and "Custom Paper Size...".
    std::vector<Entry> GetCommands(bool withSizes) const;
    /// Of a size that is not among the options, its lengths in the present unit.
    Entry MakeSize(const String& value) const;
    /// What the jobs have must be seen, even where it could not be chosen.
    void AddPresent(std::vector<Entry>& entries) const;

    JPUISession& m_session;

private:
    const String m_key;
};

/// The page size, less the sizes of which the perfect binder can't make the selected books.
class BodyPapers : public BookPapers
{
public:
    explicit BodyPapers(JPUISession& session);

    std::vector<Entry> GetEntries() const override;
    KeyValues Choose(const Entry& entry) const override;
    Ranges GetRanges() const override;
    String GetPresentValue() const override;

protected:
    String GetMediumKey() const override;

private:
    Entry GetDocumentSize() const;
};

/// "*QZBookCoverSize" of a wrap cover. Where the binder trims, it offers the sizes that fit around the body.
/// On other printers the size is computed; the user can choose it among the five that were used last.
class CoverPapers : public BookPapers
{
public:
    explicit CoverPapers(JPUISession& session);

    Strings GetKeys() const override;
    std::vector<Entry> GetEntries() const override;
    using BookPapers::Choose;
    KeyValues Choose(const Entry& entry) const override;
    KeyValues Choose(const CatalogMedium& medium) const override;
    Ranges GetRanges() const override;
    String GetMediumText() const override;
    /// Both sizes can be chosen again.
    void Remember(const String& size) const override;

protected:
    String GetMediumKey() const override;

private:
    bool IsComputed() const;
    /// Of the sizes that are computed, the trimmer unit takes only those of the printer.
    bool IsOfPrinterAlone() const;
};

/// "*QZCoverSizePCMID" of a saddle booklet: the paper of the body, or a medium of the catalog.
class CoverMedia : public BookPapers
{
public:
    explicit CoverMedia(JPUISession& session);

    std::vector<Entry> GetEntries() const override;
    KeyValues Choose(const Entry& entry) const override;
    KeyValues Choose(const CatalogMedium& medium) const override;

protected:
    String GetMediumKey() const override { return GetKey(); }
};

/// The name of its medium; without one, the type, weight and tray that it has of its own.
String DescribeCoverPaper(JPUISession& session);

/// The papers that the dialogs offer for the selected booklets.
BookPaper GetBookPaper(JPUISession& session, PaperKind kind);
