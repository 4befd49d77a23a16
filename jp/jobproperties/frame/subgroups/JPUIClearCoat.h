// The block of one ink, clear coat or that of a station: its control takes in those of the sub-group's
// keywords that belong to it.
#pragma once

#include "JPFeatureControls.h"

class JPUIClearCoat : public JPFeatureControls
{
public:
    /// An empty keyword stands for that of clear coat. `withLine` ends the block with a rule.
    JPUIClearCoat(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys,
                  String keyword, bool withLine);

    /// By the jobs alone, whatever is asked.
    void EnableUIs(bool enable) override;
    void UpdateUI(UIBase_X* changed, bool byUser) override;

private:
    bool StandsForAll(const String& key) const override;

    JPUIBase* m_pControl = nullptr;
};
