/*
 * Loads a print server's data, builds a feature model for each printer description and lends these
 * models to UI sessions. GetData runs the whole load: the server's document fills m_pSDMData,
 * language and scope are derived from it, then the models are created and filled with server data.
 * StartUISession lends a device's shared model to one session at a time and builds private ones
 * for others; EndUISession resets the shared model or destroys the private one. m_bClosing cuts
 * the loading short.
 */
#include "JPServer.h"

#include "ServerTable.h"
#include "jp/core/StrFmt.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"
#include "jp/jobproperties/jpmanager/LibraryServices.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMDataXMLReader.h"

#include <algorithm>
#include <cstdio>

namespace
{
/// In place of the server's data: this word, "1" for the application or "0" for a driver, and the path of a
/// printer description.
constexpr wchar_t kDemo[] = L"Demo";

// "Demo1/a.ppd" arrives here as "1/a.ppd": the flag selects the application scope and "/a.ppd"
// becomes the only description, with one empty device beside it.
void MakeDemoServer(const wxString& flagAndPath, CSDMData& data)
{
    data.m_vecDevices.emplace_back();
    data.m_vecPPDLocations.push_back(flagAndPath.Mid(1));
    data.m_strControlScope =
        flagAndPath.StartsWith(L"1") ? CSDMData::kApplicationScope : CSDMData::kDriverScope;
    // CreateController treats a server without a name as not connected, so the demo needs one too.
    data.m_strServer = data.m_strControlScope;
}

void ReportError(long code)
{
    std::printf("JPServer::InitInfo Err 0x%lX\n", code);
}
}  // namespace

JPServer::JPServer(void* handle, const SDMFuncList* table)
    : m_hServer(handle),
      m_table(std::make_unique<ServerTable>(table)),
      m_pSDMData(std::make_unique<CSDMData>())
{
}

JPServer::~JPServer()
{
    // The members are destroyed after this body, so m_table still exists while a worker finishes
    // its call.
    for (const std::future<void>& worker : m_abandonedWorkers)
        worker.wait();
}

// ---------------------------------------------------------------------- Loading

bool JPServer::GetData()
{
    m_bGettingData = true;
    const bool loaded = InitInfo();
    // Replaces any narrower code that InitInfo has left, so after a failed load the last error is
    // kErrorLoadingFailed.
    if (!loaded) ReportError(m_lLastJPError = kErrorLoadingFailed);
    m_bGettingData = false;
    return loaded;
}

bool JPServer::InitInfo()
{
    if (!ReadXMLData()) return false;
    ReadServerLists();
    // Language and scope must be set before CreateControlInfo, which hands both to each model and
    // chooses the description's encoding by the scope.
    m_Language = GetLanguageFromLocale(m_pSDMData->m_strLocale);
    LibraryServices::Get().InitLanguage(m_Language);
    m_Scope = GetControllerScopeFromSDMScope(m_pSDMData->m_strControlScope);
    if (IsServerFeatureSupported(L"MAXCOPIES"))
        m_lMaxCopies = GetFeatureNumber(L"MAXCOPIES").value_or(m_lMaxCopies);

    if (!CreateControlInfo()) {
        ReportError(m_lLastJPError = kErrorNoModel);
        return false;
    }
    if (!m_bClosing) SetSDMUIData();
    // InitController fails only when the server is closing. That ends the loop but not the load:
    // the models exist, so the answer is still true.
    for (Controller& controller : m_szControllers)
        if (!InitController(*controller.model, controller.device)) break;
    return true;
}

bool JPServer::ReadXMLData()
{
    SDMText text;
    m_table->Call(Slot::GetServerData, text.Out());
    if (!text) return false;
    const std::wstring_view document = text.get();
    // Searching backwards from position 0 can match only at the start, so this tests for the
    // prefix without scanning the document.
    if (document.rfind(kDemo, 0) != 0) return CSDMDataXMLReader(*m_pSDMData).ReadXML(text.get());
    MakeDemoServer(text.get() + std::wcslen(kDemo), *m_pSDMData);
    return true;
}

