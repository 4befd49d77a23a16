// What a host may name as the pages of an entry, and what it may not set in a job.
#pragma once

#include "QZMMSetting.h"
#include "QZMixedMediaInfo.h"
#include "jp/core/StrUtl.h"

/// Whether a job that has this text can be read again.
inline bool NamesPages(const wxString& text)
{
    PageRanges ranges;
    return text == L"-1" ||
           QZMMRange::RangeStringToRangeValues(QZMMRange().ReadTyped(text), ranges) == ERR_RANGE_NONE;
}

/// Also as it was read: "*" for all, and inserts with their marks.
inline bool IsRangeOfHost(const String& range)
{
    bool isBefore = false;
    return range.empty() || range == L"*" || NamesPages(QZMMSetting::RevertInsertRange(range, isBefore));
}

/// No job is saved with it, but for "None" where the printer has no mixed media.
inline bool IsOfEntriesAlone(const String& keyword)
{
    KeyValues keywords;
    QZMixedMediaInfo::GetExtraKeys(keywords);
    return HasKey(keywords, keyword);
}
