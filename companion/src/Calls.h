// The road that every call takes: find the connection, look for a fault, do the work on the server's files,
// hand out the answer. A function of the frameworks names its inputs and its work; the rest is here.
//
//     LumetraResult DEV_getInfo(LumetraServerHandle* handle, int device, LumetraDeviceInfo** info,
//                               LumetraNBTicket* ticket)
//     {
//         clear(info);
//         return call(__func__, handle, ticket, in(device), [=](Server& server, int device) {
//             give(info, ...);
//         });
//     }
//
// The work may run later, when the call's inputs are gone. It gets copies of what `in` names, and must
// capture nothing but outputs and numbers.
#pragma once

#include "Connections.h"
#include "Events.h"
#include "Tickets.h"

#include <optional>
#include <tuple>

namespace companion
{

// ---- Inputs ----

/// A text that may be missing.
struct OrEmpty {
    const char* text;
};
/// A set that may be missing.
struct OrNone {
    const LumetraAttributes* set;
};
struct TextArray {
    const char* const* texts;
    int count;
};

template <class T>
bool isGiven(const T&)
{
    return true;
}
template <class T>
bool isGiven(T* const& pointer)
{
    return pointer != nullptr;
}
inline bool isGiven(const TextArray& array)
{
    return array.texts || array.count <= 0;
}
inline bool isGiven(const LumetraObjPath* path)
{
    return path && isGiven(TextArray{path->texts, path->count});
}

template <class T>
T keep(const T& value)
{
    return value;
}
inline std::string keep(const char* text)
{
    return text;
}
inline std::string keep(const OrEmpty& input)
{
    return input.text ? input.text : "";
}
inline PassedSet keep(const LumetraAttributes* set)
{
    return PassedSet(*set);
}
inline std::optional<PassedSet> keep(const OrNone& input)
{
    return input.set ? std::optional<PassedSet>(*input.set) : std::nullopt;
}
inline std::vector<std::string> keep(const TextArray& array)
{
    std::vector<std::string> texts;
    for (int i = 0; i < array.count; ++i)
        texts.push_back(array.texts[i] ? array.texts[i] : "");
    return texts;
}
inline std::vector<std::string> keep(const LumetraObjPath* path)
{
    return keep(TextArray{path->texts, path->count});
}

/// The inputs that a call's work needs; a null pointer among them refuses the call.
template <class... Raw>
std::tuple<Raw...> in(Raw... inputs)
{
    return {inputs...};
}

// ---- The road ----

/// The results of the road itself: the color services have numbers of their own.
struct Codes {
    LumetraResult badArgument;
    LumetraResult badHandle;
    LumetraResult noSession;
    LumetraResult lost;
    LumetraResult timeout;
    LumetraResult data;
};
const Codes& codesOf(const char* function);

/// What a call found at its start, or the result that ends it.
struct Found {
    std::shared_ptr<Connection> connection;
    std::shared_ptr<Session> session;
    LumetraResult result = LUMETRA_OK;
};
Found find(const char* function, const LumetraServerHandle* handle);
Found find(const char* function, const LumetraSessionHandle* session, bool (*fits)(const Session&));

struct Trip {
    const char* function;
    LumetraNBTicket* ticket;
    std::shared_ptr<Server> server;          // whose faults apply and whose files the work uses; may be null
    int timeout;                             // seconds
    std::shared_ptr<Connection> connection;  // null when the answer does not depend on one
    std::shared_ptr<Subscription> subscription;

