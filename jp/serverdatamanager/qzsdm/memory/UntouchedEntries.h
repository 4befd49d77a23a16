// A second word to a save, which the C table has no room for: what of the list nobody has touched.
#pragma once

#include "jp/core/String.h"

#include <utility>

/// While it lives, a save on this thread leaves all this as the server has it by now.
class UntouchedEntries
{
public:
    /// `entries` count where they come unchanged, and only those that are saved as a whole, such as mixed
    /// media. `settings` are others that each save must name, with the values that the server had last.
    explicit UntouchedEntries(KeyValues entries, KeyValues settings = {})
        : m_entries(std::move(entries)),
          m_settings(std::move(settings)),
          m_outer(std::exchange(s_current, this))
    {
    }
    ~UntouchedEntries() { s_current = m_outer; }
    UntouchedEntries(const UntouchedEntries&) = delete;
    UntouchedEntries& operator=(const UntouchedEntries&) = delete;

    /// Null outside.
    static const UntouchedEntries* Get() { return s_current; }
    const KeyValues& GetEntries() const { return m_entries; }
    const KeyValues& GetSettings() const { return m_settings; }

private:
    static inline thread_local const UntouchedEntries* s_current = nullptr;
    const KeyValues m_entries;
    const KeyValues m_settings;
    const UntouchedEntries* const m_outer;
};
