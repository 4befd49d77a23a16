// The settings that a ticket names, set in a job by the road of all hosts.
#pragma once

#include "jp/core/String.h"

class JPUISession;

/// In the session's only job, whose next save names them all; keys without "*". What stands against them is
/// no obstacle. False when the printer cannot take one: then the session is of no more use.
bool SetTicketSettings(JPUISession& session, const KeyValues& settings);
