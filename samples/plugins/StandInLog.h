// How the stand-ins for plug-ins tell of their calls.
#pragma once

#include <cstdlib>
#include <fstream>
#include <sstream>

/// Appends a line to the file that VYX_STANDIN_LOG names, if any: the entry and its arguments, with tabs
/// between.
template <class... Arguments>
void LogCall(const char* entry, const Arguments&... arguments)
{
    const char* file = secure_getenv("VYX_STANDIN_LOG");
    if (!file || !*file) return;
    std::ostringstream line;
    line << entry;
    ((line << '\t' << arguments), ...);
    line << '\n';
    std::ofstream(file, std::ios::app) << line.str();
}
