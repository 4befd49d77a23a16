#include "QZControlInfo.h"
#include "jp/core/Pending.h"

String QZControlInfo::GetBookMarginKey() const
{
    JP_PENDING(String());
}
String QZControlInfo::GetBookCenteringKey() const
{
    JP_PENDING(String());
}
String QZControlInfo::GetBookSubsetKey() const
{
    JP_PENDING(String());
}
String QZControlInfo::GetBookSpineKey() const
{
    JP_PENDING(String());
}
bool QZControlInfo::IsBookletKey(const String& /*keyword*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsBookletJob(int /*job*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::GetPBCoverBodyFirst() const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsSaddleCoverSizeSameAsBodySize() const
{
    JP_PENDING(false);
}
String QZControlInfo::GetBookletCoverSizeFromBodySize(const String& /*bodySize*/, int /*job*/) const
{
    JP_PENDING(String());
}
void QZControlInfo::ResetBookletMakerSettings(int /*job*/)
{
    JP_PENDING();
}
void QZControlInfo::UpdateFinishSizeControl()
{
    JP_PENDING();
}
int QZControlInfo::GetTesselOptionNumbers() const
{
    JP_PENDING(kFailed);
}
bool QZControlInfo::IsUseTesselJob(int /*job*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsSplitToRecJob(int /*job*/) const
{
    JP_PENDING(false);
}
int QZControlInfo::UpdateTesselMasters(int /*job*/)
{
    JP_PENDING(kFailed);
}
bool QZControlInfo::UpdateTesselNames(const KeyValues& /*names*/, const String& /*defaultName*/)
{
    JP_PENDING(false);
}
bool QZControlInfo::UpdateTesselControlOptionNames(const String& /*keyword*/, const KeyValues& /*names*/,
                                                   const String& /*defaultName*/)
{
    JP_PENDING(false);
}
