/*
 * Keeps the list of presets and one separate slot for a server preset, writes the list to the
 * presets file, and applies a preset to the selected jobs. Content passes through SetContent,
 * which stores the mixed media both as it came and in the form of the window; writing converts the
 * latter back. Applying first works out the settings that fit this printer and the keys to keep,
 * then sets the controls, then the records that depend on them, and mixed media after those.
 * Indexes are positions in the list and shift when a preset is deleted.
 */
#include "QZJobTemplateInfo.h"

#include "QZWatermarkInfo.h"
#include "jp/core/AtomicFile.h"
#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/documents/XMLInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ForeignSettings.h"
#include "jp/jobproperties/JPCC/QZClasses/services/JobPaper.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"

#include <algorithm>
#include <cwchar>

#include <wx/filefn.h>

namespace
{
// As an index this addresses the server's preset. A failed search by name returns the same number,
// so compare the result with kNoPreset before passing it on to a method that accepts the slot.
constexpr int kServerSlot = -1;
constexpr int kNoPreset = -1;
// Tells GetSettingsToApply to leave the watermark settings of the preset alone; 0 and above are
// indexes to write.
constexpr int kKeepWatermark = -1;

// The presets file.
constexpr wchar_t kPresets[] = L"Presets";
constexpr wchar_t kSettings[] = L"Settings";
constexpr wchar_t kMixedMedia[] = L"MixedMediaSettings";
// In an export each preset has this element name, whereas the presets file names the elements by
// their index.
constexpr wchar_t kExportedPreset[] = L"Preset";

/// In a list of job settings, without "*".
constexpr const wchar_t* kMixedMediaPrefixes[] = {L"RangeNum", L"RangeProp", L"MM_A"};
// These are compared as whole keys, the prefixes above only with the start of a key.
constexpr const wchar_t* kMixedMediaKeys[] = {L"ChaptersOn", L"Chapters", L"SubsetFinishing"};

// The element stands at level 2 and its pairs at level 3, inside the preset's own element at level
// 1.
void AppendEntries(const wchar_t* element, const KeyValues& entries, wxString& text)
{
    text += XMLInfo::GetHeaderString(element, 2, false);
    for (const KeyValue& entry : entries)
        text += XMLInfo::GetPairNameString(3, entry);
    text += XMLInfo::GetHeaderString(element, 2, true);
}

/// False when the file is still there.
bool SetAside(const wxString& path)
{
    wxString name = path + L".damaged";
    // The first damaged file gets ".damaged", the next ones ".damaged2", ".damaged3" and so on, so
    // an earlier one is not lost.
    for (int n = 2; wxFileExists(name); ++n)
        name = path + L".damaged" + StrFmt::GetTxt(n);
    // The last argument forbids overwriting, in case a file of that name has appeared since the
    // check.
    return wxRenameFile(path, name, false);
}

void RemoveForeignSettings(const QZControlInfo& model, KeyValues& settings)
{
    const auto isMissing = [&](const KeyValue& setting) { return IsMissingOption(model, setting); };
    // The size name only means something beside its medium.
    const int medium = StrUtl::FindKey(settings, Key::QZPCMID, false);
    // Has to come before the general removal below, which may take away the medium and with it the
    // means to judge the size name.
    if (medium >= 0 && isMissing(settings[medium])) StrUtl::DeleteSet(settings, Key::QZSizeName, false);
    const auto isForeign = [&](const KeyValue& setting) {
        // Starts as false, so a setting about which the model gives no answer counts as installed
        // and is judged by the other two tests.
        bool isNotInstalled = false;
        model.IsControlOptionConstrainedByInstallableOptions(setting, isNotInstalled);
        return isNotInstalled || isMissing(setting) || IsOutOfRange(model, setting);
    };
    EraseIf(settings, isForeign);
}

/// A medium of the catalog comes whole or not at all.
void LeaveMediumThatIsKept(const QZControlInfo& model, const Strings& keepKeys, KeyValues& settings)
{
    const String medium = StrUtl::GetValue(settings, Key::QZPCMID);
    const auto isOfMedium = [&](const String& key) { return model.IsPaperCatalogMediaKey(key, medium); };
    // One kept key of the medium is enough to hold back all of it. Otherwise the job would end up
    // with, say, the weight of its own medium under the id of the preset's.
    if (medium.empty() || medium == kNoMedium || !AnyOf(keepKeys, isOfMedium)) return;
    const Strings others = {Key::QZPCMID, Key::QZSizeName, model.GetCustomPaperSizeKey()};
    EraseIf(settings,
            [&](const KeyValue& setting) { return Has(others, setting.key) || isOfMedium(setting.key); });
}

/// Jobs that no window has prepared have the medium of a booklet's cover only in its entry.
void NameMediumOfCover(const MMSettingData* mixedMedia, KeyValues& settings)
{
    if (!mixedMedia) return;
    for (const QZMMSetting& entry : mixedMedia->m_entries) {
        // Entries without this key do not describe the cover of a booklet and leave the job's
        // cover settings alone.
        if (!HasKey(entry.m_properties, Key::ImposeMMCover)) continue;
        for (const auto& [ofJob, ofEntry] : {std::pair(Key::QZCoverSizePCMID, Key::QZPCMID),
                                             std::pair(Key::QZCoverSizePCSizeName, Key::QZSizeName)}) {
            const String value = StrUtl::GetValue(entry.m_properties, ofEntry);
            const bool isNamed = IsDefinite(value) && !QZMMSetting::IsDocumentDefaultSetting(value);
            // An entry without a medium of its own is written as "no medium" rather than skipped,
            // so that the job does not keep the cover medium it had before.
            StrUtl::SetValue(settings, {ofJob, isNamed ? value : String(kNoMedium)});
        }
    }
}

/// That of a stitched booklet, unless the preset has another size for it than for its pages. The job may
/// print on others, as in a driver, where the document brings them.
void FitCoverToPages(const QZControlInfo& model, KeyValues preset, MMSettingData& mixedMedia)
{
    // `preset` is a copy, so these conversions do not reach the caller. They bring its paper keys
    // to the names that the model uses, without which the comparisons below would miss.
    model.ConvertQZUserPageSizetoPageSize(preset);
    UsePaperKeysOf(model, preset);
    const String key = model.GetPaperSizeKey();
    const String lengthsKey = model.GetCustomPaperSizeKey();
    // This is the size that the job has now, so the preset's settings must already be on the
    // controls when this is called.
    const KeyValue size(key, model.GetSetting(key));
    const bool isCustom = model.IsCustomPageSizeSetting(size);
    // A named size gets the "no custom size" value, which also clears lengths that the entry
    // brought along.
    const String lengths = isCustom ? model.GetCustomPageSizeSetting(kSelectedJobs) : String(kNoCustomSize);
    for (QZMMSetting& entry : mixedMedia.m_entries) {
        const auto isOfPages = [&](const String& property) {
            return entry.GetProperty(property) == StrUtl::GetValue(preset, property);
        };
        // The cover follows the pages only if the preset had the same size for both. With A3 for
        // pages and cover and a job that ends up on A4, the cover becomes A4; with A3 pages and a
        // B4 cover it stays B4. For custom sizes the lengths have to agree too, since two custom
        // sizes can share a key.
        if (entry.m_kind != MM_FRONT_COVER || !HasKey(entry.m_properties, Key::ImposeMMCover) ||
            !isOfPages(key) ||
            (model.IsCustomPageSizeSetting({key, entry.GetProperty(key)}) && !isOfPages(lengthsKey)))
            continue;
        entry.SetProperty(size);
        entry.SetProperty({lengthsKey, lengths});
        // The front cover's properties are held twice, in the entry and here, and both must show
        // the new size.
        mixedMedia.m_frontCoverProperties = entry.m_properties;
    }
}
}  // namespace

