// The keys under which a server keeps the help texts of clear and special inks. The texts cross the table
// without them, so both sides must have the same keys in the same order.
#pragma once

#include "jp/core/String.h"

/// For a printer that names its topics.
Strings GetCDIHelpKeys(Strings topics);
/// For one that only has a version of the inks.
Strings GetBuiltInCDIHelpKeys(const String& version);
