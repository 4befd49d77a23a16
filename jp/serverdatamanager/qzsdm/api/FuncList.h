// Filling a host's table of functions.
#pragma once

#include <vyxjp/sdm.h>

/// Sets the owner and the slots up to the table's version; a table may be no longer than those. The user is
/// told of a table that is too old for the window, which is filled all the same.
void SDMFillFuncList(void* handle, SDMFuncList& table);
