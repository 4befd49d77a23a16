// What a number field answers about its value; the text and its editing are GTK's own.
#pragma once

namespace accessibility
{
/// It fills in AtkValueIface.
void InitNumber(void* data, void*);
}  // namespace accessibility
