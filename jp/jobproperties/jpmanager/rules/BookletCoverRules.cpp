// The cover of a booklet: what its type, its content and its tray mean for the rest of it, and how large it
// is around the pages; where the binder trims the book, BinderRules.cpp decides that. Its paper is an entry
// of the mixed media (CoverEntryRules.cpp).
#include "BookletCover.h"
#include "RuleTables.h"
#include "SheetPaper.h"
#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"

using namespace rules;

namespace
{
const Strings kCoverSides = {Key::QZBookFrCover, Key::QZBookBkCover};
const Strings kPrintSources = {Key::QZBookCoverInType, Key::QZBookCoverTray};

/// The older booklet maker leaves all of this to the user.
bool IsBooklet(const Values& values)
{
    return values.Model().m_iBMVersion >= kBookletMaker3 && BookletType::Find(values[Key::QZRIPBooklet]);
}

bool HasCover(const Values& values)
{
    return BookletCover(values.session, values.job).IsDefined();
}

// ---------------------------------------------------------------------- Printed sides

String GetFirstSide(const Values& values, const String& key)
{
    return GetFirstCoverSide(values.Model(), key, values[Key::QZRIPBooklet]);
}

/// Nothing is printed here, or not with this content, or not from this tray.
bool CannotPrint(const Values& values, const String& key)
{
    if (values.Is(Key::QZBookCoverInType, kPrePrinted)) return true;
    const KeyValue side(key, GetFirstSide(values, key));
    return AnyOf(kPrintSources, [&](const String& source) {
        bool blocked = false;
        values.Model().IsControlOptionConstrainedByOption(side, {source, values[source]}, blocked);
        return blocked;
    });
}

template <const wchar_t* key>
bool HasNoPrint(const Values& values)
{
    return IsBooklet(values) && HasCover(values) && CannotPrint(values, key);
}

KeyValues PrintSides(const Values& values, const String&)
{
    if (!IsBooklet(values) || !HasCover(values)) return {};
    KeyValues settings;
    for (const String& key : kCoverSides)
        if (CannotPrint(values, key))
            settings.emplace_back(key, kNone);
        else if (values.Is(key, kNone))
            settings.emplace_back(key, GetFirstSide(values, key));
    return settings;
}

// ---------------------------------------------------------------------- With and without a cover

void AppendCover(const Values& values, bool covered, KeyValues& settings)
{
    for (const String& key : kCoverSides)
        settings.emplace_back(key, covered && !CannotPrint(values, key) ? GetFirstSide(values, key) : kNone);
    if (covered) return;
    for (const wchar_t* key : {Key::QZBookCoverTray, Key::QZCoverSizePCMID, Key::QZCoverSizePCSizeName})
        settings.push_back(values.Default(key));
}

/// Each type of booklet begins with its own cover, or without any.
KeyValues StartCover(const Values& values, const String&)
{
    if (!IsBooklet(values)) return {};
    const String type = values[Key::QZRIPBooklet];
    const bool wrapped = IsWrapCoverBook(type);
    const bool isNew = values.Model().m_iBMVersion >= kBookletMaker4;
    const bool isDecided = values.given && Has(*values.given, Key::QZBookCoverEnabled);
    const bool covered =
        wrapped || (isDecided || (IsSaddleBooklet(type) && !isNew) ? values.IsOn(Key::QZBookCoverEnabled)
                                                                   : IsSaddleBooklet(type));
    KeyValues settings = {{Key::QZBookCoverEnabled, covered ? kTrue : kFalse}};
    AppendCover(values, covered, settings);
    if (!wrapped) {
        settings.emplace_back(Key::QZBookSpineContentType, kNone);
        settings.emplace_back(Key::QZBookAutoSpine, kTrue);
        settings.push_back(values.Default(Key::QZBookCoverSize));
    }
    // Of newer booklets, these end when the job is saved.
    if (!isNew)
        for (const KeyValue& unused : values.Defaults(GetUnusedBookletKeys(values.Model(), type)))
            settings.push_back(unused);
    return settings;
}

KeyValues SwitchCover(const Values& values, const String&)
{
    KeyValues settings;
    if (IsBooklet(values)) AppendCover(values, HasCover(values), settings);
    return settings;
}

// ---------------------------------------------------------------------- The spine and size of a wrap cover

/// Of a spine that the binder measures, nothing is entered.
KeyValues LeaveSpineToBinder(const Values& values, const String&)
{
    if (!IsBooklet(values) || !values.IsOn(Key::QZBookAutoSpine)) return {};
    return {values.Default(values.Model().GetBookSpineKey())};
}

/// One that was computed is exactly as wide as the pages are high.
bool IsOfUser(const Values& values, const String& size, const String& computed)
{
    long width = 0, computedWidth = 0, height = 0;
    return values.Model().GetPaperSizeDimension(size, width, height, kPoint) >= 0 &&
           values.Model().GetPaperSizeDimension(computed, computedWidth, height, kPoint) >= 0 &&
           width != computedWidth;
}

/// Empty for a family, which comes in several.
String GetSizeOfMedium(const Values& values)
{
    if (values.Model().IsPCFamilySupported() && !IsMedium(values[Key::QZCoverSizePCSizeName])) return {};
    const KeyValues medium = {{Key::QZPCMID, values[Key::QZCoverSizePCMID]},
                              {Key::QZSizeName, values[Key::QZCoverSizePCSizeName]}};
    const SheetPaper cover(values.session, medium, values.job);
    return SheetPaper(values.session, cover.GetSettingsOfMedium(), values.job).GetSize();
}

/// Where the binder has no trims, it follows from the pages and the spine.
KeyValues WrapPages(const Values& values, const String& changed)
{
    if (!IsBooklet(values) || !IsWrapCoverBook(values[Key::QZRIPBooklet]) ||
        values.Exists(Key::QZBookTrimType))
        return {};
    const String size = values.Model().GetBookletCoverSizeFromBodySize({}, values.job);
    const String present = values[Key::QZBookCoverSize];
    const bool hasMedium = IsMedium(values[Key::QZCoverSizePCMID]);
    const String own = hasMedium ? GetSizeOfMedium(values) : String();
    if (changed == Key::QZBookCoverSize) {
        if (own.empty() || own == present) return {};
        return {{Key::QZCoverSizePCMID, kNoMedium}, {Key::QZCoverSizePCSizeName, kNoMedium}};
    }
    // Who names a medium alone has named its size.
    const bool isMediumNamed =
        Has(*values.given, Key::QZCoverSizePCMID) || Has(*values.given, Key::QZCoverSizePCSizeName);
    if (!own.empty() && isMediumNamed && !Has(*values.given, Key::QZBookCoverSize))
        return {{Key::QZBookCoverSize, own}};
    if (BookletCover(values.session, values.job).CanHaveSize(present)) {
        // A medium brings its own. The same pages at another edge keep their cover, and with another spine
        // the one that the user has chosen; a book that was none before has no size of its own.
        const bool isSpine = IsOneOf(changed, {Key::QZBookSpine, Key::QZBookSpineFloatPoints});
        const bool hasSize = IsDefinite(present) && present != kSameAsPageSize;
        if (hasMedium ||
            (hasSize && (changed == Key::QZRIPBooklet || (isSpine && IsOfUser(values, present, size)))))
            return {};
    }
    KeyValues settings = {{Key::QZBookCoverSize, size}};
    if (hasMedium)
        for (const wchar_t* key : {Key::QZCoverSizePCMID, Key::QZCoverSizePCSizeName})
            settings.emplace_back(key, kNoMedium);
    return settings;
}
}  // namespace

Topic rules::BookletCovers()
{
    Topic topic;
    topic.dependences = {
        {kPrintSources, HasNoPrint<Key::QZBookFrCover>, {Key::QZBookFrCover}},
        {kPrintSources, HasNoPrint<Key::QZBookBkCover>, {Key::QZBookBkCover}},
    };
    topic.consequences = {
        {{Key::QZRIPBooklet}, StartCover},
        {{Key::QZBookCoverEnabled}, SwitchCover},
        {kPrintSources, PrintSides},
        {{Key::QZBookAutoSpine}, LeaveSpineToBinder},
        {{Key::QZRIPBooklet, kPageSize.size, kPrintSize.size, Key::QZBookSpine, Key::QZBookSpineFloatPoints,
          Key::QZBookCoverSize, Key::QZCoverSizePCMID, Key::QZCoverSizePCSizeName},
         WrapPages},
    };
    return topic;
}
