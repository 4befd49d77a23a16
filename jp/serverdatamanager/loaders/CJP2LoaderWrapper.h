// The functions of <vyxjp/jp1_1.h> and <vyxjp/jp2.h> as members of one object, for hosts that once loaded
// them at run time. The library is linked now, so there is nothing to load.
#pragma once

#include <string>
#include <vyxjp/jp2.h>

class CJP2LoaderWrapper
{
public:
    static CJP2LoaderWrapper& GetInstance()
    {
        static CJP2LoaderWrapper instance;
        return instance;
    }

    void SetJPDllName(std::wstring name) { m_dllName = std::move(name); }
    bool IsRequiredLoadJPDll() const { return false; }
    bool LoadDll() { return false; }
    bool InitFuncList() { return true; }

    static constexpr auto JP11_BeginSession = &JP1_1BeginSession;
    static constexpr auto JP11_IsServerReady = &JP1_1IsServerReady;
    static constexpr auto JP11_EndSession = &JP1_1EndSession;
    static constexpr auto JP11_DllEnd = &JP1_1DllEnd;
    static constexpr auto JP11_SetServerData = &JP1_1SetServerData;
    static constexpr auto JP11_OpenUI = &JP1_1OpenUI;
    static constexpr auto JP11_CreateDrvUI = &JP1_1CreateDrvUI;
    static constexpr auto JP11_SaveDrvUI = &JP1_1SaveDrvUI;
    static constexpr auto JP11_DestroyDrvUI = &JP1_1DestroyDrvUI;
    static constexpr auto JP11_ValidateSettings = &JP1_1ValidateSettings;
    static constexpr auto JP11_SetJobControlsSettings = &JP1_1SetJobControlsSettings;
    static constexpr auto JP11_CreateNotificationList = &JP1_1CreateNotificationList;
    static constexpr auto JP11_DestroyNotificationList = &JP1_1DestroyNotificationList;
    static constexpr auto JP11_RegisterNotificationList = &JP1_1RegisterNotificationList;
    static constexpr auto JP11_UnRegisterNotificationList = &JP1_1UnRegisterNotificationList;
    static constexpr auto JP11_CreateSummaryUI = &JP1_1CreateSummaryUI;
    static constexpr auto JP11_UpdateSummaryUI = &JP1_1UpdateSummaryUI;
    static constexpr auto JP11_DeleteSummaryUI = &JP1_1DeleteSummaryUI;
    static constexpr auto JP11_BeginUISession = &JP1_1BeginUISession;
    static constexpr auto JP11_DeleteUISession = &JP1_1DeleteUISession;
    static constexpr auto JP11_SetJobKeyValues = &JP1_1SetJobKeyValues;
    static constexpr auto JP11_GetJobCount = &JP1_1GetJobCount;
    static constexpr auto JP11_GetJobKeyValues = &JP1_1GetJobKeyValues;
    static constexpr auto JP11_GetWatermarks = &JP1_1GetWatermarks;
    static constexpr auto JP11_SetWatermarks = &JP1_1SetWatermarks;
    static constexpr auto JP11_GetJobLockedKeys = &JP1_1GetJobLockedKeys;
    static constexpr auto JP11_SetJobLockedKeys = &JP1_1SetJobLockedKeys;
    static constexpr auto JP11_GetJobHiddenKeys = &JP1_1GetJobHiddenKeys;
    static constexpr auto JP11_SetJobHiddenKeys = &JP1_1SetJobHiddenKeys;
    static constexpr auto JP11_GetJobLockedTabs = &JP1_1GetJobLockedTabs;
    static constexpr auto JP11_SetJobLockedTabs = &JP1_1SetJobLockedTabs;
    static constexpr auto JP11_GetJobHiddenTabs = &JP1_1GetJobHiddenTabs;
    static constexpr auto JP11_SetJobHiddenTabs = &JP1_1SetJobHiddenTabs;
    static constexpr auto JP11_SetJobVeiledKeys = &JP1_1SetJobVeiledKeys;
    static constexpr auto JP11_IsBookletKey = &JP1_1IsBookletKey;
    static constexpr auto JP11_Alloc = &JP1_1Alloc;
    static constexpr auto JP11_Free = &JP1_1Free;

