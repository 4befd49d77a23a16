/*
 * Answers what the cover of a booklet is like: whether there is one, its medium and sizes, its
 * content and which faces are printed. Each answer is read afresh from the session's model for
 * m_job, and nothing is stored here: Switch hands back the setting to change and leaves applying
 * it to the caller. The content comes first, since IsPrinted and CanSwitch both depend on it
 * before they look at a single face. Two tables tie contents and faces to the options of the
 * model.
 */
#include "BookletCover.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/finishing/JobBook.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/rules/SheetPaper.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

namespace
{
constexpr wchar_t kSeparatePages[] = L"MultiPageNoSpine";
constexpr wchar_t kOutsideSpread[] = L"SinglePageSpread";
constexpr wchar_t kSpreads[] = L"TwoPageSpread";

constexpr wchar_t kAsDocument[] = L"AnySide";
constexpr wchar_t kBlank[] = L"Blank";
constexpr wchar_t kFirstSide[] = L"Side1";
constexpr wchar_t kSecondSide[] = L"Side2";
constexpr wchar_t kBothSides[] = L"Both";
constexpr wchar_t kSpineFromDocument[] = L"DocPage";

// GetContents keeps this order. TwoPageSpread has no row because it is a variant of Spread, which
// GetContent and GetOption handle apart.
constexpr struct {
    CoverContent content;
    const wchar_t* option;
} kContents[] = {
    {CoverContent::Separate, kSeparatePages},
    {CoverContent::Spread, kOutsideSpread},
    {CoverContent::PrePrinted, kPrePrinted},
};

/// The setting that prints a face, and the options for this face alone and for the other one alone.
constexpr struct Side {
    CoverFace face;
    const wchar_t* key;
    // The two covers mirror each other: the outside of the front is Side1, but the outside of the
    // back is Side2.
    const wchar_t* own;
    const wchar_t* other;
} kSides[] = {
    {CoverFace::OutsideFront, Key::QZBookFrCover, kFirstSide, kSecondSide},
    {CoverFace::InsideFront, Key::QZBookFrCover, kSecondSide, kFirstSide},
    {CoverFace::OutsideBack, Key::QZBookBkCover, kSecondSide, kFirstSide},
    {CoverFace::InsideBack, Key::QZBookBkCover, kFirstSide, kSecondSide},
};

/// Null for the spine.
const Side* FindSide(CoverFace face)
{
    for (const Side& side : kSides)
        if (side.face == face) return &side;
    return nullptr;
}

// A negative index means that the model lacks the option; the name itself is not used.
bool HasOption(const QZControlInfo& model, const String& key, const String& option)
{
    String name;
    return model.GetControlOptionName(key, option, name) >= 0;
}
}  // namespace

String GetName(CoverContent content)
{
    switch (content) {
        case CoverContent::Separate:
            return UILanguageManager::Localize(L"Front & Back Separately");
        case CoverContent::Spread:
            return UILanguageManager::Localize(L"Front & Back Together");
        case CoverContent::PrePrinted:
            return UILanguageManager::Localize(L"Pre-Printed");
    }
    return {};
}

// A wrap cover starts with its outside, Side1 in front and Side2 at the back. On other booklets
// the front prefers the model's default, then AnySide, while the back prefers AnySide and takes
// its default after that. None is never accepted as a default, and the outside is the last resort.
String GetFirstCoverSide(const QZControlInfo& model, const String& coverKey, const String& bookletType)
{
    const bool front = coverKey == Key::QZBookFrCover;
    if (!IsWrapCoverBook(bookletType)) {
        String standard;
        model.GetControlPPDDefault(coverKey, standard);
        if (front && !standard.empty() && standard != kNone) return standard;
        if (HasOption(model, coverKey, kAsDocument)) return kAsDocument;
        if (!standard.empty() && standard != kNone) return standard;
    }
    return front ? kFirstSide : kSecondSide;
}

QZControlInfo& BookletCover::Model() const
{
    return m_session.GetModel();
}

String BookletCover::Get(const String& key) const
{
    return Model().GetSetting(key, m_job);
}

// ---------------------------------------------------------------------- The cover

