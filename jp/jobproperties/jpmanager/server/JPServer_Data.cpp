/*
 * Takes the server's data document into the shared m_pSDMData and fills QZControlInfo models from
 * there. CheckNewData asks for the document; when its text has changed and can be read,
 * SetServerDynamicData replaces the stored lists and marks the controllers as outdated, and
 * UpdateServerDynamicData then fills the model at hand. The order within a model counts: sizes,
 * color lists and colorants go in before the media catalog, because media are checked against
 * them. UpdateHuevantOptions and UpdateTesselMasters are shorter paths that ask the server for one
 * part only.
 */
#include "JPServer.h"
#include "ServerTable.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZPaperCatalogBase.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMDataXMLReader.h"

#include <algorithm>

namespace
{
/// What the values of constraints from a server's lists may begin with: a byte-order mark in hexadecimal.
constexpr wchar_t kFromServer[] = L"EFBBBF";

using Constraints = std::vector<std::pair<String, KeyValues>>;

// The result holds addresses, not copies: the records still belong to the source map, and a
// pointer is good only as long as that map keeps its element.
template <typename Records>
auto GetPointers(Records& records)
{
    std::map<typename Records::key_type, decltype(&records.begin()->second)> pointers;
    // When the keys arrive in ascending order, the hint at the end spares a search for each; a
    // wrong hint would cost time but not change the result.
    for (auto& [key, record] : records)
        pointers.emplace_hint(pointers.end(), key, &record);
    return pointers;
}

/// What the server has no text for comes as "+++key+++": it keeps the name that the description gives it.
KeyValues WithKnownNames(const QZControlInfo& model, const String& keyword, KeyValues options)
{
    // For example, key "Gloss" with value "+++Gloss+++" takes the description's name for Gloss. If
    // the model knows no such name, the marked text stays.
    for (KeyValue& option : options) {
        String name;
        if (option.value == L"+++" + option.key + L"+++" &&
            model.GetControlOptionName(keyword, option.key, name) == kOk)
            option.value = name;
    }
    return options;
}

/// The options of all controls come first: a constraint may name any of them.
template <typename Lists>
void SetDynamicControlsOptions(QZControlInfo& model, const Lists& lists)
{
    // Constraints wait here until the first loop has given every list to the model; the second
    // loop then applies them in the same order.
    std::vector<std::pair<String, Constraints>> brought;
    for (const auto& [key, options] : lists) {
        // These references hold only until the next emplace_back, so they are used up within the
        // same pass.
        auto& [keyword, constraints] = brought.emplace_back(WithStar(key), Constraints());
        model.SetControlDynamicOptions(keyword, WithKnownNames(model, keyword, options), constraints);
    }
    for (const auto& [keyword, constraints] : brought)
        for (const auto& constraint : constraints)
            model.SetControlConstraint(keyword, constraint, kFromServer);
}

/// The server's data has no empty lists. Where one is missing that was there before, the description's
/// options hold again, as in a new model.
void AddDescribedOptions(const QZControlInfo& model, KeyValuesMap& described, KeyValuesMap& lists)
{
    // A keyword is read from the model only the first time it occurs, while the control does not
    // yet have the server's list from this path. Later on the control would return the server's
    // options instead. A keyword without an option control is remembered with an empty list.
    for (const auto& list : lists) {
        const auto [options, isNew] = described.try_emplace(list.first);
        const QZOptionControl* control = isNew ? model.FindOptionControl(WithStar(list.first)) : nullptr;
        if (!control) continue;
        for (const QZOption* option : control->GetOptions())
            options->second.emplace_back(option->m_key, option->m_name);
    }
    // Lists that the server sent win, since insert skips keys that exist. If one document brings A
    // and B and the next only A, then A stays as sent and B comes back from the remembered
    // options.
    lists.insert(described.begin(), described.end());
}

// Adds an option only to a list that the server sent; without a name, or when the key is there
// already, nothing changes.
void PutInFront(KeyValuesMap& lists, const String& keyword, const KeyValue& option)
{
    // The lists are keyed without the star that keywords of the model may have.
    const auto found = lists.find(WithoutStar(keyword));
    if (option.value.empty() || found == lists.end() || HasKey(found->second, option.key)) return;
    found->second.insert(found->second.begin(), option);
}

/// A server lists only what it has; without the description's "None", a job could not do without it.
KeyValues WithNone(const QZControlInfo& model, const String& keyword, KeyValues options)
{
    // Three outcomes: a list that has the key "None" comes back as it is, one without it gets the
    // entry at the front, and if neither the options nor the default of the description know
    // "None", the list is left alone.
    KeyValue none(L"None");
    if (HasKey(options, none.key)) return options;
    if (model.GetControlOptionName(keyword, none.key, none.value) != kOk) {
        // An empty list of the server may have taken the option away; as the default it is still known.
        KeyValue initial;
        if (const QZSettingControl* control = model.FindSettingControl(keyword))
            control->GetPPDDefault(initial);
        if (initial.key != none.key) return options;
        none = initial;
    }
    options.insert(options.begin(), none);
    return options;
}

// The catalog goes into the model first, and the sizes are then read back from the model as keys
// with names.
void SetSizeCatalogData(QZControlInfo& model, const KeyValuesMap& catalog)
{
    if (!model.m_sizeCatalogInUse || model.IsBrannoc()) return;
    model.SetSizeCatalogData(catalog);
    KeyValues sizes;
    model.GetPaperSizeKeysValuesFromSizeCatalog(sizes, true);
    // A copy, because the two size controls differ: the user's page size offers the plain sizes,
    // while the paper size also offers the custom entry at the end and the same-as-page entry in
    // front.
    KeyValues withCustom = sizes;
    const String custom =
        model.m_Scope == SCOPE_DRIVER ? String(kPrintSize.customOption) : model.GetCustomPageSizeOptionKey();
    if (!HasKey(withCustom, custom)) withCustom.emplace_back(custom, UILanguageManager::Localize1(L"Custom"));
    // That option of the description is no size, so a catalog need not list it.
    KeyValue sameAsPage(kSameAsPageSize);
    if (!HasKey(withCustom, sameAsPage.key) &&
        model.GetControlOptionName(model.GetPaperSizeKey(), sameAsPage.key, sameAsPage.value) == kOk)
        withCustom.insert(withCustom.begin(), sameAsPage);
    const std::pair<String, KeyValues> lists[] = {{kUserPageSize.size, sizes},
                                                  {model.GetPaperSizeKey(), withCustom}};
    SetDynamicControlsOptions(model, lists);
}

void SetNColorsData(QZControlInfo& model, const KeyValues& colorants)
{
    Constraints constraints;
    // An empty list tells that the printer has no further colorants.
    model.SetControlDynamicOptions(
        Key::QZProcessNColorants,
        colorants.empty() ? colorants : WithNone(model, Key::QZProcessNColorants, colorants), constraints);
    // Only the first constraint is passed on, and with an empty prefix, unlike in
    // SetDynamicControlsOptions. The check also keeps front() from being called on an empty
    // vector.
    if (!constraints.empty()) model.SetControlConstraint(Key::QZProcessNColorants, constraints.front(), {});
}

void UpdateTesselNames(QZControlInfo& model, const std::map<String, TJMasterInfo>& masters)
{
    model.m_bUpdateTessel = true;
    KeyValues names;
    // Masters without a number are left out. The job's key is not passed on either;
    // GetTJMasterJobID finds the way back from an option to the job by the number.
    for (const auto& [job, master] : masters)
        if (!master.m_strNumber.empty()) names.emplace_back(master.m_strTitle, master.m_strNumber);
    model.UpdateTesselNames(names, UILanguageManager::Localize1(L"Not Created"));
}

// Gives a reference into the data, good until m_vecDevices is replaced. With no devices at all,
// the shared empty one stands in, so callers need no check.
const SDMDeviceData& GetDevice(const CSDMData& data, int dev)
{
    static const SDMDeviceData none;
    if (data.m_vecDevices.empty()) return none;
    // An index out of range falls back to the first device. That includes negative ones: -1
    // becomes a huge size_t and fails the comparison.
    return data.m_vecDevices[static_cast<size_t>(dev) < data.m_vecDevices.size() ? dev : 0];
}

/// The lists against which a model checks the media of the catalog.
bool HaveSameOptions(const CSDMData& a, const CSDMData& b)
{
    // Only this list of a device matters for the media. A change in m_vecPPDDefaults or
    // m_mapOutsidePPD alone does not make the catalog load again.
    const auto sameColors = [](const SDMDeviceData& x, const SDMDeviceData& y) {
        return x.m_mapHuevantDynamic == y.m_mapHuevantDynamic;
    };
    // With both ends given, std::equal also returns false when the number of devices differs.
    return a.m_mapSizeCatalog == b.m_mapSizeCatalog && a.m_vecNColors == b.m_vecNColors &&
           std::equal(a.m_vecDevices.begin(), a.m_vecDevices.end(), b.m_vecDevices.begin(),
                      b.m_vecDevices.end(), sameColors);
}

// Callback for SetPCData, which gets the server object as its last argument; it turns false once
// m_bClosing is set.
bool Continue(void* server)
{
    return !static_cast<JPServer*>(server)->m_bClosing;
}
}  // namespace

