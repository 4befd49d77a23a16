// What every exported function does around its work.
#pragma once

#include "jp/jobproperties/dllapi1_1/control/JPCtrlData.h"

#include <mutex>
#include <vyxjp/jp1_1.h>

#include <wx/log.h>

/// Held for a whole call, also while its window runs. No worker thread takes it.
inline std::recursive_mutex& LibraryLock()
{
    static std::recursive_mutex lock;
    return lock;
}

/// One call at a time, none of the toolkit's messages, and `failure` in place of any exception.
template <typename Result, typename Work>
Result Guarded(Result failure, Work work) noexcept
{
    try {
        const std::lock_guard lock(LibraryLock());
        const wxLogNull quiet;
        return work();
    } catch (...) {
        return failure;
    }
}

constexpr long ToResult(bool success)
{
    return success ? JP_OK : JP_FAILED;
}

/// For work on the library's data that tells whether it has succeeded.
template <typename Work>
long OnLibrary(Work work) noexcept
{
    return Guarded(JP_FAILED, [&] { return ToResult(work(GetGlobalData())); });
}

/// For work on the session of a slot, which lasts meanwhile; false when there is none.
template <typename Work>
bool AskSession(int slot, Work work) noexcept
{
    return Guarded(false, [&] {
        JPUISession* session = GetGlobalData().GetUISession(slot);
        if (!session) return false;
        const JPCtrlData::SlotUse use(GetGlobalData(), slot);
        return static_cast<bool>(work(*session));
    });
}

template <typename Work>
long OnSession(int slot, Work work) noexcept
{
    return ToResult(AskSession(slot, work));
}
