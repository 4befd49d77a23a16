// The summary of the main window: what its pages show, for each job of the session. A cell is edited for its
// job alone, whichever jobs the user has chosen for the other pages.
#pragma once

#include "jp/jobproperties/specialview/summary/JPSummaryUI.h"

class JPUISession;

class JobsTable : public JPSummaryUI
{
public:
    using JPSummaryUI::JPSummaryUI;

    /// Takes rows and columns anew. All pages must be built.
    void Load();

private:
    JPUISession& Session() const;
    Mark GetControlArrowType(const String& key) const;

    Cell GetCell(int group, int setting, int job) const override;
    bool NeedsRerip(int job) const override;
    void Edit(const String& key, int job, const wxRect& cell) override;

    /// These are edited in the dialog of the expert colour settings.
    Strings m_colourKeys;
    /// By group, then by setting.
    std::vector<std::vector<Mark>> m_marks;
};
