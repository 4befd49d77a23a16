// The cover of a booklet as an entry of the mixed media, where the newer booklet maker keeps it with its
// medium. The entry follows the settings of the booklet, and these follow the entry when the user edits that.
#include "BookletCover.h"
#include "CoverConstraints.h"
#include "JobEntries.h"
#include "RuleTables.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZCustomSizeInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/JPCC/QZClasses/services/JobPaper.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"

using namespace rules;

namespace
{
bool IsMedium(const String& id)
{
    return !id.empty() && id != kNoMedium && id != kDocumentDefault && !IsUnknownSetting(id);
}

/// The settings that name a medium.
struct MediumKeys {
    const wchar_t* medium;
    const wchar_t* sizeName;
};
constexpr MediumKeys kOfCover = {Key::QZCoverSizePCMID, Key::QZCoverSizePCSizeName};
constexpr MediumKeys kOfPages = {Key::QZPCMID, Key::QZSizeName};

class CoverEntry
{
public:
    CoverEntry(const Values& values, MMSettingData& mixedMedia)
        : m_values(values),
          m_model(values.Model()),
          m_info(*values.Model().GetMixedMediaInfo()),
          m_mixedMedia(mixedMedia),
          m_isWrapped(IsWrapCoverBook(values[Key::QZRIPBooklet])),
          m_sizeKey(m_info.GetPaperSizeKey()),
          m_customSizeKey(m_info.GetCustomPaperSizeKey())
    {
        for (const QZMMSetting& entry : mixedMedia.m_entries)
            if (!m_isThere && IsBookletCover(entry)) {
                m_cover = entry.m_properties;
                m_isThere = true;
            }
    }

    bool IsThere() const { return m_isThere; }

    /// Other covers stay, unless there is a booklet, which has no others.
    KeyValues Remove(bool others)
    {
        if (!m_isThere && !others) return {};
        for (const enumMMSettingType kind : {MM_FRONT_COVER, MM_BACK_COVER}) {
            KeyValues& next = kind == MM_FRONT_COVER ? m_mixedMedia.m_frontCoverProperties
                                                     : m_mixedMedia.m_backCoverProperties;
            if (HasKey(next, Key::ImposeMMCover)) next = GetNew(kind);
            const auto isOfBooklet = [=](const QZMMSetting& entry) {
                return entry.m_kind == kind && IsBookletCover(entry);
            };
            if (others || AnyOf(m_mixedMedia.m_entries, isOfBooklet))
                m_mixedMedia.UpdateCoverSetting(kind, false);
        }
        return {{Key::QZCoverSizePCMID, kNoMedium}, {Key::QZCoverSizePCSizeName, kNoMedium}};
    }

    /// Answers the settings that the booklet gets from it.
    KeyValues Update(const Strings& changed)
    {
        if (!m_isThere) m_cover = GetNew(MM_IMPOSED_COVER);
        KeyValues size = GetSizeOfBooklet();
        bool hasMediumOfPages = HadMediumOfPages();
        if (IsMediumChosen(changed) && HasOtherMedium(kOfCover)) {
            // A cover with a spine has a list of sizes, which say nothing of its paper.
            if (m_isWrapped && !IsMedium(m_values[kOfCover.medium]))
                DropMedium();
            else
                TakeMedium(kOfCover, size);
            // Without the user's choice, a new booklet has begun with that of its pages.
            hasMediumOfPages = !m_values.isChoice && !HasOtherMedium(kOfPages);
        } else if (hasMediumOfPages && HasOtherMedium(kOfPages))
            TakeMedium(kOfPages, size);
        else if (m_isThere && HasSizeOfItsOwn(size))
            size.clear();
        else if (!size.empty() && !IsMadeInSize(size))
            DropMedium();
        SetSize(size);
        SetTray(changed);

        const enumMMSettingType kind = m_isWrapped ? MM_BACK_COVER : MM_FRONT_COVER;
        SolveConflicts(kind);
        (m_isWrapped ? m_mixedMedia.m_backCoverProperties : m_mixedMedia.m_frontCoverProperties) = m_cover;
        m_mixedMedia.UpdateCoverSetting(m_isWrapped ? MM_FRONT_COVER : MM_BACK_COVER, false);
        m_mixedMedia.UpdateCoverSetting(kind, true);
        m_mixedMedia.m_booklet.medium =
            hasMediumOfPages ? StrUtl::GetValue(m_cover, Key::QZPCMID) : String(kNoMedium);
        return GetSettings(false);
    }

