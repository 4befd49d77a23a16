// The page size that a job prints on. Where a job is asked for, kSelectedJobs stands for what the selected
// ones share.
#pragma once

#include "jp/core/String.h"

class QZControlInfo;
struct PageSizeForm;

/// Under the keyword that has it; `ofMany` where the jobs differ.
KeyValue GetPaperOfJob(const QZControlInfo& model, int job, const String& ofMany);
/// In hundredths of a point. False for an unknown size, whose lengths stay as they are.
bool MeasurePaperOfJob(const QZControlInfo& model, int job, const KeyValue& paper, long& width, long& height);

/// The page size, if there is one, takes the keywords of the other form, in whose place it comes.
void RenamePageSize(KeyValues& settings, const PageSizeForm& from, const PageSizeForm& to);
/// Drivers and applications name the paper of an entry or a record under keywords of their own. Whoever wrote
/// it, it gets those of this model.
void UsePaperKeysOf(const QZControlInfo& model, KeyValues& settings);
