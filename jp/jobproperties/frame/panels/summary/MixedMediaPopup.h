// The panel of mixed media in a pop-up, for the job that the summary edits. Escape takes everything back.
#pragma once

#include "jp/jobproperties/ui/framework/JPDlgPopup.h"
#include "jp/jobproperties/ui/framework/SettingsBackup.h"

class MixedMediaEditor;

class MixedMediaPopup : public JPDlgPopup
{
public:
    MixedMediaPopup(MixedMediaEditor& editor, wxWindow* owner);

    /// Opens below or above the cell (screen coordinates).
    void Run(const wxRect& cell);

private:
    class Panel;

    MixedMediaEditor& m_editor;
    /// What to put back when the user cancels.
    SettingsBackup m_before;
};
