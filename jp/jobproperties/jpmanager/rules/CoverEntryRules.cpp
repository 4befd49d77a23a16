// The cover of a booklet as an entry of the mixed media, where the newer booklet maker keeps it with its
// medium. The entry follows the settings of the booklet, and these follow the entry when the user edits that.
#include "BookletCover.h"
#include "CoverConstraints.h"
#include "JobEntries.h"
#include "RuleTables.h"
#include "SheetPaper.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/JobFormItems.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"

using namespace rules;

namespace
{
/// The settings that name a medium.
struct MediumKeys {
    const wchar_t* medium;
    const wchar_t* sizeName;
};
constexpr MediumKeys kOfCover = {Key::QZCoverSizePCMID, Key::QZCoverSizePCSizeName};
constexpr MediumKeys kOfPages = {Key::QZPCMID, Key::QZSizeName};

KeyValues GetNew(const Values& values, enumMMSettingType kind)
{
    KeyValues properties;
    values.Model().GetMixedMediaInfo()->m_settings->GetInitSettings(kind, properties);
    if (kind != MM_IMPOSED_COVER) return properties;
    const JPUISession& session = values.session;
    const String tray =
        StrUtl::GetValue(session.GetServer().GetServerDefaults(session.m_iDevIndex), Key::QZBookCoverTray);
    StrUtl::SetValue(properties, {Key::QZBookCoverTray, tray.empty() ? String(kDocumentDefault) : tray});
    return properties;
}

class CoverEntry
{
public:
    /// `mediumOfPages`: the one that the cover has come with, if it was that of the pages.
    CoverEntry(const Values& values, KeyValues properties, const String& mediumOfPages)
        : m_values(values),
          m_model(values.Model()),
          m_isWrapped(IsWrapCoverBook(values[Key::QZRIPBooklet])),
          m_sizeKey(m_model.GetPaperSizeKey()),
          m_properties(std::move(properties)),
          m_hasMediumOfPages(!m_isWrapped && IsMedium(mediumOfPages) &&
                             mediumOfPages == GetPaper().GetMedium())
    {
    }

    const KeyValues& GetProperties() const { return m_properties; }
    String GetMediumOfPages() const
    {
        const String medium = GetPaper().GetMedium();
        return m_hasMediumOfPages && IsMedium(medium) ? medium : String(kNoMedium);
    }

    /// A new one has no size of its own.
    void FollowSize(bool isNew = false)
    {
        const KeyValues size = GetSizeOfBooklet();
        if (size.empty() || (!isNew && HasSizeOfItsOwn(size))) return;
        const SheetPaper paper = GetPaper();
        if (paper.GetMedium().empty() || !paper.KeepsMedium(size)) DropMedium();
        SetSize(size);
    }

    void Follow(const Strings& changed, bool isNew)
    {
        if (IsMediumChosen(changed) && HasOtherMedium(kOfCover)) {
            TakeMedium(kOfCover);
            // Without the user's choice, a new booklet has begun with that of its pages.
            m_hasMediumOfPages = !m_values.isChoice && !HasOtherMedium(kOfPages);
        } else if (m_hasMediumOfPages && HasOtherMedium(kOfPages)) {
            TakeMedium(kOfPages);
        } else {
            FollowSize(isNew);
        }
        // The tray of a wrap cover lies at the binder.
        const String tray = m_values[Key::QZBookCoverTray];
        if ((!m_isWrapped || Has(changed, Key::QZBookCoverTray)) && !tray.empty())
            StrUtl::SetValue(m_properties, {Key::QZBookCoverTray, tray});
        if (!m_isWrapped && !m_values.session.GetJobManager().m_bPICUI) ForgetContent();
        SolveConflicts(m_isWrapped ? MM_BACK_COVER : MM_FRONT_COVER);
    }

    /// In the form that hosts edit, whose tray has the name that all entries use.
    void FollowInHostsForm(const Strings& changed)
    {
        if (IsMediumChosen(changed) && HasOtherMedium(kOfCover)) {
            TakeMedium(kOfCover);
            StrUtl::DeleteSet(m_properties, Key::QZBookCoverTray, false);
        } else if (Has(changed, m_sizeKey)) {
            FollowSize();
        }
        if (Has(changed, Key::QZBookCoverTray))
            StrUtl::SetOrAppend(m_properties, {Key::InputSlot, m_values[Key::QZBookCoverTray]});
    }