QZJobTemplateInfo::QZJobTemplateInfo(QZControlInfo* model) : m_model(model) {}

QZJobTemplateInfo::~QZJobTemplateInfo() = default;

void QZJobTemplateInfo::Reset()
{
    m_presets.clear();
    m_serverPreset.reset();
}

// ---------------------------------------------------------------------- Look-ups

int QZJobTemplateInfo::GetJobTemplateIndex(const String& name, const TMPLT_TYPE& type) const
{
    const auto found = std::find_if(m_presets.begin(), m_presets.end(), [&](const auto& preset) {
        // Local and server presets may share a name. Case is ignored, so "Draft" finds "draft",
        // and the first match counts.
        return preset->m_type == type && preset->m_name.CmpNoCase(name) == 0;
    });
    return found == m_presets.end() ? kNoPreset : static_cast<int>(found - m_presets.begin());
}

QZTemplate* QZJobTemplateInfo::GetJobTemplate(int preset) const
{
    // An index out of range gives null, and so does -1: the server's slot is not reached this way.
    return preset >= 0 && preset < GetJobTemplateCount() ? m_presets[preset].get() : nullptr;
}

const QZTemplate* QZJobTemplateInfo::GetPresetOrSlot(int preset) const
{
    const QZTemplate* listed = GetJobTemplate(preset);
    // Any index outside the list falls back to the server's slot, not just -1. The result is null
    // when that is empty.
    return listed ? listed : m_serverPreset.get();
}

