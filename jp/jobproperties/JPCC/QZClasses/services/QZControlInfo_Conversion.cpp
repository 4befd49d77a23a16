/*
 * Converts lists of settings between the form in which jobs are written and the form the controls
 * of the window use. On the way to the window, ConvertSettingsToUI changes the list in place and
 * collects in WrittenSettings the job's own text where the window shows it differently. On the way
 * back, ConvertJobPropertiesFromUI asks the notes kept for the job first and converts only
 * settings without one, so that a value nobody changed keeps its wording. Further methods move the
 * page size between two keywords, fill in a missing paper size and pass a job's cover settings on
 * to the mixed media.
 */
#include "JobPaper.h"
#include "PageSizeForms.h"
#include "QZMultiJobInfo.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZCustomSizeInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZHuevantExpertInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZSizeCatalogInfo.h"

#include <algorithm>

namespace
{
// Pairs the keyword of a catalog id with the keyword under which its name goes into the job.
// ConvertJobPropertiesFromUI walks the table, so another such pair needs only a new row.
struct CatalogEntryKeys {
    const wchar_t* id;
    const wchar_t* name;
};
constexpr CatalogEntryKeys kCatalogEntries[] = {
    {Key::QZPCMID, Key::QZPCName},
    {Key::QZCoverSizePCMID, Key::QZCoverSizePCName},
};

/// Adds the settings of the controls for width, height and unit; false when the list has no custom size.
bool AddCustomSizeControls(const QZCustomSizeInfo& record, const String& customSizeKey, KeyValues& settings,
                           WrittenSettings& written)
{
    const String text = StrUtl::GetValue(settings, customSizeKey);
    String first;
    String second;
    KeyValues controls;
    // Both steps have to succeed before the list or the notes are touched, so false leaves them as
    // they were.
    if (!QZCustomSizeInfo::SplitSettings(text, first, second, L" ") ||
        !record.ConvertSettingToUI(text, controls))
        return false;
    for (const KeyValue& control : controls)
        StrUtl::SetOrAppend(settings, control);

    long width = 0;
    long height = 0;
    StrUtl::GetValue(controls, record.GetWidthKey()).ToLong(&width);
    StrUtl::GetValue(controls, record.GetHeightKey()).ToLong(&height);
    // Rebuilt from the control values and not from the job's text, because the note has to be
    // found later by what the window holds.
    const String size = QZCustomSizeInfo::GetSetting(width, height, L"Point", L"Point", L" ");
    written.Note({customSizeKey, StrFmt::GetConvertValue(size)}, text);
    return true;
}

/// Notes the job's text where the control would write it in another way.
void ConvertValueToUI(const QZSettingControl& control, KeyValue& setting, WrittenSettings& written)
{
    // Converts the value and then back again to see whether the wording survives. If a job says
    // "10.0" and the way back gives "10", the note keeps "10.0" for as long as the window shows
    // the same value. If both agree, an earlier note for the key is dropped, as it would bring
    // back an outdated text.
    const String text = setting.value;
    if (control.ConvertToUI(setting.value) != kOk) return;
    String back = setting.value;
    control.ConvertFromUI(back);
    if (back == text)
        written.Forget(setting.key);
    else
        written.Note(setting, text);
}

void ConvertCustomSizesToUI(const QZControlInfo& model, KeyValues& settings, WrittenSettings& written)
{
    const QZCustomSizeInfo* pageSize = model.GetCustomPageSizeInfo();
    if (!pageSize) return;

    // A driver may print on another size than that of the document, which is then the page size.
    PageSizeForm form = kPageSize;
    const QZCustomSizeInfo* documentSize = model.GetCustomDocumentSizeInfo();
    if (model.m_Scope == SCOPE_DRIVER && documentSize && model.FindQZControlFromKeyword(Key::QZPrintSize)) {
        const String size = StrUtl::GetValue(settings, Key::PageSize);
        const bool isCustom = model.IsCustomPageSizeOptionKey(size) || size.CompareNoCase(L"custom") == 0;
        // Key::PageSize may hold the option key of the custom size or the plain word "custom" in
        // any case; both lead to the document's own width, height and unit controls.
        if (isCustom && AddCustomSizeControls(*documentSize, Key::CustomPageSize, settings, written)) {
            StrUtl::SetValue(settings, {Key::PageSize, kPageSize.customOption});
            // The numbers now stand in the controls of the document size, so the combined entry is
            // no longer needed.
            StrUtl::DeleteSet(settings, Key::CustomPageSize, false);
        }
        // Holds even if the document size isn't a custom one: from here on the record of the page
        // size describes the size printed on.
        form = kPrintSize;
    }

    if (!AddCustomSizeControls(*pageSize, form.customSize, settings, written)) return;
    const int index = StrUtl::FindKey(settings, form.size, false);
    const QZSizeCatalogInfo* catalog = model.GetSizeCatalog();
    // A list with a custom size but no size entry gets one. An existing entry is overwritten with
    // the custom option, unless the catalog knows it as a custom size of its own, whose key would
    // otherwise be lost.
    if (index < 0)
        settings.emplace_back(form.size, form.customOption);
    else if (!catalog || !catalog->IsCustom(settings[index].value))
        settings[index].value = form.customOption;
}

/// The window shows what the printer's defaults stand for today; the job keeps to the printer's.
void ConvertPrinterDefaultsToUI(const QZHuevantExpertInfo& record, KeyValues& settings,
                                WrittenSettings& written)
{
    // Collected before ConvertSettings replaces the values, since afterwards they could no longer
    // be recognized as printer defaults.
    KeyValues defaults;
    std::copy_if(settings.begin(), settings.end(), std::back_inserter(defaults),
                 [&](const KeyValue& setting) { return record.IsPrinterDefault(setting); });
    record.ConvertSettings(settings);
    for (const KeyValue& setting : defaults) {
        const String value = StrUtl::GetValue(settings, setting.key);
        if (value != setting.value) written.Note({setting.key, value}, setting.value);
    }
}
}  // namespace

