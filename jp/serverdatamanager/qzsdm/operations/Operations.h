// What can be asked of a session. Those named after a slot or a function of <vyxjp/sdm.h> are described
// there.
//
// They are called through api/Entry.h, which has found the session, passed the gate and checked the pointers,
// and which converts the result and catches exceptions. The table in api/FuncList.cpp says which of this each
// one gets.
#pragma once

#include "jp/core/String.h"

#include <vyxjp/sdm.h>

class CSDMToAP;

namespace sdm
{
// ---- The record: ServerData.cpp ----

long GetServerData(CSDMToAP& session, wchar_t** document);
long GetPPDDefaults(CSDMToAP& session, unsigned long device, SDMKeyValueList* list);
long UpdateOpenUIData(CSDMToAP& session);
long UpdateOutsidePPDOptions(CSDMToAP& session, const wchar_t* name, unsigned long device, wchar_t** keys);
long GetOutsidePPDOptions(CSDMToAP& session, unsigned long device, const wchar_t* key,
                          SDMKeyValueList** options);
long UpdateTesselMasters(CSDMToAP& session, wchar_t** document);
long UpdateHuevantOptions(CSDMToAP& session, int device, wchar_t** document);

// ---- The session and its connection: Connection.cpp ----

long GetServerIp(CSDMToAP& session, wchar_t** address);
long GetServerConnectionXML(CSDMToAP& session, wchar_t** document);
long GetLumetraServerHandle(CSDMToAP& session, void** handle);
long GetServerEncoding(CSDMToAP& session, void** converter);
long GetServerFontEncoding(CSDMToAP& session, int* encoding);
long SetUserData(CSDMToAP& session, void* data);
long GetUserData(CSDMToAP& session, void** data);
long RegisterServerDataCallback(CSDMToAP& session, SDMServerDataCallback callback, void* user);
long RegisterDeviceStatusCallback(CSDMToAP& session, SDMDeviceStatusCallback callback, void* user);
long RegisterServerDisconnectCallback(CSDMToAP& session);
long DeregisterServerDisconnectCallback(CSDMToAP& session);

// ---- Users: Users.cpp ----

long ValidateUserAuthentication(CSDMToAP& session, enumSDMUserLoginType type, const wchar_t* user,
                                const wchar_t* password, long* rights);
long GetLumetraUserNamePwd(CSDMToAP& session, wchar_t** user, wchar_t** password);

// ---- Facts of the server: Queries.cpp ----

bool IsServerFeatureSupported(CSDMToAP& session, const wchar_t* feature);
bool GetServerFeatureValue(CSDMToAP& session, const wchar_t* feature, wchar_t** value);
bool IsLocalHost(CSDMToAP& session, const wchar_t* host);
/// The trays of the server can be tied to media of its paper catalog.
bool IsPCTrayAssociationSupported(CSDMToAP& session);
long GetServerInfo(CSDMToAP& session, JPSERVERINFO item, wchar_t** text);
bool GetAttributeValue(CSDMToAP& session, unsigned long device, const wchar_t* attribute, wchar_t** value);
bool GetAttributeValues(CSDMToAP& session, unsigned long device, const wchar_t* attribute, wchar_t** value,
                        wchar_t*** values, int* count);
long GetAttributeSingleAsString(CSDMToAP& session, int device, wchar_t** value, const wchar_t* key);
long GetAPPEServerDefault(CSDMToAP& session, int device, bool* enabled);
long GetServerValueFromDict(CSDMToAP& session, int device, wchar_t** value, const wchar_t* key);
long GetDynKeyServerValuesFromDict(CSDMToAP& session, unsigned long device, SDMKeyValueList** values,
                                   long* count);

// ---- The state of a device: Devices.cpp ----

long GetServerMessages(CSDMToAP& session, unsigned long device, wchar_t** first, wchar_t** second);
long GetDeviceMailBoxNames(CSDMToAP& session, unsigned long device, SDMKeyValueList** names);
long GetFontList(CSDMToAP& session, enumSDMFlagFontFormat format);
long GetFonts(CSDMToAP& session, SDMFontInfoArray** fonts);
long GetTrayInfo(CSDMToAP& session, unsigned long device, SDMTrayInfoArray** trays);
long GetTonerInfo(CSDMToAP& session, unsigned long device, SDMTonerInfoArray** toners);

// ---- HelpStrings.cpp ----

long GetLoclHelpStrings(CSDMToAP& session, unsigned long device, wchar_t** keys, wchar_t** contexts,
                        wchar_t*** texts, long* count);

// ---- Color.cpp ----

long GetDeviceLinkProfile(CSDMToAP& session, unsigned long device, const SDMKeyValue* source,
                          const SDMKeyValue* destination, wchar_t** profile);
long GetAllDeviceLinkProfiles(CSDMToAP& session, unsigned long device, SDMKeyValueList** profiles);
long GetCalibration(CSDMToAP& session, const wchar_t* name, wchar_t** first, wchar_t** second);
long GetCalibrationEx(CSDMToAP& session, const wchar_t* name, bool rendered, wchar_t*** names,
                      wchar_t*** values, long** numbers, unsigned long* count);
long GetNonVexonCalibrationInfo(CSDMToAP& session, wchar_t** text);
long GetSoftCalibrationValue(CSDMToAP& session, int device, wchar_t** value, const wchar_t* key);
long GetOutputProfIdForSelColorant(CSDMToAP& session, const wchar_t* colorant, wchar_t*** ids,
                                   unsigned long* count, wchar_t** defaultId);
long GetOutProfIdsForDescriptions(CSDMToAP& session, wchar_t** descriptions, SDMKeyValueList** ids,
                                  long* count);
long GetColorKeysFactoryDefaultValues(CSDMToAP& session, int device, SDMKeyValueList** defaults);
long GetColorProperty(CSDMToAP& session, const wchar_t* property, wchar_t** value);

// ---- The settings of a job: JobSettings.cpp ----

long GetJobProperties(CSDMToAP& session, const char* job, SDMKeyValueList** settings);
long GetJobAttributes(CSDMToAP& session, const char* job, int count, const wchar_t** keys,
                      SDMKeyValueList** out);
long GetLumetraJobAttributeValue(CSDMToAP& session, const wchar_t* job, const wchar_t* attribute,
                                 wchar_t** value);
/// An attribute that the job lacks is a failure.
long GetJobAttribute(CSDMToAP& session, const wchar_t* job, const wchar_t* attribute, wchar_t** value,
                     wchar_t** shown);
long QueryJobAttribute(CSDMToAP& session, const wchar_t* job, const wchar_t* attribute, wchar_t** value);
long PrintSave(CSDMToAP& session, const wchar_t* job, SDMKeyValueList* settings);
long SetJobProperties(CSDMToAP& session, const wchar_t* job, const KeyValues& settings);
long DeleteFile(CSDMToAP& session, const wchar_t* serverPath);
/// With `upload` from a local file to the server, else the other way.
long CopyFile(CSDMToAP& session, const wchar_t* from, const wchar_t* to, bool upload);

// ---- The jobs of the server, and their previews: Jobs.cpp ----

long GetServerJobList(CSDMToAP& session, _SDMJobDataList** jobs);
long GetPreviewPagesCount(CSDMToAP& session, const wchar_t* job, long* count);
long GetPreviewPageThumbnailPNG(CSDMToAP& session, const wchar_t* job, long page, wchar_t** path,
                                int* rotation);
long GetJobType(CSDMToAP& session, unsigned long unused, const wchar_t* job, int* type);
/// The page data of a job's variable-data master.
long DeletePageDataFiles(CSDMToAP& session, const wchar_t* job);

// ---- JobActions.cpp ----

long PerformJobAction(CSDMToAP& session, const wchar_t* job, enumSDMJobAction action, bool wait);
long PerformJobsAction(CSDMToAP& session, wchar_t** jobs, enumSDMJobAction action, bool wait, long* count);
long PrintJob(CSDMToAP& session, const wchar_t* job, bool unused);
/// Brings an archived job back, under a new id.
long UnarchiveJob(CSDMToAP& session, const wchar_t* job, wchar_t** newId);
long ApplyJEJobsTemplate(CSDMToAP& session, wchar_t** jobs, long action, long jobTemplate, long* count);
long DownloadJob(CSDMToAP& session, const KeyValues& parameters, wchar_t** newId);

// ---- Stored sets of settings: Presets.cpp ----

long GetServerPresetNamesList(CSDMToAP& session, wchar_t*** names, int* count, int device);
long GetServerPresetDataByName(CSDMToAP& session, const wchar_t* preset, SDMKeyValueList** jobSettings,
                               SDMKeyValueList** imposeSettings, SDMKeyValueList** attributes);
long GetServerPresetLockedDataByName(CSDMToAP& session, const wchar_t* preset, SDMKeyValueList** jobSettings,
                                     SDMKeyValueList** lockedJobSettings, SDMKeyValueList** imposeSettings,
                                     SDMKeyValueList** lockedImposeSettings, SDMKeyValueList** attributes);
long GetServerPresetImposeTemplate(CSDMToAP& session, const wchar_t* preset, const wchar_t* path);
long UploadImposeTemplate(CSDMToAP& session, const wchar_t* preset, const wchar_t* file);
long AddServerPreset(CSDMToAP& session, const wchar_t* preset, SDMKeyValueList* settings, int device);
long GetQueueAttributes(CSDMToAP& session, const wchar_t* queue, SDMKeyValueList** settings,
                        SDMKeyValueList** locked);
long GetHoldQueueAttributes(CSDMToAP& session, SDMKeyValueList** settings, SDMKeyValueList** locked);
long GetVirtualPrintersInfo(CSDMToAP& session, const wchar_t* printer, SDMKeyValueList** settings,
                            SDMKeyValueList** imposeTemplate);
long GetVPImposeTemplate(CSDMToAP& session, const wchar_t* printer, SDMKeyValueList** out);
long GetDeviceJEJobTemplates(CSDMToAP& session, unsigned long device, SDMKeyValueList** templates);
long GetJEJobTemplateAttributes(CSDMToAP& session, unsigned long device, const wchar_t* name,
                                SDMKeyValueList** attributes);
long FilterJEJobTemplate(CSDMToAP& session, unsigned long device, const wchar_t* filter,
                         SDMKeyValueList** templates);

// ---- Handed up to the imposition plug-in: Imposition.cpp ----

long ImposeCreateJob(CSDMToAP& session, const wchar_t* job);
long ImposeTempateOpenUI(CSDMToAP& session, void* parent, int x, int y, int* selection, const wchar_t** texts,
                         int unit);
long ImposeOpenUI(CSDMToAP& session, void* parent, int mode, int unit);
long ImposeEnumTemplates(CSDMToAP& session, const wchar_t* job, const wchar_t* logicalPrinter,
                         SDMKeyValueList** templates);
long ImposeSetTemplate(CSDMToAP& session, const wchar_t* job, const wchar_t* name);
long ImposeUploadFileToServer(CSDMToAP& session, const wchar_t* job, const wchar_t* file);
long ImposeCanModifyJob(CSDMToAP& session, const wchar_t* job);
long ImposeSetCustomTemplateFolder(CSDMToAP& session, const wchar_t* job, const wchar_t* folder);
}  // namespace sdm
