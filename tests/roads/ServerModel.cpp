/*
 * Builds a control model from what a print server tells, then carries jobs from the server into
 * that model and back. The constructor loads the printer description first and lays the server's
 * values, size catalog, paper catalog and colour options over it; the colour step also fills the
 * defaults. Opening jobs resets the model and puts each job's attributes on top of those defaults,
 * so it relies on a finished constructor. Saving collects the changed settings of the jobs opened
 * last, converts them to the server's form and sends them under the remembered ids.
 */
#include "ServerModel.h"

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/description/QZStatementReader.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"

#include <gtest/gtest.h>

#include <wx/filename.h>

namespace
{
/// Marks constraints that came with a server's options.
constexpr wchar_t kFromServer[] = L"EFBBBF";

// The pointers lead into the given map and hold as long as it lives. The parameter is not const,
// so a temporary cannot be passed: callers keep the server's answer in a variable of their own
// until the model has taken it.
template <typename Key, typename Record>
std::map<Key, Record*> GetPointers(std::map<Key, Record>& records)
{
    std::map<Key, Record*> pointers;
    for (auto& [key, record] : records)
        pointers[key] = &record;
    return pointers;
}

/// The window offers "as the medium says" before the server's own options.
void AddInFront(std::map<String, KeyValues>& options, const String& keyword, const KeyValue& option)
{
    // The model's keywords begin with a star, the server's keys do not, so the first character is
    // cut off for the search.
    const auto found = options.find(keyword.substr(1));
    // Nothing is added where the model has no such option or the server has no list for the
    // keyword. An option that is already in the list keeps its place.
    if (option.value.empty() || found == options.end()) return;
    if (StrUtl::FindKey(found->second, option.key, false) < 0)
        found->second.insert(found->second.begin(), option);
}

String WithStar(String keyword)
{
    StrUtl::AddPrefix(keyword, L'*');
    return keyword;
}
}  // namespace

// ---------------------------------------------------------------------- The model

ServerModel::ServerModel(const std::string& address, int device, CTRL_SCOPE scope, const std::string& locale)
    : server(address, device, locale),
      model(std::make_unique<QZControlInfo>(false, true, scope, PDL_POSTSCRIPT, eLanguage(0),
                                            !server.GetFeature("MakeReady").empty()))
{
    // The description comes before the server's values, because SetServerValues already asks the
    // model which keys its dynamic controls need.
    LoadDescription();
    SetServerValues();
    model->InitDuplicateControls();
    model->InitControls(scope);
    // Must be set before SetSizeCatalog, which returns at once without it, and before SetColour,
    // where SetDefaults decides by it whether the page size follows QZUserPageSize.
    model->m_sizeCatalogInUse = !server.GetFeature("USER_DEFINED_PAGESIZE").empty();
    model->m_outputPaperSizeKeys = server.GetValue("OUTPUT_PAPER_SIZE_KEYS");

    SetSizeCatalog();
    SetPaperCatalog();
    SetColour();
    model->InitServerBasedControlDisplay();
}

void ServerModel::LoadDescription()
{
    // Creating the temporary name also creates a file of that name. The description goes into a
    // second file with the ending .ppd, so two files are removed at the end.
    const wxString path = wxFileName::CreateTempFileName("roads");
    const wxString description = path + ".ppd";
    // On failure this macro returns without a value, which a void method allows and a constructor
    // does not.
    ASSERT_TRUE(server.DownloadDescription(description.utf8_string()));
    model->m_paperCatalogKind = server.HasFamilies();
    EXPECT_EQ(model->LoadFile(description), kOk) << model->GetLoadError().GetMessage().utf8_string();
    wxRemoveFile(description);
    wxRemoveFile(path);
}

void ServerModel::SetServerValues()
{
    // ToLong fails on an empty text, so a feature that the server does not have leaves the model's
    // own number in place.
    long number = 0;
    if (server.GetFeature("BOOKLETVERSION").ToLong(&number)) model->m_iBMVersion = int(number);
    if (server.GetFeature("MAXCOPIES").ToLong(&number)) model->SetMaxNumCopies(number);
    model->m_bServerPDFSupport = true;
    // Any text counts as yes here, whereas the next value must be exactly YES.
    model->m_bClearCoat = !server.GetFeature("clear_coat/n_color").empty();
    model->m_whiteFirstOptimiser = server.GetValue("QZCOLORANTWHITEFIRST") == L"YES";

    model->InitDynShowSplOptKeysfromPPD();
    Strings keys;
    // The model names the server keys on which its dynamic controls depend. Each gets an entry,
    // with an empty value if the server answers nothing.
    model->GetDynamicControlServerKey(keys);
    for (const String& key : keys)
        model->m_dynamicServerValues.emplace_back(key, server.GetValue(key.utf8_string()));
}