// ---------------------------------------------------------------------- Building models

bool JPServer::CreateControlInfo()
{
    m_szControllers.clear();
    // One failure ends the loop, so on success a model's position equals its device number.
    // GetModel and StartUISession index by that. PCL descriptions get no shared model here.
    for (int dev = 0; dev < static_cast<int>(m_pSDMData->m_vecPPDLocations.size()); ++dev) {
        std::unique_ptr<QZControlInfo> model = CreateController(dev);
        if (!model) {
            m_lLastJPError = kErrorModelNotLoaded;
            return false;
        }
        m_szControllers.push_back({std::move(model), dev});
    }
    return !m_szControllers.empty();
}

std::unique_ptr<QZControlInfo> JPServer::CreateController(int dev)
{
    const bool connected = !GetDataSourceName().empty();
    auto model = std::make_unique<QZControlInfo>(connected && !IsServerFeatureSupported(L"PPD_NO_CONVERSION"),
                                                 connected, m_Scope, PDL_POSTSCRIPT, m_Language,
                                                 IsServerFeatureSupported(L"MakeReady"));
    model->m_paperCatalogKind = m_pSDMData->m_bPCFamilySupported;
    if (!LoadDescription(*model, dev)) return nullptr;

    // This order matters: the description is loaded first, then the server's values are set, then
    // the controls are made. m_strPCDisplayStr, used further down, is also set in this call.
    SetServerValues(*model, dev);
    model->InitDuplicateControls();
    model->InitControls(m_Scope);

    SetOEMEncryptionKeys(*model, dev);
    String substrateSizes;
    // The server is asked only if the model does not use a size catalog already; either the
    // attribute with exactly "ON" or the feature turns it on.
    if (!model->m_sizeCatalogInUse) {
        GetServerValueFromAttrKey(dev, L"USER_DEFINED_SUBSTRATESIZE", substrateSizes);
        model->m_sizeCatalogInUse =
            substrateSizes == L"ON" || IsServerFeatureSupported(L"USER_DEFINED_PAGESIZE");
    }
    if (const auto keys = GetServerValueFromDict(dev, L"OUTPUT_PAPER_SIZE_KEYS"))
        model->m_outputPaperSizeKeys = *keys;
    // Runs for each model built, private ones included, so the table may get the same callback and
    // handle more than once.
    if (model->IsShowPrinterStatusUI() && !m_table->IsOwn())
        m_table->Call(Slot::RegisterDeviceStatusCallback, LibraryServices::Get().GetDeviceStatusCallback(),
                      m_hServer);
    model->SetQZPCMIDControlName(m_strPCDisplayStr);
    model->InitCustomizationXml();
    return model;
}

bool JPServer::LoadDescription(QZControlInfo& model, int dev) const
{
    const std::unique_ptr<wxMBConv> encoding =
        m_Scope != SCOPE_DRIVER && IsUtf8PpdSupported()
            ? StrFmt::GetConverter(wxFONTENCODING_UTF8)
            : GetCSConvFromLocaleAndScope(m_pSDMData->m_strLocale, m_Scope);
    // A negative result means failure; 0 still counts as loaded.
    return model.LoadFile(GetFileFromDevIndex(dev), *encoding) >= 0;
}

String JPServer::GetFileFromDevIndex(int dev) const
{
    const Strings& postscript = m_pSDMData->m_vecPPDLocations;
    const Strings& pcl = m_pSDMData->m_vecPDDLocations;
    const auto index = static_cast<size_t>(dev);
    // With two PostScript descriptions and one for PCL, devices 0 and 1 take their own, device 2
    // takes the PCL one, and device 3 falls back to it as well.
    if (index < postscript.size()) return postscript[index];
    if (pcl.empty()) return {};
    // The server mostly gives one for all printers.
    const size_t device = index - postscript.size();
    return device < pcl.size() && !pcl[device].empty() ? pcl[device] : pcl.front();
}

