/*
 * Lists the papers that can be chosen for a book's body, for a cover wrapped around it and for a
 * saddle cover, and turns a choice into settings. The base class has what the lists share: finding
 * the selected entry, naming sizes and a size to start from; the derived classes say which
 * entries, ranges and settings apply. The lists are computed anew from the session at each call.
 * Typed and earlier sizes come from the UI configuration. GetBookPaper builds on these classes and
 * gives the paper dialog its names, ranges and check.
 */
#include "BookPapers.h"

#include "BookBinder.h"
#include "BookletModes.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZCustomSizeInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/rules/BookletCover.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/EntryTexts.h"
#include "jp/jobproperties/ui/controls/media/CatalogMedium.h"

#include <cmath>
#include <memory>

using Entry = BookPapers::Entry;

namespace
{
// Width and height in points, the start size when the present one can't be measured.
constexpr wchar_t kLetter[] = L"612 792";
constexpr size_t kRememberedSizes = 5;

/// An entry of its own; that of the document says whose size it is, not which one the job has.
bool HasValue(const std::vector<Entry>& entries, const String& value)
{
    return AnyOf(entries, [&](const Entry& entry) {
        return !entry.IsCommand() && entry.kind != Entry::DocumentSize && entry.value == value;
    });
}

// The paper dimensions here are whole hundredths of a point, so 612.5 points become 61250.
VYXRANGE ToHundredths(const LengthRange& range)
{
    return VYXRANGE(std::lround(range.low * 100), std::lround(range.high * 100));
}

BookPapers::Ranges ToHundredths(const JobBook::Sizes& sizes)
{
    return {ToHundredths(sizes.width), ToHundredths(sizes.height)};
}

// The type serves twice here: `size` holds a width as its minimum and a height as its maximum,
// while `ranges` holds real limits. A maximum of 0 means no limit. For a width range of 60000 to
// 80000 and an open height, 50000 x 90000 becomes 60000 x 90000. In an inverted range the minimum
// wins, as it is applied last.
VYXRANGE Nearest(const VYXRANGE& size, const BookPapers::Ranges& ranges)
{
    const auto limit = [](uint64_t length, const VYXRANGE& range) {
        return range.maximum == 0 ? length : std::max(range.minimum, std::min(length, range.maximum));
    };
    return VYXRANGE(limit(size.minimum, ranges.width), limit(size.maximum, ranges.height));
}

/// The page size's options, without the one for custom sizes.
Strings GetPageSizes(const QZControlInfo& model)
{
    // The custom option is removed in both its forms, since custom sizes get into the lists by
    // their lengths.
    Strings options;
    model.GetControlOptionKeys(model.GetPaperSizeKey(), options);
    EraseIf(options, [&](const String& option) {
        return IsOneOf(option, {kPageSize.customOption, kPrintSize.customOption});
    });
    return options;
}

/// Empty for none.
String GetMediumName(const QZControlInfo& model, const String& medium)
{
    String name;
    if (!medium.empty()) model.GetControlOptionName(Key::QZPCMID, medium, name);
    return name;
}
}  // namespace

// ---------------------------------------------------------------------- What all lists have

QZControlInfo& BookPapers::Model() const
{
    return m_session.GetModel();
}

String BookPapers::Get(const String& key) const
{
    return Model().GetSetting(key);
}

int BookPapers::FindSelected(const std::vector<Entry>& entries) const
{
    const String present = GetPresentValue();
    // The document's size comes first, and the same size again among the others.
    const auto found = std::find_if(entries.rbegin(), entries.rend(), [&](const Entry& entry) {
        return !entry.IsCommand() && entry.value == present;
    });
    // Turns the reverse position into an index: a hit on the last of four entries gives 4 - 1 = 3,
    // and no hit gives 0 - 1 = -1.
    return static_cast<int>(entries.rend() - found) - 1;
}

String BookPapers::GetMedium() const
{
    // Lists with a medium key of their own are about covers, whose medium BookletCover knows. For
    // the body, differing jobs and the value for no medium both give an empty string.
    if (GetMediumKey() != Key::QZPCMID) return BookletCover(m_session).GetMedium();
    const String medium = Get(Key::QZPCMID);
    return IsDefinite(medium) && medium != kNoMedium ? medium : String();
}

