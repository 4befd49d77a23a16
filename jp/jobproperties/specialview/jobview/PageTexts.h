// How pages and entries of mixed media read in every window, and the tool tips of the job view. None of it
// needs the mixed-media panel.
#pragma once

#include "jp/jobproperties/jpmanager/jobs/JPJobPageInfo.h"

class JPUIBase;
class JPUISession;

/// The page beside which a sheet is inserted; the last one has no number.
String DescribeInsertionPage(const JPUISession& session, const String& page);
/// A range alone: "3-5", "Before 5", "After last page".
String DescribePlace(const JPUISession& session, const String& range);
/// "Front Cover", "3-5", "2 Blank before 5". `range` is the entry's, with the marks of an insertion.
String DescribeMixedMedia(const JPUISession& session, enumMMSettingType kind, const String& range);

// `window` is any control of the session; the columns of a tip are measured in its font.
/// Appends the settings of the job's own pages.
void GetJobPageSetting(const JPUIBase& window, const JPJobPageInfo& info, Strings& names, Strings& values);
/// For entry 0 those; else the settings of the model's mixed-media entry `entry - 1`. `duplex`, unless it is
/// empty, is named too. False, and `tip` as it was, when there is no such entry.
bool GetMixedMediaToolTips(const JPUIBase& window, const JPJobPageInfo& info, int entry, const String& duplex,
                           String& tip);
