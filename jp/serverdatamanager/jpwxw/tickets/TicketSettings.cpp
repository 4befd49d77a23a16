#include "TicketSettings.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/HostRange.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/JobFormItems.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaSettings.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/jobproperties/jpmanager/rules/SheetPaper.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/serverdatamanager/jpwxw/documents/SizeKeys.h"

namespace
{
constexpr wchar_t kCoverPrefix[] = L"Cover_";

KeyValue Setting(const wchar_t* keyword, String value)
{
    return {WithoutStar(keyword), std::move(value)};
}

/// A page size given in points becomes the printer's size that matches, or else a custom one.
void NamePageSize(const JPUISession& printer, KeyValues& settings)
{
    NamePageSizeOnce(settings);
    const String size = GetAttribute(settings, Key::PageSize);
    VYXRANGE points;
    points.SetRange(size);
    if (points.maximum == 0) return;

    const String option =
        printer.GetPaperSizeSettingFromDimension(Key::PageSize, points.minimum, points.maximum);
    if (option.empty()) {
        StrUtl::DeleteSet(settings, WithoutStar(Key::PageSize), false);
        StrUtl::SetOrAppend(settings, Setting(Key::CustomPageSize, size));
    } else {
        StrUtl::SetValue(settings, Setting(Key::PageSize, option));
    }
}

/// A size is four settings, of which a ticket gives one. Those that it does give stay.
void CompleteSize(KeyValues& settings)
{
    const String custom = GetAttribute(settings, Key::CustomPageSize);
    const String named = GetAttribute(settings, Key::PageSize);
    if (!named.empty() && named != kPageSize.customOption) {
        StrUtl::AppendSets({Setting(Key::CustomPageSize, kNoCustomSize), Setting(Key::QZPrintSize, named),
                            Setting(Key::CustomPrintSize, kNoCustomSize)},
                           settings, true);
    } else if (!custom.empty()) {
        StrUtl::AppendSets(
            {Setting(Key::PageSize, kPageSize.customOption),
             Setting(Key::QZPrintSize, kPrintSize.customOption), Setting(Key::CustomPrintSize, custom)},
            settings, true);
    }
}

/// An entry of the paper catalog, as a ticket names it.
struct Medium {
    String item;
    bool byName;

