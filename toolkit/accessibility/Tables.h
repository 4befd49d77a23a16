// What a client area answers about its rows as a whole: which are selected, and how they make a table. One
// without rows answers as an empty table.
#pragma once

namespace accessibility
{
// They fill in AtkSelectionIface and AtkTableIface.
void InitSelection(void* data, void*);
void InitTable(void* data, void*);
}  // namespace accessibility
