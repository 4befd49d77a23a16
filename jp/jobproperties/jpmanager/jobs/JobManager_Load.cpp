/*
 * Turns the attributes of each job, together with the defaults of its printer, into what the
 * controls, mixed media and records of the model show. SetJobsData takes one job after the other
 * through ComposeForUI, which starts from GetJobSettings, brings in defaults and converts the
 * result; secrets are then deciphered and the model receives the job. Only after the last job are
 * all of them selected and their controls enabled. GetJobUIPropSettings and GetJobUISettings share
 * the composing but stop before the model is given the job. Along the way, m_loaded takes copies
 * of the fresh state, with which resetting and saving compare later.
 */
#include "EncryptData.h"
#include "JobForm.h"
#include "JobManager.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZCustomSizeInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/rules/DerivedSettings.h"

#include <algorithm>
#include <numeric>

namespace
{
// Sorted as text, so "10" comes before "2". That is enough for std::set_difference, which only
// needs both lists in the same order. The null character turns off escaping in wxSplit and wxJoin.
wxArrayString SplitSorted(const String& list)
{
    wxArrayString items = wxSplit(list, L',', L'\0');
    items.Sort();
    return items;
}

/// The server lists the chapters that it has made itself among those of the user.
String GetOwnChapters(const String& chapters, const KeyValues& attributes)
{
    // The search runs backwards, so the last of several entries counts.
    const auto internal = std::find_if(attributes.rbegin(), attributes.rend(),
                                       [](const KeyValue& pair) { return pair.key == L"IntChapters"; });
    if (internal == attributes.rend() || internal->value.empty()) return chapters;
    const wxArrayString all = SplitSorted(chapters);
    const wxArrayString made = SplitSorted(internal->value);
    wxArrayString own;
    // Chapters "1,5,10,20" with "5,10" made by the server leave "1,20". An entry that is listed
    // twice but made once stays once, so a chapter that the user has set at the same place
    // survives.
    std::set_difference(all.begin(), all.end(), made.begin(), made.end(), std::back_inserter(own));
    return wxJoin(own, L',', L'\0');
}

/// Attributes are settings of controls, mixed media, or no matter of the model.
void SortAttributes(const QZControlInfo& model, const KeyValues& attributes, KeyValues& settings,
                    KeyValues& mixedMedia)
{
    for (const KeyValue& attribute : attributes) {
        String keyword = WithStar(attribute.key);
        // The control is asked for first, so an attribute that has one never counts as mixed
        // media. Settings get their "*" here, while mixed media keep the key as it came. What fits
        // nowhere is dropped.
        if (model.FindQZControlFromKeyword(keyword) || keyword == Key::QZPCMGID)
            settings.emplace_back(std::move(keyword), attribute.value);
        else if (attribute.key == Attribute::Chapters)
            mixedMedia.emplace_back(attribute.key, GetOwnChapters(attribute.value, attributes));
        else if (IsMixedMediaAttribute(attribute.key))
            mixedMedia.push_back(attribute);
    }
}

/// A custom size among the attributes wins over the size that is named beside it.
void AddCustomSize(const PageSizeForm& form, const KeyValues& attributes, bool keepName, KeyValues& settings)
{
    const String size = GetAttribute(attributes, form.customSize);
    if (!IsDefinite(size) || size.CompareNoCase(kNoCustomSize) == 0) return;
    // With keepName the name beside the custom size stays, as for a print size that the catalog
    // itself knows as custom. Otherwise the name becomes the custom option, so that name and
    // measures agree.
    if (!keepName) StrUtl::SetOrAppend(settings, {form.size, form.customOption});
    settings.emplace_back(form.customSize, size);
}

void TakePrintSizeAsPageSize(const QZControlInfo& model, const KeyValues& attributes, KeyValues& settings)
{
    // A custom print size moves over with its measures. A named one is taken only if the page size
    // control has that option, and then the custom size is reset, so that no old measures stay
    // beside the new name. In all other cases the page size remains as it was.
    const String size = GetAttribute(attributes, kPrintSize.size);
    if (size == kPrintSize.customOption) {
        const String customSize = GetAttribute(attributes, kPrintSize.customSize);
        if (!customSize.empty()) StrUtl::SetOrAppend(settings, {kPageSize.customSize, customSize});
        StrUtl::SetOrAppend(settings, {kPageSize.size, kPageSize.customOption});
    } else if (!size.empty() && model.IsControlValidValue({kPageSize.size, size}) == kOk) {
        StrUtl::SetOrAppend(settings, {kPageSize.size, size});
        StrUtl::SetOrAppend(settings, {kPageSize.customSize, kNoCustomSize});
    }
}

void AddPageSizes(const QZControlInfo& model, KeyValues attributes, KeyValues& settings)
{
    AddCustomSize(kPrintSize, attributes,
                  model.IsSizeCatalogCustom(StrUtl::GetValue(settings, kPrintSize.size)), settings);
    AddCustomSize(kPageSize, attributes, false, settings);

    // The catalog check gets the keywords with their "*", but GetAttribute below looks for them
    // without. Hence the stars go on and off again around it, on a copy of the attributes.
    AddStars(attributes);
    model.ValidateAndHandleSizeCatalogSetting(attributes);
    RemoveStars(attributes);
    if (!model.IsSizeCatalogCustom(GetAttribute(attributes, kUserPageSize.size)))
        AddCustomSize(kUserPageSize, attributes, false, settings);
    // Comes after the user's page size has been added above, since it works on the settings
    // collected so far.
    model.ConvertQZUserPageSizetoPageSize(settings);
    // A window with one size shows that of the paper. The document that a driver has sent may have another.
    if (model.GetPaperSizeKey() == kPageSize.size) TakePrintSizeAsPageSize(model, attributes, settings);
}

void TakeImposeTemplate(const UiType& uiType, const KeyValues& attributes, KeyValues& settings)
{
    // Where templates go by name, the name only fills a gap, and an unknown one is left out. Where
    // they go by path, a path that is not empty replaces the template already in the settings,
    // while an empty one is added only if there is none.
    const String source = uiType.namesTemplate ? Attribute::TemplateName : Key::QZTemplatePath;
    if (!HasAttribute(attributes, source)) return;
    const KeyValue setting(Key::QZImposeTemplate, GetAttribute(attributes, source));
    if (!HasKey(settings, setting.key)) {
        if (!uiType.namesTemplate || !IsUnknownSetting(setting.value)) settings.push_back(setting);
    } else if (!uiType.namesTemplate && !setting.value.empty()) {
        StrUtl::SetValue(settings, setting);
    }
}

/// The model would take them out of each job again.
KeyValues WithoutInstalledOptions(const QZControlInfo& model, const KeyValues& defaults)
{
    // Only a model with m_bBidi loses the installable options; otherwise the copy is complete.
    KeyValues rest;
    std::copy_if(defaults.begin(), defaults.end(), std::back_inserter(rest), [&](const KeyValue& setting) {
        return !model.m_bBidi || !model.IsInstallableInfoControl(setting.key);
    });
    return rest;
}
}  // namespace