bool BookletCover::IsDefined() const
{
    // A wrap cover is always there, while other booklets need the cover to be switched on. Without
    // a booklet kind there is no cover.
    const std::optional<BookletKind> kind = GetBookletKind(Model(), m_job);
    return kind == BookletKind::WrapCover || (kind && Get(Key::QZBookCoverEnabled) == kTrue);
}

// Without a booklet the kind is empty and equals nothing, so this is false.
bool BookletCover::IsWrapped() const
{
    return GetBookletKind(Model(), m_job) == BookletKind::WrapCover;
}

bool BookletCover::HasSwitch() const
{
    return Model().m_iBMVersion < kBookletMaker4 && GetBookletKind(Model(), m_job) == BookletKind::Saddle;
}

// A cover entry in the mixed media takes precedence over the medium set directly. A value that
// names no medium comes back as an empty string.
String BookletCover::GetMedium() const
{
    String medium = Get(Key::QZCoverSizePCMID);
    enumMMSettingType kind{};
    KeyValues entry;
    const QZMixedMediaInfo* mixedMedia = Model().GetMixedMediaInfo();
    if (mixedMedia && mixedMedia->GetBMCoverSetting(kind, entry, m_job))
        medium = StrUtl::GetValue(entry, Key::QZPCMID);
    return IsMedium(medium) ? medium : String();
}

bool BookletCover::CanHaveSize(const String& size) const
{
    if (!IsWrapped() || IsOneOf(size, {L"", kDocumentDefault, kSameAsPageSize})) return true;
    long width = 0, height = 0;
    Model().GetPaperSizeDimension(size, width, height, kPoint);
    // The selection stands for several jobs, and the size must suit every one of them.
    const std::vector<int> jobs = m_job == kSelectedJobs ? m_session.GetSelectedJobs() : std::vector{m_job};
    return std::all_of(jobs.begin(), jobs.end(), [&](int job) {
        // A job with a book leaves the decision to it. The measuring below is for jobs without
        // one.
        if (const auto book = JobBook::Find(Model(), job)) return book->Takes(PaperKind::Cover, size);
        long least = 0, around = 0;
        Model().GetPaperSizeDimension(Model().GetBookletCoverSizeFromBodySize({}, job), least, around,
                                      kPoint);
        // Width is held against width and height against height: where 600 by 400 points are
        // needed, a size of 400 by 600 is refused.
        return width >= least && height >= around;
    });
}

// ---------------------------------------------------------------------- Content

bool BookletCover::IsOffered(const String& contentOption) const
{
    const QZControlInfo& model = Model();
    const KeyValue content(Key::QZBookCoverInType, contentOption);
    if (!HasOption(model, content.key, content.value)) return false;
    const auto excludes = [&](const String& key, const String& option) {
        bool blocked = false;
        model.IsControlOptionConstrainedByOption(content, {key, option}, blocked);
        return blocked;
    };
    // The present booklet type can rule a content out whatever the trays are.
    if (excludes(Key::QZRIPBooklet, Get(Key::QZRIPBooklet))) return false;

    Strings trays;
    model.GetControlOptionKeys(Key::QZBookCoverTray, trays);
    // One tray that is installed and goes with the content is enough. A model that lists no cover
    // trays is not held back by them.
    return trays.empty() || AnyOf(trays, [&](const String& tray) {
               bool missing = false;
               model.IsControlOptionConstrainedByInstallableOptions({Key::InputSlot, tray}, missing);
               return !missing && !excludes(Key::QZBookCoverTray, tray);
           });
}

std::vector<CoverContent> BookletCover::GetContents() const
{
    std::vector<CoverContent> contents;
    for (const auto& row : kContents)
        if (IsOffered(row.option)) contents.push_back(row.content);
    return contents;
}

std::optional<CoverContent> BookletCover::GetContent() const
{
    const String option = Get(Key::QZBookCoverInType);
    // An unknown content stays empty, so callers can tell it from Separate, which stands for any
    // other option not in the table.
    if (IsUnknownSetting(option)) return std::nullopt;
    if (option == kSpreads) return CoverContent::Spread;
    for (const auto& row : kContents)
        if (option == row.option) return row.content;
    return CoverContent::Separate;
}

bool BookletCover::IsSpreadOnBothSides() const
{
    return Get(Key::QZBookCoverInType) == kSpreads;
}

