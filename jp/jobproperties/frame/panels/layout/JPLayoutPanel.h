// The Layout page. Where there is a choice, radio buttons for the mode stand above its controls.
#pragma once

#include "jp/jobproperties/frame/groups/JPGroupPanel.h"

class JPLayoutPanel : public JPGroupPanel
{
public:
    using JPGroupPanel::JPGroupPanel;

private:
    JPGroupControlBase* CreateControlUI() override;
};
