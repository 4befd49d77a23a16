// Sessions share the connection to a server, but each wants the server's texts in its own language. While the
// object lives, the calls of this thread get them in that locale, whoever has made the connection.
#pragma once

#include "jp/core/String.h"

#include <utility>

namespace vyx_ap_internal_framework
{
class TextLocale
{
public:
    explicit TextLocale(String locale) : m_outer(std::exchange(s_locale, std::move(locale))) {}
    ~TextLocale() { s_locale = std::move(m_outer); }
    TextLocale(const TextLocale&) = delete;
    TextLocale& operator=(const TextLocale&) = delete;

    /// Empty when the thread wants none.
    static const String& Get() { return s_locale; }

private:
    static inline thread_local String s_locale;
    String m_outer;
};
}  // namespace vyx_ap_internal_framework
