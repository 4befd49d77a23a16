// Which tables of functions the library has filled itself. It hears of their sessions through
// SDMHostServices, so that their callbacks are free for the host.
#pragma once

#include <atomic>
#include <vyxjp/sdm.h>

class OwnTables
{
public:
    static void Add(const SDMFuncList& table) { s_slot = table.RegisterServerDataCallback; }
    /// Also for a copy.
    static bool Contains(const SDMFuncList* table)
    {
        return table && table->nVersion > 0 && s_slot && table->RegisterServerDataCallback == s_slot;
    }

private:
    static inline std::atomic<decltype(SDMFuncList::RegisterServerDataCallback)> s_slot = nullptr;
};
