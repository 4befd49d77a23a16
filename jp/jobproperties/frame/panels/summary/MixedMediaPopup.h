// The panel of mixed media in a pop-up, for the job that the summary edits. Escape takes everything back.
#pragma once

#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"
#include "jp/jobproperties/ui/framework/JPDlgPopup.h"

class MixedMediaEditor;

class MixedMediaPopup : public JPDlgPopup
{
public:
    MixedMediaPopup(MixedMediaEditor& editor, wxWindow* owner);

    /// Opens below or above the cell (screen coordinates).
    void Run(const wxRect& cell);

private:
    MixedMediaEditor& m_editor;
    /// What to put back when the user cancels.
    const JobSnapshot m_before;
};