// Asking for Spread keeps the present variant: TwoPageSpread stays, and from any other option it
// becomes SinglePageSpread.
String BookletCover::GetOption(CoverContent content) const
{
    if (content == CoverContent::Spread) return GetSpreadOption(IsSpreadOnBothSides());
    return content == CoverContent::Separate ? kSeparatePages : kPrePrinted;
}

String BookletCover::GetSpreadOption(bool bothSides)
{
    return bothSides ? kSpreads : kOutsideSpread;
}

// ---------------------------------------------------------------------- Faces

KeyValues BookletCover::GetSides(const String& coverKey) const
{
    // The pages of the document stand on the back of a wrap cover only where the user has put them.
    const bool withDocument = coverKey == Key::QZBookFrCover || !IsWrapped();
    KeyValues sides;
    Strings options;
    Model().GetControlOptionKeys(coverKey, options);
    for (const String& option : options) {
        // None is left out because it is no side to choose; GetSide likewise replaces it with a
        // real one.
        if (option == kNone || (option == kAsDocument && !withDocument)) continue;
        // The key of each pair is the option and its value the name to show.
        KeyValue& side = sides.emplace_back(option);
        Model().GetControlOptionNameFromKey(coverKey, option, side.value, kSelectedJobs);
    }
    return sides;
}

// For None this gives the side that printing would start with, for example Side2 for the back of a
// wrap cover.
String BookletCover::GetSide(const String& coverKey) const
{
    const String option = Get(coverKey);
    return option == kNone ? GetFirstCoverSide(Model(), coverKey, Get(Key::QZRIPBooklet)) : option;
}

bool BookletCover::IsPrinted(CoverFace face) const
{
    const std::optional<CoverContent> content = GetContent();
    // This comes before the spine, so a pre-printed cover has no printed spine either, whatever
    // the spine setting says.
    if (content == CoverContent::PrePrinted) return false;
    const Side* side = FindSide(face);
    if (!side) return IsWrapped() && Get(Key::QZBookSpineContentType) == kSpineFromDocument;
    // A spread always covers both outside faces, and the inside ones only as TwoPageSpread. The
    // face settings are not consulted.
    if (content == CoverContent::Spread)
        return face == CoverFace::OutsideFront || face == CoverFace::OutsideBack || IsSpreadOnBothSides();
    // AnySide matches neither value, so it counts as printed for neither face.
    return IsOneOf(Get(side->key), {side->own, kBothSides});
}

bool BookletCover::CanSwitch(CoverFace face) const
{
    const SettingRules rules(m_session);
    // An unknown content is treated like a pre-printed one: no face can be switched.
    switch (GetContent().value_or(CoverContent::PrePrinted)) {
        case CoverContent::Separate:
            if (const Side* side = FindSide(face))
                return Model().FindQZControlFromKeyword(side->key) && rules.Allows(side->key, m_job);
            return face == CoverFace::OutsideSpine && IsWrapped() &&
                   Model().FindQZControlFromKeyword(Key::QZBookSpineContentType);
        case CoverContent::Spread:
            // The inside of a spread is switched as a whole, and the inside front stands for both
            // faces.
            return face == CoverFace::InsideFront && IsOffered(kSpreads);
        default:
            return false;
    }
}

// The pair is empty if the face can't be switched, so callers have to check for that before they
// apply it.
KeyValue BookletCover::Switch(CoverFace face) const
{
    if (!CanSwitch(face)) return {};
    if (GetContent() == CoverContent::Spread)
        return {Key::QZBookCoverInType, GetSpreadOption(!IsSpreadOnBothSides())};
    const Side* side = FindSide(face);
    if (!side) return {Key::QZBookSpineContentType, IsPrinted(face) ? kNone : kSpineFromDocument};

    // The other face keeps its state. For the outside front, Both becomes Side2, Side2 becomes
    // Both, and AnySide or None becomes Side1.
    const String option = Get(side->key);
    if (option == kBothSides) return {side->key, side->other};
    if (option == side->other) return {side->key, kBothSides};
    if (option != side->own) return {side->key, side->own};
    // The face was the only one printed, so nothing is left: Blank where the model has it,
    // otherwise None.
    return {side->key, HasOption(Model(), side->key, kBlank) ? kBlank : kNone};
}
