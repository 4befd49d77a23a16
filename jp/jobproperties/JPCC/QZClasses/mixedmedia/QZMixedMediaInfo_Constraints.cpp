#include "QZMixedMediaInfo.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"

#include <algorithm>

namespace
{
/// Null when the setting names no option.
QZOption* FindOption(const QZControlInfo& model, const KeyValue& setting)
{
    const QZOptionControl* control = model.FindOptionControl(setting.key);
    return control ? control->GetOptionByOptionKeyword(setting.value) : nullptr;
}

/// Most options conflict with nothing, and the window asks for each of them, while a job may have a thousand
/// entries.
bool MayConflict(const QZOption& option)
{
    return !option.GetConstraints().empty() || !option.GetControlledConstraints().empty() ||
           !option.m_control->GetControlledConstraints().empty();
}

/// The booklet maker makes room for the cover that it imposes, and prints its sides whatever those of the
/// pages are.
bool IsAllowedByImposedCover(const KeyValues& settings, const QZControl& control)
{
    return HasKey(settings, Key::ImposeMMCover) &&
           (control.m_keyword == Key::QZDuplex || control.m_model->IsBookletKey(control.m_keyword));
}

/// A family is excluded for the first of its sizes. In its place stand the settings that it has in that of
/// the entry.
KeyValues ReplaceFamily(const QZControlInfo& model, KeyValues entry)
{
    const String family = StrUtl::GetValue(entry, Key::QZPCMID);
    const String sizeName = StrUtl::GetValue(entry, Key::QZSizeName);
    KeyValues ofFamily;
    if (!model.IsPCFamilySupported() || (model.GetPPDValuesForSizeName(family, sizeName, ofFamily) < 0 &&
                                         model.GetPaperCatalogItemPPDvalues(family, ofFamily) < 0))
        return entry;
    // With a size of its own, the entry has only the rest of the first.
    if (sizeName == kCustomSizeName) StrUtl::DeleteSet(ofFamily, Key::PageSize, false);
    StrUtl::SetValue(entry, {Key::QZPCMID, kNoMedium});
    for (const KeyValue& setting : ofFamily) {
        const String own = StrUtl::GetValue(entry, setting.key);
        if (own.empty() || QZMMSetting::IsDocumentDefaultSetting(own)) StrUtl::SetOrAppend(entry, setting);
    }
    return entry;
}
}  // namespace

// ---------------------------------------------------------------------- Questions

bool QZMixedMediaInfo::IsConstraintEnabled() const
{
    return m_enforceConstraints && m_model && m_model->GetControlConstraintEnabled(Key::QZMMInUse);
}

bool QZMixedMediaInfo::IsInUse() const
{
    String inUse;
    return m_model && m_model->GetControlCurrentSetting(Key::QZMMInUse, inUse) == kOk && inUse == kTrue;
}

bool QZMixedMediaInfo::IsOptionConstrainedByMixedMedia(const QZOption* option, const QZControl* control,
                                                       QZConstraint** out, bool checkOwnControl) const
{
    if (!option || !MayConflict(*option)) return false;
    std::vector<int> jobs;
    m_model->GetJobSelected(jobs);
    // Of several jobs, one is looked at alone.
    const std::vector<int>& loaded = m_model->m_loadedJobs;
    if (jobs.size() > 1 && loaded.size() == 1)
        return IsJobOptionConstrained(option, loaded.front(), control, out, checkOwnControl);
    // The current settings are those of a single job, and what several jobs share.
    if (jobs.size() == 1) jobs.clear();
    jobs.push_back(kSelectedJobs);
    return std::any_of(jobs.begin(), jobs.end(), [&](int job) {
        return IsJobOptionConstrained(option, job, control, out, checkOwnControl);
    });
}

bool QZMixedMediaInfo::IsJobOptionConstrained(const QZOption* option, int job, const QZControl* control,
                                              QZConstraint** out, bool checkOwnControl) const
{
    if (!m_settings) return false;
    const MMSettingData& data = *m_settings->GetSettingData(job);
    const bool isDuplex = control->m_keyword == Key::QZDuplex;
    const auto isBlockedBy = [&](const KeyValues& properties, bool byInsertionType) {
        return IsOptionConstrainedBySettings(option, control, properties, out, byInsertionType,
                                             checkOwnControl);
    };

    bool tabsTested = false;
    for (const QZMMSetting& entry : data.m_entries) {
        const String& range = data.m_countSheets ? entry.m_pageRange : entry.m_paperRange;
        // An inserted sheet has no other side to print on.
        if (range.empty() || (isDuplex && entry.IsInsertionType())) continue;

        bool blocked = false;
        if (entry.m_kind == MM_TAB_INSERT) {
            // All tabs of a job have the same stock.
            if (std::exchange(tabsTested, true)) continue;
            blocked = isDuplex ? isBlockedBy(entry.m_properties, false)
                               : isBlockedBy(data.m_tabProperties,
                                             IsOptionConstrainedByInsertionType(option, L"Tab", out));
        } else if (entry.m_kind == MM_BACK_COVER && HasKey(entry.m_properties, Key::ImposeMMCover) &&
                   entry.GetProperty(Key::PageSize) == kDocumentDefault) {
            // That of a bound book need not name its size, which is a setting of the booklet.
            KeyValues cover = entry.m_properties;
            StrUtl::SetValue(cover, {Key::PageSize, m_model->GetSetting(Key::QZBookCoverSize, job)});
            blocked = isBlockedBy(cover, false);
        } else {
            blocked = isBlockedBy(
                entry.m_properties,
                entry.m_kind == MM_BLANK_INSERT && IsOptionConstrainedByInsertionType(option, L"Blank", out));
        }
        if (blocked) return true;
    }
    return false;
}