String BookPapers::GetMediumText() const
{
    return GetMediumName(Model(), GetMedium());
}

// The size with which the custom fields begin. It is the present one if it can be measured, turned
// if it fits only that way, and otherwise moved to the nearest size within the ranges.
String BookPapers::GetStartSize() const
{
    long width = 0;
    long height = 0;
    String present = GetPresentValue();
    if (present == kSameAsPageSize) present = Get(kPageSize.size);
    if (!IsDefinite(present) || Model().GetPaperSizeDimension(present, width, height, kPoint) < 0)
        Model().GetPaperSizeDimension(kLetter, width, height, kPoint);
    // The sides of a bound book's paper are named by the spine.
    const bool isNamed = MakeSize(present).kind == Entry::Size;
    // A named size of 61200 x 79200 that isn't fed by its short edge becomes 79200 x 61200 here.
    // Custom sizes are left as they were typed.
    if (isNamed && AreWrapCoverBooks(m_session.GetModel()) && !Model().IsPaperShortEdgeFeed(present))
        std::swap(width, height);
    VYXRANGE size(width, height);
    const Ranges ranges = GetRanges();
    // Turned only if that makes it fit without any change. With widths of 70000 to 90000 and
    // heights of 50000 to 70000, 61200 x 79200 doesn't fit, but 79200 x 61200 does.
    if (const VYXRANGE turned(height, width);
        !(Nearest(size, ranges) == size) && Nearest(turned, ranges) == turned)
        size = turned;
    return Nearest(size, ranges).GetRange();
}

std::vector<Entry> BookPapers::GetCommands(bool withSizes) const
{
    std::vector<Entry> commands;
    // The catalog needs both the control of the medium and the one that this list writes to; for
    // the body they are the same.
    if (Model().FindQZControlFromKeyword(Key::QZPCMID) && Model().FindQZControlFromKeyword(GetMediumKey()))
        commands.push_back(
            {Entry::ChooseMedium, UILanguageManager::Localize(m_session.GetPaperCatalogDisplayMessage(
                                      Localizable(L"Select From Paper Catalog"))) +
                                      L"..."});
    if (withSizes)
        commands.push_back({Entry::TypeSize, UILanguageManager::Localize(L"Custom Paper Size") + L"..."});
    return commands;
}

// A value that the page size knows as an option becomes a named size; anything else counts as
// custom and is named by its lengths. Other methods use the resulting kind to decide how a value
// is written or remembered.
Entry BookPapers::MakeSize(const String& value) const
{
    String name;
    if (Model().GetControlOptionName(Model().GetPaperSizeKey(), value, name) >= 0)
        return {Entry::Size, name, value};
    // Books have a choice of the unit.
    const QZCustomSizeInfo* info = Model().GetCustomPageSizeInfo();
    const String unit = AreWrapCoverBooks(m_session.GetModel()) ? GetBookletUnit(m_session)
                        : info                                  ? info->GetCurrentUnit(kSelectedJobs)
                                                                : String();
    // Without size information, or when the value can't be put into words, the raw value is the
    // name, so the entry never lacks a text for that reason.
    if (!info || info->GetDisplayString(value, unit, name) < 0) name = value;
    return {Entry::CustomSize, name, value};
}

// To be called after the regular sizes have been added, or the present one could appear twice.
// Where the jobs differ there is no present value to add.
void BookPapers::AddPresent(std::vector<Entry>& entries) const
{
    const String present = GetPresentValue();
    if (IsDefinite(present) && !HasValue(entries, present)) entries.push_back(MakeSize(present));
}

// ---------------------------------------------------------------------- The body

BodyPapers::BodyPapers(JPUISession& session)
    : BookPapers(session, session.GetModel().GetBookletMakerPaperSizeKey())
{
}

String BodyPapers::GetMediumKey() const
{
    return Key::QZPCMID;
}

/// A custom size by its lengths.
String BodyPapers::GetPresentValue() const
{
    // The entries of custom sizes carry lengths, not the custom option, so the present value must
    // have the same form for FindSelected to match it.
    const String size = Get(GetKey());
    return Model().IsCustomPageSizeSetting({GetKey(), size}) ? Model().GetCustomPageSizeSetting(kSelectedJobs)
                                                             : size;
}

