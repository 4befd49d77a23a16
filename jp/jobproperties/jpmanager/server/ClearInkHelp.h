// The keys under which a server keeps the help texts of clear and special inks.
#pragma once

#include "jp/core/String.h"

class QZControlInfo;

/// Those that the description names; empty when it names none.
Strings GetCDIHelpKeysFromPPD(const QZControlInfo& model);
/// Those of that version of the inks, in the order in which the server answers.
Strings GetBuiltInCDIHelpKeys(const String& version);
