// Which papers the book takes whose body or cover a dialog is open for. Without a book every paper will do.
#pragma once

#include "jp/jobproperties/specialview/mixedmedia/EntryTask.h"

class JPUISession;

class BookPaperRules
{
public:
    BookPaperRules(const JPUISession& session, const EntryTask& task) : m_session(session), m_task(task) {}

    /// `row` counts media, also those of families.
    bool AllowsCatalogRow(int row) const;
    /// "width height" in points.
    bool AllowsCustomSize(const String& size) const;

private:
    BookPaper::Verdict Check(const String& size, bool shortEdgeFeed) const;

    const JPUISession& m_session;
    const EntryTask& m_task;
};
