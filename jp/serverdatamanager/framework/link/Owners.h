// Owners of what the server frameworks hand out, so that every road out of a function releases it.
//
//     int count = 0;
//     TextList names(count), values(count);
//     if (const long result = Call(FEAT_getFeatureList, handle, names.Out(), values.Out(), &count)) ...
#pragma once

#include "jp/serverdatamanager/framework/data/ResultCodes.h"
#include "jp/serverdatamanager/framework/data/Texts.h"
#include "vrok10.h"

#include <chrono>
#include <functional>
#include <memory>
#include <utility>

namespace vyx_ap_internal_framework
{

/// One record or block. `Out()` is the argument of the call that fills it; it releases an earlier content.
template <class T, void (*Release)(T*)>
class Owned
{
public:
    Owned() = default;
    ~Owned() { Reset(); }
    Owned(const Owned&) = delete;
    Owned& operator=(const Owned&) = delete;

    T** Out()
    {
        Reset();
        return &m_pointer;
    }
    T* Get() const { return m_pointer; }
    T* operator->() const { return m_pointer; }
    explicit operator bool() const { return m_pointer != nullptr; }

private:
    void Reset()
    {
        if (m_pointer) Release(std::exchange(m_pointer, nullptr));
    }

    T* m_pointer = nullptr;
};

/// An array whose length the call writes into `count`. Parallel arrays share one count, which must outlive
/// them. Filled once.
template <class T, void (*Release)(T*, int)>
class OwnedList
{
public:
    explicit OwnedList(const int& count) : m_count(count) {}
    ~OwnedList()
    {
        if (m_items) Release(m_items, m_count);
    }
    OwnedList(const OwnedList&) = delete;
    OwnedList& operator=(const OwnedList&) = delete;

    T** Out() { return &m_items; }
    int size() const { return m_items && m_count > 0 ? m_count : 0; }
    const T* begin() const { return m_items; }
    const T* end() const { return m_items + size(); }
    /// Null or zero beyond the end: a server may leave out one of several parallel lists.
    T operator[](int index) const { return index >= 0 && index < size() ? m_items[index] : T{}; }

private:
    T* m_items = nullptr;
    const int& m_count;
};

namespace release
{
template <class T>
void Block(T* block)
{
    lumetra_free(block);
}

template <class T>
void Array(T* items, int)
{
    lumetra_free(items);
}

template <class T, void (*Release)(T*)>
void Each(T** items, int count)
{
    for (int i = 0; i < count; ++i)
        if (items[i]) Release(items[i]);
    lumetra_free(items);
}

/// The frameworks' release calls take a server handle and a ticket, and read neither.
template <class T, auto Release>
void Record(T* record)
{
    Release(nullptr, record, nullptr);
}
}  // namespace release

template <class T>
using Block = Owned<T, release::Block<T>>;
/// A record with a release call of its own: `Record<LumetraServerInfo, SERVER_freeInfo>`.
template <class T, auto Release>
using Record = Owned<T, release::Record<T, Release>>;

using Text = Block<char>;
using ReceivedSet = Owned<LumetraAttributes, freeLumetraAttributes>;
using AttrKey = Record<LumetraAttrKey, ATTR_freeKey>;

using TextList = OwnedList<char*, freeStringList>;
using NumberList = OwnedList<int, release::Array<int>>;
using SetList = OwnedList<LumetraAttributes*, release::Each<LumetraAttributes, freeLumetraAttributes>>;
using AttrKeyList =
    OwnedList<LumetraAttrKey*, release::Each<LumetraAttrKey, release::Record<LumetraAttrKey, ATTR_freeKey>>>;

/// A session of one service; closed with its scope, if it was opened.
///
///     Session files(FT_closeSession);
///     if (const long result = Call(FT_openSession, handle, files)) return result;
class Session
{
public:
    using CloseCall = LumetraResult (*)(LumetraSessionHandle*, LumetraNBTicket*);

    explicit Session(CloseCall close) : m_close(close) {}
    ~Session() { Close(); }
    Session(const Session&) = delete;
    Session& operator=(const Session&) = delete;

