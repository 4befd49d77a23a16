// The control area of an ordinary group or sub-group: two columns, boxes, and the sub-groups that have a
// class of their own. Those classes derive from this one.
#pragma once

#include "JPGroupControlBase.h"

class JPUIFinishSubset;

class JPGroupControls : public JPGroupControlBase
{
public:
    using JPGroupControlBase::JPGroupControlBase;

    void AddGroupControls() override;
    void LayoutUIs(int first) override;
    bool CreateSubGroupUI(const String& group, const KeyValue& subGroup) override;
    void UpdateUIs() override;

    /// The lock and hide icons in the header of this sub-group; `key` stands for all of its settings.
    void CreateLockUI(JPPanelHeader* header, const String& key);
    void UpdateLockHideIcon();

protected:
    /// Where the control at that position of the list has to stand.
    virtual Column GetReservedColumn(int /*index*/) const { return kEither; }

    JPUIBase* CreateUIBase(wxWindow* parent, const String& key, ControlType type, int flags) override;
    JPGroupControlBase* GetSubGroupControls(const KeyValue& subGroup) override;
    void AddBoxGroupsToUI() override;

private:
    void CreateBoxGroup(const String& group, const KeyValue& subGroup, const String& boxFlags);
    void ShowNotice();

    /// Boxes that wait to be placed, two in a row where they fit.
    std::vector<wxSizer*> m_vBoxSizers;
    JPUIBase* m_pLockUI = nullptr;
    /// Above the finishing settings of jobs whose subsets are finished apart.
    JPUIFinishSubset* m_pNotice = nullptr;
};
