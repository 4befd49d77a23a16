// The functions of <vyxjp/jpw2.h> that begin and end sessions, and the table that a session hands out.

#include "jp/serverdatamanager/jpwxw/impose/ImposeDll.h"
#include "jp/serverdatamanager/jpwxw/sessions/CJPWServer.h"
#include "jp/serverdatamanager/jpwxw/sessions/HostSessions.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

namespace
{
// Plug-ins that were built long ago rely on the layout.
static_assert(sizeof(JPW2PICFuncList) == 72 * sizeof(void*));
static_assert(offsetof(JPW2PICFuncList, reserved) == 69 * sizeof(void*));

void FillList(JPW2PICFuncList& table, void* session)
{
    table.session = session;
    table.JPW2GetServerData = JPW2GetServerData;
    table.JPW2GetPPDSheetInfo = JPW2GetPPDSheetInfo;
    table.JPW2GetPPDControlInfo = JPW2GetPPDControlInfo;
    table.JPW2GetServerJobList = JPW2GetServerJobList;
    table.JPW2GetLumetraServerHandle = JPW2GetLumetraServerHandle;
    table.JPW2GetServerFeatureValue = JPW2GetServerFeatureValue;
    table.JPW2GetServerInfo = JPW2GetServerInfo;
    table.JPW2GetServerFontEncoding = JPW2GetServerFontEncoding;
    table.JPW2JPFree = JPW2JPFree;
    table.JPW2SDMFree = JPW2SDMFree;
    table.JPW2NewJPJob = JPW2NewJPJob;
    table.JPW2IsOptionConstrained = JPW2IsOptionConstrained;
    table.JPW2IsMixedMediaConstrained = JPW2IsMixedMediaConstrained;
    table.JPW2SetJobControlSetting = JPW2SetJobControlSetting;
    table.JPW2SetJobProperties = JPW2SetJobProperties;
    table.JPW2GetVPImposeTemplate = JPW2GetVPImposeTemplate;
    table.JPW2GetJobProperties = JPW2GetJobProperties;
    table.JPW2GetJobInfo = JPW2GetJobInfo;
    table.JPW2GetControlOptionNames = JPW2GetControlOptionNames;
    table.JPW2GetControlConstraintFreeOptions = JPW2GetControlConstraintFreeOptions;
    table.JPW2ResetMixedMedia = JPW2ResetMixedMedia;
    table.JPW2GetMixedMediaInfo = JPW2GetMixedMediaInfo;
    table.JPW2GetMixedMediaToolTips = JPW2GetMixedMediaToolTips;
    table.JPW2SetMediaUIInfo = JPW2SetMediaUIInfo;
    table.JPW2SetMaxNumPapers = JPW2SetMaxNumPapers;
    table.JPW2SetCoversOn = JPW2SetCoversOn;
    table.JPW2GetCoversDefined = JPW2GetCoversDefined;
    table.JPW2SetCoversDefined = JPW2SetCoversDefined;
    table.JPW2OpenMediaUI = JPW2OpenMediaUI;
    table.JPW2GetMMRangeString = JPW2GetMMRangeString;
    table.JPW2SetSheetMedia = JPW2SetSheetMedia;
    table.JPW2SetSheetMediaRanges = JPW2SetSheetMediaRanges;
    table.JPW2AddMediaRanges = JPW2AddMediaRanges;
    table.JPW2GetMMSetting = JPW2GetMMSetting;
    table.JPW2GetMediaRanges = JPW2GetMediaRanges;
    table.JPW2PreparePICUI = JPW2PreparePICUI;
    table.JPW2SetPICParentWnd = JPW2SetPICParentWnd;
    table.JPW2SaveJob = JPW2SaveJob;
    table.JPW2UpdateJob = JPW2UpdateJob;
    table.JPW2CloseUISession = JPW2CloseUISession;
    table.JPW2SetChapterStarts = JPW2SetChapterStarts;
    table.JPW2RegisterServerConnectionLostCallback = JPW2RegisterServerConnectionLostCallback;
    table.JPW2GetPageDuplexRange = JPW2GetPageDuplexRange;
    table.JPW2SetPageDuplexRange = JPW2SetPageDuplexRange;
    table.JPW2ResetTabNums = JPW2ResetTabNums;
    table.JPW2IsTabMedia = JPW2IsTabMedia;
    table.JPW2ResetBooklet = JPW2ResetBooklet;
    table.JPW2MixedMediaConstraintDuplex = JPW2MixedMediaConstraintDuplex;
    table.JPW2GetFinishSubGroups = JPW2GetFinishSubGroups;
    table.JPW2GetKeysInSubGroup = JPW2GetKeysInSubGroup;
    table.JPW2GetFinishType = JPW2GetFinishType;
    table.JPW2GetFinishIDFromSettings = JPW2GetFinishIDFromSettings;
    table.JPW2GetSettingsFromFinishID = JPW2GetSettingsFromFinishID;
    table.JPW2SetFinishSets = JPW2SetFinishSets;
    table.JPW2GetFinishSets = JPW2GetFinishSets;
    table.JPW2GetMediaIDFromFinishID = JPW2GetMediaIDFromFinishID;
    table.JPW2GetZFoldPPDSheetSizeInfo = JPW2GetZFoldPPDSheetSizeInfo;
    table.JPW2GetInstalledPPDControlInfo = JPW2GetInstalledPPDControlInfo;
    table.JPW2CheckNonUIFinishingConstraints = JPW2CheckNonUIFinishingConstraints;
    table.JPW2SetMMSetting = JPW2SetMMSetting;
    table.JPW2GetPDFTabMediaOptions = JPW2GetPDFTabMediaOptions;
    table.JPW2GetMMProperties = JPW2GetMMProperties;
    table.JPW2ChangingPDFTabMedia = JPW2ChangingPDFTabMedia;
    table.JPW2IsMediaAvailable = JPW2IsMediaAvailable;
    table.JPW2GetPaperCatalogItemIndex = JPW2GetPaperCatalogItemIndex;
    table.JPW2GetPaperCatalogItemKey = JPW2GetPaperCatalogItemKey;
    table.JPW2GetServerHandle = JPW2GetServerHandle;
    table.JPW2SetTabBlankPageKO = JPW2SetTabBlankPageKO;
    table.JPW2GetPPDSheetInfoWithSource = JPW2GetPPDSheetInfoWithSource;
    table.JPW2IsPaperShortEdgeFeed = JPW2IsPaperShortEdgeFeed;
}
}  // namespace

