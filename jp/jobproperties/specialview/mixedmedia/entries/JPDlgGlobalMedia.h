// "Media": the job's own medium, for hosts that don't show the main window. Unlike the dialogs for entries it
// edits the jobs themselves, until it is cancelled.
#pragma once

#include "jp/jobproperties/ui/framework/JPDlgContainer.h"

class MixedMediaEditor;

class JPDlgGlobalMedia : public JPDlgContainer
{
public:
    JPDlgGlobalMedia(MixedMediaEditor& editor, wxWindow* parent);
    ~JPDlgGlobalMedia() override;

    void UpdateUI(UIBase_X* changed, bool byUser) override;

private:
    void CreateControls(MixedMediaEditor& editor, wxSizer& sizer);
    void ReplaceUnknown();
    void ShowJob();

    bool m_wasSizeEnabled = true;
};