/// The options of all controls come first: a constraint may name any of them.
void ServerModel::SetDynamicOptions(const std::map<String, KeyValues>& options)
{
    // Collected under the keyword with its star while the options are set, and applied in the
    // second loop, when the options of the whole call are in place.
    std::map<String, std::vector<std::pair<String, KeyValues>>> constraints;
    for (const auto& [keyword, ofKeyword] : options)
        model->SetControlDynamicOptions(WithStar(keyword), ofKeyword, constraints[WithStar(keyword)]);
    for (const auto& [keyword, ofKeyword] : constraints)
        for (const auto& constraint : ofKeyword)
            model->SetControlConstraint(keyword, constraint, kFromServer);
}

void ServerModel::SetSizeCatalog()
{
    if (!model->m_sizeCatalogInUse) return;
    model->SetSizeCatalogData(server.GetSizeCatalog());
    KeyValues sizes;
    model->GetPaperSizeKeysValuesFromSizeCatalog(sizes, true);
    SetDynamicOptions({
        {L"QZUserPageSize", sizes}
    });
    // The custom size has another name in a driver. The same difference shows in the jobs, as
    // CustomPrintSize or CustomPageSize.
    const String custom =
        model->m_Scope == SCOPE_DRIVER ? String(L"CustomPrintSize") : model->GetCustomPageSizeOptionKey();
    // Added between the two calls, so it is offered for the paper size but is not put into the
    // list of QZUserPageSize above. A catalog that already lists it gets no second one.
    if (StrUtl::FindKey(sizes, custom, false) < 0) sizes.push_back(custom);
    SetDynamicOptions({
        {model->GetPaperSizeKey(), sizes}
    });
}

void ServerModel::SetPaperCatalog()
{
    std::map<String, CPCData> catalog = server.GetCatalog();
    EXPECT_EQ(
        model->SetPCData(server.GetCatalogColumns(), GetPointers(catalog), true, true, nullptr, nullptr),
        kOk);
    std::map<int, CTrayData> trays = server.GetTrays();
    // Trays follow the entries of the catalog, and the bitmap ids are updated when the model has
    // both.
    model->SetTrayInfo(GetPointers(trays));
    model->UpdatePCTrayBitmapId();
    model->InitSizeNameOptions(server.GetValue("AllowCustomSizeWithPaperCatalog") == L"YES");
}

void ServerModel::SetColour()
{
    PrintServer::ColourSettings colour = server.GetColourSettings();
    // A copy made before the option of the medium is put in front, so that ids are later asked for
    // the server's own profiles alone. The index also creates an empty list if the server sent
    // none for this keyword.
    const KeyValues profiles = colour.options[L"QZOutProfile"];
    KeyValue option;
    String keyword = model->GetMediaDefinedOutputProfile(option);
    AddInFront(colour.options, keyword, option);
    keyword = model->GetDefaultSpotPriority(option);
    AddInFront(colour.options, keyword, option);
    // Options go in before the defaults that choose among them.
    SetDynamicOptions(colour.options);
    model->InitHuevantConstraint();
    SetDefaults(colour.defaults);

    SetDynamicOptions({
        {L"QZProcessNColorants", server.GetProcessColorants()}
    });
    model->SetOutProfilesWithId(server.GetProfileIds(profiles));
    std::map<String, COutProfileData> ofColorants = server.GetProfilesOfColorants();
    model->SetNColorProfilesInfo(GetPointers(ofColorants));
    model->SetCurvePresetData(server.GetCurvePresets());
    model->InitCurvedPresetOptions();
}