TMPLT_TYPE QZJobTemplateInfo::GetJobTemplateType(int preset) const
{
    const QZTemplate* found = GetPresetOrSlot(preset);
    // Without a preset this is the type's zero value, so the answer alone does not show whether
    // the preset exists.
    return found ? found->m_type : TMPLT_TYPE();
}

int QZJobTemplateInfo::GetJobTemplateName(int preset, String& name) const
{
    const QZTemplate* found = GetPresetOrSlot(preset);
    if (!found) return kFailed;
    name = found->m_name;
    return kOk;
}

int QZJobTemplateInfo::GetJobTemplateTimeStamp(int preset, String& timeStamp) const
{
    const QZTemplate* found = GetPresetOrSlot(preset);
    if (!found) return kFailed;
    timeStamp = found->m_timeStamp;
    return kOk;
}

int QZJobTemplateInfo::SetJobTemplateName(int preset, const String& name)
{
    // Only presets in the list can be renamed. The name is not compared with the others; a caller
    // that wants it unique has to search for it first.
    QZTemplate* const found = GetJobTemplate(preset);
    // A preset without a name could not be loaded again.
    if (!found || name.empty()) return kFailed;
    found->m_name = name;
    return kOk;
}

// ---------------------------------------------------------------------- Content

int QZJobTemplateInfo::SetJobTemplateSettings(int preset, const KeyValues& settings,
                                              const KeyValues& mixedMedia)
{
    // Stricter than GetPresetOrSlot: only -1 means the slot, and other indexes outside the list
    // fail.
    QZTemplate* const found = preset == kServerSlot ? m_serverPreset.get() : GetJobTemplate(preset);
    if (!found) return kFailed;
    SetContent(*found, settings, mixedMedia);
    return kOk;
}

void QZJobTemplateInfo::SetContent(QZTemplate& preset, const KeyValues& settings,
                                   const KeyValues& mixedMedia) const
{
    preset.SetSettings(settings);
    m_model->m_mediaNames.Read(settings);
    m_model->m_mediaNames.Read(mixedMedia);
    // Also where this printer has none: the preset may serve others as well.
    preset.SetOrigMixedMediaSettings(mixedMedia);
    const QZMixedMediaInfo* mixedMediaInfo = m_model->GetMixedMediaInfo();
    if (!mixedMediaInfo) return;
    // A copy, because both conversions work in place. Their order matters: WriteJobTemplate undoes
    // them in reverse, the last one first.
    KeyValues listForm = mixedMedia;
    m_model->ConvertMMSettingForPCFamilyToUI(listForm);
    mixedMediaInfo->ConvertSettingsToUI(listForm);
    preset.SetMixedMediaSettings(listForm);
}

int QZJobTemplateInfo::GetJobTemplateSettings(int preset, KeyValues& settings) const
{
    const QZTemplate* found = GetJobTemplate(preset);
    return found ? found->GetSettings(settings) : kFailed;
}

int QZJobTemplateInfo::GetJobTemplateMixedMediaSettings(int preset, KeyValues& mixedMedia) const
{
    const QZTemplate* found = GetJobTemplate(preset);
    return found ? found->GetMixedMediaSettings(mixedMedia) : kFailed;
}

int QZJobTemplateInfo::GetJobTemplateOrigMixedMediaSettings(int preset, KeyValues& mixedMedia,
                                                            const TMPLT_TYPE& type) const
{
    // For the server's type the index is not looked at.
    const QZTemplate* found = type == TMPLT_SERVER ? m_serverPreset.get() : GetJobTemplate(preset);
    if (!found) return kFailed;
    found->GetOrigMixedMediaSettings(mixedMedia);
    return kOk;
}

