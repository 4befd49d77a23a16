/*
 * Holds, for each job, the medium settings of one kind of extra sheet, and translates them between
 * the job's prefixed keys and the window's plain ones. On the way in, the prefixed entries are
 * picked out of the job's list, stripped, adapted to the model and filed under the job. On the way
 * out, derived print size and medium name entries are added before the prefix goes back on. The
 * derived class supplies the prefix and decides whether the catalogs are consulted. Edits touch
 * the current records, and a reset copies the backup over them.
 */
#include "QZMediaSelectionInfo.h"

#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/JobPaper.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"

#include <algorithm>

namespace
{
constexpr wchar_t kNotSet[] = L"*";

/// The length and width that the size catalog gives for a custom size; else the present value.
String GetCustomSize(const QZControlInfo& model, const String& size, const String& present)
{
    // The present value also stands when the catalog has the size but it is not a custom one.
    if (!model.m_sizeCatalogInUse || size.empty() || IsUnknownSetting(size) ||
        !model.IsSizeCatalogCustom(size))
        return present;
    const String dimension = model.GetPaperDimensionFromSizeCatalog(size);
    return dimension.empty() ? present : StrFmt::GetConvertValue(dimension);
}
}  // namespace

// ---------------------------------------------------------------------- Settings by job

void QZMediaSelectionInfo::ClearMediaSelectionSettings(bool alsoBackup)
{
    m_settings.Clear(alsoBackup);
}

void QZMediaSelectionInfo::ClearCurrentMediaSelectionSettings(const int& job)
{
    m_settings.Forget(job);
}

void QZMediaSelectionInfo::SetMediaSelectionFromJobSetting(const int& job, const KeyValues& jobSettings)
{
    // Filtering has to come first: it recognises entries by the prefix, which the conversion then
    // removes.
    KeyValues settings;
    FetchMediaSelectionFromJobSetting(jobSettings, settings);
    ConvertSettingsToUI(settings);
    m_settings.Add(job, std::move(settings));
}

bool QZMediaSelectionInfo::GetMediaSelectionSettings(int job, KeyValues& settings) const
{
    // For a job without a record the caller's list is left as it was.
    const KeyValues* found = m_settings.Find(job);
    if (found) settings = *found;
    return found != nullptr;
}

bool QZMediaSelectionInfo::UpdateMediaSelectionSettings(int job, const KeyValues& settings)
{
    // The whole list is replaced, not merged, so entries absent from the new one are gone.
    m_settings.Get(job) = settings;
    return true;
}

void QZMediaSelectionInfo::BackupMediaSelectionSettings()
{
    m_settings.Backup();
}

void QZMediaSelectionInfo::ResetMediaSelectionSettings(int job, bool restore)
{
    KeyValues* const current = m_settings.Find(job);
    const KeyValues* backup = m_settings.FindBackup(job);
    // Without both a current record and a backup nothing happens; the backup is copied, so it can
    // serve again.
    if (restore && current && backup) *current = *backup;
}

void QZMediaSelectionInfo::ResetMediaSelectionToServerDefault(int job)
{
    // The record stays, only empty, so GetMediaSelectionSettings still returns true for this job.
    if (KeyValues* current = m_settings.Find(job)) current->clear();
}

// ---------------------------------------------------------------------- Between the two forms

void QZMediaSelectionInfo::FetchMediaSelectionFromJobSetting(const KeyValues& jobSettings,
                                                             KeyValues& out) const
{
    // Needed only to call HasPrefix; the entries are appended to the output with their prefix
    // still on.
    String rest;
    std::copy_if(jobSettings.begin(), jobSettings.end(), std::back_inserter(out),
                 [&](const KeyValue& setting) { return HasPrefix(setting.key, rest); });
}

