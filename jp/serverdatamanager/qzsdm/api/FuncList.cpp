#include "FuncList.h"

#include "Entry.h"
#include "jp/serverdatamanager/qzsdm/SDMHostServices.h"
#include "jp/serverdatamanager/qzsdm/memory/OwnTables.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"
#include "jp/serverdatamanager/qzsdm/operations/Operations.h"

using namespace sdm;

namespace
{
constexpr int kOldestVersion = 7;

long NothingToDo(CSDMToAP&)
{
    return SDM_OK;
}

long Free(void** block) noexcept
{
    if (!block || !*block) return SDM_ERR_ARGUMENT;
    SDMFree(std::exchange(*block, nullptr));
    return SDM_OK;
}

long IsImposeInstalled(void* owner) noexcept
{
    return Guarded([owner] { return SDMHostServices::Get().IsImposeInstalled(owner); });
}

// Slots for which servers have no answer.

long GetOEMBitMap(void*, void*, long*, long*, long*, enumBitmapType) noexcept
{
    return SDM_OK;
}

long GetVersionInfo(void*, enumVersionInfo, wchar_t** text) noexcept
{
    if (text) *text = nullptr;
    return SDM_ERR_ARGUMENT;
}

long NoList(void*, SDMKeyValueList** list) noexcept
{
    if (list) *list = nullptr;
    return SDM_ERR_ARGUMENT;
}

// A row: the first version that has the slot, its name, and its function or the rules of its entry.
#define SLOT_IS(version, name, ...) \
    if (table.nVersion >= version) table.name = __VA_ARGS__
#define SLOT(version, name, ...) SLOT_IS(version, name, Entry<sdm::name, __VA_ARGS__>::Call)

void FillSlots(SDMFuncList& table)
{
    // clang-format off
    SLOT_IS( 1, JPInitialize,                       Entry<NothingToDo, kNoGate>::Call);
    SLOT_IS( 1, JPTerminate,                        Entry<NothingToDo, kNoGate>::Call);
    SLOT_IS( 1, Free,                               Free);
    SLOT_IS( 1, GetOEMBitMap,                       GetOEMBitMap);
    SLOT_IS( 3, GetVersionInfo,                     GetVersionInfo);
    SLOT_IS(14, GetServerInfoAll,                   NoList);
    SLOT_IS(14, GetServerFeaturesAlls,              NoList);

    SLOT(    1, GetServerData,                      kUsual);
    SLOT(    1, GetPPDDefaults,                     kNoGate);
    SLOT(    1, UpdateOpenUIData,                   kNoGate);
    SLOT(    1, UpdateOutsidePPDOptions,            kUsual);
    SLOT(    1, GetOutsidePPDOptions,               kUsual);
    SLOT(    1, UpdateTesselMasters,                kNoGate | kRaw);
    SLOT(    1, UpdateHuevantOptions,               kNoGate | kRaw);

    SLOT(    1, GetLumetraServerHandle,             kClears | kRaw);
    SLOT(    1, GetServerEncoding,                  kOwnChecks | kTruth);
    SLOT(    1, RegisterServerDataCallback,         kNoGate);
    SLOT(    2, RegisterDeviceStatusCallback,       kNoGate);
    SLOT(   18, RegisterServerDisconnectCallback,   kNoGate);
    SLOT(   18, DeregisterServerDisconnectCallback, kNoGate);
    SLOT(    1, ValidateUserAuthentication,         kNoGate | kOwnChecks | kRaw, SDM_NOT_VALIDATED);
    SLOT(   24, GetLumetraUserNamePwd,              kUsual);

    SLOT(    1, IsServerFeatureSupported,           kNoGate);
    SLOT(    1, GetServerFeatureValue,              kNoGate);
    SLOT(    1, IsLocalHost,                        kNoGate | kNullTexts);
    SLOT(    1, GetServerInfo,                      kTruth);
    SLOT(   15, GetAttributeValue,                  kNullTexts);
    SLOT(   16, GetAttributeValues,                 kNullTexts | kClears);
    SLOT(   15, GetAttributeSingleAsString,         kNullTexts);
    SLOT(    3, GetAPPEServerDefault,               kRaw);
    SLOT(    6, GetServerValueFromDict,             kNullTexts | kRaw);
    SLOT(   17, GetDynKeyServerValuesFromDict,      kUsual);

    SLOT(    1, GetServerMessages,                  kOwnChecks | kRaw);
    SLOT(   21, GetDeviceMailBoxNames,              kUsual);
    SLOT(    1, GetFontList,                        kUsual);
    SLOT(    1, GetFonts,                           kUsual);
    SLOT(    1, GetTrayInfo,                        kClears);
    SLOT(    1, GetTonerInfo,                       kClears);
    SLOT(   11, GetLoclHelpStrings,                 kOwnChecks);

    SLOT(    1, GetDeviceLinkProfile,               kUsual);
    SLOT(   13, GetAllDeviceLinkProfiles,           kUsual);
    SLOT(    1, GetCalibration,                     kNoGate | kNullTexts);
    SLOT(    8, GetCalibrationEx,                   kNoGate | kNullTexts | kClears);
    SLOT(   12, GetNonVexonCalibrationInfo,         kNoGate);
    SLOT(   24, GetSoftCalibrationValue,            kNullTexts);
    SLOT(   14, GetOutputProfIdForSelColorant,      kNullTexts | kClears);
    SLOT(   14, GetOutProfIdsForDescriptions,       kOwnChecks);
    SLOT(   16, GetColorKeysFactoryDefaultValues,   kClears);
    SLOT(   17, GetColorProperty,                   kNullTexts);

    SLOT(    1, PrintSave,                          kUsual);
    SLOT(   24, GetLumetraJobAttributeValue,        kNullTexts);
    SLOT(   24, DeleteFile,                         kNoGate | kNullTexts);
    SLOT(    1, GetPreviewPagesCount,               kUsual);
    SLOT(    1, GetPreviewPageThumbnailPNG,         kUsual);
    SLOT(   22, GetJobType,                         kNullTexts);
    SLOT(    1, PerformJobAction,                   kNullTexts);
    SLOT(   24, PerformJobsAction,                  kOwnChecks);
    SLOT(    1, PrintJob,                           kNullTexts);
    SLOT(   24, ApplyJEJobsTemplate,                kOwnChecks);

    SLOT(    4, GetServerPresetNamesList,           kClears);
    SLOT(    4, GetServerPresetDataByName,          kClears);
    SLOT(    4, GetServerPresetLockedDataByName,    kClears);
    SLOT(    5, GetServerPresetImposeTemplate,      kUsual);
    SLOT(    7, AddServerPreset,                    kUsual);
    SLOT(   16, GetHoldQueueAttributes,             kClears | kRaw);
    SLOT(   22, GetDeviceJEJobTemplates,            kClears);
    SLOT(   22, GetJEJobTemplateAttributes,         kNullTexts | kClears);
    SLOT(   22, FilterJEJobTemplate,                kNullTexts);

    SLOT_IS( 1, IsImposeInstalled,                  IsImposeInstalled);
    SLOT(    1, ImposeCreateJob,                    kNoGate | kOwnChecks);
    SLOT(    1, ImposeTempateOpenUI,                kNoGate | kOwnChecks);
    SLOT(    1, ImposeOpenUI,                       kNoGate | kOwnChecks);
    SLOT(    1, ImposeEnumTemplates,                kNoGate | kOwnChecks);
    SLOT(    1, ImposeSetTemplate,                  kNoGate | kOwnChecks);
    SLOT(    1, ImposeUploadFileToServer,           kNoGate | kOwnChecks);
    SLOT(    9, ImposeSetCustomTemplateFolder,      kNoGate | kOwnChecks);
    SLOT(   10, ImposeCanModifyJob,                 kNoGate | kOwnChecks);
    // clang-format on
}
}  // namespace

void SDMFillFuncList(void* handle, SDMFuncList& table)
{
    if (table.nVersion < kOldestVersion)
        SDMHostServices::Get().ShowMessage(
            L"This is not compatible Driver with JP, Please recompile with latest JP2.3 headers",
            L"JP2.3 Error");
    table.pOwner = handle;
    FillSlots(table);
    if (table.nVersion > 0) OwnTables::Add(table);
}