// The order is that of the list: commands, the document's size, the sizes that suit each book, the
// present one and the last one typed. The document's size is left out when the binder trims.
std::vector<Entry> BodyPapers::GetEntries() const
{
    const BookBinder binder(m_session);
    std::vector<Entry> entries =
        GetCommands(Model().FindQZControlFromKeyword(Model().GetCustomPageSizeWidthKey()));
    if (const Entry document = GetDocumentSize(); !binder.Trims() && !document.value.empty())
        entries.push_back(document);
    for (const String& option : GetPageSizes(Model()))
        if (binder.Offers(PaperKind::Body, option)) entries.push_back(MakeSize(option));
    // Added without asking the binder: what the jobs have must be in the list even if it no longer
    // suits.
    AddPresent(entries);
    const String typed = m_session.GetUIConfig().m_strCustomPageSize;
    if (!typed.empty() && !HasValue(entries, typed) && binder.Takes(PaperKind::Body, typed))
        entries.push_back(MakeSize(typed));
    return entries;
}

/// Without a value where the size can't be told, and where an option of its own says the same.
Entry BodyPapers::GetDocumentSize() const
{
    const String size = m_session.GetJobDocumentSize(kSelectedJobs);
    if (!IsDefinite(size) || Model().IsControlValidValue({Key::QZPrintSize, kSameAsPageSize}) >= 0)
        return {Entry::DocumentSize, {}};
    return {Entry::DocumentSize,
            UILanguageManager::Localize(L"Same as document size") + UILanguageManager::Localize(L": ") +
                MakeSize(size).name,
            size};
}

// A named size needs one setting. A custom one needs two, the custom option and the lengths, as
// the lengths alone would not select it. Where media families are supported, a chosen medium is
// given up along with its size.
KeyValues BodyPapers::Choose(const Entry& entry) const
{
    KeyValues settings;
    if (MakeSize(entry.value).kind == Entry::Size)
        settings = {{GetKey(), entry.value}};
    else
        settings = {{GetKey(), Model().GetCustomPaperSizeOptionKey()},
                    {Model().GetCustomPaperSizeKey(), entry.value}};
    // The medium of a family has a size of the family's own.
    if (Model().IsPCFamilySupported() && !GetMedium().empty()) settings.emplace_back(Key::QZPCMID, kNoMedium);
    return settings;
}

BookPapers::Ranges BodyPapers::GetRanges() const
{
    const BookBinder binder(m_session);
    return binder.Trims() ? ToHundredths(binder.GetSizes(PaperKind::Body)) : Ranges();
}

// ---------------------------------------------------------------------- A cover that is wrapped around it

CoverPapers::CoverPapers(JPUISession& session) : BookPapers(session, Key::QZBookCoverSize) {}

// The size, the medium and its size name belong together: both forms of Choose set all three.
Strings CoverPapers::GetKeys() const
{
    return {GetKey(), Key::QZCoverSizePCMID, Key::QZCoverSizePCSizeName};
}

String CoverPapers::GetMediumKey() const
{
    return Key::QZCoverSizePCMID;
}

// Without a control for the way to trim, the size of the cover follows from that of the body, and
// GetRanges and GetEntries take other ways.
bool CoverPapers::IsComputed() const
{
    return !Model().FindQZControlFromKeyword(Key::QZBookTrimType);
}

// In this case the printer's page sizes are listed in spite of the computing, and sizes used
// earlier are neither listed nor remembered.
bool CoverPapers::IsOfPrinterAlone() const
{
    return IsComputed() && Get(Key::QZEngageQT861) == kTrue;
}

