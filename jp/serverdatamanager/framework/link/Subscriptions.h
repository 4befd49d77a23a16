// Subscriptions to the events of a server, each with a token that ends it.
#pragma once

#include "CServerTicket.h"

namespace vyx_ap_internal_framework
{

/// A server refuses a subscription through its ticket, not through the result of the call.
inline long GetRefusal(Ticket& subscription)
{
    const long result = subscription.Check().result;
    return result == LUMETRA_RUNNING ? kSuccess : result;
}

/// `start(callback, user, ticket)` makes the frameworks' call. The token changes only on success.
template <class Event, class Start>
long Subscribe(std::function<void(const Event&)> callback, EventToken& token, Start start)
{
    struct Receiver : std::enable_shared_from_this<Receiver> {
        std::function<void(const Event&)> callback;
    };
    struct Subscription {
        std::shared_ptr<Receiver> receiver = std::make_shared<Receiver>();
        Ticket ticket;
    };
    if (!callback) return kNullParameter;

    const auto subscription = std::make_shared<Subscription>();
    subscription->receiver->callback = std::move(callback);
    void (*deliver)(Event*, void*) = [](Event* event, void* user) {
        // Held meanwhile, since a callback may end its own subscription.
        if (event && user) static_cast<Receiver*>(user)->shared_from_this()->callback(*event);
    };
    long result = start(deliver, subscription->receiver.get(), subscription->ticket);
    if (result == kSuccess) result = GetRefusal(subscription->ticket);
    if (result == kSuccess) token = {subscription, &subscription->ticket};
    return result;
}

/// Calls back once when the connection is lost, which the frameworks notice within `limit` seconds. The token
/// does not keep the connection alive, and its end waits for a callback that is running.
long WatchForLoss(const std::shared_ptr<CServerTicket>& connection, int limit, std::function<void()> callback,
                  EventToken& token);

}  // namespace vyx_ap_internal_framework
