// The block of a clear-coat control: the control takes in those of the sub-group's keywords that belong to
// it.
#pragma once

#include "jp/jobproperties/frame/groups/JPGroupControls.h"

class JPUIClearCoat : public JPGroupControls
{
public:
    /// An empty keyword stands for that of clear coat. `withLine` ends the block with a rule.
    JPUIClearCoat(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys,
                  String keyword, bool withLine);

    /// By the jobs alone, whatever is asked.
    void EnableUIs(bool enable) override;
    void UpdateUI(UIBase_X* changed, bool byUser) override;

private:
    void AddPlainControls(Strings keys);

    JPUIBase* m_pControl = nullptr;
};
