#include "QZControlInfo.h"
#include "jp/core/Pending.h"

void QZControlInfo::SetXMLInfo(XMLJob& /*document*/, int /*number*/) const
{
    JP_PENDING();
}
bool QZControlInfo::GetXMLInfo(XMLJob& /*document*/, int /*number*/)
{
    JP_PENDING(false);
}