// ---------------------------------------------------------------------- Into the model

void JobManager::SetJobsData(std::map<int, KeyValues> defaults, bool imposeUI)
{
    Indexes jobs(m_szJobs.size());
    std::iota(jobs.begin(), jobs.end(), 0);
    m_bImposeUI = m_bHasPlugin = imposeUI;
    // Done once for each printer and not for each job, as several jobs may share one set of
    // defaults.
    for (auto& ofPrinter : defaults)
        ofPrinter.second = WithoutInstalledOptions(*m_pControlInfo, ofPrinter.second);
    KeyValues settings;
    // A printer index without defaults yields an empty list here, since operator[] of the map
    // creates it.
    for (const int job : jobs)
        SetJobPropertiesToUI(job, defaults[m_szJobs[job]->m_iDevIndex], settings);
    // From here on, composing no longer adds template options to the control. m_bHasPlugin stays
    // for the whole session.
    m_bImposeUI = false;
    m_pControlInfo->SetJobSelected(jobs);
    SetJobsControlsEnabled(jobs);
}

String JobManager::GetOwnImposeTemplate(int job) const
{
    const KeyValues& attributes = m_szJobs[job]->m_szSettings;
    KeyValues imposition;
    // Follows the same precedence as loading, but from the attributes alone. A template that came
    // from the defaults or was chosen in the window therefore does not show up here.
    if (HasAttribute(attributes, Key::QZImposeTemplate))
        imposition.emplace_back(Key::QZImposeTemplate, GetAttribute(attributes, Key::QZImposeTemplate));
    TakeImposeTemplate(m_uiType, attributes, imposition);
    return StrUtl::GetValue(imposition, Key::QZImposeTemplate);
}

