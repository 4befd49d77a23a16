// The color page: an ordinary one, but for the color mode, which comes first.
#pragma once

#include "jp/jobproperties/frame/groups/JPGroupPanel.h"

class JPHuevantControls : public JPGroupControls
{
public:
    using JPGroupControls::JPGroupControls;

    void AddGroupControls() override;
    /// The expert settings count as this group's, wherever they are edited.
    void GetUIControlKeys(Strings& keys, bool withSubGroupMarkers = false) override;
    void UpdateUI(UIBase_X* changed, bool byUser) override;

private:
    /// With more colorants than CMYK the mode has a sub-group, which the description need not declare.
    void AddColorModeControls(const KeyValue& subGroup, const Strings& keys);
};

class JPHuevantPanel : public JPGroupPanel
{
public:
    using JPGroupPanel::JPGroupPanel;

protected:
    JPGroupControlBase* CreateControlUI() override
    {
        return new JPHuevantControls(m_sessionId, this, GetGroup());
    }
};