void QZJobTemplateInfo::GetMixedMediaSettingsFromJobSettings(const KeyValues& settings, KeyValues& mixedMedia)
{
    mixedMedia.clear();
    // The entries are copied, not moved, so they also remain among the settings they came from.
    std::copy_if(settings.begin(), settings.end(), std::back_inserter(mixedMedia), IsMixedMediaKey);
}

bool QZJobTemplateInfo::IsMixedMediaKey(const KeyValue& setting)
{
    // "RangeNum1" counts by its prefix, "ChaptersOn" as a whole key. Keys that carry a "*" match
    // neither.
    return AnyOf(kMixedMediaPrefixes,
                 [&](const wchar_t* prefix) { return setting.key.StartsWith(prefix); }) ||
           AnyOf(kMixedMediaKeys, [&](const wchar_t* key) { return setting.key == key; });
}

// ---------------------------------------------------------------------- Making and removing

std::unique_ptr<QZTemplate> QZJobTemplateInfo::NewPreset(const String& name, const String& timeStamp,
                                                         TMPLT_TYPE type) const
{
    // Stays null on a printer without mixed media; the preset then keeps such settings only in
    // their original form.
    std::shared_ptr<MMEntries> initialEntries;
    if (const QZMixedMediaInfo* mixedMedia = m_model->GetMixedMediaInfo())
        initialEntries = mixedMedia->m_settings->GetInitialEntries();
    // The class has to follow the type: the setters for locked and imposition settings do nothing
    // in QZJobTemplate, and the lists would be lost without an error.
    if (type == TMPLT_SERVER)
        return std::make_unique<QZJobTemplateSrvrPreset>(name, timeStamp, type, std::move(initialEntries));
    return std::make_unique<QZJobTemplate>(name, timeStamp, type, std::move(initialEntries));
}

std::unique_ptr<QZTemplate> QZJobTemplateInfo::NewPreset(const String& name, const KeyValues& settings,
                                                         const KeyValues& mixedMedia, TMPLT_TYPE type) const
{
    // The stamp is read here because SetSettings leaves it out of what it stores.
    auto preset = NewPreset(name, StrUtl::GetValue(settings, kPresetTimeStamp), type);
    SetContent(*preset, settings, mixedMedia);
    return preset;
}

int QZJobTemplateInfo::CreateJobTemplate(const String& name, const KeyValues& settings,
                                         const KeyValues& mixedMedia, const TMPLT_TYPE& type)
{
    // This overload accepts a name that is already in the list; searches then find the older
    // preset.
    if (name.empty()) return kFailed;
    m_presets.push_back(NewPreset(name, settings, mixedMedia, type));
    return kOk;
}

int QZJobTemplateInfo::CreateJobTemplate(const String& name, const KeyValues& settings,
                                         const KeyValues& mixedMedia, bool allowSameName,
                                         const TMPLT_TYPE& /*type*/)
{
    // The type is ignored: the search and the new preset are both local. A name that differs only
    // in case counts as taken.
    if (!allowSameName && GetJobTemplateIndex(name, TMPLT_LOCAL) != kNoPreset) return kPresetExists;
    return CreateJobTemplate(name, settings, mixedMedia, TMPLT_LOCAL);
}

int QZJobTemplateInfo::CreateJobTemplate(const String& name, String& timeStamp, const KeyValues& settings,
                                         const KeyValues& extra, const KeyValues& imposition,
                                         const KeyValues& attributes, const TMPLT_TYPE& type)
{
    return CreateJobTemplate(name, timeStamp, settings, extra, imposition, attributes, {}, {}, type);
}

int QZJobTemplateInfo::CreateJobTemplate(const String& name, String& timeStamp, const KeyValues& settings,
                                         const KeyValues& /*extra*/, const KeyValues& imposition,
                                         const KeyValues& attributes, const KeyValues& lockedSettings,
                                         const KeyValues& lockedImposition, const TMPLT_TYPE& type)
{
    // Only the server's preset is made this way. On failure neither `timeStamp` nor the preset in
    // the slot changes.
    if (type != TMPLT_SERVER || name.empty()) return kFailed;
    timeStamp = StrUtl::GetValue(attributes, L"resman timestamp modified");
    // Replaces and destroys the former preset of the slot, so pointers to it must not be used
    // afterwards.
    m_serverPreset = NewPreset(name, timeStamp, type);
    m_serverPreset->SetImposeSettings(imposition);
    m_serverPreset->SetLockedJobSettings(lockedSettings);
    m_serverPreset->SetLockedImposeSettings(lockedImposition);

    KeyValues mixedMedia;
    // The server sends mixed media among the job settings, so it is picked out here for
    // SetContent.
    GetMixedMediaSettingsFromJobSettings(settings, mixedMedia);
    SetContent(*m_serverPreset, settings, mixedMedia);
    return kOk;
}