/// The server's default counts; the description's one where the server has none.
void ServerModel::SetDefaults(const KeyValues& ofColour)
{
    Strings keywords;
    model->GetSettingControls(keywords, false);
    Strings keys;
    // The server takes keys without the star; it is put back below, when the answers become
    // settings of the model.
    for (const String& keyword : keywords)
        keys.push_back(keyword.substr(1));
    KeyValues ofServer = server.GetDefaults(keys);
    // Colour defaults are merged while both lists still have keys without the star; afterwards the
    // keys would no longer match.
    StrUtl::SetValues(ofColour, ofServer);
    for (KeyValue& setting : ofServer) {
        StrUtl::AddPrefix(setting.key, L'*');
        // An empty value or a lone star is no usable default, so the description's value takes its
        // place.
        if (setting.value.empty() || setting.value == L"*")
            model->GetControlPPDDefault(setting.key, setting.value);
    }
    defaults = ofServer;
    defaults.emplace_back(WithStar(Key::USEMIXEDMEDIA), StrUtl::GetValue(ofColour, L"USEMIXEDMEDIA"));
    if (model->IsPCFamilySupported()) defaults.emplace_back(Key::QZPCMGID, L"-1");
    const String size = StrUtl::GetValue(defaults, Key::QZUserPageSize);
    // With a size catalog the page size starts as the server's user page size: if that is A4,
    // PageSize becomes A4 too. Without a catalog, or without such a default, PageSize stays as it
    // is.
    if (model->m_sizeCatalogInUse && !size.empty()) StrUtl::SetValue(defaults, {Key::PageSize, size});
    model->SetHuevantServerDefaults(defaults);
}

// ---------------------------------------------------------------------- Jobs

/// A job's attributes are settings of controls, mixed media, and what is no matter of the model.
void ServerModel::SplitJob(const KeyValues& attributes, KeyValues& settings, KeyValues& mixedMedia) const
{
    // Settings get the star, while mixed media keep the server's key. An attribute that fits
    // neither goes into no list, so the model never sees it.
    for (const KeyValue& attribute : attributes) {
        const String keyword = WithStar(attribute.key);
        if (model->FindQZControlFromKeyword(keyword) || keyword == Key::QZPCMGID)
            settings.emplace_back(keyword, attribute.value);
        else if (model->IsMixedMediaPropertyKey(attribute.key) || attribute.key == L"ChaptersOn" ||
                 attribute.key == L"Chapters" || attribute.key == L"SubsetFinishing")
            mixedMedia.push_back(attribute);
    }
    for (const auto& [size, customSize, customOption] : {
             std::array{Key::PageSize,       Key::CustomPageSize,     L"CustomPageSize0"    },
             std::array{Key::QZUserPageSize, Key::CustomUserPageSize, L"CustomUserPageSize0"}
    }) {
        // The constant begins with the star; adding 1 to the pointer skips it, because the
        // attributes have none.
        const String value = StrUtl::GetValue(attributes, customSize + 1);
        // "False" stands for no custom measures: a job with QZUserPageSize SRA3 and
        // CustomUserPageSize False keeps SRA3.
        if (value.empty() || value == L"False") continue;
        // A custom size from the catalog keeps its own name. Otherwise the measures, such as
        // 879.00 652.00, call for the general option, here CustomUserPageSize0, in place of what
        // the job named.
        if (!model->IsSizeCatalogCustom(StrUtl::GetValue(settings, size)))
            StrUtl::SetOrAppend(settings, {size, customOption});
        StrUtl::SetOrAppend(settings, {customSize, value});
    }
    model->ConvertQZUserPageSizetoPageSize(settings);
}

void ServerModel::OpenJobs(const std::vector<std::string>& ids)
{
    // The reset comes before the installed options, and these before the jobs, so that jobs are
    // loaded into a model that knows the device's equipment.
    model->Reset();
    for (const KeyValue& option : server.GetInstalledOptions())
        model->SetControlSetting(WithStar(option.key), option.value);
    std::vector<int> jobs;
    for (const std::string& id : ids) {
        // The size before the insertion is the next job's number: two ids give the jobs 0 and 1.
        // SaveJobs relies on this, as it takes the position in m_ids for the job number.
        jobs.push_back(int(jobs.size()));
        model->CreateJob();
        LoadJob(jobs.back(), server.GetJob(id));
    }
    model->SetJobSelected(jobs);
    model->LoadSelectedJobs();
    m_ids = ids;
}

