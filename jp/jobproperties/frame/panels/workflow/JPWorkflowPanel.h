// The Workflow page.
#pragma once

#include "JPWorkflowControls.h"
#include "jp/jobproperties/frame/groups/JPGroupPanel.h"

// Puts the workflow controls on a page of their own, bound to the panel's session and group.
class JPWorkflowPanel : public JPGroupPanel
{
public:
    using JPGroupPanel::JPGroupPanel;

private:
    JPGroupControlBase* CreateControlUI() override
    {
        return new JPWorkflowControls(m_sessionId, this, GetGroup());
    }
};
