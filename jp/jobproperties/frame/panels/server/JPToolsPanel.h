// The Tools page: a tile for each web application of the server.
#pragma once

#include "jp/jobproperties/frame/groups/JPGroupPanel.h"

class JPToolsPanel : public JPGroupPanel
{
public:
    using JPGroupPanel::JPGroupPanel;

    bool GetShowOverview() const override { return false; }

private:
    JPGroupControlBase* CreateControlUI() override;
    void AddButtons() override {}
};