void ServerModel::LoadJob(int job, KeyValues attributes)
{
    KeyValues ofJob;
    KeyValues mixedMedia;
    // Changes the attributes, which is why they are passed by value, and must come before they are
    // split.
    model->ValidateAndHandleSizeCatalogSettingEx(attributes);
    SplitJob(attributes, ofJob, mixedMedia);
    KeyValues settings = defaults;
    // The default page size must not pass for the job's own. A job that brings no page size gets
    // none from here, while other defaults stay until the job overrides them.
    StrUtl::DeleteSet(settings, Key::PageSize, false);
    for (const KeyValue& setting : ofJob)
        StrUtl::SetOrAppend(settings, setting);

    model->ConvertMMSettingForPCFamilyToUI(mixedMedia);
    model->ConvertJobPropertiesToUI(settings, mixedMedia, false);
    model->ConvertPCMIdtoPCFMId(settings);
    model->SetJobProperties(job, settings, mixedMedia, true);
}

void ServerModel::SaveJobs()
{
    // A failed job is reported without ending the loop, so the jobs after it are still sent.
    for (size_t job = 0; job < m_ids.size(); ++job)
        EXPECT_TRUE(server.SetJob(m_ids[job], GetJob(int(job), true)));
}

/// A medium and its size go together, even when only one of them has changed.
void ServerModel::AddMedium(int job, KeyValues& settings) const
{
    const auto has = [&](const String& keyword) { return StrUtl::FindKey(settings, keyword, false) >= 0; };
    // Adds the job's current value of a setting that is not in the list yet. The second argument
    // is the value that means "nothing chosen"; such a value, or an unknown one, is left out.
    const auto add = [&](const String& keyword, const String& none) {
        KeyValue setting(keyword);
        model->GetJobControlSetting(job, setting);
        if (!has(keyword) && setting.value != none && !IsUnknownSetting(setting.value))
            settings.push_back(setting);
    };
    const String medium = StrUtl::GetValue(settings, Key::QZPCMID);
    // If the medium changed and the size did not, the size comes along, with its measures if it is
    // custom. For example, a list with just QZPCMID 21 on a job at SRA3 also gets PageSize SRA3.
    if (!medium.empty() && medium != L"-1" && !has(Key::PageSize)) {
        add(Key::PageSize, {});
        model->GetMultiJobInfo()->UpdateCustomSizeSetting(settings, Key::PageSize, job);
    }
    if (!model->IsPCFamilySupported()) return;
    // The other direction, for families: a changed size brings the medium, unless that is -1. The
    // size name is then added whenever the job has one, whatever has changed.
    if (has(model->GetPaperSizeKey()) || has(Key::QZSizeName)) add(Key::QZPCMID, L"-1");
    add(Key::QZSizeName, {});
}

KeyValues ServerModel::GetJob(int job, bool changedOnly)
{
    model->ReorderTabs(job);
    model->ResetBookletMakerSettings(job);
    KeyValues settings;
    KeyValues mixedMedia;
    model->GetJobProperties(job, settings, mixedMedia, changedOnly, true);
    // Must run before the conversions: it compares keywords in the model's form, and the family id
    // is then converted from a list that also holds the size.
    AddMedium(job, settings);
    model->ConvertJobPropertiesFromUI(settings, mixedMedia, false);
    model->ConvertPCFMIdtoPCMId(settings);
    model->ConvertMMSettingForPCFamilyFromUI(mixedMedia);
    model->ConvertPageSizetoQZUserPageSize(settings);
    model->GetSettingsWithOutputPaperSizeKey(settings, false);
    StrUtl::AppendSets(mixedMedia, settings, false);
    // The stars go last, because the steps above look settings up by their full keywords.
    for (KeyValue& setting : settings)
        StrUtl::RemovePrefix(setting.key, L'*');
    return settings;
}

int ServerModel::PickMedium(const String& id, const String& sizeName)
{
    KeyValues settings;
    // As the medium is set on its own first, the settings that follow from it are applied in one
    // call at the end, and the result of that call is what the caller gets.
    model->SetControlSetting(Key::QZPCMID, id);
    if (sizeName.empty()) {
        model->GetPaperCatalogItemPPDvalues(id, settings);
    } else {
        model->GetPPDValuesForSizeName(id, sizeName, settings);
        StrUtl::SetOrAppend(settings, {Key::QZSizeName, sizeName});
    }
    model->ConvertQZUserPageSizetoPageSize(settings);
    return model->SetControlsSettings(settings, false, true);
}

std::string ServerModel::GetSetting(const String& keyword) const
{
    // The result is the value's key, as in "SRA3", and not the name shown in a window.
    String value;
    model->GetControlCurrentSetting(keyword, value);
    return value.utf8_string();
}