void JobManager::SetJobPropertiesToUI(int index, const KeyValues& defaults, KeyValues& settings)
{
    QZControlInfo& model = *m_pControlInfo;
    JPJob& job = *m_szJobs[index];
    // Drops what an earlier load has left, including the undeciphered secrets, which Decipher only
    // appends to. The two copies after it must be taken before anything can change the extra
    // settings.
    m_loaded[index] = {};
    m_loaded[index].imposition = job.GetExtraSettings();
    m_loaded[index].extra = job.m_szExtraSettings;
    UpdateTabEjectTrayWithServerDefault(defaults, index);
    KeyValues mixedMedia;
    const WrittenSettings written = ComposeForUI(job, index, settings, mixedMedia, defaults);
    // The size name of a job from before the catalog had families is that of its medium, and not the default.
    if (HasAttribute(job.m_szSettings, Key::QZPCMID) && !HasAttribute(job.m_szSettings, Key::QZSizeName))
        StrUtl::DeleteSet(settings, Key::QZSizeName, false);
    model.UseFamilyOfMedium(settings);
    // Must come before SetJobProperties, so that the controls receive plain text.
    Decipher(index, settings);
    model.SetJobProperties(index, settings, mixedMedia, !m_uiType.printingDriver, written);
    // A job also counts as imposed when its composed settings name a template. The mixed media are
    // recorded only after PrepareStartPICJob, so that its own conversion is not mistaken for a
    // change by the user.
    if (job.m_bImposedJob || NamesTemplate(StrUtl::GetValue(settings, Key::QZImposeTemplate))) {
        model.PrepareStartPICJob(index, GetImposeBinding(job.m_szSettings, Key::QZImpBinding));
        StartMixedMediaOfDialogs(index);
    }
    SetRecordsToUI(index);
    ShowDerivedSettings(index);

    // A driver's "Defaults" are those of the server, not what the job came with.
    if (m_uiType.printingDriver) {
        // The job is in the model by now, so the work list can be used again for the defaults.
        // They pass through the same conversion as the job's settings, which keeps the two
        // comparable.
        settings = defaults;
        mixedMedia.clear();
        model.ConvertJobPropertiesToUI(settings, mixedMedia, false);
        model.SetJobDefaultProperties(index, settings, mixedMedia);
        // Saving gives the list to every job.
        if (index == 0) model.AddWatermarks(job.m_szWatermarks);
    }
    if (m_uiType.savesLocks) SetRestrictionsToUI(job);
}

void JobManager::ShowDerivedSettings(int job)
{
    // Runs after the job has been loaded, because the derived values are worked out from the
    // model. A value that the job itself names wins over the derived one.
    for (const KeyValue& derived : GetDerivedSettings(*m_pControlInfo, job)) {
        String text = GetAttribute(m_szJobs[job]->m_szSettings, derived.key);
        // A job without one gets what it should have had.
        if (text.empty()) text = derived.value;
        m_pControlInfo->GetMultiJobInfo()->ShowInstead(job, derived, text, !m_uiType.printingDriver);
    }
}

void JobManager::UpdateTabEjectTrayWithServerDefault(const KeyValues& defaults, int job)
{
    if (!m_pControlInfo->IsMixedMediaTabEnabled() || defaults.empty()) return;
    QZMixedMediaSettings& mixedMedia = *m_pControlInfo->GetMixedMediaInfo()->m_settings;
    KeyValues tabs;
    mixedMedia.GetCurrentInitSettings(MM_TAB, tabs);
    // Without a tray in the defaults, FindKey gives a negative index, and the job gets the current
    // tab settings as they are.
    const int tray = StrUtl::FindKey(defaults, Key::QZTabEjectTray, false);
    if (tray >= 0) StrUtl::SetValue(tabs, defaults[tray]);
    mixedMedia.SetCurrentInitSettings(MM_TAB, tabs);
    mixedMedia.SetTabSetting(tabs, job);
}

