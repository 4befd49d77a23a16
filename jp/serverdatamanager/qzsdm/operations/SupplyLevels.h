// Levels in percent, from a level and a capacity as printers report them: -2 is unknown, -3 "some is left".
#pragma once

namespace sdm
{
/// A negative level stays the printer's code.
int GetTrayLevel(int level, int capacity);
/// -2 when nothing can be said.
int GetTonerLevel(int level, int capacity);
}  // namespace sdm
