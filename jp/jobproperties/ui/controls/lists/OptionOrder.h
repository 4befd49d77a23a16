// The order of the lists that are sorted.
#pragma once

#include "jp/core/String.h"
#include "jp/jobproperties/ui/drawing/CJPUtility.h"

#include <algorithm>

/// By the collation of the locale.
inline void SortOptionNames(Strings& names)
{
    std::stable_sort(names.begin(), names.end(), [](const String& a, const String& b) {
        return CJPUtility::CompareStringData(a, b) < 0;
    });
}
