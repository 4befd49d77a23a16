// The summary of the main window: what its pages show, for each job of the session. A cell is edited for its
// job alone, whichever jobs the user has chosen for the other pages.
//
// Its rows are the controls of the pages. Nobody waits for pages whose rows are not on the screen: they are
// built once the table has been drawn and the user does nothing.
#pragma once

#include "jp/jobproperties/specialview/summary/JPSummaryUI.h"

class JPGroupPanel;
class JPUISession;

class JobsTable : public JPSummaryUI
{
public:
    JobsTable(long session, wxWindow* parent);

    /// Takes rows and columns anew.
    void Load();

private:
    JPUISession& Session() const;
    /// Builds the pages of open groups until the window is full.
    void ListSettings(int rowsInWindow);
    bool HasSettings(const JPGroupPanel& page) const;
    void LoadRest();
    void OnIdle(wxIdleEvent& event);
    Mark GetControlArrowType(const String& key) const;

    Cell GetCell(int group, int setting, int job) const override;
    bool NeedsRerip(int job) const override;
    void Edit(const String& key, int job, const wxRect& cell) override;

    /// These are edited in the dialog of the expert color settings.
    Strings m_colorKeys;
    /// By group, then by setting.
    std::vector<std::vector<Mark>> m_marks;
    bool m_isWhole = true;
    bool m_isDrawn = false;
};