    /// Of covers that a host edits, all but the size is its own affair.
    void ResizeHostsCovers()
    {
        const KeyValues size = GetSizeOfBooklet();
        for (QZMMSetting& entry : m_mixedMedia.m_entries) {
            m_cover = entry.m_properties;
            if (!entry.IsCover() || HasSizeOfItsOwn(size)) continue;
            if (!IsMadeInSize(size)) DropMedium();
            SetSize(size);
            Store(entry);
        }
    }

    /// A medium of a family was taken in the size of the pages, unless the user chose another. That goes for
    /// any entry.
    void ResizeFamilies()
    {
        for (QZMMSetting& entry : m_mixedMedia.m_entries) {
            m_cover = entry.m_properties;
            const bool hasOtherRule = IsBookletCover(entry) && (m_isWrapped || HadMediumOfPages());
            if (hasOtherRule || !IsFamilyInFormerSize()) continue;
            if (!TakeFamilyInSizeOfPages()) {
                // Its type and weight are all that is left of it.
                DropMedium();
                StrUtl::SetValues({{m_sizeKey, kDocumentDefault}, {m_customSizeKey, kNoCustomSize}}, m_cover);
            }
            Store(entry);
        }
    }

    /// The same for slip sheets and cover pages. They keep a medium that does not come in the new size, as
    /// they could not get it back.
    void ResizeFamiliesInRecords()
    {
        for (const auto& [get, update] :
             {std::pair(&QZControlInfo::GetSlipSheetSettings, &QZControlInfo::UpdateSlipSheetSettings),
              {&QZControlInfo::GetCoverPageSettings, &QZControlInfo::UpdateCoverPageSettings}}) {
            m_cover.clear();
            (m_model.*get)(m_values.job, m_cover);
            if (IsFamilyInFormerSize() && TakeFamilyInSizeOfPages()) (m_model.*update)(m_values.job, m_cover);
        }
    }

    /// `withSize`: a wrap cover has another one than the pages.
    KeyValues GetSettings(bool withSize) const
    {
        const String medium = StrUtl::GetValue(m_cover, Key::QZPCMID);
        const String sizeName = StrUtl::GetValue(m_cover, Key::QZSizeName);
        KeyValues settings = {{Key::QZCoverSizePCMID, IsMedium(medium) ? medium : String(kNoMedium)}};
        if (m_model.IsPCFamilySupported())
            settings.emplace_back(Key::QZCoverSizePCSizeName,
                                  IsMedium(sizeName) ? sizeName : String(kNoMedium));
        const String tray = StrUtl::GetValue(m_cover, Key::QZBookCoverTray);
        if (!tray.empty() && tray != kDocumentDefault) settings.emplace_back(Key::QZBookCoverTray, tray);
        const String size = GetSize(m_cover);
        if (withSize && m_isWrapped && !size.empty() && size != kDocumentDefault)
            settings.emplace_back(Key::QZBookCoverSize, size);
        return settings;
    }

private:
    KeyValues GetNew(enumMMSettingType kind) const
    {
        KeyValues properties;
        m_info.m_settings->GetInitSettings(kind, properties);
        if (kind == MM_IMPOSED_COVER) StrUtl::SetValue(properties, {Key::QZBookCoverTray, GetDefaultTray()});
        return properties;
    }

    String GetDefaultTray() const
    {
        const JPUISession& session = m_values.session;
        const String tray = StrUtl::GetValue(session.GetServer().GetServerDefaults(session.m_iDevIndex),
                                             Key::QZBookCoverTray);
        return tray.empty() ? String(kDocumentDefault) : tray;
    }

    void Store(QZMMSetting& entry)
    {
        entry.m_properties = m_cover;
        if (entry.IsCover())
            (entry.m_kind == MM_FRONT_COVER ? m_mixedMedia.m_frontCoverProperties
                                            : m_mixedMedia.m_backCoverProperties) = m_cover;
    }

    // ------------------------------------------------------------------ The size

    /// An option, or the lengths of a custom size.
    String GetSize(const KeyValues& properties) const
    {
        const String size = StrUtl::GetValue(properties, m_sizeKey);
        return IsCustom(size) ? StrUtl::GetValue(properties, m_customSizeKey) : size;
    }

    static bool IsCustom(const String& size)
    {
        return size == kPageSize.customOption || size == kPrintSize.customOption;
    }