void QZMediaSelectionInfo::ConvertSettingsToUI(KeyValues& settings) const
{
    // The steps below look for plain keys, so the prefix must go first.
    RemoveMediaSelectionKeyPrefix(settings);
    // ConvertSettingsFromUI derives the name anew from the medium's id; an entry kept here would
    // then appear twice.
    StrUtl::DeleteSet(settings, Key::QZPCName, false);
    UsePaperKeysOf(*m_model, settings);
    if (FollowsCatalogs()) m_model->UseFamilyOfMedium(settings);
}

void QZMediaSelectionInfo::ConvertSettingsFromUI(KeyValues& settings) const
{
    const bool hasPrintSize = m_model->FindQZControlFromKeyword(Key::QZPrintSize);
    const String customPaperSize = m_model->GetCustomPaperSizeKey();
    KeyValues converted;
    // Each entry is a copy, so that lookups in the list still see the original values while the
    // new list grows.
    for (KeyValue setting : settings) {
        // Without a print size control the page size doubles as print size, with the custom option
        // translated to the print size's own.
        if (setting.key == kPageSize.size && !hasPrintSize) {
            const bool isCustom = setting.value == kPageSize.customOption;
            converted.emplace_back(kPrintSize.size,
                                   isCustom ? String(kPrintSize.customOption) : setting.value);
        } else if (setting.key == kPageSize.customSize) {
            // This runs before the print size entry is made, so both custom sizes carry the
            // catalog's value.
            if (FollowsCatalogs())
                setting.value =
                    GetCustomSize(*m_model, StrUtl::GetValue(settings, kPageSize.size), setting.value);
            if (!hasPrintSize) converted.emplace_back(kPrintSize.customSize, setting.value);
        } else if (setting.key == kPrintSize.customSize && setting.key == customPaperSize &&
                   FollowsCatalogs()) {
            const String size = StrUtl::GetValue(settings, m_model->GetPaperSizeKey());
            setting.value = GetCustomSize(*m_model, size, setting.value);
        }
        converted.push_back(setting);
        if (setting.key == Key::QZPCMID) {
            // Starting from the id means that it serves as the name if the call leaves it alone;
            // the stored media names are tried only when the name ends up empty.
            String name = setting.value;
            m_model->GetControlOptionName(setting.key, setting.value, name);
            converted.emplace_back(Key::QZPCName,
                                   name.empty() ? m_model->m_mediaNames.Find(setting.value) : name);
        }
    }
    if (FollowsCatalogs()) m_model->ConvertPCFMIdtoPCMId(converted);
    // Comes last, because everything above compares plain keys.
    AddMediaSelectionKeyPrefix(converted);
    settings = std::move(converted);
}

void QZMediaSelectionInfo::AddMediaSelectionKeyPrefix(KeyValues& settings) const
{
    for (KeyValue& setting : settings) {
        // "*PageSize" becomes "CoverPage_PageSize"; a second run would put the prefix on twice.
        StrUtl::RemovePrefix(setting.key, L'*');
        setting.key = GetKeyPredecessor() + setting.key;
    }
}

void QZMediaSelectionInfo::RemoveMediaSelectionKeyPrefix(KeyValues& settings) const
{
    for (KeyValue& setting : settings) {
        String rest;
        // Keys without the prefix stay as they are, so plain settings pass through unchanged.
        if (!HasPrefix(setting.key, rest)) continue;
        StrUtl::AddPrefix(rest, L'*');
        setting.key = rest;
    }
}

bool QZMediaSelectionInfo::HasPrefix(const String& key, String& rest) const
{
    // With the star taken off a copy, "CoverPage_PageSize" and "*CoverPage_PageSize" both match
    // and leave "PageSize".
    String plain = key;
    StrUtl::RemovePrefix(plain, L'*');
    return plain.StartsWith(GetKeyPredecessor(), &rest);
}

void QZMediaSelectionInfo::GetValidSettings(KeyValues& settings) const
{
    StrUtl::DeleteSet(settings, kNotSet, true);
}
