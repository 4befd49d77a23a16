// Lets a thread give up a blocking call that may take long, as the reading of a paper catalog or the download
// of a page does. While the object lives, such a call of this thread ends with kRequestCancelled once `asked`
// is true.
#pragma once

#include <functional>
#include <utility>

namespace vyx_ap_internal_framework
{
class Interruption
{
public:
    explicit Interruption(std::function<bool()> asked) : m_outer(std::exchange(s_asked, std::move(asked))) {}
    ~Interruption() { s_asked = std::move(m_outer); }
    Interruption(const Interruption&) = delete;
    Interruption& operator=(const Interruption&) = delete;

    static bool IsAsked() { return s_asked && s_asked(); }

private:
    static inline thread_local std::function<bool()> s_asked;
    std::function<bool()> m_outer;
};
}  // namespace vyx_ap_internal_framework
