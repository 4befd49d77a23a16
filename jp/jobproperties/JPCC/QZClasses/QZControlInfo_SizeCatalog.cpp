/*
 * Each body hands JP_PENDING the plain value of its return type: kFailed for int, false for bool,
 * an empty String for text, and nothing for void. Neither the map of entries nor the list of sizes
 * is read or stored by a statement here, so no data passes from the setters to the getters.
 */
#include "QZControlInfo.h"
#include "jp/core/Pending.h"

void QZControlInfo::SetSizeCatalogData(const std::map<String, KeyValues>& /*entries*/)
{
    JP_PENDING();
}
void QZControlInfo::SetPPDSizes(const Strings& /*sizes*/)
{
    JP_PENDING();
}
void QZControlInfo::GetPaperSizeKeysValuesFromSizeCatalog(KeyValues& /*entries*/,
                                                          bool /*publishedOnly*/) const
{
    JP_PENDING();
}
bool QZControlInfo::IsSizeCatalogPublished(const String& /*key*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsSizeCatalogCustom(const String& /*key*/) const
{
    JP_PENDING(false);
}
// The empty text is the same for every key, so it cannot tell a known size from an unknown one.
String QZControlInfo::GetPaperDimensionFromSizeCatalog(const String& /*key*/) const
{
    JP_PENDING(String());
}
String QZControlInfo::GetPaperFeedDirectionFromSizeCatalog(const String& /*key*/) const
{
    JP_PENDING(String());
}
int QZControlInfo::ValidateAndHandlePageSize()
{
    JP_PENDING(kFailed);
}
int QZControlInfo::ValidateAndHandlePageSizeForCustomSizeCatalog(const String& /*size*/,
                                                                 KeyValues& /*settings*/) const
{
    JP_PENDING(kFailed);
}
// Being void, this method has no code for a failure; a caller can learn something only from
// `settings`, which no statement here changes.
void QZControlInfo::ValidateAndHandleSizeCatalogSetting(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::ValidateAndHandleSizeCatalogSettingEx(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
bool QZControlInfo::IsOutputPaperSizeKeysFeatureSupported() const
{
    JP_PENDING(false);
}
void QZControlInfo::GetSettingsWithOutputPaperSizeKey(KeyValues& /*settings*/, bool /*keepPageSize*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetSettingsWithPageSizeAndOutputPaperSizeKey(KeyValues& /*settings*/,
                                                                 bool /*unused*/) const
{
    JP_PENDING();
}
