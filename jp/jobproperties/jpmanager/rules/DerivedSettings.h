// What follows from the other settings of a job, whoever has made it: tickets and drivers store trims without
// the finished size that they leave. It is worked out whenever a job is loaded, and is no change of the job.
#pragma once

#include "jp/core/String.h"

class QZControlInfo;

/// Of a job in the model.
KeyValues GetDerivedSettings(const QZControlInfo& model, int job);