/// What the model must know before it makes its records.
void JPServer::SetServerValues(QZControlInfo& model, int dev)
{
    if (!m_bClosing) {
        // Version 0 leaves the model's own version in place.
        if (const int version = GetServerBookletMakerVersion()) model.m_iBMVersion = version;
        model.m_bServerPDFSupport = IsServerPDFTabSupported();
        model.m_bEngineKickout = IsEngineKickout();
    }
    // A driver takes the page size from the program that prints, in each session anew.
    QZControl* pageSize = model.FindQZControlFromKeyword(Key::PageSize);
    if (m_Scope == SCOPE_DRIVER && pageSize) pageSize->m_enabled = pageSize->m_defaultEnabled = false;
    model.SetMaxNumCopies(m_lMaxCopies);
    constexpr wchar_t kCustomSizes[] = L"AllowCustomSizeWithPaperCatalog";
    // The flag belongs to the whole server, not to the model: a device without the entry leaves it
    // as it was, while an entry that is off clears it.
    if (GetServerValueFromDict(dev, kCustomSizes))
        m_bAllowCustomSizeWithPC = IsDictionaryFlagOn(dev, kCustomSizes);
    String catalogName;
    if (GetServerValueFromAttrKey(dev, L"PaperCatalogDisplayStr", catalogName))
        m_strPCDisplayStr = catalogName;
    SetClearInk(model, dev);

    model.InitDynShowSplOptKeysfromPPD();
    Strings keys;
    model.GetDynamicControlServerKey(keys);
    // A key that the server does not know is stored as "0", so each requested key has a pair.
    for (const String& key : keys)
        model.m_dynamicServerValues.emplace_back(key, GetServerValueFromDict(dev, key).value_or(L"0"));
    model.m_whiteFirstOptimizer = isSetOptimizerShowOn(dev);
}

void JPServer::SetOEMEncryptionKeys(QZControlInfo& model, int dev) const
{
    if (!model.IsOEMUseJPEncryptRequired()) return;
    // Bound by reference, so the assignments write into the model; a missing entry leaves that
    // text empty.
    auto& [key, iv] = model.m_encryptionTexts;
    key = GetServerValueFromDict(dev, L"QZOEMEncryptKey_Algo").value_or(String());
    iv = GetServerValueFromDict(dev, L"QZOEMEncryptKey_Algo_Extra").value_or(String());
}

/// A new model gets all the data at once, so that it is whole even if no refresh ever succeeds.
bool JPServer::InitController(QZControlInfo& model, int dev)
{
    if (m_bClosing) return false;
    const bool hasServerOptions = model.m_bBidi && model.m_qzPDL != PDL_PCL;
    if (hasServerOptions) SetOutsideOptions(model, dev);
    UpdateServerDynamicData(model, dev, true);
    // Asked again because closing may begin during the update. LendPrivateModel discards its model
    // on this answer.
    if (m_bClosing) return false;
    if (hasServerOptions && model.IsMixedMediaTabEnabled()) SetTabFonts();
    return true;
}

// ---------------------------------------------------------------------- Lending models

QZControlInfo* JPServer::StartUISession(int dev)
{
    if (m_Scope == SCOPE_DRIVER) dev = 0;
    // Devices beyond the shared models are served only if a PCL job names that index, and then
    // each session gets a model of its own.
    if (!GetModel(dev)) {
        const bool forPCL = std::any_of(GetJobs().begin(), GetJobs().end(), [dev](const auto& job) {
            return job->m_bPCLJob && job->m_iDevIndex == dev;
        });
        return forPCL ? LendPrivateModel(dev) : nullptr;
    }
    Controller& shared = m_szControllers[dev];
    if (shared.lent) return LendPrivateModel(dev);
    shared.lent = true;
    RestrictModel(*shared.model);
    return shared.model.get();
}