    static constexpr auto JP20_OpenUI = &JP2OpenUI;
    static constexpr auto JP20_PreparePICUI = &JP2PreparePICUI;
    static constexpr auto JP20_SetPICParentWnd = &JP2SetPICParentWnd;
    static constexpr auto JP20_GetControlInfo = &JPGetControlInfo;
    static constexpr auto JP20_GetControlOptionNames = &JP2GetControlOptionNames;
    static constexpr auto JP20_GetControlConstraintFreeOptions = &JP2GetControlConstraintFreeOptions;
    static constexpr auto JP20_IsOptionConstrained = &JP2IsOptionConstrained;
    static constexpr auto JP20_SetJobControlSetting = &JP2SetJobControlSetting;
    static constexpr auto JP20_SetJobProperties = &JP2SetJobProperties;
    static constexpr auto JP20_GetJobProperties = &JP2GetJobProperties;
    static constexpr auto JP20_UpdateImposeJob = &JP2UpdateImposeJob;
    static constexpr auto JP20_SaveImposeJob = &JP2SaveImposeJob;
    static constexpr auto JP20_ResetBooklet = &JP2ResetBooklet;
    static constexpr auto JP20_OpenGlobalMediaUI = &JP2OpenGlobalMediaUI;
    static constexpr auto JP20_OpenCoverMediaUI = &JP2OpenCoverMediaUI;
    static constexpr auto JP20_OpenPageMediaUI = &JP2OpenPageMediaUI;
    static constexpr auto JP20_OpenBlankMediaUI = &JP2OpenBlankMediaUI;
    static constexpr auto JP20_OpenTabMediaUI = &JP2OpenTabMediaUI;
    static constexpr auto JP20_OpenTabAttributeUI = &JP2OpenTabAttributeUI;
    static constexpr auto JP20_OpenMediaExceptionUI = &JP2OpenMediaExceptionUI;
    static constexpr auto JP20_OpenPaperCatalogUI = &JP2OpenPaperCatalogUI;
    static constexpr auto JP20_SetMediaUIInfo = &JP2SetMediaUIInfo;
    static constexpr auto JP20_SetMaxNumPapers = &JP2SetMaxNumPapers;
    static constexpr auto JP20_SetCoversOn = &JP2SetCoversOn;
    static constexpr auto JP20_SetCoversDefined = &JP2SetCoversDefined;
    static constexpr auto JP20_GetCoversDefined = &JP2GetCoversDefined;
    static constexpr auto JP20_ResetMixedMedia = &JPResetMixedMedia;
    static constexpr auto JP20_GetMixedMediaInfo = &JPGetMixedMediaInfo;
    static constexpr auto JP20_GetMixedMediaToolTips = &JPGetMixedMediaToolTips;
    static constexpr auto JP20_GetMediaRanges = &JP2GetMediaRanges;
    static constexpr auto JP20_SetMediaRanges = &JP2SetMediaRanges;
    static constexpr auto JP20_AddMediaRanges = &JP2AddMediaRanges;
    static constexpr auto JP20_GetMMSetting = &JP2GetMMSetting;
    static constexpr auto JP20_SetMMSetting = &JP2SetMMSetting;
    static constexpr auto JP20_GetMMProperties = &JP2GetMMProperties;
    static constexpr auto JP20_GetMMRangeString = &JP2GetMMRangeString;
    static constexpr auto JP20_SetChapterStarts = &JP2SetChapterStarts;
    static constexpr auto JP20_GetPageDuplexRange = &JP2GetPageDuplexRange;
    static constexpr auto JP20_SetPageDuplexRange = &JP2SetPageDuplexRange;
    static constexpr auto JP20_MixedMediaConstraintDuplex = &JP2MixedMediaConstraintDuplex;
    static constexpr auto JP20_IsMediaAvailable = &JP2IsMediaAvailable;
    static constexpr auto JP20_ResetTabNums = &JP2ResetTabNums;
    static constexpr auto JP20_IsTabMedia = &JP2IsTabMedia;
    static constexpr auto JP20_GetPDFTabMediaOptions = &JP2GetPDFTabMediaOptions;
    static constexpr auto JP20_ChangingPDFTabMedia = &JP2ChangingPDFTabMedia;
    static constexpr auto JP20_GetPaperCatalogItemIndex = &JP2GetPaperCatalogItemIndex;
    static constexpr auto JP20_GetPaperCatalogItemKey = &JP2GetPaperCatalogItemKey;
    static long JP20_GetSheetSizeInfo(int slot, int count, const wchar_t** sizes, SDMKeyValueList** info)
    {
        return JPGetSheetSizeInfo(slot, count, sizes, info, false);
    }

    static constexpr auto JP22_GetInstalledControlInfo = &JP22GetInstalledControlInfo;
    static constexpr auto JP22_GetFinishSubGroups = &JP22GetFinishSubGroups;
    static constexpr auto JP22_GetKeysInSubGroup = &JP22GetKeysInSubGroup;
    static constexpr auto JP22_GetFinishType = &JP22GetFinishType;
    static constexpr auto JP22_GetFinishIDFromSettings = &JP22GetFinishIDFromSettings;
    static constexpr auto JP22_GetSettingsFromFinishID = &JP22GetSettingsFromFinishID;
    static constexpr auto JP22_SetFinishSets = &JP22SetFinishSets;
    static constexpr auto JP22_GetFinishSets = &JP22GetFinishSets;
    static constexpr auto JP22_GetMediaIDFromFinishID = &JP22GetMediaIDFromFinishID;
    static constexpr auto JP22_GetZFoldPPDSheetSizeInfo = &JP22GetZFoldPPDSheetSizeInfo;
    static constexpr auto JP22_CheckNonUIFinishingConstraints = &JP22CheckNonUIFinishingConstraints;

private:
    CJP2LoaderWrapper() = default;

    std::wstring m_dllName;
};