// ---------------------------------------------------------------------- New data

void JPServer::CheckNewData(QZControlInfo* model)
{
    // The answer arrives through the callback, during the call.
    const bool asked = m_table->Call(Slot::UpdateOpenUIData).has_value();
    // Emptying the member keeps this answer from being taken for the answer to a later call.
    const wxString document = asked ? std::exchange(m_strNewServerData, {}) : wxString();
    if (!document.empty() && document != m_serverData) {
        CSDMData fresh;
        if (CSDMDataXMLReader(fresh).ReadXML(document.wc_str())) {
            SetServerDynamicData(std::move(fresh));
            // Remembered only after a successful read, so a document that could not be read is
            // tried again when it comes next.
            m_serverData = document;
        }
    }
    Controller* controller = FindController(model);
    // A current model is left alone only when the server was asked and sent nothing. If the call
    // failed, or the same document came again, the model is still filled from the stored data.
    if (!controller || (asked && document.empty() && controller->current)) return;
    controller->current = true;
    // The exchange returns the old flag: false the first time, so the catalog is loaded, and true
    // afterwards, until SetServerDynamicData clears it.
    UpdateServerDynamicData(*model, controller->device, !std::exchange(controller->hasCatalog, true));
}

/// Connection and descriptions stay.
void JPServer::SetServerDynamicData(CSDMData&& fresh)
{
    CSDMData& data = *m_pSDMData;
    // Media that we hold already are left out of the document.
    const bool sameMedia = data.HasCatalogOf(fresh.m_lPCChecksum) && fresh.m_mapPCData->empty();
    // Must be worked out before the moves below, which overwrite the old lists that it compares.
    const bool sameCatalog = sameMedia && HaveSameOptions(data, fresh);
    if (!sameMedia) data.TakePCData(fresh);
    data.m_mapTJMasters = std::move(fresh.m_mapTJMasters);
    data.m_vecDevices = std::move(fresh.m_vecDevices);
    data.m_mapTrays = std::move(fresh.m_mapTrays);
    data.m_mapCurvePresets = std::move(fresh.m_mapCurvePresets);
    data.m_vecNColors = std::move(fresh.m_vecNColors);
    data.m_vecOutProfilesWithId = std::move(fresh.m_vecOutProfilesWithId);
    data.m_mapOutProfiles = std::move(fresh.m_mapOutProfiles);
    data.m_mapSizeCatalog = std::move(fresh.m_mapSizeCatalog);
    for (auto* controllers : {&m_szControllers, &m_szPrivateControllers})
        for (Controller& controller : *controllers) {
            // Other models are not touched here; each one catches up at its own next CheckNewData.
            controller.current = false;
            // The &= can only clear the flag: a controller that never had the catalog must not
            // seem to have it because this document brought no change.
            controller.hasCatalog &= sameCatalog;
        }
}

