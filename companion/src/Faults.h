// Faults on demand: lists of functions that are to be slow, silent or failing. Without entries nothing fails
// of itself. The functions that were called are listed in the file that VROK_CALL_LOG names.
#pragma once

#include "DataFiles.h"

#include <chrono>
#include <optional>
#include <string>
#include <vector>

namespace companion
{

struct Fault {
    std::chrono::milliseconds delay{0};  // negative when no answer ever comes
    std::optional<LumetraResult> result;
};

/// The entries of one list with their counts. Guarded by whoever holds it.
class FaultList
{
public:
    FaultList() = default;
    /// Reports a list that it cannot understand under this name, and counts it as empty.
    FaultList(const Json& entries, const std::string& name);

    /// Counts a call and returns what is to happen to it, if anything.
    std::optional<Fault> next(const std::string& function);

private:
    struct Entry {
        std::string function;  // the whole name, or its beginning followed by "*"
        int skip;
        int times;
        Fault fault;
        int calls = 0;

        bool matches(const std::string& name) const;
    };
    std::vector<Entry> m_entries;
};

/// The entries of the environment setting VROK_FAULTS, which hold for every server.
std::optional<Fault> nextEnvironmentFault(const std::string& function);

}  // namespace companion
