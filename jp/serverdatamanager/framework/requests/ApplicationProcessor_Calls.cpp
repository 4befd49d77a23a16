// The calls that block: each checks the state of the data source and runs the link on the caller's thread.
#include "ApplicationProcessor.h"
#include "jp/core/Lists.h"
#include "jp/serverdatamanager/framework/data/DataMgr.h"
#include "jp/serverdatamanager/framework/link/CComm_Lumetra.h"

namespace vyx_ap_internal_framework
{
using Link = CComm_Lumetra;

template <class Call, class... Arguments>
long CApplicationProcessor::ToLink(Call call, const String& server, Arguments&&... arguments) const
{
    return m_pComm ? std::invoke(call, *m_pComm, server, std::forward<Arguments>(arguments)...)
                   : kNotInitialized;
}

template <class Call, class... Arguments>
long CApplicationProcessor::ToServer(Call call, const String& server, Arguments&&... arguments) const
{
    if (!IsDataSurceConnected(server)) return kDataSourceNotFound;
    return ToLink(call, server, std::forward<Arguments>(arguments)...);
}

template <class Call, class... Arguments>
long CApplicationProcessor::ToCatalog(Call call, const String& server, Arguments&&... arguments) const
{
    if (!IsDataSurceConnected(server)) return kDataSourceNotFound;
    const bool hasCatalog = IsServerFeatureSupported(server, L"PRODUCTION1_PAPER_CATALOG") ||
                            IsServerFeatureSupported(server, L"NONPPP_PAPER_CATALOG");
    return hasCatalog ? ToLink(call, server, std::forward<Arguments>(arguments)...) : kSuccess;
}

long CApplicationProcessor::GetDeviceName(const String& server, int device, String& name) const
{
    if (!m_pComm) return kNotInitialized;
    return IsDataSurceConnected(server) ? m_pData->GetDeviceName(server, device, name) : kDataSourceNotFound;
}

/// The color service files its toners under their English names.
long CApplicationProcessor::GetTonerProperty(const String& server, int device, const String& toner,
                                             String& property) const
{
    String name;
    if (const long result = GetDeviceName(server, device, name)) return result;
    const long result =
        m_pComm->GetDisplayStringWithContextFastExWithEngLocale(server, device, {}, toner, name);
    property = L"SPECIALTYTONERS." + name;
    return result;
}

// ---- Events ----

long CApplicationProcessor::BlockRegisterForServerEvents(
    const String& server, std::function<void(const LumetraServerEvent&)> callback, EventToken& token)
{
    return ToServer(&Link::BlockRegisterForServerEvents, server, std::move(callback), token);
}

long CApplicationProcessor::BlockRegisterForDeviceEvents(
    const String& server, std::function<void(const LumetraDeviceEvent&)> callback, EventToken& token)
{
    return ToServer(&Link::BlockRegisterForDeviceEvents, server, std::move(callback), token);
}

long CApplicationProcessor::BlockRegisterForUtilityEvents(
    const String& server, std::function<void(const LumetraUtilityEvent&)> callback, EventToken& token)
{
    return ToServer(&Link::BlockRegisterForUtilityEvents, server, std::move(callback), token);
}

long CApplicationProcessor::BlockRegisterForServerDisconnectEvents(const String& server,
                                                                   std::function<void()> callback,
                                                                   EventToken& token)
{
    return ToServer(&Link::BlockRegisterForServerDisconnectEvents, server, std::move(callback), token);
}

long CApplicationProcessor::BlockStartTesselEvent(const String& server,
                                                  std::function<void(const LumetraJobEvent&)> callback,
                                                  EventToken& token)
{
    return ToServer(&Link::BlockStartTesselEvent, server, std::move(callback), token);
}

// ---- The server and its devices ----

long CApplicationProcessor::BlockGetServerDiskSpaceInfo(const String& server, long long& totalBytes,
                                                        long long& freeBytes)
{
    return ToServer(&Link::GetServerDiskSpaceInfo, server, totalBytes, freeBytes);
}

long CApplicationProcessor::BlockGetVYXEngineKickout(const String& server, String& text)
{
    return ToLink(&Link::BlockGetVYXEngineKickout, server, text);
}

long CApplicationProcessor::BlockGetVYXServerNum(const String& server, String& text)
{
    return ToLink(&Link::BlockGetVYXServerNum, server, text);
}

long CApplicationProcessor::BlockGetVYXSystemVersion(const String& server, String& text)
{
    return ToLink(&Link::BlockGetVYXSystemVersion, server, text);
}

long CApplicationProcessor::GetValueFromSysConfig(const String& server, const String& name, String& value)
{
    return ToServer(&Link::BlockGetValueFromSysConfig, server, name, value);
}

long CApplicationProcessor::BlockGetDeviceCount(const String& server, int& count)
{
    return ToLink(&Link::BlockGetDeviceCount, server, count);
}

long CApplicationProcessor::BlockGetDeviceMMSupportLevel(const String& server, int device, long& level)
{
    return ToLink(&Link::BlockGetDeviceMMSupportLevel, server, device, level);
}

long CApplicationProcessor::BlockGetDeviceCurrentEvents(const String& server, int device, String& status,
                                                        String& error)
{
    return ToServer(&Link::BlockGetDeviceCurrentEvents, server, device, status, error);
}

long CApplicationProcessor::BlockGetDeviceMailBoxNames(const String& server, int device, KeyValues& boxes)
{
    return ToServer(&Link::BlockGetDeviceMailBoxNames, server, device, boxes);
}

long CApplicationProcessor::BlockGetDeviceProfileNamesList(const String& server, Strings& names, int device)
{
    return ToServer(&Link::BlockGetDeviceProfileNamesList, server, names, device);
}

long CApplicationProcessor::BlockGetFontList(const String& server, enumFlagFontFormat format)
{
    return ToLink(&Link::BlockGetFontList, server, format);
}

long CApplicationProcessor::GetFonts(const String& server, FontLists& fonts)
{
    return IsDataSurceConnected(server) ? m_pData->GetFonts(server, fonts) : kDataSourceNotFound;
}

// ---- Display strings ----

long CApplicationProcessor::BlockGetServerDefaultLocale(const String& server, String& locale)
{
    return ToServer(&Link::BlockGetServerDefaultLocale, server, locale);
}

long CApplicationProcessor::GetDisplayStringFast(const String& server, const String& key, String& text)
{
    return ToLink(&Link::GetDisplayStringFast, server, key, text);
}

long CApplicationProcessor::GetDisplayStringWithContextFast(const String& server, const String& context,
                                                            const String& key, String& text)
{
    return ToLink(&Link::GetDisplayStringWithContextFast, server, context, key, text);
}

long CApplicationProcessor::GetDisplayStringWithContextFastEx(const String& server, int device,
                                                              const String& context, const String& key,
                                                              String& text)
{
    return ToLink(&Link::GetDisplayStringWithContextFastEx, server, device, context, key, text);
}

long CApplicationProcessor::GetDisplayStringWithContextFastExWithEngLocale(const String& server, int device,
                                                                           const String& context,
                                                                           const String& key, String& text)
{
    return ToLink(&Link::GetDisplayStringWithContextFastExWithEngLocale, server, device, context, key, text);
}

long CApplicationProcessor::GetDisplayStringsWithContextFast(const String& server, int device,
                                                             const Strings& contexts, const Strings& keys,
                                                             Strings& texts)
{
    return ToLink(&Link::GetDisplayStringsWithContextFast, server, device, contexts, keys, texts);
}

long CApplicationProcessor::GetUTF8DisplayStringWithContextFast(const String& server, int device,
                                                                const String& context, const String& key,
                                                                String& text)
{
    return ToLink(&Link::GetUTF8DisplayStringWithContextFast, server, device, context, key, text);
}

long CApplicationProcessor::GetUTF8TranslationFromServer(const String& server, int device,
                                                         const String& context, const String& key,
                                                         String& text)
{
    if (!key.empty()) return ToLink(&Link::GetUTF8TranslationFromServer, server, device, context, key, text);
    text.clear();
    return kSuccess;
}

// ---- Keys, options and defaults ----

long CApplicationProcessor::BlockGetKeysOptionsOutsidePPD(const String& server, CDataDeviceKeys& keys,
                                                          bool updateOnly)
{
    return ToServer(&Link::BlockGetKeysOptionsOutsidePPD, server, keys, updateOnly);
}

long CApplicationProcessor::BlockGetKeysDefaultValues(const String& server,
                                                      CDataDeviceKeysDefaultValues& defaults)
{
    return ToServer(&Link::BlockGetKeysDefaultValues, server, defaults);
}

long CApplicationProcessor::BlockGetKeysWithFlags(const String& server, const CDataDeviceKeys& keys,
                                                  Strings& names)
{
    return ToServer(&Link::BlockGetKeysWithFlags, server, keys, names);
}

long CApplicationProcessor::BlockGetGetAttrKeyValues(const String& server, const String& key,
                                                     KeyValues& options)
{
    return ToServer(&Link::BlockGetGetAttrKeyValues, server, key, options);
}

long CApplicationProcessor::BlockGetAttributeValues(const String& server, int device, const String& key,
                                                    Strings& values)
{
    return ToServer(&Link::BlockGetAttributeValues, server, device, key, values);
}

long CApplicationProcessor::BlockGetAttributeValuesEx(const String& server, int device, const String& key,
                                                      Strings& values, std::vector<int>& flags)
{
    return ToServer(&Link::BlockGetAttributeValuesEx, server, device, key, values, flags);
}

long CApplicationProcessor::BlockUpdateDefaultOptions(const String& server, int device, KeyMap& options)
{
    return ToLink(&Link::BlockUpdateDefaultOptions, server, device, options);
}

long CApplicationProcessor::GetAPPEServerDefault(const String& server, int device, bool& enabled)
{
    return ToServer(&Link::GetAPPEServerDefault, server, device, enabled);
}

long CApplicationProcessor::GetServerValueFromDict(const String& server, int device, String& value,
                                                   const String& key)
{
    return ToServer(&Link::GetServerValueFromDict, server, device, value, key);
}

long CApplicationProcessor::BlockGetSizeCatalogOptions(const String& server, int device, const String& key,
                                                       std::map<String, KeyValues>& catalog)
{
    return ToServer(&Link::BlockGetSizeCatalogOptions, server, device, key, catalog);
}

// ---- Jobs ----

long CApplicationProcessor::BlockGetJobList(const String& server, Strings& jobs)
{
    return ToServer(&Link::BlockGetJobList, server, jobs);
}

long CApplicationProcessor::BlockGetJobAttribute(const String& server, const String& job, const String& key,
                                                 String& value)
{
    return ToServer(&Link::BlockGetJobAttribute, server, job, key, value);
}

long CApplicationProcessor::GetJobAttribute(const String& server, const String& job, const String& key,
                                            String& value)
{
    value.clear();
    const long result = BlockGetJobAttribute(server, job, key, value);
    if (result == kSuccess) return value.empty() ? kJobAttributeNotFound : kSuccess;
    if (result != LUMETRA_NOT_FOUND) return result;

    // The server does not say which of the two it has not found.
    Strings jobs;
    if (const long listed = BlockGetJobList(server, jobs)) return listed;
    return !Has(jobs, job) ? kJobNotFound : kJobAttributeNotFound;
}

long CApplicationProcessor::BlockGetJobAttributes(const String& server, const String& job,
                                                  KeyValues& attributes)
{
    return ToServer(&Link::BlockGetJobAttributes, server, job, attributes);
}

long CApplicationProcessor::BlockSetJobAttributes(const String& server, const String& job,
                                                  const KeyValues& attributes)
{
    return ToServer(&Link::BlockSetJobAttributes, server, job, attributes);
}

long CApplicationProcessor::BlockSetJobProperties(const String& server, const String& job,
                                                  const KeyValues& settings)
{
    return ToLink(&Link::BlockSetJobProperties, server, job, settings);
}

long CApplicationProcessor::BlockRemoveMixedMediaAttributes(const String& server, const String& job)
{
    return ToServer(&Link::BlockRemoveMixedMediaAttributes, server, job);
}

long CApplicationProcessor::BlockUnarchiveJob(const String& server, const String& job, String& newJob)
{
    return ToServer(&Link::BlockUnarchiveJob, server, job, newJob);
}

long CApplicationProcessor::BlockPerformPressQueueJobAction(const String& server, const String& job,
                                                            bool first, bool second)
{
    return ToServer(&Link::BlockPerformPressQueueJobAction, server, job, first, second);
}

long CApplicationProcessor::BlockGetPQMId(const String& server, const String& job, int& id)
{
    return ToServer(&Link::BlockGetPQMId, server, job, id);
}

long CApplicationProcessor::BlockDownloadJob(const String& server, const String& file, const String& name,
                                             const String& queue, String& job)
{
    return ToLink(&Link::BlockDownloadJob, server, file, name, queue, job);
}

long CApplicationProcessor::BlockGetTesselNames(const String& server, TesselMasters& masters)
{
    return ToServer(&Link::BlockGetTesselNames, server, masters);
}

long CApplicationProcessor::GetJobProperties(const String& server, const String& job, KeyValues& properties)
{
    int device = -1;
    String language;
    return m_pData->GetJobs().GetJobProperties(server, job, properties, device, language);
}

long CApplicationProcessor::GetJobProperties(const String& server, const String& job, String& descriptionFile,
                                             KeyValues& properties)
{
    int device = -1;
    String language = L"postscript";
    if (const long result = m_pData->GetJobs().GetJobProperties(server, job, properties, device, language))
        return result;
    device = std::max(device, 0);
    const bool pcl = language == L"pcl";

    String path;
    if (const long result =
            m_pData->GetFilePath(server, L"ppd" + StrFmt::GetTxt(device) + (pcl ? L".pdd" : L".ppd"), path))
        return result;
    const long result =
        GetPPDFile(server, {Utf8(path), device, pcl ? "pcl" : "PPD", Utf8(GetLocale(server))}, true);
    if (result == kSuccess) descriptionFile = path;
    return result;
}

// ---- Files and previews ----

long CApplicationProcessor::BlockCopyFile(const String& server, const String& from, const String& to,
                                          bool upload)
{
    return ToLink(&Link::BlockCopyFile, server, from, to, upload);
}

long CApplicationProcessor::BlockDeleteFile(const String& server, const String& path)
{
    return ToLink(&Link::BlockDeleteFile, server, path);
}

long CApplicationProcessor::BlockGetPreviewPagesCount(const String& server, const String& job, long& count)
{
    return ToServer(&Link::BlockGetPreviewPagesCount, server, job, count);
}

long CApplicationProcessor::BlockGetPreviewPagesCountEx(const String& server, const String& job, long& count)
{
    return ToServer(&Link::BlockGetPreviewPagesCountEx, server, job, count);
}

long CApplicationProcessor::BlockDoesPreviewPageThumbnailPNGExist(const String& server, const String& job,
                                                                  long page)
{
    return ToServer(&Link::BlockDoesPreviewPageThumbnailPNGExist, server, job, page);
}

long CApplicationProcessor::BlockGetPreviewPageThumbnailPNG(const String& server, const String& job,
                                                            long page, String& file, int& rotation)
{
    if (!IsDataSurceConnected(server)) return kDataSourceNotFound;
    if (file.empty()) {
        // Jobs of different servers may have the same id.
        if (const long result =
                m_pData->GetFilePath(server, job + L"_" + StrFmt::GetTxt(page) + L".jpg", file))
            return result;
    }
    return m_pComm->BlockGetPreviewPageThumbnailPNG(server, job, page, file, rotation);
}

long CApplicationProcessor::BlockDeletePageDataFiles(const String& server, const String& job)
{
    return ToServer(&Link::BlockDeletePageDataFiles, server, job);
}

// ---- Presets, queues and virtual printers ----

long CApplicationProcessor::BlockGetServerPresetNamesList(const String& server, Strings& names, int device)
{
    return ToServer(&Link::BlockGetServerPresetNamesList, server, names, device);
}

long CApplicationProcessor::BlockGetServerPresetDataByName(const String& server, const String& preset,
                                                           KeyValues& jobSettings, KeyValues& imposeSettings,
                                                           KeyValues& attributes)
{
    return ToServer(&Link::BlockGetServerPresetDataByName, server, preset, jobSettings, imposeSettings,
                    attributes);
}

long CApplicationProcessor::BlockGetServerPresetLockedDataByName(
    const String& server, const String& preset, KeyValues& jobSettings, KeyValues& lockedJobSettings,
    KeyValues& imposeSettings, KeyValues& lockedImposeSettings, KeyValues& attributes)
{
    return ToServer(&Link::BlockGetServerPresetLockedDataByName, server, preset, jobSettings,
                    lockedJobSettings, imposeSettings, lockedImposeSettings, attributes);
}

long CApplicationProcessor::BlockGetServerPresetImposeTemplate(const String& server, const String& preset,
                                                               const String& file)
{
    return ToServer(&Link::BlockGetServerPresetImposeTemplate, server, preset, file);
}

long CApplicationProcessor::BlockAddServerPreset(const String& server, const String& preset,
                                                 const KeyValues& settings, int device)
{
    return ToServer(&Link::BlockAddServerPreset, server, preset, settings, device);
}

long CApplicationProcessor::BlockUploadImposeTemplate(const String& server, const String& preset,
                                                      const String& file)
{
    return ToServer(&Link::BlockUploadImposeTemplate, server, preset, file);
}

long CApplicationProcessor::BlockGetQueueAttributes(const String& server, const String& queue, KeyValues& all,
                                                    KeyValues& locked)
{
    return ToServer(&Link::BlockGetQueueAttributes, server, queue, all, locked);
}

long CApplicationProcessor::BlockGetDataVirtualPrinters(const String& server,
                                                        std::vector<CDataVirtualPrinter>& printers,
                                                        const String& name, bool lockedOnly)
{
    return ToServer(&Link::BlockGetDataVirtualPrinters, server, printers, name, lockedOnly);
}

long CApplicationProcessor::GetVirtualPrinterData(const String& server, const String& name,
                                                  KeyValues& templates,
                                                  std::vector<CDataVirtualPrinter>& printers, bool lockedOnly)
{
    if (const long result = BlockGetDataVirtualPrinters(server, printers, name, lockedOnly)) return result;
    for (const CDataVirtualPrinter& printer : printers) {
        const String path = printer.GetServerImposeTemplatePath();
        if (printer.GetName() == name && printer.IsImposeTemplateInUse() && !path.empty())
            templates.emplace_back(printer.GetImposeTemplateDisplayName(), path);
    }
    return kSuccess;
}

long CApplicationProcessor::GetVirtualPrinterInfo(const String& server, const String& name,
                                                  KeyValues& properties, KeyValues& templates,
                                                  bool lockedOnly)
{
    if (name.empty()) return kSuccess;  // the server would give all of them
    std::vector<CDataVirtualPrinter> printers;
    if (const long result = GetVirtualPrinterData(server, name, templates, printers, lockedOnly))
        return result;
    for (const CDataVirtualPrinter& printer : printers)
        for (const auto& [key, value] : printer.GetProperties())
            properties.emplace_back(key, value);
    return kSuccess;
}

long CApplicationProcessor::GetVirtualPrinterImposeTemplate(const String& server, const String& name,
                                                            KeyValues& templates)
{
    KeyValues properties;
    return GetVirtualPrinterInfo(server, name, properties, templates, false);
}

// ---- Job templates ----

long CApplicationProcessor::BlockGetDeviceJEJobTemplates(const String& server, KeyValues& templates)
{
    return ToServer(&Link::BlockGetDeviceJEJobTemplates, server, templates);
}

long CApplicationProcessor::BlockGetJEJobTemplateAttributes(const String& server, const String& name,
                                                            KeyValues& attributes)
{
    return ToServer(&Link::BlockGetJEJobTemplateAttributes, server, name, attributes);
}

long CApplicationProcessor::BlockGetFilteredJETemplate(const String& server, const String& job,
                                                       KeyValues& templates)
{
    return ToServer(&Link::BlockGetFilteredJETemplate, server, job, templates);
}

long CApplicationProcessor::BlockGetJobType(const String& server, const String& job, int& type)
{
    return ToServer(&Link::BlockGetJobType, server, job, type);
}

long CApplicationProcessor::BlockApplyJEJobsTemplate(const String& server, const Strings& jobs, long value,
                                                     long workflow, bool flag)
{
    return ToServer(&Link::BlockApplyJEJobsTemplate, server, jobs, value, workflow, flag);
}

// ---- Users ----

long CApplicationProcessor::ValidateServerUserAuth(const String& server, const String& user,
                                                   const String& password)
{
    return ToServer(&Link::ValidateServerUserAuth, server, user, password);
}

long CApplicationProcessor::BlockGetServerUserPrintRights(const String& server, const String& user,
                                                          long& rights)
{
    return ToServer(&Link::BlockGetServerUserPrintRights, server, user, rights);
}

long CApplicationProcessor::BlockGetLumetraUserNamePwd(const String& server, String& user, String& password)
{
    return ToServer(&Link::BlockGetLumetraUserNamePwd, server, user, password);
}

long CApplicationProcessor::GetLDAPDefaults(const String& server, KeyValues& settings)
{
    return ToServer(&Link::GetLDAPDefaults, server, settings);
}

String CApplicationProcessor::GetLDAPName(const String& user, const String& domain)
{
    return Link::GetLDAPName(user, domain);
}

// ---- Paper catalog and trays ----

long CApplicationProcessor::BlockGetPCVersion(const String& server, String& version)
{
    return ToCatalog(&Link::BlockGetPCVersion, server, version);
}

long CApplicationProcessor::BlockGetPCChecksum(const String& server, int& checksum)
{
    return ToCatalog(&Link::BlockGetPCChecksum, server, checksum);
}

long CApplicationProcessor::BlockGetPCData(const String& server, PCDataMap& catalog, KeyValues& columns)
{
    return ToCatalog(&Link::BlockGetPCData, server, catalog, columns);
}

long CApplicationProcessor::BlockGetPCFamilyData(const String& server, PCDataMap& catalog, KeyValues& columns)
{
    return ToCatalog(&Link::BlockGetPCFamilyData, server, catalog, columns);
}

long CApplicationProcessor::BlockGetFullPCData(const String& server, PCDataMap& catalog, KeyValues& columns)
{
    return ToCatalog(&Link::BlockGetFullPCData, server, catalog, columns);
}

long CApplicationProcessor::BlockGetFullPCFamilyData(const String& server, PCDataMap& catalog,
                                                     KeyValues& columns)
{
    return ToCatalog(&Link::BlockGetFullPCFamilyData, server, catalog, columns);
}

long CApplicationProcessor::BlockGetPCOptPaperEnabled(const String& server, bool& enabled)
{
    return ToLink(&Link::BlockGetPCOptPaperEnabled, server, enabled);
}

long CApplicationProcessor::BlockGetAllPCTrayInfo(const String& server, TrayMap& trays)
{
    return ToServer(&Link::BlockGetAllPCTrayInfo, server, trays);
}

// ---- Color ----

long CApplicationProcessor::BlockGetHuevantKeys(const String& server, CDataDeviceKeys& keys,
                                                CDataDeviceKeysDefaultValues* defaults)
{
    return ToServer(&Link::BlockGetHuevantKeys, server, keys, defaults);
}

long CApplicationProcessor::BlockGetDynamicKeysOptions(const String& server, CDataDeviceKeys& keys,
                                                       CDataDeviceKeysDefaultValues* defaults)
{
    return ToServer(&Link::BlockGetDynamicKeysOptions, server, keys, defaults);
}

long CApplicationProcessor::BlockGetColorKeysFactoryDefaultValues(const String& server, int device,
                                                                  KeyValues& defaults)
{
    return ToServer(&Link::BlockGetColorKeysFactoryDefaultValues, server, device, defaults);
}

long CApplicationProcessor::GetSoftCalibrationValue(const String& server, int device, String& value,
                                                    const String& key)
{
    return ToServer(&Link::GetSoftCalibrationValue, server, device, value, key);
}

long CApplicationProcessor::GetColorProperty(const String& server, const String& name, String& value)
{
    return ToServer(&Link::GetColorProperty, server, name, value);
}

long CApplicationProcessor::BlockGetNColorOptions(const String& server, KeyValues& options)
{
    return ToServer(&Link::BlockGetNColorOptions, server, options, false);
}

long CApplicationProcessor::BlockGetNColorProfiles(const String& server, OutProfileMap& profiles)
{
    return ToServer(&Link::BlockGetNColorProfiles, server, profiles);
}

long CApplicationProcessor::GetOutputProfIdForSelColorant(const String& server, const String& colorant,
                                                          Strings& ids, String& current)
{
    return ToServer(&Link::GetOutputProfIdForSelColorant, server, colorant, ids, current);
}

long CApplicationProcessor::GetOutputProfIdsForDescription(const String& server, const Strings& descriptions,
                                                           KeyValues& ids)
{
    return ToServer(&Link::GetOutputProfIdsForDescription, server, descriptions, ids);
}

long CApplicationProcessor::BlockGetOutProfileIds(const String& server, const Strings& descriptions,
                                                  KeyValues& ids)
{
    return GetOutputProfIdsForDescription(server, descriptions, ids);
}

long CApplicationProcessor::BlockGetDeviceLinkProfile(const String& server, int device,
                                                      const KeyValue& source, const KeyValue& output,
                                                      String& profile)
{
    String name;
    if (const long result = GetDeviceName(server, device, name)) return result;
    return m_pComm->BlockGetDeviceLinkProfile(server, name, source, output, profile);
}

long CApplicationProcessor::BlockGetAllDeviceLinkProfiles(const String& server, int device, KeyValues& links)
{
    String name;
    if (const long result = GetDeviceName(server, device, name)) return result;
    return m_pComm->BlockGetAllDeviceLinkProfiles(server, name, links);
}

long CApplicationProcessor::GetSpecialtyTonerColor(const String& server, int device, String& color,
                                                   const String& toner)
{
    String property;
    if (const long result = GetTonerProperty(server, device, toner, property)) return result;
    if (const long result = m_pComm->GetSpecialtyTonerColor(server, color, property + L".ABBREVIATION"))
        return result;

    String letter;
    m_pComm->GetUTF8DisplayStringWithContextFast(server, device, {}, L"ABBREVIATION_" + color, letter);
    if (letter.size() == 1) color = letter;
    return kSuccess;
}

long CApplicationProcessor::GetColorWithRBGValueFromServer(const String& server, int device, Strings& values,
                                                           const String& toner)
{
    String property;
    if (const long result = GetTonerProperty(server, device, toner, property)) return result;
    return m_pComm->GetColorWithRBGValueFromServer(server, values, property + L".Dovrik.RGBVALUES");
}

long CApplicationProcessor::BlockGetCurvePreset(const String& server, std::map<String, KeyValues>& presets)
{
    if (!IsDataSurceConnected(server)) return kDataSourceNotFound;
    return IsServerFeatureSupported(server, L"CORDANE_CURVES")
               ? m_pComm->BlockGetCurvePresetNamesList(server, presets)
               : kSuccess;
}

long CApplicationProcessor::BlockGetControlBarOptions(const String& server, Strings& names, int device)
{
    return ToServer(&Link::BlockGetControlBarOptions, server, names, device);
}

long CApplicationProcessor::GetCalibration(const String& server, const String& profile, String& name,
                                           String& time)
{
    return ToServer(&Link::GetCalibration, server, profile, name, time);
}

long CApplicationProcessor::GetCalibrationEx(const String& server, const String& job, bool rendered,
                                             std::vector<Calibration>& calibrations)
{
    return ToServer(&Link::GetCalibrationEx, server, job, rendered, calibrations);
}

long CApplicationProcessor::GetNonVexonCalibrationInfo(const String& server, String& text)
{
    return ToServer(&Link::GetNonVexonCalibrationInfo, server, text);
}
}  // namespace vyx_ap_internal_framework
