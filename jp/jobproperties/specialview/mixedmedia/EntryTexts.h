// How the properties of mixed media's entries read, and what is wrong with a range. It needs no window.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMRange.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMSetting.h"

class JPUISession;

class EntryTexts
{
public:
    explicit EntryTexts(const JPUISession& session) : m_session(session) {}

    /// In place of a property that the entry leaves to the document ("*").
    static String GetDocumentSetting();
    /// As the dialog for such an entry offers it. The body of a book is the job itself, so it has the words
    /// of the pages.
    String GetDocumentSetting(enumMMSettingType kind) const;
    /// The value of a property, or of a header; a length with its unit.
    String GetValue(const String& key, const String& value) const;
    /// "PaperRange" is "Page Range". False for a key that is no header.
    bool GetHeader(const String& key, String& name) const;
    String GetRangeError(ERR_RANGECODE code) const;

private:
    const JPUISession& m_session;
};