// ---------------------------------------------------------------------- One value

int QZControlInfo::ConvertSettingToUI(const String& keyword, String& value) const
{
    const QZSettingControl* control = FindSettingControl(keyword);
    return control ? control->ConvertToUI(value) : kFailed;
}

// With an unknown keyword the value stays as it is. ConvertJobPropertiesFromUI ignores the result,
// so settings without a control go into the job with their text unchanged.
int QZControlInfo::ConvertSettingFromUI(const String& keyword, String& value) const
{
    const QZSettingControl* control = FindSettingControl(keyword);
    return control ? control->ConvertFromUI(value) : kFailed;
}

// ---------------------------------------------------------------------- Lists, job form to window form

WrittenSettings QZControlInfo::ConvertSettingsToUI(KeyValues& settings) const
{
    WrittenSettings written;
    const String installable = Key::InstallableOptions;
    // Marks where the next kept setting goes, so dropped ones are closed up in one pass. If the
    // second of three is dropped, the third moves to the second place and the erase below cuts off
    // the last.
    auto kept = settings.begin();
    for (KeyValue& setting : settings) {
        // Has to come before the lookup, as the controls are found by keywords with the star.
        StrUtl::AddPrefix(setting.key, L'*');
        const QZSettingControl* control = FindSettingControl(setting.key);
        // What the server has installed is no setting of a job.
        if (control && m_bBidi && control->m_group == installable) continue;
        if (control && control->GetSettingType() == SETTING_VALUE)
            ConvertValueToUI(*control, setting, written);
        // Until something has been dropped both are the same element, and moving a string onto
        // itself could lose its text.
        if (&*kept != &setting) *kept = std::move(setting);
        ++kept;
    }
    settings.erase(kept, settings.end());
    // Has to follow the loop: the width, height and unit it adds are already in window form and
    // must not be converted a second time.
    ConvertCustomSizesToUI(*this, settings, written);
    const int cover = StrUtl::FindKey(settings, Key::QZBookCoverSize, false);
    if (cover >= 0) settings[cover].value = StrFmt::ConvertEngDecToLocaleDec(settings[cover].value);
    if (m_huevantExpertInfo) ConvertPrinterDefaultsToUI(*m_huevantExpertInfo, settings, written);
    return written;
}

