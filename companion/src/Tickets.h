// What the tickets of callers stand for. A ticket record holds only a number, and its address is never kept,
// so callers may copy it or free it at any time.
#pragma once

#include "vrok10.h"

#include <chrono>
#include <functional>

namespace companion
{

/// A number for an operation or a subscription.
uint64_t newOperationNumber();

/// Ends what a ticket stands for and empties it.
void endOperation(LumetraNBTicket& ticket);

/// Makes a ticket stand for an operation that ended with this result.
void finish(LumetraNBTicket& ticket, LumetraResult result);

/// An operation that has to wait. `answer` runs within the check that finds the wait over or pointless, and
/// never after the operation was ended.
struct WaitingOperation {
    std::chrono::milliseconds delay;
    std::function<bool()> isPointless;
    std::function<LumetraResult()> answer;
};
void addOperation(uint64_t number, WaitingOperation operation);

}  // namespace companion
