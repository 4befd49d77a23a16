#include "QZMMFinishing.h"
#include "jp/core/Pending.h"
#include "jp/core/Results.h"

void QZMMFinishing::InitFinishConstraints()
{
    JP_PENDING();
}

bool QZMMFinishing::IsConstrained(const MMEntries& /*entries*/, const KeyValues& /*settings*/,
                                  int* /*flags*/) const
{
    JP_PENDING(false);
}

bool QZMMFinishing::IsMaxMinConstrained(const KeyValue& /*pair*/, const String& /*limit*/, long /*measured*/,
                                        bool /*isMaximum*/) const
{
    JP_PENDING(false);
}

bool QZMMFinishing::IsMixedPageSizeSet(const MMEntries& /*entries*/, const String& /*range*/,
                                       const KeyValues& /*settings*/, bool /*heightOnly*/) const
{
    JP_PENDING(false);
}

void QZMMFinishing::GetSheetDimensions(const String& /*size*/, long& /*height*/, long& /*width*/) const
{
    JP_PENDING();
}

bool QZMMFinishing::IsPageSizeConstraint(const String& /*pageSize*/, const String& /*option*/) const
{
    JP_PENDING(false);
}