std::vector<Entry> CoverPapers::GetEntries() const
{
    std::vector<Entry> entries = GetCommands(true);
    const BookBinder binder(m_session);
    const BookletCover cover(m_session);
    if (!IsComputed() || IsOfPrinterAlone())
        for (const String& option : GetPageSizes(Model()))
            if (binder.Offers(PaperKind::Cover, option) && cover.CanHaveSize(option))
                entries.push_back(MakeSize(option));

    Strings others;
    // Copied, so that inserting and cutting below don't touch the remembered list itself.
    if (!IsOfPrinterAlone()) others = m_session.GetUIConfig().m_szBookletCustomCoverSizes;
    // That of the body says nothing of this one.
    if (const String present = GetPresentValue();
        IsDefinite(present) && present != kSameAsPageSize && !Has(others, present))
        others.insert(others.begin(), present);
    // The present size was put in front if it was missing, so with five remembered ones it is the
    // oldest that drops out.
    others.resize(std::min(others.size(), kRememberedSizes));
    // The present size is listed even if the cover could not have it, so that the selection can be
    // shown.
    for (const String& size : others)
        if (!HasValue(entries, size) && (size == GetPresentValue() || cover.CanHaveSize(size)))
            entries.push_back(MakeSize(size));
    return entries;
}

// A size that is picked by itself clears the medium and its size name, which would otherwise still
// describe the earlier paper.
KeyValues CoverPapers::Choose(const Entry& entry) const
{
    return {
        {GetKey(), entry.value}, {Key::QZCoverSizePCMID, kNoMedium}, {Key::QZCoverSizePCSizeName, kNoMedium}};
}

KeyValues CoverPapers::Choose(const CatalogMedium& medium) const
{
    const KeyValues settings = medium.GetSettings();
    // The medium's settings use the same form as the model, either print size or page size, and
    // the size has to be read under those keys.
    const PageSizeForm& form = Model().GetPaperSizeKey() == kPrintSize.size ? kPrintSize : kPageSize;
    String size = StrUtl::GetValue(settings, form.size);
    // For a custom size the option says nothing about the lengths, so they are taken from their
    // own setting.
    if (size == form.customOption) size = StrUtl::GetValue(settings, form.customSize);
    // One that names no size comes in any.
    if (size.empty()) size = GetPresentValue();
    String sizeName = kNoMedium;
    if (Model().IsPCFamilySupported())
        Model().GetSizeNameFromPCMID(medium.GetOption(), medium.GetFamilyMember(), sizeName);
    return {{GetKey(), size},
            {Key::QZCoverSizePCMID, medium.GetOption()},
            {Key::QZCoverSizePCSizeName, sizeName}};
}

BookPapers::Ranges CoverPapers::GetRanges() const
{
    if (!IsComputed()) return ToHundredths(BookBinder(m_session).GetSizes(PaperKind::Cover));
    // The printer's description names the sides by the way the cover is fed.
    Ranges ranges{Model().m_szCoverHeight, Model().m_szCoverWidth};
    for (const int job : m_session.GetSelectedJobs()) {
        VYXRANGE least;
        least.SetRange(Model().GetBookletCoverSizeFromBodySize({}, job));
        // Raises the minimum to what the body of each job needs. Because the limits already raised
        // are applied to the next job, the largest need remains: with a range of 20000 to 90000
        // and needs of 50000 and 40000, the minimum goes to 50000 and stays there. A need above an
        // existing maximum is cut to it.
        least = Nearest(least, ranges);
        ranges.width.minimum = least.minimum;
        ranges.height.minimum = least.maximum;
    }
    return ranges;
}

String CoverPapers::GetMediumText() const
{
    return DescribeCoverPaper(m_session);
}

void CoverPapers::Remember(const String& size) const
{
    if (IsOfPrinterAlone()) return;
    Strings& remembered = m_session.GetUIConfig().m_szBookletCustomCoverSizes;
    // The size that the jobs have goes in first and the given one after it, so the latter ends up
    // in front: with A remembered, B set and C given, the result is C, B, A. A size that is
    // already remembered keeps its place.
    for (const String& newest : {Get(GetKey()), size}) {
        // Beside computed sizes, no named ones are listed.
        const bool isListed = !IsComputed() && MakeSize(newest).kind != Entry::CustomSize;
        if (!IsDefinite(newest) || newest == kSameAsPageSize || isListed || Has(remembered, newest)) continue;
        remembered.insert(remembered.begin(), newest);
        remembered.resize(std::min(remembered.size(), kRememberedSizes));
    }
}

// ---------------------------------------------------------------------- The cover of a saddle booklet