int QZJobTemplateInfo::UpdateJobTemplate(const String& name, const KeyValues& settings,
                                         const KeyValues& mixedMedia, const TMPLT_TYPE& type)
{
    const int preset = GetJobTemplateIndex(name, type);
    if (name.empty() || preset == kNoPreset) return kFailed;
    // The preset keeps its place in the list but is a new object: pointers from GetJobTemplate
    // become invalid, and the name takes the spelling given here. The stamp comes from the new
    // settings.
    m_presets[preset] = NewPreset(name, settings, mixedMedia, type);
    return kOk;
}

int QZJobTemplateInfo::DeleteJobTemplate(int preset)
{
    if (preset == kServerSlot) {
        // Succeeds even if the slot was empty.
        m_serverPreset.reset();
        return kOk;
    }
    if (!GetJobTemplate(preset)) return kFailed;
    // Later presets move up: after index 2 is deleted, the former 3 answers to 2.
    m_presets.erase(m_presets.begin() + preset);
    return kOk;
}

// ---------------------------------------------------------------------- The presets file

int QZJobTemplateInfo::SaveJobTemplates(const String& path)
{
    // Presets that could not be read are not in the list, but still the user's.
    std::vector<PresetInfo> present;
    const bool isDamaged = wxFileExists(path) && m_model->GetPresetsFromFile(path, present) != kOk;

    AtomicFile file(path, AtomicFile::Access::kOwnerOnly);
    // The new text is written before the damaged file is moved, and Commit comes last. A failed
    // write thus leaves the old file under its name, and if it cannot be set aside it is not
    // replaced.
    if (!WriteJobTemplates(file, false)) return kFailed;
    if (isDamaged && !SetAside(path)) return kFailed;
    return file.Commit() ? kOk : kFailed;
}

int QZJobTemplateInfo::ExportJobTemplates(const String& path)
{
    AtomicFile file(path);
    // Here a file that is already there is not examined or set aside, as it is not the user's own
    // list.
    const bool written = WriteJobTemplates(file, true);
    return written && file.Commit() ? kOk : kFailed;
}

bool QZJobTemplateInfo::WriteJobTemplates(AtomicFile& file, bool exported)
{
    if (!file.Write(XMLInfo::GetDeclarationString() + XMLInfo::GetHeaderString(kPresets, 0, false)))
        return false;
    for (int preset = 0; preset < GetJobTemplateCount(); ++preset) {
        // Server presets are skipped without renumbering: if the second of three is one, the saved
        // elements are named 0 and 2.
        if (m_presets[preset]->m_type == TMPLT_SERVER) continue;
        const int result = exported ? ExportJobTemplateToFile(preset, file.GetFile())
                                    : SaveJobTemplateToFile(preset, file.GetFile());
        if (result != kOk) return false;
    }
    return file.Write(XMLInfo::GetHeaderString(kPresets, 0, true));
}

int QZJobTemplateInfo::SaveJobTemplateToFile(int preset, wxFFile& file)
{
    return WriteJobTemplate(preset, StrFmt::GetTxt(preset), file);
}

int QZJobTemplateInfo::ExportJobTemplateToFile(int preset, wxFFile& file)
{
    return WriteJobTemplate(preset, kExportedPreset, file);
}