    operator LumetraSessionHandle*() { return &m_record; }
    bool IsOpen() const { return m_record.connection != nullptr; }
    /// For callers to whom the result of the close matters; 0 when it is not open.
    long Close();
    /// The server is gone: there is nobody to tell.
    void Abandon() { m_record = {}; }

private:
    LumetraSessionHandle m_record{};
    CloseCall m_close;
};

/// An operation that runs on, or a subscription; it ends with its owner. Declare it after the outputs of its
/// call, so that it ends before they go.
class Ticket
{
public:
    /// What `Wait` answers when it was told to stop.
    static constexpr long kStopped = -103;

    struct Progress {
        int percent;  ///< 100 only when the operation has ended
        long result;
    };

    Ticket() = default;
    ~Ticket() { End(); }
    Ticket(Ticket&& other) noexcept : m_record(std::exchange(other.m_record, {})) {}
    Ticket& operator=(Ticket&& other) noexcept;

    operator LumetraNBTicket*() { return &m_record; }
    bool IsActive() const { return m_record.inUse != 0; }

    /// A ticket that no call used has ended with 0.
    Progress Check();
    /// The operation's result. Ends early when `stop` says so or the toolkit thread of the caller is deleted.
    long Wait(const std::function<bool()>& stop = {});
    /// No callback of a subscription runs any more when this returns.
    void End();

private:
    LumetraNBTicket m_record{};
};

/// Runs `start(ticket)` to its end as a blocking call would, but gives up with kRequestCancelled when the
/// thread's Interruption asks for that.
long CallInterruptibly(const std::function<long(LumetraNBTicket*)>& start);

/// The same for one function of the frameworks, whose ticket is left out:
///
///     Call(DEV_getNumDevices, handle, &count)
///
/// No call to a server is made otherwise: any of them may stay without an answer, and whoever ends a session
/// must not have to wait for it.
template <class Result, class... Parameters, class... Arguments>
long Call(Result (*function)(Parameters...), Arguments&&... arguments)
{
    return CallInterruptibly([&](LumetraNBTicket* ticket) -> long { return function(arguments..., ticket); });
}

/// The pauses between two looks at something that gives no signal: short at first, then longer. They end when
/// the thread's Interruption asks for that.
class Backoff
{
public:
    explicit Backoff(std::chrono::milliseconds longest = std::chrono::milliseconds(20)) : m_longest(longest)
    {
    }
    void Pause();

private:
    std::chrono::milliseconds m_next{1};
    std::chrono::milliseconds m_longest;
};

/// A connection of the frameworks; disconnected with its owner, also when it was lost.
class ServerHandle
{
public:
    ServerHandle() = default;
    ~ServerHandle() { Disconnect(); }
    ServerHandle(const ServerHandle&) = delete;
    ServerHandle& operator=(const ServerHandle&) = delete;

    /// For the connects that make the record themselves.
    LumetraServerHandle** Out();
    /// For the connects that fill a record of the caller.
    LumetraServerHandle* OwnRecord();
    /// Null while no connect has succeeded.
    LumetraServerHandle* Get() const { return m_record.serverName ? &m_record : m_made; }
    void Disconnect();

private:
    LumetraServerHandle* m_made = nullptr;
    mutable LumetraServerHandle m_record{};
};

/// Texts as the array of pointers that a call takes.
class TextArray
{
public:
    TextArray() = default;
    explicit TextArray(std::vector<std::string> texts) : m_texts(std::move(texts)) {}
    /// In UTF-8.
    explicit TextArray(const Strings& texts);

    void Add(std::string text) { m_texts.push_back(std::move(text)); }
    int size() const { return static_cast<int>(m_texts.size()); }
    /// Valid until the next `Add` or `Pointers`.
    char** Pointers(bool nullForEmpty = false);

private:
    std::vector<std::string> m_texts;
    std::vector<char*> m_pointers;
};

}  // namespace vyx_ap_internal_framework
