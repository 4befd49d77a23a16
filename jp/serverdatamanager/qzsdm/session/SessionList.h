// The live sessions by their handles, and the application processor that they share. A handle is a number
// that is never given twice, so one that is stale or foreign finds nothing.
#pragma once

#include "CSDMToAP.h"

namespace sdm::SessionList
{
/// A session that has not started yet.
std::shared_ptr<CSDMToAP> Add(SessionSettings settings);
/// Disconnects the session and puts a new one in its place, under its handle.
std::shared_ptr<CSDMToAP> Renew(CSDMToAP& session, SessionSettings settings);
/// Null for any other handle. A session that is ended meanwhile lives on, disconnected, while it is held.
std::shared_ptr<CSDMToAP> Find(void* handle);
/// Disconnects the session and forgets it. False for any other handle.
bool End(void* handle);

/// For when one session has connected: all sessions of that server share the connection, which may be new.
void FollowConnection(const String& server);

/// The first session's settings hold for all that follow.
long StartProcessor(const SessionSettings& settings);
/// Does nothing while a session lives.
void EndProcessor();
}  // namespace sdm::SessionList