    /// Otherwise a rule has dropped it, and the rest of the cover stays.
    bool IsMediumChosen(const Strings& changed) const
    {
        return AnyOf(Strings{kOfCover.medium, kOfCover.sizeName},
                     [&](const String& key) { return Has(changed, key) && Has(*m_values.given, key); });
    }

    /// What the booklet gets from it. `withSize`: a wrap cover has another one than the pages.
    KeyValues GetSettings(bool withSize) const
    {
        const String medium = GetPaper().GetMedium();
        const String sizeName = StrUtl::GetValue(m_properties, Key::QZSizeName);
        KeyValues settings = {{kOfCover.medium, medium.empty() ? String(kNoMedium) : medium}};
        if (m_model.IsPCFamilySupported())
            settings.emplace_back(kOfCover.sizeName, IsMedium(sizeName) ? sizeName : String(kNoMedium));
        const String tray = StrUtl::GetValue(m_properties, Key::QZBookCoverTray);
        if (!tray.empty() && tray != kDocumentDefault) settings.emplace_back(Key::QZBookCoverTray, tray);
        String size = GetPaper().GetSize();
        if (size == kDocumentDefault && !medium.empty())
            size = SheetPaper(m_values.session, GetPaper().GetSettingsOfMedium(), m_values.job).GetSize();
        if (withSize && m_isWrapped && !size.empty() && size != kDocumentDefault)
            settings.emplace_back(Key::QZBookCoverSize, size);
        return settings;
    }

private:
    SheetPaper GetPaper() const { return SheetPaper(m_values.session, m_properties, m_values.job); }

    /// The booklet says what is on its cover. What an earlier save has noted in the entry, too, may be over:
    /// a cover that is no longer preprinted would still go in as a blank sheet.
    void ForgetContent()
    {
        const Strings noted = {Key::QZBookCoverInType, Key::ImposeMMFrCover, Key::ImposeMMBkCover};
        if (!AnyOf(noted, [this](const String& key) { return HasKey(m_properties, key); })) return;
        for (const String& key : noted)
            StrUtl::DeleteSet(m_properties, key, false);
        const String printed = StrUtl::GetValue(GetNew(m_values, MM_IMPOSED_COVER), Key::QZMMCover);
        StrUtl::SetValue(m_properties, {Key::QZMMCover, printed});
    }

    // ------------------------------------------------------------------ The size

    /// In the form of an entry; nothing for a wrap cover without a size.
    KeyValues GetSizeOfBooklet() const
    {
        String size = m_values[m_isWrapped ? String(Key::QZBookCoverSize) : m_sizeKey];
        if (size.empty() || (m_isWrapped && size == kSameAsPageSize)) return {};
        const bool isCustom = m_model.IsCustomPageSizeSetting({m_sizeKey, size});
        String name;
        if (!isCustom && m_model.GetControlOptionName(m_sizeKey, size, name) >= 0)
            return {{m_sizeKey, size}, {m_model.GetCustomPaperSizeKey(), kNoCustomSize}};
        return {{m_sizeKey, m_model.GetCustomPaperSizeOptionKey()},
                {m_model.GetCustomPaperSizeKey(),
                 isCustom ? m_model.GetCustomPageSizeSetting(m_values.job) : size}};
    }

    void SetSize(const KeyValues& size)
    {
        if (!HasKey(m_properties, m_sizeKey)) return;
        for (const KeyValue& setting : size)
            StrUtl::SetOrAppend(m_properties, setting);
    }

    /// A cover that is folded with the pages may be larger than they are, or is cut to their size.
    bool HasSizeOfItsOwn(const KeyValues& pages) const
    {
        const bool isCut = m_values.session.IsSlitterInstalled();
        if (m_isWrapped || (m_model.IsSaddleCoverSizeSameAsBodySize() && !isCut)) return false;
        const std::optional<VYXRANGE> size = GetPaper().Measure();
        const std::optional<VYXRANGE> needed = SheetPaper(m_values.session, pages, m_values.job).Measure();
        if (!size || !needed) return isCut;
        const bool isLargeEnough = size->minimum >= needed->minimum && size->maximum >= needed->maximum;
        return *size == *needed || ((isLargeEnough || isCut) && !HadSizeOfPages());
    }

    /// Then nobody has asked for another size.
    bool HadSizeOfPages() const
    {
        return (m_hasMediumOfPages || GetPaper().GetMedium().empty()) &&
               GetPaper().IsAsLargeAs(m_values.formerPaper);
    }

    // ------------------------------------------------------------------ The medium

