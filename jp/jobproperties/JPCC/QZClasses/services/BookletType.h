// An option of the booklet setting names a type and the edge of the binding at once: "TwoUpRight" is a saddle
// booklet bound at the right. What is no booklet, such as "False" and gang-up printing, has no type.
#pragma once

#include "jp/core/String.h"
#include "jp/jobproperties/JPCC/QZClasses/QZTypes.h"

#include <optional>
#include <vector>

class QZControlInfo;

/// The booklet maker that keeps the cover in the mixed media, and can have the binder's trims.
inline constexpr int kBookletMaker4 = 40;

/// In the order in which they are offered.
enum class BookletKind { Saddle, NestedSaddle, Perfect, WrapCover };
enum class BindingEdge { Left, Top, Right };

struct BookletType {
    BookletKind kind;
    BindingEdge edge;

    /// Null for an option that is no booklet, and where jobs differ.
    static std::optional<BookletType> Find(const String& option);

    bool operator==(const BookletType& other) const { return kind == other.kind && edge == other.edge; }
};

/// Whether an option is a booklet of this kind. A wrap cover is around the pages of "1-up Perfect".
bool IsBookletOfKind(const String& option, BookletKind kind);
inline bool IsSaddleBooklet(const String& option)
{
    return IsBookletOfKind(option, BookletKind::Saddle);
}
inline bool IsWrapCoverBook(const String& option)
{
    return IsBookletOfKind(option, BookletKind::WrapCover);
}

/// Of the selected jobs or of one, wherever they are bound; null where they differ, and where any is no
/// booklet.
std::optional<BookletKind> GetBookletKind(const QZControlInfo& model, int job = kSelectedJobs);
inline bool AreWrapCoverBooks(const QZControlInfo& model)
{
    return GetBookletKind(model) == BookletKind::WrapCover;
}

/// Keywords that mean nothing for this type, and that the printer must not get from an earlier choice. It may
/// lack some.
Strings GetUnusedBookletKeys(const QZControlInfo& model, const String& type);
/// Those of the job's booklet, each with the default to which a save sets it back.
KeyValues GetSettingsEndedByBooklet(const QZControlInfo& model, int job);

/// In the user's language: "Saddle", "Left Binding", and "Saddle, Left Binding".
String GetName(BookletKind kind);
String GetName(BindingEdge edge);
String GetName(const BookletType& type);

/// The booklets that a printer makes.
class OfferedBooklets
{
public:
    explicit OfferedBooklets(const QZControlInfo& model);

    bool Offers(BookletKind kind) const;
    bool Offers(const BookletType& type) const { return !GetOption(type).empty(); }
    std::vector<BookletKind> GetKinds() const;
    std::vector<BindingEdge> GetEdges(BookletKind kind) const;
    /// The option to write; empty when the printer does not make it.
    String GetOption(const BookletType& type) const;
    /// The same, but a kind that cannot be bound at the edge gets its first edge.
    String GetNearestOption(const BookletType& type) const;

private:
    struct Offer {
        BookletType type;
        String option;
    };
    std::vector<Offer> m_offers;
};
