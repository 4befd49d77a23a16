/*
 * The bodies pass JP_PENDING kFailed where a result code is due, false for the one yes-or-no
 * question, and nothing in the void methods. No argument is read and no member is touched by a
 * statement here. Most answers would travel through reference parameters, so what the caller put
 * into them before the call matters.
 */
#include "QZControlInfo.h"
#include "jp/core/Pending.h"

void QZControlInfo::InitSizeNameOptions(bool /*withCustom*/)
{
    JP_PENDING();
}
void QZControlInfo::GetSizeNameOptionsForPCFamily(Strings& /*names*/, String& /*current*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetSizeNameOptionsForSelectedPCFamily(const String& /*family*/, Strings& /*names*/,
                                                          String& /*current*/,
                                                          const String& /*pageSize*/) const
{
    JP_PENDING();
}
void QZControlInfo::SetSizeNameOptions(const Strings& /*names*/, bool /*withCustom*/)
{
    JP_PENDING();
}
// Without a return value the caller cannot tell success from failure, and no statement here
// assigns `member`. It should be cleared before the call, or text from an earlier lookup looks
// like an answer.
void QZControlInfo::GetPCMidForSizeName(const String& /*family*/, const String& /*sizeName*/,
                                        String& /*member*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetSizeNameFromPCMID(const String& /*family*/, const String& /*member*/,
                                         String& /*sizeName*/) const
{
    JP_PENDING();
}
void QZControlInfo::SetSizeNameForPCFMId(const String& /*family*/, const String& /*member*/,
                                         KeyValues& /*settings*/) const
{
    JP_PENDING();
}
int QZControlInfo::GetPPDValuesForSizeName(const String& /*family*/, const String& /*sizeName*/,
                                           KeyValues& /*values*/) const
{
    JP_PENDING(kFailed);
}
// The flag behind `custom` is not written by a statement here, so the caller has to initialize it
// and must check the result before it reads the flag or `pageSize`.
int QZControlInfo::GetPaperCatalogFamilyItemPageSize(const String& /*family*/, String& /*pageSize*/,
                                                     bool* /*custom*/, const String& /*member*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetPaperCatalogFamilyItemsPageSize(const String& /*family*/, KeyValues& /*sizes*/) const
{
    JP_PENDING(kFailed);
}
void QZControlInfo::GetPCFamilySizeNameOptionsWithSetting(const String& /*family*/,
                                                          const KeyValue& /*setting*/, bool /*flag*/,
                                                          const VYXRANGE& /*width*/,
                                                          const VYXRANGE& /*height*/, bool /*other*/,
                                                          Strings& /*names*/) const
{
    JP_PENDING();
}
// The answer false is the same for every family, setting and range; it says nothing about the item
// that was asked about.
bool QZControlInfo::PaperCatalogFamilyItemHasSetting(const String& /*family*/, const KeyValue& /*setting*/,
                                                     bool /*flag*/, const VYXRANGE& /*width*/,
                                                     const VYXRANGE& /*height*/, bool /*other*/,
                                                     const String& /*text*/) const
{
    JP_PENDING(false);
}
void QZControlInfo::CreateSizeNameOptionsConstraints()
{
    JP_PENDING();
}
void QZControlInfo::RemoveSizeNameOptionsConstraints()
{
    JP_PENDING();
}
