/*
 * Registers a session for its server's events and passes them on to the session's own functions,
 * to SDMHostServices and to the host's callbacks. The tokens keep the registrations; they are
 * replaced when the connection changes and dropped for good when the session ends. Events arrive
 * on another thread, so m_mutex guards the shared state, but it is released before a callback runs
 * or a token goes. m_deviceCall is separate and, where both are needed, is taken first.
 */
#include "SessionEvents.h"

#include "jp/serverdatamanager/framework/data/Interruption.h"
#include "jp/serverdatamanager/framework/data/TextLocale.h"
#include "jp/serverdatamanager/qzsdm/SDMHostServices.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMDataXMLWriter.h"
#include "jp/serverdatamanager/qzsdm/refresh/Server.h"

namespace sdm
{
namespace
{
constexpr int kServerEventEndsPolling = 7;

// Counted for each thread, so that IsInDeviceCall answers for its caller alone. A count, unlike a
// flag, also survives a nested call that returns before the outer one.
thread_local int deviceCalls = 0;

/// From this level on a server sends keys to translate, below it texts in its encoding.
constexpr int kUtf8LevelWithKeys = 3;

struct StatusEvent {
    int type;
    bool isKey;
    bool isSecond;
};

// The key column decides how the text is read, the last one which of the callback's two text
// arguments it fills.
constexpr StatusEvent kStatusEvents[] = {
    {51, false, false},
    {52, false, true},
    {76, true, false},
    {77, true, true},
};

// No value means that the text could not be converted or translated, and the event is then
// dropped. An empty string is a valid text and is delivered, so an empty status still reaches the
// host.
std::optional<String> StatusText(const String& server, const char* text, bool isKey)
{
    if (!text || !*text) return String();
    if (!isKey) {
        const std::shared_ptr<const wxMBConv> converter = Processor().GetServerMBConv(server);
        if (!converter) return std::nullopt;
        return String(wxString(text, *converter));
    }
    String translation;
    if (Processor().GetUTF8TranslationFromServer(server, 0, String(), ap::Wide(text), translation) != SDM_OK)
        return std::nullopt;
    return translation;
}
}  // namespace

SessionEvents::SessionEvents(void* handle, String server, std::function<String()> getLocale,
                             std::function<void()> stopPolling, std::function<void()> serverLost)
    : m_handle(handle),
      m_server(std::move(server)),
      m_getLocale(std::move(getLocale)),
      m_stopPolling(std::move(stopPolling)),
      m_serverLost(std::move(serverLost))
{
}

void SessionEvents::Subscribe()
{
    const auto onServer = [this](const LumetraServerEvent& event) {
        if (event.type == kServerEventEndsPolling) m_stopPolling();
    };
    const auto onDevice = [this](const LumetraDeviceEvent& event) { DeviceEventCallback(event); };
    std::shared_ptr<LumetraServerHandle> connection;
    Processor().GetLumetraServerHandle(m_server, connection);

    // A session works without events, so a refusal is no failure.
    Tokens tokens(4);
    // These calls are made without m_mutex, which SubscribeToTags takes for itself and which is
    // not recursive.
    Processor().BlockRegisterForServerEvents(m_server, onServer, tokens[0]);
    Processor().BlockRegisterForDeviceEvents(m_server, onDevice, tokens[1]);
    Processor().BlockRegisterForServerDisconnectEvents(m_server, m_serverLost, tokens[2]);
    SubscribeToTags(tokens[3]);

    // A token that goes waits for its callback, so it goes after the lock.
    const std::lock_guard lock(m_mutex);
    // The session may have ended during the registrations. The new tokens are then dropped on
    // return, after the lock, as `tokens` was declared before it.
    if (m_ended) return;
    m_tokens.swap(tokens);
    m_connection = connection;
}

void SessionEvents::Follow()
{
    std::shared_ptr<LumetraServerHandle> connection;
    Processor().GetLumetraServerHandle(m_server, connection);
    std::unique_lock lock(m_mutex);
    // No tokens means that the session has not subscribed yet or has ended, and neither is to be
    // subscribed from here. The weak pointer does not keep the old connection alive; once that is
    // gone it yields null, which differs from any live connection.
    const bool isCurrent = m_tokens.empty() || m_connection.lock() == connection;
    lock.unlock();
    if (!isCurrent) Subscribe();
}

long SessionEvents::RegisterForUtilityEvents(std::function<void()> tagsChanged)
{
    {
        const std::lock_guard lock(m_mutex);
        if (m_tagsChanged) return SDM_OK;
        // Stored before SubscribeToTags, which does nothing while it is empty. From then on each
        // Subscribe renews the tag events too.
        m_tagsChanged = std::move(tagsChanged);
    }
    Tokens token(1);
    const long result = SubscribeToTags(token[0]);
    const std::lock_guard lock(m_mutex);
    if (!m_ended) m_tokens.push_back(std::move(token[0]));
    return result;
}

long SessionEvents::SubscribeToTags(ap::EventToken& token)
{
    {
        const std::lock_guard lock(m_mutex);
        if (!m_tagsChanged) return SDM_OK;
    }
    const auto onUtility = [this](const LumetraUtilityEvent& event) {
        // Read without the lock, which is possible because m_tagsChanged is set before this
        // registration and never changes again.
        if (ap::Wide(event.name).CompareNoCase(L"Tags") == 0) m_tagsChanged();
    };
    return Processor().BlockRegisterForUtilityEvents(m_server, onUtility, token);
}

void SessionEvents::Unsubscribe()
{
    // Declared before the lock and so destroyed after it. Destroying a token waits for its
    // callback, and a device event asks HasEnded, which needs m_mutex; under the lock the two
    // would wait for each other. With m_ended set, a Subscribe that is still under way discards
    // its tokens.
    Tokens tokens;
    const std::lock_guard lock(m_mutex);
    m_ended = true;
    m_tokens.swap(tokens);
}

void SessionEvents::WatchConnection(bool watch)
{
    const std::lock_guard lock(m_mutex);
    m_watching = watch;
}

bool SessionEvents::HasEnded() const
{
    const std::lock_guard lock(m_mutex);
    return m_ended;
}

bool SessionEvents::IsWatchingConnection() const
{
    const std::lock_guard lock(m_mutex);
    return m_watching && !m_ended;
}

void SessionEvents::TakeCallbacks(const SessionEvents& former)
{
    // Locks both objects together, which avoids a deadlock whatever the order. Only the watching
    // and the host's callbacks pass over; tokens and the tag function do not.
    const std::scoped_lock lock(m_mutex, former.m_mutex);
    m_watching = former.m_watching;
    m_pfnServerDataCallback = former.m_pfnServerDataCallback;
    m_pfnDeviceStatusCallback = former.m_pfnDeviceStatusCallback;
    m_pCallbackUserData = former.m_pCallbackUserData;
}

void SessionEvents::RegisterServerDataCallback(SDMServerDataCallback callback, void* user)
{
    const std::lock_guard lock(m_mutex);
    m_pfnServerDataCallback = callback;
    // Both callbacks share one user pointer. Removing one leaves the pointer for the other, and
    // the latest registration that is not null sets it for both.
    if (callback) m_pCallbackUserData = user;
}

void SessionEvents::RegisterDeviceStatusCallback(SDMDeviceStatusCallback callback, void* user)
{
    const std::lock_guard call(m_deviceCall);
    const std::lock_guard lock(m_mutex);
    m_pfnDeviceStatusCallback = callback;
    if (callback) m_pCallbackUserData = user;
}

void SessionEvents::DeliverServerData(const CSDMData& data)
{
    const auto write = [&](long heldCatalog) -> wxString {
        CSDMData news = data;
        // A receiver that already holds this catalog gets the document with an empty one. The
        // change is made to a copy, so the session's record keeps its media.
        if (data.HasCatalogOf(heldCatalog)) news.m_mapPCData = std::make_shared<CSDMData::Media>();
        return CSDMDataXMLWriter(news).WriteXMLChanges();
    };
    SDMHostServices::Get().TakeServerData(m_handle, write);

    std::unique_lock lock(m_mutex);
    const SDMServerDataCallback callback = m_pfnServerDataCallback;
    void* const user = m_pCallbackUserData;
    lock.unlock();
    // The text is a temporary, so the pointer that the host receives is good only during the call.
    if (callback) callback(user, write(CSDMData::kNoChecksum).wc_str());
}

void SessionEvents::DeviceEventCallback(const LumetraDeviceEvent& event)
{
    const StatusEvent* kind = std::find_if(std::begin(kStatusEvents), std::end(kStatusEvents),
                                           [&](const StatusEvent& row) { return row.type == event.type; });
    if (kind == std::end(kStatusEvents) ||
        kind->isKey != Processor().IsUTF8VersionGreaterThanOrEqualTo(m_server, kUtf8LevelWithKeys))
        return;
    // Whoever unsubscribes waits for this call.
    const ap::Interruption ended([this] { return HasEnded(); });
    const ap::TextLocale locale(m_getLocale());
    const std::optional<String> text = StatusText(m_server, event.text, kind->isKey);
    if (!text) return;
    // Both pointers stay valid to the end, because `text` owns the characters. For type 52 with
    // the text "Ready" the host gets "" first and "Ready" second.
    const wchar_t* const first = kind->isSecond ? L"" : text->wc_str();
    const wchar_t* const second = kind->isSecond ? text->wc_str() : L"";
    SDMHostServices::Get().TakeDeviceStatus(m_handle, first, second);

    // Held from the reading of the callback until it returns. RegisterDeviceStatusCallback takes
    // the same mutex, so once it returns on another thread the former callback is no longer
    // running. m_mutex is released before the call, so the callback can use this object.
    const std::lock_guard call(m_deviceCall);
    std::unique_lock lock(m_mutex);
    const SDMDeviceStatusCallback callback = m_pfnDeviceStatusCallback;
    void* const user = m_pCallbackUserData;
    lock.unlock();
    if (!callback) return;
    ++deviceCalls;
    callback(user, first, second);
    --deviceCalls;
}

bool SessionEvents::IsInDeviceCall()
{
    return deviceCalls > 0;
}
}  // namespace sdm
