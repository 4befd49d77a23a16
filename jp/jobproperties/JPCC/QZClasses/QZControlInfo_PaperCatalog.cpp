#include "QZControlInfo.h"
#include "jp/core/Pending.h"
#include "records/QZPaperCatalogBase.h"

std::unique_ptr<QZPaperCatalogBase> QZControlInfo::CreatePaperCatalogInfo()
{
    JP_PENDING(nullptr);
}
int QZControlInfo::SetPCData(const KeyValues& /*headers*/, const std::map<String, CPCData*>& /*rows*/,
                             bool /*paperSizeEnabled*/, bool /*build*/, ContinueCallback /*goOn*/,
                             void* /*user*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetPCData(const KeyValues& /*headers*/, const std::map<String, CPCData*>& /*rows*/,
                             bool /*build*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::ResetPaperCatalogControl()
{
    JP_PENDING(kFailed);
}
void QZControlInfo::SetQZPCMIDControlName(const String& /*naming*/)
{
    JP_PENDING();
}
int QZControlInfo::GetNumberPaperCatalogItems() const
{
    JP_PENDING(kFailed);
}
String QZControlInfo::GetPaperCatalogItemKey(int /*index*/) const
{
    JP_PENDING(String());
}
String QZControlInfo::GetPaperCatalogFamilyItemKey(int /*index*/) const
{
    JP_PENDING(String());
}
int QZControlInfo::GetPaperCatalogItemIndex(const String& /*id*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetPaperCatalogFamilyItemIndex(const String& /*id*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetPaperCatalogHeaders(KeyValues& /*headers*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetPaperCatalogDataRows(std::vector<Strings>& /*rows*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetPaperCatalogItemPPDvalues(const String& /*id*/, KeyValues& /*values*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetPaperCatalogItemPPDValue(const String& /*id*/, const String& /*keyword*/,
                                               String& /*value*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetPaperCatalogItemValue(const String& /*id*/, const String& /*column*/,
                                            String& /*value*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetPaperCatalogItemPageSize(const String& /*id*/, String& /*pageSize*/,
                                               bool* /*custom*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetPaperCatalogItemColor(const String& /*id*/, String& /*colour*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetPaperCatalogName(const String& /*id*/, wxString& /*name*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetPaperCatalogItemMediaSetCount(const wxString& /*id*/, int& /*count*/) const
{
    JP_PENDING(kFailed);
}
bool QZControlInfo::IsPaperCatalogItemInTray(const String& /*id*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsPaperCatalogFamilyItemInTray(const String& /*id*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsPaperCatalogItemConstrained(int /*index*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsPCFamilyItemsConstrainedWithTab(int /*index*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsPCFamilyItemConstrained(const String& /*id*/) const
{
    JP_PENDING(false);
}
void QZControlInfo::UpdatePaperCatalogSortItems(const std::vector<int>& /*order*/)
{
    JP_PENDING();
}
bool QZControlInfo::IsPaperCatalogSorted() const
{
    JP_PENDING(false);
}
void QZControlInfo::SetPaperCatalogDynamicConstraint(bool /*dynamic*/)
{
    JP_PENDING();
}
int QZControlInfo::DisablePaperCatalogPaperConstraints(bool /*disable*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetMediaKeysRelatedToPC(KeyValues& /*keys*/) const
{
    JP_PENDING(kFailed);
}
void QZControlInfo::GetPCTrayNo(const String& /*id*/, int& /*tray*/) const
{
    JP_PENDING();
}
int QZControlInfo::GetPCTrayBitmapId(const String& /*id*/) const
{
    JP_PENDING(kFailed);
}
void QZControlInfo::GetPCFMIdFromPCMId(const String& /*member*/, String& /*family*/) const
{
    JP_PENDING();
}
int QZControlInfo::GetPPDValuesForPCMId(const String& /*id*/, KeyValues& /*values*/) const
{
    JP_PENDING(kFailed);
}
bool QZControlInfo::IsPaperCatalogMediaKey(const String& /*keyword*/, const String& /*value*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsMediaKeyDisabled() const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsPaperCatalogItemShortEdgeFeed(const wxString& /*id*/, const String& /*pageSize*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsPaperCatalogItemPaperShortEdgeFeed(const String& /*pageSize*/) const
{
    JP_PENDING(false);
}
int QZControlInfo::SetJobsPaperCatalogEnabled(const std::vector<int>& /*jobs*/,
                                              const std::vector<bool>& /*enabled*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetJobsPCFamilySizeNameEnabledHidden(const std::vector<int>& /*jobs*/,
                                                        const std::vector<bool>& /*enabled*/)
{
    JP_PENDING(kFailed);
}
void QZControlInfo::ConvertPCFMIdtoPCMId(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::ConvertPCMIdtoPCFMId(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::ConvertBMCoverSizePCFMIdtoPCMId(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::ConvertBMCoverSizePCMIdtoPCFMId(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::ConvertMMSettingForPCFamilyFromUI(KeyValues& /*mixedMedia*/) const
{
    JP_PENDING();
}
void QZControlInfo::ConvertMMSettingForPCFamilyToUI(KeyValues& /*mixedMedia*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetMMPCFamilySettings(const KeyValues& /*mixedMedia*/,
                                          std::map<String, KeyValues>& /*out*/) const
{
    JP_PENDING();
}
void QZControlInfo::SetTrayInfo(const std::map<int, CTrayData*>& /*trays*/)
{
    JP_PENDING();
}
void QZControlInfo::GetTrayDisplayNameForPC(int /*tray*/, wxString& /*name*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetTrayLevelForPC(int /*tray*/, int& /*level*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetEngineTrayNumberForPC(int /*tray*/, int& /*engineTray*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetPCTrayRelatedInfoFromQZTrayInfo(int /*tray*/, int& /*engineTray*/,
                                                       int& /*level*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetTrayBitmapId(int /*engineTray*/, int /*level*/, int& /*id*/) const
{
    JP_PENDING();
}
void QZControlInfo::UpdatePCTrayBitmapId()
{
    JP_PENDING();
}
void QZControlInfo::SetPaperLevel(int& /*level*/) const
{
    JP_PENDING();
}
