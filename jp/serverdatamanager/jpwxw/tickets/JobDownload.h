// Carries out a job ticket: sends the file, applies the settings, hands the imposition to the plug-in, and
// runs the action. Whatever fails stops all that would follow it.
#pragma once

class CJPWServer;

/// As JPW2DownloadJob, for a session that is ready.
long DownloadJob(CJPWServer& session, const wchar_t* ticket, wchar_t** jobId);