CoverMedia::CoverMedia(JPUISession& session) : BookPapers(session, Key::QZCoverSizePCMID) {}

// The present medium is an entry only if the printer still has a name for it; otherwise the list
// offers the catalog, where available, and the body's medium.
std::vector<Entry> CoverMedia::GetEntries() const
{
    std::vector<Entry> entries = GetCommands(false);
    entries.push_back({Entry::SameAsBody, UILanguageManager::Localize(L"Same as body"), kNoMedium});
    String name;
    if (const String medium = GetMedium();
        !medium.empty() && Model().GetControlOptionName(Key::QZPCMID, medium, name) >= 0)
        entries.push_back({Entry::Medium, name, medium});
    return entries;
}

KeyValues CoverMedia::Choose(const Entry& entry) const
{
    return {{GetKey(), entry.value}};
}

KeyValues CoverMedia::Choose(const CatalogMedium& medium) const
{
    return {{GetKey(), medium.GetOption()}};
}

// The name of the catalog medium is enough if there is one. Otherwise type, weight and tray are
// read from the cover's mixed media entry and joined by commas, leaving out what is undefined or
// left to the document. Empty if there is no such entry.
String DescribeCoverPaper(JPUISession& session)
{
    const QZControlInfo& model = session.GetModel();
    String text = GetMediumName(model, BookletCover(session).GetMedium());
    if (!text.empty()) return text;
    enumMMSettingType kind{};
    KeyValues entry;
    const QZMixedMediaInfo* mixedMedia = model.GetMixedMediaInfo();
    if (!mixedMedia || !mixedMedia->GetBMCoverSetting(kind, entry, kSelectedJobs)) return {};
    for (const wchar_t* key : {Key::QZMediaType, Key::QZMediaWeight, Key::InputSlot}) {
        const String value = StrUtl::GetValue(entry, key);
        if (!IsDefinite(value) || QZMMSetting::IsDocumentDefaultSetting(value)) continue;
        if (!text.empty()) text += L", ";
        text += EntryTexts(session).GetValue(key, value);
    }
    return text;
}

// ---------------------------------------------------------------------- For the cover dialog

namespace
{
/// A sheet that the printer can't slit must cover the body.
class SaddleCovers
{
public:
    // With a slitter any size will do. Otherwise the cover is measured against the body's paper,
    // whose dimensions are read once here; a later change of the body needs a new object.
    explicit SaddleCovers(const JPUISession& session)
        : m_model(session.GetModel()),
          m_anySize(session.IsSlitterInstalled()),
          m_body(m_model.GetSetting(m_model.GetPaperSizeKey()))
    {
        m_model.GetPaperSizeDimension(m_body, m_width, m_height, kPoint);
    }

    bool Offer(const String& option) const
    {
        // The body's own option is accepted before anything is measured. If the sizes have to be
        // the same, no other option is, even one with equal lengths.
        if (m_anySize || option == m_body) return true;
        long width = 0;
        long height = 0;
        return !m_model.IsSaddleCoverSizeSameAsBodySize() &&
               m_model.GetPaperSizeDimension(option, width, height, kPoint) >= 0 && Take(width, height);
    }

    /// In hundredths of a point.
    bool Take(long width, long height) const
    {
        constexpr long kPointOfRounding = 100;
        if (m_anySize) return true;
        // Less than one point of difference still counts as the same size: 61250 matches 61200,
        // but 61300 does not.
        if (m_model.IsSaddleCoverSizeSameAsBodySize())
            return std::abs(width - m_width) < kPointOfRounding &&
                   std::abs(height - m_height) < kPointOfRounding;
        // Both sides must reach those of the body as they lie; a sheet that would cover it only
        // when turned is refused.
        return width >= m_width && height >= m_height;
    }

