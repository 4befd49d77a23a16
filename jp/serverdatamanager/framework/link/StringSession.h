// The display strings of one device, for the length of one call.
//
//     StringSession strings(connection);
//     if (const long result = strings.OpenOrShare(device)) return result;
//     option.value = strings.Label("PageSize", name);
#pragma once

#include "CServerTicket.h"

namespace vyx_ap_internal_framework
{

class StringSession
{
public:
    explicit StringSession(CServerTicket& connection) : m_connection(connection) {}

    /// A session of its own, in the locale that the thread wants unless one is given.
    long Open(long device, const char* locale = nullptr, const std::string& encoding = kUtf8);
    /// The session that the connection keeps for the device, unless the thread wants another locale; -3003
    /// when it has none.
    long Share(long device);
    /// Its own; the connection's when the server refuses the locale or UTF-8.
    long OpenOrShare(long device);

    /// `text` changes only when there is one. The context may be null.
    long Get(const char* context, const char* key, String& text);
    /// Appends one text per key, empty where there is none; all in one call to the server.
    long Get(const Strings& contexts, const Strings& keys, Strings& texts);

    /// The text, or "+++key+++" when the server has none.
    String Label(const char* context, const char* key);
    /// -9 or -102 once a label was missing because the server is gone; else 0.
    long GetLoss() const { return m_loss; }

private:
    static constexpr char kUtf8[] = "UTF8";

    String Decode(const char* text) const;

    CServerTicket& m_connection;
    Session m_own{LOCL_closeSession};
    LumetraSessionHandle* m_session = nullptr;
    long m_loss = 0;
};

}  // namespace vyx_ap_internal_framework