WrittenSettings QZControlInfo::ConvertJobPropertiesToUI(KeyValues& settings, KeyValues& mixedMedia,
                                                        bool openEndedRange) const
{
    // The notes of the settings are handed on to the mixed media, so one object covers both lists.
    WrittenSettings written = ConvertSettingsToUI(settings);
    if (m_mixedMediaInfo) {
        m_mixedMediaInfo->ConvertSettingsToUI(mixedMedia, &written);
        // Only the exact range "1-" is given an end, and only on request; a range such as "3-"
        // stays open.
        const int index = StrUtl::FindKeyValue(mixedMedia, {L"PaperRange", L"1-"});
        if (openEndedRange && index >= 0) mixedMedia[index].value = L"1-999999";
    }
    return written;
}

// ---------------------------------------------------------------------- Lists, window form to job form

void QZControlInfo::ConvertJobPropertiesFromUI(KeyValues& settings, KeyValues& mixedMedia, int job) const
{
    const WrittenSettings* written = m_multiJobInfo ? m_multiJobInfo->GetWritten(job) : nullptr;
    for (KeyValue& setting : settings) {
        // The search uses the setting as the window holds it, so it has to come before any
        // conversion of the value.
        const String* text = written ? written->Find(setting) : nullptr;
        if (text)
            setting.value = *text;
        else
            ConvertSettingFromUI(setting.key, setting.value);
    }
    for (const CatalogEntryKeys& entry : kCatalogEntries) {
        const int index = StrUtl::FindKey(settings, entry.id, false);
        if (index < 0) continue;
        wxString name;
        GetPaperCatalogName(settings[index].value, name);
        // The name goes right behind its id: an id at index 2 puts it at 3. Later entries shift,
        // which is why each row of the table searches the list anew.
        settings.insert(settings.begin() + index + 1, KeyValue(entry.name, name));
    }
    if (m_mixedMediaInfo) m_mixedMediaInfo->ConvertSettingsFromUI(mixedMedia, job);
}

// ---------------------------------------------------------------------- Page sizes of a size catalog

void QZControlInfo::ConvertPageSizetoQZUserPageSize(KeyValues& settings) const
{
    // Without a catalog in use, or without the control, the list stays as it is.
    if (!m_sizeCatalogInUse || !FindQZControlFromKeyword(Key::QZUserPageSize)) return;
    if (HasKey(settings, Key::PageSize))
        RenamePageSize(settings, kPageSize, kUserPageSize);
    else
        settings.erase(std::remove(settings.begin(), settings.end(), KeyValue(Key::QZUserPageSize)),
                       settings.end());
}

void QZControlInfo::ConvertQZUserPageSizetoPageSize(KeyValues& settings) const
{
    // Away from its server a printer has no size catalog, but jobs may still be written for one.
    const bool counts = m_sizeCatalogInUse || !HasKey(settings, Key::PageSize);
    // With a catalog in use the user page size wins even over an existing page size; otherwise it
    // counts only if the job has none. An empty one is ignored, as it would replace the page size
    // with nothing.
    if (counts && FindQZControlFromKeyword(Key::QZUserPageSize) &&
        !StrUtl::GetValue(settings, Key::QZUserPageSize).empty())
        RenamePageSize(settings, kUserPageSize, kPageSize);
}

// kFailed also covers the ordinary case in which the size is known, and then leaves it untouched.
// Only an empty or unknown size is replaced, by the PPD default of the page size.
int QZControlInfo::GetAbsentPaperSize(String& size) const
{
    if (!size.empty() && !IsUnknownSetting(size)) return kFailed;
    return GetControlPPDDefault(Key::PageSize, size);
}

// ---------------------------------------------------------------------- Booklet covers

void QZControlInfo::ConvertJobSaddleCoverToMixedMedia(int job)
{
    if (!m_mixedMediaInfo) return;
    Strings keys = {Key::QZBookCoverInType};
    GetBookletCoverKeys(keys);
    keys.push_back(Key::QZBookCoverTray);

    KeyValues cover;
    for (const String& key : keys) {
        KeyValue setting(key);
        // The result isn't checked, so the cover list gets an entry for each key, in the order of
        // the keys, even where the job has no setting for it.
        GetJobControlSetting(job, setting);
        cover.push_back(setting);
    }
    m_mixedMediaInfo->m_settings->ConvertJobSaddleCover(job, cover);
}
