#include "QZControlInfo.h"
#include "jp/core/Pending.h"

int QZControlInfo::InitControls(const CTRL_SCOPE& /*scope*/)
{
    JP_PENDING(kFailed);
}
void QZControlInfo::InitImageShiftSizeKeys()
{
    JP_PENDING();
}
int QZControlInfo::InitHuevantExpertInfo()
{
    JP_PENDING(kFailed);
}
int QZControlInfo::InitMixedMediaInfo()
{
    JP_PENDING(kFailed);
}
int QZControlInfo::InitTemplateInfo()
{
    JP_PENDING(kFailed);
}
void QZControlInfo::InitBookletVersion()
{
    JP_PENDING();
}
void QZControlInfo::InitWatermarkInfo()
{
    JP_PENDING();
}
void QZControlInfo::InitSPDMappingInfo()
{
    JP_PENDING();
}
void QZControlInfo::InitEnTJMappingInfo()
{
    JP_PENDING();
}
void QZControlInfo::InitPadBackCoverInfo()
{
    JP_PENDING();
}
void QZControlInfo::InitCoverPageInfo()
{
    JP_PENDING();
}
void QZControlInfo::InitSlipSheetInfo()
{
    JP_PENDING();
}
void QZControlInfo::InitSpecialUITypes()
{
    JP_PENDING();
}
void QZControlInfo::InitHuevantConstraint()
{
    JP_PENDING();
}
void QZControlInfo::InitCustomizationXml()
{
    JP_PENDING();
}
