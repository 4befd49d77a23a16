// Sheets with a paper of their own: entries of the mixed media, slip sheets and cover pages. A medium of a
// family was taken in the size of the pages, and follows that, unless the user chose another.
#include "JobEntries.h"
#include "RuleTables.h"
#include "SheetPaper.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"

using namespace rules;

namespace
{
/// A medium has a size also where the sheets name none.
SheetPaper GetPaper(const Values& values, KeyValues sheets)
{
    const SheetPaper named(values.session, sheets, values.job);
    if (named.GetMedium().empty() || !IsOneOf(named.GetSize(), {L"", kDocumentDefault})) return named;
    const KeyValues ofMedium = named.GetSettingsOfMedium();
    for (const String& key : {values.Model().GetPaperSizeKey(), values.Model().GetCustomPaperSizeKey()})
        StrUtl::SetOrAppend(sheets, {key, StrUtl::GetValue(ofMedium, key)});
    return SheetPaper(values.session, sheets, values.job);
}

/// Nothing where the sheets stay as they are.
KeyValues FollowPages(const Values& values, const KeyValues& sheets, bool canLoseMedium)
{
    const SheetPaper paper = GetPaper(values, sheets);
    const String family = paper.GetMedium();
    if (!values.Model().IsPCFamilySupported() || family.empty() || !paper.IsAsLargeAs(values.formerPages) ||
        paper.IsAsLargeAs(kSameAsPageSize))
        return {};
    const String sizeName = SheetPaper(values.session, {}, values.job).FindSizeName(family);
    if (!sizeName.empty()) return paper.Complete({{Key::QZSizeName, sizeName}}, KeysOf(sheets));
    if (!canLoseMedium) return {};
    // Its type and weight are all that is left of it.
    return paper.Complete({{values.Model().GetPaperSizeKey(), kDocumentDefault}}, KeysOf(sheets));
}

/// The cover of a booklet has a rule of its own while its medium is that of the pages, or it is wrapped.
bool IsCoverWithPages(const Values& values, const MMSettingData& mixedMedia, const QZMMSetting& entry)
{
    return IsBookletCover(entry) && (IsWrapCoverBook(values[Key::QZRIPBooklet]) ||
                                     entry.GetProperty(Key::QZPCMID) == mixedMedia.m_mediumOfPages);
}

/// Sheets in a bound book are as large as its pages, or fold to their size.
bool IsOtherThanBook(const Values& values, const QZMMSetting& entry)
{
    const QZControlInfo& model = values.Model();
    const SheetPaper paper = GetPaper(values, entry.m_properties);
    if (!model.m_bMixedMediaBooklet || !IsWrapCoverBook(values[Key::QZRIPBooklet]) ||
        (entry.m_kind != MM_PAGE_RANGE && entry.m_kind != MM_BLANK_INSERT) || paper.GetSize().empty() ||
        paper.IsAsLargeAs(kSameAsPageSize))
        return false;
    String folded;
    bool isOfPages = false;
    model.GetMixedMediaInfo()->m_settings->m_finishing.GetZFoldPPDSheetSizeInfo(
        values[model.GetPaperSizeKey()], folded, &isOfPages);
    return !isOfPages || !paper.IsAsLargeAs(folded);
}

KeyValues FollowInEntries(const Values& values, const Strings&, MMSettingData& mixedMedia)
{
    const bool allKeepSize = Has(*values.given, Key::KeepsSize);
    for (QZMMSetting& entry : mixedMedia.m_entries)
        if (!IsCoverWithPages(values, mixedMedia, entry) && !entry.m_keepsSize &&
            (!allKeepSize || IsBookletCover(entry)))
            ChangeEntry(FollowPages(values, entry.m_properties, true), entry, mixedMedia);
    return {};
}

KeyValues FitIntoBook(const Values& values, const Strings&, MMSettingData& mixedMedia)
{
    for (QZMMSetting& entry : mixedMedia.m_entries)
        if (IsOtherThanBook(values, entry)) {
            entry.m_keepsSize = false;
            ChangeEntry(SheetPaper(values.session, entry.m_properties, values.job)
                            .Complete({{values.Model().GetPaperSizeKey(), kDocumentDefault}},
                                      KeysOf(entry.m_properties)),
                        entry, mixedMedia);
        }
    return {};
}

/// These keep a medium that does not come in the new size, as they could not get it back.
KeyValues FollowInRecords(const Values& values, const String&)
{
    for (const auto& [get, update] :
         {std::pair(&QZControlInfo::GetSlipSheetSettings, &QZControlInfo::UpdateSlipSheetSettings),
          {&QZControlInfo::GetCoverPageSettings, &QZControlInfo::UpdateCoverPageSettings}}) {
        KeyValues sheets;
        (values.Model().*get)(values.job, sheets);
        const KeyValues changes = FollowPages(values, sheets, false);
        for (const KeyValue& change : changes)
            StrUtl::SetOrAppend(sheets, change);
        if (!changes.empty()) (values.Model().*update)(values.job, sheets);
    }
    return {};
}
}  // namespace

Topic rules::SheetPapers()
{
    Topic topic;
    topic.consequences = {{kPaperKeys, FollowInRecords}};
    Strings pages = kPaperKeys;
    pages.emplace_back(Key::QZRIPBooklet);
    topic.entryConsequences = {{pages, FollowInEntries}, {pages, FitIntoBook}};
    return topic;
}