// Fills the model from m_pSDMData without asking for the document again. With loadCatalog false, a
// catalog that the model has keeps its media and only its presentation is reset.
void JPServer::UpdateServerDynamicData(QZControlInfo& model, int dev, bool loadCatalog)
{
    CSDMData& data = *m_pSDMData;
    SetSizeCatalogData(model, data.m_mapSizeCatalog);
    // Media of the catalog, masters and color management are for PostScript and PDF only.
    if (model.m_qzPDL != PDL_PCL) {
        InitTesselMasters(&model);
        SetHuevantDynamicData(model, data, dev);
        SetNColorsData(model, data.m_vecNColors);
        // After all options: a medium is left out when one of its settings is not among them.
        if (loadCatalog)
            model.SetPCData(data.m_vecPCColumns, GetPointers(*data.m_mapPCData), data.m_bPCPaperSize, true,
                            Continue, this);
        else if (QZPaperCatalogBase* catalog = model.GetPaperCatalog())
            catalog->ResetPresentation();
    }
    // Comes after the lists, since the defaults that the server leaves open are looked up in the
    // model.
    SetServerDefaults(model, dev);
    model.SetTrayInfo(GetPointers(data.m_mapTrays));
    model.SetCurvePresetData(data.m_mapCurvePresets);
    model.UpdatePCTrayBitmapId();
    model.SetOutProfilesWithId(data.m_vecOutProfilesWithId);
    model.SetNColorProfilesInfo(GetPointers(data.m_mapOutProfiles));
}