    /// Than the settings name.
    bool HasOtherMedium(const MediumKeys& keys) const
    {
        const auto isSame = [this](const String& property, const String& setting) {
            const String own = StrUtl::GetValue(m_properties, property);
            const String wanted = m_values[setting];
            return IsMedium(own) || IsMedium(wanted) ? own == wanted : true;
        };
        return !isSame(Key::QZPCMID, keys.medium) ||
               (m_model.IsPCFamilySupported() && !isSame(Key::QZSizeName, keys.sizeName));
    }

    void DropMedium()
    {
        for (const KeyValue& property : GetPaper().GetWithoutMedium(KeysOf(m_properties)))
            StrUtl::SetOrAppend(m_properties, property);
    }

    /// Nothing of the former one stays.
    void TakeMedium(const MediumKeys& keys)
    {
        const String medium = m_values[keys.medium];
        // A cover with a spine has a list of sizes, which say nothing of its paper.
        if (m_isWrapped && !IsMedium(medium)) {
            DropMedium();
            return SetSize(GetSizeOfBooklet());
        }
        const KeyValue printed(Key::QZMMCover, StrUtl::GetValue(m_properties, Key::QZMMCover));
        const KeyValue tray(Key::QZBookCoverTray, StrUtl::GetValue(m_properties, Key::QZBookCoverTray));
        m_properties = GetNew(m_values, MM_IMPOSED_COVER);
        StrUtl::SetValues({printed, tray, {Key::QZPCMID, IsMedium(medium) ? medium : String(kNoMedium)}},
                          m_properties);
        if (m_model.IsPCFamilySupported() && IsMedium(medium)) {
            const String sizeName = m_values[keys.sizeName];
            const SheetPaper booklet(m_values.session, GetSizeOfBooklet(), m_values.job);
            StrUtl::SetOrAppend(
                m_properties,
                {Key::QZSizeName, IsMedium(sizeName) ? sizeName : booklet.FindSizeNameAround(medium)});
        }
        const KeyValues settings = GetPaper().GetSettingsOfMedium();
        if (!HasKey(settings, m_sizeKey)) SetSize(GetSizeOfBooklet());
        StrUtl::SetValues(settings, m_properties);
    }

    // ------------------------------------------------------------------ Conflicts

    void SolveConflicts(enumMMSettingType kind)
    {
        // The printed sides are those of the booklet.
        const int printed = StrUtl::FindKey(m_properties, Key::QZMMCover, false);
        KeyValues others = m_properties;
        if (printed >= 0) others.erase(others.begin() + printed);

        const ConstraintsSuspended ofInserts(m_model, {Key::QZMMInsType});
        const ConstraintsSuspended ofBody(m_model, kKeysOfBodyAlone);
        if (m_isWrapped)
            SolveForWrapCover(kind, others);
        else
            SolveForFoldedCover(kind, others);
        // A medium is what it is, whatever the pages allow.
        const KeyValues ofMedium = GetPaper().GetSettingsOfMedium();
        EraseIf(others, [&](const KeyValue& property) { return HasKey(ofMedium, property.key); });
        StrUtl::SetValues(others, m_properties);
    }

    void SolveForWrapCover(enumMMSettingType kind, KeyValues& properties)
    {
        const CoverConstraints ofCover(m_values.session);
        m_model.GetMixedMediaInfo()->GetMixedMediaConstraintFreeSettings(kind, properties, false);
    }

    void SolveForFoldedCover(enumMMSettingType kind, KeyValues& properties)
    {
        // What is disabled keeps its value.
        const String sizeKey = m_model.GetPaperSizeKey();
        bool wasEnabled = true;
        const bool hasSizeOfPages =
            m_model.IsSaddleCoverSizeSameAsBodySize() && m_model.GetControlEnabled(sizeKey, wasEnabled) >= 0;
        if (hasSizeOfPages) m_model.SetControlEnabled(sizeKey, false);
        m_model.GetMixedMediaInfo()->GetMixedMediaConstraintFreeSettings(kind, properties, false);
        if (hasSizeOfPages) m_model.SetControlEnabled(sizeKey, wasEnabled);
    }

