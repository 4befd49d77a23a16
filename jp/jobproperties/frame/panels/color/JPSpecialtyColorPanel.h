// The page of the specialty colors: a block for each station that holds an ink, then the other settings.
#pragma once

#include "jp/jobproperties/frame/groups/JPGroupPanel.h"

class JPSpecialtyColorGroupControls : public JPGroupControls
{
public:
    using JPGroupControls::JPGroupControls;

    void AddControls(const Strings& keys) override;

private:
    void AddSubGroups(const KeyValues& subGroups) override;
    /// False when no station holds an ink.
    bool AddStations();
};

class JPSpecialtyColorPanel : public JPGroupPanel
{
public:
    using JPGroupPanel::JPGroupPanel;

private:
    JPGroupControlBase* CreateControlUI() override
    {
        return new JPSpecialtyColorGroupControls(m_sessionId, this, GetGroup());
    }
};