void JPServer::SetOutsideOptions(QZControlInfo& model, int dev) const
{
    // These lists go in as the server sent them, without the entries that SetHuevantDynamicData
    // adds.
    SetDynamicControlsOptions(model, GetDevice(*m_pSDMData, dev).m_mapOutsidePPD);
    model.InitHuevantConstraint();
}

void JPServer::SetTabFonts()
{
    SDMPtr<SDMFontInfoArray> fonts;
    // A failed call or a missing list leaves m_mapTabFonts as it was.
    if (!m_table->Succeeds(Slot::GetFonts, fonts.Out()) || !fonts) return;
    for (unsigned long i = 0; i < fonts->ulCount; ++i) {
        Strings styles;
        StrUtl::GetStringArray(ToKeyValues(fonts->pFonts[i].pSizes), styles, false);
        // A font name that is already in the map keeps its first sizes, because emplace does not
        // overwrite.
        m_mapTabFonts.emplace(fonts->pFonts[i].pszFontName, std::move(styles));
    }
}

// ---------------------------------------------------------------------- Color

void JPServer::SetHuevantDynamicData(QZControlInfo& model, const CSDMData& data, int dev)
{
    if (model.IsBrannoc()) return;
    const SDMDeviceData& device = GetDevice(data, dev);
    // A copy, since entries are added below. The stored data must stay as the server sent it, or
    // HaveSameOptions would find a difference in an unchanged document.
    KeyValuesMap lists = device.m_mapHuevantDynamic;
    if (Controller* controller = FindController(&model))
        AddDescribedOptions(model, controller->described, lists);
    // Each getter fills in the option and returns the keyword of the list that it belongs to.
    for (const auto get :
         {&QZControlInfo::GetMediaDefinedOutputProfile, &QZControlInfo::GetDefaultSpotPriority}) {
        KeyValue option;
        const String keyword = (model.*get)(option);
        PutInFront(lists, keyword, option);
    }
    for (const wchar_t* profile : {Key::QZTUProfileBody, Key::QZTUProfileCover})
        if (const auto found = lists.find(WithoutStar(profile)); found != lists.end())
            found->second = WithNone(model, profile, found->second);
    // The lists must be complete by now: the added entries reach the controls only through this
    // call.
    SetDynamicControlsOptions(model, lists);
    model.InitHuevantConstraint();

    KeyValues defaults = device.m_vecPPDDefaults;
    AddStars(defaults);
    model.SetHuevantServerDefaults(defaults);
    KeyValues links;
    GetAllDeviceLinkProfiles(0, links);
    model.SetDeviceLink(links);
}

// Brings newly asked color options into one model. The stored lists in m_pSDMData stay unchanged.
bool JPServer::UpdateHuevantOptions(QZControlInfo* model, int dev)
{
    SDMText text;
    m_table->Call(Slot::UpdateHuevantOptions, dev, text.Out());
    CSDMData fresh;
    if (!model || !CSDMDataXMLReader(fresh).ReadXML(text.get()) || fresh.m_vecDevices.empty()) return false;
    // The document has that one device, and of its lists only those of color management.
    const KeyValuesMap& others = GetDevice(*m_pSDMData, dev).m_mapHuevantDynamic;
    // insert fills only the gaps, so the newly read lists win over the stored ones.
    fresh.m_vecDevices.front().m_mapHuevantDynamic.insert(others.begin(), others.end());
    // Index 0 belongs to the new document with its one device, whatever dev is: for dev 2 the
    // stored lists above come from device 2, the new ones from position 0.
    SetHuevantDynamicData(*model, fresh, 0);
    return true;
}

// ---------------------------------------------------------------------- Masters of variable data

void JPServer::InitTesselMasters(QZControlInfo* model)
{
    if (model) UpdateTesselNames(*model, m_pSDMData->m_mapTJMasters);
}

bool JPServer::UpdateTesselMasters(QZControlInfo* model)
{
    SDMText text;
    m_table->Call(Slot::UpdateTesselMasters, text.Out());
    CSDMData fresh;
    if (!model || !CSDMDataXMLReader(fresh).ReadXML(text.get())) return false;
    // Before the move below, which takes the masters out of the new document.
    UpdateTesselNames(*model, fresh.m_mapTJMasters);
    m_pSDMData->m_mapTJMasters = std::move(fresh.m_mapTJMasters);
    // The stored masters no longer match the last document. Without this, CheckNewData would skip
    // a document with that same text and not bring its masters back.
    m_serverData.clear();
    return true;
}

