// Which imposition templates of this computer may go to a server.
//
// Jobs and presets name their template by its path on the computer that imposed them. Whoever can change a
// job could name any file, so a path that a server has sent is only a text here: the file behind it is not
// opened unless somebody on this side has named it, too. Any thread may call these.
#pragma once

#include "String.h"

namespace TemplateFiles
{
/// Every attribute of a server that somebody outside may get; only those that name a template count.
void ReceiveAttribute(const char* key, const String& value);
/// The path comes from a server, if only by way of a file.
void Distrust(const String& path);
/// The user, the host or the plug-in has named the file, or the library has fetched it itself.
void Trust(const String& path);
/// Before the settings of a job go out: a path that no server has sent yet is the host's own.
void Send(const KeyValues& settings);
/// Nobody but a server has named that path.
bool IsForeign(const String& path);
/// False also when there is no such file.
bool MayUpload(const String& path);
/// There is such a file, which may not go. Whoever is asked to send it fails.
bool IsWithheld(const String& path);
}  // namespace TemplateFiles