long JPW2DllLoad()
{
    return JPWDllLoad();
}

long JPW2DllUnLoad()
{
    ImposeDll::Unload();
    return JPWDllUnLoad();
}

long JPW2EndAllServerSession()
{
    return Guarded(JPW2_FAILED, [] {
        HostSessions::DisconnectAll();
        SDMDllEnd();
        return 0;
    });
}

long JPW2APFInfo()
{
    return 0;
}

long JPW2BeginServerSession(const wchar_t* connectionDocument, void** session, JPW2PICFuncList** table,
                            _JPWTicket*)
{
    if (!session) return JPW2_NO_OUTPUT;
    *session = nullptr;
    return Guarded(JPW2_FAILED, [&] {
        auto owner = std::make_unique<CJPWServer>();
        CJPWServer& server = *owner;
        *session = HostSessions::Add(std::move(owner));
        FillList(server.GetPICFuncList(), *session);
        const long result = server.BeginSession(connectionDocument);
        if (result == 0 && table) *table = &server.GetPICFuncList();
        return result;
    });
}

bool JPW2ServerReady(void* session)
{
    return HostSessions::Call<CJPW1_1>(session, true, false, [](CJPW1_1& s) { return s.IsReady(); });
}

long JPW2EndServerSession(void* session)
{
    return Guarded(JPW2_FAILED, [&] {
        const auto server = dynamic_cast<CJPWServer*>(HostSessions::Find(session));
        return server && !server->IsPICUIPrepared() && HostSessions::End(session) ? 0 : JPW2_REFUSED;
    });
}

long JPW2JPFree(void* block)
{
    return ToJPW2Result(JP1_1Free(&block));
}

long JPW2SDMFree(void* block)
{
    SDMFree(block);
    return 0;
}
