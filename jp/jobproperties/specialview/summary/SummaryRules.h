// Which settings the summary lists, and which of them can be changed there. Asking never writes.
#pragma once

#include "jp/core/String.h"

class JPUISession;

class SummaryRules
{
public:
    explicit SummaryRules(JPUISession& session) : m_session(session) {}

    /// (key, name) of the main window's pages that hold settings.
    KeyValues GetGroups() const;
    /// The keywords of a group's rows. Its page must be built.
    Strings GetKeys(const String& group) const;
    bool IsAllowedToEdit(const String& key, int job) const;

private:
    String GetValue(const String& key, int job) const;
    bool IsSetByBookletMaker(const String& key, int job) const;

    JPUISession& m_session;
};
