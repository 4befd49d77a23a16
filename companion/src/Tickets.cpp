/*
 * Answers callers who poll, end or watch what their tickets stand for, working from the number in
 * the ticket alone. That number holds a finished result itself, is known to events(), or leads to
 * a waiting Operation in a shared map. No thread serves the waiting operations: the check that
 * finds the wait over computes the answer. The map and each operation have separate locks, so a
 * slow answer does not hold up checks of other tickets.
 */
#include "Tickets.h"

#include "Events.h"

#include <algorithm>
#include <atomic>
#include <map>
#include <memory>
#include <mutex>
#include <optional>

namespace companion
{

namespace
{

using Clock = std::chrono::steady_clock;

/// The number of a finished operation carries its result, so nothing has to be kept for it.
constexpr uint64_t kFinished = uint64_t(1) << 63;
constexpr uint64_t kInUse = 1;

class Operation
{
public:
    explicit Operation(WaitingOperation operation) : m_operation(std::move(operation)) {}

    struct State {
        float percent;
        LumetraResult result;
    };
    State check()
    {
        std::lock_guard lock(m_mutex);
        // With a delay of 2000 ms, a check after 500 ms reports 25 percent. The cap at 99 keeps
        // 100 for an operation that has its result.
        if (!m_result && !m_operation.isPointless()) {
            const std::chrono::duration<float, std::milli> passed = Clock::now() - m_start;
            if (passed < m_operation.delay)
                return {std::min(99.f, 100 * passed.count() / m_operation.delay.count()), LUMETRA_RUNNING};
        }
        // The first result is kept and later checks repeat it. The answer runs under this
        // operation's lock, so it must not check or end the same operation.
        if (!m_result) m_result = m_operation.answer();
        return {100, *m_result};
    }

    /// Waits for a check that is just writing the answer; later ones write nothing.
    void end()
    {
        std::lock_guard lock(m_mutex);
        // A check that fetched the operation before it left the map finds this result and does not
        // run the answer.
        if (!m_result) m_result = LUMETRA_OK;
    }

private:
    std::mutex m_mutex;
    const Clock::time_point m_start = Clock::now();
    const WaitingOperation m_operation;
    std::optional<LumetraResult> m_result;
};

struct Operations {
    std::mutex mutex;
    // Shared ownership keeps an operation alive for a check in progress after another thread has
    // taken it out of the map.
    std::map<uint64_t, std::shared_ptr<Operation>> byNumber;

    std::shared_ptr<Operation> find(uint64_t number)
    {
        std::lock_guard lock(mutex);
        const auto found = byNumber.find(number);
        return found == byNumber.end() ? nullptr : found->second;
    }
    std::shared_ptr<Operation> take(uint64_t number)
    {
        std::lock_guard lock(mutex);
        const auto node = byNumber.extract(number);
        return node ? node.mapped() : nullptr;
    }
};

Operations& operations()
{
    static Operations& operations =
        *new Operations;  // never destroyed: calls may come until the process ends
    return operations;
}

}  // namespace

uint64_t newOperationNumber()
{
    // Counting starts at 1, because 0 is the number of an empty ticket.
    static std::atomic<uint64_t> last{0};
    return ++last;
}

void finish(LumetraNBTicket& ticket, LumetraResult result)
{
    // The low 32 bits carry the result. Without the cast to uint32_t a negative one would fill the
    // upper bits as well; -1 becomes 0x80000000FFFFFFFF and is read back as -1.
    ticket = {kFinished | uint32_t(result), kInUse};
}

void addOperation(uint64_t number, WaitingOperation operation)
{
    auto added = std::make_shared<Operation>(std::move(operation));
    std::lock_guard lock(operations().mutex);
    operations().byNumber[number] = std::move(added);
}

void endOperation(LumetraNBTicket& ticket)
{
    const uint64_t number = ticket.operation;
    // Emptied first, so ending the same ticket again finds 0 and does nothing.
    ticket = {};
    if (!number || number & kFinished) return;
    // Out of the map first, so that no new check can find it, then end() waits for one that is
    // still running.
    if (const auto operation = operations().take(number)) operation->end();
    events().end(number);
}

}  // namespace companion

using namespace companion;

extern "C" {

LumetraResult NB_checkTicket(LumetraNBTicket* ticket, float* percent, void*, LumetraResult* result)
{
    if (!ticket || !percent || !result) return LUMETRA_BAD_ARGUMENT;
    const uint64_t number = ticket->operation;
    *percent = 100;
    *result = LUMETRA_OK;
    if (number & kFinished) {
        *result = LumetraResult(uint32_t(number));
    } else if (events().has(number)) {
        *percent = 0;
        *result = LUMETRA_RUNNING;
    } else if (const auto operation = operations().find(number)) {
        const auto state = operation->check();
        *percent = state.percent;
        *result = state.result;
    }
    // Tells only that the ticket could be checked; the outcome of the operation is in `result`. An
    // empty or unknown number keeps the 100 percent and LUMETRA_OK set above.
    return LUMETRA_OK;
}

LumetraResult NB_cancel_block_destroy(LumetraNBTicket* ticket)
{
    if (ticket) endOperation(*ticket);
    return LUMETRA_OK;
}

LumetraResult NB_registerCallback(LumetraNBTicket* ticket, void*, void (*callback)(char*))
{
    if (!ticket || !callback) return LUMETRA_BAD_ARGUMENT;
    return events().setMonitorCallback(ticket->operation, callback) ? LUMETRA_OK : LUMETRA_BAD_ARGUMENT;
}
}
