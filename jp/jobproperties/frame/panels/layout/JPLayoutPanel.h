// The Layout page. Where jobs can be imposed, a column of radio buttons for the mode stands left of its controls.
#pragma once

#include "jp/jobproperties/frame/groups/JPGroupPanel.h"

class JPLayoutPanel : public JPGroupPanel
{
public:
    using JPGroupPanel::JPGroupPanel;

private:
    JPGroupControlBase* CreateControlUI() override;
    wxSizer* GetControlSizer() override { return m_pRowSizer; }

    wxSizer* m_pRowSizer = nullptr;
};