bool QZMixedMediaInfo::IsOptionConstrainedByInsertionType(const QZOption* option, const String& type,
                                                          QZConstraint** out) const
{
    return option && option->IsOptionConstrainedByOption(GetInsertionOption(type), out);
}

bool QZMixedMediaInfo::IsOptionConstrainedBySettings(const QZOption* option, const QZControl* control,
                                                     const KeyValues& properties, QZConstraint** out,
                                                     bool insertionConstrained, bool checkOwnControl) const
{
    if (!option) return false;
    // Most servers have no families, and are spared the copy of each entry.
    const KeyValues withoutFamily =
        m_model->IsPCFamilySupported() ? ReplaceFamily(*m_model, properties) : KeyValues();
    const KeyValues& settings = withoutFamily.empty() ? properties : withoutFamily;
    const String& ownKeyword = option->m_control->m_keyword;
    const int own = StrUtl::FindKey(settings, ownKeyword, false);
    const bool leftToDocument = own >= 0 && QZMMSetting::IsDocumentDefaultSetting(settings[own].value);
    // Pages that leave duplex to the document are turned with it, whatever they are printed on.
    const bool followsDuplex = leftToDocument && ownKeyword == Key::QZDuplex;
    if (own >= 0 && !checkOwnControl && !followsDuplex)
        return insertionConstrained && ownKeyword != Key::QZSizeName && leftToDocument;

    return AnyOf(settings, [&](const KeyValue& setting) {
        if (setting.key == ownKeyword || QZMMSetting::IsDocumentDefaultSetting(setting.value)) return false;
        QZConstraint* constraint = nullptr;
        if (!option->IsOptionConstrainedByOption(FindOption(*m_model, setting), &constraint)) return false;
        if (IsAllowedByImposedCover(settings, *control)) return false;
        if (constraint && out) *out = constraint;
        return true;
    });
}

bool QZMixedMediaInfo::CheckNonUIFinishingConstraints(int mediaId, KeyValues settings, int* flags) const
{
    if (!m_settings) return false;
    const MMSettingData& data = *m_settings->GetSettingData(kSelectedJobs);
    if (const QZMMSetting* entry = data.GetSetting(std::max(data.ConvertMediaIdToIndex(mediaId), 0)))
        StrUtl::AppendSets(entry->m_properties, settings, true);
    return m_settings->CheckNonUIFinishingConstraints(settings, flags);
}

// ---------------------------------------------------------------------- Constraints for a while

void QZMixedMediaInfo::CreateSettingsConstraints(int job, bool useDefaults)
{
    QZOption* inUse = FindOption(*m_model, {Key::QZMMInUse, kTrue});
    if (!inUse) return;
    inUse->SaveConstraints();

    const MMSettingData& data =
        useDefaults ? *m_settings->GetDefaultSettingData(job) : *m_settings->GetSettingData(job);
    for (const QZMMSetting& entry : data.m_entries) {
        const KeyValues properties = ReplaceFamily(*m_model, entry.m_properties);
        const Strings ownKeywords = KeysOf(properties);
        for (KeyValue property : properties) {
            if (QZMMSetting::IsDocumentDefaultSetting(property.value)) {
                if (job == kSelectedJobs)
                    m_model->GetControlCurrentSetting(property.key, property.value);
                else
                    m_model->GetJobControlSetting(job, property);
            }
            m_model->SetOptionExtendedConstraints(inUse, property, ownKeywords);
        }
    }
}

void QZMixedMediaInfo::RestoreSettingsConstraints()
{
    m_model->RestoreControlOptoinConstraints(Key::QZMMInUse, kTrue);
}

int QZMixedMediaInfo::RestoreInsertionType()
{
    return SetControlInsertionType(L"None", true);
}

// ---------------------------------------------------------------------- Entries

bool QZMixedMediaInfo::GetBMCoverSetting(enumMMSettingType& kind, KeyValues& settings, int job) const
{
    return m_settings && m_settings->GetBMCoverSetting(kind, settings, job) >= 0;
}

void QZMixedMediaInfo::ApplyJobTemplate(const MMSettingData& preset)
{
    if (m_settings) m_settings->ApplyJobTemplate(preset, kSelectedJobs);
}

void QZMixedMediaInfo::DeleteSetting(int index)
{
    if (m_settings) m_settings->DeleteSetting(index, kSelectedJobs);
}

void QZMixedMediaInfo::DeleteFinishSubsetSettings(int job)
{
    if (m_settings) m_settings->DeleteFinishSubsetSettings(job);
}