    bool IsNamed() const { return !item.empty() && item != L"-1"; }
};

Medium FindMedium(const KeyValues& settings, const Medium& preferred, const Medium& other)
{
    const Medium medium{GetAttribute(settings, preferred.item), preferred.byName};
    return medium.IsNamed() ? medium : Medium{GetAttribute(settings, other.item), other.byName};
}

Medium FindMedium(const KeyValues& settings)
{
    return FindMedium(settings, {Key::QZPCName, true}, {Key::QZPCMID, false});
}

Medium FindMediumOfCover(const KeyValues& settings)
{
    return FindMedium(settings, {Key::QZCoverSizePCMID, false}, {Key::QZCoverSizePCName, true});
}

/// True for none.
bool IsInCatalog(JPUISession& printer, const Medium& medium)
{
    KeyValues found;
    return !medium.IsNamed() || printer.AddPaperCatalogSettings(medium.item, medium.byName, found);
}

bool IsMediumKey(const String& key)
{
    return IsOneOf(WithStar(key), {Key::QZPCMID, Key::QZPCName, Key::QZPCMGID, Key::QZSizeName});
}

bool IsCoverPaperKey(const String& key)
{
    return IsOneOf(WithStar(key), {Key::QZBookCoverSize, Key::QZCoverSizePCMID, Key::QZCoverSizePCMGID,
                                   Key::QZCoverSizePCName, Key::QZCoverSizePCSizeName});
}

/// A booklet's is then as large as the pages, and keeps the rest.
void RemovePaperOfCover(KeyValues& attributes)
{
    for (auto& [number, entry] : JobForm::TakeEntries(attributes)) {
        if (QZMixedMediaSettings::IsCoverSetting(entry.props)) {
            EraseIf(entry.props, [](const KeyValue& property) {
                return IsSizeKey(property.key) || IsMediumKey(property.key);
            });
            entry.props.emplace_back(Key::QZPCMID, kNoMedium);
        }
        JobForm::AppendEntry(number, entry, attributes);
    }
}

/// Of the job as it will be. One that names no size prints on the printer's default.
KeyValues GetBodySize(const JPUISession& printer, KeyValues job)
{
    AddStars(job);
    printer.GetModel().ConvertQZUserPageSizetoPageSize(job);
    String size = StrUtl::GetValue(job, kPageSize.size);
    if (!IsDefinite(size)) printer.GetModel().GetControlPPDDefault(kPageSize.size, size);
    return {{kPageSize.size, size}, {kPageSize.customSize, StrUtl::GetValue(job, kPageSize.customSize)}};
}

std::optional<VYXRANGE> MeasureBody(const JPUISession& printer, const KeyValues& job)
{
    return SheetPaper(printer, GetBodySize(printer, job)).Measure();
}

/// The server knows no families, but the medium that each has in every size. Without a size name it is that
/// for `paper`. False when the family lacks the size that is named, or `paper` where that is ordered and the
/// server takes no size beside a medium.
bool TakeMediumOfFamily(const JPUISession& printer, const String& sizeName, const KeyValues& paper,
                        bool isSizeOrdered, KeyValues& medium)
{
    const QZControlInfo& model = printer.GetModel();
    if (!model.IsPCFamilySupported()) return true;
    KeyValues chosen = {{Key::QZPCMID, StrUtl::GetValue(medium, Key::QZPCMID)}};
    if (IsMedium(sizeName)) chosen.emplace_back(Key::QZSizeName, sizeName);
    // It decides about the medium, or stands beside that.
    if (sizeName == kCustomSizeName || (isSizeOrdered && !IsMedium(sizeName)))
        StrUtl::AppendSets(paper, chosen, true);
    chosen = SheetPaper(printer, paper)
                 .Complete(chosen, KeysOf(medium), printer.GetServer().m_bAllowCustomSizeWithPC);
    String member;
    model.GetPCMidForSizeName(StrUtl::GetValue(chosen, Key::QZPCMID),
                              StrUtl::GetValue(chosen, Key::QZSizeName), member);
    if (member.empty()) return false;
    model.ConvertPCFMIdtoPCMId(chosen);
    for (const KeyValue& setting : chosen)
        StrUtl::SetOrAppend(medium, setting);
    return true;
}

bool AddCatalogMedium(JPUISession& printer, const KeyValues& settings, KeyValues& job)
{
    Medium medium = FindMedium(settings);
    // A size name alone is that of the family that the job has.
    if (!medium.IsNamed() && printer.GetModel().IsPCFamilySupported() &&
        HasAttribute(settings, Key::QZSizeName))
        medium = {GetAttribute(job, Key::QZPCMID), false};
    if (!medium.IsNamed()) return true;
    KeyValues properties;
    if (!printer.AddPaperCatalogSettings(medium.item, medium.byName, properties)) return false;
    if (!TakeMediumOfFamily(printer, GetAttribute(settings, Key::QZSizeName), GetBodySize(printer, job),
                            NamesPageSize(settings), properties))
        return false;
    RemoveStars(properties);
    // Its size replaces all that the ticket says of one.
    if (HasAttribute(job, Key::QZPrintSize)) CompleteSize(properties);
    for (const KeyValue& property : properties)
        StrUtl::SetOrAppend(job, property);
    RepeatPageSize(job, job);
    return true;
}

bool AddCoverMedium(JPUISession& printer, const Medium& medium, bool saddle, KeyValues& settings,
                    KeyValues& cover, KeyValues& job)
{
    if (!printer.AddPaperCatalogSettings(medium.item, medium.byName, cover)) return false;
    // Stapled pages lie in a sheet like theirs. What wraps a bound book is larger.
    KeyValues paper = GetBodySize(printer, job);
    if (!saddle) printer.SetCoverSizeForBody(paper, job);
    KeyValues named = {{Key::QZPCMID, StrUtl::GetValue(cover, Key::QZPCMID)}};
    if (const String sizeName = GetAttribute(settings, Key::QZCoverSizePCSizeName); IsMedium(sizeName))
        named.emplace_back(Key::QZSizeName, sizeName);
    printer.GetModel().UseFamilyOfMedium(named);
    String sizeName = StrUtl::GetValue(named, Key::QZSizeName);
    if (sizeName.empty())
        sizeName = SheetPaper(printer, paper).FindSizeNameAround(StrUtl::GetValue(named, Key::QZPCMID));
    if (printer.GetModel().IsPCFamilySupported() && sizeName.empty()) return false;
    if (!TakeMediumOfFamily(printer, sizeName, paper, false, cover)) return false;

    for (const auto& [setting, property] : {std::pair(Key::QZCoverSizePCMID, Key::QZPCMID),
                                            {Key::QZCoverSizePCMGID, Key::QZPCMGID},
                                            {Key::QZCoverSizePCName, Key::QZPCName},
                                            {Key::QZCoverSizePCSizeName, Key::QZSizeName}})
        if (HasKey(cover, property))
            StrUtl::SetOrAppend(job, Setting(setting, StrUtl::GetValue(cover, property)));

    String size = StrUtl::GetValue(cover, Key::CustomPageSize);
    if (size.empty() || size == kNoCustomSize) size = StrUtl::GetValue(cover, Key::PageSize);
    cover.emplace_back(Key::QZBookCoverSize, size);
    StrUtl::SetOrAppend(settings, Setting(Key::QZBookCoverSize, size));
    StrUtl::SetOrAppend(job, Setting(Key::QZBookCoverSize, size));
    return true;
}

bool AddBookTrim(JPUISession& printer, const KeyValues& settings, KeyValues& job)
{
    const String trimType = GetAttribute(settings, Key::QZBookTrimType);
    if (trimType.empty()) return true;
    KeyValues book = GetBodySize(printer, job);
    for (const auto& [key, value] : settings)
        if (key.StartsWith(L"QZBook")) book.emplace_back(WithStar(key), value);

    const KeyValue cover(Key::QZBookCoverSize, GetAttribute(job, Key::QZBookCoverSize));
    if (HasKey(book, cover.key) || !IsDefinite(cover.value))
        return printer.AddBookTrimValues(trimType, book, job);
    // The cover that the job has may not go around the new body.
    KeyValues asBefore = book;
    asBefore.push_back(cover);
    return printer.AddBookTrimValues(trimType, asBefore, job) ||
           printer.AddBookTrimValues(trimType, book, job);
}

void TakeCoverSettings(KeyValues& job, bool withBodySize, KeyValues& cover)
{
    for (size_t i = job.size(); i-- > 0;) {
        if (wxString key; job[i].key.StartsWith(kCoverPrefix, &key)) {
            cover.emplace_back(WithStar(key), job[i].value);
            job.erase(job.begin() + i);
        } else if (withBodySize && IsSizeKey(job[i].key)) {
            cover.emplace_back(WithStar(job[i].key), job[i].value);
        }
    }
}

/// What a ticket orders of a booklet's cover.
struct OrderedCover {
    explicit OrderedCover(const KeyValues& settings)
    {
        const String booklet = GetAttribute(settings, Key::QZRIPBooklet);
        const String enabled = GetAttribute(settings, Key::QZBookCoverEnabled);
        saddle = !enabled.empty() && enabled != kFalse && IsSaddleBooklet(booklet);
        isDescribed = HasCoverEntry(settings);
        if (!isDescribed) medium = FindMediumOfCover(settings);
        // Never without its cover.
        wrapped = (!enabled.empty() || medium.IsNamed()) && IsWrapCoverBook(booklet);
    }