QZControlInfo* JPServer::LendPrivateModel(int dev)
{
    std::unique_ptr<QZControlInfo> created = CreateController(dev);
    if (!created) return nullptr;
    // Refers to the model itself, not to the pointer that is moved next, so it stays valid when
    // the vector grows.
    QZControlInfo& model = *created;
    m_szPrivateControllers.push_back({std::move(created), dev, true});
    if (!InitController(model, dev)) {
        m_szPrivateControllers.pop_back();
        return nullptr;
    }
    RestrictModel(model);
    return &model;
}

void JPServer::EndUISession(QZControlInfo* model)
{
    Controller* controller = FindController(model);
    if (!controller) return;
    // A private model can have the same device number as a shared one, so the addresses are
    // compared. For a PCL device GetModel gives null, which leads to the private branch.
    if (model == GetModel(controller->device)) {
        controller->lent = false;
        model->Reset();
    } else {
        // The controller's distance from the start of the vector is its index. Erasing it destroys
        // the model, so the caller's pointer is dead afterwards.
        m_szPrivateControllers.erase(m_szPrivateControllers.begin() +
                                     (controller - m_szPrivateControllers.data()));
    }
}

JPServer::Controller* JPServer::FindController(const QZControlInfo* model)
{
    for (auto* controllers : {&m_szControllers, &m_szPrivateControllers})
        for (Controller& controller : *controllers)
            if (controller.model.get() == model) return &controller;
    return nullptr;
}

QZControlInfo* JPServer::GetModel(int dev) const
{
    // The cast turns a negative device into a huge number, so one comparison rejects both ends.
    return static_cast<size_t>(dev) < m_szControllers.size() ? m_szControllers[dev].model.get() : nullptr;
}

// ---------------------------------------------------------------------- Questions

String JPServer::GetDataSourceName() const
{
    return m_bClosing ? String() : m_pSDMData->m_strServer;
}

int JPServer::GetValidDevIndex(int dev) const
{
    const int devices = static_cast<int>(m_pSDMData->m_vecDevices.size());
    const int printers = static_cast<int>(m_pSDMData->m_vecPPDLocations.size());
    // With two printers and two devices, index 3 is the PCL side of device 1, while index 5 gives
    // 3 and falls back to 0. Without devices the answer is also 0, so callers must check for an
    // empty list first.
    const int device = dev < printers ? dev : dev - printers;
    return device >= 0 && device < devices ? device : 0;
}

const KeyValues& JPServer::GetServerDefaults(int dev) const
{
    // Static, because a reference to it is returned.
    static const KeyValues none;
    auto found = m_defaults.find(dev);
    if (found == m_defaults.end()) found = m_defaults.find(0);
    return found == m_defaults.end() ? none : found->second;
}

String JPServer::GetKeyServerDefault(const String& keyword, int dev) const
{
    return StrUtl::GetValue(GetServerDefaults(dev), keyword);
}

void JPServer::UpdateDefaultUnit(int dev, const KeyValue& pair)
{
    // Falls back to device 0 as GetServerDefaults does, so the change lands in the set that is
    // read for this device.
    StrUtl::SetValue(m_defaults[m_defaults.count(dev) ? dev : 0], pair);
}

KeyValues JPServer::GetInstallableOptions(int dev) const
{
    const auto& devices = m_pSDMData->m_vecDevices;
    return devices.empty() ? KeyValues() : devices[GetValidDevIndex(dev)].m_vecInstalledOptions;
}

int JPServer::GetBookletMakerVersion() const
{
    int version = 0;
    for (const Controller& controller : m_szControllers)
        version = std::max(version, controller.model->m_iBMVersion);
    return version;
}

// ---------------------------------------------------------------------- The C boundary

void JPServer::GetKeyValueSet(const SDMKeyValueList* list, KeyValues& out)
{
    StrUtl::AppendSets(ToKeyValues(list), out, false);
}

void JPServer::GetKeyValueList(const KeyValues& in, SDMKeyValueList** out)
{
    // Ownership passes to the caller; without `out` no list is made.
    if (out) *out = MakeSDMList(in).release();
}

wchar_t* JPServer::GetSDMString(const wxString& text)
{
    return MakeSDMText(text).release();
}
