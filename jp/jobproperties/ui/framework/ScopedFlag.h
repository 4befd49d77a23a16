// Raises a flag for the length of a scope and puts back what it was, so that such scopes can nest.
#pragma once

#include <utility>

class [[nodiscard]] ScopedFlag
{
public:
    explicit ScopedFlag(bool& flag, bool value = true) : m_flag(flag), m_former(std::exchange(flag, value)) {}
    ~ScopedFlag() { m_flag = m_former; }
    ScopedFlag(const ScopedFlag&) = delete;
    ScopedFlag& operator=(const ScopedFlag&) = delete;

private:
    bool& m_flag;
    const bool m_former;
};
