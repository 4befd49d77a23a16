#include "QZMMFinishing.h"

#include "jp/core/Pending.h"
#include "jp/core/Results.h"

bool QZMMFinishing::Init(QZControlInfo* /*model*/)
{
    JP_PENDING(false);
}

bool QZMMFinishing::GetSubGroups(KeyValues& /*out*/) const
{
    JP_PENDING(false);
}

bool QZMMFinishing::GetKeysInSubGroup(const String& /*name*/, KeyValues& /*out*/) const
{
    JP_PENDING(false);
}

bool QZMMFinishing::GetFinishType(const String& /*key*/, const String& /*value*/, FinishType* /*type*/) const
{
    JP_PENDING(false);
}

wxArrayString QZMMFinishing::GetHalfZFoldLargeSizeValue() const
{
    JP_PENDING(wxArrayString());
}

void QZMMFinishing::InitZFoldPairs()
{
    JP_PENDING();
}

bool QZMMFinishing::GetZFoldPPDSheetSizeInfo(const String& /*size*/, String& /*partner*/,
                                             bool* /*isDocumentSize*/) const
{
    JP_PENDING(false);
}
