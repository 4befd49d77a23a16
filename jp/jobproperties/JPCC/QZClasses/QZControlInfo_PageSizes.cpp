#include "QZControlInfo.h"
#include "jp/core/Pending.h"

String QZControlInfo::GetPaperSizeKey() const
{
    JP_PENDING(String());
}
String QZControlInfo::GetBookletMakerPaperSizeKey() const
{
    JP_PENDING(String());
}
String QZControlInfo::GetCustomPaperSizeKey() const
{
    JP_PENDING(String());
}
String QZControlInfo::GetCustomPageSizeKey() const
{
    JP_PENDING(String());
}
String QZControlInfo::GetCustomPaperSizeOptionKey() const
{
    JP_PENDING(String());
}
String QZControlInfo::GetCustomPageSizeOptionKey() const
{
    JP_PENDING(String());
}
bool QZControlInfo::IsCustomPageSizeKey(const String& /*keyword*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsCustomPageSizeOptionKey(const String& /*key*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsCustomPageSizeSetting(const KeyValue& /*setting*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsCustomPrintSizeSetting(const KeyValue& /*setting*/) const
{
    JP_PENDING(false);
}
String QZControlInfo::GetCustomPageSizeSetting(int /*job*/) const
{
    JP_PENDING(String());
}
void QZControlInfo::SetCustomPageSizeSetting(const String& /*size*/)
{
    JP_PENDING();
}
void QZControlInfo::InitCustomPageSizeSetting(const String& /*size*/)
{
    JP_PENDING();
}
String QZControlInfo::GetCustomDocumentSizeSetting(int /*job*/) const
{
    JP_PENDING(String());
}
void QZControlInfo::SetCustomDocumentSizeSetting(const String& /*size*/)
{
    JP_PENDING();
}
void QZControlInfo::InitCustomDocumentSizeSetting(const String& /*size*/)
{
    JP_PENDING();
}
String QZControlInfo::GetCustomPageSizeWidthKey() const
{
    JP_PENDING(String());
}
String QZControlInfo::GetCustomPageSizeHeightKey() const
{
    JP_PENDING(String());
}
String QZControlInfo::GetCustomPageSizeUnitKey() const
{
    JP_PENDING(String());
}
String QZControlInfo::GetUnitKey() const
{
    JP_PENDING(String());
}
String QZControlInfo::GetCustomDocumentSizeWidthKey() const
{
    JP_PENDING(String());
}
String QZControlInfo::GetCustomDocumentSizeHeightKey() const
{
    JP_PENDING(String());
}
String QZControlInfo::GetCustomDocumentSizeUnitKey() const
{
    JP_PENDING(String());
}
void QZControlInfo::GetPaperWidthRange(long* /*minimum*/, long* /*maximum*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetPaperHeightRange(long* /*minimum*/, long* /*maximum*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetDocumentWidthRange(long* /*minimum*/, long* /*maximum*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetDocumentHeightRange(long* /*minimum*/, long* /*maximum*/) const
{
    JP_PENDING();
}
bool QZControlInfo::IsValidCustomSizeSetting(const String& /*size*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsValidCustomDocumentSizeSetting(const String& /*size*/) const
{
    JP_PENDING(false);
}
String QZControlInfo::GetCustomPageSizeDefaultUnit() const
{
    JP_PENDING(String());
}
bool QZControlInfo::IsValidPaperSize(const String& /*size*/) const
{
    JP_PENDING(false);
}
void QZControlInfo::SetCustomSizeRange(const Strings& /*keywords*/, VYXRANGE& /*width*/, VYXRANGE& /*height*/)
{
    JP_PENDING();
}
void QZControlInfo::SetCustomPrintSizeRange(VYXRANGE& /*width*/, VYXRANGE& /*height*/)
{
    JP_PENDING();
}
void QZControlInfo::SetCustomDocumentSizeRange(VYXRANGE& /*width*/, VYXRANGE& /*height*/)
{
    JP_PENDING();
}
void QZControlInfo::SetCustomPrintSizePresence(bool /*present*/)
{
    JP_PENDING();
}
bool QZControlInfo::IsDocumentSizeUIEnabled() const
{
    JP_PENDING(false);
}
void QZControlInfo::SetDefaultUnit(const String& /*unit*/)
{
    JP_PENDING();
}
String QZControlInfo::GetDefaultUnit() const
{
    JP_PENDING(String());
}
int QZControlInfo::GetPaperSizeDimension(const String& /*size*/, long& /*width*/, long& /*height*/,
                                         const String& /*unit*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetPaperSizeDimensionWithFeed(const String& /*size*/, long& /*width*/, long& /*height*/,
                                                 const String& /*unit*/) const
{
    JP_PENDING(kFailed);
}
bool QZControlInfo::IsPaperShortEdgeFeed(const String& /*key*/) const
{
    JP_PENDING(false);
}
int QZControlInfo::GetPaperNameFromSize(long /*width*/, long /*height*/, String& /*key*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetImageableArea(const String& /*size*/, long& /*width*/, long& /*height*/,
                                    const String& /*unit*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetImageableAreaEx(const String& /*size*/, long& /*llx*/, long& /*lly*/, long& /*urx*/,
                                      long& /*ury*/, const String& /*unit*/) const
{
    JP_PENDING(kFailed);
}
bool QZControlInfo::GetCustomPageSizeDisplayString(const KeyValue& /*setting*/, String& /*display*/,
                                                   const String& /*value*/, int /*job*/) const
{
    JP_PENDING(false);
}
void QZControlInfo::SetCustomDocumentSizeOption(KeyValues& /*settings*/)
{
    JP_PENDING();
}