    /// In the form of an entry; nothing for a wrap cover without a size.
    KeyValues GetSizeOfBooklet() const
    {
        const String sizeKey = m_model.GetPaperSizeKey();
        String size = m_values[m_isWrapped ? String(Key::QZBookCoverSize) : sizeKey];
        if (size.empty() || (m_isWrapped && size == kSameAsPageSize)) return {};
        String name;
        if (!IsCustom(size) && m_model.GetControlOptionName(sizeKey, size, name) >= 0)
            return {{m_sizeKey, size}, {m_customSizeKey, kNoCustomSize}};
        if (IsCustom(size)) size = m_model.GetCustomPageSizeSetting(m_values.job);
        return {{m_sizeKey, m_sizeKey == kPrintSize.size ? kPrintSize.customOption : kPageSize.customOption},
                {m_customSizeKey, size}};
    }

    bool Measure(const String& size, long& width, long& height) const
    {
        const bool isOfPages = size == kSameAsPageSize || size == kDocumentDefault;
        return m_model.GetPaperSizeDimension(isOfPages ? m_values[kPageSize.size] : size, width, height,
                                             kPoint) >= 0;
    }

    bool IsSameSize(const String& first, const String& second) const
    {
        long width = 0, height = 0, otherWidth = 0, otherHeight = 0;
        return Measure(first, width, height) && Measure(second, otherWidth, otherHeight) &&
               width == otherWidth && height == otherHeight;
    }

    /// The medium of the cover; one that names no size comes in any.
    bool IsMadeInSize(const KeyValues& size) const
    {
        const KeyValues medium = GetSettingsOfMedium(m_cover);
        return IsMedium(StrUtl::GetValue(m_cover, Key::QZPCMID)) &&
               (!HasKey(medium, m_sizeKey) || IsSameSize(GetSize(size), GetSize(medium)));
    }

    /// A cover that is folded with the pages may be larger than they are, or is cut to their size.
    bool HasSizeOfItsOwn(const KeyValues& pages) const
    {
        const bool isCut = m_values.session.IsSlitterInstalled();
        if (m_isWrapped || (m_model.IsSaddleCoverSizeSameAsBodySize() && !isCut)) return false;
        long width = 0, height = 0, pageWidth = 0, pageHeight = 0;
        if (!Measure(GetSize(m_cover), width, height) || !Measure(GetSize(pages), pageWidth, pageHeight))
            return isCut;
        const bool isLargeEnough = width >= pageWidth && height >= pageHeight;
        const bool isSame = width == pageWidth && height == pageHeight;
        return isSame || ((isLargeEnough || isCut) && !HadSizeOfPages());
    }

    void SetSize(const KeyValues& size)
    {
        StrUtl::SetValues(size, m_cover);
        if (HasKey(m_cover, m_sizeKey) && IsCustom(StrUtl::GetValue(size, m_sizeKey)))
            StrUtl::SetOrAppend(m_cover, {m_customSizeKey, StrUtl::GetValue(size, m_customSizeKey)});
    }

    // ------------------------------------------------------------------ What has come with the pages

    /// It was as large as the pages were, so nobody has asked for another size.
    bool HadSizeOfPages() const
    {
        return (HadMediumOfPages() || !IsMedium(StrUtl::GetValue(m_cover, Key::QZPCMID))) &&
               IsSameSize(GetSize(m_cover), m_values.formerPaper);
    }

    /// A booklet on a medium of the catalog begins with a cover on the same.
    bool HadMediumOfPages() const
    {
        const String medium = StrUtl::GetValue(m_cover, Key::QZPCMID);
        return !m_isWrapped && IsMedium(medium) && medium == m_mixedMedia.m_booklet.medium;
    }

    // ------------------------------------------------------------------ The medium

    KeyValues GetSettingsOfMedium(const KeyValues& cover) const
    {
        KeyValues settings;
        const String medium = StrUtl::GetValue(cover, Key::QZPCMID);
        const String sizeName = StrUtl::GetValue(cover, Key::QZSizeName);
        if (!IsMedium(medium)) return settings;
        if (m_model.IsPCFamilySupported() && IsMedium(sizeName))
            m_values.session.GetPPDValuesForSizeName(medium, sizeName, settings);
        else
            m_values.session.GetPaperCatalogItemPPDvalues(medium, settings);
        return settings;
    }

    /// Otherwise a rule has dropped it, and the rest of the cover stays.
    bool IsMediumChosen(const Strings& changed) const
    {
        return AnyOf(Strings{kOfCover.medium, kOfCover.sizeName},
                     [&](const String& key) { return Has(changed, key) && Has(*m_values.given, key); });
    }

    /// Than the settings name.
    bool HasOtherMedium(const MediumKeys& keys) const
    {
        const auto isSame = [this](const String& property, const String& setting) {
            const String own = StrUtl::GetValue(m_cover, property);
            const String wanted = m_values[setting];
            return IsMedium(own) || IsMedium(wanted) ? own == wanted : true;
        };
        return !isSame(Key::QZPCMID, keys.medium) ||
               (m_model.IsPCFamilySupported() && !isSame(Key::QZSizeName, keys.sizeName));
    }

