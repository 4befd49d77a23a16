// The page of the image group. A printer without clear-coat forms has one block for clear coat at the top of
// it, in place of two sub-groups, and that only while clear coat is installed.
#pragma once

#include "jp/jobproperties/frame/groups/JPGroupPanel.h"

class JPImageGroupControls : public JPGroupControls
{
public:
    using JPGroupControls::JPGroupControls;

    void AddControls(const Strings& keys) override;

private:
    void AddSubGroups(const KeyValues& subGroups) override;
    bool BelongsToClearCoatBlock(const KeyValue& subGroup) const;
    void AddZeptonClearCoatControls();
};

class JPImagePanel : public JPGroupPanel
{
public:
    using JPGroupPanel::JPGroupPanel;

private:
    JPGroupControlBase* CreateControlUI() override;
};
