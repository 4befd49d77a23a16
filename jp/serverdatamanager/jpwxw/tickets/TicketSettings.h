// The settings that a ticket orders for a job. They are written like a host's list (JP2UpdateImposeJob), so
// that the same follows from them.
#pragma once

#include "jp/core/String.h"

class JPUISession;

/// Writes first those of a virtual printer, then the ticket's, into the session's only job, which has the
/// printer's entries of mixed media already. Keys are without "*". Nobody is asked: where they conflict with
/// the job or among themselves, they hold. The next save sends them all, also those that the job had already.
/// False when the printer cannot take one; the job may have others of them then, and must not be saved.
bool SetTicketSettings(JPUISession& session, const KeyValues& ofPrinter, const KeyValues& settings);