void JobManager::Decipher(int job, KeyValues& settings)
{
    const SettingCipher cipher(*m_pControlInfo);
    for (KeyValue& setting : settings) {
        // A secret that cannot be deciphered stays in the settings as it came and is noted, so
        // that saving can tell it from plain text.
        if (!IsDefinite(setting.value) || !cipher.IsSecret(setting.key)) continue;
        if (const std::optional<String> plain = cipher.Decrypt(setting.value))
            setting.value = *plain;
        else
            m_loaded[job].undeciphered.push_back(setting);
    }
}

void JobManager::SetRecordsToUI(int job)
{
    QZControlInfo& model = *m_pControlInfo;
    const KeyValues& attributes = m_szJobs[job]->m_szSettings;
    model.m_mediaNames.Read(attributes);
    model.SetJobServerPresetFromJobSettings(job, attributes);
    model.SetSPDMappingFromJobSetting(job, attributes);
    model.SetEnTJMappingInfoFromJobSetting(job, attributes);
    model.SetPadBackCoverFromJobSetting(job, attributes);
    model.SetCoverPageFromJobSetting(job, attributes);
    model.SetSlipSheetFromJobSetting(job, attributes);
    // Taken last and from the model, not from the attributes. A record that the model writes in
    // another form than the job did is then no change.
    m_loaded[job].records = GetRecordsOfModel(job);
}

// ---------------------------------------------------------------------- A job and the defaults

void JobManager::GetJobUIPropSettings(int job, KeyValues& settings, const KeyValues& defaults)
{
    KeyValues mixedMedia;
    // Without a summary in this kind of window, the list that was handed in stays untouched.
    // Composing does not load the job, but it still sets its document size through GetJobSettings.
    if (m_uiType.hasSummary && GetJob(job)) ComposeForUI(*GetJob(job), job, settings, mixedMedia, defaults);
}

void JobManager::GetJobUISettings(JPJob* job, KeyValues& settings, KeyValues& mixedMedia,
                                  const KeyValues& defaults)
{
    // For a job that this manager does not have, the index is -1, and composing leaves out the
    // custom page sizes.
    if (job) ComposeForUI(*job, GetJobIndex(job->m_strID), settings, mixedMedia, defaults);
}

WrittenSettings JobManager::ComposeForUI(JPJob& job, int index, KeyValues& out, KeyValues& mixedMedia,
                                         const KeyValues& defaults)
{
    QZControlInfo& model = *m_pControlInfo;
    KeyValues own;
    GetJobSettings(&job, own, mixedMedia);
    // The sizes are matched to the jobs by index, so a list that is too short just leaves the
    // later jobs without one.
    if (index >= 0 && index < static_cast<int>(m_szCustomPageSizes.size()) && model.GetCustomPageSizeInfo()) {
        KeyValues lengths;
        model.GetCustomPageSizeInfo()->ConvertSettingToUI(m_szCustomPageSizes[index], lengths);
        StrUtl::AppendSets(lengths, own, true);
    }

    if (Is_DefaultsAndJobSettings_Merge_Required()) {
        out = defaults;
        if (!m_uiType.takesDefaultPageSize) StrUtl::DeleteSet(out, Key::PageSize, false);
        // The first option of the control is no reason to take a job for an imposed one.
        if (StrUtl::GetValue(out, Key::QZImposeTemplate) == kDefaultImposeTemplate)
            StrUtl::DeleteSet(out, Key::QZImposeTemplate, false);
        // The job wins over the defaults: A=1, B=2 with B=3, C=4 of the job gives A=1, B=3, C=4.
        for (const KeyValue& setting : own)
            StrUtl::SetOrAppend(out, setting);
    } else {
        out = std::move(own);
        if (!m_uiType.printingDriver) AppendDefaultSettings(defaults, out);
    }
    if (m_bImposeUI) AddImposeTemplateSettingToControlIfRequired(out);

    model.ConvertMMSettingForPCFamilyToUI(mixedMedia);
    return model.ConvertJobPropertiesToUI(out, mixedMedia, false);
}