String JPServer::GetTJMasterJobID(QZControlInfo* model, const String& masterOption) const
{
    for (const auto& [job, master] : m_pSDMData->m_mapTJMasters) {
        int number = 0;
        String option;
        // The master's number serves as an index into the options of QZUseMaster: with number "3",
        // the option at index 3 is compared with masterOption. A number that is no integer is
        // passed over, and without a match the result is empty.
        if (model && master.m_strNumber.ToInt(&number) &&
            model->GetControlOptionByIndex(Key::QZUseMaster, number, option) == kOk && option == masterOption)
            return job;
    }
    return {};
}

// ---------------------------------------------------------------------- Defaults

void JPServer::SetServerDefaults(QZControlInfo& model, int dev)
{
    const bool driver = model.m_Scope == SCOPE_DRIVER;
    Strings keywords;
    model.GetSettingControls(keywords, !driver && !model.m_bBidi);
    const bool brannocDriver = driver && model.IsBrannoc();
    // True when the server is not to be asked: all defaults then come from the model's
    // description.
    const bool descriptionOnly = brannocDriver || !m_table->Offers(Slot::GetPPDDefaults);

    // A driver keeps its own defaults, but for the settings that the description leaves to the server.
    KeyValues defaults;
    Strings asked;
    if (driver && !descriptionOnly) std::reverse(keywords.begin(), keywords.end());
    for (const String& keyword : keywords) {
        // In a driver, only a setting with the flag "Dynamic" is asked from the server, and only
        // with m_bBidi. Outside a driver all settings are asked, provided that the server offers
        // the call.
        if (descriptionOnly || (driver && !(model.m_bBidi && model.ControlHasFlag(keyword, L"Dynamic"))))
            defaults.emplace_back(keyword);
        else
            asked.push_back(keyword);
    }
    // So far the entries have keywords only; this gets their values. The server's defaults are
    // appended afterwards and are not affected.
    model.GetPPDDefaults(defaults);

    if (!descriptionOnly) {
        const int device = GetValidDevIndex(dev);
        AddDefaultsOfServer(model, device, std::move(asked), defaults);
        model.SetHuevantServerDefaults(defaults);
        // Set beforehand, so that a call that writes nothing leaves the flag off.
        model.m_bAPPEEnabled = false;
        m_table->Call(Slot::GetAPPEServerDefault, device, &model.m_bAPPEEnabled);
        model.m_bSPDEnabled = IsDictionaryFlagOn(device, L"SPD_MAPPING_ENABLE");
    }
    if (brannocDriver) dev = GetJob(0) ? GetValidDevIndex(GetJob(0)->m_iDevIndex) : 0;
    // The move empties defaults, so it has to come after the model has received them.
    m_defaults[dev] = std::move(defaults);
}

void JPServer::AddDefaultsOfServer(const QZControlInfo& model, int dev, Strings keywords,
                                   KeyValues& defaults) const
{
    // The list is taken by value because it grows here by settings that the caller need not have
    // asked for.
    keywords.push_back(WithoutStar(Key::USEMIXEDMEDIA));
    if (model.IsPCFamilySupported()) keywords.push_back(Key::QZPCMGID);
    Strings keys;
    // The server is asked by names without the star. Both lists keep the same order, so entry i of
    // the answer belongs to keywords[i].
    std::transform(keywords.begin(), keywords.end(), std::back_inserter(keys), WithoutStar);
    const SDMList list = MakeSDMKeyList(keys);
    m_table->Call(Slot::GetPPDDefaults, dev, list.get());

    for (size_t i = 0; i < keywords.size(); ++i) {
        String value = list->pKeyValues[i].pszValue;
        // An empty text or "*" means that the server names no default, and the description's
        // default is taken.
        if (value.empty() || value == L"*") {
            value.clear();
            model.GetControlPPDDefault(keywords[i], value);
        }
        // A media ID that is still not definite becomes "-1".
        if (keywords[i] == Key::QZPCMGID && !IsDefinite(value)) value = L"-1";
        defaults.emplace_back(keywords[i], std::move(value));
    }
    // With a size catalog the page size follows the user's page size: if that is "A4", the page
    // size becomes "A4" too.
    if (model.m_sizeCatalogInUse && HasKey(defaults, kUserPageSize.size))
        StrUtl::SetValue(defaults, {kPageSize.size, StrUtl::GetValue(defaults, kUserPageSize.size)});
}
