// Makes a C function of an operation: `Entry<sdm::GetTrayInfo>::Call(handle, device, out)` finds the session,
// passes the gate, refuses null pointers, converts the result, and lets no exception out.
#pragma once

#include "jp/serverdatamanager/framework/data/Interruption.h"
#include "jp/serverdatamanager/framework/data/TextLocale.h"
#include "jp/serverdatamanager/qzsdm/refresh/Server.h"
#include "jp/serverdatamanager/qzsdm/session/SessionList.h"

#include <type_traits>

namespace sdm
{
/// In what an entry differs from that.
enum Rule : unsigned {
    kUsual = 0,
    /// It runs whatever the session's state.
    kNoGate = 1,
    /// The operation takes a null text as an empty one.
    kNullTexts = 2,
    /// The operation looks at all its pointers itself.
    kOwnChecks = 4,
    /// The outputs are null or 0 from the start, and so after any failure.
    kClears = 8,
    /// The result is the application processor's own.
    kRaw = 16,
    /// The result is true or false, and so false for any refusal. A `bool` result implies it.
    kTruth = 32,
};

/// An SDM code in place of an exception.
template <typename Work>
long Guarded(Work work) noexcept
{
    try {
        return work();
    } catch (const std::bad_alloc&) {
        return SDM_ERR_MEMORY;
    } catch (...) {
        return SDM_ERR_FAILED;
    }
}

template <auto operation, unsigned rules = kUsual, long badHandle = SDM_ERR_ARGUMENT>
class Entry;

template <typename Result, typename... Arguments, Result (*operation)(CSDMToAP&, Arguments...),
          unsigned rules, long badHandle>
class Entry<operation, rules, badHandle>
{
public:
    static Result Call(void* handle, Arguments... arguments) noexcept
    {
        if constexpr ((rules & kClears) != 0) (Clear(arguments), ...);

        Result answer{};
        const long refusal = Guarded([&] {
            const std::shared_ptr<CSDMToAP> session = SessionList::Find(handle);
            if (!session) return badHandle;
            if (const long gate = rules & kNoGate ? SDM_OK : session->HandleConnecting()) return gate;
            if ((IsMissing(arguments) || ...)) return SDM_ERR_ARGUMENT;
            const ap::Interruption ended([&] { return session->IsStopping(); });
            const ap::TextLocale locale(session->GetLocale());
            answer = operation(*session, arguments...);
            return SDM_OK;
        });
        if constexpr (std::is_same_v<Result, bool> || (rules & kTruth) != 0)
            return answer;
        else
            return refusal ? refusal : rules & kRaw ? answer : ConvertResult(answer);
    }

private:
    /// Callbacks and pointers that belong to the host may always be null.
    template <typename T>
    static bool IsMissing([[maybe_unused]] const T& argument)
    {
        using Target = std::remove_pointer_t<T>;
        if constexpr (!std::is_pointer_v<T> || std::is_void_v<Target> || std::is_function_v<Target>)
            return false;
        else
            return !argument &&
                   !(rules & (std::is_same_v<Target, const wchar_t> ? kOwnChecks | kNullTexts : +kOwnChecks));
    }

    template <typename T>
    static void Clear([[maybe_unused]] const T& argument)
    {
        if constexpr (std::is_pointer_v<T> && !std::is_const_v<std::remove_pointer_t<T>>)
            if (argument) *argument = {};
    }
};
}  // namespace sdm
