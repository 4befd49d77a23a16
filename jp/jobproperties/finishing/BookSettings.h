// How a printer's description and a job write what the finisher knows as fields and limits.
#pragma once

#include "TrimmedBook.h"
#include "jp/core/String.h"

#include <optional>

class QZControlInfo;

/// Of the model's printer; nothing when its description contradicts itself.
std::optional<FinisherLimits> ReadFinisherLimits(const QZControlInfo& model);

/// Empty for a paper's width and height.
String GetControlKeyFromFieldID(BookField field);
std::optional<BookField> GetFieldIDFromControlKey(const String& keyword);
/// An option of the trim type.
TrimEntry GetTrim(const String& option);
/// In points; of the unit only the first letter counts.
double getSpineWidth(const String& value, const String& unit);
