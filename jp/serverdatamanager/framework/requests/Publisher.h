// Hands update events to those who have subscribed to their type.
#pragma once

#include "jp/serverdatamanager/framework/data/Event.h"

#include <functional>
#include <map>
#include <mutex>

namespace vyx_ap_internal_framework
{
/// Any thread may call it, also a subscriber's callback.
class CPublisher
{
public:
    using Callback = std::function<void(const CEvent&)>;

    /// The subscriber's id, above 0; kNullCallback without a callback.
    long AddSubscriber(enumSubscription type, Callback callback);
    /// Waits for a delivery that is under way, so the callback never runs afterwards. kSubscriberNotFound.
    long RemoveSubscriber(long id);
    /// Forgets all subscribers, at the end of the program. Each should have gone by itself, so there is a
    /// line for a log about each.
    Strings ExitProc();

    /// To the subscribers of exactly its type, in their order. One that throws does not keep it from the
    /// others.
    void PublishUpdate(const CEvent& event);

private:
    struct CSubscriber {
        String LogError(long code) const;

        enumSubscription m_eSubscriptionType;
        Callback m_callback;
    };

    std::recursive_mutex m_mutex;
    std::map<long, CSubscriber> m_subscribers;
    long m_nLastID = 0;
};
}  // namespace vyx_ap_internal_framework
