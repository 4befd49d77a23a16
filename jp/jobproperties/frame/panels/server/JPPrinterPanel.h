// The Printer page: what the printer is doing, the paper in its trays, and how much toner it has. The server
// is asked only when the page comes to the front, and for Update.
#pragma once

#include "jp/jobproperties/frame/groups/JPGroupPanel.h"

class JPPrinterPanel : public JPGroupPanel
{
public:
    using JPGroupPanel::JPGroupPanel;

    bool GetShowOverview() const override { return false; }
    void Selected(bool selected) override;

private:
    JPGroupControlBase* CreateControlUI() override;
    void AddButtons() override;
};
