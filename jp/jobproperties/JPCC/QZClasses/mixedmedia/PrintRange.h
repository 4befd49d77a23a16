// The pages, sheets or records that a job or one of its features prints, as people type them.
#pragma once

#include "jp/core/String.h"

/// "1, 4, 5 - 20" becomes "1,4,5-20".
String WithoutBlanks(const String& range);
/// An ascending list such as "1,4,5-20", without overlaps or an open end. There is no last page.
bool IsValidPrintRange(const String& text);
