// What the server data manager asks of the library above it: the toolkit, messages, the imposition plug-in.
#pragma once

/// Before the first session of any family; drivers begin theirs without calling anything else first.
void InstallServerHooks();