    BookPapers::Ranges GetRanges() const
    {
        if (m_anySize) return {};
        long width = 0;
        long height = 0;
        if (!m_model.IsSaddleCoverSizeSameAsBodySize()) {
            m_model.GetPaperWidthRange(nullptr, &width);
            m_model.GetPaperHeightRange(nullptr, &height);
        }
        // If the sizes have to be the same, the largest lengths are still 0 and each range shrinks
        // to the body's length. Otherwise it runs up to the printer's largest, and the maximum
        // never falls below the minimum.
        return {VYXRANGE(m_width, std::max(width, m_width)), VYXRANGE(m_height, std::max(height, m_height))};
    }

private:
    // Has to be declared before m_body, which is read through it during initialization.
    const QZControlInfo& m_model;
    const bool m_anySize;
    const String m_body;
    long m_width = 0;
    long m_height = 0;
};

/// Few other sizes will do for a cover than the one that was computed.
Strings GetComputedSizes(JPUISession& session)
{
    const CoverPapers papers(session);
    const std::vector<Entry> entries = papers.GetEntries();
    const int present = papers.FindSelected(entries);
    Strings names;
    // Keeps named sizes and the selected entry; commands and other custom sizes drop out.
    for (int i = 0; i < static_cast<int>(entries.size()); ++i)
        if (entries[i].kind == Entry::Size || i == present) names.push_back(entries[i].name);
    return names;
}
}  // namespace

// Collects names, ranges, a start size and a check for the dialog, by three cases: a paper that
// the binder judges, a saddle cover measured against the body, and a wrapped cover of computed
// size. Where none of them sets a check, it stays empty.
BookPaper GetBookPaper(JPUISession& session, PaperKind kind)
{
    const QZControlInfo& model = session.GetModel();
    // Shared, because the check keeps using the binder after this function has returned.
    const auto binder = std::make_shared<BookBinder>(session);
    const bool isSaddleCover = kind == PaperKind::Cover && !AreWrapCoverBooks(session.GetModel());
    const SaddleCovers covers(session);

    // A folded cover begins in the size of the pages.
    const BodyPapers ofBody(session);
    const CoverPapers ofCover(session);
    const bool beginsAsBody = kind == PaperKind::Body || isSaddleCover;
    const BookPapers& papers = beginsAsBody ? static_cast<const BookPapers&>(ofBody) : ofCover;
    const BookPapers::Ranges custom = isSaddleCover ? covers.GetRanges() : papers.GetRanges();
    BookPaper paper;
    paper.customSize = papers.GetStartSize();
    paper.customWidth = custom.width;
    paper.customHeight = custom.height;
    if (binder->Trims())
        paper.check = [binder, kind](const String& name, double width, double height, bool shortEdgeFeed) {
            return binder->Check(kind, {name, width, height, shortEdgeFeed});
        };
    // Older booklet makers leave it to the user.
    if (isSaddleCover && model.m_iBMVersion >= kBookletMaker4)
        paper.check = [covers](const String&, double width, double height, bool) {
            // The dialog passes points and the comparison needs hundredths: 612 becomes 61200. The
            // lambda has its own copy of `covers`, but that still refers to the session's model,
            // which must outlive the paper.
            return covers.Take(std::lround(width * 100), std::lround(height * 100))
                       ? BookPaper::Verdict::Fits
                       : BookPaper::Verdict::Unsuitable;
        };
    if (kind == PaperKind::Cover && !isSaddleCover && !model.FindQZControlFromKeyword(Key::QZBookTrimType)) {
        paper.sizeNames = GetComputedSizes(session);
        // Holds the session by reference and asks about the cover anew at each call, so the
        // returned paper must not be used after the session has ended.
        paper.check = [&session](const String& size, double, double, bool) {
            return BookletCover(session).CanHaveSize(size) ? BookPaper::Verdict::Fits
                                                           : BookPaper::Verdict::Unsuitable;
        };
        // The printer's page sizes below are not added for a computed cover, since
        // GetComputedSizes has already chosen the names.
        return paper;
    }
    for (const String& option : GetPageSizes(model)) {
        String name;
        if (isSaddleCover ? covers.Offer(option) : binder->Offers(kind, option))
            if (model.GetControlOptionName(model.GetPaperSizeKey(), option, name) >= 0)
                paper.sizeNames.push_back(name);
    }
    // Also a custom size that the jobs have.
    String name;
    if (model.GetControlOptionNameFromKey(kPageSize.customSize, papers.GetPresentValue(), name,
                                          kSelectedJobs) >= 0)
        paper.sizeNames.push_back(name);
    return paper;
}