bool JobManager::Is_DefaultsAndJobSettings_Merge_Required() const
{
    // The first flag that applies decides alone. A driver without m_bBidi gets no defaults at all,
    // since ComposeForUI does not append single ones for it either.
    if (m_uiType.printingDriver) return m_pControlInfo->m_bBidi;
    if (m_uiType.preservesUnbalancedSettings) return m_pControlInfo->m_bMakeReady;
    return !m_uiType.preservesDocumentSettings;
}

/// What needs a value even where the documents keep their own settings.
void JobManager::AppendDefaultSettings(const KeyValues& defaults, KeyValues& settings) const
{
    const QZControlInfo& model = *m_pControlInfo;
    // The description does not know the server's color profiles.
    Strings keywords;
    model.GetHuevantExpertKeys(keywords, true);
    model.GetGroupSettingsControlKeys(Key::FPGorvel, keywords, false);
    model.GetGroupSettingsControlKeys(Key::FPWorkflow, keywords, false);
    keywords.insert(keywords.end(), {model.GetImageShiftUnitKey(), model.GetAPPEKey(),
                                     model.GetFinishInUseKey(), model.GetColorModeKey()});
    for (const String& keyword : keywords) {
        // Some of these keys may be empty because the model has no such control. A keyword that
        // was collected twice is added only once, as the first round has put it into the settings.
        if (keyword.empty() || HasKey(settings, keyword)) continue;
        String value = StrUtl::GetValue(defaults, keyword);
        // The printer description is asked only if the server's defaults lack the keyword. One
        // that is there with an empty value stays empty.
        if (!HasKey(defaults, keyword)) model.GetControlPPDDefault(keyword, value);
        settings.emplace_back(keyword, value);
    }
}

/// The control must be able to show a template that is not on this computer.
void JobManager::AddImposeTemplateSettingToControlIfRequired(KeyValues& settings)
{
    KeyValue setting(Key::QZImposeTemplate, StrUtl::GetValue(settings, Key::QZImposeTemplate));
    if (!IsDefinite(setting.value)) {
        // A job that keeps its own settings and says nothing about a template shows as unknown. In
        // the other cases, a template without a definite value becomes an empty one.
        const bool open = m_uiType.preservesDocumentSettings && !HasKey(settings, setting.key);
        setting.value = open ? GetUnknownSetting() : String();
        StrUtl::SetOrAppend(settings, setting);
    }
    String name;
    if (m_pControlInfo->GetControlOptionNameFromKey(setting.key, setting.value, name, kSelectedJobs) != kOk)
        m_pControlInfo->CreateControlOptions(setting.key, {KeyValue(setting.value)}, false);
}

// ---------------------------------------------------------------------- A job by itself

void JobManager::GetJobSettings(JPJob* job, KeyValues& settings, KeyValues& mixedMedia)
{
    if (!job) return;
    const QZControlInfo& printer = GetPrinter(GetJobIndex(job->m_strID));
    // A copy, because the catalog check rewrites sizes and the job must keep what the server sent.
    // The order below matters: page sizes and the template overwrite what the sorting has put into
    // the settings.
    KeyValues attributes = job->m_szSettings;
    printer.ValidateAndHandleSizeCatalogSettingEx(attributes);
    SortAttributes(printer, attributes, settings, mixedMedia);
    AddPageSizes(printer, attributes, settings);
    TakeImposeTemplate(m_uiType, attributes, settings);

    // An imposed job gets an empty document size. A size whose name starts with "Custom" is
    // replaced by the measures in the page size attribute.
    String documentSize = job->m_bImposedJob ? String() : GetAttribute(attributes, L"document size");
    if (documentSize.StartsWith(L"Custom")) documentSize = GetAttribute(attributes, kPageSize.customSize);
    job->SetDocumentSize(documentSize, kPageSize.size, kPageSize.customSize);
}
