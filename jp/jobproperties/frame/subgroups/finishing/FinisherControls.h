// The base of the finisher's panels. What a setting disables or changes is a matter of the rules; here it is
// only shown.
#pragma once

#include "jp/jobproperties/frame/subgroups/JPFeatureControls.h"

/// The booklet maker shows a short form of some panels.
enum class FinisherForm { Page, Booklet };

class JPFinisherControls : public JPFeatureControls
{
public:
    void SetUISettings() override;
    void UpdateUIFromControl(const String& key, wxWindow* source) override;

protected:
    using JPFeatureControls::JPFeatureControls;

    /// Lengths show in the unit that this keyword names, and it gets buttons. Before AddControls; a printer
    /// without it has plain numbers.
    void FollowUnit(const String& unitKey, const LengthDecimals& decimals);
    JPUIBase* CreateUIBase(wxWindow* parent, const String& key, ControlType type, int flags) override;

    /// The control of the keyword, if there is one, shows only while the other setting has this value. Where
    /// the other one is not shown here, it always does.
    void ShowOnlyFor(const KeyValue& choice, const String& key);
    /// A drop-down that offers these options alone.
    JPUIBase* AddChoice(const String& key, const Strings& options);

private:
    void ShowDependants();
    void UpdateUnits();

    std::vector<std::pair<JPUIBase*, KeyValue>> m_dependants;
    String m_unitKey;
    LengthDecimals m_decimals;
    std::vector<JPUIUnitSize*> m_lengths;
};
