// What the source files of JPUISession share.
#pragma once

#include "JPUISession.h"
#include "jp/core/Lists.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

#include <algorithm>

namespace session
{
/// The color mode that prints with further process colorants.
constexpr wchar_t kMoreThanCMYK[] = L"CMYKPLUS";

inline bool SameNoCase(const wxString& a, const wxString& b)
{
    return a.CmpNoCase(b) == 0;
}

/// That on which a job is printed: an option, or the lengths of a custom size.
KeyValue GetSheetSize(const QZControlInfo& model, int job);

/// For a host, whatever the locale.
inline SDMList MakeHostsSettings(KeyValues settings)
{
    for (KeyValue& setting : settings)
        if (MayHoldCustomSize(setting.key)) setting.value = StrFmt::GetConvertValue(setting.value);
    return MakeSDMList(settings);
}

// To the host, unless it has passed null.
inline void HandOut(KeyValues pairs, SDMKeyValueList** out)
{
    if (out) *out = MakeHostsSettings(std::move(pairs)).release();
}

inline void HandOut(const wxString& text, wchar_t** out)
{
    if (out) *out = MakeSDMText(text).release();
}

/// The `count` numbers that follow the first element of a host's array.
inline wxArrayInt ReadCounted(const int* array, int count)
{
    wxArrayInt numbers;
    for (int i = 1; i <= count; ++i)
        numbers.Add(array[i]);
    return numbers;
}
}  // namespace session