    bool saddle;
    bool wrapped;
    /// As an entry of mixed media.
    bool isDescribed;
    Medium medium{};
};

bool AddBookletCover(JPUISession& printer, KeyValues& settings, KeyValues& job)
{
    const auto [saddle, wrapped, isDescribed, medium] = OrderedCover(settings);
    if (!saddle && !wrapped) return true;

    KeyValues cover;
    if (medium.IsNamed() && !AddCoverMedium(printer, medium, saddle, settings, cover, job)) return false;
    if (wrapped && !AddBookTrim(printer, settings, job)) return false;
    if (isDescribed) return true;
    TakeCoverSettings(job, !medium.IsNamed(), cover);
    // It is measured by the body, whoever names that size.
    if (wrapped && !medium.IsNamed()) StrUtl::AppendSets(GetBodySize(printer, job), cover, true);
    printer.AddCoverMixedMediaSetting(cover, saddle, job);
    return true;
}

/// Those of a ticket are the whole set.
void DropReplacedEntries(const KeyValues& ordered, KeyValues& settings)
{
    if (HasEntries(ordered))
        EraseIf(settings, [](const KeyValue& setting) { return IsEntryAttribute(setting.key); });
}

/// An entry gets all that its medium has, as the job does.
bool CompleteEntries(JPUISession& printer, KeyValues& job)
{
    const KeyValues body = GetBodySize(printer, job);
    for (auto& [number, entry] : JobForm::TakeEntries(job)) {
        KeyValues& properties = entry.props;
        const bool byName = !HasKey(properties, Key::QZPCMID);
        const String medium = StrUtl::GetValue(properties, byName ? Key::QZPCName : Key::QZPCMID);
        if (IsMedium(medium)) {
            const bool isSized = HasKey(properties, kPageSize.size);
            KeyValues found;
            if (!printer.AddPaperCatalogSettings(medium, byName, found) ||
                !TakeMediumOfFamily(printer, StrUtl::GetValue(properties, Key::QZSizeName),
                                    isSized ? properties : body, isSized, found))
                return false;
            for (const KeyValue& property : found)
                StrUtl::SetOrAppend(properties, property);
        }
        JobForm::AppendEntry(number, entry, job);
    }
    return true;
}

/// All but the cover of a booklet.
bool AddPlainSettings(JPUISession& printer, KeyValues settings, KeyValues& job)
{
    NamePageSize(printer, settings);
    CompleteSize(settings);
    DropReplacedEntries(settings, job);
    // Nor a family, of which the job may have a size that is no medium.
    if (GetAttribute(settings, Key::QZPCMID) == kNoMedium)
        for (const wchar_t* key : {Key::QZPCMGID, Key::QZPCName})
            StrUtl::SetValue(job, Setting(key, kNoMedium));
    for (const KeyValue& setting : settings)
        StrUtl::SetOrAppend(job, setting);
    if (NamesPageSize(settings)) RepeatPageSize(job, job);
    // Who names a medium of a family has named its size.
    const QZControlInfo& model = printer.GetModel();
    const String cover = GetAttribute(settings, Key::QZCoverSizePCMID);
    if (model.IsPCFamilySupported() && !cover.empty() && !HasAttribute(settings, Key::QZCoverSizePCSizeName))
        StrUtl::SetOrAppend(job, Setting(Key::QZCoverSizePCSizeName, GetSizeNameOfMember(model, cover)));
    return AddCatalogMedium(printer, settings, job) &&
           (!HasEntries(settings) || CompleteEntries(printer, job));
}

bool NamesMedium(const KeyValues& settings)
{
    return HasAttribute(settings, Key::QZPCMID) || HasAttribute(settings, Key::QZPCName);
}

/// What is left of the job's medium beside another size or color that is ordered without a medium: a family
/// may have that size, and what is not ordered stays. Empty when nothing stands against the medium.
KeyValues ReplaceInMedium(const JPUISession& printer, KeyValues ordered, KeyValues job)
{
    // A size name alone is that of the job's family.
    const bool isOfSameFamily =
        printer.GetModel().IsPCFamilySupported() && IsMedium(GetAttribute(ordered, Key::QZSizeName));
    if (NamesMedium(ordered) || isOfSameFamily) return {};
    AddStars(job);
    printer.GetModel().UseFamilyOfMedium(job);
    const SheetPaper paper(printer, job);
    const KeyValues ofMedium = paper.GetSettingsOfMedium();
    NamePageSize(printer, ordered);
    CompleteSize(ordered);
    AddStars(ordered);
    EraseIf(ordered, [&](const KeyValue& setting) {
        return !HasKey(ofMedium, setting.key) && !IsPageSizeKey(setting.key);
    });
    if (paper.KeepsMedium(ordered)) return {};

    KeyValues others = ordered;
    EraseIf(others, [](const KeyValue& setting) { return IsPageSizeKey(setting.key); });
    const bool canDiffer = printer.GetServer().m_bAllowCustomSizeWithPC && paper.KeepsMedium(others);
    KeyValues left = paper.Complete(ordered, KeysOf(ofMedium), canDiffer);
    StrUtl::AppendSets(ofMedium, left, true);
    StrUtl::AppendSets({{Key::QZPCMID, paper.GetMedium()}}, left, true);
    RemoveStars(left);
    return left;
}

/// Pages that are folded, bound or single each need their own. The cover of a plain job stays.
bool EndsCover(const KeyValues& ordered, const String& booklet)
{
    if (!IsSaddleBooklet(booklet) && !IsWrapCoverBook(booklet)) return false;
    const String other = GetAttribute(ordered, Key::QZRIPBooklet);
    return GetAttribute(ordered, Key::QZBookCoverEnabled) == kFalse ||
           (!other.empty() && (IsSaddleBooklet(other) != IsSaddleBooklet(booklet) ||
                               IsWrapCoverBook(other) != IsWrapCoverBook(booklet)));
}

/// For those of a job, and of one of its entries.
bool ArePossible(const JPUISession& printer, const KeyValues& settings)
{
    const bool isCustom = StrUtl::GetValue(settings, kPageSize.size) == kPageSize.customOption;
    const String size = StrUtl::GetValue(settings, kPageSize.customSize);
    return (!isCustom || printer.GetModel().IsValidCustomSizeSetting(size)) &&
           std::all_of(settings.begin(), settings.end(),
                       [&](const KeyValue& setting) { return printer.IsPossible(setting); });
}
}  // namespace

