// The page size that a job prints on. Where a job is asked for, kSelectedJobs stands for what the selected
// ones share.
#pragma once

#include "jp/core/String.h"

class QZControlInfo;

/// Under the keyword that has it; `ofMany` where the jobs differ.
KeyValue GetPaperOfJob(const QZControlInfo& model, int job, const String& ofMany);
/// In hundredths of a point. False for an unknown size, whose lengths stay as they are.
bool MeasurePaperOfJob(const QZControlInfo& model, int job, const KeyValue& paper, long& width, long& height);