    const Values& m_values;
    QZControlInfo& m_model;
    const bool m_isWrapped;
    const String m_sizeKey;
    KeyValues m_properties;
    /// A booklet on a medium of the catalog begins with a cover on the same.
    bool m_hasMediumOfPages;
};

const QZMMSetting* FindCover(const MMSettingData& mixedMedia)
{
    const auto found = std::find_if(mixedMedia.m_entries.begin(), mixedMedia.m_entries.end(), IsBookletCover);
    return found == mixedMedia.m_entries.end() ? nullptr : &*found;
}

void DeleteCovers(MMSettingData& mixedMedia, bool ofBooklet, bool others)
{
    for (size_t i = mixedMedia.m_entries.size(); i-- > 0;)
        if (const QZMMSetting& entry = mixedMedia.m_entries[i];
            entry.IsCover() && (IsBookletCover(entry) ? ofBooklet : others))
            mixedMedia.DeleteSetting(i);
}

/// Other covers stay, unless there is a booklet, which has no others.
KeyValues RemoveCovers(const Values& values, MMSettingData& mixedMedia, bool others)
{
    if (!others && !FindCover(mixedMedia)) return {};
    for (const enumMMSettingType kind : {MM_FRONT_COVER, MM_BACK_COVER}) {
        KeyValues& next =
            kind == MM_FRONT_COVER ? mixedMedia.m_frontCoverProperties : mixedMedia.m_backCoverProperties;
        if (HasKey(next, Key::ImposeMMCover)) next = GetNew(values, kind);
    }
    DeleteCovers(mixedMedia, true, others);
    return {{Key::QZCoverSizePCMID, kNoMedium}, {Key::QZCoverSizePCSizeName, kNoMedium}};
}

void WriteCover(const CoverEntry& cover, bool isWrapped, MMSettingData& mixedMedia)
{
    (isWrapped ? mixedMedia.m_backCoverProperties : mixedMedia.m_frontCoverProperties) =
        cover.GetProperties();
    mixedMedia.UpdateCoverSetting(isWrapped ? MM_FRONT_COVER : MM_BACK_COVER, false);
    mixedMedia.UpdateCoverSetting(isWrapped ? MM_BACK_COVER : MM_FRONT_COVER, true);
    mixedMedia.m_mediumOfPages = cover.GetMediumOfPages();
}

/// One kind of booklet was turned into another, so that the entries were for other sheets.
bool IsForOtherBooklet(const Values& values)
{
    const auto before = BookletType::Find(values.formerBooklet);
    const auto now = BookletType::Find(values[Key::QZRIPBooklet]);
    bool canChange = false;
    values.Model().GetJobControlEnabled(values.job, Key::QZMMInUse, canChange);
    // While a host's dialogs are prepared, that is disabled for the host's sake.
    canChange |= values.session.GetJobManager().m_bPICUI;
    return canChange && before && now && before->kind != now->kind;
}

KeyValues DropEntriesOfOtherBooklet(const Values& values, const Strings&, MMSettingData& mixedMedia)
{
    const bool drops = values.Model().m_iBMVersion >= kBookletMaker3 && IsForOtherBooklet(values);
    if (!drops) return {};
    if (!values.isChoice || Has(*values.given, JobForm::kRangeNum)) {
        // A preset or a ticket may have brought entries for the new one.
        const enumMMSettingType other =
            IsWrapCoverBook(values[Key::QZRIPBooklet]) ? MM_FRONT_COVER : MM_BACK_COVER;
        const bool hasOther = AnyOf(mixedMedia.m_entries, [=](const QZMMSetting& entry) {
            return entry.m_kind == other && IsBookletCover(entry);
        });
        return hasOther ? RemoveCovers(values, mixedMedia, true) : KeyValues();
    }
    mixedMedia.ClearSettings(true);
    return {{Key::QZCoverSizePCMID, kNoMedium}, {Key::QZCoverSizePCSizeName, kNoMedium}};
}

/// A host with dialogs of its own has the cover of a saddle booklet as a front and a back, and edits these.
bool IsInHostsForm(const Values& values, const MMSettingData& mixedMedia)
{
    return values.session.GetJobManager().m_bPICUI && !IsWrapCoverBook(values[Key::QZRIPBooklet]) &&
           AnyOf(mixedMedia.m_entries,
                 [](const QZMMSetting& entry) { return entry.m_kind == MM_BACK_COVER; });
}

/// Of covers that a host edits, all but the size is its own affair, until it chooses for the booklet.
KeyValues FollowInHostsCovers(const Values& values, const Strings& changed, MMSettingData& mixedMedia)
{
    KeyValues ofBooklet;
    for (QZMMSetting& entry : mixedMedia.m_entries) {
        if (!entry.IsCover()) continue;
        CoverEntry cover(values, entry.m_properties, mixedMedia.m_mediumOfPages);
        cover.FollowInHostsForm(changed);
        if (cover.GetProperties() != entry.m_properties)
            ChangeEntry(cover.GetProperties(), entry, mixedMedia);
        ofBooklet = cover.GetSettings(false);
    }
    return ofBooklet;
}

/// The sheet of a folded booklet has its printed sides in the booklet's settings. A host also reads them from
/// its covers.
KeyValues FollowPrintedSides(const Values& values, const Strings&, MMSettingData& mixedMedia)
{
    if (!values.session.GetJobManager().m_bPICUI || !IsSaddleBooklet(values[Key::QZRIPBooklet])) return {};
    KeyValues booklet;
    for (const wchar_t* key : {Key::QZBookCoverInType, Key::QZBookFrCover, Key::QZBookBkCover})
        booklet.emplace_back(key, values[key]);
    const KeyValues sides = MMSettingData::GetPrintedSides(booklet);
    for (QZMMSetting& entry : mixedMedia.m_entries) {
        if (!entry.IsCover()) continue;
        const String own = entry.m_kind == MM_FRONT_COVER ? Key::ImposeMMFrCover : Key::ImposeMMBkCover;
        KeyValues properties = sides;
        properties.emplace_back(Key::QZMMCover, StrUtl::GetValue(sides, own));
        ChangeEntry(properties, entry, mixedMedia);
    }
    return {};
}

KeyValues FollowCover(const Values& values, const Strings& changed, MMSettingData& mixedMedia)
{
    const bool isBooklet = BookletType::Find(values[Key::QZRIPBooklet]).has_value();
    if (isBooklet && values.Model().m_iBMVersion < kBookletMaker4) return {};
    const BookletCover booklet(values.session, values.job);
    const bool hasCover = isBooklet && booklet.IsDefined();
    const bool isDecided =
        Has(changed, Key::QZRIPBooklet) || (Has(changed, Key::QZBookCoverEnabled) && !hasCover);
    if (!isDecided && IsInHostsForm(values, mixedMedia)) {
        return isBooklet ? FollowInHostsCovers(values, changed, mixedMedia) : KeyValues();
    }
    if (!hasCover) return RemoveCovers(values, mixedMedia, isBooklet);

    const QZMMSetting* entry = FindCover(mixedMedia);
    CoverEntry cover(values, entry ? entry->m_properties : GetNew(values, MM_IMPOSED_COVER),
                     mixedMedia.m_mediumOfPages);
    const bool isEdited = entry && values.isChoice && changed == Strings{Key::QZMMInUse};
    if (isEdited) return cover.GetSettings(true);
    cover.Follow(changed, !entry);
    WriteCover(cover, booklet.IsWrapped(), mixedMedia);
    return cover.GetSettings(cover.IsMediumChosen(changed));
}

/// Those that the user has made for pages without a booklet, and the medium that he has given to that of
/// another booklet.
KeyValues EndOtherCovers(const Values& values, const Strings&, MMSettingData& mixedMedia)
{
    const bool isBooklet = BookletType::Find(values[Key::QZRIPBooklet]).has_value();
    if (!isBooklet || values.Model().m_iBMVersion < kBookletMaker4 || IsInHostsForm(values, mixedMedia))
        return {};
    DeleteCovers(mixedMedia, false, true);
    const QZMMSetting* cover = FindCover(mixedMedia);
    const String medium = values[kOfCover.medium];
    if (!cover || !IsMedium(medium) || cover->GetProperty(Key::QZPCMID) == medium) return {};
    return {{kOfCover.medium, kNoMedium}, {kOfCover.sizeName, kNoMedium}};
}
}  // namespace

Topic rules::CoverEntries()
{
    Topic topic;
    topic.entryConsequences = {
        {{Key::QZRIPBooklet}, DropEntriesOfOtherBooklet},
        {{Key::QZRIPBooklet, Key::QZBookCoverEnabled, Key::QZBookCoverInType, Key::QZBookCoverTray,
          Key::QZBookCoverSize, Key::QZCoverSizePCMID, Key::QZCoverSizePCSizeName, kPageSize.size,
          kPrintSize.size, Key::QZPCMID, Key::QZSizeName, Key::QZMMInUse},
         FollowCover},
        {{Key::QZBookCoverInType, Key::QZBookFrCover, Key::QZBookBkCover}, FollowPrintedSides},
        {{Key::QZRIPBooklet}, EndOtherCovers},
    };
    return topic;
}
