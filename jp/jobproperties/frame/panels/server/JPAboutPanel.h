// The About page of a driver: versions, facts of the server, the legal notice.
#pragma once

#include "jp/jobproperties/frame/groups/JPGroupPanel.h"

class JPAboutPanel : public JPGroupPanel
{
public:
    using JPGroupPanel::JPGroupPanel;

    bool GetShowOverview() const override { return false; }

private:
    JPGroupControlBase* CreateControlUI() override;
    void AddButtons() override {}
};
