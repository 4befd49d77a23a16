// The four settings that together say on which size a job prints.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"

/// With or without "*".
inline bool IsSizeKey(const String& key)
{
    const String keyword = WithStar(key);
    return keyword == kPageSize.size || keyword == kPageSize.customSize || keyword == kPrintSize.size ||
           keyword == kPrintSize.customSize;
}