bool AreTicketSettingsPossible(JPUISession& printer, KeyValues settings)
{
    NamePageSize(printer, settings);
    const MixedMediaRanges entries = JobForm::TakeEntries(settings);
    if (!entries.empty() && !printer.GetModel().GetMixedMediaInfo()) return false;
    if (!IsInCatalog(printer, FindMediumOfCover(settings))) return false;
    KeyValues cover;
    TakeCoverSettings(settings, false, cover);
    AddStars(settings);
    const auto isMisplaced = [](const KeyValue& setting) {
        return IsOfEntriesAlone(setting.key) && setting.value != kNone;
    };
    return !AnyOf(settings, isMisplaced) && ArePossible(printer, settings) && ArePossible(printer, cover) &&
           std::all_of(entries.begin(), entries.end(), [&](const auto& entry) {
               const String pages = entry.second.header.value;
               return !pages.empty() && IsRangeOfHost(pages) && ArePossible(printer, entry.second.props);
           });
}

void DropReplacedSettings(JPUISession& printer, const KeyValues& ordered, KeyValues job, KeyValues& printers)
{
    DropReplacedEntries(ordered, printers);
    // The ticket's come on top of the printer's.
    const auto addAndMeasure = [&](const KeyValues& settings) {
        AddPlainSettings(printer, settings, job);
        return MeasureBody(printer, job);
    };
    const auto printersSize = addAndMeasure(printers);
    const KeyValues paper =
        FindMedium(printers).IsNamed() ? ReplaceInMedium(printer, ordered, job) : KeyValues();
    const bool isResized = addAndMeasure(ordered) != printersSize;

    const bool size = isResized || NamesPageSize(ordered);
    const bool medium = NamesMedium(ordered) || !paper.empty();
    const String booklet = GetAttribute(printers, Key::QZRIPBooklet);
    const bool ordersCover = EndsCover(ordered, booklet) || AnyOf(ordered, [](const KeyValue& setting) {
                                 return IsCoverPaperKey(setting.key);
                             });
    const bool cover = ordersCover || (isResized && IsSaddleBooklet(booklet));
    if (ordersCover)
        RemoveCoverEntries(printers);
    else if (cover)
        RemovePaperOfCover(printers);
    EraseIf(printers, [&](const KeyValue& setting) {
        return (size && (IsSizeKey(setting.key) || IsPageSizeKey(setting.key))) ||
               (medium && IsMediumKey(setting.key)) || (cover && IsCoverPaperKey(setting.key));
    });
    for (const KeyValue& setting : paper)
        if (!size || !IsPageSizeKey(setting.key)) StrUtl::SetOrAppend(printers, setting);
}