    /// Its type and weight stay, which the entry need not name beside it.
    void DropMedium()
    {
        StrUtl::SetValues(GetSettingsOfMedium(m_cover), m_cover);
        StrUtl::SetValues({{Key::QZPCMID, kNoMedium}, {Key::QZSizeName, kNoMedium}}, m_cover);
    }

    /// Nothing of the former one stays.
    void TakeMedium(const MediumKeys& keys, KeyValues& size)
    {
        const KeyValue printed(Key::QZMMCover, StrUtl::GetValue(m_cover, Key::QZMMCover));
        const KeyValue tray(Key::QZBookCoverTray, StrUtl::GetValue(m_cover, Key::QZBookCoverTray));
        m_cover = GetNew(MM_IMPOSED_COVER);
        StrUtl::SetValues({printed, tray}, m_cover);

        const String medium = m_values[keys.medium];
        StrUtl::SetValue(m_cover, {Key::QZPCMID, IsMedium(medium) ? medium : String(kNoMedium)});
        if (m_model.IsPCFamilySupported() && IsMedium(medium))
            StrUtl::SetOrAppend(m_cover, {Key::QZSizeName, m_values[keys.sizeName]});
        const KeyValues settings = GetSettingsOfMedium(m_cover);
        StrUtl::SetValues(settings, m_cover);
        if (HasKey(settings, m_sizeKey)) size.clear();
    }

    bool IsFamilyInFormerSize() const
    {
        const String size = GetSize(m_cover);
        return m_model.IsPCFamilySupported() && IsMedium(StrUtl::GetValue(m_cover, Key::QZPCMID)) &&
               IsSameSize(size, m_values.formerPages) && !IsSameSize(size, kSameAsPageSize);
    }

    /// False where it does not come in that.
    bool TakeFamilyInSizeOfPages()
    {
        const KeyValue paper = GetPaperOfJob(m_model, m_values.job, {});
        const QZCustomSizeInfo* customSize = m_model.FindCustomSizeInfo(paper);
        const String size =
            customSize ? customSize->GetSizeString(L" ", L"Point", m_values.job) : paper.value;
        Strings sizeNames;
        m_model.GetPCFamilySizeNameOptionsWithSetting(StrUtl::GetValue(m_cover, Key::QZPCMID),
                                                      {Key::PageSize, size}, customSize, {}, {}, false,
                                                      sizeNames);
        if (sizeNames.empty()) return false;
        StrUtl::SetOrAppend(m_cover, {Key::QZSizeName, sizeNames.front()});
        KeyValues settings = GetSettingsOfMedium(m_cover);
        StrUtl::AppendSets({{m_customSizeKey, kNoCustomSize}}, settings, true);
        SetSize(settings);
        return true;
    }

    void SetTray(const Strings& changed)
    {
        // That of a wrap cover lies at the binder.
        const String tray = m_values[Key::QZBookCoverTray];
        if ((!m_isWrapped || Has(changed, Key::QZBookCoverTray)) && !tray.empty())
            StrUtl::SetValue(m_cover, {Key::QZBookCoverTray, tray});
    }

    // ------------------------------------------------------------------ Conflicts

    void SolveConflicts(enumMMSettingType kind)
    {
        // The printed sides are those of the booklet.
        const int printed = StrUtl::FindKey(m_cover, Key::QZMMCover, false);
        KeyValues others = m_cover;
        if (printed >= 0) others.erase(others.begin() + printed);

        // A card around the body need not be printed or stapled as that is, so the dialog offers it.
        const ConstraintsSuspended ofBody(m_model, {Key::QZMMInsType, Key::QZDuplex, Key::QZStapler});
        if (m_isWrapped)
            SolveForWrapCover(kind, others);
        else
            SolveForFoldedCover(kind, others);
        // A medium is what it is, whatever the pages allow.
        const KeyValues ofMedium = GetSettingsOfMedium(m_cover);
        EraseIf(others, [&](const KeyValue& property) { return HasKey(ofMedium, property.key); });
        StrUtl::SetValues(others, m_cover);
    }

    void SolveForWrapCover(enumMMSettingType kind, KeyValues& properties)
    {
        const CoverConstraints ofCover(m_values.session);
        m_info.GetMixedMediaConstraintFreeSettings(kind, properties, false);
    }