    Trip(const char* function, LumetraNBTicket* ticket, std::shared_ptr<Server> server, int timeout)
        : function(function), ticket(ticket), server(std::move(server)), timeout(timeout)
    {
    }
    Trip(const char* function, LumetraNBTicket* ticket, const std::shared_ptr<Connection>& connection)
        : Trip(function, ticket, connection->server, connection->timeout)
    {
        this->connection = connection;
    }
};
LumetraResult travel(const Trip& trip, const std::function<LumetraResult()>& work);

/// Runs something and turns whatever it throws into a result of the function.
LumetraResult guarded(const char* function, const std::function<LumetraResult()>& run);

// ---- Calls on a handle ----

/// The work's own result, or success when it has none.
template <class Work, class... Inputs>
LumetraResult resultOf(const Work& work, Inputs&&... inputs)
{
    if constexpr (std::is_void_v<std::invoke_result_t<const Work&, Inputs...>>) {
        work(std::forward<Inputs>(inputs)...);
        return LUMETRA_OK;
    } else {
        return work(std::forward<Inputs>(inputs)...);
    }
}

/// The common part of the calls below. `work` gets what was found, then the inputs.
template <class Work, class... Raw>
LumetraResult callWith(const char* function, const Found& found, LumetraNBTicket* ticket,
                       const std::tuple<Raw...>& inputs, const Work& work,
                       std::shared_ptr<Subscription> subscription = nullptr)
{
    if (found.result) return found.result;
    return guarded(function, [&] {
        if (!std::apply([](const auto&... input) { return (isGiven(input) && ...); }, inputs))
            return codesOf(function).badArgument;
        auto kept = std::apply([](const auto&... input) { return std::make_tuple(keep(input)...); }, inputs);
        Trip trip(function, ticket, found.connection);
        trip.subscription = std::move(subscription);
        return travel(trip, [found, kept = std::move(kept), work] {
            return std::apply([&](const auto&... input) { return resultOf(work, found, input...); }, kept);
        });
    });
}

/// work(Server&, inputs...)
template <class Work, class... Raw>
LumetraResult call(const char* function, const LumetraServerHandle* handle, LumetraNBTicket* ticket,
                   const std::tuple<Raw...>& inputs, Work work)
{
    return callWith(function, find(function, handle), ticket, inputs,
                    [work](const Found& found, const auto&... input) {
                        return resultOf(work, *found.connection->server, input...);
                    });
}

// ---- Calls on a session ----

template <class S>
bool isSession(const Session& session)
{
    return dynamic_cast<const S*>(&session) != nullptr;
}

/// work(Server&, S& session, inputs...)
template <class S, class Work, class... Raw>
LumetraResult call(const char* function, const LumetraSessionHandle* session, LumetraNBTicket* ticket,
                   const std::tuple<Raw...>& inputs, Work work)
{
    return callWith(function, find(function, session, isSession<S>), ticket, inputs,
                    [work](const Found& found, const auto&... input) {
                        return resultOf(work, *found.connection->server, static_cast<S&>(*found.session),
                                        input...);
                    });
}

/// make(Server&, inputs...) returns the new session.
template <class Make, class... Raw>
LumetraResult openSession(const char* function, const LumetraServerHandle* handle,
                          LumetraSessionHandle* session, LumetraNBTicket* ticket,
                          const std::tuple<Raw...>& inputs, const Make& make)
{
    return callWith(function, find(function, handle), ticket, std::tuple_cat(in(session), inputs),
                    [make](const Found& found, LumetraSessionHandle* session, const auto&... input) {
                        Connection& connection = *found.connection;
                        const int32_t number =
                            connections().addSession(connection, make(*connection.server, input...));
                        *session = {number, connection.handle};
                    });
}

/// For families whose sessions hold nothing of their own.
template <class S>
LumetraResult openSession(const char* function, const LumetraServerHandle* handle,
                          LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return openSession(function, handle, session, ticket, in(),
                       [](Server&) { return std::make_shared<S>(); });
}

/// Closes the session and empties the record, whatever the result. The work gets the closed session.
LumetraResult closeSession(const char* function, LumetraSessionHandle* session, LumetraNBTicket* ticket,
                           bool (*fits)(const Session&),
                           const std::function<void(Server&, Session&)>& work = nullptr);
template <class S>
LumetraResult closeSession(const char* function, LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return closeSession(function, session, ticket, isSession<S>);
}

// ---- Subscriptions ----

/// `prepare(Server&, Subscription&, inputs...)` runs before the subscription begins.
template <class Prepare, class... Raw>
LumetraResult subscribe(const char* function, const Found& found, LumetraNBTicket* ticket,
                        const std::tuple<Raw...>& inputs, const Prepare& prepare)
{
    if (found.result) return found.result;
    return guarded(function, [&] {
        auto subscription = std::make_shared<Subscription>();
        subscription->number = newOperationNumber();
        subscription->connection = found.connection;
        return callWith(
            function, found, ticket, inputs,
            [prepare, subscription](const Found& found, const auto&... input) {
                prepare(*found.connection->server, *subscription, input...);
                events().add(subscription);
            },
            subscription);
    });
}

/// A subscription whose callback receives one kind of event, or none at all.
template <class Event>
LumetraResult subscribe(const char* function, const Found& found, LumetraNBTicket* ticket,
                        void (*callback)(Event*, void*), void* user,
                        std::function<void(Event*)> Subscription::*receiver = nullptr)
{
    return subscribe(function, found, ticket, in(callback),
                     [=](Server&, Subscription& subscription, void (*callback)(Event*, void*)) {
                         if (receiver) subscription.*receiver = [=](Event* event) { callback(event, user); };
                     });
}

}  // namespace companion
