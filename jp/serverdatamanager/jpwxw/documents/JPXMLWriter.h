// The result document: the edited settings of each job, as a host gets them after the window has closed.
#pragma once

#include "jp/core/String.h"

/// One job. Keys carry no "*".
struct CJPXMLOutputData {
    String id;
    KeyValues settings;
    Strings lockedKeys;
    KeyValues defaultOutputProfiles;
};

class CJPXMLWriter
{
public:
    void AddJobKeyValues(const String& jobId, KeyValues settings);
    /// Only the keys count. They belong to the first job, which is made if there is none, and are written
    /// only when it stays the only one.
    void AddLockedKeyValues(const KeyValues& keys);
    /// As with the locked keys, but a profile has its value too.
    void AddDefaultOutputProfiles(const KeyValues& profiles);

    /// Of several jobs, those without an id are left out.
    void WriteChanges(String& document) const;

private:
    CJPXMLOutputData& FirstJob();

    std::vector<CJPXMLOutputData> m_jobs;
};

/// A list of settings as a document of its own. False, and `document` as it was, when it cannot be written.
bool WriteKeyValueChangesToXML(const KeyValues& list, String& document);