int QZJobTemplateInfo::WriteJobTemplate(int preset, const String& element, wxFFile& file) const
{
    const QZTemplate* found = GetJobTemplate(preset);
    if (!found || found->m_type == TMPLT_SERVER) return kFailed;

    KeyValues settings;
    found->GetSettings(settings);
    // The stamp goes back among the settings, in first place, where a new preset finds it when the
    // file is read.
    settings.insert(settings.begin(), KeyValue(kPresetTimeStamp, found->m_timeStamp));
    // The name is free text and is escaped, because characters such as "<" or a quotation mark
    // would break the title attribute.
    wxString text = XMLInfo::GetTabString(1) + L"<" + element + L" Title = \"" +
                    StrUtl::ConvertToXML(found->m_name) + L"\">\n";
    AppendEntries(kSettings, settings, text);

    KeyValues mixedMedia;
    // With mixed media the form of the window is converted back, so the result matches this
    // printer. Without it the original settings are written unchanged, and what another printer
    // needs survives.
    if (const QZMixedMediaInfo* mixedMediaInfo = m_model->GetMixedMediaInfo()) {
        found->GetMixedMediaSettings(mixedMedia);
        mixedMediaInfo->ConvertSettingsFromUI(mixedMedia);
        m_model->ConvertMMSettingForPCFamilyFromUI(mixedMedia);
    } else {
        found->GetOrigMixedMediaSettings(mixedMedia);
    }
    // An empty list leaves out the whole element.
    if (!mixedMedia.empty()) AppendEntries(kMixedMedia, mixedMedia, text);
    text += XMLInfo::GetHeaderString(element, 1, true);
    return AtomicFile::Write(file, text) ? kOk : kFailed;
}

// ---------------------------------------------------------------------- Onto the selected jobs

QZTemplate* QZJobTemplateInfo::GetPresetToApply(int preset, TMPLT_TYPE type) const
{
    return type == TMPLT_SERVER ? m_serverPreset.get() : GetJobTemplate(preset);
}

Strings QZJobTemplateInfo::GetKeysToApply(const Strings& keepKeys, int preset, const TMPLT_TYPE& type) const
{
    const QZTemplate* source = GetPresetToApply(preset, type);
    // Gives the same keys that ApplyJobTemplate would set from the preset's settings, without
    // changing the job. The cover medium that is added afterwards is not among them.
    return source ? KeysOf(GetSettingsToApply(*source, keepKeys)) : Strings();
}

int QZJobTemplateInfo::ApplyJobTemplate(const Strings& keepKeys, int preset, const TMPLT_TYPE& type)
{
    QZTemplate* const source = GetPresetToApply(preset, type);
    if (!source) return kFailed;

    KeyValues settings = GetSettingsToApply(*source, keepKeys);
    // Comes after the filtering but before the controls are set, so that the cover's medium
    // reaches the job with the rest.
    NameMediumOfCover(source->GetMixedMediaSettingData(), settings);
    m_model->SetControlsSettings(settings, false, false);
    if (QZMultiJobInfo* jobs = m_model->GetMultiJobInfo())
        for (const KeyValue& setting : settings)
            jobs->KeepChoice(setting);
    m_model->ApplyJobTemplateToSPDMapping(settings);
    m_model->ApplyJobTemplateToEnTJMapping(settings);
    m_model->ApplyJobTemplateToPadBackCover(settings);
    m_model->ApplyJobTemplateToCoverPage(settings);
    m_model->ApplyJobTemplateToSlipSheet(settings);
    // Must follow the controls, because the fitting of the cover and the test for a booklet read
    // the job's new settings.
    ApplyMixedMedia(*source);

    m_model->UpdateFinishSizeControl();
    m_model->HandleConstraintsForQT861();
    return kOk;
}

KeyValues QZJobTemplateInfo::GetSettingsToApply(const QZTemplate& source, const Strings& keepKeys) const
{
    KeyValues settings;
    source.GetSettings(settings);
    const int watermark = GetJobWatermarkIndex(StrUtl::GetValue(settings, Key::QZ_WATERMARK),
                                               StrUtl::GetValue(settings, Key::QZ_INTERNAL_WATERMARK_STRING));
    // Done while the keys are still those of the preset, before they get their "*".
    if (watermark != kKeepWatermark) UpdateWatermarkSettings(settings, watermark);
    // Also has to run before the prefix is added, since it looks for its two keys without "*".
    HandleEnTJUseMasterDependencyOrder(settings);
    for (KeyValue& setting : settings)
        StrUtl::AddPrefix(setting.key, L'*');
    // Runs twice, before the conversions so that kept settings do not influence them, and again
    // after them.
    const auto removeKept = [&] {
        for (const String& key : keepKeys)
            StrUtl::DeleteSet(settings, key, false);
    };
    removeKept();

    m_model->UseFamilyOfMedium(settings);
    m_model->ValidateAndHandleSizeCatalogSetting(settings);
    m_model->ConvertQZUserPageSizetoPageSize(settings);
    m_model->ValidateAndHandleSizeCatalogSettingEx(settings);
    m_model->GetSettingsWithPageSizeAndOutputPaperSizeKey(settings, false);
    // Only fills the parameter for mixed media, which ApplyMixedMedia handles from the preset
    // itself.
    KeyValues noMixedMedia;
    m_model->ConvertJobPropertiesToUI(settings, noMixedMedia, false);
    // The conversions know other names for some settings.
    removeKept();
    LeaveMediumThatIsKept(*m_model, keepKeys, settings);
    QZControlInfo::DeleteDerivedSettings(settings);
    // Comes last, as options can be checked against this printer only once keys and values have
    // the model's form.
    RemoveForeignSettings(*m_model, settings);
    return settings;
}

