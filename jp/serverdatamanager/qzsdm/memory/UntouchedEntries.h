// A second word to a save, which the C table has no room for: what of the list nobody has touched.
#pragma once

#include "jp/core/String.h"

#include <utility>

/// While it lives, a save on this thread leaves these entries as the server has them by now, where they come
/// unchanged. Only those count that are saved as a whole, such as mixed media.
class UntouchedEntries
{
public:
    explicit UntouchedEntries(KeyValues entries)
        : m_entries(std::move(entries)), m_outer(std::exchange(s_entries, &m_entries))
    {
    }
    ~UntouchedEntries() { s_entries = m_outer; }
    UntouchedEntries(const UntouchedEntries&) = delete;
    UntouchedEntries& operator=(const UntouchedEntries&) = delete;

    /// Null outside.
    static const KeyValues* Get() { return s_entries; }

private:
    static inline thread_local const KeyValues* s_entries = nullptr;
    const KeyValues m_entries;
    const KeyValues* const m_outer;
};
