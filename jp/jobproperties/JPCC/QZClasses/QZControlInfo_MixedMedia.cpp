#include "QZControlInfo.h"
#include "jp/core/Pending.h"

String QZControlInfo::GetMixedMediaKey() const
{
    JP_PENDING(String());
}
String QZControlInfo::GetMixedMediaVersion() const
{
    JP_PENDING(String());
}
bool QZControlInfo::IsMixedMediaTabEnabled() const
{
    JP_PENDING(false);
}
int QZControlInfo::SetMixedMediaTabDisabled(bool /*disable*/)
{
    JP_PENDING(kFailed);
}
bool QZControlInfo::IsBookletMixedMedia() const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsMixedMediaPropertyKey(const String& /*key*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsMixedMediaSettingHeader(const String& /*key*/) const
{
    JP_PENDING(false);
}
int QZControlInfo::ResetMixedMedia(int /*job*/, bool /*flag*/)
{
    JP_PENDING(kFailed);
}
void QZControlInfo::UpdateMixedMediaInUse()
{
    JP_PENDING();
}
void QZControlInfo::UpdateMixedFinishingInUse()
{
    JP_PENDING();
}
int QZControlInfo::DeleteMixedMedia(const wxArrayInt& /*ids*/, int /*job*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::ResetZFoldMizedMedia(int* /*position*/, int /*job*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::RestoreJobDefaultMixedMediaSettings(int /*job*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetMixedMediaSettingWithPageIndex(enumMMSettingType& /*kind*/, String& /*range*/,
                                                     KeyValues& /*properties*/, int /*page*/,
                                                     bool /*flag*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetMixedMediaSettingIndexFromPageIndex(int /*page*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetJobMixedMediaSettings(int /*job*/, KeyValues& /*mixedMedia*/) const
{
    JP_PENDING(kFailed);
}
void QZControlInfo::CreateMixedMediaConstraints(int /*job*/, bool /*flag*/)
{
    JP_PENDING();
}
void QZControlInfo::RestoreMixedMediaConstraints()
{
    JP_PENDING();
}
int QZControlInfo::IsControlOptionConstrainedByMixedMedia(const KeyValue& /*option*/, bool& /*constrained*/,
                                                          bool /*flag*/) const
{
    JP_PENDING(kFailed);
}
void QZControlInfo::LoadMultipleJobsMixedMediaSettings(const std::vector<int>& /*jobs*/)
{
    JP_PENDING();
}
void QZControlInfo::ReorderTabs(int /*job*/)
{
    JP_PENDING();
}
bool QZControlInfo::IsPDFTabJob(int /*job*/) const
{
    JP_PENDING(false);
}
int QZControlInfo::GetMaxTabCuts() const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetMaxTabNumbers() const
{
    JP_PENDING(kFailed);
}
bool QZControlInfo::IsPadCoverMediaAvailable() const
{
    JP_PENDING(false);
}
String QZControlInfo::GetPadCoverKey() const
{
    JP_PENDING(String());
}
String QZControlInfo::GetFinishInUseKey() const
{
    JP_PENDING(String());
}
wxArrayInt QZControlInfo::GetFinishSetKeys(const KeyValues& /*settings*/) const
{
    JP_PENDING(wxArrayInt());
}
bool QZControlInfo::IsFinshingSubsetDefined(const KeyValues& /*settings*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsMixedFinishEnabled(int /*job*/) const
{
    JP_PENDING(false);
}
void QZControlInfo::ExtractFinishSubsetSettings(const KeyValues& /*in*/, KeyValues& /*out*/) const
{
    JP_PENDING();
}
void QZControlInfo::RemoveFinishSubsetMixedMedia(int /*job*/)
{
    JP_PENDING();
}
void QZControlInfo::ResetFinshKeyValues(KeyValues& /*target*/, const KeyValues& /*source*/) const
{
    JP_PENDING();
}
