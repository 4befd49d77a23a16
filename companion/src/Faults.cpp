#include "Faults.h"

#include "ServerFolders.h"

#include <cstdlib>
#include <mutex>

namespace companion
{

FaultList::FaultList(const Json& entries, const std::string& name)
{
    try {
        for (const Json& entry : list(entries)) {
            Fault fault{std::chrono::milliseconds(number<int>(member(entry, "ms"))), std::nullopt};
            const Json& result = member(entry, "result");
            if (!result.is_null()) fault.result = number<LumetraResult>(result);
            m_entries.push_back({text(member(entry, "function")), number<int>(member(entry, "skip")),
                                 number<int>(member(entry, "times")), fault});
        }
    } catch (const BadValue& error) {
        reportUnreadable(name, *describe(error, entries));
        m_entries.clear();
    }
}

bool FaultList::Entry::matches(const std::string& name) const
{
    if (function.empty() || function.back() != '*') return name == function;
    return name.compare(0, function.size() - 1, function, 0, function.size() - 1) == 0;
}

std::optional<Fault> FaultList::next(const std::string& function)
{
    for (Entry& entry : m_entries) {
        if (!entry.matches(function)) continue;
        const int call = entry.calls++;
        if (call >= entry.skip && (entry.times <= 0 || call - entry.skip < entry.times)) return entry.fault;
    }
    return std::nullopt;
}

std::optional<Fault> nextEnvironmentFault(const std::string& function)
{
    struct Shared {
        std::mutex mutex;
        FaultList list;

        Shared()
        {
            const char* setting = std::getenv("VROK_FAULTS");
            if (!setting || !*setting) return;
            try {
                list = FaultList(parseData("VROK_FAULTS", setting), "VROK_FAULTS");
            } catch (const DataError&) {
                // It was reported, and counts as empty.
            }
        }
    };
    static Shared& shared = *new Shared;  // never destroyed: calls may come until the process ends
    std::lock_guard lock(shared.mutex);
    return shared.list.next(function);
}

}  // namespace companion
