// The finisher for hosts that build a book without the window.
#pragma once

#include "jp/jobproperties/jpmanager/TrimRules.h"

#include <memory>

class QZControlInfo;

/// Null when the model's printer states limits that contradict each other.
std::unique_ptr<TrimRules> MakeTicketTrims(const QZControlInfo& model);
