// The unit in which a length is read and typed, wherever that is. The numbers of a job do not change with it.
//
// Units are "Point", "Inch" and "MM". A job is an index, or kSelectedJobs.
#pragma once

#include "jp/core/String.h"

class QZControlInfo;

/// The setting that names the unit of a length; empty for a length in the unit of the host, and for any other
/// keyword.
String GetUnitKey(const QZControlInfo& model, const String& length);
/// The lengths whose unit the setting names.
Strings GetLengthsInUnitOf(const QZControlInfo& model, const String& unitKey);

/// That of the job's setting, or that of the host. Empty where the jobs differ.
String GetShownUnit(const QZControlInfo& model, const String& length, int job);
/// As it stands behind a number.
String GetUnitName(const String& unit);
/// In which the model counts.
String GetModelUnit(const QZControlInfo& model, const String& length);
/// How many are shown.
int GetShownDecimals(const QZControlInfo& model, const String& length, const String& unit);