void QZJobTemplateInfo::ApplyMixedMedia(QZTemplate& source)
{
    QZMixedMediaInfo* const mixedMediaInfo = m_model->GetMixedMediaInfo();
    const MMSettingData* mixedMedia = source.GetMixedMediaSettingData();
    if (!mixedMediaInfo || !mixedMedia) return;
    bool enabled = true;
    // If the control's state cannot be told, mixed media is applied; only a control known to be
    // disabled prevents it.
    if (m_model->GetControlEnabled(m_model->GetMixedMediaKey(), enabled) != kOk) enabled = true;
    if (!enabled) return;
    // Fitting and removing change entries, so they work on a copy and the preset can be applied to
    // other jobs unchanged.
    MMSettingData applied = *mixedMedia;
    KeyValues preset;
    source.GetSettings(preset);
    // The stored settings have no "*", but the keys they are compared with do.
    for (KeyValue& setting : preset)
        StrUtl::AddPrefix(setting.key, L'*');
    FitCoverToPages(*m_model, preset, applied);
    // A job that can be no booklet has no use for the cover of one.
    const String booklet = StrUtl::GetValue(preset, Key::QZRIPBooklet);
    // Both sides count: the preset asks for a booklet, yet the job still says no after the
    // settings were applied. If the preset does not ask for one, its entries stay.
    if (!booklet.empty() && booklet != kFalse && m_model->GetSetting(Key::QZRIPBooklet) == kFalse)
        EraseIf(applied.m_entries,
                [](const QZMMSetting& entry) { return HasKey(entry.m_properties, Key::ImposeMMCover); });
    mixedMediaInfo->ApplyJobTemplate(applied);
}

int QZJobTemplateInfo::GetJobWatermarkIndex(const String& index, const String& text) const
{
    const QZWatermarkInfo* watermarks = m_model->GetWatermarkInfo();
    if (!watermarks || index.empty() || text.empty()) return kKeepWatermark;
    // An index only holds for the list it was made with, so the text decides. With index 3 and
    // text "Draft", nothing changes if watermark 3 here is "Draft".
    const QZWatermark* named = watermarks->GetWatermark(LeadingInt(index));
    if (named && named->m_text == text) return kKeepWatermark;
    // If "Draft" is number 5 here, the result is 5. A text that is not in the list gives 0 instead
    // of a negative index, which would be taken for "keep".
    return std::max(watermarks->GetWatermarkIndex(text), 0);
}

void QZJobTemplateInfo::UpdateWatermarkSettings(KeyValues& settings, const int& index)
{
    StrUtl::SetValue(settings, {Key::QZ_WATERMARK, StrFmt::GetTxt(index)});
    // Index 0 also resets the first-page option, so that it does not linger without a watermark.
    if (index == 0) StrUtl::SetValue(settings, {Key::QZ_WATERMARK_FIRSTPAGEONLY, kFalse});
}

/// Choosing another master switches the enhanced mapping off.
void QZJobTemplateInfo::HandleEnTJUseMasterDependencyOrder(KeyValues& settings)
{
    const int mapping = StrUtl::FindKey(settings, L"QZEnhancedTJ", false);
    const int master = StrUtl::FindKey(settings, L"QZUseMaster", false);
    // Nothing to do if either is missing or the master already comes first: a missing master is -1
    // and thus below any mapping.
    if (mapping < 0 || master < mapping) return;
    // Copied before the deletions, which make both indexes stale. With the mapping at 2 and the
    // master at 5, both leave their places and are appended at the end, master first, so the
    // mapping is set last and stays on.
    const KeyValues ordered = {settings[master], settings[mapping]};
    for (const KeyValue& setting : ordered)
        StrUtl::DeleteSet(settings, setting.key, false);
    StrUtl::AppendSets(ordered, settings, false);
}
