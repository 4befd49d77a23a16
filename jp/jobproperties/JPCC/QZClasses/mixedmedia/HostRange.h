// What a host may name as the pages of an entry.
#pragma once

#include "QZMMRange.h"

/// Whether a job that has this text can be read again.
inline bool NamesPages(const wxString& text)
{
    PageRanges ranges;
    return text == L"-1" ||
           QZMMRange::RangeStringToRangeValues(QZMMRange().ReadTyped(text), ranges) == ERR_RANGE_NONE;
}
