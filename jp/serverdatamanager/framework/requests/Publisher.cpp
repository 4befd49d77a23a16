#include "Publisher.h"

#include "jp/serverdatamanager/framework/data/ResultCodes.h"

namespace vyx_ap_internal_framework
{
long CPublisher::AddSubscriber(enumSubscription type, Callback callback)
{
    if (!callback) return kNullCallback;
    const std::lock_guard lock(m_mutex);
    m_subscribers.emplace(++m_nLastID, CSubscriber{type, std::move(callback)});
    return m_nLastID;
}

long CPublisher::RemoveSubscriber(long id)
{
    const std::lock_guard lock(m_mutex);
    return m_subscribers.erase(id) ? kSuccess : kSubscriberNotFound;
}

Strings CPublisher::ExitProc()
{
    const std::lock_guard lock(m_mutex);
    Strings errors;
    for (const auto& [id, subscriber] : std::exchange(m_subscribers, {}))
        errors.push_back(subscriber.LogError(kNotUnsubscribed));
    return errors;
}

String CPublisher::CSubscriber::LogError(long code) const
{
    return GetSubscriptionName(m_eSubscriptionType) + L": " + GetErrorTxt(code);
}

void CPublisher::PublishUpdate(const CEvent& event)
{
    const std::lock_guard lock(m_mutex);
    // A callback may add and remove subscribers, itself included.
    const auto subscribers = m_subscribers;
    for (const auto& [id, subscriber] : subscribers) {
        if (!event.IsType(subscriber.m_eSubscriptionType) || !m_subscribers.count(id)) continue;
        try {
            subscriber.m_callback(event);
        } catch (...) {
            // There is nobody to tell.
        }
    }
}
}  // namespace vyx_ap_internal_framework