void CompleteCover(const JPUISession& printer, KeyValues& settings)
{
    const OrderedCover cover(settings);
    if (!(cover.saddle || cover.wrapped) || cover.isDescribed || cover.medium.IsNamed()) return;
    KeyValues paper = {Setting(Key::QZCoverSizePCMID, kNoMedium), Setting(Key::QZCoverSizePCName, kNoMedium)};
    if (cover.saddle) paper.push_back(Setting(Key::QZBookCoverSize, kSameAsPageSize));
    EraseIf(paper, [&](const KeyValue& setting) {
        return !printer.GetModel().FindSettingControl(WithStar(setting.key));
    });
    StrUtl::AppendSets(paper, settings, true);
}

bool AddTicketSettings(JPUISession& printer, KeyValues settings, KeyValues& job)
{
    const std::optional<VYXRANGE> formerPages = MeasureBody(printer, job);
    if (!AddPlainSettings(printer, settings, job)) return false;
    // The cover that the job has goes around those.
    if (!HasAttribute(settings, Key::QZBookCoverSize) && MeasureBody(printer, job) != formerPages)
        StrUtl::DeleteSet(job, WithoutStar(Key::QZBookCoverSize), false);
    return AddBookletCover(printer, settings, job);
}

KeyValues GetSheetSettings(KeyValues settings)
{
    CompleteSize(settings);
    KeyValues sheet;
    if (const String size = GetAttribute(settings, Key::PageSize); !size.empty()) {
        sheet = {Setting(Key::PageSize, size)};
    } else if (HasAttribute(settings, Key::QZPrintSize)) {
        const String size = GetAttribute(settings, Key::QZPrintSize);
        sheet = {Setting(Key::PageSize, size), Setting(Key::QZPrintSize, size)};
    }
    if (HasAttribute(settings, Key::QZDuplex))
        sheet.push_back(Setting(Key::QZDuplex, GetAttribute(settings, Key::QZDuplex)));
    return sheet;
}