    void SolveForFoldedCover(enumMMSettingType kind, KeyValues& properties)
    {
        // What is disabled keeps its value.
        const String sizeKey = m_model.GetPaperSizeKey();
        bool wasEnabled = true;
        const bool hasSizeOfPages =
            m_model.IsSaddleCoverSizeSameAsBodySize() && m_model.GetControlEnabled(sizeKey, wasEnabled) >= 0;
        if (hasSizeOfPages) m_model.SetControlEnabled(sizeKey, false);
        m_info.GetMixedMediaConstraintFreeSettings(kind, properties, false);
        if (hasSizeOfPages) m_model.SetControlEnabled(sizeKey, wasEnabled);
    }

    const Values& m_values;
    QZControlInfo& m_model;
    QZMixedMediaInfo& m_info;
    MMSettingData& m_mixedMedia;
    const bool m_isWrapped;
    const String m_sizeKey;
    const String m_customSizeKey;
    KeyValues m_cover;
    bool m_isThere = false;
};

/// One kind of booklet was turned into another, so that the entries were for other sheets.
bool IsForOtherBooklet(const Values& values, const MMSettingData& mixedMedia)
{
    const auto before = BookletType::Find(mixedMedia.m_booklet.type);
    const auto now = BookletType::Find(values[Key::QZRIPBooklet]);
    bool canChange = false;
    values.Model().GetJobControlEnabled(values.job, Key::QZMMInUse, canChange);
    return canChange && before && now && before->kind != now->kind;
}

KeyValues DropEntriesOfOtherBooklet(const Values& values, const Strings&, MMSettingData& mixedMedia)
{
    const bool drops = values.Model().m_iBMVersion >= kBookletMaker3 && IsForOtherBooklet(values, mixedMedia);
    mixedMedia.m_booklet.type = values[Key::QZRIPBooklet];
    if (!drops) return {};
    if (!values.isChoice) {
        // A preset may have brought entries for the new one.
        const enumMMSettingType other =
            IsWrapCoverBook(values[Key::QZRIPBooklet]) ? MM_FRONT_COVER : MM_BACK_COVER;
        const bool hasOther = AnyOf(mixedMedia.m_entries, [=](const QZMMSetting& entry) {
            return entry.m_kind == other && IsBookletCover(entry);
        });
        return hasOther ? CoverEntry(values, mixedMedia).Remove(true) : KeyValues();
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

KeyValues FollowPages(const Values& values, const Strings&, MMSettingData& mixedMedia)
{
    CoverEntry(values, mixedMedia).ResizeFamilies();
    return {};
}

KeyValues FollowPagesInRecords(const Values& values, const String&)
{
    if (!values.Model().IsPCFamilySupported()) return {};
    std::optional<MMSettingData> mixedMedia = JobEntries(values.Model()).Find(values.job);
    if (mixedMedia) CoverEntry(values, *mixedMedia).ResizeFamiliesInRecords();
    return {};
}

KeyValues FollowCover(const Values& values, const Strings& changed, MMSettingData& mixedMedia)
{
    CoverEntry cover(values, mixedMedia);
    const bool isBooklet = BookletType::Find(values[Key::QZRIPBooklet]).has_value();
    if (isBooklet && values.Model().m_iBMVersion < kBookletMaker4) return {};
    const bool hasCover = isBooklet && BookletCover(values.session, values.job).IsDefined();
    const bool isDecided =
        Has(changed, Key::QZRIPBooklet) || (Has(changed, Key::QZBookCoverEnabled) && !hasCover);
    if (!isDecided && IsInHostsForm(values, mixedMedia)) {
        if (isBooklet && Has(changed, values.Model().GetPaperSizeKey())) cover.ResizeHostsCovers();
        return {};
    }
    if (!hasCover) return cover.Remove(isBooklet);
    const bool isEdited = values.isChoice && changed == Strings{Key::QZMMInUse};
    return isEdited && cover.IsThere() ? cover.GetSettings(true) : cover.Update(changed);
}
}  // namespace

Topic rules::CoverEntries()
{
    Topic topic;
    topic.consequences = {{kPaperKeys, FollowPagesInRecords}};
    topic.entryConsequences = {
        {{Key::QZRIPBooklet}, DropEntriesOfOtherBooklet},
        {kPaperKeys, FollowPages},
        {{Key::QZRIPBooklet, Key::QZBookCoverEnabled, Key::QZBookCoverInType, Key::QZBookCoverTray,
          Key::QZBookCoverSize, Key::QZCoverSizePCMID, Key::QZCoverSizePCSizeName, kPageSize.size,
          kPrintSize.size, Key::QZPCMID, Key::QZSizeName, Key::QZMMInUse},
         FollowCover},
    };
    return topic;
}
