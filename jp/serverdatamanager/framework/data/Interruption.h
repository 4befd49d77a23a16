// Lets a thread give up a blocking call of a server, which may stay without an answer. While the object
// lives, each such call of this thread ends with kRequestCancelled once `asked` is true. One inside another
// adds to it; one without a question keeps the calls going whatever those around it say.
#pragma once

#include <chrono>
#include <functional>
#include <utility>

namespace vyx_ap_internal_framework
{
class Interruption
{
public:
    using Clock = std::chrono::steady_clock;

    /// How long a thread that waits goes without looking whether it is to give up.
    static constexpr std::chrono::milliseconds kInterval{20};

    explicit Interruption(std::function<bool()> asked)
        : m_asked(std::move(asked)), m_outer(std::exchange(s_innermost, this))
    {
    }
    ~Interruption() { s_innermost = m_outer; }
    Interruption(const Interruption&) = delete;
    Interruption& operator=(const Interruption&) = delete;

    static bool IsAsked()
    {
        for (const Interruption* one = s_innermost; one && one->m_asked; one = one->m_outer)
            if (one->m_asked()) return true;
        return false;
    }

    /// How long the server has owed this thread its answer to the latest call.
    static Clock::duration GetSilence() { return Clock::now() - s_callStart; }
    static void StartCall() { s_callStart = Clock::now(); }

private:
    static inline thread_local const Interruption* s_innermost = nullptr;
    static inline thread_local Clock::time_point s_callStart;
    const std::function<bool()> m_asked;
    const Interruption* const m_outer;
};
}  // namespace vyx_ap_internal_framework
